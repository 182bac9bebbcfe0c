#pragma once

#include <functional>
#include <memory>
#include <string>

namespace base::statemachine {

class Engine;

// One thread, the main looper. The machine keeps its states for life; the same objects serve every run. A state belongs
// to one machine. D is the delegate, S the current state:
//
//   S is entered with data, by Start          D WillEnterState(S, data), S OnInit, S StartWork(data)
//   or by a transition
//   S calls FinishWork(event, result)         S OnCleanUp(false), D WillExitState(event, S, result), then the state
//   that the
//                                             event leads to is entered with result; without one the run is over
//   Abort(data)                               S Cancel, S OnCleanUp(true), D WillAbort(S, data)
//   Stop, or the machine is destroyed         S Cancel, S OnCleanUp(true)
//
// All calls of a machine are allowed inside each of these, its destruction too. The interrupted step then goes no
// further, and the state in use lives until its call has returned. Each OnInit is followed by exactly one OnCleanUp; a
// state that is aborted in its WillEnterState gets neither, and no Cancel.
class StateMachine {
 public:
  class State : public std::enable_shared_from_this<State> {
   public:
    struct Result {
      unsigned event = 0;
      std::shared_ptr<void> data;
    };
    using Work = std::function<Result(std::shared_ptr<void>&&)>;

    State(unsigned id, const std::string& name);
    State(unsigned id, const std::string& name, Work work);  // StartWork runs it and finishes with its result
    State(const State&);                                     // id, name and work; a copy belongs to no machine
    State& operator=(const State&);
    virtual ~State();
    virtual void Cancel() {}
    virtual void OnInit() {}
    virtual void OnCleanUp(bool cancelled) { (void)cancelled; }
    virtual void StartWork(std::shared_ptr<void>&& data);  // without a work function: waits

    unsigned id() const;
    const std::string& name() const;

   protected:
    // Only the first call of a visit counts, and only between OnInit and OnCleanUp. Inside the state's own OnInit it
    // takes effect when that has returned, in place of StartWork; inside StartWork, when that has returned; else at
    // once. The states that finish by themselves are all passed before this, or Start, returns.
    void FinishWork(unsigned event, std::shared_ptr<void> data);

   private:
    friend class Engine;
    unsigned id_;
    std::string name_;
    Work work_;
    Engine* engine_ = nullptr;  // whom FinishWork tells; null when it doesn't count
  };

  class Delegate {  // not owned; must outlive the machine or its Stop()
   public:
    virtual void WillEnterState(StateMachine* machine, std::shared_ptr<State> state, std::shared_ptr<void> data) = 0;
    virtual void WillExitState(StateMachine* machine, unsigned event, std::shared_ptr<State> state,
                               std::shared_ptr<void> data) = 0;
    virtual void WillAbort(StateMachine* machine, std::shared_ptr<State> state, std::shared_ptr<void> data) = 0;
    virtual ~Delegate() = default;
  };

  virtual ~StateMachine() = default;  // as Stop()
  virtual void AddTransition(std::shared_ptr<State> from, unsigned event, std::shared_ptr<State> to) = 0;
  virtual void AddFallbackTransition(std::shared_ptr<State> from,
                                     std::shared_ptr<State> to) = 0;  // for every other event
  virtual void SetInitialState(std::shared_ptr<State> state) = 0;
  virtual void Start(std::shared_ptr<void> data) = 0;  // a run in progress is aborted first, without data
  virtual bool IsRunning() = 0;  // false already in WillAbort and in WillExitState of a run's last state
  virtual void Abort(std::shared_ptr<void> data) = 0;  // nothing when no run is in progress
  virtual void Stop() = 0;                             // for good; calls no delegate, now or later
};

// Never empty. `delegate` may be null; the flag is always false and means nothing.
std::unique_ptr<StateMachine> CreateStateMachine(const std::string& name, StateMachine::Delegate* delegate, bool flag);
StateMachine::State::Result MakeStateResult();  // event 0, no data

}  // namespace base::statemachine

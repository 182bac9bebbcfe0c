#pragma once

#include <functional>
#include <memory>
#include <string>

namespace base::statemachine {

class Engine;

// A state machine whose states do asynchronous work. Main thread only. The machine keeps its states alive and reuses
// them for every run. A state belongs to one machine.
//
// The callbacks come in this order, where D is the delegate and S the current state:
//
//   Start() or a transition enters S    D.WillEnterState(S, data), S.OnInit(), S.StartWork(data)
//   S calls FinishWork(event, result)   S.OnCleanUp(false), D.WillExitState(event, S, result)
//   Abort(data)                         S.Cancel(), S.OnCleanUp(true), D.WillAbort(S, data)
//   destruction of the machine          S.Cancel(), S.OnCleanUp(true)
//
// After FinishWork(), the state that `event` leads to is entered with `result`. If there is none, the run ends.
//
// Any of these callbacks may call into the machine or destroy it. The interrupted step is then abandoned, and the
// current state stays alive until that callback returns. Each OnInit() is followed by exactly one OnCleanUp(). A state
// that is aborted during its WillEnterState() receives neither of them, nor Cancel().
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

    // Creates a state whose StartWork() runs `work` and finishes with its result.
    State(unsigned id, const std::string& name, Work work);

    // These copy only the id, the name and the work function.
    State(const State&);
    State& operator=(const State&);

    virtual ~State();
    virtual void Cancel() {}
    virtual void OnInit() {}
    virtual void OnCleanUp(bool cancelled) { (void)cancelled; }

    // By default runs the work function. Without one, the state waits for FinishWork().
    virtual void StartWork(std::shared_ptr<void>&& data);

    unsigned id() const;
    const std::string& name() const;

   protected:
    // Leaves the state. Only the first call between OnInit() and OnCleanUp() has an effect, and calls from Cancel() are
    // ignored. A call from OnInit() or StartWork() takes effect when that function returns; after OnInit(), StartWork()
    // is skipped. Any other call takes effect immediately, and the state may be destroyed before it returns. Following
    // states that finish synchronously have all run before this function, or Start(), returns.
    void FinishWork(unsigned event, std::shared_ptr<void> data);

   private:
    friend class Engine;
    unsigned id_;
    std::string name_;
    Work work_;
    Engine* engine_ = nullptr;  // Null while FinishWork() has no effect.
  };

  // Observes a machine. Not owned: it must stay alive until the machine is destroyed.
  class Delegate {
   public:
    virtual void WillEnterState(StateMachine* machine, std::shared_ptr<State> state, std::shared_ptr<void> data) = 0;
    virtual void WillExitState(StateMachine* machine, unsigned event, std::shared_ptr<State> state,
                               std::shared_ptr<void> data) = 0;
    virtual void WillAbort(StateMachine* machine, std::shared_ptr<State> state, std::shared_ptr<void> data) = 0;
    virtual ~Delegate() = default;
  };

  // Ends the current run without notifying the delegate.
  virtual ~StateMachine() = default;

  virtual void AddTransition(std::shared_ptr<State> from, unsigned event, std::shared_ptr<State> to) = 0;

  // Adds the transition for all events that have none of their own.
  virtual void AddFallbackTransition(std::shared_ptr<State> from, std::shared_ptr<State> to) = 0;

  virtual void SetInitialState(std::shared_ptr<State> state) = 0;

  // Starts a run. A run in progress is aborted first, with null data.
  virtual void Start(std::shared_ptr<void> data) = 0;

  // Already returns false during WillAbort(), and during WillExitState() for the last state of a run.
  virtual bool IsRunning() = 0;

  // Ends the current run, if there is one.
  virtual void Abort(std::shared_ptr<void> data) = 0;
};

// Never returns null. `delegate` may be null. `flag` is ignored.
std::unique_ptr<StateMachine> CreateStateMachine(const std::string& name, StateMachine::Delegate* delegate, bool flag);

// Returns a result with event 0 and no data.
StateMachine::State::Result MakeStateResult();

}  // namespace base::statemachine

#include "base/statemachine.h"

#include <map>
#include <optional>
#include <utility>

namespace base::statemachine {

using State = StateMachine::State;

// Any call to a state or the delegate may call Start() or Abort(), or destroy the engine. After each such call,
// the current Step checks whether it was interrupted, and if so returns without touching the engine.
class Engine final : public StateMachine {
 public:
  explicit Engine(Delegate* delegate) : delegate_(delegate) {}
  ~Engine() override {
    is_ending_ = true;
    delegate_ = nullptr;
    Step step(*this);
    if (IsRunning()) CancelState(step, nullptr);
  }

  void AddTransition(std::shared_ptr<State> from, unsigned event, std::shared_ptr<State> to) override {
    transitions_[{std::move(from), event}] = std::move(to);
  }
  void AddFallbackTransition(std::shared_ptr<State> from, std::shared_ptr<State> to) override {
    fallbacks_[std::move(from)] = std::move(to);
  }
  void SetInitialState(std::shared_ptr<State> state) override { initial_state_ = std::move(state); }

  void Start(std::shared_ptr<void> data) override {
    if (is_ending_ || !initial_state_) return;
    Step step(*this);
    if (IsRunning()) CancelState(step, nullptr);
    if (!step.IsInterrupted()) Run(step, initial_state_, std::move(data));
  }

  bool IsRunning() override { return state_ != nullptr; }

  void Abort(std::shared_ptr<void> data) override {
    if (IsRunning()) CancelState(Step(*this), std::move(data));
  }

  void FinishState(State::Result result) {
    state_->engine_ = nullptr;
    result_ = std::move(result);
    if (phase_ == Phase::kStarting) return;  // Run() handles the result once EnterState() returns
    Step step(*this);
    std::shared_ptr<State> next;
    std::shared_ptr<void> data;
    if (LeaveState(step, next, data)) Run(step, next, std::move(data));
  }

 private:
  // The progress of the current state.
  enum class Phase { kEntering, kStarting, kWorking, kCancelled, kLeft };

  // Represents one external call and the transitions that it causes. Creating a newer Step interrupts it.
  class Step {
   public:
    explicit Step(Engine& engine) : newest_(engine.newest_step_), number_(++*newest_) {}
    bool IsInterrupted() const { return *newest_ != number_; }

   private:
    std::shared_ptr<unsigned> newest_;  // shared, so that it outlives the engine
    unsigned number_;
  };

  void Run(const Step& step, std::shared_ptr<State> state, std::shared_ptr<void> data) {
    while (EnterState(step, state, std::move(data)) && LeaveState(step, state, data)) {
    }
  }

  // Enters `state` and starts its work. Returns true if it finished synchronously and the step was not interrupted.
  bool EnterState(const Step& step, const std::shared_ptr<State>& state, std::shared_ptr<void> data) {
    state_ = state;
    phase_ = Phase::kEntering;
    result_.reset();
    if (delegate_) delegate_->WillEnterState(this, state, data);
    if (step.IsInterrupted()) return false;

    phase_ = Phase::kStarting;
    state->engine_ = this;
    state->OnInit();
    if (step.IsInterrupted()) return false;
    if (!result_) state->StartWork(std::move(data));
    if (step.IsInterrupted()) return false;
    phase_ = Phase::kWorking;
    return result_.has_value();
  }

  // Cleans up the current state and sets `next` and `data`. Returns false if no state follows, which ends the run, or
  // if the step was interrupted.
  bool LeaveState(const Step& step, std::shared_ptr<State>& next, std::shared_ptr<void>& data) {
    std::shared_ptr<State> state = state_;
    State::Result result = *std::exchange(result_, std::nullopt);
    phase_ = Phase::kLeft;
    state->OnCleanUp(false);
    if (step.IsInterrupted()) return false;

    next = FindNext(state, result.event);
    data = result.data;
    if (!next) state_ = nullptr;
    if (delegate_) delegate_->WillExitState(this, result.event, state, std::move(result.data));
    return next && !step.IsInterrupted();
  }

  // Cancels the current state. If an interrupted step had begun to cancel or leave it, continues from there.
  void CancelState(const Step& step, std::shared_ptr<void> data) {
    std::shared_ptr<State> state = state_;
    state->engine_ = nullptr;
    if (phase_ == Phase::kStarting || phase_ == Phase::kWorking) {
      phase_ = Phase::kCancelled;
      state->Cancel();
      if (step.IsInterrupted()) return;
    }
    if (phase_ == Phase::kCancelled) {
      phase_ = Phase::kLeft;
      state->OnCleanUp(true);
      if (step.IsInterrupted()) return;
    }
    state_ = nullptr;
    if (delegate_) delegate_->WillAbort(this, state, std::move(data));
  }

  std::shared_ptr<State> FindNext(const std::shared_ptr<State>& state, unsigned event) const {
    if (auto found = transitions_.find({state, event}); found != transitions_.end()) return found->second;
    auto found = fallbacks_.find(state);
    return found == fallbacks_.end() ? nullptr : found->second;
  }

  Delegate* delegate_;
  std::map<std::pair<std::shared_ptr<State>, unsigned>, std::shared_ptr<State>> transitions_;
  std::map<std::shared_ptr<State>, std::shared_ptr<State>> fallbacks_;
  std::shared_ptr<State> initial_state_;
  bool is_ending_ = false;  // set by the destructor, whose callbacks may still call Start()

  std::shared_ptr<State> state_;  // null if the machine is not running
  Phase phase_ = Phase::kLeft;
  std::optional<State::Result> result_;
  std::shared_ptr<unsigned> newest_step_ = std::make_shared<unsigned>(0);
};

State::State(unsigned id, const std::string& name) : State(id, name, nullptr) {}

State::State(unsigned id, const std::string& name, Work work) : id_(id), name_(name), work_(std::move(work)) {}

State::State(const State& other) : State(other.id_, other.name_, other.work_) {}

State& State::operator=(const State& other) {
  id_ = other.id_;
  name_ = other.name_;
  work_ = other.work_;
  return *this;
}

State::~State() = default;

void State::StartWork(std::shared_ptr<void>&& data) {
  if (!work_) return;
  Result result = work_(std::move(data));
  FinishWork(result.event, std::move(result.data));
}

unsigned State::id() const { return id_; }

const std::string& State::name() const { return name_; }

void State::FinishWork(unsigned event, std::shared_ptr<void> data) {
  if (engine_) engine_->FinishState({event, std::move(data)});
}

std::unique_ptr<StateMachine> CreateStateMachine(const std::string& name, StateMachine::Delegate* delegate, bool flag) {
  return std::make_unique<Engine>(delegate);
}

State::Result MakeStateResult() { return {}; }

}  // namespace base::statemachine

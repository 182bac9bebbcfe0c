#include "base/statemachine.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <map>

namespace base::statemachine {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

std::shared_ptr<void> Data(const std::string& text) { return std::make_shared<std::string>(text); }
std::string Text(const std::shared_ptr<void>& data) {
  return data ? *std::static_pointer_cast<std::string>(data) : "-";
}

// Notes every call as "a.OnInit" or "WillEnter a"; `during` says what happens inside one.
class Machine : public testing::Test, public StateMachine::Delegate {
 protected:
  class TestState : public StateMachine::State {
   public:
    TestState(Machine& test, unsigned id, const std::string& name) : State(id, name), test_(test) {}
    void Cancel() override { test_.Note(name() + ".Cancel"); }
    void OnInit() override { test_.Note(name() + ".OnInit"); }
    void OnCleanUp(bool cancelled) override { test_.Note(name() + (cancelled ? ".CleanUp cancelled" : ".CleanUp")); }
    void StartWork(std::shared_ptr<void>&& data) override { test_.Note(name() + ".StartWork " + Text(data)); }
    using State::FinishWork;

   private:
    Machine& test_;
  };

  Machine() {
    machine_->SetInitialState(a_);
    machine_->AddTransition(a_, 1, b_);
    machine_->AddFallbackTransition(a_, c_);
  }

  void Note(const std::string& call) {
    calls_.push_back(call);
    if (auto found = during_.find(call.substr(0, call.find_last_of(' '))); found != during_.end()) {
      auto happens = std::move(found->second);
      during_.erase(found);
      happens();
    }
  }
  std::vector<std::string> TakeCalls() { return std::exchange(calls_, {}); }

  void WillEnterState(StateMachine* machine, std::shared_ptr<StateMachine::State> state,
                      std::shared_ptr<void> data) override {
    EXPECT_TRUE(machine->IsRunning());
    Note("WillEnter " + state->name() + " " + Text(data));
  }
  void WillExitState(StateMachine* machine, unsigned event, std::shared_ptr<StateMachine::State> state,
                     std::shared_ptr<void> data) override {
    EXPECT_EQ(machine->IsRunning(), state == a_);  // the others are a run's last
    Note("WillExit " + state->name() + " " + std::to_string(event) + Text(data));
  }
  void WillAbort(StateMachine* machine, std::shared_ptr<StateMachine::State> state,
                 std::shared_ptr<void> data) override {
    EXPECT_FALSE(machine->IsRunning());
    Note("WillAbort " + state->name() + " " + Text(data));
  }

  std::vector<std::string> calls_;
  std::map<std::string, std::function<void()>> during_;  // by call without its data, once
  std::shared_ptr<TestState> a_ = std::make_shared<TestState>(*this, 1, "a");
  std::shared_ptr<TestState> b_ = std::make_shared<TestState>(*this, 2, "b");
  std::shared_ptr<TestState> c_ = std::make_shared<TestState>(*this, 3, "c");
  std::unique_ptr<StateMachine> machine_ = CreateStateMachine("test", this, false);
};

TEST_F(Machine, GoesFromStateToState) {
  machine_->Start(Data("x"));
  EXPECT_THAT(TakeCalls(), ElementsAre("WillEnter a x", "a.OnInit", "a.StartWork x"));
  a_->FinishWork(1, Data("y"));
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 1y", "WillEnter b y", "b.OnInit", "b.StartWork y"));
  a_->FinishWork(1, nullptr);  // no longer its turn
  EXPECT_THAT(TakeCalls(), IsEmpty());
  b_->FinishWork(7, nullptr);
  b_->FinishWork(7, nullptr);
  EXPECT_THAT(TakeCalls(), ElementsAre("b.CleanUp", "WillExit b 7-"));
  EXPECT_FALSE(machine_->IsRunning());

  machine_->Start(nullptr);  // the same objects serve the next run
  TakeCalls();
  a_->FinishWork(99, nullptr);
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 99-", "WillEnter c -", "c.OnInit", "c.StartWork -"));
}

TEST_F(Machine, AStateMayFinishWhileItStarts) {
  during_["a.OnInit"] = [&] {
    a_->FinishWork(1, Data("first"));
    a_->FinishWork(2, Data("second"));
    EXPECT_THAT(TakeCalls(), ElementsAre("WillEnter a x", "a.OnInit"));
  };
  during_["b.StartWork"] = [&] { b_->FinishWork(3, nullptr); };
  machine_->Start(Data("x"));
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 1first", "WillEnter b first", "b.OnInit",
                                       "b.StartWork first", "b.CleanUp", "WillExit b 3-"));
}

TEST_F(Machine, AbortAndStopEndARun) {
  machine_->Abort(nullptr);
  EXPECT_THAT(TakeCalls(), IsEmpty());
  machine_->Start(Data("x"));
  TakeCalls();
  machine_->Abort(Data("y"));
  EXPECT_THAT(TakeCalls(), ElementsAre("a.Cancel", "a.CleanUp cancelled", "WillAbort a y"));
  a_->FinishWork(1, nullptr);
  EXPECT_THAT(TakeCalls(), IsEmpty());

  machine_->Start(nullptr);
  machine_->Start(Data("z"));
  EXPECT_THAT(TakeCalls(), ElementsAre("WillEnter a -", "a.OnInit", "a.StartWork -", "a.Cancel", "a.CleanUp cancelled",
                                       "WillAbort a -", "WillEnter a z", "a.OnInit", "a.StartWork z"));
  machine_->Stop();
  EXPECT_THAT(TakeCalls(), ElementsAre("a.Cancel", "a.CleanUp cancelled"));
  machine_->Start(nullptr);
  machine_.reset();
  EXPECT_THAT(TakeCalls(), IsEmpty());
}

TEST_F(Machine, ADelegateMayStartTheNextRun) {
  machine_->Start(nullptr);
  during_["WillAbort a"] = [&] { machine_->Start(Data("inner")); };
  TakeCalls();
  machine_->Start(Data("outer"));  // interrupted by the one above
  EXPECT_THAT(TakeCalls(), ElementsAre("a.Cancel", "a.CleanUp cancelled", "WillAbort a -", "WillEnter a inner",
                                       "a.OnInit", "a.StartWork inner"));

  a_->FinishWork(1, nullptr);
  during_["WillExit b"] = [&] { machine_->Start(Data("next")); };
  TakeCalls();
  b_->FinishWork(1, nullptr);
  EXPECT_THAT(TakeCalls(),
              ElementsAre("b.CleanUp", "WillExit b 1-", "WillEnter a next", "a.OnInit", "a.StartWork next"));
}

TEST_F(Machine, AWorkFunctionFinishesOnlyItsOwnVisit) {
  int runs = 0;
  auto work = std::make_shared<StateMachine::State>(4, "work", [&](std::shared_ptr<void>&& data) {
    if (++runs == 1) machine_->Start(Data("again"));  // stays in the state below: the first result comes too late
    return runs == 1 ? MakeStateResult() : StateMachine::State::Result{5, std::move(data)};
  });
  machine_->AddTransition(a_, 4, work);
  machine_->Start(nullptr);
  TakeCalls();
  a_->FinishWork(4, nullptr);
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 4-", "WillEnter work -", "WillAbort work -",
                                       "WillEnter a again", "a.OnInit", "a.StartWork again"));
  a_->FinishWork(4, Data("y"));
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 4y", "WillEnter work y", "WillExit work 5y"));
}

// Whatever happens inside whatever call, a state is cleaned up once for each time it was made ready, and the
// interrupted step goes no further.
TEST_F(Machine, SurvivesEverythingInsideEveryCall) {
  const std::map<std::string, std::function<void()>> interruptions = {
      {"start", [&] { machine_->Start(Data("new")); }},
      {"abort", [&] { machine_->Abort(nullptr); }},
      {"stop", [&] { machine_->Stop(); }},
      {"destroy", [&] { machine_ = nullptr, a_ = nullptr, b_ = nullptr; }},
  };
  const char* const calls[] = {"WillEnter a", "a.OnInit",    "a.StartWork", "a.CleanUp", "WillExit a", "WillEnter b",
                               "b.OnInit",    "b.StartWork", "b.Cancel",    "b.CleanUp", "WillAbort b"};
  for (const auto& [name, interrupt] : interruptions) {
    for (const std::string call : calls) {
      SCOPED_TRACE(name + " in " + call);
      a_ = std::make_shared<TestState>(*this, 1, "a");
      b_ = std::make_shared<TestState>(*this, 2, "b");
      machine_ = CreateStateMachine("test", this, false);
      machine_->SetInitialState(a_);
      machine_->AddTransition(a_, 1, b_);
      calls_.clear();
      during_[call] = [&, &interrupt = interrupt] { calls_.push_back("now"), interrupt(); };

      machine_->Start(nullptr);
      if (during_.count(call)) a_->FinishWork(1, nullptr);
      if (during_.count(call)) machine_->Abort(nullptr);

      std::vector<std::string> after(std::find(calls_.begin(), calls_.end(), "now"), calls_.end());
      ASSERT_THAT(after, Not(IsEmpty()));
      if (name == "start") {
        EXPECT_EQ(after.back(), "a.StartWork new");
      } else {
        EXPECT_FALSE(machine_ && machine_->IsRunning());
        EXPECT_THAT(after, Each(Not(StartsWith(name == "abort" ? "WillE" : "Will"))));
      }
      machine_ = nullptr;
      for (const std::string state : {"a", "b"}) {
        auto count = [&](const std::string& what) { return std::count(calls_.begin(), calls_.end(), state + what); };
        EXPECT_EQ(count(".OnInit"), count(".CleanUp") + count(".CleanUp cancelled"));
      }
    }
  }
}

}  // namespace
}  // namespace base::statemachine

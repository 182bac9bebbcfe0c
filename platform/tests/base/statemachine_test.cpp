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

// Records every call, such as "a.OnInit" or "WillEnter a". `during` holds actions to run inside specific calls.
struct Machine : testing::Test, StateMachine::Delegate {
  class TestState : public StateMachine::State {
   public:
    TestState(Machine& test, unsigned id, const std::string& name) : State(id, name), test_(test) {}
    void Cancel() override { test_.Record(name() + ".Cancel"); }
    void OnInit() override { test_.Record(name() + ".OnInit"); }
    void OnCleanUp(bool cancelled) override { test_.Record(name() + (cancelled ? ".CleanUp cancelled" : ".CleanUp")); }
    void StartWork(std::shared_ptr<void>&& data) override { test_.Record(name() + ".StartWork " + Text(data)); }
    using State::FinishWork;

   private:
    Machine& test_;
  };

  Machine() {
    machine->SetInitialState(a);
    machine->AddTransition(a, 1, b);
    machine->AddFallbackTransition(a, c);
  }

  void Record(const std::string& call) {
    calls.push_back(call);
    if (auto found = during.find(call.substr(0, call.find_last_of(' '))); found != during.end()) {
      auto action = std::move(found->second);
      during.erase(found);
      action();
    }
  }
  std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

  void WillEnterState(StateMachine* machine, std::shared_ptr<StateMachine::State> state,
                      std::shared_ptr<void> data) override {
    EXPECT_TRUE(machine->IsRunning());
    Record("WillEnter " + state->name() + " " + Text(data));
  }
  void WillExitState(StateMachine* machine, unsigned event, std::shared_ptr<StateMachine::State> state,
                     std::shared_ptr<void> data) override {
    EXPECT_EQ(machine->IsRunning(), state == a);  // every other state ends the run
    Record("WillExit " + state->name() + " " + std::to_string(event) + Text(data));
  }
  void WillAbort(StateMachine* machine, std::shared_ptr<StateMachine::State> state,
                 std::shared_ptr<void> data) override {
    EXPECT_FALSE(machine->IsRunning());
    Record("WillAbort " + state->name() + " " + Text(data));
  }

  std::vector<std::string> calls;
  std::map<std::string, std::function<void()>> during;  // keyed by call, without its data; each runs once
  std::shared_ptr<TestState> a = std::make_shared<TestState>(*this, 1, "a");
  std::shared_ptr<TestState> b = std::make_shared<TestState>(*this, 2, "b");
  std::shared_ptr<TestState> c = std::make_shared<TestState>(*this, 3, "c");
  std::unique_ptr<StateMachine> machine = CreateStateMachine("test", this, false);
};

TEST_F(Machine, FollowsTransitionsAndFallbacks) {
  machine->Start(Data("x"));
  EXPECT_THAT(TakeCalls(), ElementsAre("WillEnter a x", "a.OnInit", "a.StartWork x"));
  a->FinishWork(1, Data("y"));
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 1y", "WillEnter b y", "b.OnInit", "b.StartWork y"));
  a->FinishWork(1, nullptr);  // ignored, because `a` is no longer the current state
  EXPECT_THAT(TakeCalls(), IsEmpty());
  b->FinishWork(7, nullptr);
  b->FinishWork(7, nullptr);
  EXPECT_THAT(TakeCalls(), ElementsAre("b.CleanUp", "WillExit b 7-"));
  EXPECT_FALSE(machine->IsRunning());

  machine->Start(nullptr);  // the states are reused for the next run
  TakeCalls();
  a->FinishWork(99, nullptr);
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 99-", "WillEnter c -", "c.OnInit", "c.StartWork -"));
}

TEST_F(Machine, AStateMayFinishWhileItStarts) {
  during["a.OnInit"] = [&] {
    a->FinishWork(1, Data("first"));
    a->FinishWork(2, Data("second"));
    EXPECT_THAT(TakeCalls(), ElementsAre("WillEnter a x", "a.OnInit"));
  };
  during["b.StartWork"] = [&] { b->FinishWork(3, nullptr); };
  machine->Start(Data("x"));
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 1first", "WillEnter b first", "b.OnInit",
                                       "b.StartWork first", "b.CleanUp", "WillExit b 3-"));
}

TEST_F(Machine, AbortAndDestructionEndARun) {
  machine->Abort(nullptr);
  EXPECT_THAT(TakeCalls(), IsEmpty());
  machine->Start(Data("x"));
  TakeCalls();
  machine->Abort(Data("y"));
  EXPECT_THAT(TakeCalls(), ElementsAre("a.Cancel", "a.CleanUp cancelled", "WillAbort a y"));
  a->FinishWork(1, nullptr);
  EXPECT_THAT(TakeCalls(), IsEmpty());

  machine->Start(nullptr);
  machine->Start(Data("z"));
  EXPECT_THAT(TakeCalls(), ElementsAre("WillEnter a -", "a.OnInit", "a.StartWork -", "a.Cancel", "a.CleanUp cancelled",
                                       "WillAbort a -", "WillEnter a z", "a.OnInit", "a.StartWork z"));
  machine.reset();
  EXPECT_THAT(TakeCalls(), ElementsAre("a.Cancel", "a.CleanUp cancelled"));
}

TEST_F(Machine, ADelegateMayStartTheNextRun) {
  machine->Start(nullptr);
  during["WillAbort a"] = [&] { machine->Start(Data("inner")); };
  TakeCalls();
  machine->Start(Data("outer"));  // interrupted by the inner Start()
  EXPECT_THAT(TakeCalls(), ElementsAre("a.Cancel", "a.CleanUp cancelled", "WillAbort a -", "WillEnter a inner",
                                       "a.OnInit", "a.StartWork inner"));

  a->FinishWork(1, nullptr);
  during["WillExit b"] = [&] { machine->Start(Data("next")); };
  TakeCalls();
  b->FinishWork(1, nullptr);
  EXPECT_THAT(TakeCalls(),
              ElementsAre("b.CleanUp", "WillExit b 1-", "WillEnter a next", "a.OnInit", "a.StartWork next"));
}

TEST_F(Machine, IgnoresTheResultOfAnInterruptedWorkFunction) {
  int runs = 0;
  auto work = std::make_shared<StateMachine::State>(4, "work", [&](std::shared_ptr<void>&& data) {
    if (++runs == 1) machine->Start(Data("again"));  // restarts at `a`, so this result is ignored
    return runs == 1 ? MakeStateResult() : StateMachine::State::Result{5, std::move(data)};
  });
  machine->AddTransition(a, 4, work);
  machine->Start(nullptr);
  TakeCalls();
  a->FinishWork(4, nullptr);
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 4-", "WillEnter work -", "WillAbort work -",
                                       "WillEnter a again", "a.OnInit", "a.StartWork again"));
  a->FinishWork(4, Data("y"));
  EXPECT_THAT(TakeCalls(), ElementsAre("a.CleanUp", "WillExit a 4y", "WillEnter work y", "WillExit work 5y"));
}

// Whichever call is interrupted, and however, each OnInit() is matched by one OnCleanUp(), and the interrupted step
// does not continue.
TEST_F(Machine, CanBeRestartedAbortedOrDestroyedInAnyCallback) {
  const std::map<std::string, std::function<void()>> interruptions = {
      {"start", [&] { machine->Start(Data("new")); }},
      {"abort", [&] { machine->Abort(nullptr); }},
      {"destroy", [&] { machine = nullptr, a = nullptr, b = nullptr; }},
  };
  const char* const moments[] = {"WillEnter a", "a.OnInit",    "a.StartWork", "a.CleanUp", "WillExit a", "WillEnter b",
                                 "b.OnInit",    "b.StartWork", "b.Cancel",    "b.CleanUp", "WillAbort b"};
  for (const auto& [name, interrupt] : interruptions) {
    for (const std::string call : moments) {
      SCOPED_TRACE(name + " in " + call);
      a = std::make_shared<TestState>(*this, 1, "a");
      b = std::make_shared<TestState>(*this, 2, "b");
      machine = CreateStateMachine("test", this, false);
      machine->SetInitialState(a);
      machine->AddTransition(a, 1, b);
      calls.clear();
      during[call] = [&, &interrupt = interrupt] { calls.push_back("now"), interrupt(); };

      machine->Start(nullptr);
      if (during.count(call)) a->FinishWork(1, nullptr);
      if (during.count(call)) machine->Abort(nullptr);

      std::vector<std::string> after(std::find(calls.begin(), calls.end(), "now"), calls.end());
      ASSERT_THAT(after, Not(IsEmpty()));
      if (name == "start") {
        EXPECT_EQ(after.back(), "a.StartWork new");
      } else {
        EXPECT_FALSE(machine && machine->IsRunning());
        EXPECT_THAT(after, Each(Not(StartsWith(name == "abort" ? "WillE" : "Will"))));
      }
      machine = nullptr;
      for (const std::string state : {"a", "b"}) {
        auto count = [&](const std::string& what) { return std::count(calls.begin(), calls.end(), state + what); };
        EXPECT_EQ(count(".OnInit"), count(".CleanUp") + count(".CleanUp cancelled"));
      }
    }
  }
}

}  // namespace
}  // namespace base::statemachine

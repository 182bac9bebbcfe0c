/*
 * Checks the queue that shows pop-ups one at a time. Enqueue stores an event, client.Run lets the
 * dispatcher start the next one, and that event blocks the others until Finish is called with its
 * name. The dispatcher is a singleton, while each test has its own client, whose shutdown drops
 * the waiting events.
 */
#include "framework/dispatcher.h"

#include <gmock/gmock.h>

#include "testing/client.h"

namespace framework::module {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct PopUps : testing::Test {
  platform_test::Client client;
  Dispatcher* dispatcher = Dispatcher::GetInstance();
  std::vector<std::string> shown;

  Event Make(const std::string& name, uint32_t level = 0) {
    return {name, level, [this, name] { shown.push_back(name); }, nullptr, nullptr};
  }
};

TEST_F(PopUps, RunOneAtATimeByLevel) {
  // Higher levels go first and equal levels keep their order. Both events named "low" are kept, so
  // each needs its own Finish.
  for (const auto& event : {Make("low"), Make("high", 9), Make("high, later", 9), Make("dropped", 5), Make("low")}) {
    EXPECT_NE(dispatcher->Enqueue(event), "");
  }
  EXPECT_EQ(dispatcher->Enqueue(Make("")), "");
  // Finishing an event that still waits removes it from the queue.
  dispatcher->Finish("dropped");
  EXPECT_THAT(shown, IsEmpty());
  client.Run();
  EXPECT_THAT(shown, ElementsAre("high"));
  dispatcher->Finish("none");
  client.Run();
  EXPECT_THAT(shown, ElementsAre("high"));
  for (auto* finished : {"high", "high, later", "low", "low"}) {
    dispatcher->Finish(finished);
    client.Run();
  }
  EXPECT_THAT(shown, ElementsAre("high", "high, later", "low", "low"));
}

TEST_F(PopUps, CheckConditionsOnceBeforeRunning) {
  int checks = 0;
  Event refused = Make("refused", 2);
  // Would pass on a second check, so the single check shows that a refused event is discarded and
  // not retried.
  refused.precondition = [&] { return ++checks > 1; };
  Event unfit = Make("unfit", 1);
  unfit.condition = [&](const Event& event) { return event.level != 1; };
  Event without_task{"without task", 0, nullptr, nullptr, nullptr};
  for (const auto& event : {refused, unfit, without_task, Make("last")}) dispatcher->Enqueue(event);
  client.Run();
  EXPECT_EQ(checks, 1);
  EXPECT_THAT(shown, IsEmpty());  // blocked by the event that has no task
  dispatcher->Finish("without task");
  client.Run();
  EXPECT_THAT(shown, ElementsAre("last"));
}

TEST_F(PopUps, MayFinishInsideTheirOwnCallbacks) {
  Event gives_up = Make("gives up", 2);
  // Returning true after finishing itself must not start the task.
  gives_up.precondition = [this] {
    dispatcher->Finish("gives up");
    return true;
  };
  Event quick = Make("quick", 1);
  // Uses its captured name after Finish, so the task has to outlive its own event.
  quick.task = [this, name = std::string("quick")] {
    dispatcher->Finish(name);
    dispatcher->Enqueue(Make("from " + name));
  };
  dispatcher->Enqueue(std::move(gives_up));
  dispatcher->Enqueue(std::move(quick));
  client.Run();
  EXPECT_THAT(shown, ElementsAre("from quick"));
}

TEST_F(PopUps, AreDroppedAtShutdown) {
  dispatcher->Enqueue(Make("waits"));
  client.Shutdown();
  dispatcher->Enqueue(Make("after"));
  client.Run();
  EXPECT_THAT(shown, ElementsAre("after"));
}

}  // namespace
}  // namespace framework::module

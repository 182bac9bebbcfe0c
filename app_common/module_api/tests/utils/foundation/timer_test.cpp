/*
 * Exercises timers from Post and CreateTimer on a test client, where time passes through
 * client.Run and tasks add to a local count. Post starts its timer at once, while CreateTimer
 * needs a Start call. The timer object owns the task, so destroying it cancels the task and frees
 * its captures, even from inside the task.
 */
#include "module_api/utils/foundation/timer.h"

#include <gtest/gtest.h>

#include "testing/client.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::timer {
namespace {

TEST(VelTimer, RunsOnceOrRepeatedly) {
  platform_test::Client client;
  int count = 0;
  auto timer = Post([&] { ++count; }, 500, BASE_HERE);
  client.Run(499);
  EXPECT_EQ(count, 0);
  client.Run(1000);
  EXPECT_EQ(count, 1);

  timer->Start(100, true);
  timer->Start(200, true);  // Replaces the previous schedule.
  // With a period of 200, this adds 1000 / 200 = 5 runs to the one before, giving 6.
  client.Run(1000);
  EXPECT_EQ(count, 6);
  timer->Stop();
  timer->Stop();
  client.Run(1000);
  EXPECT_EQ(count, 6);
}

TEST(VelTimer, DestroyingTheTimerCancelsTheTask) {
  platform_test::Client client;
  int count = 0;
  auto kept = std::make_shared<int>(0);
  auto timer = Post([&count, kept] { ++count; }, 10, BASE_HERE);
  timer.reset();
  client.Run(100);
  EXPECT_EQ(count, 0);
  // The task held a copy of kept, so a count of 1 shows that it was freed along with the timer.
  EXPECT_EQ(kept.use_count(), 1);

  timer = CreateTimer(
      [&count, &timer, kept] {
        timer.reset();
        count += kept.use_count() > 1;  // The task's captures are still alive.
      },
      BASE_HERE);
  timer->Start(10, true);
  client.Run(100);
  EXPECT_EQ(count, 1);
  EXPECT_EQ(kept.use_count(), 1);
  EXPECT_EQ(client.Timers(), 0u);
}

TEST(VelTimer, DestroyedInItsOwnTaskDoesNotFireInANestedMessageLoop) {
  platform_test::Client client;
  int count = 0;
  std::unique_ptr<VelTimer> timer = CreateTimer(
      [&] {
        timer.reset();
        // The nested run spans ten periods. Limiting it to the first call turns a repeated firing
        // into a wrong count instead of endless recursion.
        if (++count == 1) client.Run(100);
      },
      BASE_HERE);
  timer->Start(10, true);
  client.Run(10);
  EXPECT_EQ(count, 1);
}

TEST(VelTimer, DoesNothingWithoutAPlatformService) {
  platform_test::Client client;
  client.Answer(velmosdk::utils::service::GetPlatformService, nullptr);
  Post([] { ADD_FAILURE(); }, 0, BASE_HERE)->Stop();
  client.Run(100);
}

}  // namespace
}  // namespace velmo_common::utils::timer

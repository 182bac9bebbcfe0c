/*
 * Checks that lifecycle listeners can remove themselves or others while a notification is being
 * delivered.
 */
#include "util/applifecycle.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace util::applifecycle {
namespace {

struct Listener : IAppLifecycleListener {
  void OnResume(uint64_t) override {}
  void OnPause() override {
    ++pauses;
    RemoveAppLifecycleListener(removes);
  }
  int pauses = 0;
  IAppLifecycleListener* removes = nullptr;
};

TEST(AppLifecycle, ListenerMayBeRemovedDuringNotification) {
  platform_test::Client client;
  Listener first, second, third;
  // `first` is added twice but is notified once per round, so two rounds give 2 pauses rather than
  // 4.
  for (Listener* listener : {&first, &first, &second, &third}) AddAppLifecycleListener(listener);
  // `second` is removed before its turn and counts 0. `third` removes itself in the first round
  // and stays at 1.
  first.removes = &second;
  third.removes = &third;
  client.Tell<IAppLifecycleListener>([](auto& listener) { listener.OnPause(); });
  client.Tell<IAppLifecycleListener>([](auto& listener) { listener.OnPause(); });
  EXPECT_EQ(first.pauses, 2);
  EXPECT_EQ(second.pauses, 0);
  EXPECT_EQ(third.pauses, 1);
}

}  // namespace
}  // namespace util::applifecycle

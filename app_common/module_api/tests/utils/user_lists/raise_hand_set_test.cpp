/*
 * Checks the set of users with a raised hand, which picks them from the meeting members by a
 * predicate and sorts them by time. Member events drive it, and the fixture records the init,
 * update and clear callbacks it sends. The later cases stop or destroy the set inside such a
 * callback, so the set must not go on as if it still existed.
 */
#include "module_api/utils/user_lists/raise_hand_set.h"

#include <gmock/gmock.h>

#include "testing/people.h"

namespace velmo_common::utils {
namespace {

namespace members = models::members;
using testing::ElementsAre;
using testing::IsEmpty;

bool HasRaisedHand(const Variant& user) { return user.GetBoolean("is_raise_hand"); }

struct RaiseHands : testing::Test, IRaiseHandPanelistInfoSet::Callback {
  RaiseHands() { hands->SetCallback(this); }

  void OnRaiseHandPanelistInit() override { Record("init"); }
  void OnRaiseHandPanelistUpdate(const Variant& entered) override { Record("update " + entered.GetString("user_id")); }
  void OnRaiseHandPanelistClear() override { Record("clear"); }
  void Record(const std::string& call) {
    // The call is recorded before the reaction runs, and nothing of the set is used afterwards,
    // since the reaction may destroy it.
    notifications.push_back(call);
    if (call == reacts_to) reaction();
  }
  std::vector<std::string> TakeNotifications() { return std::exchange(notifications, {}); }

  void Raise(int64_t index, const char* name, uint64_t time) {
    people[index] = VariantMap{{"user_id", name}, {"is_raise_hand", true}, {"raise_hand_timestamp", time}};
  }
  std::string Order() const {
    std::string names;
    for (const Variant& user : hands->raise_hand_list_sorted_by_time()) names += user.GetString("user_id") + " ";
    // Every look at the order also checks that the count agrees with the sorted list.
    EXPECT_EQ(hands->count(), hands->raise_hand_list_sorted_by_time().size());
    return names;
  }

  platform_test::Client client;
  platform_test::People people{client};
  std::unique_ptr<RaiseHandPanelistInfoSet> hands =
      std::make_unique<RaiseHandPanelistInfoSet>(UserProvider::InMeetingUsers(), HasRaisedHand);
  std::vector<std::string> notifications;
  std::string reacts_to;  // The callback that runs `reaction`.
  std::function<void()> reaction;
};

TEST_F(RaiseHands, AreSortedByTimeAndNotifyTheCallback) {
  hands->Start();
  // Starting without raised hands sends clear and no init.
  EXPECT_THAT(TakeNotifications(), ElementsAre("clear"));
  EXPECT_TRUE(hands->LastUser().IsNull());

  Raise(1, "ann", 20);
  Raise(2, "bob", 10);
  Raise(3, "cleo", 20);
  client.Fire(members::kUsersUpdated, VariantArray{1, 2, 3});
  // Three hands go up in one event, which gives one update. It carries ann, the last in the sorted
  // list and not the last inserted.
  EXPECT_THAT(TakeNotifications(), ElementsAre("update ann"));
  EXPECT_EQ(Order(), "bob cleo ann ") << "with equal timestamps, the later insertion goes first";
  EXPECT_EQ(hands->LastUser().GetString("user_id"), "ann");

  // A new timestamp moves bob from first to last. The members of the set stay the same, so the
  // callback is not told.
  Raise(2, "bob", 30);
  client.Fire(members::kUsersUpdated, VariantArray{2});
  EXPECT_THAT(TakeNotifications(), IsEmpty());
  EXPECT_EQ(Order(), "cleo ann bob ");

  people[1]["is_raise_hand"] = false;
  client.Fire(members::kUsersUpdated, VariantArray{1});
  client.Fire(members::kUsersRemoved, VariantArray{1, 3});
  client.Fire(members::kUsersRemoved, VariantArray{3});
  // Both updates carry an empty user because nobody entered. The first is for ann lowering her
  // hand, the second for cleo leaving. Removing ann again, or cleo a second time, adds nothing.
  EXPECT_THAT(TakeNotifications(), ElementsAre("update ", "update "));
  EXPECT_EQ(Order(), "bob ");

  client.Fire(members::kUsersAdded, VariantArray{3});
  client.Fire(members::kUserCacheChanged);
  // The added user gives the first init. The cache change then rebuilds the set, which sends clear
  // and init.
  EXPECT_THAT(TakeNotifications(), ElementsAre("init", "clear", "init"));
  EXPECT_EQ(Order(), "cleo bob ");
  hands->Stop();
}

TEST_F(RaiseHands, DoNotLogNicknames) {
  hands->Start();
  Raise(1, "ann", 20);
  people[1]["nickname"] = "Ann Secret";
  client.Fire(members::kUsersAdded, VariantArray{1});
  // The nickname must stay available to callers, so it cannot simply be stripped from the stored
  // user to keep it out of the log.
  EXPECT_EQ(hands->LastUser().GetString("nickname"), "Ann Secret");
  client.Fire(members::kUsersRemoved, VariantArray{1});
  hands->Stop();
  EXPECT_THAT(client.TakeLog(), testing::Each(testing::Not(testing::HasSubstr("Secret"))));
}

TEST_F(RaiseHands, CallbackMayDestroyTheSet) {
  const std::pair<std::string, std::function<void()>> cases[] = {
      {"clear", [&] { hands->Start(); }},
      {"init", [&] { hands->Start(); }},
      {"clear", [&] { client.Fire(members::kUserCacheChanged); }},
      {"init", [&] { client.Fire(members::kUserCacheChanged); }},
      {"update ", [&] { client.Fire(members::kUsersRemoved, VariantArray{1}); }},
  };
  // With one raised hand, a start or a rebuild sends both clear and init, so the set can be
  // destroyed at either point.
  Raise(1, "ann", 20);
  reaction = [&] { hands.reset(); };
  for (size_t i = 0; i < std::size(cases); ++i) {
    const auto& [call, act] = cases[i];
    hands = std::make_unique<RaiseHandPanelistInfoSet>(UserProvider::InMeetingUsers(), HasRaisedHand);
    // The first two cases start the set themselves. The others need it running already, and the
    // callback is attached after the start so that the reaction waits for the event under test.
    if (i > 1) hands->Start();
    hands->SetCallback(this);
    reacts_to = call;
    act();
    EXPECT_EQ(hands, nullptr) << i;
  }
}

TEST_F(RaiseHands, DoNotNotifyAfterStop) {
  Raise(1, "ann", 20);
  hands->Start();
  TakeNotifications();
  reacts_to = "clear";
  reaction = [&] { hands->Stop(); };
  client.Fire(members::kUserCacheChanged);
  // A rebuild would normally send init after clear. Stopping the set inside clear must suppress
  // it.
  EXPECT_THAT(TakeNotifications(), ElementsAre("clear"));
}

}  // namespace
}  // namespace velmo_common::utils

/*
 * Checks sets that follow the users matching a predicate, one kind holding ids and the other full
 * records. A test edits the people behind the client and fires a members event with their indexes,
 * and the provider passes it on to its listeners, among them the started sets. A set follows
 * changes between Start and Stop and keeps its last contents afterwards. The two calls have to be
 * paired, since the provider is shared and can outlive a set.
 */
#include "module_api/utils/user_lists/user_set.h"

#include <gmock/gmock.h>

#include "testing/people.h"
#include "utils/user_lists/members_module.h"

namespace velmo_common::utils {
namespace {

namespace members = models::members;
using testing::ElementsAre;
using testing::IsEmpty;

bool IsHost(const Variant& user) { return user.GetBoolean("host"); }

// Counts events, and runs `task` once on the next one.
struct Listener : UserProvider::UserEventListener {
  void OnUserEvent(const UserProvider::UserEvent&) override {
    ++events;
    // The task is moved out before it runs, so an event fired from inside it can't start it again.
    // It may also destroy this listener, so nothing here touches a member afterwards.
    if (auto run = std::exchange(task, nullptr)) run();
  }
  int events = 0;
  std::function<void()> task;
};

struct UserSets : testing::Test {
  UserSets() {
    people[1] = VariantMap{{"user_id", "ann"}, {"host", true}};
    // Bob has no host field at all, which has to count as not being a host.
    people[2] = VariantMap{{"user_id", "bob"}};
  }
  void MakeHost(int64_t index, const char* name) {
    people[index] = VariantMap{{"user_id", name}, {"host", true}};
    // Sends an update even for an index that is new, so sets must also take in users whom they
    // first hear of this way.
    client.Fire(members::kUsersUpdated, VariantArray{index});
  }

  platform_test::Client client;
  platform_test::People people{client};
  UserProvider* provider = UserProvider::InMeetingUsers();
};

TEST_F(UserSets, TrackAddedUpdatedAndRemovedUsers) {
  UserIdSet ids(provider, IsHost);
  UserInfoSet records(provider, IsHost);
  ids.Start();
  records.Start();
  const auto hosts = [&] {
    std::string names;
    for (const Variant& user : records.users()) names += user.GetString("user_id") + " ";
    // Both kinds of set must agree at each step, so the count is compared whenever the names are
    // read.
    EXPECT_EQ(ids.count(), records.count());
    return names;
  };
  EXPECT_EQ(hosts(), "ann ");
  people[1]["host"] = false;
  people[2]["host"] = true;
  people[3] = VariantMap{{"user_id", "cleo"}, {"host", true}};
  // Cleo is already among the people but isn't named in this event, so she must not appear before
  // the next one.
  client.Fire(members::kUsersUpdated, VariantArray{1, 2});
  EXPECT_EQ(hosts(), "bob ");
  client.Fire(members::kUsersAdded, VariantArray{3});
  EXPECT_EQ(hosts(), "bob cleo ");
  client.Fire(members::kUsersRemoved, VariantArray{2});
  EXPECT_EQ(hosts(), "cleo ") << "a removed user is dropped even if the predicate matches";
  // Bob was dropped by the removal, and now the index list names him alone. The cache event must
  // rebuild the sets from it, which brings him back and drops Cleo.
  client.Answer(members::kGetUserIndexes, VariantArray{2});
  client.Fire(members::kUserCacheChanged);
  EXPECT_EQ(hosts(), "bob ");

  ids.Stop();
  records.Stop();
  client.calls.clear();
  client.Fire(members::kUsersAdded, VariantArray{3});
  EXPECT_EQ(hosts(), "bob ");
  EXPECT_THAT(client.Calls(members::kGetUser), IsEmpty()) << "no look-ups without listeners";
}

TEST_F(UserSets, EmptyPredicateMatchesEveryone) {
  UserIdSet everybody(provider, nullptr);
  everybody.Start();
  // Calling an empty std::function throws, so the set has to treat it as a match for everyone.
  EXPECT_EQ(everybody.count(), 2u);
  everybody.Stop();
}

TEST_F(UserSets, UnbalancedStartOrStopLogsAnError) {
  Listener other;
  provider->AddListener(&other);
  {
    UserIdSet hosts(provider, IsHost);
    hosts.Stop();
    EXPECT_THAT(client.TakeLog(), ElementsAre("UserCount is not started"));
    hosts.Start();
    hosts.Start();
    EXPECT_THAT(client.TakeLog(), ElementsAre("UserCount has already started"));
  }
  EXPECT_THAT(client.TakeLog(), ElementsAre("should call UserCount::Stop() on view model detached"));
  // The set was destroyed while started. Its destructor must have detached it, and the other
  // listener must still get this event.
  MakeHost(2, "bob");
  EXPECT_EQ(other.events, 1);
  provider->RemoveListener(&other);
}

TEST_F(UserSets, CopiedAndAssignedSetsAreStopped) {
  UserIdSet hosts(provider, IsHost);
  hosts.Start();
  // The copy takes over the contents but not the subscription, so it stays at one user while the
  // original gains Bob.
  UserIdSet copy = hosts;
  MakeHost(2, "bob");
  EXPECT_EQ(hosts.count(), 2u);
  EXPECT_EQ(copy.count(), 1u);

  // Assigning to a started set stops it without an error and replaces both predicate and contents.
  // It stays empty until it is started again, and then finds Bob and Cleo.
  hosts = UserIdSet(provider, [](const Variant& user) { return user.GetString("user_id") != "ann"; });
  MakeHost(3, "cleo");
  EXPECT_EQ(hosts.count(), 0u);
  hosts.Start();
  EXPECT_EQ(hosts.count(), 2u);
  hosts.Stop();
  EXPECT_THAT(client.TakeLog(), IsEmpty());
}

TEST_F(UserSets, MayBeStartedStoppedOrDestroyedDuringAnEvent) {
  auto first = std::make_unique<Listener>();
  auto destroyed = std::make_unique<UserIdSet>(provider, IsHost);
  UserIdSet stopped(provider, IsHost), assigned(provider, IsHost), late(provider, IsHost), stays(provider, IsHost);
  provider->AddListener(first.get());
  for (UserIdSet* set : {destroyed.get(), &stopped, &assigned, &stays}) set->Start();
  // Runs in the middle of the first event. The copy of `stays` has just Ann, so it was taken
  // before that set handled Bob. `late` reads Ann and Bob when it starts, and must not count Bob
  // twice if the same event still reaches it.
  first->task = [&] {
    provider->RemoveListener(first.get());
    first.reset();
    destroyed.reset();
    stopped.Stop();
    assigned = UserIdSet(stays);
    late.Start();
  };
  MakeHost(2, "bob");
  MakeHost(3, "cleo");
  EXPECT_EQ(stopped.count(), 1u);
  EXPECT_EQ(assigned.count(), 1u);
  EXPECT_EQ(late.count(), 3u);
  EXPECT_EQ(stays.count(), 3u);
  late.Stop();
  stays.Stop();
}

TEST_F(UserSets, AreEmptyWithoutAMembersModel) {
  client.SetModel(models::kMembers, nullptr);
  // Uses a provider of its own, because the fixture obtained the shared one while a model was
  // registered.
  InMeetingUserProvider without_model;
  UserIdSet everybody(&without_model, [](const Variant&) { return true; });
  everybody.Start();
  EXPECT_EQ(everybody.count(), 0u);
  everybody.Stop();
}

TEST_F(UserSets, FollowAMembersModelThatIsRegisteredLateOrReplaced) {
  UserIdSet hosts(provider, IsHost);
  const auto count_after_restart = [&](std::shared_ptr<MembersModule> model) {
    client.SetModel(models::kMembers, model);
    // Starting again must switch to the current model and discard the old contents. A count of 2
    // would mean that a user of the previous model was still there.
    hosts.Start();
    model->Change(velmo::Members::kMembersEventAdded,
                  {std::make_shared<Variant>(VariantMap{{"user_id", "cleo"}, {"host", true}})});
    hosts.Stop();
    return hosts.count();
  };
  client.SetModel(models::kMembers, nullptr);
  hosts.Start();
  const auto late = std::make_shared<MembersModule>();
  client.SetModel(models::kMembers, late);
  // The set was started without a model, so it needs this refresh to find the new one before the
  // change is made.
  hosts.Refresh();
  late->Change(velmo::Members::kMembersEventAdded,
               {std::make_shared<Variant>(VariantMap{{"user_id", "ann"}, {"host", true}})});
  EXPECT_EQ(hosts.count(), 1u);
  hosts.Stop();
  for (int run = 1; run <= 3; ++run) EXPECT_EQ(count_after_restart(std::make_shared<MembersModule>()), 1u) << run;
}

TEST(UserSetDeathTest, ASetInAStaticObjectMayOutliveTheShutdownAtExit) {
  // The threadsafe style runs the binary again for the child, which therefore begins with fresh
  // static objects.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto run_and_exit = [] {
    // Initialized before the provider is requested. Statics are destroyed in reverse order, so
    // those created by that request are gone when this set, still started, is destroyed.
    static std::unique_ptr<UserIdSet> hosts;
    hosts = std::make_unique<UserIdSet>(UserProvider::InMeetingUsers(), IsHost);
    hosts->Start();
    std::exit(0);
  };
  EXPECT_EXIT(run_and_exit(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace velmo_common::utils

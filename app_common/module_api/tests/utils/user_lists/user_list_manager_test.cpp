/*
 * Checks how a user list manager keeps one sorted list of visible users and another of hidden
 * users while members join, change and leave. A test pushes batches through the fixture into a
 * members module, whose events reach the manager, and the gallery records the resulting hook calls
 * and notifications as strings of nicknames. Hide switches, audio mode and layout are given as
 * answers of the client first and take effect with the event fired afterwards, so that order
 * matters. Later tests swap the visible list's rule or comparator, count comparisons and record
 * reads, and call a rule or a list directly.
 */
#include "module_api/utils/user_lists/user_list_manager.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <random>
#include <string>
#include <vector>

#include "framework/models/custom_layout.h"
#include "framework/models/hide_switches.h"
#include "framework/models/in_meeting.h"
#include "framework/models/self_info.h"
#include "framework/models/voice_activation.h"
#include "module_api/utils/user_lists/user_set.h"
#include "testing/client.h"
#include "utils/user_lists/members_module.h"

namespace velmo {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A manager that sorts by nickname, and records its hook calls and delegate notifications.
struct Gallery : UserListManager, IUserEventDelegate {
  Gallery() {
    // The comparator captures `this`, so a Gallery has to stay at the address where it was built.
    // Its count feeds the limits in ComparesNoMoreThanABinarySearch.
    SetCompareUserFunc([this](const Variant& a, const Variant& b) {
      ++comparisons;
      return a.GetString("nickname") < b.GetString("nickname");
    });
    AddDelegate(this);
  }

  // The full list has the visible users first and the hidden ones after them, each part sorted by
  // itself. With Ann and Me hidden it reads "Bob Star Ann Me ", which is not sorted as a whole.
  std::string Names() { return NamesOf(*GetUserList()); }
  static std::string NamesOf(const Variant& users) {
    std::string names;
    // The list holds indexes, not records, so the nickname is the one that the user has at the
    // time of this call.
    for (const Variant& index : users.AsArray()) names += RuleBase::GetUser(index).GetString("nickname") + " ";
    return names;
  }

  // Converts the list to text at once. Indexes kept for later would show the nicknames of that
  // later moment instead of those at the notification.
  void OnVisibleUserListChanged(const Variant* users) override { shown.push_back(NamesOf(*users)); }
  void OnFirstPageSortedUserListChanged(const Variant* users) override {
    // A null list still counts as a notification, and looks the same as an empty one in the
    // record.
    first_pages.push_back(users ? NamesOf(*users) : "");
  }

  void OnUserAdd(const Variant& user) override { hook_calls.push_back("add " + user.GetString("nickname")); }
  void OnUserRemove(const Variant& user) override { hook_calls.push_back("remove " + user.GetString("nickname")); }
  void OnUserUpdate(const Variant& previous, const Variant& user) override {
    hook_calls.push_back(previous.GetString("nickname") + " is " + user.GetString("nickname"));
  }
  bool NeedHandleForType(UserEventType, const Variant& user) override { return !user.GetBoolean("is_bot"); }

  using UserListManager::GetMemberListPtr;
  using UserListManager::SetCompareUserFunc;

  std::vector<std::string> shown, first_pages, hook_calls;
  int comparisons = 0;
};

struct MemberList : testing::Test {
  MemberList() { client.SetModel(models::kMembers, members); }

  // The two named fields are written last, so they replace entries of the same name in `more`.
  static Variant User(const char* id, const char* nickname, VariantMap more = {}) {
    more["user_id"] = id;
    more["nickname"] = nickname;
    return more;
  }
  void Add(const std::vector<Variant>& users) { Change(Members::kMembersEventAdded, users); }
  void Update(const std::vector<Variant>& users) { Change(Members::kMembersEventUpdated, users); }
  void Remove(const std::vector<Variant>& users) { Change(Members::kMembersEventRemoved, users); }
  void Change(Members::MembersEvent event, const std::vector<Variant>& users) {
    UserListCache::Users records;
    // Each record is a new copy, so a test can reuse its Variants without touching what it handed
    // to the module.
    for (const Variant& user : users) records.push_back(std::make_shared<Variant>(user));
    members->Change(event, records);
  }
  // Both switches are answered before the single event, so the manager sees the new pair at once
  // and never a state with just one of them changed.
  void Hide(bool without_video, bool self) {
    client.Answer(models::hide_switches::kHidesUsersWithoutVideo, without_video);
    client.Answer(models::hide_switches::kHidesSelf, self);
    client.Fire(models::hide_switches::kHideSwitchesChanged);
  }

  platform_test::Client client;
  std::shared_ptr<MembersModule> members = std::make_shared<MembersModule>();
};

TEST_F(MemberList, TracksJoinsUpdatesAndRemovals) {
  Add({User("1", "Cleo"), User("2", "Ann")});
  // The gallery is made after Cleo and Ann were added, so it missed their event. Its list stays
  // empty until the completed join makes it read the members.
  Gallery gallery;
  EXPECT_EQ(gallery.Names(), "");
  client.Fire(models::in_meeting::kJoinCompleted);
  EXPECT_EQ(gallery.Names(), "Ann Cleo ");

  // Bob appears twice in the batch but must give one entry and one "add Bob". Robot must show up
  // neither in the list nor among the hook calls.
  Add({User("3", "Bob"), User("4", "Robot", {{"instance_id", 57}}), User("3", "Bob")});
  EXPECT_EQ(gallery.Names(), "Ann Bob Cleo ");
  Update({User("2", "Dan")});
  EXPECT_EQ(gallery.Names(), "Bob Cleo Dan ");
  // The removal records have empty nicknames, yet the hooks must still report Cleo and Bob, so the
  // names have to come from the earlier records. Two users leaving in one batch give one
  // notification, "Dan ".
  Remove({User("1", ""), User("3", "")});
  EXPECT_THAT(gallery.shown, ElementsAre("Ann Cleo ", "Ann Bob Cleo ", "Bob Cleo Dan ", "Dan "));
  EXPECT_THAT(gallery.hook_calls,
              ElementsAre("add Cleo", "add Ann", "add Bob", "Ann is Dan", "remove Cleo", "remove Bob"));
}

TEST_F(MemberList, LeavingEmptiesBothListsWithoutANotification) {
  for (const auto event : {models::in_meeting::kLeaveCompleted, models::in_meeting::kMovedToWaitingRoom}) {
    SCOPED_TRACE(event);
    Gallery gallery;
    Hide(true, false);
    Add({User("1", "Ann"), User("2", "Bob", {{"video_on", true}})});
    // The module outlives the first gallery, so the second pass adds users that it already has.
    // Initializing the list explicitly gives both passes the same start: Bob visible, Ann hidden
    // because she has no video.
    gallery.InitUserList();
    ASSERT_EQ(gallery.Names(), "Bob Ann ");
    // Drops the notifications of the setup, so that the last check judges nothing but the leave
    // event.
    gallery.shown.clear();

    client.Fire(event);
    EXPECT_EQ(gallery.Names(), "");
    EXPECT_THAT(gallery.GetRawVisibleUserList()->AsArray(), IsEmpty());
    EXPECT_THAT(gallery.GetNeedHideUserList()->AsArray(), IsEmpty());
    EXPECT_THAT(gallery.shown, IsEmpty());
  }
}

TEST_F(MemberList, AfterTheWaitingRoomTheListHasEverybodyAgain) {
  Gallery gallery;
  Add({User("1", "Ann")});
  client.Fire(models::in_meeting::kMovedToWaitingRoom);
  // The module still has Ann, so the way back must refill the emptied list from there, without a
  // new add event.
  client.Fire(models::in_meeting::kMovedToMeetingRoom);
  EXPECT_EQ(gallery.Names(), "Ann ");
}

TEST_F(MemberList, FollowsAMembersModelThatIsRegisteredBeforeTheJoin) {
  // With no members model there is nothing to subscribe to when the gallery is made. By the end of
  // the join it must have found the model, since the add that follows has to reach it.
  client.SetModel(models::kMembers, nullptr);
  Gallery gallery;
  client.SetModel(models::kMembers, members);
  client.Fire(models::in_meeting::kJoinCompleted);
  Add({User("1", "Ann")});
  EXPECT_EQ(gallery.Names(), "Ann ");
}

TEST_F(MemberList, ACacheChangeOrAJoinRebuildsTheList) {
  Gallery gallery;
  Add({User("1", "Ann"), User("2", "Bob")});
  // Changes the members without firing an event.
  const auto replace = [&](const char* old_id, const Variant& user) {
    // Going straight to the cache skips the module's events, so the gallery can't notice the
    // change until the test fires one. The id is enough to name the user who leaves.
    members->cache.UserListChanged(Members::kMembersEventRemoved, {std::make_shared<Variant>(User(old_id, ""))});
    members->cache.UserListChanged(Members::kMembersEventAdded, {std::make_shared<Variant>(user)});
  };
  // This leaves Bob and Cleo, and the second replacement leaves Cleo and Dan. A different event
  // follows each of them, and either one has to give exactly one notification.
  replace("1", User("3", "Cleo"));
  members->FireEvent(models::members::kUserCacheChanged, nullptr);
  replace("2", User("4", "Dan"));
  client.Fire(models::in_meeting::kJoinCompleted);
  EXPECT_THAT(gallery.shown, ElementsAre("Ann Bob ", "Bob Cleo ", "Cleo Dan "));
}

TEST_F(MemberList, AUserWhoIsAddedAgainCountsAsUpdated) {
  Gallery gallery;
  Add({User("1", "Ann")});
  Update({User("1", "Anna")});
  gallery.hook_calls.clear();
  // The rename moved nobody and so caused no notification, which makes "Anna " the result of this
  // call. The hook must report an update from Ann, the record before the rename, and not a second
  // add.
  gallery.InitUserList();
  EXPECT_THAT(gallery.hook_calls, ElementsAre("Ann is Anna"));
  EXPECT_THAT(gallery.shown, ElementsAre("Ann ", "Anna "));
}

TEST_F(MemberList, UpdateNotifiesOnlyIfOrderOrStreamChanged) {
  Gallery gallery;
  Add({User("1", "Ann"), User("2", "Bob"), User("3", "Cleo")});
  gallery.shown.clear();
  // Bobby still sorts between Ann and Cleo, and Anna and Clea keep their places in the next batch.
  // Neither update may notify.
  Update({User("2", "Bobby")});
  Update({User("1", "Anna"), User("3", "Clea")});
  Remove({});
  EXPECT_EQ(gallery.shown.size(), 1u);  // A removal always notifies.
  // Name and position stay as they were, so the new stream alone has to cause this notification.
  Update({User("1", "Anna", {{"stream", "s1"}})});
  EXPECT_EQ(gallery.shown.size(), 2u);
  // Users 1 and 3 trade places within one batch. Neither can be placed correctly by comparing it
  // with the other's old position.
  Update({User("1", "Clea"), User("3", "Anna")});
  EXPECT_EQ(gallery.shown.back(), "Anna Bobby Clea ");
}

TEST_F(MemberList, HideSwitchMovesUsersBetweenTheLists) {
  client.Answer(models::self_info::kGetUserId, "self");
  Gallery gallery;
  // Ann is the one user here with neither video nor spotlight. Star has no video but is
  // spotlighted, which must keep Star visible when users without video are hidden.
  Add({User("self", "Me", {{"video_on", true}}), User("2", "Ann"), User("3", "Bob", {{"video_on", true}}),
       User("4", "Star", {{"spotlight_on", true}})});
  const auto visible = [&] { return Gallery::NamesOf(*gallery.GetRawVisibleUserList()); };
  const auto hidden = [&] { return Gallery::NamesOf(*gallery.GetNeedHideUserList()); };
  EXPECT_EQ(visible(), "Ann Bob Me Star ");

  Hide(true, false);
  EXPECT_EQ(visible(), "Bob Me Star ");
  EXPECT_THAT(gallery.shown, ElementsAre("Ann Bob Me Star ", "Bob Me Star "));
  Hide(false, true);  // Shows one user and hides another.
  EXPECT_EQ(visible(), "Ann Bob Star ");
  EXPECT_EQ(hidden(), "Me ");
  // Ann is hidden for lack of video and Me for being the local user. The combined list puts them
  // behind Bob and Star.
  Hide(true, true);
  EXPECT_EQ(gallery.Names(), "Bob Star Ann Me ");

  Update({User("2", "Ann", {{"video_on", true}})});
  EXPECT_EQ(gallery.shown.back(), "Ann Bob Star ");
  // The batch moves users in both directions: Bob loses his video and gets hidden, while the
  // spotlight brings Me back even though the switch for the local user is still on.
  Update({User("3", "Bob"), User("self", "Me", {{"spotlight_on", true}})});
  EXPECT_EQ(gallery.shown.back(), "Ann Me Star ");

  // A custom layout suspends both switches. Their answers stay true, so Bob would be hidden again
  // as soon as the layout ends.
  client.Answer(models::custom_layout::kIsCustomLayoutMeeting, true);
  client.Fire(models::custom_layout::kCustomLayoutChanged);
  EXPECT_EQ(hidden(), "");
  // Set before the layout ends, so that the next event would hide Bob if the manager still obeyed
  // the switches.
  gallery.SetIgnoreHideSwitch(true);
  client.Answer(models::custom_layout::kIsCustomLayoutMeeting, false);
  client.Fire(models::custom_layout::kCustomLayoutChanged);
  EXPECT_EQ(hidden(), "");
}

TEST_F(MemberList, AudioModeHidesNobody) {
  Gallery gallery;
  Hide(true, false);
  Add({User("1", "Ann"), User("2", "Bob", {{"video_on", true}})});
  // Audio mode on brings Ann back, and audio mode off hides her again, without any change to the
  // switch itself. The first recorded "Bob " comes from the add before the loop.
  for (const bool audio_mode : {true, false}) {
    client.Answer(models::in_meeting::kGetForceAudioMode, VariantMap{{"enable", audio_mode}});
    client.Fire(models::in_meeting::kSwitchedToAudioMode);
  }
  EXPECT_THAT(gallery.shown, ElementsAre("Bob ", "Ann Bob ", "Bob "));
}

TEST_F(MemberList, AJoinAppliesTheHideSwitchOfTheNewMeeting) {
  Gallery gallery;
  Hide(true, false);
  Add({User("1", "Ann"), User("2", "Bob", {{"video_on", true}})});
  gallery.shown.clear();
  // The mode changes between leave and join, and no audio mode event is fired. The join itself
  // must therefore read the mode before it sorts users into the two lists.
  const auto join = [&](bool audio_mode) {
    client.Fire(models::in_meeting::kLeaveCompleted);
    client.Answer(models::in_meeting::kGetForceAudioMode, VariantMap{{"enable", audio_mode}});
    client.Fire(models::in_meeting::kJoinCompleted);
  };
  join(true);
  join(false);
  join(true);
  // From here on the switch has no effect, so the last join shows Ann although audio mode is off.
  // Four joins give four notifications, so neither the leaves nor this call may add one.
  gallery.SetIgnoreHideSwitch(true);
  join(false);
  EXPECT_THAT(gallery.shown, ElementsAre("Ann Bob ", "Bob ", "Ann Bob ", "Ann Bob "));
}

TEST_F(MemberList, EmptyVisibleListFallsBackToTheLocalUser) {
  Gallery gallery;
  Add({User("self", "Me")});
  client.Answer(models::self_info::kGetUserId, "self");
  // Hiding the local user leaves nobody visible. The getter then falls back to Me, while delegates
  // are still told of the empty list. The full list must contain Me once, not once as fallback and
  // again as hidden.
  Hide(false, true);
  EXPECT_TRUE(gallery.IsAddSelfWhenVisibleListEmpty());
  EXPECT_EQ(Gallery::NamesOf(*gallery.GetRawVisibleUserList()), "Me ");
  EXPECT_EQ(gallery.Names(), "Me ");
  EXPECT_EQ(gallery.shown.back(), "");

  // With the local user excluded there is no candidate until Zoe joins. Users get indexes in the
  // order in which they join, so Me is 1 and Zoe is 2. Without options Me wins, being first by
  // nickname.
  const Variant others = VariantMap{{"is_exclude_self", true}};
  Hide(false, false);
  EXPECT_EQ(gallery.GetHighestPriorityUser(&others), nullptr);
  Add({User("2", "Zoe")});
  EXPECT_EQ(*gallery.GetHighestPriorityUser(&others), Variant(2));
  EXPECT_EQ(*gallery.GetHighestPriorityUser(nullptr), Variant(1));
}

// Sorts by nickname and records the calls that it gets.
struct RecordingRule : UserListManagerDefaultRule {
  explicit RecordingRule(std::vector<std::string>& calls) : UserListManagerDefaultRule("recording"), calls(calls) {
    // Gives the rule the same order as Gallery has, but without counting.
    SetCompareUserFunc(
        [](const Variant& a, const Variant& b) { return a.GetString("nickname") < b.GetString("nickname"); });
  }
  void UserAdd(Variant& users, const Variant& index, const Variant& user) override {
    calls.push_back("add " + user.GetString("nickname"));
    UserListManagerDefaultRule::UserAdd(users, index, user);
  }
  void UserRemove(Variant& users, const Variant& index, const Variant& user, const int& position) override {
    calls.push_back("remove " + user.GetString("nickname"));
    UserListManagerDefaultRule::UserRemove(users, index, user, position);
  }
  bool UserUpdate(Variant& users, const Variant& index, const Variant& user, const int& position) override {
    calls.push_back("update " + user.GetString("nickname"));
    // The position must be right at the time of the call, not at the start of the batch. If Ann
    // becomes Zoe and moves to the end, Cleo's place changes from 2 to 1 before her own update
    // comes.
    EXPECT_EQ(users[position], index);
    return UserListManagerDefaultRule::UserUpdate(users, index, user, position);
  }
  // Held by reference, so the vector must exist for as long as the rule gets calls.
  std::vector<std::string>& calls;
};

TEST_F(MemberList, ACustomRuleGetsAnUpdateForEachUserOfABatch) {
  Gallery gallery;
  Add({User("1", "Ann"), User("2", "Bob"), User("3", "Cleo")});
  std::vector<std::string> calls;
  // The three users are already in the list at this point. The first check of `calls` expects
  // nothing but updates, so installing a rule must not replay them as adds.
  gallery.GetMemberListPtr(true)->SetUserListRule(std::make_unique<RecordingRule>(calls));
  gallery.shown.clear();
  gallery.hook_calls.clear();

  // The batch runs against the list's order, and both the rule and the hooks must follow the
  // batch. None of the new names changes a position, so delegates hear nothing.
  Update({User("3", "Clea"), User("2", "Bobby"), User("1", "Anna")});
  EXPECT_THAT(calls, ElementsAre("update Clea", "update Bobby", "update Anna"));
  EXPECT_THAT(gallery.hook_calls, ElementsAre("Cleo is Clea", "Bob is Bobby", "Ann is Anna"));
  EXPECT_THAT(gallery.shown, IsEmpty());

  calls.clear();
  Update({User("1", "Zoe"), User("3", "Abe")});
  EXPECT_THAT(calls, ElementsAre("update Zoe", "update Abe"));
  EXPECT_THAT(gallery.shown, ElementsAre("Abe Bobby Zoe "));
}

// Keeps the list in reverse order whenever a user leaves.
struct ReversingRule : UserListManagerDefaultRule {
  ReversingRule() : UserListManagerDefaultRule("reversing") {}
  void UserRemove(Variant& users, const Variant& index, const Variant& user, const int& position) override {
    UserListManagerDefaultRule::UserRemove(users, index, user, position);
    std::reverse(users.AsArray().begin(), users.AsArray().end());
  }
};

TEST_F(MemberList, ARuleMayMoveUsersWhileOthersLeave) {
  Gallery gallery;
  Add({User("1", "Ann"), User("2", "Bob"), User("3", "Cleo"), User("4", "Dan")});
  gallery.GetMemberListPtr(true)->SetUserListRule(std::make_unique<ReversingRule>());
  // If Ann goes first, the rest is reversed to Dan, Cleo, Bob, and Bob is now last. Removing him
  // and reversing again gives Cleo, Dan. A position kept from before the batch would hit the wrong
  // user.
  Remove({User("1", ""), User("2", "")});
  EXPECT_EQ(gallery.Names(), "Cleo Dan ");
}

// The parameter says whether the visible list has a rule derived from the default one.
struct MemberListWithRule : MemberList, testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(, MemberListWithRule, testing::Bool());

// Applies random batches of changes, and checks that both lists stay sorted and complete.
TEST_P(MemberListWithRule, StaysSortedAndCompleteAfterRandomBatches) {
  Gallery gallery;
  std::vector<std::string> calls;
  if (GetParam()) gallery.GetMemberListPtr(true)->SetUserListRule(std::make_unique<RecordingRule>(calls));
  // The fixed seed makes a failure repeatable, and the trace names the round in which it happened.
  std::mt19937 random(7);
  const auto some_users = [&] {
    std::vector<Variant> users;
    // Gives 1 to 12 users, because the loop also runs for zero. With just 40 possible ids, batches
    // contain duplicates, add users who are already there, and update or remove users who aren't.
    for (int left = random() % 12; left >= 0; --left) {
      const std::string id = std::to_string(random() % 40);
      users.push_back(User(id.c_str(), std::to_string(random() % 1000).c_str(), {{"video_on", random() % 2 == 0}}));
    }
    return users;
  };
  const auto by_name = [](const Variant& a, const Variant& b) {
    return UserListManagerRuleBase::GetUser(a).GetString("nickname") <
           UserListManagerRuleBase::GetUser(b).GetString("nickname");
  };
  for (int round = 0; round < 300; ++round) {
    SCOPED_TRACE(round);
    Add(some_users());
    Update(some_users());
    // Removing in one round out of three lets the list grow between removals. The switch changes
    // in another rhythm, so it meets lists of various sizes.
    if (round % 3 == 0) Remove(some_users());
    if (round % 7 == 0) Hide(random() % 2 == 0, false);

    const VariantArray& visible = gallery.GetMemberListPtr(true)->GetSortedUserList().AsArray();
    const VariantArray& hidden = gallery.GetNeedHideUserList()->AsArray();
    ASSERT_TRUE(std::is_sorted(visible.begin(), visible.end(), by_name));
    ASSERT_TRUE(std::is_sorted(hidden.begin(), hidden.end(), by_name));
    Variant everybody;
    members->cache.GetIndexList(everybody);
    // Compares as multisets: a user who is lost, or is in both lists at once, fails here even when
    // each list is sorted.
    ASSERT_THAT(gallery.GetUserList()->AsArray(), testing::UnorderedElementsAreArray(everybody.AsArray()));
    for (const Variant& index : hidden) ASSERT_FALSE(gallery.IsUserVisible(UserListManagerRuleBase::GetUser(index)));
  }
}

// Only the work on plain indexes may be linear in the list's size. Record reads and comparisons must be logarithmic.
TEST_F(MemberList, ComparesNoMoreThanABinarySearch) {
  for (const int size : {100, 1000, 10000}) {
    SCOPED_TRACE(size);
    // A new module for each size starts with no users and a fresh read count.
    members = std::make_shared<MembersModule>();
    client.SetModel(models::kMembers, members);
    Gallery gallery;
    std::mt19937 random(size);
    const auto users = [&](int count) {
      std::vector<Variant> users;
      for (int i = 0; i < count; ++i) {
        // Spreads the ids evenly over those that joined. For 1000 users and a count of 100 they
        // are 0, 10, 20 up to 990, so each one names an existing user.
        const std::string id = std::to_string(i * (size / count));
        users.push_back(User(id.c_str(), std::to_string(random()).c_str()));
      }
      return users;
    };
    const auto expect_few = [&](const char* what, int changed) {
      const int search_steps = static_cast<int>(std::ceil(std::log2(size)));
      // For 1000 users a search takes 10 steps, as log2 is about 9.97. One change may then cost 11
      // comparisons, and 100 changes 1100.
      EXPECT_LE(gallery.comparisons, changed * (search_steps + 1)) << what;
      // Allows two reads for each comparison that was really made, plus eight for each changed
      // user. A pass over all the records would break this for a single change in a large list.
      EXPECT_LE(members->reads, 2 * gallery.comparisons + 8 * changed) << what;
      // Resets the counts, so each step is measured without the cost of those before it.
      gallery.comparisons = members->reads = 0;
      gallery.shown.clear();
    };
    // As a delegate, the gallery would look up every shown user to build its strings, and those
    // reads would be counted too.
    gallery.RemoveDelegate(&gallery);
    Add(users(size));
    expect_few("all join", size);
    Update(users(1));
    expect_few("one changes", 1);
    Update(users(100));
    expect_few("100 change", 100);
    Remove(users(10));
    expect_few("10 leave", 10);
    client.Fire(models::in_meeting::kJoinCompleted);
    expect_few("reset", size);
  }
}

// A custom rule that records each added user and claims to keep a first page.
struct PageRule : UserListManagerDefaultRule {
  explicit PageRule(std::vector<int64_t>& added) : UserListManagerDefaultRule("page"), added(added) {}
  void UserAdd(Variant& users, const Variant& index, const Variant& user) override {
    added.push_back(index.AsInteger());
    UserListManagerDefaultRule::UserAdd(users, index, user);
  }
  bool NeedHandleVoiceActivatedHistory() override { return true; }
  bool NeedNotifyFirstPageSortedListChanged() override { return true; }
  // Claims a change just for sizes above one, so the test can tell whether the manager respects
  // the answer.
  bool AdjustUserListForPageSizeChanged(Variant& users, const unsigned& size) override { return size > 1; }
  std::vector<int64_t>& added;
};

TEST_F(MemberList, CustomRuleGetsEachUserSpeakerAndPageSize) {
  Gallery gallery;
  std::vector<int64_t> added;
  gallery.GetMemberListPtr(true)->SetUserListRule(std::make_unique<PageRule>(added));
  std::map<std::string, int> loudness;
  // Set after the rule, and the order expected below shows that it applies to the new rule.
  // Unknown ids get loudness 0, so at first all users are equal.
  gallery.SetCompareUserFunc([&](const Variant& a, const Variant& b) {
    return loudness[a.GetString("user_id")] > loudness[b.GetString("user_id")];
  });
  Add({User("1", "Ann"), User("2", "Bob"), User("3", "Cleo")});
  EXPECT_THAT(added, ElementsAre(1, 2, 3));
  EXPECT_EQ(gallery.shown.back(), "Cleo Bob Ann ");  // A new user goes before its equals.
  EXPECT_EQ(gallery.first_pages.size(), 1u);

  // Changing the map alone moves nobody. The list stays Cleo, Bob, Ann until an event makes the
  // manager place the speakers anew.
  loudness = {{"1", 9}, {"2", 7}, {"3", 1}};
  // Moving Cleo and Ann is enough, as Bob ends up between them. The entry without an index and the
  // unknown index 8 must be passed over.
  const Variant speakers = VariantArray{VariantMap{{"user_index", 3}}, VariantMap{{"user_index", 1}}, VariantMap{},
                                        VariantMap{{"user_index", 8}}};
  client.Fire(models::voice_activation::kHistoryChanged, speakers);
  EXPECT_EQ(gallery.shown.back(), "Ann Bob Cleo ");
  EXPECT_EQ(gallery.first_pages.size(), 2u);

  // The rule answers false for 1, so there is no third notification until the size becomes 9.
  gallery.SetFirstPageSize(1);
  EXPECT_EQ(gallery.shown.size(), 2u);
  gallery.SetFirstPageSize(9);
  EXPECT_EQ(gallery.shown.size(), 3u);
  EXPECT_EQ(gallery.GetFirstPageSize(), 9u);
}

TEST_F(MemberList, AFirstPageChangeIsCompletedAfterTheDelegatesGotIt) {
  // Has a changed first page from the moment that `page` is filled until the change is completed.
  struct Rule : UserListManagerDefaultRule {
    explicit Rule(Variant& page) : UserListManagerDefaultRule("page"), page(page) {}
    const Variant* GetFirstPageSortedUserList() override { return &page; }
    bool NeedNotifyFirstPageSortedListChanged() override { return !page.Empty(); }
    void OnNotifyFirstPageSortedListChangedComplete() override { page.Clear(); }
    Variant& page;
  };
  Variant page;
  Gallery gallery;
  gallery.GetMemberListPtr(true)->SetUserListRule(std::make_unique<Rule>(page));
  Add({User("1", "Ann")});

  // Filling the page marks it as changed. The first update reports it as "Anna " and then clears
  // it, so the second finds nothing to report. Clearing before the delegates were called would
  // have recorded an empty string instead.
  page = *gallery.GetUserList();
  Update({User("1", "Anna")});
  Update({User("1", "Annie")});
  EXPECT_THAT(gallery.first_pages, ElementsAre("Anna "));
  EXPECT_THAT(gallery.shown, ElementsAre("Ann "));
}

TEST_F(MemberList, RulesAcceptNullLists) {
  Add({User("1", "Bob"), User("2", "Ann")});
  UserListManagerDefaultRule rule("own");
  Variant added, merged;
  // Both the list and the user are null at first, so the rule has to create the list and find the
  // record by its index. Bob has index 1, so "Ann Bob " also shows that it sorts.
  for (const int index : {1, 2}) rule.UserAdd(added, index, Variant::Null());
  EXPECT_EQ(Gallery::NamesOf(added), "Ann Bob ");
  rule.MergeSortedUsersToList(merged, added);
  EXPECT_EQ(merged, added);
}

TEST_F(MemberList, EmptyCompareFunctionSelectsTheDefaultOrder) {
  Gallery gallery;
  gallery.SetCompareUserFunc(nullptr);
  // Cleo is last by name but comes first as host, so the default order is more than alphabetical.
  Add({User("1", "Ann"), User("2", "Bob"), User("3", "Cleo", {{"host", true}})});
  EXPECT_EQ(gallery.Names(), "Cleo Ann Bob ");
}

TEST_F(MemberList, DelegatesMayBeRemovedDuringANotification) {
  struct Panel : IUserEventDelegate {
    void OnVisibleUserListChanged(const Variant*) override {
      ++notifications;
      // Whichever panel is called first removes both, including the one still waiting for its
      // turn. It must not be called in this round or the next, which makes the total 1.
      for (Panel& panel : *all) gallery->RemoveDelegate(&panel);
    }
    void OnFirstPageSortedUserListChanged(const Variant*) override {}
    Gallery* gallery;
    std::vector<Panel>* all;
    int notifications = 0;
  };
  Gallery gallery;
  // Created at full size, because the manager keeps pointers to the elements.
  std::vector<Panel> panels(2);
  for (Panel& panel : panels) {
    panel.gallery = &gallery;
    panel.all = &panels;
    gallery.AddDelegate(&panel);
  }
  gallery.AddDelegate(nullptr);
  Add({User("1", "Ann")});
  Add({User("2", "Bob")});
  EXPECT_EQ(panels[0].notifications + panels[1].notifications, 1);
}

TEST_F(MemberList, AUserSetIsUpToDateWhenTheManagerNotifies) {
  using namespace velmo_common::utils;
  struct Page : Gallery {
    // The set starts after the Gallery base is complete. Even so, it must have handled a change
    // before the manager passes that change on, or the counts would lag behind.
    Page() { everybody.Start(); }
    ~Page() { everybody.Stop(); }
    void OnVisibleUserListChanged(const Variant* users) override { counts.push_back(everybody.count()); }
    UserIdSet everybody{UserProvider::InMeetingUsers(), nullptr};
    std::vector<unsigned> counts;
  };
  Page page;
  Add({User("1", "Ann"), User("2", "Bob")});
  Remove({User("1", "")});
  EXPECT_THAT(page.counts, ElementsAre(2, 1));
}

TEST_F(MemberList, SubscriptionsAreSeparateFromTheViewModels) {
  struct Page : framework::ViewModel, UserListManager {
    // ViewModel is the first base, so it is already constructed when the manager receives it.
    Page() : UserListManager(this) {
      own_events.Subscribe({{models::members::kUsersAdded, [](const Variant*) {}}});
    }
    velmo_common::utils::ModelEvents own_events{this};
  };
  // Called before the count is taken, because its lasting subscription would otherwise look like
  // one left behind by the page.
  velmo_common::utils::UserProvider::InMeetingUsers();  // Stays subscribed.
  const size_t subscriptions = client.Subscriptions().size();
  auto page = std::make_shared<Page>();
  // The page and the manager both listen for added users. Dropping the page's own subscription
  // must leave the manager's working, as the next add shows.
  page->own_events.Drop();
  Add({User("1", "Ann")});
  EXPECT_EQ(page->GetUserList()->Size(), 1u);
  page.reset();
  EXPECT_EQ(client.Subscriptions().size(), subscriptions);

  // Without a module runtime a manager must still be constructed and have an empty list.
  client.Answer(&framework::module::IModuleService::GetAppModuleRuntime, nullptr);
  EXPECT_EQ(Gallery().Names(), "");
}

TEST_F(MemberList, BulkRemovalIgnoresPositionsOutsideTheList) {
  UserListManagerMemberList list("test");
  list.UsersAdd(VariantArray{7, 8});
  const Variant second = list.GetSortedUserList()[1];
  // In a list of two, 2 and -1 are out of range and 0 is given twice. One user has to go, and a
  // second removal at 0 would take the remaining one as well.
  list.UsersRemove({2, 0, -1, 0});
  EXPECT_EQ(list.GetSortedUserList(), Variant(VariantArray{second}));
}

}  // namespace
}  // namespace velmo

/*
 * Runs a filtered and sorted member list against a fake members model. Records are changed through
 * the people table, an event is fired, and the listener writes down the list and search results it
 * receives. Changing a record alone does nothing until an event or a new activation makes the list
 * read it. Many cases concern timing: what the listener may do inside a callback, and which
 * results still arrive afterwards.
 */
#include "module_api/utils/user_lists/members_filter_manager.h"

#include <gmock/gmock.h>

#include <random>

#include "framework/models/members.h"
#include "module_api/utils/text/pinyin.h"
#include "module_api/utils/user_lists/user_set.h"
#include "testing/client.h"
#include "testing/people.h"

namespace velmo {
namespace {

using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
namespace members = models::members;

// The fixture is its own listener. The default order of its five people is 4,3,5,2,1: self, host,
// bot, then by ascending join time. Users 1 and 2 joined at the same time, so their ids decide,
// and "a" precedes "b".
struct MembersFilter : testing::Test, IMembersProviderListener {
  MembersFilter() {
    people[1] = Map(R"({"user_id": "b", "join_time": 10, "nickname": "Tom"})");
    people[2] = Map(R"({"user_id": "a", "join_time": 10, "nickname": "张三"})");
    people[3] = Map(R"({"user_id": "c", "join_time": 30, "nickname": "李", "nickname_pinyin": "LEE", "host": true})");
    people[4] = Map(R"({"user_id": "d", "join_time": 40, "nickname": "Atom", "self": true})");
    people[5] = Map(R"({"user_id": "e", "join_time": 50, "is_bot": true})");
  }

  void OnMembersUpdate(const std::string& identifier, const VariantArray& indexes, int64_t extra) override {
    Record("", identifier, indexes);
  }
  void OnSearchResult(const std::string& identifier, const VariantArray& indexes, const std::string& token,
                      int64_t extra) override {
    Record(token, identifier, indexes);
  }

  // Reads the arguments after the hook, which may destroy the provider.
  void Record(const std::string& token, const std::string& identifier, const VariantArray& indexes) {
    // The hook is cleared before it runs, so a notification that it causes itself does not run it
    // again.
    if (hook && token == hook_token) std::exchange(hook, nullptr)();
    EXPECT_EQ(identifier, "a list with a long name");
    // Member updates have an empty token, so they appear as a bare array, while search results
    // start with their token, as in a[4,1].
    received.push_back(token + Variant(indexes).ToJsonStr());
  }

  std::vector<std::string> Take() { return std::exchange(received, {}); }

  platform_test::Client client;
  platform_test::People people{client};
  // The 23 characters exceed the inline buffer of common string implementations, so the name lives
  // on the heap. Reading it after the provider is gone would then touch freed memory, which a
  // memory checker can notice.
  std::unique_ptr<MembersFilterManager> list = std::make_unique<MembersFilterManager>("a list with a long name");
  std::vector<std::string> received;
  std::string hook_token;
  std::function<void()> hook;
};

TEST_F(MembersFilter, FollowsMemberEventsAndNotifiesOnlyOfChanges) {
  list->SetFilterUserFunc([](const Variant& user) { return !user.GetBoolean("hidden"); });
  list->Activate(this);
  EXPECT_THAT(Take(), ElementsAre("[4,3,5,2,1]"));

  people[6] = Map(R"({"join_time": 60, "co_host": true})");
  people[7] = Map(R"({"hidden": true})");
  // Of these five events the first alone changes the list, by adding user 6. User 7 is hidden,
  // user 1 is already listed, "8" is not a usable index, and the last event has no payload.
  client.Fire(members::kUsersAdded, Map("[6, 6, 7, 1]"));
  client.Fire(members::kUsersAdded, Map(R"([7, 1, "8"])"));
  client.Fire(members::kUsersRemoved, Map("[7]"));
  client.Fire(members::kUsersUpdated, Map("[7]"));
  client.Fire(members::kUsersUpdated);
  EXPECT_THAT(Take(), ElementsAre("[4,3,6,5,2,1]"));

  people[2]["join_time"] = 99;
  people[3]["hidden"] = true;
  people[7] = Map(R"({"join_time": 20})");
  // One event moves user 2 to the end, drops user 3, which is now hidden, and lets in user 7. The
  // repeated indexes have no further effect, and there is one notification.
  client.Fire(members::kUsersUpdated, Map("[2, 7, 3, 7, 2]"));
  client.Fire(members::kUsersRemoved, Map("[5, 3]"));
  EXPECT_THAT(Take(), ElementsAre("[4,6,5,1,7,2]", "[4,6,1,7,2]"));

  list->SetFilterUserFunc([](const Variant&) { return false; });
  // A rebuild notifies even if the list was empty before and stays empty, unlike the single
  // changes above.
  client.Fire(members::kUserCacheChanged);
  EXPECT_THAT(Take(), ElementsAre("[]", "[]"));
}

TEST_F(MembersFilter, AResetReadsEachRecordOnceAndOrdersLikeSingleInsertions) {
  // Ranks repeat often, so ties matter. Users 1 to 5 have no rank and compare equal, and their
  // order 5,4,3,2,1 shows that a later insertion goes before its equals. A reset has to reproduce
  // this.
  list->SetCompareUserFunc([](const Variant& a, const Variant& b) { return a.GetInt32("rank") < b.GetInt32("rank"); });
  list->Activate(this);
  std::mt19937 random(1);
  for (int64_t index = 6; index <= 60; ++index) {
    people[index] = VariantMap{{"rank", random() % 4}};
    client.Fire(members::kUsersAdded, VariantArray{index});
  }
  const std::string inserted = Take().back();
  EXPECT_THAT(inserted, testing::HasSubstr("5,4,3,2,1"));

  client.calls.clear();
  list->ResetAllData();
  EXPECT_THAT(Take(), ElementsAre(inserted));
  // There is one read per user for 60 users, so the comparisons made while sorting must not fetch
  // records again.
  EXPECT_EQ(client.Calls(members::kGetUser).size(), 60u);
}

TEST_F(MembersFilter, EmptyFunctionsRestoreTheDefaults) {
  list->Activate(this);
  list->SetFilterUserFunc([](const Variant& user) { return user.Has("nickname"); });
  // The size is in bytes: 李 and Tom have 3, Atom has 4 and 张三 has 6. The tie puts 3 before 1,
  // hence [3,1,4,2].
  list->SetCompareUserFunc([](const Variant& a, const Variant& b) {
    return a.GetString("nickname").size() < b.GetString("nickname").size();
  });
  list->SetCompareUserFunc(nullptr);
  list->SetFilterUserFunc(nullptr);
  EXPECT_THAT(Take(), ElementsAre("[4,3,5,2,1]", "[4,3,2,1]", "[3,1,4,2]", "[4,3,2,1]", "[4,3,5,2,1]"));
}

TEST_F(MembersFilter, SearchesNicknamesAndPinyinWithoutReadingRecords) {
  list->Activate(this);
  // Forgets the reads made by the activation. The searches below must get by with the names
  // gathered then.
  client.calls.clear();
  const std::pair<const char*, const char*> cases[] = {
      {"", "s[4,3,5,2,1]"}, {"tom", "s[4,1]"}, {"Tom", "s[4,1]"}, {"三", "s[2]"}, {"zhang", "s[2]"},
      {"LE", "s[3]"},       {"li", "s[3]"},    {"Zhang", "s[2]"}, {"le", "s[3]"},
  };
  // User 3 supplies its own pinyin "LEE" but is also found by "li", so the given and the computed
  // reading both count.
  for (const auto& [keyword, expected] : cases) {
    list->StartSearch(keyword, "s");
    EXPECT_EQ(Take().back(), expected) << keyword;
  }
  EXPECT_THAT(client.Calls(members::kGetUser), IsEmpty());
}

TEST_F(MembersFilter, FindsNamesInAnyCaseAndByAnyReading) {
  // Each 乐 may take its own reading, so "yuele" fits 乐乐, but "lelele" would need a third one. The
  // two readings of 重 cannot follow each other. A match may begin inside a syllable, as "ngLEyu"
  // does, or run from Latin text into pinyin. The last name has 2 to the power of 30 combinations,
  // yet must still be found.
  const struct {
    const char* nickname;
    const char* keyword;
    bool found = true;
  } cases[] = {
      {"Иван Петров", "иван"},
      {"иван петров", "ИВАН"},
      {"Émile Zola", "émile"},
      {"ΝΙΚΟΣ", "νικος"},
      {"张乐乐", "zhangyueyue"},
      {"张乐乐", "lele"},
      {"张乐乐", "yuele"},
      {"张乐乐", "ngLEyu"},
      {"张乐乐", "lelele", false},
      {"重庆", "chongqing"},
      {"重庆", "zhongchong", false},
      {"Amy 单明", "y shan"},
      {"吕伟", "lvwei"},
      {"吕伟", "lu:wei"},
      {"单\xE6\x98", "shan"},  // Cut inside a character.
      // Two readings for each of 30 characters are too many to combine them all.
      {"乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐乐", "yueleyue"},
  };
  for (const auto& [nickname, keyword, found] : cases) {
    people[1] = VariantMap{{"nickname", nickname}};
    for (const char* record : {"without pinyin", "with pinyin"}) {
      // Activating again makes the list read the changed record, since no event is fired here.
      list->Activate(this);
      list->StartSearch(keyword, "s");
      EXPECT_EQ(Take().back() == "s[1]", found) << nickname << ", " << keyword << ", " << record;
      // Takes effect in the second round, so every keyword is tried without and with pinyin in the
      // record. The next nickname replaces the record and starts without it.
      people[1]["nickname_pinyin"] = velmo_common::utils::ConvertChineseToPinyin(nickname, /*first_reading=*/true);
    }
  }
}

TEST_F(MembersFilter, AUserSetIsUpToDateWhenTheListenerIsNotified) {
  using namespace velmo_common::utils;
  UserIdSet everybody(UserProvider::InMeetingUsers(), /*callback=*/nullptr);
  everybody.Start();
  list->Activate(this);
  unsigned count = 0;
  // Reads the set from inside the list's notification. It must already hold the new user along
  // with the five from the fixture.
  hook = [&] { count = everybody.count(); };
  people[6] = Map(R"({"user_id": "f"})");
  client.Fire(members::kUsersAdded, {6});
  EXPECT_EQ(count, 6u);
  everybody.Stop();
}

TEST_F(MembersFilter, SearchesRunAgainAfterEachChangeAndSeeNewNames) {
  // A search before activation is dropped, and its token does not turn up in any later result.
  list->StartSearch("tom", "refused");
  list->Activate(this);
  list->StartSearch("x", "b");
  // Reusing a token replaces its keyword, so "b" now looks for tom.
  list->StartSearch("tom", "b");
  list->StartSearch("jerry", "a");
  Take();

  people[1]["nickname"] = "Jerry";
  client.Fire(members::kUsersUpdated, Map("[1]"));
  // Results follow the list in token order, a before b, although b was started first.
  EXPECT_THAT(Take(), ElementsAre("[4,3,5,2,1]", "a[1]", "b[4]"));

  people[4]["nickname"] = "Jerry";
  // This event refreshes the stored names without notifying: otherwise a result for b, not yet
  // cancelled, would show up. The explicit request below sends the list and runs the remaining
  // search.
  client.Fire(members::kUsersRefreshed, Map("[4]"));
  list->CancelSearch("b");
  list->NeedSendMembersUpdate();
  EXPECT_THAT(Take(), ElementsAre("[4,3,5,2,1]", "a[4,1]"));

  // The model also replaces the record of a user who is added a second time.
  people[2]["nickname"] = "Jerry";
  client.Fire(members::kUsersAdded, Map("[2]"));
  list->StartSearch("jerry", "a");
  EXPECT_THAT(Take(), ElementsAre("a[4,2,1]"));

  // Deactivating forgets the searches and misses the event for user 6. The next activation reads
  // the model afresh, so 6 is there but no result for "a" follows.
  list->Deactivate();
  people[6] = Map(R"({"join_time": 60})");
  client.Fire(members::kUsersAdded, Map("[6]"));
  list->Activate(this);
  EXPECT_THAT(Take(), ElementsAre("[4,3,5,2,1,6]"));
}

TEST_F(MembersFilter, TheListenerMayUseOrDestroyTheProvider) {
  list.reset();
  // Taken without a provider, so that the final comparison reveals any subscription left behind.
  const size_t subscriptions = client.Subscriptions().size();
  const std::string all = "[4,3,5,2,1]";
  // In the first case c[3] comes before the list, because the hook runs before the outer call is
  // recorded. Cancelling b during the list update suppresses its result, while cancelling it
  // during a's result is too late. Deactivating or destroying the provider stops everything that
  // is still due.
  const struct {
    const char* during;
    std::function<void()> action;
    std::vector<std::string> expected;
  } cases[] = {
      {"", [&] { list->StartSearch("LEE", "c"); }, {"c[3]", all, "a[4,1]", "b[2]", "c[3]"}},
      {"", [&] { list->CancelSearch("b"); }, {all, "a[4,1]"}},
      {"a", [&] { list->CancelSearch("b"); }, {all, "a[4,1]", "b[2]"}},
      {"a", [&] { list->Deactivate(); }, {all, "a[4,1]"}},
      {"", [&] { list.reset(); }, {all}},
      {"a", [&] { list.reset(); }, {all, "a[4,1]"}},
  };
  for (const auto& c : cases) {
    list = std::make_unique<MembersFilterManager>("a list with a long name");
    list->Activate(this);
    list->StartSearch("tom", "a");
    list->StartSearch("zhang", "b");
    // Discards the results of the setup, so the expectations cover the one event below.
    Take();
    hook_token = c.during;
    hook = c.action;
    client.Fire(members::kUsersUpdated, Map("[1]"));
    EXPECT_EQ(Take(), c.expected) << &c - cases;
  }
  EXPECT_EQ(client.Subscriptions().size(), subscriptions);
}

TEST_F(MembersFilter, AViewModelThatClosesInACallbackLivesUntilTheEventIsHandled) {
  // Page hands itself to the manager as a view model. The manager can then keep it alive during an
  // event, which is not possible for the plain unique_ptr used above.
  struct Page : framework::ViewModel, MembersFilterManager {
    Page() : MembersFilterManager("a list with a long name", this) {}
  };
  list.reset();
  const size_t subscriptions = client.Subscriptions().size();
  auto page = std::make_shared<Page>();
  page->Activate(this);
  page->StartSearch("tom", "a");
  Take();

  hook = [&] { page.reset(); };
  client.Fire(members::kUsersRemoved, Map("[1]"));
  // The page lost its last outside reference during the list update, yet the search result still
  // arrives. Its subscriptions are gone once the event is over.
  EXPECT_THAT(Take(), ElementsAre("[4,3,5,2]", "a[4]"));
  EXPECT_EQ(client.Subscriptions().size(), subscriptions);
}

TEST_F(MembersFilter, FollowsAMembersModelThatIsReplacedOnceItIsActivatedAgain) {
  // The replacement model has no users, so the empty list below shows that the provider follows
  // the new model and not the one it was built with.
  client.SetModel(models::kMembers, std::make_shared<platform_test::TableModel>(models::kMembers));
  list->Activate(this);
  Take();
  client.Fire(members::kUserCacheChanged);
  EXPECT_THAT(Take(), ElementsAre("[]"));
}

TEST_F(MembersFilter, ACopyNeitherSubscribesNorUnsubscribes) {
  list->Activate(this);
  // Destroying this temporary copy must leave the original's subscriptions intact, which the
  // removal below depends on.
  EXPECT_EQ(MembersFilterManager(*list).GetUserCount(), 5u);
  const MembersFilterManager copy = *list;
  client.Fire(members::kUsersRemoved, Map("[1]"));
  EXPECT_EQ(list->GetUserCount(), 4u);
  EXPECT_EQ(copy.GetUserCount(), 5u);
}

}  // namespace
}  // namespace velmo

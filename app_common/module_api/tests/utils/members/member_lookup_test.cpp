/*
 * Checks the functions that find a member's record, index or ids, and those that walk, filter,
 * sort and extend lists of indexes. Most tests script an answer for a model call on the fake
 * client, run the lookup, and compare the result, the recorded calls or the log. Tests about lists
 * instead store records in `people`, under the indexes that the lists hold. An answer serves
 * repeated calls until it is replaced, and several tests replace one midway, so the order of their
 * steps matters.
 */
#include "module_api/utils/members/member_lookup.h"

#include <gmock/gmock.h>

#include "framework/models/self_info.h"
#include "testing/people.h"

namespace velmo_common::utils::member {
namespace {

namespace calls = models::members;
using testing::ElementsAre;
using testing::IsEmpty;

struct MemberLookup : testing::Test {
  // Nickname order is 5, 6, 7, but only 6 is a host, so the default order 6, 5, 7 differs from it.
  // The sorting tests need that difference to tell which comparison was used.
  void AddThreeUsers() {
    people[5] = VariantMap{{"user_id", "ann"}, {"nickname", "Ann"}};
    people[6] = VariantMap{{"user_id", "bob"}, {"nickname", "Bob"}, {"host", true}};
    people[7] = VariantMap{{"user_id", "cleo"}, {"nickname", "Cleo"}};
  }

  // Must stay declared before `people`, whose initializer takes it: members are built in
  // declaration order and destroyed in reverse.
  platform_test::Client client;
  platform_test::People people{client};
};

// A strict comparison, as sorting requires: two users with the same nickname are less in neither
// direction. The insertion test uses such a pair.
bool ByNickname(const Variant& a, const Variant& b) { return a.GetString("nickname") < b.GetString("nickname"); }

// The test compares addresses, so a function that returned an equal copy of the record would fail.
TEST_F(MemberLookup, ReturnsTheModelsRecordWithoutCopying) {
  // Pairs each model call with a function that must read its record through that call. The two
  // GetUserInfo overloads, by index and by user id, share one call.
  const std::pair<calls::Call, std::function<const Variant*(framework::Model*)>> readers[] = {
      {calls::kGetUser, [](auto* members) { return &GetUserInfo(members, 5); }},
      {calls::kGetUser, [](auto* members) { return &GetUserInfo(members, "ann"); }},
      {calls::kGetUserByStreamId, [](auto* members) { return &GetUserInfoByStreamId(members, "stream"); }},
      {calls::kGetPreviousUser, [](auto* members) { return &GetOldUserInfo(members, 5); }},
      {calls::kGetUserIndexes, [](auto* members) { return &GetAdditionalUserInfo(members, 5); }},
      {calls::kGetInvitedUser, [](auto* members) { return &GetInviteInfoByIndex(members, 5); }},
      {calls::kGetInvitedUserById, [](auto* members) { return &GetInviteInfoByUserId(members, "ann"); }},
  };
  const Variant record = VariantMap{{"nickname", "Ann"}};
  for (const auto& [function, read] : readers) {
    // The model hands over the address of the record as an untyped pointer, so the record has to
    // outlive the reads.
    client.Answer(function, Variant(static_cast<const void*>(&record)));
    EXPECT_EQ(read(GetMembersModel()), &record) << function;
    // Without a model the functions return the shared null variant, so the reference they give
    // back can still be read.
    EXPECT_EQ(read(nullptr), &Variant::Null()) << function;
    // An answer that is not a pointer must also end in the shared null variant instead of being
    // used as an address.
    client.Answer(function, "no record");
    EXPECT_EQ(read(GetMembersModel()), &Variant::Null()) << function;
  }
}

TEST_F(MemberLookup, TypeStatusAndRecordDependOnTheEntryType) {
  const Variant invited = VariantMap{{"nickname", "Guest"}};
  people[1] = VariantMap{{"nickname", "Ann"}};
  // Echoes the index as the type and succeeds only below 4. For index 4 it writes type 4 but
  // fails, and the expected type is 0, so the result of a failed call must be ignored.
  client.Answer(calls::kGetEntryType, [](const Variant* index, Variant* result) {
    *result = VariantMap{{"type", index->AsInt32()}};
    return index->AsInt32() < 4;
  });
  client.Answer(calls::kGetInvitedUser, Variant(static_cast<const void*>(&invited)));
  // The columns are index, type, status and nickname. Type 1 takes its record from `people` and
  // type 3 from the invited user, while type 2 and the failed call have none. Status is not a copy
  // of type: type 3 has status 1.
  const std::tuple<int, int, int, std::string> cases[] = {
      {1, 1, 0, "Ann"}, {2, 2, 2, ""}, {3, 3, 1, "Guest"}, {4, 0, 0, ""}};
  for (const auto& [index, type, status, nickname] : cases) {
    EXPECT_EQ(GetUserTypeByIndex(GetMembersModel(), index), type) << index;
    EXPECT_EQ(GetUserStatusByIndex(GetMembersModel(), index), status) << index;
    EXPECT_EQ(GetUserOrInviteInfoByIndex(GetMembersModel(), index).GetString("nickname"), nickname) << index;
  }
}

TEST_F(MemberLookup, UnknownIndexesAreNull) {
  for (auto function : {calls::kGetUserIndex, calls::kGetUserIndexByStreamId}) {
    client.Answer(function, [](const Variant* id, Variant* result) {
      *result = id->AsStr() == "ann" ? int64_t{5} : int64_t{-1};
      return true;
    });
  }
  EXPECT_EQ(GetUserIndex("ann"), 5);
  EXPECT_TRUE(GetUserIndex("bob").IsNull());
  EXPECT_EQ(GetUserIndexByStreamId("ann"), 5);
  EXPECT_TRUE(GetUserIndexByStreamId("bob").IsNull());
  EXPECT_TRUE(GetUserIndexByStreamId("").IsNull());
  // Three lookups by stream id made two calls, because the empty id is turned away before the
  // model is asked.
  EXPECT_EQ(client.Calls(calls::kGetUserIndexByStreamId).size(), 2u);
}

TEST_F(MemberLookup, PassesTheHiddenReasonsToTheModel) {
  client.Answer(calls::kGetUserCount, 3);
  GetUserIndexList();
  EXPECT_EQ(GetUserCount(), 3);
  const velmosdk::InMeetingUserInvisible reasons{2};
  GetUserIndexList(reasons);
  GetUserCount(reasons);
  // The reasons travel as a number under "source_type". A call without reasons passes a null
  // variant, not a map with a zero.
  const Variant selected = VariantMap{{"source_type", 2}};
  EXPECT_THAT(client.Calls(calls::kGetUserIndexes), ElementsAre(Variant(), selected));
  EXPECT_THAT(client.Calls(calls::kGetUserCount), ElementsAre(Variant(), selected));

  // With no model the list is an empty array rather than null, so callers can iterate over it
  // without a check.
  client.SetModel(models::kMembers, nullptr);
  EXPECT_EQ(GetUserIndexList(), Variant(VariantArray()));
  EXPECT_EQ(GetUserCount(), 0);
}

TEST_F(MemberLookup, EnumerationEndsWhenTheVisitorSetsStop) {
  AddThreeUsers();
  const Variant list = VariantArray{4, 5, 7};  // User 4 has left.
  std::string seen;
  // The visitor stops at the user with this id. No user is called "nobody", so the first passes
  // run through the whole list.
  std::string last = "nobody";
  const UserVisitor visitor = [&](const Variant& user, bool& stop) {
    // A null record has an empty id and adds a lone comma, which makes visits without a record
    // visible in the string.
    seen += user.GetString("user_id") + ",";
    stop = user.GetString("user_id") == last;
  };
  EnumInMeetingUsers(list, visitor);
  // User 4 has no record, yet the visitor is still called for that index, hence the leading comma.
  // The exchange also empties the string for the next pass.
  EXPECT_EQ(std::exchange(seen, ""), ",ann,cleo,");
  EXPECT_THAT(client.TakeLog(), ElementsAre("user_info is null"));
  // This function takes the records themselves, not indexes. A null entry is visited and logged in
  // the same way.
  EnumInRoomUsers(VariantArray{people[7], Variant(), people[5]}, visitor);
  EXPECT_EQ(std::exchange(seen, ""), "cleo,,ann,");
  EXPECT_THAT(client.TakeLog(), ElementsAre("user_info is null"));

  last = "ann";
  EnumInMeetingUsers(list, visitor);
  EnumerateUserList(visitor);
  EnumInRoomUsers(VariantArray{people[5], people[7]}, visitor);
  // The first pass gives ",ann,", as the missing user 4 comes before Ann, and the other two give
  // "ann," each. Cleo never appears, so setting stop ended every pass.
  EXPECT_EQ(seen, ",ann,ann,ann,");
}

TEST_F(MemberLookup, FiltersAndFindsIndexes) {
  AddThreeUsers();
  const auto is_guest = [](const Variant& user) { return !user.GetBoolean("host"); };
  Variant list = VariantArray{7, 6, 5};
  // With true, filtering ends after the first match: guest 7 is removed, while 5 stays although it
  // is a guest too.
  FilterUserIndexList(list, true, is_guest);
  EXPECT_EQ(list, Variant(VariantArray{6, 5}));
  // The result is a position in the list counted from 0, or -1 if the index is not in it.
  EXPECT_EQ(IndexInUserList(list, 5), 1);
  EXPECT_EQ(IndexInUserList(list, 7), -1);
  list = VariantArray{7, 6, 5, 6};
  // With false, all guests are removed. Both entries of host 6 remain, so duplicates are kept.
  FilterUserIndexList(list, false, is_guest);
  EXPECT_EQ(list, Variant(VariantArray{6, 6}));
}

TEST_F(MemberLookup, SortsAndInsertsIndexesByTheirRecords) {
  AddThreeUsers();
  Variant list = VariantArray{7, 5, 6};
  SortUser(list.AsArray());
  EXPECT_EQ(list, Variant(VariantArray{6, 5, 7}));  // The host comes first.
  SortUserIndexList(list, ByNickname);
  EXPECT_EQ(list, Variant(VariantArray{5, 6, 7}));

  // Has the same nickname as user 6, to show on which side of an equal entry a new one is placed.
  people[8] = VariantMap{{"nickname", "Bob"}};
  EXPECT_EQ(InsertToUserList(list, 8, ByNickname), 1) << "before its equals";
  EXPECT_EQ(list, Variant(VariantArray{5, 8, 6, 7}));
  // A null variant is accepted as an empty list and becomes an array with the new index.
  Variant empty;
  EXPECT_EQ(InsertToUserList(empty, 8, ByNickname), 0);
  EXPECT_EQ(empty, Variant(VariantArray{8}));
}

TEST_F(MemberLookup, EmptyCallbacksMeanDefaultOrderAndNoFilter) {
  AddThreeUsers();
  Variant list = VariantArray{7, 5};
  // A null filter removes nothing, so both indexes are still there to be sorted.
  FilterUserIndexList(list, false, nullptr);
  SortUserIndexList(list, nullptr);
  EXPECT_EQ(list, Variant(VariantArray{5, 7}));
  // Without a comparison the default order applies. Host 6 goes before 5 and 7, at position 0,
  // whereas by nickname it would go to position 1.
  EXPECT_EQ(InsertToUserList(list, 6, nullptr), 0) << "the host first";
}

TEST_F(MemberLookup, DoesNotSortNonIntegersAndReportsThemOnce) {
  Variant list = VariantArray{};
  SortUserIndexList(list, ByNickname);
  // An empty list is valid input and logs nothing.
  EXPECT_THAT(client.log, IsEmpty());
  list = VariantArray{"b", "a"};
  SortUserIndexList(list, ByNickname);
  SortUserIndexList(list, ByNickname);
  EXPECT_EQ(list, Variant(VariantArray{"b", "a"}));
  // Both failed sorts are logged, but the event is sent only for the first.
  EXPECT_EQ(client.log.size(), 2u);
  EXPECT_THAT(client.events, ElementsAre(platform_test::Event{"e#user_list_index_invalid", {}}));
}

TEST_F(MemberLookup, FindsRecordsByAccountAndRejectsEmptyIds) {
  const Variant ann = VariantMap{{"nickname", "Ann"}};
  for (auto function : {calls::kGetUserByUniqueId, calls::kGetUserByAppIdAndUid, calls::kGetUserByAppUid}) {
    client.Answer(function, ann);
  }
  Variant user;
  EXPECT_TRUE(GetUserInfoByUniqueId("unique", &user));
  // Emptying the variant after each lookup keeps an earlier record from satisfying the next
  // comparison.
  EXPECT_EQ(std::exchange(user, Variant()), ann);
  EXPECT_TRUE(GetUserInfoByAppIdAndAppUid("app", "uid", user));
  EXPECT_EQ(std::exchange(user, Variant()), ann);
  EXPECT_TRUE(GetUserInfoByAppUid("uid", user));
  EXPECT_EQ(std::exchange(user, Variant()), ann);

  // Forgets the successful lookups, so that the last check sees only calls made for rejected
  // input.
  client.calls.clear();
  EXPECT_FALSE(GetUserInfoByUniqueId("unique", nullptr));
  EXPECT_FALSE(GetUserInfoByAppIdAndAppUid("app", "", user));
  EXPECT_FALSE(GetUserInfoByAppIdAndAppUid("", "uid", user));
  EXPECT_FALSE(GetUserInfoByAppUid("", user));
  // A null output pointer or an empty id must be refused before any model call is made.
  EXPECT_THAT(client.calls, IsEmpty());
}

TEST_F(MemberLookup, FindsUsersAndHostsInTheWaitingRoom) {
  const auto waiting = [](const char* uid, const char* app, const char* name) {
    return Variant(VariantMap{{"app_uid", uid}, {"app_id", app}, {"user_id", name}, {"nickname", name}});
  };
  // All three share the uid, so the app id has to decide. Bob and Cleo share both ids, and the
  // expected "bob" shows that the first match wins.
  const Variant users = VariantArray{waiting("1", "x", "ann"), waiting("1", "y", "bob"), waiting("1", "y", "cleo")};
  client.Answer(calls::kGetWaitingRoomUsers, users);
  client.Answer(calls::kGetWaitingRoomHosts, users);
  Variant user;
  EXPECT_FALSE(GetNicknameFromWaitingRoomByAppIdUid("z", "1", &user));
  EXPECT_TRUE(user.IsNull());
  EXPECT_TRUE(GetNicknameFromWaitingRoomByAppIdUid("y", "1", &user));
  EXPECT_EQ(user.GetString("nickname"), "bob");
  EXPECT_TRUE(IsInWaitingRoomHostList("ann"));
  EXPECT_FALSE(IsInWaitingRoomHostList("dora"));

  // An answer that is not a list counts as a list without hosts.
  client.Answer(calls::kGetWaitingRoomHosts, "no list");
  EXPECT_FALSE(IsInWaitingRoomHostList("ann"));
}

TEST_F(MemberLookup, ReadsTheIdsOfTheHostAndTheLocalUser) {
  std::string app_id = "old", app_uid = "old";
  GetHostAppIdAndAppUid(app_id, app_uid);
  // Without an answer the output strings keep what the caller put in them; they are not cleared.
  EXPECT_EQ(app_id + app_uid, "oldold");
  client.Answer(calls::kGetHostIdentity, VariantMap{{"app_id", "app"}, {"app_uid", "uid"}});
  EXPECT_EQ(GetHostAppId(), "app");
  EXPECT_EQ(GetHostAppUid(), "uid");

  EXPECT_EQ(GetSelfUserID(), "");
  EXPECT_EQ(GetSelfTinyID(), 0u);
  client.Answer(models::self_info::kGetUserId, "ann");
  // This value is one above the largest signed 64-bit number, so it shows that the id stays
  // unsigned all the way.
  client.Answer(models::self_info::kGetTinyId, uint64_t{1} << 63);
  client.Answer(models::self_info::kGetRoleType, 7);
  EXPECT_EQ(GetSelfUserID(), "ann");
  EXPECT_EQ(GetSelfTinyID(), uint64_t{1} << 63);
  EXPECT_EQ(GetSelfRoleType(), velmosdk::kRoleTypeAttendee);
  // Each of the two ids was read twice, once without an answer and once with one. Both reads must
  // have passed a null variant for the result.
  for (const auto function : {models::self_info::kGetUserId, models::self_info::kGetTinyId}) {
    EXPECT_EQ(client.InitialResults(function), std::vector<Variant>(2));
  }
}

}  // namespace
}  // namespace velmo_common::utils::member

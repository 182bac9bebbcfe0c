/*
 * Checks the cache that gives each user an index and answers look-ups by id, index, stream and
 * account. Users are added, updated and removed in batches, and the returned indexes tell which
 * entries were touched. Removed records stay readable until the next removal, and the cache also
 * keeps the record from before an update. A shared screen gets an index of its own that is tied to
 * the sharer.
 */
#include "module_api/utils/user_lists/user_list_cache.h"

#include <gmock/gmock.h>

#include "testing/client.h"

namespace velmo {
namespace {

// The id is written last and replaces any user_id in the given fields. The result is a shared
// pointer because the cache keeps the very object it is given.
std::shared_ptr<Variant> User(const std::string& id, VariantMap more = {}) {
  more["user_id"] = id;
  return std::make_shared<Variant>(std::move(more));
}

Variant Indexes(std::initializer_list<int64_t> indexes) { return VariantArray(indexes.begin(), indexes.end()); }

Variant IndexList(const UserListCache& cache) {
  Variant indexes;
  cache.GetIndexList(indexes);
  return indexes;
}

TEST(UserListCache, RejoiningUserGetsANewIndex) {
  UserListCache cache;
  // With nothing to do, the result is a null value and not an empty array.
  EXPECT_EQ(cache.AddOrUpdateUsers({}), Variant());
  // Indexes start at 1 and follow the order of arrival. The second bob is an update, so his index
  // 2 is returned again.
  EXPECT_EQ(cache.AddOrUpdateUsers({User("ann"), User("bob"), User("cat"), User("bob")}), Indexes({1, 2, 3, 2}));
  EXPECT_EQ(cache.RemoveUsers({User("dan")}), Variant());

  // The repeated ann is reported once here, unlike a repeated user in an addition.
  EXPECT_EQ(cache.RemoveUsers({User("ann"), User("cat"), User("ann")}), Indexes({1, 3}));
  EXPECT_EQ(IndexList(cache), Indexes({2}));
  EXPECT_TRUE(cache.IsUserRemoved("ann"));
  EXPECT_TRUE(cache.IsUserRemoved(1));
  EXPECT_EQ(cache.GetUserIndex("ann"), 1);  // Still found until the next removal.
  EXPECT_EQ(cache.GetVariant("ann").GetString("user_id"), "ann");

  // A returning user does not get the old index back: ann was 1 and is now 4, as 3 was the highest
  // in use.
  EXPECT_EQ(cache.AddOrUpdateUsers({User("ann")}), Indexes({4}));
  // This removal discards what the previous one had kept, so index 1 and cat can no longer be
  // found.
  cache.RemoveUsers({User("bob")});
  EXPECT_EQ(cache.GetUserIndex("ann"), 4);
  EXPECT_EQ(cache.GetVariant(1), Variant());
  EXPECT_EQ(cache.GetUserIndex("cat"), -1);
}

TEST(UserListCache, UpdateKeepsOnlyTheStickyFields) {
  struct Case {
    const char* what;
    VariantMap stored, update, expected;
  };
  // Organization and pin fields that the update leaves out are carried over, while a value it
  // sends wins, even an empty or false one. The visitor flag is the exception and stays true. The
  // pin index exceeds 32 bits, so it must not be narrowed. A changed nickname gets new pinyin, and
  // an unchanged one keeps the stored pinyin. Other fields, such as host, disappear when they are
  // not sent.
  const Case cases[] = {
      {"organization",
       {{"show_org_info", true}, {"org_info_txt", "Sales"}, {"has_department", true}, {"company_name", "Acme"}},
       {{"company_name", ""}},
       {{"show_org_info", true}, {"org_info_txt", "Sales"}, {"has_department", true}, {"company_name", ""}}},
      {"pin",
       {{"is_pin", true}, {"pin_index", int64_t{1} << 40}},
       {},
       {{"is_pin", true}, {"pin_index", int64_t{1} << 40}}},
      {"pin taken away", {{"is_pin", true}}, {{"is_pin", false}}, {{"is_pin", false}}},
      {"visitor stays visitor", {{"is_visitor", true}}, {{"is_visitor", false}}, {{"is_visitor", true}}},
      {"new name", {{"nickname", "Ann"}}, {{"nickname", "\u4e2dB"}}, {{"nickname_pinyin", "zhongb"}}},
      {"same name",
       {{"nickname", "Ann"}, {"nickname_pinyin", "own"}},
       {{"nickname", "Ann"}},
       {{"nickname_pinyin", "own"}}},
      {"anything else", {{"host", true}, {"corp_certify_status", 3}}, {}, {{"host", {}}, {"corp_certify_status", 3}}},
      {"robot", {{"instance_id", 57u}}, {{"instance_id", 57u}, {"status", 8}}, {{"is_bot", true}, {"status", 0}}},
  };
  for (const Case& it : cases) {
    SCOPED_TRACE(it.what);
    UserListCache cache;
    cache.AddOrUpdateUsers({User("ann", it.stored)});
    const auto update = User("ann", it.update);
    cache.AddOrUpdateUsers({update});
    // Compares addresses: the update object becomes the stored record, and the carried fields are
    // written into it.
    EXPECT_EQ(&cache.GetVariant(1), update.get());
    EXPECT_EQ(update->GetInteger("user_index"), 1);
    for (const auto& [key, value] : it.expected) EXPECT_EQ(update->Get(key), value) << key;
  }
}

TEST(UserListCache, StreamsFollowTheirUsers) {
  UserListCache cache;
  cache.AddOrUpdateUsers({User("ann"), User("bob", {{"stream", "s1"}})});
  // Ann has no stream at this point. An empty id must not find her.
  EXPECT_EQ(cache.GetUserIndexByStreamId(""), -1);

  cache.AddOrUpdateUsers({User("ann", {{"stream", "s2"}})});  // The stream starts after the user joined.
  EXPECT_EQ(cache.GetVariantByStreamId("s2").GetString("user_id"), "ann");
  // The previous record is from before the stream started, so the field is empty there.
  EXPECT_EQ(cache.GetOldVariant(1).GetString("stream"), "");

  // The stream moves to another user, whose update comes first.
  cache.AddOrUpdateUsers({User("ann", {{"stream", "s1"}}), User("bob")});
  // Bob's record is handled second and gives up s1 after ann has claimed it. Dropping his old
  // stream must not erase her entry.
  EXPECT_EQ(cache.GetUserIndexByStreamId("s1"), 1);
  EXPECT_EQ(cache.GetUserIndexByStreamId("s2"), -1);

  cache.RemoveUsers({User("ann")});
  // The stream look-up ends at once, although a removed user can still be found by id for a while.
  EXPECT_EQ(cache.GetVariantByStreamId("s1"), Variant());
}

TEST(UserListCache, FindsNicknamesByAccountAcrossDevices) {
  UserListCache cache;
  const auto person = [](const char* nickname) {
    return VariantMap{{"app_id", "a"}, {"app_uid", "1"}, {"nickname", nickname}};
  };
  // The second person has no app_id. An account needs both parts, so the look-up with an empty
  // app_id finds nothing.
  const Variant waiting = VariantArray{person("Ann waits"), VariantMap{{"app_uid", "2"}, {"nickname", "No account"}}};
  cache.WaitingUserListChanged(Members::kMembersEventWaitingAdded, nullptr);
  cache.WaitingUserListChanged(Members::kMembersEventWaitingAdded, &waiting);
  EXPECT_EQ(cache.GetNicknameByAppIdAndAppUid("a", "1"), "Ann waits");
  EXPECT_EQ(cache.GetNicknameByAppIdAndAppUid("", "2"), "");

  VariantMap waiting_phone = person("Ann's phone");
  waiting_phone["user_id"] = "ann's phone";
  const Variant phone = VariantArray{waiting_phone};
  // The phone waits under the same account with its own user_id. The newer entry supplies the
  // name, and removing it brings back the older one.
  cache.WaitingUserListChanged(Members::kMembersEventWaitingAdded, &phone);
  EXPECT_EQ(cache.GetNicknameByAppIdAndAppUid("a", "1"), "Ann's phone");
  cache.WaitingUserListChanged(Members::kMembersEventWaitingRemoved, &phone);
  EXPECT_EQ(cache.GetNicknameByAppIdAndAppUid("a", "1"), "Ann waits") << "the other device still waits";

  cache.AddOrUpdateUsers({User("ann", person("Ann")), User("ann's phone", person("Ann"))});
  // A name from the meeting takes precedence over one from the waiting list, where "Ann waits" is
  // still present.
  EXPECT_EQ(cache.GetNicknameByAppIdAndAppUid("a", "1"), "Ann");
  cache.AddOrUpdateUsers({User("ann's phone", person("Anna"))});
  EXPECT_EQ(cache.GetNicknameByAppIdAndAppUid("a", "1"), "Anna") << "the latest name on any device wins";
  cache.RemoveUsers({User("ann")});
  EXPECT_EQ(cache.GetNicknameByAppIdAndAppUid("a", "1"), "Anna") << "the phone is still in the meeting";
  cache.RemoveUsers({User("ann's phone")});
  // Takes out the last waiting entry, so that the account is left in neither list.
  cache.WaitingUserListChanged(Members::kMembersEventWaitingRemoved, &waiting);
  EXPECT_EQ(cache.GetNicknameByAppIdAndAppUid("a", "1"), "");
}

TEST(UserListCache, UpdatesSingleKeys) {
  UserListCache cache;
  cache.AddOrUpdateUsers({User("ann", {{"show_org_info", false}, {"stream_id", "s1"}}), User("bob")});
  // The field is present but false, so its presence is what counts and not its value.
  EXPECT_TRUE(cache.IsHasOrgInfo("ann"));
  cache.RemoveOrgInfo("ann");
  EXPECT_FALSE(cache.IsHasOrgInfo("ann"));

  // The first user loses the active view and the second gains it. An unknown first user does not
  // keep ann from getting it, and the next call passes it on to bob.
  cache.UpdateLockUserViewActiveInfo("nobody", "ann", true);
  cache.UpdateLockUserViewActiveInfo("ann", "bob", true);
  // s1 is ann's stream_id, so this sets the video flag. Any other stream, such as s2, sets the
  // screen flag.
  cache.UpdateStreamActiveInfo("ann", "s1", true);
  cache.UpdateStreamActiveInfo("ann", "s2", false);
  cache.RemoveUsers({User("ann")});
  cache.UpdateLeftReason("ann", 4);  // The reason arrives only after the user has left.
  const Variant& ann = cache.GetVariant("ann");
  EXPECT_EQ(ann["is_lock_user_view_active"], Variant(false));
  EXPECT_EQ(ann["is_video_active"], Variant(true));
  EXPECT_EQ(ann["is_screen_active"], Variant(false));
  EXPECT_EQ(ann["left_reason"], Variant(4));
  EXPECT_TRUE(cache.GetVariant("bob").GetBoolean("is_lock_user_view_active"));
}

TEST(UserListCache, SharedScreenHasItsOwnEntry) {
  // The using declaration makes the method callable from here.
  struct MediaCache : UserListCache {
    using UserListCache::AddUserMediaInfo;
  } cache;
  const auto sharing = [](const char* stream) {
    return VariantMap{{"screen", true}, {"screen_stream", stream}, {"is_screen_active", true}};
  };
  const auto ann = User("ann", sharing("s1"));
  cache.AddOrUpdateUsers({ann, User("bob")});
  // Ann and bob hold 1 and 2, so the screen gets 3. The new entry takes over s1, and its
  // stream_active comes from ann's is_screen_active.
  EXPECT_EQ(cache.AddUserMediaInfo(1, *ann), 3);
  EXPECT_EQ(cache.GetScreenIndex(), 3);
  EXPECT_EQ(cache.GetUserIndexByStreamId("s1"), 3);
  const Variant& screen = cache.GetVariant(3);
  EXPECT_EQ(screen["stream_active"], Variant(true));
  EXPECT_EQ(screen["level"], Variant(2));
  EXPECT_EQ(screen["video"], Variant(true));
  // The screen stays out of the index list, and ann's id still leads to her own entry.
  EXPECT_EQ(IndexList(cache), Indexes({1, 2}));
  EXPECT_EQ(cache.GetUserIndex("ann"), 1);

  EXPECT_EQ(cache.AddUserMediaInfo(1, *User("ann", sharing("s2"))), 3);  // The same sharer keeps the index.
  EXPECT_EQ(cache.GetUserIndexByStreamId("s1"), -1);
  // Bob shares nothing, so the call returns -1 and leaves ann's screen in place.
  EXPECT_EQ(cache.AddUserMediaInfo(2, *User("bob")), -1);
  EXPECT_EQ(cache.GetScreenIndex(), 3);
  // There is one screen entry at a time. A different sharer gets a new index, and the entry at 3
  // is removed.
  EXPECT_EQ(cache.AddUserMediaInfo(2, *User("bob", sharing("s3"))), 4);
  EXPECT_EQ(cache.GetVariant(3), Variant());

  // Removing the sharer also removes the screen and its stream, but the result names just the
  // user's own index.
  EXPECT_EQ(cache.RemoveUsers({User("bob")}), Indexes({2}));
  EXPECT_EQ(cache.GetScreenIndex(), -1);
  EXPECT_EQ(cache.GetUserIndexByStreamId("s3"), -1);
}

}  // namespace
}  // namespace velmo

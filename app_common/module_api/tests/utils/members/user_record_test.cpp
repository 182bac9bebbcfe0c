/*
 * Checks the helpers that work on a single user record: the order of members, the shortening and
 * removal of keys, and the building and conversion of user ids. Records are passed in directly, so
 * no model answers are needed.
 */
#include "module_api/utils/members/user_record.h"

#include <gtest/gtest.h>

#include "testing/people.h"

namespace velmo_common::utils::member {
namespace {

TEST(UserRecord, SortsByPriorityThenNicknameThenId) {
  platform_test::Client client;
  Variant everything;
  for (const char* key : kUserStateKeys) everything[key] = true;
  // Each state has its own bit: all of them together give 1023, which is 2^10 - 1, and self alone
  // is the top bit, 512.
  EXPECT_EQ(GetSortPriority(everything), 1023);
  EXPECT_EQ(GetSortPriority(VariantMap{{"self", true}}), 512);
  // 264 is 256 + 8, so the integer 1 counts as set just like true.
  EXPECT_EQ(GetSortPriority(VariantMap{{"host", true}, {"audio", 1}}), 264);
  EXPECT_EQ(GetSortPriority(Variant()), 0);

  // A state such as host or video outranks the nickname, and the nickname outranks the id: "ann"
  // with id "b0" comes before "Bob" with "a1".
  const Variant in_order[] = {
      VariantMap{{"host", true}, {"nickname", "Zoe"}, {"user_id", "z"}},
      VariantMap{{"video", true}, {"nickname", "Zoe"}, {"user_id", "z"}},
      VariantMap{{"nickname", "ann"}, {"user_id", "b0"}},  // A byte comparison would put "ann" after "Bob".
      VariantMap{{"nickname", "Bob"}, {"user_id", "a1"}},
      VariantMap{{"nickname", "Bob"}, {"user_id", "b0"}},
  };
  for (const Variant& a : in_order) {
    // Addresses within one array follow its order, so they give the expected result for every
    // pair. Comparing a record with itself must be false, as a sort needs.
    for (const Variant& b : in_order) EXPECT_EQ(CompareSortUser(a, b), &a < &b) << a.ToString() << b.ToString();
  }
}

TEST(UserRecord, ShortensAndRemovesKeys) {
  // The record already has the short key "e", and the value of the long key "nickname" must
  // replace it. A key without a short form, like "own", stays.
  Variant user = VariantMap{{"nickname", "Ann"}, {"user_id", "a"}, {"device_type", 2}, {"e", "old"}, {"own", 1}};
  SimplifyKeys(user);
  EXPECT_EQ(user, Variant(VariantMap{{"e", "Ann"}, {"v", "a"}, {"ab", 2}, {"own", 1}}));
  SimplifyKeys(user);
  EXPECT_EQ(user.GetString("e"), "Ann") << "a short key is kept if its long key is missing";

  user = VariantMap{{"screen_stream", 1}, {"local_record_on", true}, {"nickname", "Ann"}};
  RemoveKeys(user);
  EXPECT_EQ(user, Variant(VariantMap{{"nickname", "Ann"}}));
}

TEST(UserRecord, BuildsAndConvertsUserIds) {
  // A zero in the third argument is left out, giving "u1" + "a1" + "1"; a 3 is written before the
  // last digit.
  EXPECT_EQ(GetUserId("u1", "a1", 0, 1), "u1a11");
  EXPECT_EQ(GetUserId("u1", "a1", 3, 1), "u1a131");

  const Variant user = VariantMap{{"app_uid", "u1"}, {"app_id", "a1"}, {"av_user_id", int64_t{1} << 40}};
  velmosdk::UserIdParam id = UserId(&user);
  // Unlike GetUserId above, this function writes the zero instance id: "u1" + "a1" + "0" + "1".
  EXPECT_EQ(GetUserIdByUserIdParam(id), "u1a101");
  EXPECT_EQ(id.av_user_id, int64_t{1} << 40);

  velmosdkdef::CommonUserId common{"u2", "a2", 4, {}, {}, "unique"};
  ConvertCommonUserIdToUserIdParam(common, id);
  EXPECT_EQ(id.app_uid + id.app_id + id.unique_id, "u2a2unique");
  EXPECT_EQ(id.instance_id, 4);
  EXPECT_EQ(id.user_type, 1) << "an unset field keeps the old value";
  // Once a unique id is set, it is the whole result and the other parts are not used.
  EXPECT_EQ(GetUserIdByUserIdParam(id), "unique");

  ConvertUserIdParamToCommonUserId(id, common);
  EXPECT_EQ(common.user_type, 1);
  EXPECT_EQ(common.device_type, 0) << "a zero is a value too";

  // The type is in the top byte, here 3, and the lower 56 bits are zero.
  EXPECT_EQ(GetIndexTypeBegin(velmo::Members::kUserTypeInvited), 0x0300000000000000);
}

}  // namespace
}  // namespace velmo_common::utils::member

/*
 * Checks how a meeting's kind is derived from its type flags and from single fields of its item.
 * Most predicates are run against tables of matching and non-matching values. The later tests use
 * the fake client to supply a current meeting and to see which flags are passed on, with values
 * above 32 bits to expose truncation.
 */
#include "module_api/utils/meeting/meeting_type.h"

#include <gtest/gtest.h>

#include "framework/models/in_meeting.h"
#include "framework/models/trial_room.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(MeetingType, IsReadFromTheTypeFlags) {
  // Either 0x2 or 0x20 marks a trial, but the default subject needs 0x40 and 0x80 together: each
  // alone gives false and 0xC0 gives true. Bit 35 must not affect any of these predicates.
  const struct {
    uint64_t flags;
    bool is_trial, is_teamly, has_default_subject;
  } cases[] = {
      {0x0, false, false, false},        {0x2, true, false, false},  {0x20, true, false, false},
      {0x4, false, false, false},        {0x8, false, true, false},  {0x40, false, false, false},
      {0x80, false, false, false},       {0xC0, false, false, true}, {0xFF, true, true, true},
      {1ull << 35, false, false, false},
  };
  platform_test::Client client;
  for (const auto& [flags, is_trial, is_teamly, has_default_subject] : cases) {
    SCOPED_TRACE(flags);
    const Variant item = VariantMap{{"meeting_type_flags", static_cast<int64_t>(flags)}};
    EXPECT_EQ(IsMeetingTrail(flags), is_trial);
    EXPECT_EQ(IsMeetingTrail(&item), is_trial);
    EXPECT_EQ(IsMeetingTeamly(flags), is_teamly);
    EXPECT_EQ(IsMeetingTeamly(&item), is_teamly);
    EXPECT_EQ(IsMeetingSubjectUseDefault(flags), has_default_subject);
  }
}

TEST(MeetingType, IsReadFromTheItemsFields) {
  using Test = bool (*)(const Variant*);
  // Each row gives a value that must pass and one that must fail. The lambdas adapt a predicate
  // that takes a reference to the common pointer signature, so they handle null themselves. For
  // the admission type, 1 and 3 pass while 2 and 4 do not.
  const struct {
    Test test;
    const char* field;
    Variant yes, no;
  } cases[] = {
      {IsMeetingRecurring, "meeting_type", 1, 0},
      {IsMeetingParloPrivate, "meeting_type", 2, 1},
      {IsMeetingCast, "meeting_type", 4, 2},
      {IsMeetingQuickCreate, "create_type", 1, 0},
      {IsMeetingPmi, "pmi_code", "123", ""},
      {IsMeetingInternalMeeting, "media_set_type", 1, 2},
      {IsInternalMeeting, "media_set_type", int64_t{1}, 0},
      {[](const Variant* item) { return item && IsMeetingEnrollNeeded(*item); }, "meeting_admission_type", 1, 2},
      {[](const Variant* item) { return item && IsMeetingEnrollNeeded(*item); }, "meeting_admission_type", 3, 4},
  };
  platform_test::Client client;
  for (const auto& [test, field, yes, no] : cases) {
    SCOPED_TRACE(field);
    const Variant right = VariantMap{{field, yes}}, wrong = VariantMap{{field, no}}, other = VariantMap(), text = "1";
    EXPECT_TRUE(test(&right));
    // Besides the wrong value, a missing field, a variant that is not a map and a null pointer
    // must all give false.
    for (const Variant* item : {&wrong, &other, &text, static_cast<const Variant*>(nullptr)}) EXPECT_FALSE(test(item));
  }
}

TEST(MeetingType, MapsToAnAnalyticsName) {
  // Flags are considered before the type: with flag 1, type 4 is still "webinar" and not "cast",
  // and type 1 only adds the recurring suffix. With no flags the type alone picks the name, and
  // values such as 3 or -1 give "unknown".
  const std::tuple<int, int, const char*> kKinds[] = {
      {1, 1, "webinar_recurring"}, {1, 0, "webinar"}, {1, 4, "webinar"}, {2, 0, "one_time"}, {0, 1, "recurring"},
      {0, 2, "parlo_private"},     {0, 4, "cast"},    {0, 3, "unknown"}, {0, -1, "unknown"}};
  for (const auto& [flags, type, name] : kKinds) {
    EXPECT_EQ(GetReportMeetingTypeStrWith(VariantMap{{"meeting_type_flags", flags}, {"meeting_type", type}}), name);
  }
  EXPECT_EQ(GetReportMeetingTypeStrWith(VariantMap()), "unknown");
  EXPECT_EQ(GetReportMeetingTypeStrWith(Variant()), "unknown");
}

TEST(MeetingType, TrialTaskIdUsesTheCurrentMeetingsFlags) {
  platform_test::Client client;
  client.Answer(models::trial_room::kGetTaskId, VariantMap{{"task_id", "t"}});
  // Without a current meeting the id is empty and the task id is not even requested.
  EXPECT_EQ(GetTrailRoomTaskId(), "");
  EXPECT_TRUE(client.Calls(models::trial_room::kGetTaskId).empty());

  // Bit 35 does not fit into 32 bits, so the check of the call below fails if the flags are
  // narrowed on the way.
  const VariantMap item{{"meeting_type_flags", int64_t{1} << 35}, {"bit_mask_meeting_info_mask_flag", 7}};
  client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", item}});
  EXPECT_EQ(GetTrailRoomTaskId(), "t");
  EXPECT_EQ(client.Calls(models::trial_room::kGetTaskId)[0]["meeting_type_flags"], int64_t{1} << 35);
  EXPECT_TRUE(IsCurrentMeetingCodeUrlMask());
}

TEST(InternalMeeting, TheTwoPredicatesReadDifferentWidths) {
  platform_test::Client client;
  // The value is 4294967297, whose low 32 bits are 1. A predicate reading 32 bits sees 1 and
  // accepts it; one reading the full width rejects it.
  const Variant item = VariantMap{{"media_set_type", (int64_t{1} << 32) + 1}};
  EXPECT_FALSE(IsInternalMeeting(&item));
  EXPECT_TRUE(IsMeetingInternalMeeting(&item));
  const Variant internal = VariantMap{{"media_set_type", 1}};
  EXPECT_TRUE(IsInternalMeeting(&internal));
}

}  // namespace
}  // namespace velmo_common::utils

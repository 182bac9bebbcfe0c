/*
 * Drives the after-meeting switches through a fake client: one accepts just the value 1, the other
 * asks a model for its answer.
 */
#include "module_api/utils/in_meeting/after_meeting.h"

#include <gmock/gmock.h>

#include "framework/models/after_meeting.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(AfterMeeting, SwitchesAreOffUnlessEnabled) {
  platform_test::Client client;
  for (int value : {0, 1, 2}) {
    client.SetSwitch("after_meeting", "after_meeting_conclusion_participant_record_enable", value);
    EXPECT_EQ(IsAfterMeetingConclusionParticipantRecordEnable(), value == 1);
  }
  client.Answer(models::after_meeting::kIsSummaryEnabled, true);
  EXPECT_TRUE(IsAfterMeetingSummaryEnable());
  // With the model gone the earlier true answer no longer counts: the result is false and one line
  // is logged.
  client.SetModel(models::kAfterMeeting, nullptr);
  EXPECT_FALSE(IsAfterMeetingSummaryEnable());
  EXPECT_THAT(client.TakeLog(1), testing::ElementsAre("get conclusion page switch error!"));
}

}  // namespace
}  // namespace velmo_common::utils

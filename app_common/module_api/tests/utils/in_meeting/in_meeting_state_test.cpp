#include "module_api/utils/in_meeting/in_meeting_state.h"

#include <gtest/gtest.h>

#include "framework/models/in_meeting.h"
#include "testing/client.h"

namespace velmo_common::utils::inmeeting {
namespace {

TEST(InMeetingState, JoiningCountsOnlyWhenAsked) {
  for (auto sign : {models::in_meeting::kIsJoining, models::in_meeting::kIsJoinPending}) {
    platform_test::Client client;
    EXPECT_FALSE(IsInMeeting(true));
    client.Answer(sign, true);
    EXPECT_TRUE(IsInMeeting(true));
    EXPECT_FALSE(IsInMeeting(false));
  }
}

}  // namespace
}  // namespace velmo_common::utils::inmeeting

#include <gmock/gmock.h>

#include <set>
#include <sstream>
#include <string>
#include <utility>
#include <vector>

#include "framework/models/attendance.h"
#include "framework/models/extension_view.h"
#include "framework/models/in_meeting_audio.h"
#include "framework/models/members.h"
#include "framework/models/sidebar_apps.h"
#include "framework/models/video_streams.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/user_lists/user_provider.h"
#include "script.h"

namespace {

using platform_test::Subscription;
using testing::_;
using testing::IsEmpty;

constexpr char kExpectedTranscript[] = R"(  members   Ada, Grace
  time      00:00
  side bar  offers Notes
  video     Grace
  pulls     camera-Grace (big)

> Tom arrives with a camera, and Tomoko without one.
  members   Ada, Grace, Tom, Tomoko
  video     Grace, Tom
  pulls     camera-Grace (middle)
  cancels   camera-Grace (big)
  pulls     camera-Tom (middle)

> Ada searches the members for "tom".
  found     Tom, Tomoko

> Two seconds pass.
  time      00:01
  time      00:02

> Grace sends a chat message.
  chat      Grace: The plans are at <link https://example.com/harbour> if you need them.

> Ada's microphone fails.
  opens     velmo://page/inmeeting/audio_exception_alert
  alert     Your microphone is unavailable | Check that it is plugged in. [Continue] [Test audio]
  reports   e#audio_device_abnormal#all#exposure audio_error_type=1 c_cpu_arch=x86 input_device_type=0

> Ada presses "Continue".
  closes    velmo://page/inmeeting/audio_exception_alert

> Ada opens the notes in the side bar.
  side bar  shows example:notes
  tab       Notes

> Ada presses "Leave".
  requests  leaving the meeting
  meeting   Plans for the harbour: left
  closes    velmo://page/inmeeting
)";

// Returns the stream id and size of each pull that has not been cancelled.
std::set<std::pair<std::string, int>> PulledStreams(const platform_test::Client& client) {
  std::set<std::pair<std::string, int>> pulled;
  for (const auto& request : client.Calls(models::video_streams::kPullStream)) {
    const std::pair pull(request.GetString("stream_id"), request.GetInt32("size_type"));
    EXPECT_TRUE(request.GetBoolean("enable") ? pulled.insert(pull).second : pulled.erase(pull) == 1)
        << "Redundant request: " << request.ToString();
  }
  return pulled;
}

template <class Event>
testing::Matcher<Subscription> IsSubscriptionTo(Event event) {
  return testing::FieldsAre(ModelOf(event), event, _, _);
}

TEST(Meeting, ShowsEachStepAndLeavesNoSubscriptionTimerOrStreamBehind) {
  platform_test::Client client;
  velmo_common::utils::UserProvider::InMeetingUsers();  // Stays subscribed, even after the shutdown.
  const size_t permanent = client.Subscriptions().size();
  std::ostringstream out;
  Script script(client, Options(), out);

  // The home page stays open throughout. The library's audio failure manager subscribes once, on first use, and stays
  // subscribed until the client shuts down.
  std::vector<testing::Matcher<Subscription>> lasting = {IsSubscriptionTo(models::in_meeting_audio::kDeviceException)};
  for (const Subscription& it : client.Subscriptions()) {
    lasting.push_back(testing::FieldsAre(it.model, it.event, it.subscriber, it.priority));
  }

  ASSERT_TRUE(script.Join());
  out.str("");
  script.Attend();
  EXPECT_THAT(client.Subscriptions(),
              testing::IsSupersetOf({IsSubscriptionTo(models::members::kUsersAdded),
                                     IsSubscriptionTo(models::attendance::kAttendanceSecondsChanged),
                                     IsSubscriptionTo(models::extension_view::kViewCreated),
                                     IsSubscriptionTo(models::sidebar_apps::kAppPositionChanged)}));
  EXPECT_EQ(client.Timers(), 2u);  // The attendance clock and the stream manager's check of its pulls.
  EXPECT_EQ(PulledStreams(client).size(), 2u);

  // The view models are detached but still alive, so their destructors cannot hide a missing cleanup.
  script.Leave();
  EXPECT_THAT(client.Subscriptions(), testing::UnorderedElementsAreArray(lasting));
  EXPECT_EQ(client.Timers(), 0u);
  EXPECT_THAT(PulledStreams(client), IsEmpty());
  EXPECT_THAT(client.Pages(framework::PageStack::kWindow), IsEmpty());

  // The transcript ends with the two cancellations, whose order is not defined.
  EXPECT_THAT(out.str(), testing::StartsWith(kExpectedTranscript));
  EXPECT_THAT(client.TakeLog(static_cast<int>(velmo_common::utils::LogLevel::kError)), IsEmpty());

  platform_test::CloseViews();
  client.Shutdown();
  EXPECT_EQ(client.Subscriptions().size(), permanent);
}

}  // namespace

/*
 * Plays the meeting side of the library for the example client, with in_meeting_ as the state that
 * joining, leaving and queries share. A join check is answered with a confirmation event, but only
 * CompleteJoin() enters the meeting and starts the clock. A leave request passes through
 * AfterServerReply() to CompleteLeave(), which undoes both. Callbacks hold `this`, so the object
 * must outlive their use.
 */
#include "fakes/fake_meeting.h"

#include "fakes/server.h"
#include "framework/models/attendance.h"
#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_audio.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/meeting_time_limit.h"
#include "module_api/utils/chat/chat_types.h"
#include "module_api/utils/media/device_state.h"

namespace in_meeting = models::in_meeting;
namespace utils = velmo_common::utils;
using base::variant::Variant;
using base::variant::VariantArray;
using base::variant::VariantMap;

namespace {

constexpr int64_t kSecondMs = 1000;
constexpr int kTextElement = 0;

constexpr char kRefusal[] = R"({
  "error_code": 9001,
  "title": "This meeting takes guests from 9 o'clock",
  "content_list": [{"text": "Come back then, or ask the host to let you in.", "font_size": 14}],
  "button_list": [{"is_positive": true, "text": "OK", "action_id": 1}]
})";

// Returns what the server sends along with `result`, or null.
Variant JoinDetails(JoinResult result) {
  // A refusal is given as JSON text but a room in use as a map, so a reader of "details" has to
  // look at the result first.
  if (result == JoinResult::kRefused) return kRefusal;
  if (result != JoinResult::kRoomInUse) return Variant();
  return VariantMap{{"in_using_meeting_code", "987654321"},
                    {"in_using_meeting_id", uint64_t{4700}},
                    {"in_using_meeting_subject", "Budget"}};
}

}  // namespace

FakeMeeting::FakeMeeting(platform_test::Client& client) : client_(client) {
  SetUpJoinAndLeave();
  SetUpClock();
}

void FakeMeeting::SetUpJoinAndLeave() {
  client_.Answer(in_meeting::kIsInMeeting, [this](const Variant*, Variant*) { return in_meeting_; });
  client_.Answer(in_meeting::kGetJoinSource, VariantMap{{"join_from", int64_t{1}}});
  client_.Answer(in_meeting::kCheckNewJoin, [this](const Variant* request, Variant*) {
    // The token goes back unchanged so that the confirmation can be matched to its request. It is
    // copied out now because the callback must not rely on the request pointer after this call.
    const Variant reply = VariantMap{{"subscriber_token", request->Get("subscriber_token")}};
    AfterServerReply([this, reply] { client_.Fire(in_meeting::kJoinConfirmed, reply); });
    return true;
  });
  client_.Answer(in_meeting::kLeaveMeeting, [this](const Variant*, Variant*) {
    // Outside a meeting the answer is false and no kLeaveCompleted follows.
    if (in_meeting_) AfterServerReply([this] { CompleteLeave(); });
    return in_meeting_;
  });
}

void FakeMeeting::SetUpClock() {
  client_.Answer(models::meeting_time_limit::kGetLimitInfo, VariantMap{{"limit_end_time", uint64_t{0}}});
  client_.Answer(models::meeting_settings::kGetElapsedTimeSetting, VariantMap{{"is_elapsed_time_enabled", true}});
  // The count goes out through `result`; the return value only tells that the call was handled.
  client_.Answer(models::attendance::kGetAttendanceSeconds, [this](const Variant*, Variant* result) {
    *result = seconds_;
    return true;
  });
  // Counts up before firing, so the event and a later query agree: at 41 seconds, the tick stores
  // and sends 42.
  const auto tick = [this] { client_.Fire(models::attendance::kAttendanceSecondsChanged, Variant(++seconds_)); };
  clock_ = utils::timer::CreateTimer(tick, BASE_HERE);
}

// Any result but kJoined leaves in_meeting_ false and the clock unstarted. The state is set before
// the event, so a listener that asks kIsInMeeting gets the new answer.
void FakeMeeting::CompleteJoin(JoinResult result) {
  in_meeting_ = result == JoinResult::kJoined;
  if (in_meeting_) clock_->Start(kSecondMs, /*repeat=*/true);
  client_.Fire(in_meeting::kJoinCompleted,
               VariantMap{{"result", static_cast<int>(result)}, {"details", JoinDetails(result)}});
}

// Clears the state and stops the clock first, so listeners to kLeaveCompleted already find the
// meeting over.
void FakeMeeting::CompleteLeave() {
  in_meeting_ = false;
  clock_->Stop();
  client_.Fire(in_meeting::kLeaveCompleted);
}

void FakeMeeting::ReceiveChatMessage(const std::string& sender, const std::string& text) {
  const Variant element = VariantMap{{"elem_type", kTextElement}, {"text_elem_content", text}};
  const Variant message = VariantMap{{"nickname", sender},
                                     {"message_conv_type", velmo::Chat::kChatConversationTypeGroup},
                                     {"message_elem_array", VariantArray{element}}};
  // The event carries a list of messages, each with a list of elements, so even a single text is
  // wrapped in two arrays.
  client_.Fire(models::kChat, kChatMessagesReceived, VariantArray{message});
}

void FakeMeeting::FailMicrophone() {
  const Variant failure = VariantMap{{"device_id", "USB microphone"},
                                     {"device_type", utils::audio::kDeviceTypeMic},
                                     {"error_type", utils::audio::kAudioDeviceUnavailable}};
  // The answers are in place before the event fires, so a listener that queries the device gets
  // the same failure. They stay in force afterwards.
  client_.Answer(models::in_meeting_audio::kHasDeviceException, true);
  client_.Answer(models::in_meeting_audio::kGetDeviceException, failure);
  client_.Fire(models::in_meeting_audio::kDeviceException, failure);
}

#include "module_api/utils/recording/cloud_record_tips.h"

#include <optional>

#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "framework/models/recording.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/meeting/meeting_role.h"
#include "module_api/utils/meeting/meeting_texts.h"
#include "module_api/utils/members/webinar.h"
#include "module_api/utils/recording/cloud_recording_settings.h"
#include "module_api/utils/recording/recording_gates.h"
#include "utils/recording/fixed_mode_type.h"
#include "utils/recording/recording_switches.h"

namespace velmo_common::utils::record {
namespace {

using framework::UIViewModel;
using inmeeting::IsMultipleDevicesJoinedInMeeting;

constexpr int kStartedTitle = 0x2AF7B25D_id;
constexpr int kScreenAndSpeakerTitle = 0xCA8B56C3_id;
constexpr int kScreenTitle = 0xD7D6ED1E_id;
constexpr int kSpeakerTitle = 0x1118B2E7_id;
constexpr int kAudioTitle = 0x4B5C7B2B_id;
constexpr int kOwnMeetingTip = 0x10A66BF4_id;
constexpr int kOthersMeetingTip = 0x6B796E82_id;

constexpr int kChangeHostQuestion = 0x2037E7B6_id;
constexpr int kHostChangedTitle = 0x95938CCE_id;
constexpr int kHostChangedContent = 0x0F296C93_id;

constexpr int kStartedByCoHost = 2;

struct PerspectiveTexts {
  FixedModeType type;
  int started_title, change_host_sentence, host_changed_content, subtitle;
};
constexpr PerspectiveTexts kPerspectives[] = {
    {kHostDesignation, 0xFB83A475_id, 0x314B1756_id, 0x5E18C7F3_id, 0xC891ABFA_id},
    {kNoDesignation, 0x1BF3C81E_id, 0x21706000_id, 0xC48C02A2_id, 0x38A564CD_id},
    {kHostDesignationLayout, 0x8CC75228_id, 0x07C80C05_id, 0xA0BD9BE9_id, 0xC52677A8_id},
};

// Returns null for an unknown type.
const PerspectiveTexts* FindPerspective(int type) {
  for (const PerspectiveTexts& texts : kPerspectives) {
    if (texts.type == type) return &texts;
  }
  return nullptr;
}

// What the running cloud recording shows. Without multi mode there is only the perspective that it started with.
class RecordingMode {
 public:
  RecordingMode()
      : has_multi_mode_(GetCloudRecordMultiModeHitGray()),
        setting_(has_multi_mode_ ? GetCloudRecordInMeetingSetting() : Variant()),
        type_(has_multi_mode_ ? setting_.GetInt32("cloud_record_fixed_mode_type")
                              : GetLookAngleTypeWhenBeginCloudRecord()) {}

  bool FollowsSpeaker() const { return type_ == kNoDesignation; }

  // Returns null unless the recording has one known perspective.
  const PerspectiveTexts* Perspective() const { return IsFixed() ? FindPerspective(type_) : nullptr; }

  // Like Perspective(), but without multi mode an unknown perspective counts as following the speaker.
  const PerspectiveTexts* PerspectiveOrDefault() const {
    return Perspective() || has_multi_mode_ ? Perspective() : FindPerspective(kNoDesignation);
  }

  int StartedTitle() const {
    if (IsFixed()) return PerspectiveOrDefault() ? PerspectiveOrDefault()->started_title : kStartedTitle;
    const bool screen = setting_.GetBoolean("cloud_record_multi_mode_shared_screen_checked");
    const bool speaker = setting_.GetBoolean("cloud_record_multi_mode_speaker_checked");
    if (screen) return speaker ? kScreenAndSpeakerTitle : kScreenTitle;
    if (speaker) return kSpeakerTitle;
    return setting_.GetBoolean("cloud_record_audio_checked") ? kAudioTitle : kStartedTitle;
  }

 private:
  bool IsFixed() const { return setting_.GetBoolean("cloud_record_fixed_mode_checked", true); }

  const bool has_multi_mode_;
  const Variant setting_;
  const int type_;
};

bool AreTipsOn() { return GetUIControlConfigBool(kRecording, "cloud_record_tips", true); }

std::optional<Variant> QueryMeetingItem() {
  if (!HasModel(models::kInMeeting)) {
    VELMO_LOG(Error) << "room_model null";
    return std::nullopt;
  }
  Variant meeting = VariantMap{};
  if (!CallModel(models::in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting)) {
    VELMO_LOG(Warning) << "get meeting info error";
    return std::nullopt;
  }
  return meeting.Get("meeting_item");
}

// Returns nullopt if the user must not be told about the recording, and an empty string if the creator is unknown.
std::optional<std::string> GetCreatorTip(UIViewModel* view_model) {
  const auto item = QueryMeetingItem();
  if (!item || IsWebinarAudienceRemoveRecordEnable()) return std::nullopt;
  if (IsMeetingCreator(&*item)) return view_model->GetLocalizedString(kOwnMeetingTip);
  return GetMeetingCreatorRealtimeNickName(&*item).empty() ? "" : view_model->GetLocalizedString(kOthersMeetingTip);
}

int ChooseStartedTitle() {
  if (!AskModelMap(models::members::kGetSelf).GetBoolean("host")) {
    VELMO_LOG(Trace) << "not host";
    return kStartedTitle;
  }
  const RecordingMode mode;
  if (!mode.FollowsSpeaker() && IsMultipleDevicesJoinedInMeeting() &&
      !AskModel<bool>(models::recording::kIsSelfRecordStarter)) {
    VELMO_LOG(Trace) << "not is_start_cloud_record_operator";
    return kStartedTitle;
  }
  return AreTipsOn() ? mode.StartedTitle() : kStartedTitle;
}

bool MayNamePerspective() { return QueryMeetingItem() && inmeeting::IsCloudRecording() && AreTipsOn(); }

}  // namespace

// ---- When the recording starts ----

std::string GetCloudRecordTips(UIViewModel* view_model, bool, bool) { return GetCreatorTip(view_model).value_or(""); }

void GetCloudRecordTipsForNotifyStarted(UIViewModel* view_model, std::string& title, std::string& content) {
  const auto tip = GetCreatorTip(view_model);
  content = tip.value_or("");
  title = view_model->GetLocalizedString(tip ? ChooseStartedTitle() : kStartedTitle);
  if (tip) VELMO_LOG(Trace) << "cloud record title content :" << title;
}

bool IsNeedShowCloudRecordStartedNotify() {
  if (!webinar::SelfIsHost()) {
    VELMO_LOG(Trace) << "self is not host";
  } else if (!IsMultipleDevicesJoinedInMeeting()) {
    VELMO_LOG(Trace) << "not multi";
  } else if (GetLookAngleTypeWhenBeginCloudRecord() == kNoDesignation) {
    VELMO_LOG(Trace) << "is voice layout";
  } else if (AskModel<int>(models::recording::kGetRecordStarterKind) == kStartedByCoHost) {
    VELMO_LOG(Trace) << "multi device , co host start cloud record, not need notify";
    return false;
  } else {
    VELMO_LOG(Trace) << "host self operator";
  }
  return true;
}

// ---- When the host changes ----

void GetChangeHostAlertTips(UIViewModel* view_model, const std::string& nickname, std::string& text) {
  text = view_model->FormatString(kChangeHostQuestion).Arg("nickname", nickname).Str();
  if (!MayNamePerspective()) return;
  if (const PerspectiveTexts* texts = RecordingMode().PerspectiveOrDefault()) {
    text += view_model->FormatString(texts->change_host_sentence).Arg("nickname", nickname).Str();
  }
}

void GetHostChangeNotifyTips(const std::string& nickname, std::string& title, std::string& content) {
  int content_id = kHostChangedContent;
  if (MayNamePerspective()) {
    const RecordingMode mode;
    if (mode.Perspective() && (mode.FollowsSpeaker() || !IsMultipleDevicesJoinedInMeeting())) {
      content_id = mode.Perspective()->host_changed_content;
    }
  }
  title = GetLocalizedString(kHostChangedTitle);
  content = FormatString(content_id).Arg("nickname", nickname).Str();
}

std::string GetSpecifiedHostSubTitle() {
  const PerspectiveTexts* texts = MayNamePerspective() ? RecordingMode().PerspectiveOrDefault() : nullptr;
  return texts ? GetLocalizedString(texts->subtitle) : "";
}

}  // namespace velmo_common::utils::record

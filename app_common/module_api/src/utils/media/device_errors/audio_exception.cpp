#include "module_api/utils/media/device_errors/audio_exception.h"

#include <utility>

#include "base/threading.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_meeting_audio.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/in_meeting/notifications/notification_center.h"
#include "module_api/utils/media/audio/audio_access.h"
#include "module_api/utils/media/audio/audio_connect.h"
#include "utils/in_meeting/main_meeting.h"
#include "utils/media/device_errors/alert_record.h"
#include "utils/media/device_errors/audio_exception_alert.h"
#include "utils/media/device_errors/exception_manager.h"
#include "utils/media/device_state_reader.h"

namespace velmo_common::utils::audio_exception {
namespace {

namespace audio_model = models::in_meeting_audio;
using inmeetingnotificationcenter::NotificationCenter;

// The notification center's interaction codes.
constexpr int kBannerButton = 0;
constexpr int kBannerLink = 1;
constexpr int kBannerClosed = 4;

void CallAudioModel(audio_model::Call function, const Variant& parameter = Variant::Null()) {
  if (!HasModel(models::kInMeetingAudio)) VELMO_LOG(Warning) << "no audio model!";
  CallModel(function, parameter);
}

void PostToAudioModel(audio_model::Call function) {
  base::threading::LooperThread::MainLooper()->PostTask([function] { CallAudioModel(function); }, BASE_HERE);
}

// Returns whether another module wants the alert held back. Its subscriber writes the answer into the payload.
bool ShouldInterruptAlertShow() {
  constexpr char kAnswerKey[] = "should_interrupt_alert_show";
  Variant question = VariantMap{{"event_id", models::event_bus::kAskInterruptExceptionAlert}, {kAnswerKey, false}};
  CallModel(models::event_bus::kSendMeetingEvent, question);
  return question.GetBoolean(kAnswerKey);
}

class AudioExceptionInfoManager : public device_errors::ExceptionManager {
 public:
  static AudioExceptionInfoManager& Get() { return *ScopeSingleton<AudioExceptionInfoManager>::Get(); }

  AudioExceptionInfoManager() : ExceptionManager(audio_model::kDeviceException, pages::kAudioExceptionAlert, "audio") {}

  // The notification center points into the banner until it is removed.
  ~AudioExceptionInfoManager() override { RemoveBanner(); }

  void RegisterHost(const std::shared_ptr<const framework::Context>& context) {
    if (context_) VELMO_LOG(Error) << "another vm context was registered, please check!";
    AddHost(context);
    if (!HasException()) RemoveAlert();  // The failure may have ended while there was no host.
    PostToAudioModel(audio_model::kRecheckDeviceException);
  }

  void UnregisterHost(const std::shared_ptr<const framework::Context>& context) {
    if (!context_ || context_ != context) VELMO_LOG(Error) << "try to unregister vm context by others, please check!";
    RemoveHost(context);
    // While the meeting goes on with another host, the user's choice still holds.
    if (!context_ || !inmeeting::CurrentMainMeeting()) join_audio_select_complete_ = false;
  }

  void SetAudioSelectComplete(bool complete) { join_audio_select_complete_ = complete; }

  // These need no state. They are members so that calling them creates the manager, which then receives the events.

  bool HasException() const { return audio::HasAudioDeviceException(); }

  void PostUnlessOnTelephone(audio_model::Call function) const {
    if (!audio::IsAudioConnectModePstn()) PostToAudioModel(function);
  }

  bool GetUIInfo(const framework::StatefulViewModel* view_model, AudioExceptionScene scene, Variant* result,
                 const Variant* payload) const {
    if (!device_errors::CheckAlertArguments(view_model, result) || !HasException()) return false;
    const auto exception = device_errors::GetException(payload, audio_model::kGetDeviceException, "audio");
    if (exception) AudioDeviceStateToUIData(ReadAudioDeviceState(*exception), scene, *result);
    return exception.has_value();
  }

 private:
  void OnExceptionOver(const Variant& payload) override { RemoveAlert(); }

  void OnException(const Variant& payload) override {
    if (const char* reason = ReasonToIgnoreException()) {
      VELMO_LOG(Trace) << reason;
      return;
    }
    if (!CheckHost()) return;
    const audio::AudioDeviceState state = ReadAudioDeviceState(payload);
    VELMO_LOG(Trace) << "show audio exception alert. device id: " << state.GetDeviceId()
                     << ", type: " << state.GetDeviceType() << ", err: " << state.GetErrorType();
    if (NotificationCenter::NotificationCenterEnable()) {
      ShowBannerNotification();
    } else {
      HostNavigator().Push(pages::kAudioExceptionAlert, PageParameters(payload));
    }
  }

  // Returns null if the failure should be shown.
  const char* ReasonToIgnoreException() const {
    if (!HasException()) return "no audio exception";
    if (!inmeeting::IsInMeeting(/*include_joining=*/false)) return "receive audio exception, but not in meeting.";
    if (!join_audio_select_complete_) return "receive audio exception, but audio select no complete";
    if (ShouldInterruptAlertShow()) return "alert will not show util the interruption stop.";
    if (audio::IsAudioConnectModePstn()) return "alert will not show when in pstn mode.";
    return nullptr;
  }

  // Shows the audio model's current failure, in the existing banner if there is one.
  void ShowBannerNotification() {
    const auto exception = device_errors::GetException(/*payload=*/nullptr, audio_model::kGetDeviceException, "audio");
    if (!exception) return;
    const BannerContent content = GetBannerContent(ReadAudioDeviceState(*exception));
    if (!banner_) {
      banner_ = std::make_shared<NotificationCenter>(velmo::InMeeting::NotificationCenter::NotificationType{},
                                                     velmo::InMeeting::NotificationCenter::NotificationStatus{});
    }
    const auto banner = banner_;  // The notification center may close the banner during Update().
    banner->SetDescription(content.description)
        .SetHyperlinkDescription(content.guide)
        .SetActionButtonTitle(content.button)
        .SetInteractiveBlock(
            WhileAlive(&life_, [this, action = content.action](int code) { OnBannerInteraction(code, action); }))
        .Update();
  }

  // May destroy the banner, and with it the callback that is calling.
  void OnBannerInteraction(int code, AudioExceptionActionType button_action) {
    if (code == kBannerClosed) return RemoveBanner();
    if (!context_) return;
    if (code == kBannerButton) HandleAudioException(context_, button_action);
    if (code == kBannerLink) HandleAudioException(context_, kActionGuide);
  }

  void RemoveAlert() {
    RemoveBanner();
    CloseAlertPage();
  }

  void RemoveBanner() {
    if (const auto banner = std::exchange(banner_, nullptr)) banner->Remove();
  }

  bool join_audio_select_complete_ = false;
  std::shared_ptr<NotificationCenter> banner_;
  Life life_;
};

}  // namespace

void RegisterAudioExceptionAlertHost(std::shared_ptr<const framework::Context> context) {
  AudioExceptionInfoManager::Get().RegisterHost(context);
}

void UnregisterAudioExceptionAlertHost(std::shared_ptr<const framework::Context> context) {
  AudioExceptionInfoManager::Get().UnregisterHost(context);
}

void SetJoinMeetingAudioSelectComplete(bool complete) {
  AudioExceptionInfoManager::Get().SetAudioSelectComplete(complete);
}

void CloseAudioExceptionAlert() { AudioExceptionInfoManager::Get().CloseAlertPage(); }
bool HasAudioException() { return AudioExceptionInfoManager::Get().HasException(); }

void CheckAudioException() {
  AudioExceptionInfoManager::Get().PostUnlessOnTelephone(audio_model::kRecheckDeviceException);
}

void TryNextAudioException() {
  AudioExceptionInfoManager::Get().PostUnlessOnTelephone(audio_model::kNextDeviceException);
}

bool GetAudioExceptionUIInfo(framework::StatefulViewModel* view_model, AudioExceptionScene scene, Variant* result,
                             const Variant* payload) {
  return AudioExceptionInfoManager::Get().GetUIInfo(view_model, scene, result, payload);
}

void MarkAudioExceptionExposure(const std::string& device_id, bool user_trigger) {
  if (device_id.empty()) {
    VELMO_LOG(Error) << "invalid device id";
    return;
  }
  CallAudioModel(audio_model::kMarkExceptionExposure,
                 VariantMap{{"user_trigger", user_trigger}, {"device_id", device_id}});
}

}  // namespace velmo_common::utils::audio_exception

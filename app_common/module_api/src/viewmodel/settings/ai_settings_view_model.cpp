/*
 * Runs the page for the camera and the AI effects from the moment a view attaches until it
 * detaches. Attaching subscribes to the models, reads the view's parameters, then fills the
 * properties with the initial state and takes the camera. After that, user input arrives as
 * actions that HandleAction() passes to a handler, and changes made elsewhere arrive through
 * page_events_. Detaching sends pending reports, drops the subscriptions and resets the flags that
 * must not affect the next view. The kind of page and the selected item decide whether this page
 * lets others close the camera.
 */
#include "module_api/viewmodel/settings/ai_settings_view_model.h"

#include <utility>

#include "framework/models/app_theme.h"
#include "framework/models/authorization.h"
#include "framework/models/beauty_engine.h"
#include "framework/models/camera_preview.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/media_devices.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/pendants.h"
#include "framework/models/red_dots.h"
#include "framework/models/settings_window.h"
#include "framework/models/upgrade_guide.h"
#include "framework/models/video_decoration.h"
#include "framework/module.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/foundation/one_of.h"
#include "utils/web/log_values.h"
#include "velmosdk/services.h"
#include "viewmodel/settings/ai_settings_common.h"

namespace velmo {
namespace {

namespace engine = models::beauty_engine;
namespace pendants = models::pendants;
using namespace ai_settings;
using namespace velmo_common::utils;

constexpr SettingItem<bool> kImmersiveMode{"video.ai.beauty.beauty.immersive_mode", false};
constexpr SettingItem<int> kLastTab{"video.ai.beauty.beauty.enter.tab", kTabBeauty};

constexpr int kCompareButton = 0x9E9995A1_id;
constexpr int kRestoreDefaultButton = 0xEA633F56_id;

// Items of the settings window that show the camera.
constexpr int kVideoSettingItems[] = {1, 4, 5};

// Any of these actions marks the view model as serving the join page, which keeps
// OnSelectSettingItem() from treating it as a settings page that the user has left.
constexpr Action kJoinPageActions[] = {kActionSwitchEffectsOnJoinPage, kActionReportJoinPageEntry,
                                       kActionReportQuickMeetingEntry};

// The lite engine allows every tab but filter and pendant. The full engine allows every tab, but
// pendant only if the device service says so; without that service, the answer is no.
bool SupportsImmersiveMode(int tab) {
  if (VideoBeautyUtil::IsLiteFacebeuatyEngine()) return tab != kTabFilter && tab != kTabPendant;
  if (tab != kTabPendant) return true;
  const auto* devices = velmosdk::utils::service::GetDeviceService();
  return devices && devices->IsPendantSupportedInImmersiveMode();
}

}  // namespace

AiSettingsViewModel::AiSettingsViewModel() = default;
AiSettingsViewModel::~AiSettingsViewModel() = default;

void AiSettingsViewModel::OnViewAttached(const Variant* view_params) {
  VideoSettingsViewModelBase::OnViewAttached(view_params);
  VELMO_LOG(Trace) << "OnViewAttached";
  SubscribeEvents();
  // The page's own parameters sit in a nested map under the same name. They are read before the
  // initial setup, so their flags already hold when it runs.
  if (view_params && view_params->Get("view_params").IsMap()) ReadViewParams(view_params->Get("view_params"));
  ConfigInitalViewModel();
}

void AiSettingsViewModel::SubscribeEvents() {
  using Self = AiSettingsViewModel;
  // The handlers hold `this`, so OnViewDetached() must drop page_events_. The switch events of the
  // beauty engine and of the pendants can share a handler, because it reads the current state from
  // the models and not from the event.
  page_events_.Subscribe({
      {models::media_devices::kCameraListChanged, Handler(this, &Self::OnEventCameraAdd)},
      {models::media_devices::kDefaultCameraChanged, Handler(this, &Self::OnEventCameraDefaultDeviceChanged)},
      {models::in_meeting_video::kVideoSourceChanged, Handler(this, &Self::OnEventVideoSourceChanged)},
      {models::camera_preview::kPreviewChanged, Handler(this, &Self::OnEventCameraPreviewUpdate)},
      {engine::kSwitchChanged, Handler(this, &Self::OnEventSyncFaceBeautyFilterSwitch)},
      {engine::kPerspectiveChanged, Handler(this, &Self::OnEventPerspectiveChanged)},
      {pendants::kSwitchChanged, Handler(this, &Self::OnEventSyncFaceBeautyFilterSwitch)},
      {pendants::kDownloadInfoChanged, Handler(this, &Self::OnEventResourceDownloadInfoUpdate)},
      {pendants::kModelDownloadFailed, Handler(this, &Self::OnEventModelDownloadFailed)},
      {pendants::kResourceDownloadFailed, Handler(this, &Self::OnEventResourceDownloadFailed)},
      {pendants::kListUpdated, Handler(this, &Self::OnEventPendantListUpdate)},
      {models::upgrade_guide::kGuideClosed, Handler(this, &Self::OnEventUpgradeGuideCloseClick)},
      {models::app_theme::kThemeChanged, Handler(this, &Self::OnEventAppThemeChanged)},
      {models::authorization::kAuthStateChangedForViews, [this](const Variant*) { UpdateUIDataJoinMeeting(); }},
  });
}

void AiSettingsViewModel::ReadViewParams(const Variant& info) {
  VELMO_LOG(Trace) << "info = " << web::WithoutSecrets(info).ToString();
  // Only 1 marks the pendant page, while any value but 0 asks for operation reports: a 2 means no
  // for the first and yes for the second.
  is_beauty_pendant_page_ = info.GetInt32("beauty_pendant") == 1;
  need_report_operation_ = info.GetInt32("operation_report") != 0;
  VELMO_LOG(Trace) << "need to report operation ?" << need_report_operation_;
}

void AiSettingsViewModel::ConfigInitalViewModel() {
  ConfigInitalCamera();
  // The item may have been selected before this page subscribed, so the selection is fetched once
  // here. Other items are ignored, so opening the page does not count as leaving a video item.
  const int selected = ReadModelAnswer<int>(models::settings_window::kGetSelectedItem);
  if (IsOneOf(selected, kVideoSettingItems)) {
    const Variant item = VariantMap{{"item_index", selected}};
    OnSelectSettingItem(&item);
  }

  const bool lite = VideoBeautyUtil::IsLiteFacebeuatyEngine();
  SetPropValue(kPropLiteEngine, lite);
  if (lite) {
    SetPropValue(kPropLiteTexts, VariantMap{{"beauty_reset_title", GetLocalizedString(kResetTitle)}});
    CallModel(engine::kLitePageOpened);
  }
  if (ReadModelMap(pendants::kGetWaitPayState).GetBoolean("wait_pay_vip_pendant_in_preview")) ResetPendantSelect();
  SetPropValue(kPropImmersive, kImmersiveMode.GetThroughFunction3());
  SetPropValue(kPropInitialTab, kLastTab.GetThroughFunction3());
  // Pairs with kReleaseCamera in OnViewDetached().
  CallModel(models::media_devices::kTakeCamera, "velmo::AiSettingsViewModel::ConfigInitalViewModel");
  analytics::LogEventWithProperty("e#setting_pmd#all#exposure", "state_meet", "1");
  analytics::LogEvent("e#beauty_setting#all#exposure");

  UpdateItemArray();
  CallModel(models::red_dots::kAiSettingsPageOpened);
  SetPropValue(kPropInitialSelection, VariantMap{{"beauty_default_click_type", beauty_default_click_type_},
                                                 {"filter_default_click_type", kFilterType.GetThroughFunction3()}});
  SetPropValue(kPropButtonTexts,
               VariantMap{{"compare_btn_text", GetLocalizedString(kCompareButton)},
                          {"restore_to_default_btn_text", GetLocalizedString(kRestoreDefaultButton)}});
  // Before kTakeCamera, the client may not know whether this is a front camera.
  UpdateUIMirrorButtonInfo();
}

void AiSettingsViewModel::OnViewDetached() {
  // std::exchange() reads and clears each flag, so a report goes out at most once for an
  // attachment. In the next line it stands first in the condition, so the flag is cleared on the
  // lite panel too.
  if (std::exchange(operation_reported_, false)) CallModel(models::meeting_settings::kOperationReported);
  if (std::exchange(entered_beauty_filter_setting_page_, false) && !IsLitePanel()) ReportExitBeautySetting(nullptr);
  page_events_.Drop();
  // Only derived pages subscribe to this model. They rely on this class to unsubscribe them.
  if (framework::Model* switches = framework::module::GetAppModuleModel(models::kUiControlConfig)) {
    switches->Unsubscribe(framework::SubscriberKey(this));
    RecordClearSubscribe(switches, framework::SubscriberKey(this));
  }
  // These must not affect the next view.
  PickPropValue(kPropCameraGuide);
  awaits_camera_access_ = false;
  has_left_video_item_ = false;
  is_view_visible_ = true;
  DisablePreviewIfNeeded();
  CallModel(models::media_devices::kReleaseCamera, "velmo::AiSettingsViewModel::OnViewDetached");
  // Runs after this page has released the camera: the base class drops the camera subscriptions
  // and then asks again whether the preview can close.
  VideoSettingsViewModelBase::OnViewDetached();
  VELMO_LOG(Trace) << "OnViewDetached";
}

// Looks the action up in a table and passes the arguments on unchecked, so each handler must deal
// with null itself. An action without a row runs no handler, so a new action needs a row here.
void AiSettingsViewModel::HandleAction(int action, const Variant* arguments) {
  using Self = AiSettingsViewModel;
  static constexpr struct {
    Action action;
    void (Self::*handler)(const Variant*);
  } kHandlers[] = {
      {kActionPreviewCamera, &Self::HandlePreviewCamera},
      {kActionSetLiteLevel, &Self::HandleSetFaceBeautyLevel},
      {kActionPreviewFaceBeauty, &Self::HandlePreviewFaceBeauty},
      {kActionMenuItemClicked, &Self::HandleMenuItemClicked},
      {kActionOpenBackgroundBlur, &Self::HandlePreviewBackgroundBlur},
      {kActionSetFilterType, &Self::HandleSetFilterType},
      {kActionSetFilterLevel, &Self::HandleSetFilterLevel},
      {kActionSetBeautyType, &Self::HandleSetBeautyItemType},
      {kActionSetBeautyLevel, &Self::HandleSetBeautyItemLevel},
      {kActionSetPendantType, &Self::HandleSetPendantType},
      {kActionPendantTipsShown, &Self::HandlePendantExchangeTipsShow},
      {kActionSwitchEffects, &Self::HandleBeautyFilterSwitch},
      {kActionSwitchEffectsOnJoinPage, &Self::HandleBeautyFilterSwitchJoinMeeting},
      {kActionReset, &Self::HandleBeautyReset},
      {kActionEnterEffectsPage, &Self::HandleEnterBeautyFilterSettingPage},
      {kActionReportBeautyLevel, &Self::HandleReportBeautyLevelDidChanged},
      {kActionReportFilterLevel, &Self::HandleReportFilterLevelDidChanged},
      {kActionReportJoinPageEntry, &Self::HandleReportJoinMeetingFaceBeauty},
      {kActionReportQuickMeetingEntry, &Self::HandleReportQuickMeetingFaceBeauty},
      {kActionCompare, &Self::HandleBeautyPause},
      {kActionSetImmersive, &Self::HandleBeautyImmersive},
      {kActionReportPendantTabClick, &Self::HandleReportPendantTabClick},
      {kActionChangeTab, &Self::HandleChangeBeautyTabType},
      {kActionSetViewVisible, &Self::HandleSetViewVisible},
      {kActionShowPayGuide, &Self::HandleShowPayAlert},
      {kActionLoadMorePendants, &Self::HandleRequestPendantNextPage},
  };
  analytics::LogActionEvent(arguments);
  if (IsOneOf(action, kJoinPageActions)) is_join_page_ = true;
  for (const auto& row : kHandlers) {
    if (row.action == action) return (this->*row.handler)(arguments);
  }
}

// ---- Navigation ----

void AiSettingsViewModel::OnSelectSettingItem(const Variant* item) {
  if (!item) return;
  if (IsOneOf(item->GetInt32("item_index"), kVideoSettingItems)) return HandlePreviewCamera(nullptr);
  // A page in the settings window releases the camera when the user selects another item. Otherwise, the page refuses
  // its own request.
  has_left_video_item_ = !is_beauty_pendant_page_ && !is_join_page_;
  // The flag must be set by now. This call asks the views whether the camera may close, and this
  // page is one of them: with the flag true it stays silent, with false it refuses and the preview
  // stays on.
  DisablePreviewIfNeeded();
}

// Once the user has left the video item, the request is not touched here, so can_close keeps what
// the sender or other views put there.
void AiSettingsViewModel::OnEventRequestCloseCamera(Variant* request) {
  if (!has_left_video_item_) VideoSettingsViewModelBase::OnEventRequestCloseCamera(request);
}

void AiSettingsViewModel::OnEventRequestCloseCameraPreview(Variant* request) {
  if (!has_left_video_item_) VideoSettingsViewModelBase::OnEventRequestCloseCameraPreview(request);
}

void AiSettingsViewModel::HandleMenuItemClicked(const Variant* item) {
  if (!item) return;
  const int type = item->GetInt32("type");
  if (type != kMenuCamera && type != kMenuFaceBeauty && type != kMenuBackground) return;
  HandlePreviewCamera(nullptr);
  if (type == kMenuFaceBeauty) HandlePreviewFaceBeauty(item);
  if (type == kMenuBackground) HandleCameraAccessibleForBlur();
}

void AiSettingsViewModel::HandleChangeBeautyTabType(const Variant* tab) {
  if (!tab) return;
  const int index = tab->AsInt32();
  if (index == kTabPendant) {
    LogPendantTabExposureEvent();
    // The tab is reported as shown even if pendants are unsupported, but it is not stored as the
    // tab to open next time.
    if (!ReadModelAnswer<bool>(engine::kIsPendantSupported, false, VariantMap{})) return;
  } else if (index == kTabDecoration) {
    LogVideoDecorationTabExposureEvent();
  }
  // ConfigInitalViewModel() reads this when the page opens again and starts on the same tab.
  kLastTab.SetThroughFunction4(index);
  CallModel(models::video_decoration::kBeautyTabChanged);
}

void AiSettingsViewModel::HandleSetViewVisible(const Variant* arguments) {
  if (arguments) is_view_visible_ = arguments->GetBoolean("is_visible");
}

void AiSettingsViewModel::HandleEnterBeautyFilterSettingPage(const Variant*) {
  entered_beauty_filter_setting_page_ = true;
}

void AiSettingsViewModel::HandleBeautyImmersive(const Variant* arguments) {
  if (!arguments) return;
  const bool immersive = arguments->GetBoolean("immersive");
  VELMO_LOG(Trace) << "in_immersive:" << immersive;
  // On a tab without support, the request is dropped as a whole: neither the stored setting nor
  // the view changes, whether it turns the mode on or off.
  if (!SupportsImmersiveMode(arguments->GetInt32("type"))) return;
  kImmersiveMode.SetThroughFunction4(immersive);
  SetPropValue(kPropImmersive, immersive);
}

}  // namespace velmo

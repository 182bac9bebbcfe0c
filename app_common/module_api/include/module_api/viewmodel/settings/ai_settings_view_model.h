#pragma once

#include <cstdint>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/media/beauty/video_beauty_util.h"
#include "module_api/viewmodel/settings/ai_settings_view_ids.h"
#include "module_api/viewmodel/settings/video_settings_view_model_base.h"
#include "velmosdk/client_types.h"

namespace velmo {

// Base class of the AI video settings page, on which the user tries out face retouching ("beauty"), color filters and
// face stickers ("pendants") on a live camera preview. It serves the settings window, the in-meeting panel and the join
// pages. A derived class needs no overrides; the view's actions and properties are listed in ai_settings_view_ids.h.
//
// The client's beauty engine applies the effects and stores their levels. It comes in two kinds: the full engine has
// filters and separate beauty items, such as eye size, while the lite engine has only a single beauty level.
//
// The view may pass {view_params: {operation_report: 1}} to report changes to beauty and filters as timeline events
// (see analytics.h).
//
// Main thread only.
class VELMO_EXPORT AiSettingsViewModel : public VideoSettingsViewModelBase {
 public:
  ~AiSettingsViewModel() override;

  void HandleAction(int action, const Variant* arguments) override;

  // These refuse the request, like the base class, unless the user has left the video settings.
  void OnEventRequestCloseCamera(Variant* request) override;
  void OnEventRequestCloseCameraPreview(Variant* request) override;

  // Opens the background blur page, or shows a toast if that is not allowed now.
  void HandleCameraAccessibleForBlur();

  // Opens the face beauty page.
  void HandleCameraAccessibleForFaceBeauty();

  // Prompts the user to allow the camera in the system's privacy settings. `action` is the ai_settings::Action that the
  // view should retry afterwards.
  void HandleCameraInaccessible(int action);

  // Restarts the preview if a camera was added while none is shown, or if the shown one was removed. The preview stays
  // off if the user has left the video settings and nothing else needs it. `change` is {add: bool, device_id}.
  void OnEventCameraAdd(const Variant* change);

  void OnEventCameraDefaultDeviceChanged(const Variant* camera);

 protected:
  AiSettingsViewModel();

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;

  // Closes the pendant pay guide if the login failed. An override must call this.
  void NotifyAuthFailed(int code) override;

  // Turns the default camera's preview on and sets kPropCameraId to the camera that the view should show.
  void HandlePreviewCamera(const Variant* unused);

 private:
  // ---- Lifecycle and navigation: ai_settings_view_model.cpp ----

  void SubscribeEvents();
  void ReadViewParams(const Variant& info);
  void ConfigInitalViewModel();
  void OnSelectSettingItem(const Variant* item) override;
  void HandleMenuItemClicked(const Variant* item);
  void HandleChangeBeautyTabType(const Variant* tab);
  void HandleSetViewVisible(const Variant* arguments);
  void HandleEnterBeautyFilterSettingPage(const Variant* unused);
  void HandleBeautyImmersive(const Variant* arguments);

  // ---- Camera preview and prompts: ai_settings_camera.cpp ----

  void ConfigInitalCamera();
  void StartPreview();

  // Starts the preview again. If the user has left the video settings and nothing else needs the preview, updates
  // kPropCameraId instead.
  void RestartPreviewIfWanted();

  void UpdatePreviewCamera();
  void ShowPreviewCamera(const Variant& cameras);

  // Sets kPropCameraId and updates the mirror button, which depends on the camera.
  void PublishCamera(Variant device_id);

  void OnEventVideoSourceChanged(const Variant* unused);
  void OnEventCameraPreviewUpdate(const Variant* unused);
  void OnEventPerspectiveChanged(const Variant* perspective);
  bool IsPropRenderMirrorOn();
  void UpdateRenderMirrorProp(bool mirror_on, MediaPerspective::SwitchTabType perspective);
  void UpdateUIMirrorButtonInfo();
  void HandlePreviewFaceBeauty(const Variant* unused);
  void HandlePreviewBackgroundBlur(const Variant* unused);
  void ShowAlertForUnsupported(const std::string& title, const std::string& reason, int function,
                               bool open_help_with_params);

  // ---- Beauty items and filters: ai_settings_beauty.cpp ----

  void HandleSetBeautyItemType(const Variant* arguments);
  void ClearBeautyItems();
  void HandleSetBeautyItemLevel(const Variant* arguments);
  void HandleSetFilterType(const Variant* arguments);
  void HandleSetFilterLevel(const Variant* arguments);
  void HandleSetFaceBeautyLevel(const Variant* level);
  void HandleBeautyPause(const Variant* arguments);

  // Returns the engine's number for an item. Everything outside the engine uses BeautyItemType.
  int GetModelBeautyType(AISettings::BeautyItemType type);

  // These two read the engine's record of an item: {is_set, level, desc}.
  void GetBeautyLevel(AISettings::BeautyItemType type, Variant& result);
  Variant GetBeautyItem(AISettings::BeautyItemType type);

  // Returns 0 if the item has never been set.
  double GetBeautyLevelDouble(AISettings::BeautyItemType type);

  double GetFilterLevel(int type) const;
  void CheckBeautyValueIsDefault();

  // ---- The master switch, snapshots and reset: ai_settings_switch.cpp ----

  void HandleBeautyFilterSwitch(const Variant* on);
  void HandleBeautyFilterSwitchJoinMeeting(const Variant* on);
  void TurnEffectsOff();

  // If the engine's state has changed, updates the master switch and passes `sync_params`, which may be null, to the
  // engine.
  void UpdateBeautyFilterSwitch(const Variant* sync_params = nullptr);

  void PublishSwitch(bool on);

  // Follows a change that was made on another page or by another module.
  void OnEventSyncFaceBeautyFilterSwitch(const Variant* payload);

  // Saves the effects that the master switch is about to turn off. All pages share the snapshot, which outlives them.
  void CreateBeautyFilterSnapshot();

  // Restores beauty and filter, but not the pendant, from the snapshot and clears it. If there is none or it is known
  // to be another user's, applies all defaults. Fills in the resulting properties.
  void ApplyBeautyFilterSnapshot(Variant& beauty_info, Variant& filter_info, Variant& pendant_info);

  void ClearBeautyFilterSnapshot();
  void ApplyBeautyDefaultSetting(Variant& beauty_info);
  void ApplyFilterDefaultSetting(Variant& filter_info);
  void ApplyFaceBeautyDefaultSetting(Variant& lite_info);
  void HandleBeautyReset(const Variant* unused);
  void HandleBeautyResetWithoutAlert(const Variant* unused);
  void ResetBeauty();

  // ---- The panel's lists and properties: ai_settings_panel.cpp ----

  // Returns the engine kind that was last published to the view.
  bool IsLitePanel() const;

  // Refreshes everything that the panel shows.
  void UpdateItemArray();

  // Refreshes the full engine's panel from the engine and the settings. Applies the defaults on first use.
  void UpdateBeautyFilterProp();

  // These two send the stored levels to the engine again and return whether any effect is on.
  bool RestoreBeautyItems();
  bool RestoreFilter(Variant& filter_info);

  // These return the stored choice and its level, as kPropBeauty and kPropFilter.
  Variant ReadBeautyInfo();
  Variant ReadFilterInfo();

  void UpdateFaceBeautyProp();
  void UpdateUIDataJoinMeeting();

  // Marks the items that are in use and publishes the three lists.
  void UpdateBeautyFilterItems(bool force_reload);

  // Returns the three lists as they are published in kPropPanel.
  Variant MakeLists();

  void DealUsedBeautyList(Variant& list);
  void DealUsedFilterList(Variant& list);
  void OnEventAppThemeChanged(const Variant* unused);

  // ---- Pendants and their pay guide: ai_settings_pendants.cpp ----

  // Adds {pendant_list, pendant_list_load_more_enable} to `lists`.
  void AddPendantRecource(Variant& lists, std::string resource_dir);

  void DealUsedPendantList(Variant& list);
  void ApplyPendantDefaultSetting(Variant& pendant_info);

  // Publishes the download state of all pendants, or only of those of `type`.
  void UpdatePendantDownloadInfo(bool all, int type);

  void HandleSetPendantType(const Variant* arguments);
  void ResetPendantSelect();

  // The library does not call this at present.
  void ResetVideoDecorationSelect();

  void HandleRequestPendantNextPage(const Variant* arguments);
  void OnEventPendantListUpdate(const Variant* unused);
  void OnEventResourceDownloadInfoUpdate(const Variant* type);
  void OnEventModelDownloadFailed(const Variant* unused);
  void OnEventResourceDownloadFailed(const Variant* unused);
  void HandleShowPayAlert(const Variant* arguments);
  void ShowPendantPayGuideAlert(PendantPayGuideAlertFromType from);
  void SetPendantPayGuideAlertButtons(const Variant* guide, framework::UIViewModel::AlertBuilder& alert);
  void OnPayGuideButton(int button);
  void OnEventUpgradeGuideCloseClick(const Variant* payload);

  // ---- Analytics: ai_settings_reports.cpp ----

  void HandleReportBeautyLevelDidChanged(const Variant* arguments);
  void HandleReportFilterLevelDidChanged(const Variant* arguments);
  void HandleReportJoinMeetingFaceBeauty(const Variant* arguments);
  void HandleReportQuickMeetingFaceBeauty(const Variant* arguments);
  void HandlePendantExchangeTipsShow(const Variant* unused);
  void HandleReportPendantTabClick(const Variant* unused);
  void LogPendantTabExposureEvent();
  void LogVideoDecorationTabExposureEvent();
  void ReportSelectBeautyEvent(const Variant* arguments);
  void ReportBeautyFilterEvent(const std::string& event, const Variant* arguments);
  void ReportPendantClick(const Variant& arguments);
  void ReportSetPendantTypeEvent(const Variant* arguments);
  void ReportExitBeautySetting(const Variant* unused);

  // Reports the event that the server put into `info`, if any: {event: {name, params}}.
  void LogPendantDesktopEvent(const Variant* info);

  // The library does not call this at present.
  void SettingStateReport(std::string event, bool on);

  void OperationReportToTimeline(const std::string& event);

  bool need_report_operation_ = false;
  bool operation_reported_ = false;  // If set, the meeting settings model is notified when the view detaches.
  Variant filter_level_map_;         // Maps each filter type, as decimal text, to its level.
  bool beauty_filter_switch_on_ = false;
  bool entered_beauty_filter_setting_page_ = false;
  bool is_view_visible_ = true;
  bool is_beauty_pendant_page_ = false;
  PendantPayGuideAlertFromType beauty_pendant_page_from_type_{};
  bool is_close_setting_view_ = false;  // Whether closing the upgrade guide also closes the settings window.
  int64_t pay_guide_alert_id_ = 0;      // 0 while no pay guide is shown.
  int beauty_default_click_type_ = 0;   // The first beauty item in use, or 0.
  MediaPerspective::SwitchTabType perspective_type_{};
  bool has_left_video_item_ = false;   // True from leaving the video settings until a preview is requested.
  bool is_join_page_ = false;          // Set by the first action that only join pages have.
  bool awaits_camera_access_ = false;  // True from a click on face beauty until the first answer or the detach.
  velmo_common::utils::ModelEvents page_events_{this};
};

}  // namespace velmo

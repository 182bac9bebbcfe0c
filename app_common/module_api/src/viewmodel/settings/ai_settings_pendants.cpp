/*
 * Lists the pendants, follows their downloads, passes a choice to the pendant model and offers the
 * pay page. Choices by the user and resets both go through HandleSetPendantType(), which informs
 * the model first, then publishes the selection and rebuilds the lists. The pay guide is a single
 * alert tracked by pay_guide_alert_id_, where 0 means that none is open. Its outcome either opens
 * the pay page or takes the pendant off again.
 */
#include <cstdint>
#include <memory>
#include <string>
#include <utility>

#include "framework/models/pay_page.h"
#include "framework/models/pendants.h"
#include "framework/models/upgrade_guide.h"
#include "framework/models/video_decoration.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/web/open_web_page.h"
#include "module_api/viewmodel/settings/ai_settings_view_model.h"
#include "util/url.h"
#include "utils/web/log_values.h"
#include "utils/web/pay_window.h"
#include "velmosdk/types.h"
#include "viewmodel/settings/ai_settings_common.h"

namespace velmo {
namespace {

namespace pendants = models::pendants;
using namespace ai_settings;
using namespace velmo_common::utils;

constexpr int kModelDownloadFailedText = 0x4CB89BD8_id;
constexpr int kResourceDownloadFailedText = 0x46BBF7C8_id;

constexpr PendantPayGuideAlertFromType kFromViewAction{0};
constexpr uint32_t kPayButton = 1;

// Identifies the pendant guide to the upgrade guide model.
constexpr int kPendantGuide = 1;

void OpenPayPage(std::shared_ptr<const framework::Context> context) {
  Variant page(VariantType::kMap);
  // If the call fails or the answer has no URL, the function returns without opening anything.
  if (!CallModel(models::pay_page::kGetPayPage, Variant::Null(), &page)) return;
  std::string url = page.GetString("url");
  if (url.empty()) return;
  const std::string mid = VideoBeautyUtil::GetMid();
  if (!mid.empty()) url += util::url::AppendQueryParams(url, "mid", mid);
  page.Set("url", url);
  web::AddPayWindowParams(page);
  NavigateParams options;
  options.instance_id = web::kPayInstanceId;
  OpenWebPage(url, std::move(context), /*inside=*/true, &page, std::move(options));
}

}  // namespace

// ---- The list ----

void AiSettingsViewModel::AddPendantRecource(Variant& lists, std::string resource_dir) {
  const Variant page = ReadModelMap(pendants::kGetResourcePage);
  lists.Set("pendant_list_load_more_enable", page.GetBoolean("load_more_enable"));
  VideoBeautyUtil::ParserPendantRecource(lists.Set("pendant_list", VariantArray{}), page, std::move(resource_dir));
}

void AiSettingsViewModel::DealUsedPendantList(Variant& list) {
  const int current = GetCurrentPendantType();
  // Matches by type alone, without the level threshold that beauty and filter tiles have. With no
  // pendant in use the current type is 0, so a tile of type 0 is the one marked.
  for (Variant& tile : list.AsArray()) tile.Set("in_use", tile.GetInt32("type") == current);
}

// `type` is ignored if `all` is true. Otherwise the published array holds only entries of that
// type, and it is empty if the resource page does not list the pendant. Each entry carries its
// type, since its position says nothing about the tile it belongs to.
void AiSettingsViewModel::UpdatePendantDownloadInfo(bool all, int type) {
  const Variant page = ReadModelMap(pendants::kGetResourcePage);
  Variant downloads(VariantType::kArray);
  for (const Variant& pendant : page["list"].AsArray()) {
    const int pendant_type = pendant.GetInt32("type");
    if (!all && pendant_type != type) continue;
    const Variant state = ReadModelMap(pendants::kGetDownloadState, pendant);
    Variant& download = downloads.Add(VariantMap{{"type", pendant_type}});
    for (const char* key : {"download_needed", "downloading", "download_progress"}) download.Set(key, state[key]);
  }
  SetPropValue(kPropPendantDownloads, std::move(downloads));
}

void AiSettingsViewModel::HandleRequestPendantNextPage(const Variant* arguments) {
  CallModel(pendants::kRequestNextPage, arguments ? *arguments : Variant::Null());
}

void AiSettingsViewModel::OnEventPendantListUpdate(const Variant*) { UpdateBeautyFilterItems(/*force_reload=*/false); }

void AiSettingsViewModel::OnEventResourceDownloadInfoUpdate(const Variant* type) {
  // Without a payload there is no type to refresh, so the published states stay as they are.
  if (type) UpdatePendantDownloadInfo(/*all=*/false, type->AsInt32());
}

void AiSettingsViewModel::OnEventModelDownloadFailed(const Variant*) {
  velmo_common::utils::ShowToast(this, GetLocalizedString(kModelDownloadFailedText));
}

void AiSettingsViewModel::OnEventResourceDownloadFailed(const Variant*) {
  // Shown only while the view is visible, unlike the message for a failed model download.
  if (is_view_visible_) velmo_common::utils::ShowToast(this, GetLocalizedString(kResourceDownloadFailedText));
}

// ---- Choosing ----

void AiSettingsViewModel::HandleSetPendantType(const Variant* arguments) {
  if (!arguments || !arguments->IsMap()) {
    VELMO_LOG(Error) << "params is invalid";
    return;
  }
  const int type = arguments->GetInt32("pendant_current_type");
  // This call and UpdateBeautyFilterSwitch() both get "need_update_beauty_items" as false, since
  // the lists are rebuilt explicitly below.
  CallModel(pendants::kSelectPendant, VariantMap{{"biz_type", arguments->GetInt32("pendant_current_biz_type")},
                                                 {"type", type},
                                                 {"pendant_enable", arguments->GetBoolean("pendant_enable", true)},
                                                 {"need_update_beauty_items", false}});
  SetPropValue(kPropPendant, VariantMap{{"pendant_current_type", type}});
  const Variant sync_params = VariantMap{{"need_update_beauty_items", false}};
  UpdateBeautyFilterSwitch(&sync_params);
  // Has to follow the model call: DealUsedPendantList() asks the model for the current pendant and
  // would otherwise mark the previous tile.
  UpdateBeautyFilterItems(/*force_reload=*/false);
  // Everything below is reporting. ResetPendantSelect() does not set this key, so a reset changes
  // the pendant without being counted as a click.
  if (!arguments->GetBoolean("is_user_action")) return;

  ReportPendantClick(*arguments);
  if (arguments->GetBoolean("show_tips")) HandlePendantExchangeTipsShow(nullptr);
  // OperationReportToTimeline() sets the same flag; here it is set whether or not
  // need_report_operation_ is on.
  operation_reported_ = true;
  ReportSetPendantTypeEvent(arguments);
}

void AiSettingsViewModel::ResetPendantSelect() {
  const Variant no_pendant =
      VariantMap{{"pendant_current_biz_type", 0}, {"pendant_current_type", kPendantNone}, {"pendant_enable", true}};
  HandleSetPendantType(&no_pendant);
}

void AiSettingsViewModel::ApplyPendantDefaultSetting(Variant& pendant_info) {
  CallModel(pendants::kApplyDefaultPendant, Variant::Null(), &pendant_info);
}

void AiSettingsViewModel::ResetVideoDecorationSelect() {
  CallModel(models::video_decoration::kSelectDecoration, VariantMap{{"type", 0}});
}

// ---- The pay guide ----

void AiSettingsViewModel::HandleShowPayAlert(const Variant* arguments) {
  // Kept for OnEventUpgradeGuideCloseClick(), which arrives later without these arguments. Null
  // arguments store false, so an earlier request does not linger.
  is_close_setting_view_ = arguments && arguments->GetBoolean("close_setting_view");
  ShowPendantPayGuideAlert(kFromViewAction);
}

void AiSettingsViewModel::ShowPendantPayGuideAlert(PendantPayGuideAlertFromType from) {
  // Returns before the source is stored, so a second request cannot change the recorded origin of
  // the guide that is already open.
  if (pay_guide_alert_id_ > 0) return;
  beauty_pendant_page_from_type_ = from;
  // The same model call gets true here and false once the user has chosen to pay.
  const Variant guide = ReadModelMap(pendants::kPayGuide, true);
  // Only the log gets the copy filtered by WithoutSecrets(); the alert is built from the guide
  // itself.
  VELMO_LOG(Trace) << "guide_info = " << web::WithoutSecrets(guide).ToString();

  AlertBuilder alert(this);
  alert.SetTitle(guide["title"].GetString("text"));
  alert.SetContent(guide["content"].GetString("text")).SetContentColor(guide["content"].GetString("color"));
  SetPendantPayGuideAlertButtons(&guide, alert);
  pay_guide_alert_id_ = alert.Create();
  ShowAlert(pay_guide_alert_id_);
  LogPendantDesktopEvent(&guide);
}

void AiSettingsViewModel::SetPendantPayGuideAlertButtons(const Variant* guide, AlertBuilder& alert) {
  std::string positive, negative;
  for (const Variant& button : guide->Get("button_list").AsArray()) {
    // Every type other than kPayButton lands on the negative side, and a later button overwrites
    // an earlier one on the same side. With types 1, 2 and 3, the negative text is that of type 3.
    // A button with an empty text counts as missing.
    std::string& text = button.GetUint32("type") == kPayButton ? positive : negative;
    text = button.GetString("text");
  }
  if (!positive.empty()) alert.SetPositiveText(positive);
  if (!negative.empty()) alert.SetNegativeText(negative);
  // Without any button the user could not leave the alert.
  if (positive.empty() && negative.empty()) alert.SetShowCloseBtn(true);
  // The callback captures `this` and runs at some later time, hence the WhileAlive() wrapper.
  alert.SetInteractiveFunc(WhileAlive(this, [this](int64_t, int button, Variant*) { OnPayGuideButton(button); }));
}

void AiSettingsViewModel::OnPayGuideButton(int button) {
  // Cleared first, because the alert is finished and a guide requested from any call below has to
  // be able to open.
  pay_guide_alert_id_ = 0;
  Variant popup_result;
  if (button == kPositive) {
    OpenPayPage(context());
    CallModel(pendants::kPayGuide, false);
  } else {
    // Any button value other than kPositive counts as declining: the popup result is fetched for
    // the report, and the pendant is taken off.
    popup_result = ReadModelMap(models::upgrade_guide::kGetPopupResult, kPendantGuide);
    ResetPendantSelect();
  }
  VELMO_LOG(Trace) << " popup_result = " << web::WithoutSecrets(popup_result).ToString();
  // On the paying path `popup_result` was never filled, so it has no "event" to report.
  LogPendantDesktopEvent(&popup_result);
}

// The base class closes all alerts after a failed login without running their callbacks. The guide's id would then
// stay set and block every later guide.
void AiSettingsViewModel::NotifyAuthFailed(int code) {
  // std::exchange() zeroes the member before DisposeAlert() runs, so the id is already clear while
  // the alert is being closed. A successful login leaves the alert open.
  if (code != velmosdk::kSDKResultSuccess && pay_guide_alert_id_ > 0)
    DisposeAlert(std::exchange(pay_guide_alert_id_, 0));
}

void AiSettingsViewModel::OnEventUpgradeGuideCloseClick(const Variant* payload) {
  if (!payload || !payload->IsInteger()) return;
  VELMO_LOG(Trace) << " params = " << payload->AsInteger();
  VELMO_LOG(Trace) << "is_beauty_pendant_page_ = " << is_beauty_pendant_page_
                   << " beauty_pendant_page_from_type_ = " << beauty_pendant_page_from_type_;
  VELMO_LOG(Trace) << "is_close_setting_view_ = " << is_close_setting_view_;
  // The event covers other guides as well, so an id other than the pendant guide's is only logged.
  if (payload->AsInt32() != kPendantGuide) return;
  if (is_close_setting_view_) {
    framework::module::Navigator::Of(context(), framework::PageStack::kWindow).PopOther(pages::kSettings);
  }
  // The pendant is kept if the guide came from the view's own request. It is taken off only on the
  // pendant page and only for another origin.
  if (is_beauty_pendant_page_ && beauty_pendant_page_from_type_ != kFromViewAction) ResetPendantSelect();
}

}  // namespace velmo

#include "module_api/utils/account/risk_verification.h"

#include <utility>

#include "framework/models/authorization.h"
#include "framework/models/window_position.h"
#include "module_api/utils/account/account.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/web/open_web_page.h"
#include "util/crypto.h"
#include "utils/account/account_page.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::account {
namespace {

using velmo::NavigateParams;

enum VerifyModel { kRiskCode = 0, kCorpRealName = 1, kLoginDevice = 2, kSafety = 3 };

constexpr int kCodeMayBeMissing = 2;  // A "sub_verify_mode" value.
constexpr char kScene[] = "account_crop_real_name_verify_scene_id";

std::string makeCorpRealNameVerifyURL(const Variant& request) {
  const std::string means = request.GetString("corp_real_name_means_list");
  return MakeAccountPageUrl("/v2/account-corp-real-name-verify",
                            {{"opera_type", request.GetString("verify_type")},
                             {"corp_real_name_code", request.GetString("verify_code")},
                             {"corp_real_name_means_list", util::crypto::Encode64(means)},
                             {"verify_mode", std::to_string(request.GetInt32("sub_verify_mode"))},
                             {"is_show_skip_button", request.GetBoolean("is_show_skip_button") ? "1" : "0"},
                             {"from_page", std::to_string(request.GetInt32("from_page"))},
                             {"wv_ui_style", "0"}});
}

// Returns the page URL for any kind except kRiskCode, or an empty string if the request has no valid path.
std::string MakePageUrl(const Variant& request) {
  const int kind = request.GetInt32("verify_model");
  if (kind == kCorpRealName) return makeCorpRealNameVerifyURL(request);
  const std::string code = request.GetString("verify_code");
  const std::string path = request.GetString("verify_url");
  if (path.empty()) {
    VELMO_LOG(Warning) << "[login-module] " << (kind == kSafety ? "SafetyVerify " : "") << "verify_url is empty";
    return "";
  }
  if (kind == kLoginDevice) return makeAccountLoginDeviceVerifyURL(code, request.GetInt32("login_mode"), path);
  return GenerateSafetyVerifyUrl(code, request.GetInt32("action_code"), path, request.GetInt32("business_id"));
}

void OpenRiskCodePage(const Variant& request, std::shared_ptr<const framework::Context> context) {
  const std::string url = makeAccountRiskVerifyURL(request.GetString("verify_code"), request.GetString("verify_type"),
                                                   request.GetUint64("verify_code_expire_time"));
  const Variant window =
      VariantMap{{"wnd_size_width", 280u},      {"wnd_size_height", 364u}, {"show_min_btn", false},
                 {"show_max_btn", false},       {"fix_size", true},        {"titbar_white", true},
                 {"hide_toolbar", true},        {"top_most", true},        {"medium_window_level", true},
                 {"hide_top_view_line", true},  {"hide_titlebar", true},   {"freeze_other", true},
                 {"web_page_scene_tag", kScene}};
  NavigateParams navigation;
  navigation.open_method = NavigateParams::kPushModalInstance;
  navigation.scheme = pages::kLoginRisk;
  navigation.navigation_scheme = pages::kGuide;
  navigation.instance_id = "account_verify_instance_id";
  velmo::OpenWebPage(url, std::move(context), /*inside=*/true, &window, std::move(navigation));
}

void OpenVerifyPage(const std::string& url, const Variant& request, std::shared_ptr<const framework::Context> context) {
  Variant window = VariantMap{{"wnd_size_type", 1},
                              {"show_min_btn", true},
                              {"show_max_btn", false},
                              {"fix_size", true},
                              {"titbar_white", true},
                              {"hide_toolbar", true},
                              {"hide_top_view_line", true},
                              {"hide_progress", true},
                              {"freeze_other", true},
                              {"windowless", false},
                              {"web_page_scene_tag", request.GetString("web_page_scene_tag", kScene)}};
  NavigateParams navigation;
  navigation.scheme = request.GetString("custom_scheme");
  navigation.instance_id = "account_crop_real_name_verify_instance_id";
  if (request.Has("target_scheme")) {
    navigation.open_method = NavigateParams::kPushModalInstance;
    navigation.navigation_scheme = request.GetString("target_scheme");
    window.Set("application_modal", request.GetBoolean("application_modal"));
  }
  Variant position(VariantType::kMap);
  if (CallModel(models::window_position::kGetPosition, Variant::Null(), &position)) {
    window.Set("wnd_frame_x", position.GetInt32("wnd_x"));
    window.Set("wnd_frame_y", position.GetInt32("wnd_y"));
  }
  velmo::OpenWebPage(url, std::move(context), /*inside=*/true, &window, std::move(navigation));
}

}  // namespace

void OnAccountRiskVerify(const Variant* request, std::shared_ptr<const framework::Context> context, bool unused) {
  if (!request) return;
  const int kind = request->GetInt32("verify_model");
  const bool has_code = !request->GetString("verify_code").empty();
  if (kind == kRiskCode && has_code) return OpenRiskCodePage(*request, std::move(context));
  if (kind != kCorpRealName && kind != kLoginDevice && kind != kSafety) return;
  if (!has_code && request->GetInt32("sub_verify_mode") != kCodeMayBeMissing) {
    VELMO_LOG(Trace) << "[login-module] verify mode is auth and verify code empty!";
    return;
  }
  const std::string url = MakePageUrl(*request);
  if (url.empty()) return;
  const int from_page = request->GetInt32("from_page");
  if (from_page == 1 || from_page == 2) CallModel(models::authorization::kVerifyPageOpened, true);
  OpenVerifyPage(url, *request, std::move(context));
}

std::string makeAccountRiskVerifyURL(const std::string& verify_code, const std::string& verify_type,
                                     uint64_t expire_time) {
  return MakeAccountPageUrl("/v2/account-risk-verify?opera_type=" + verify_type + "&attestation_code=" + verify_code +
                            "&verify_code_expire_time=" + std::to_string(expire_time));
}

std::string makeAccountLoginDeviceVerifyURL(const std::string& verify_code, int login_mode, const std::string& path) {
  return MakeAccountPageUrl(path, {{"verify_code", verify_code},
                                   {"login_mode", std::to_string(login_mode)},
                                   {"instance_id", std::to_string(velmosdk::utils::context::GetCurrentInstanceId())}});
}

std::string makeAppealURL(const std::string& appeal_code) {
  return MakeAccountPageUrl("/v2/unblock-login?appeal_code=" + appeal_code);
}

}  // namespace velmo_common::utils::account

/*
 * Moves the user between pages when the connection or the login ends. Losing the network yields a
 * local offline page, a logout event is offered to handlers chosen by its router_action, and a
 * login that has to start over leads back to the guide page. The methods that lead there ask
 * OnLoginFinishNotify() before opening it: true means that the receiver has taken over, and false
 * lets them work on the page stacks themselves.
 */
#include "framework/models/authorization.h"
#include "framework/navigator.h"
#include "module_api/utils/account/login.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/system/language.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "util/file.h"
#include "velmosdk/environment.h"

namespace velmo {
namespace {

namespace authorization = models::authorization;
using namespace velmo_common::utils;
using framework::PageStack;
using framework::module::Navigator;

constexpr int kCloseNavigation = 5;
constexpr char kToGuide[] = "router_to_show_guide";

constexpr int64_t kDeviceConflict = 0, kViolation = 7;  // Values of a logout's "router_action".

constexpr char kNameCharacters[] = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_";

// Returns the path of the local page that is shown while offline, in the user's language if available.
std::string FindOfflinePage() {
  const std::string folder = util::file::MakeChildDirPath(velmosdk::utils::environment::GetAppResDirectory(), "raw");
  const auto page_in = [&folder](const std::string& language) {
    return util::file::MakeFilePath(folder, "network_unavailable_" + language + ".html");
  };
  std::string language;
  GetVersionLanguage(language);
  const std::string page = page_in(language);
  // Reject path characters, so that the language cannot point outside the folder.
  const bool is_name = language.find_first_not_of(kNameCharacters) == std::string::npos;
  // For example, "zh-CN" passes the name check and its page is used if the file exists, while
  // "../x" contains a dot and a slash and gives network_unavailable_en.html. The English page is
  // not checked for existence.
  return is_name && util::file::IsFileExist(page) ? page : page_in("en");
}

}  // namespace

// ---- Connection ----

void AuthorizeViewModelBase::OnEventNetworkBreakup(const Variant* data) {
  // OnNetworkBreakup() receives only the page's path; the event's own data is not passed on.
  const Variant page = VariantMap{{"scheme_url", FindOfflinePage()}};
  OnNetworkBreakup(&page);
}

void AuthorizeViewModelBase::OnEventReconnectFailed(const Variant* data, bool& pass_on) { OnReconnectFailed(data); }

// ---- Logout ----

void AuthorizeViewModelBase::OnPriorityEventNotifyLogout(const Variant* data, bool& pass_on) {
  if (!data) return;
  bool taken = false;
  // pass_on is cleared only when a handler takes the logout. Another router_action leaves it
  // unchanged for the remaining subscribers.
  switch (data->GetInteger("router_action")) {
    case kViolation:
      // OnNotifyViolationLogout() runs only if the in-meeting handler returns false.
      taken = HandleInMeetingAuthViolation(data) || OnNotifyViolationLogout(data);
      break;
    case kDeviceConflict:
      taken = HandleDeviceConflictAlert(data);
      break;
  }
  if (taken) pass_on = false;
}

void AuthorizeViewModelBase::ClearWindowOnLogoutEvent() {
  view_model_.NavigateNavigation("navgitaion_profile_modify_pw", kCloseNavigation);
  Navigator::Of(view_model_.context(), PageStack::kGuide).PopOther(pages::kEmail);
  view_model_.NavigateNavigation("navigation_schedule", kCloseNavigation);
}

// ---- Returning to the guide page ----

void AuthorizeViewModelBase::HandleAccountSafeVerify(const Variant& verify_result) {
  // Pass a copy, so that a missing result arrives as a null Variant and not as a null pointer.
  CallModel(authorization::kSetVerifyResult, Variant(verify_result));
  // The result is stored before this check, so the model receives it even when a real-name login
  // is under way and the pages stay as they are.
  const auto login = AskModelMap(authorization::kGetRealNameLogin);
  if (login.GetBoolean("is_real_name_authorize_login")) return;
  // Fetched before OnLoginFinishNotify(), whose receiver may close the view; the steps after it
  // need only this local value.
  const auto context = view_model_.context();
  if (OnLoginFinishNotify(VariantMap{{"type", kToGuide}})) return;
  Navigator::Of(context, PageStack::kHome).PopOther(pages::kHome);
  Navigator::Of(context, PageStack::kGuide).Push(pages::kGuide, Variant());
}

// With need_quick_auth true, the key is not written, so a false already in params stays. With
// false, it overrides params. A type in params is replaced by kToGuide.
void AuthorizeViewModelBase::RouterToGuideView(const Variant* params, bool need_quick_auth) {
  const auto alive = view_model_.weak_from_this().lock();  // Closing the home page may release the view model.
  const auto context = view_model_.context();
  Navigator::Of(context, PageStack::kHome).PopOther(pages::kHome);
  Variant guide = params ? *params : Variant();
  if (!need_quick_auth) guide.Set("need_quick_auth", false);
  guide.Set("type", kToGuide);
  if (OnLoginFinishNotify(guide)) return;
  Navigator::Of(context, PageStack::kGuide).PushWithClosingOthers(pages::kGuide, guide);
  Navigator::Of(context, PageStack::kWindow).PopAll();
  Navigator::Of(context, PageStack::kWindow).Push(pages::kGuideDesktop, Variant());
}

// Unlike RouterToGuideView(), this withdraws the login itself, and it touches no page stack if
// OnLoginFinishNotify() takes over.
void AuthorizeViewModelBase::UnAuthorizeAndRouterToGuide() {
  const auto alive = view_model_.weak_from_this().lock();  // Logging out may close the view model's page.
  CallModel(authorization::kWithdrawAuthorization);
  if (OnLoginFinishNotify(VariantMap{{"type", kToGuide}})) return;
  const auto context = view_model_.context();
  Navigator::Of(context, PageStack::kWindow).PopOther(pages::kSwitchLogin);
  Navigator::Of(context, PageStack::kHome).PopOther(pages::kHome);
  Navigator::Of(context, PageStack::kGuide).PushWithClosingOthers(pages::kGuide, Variant());
  login::PopUtilGuide(context);
}

}  // namespace velmo

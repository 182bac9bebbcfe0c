/*
 * Turns a failed login result into an alert, a toast or a call to the delegate.
 * AlertShowAuthFailedErrCode reads the dialog that came with the result and picks a route by code:
 * server codes show that dialog through the view model or the tips model, an expired plan goes to
 * the delegate, and closed accounts get an alert that leads home. It returns true once a route is
 * taken; false leaves the failure to the caller. It also checks the delegate and the view model up
 * front, and the two show methods rely on that check.
 */
#include "module_api/viewmodel/auth/login_error_handle_manager.h"

#include "framework/models/authorization.h"
#include "framework/models/tips.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/foundation/one_of.h"
#include "utils/web/pay_window.h"
#include "velmosdk/types.h"
#include "viewmodel/auth/login_failure.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using framework::UIViewModel;

// The range of failure codes that only the server can explain.
constexpr int kFirstServerCode = -2000999, kLastServerCode = -2000000;

// Values of "sure_action_type" and "cancel_action_type" in the dialog. For other values a button
// press starts no action here.
enum ActionType { kGoHome = 1, kOpenPage = 2 };

// Accounts for which the server's button actions are ignored and the single button leads home.
constexpr int kClosedAccounts[] = {velmosdk::kSDKResultAccountDisabled, kResultAccountClosed, kResultAccountBlocked};

// The fields are title, content, positive button and negative button. An empty text means that the
// button is absent, so a single-button dialog loses its cancel button even if the server sent a
// "cancel_title".
AlertTexts TextsOf(const Variant& dialog) {
  return {dialog.GetString("title"), dialog.GetString("content"), dialog.GetString("sure_title"),
          dialog.GetBoolean("is_single_button") ? "" : dialog.GetString("cancel_title")};
}

// Adds the page that a button opens to the tips model's `alert`. The button's keys start with `role` in `dialog`, and
// with `prefix` in `alert`.
void AddPage(Variant& alert, const std::string& prefix, const Variant& dialog, const std::string& role) {
  // For example, role "cancel" with prefix "cancel_" reads "cancel_action_url" and writes
  // "cancel_url", while role "sure" with an empty prefix writes plain "url".
  const std::string url = dialog.GetString(role + "_action_url");
  if (dialog.GetInt32(role + "_action_type") != kOpenPage || url.empty()) return;
  alert.Set(prefix + "url", url);
  alert.Set(prefix + "instance_id", web::kDefaultInstanceId);
  alert.Set(prefix + "use_inner_webview", true);
}

}  // namespace

// The pointer is not owned. Set it to null before the delegate is destroyed, because alert
// handlers may use it long after the alert was raised.
void LoginErrorHandleManager::SetDelegate(ILoginErrorHandleManagerDelegate* delegate) { delegate_ = delegate; }

bool LoginErrorHandleManager::HasDelegate() const {
  if (!delegate_) VELMO_LOG(Error) << "[login error handle] manager, call failed! delegate nullptr!";
  return delegate_;
}

bool LoginErrorHandleManager::AlertShowAuthFailedErrCode(UIViewModel* view_model, int code, const Variant& auth_result,
                                                         bool notify_logic_view, bool use_tips_model) {
  if (!HasDelegate()) return false;
  if (!view_model) {
    VELMO_LOG(Error) << "[login error handle] manager, call failed! vm nullptr!";
    return false;
  }
  // Copy these, because the login module may change its result during kLoginErrorDialogTaken.
  const Variant dialog = auth_result["message_detail_dialog"];
  const std::string sub_token = auth_result.GetString("sub_token");
  // A missing "is_empty" counts as true, so a result without a dialog stops here, before
  // kLoginErrorDialogTaken is sent.
  if (dialog.GetBoolean("is_empty", true)) {
    VELMO_LOG(Warning) << "login error handle message is empty";
    return false;
  }
  // Sent before the code is examined, so it also goes out for codes that make this method return
  // false below.
  CallModel(models::authorization::kLoginErrorDialogTaken);
  const std::string title = dialog.GetString("title"), content = dialog.GetString("content");
  const std::string sure_title = dialog.GetString("sure_title"), cancel_title = dialog.GetString("cancel_title");
  VELMO_LOG(Trace) << "error_code : " << dialog.GetInt32("error_code") << " title : " << title
                   << " content : " << content << " cancel_title : " << cancel_title << " sure_title : " << sure_title;

  // Both bounds belong to the range: -2000999 and -2000000 match, -2001000 does not. The tips
  // model route closes the logic view itself, so it needs notify_logic_view as well as
  // use_tips_model.
  if (code >= kFirstServerCode && code <= kLastServerCode) {
    if (notify_logic_view && use_tips_model) {
      ShowGlobalLoginErrorAlertOrToast(*view_model, dialog);
    } else {
      ShowLoginErrorAlertOrToast(view_model, dialog, notify_logic_view, /*home_button_only=*/false);
    }
    return true;
  }
  if (code == velmosdk::kSDKResultPlanExpired) {
    delegate_->HandleFailedDialogAndGuideToPay(title, content, sure_title, cancel_title, code, sub_token);
    return true;
  }
  if (notify_logic_view || !IsOneOf(code, kClosedAccounts)) return false;
  ShowLoginErrorAlertOrToast(view_model, dialog, notify_logic_view, /*home_button_only=*/true);
  return true;
}

void LoginErrorHandleManager::ShowLoginErrorAlertOrToast(UIViewModel* view_model, const Variant& dialog,
                                                         bool notify_logic_view, bool home_button_only) {
  AlertTexts texts = TextsOf(dialog);
  if (dialog.GetBoolean("is_toast")) {
    ShowToast(view_model, texts.content);
    if (notify_logic_view) delegate_->HandleCloseLogicView("toast", kToastMs);
    return;
  }
  // If the positive text is empty too, MakeLoginAlert still adds a button, so the way home stays
  // reachable.
  if (home_button_only) texts.negative.clear();
  // The handler runs after this method has returned, so it holds a copy of the dialog and a shared
  // pointer that keeps the manager alive. The manager must therefore be owned by a shared_ptr. The
  // delegate is checked again on a press, because it may have been reset while the alert was open.
  const auto pressed = [manager = shared_from_this(), dialog, notify_logic_view, home_button_only](int button, auto) {
    if (!home_button_only) {
      manager->HandleFailedCommonChannelAction(button, dialog, notify_logic_view);
    } else if (manager->HasDelegate()) {
      manager->delegate_->HandleFailedRouterToHome();
    }
  };
  auto alert = MakeLoginAlert(view_model, texts, pressed);
  delegate_->ShowFailureAlert(alert.SetAutoClose(false).SetModal(false));
}

void LoginErrorHandleManager::HandleFailedCommonChannelAction(int button, const Variant& dialog,
                                                              bool notify_logic_view) {
  // In a single-button dialog each press counts as "sure", whatever the button id, because TextsOf
  // left the cancel button out. With two buttons, a negative press and "cancel_action_type" 2 open
  // "cancel_action_url".
  const bool is_sure = button == UIViewModel::kPositive || dialog.GetBoolean("is_single_button");
  const std::string role = is_sure ? "sure" : "cancel";
  const int action = dialog.GetInt32(role + "_action_type");
  // Going home is skipped when notify_logic_view is set. Opening a page below does not depend on
  // that flag.
  if (action == kGoHome && !notify_logic_view && HasDelegate()) delegate_->HandleFailedRouterToHome();
  if (action != kOpenPage) return;
  const std::string url = dialog.GetString(role + "_action_url");
  if (url.empty()) {
    VELMO_LOG(Warning) << "url is empty";
  } else if (HasDelegate()) {
    delegate_->HandleFailedOpenWebView(url, dialog.GetBoolean(role + "_url_need_param"));
  }
}

void LoginErrorHandleManager::ShowGlobalLoginErrorAlertOrToast(const UIViewModel& view_model, const Variant& dialog) {
  // Read the texts before the logic view is closed, because WithButton needs the view model for
  // the localized button text.
  const AlertTexts texts = WithButton(view_model, TextsOf(dialog));
  delegate_->HandleCloseLogicView("alert", /*time=*/0);  // May destroy the view model.
  if (dialog.GetBoolean("is_toast")) {
    CallModel(models::tips::kShowToast,
              VariantMap{{"content", texts.content}, {"icon", 0}, {"duration", static_cast<int>(kToastMs)}});
    return;
  }
  // The alert carries data only and no press handler, so it does not depend on the view model or
  // this manager. A button can open a page through the keys that AddPage sets, but kGoHome has no
  // counterpart here.
  Variant alert = VariantMap{{"priority", kLoginAlertPriority},
                             {"title", texts.title},
                             {"content", texts.content},
                             {"topmost", true},
                             {"modal", false}};
  if (!texts.positive.empty()) alert.Set("positive_text", texts.positive);
  if (!texts.negative.empty()) alert.Set("negative_text", texts.negative);
  AddPage(alert, "", dialog, "sure");
  // Without this check, a single-button alert could carry a page for a cancel button that it does
  // not show.
  if (!dialog.GetBoolean("is_single_button")) AddPage(alert, "cancel_", dialog, "cancel");
  CallModel(models::tips::kShowAlert, alert);
}

}  // namespace velmo

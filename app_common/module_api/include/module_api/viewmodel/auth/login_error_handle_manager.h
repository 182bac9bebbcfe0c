#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Carries out the actions of a LoginErrorHandleManager. Implemented by the view model whose login failed.
class VELMO_EXPORT ILoginErrorHandleManagerDelegate {
 public:
  virtual ~ILoginErrorHandleManagerDelegate() = default;

  // Shows a dialog that offers to renew the user's plan.
  virtual void HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content,
                                               const std::string& sure_title, const std::string& cancel_title, int code,
                                               const std::string& sub_token) = 0;

  // Logs out and opens the guide page.
  virtual void HandleFailedRouterToHome() = 0;

  virtual void HandleFailedOpenWebView(const std::string& url, bool need_param) = 0;

  // Notifies the view that runs the login that the attempt is over. `type` is "alert", or "toast" for a toast that
  // lasts `time` milliseconds.
  virtual void HandleCloseLogicView(const std::string& type, int64_t time) = 0;

  // Shows an alert about the failed login. Close it when a login succeeds, because its buttons may log out whoever is
  // logged in by then.
  virtual void ShowFailureAlert(framework::UIViewModel::AlertBuilder& alert) { alert.Show(); }
};

// Shows the dialog or toast that the server sends to explain a failed login, and runs the actions of its buttons. The
// server describes it in "message_detail_dialog" of the authorization result. The view model must hold the manager in a
// std::shared_ptr. Main thread only.
class VELMO_EXPORT LoginErrorHandleManager : public std::enable_shared_from_this<LoginErrorHandleManager> {
 public:
  virtual ~LoginErrorHandleManager() = default;

  // Does not take ownership.
  void SetDelegate(ILoginErrorHandleManagerDelegate* delegate);

  // Returns false if nothing is shown, in which case the caller must handle the failure.
  //
  // Set `notify_logic_view` if the view only runs the login. The alert's buttons then do not log out, and the
  // delegate's HandleCloseLogicView() is called after a toast, but not for an alert. If `use_tips_model` is also set,
  // the message is shown globally instead of in a view, and HandleCloseLogicView() is always called first. Both flags
  // are ignored if the user's plan has expired.
  bool AlertShowAuthFailedErrCode(framework::UIViewModel* view_model, int code, const Variant& auth_result,
                                  bool notify_logic_view, bool use_tips_model);

 private:
  void ShowLoginErrorAlertOrToast(framework::UIViewModel* view_model, const Variant& dialog, bool notify_logic_view,
                                  bool home_button_only);
  void HandleFailedCommonChannelAction(int button, const Variant& dialog, bool notify_logic_view);
  void ShowGlobalLoginErrorAlertOrToast(const framework::UIViewModel& view_model, const Variant& dialog);

  // Logs an error if there is no delegate.
  bool HasDelegate() const;

  ILoginErrorHandleManagerDelegate* delegate_ = nullptr;
};

}  // namespace velmo

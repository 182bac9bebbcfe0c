#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// What the manager below asks of the view model whose login has failed.
class VELMO_EXPORT ILoginErrorHandleManagerDelegate {
 public:
  virtual ~ILoginErrorHandleManagerDelegate() = default;
  // Show the dialog that leads the user to pay.
  virtual void HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content,
                                               const std::string& sure_title, const std::string& cancel_title, int code,
                                               const std::string& sub_token) = 0;
  // Give the login up and go to the guide page.
  virtual void HandleFailedRouterToHome() = 0;
  virtual void HandleFailedOpenWebView(const std::string& url, bool need_param) = 0;
  // Tell the view that runs the login that it has ended, with an "alert" or with a "toast" of `time` milliseconds.
  virtual void HandleCloseLogicView(const std::string& type, int64_t time) = 0;
};

// Shows the dialog or toast with which the server itself describes why a login failed, and does what its buttons say.
// The description is "message_detail_dialog" of the authorization result. Held by its view model. Main looper.
class VELMO_EXPORT LoginErrorHandleManager : public std::enable_shared_from_this<LoginErrorHandleManager> {
 public:
  virtual ~LoginErrorHandleManager() = default;
  void SetDelegate(ILoginErrorHandleManagerDelegate* delegate);  // not owned

  // False when nothing is shown: the caller handles the failure itself. `notify_logic_view`: a view runs the login and
  // has to hear of its end; with `use_tips_model` too, the client shows the message outside of any view.
  bool AlertShowAuthFailedErrCode(framework::UIViewModel* view_model, int code, const Variant& auth_result,
                                  bool notify_logic_view, bool use_tips_model);

 private:
  void ShowLoginErrorAlertOrToast(framework::UIViewModel* view_model, const Variant& dialog, bool notify_logic_view,
                                  bool only_leads_home);
  void HandleFailedCommonChannelAction(int button, const Variant& dialog, bool notify_logic_view);
  void ShowGlobalLoginErrorAlertOrToast(const framework::UIViewModel& view_model, const Variant& dialog);
  bool HasDelegate() const;  // tells the log when there is none

  ILoginErrorHandleManagerDelegate* delegate_ = nullptr;
};

}  // namespace velmo

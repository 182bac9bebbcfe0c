#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "base/statemachine.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/auth/login_error_handle_manager.h"
#include "module_api/viewmodel/extensions/contributes_view_model.h"
#include "module_api/viewmodel/extensions/extension_view_model.h"
#include "util/applifecycle.h"

namespace velmo {

// Shared behavior of view models that depend on the user's login. It runs actions that require a login, observes login
// events, shows login failures, and returns to the guide page (the start page for logging in) when a failure ends the
// session. Derive from one of the three instantiations of AuthorizeViewModelT at the end of this file, and handle all
// actions in the derived class:
//
//   class ProfilePage : public AuthorizeViewModelT<framework::StatefulViewModel> {
//    public:
//     void OnViewAttached(const Variant* view_params) override {
//       AuthorizeViewModelT::OnViewAttached(view_params);  // Call this first.
//       Load();
//     }
//     void HandleAction(int action, const Variant* arguments) override {
//       if (action == kSave && CheckAuthorizeBeforeAction()) Save(arguments);
//     }
//     void OnReconnectSuccess(const Variant* data) override { Load(); }
//   };
//
// AuthorizeViewModelBase declares the members that a derived view model may call and override. All overrides are
// optional. Any `data` parameter may be null. Main thread only.
class VELMO_EXPORT AuthorizeViewModelBase : public ILoginErrorHandleManagerDelegate,
                                            public util::applifecycle::IAppLifecycleListener {
 public:
  enum AuthProperty : int {
    kPropLogoImage = 441501,  // The path of the vertical logo. Published when the view attaches.
  };

  ~AuthorizeViewModelBase() override;

  // ---- Running actions that require a login ----

  using StateMachine = base::statemachine::StateMachine;
  using EndStates = std::map<unsigned, std::shared_ptr<StateMachine::State>>;

  // The ids of the built-in states, as the state machine's delegate sees them. End states must use other ids.
  enum AuthStateId : unsigned { kCheckAuthState = 1, kDoAuthState = 2, kAuthFailedState = 3, kAuthCancelledState = 8 };

  // Creates the state machine that logs the user in and then runs an action. Call this once, before the first action.
  // Give each action an event number and a state that performs it, and list these pairs in `end_states`. The numbers
  // must differ from the events of StateMachineCheckAuthState and StateMachineAuthState. The state receives the
  // action's `params` as a Variant, which is null if there are none:
  //
  //   SetupAuthStateMachine({{kSaveEvent, std::make_shared<StateMachine::State>(kSaving, "save", [this](auto&& data) {
  //     Save(*std::static_pointer_cast<Variant>(data));
  //     return base::statemachine::MakeStateResult();
  //   })}}, nullptr);
  //
  // Does not take ownership of `delegate`, which may be the view model itself or null.
  void SetupAuthStateMachine(const EndStates& end_states, StateMachine::Delegate* delegate);

  // Runs the action that is registered for `end_state_transition_event`, with a copy of `params`, once the user is
  // logged in with `auth_type`, a velmosdk::AuthType. Logs the user in first if necessary, and drops the action if that
  // fails or is interrupted by a logout. Cancels an earlier action that has not finished.
  void HandleActionWithAuthStateMachine(int auth_type, unsigned end_state_transition_event, const Variant* params);

  // Cancels any running action and destroys the state machine. If the end states use members of a derived class, call
  // this from that class's destructor, because the base destructor calls it too late.
  void ReleaseAuthStateMachine();

  // ---- Login events to override ----

  // Called for models::authorization::kAuthStateChangedForViews. `record` is the result of kQueryAuthData with the
  // event's "auth_state", and with "auth_result", "auth_message", "time_stamp" and, if present, "appeal_code" from
  // kGetAuthResult.
  virtual void OnAuthorizeStateUpdate(const Variant* record) {}

  // `data` is {scheme_url}, the path of a local "network unavailable" page.
  virtual void OnNetworkBreakup(const Variant* data) {}

  virtual void OnReconnecting(const Variant* data) {}
  virtual void OnReconnectSuccess(const Variant* data) {}
  virtual void OnReconnectFailed(const Variant* data) {}
  virtual void OnReconnectStop(const Variant* data) {}
  virtual void OnNotifyLogout(const Variant* data) {}

  // Called if the user was logged out for a policy violation and HandleInMeetingAuthViolation() returned false. Return
  // true to hide the logout from all later subscribers, including OnNotifyLogout().
  virtual bool OnNotifyViolationLogout(const Variant* data) { return false; }

  // Called when this view has nothing more to show for a login attempt. "type" in `info` is one of the following, or
  // missing:
  //
  //   "toast", "alert"        `info` also has "time", in milliseconds.
  //   "kickout"               The user chose to log out their other device.
  //   "router_to_show_guide"  `info` also has the guide page's parameters. Return true to navigate yourself; the guide
  //                           page is then not opened.
  virtual bool OnLoginFinishNotify(const Variant& info);

  // For use by derived view models. This class never calls it.
  virtual void OnAuthFailed(const Variant* data) {}

  // These are also called after the view has detached.
  void OnResume(uint64_t value) override {}
  void OnPause() override {}

 protected:
  // ---- Checks before an action ----

  // Return whether the user is logged in. The first shows a toast if not.
  bool CheckAuthorizeBeforeAction();
  bool CheckAuthorizeBeforeActionNoToast();

  // Returns true after certain login failures, such as a changed password. The caller should then ignore the URL that
  // launched the client.
  bool ShouleIgnoreSchemeMission();

  // ---- Overriding the handling of failures ----

  // Called for a failed login, unless a dialog from the server was shown. Return true to suppress the default handling.
  // Set `pass_on` to false to hide the failure from later subscribers.
  virtual bool HandleAuthFailed(const Variant* event, bool& pass_on) { return false; }

  // Called for a logout caused by a policy violation, or by a login on another device. Return true to hide the logout
  // from all later subscribers, including this view model's own OnNotifyLogout().
  virtual bool HandleInMeetingAuthViolation(const Variant* data) { return false; }
  virtual bool HandleDeviceConflictAlert(const Variant* data) { return false; }

  // Called before OnNotifyLogout(). By default, calls HandleDeviceConflictAlert(), or HandleInMeetingAuthViolation()
  // and OnNotifyViolationLogout(), depending on the cause of the logout.
  virtual void OnPriorityEventNotifyLogout(const Variant* data, bool& pass_on);

  // By default, calls OnReconnectFailed().
  virtual void OnEventReconnectFailed(const Variant* data, bool& pass_on);

  // Called with the result code before a failure is handled. The code is 0 if a failure was reported although the last
  // login succeeded.
  virtual void NotifyAuthFailed(int code) {}

  // Returns the priority with which this view model receives login failures. Defaults to the constructor's
  // `event_priority`.
  virtual uint32_t AuthFailedEventPriority();

  // This class never calls it.
  virtual bool IsViewContextFromQt() { return false; }

  // ---- Ending a session ----

  // Closes the home page and all pages of the window, and opens the guide page with `params`, which may be null. If
  // `need_quick_auth` is false, tells that page not to try a quick login.
  void RouterToGuideView(const Variant* params, bool need_quick_auth);

  // Logs out and opens the guide page. Does nothing unless the constructor's `event_priority` was 4 or 5.
  virtual void HandleFailedAndRouter();

  // Asks the user whether to log out their other device, and leaves the meeting whichever they choose. If they refuse,
  // calls `declined`, which may be empty, then logs out here and opens the guide page.
  virtual void HandleKickoutPreconfirm(const std::string& device_name, std::function<void()> declined);

  // ---- Showing a failure ----

  // Shows the dialog that the server sent with the failure, and returns false if nothing was shown. See
  // LoginErrorHandleManager::AlertShowAuthFailedErrCode() for the parameters.
  bool HandleErrorManagerDealAuthFail(int code, const Variant& auth_result, bool notify_logic_view,
                                      bool use_tips_model);

  // Shows a dialog with a single button, which logs out and opens the guide page.
  void HandleFailedDialog(const std::string& title, const std::string& content, int code);

  // Offers to renew the user's plan, and then logs out. `sub_token` comes from the login result and goes into the URL
  // of the renewal page. `title` is ignored.
  void HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content, int code,
                                       const std::string& sub_token);

  // Passes the login result's "verify_result" to the login module. Unless a real-name login is in progress, also closes
  // the home page and opens the guide page.
  void HandleAccountSafeVerify(const Variant& verify_result);

  // Tells the user that the server no longer accepts this version of the client, unless the client was installed from
  // an MSI package.
  void ShowDialogForAuthFailedProhibitAppVersion();

  // Reports a failure dialog to analytics: that it was shown if `show` is true, and otherwise which button was pressed.
  void LogEventWhenLogFailed(bool show, bool confirm, int code);

  // ---- ILoginErrorHandleManagerDelegate ----

  void HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content,
                                       const std::string& sure_title, const std::string& cancel_title, int code,
                                       const std::string& sub_token) override;
  void HandleFailedRouterToHome() override;
  void HandleFailedOpenWebView(const std::string& url, bool need_param) override;
  void HandleCloseLogicView(const std::string& type, int64_t time) override;

 private:
  template <class Base>
  friend class AuthorizeViewModelT;

  AuthorizeViewModelBase(framework::StatefulViewModel* view_model, uint32_t event_priority);
  void OnAttached();
  void OnDetached();
  void OnEventAuthorizeStateUpdate(const Variant* data);

  // ---- Choosing how to handle a failure: authorize_failure.cpp ----

  void OnEventAuthFailed(const Variant* event, bool& pass_on);
  void HandleAuthFailedErrCode(int code, int auth_type, const Variant& auth_result, bool should_reconnect);

  // ---- authorize_failure_dialogs.cpp ----

  // Closes the page's other alerts and shows `alert` until a login succeeds.
  void ShowFailureAlert(framework::UIViewModel::AlertBuilder& alert) final;

  void ShowDialogForAuthFailedAppAuthFailed(const Variant& auth_result);
  void ShowDialogForAuthFailedTokenError();
  void ShowDialogForAuthFailedTokenParamIllegal(int auth_type);
  void ShowDialogForAuthFailedCommonErr(const Variant& auth_result, int auth_type);

  // ---- authorize_account_dialogs.cpp ----

  void ShowAccountDialog(int auth_type, const char* cause, const velmo_common::utils::AlertTexts& texts,
                         bool forward_data = true);
  void ShowDialogForAuthFailedPasswordChange(int auth_type);
  void ShowDialogForAuthFailedSecurityTips(int auth_type);
  void ShowDialogForDeletedFromDeviceListOffline(const Variant& auth_result, int auth_type);

  // ---- authorize_kick_out.cpp ----

  void ConfirmKickOut();
  void DeclineKickOut(const std::function<void()>& declined, const Variant* data);

  // ---- authorize_corp_real_name.cpp ----

  void OnEventCorpRealNameVerifyNotify(const Variant* data, bool& pass_on);
  void OnEventCloseCorpRealNameVerifyAlert(const Variant* data);
  void OnCorpRealNameAlertPressed(int button, const Variant& request);

  // ---- Connection changes, logout and returning to the guide page: authorize_guide_routing.cpp ----

  void OnEventNetworkBreakup(const Variant* data);
  void ClearWindowOnLogoutEvent();
  void UnAuthorizeAndRouterToGuide();

  // This same object, seen as a view model. The reference lets this class avoid being a template.
  framework::StatefulViewModel& view_model_;

  const uint32_t event_priority_;
  velmo_common::utils::ModelEvents events_;
  int64_t corp_real_name_alert_id_ = -1;  // Valid if positive.

  // These wait for the event that closes an open alert. They have their own subscriber keys, so that they survive a
  // detach.
  velmo_common::utils::ModelEvents failure_alert_events_{&failure_alert_events_, &view_model_};
  velmo_common::utils::ModelEvents corp_real_name_alert_events_{&corp_real_name_alert_id_, &view_model_};

  std::unique_ptr<StateMachine> auth_state_machine_;
  std::shared_ptr<LoginErrorHandleManager> login_error_handle_manager_;  // Created on first use.
};

// The class to derive from. `Base` must be one of the three below: StatefulViewModel for an ordinary view,
// ExtensionViewModelT for a view that an extension provides, or ContributesViewModelT for a view that hosts extensions.
// With the last one, also override GetContributesId().
template <class Base>
class AuthorizeViewModelT : public Base, public AuthorizeViewModelBase {
 public:
  // View models with a higher `event_priority` receive login failures first.
  explicit AuthorizeViewModelT(uint32_t event_priority = 12);

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;
};

extern template class VELMO_TEMPLATE_DECLARATION AuthorizeViewModelT<framework::StatefulViewModel>;
extern template class VELMO_TEMPLATE_DECLARATION
    AuthorizeViewModelT<ExtensionViewModelT<framework::StatefulViewModel, 0>>;
extern template class VELMO_TEMPLATE_DECLARATION
    AuthorizeViewModelT<ContributesViewModelT<framework::StatefulViewModel, 0>>;

}  // namespace velmo

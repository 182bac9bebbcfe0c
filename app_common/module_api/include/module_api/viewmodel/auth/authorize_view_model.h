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
// events, shows login failures, and returns to the guide page when the session ends. Derive from one of the three
// instantiations of AuthorizeViewModelT at the end of this file, and handle all actions in the derived class:
//
//   class ProfilePage : public AuthorizeViewModelT<framework::StatefulViewModel> {
//    public:
//     void OnViewAttached(const Variant* view_params) override {
//       AuthorizeViewModelT::OnViewAttached(view_params);  // Call this before subscribing to other events.
//       Load();
//     }
//     void HandleAction(int action, const Variant* arguments) override {
//       if (action == kSave && CheckAuthorizeBeforeAction()) Save(arguments);
//     }
//     void OnReconnectSuccess(const Variant* data) override { Load(); }
//   };
//
// This class declares what a derived view model may call and override. All overrides are optional. Any `data` parameter
// may be null. Main thread only.
class VELMO_EXPORT AuthorizeViewModelBase : public ILoginErrorHandleManagerDelegate,
                                            public util::applifecycle::IAppLifecycleListener {
 public:
  ~AuthorizeViewModelBase() override;

  // ---- Running actions that require a login ----

  using StateMachine = base::statemachine::StateMachine;
  using EndStates = std::map<unsigned, std::shared_ptr<StateMachine::State>>;

  // The ids of the built-in states, as the state machine's delegate sees them. End states must use other ids.
  enum AuthStateId : unsigned { kCheckAuthState = 1, kDoAuthState = 2, kAuthFailedState = 3, kAuthCancelledState = 8 };

  // Call this once, before the first action. `end_states` maps an event to the state that performs the action. The
  // events must differ from those of StateMachineCheckAuthState and StateMachineAuthState. A state's data is a Variant
  // that holds the action's `params`, or a null Variant if there are none:
  //
  //   SetupAuthStateMachine({{kSaveEvent, std::make_shared<StateMachine::State>(kSaving, "save", [this](auto&& data) {
  //     Save(*std::static_pointer_cast<Variant>(data));
  //     return base::statemachine::MakeStateResult();
  //   })}}, nullptr);
  //
  // Does not take ownership of `delegate`, which may be the view model itself or null.
  void SetupAuthStateMachine(const EndStates& end_states, StateMachine::Delegate* delegate);

  // Runs the action with a copy of `params` once the user is logged in with `auth_type`, a velmosdk::AuthType. Logs the
  // user in first if necessary. Cancels an earlier action that is still waiting for its login.
  void HandleActionWithAuthStateMachine(int auth_type, unsigned end_state_transition_event, const Variant* params);

  // Cancels any running action and destroys the state machine. If the end states use members of a derived class, call
  // this from that class's destructor, because the base destructor calls it too late.
  void ReleaseAuthStateMachine();

  // ---- Login events to override ----

  // `record` is {auth_state, auth_type, auth_result, auth_message, time_stamp, appeal_code (optional)}.
  virtual void OnAuthorizeStateUpdate(const Variant* record) {}

  // `data` is {scheme_url: the path of a local page that says that the network is unavailable}.
  virtual void OnNetworkBreakup(const Variant* data) {}

  virtual void OnReconnecting(const Variant* data) {}
  virtual void OnReconnectSuccess(const Variant* data) {}
  virtual void OnReconnectFailed(const Variant* data) {}
  virtual void OnReconnectStop(const Variant* data) {}
  virtual void OnNotifyLogout(const Variant* data) {}

  // Called if a violation ended the session and HandleInMeetingAuthViolation() returned false. Return true if handled.
  virtual bool OnNotifyViolationLogout(const Variant* data) { return false; }

  // Called when a login attempt is over and the user has been informed. "type" in `info` is one of the following, or
  // missing:
  //
  //   "toast", "alert"        `info` also has "time", in milliseconds.
  //   "kickout"               The user chose to log out their other device.
  //   "router_to_show_guide"  `info` also has the guide page's parameters. Return true to navigate yourself; the guide
  //                           page is then not opened.
  virtual bool OnLoginFinishNotify(const Variant& info);

  // For use by derived view models. This class never calls it.
  virtual void OnAuthFailed(const Variant* data) {}

  void OnResume(uint64_t value) override {}
  void OnPause() override {}

 protected:
  // ---- Checks before an action ----

  // Return whether the user is logged in. The first shows a toast if not.
  bool CheckAuthorizeBeforeAction();
  bool CheckAuthorizeBeforeActionNoToast();

  // Returns true if the login failed permanently, so that the URL that launched the client should be ignored.
  bool ShouleIgnoreSchemeMission();

  // ---- Overriding the handling of failures ----

  // Return true if the event is handled, which suppresses the default handling. Set `pass_on` to false to keep other
  // view models from receiving the event.
  virtual bool HandleAuthFailed(const Variant* event, bool& pass_on) { return false; }
  virtual bool HandleInMeetingAuthViolation(const Variant* data) { return false; }
  virtual bool HandleDeviceConflictAlert(const Variant* data) { return false; }

  // By default, offers a logout caused by a violation or a device conflict to the matching handler.
  virtual void OnPriorityEventNotifyLogout(const Variant* data, bool& pass_on);

  // By default, calls OnReconnectFailed().
  virtual void OnEventReconnectFailed(const Variant* data, bool& pass_on);

  // Called with the result code before a failure is handled. The code may also be 0, for success.
  virtual void NotifyAuthFailed(int code) {}

  // Returns the priority with which this view model receives login failures. Defaults to the constructor's
  // `event_priority`.
  virtual uint32_t AuthFailedEventPriority();

  // This class never calls it.
  virtual bool IsViewContextFromQt() { return false; }

  // ---- Ending a session ----

  // Opens the guide page with `params`, which may be null. If `need_quick_auth` is false, disables its quick login.
  void RouterToGuideView(const Variant* params, bool need_quick_auth);

  // Logs out and opens the guide page. Does nothing unless the view model's event priority is 4 or 5.
  virtual void HandleFailedAndRouter();

  // Asks the user whether to log out their other device, and leaves the meeting whichever they choose. `declined` may
  // be empty.
  virtual void HandleKickoutPreconfirm(const std::string& device_name, std::function<void()> declined);

  // ---- Showing a failure ----

  // Shows the dialog that the server sent with the failure, and returns false if nothing was shown. See
  // LoginErrorHandleManager for the parameters.
  bool HandleErrorManagerDealAuthFail(int code, const Variant& auth_result, bool notify_logic_view,
                                      bool use_tips_model);

  void HandleFailedDialog(const std::string& title, const std::string& content, int code);
  void HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content, int code,
                                       const std::string& sub_token);
  void HandleAccountSafeVerify(const Variant& verify_result);

  // Tells the user that the server no longer accepts this version of the client.
  void ShowDialogForAuthFailedProhibitAppVersion();

  // Reports to analytics that a failure dialog was shown or, if `show` is false, which of its buttons was pressed.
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

  // authorize_failure.cpp: chooses how to handle each failure.
  void OnEventAuthFailed(const Variant* event, bool& pass_on);
  void HandleAuthFailedErrCode(int code, int auth_type, const Variant& auth_result, bool should_reconnect);

  // authorize_failure_dialogs.cpp
  //
  // Shows an alert that a successful login closes. It is not modal, unless `default_modality` leaves that to the
  // client.
  void ShowAuthFailedAlert(const velmo_common::utils::AlertTexts& texts,
                           std::function<void(int button, const Variant* data)> pressed, bool default_modality = false);
  void ShowDialogForAuthFailedAppAuthFailed(const Variant& auth_result);
  void ShowDialogForAuthFailedTokenError();
  void ShowDialogForAuthFailedTokenParamIllegal(int auth_type);
  void ShowDialogForAuthFailedCommonErr(const Variant& auth_result, int auth_type);

  // authorize_account_dialogs.cpp
  void ShowAccountDialog(int auth_type, const char* cause, const velmo_common::utils::AlertTexts& texts,
                         bool forward_data = true);
  void ShowDialogForAuthFailedPasswordChange(int auth_type);
  void ShowDialogForAuthFailedSecurityTips(int auth_type);
  void ShowDialogForDeletedFromDeviceListOffline(const Variant& auth_result, int auth_type);

  // authorize_kick_out.cpp
  void ConfirmKickOut();
  void DeclineKickOut(const std::function<void()>& declined, const Variant* data);

  // authorize_corp_real_name.cpp
  void OnEventCorpRealNameVerifyNotify(const Variant* data, bool& pass_on);
  void OnEventCloseCorpRealNameVerifyAlert(const Variant* data);
  void OnCorpRealNameAlertPressed(int button, const Variant& request);

  // authorize_guide_routing.cpp: connection changes, logout and returning to the guide page.
  void OnEventNetworkBreakup(const Variant* data);
  void ClearWindowOnLogoutEvent();
  void UnAuthorizeAndRouterToGuide();

  // This object's other base class. Holding a reference saves this class from being a template.
  framework::StatefulViewModel& view_model_;

  const uint32_t event_priority_;
  velmo_common::utils::ModelEvents events_;
  int64_t auth_failed_alert_id_ = -1;     // The alert that a successful login closes. Valid if positive.
  int64_t corp_real_name_alert_id_ = -1;  // Valid if positive.
  std::unique_ptr<StateMachine> auth_state_machine_;
  std::shared_ptr<LoginErrorHandleManager> login_error_handle_manager_;  // Created on first use.
};

// The class to derive from. It is instantiated for three bases: an ordinary view model, that of a view contributed by
// an extension, and that of a view that hosts extensions. A host supplies its contributes id by overriding
// GetContributesId().
template <class Base>
class AuthorizeViewModelT : public Base, public AuthorizeViewModelBase {
 public:
  // View models with a higher `event_priority` receive login failures first.
  explicit AuthorizeViewModelT(uint32_t event_priority = 12);

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;
};

extern template class VELMO_EXPORT AuthorizeViewModelT<framework::StatefulViewModel>;
extern template class VELMO_EXPORT AuthorizeViewModelT<ExtensionViewModelT<framework::StatefulViewModel, 0>>;
extern template class VELMO_EXPORT AuthorizeViewModelT<ContributesViewModelT<framework::StatefulViewModel, 0>>;

}  // namespace velmo

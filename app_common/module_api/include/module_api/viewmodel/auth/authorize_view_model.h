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

// What view models that depend on the user's login have in common: they run actions that need a login, hear what
// happens to it, tell the user why it failed, and lead back to the guide page when it has ended. They derive from
// AuthorizeViewModelT, over one of the three bases at the end of this file, and handle all their actions themselves:
//
//   class ProfilePage : public AuthorizeViewModelT<framework::StatefulViewModel> {
//    public:
//     void OnViewAttached(const Variant* view_params) override {
//       AuthorizeViewModelT::OnViewAttached(view_params);  // before it subscribes events of its own
//       Load();
//     }
//     void HandleAction(int action, const Variant* arguments) override {
//       if (action == kSave && CheckAuthorizeBeforeAction()) Save(arguments);
//     }
//     void OnReconnectSuccess(const Variant* data) override { Load(); }
//   };
//
// This class lists what a derived view model may call and override; it has to override nothing. Every `data` may be
// null. Main looper.
class VELMO_EXPORT AuthorizeViewModelBase : public ILoginErrorHandleManagerDelegate,
                                            public util::applifecycle::IAppLifecycleListener {
 public:
  ~AuthorizeViewModelBase() override;

  // ---- Call: actions that need a login ----

  using StateMachine = base::statemachine::StateMachine;
  using EndStates = std::map<unsigned, std::shared_ptr<StateMachine::State>>;
  // States of each run, beside the caller's own. The delegate hears which one a run ended in.
  enum AuthStateId : unsigned { kCheckAuthState = 1, kDoAuthState = 2, kAuthFailedState = 3, kAuthCancelledState = 8 };

  // Once, before the first action. Each end state is an action, under the event that leads to it (any but those of
  // the two login states). Its data is the action's `params`, as a Variant that is null without them:
  //
  //   SetupAuthStateMachine({{kSaveEvent, std::make_shared<StateMachine::State>(kSaving, "save", [this](auto&& data) {
  //     Save(*std::static_pointer_cast<Variant>(data));
  //     return base::statemachine::MakeStateResult();
  //   })}}, nullptr);
  //
  // The delegate is not owned; it may be the view model itself, or null.
  void SetupAuthStateMachine(const EndStates& end_states, StateMachine::Delegate* delegate);
  // Runs the action with a copy of `params`, as soon as the user is logged in as this velmosdk::AuthType. Who isn't is
  // logged in for it. An action that still waits for its login is dropped.
  void HandleActionWithAuthStateMachine(int auth_type, unsigned end_state_transition_event, const Variant* params);
  // The destructor does it too, but too late for end states that use members of a derived class.
  void ReleaseAuthStateMachine();

  // ---- Override: what happens to the login ----

  // {auth_state, auth_type, auth_result, auth_message, time_stamp, appeal_code (optional)}
  virtual void OnAuthorizeStateUpdate(const Variant* record) {}
  virtual void OnNetworkBreakup(const Variant* data) {}  // {scheme_url: a local page that tells of it}
  virtual void OnReconnecting(const Variant* data) {}
  virtual void OnReconnectSuccess(const Variant* data) {}
  virtual void OnReconnectFailed(const Variant* data) {}
  virtual void OnReconnectStop(const Variant* data) {}
  virtual void OnNotifyLogout(const Variant* data) {}
  // A violation ended the login, and HandleInMeetingAuthViolation has not dealt with it. True: dealt with.
  virtual bool OnNotifyViolationLogout(const Variant* data) { return false; }
  // The user was told how a login ended. "type" is "toast" or "alert" (with "time", in ms), "kickout",
  // "router_to_show_guide" (with the guide page's parameters) or missing. True for the guide: the view model leads on
  // by itself, and the guide page is not opened.
  virtual bool OnLoginFinishNotify(const Variant& info);
  virtual void OnAuthFailed(const Variant* data) {}  // for derived view models; nothing here calls it

  void OnResume(uint64_t value) override {}
  void OnPause() override {}

 protected:
  // ---- Call: questions before an action ----

  bool CheckAuthorizeBeforeAction();  // tells the user with a toast when he may not
  bool CheckAuthorizeBeforeActionNoToast();
  // True when the login failed for good, so that the address with which the client was opened is not to be followed.
  bool ShouleIgnoreSchemeMission();

  // ---- Override: to take a failure over ----

  // True: dealt with, and nothing more is shown. False in `pass_on`: no other view model hears of it.
  virtual bool HandleAuthFailed(const Variant* event, bool& pass_on) { return false; }
  virtual bool HandleInMeetingAuthViolation(const Variant* data) { return false; }
  virtual bool HandleDeviceConflictAlert(const Variant* data) { return false; }
  virtual void OnPriorityEventNotifyLogout(const Variant* data, bool& pass_on);  // asks who deals with a violation
  virtual void OnEventReconnectFailed(const Variant* data, bool& pass_on);       // calls OnReconnectFailed
  virtual void NotifyAuthFailed(int code) {}   // told before all these, of every outcome, success (0) too
  virtual uint32_t AuthFailedEventPriority();  // who hears of a failed login first; the default is that of all events
  virtual bool IsViewContextFromQt() { return false; }  // nothing here asks it

  // ---- Call: to end a login ----

  // `params` are the guide page's and may be null. Without `need_quick_auth` they switch its quick login off.
  void RouterToGuideView(const Variant* params, bool need_quick_auth);
  virtual void HandleFailedAndRouter();  // withdraws the login first; only with the event priorities 4 and 5
  // Asks whether the login on the user's other device may be pushed out, and leaves the meeting either way. `declined`
  // may be empty.
  virtual void HandleKickoutPreconfirm(const std::string& device_name, std::function<void()> declined);

  // ---- Call: to tell of a failure ----

  // Offers it to the server's own dialog; see LoginErrorHandleManager.
  bool HandleErrorManagerDealAuthFail(int code, const Variant& auth_result, bool notify_logic_view,
                                      bool use_tips_model);
  void HandleFailedDialog(const std::string& title, const std::string& content, int code);
  void HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content, int code,
                                       const std::string& sub_token);
  void HandleAccountSafeVerify(const Variant& verify_result);
  void ShowDialogForAuthFailedProhibitAppVersion();  // the server no longer takes this version of the client
  // Reports such a dialog: that it is shown, or which button was pressed.
  void LogEventWhenLogFailed(bool show, bool confirm, int code);

  // ---- Override: what the server's own dialog asks for ----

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

  // authorize_failure.cpp: which failure gets which answer
  void OnEventAuthFailed(const Variant* event, bool& pass_on);
  void HandleAuthFailedErrCode(int code, int auth_type, const Variant& auth_result, bool should_reconnect);

  // authorize_failure_dialogs.cpp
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
                         bool hand_on_data = true);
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

  // authorize_guide_routing.cpp: connection, logout and the way back to the guide page
  void OnEventNetworkBreakup(const Variant* data);
  void ClearWindowOnLogoutEvent();
  void UnAuthorizeAndRouterToGuide();

  framework::StatefulViewModel& view_model_;  // the object's other base, so that this one needs no template
  const uint32_t event_priority_;
  velmo_common::utils::ModelEvents events_;
  int64_t auth_failed_alert_id_ = -1;     // the alerts that a successful login closes; 0 and below: none
  int64_t corp_real_name_alert_id_ = -1;  // 0 and below: none
  std::unique_ptr<StateMachine> auth_state_machine_;
  std::shared_ptr<LoginErrorHandleManager> login_error_handle_manager_;  // made for the first failure that needs it
};

// The base to derive from, in one of these instantiations: over an ordinary view model, over that of a view which an
// extension contributes, and over that of a view which hosts extensions. A host names its contributes id by overriding
// GetContributesId().
template <class Base>
class AuthorizeViewModelT : public Base, public AuthorizeViewModelBase {
 public:
  // Of two view models, the one with the higher priority hears of a failure first.
  explicit AuthorizeViewModelT(uint32_t event_priority = 12);

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;
};

extern template class VELMO_EXPORT AuthorizeViewModelT<framework::StatefulViewModel>;
extern template class VELMO_EXPORT AuthorizeViewModelT<ExtensionViewModelT<framework::StatefulViewModel, 0>>;
extern template class VELMO_EXPORT AuthorizeViewModelT<ContributesViewModelT<framework::StatefulViewModel, 0>>;

}  // namespace velmo

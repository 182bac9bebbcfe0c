// The alerts of ShowJoinLimitAlertManager, which explain why a join failed and what the user can do about it.
#include <utility>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/navigator.h"
#include "module_api/utils/alerts/join_limit_manager.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/meeting/meeting_code.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "module_api/utils/web/open_web_page.h"
#include "utils/alerts/alert_common.h"
#include "utils/foundation/common_texts.h"
#include "utils/foundation/one_of.h"
#include "utils/in_meeting/main_meeting.h"
#include "utils/web/login_redirect.h"
#include "velmosdk/types.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using common_texts::kCancel;
using common_texts::kOk;
using framework::UIViewModel;
using Delegate = IShowJoinLimitAlertManangerDelegate;

// Join error codes.
constexpr int kRoomInUse = 13411;
// Only this code sets is_limit_error_, which switches both room alerts to their "AtLimit" texts.
constexpr int kRoomInUseAtLimit = 13420;

// Texts for the owner of an occupied room, who may end the meeting in it. The "MemberLimit" texts take the argument
// "member_limit".
constexpr int kEndOtherMeeting = 0x73C2189F_id;
constexpr int kEndOtherMeetingContent = 0xDBBA6356_id;
constexpr int kEndAndJoin = 0xCA2A0C15_id;
constexpr int kOwnerAtMemberLimit = 0x41B799FC_id;
constexpr int kOwnerAtLimit = 0x5940A9A9_id;
constexpr int kEndAndJoinAtLimit = 0x41F23F10_id;
constexpr int kCancelAtLimit = 0x11DB0FCF_id;
constexpr int kOtherMeetingCode = 0xDEC00FA3_id;
constexpr int kOtherMeetingSubject = 0x25AEF764_id;

// Texts for other users. Those that name the owner take the argument "nickname".
constexpr int kRoomOccupied = 0x70281472_id;
constexpr int kRoomOccupiedContent = 0xAF7A9FE1_id;
constexpr int kMemberAtMemberLimit = 0x1D4CF025_id;
constexpr int kMemberAtLimit = 0x90E9AF55_id;
constexpr int kOkAtLimit = 0x35108C28_id;

constexpr int kMeetingFull = 0xCAB7D32D_id;
constexpr int kMeetingFullContent = 0x1315C919_id;
constexpr int kOwnMeetingFull = 0x1C8B30F3_id;
constexpr int kOwnMeetingFullContent = 0x9206972D_id;  // Takes "count", the member limit of the owner's plan.

constexpr int kWebinarNotRegistered = 0xCE48B78A_id;
constexpr int kMeetingNotRegistered = 0xDDAA1CB1_id;
// Guests see these three texts in place of the message passed to ShowNotEnrolledAlert.
constexpr int kGuestNotRegistered = 0x24E328F9_id;
constexpr int kGuestRegister = 0x6ED020A7_id;
constexpr int kGuestCancel = 0xC7901B1A_id;

constexpr int kPrivateMeeting = 0x7807C2B9_id;
constexpr int kPrivateMeetingContent = 0x9E2D32E8_id;

// Values of "account_type".
constexpr int kFreeAccount = 0;
constexpr int kAccountsShownMemberText[] = {2, 15, 18};  // These owners see the same text as members.

// A failed query counts as "not a guest", so ShowNotEnrolledAlert then shows the alert for
// logged-in users.
bool IsGuest() {
  Variant login;
  if (CallModel(models::authorization::kQueryAuthData, Variant::Null(), &login)) {
    return login.GetInt32("auth_type") == velmosdk::kAuthTypeVisitor;
  }
  VELMO_LOG(Error) << "Call kCallFuncQueryAuthData is error!";
  return false;
}

}  // namespace

// Ties the button handler to life_, so it is not run for a manager that has been destroyed. The
// methods that call this check view_model_ first, because it is passed on here without a check.
UIViewModel::AlertBuilder ShowJoinLimitAlertManager::Alert(const AlertTexts& texts,
                                                           std::function<void(int button)> pressed) {
  return MakeAlert(view_model_, texts, WhileAlive(&life_, std::move(pressed)));
}

// Has to run before the error handlers below. They read the stored item to decide who owns the
// meeting and to get the owner's nickname, the reported meeting code and the enrollment page.
void ShowJoinLimitAlertManager::UpdateJoiningMeetingInfo(const Variant& meeting_item) {
  joining_meeting_ = meeting_item;
  VELMO_LOG(Trace) << "update cur joining meeting info [" << joining_meeting_.GetString("meeting_code") << "].";
}

// Both ids must match, since a user id is compared together with its app: user 7 of app 1 does not
// own a meeting created by user 7 of app 2. If the own ids can't be read, the user is treated as a
// member and is not offered to end a meeting.
bool ShowJoinLimitAlertManager::IsMeetingCreateBySelf(const Variant& meeting_item) {
  std::string app_id, app_uid;
  if (GetPersonalAppIdAndAppUid(app_id, app_uid) && app_id == meeting_item.GetString("creator_appid") &&
      app_uid == meeting_item.GetString("creator_uid")) {
    VELMO_LOG(Trace) << "self[" << app_id << ", " << app_uid << "] is owner for meeting.";
    return true;
  }
  VELMO_LOG(Trace) << "self is not owner for meeting.";
  return false;
}

// Called when an alert is created. The returned function does nothing once the alert is out of date, because its
// buttons would act on a later join or meeting.
ShowJoinLimitAlertManager::DelegateCaller ShowJoinLimitAlertManager::MakeDelegateCaller() const {
  // Taken when the alert is created, for comparison at the time of the press. If the alert was
  // raised outside a meeting and the user is in one by then, has_joined is true and the press is
  // ignored. If it was raised during a meeting, has_joined stays false and only the comparison
  // with raised_in decides.
  const bool was_in_meeting = inmeeting::IsInMeeting(/*include_joining=*/false);
  const auto call_delegate = [this, was_in_meeting, raised_in = inmeeting::CurrentMainMeeting()](const auto& call) {
    // If the client still counted the failed join as joining, `raised_in` also matches a later, successful attempt.
    const bool has_joined = !was_in_meeting && inmeeting::IsInMeeting(/*include_joining=*/false);
    if (delegate_ && !has_joined && !inmeeting::IsInAnotherMeeting(raised_in)) call(*delegate_);
  };
  // Uses join_life_ instead of life_, because InvalidateAlerts renews join_life_ at the start of
  // each new join. Buttons of older alerts then stop reaching the delegate although the manager
  // still exists.
  return WhileAlive(&join_life_, call_delegate);
}

// Without a delegate the result is null, so callers have to cope with a missing context.
std::shared_ptr<const framework::Context> ShowJoinLimitAlertManager::ViewModelContext() const {
  return delegate_ ? delegate_->ViewModelContext() : nullptr;
}

// ---- Another meeting is in the room ----

uint64_t ShowJoinLimitAlertManager::InUsingMeetingId() const {
  return in_using_meeting_.GetUint64("in_using_meeting_id");
}

// Returns false if the caller still has to deal with the error. That is the case for other error
// codes, which leave the stored state untouched, and for an owner when the id of the occupying
// meeting is 0.
bool ShowJoinLimitAlertManager::DoHandleJoinMultiMeetingRoomError(int error_code, const Variant& info) {
  if (error_code != kRoomInUse && error_code != kRoomInUseAtLimit) return false;
  in_using_meeting_ = info;
  is_limit_error_ = error_code == kRoomInUseAtLimit;
  const std::string code = info.GetString("in_using_meeting_code");
  const std::string subject = info.GetString("in_using_meeting_subject");
  VELMO_LOG(Trace) << "update in using meeting info [" << code << ", " << InUsingMeetingId() << ", " << subject << "].";

  const bool is_owner = IsMeetingCreateBySelf(joining_meeting_);
  VELMO_LOG(Trace) << "is owner " << is_owner << ", meeting_code " << code << ", subject " << subject << ".";
  if (!is_owner) {
    ShowJoinMultiMeetingRoomAlertForMember();
    return true;
  }
  // Ending the other meeting needs its id, so the owner's alert can't be offered without one. By
  // now in_using_meeting_ and is_limit_error_ already describe this error. Members don't need the
  // id, which is why they are handled before this check.
  if (InUsingMeetingId() == 0) return false;
  ShowJoinMultiMeetingRoomAlertForOwner();
  return true;
}

void ShowJoinLimitAlertManager::ShowJoinMultiMeetingRoomAlertForOwner() {
  if (!view_model_) {
    VELMO_LOG(Error) << "view_model is null.";
    return;
  }
  // The handler keeps its own copies of the joining meeting and the id. Another error or join may
  // replace the members while the alert is open, and the button must end the meeting that the
  // alert described.
  const auto pressed = [call_delegate = MakeDelegateCaller(), report = MakeRoomInUseReporter(),
                        joining = joining_meeting_, meeting_id = InUsingMeetingId()](int button) {
    VELMO_LOG(Trace) << "ShowJoinMultiMeetingRoomAlert result " << button;
    // Any result other than the positive button counts as a cancellation.
    if (button != UIViewModel::kPositive) {
      report("inmeeting_owner_join_new_meeting_fail_cancel");
      return call_delegate(&Delegate::CancelDissolveCurrentMeetingAndQuit);
    }
    report("inmeeting_owner_join_new_meeting_fail_confirm");
    // Somebody else may have logged in since. A lost login does not count.
    const bool may_dissolve = GetSelfAppUid().empty() || IsMeetingCreateBySelf(joining);
    // With an empty own user id the request goes ahead. With the id of a user who did not create
    // the joining meeting, it turns into a cancellation, even though the confirm event has already
    // been reported.
    if (!may_dissolve) return call_delegate(&Delegate::CancelDissolveCurrentMeetingAndQuit);
    call_delegate([meeting_id](Delegate& delegate) { delegate.DissolveCurrentMeetingAndRejoin(meeting_id); });
  };
  if (is_limit_error_) {
    const uint32_t limit = in_using_meeting_.GetUint32("in_using_meeting_member_limit");
    // A limit of 0 means that there is no number to show: 50 gives the title with "member_limit"
    // set to 50, while 0 selects the title without an argument.
    const std::string title =
        limit ? FormatString(kOwnerAtMemberLimit).Arg("member_limit", limit).Str() : GetLocalizedString(kOwnerAtLimit);
    return ShowRoomInUseAlert(
        Alert({title, "", GetLocalizedString(kEndAndJoinAtLimit), GetLocalizedString(kCancelAtLimit)}, pressed));
  }
  // The "pmi_code" is preferred for display. The reporter still logs "in_using_meeting_code", so
  // the code on screen and the logged one can differ.
  std::string code = in_using_meeting_.GetString("pmi_code");
  if (code.empty()) code = in_using_meeting_.GetString("in_using_meeting_code");
  auto alert = Alert({GetLocalizedString(kEndOtherMeeting), GetLocalizedString(kEndOtherMeetingContent),
                      GetLocalizedString(kEndAndJoin), GetLocalizedString(kCancel)},
                     pressed);
  alert.SetCustomView("in_using_meeting_info")
      .SetCustomViewData(VariantMap{{"meeting_code_title", GetLocalizedString(kOtherMeetingCode)},
                                    {"meeting_code", FormatMeetingCode(code, 0)},
                                    {"subject_title", GetLocalizedString(kOtherMeetingSubject)},
                                    {"subject", in_using_meeting_.GetString("in_using_meeting_subject")}});
  ShowRoomInUseAlert(alert);
}

// A member can't end the other meeting, so the alert has a single button, and whatever the result,
// the handler reports the event and cancels the join.
void ShowJoinLimitAlertManager::ShowJoinMultiMeetingRoomAlertForMember() {
  if (!view_model_) {
    VELMO_LOG(Error) << "view_model_ is null.";
    return;
  }
  const std::string owner = joining_meeting_.GetString("creator_nickname");
  AlertTexts texts{GetLocalizedString(kRoomOccupied), FormatString(kRoomOccupiedContent).Arg("nickname", owner).Str(),
                   GetLocalizedString(kOk)};
  if (is_limit_error_) {
    const uint32_t limit = in_using_meeting_.GetUint32("in_using_meeting_member_limit");
    auto title = FormatString(limit ? kMemberAtMemberLimit : kMemberAtLimit).Arg("nickname", owner);
    // The argument is added under the same condition that selected the text, because
    // kMemberAtLimit has no place for a number.
    if (limit) title.Arg("member_limit", limit);
    texts = {title.Str(), "", GetLocalizedString(kOkAtLimit)};
  }
  ShowRoomInUseAlert(Alert(texts, [call_delegate = MakeDelegateCaller(), report = MakeRoomInUseReporter()](int) {
    report("inmeeting_member_join_new_meeting_fail_confirm");
    call_delegate(&Delegate::CancelDissolveCurrentMeetingAndQuit);
  }));
}

// Replaces the alert about an earlier error.
void ShowJoinLimitAlertManager::ShowRoomInUseAlert(UIViewModel::AlertBuilder alert) {
  // The old id must be used before the next line overwrites it; otherwise the earlier alert could
  // no longer be disposed of. Both callers have checked view_model_, which is dereferenced here
  // without a check.
  view_model_->DisposeAlert(room_in_use_alert_id_);
  room_in_use_alert_id_ = alert.Create();
  alert.Show();
}

// The reporter keeps the current meeting codes, because another error may replace them before the user answers.
std::function<void(const std::string& event)> ShowJoinLimitAlertManager::MakeRoomInUseReporter() const {
  return [in_use = in_using_meeting_.GetString("in_using_meeting_code"),
          joining = joining_meeting_.GetString("meeting_code")](const std::string& event) {
    analytics::LogEventWith2Properties(event, "exist_meeting_code", in_use, "join_meeting_code", joining);
  };
}

// ---- The meeting is full ----

void ShowJoinLimitAlertManager::ShowMeetingRoomIsFullAlert() {
  if (!view_model_) {
    VELMO_LOG(Error) << "view_model_ is null.";
    return;
  }
  const bool is_owner = IsMeetingCreateBySelf(joining_meeting_);
  const int account_type = ReadModelMap(models::account::kGetAccountType).GetInt32("account_type");
  // Ownership alone is not enough for the owner's text. An owner with account type 15 gets the
  // member alert, while an owner with type 0 goes on to the alert that names the plan's limit.
  // Someone who is not the owner gets the member alert with any account type.
  if (!is_owner || IsOneOf(account_type, kAccountsShownMemberText)) {
    VELMO_LOG(Trace) << "show member alert.";
    Alert({GetLocalizedString(kMeetingFull), GetLocalizedString(kMeetingFullContent), GetLocalizedString(kOk)},
          [call_delegate = MakeDelegateCaller()](int button) {
            VELMO_LOG(Trace) << "ShowMeetingRoomIsFullAlert result " << button;
            call_delegate(&Delegate::CancelDissolveCurrentMeetingAndQuit);
          })
        .Show();
    return;
  }
  const int64_t limit = AskModel<Variant>(models::account::kGetPayPlan).GetInteger("member_limit");
  // The "version" is 1 for a free account and 0 for others. It is only logged: both see the same
  // alert below.
  VELMO_LOG(Trace) << "show owner alert version " << (account_type == kFreeAccount) << ", member count " << limit
                   << ".";
  Alert({GetLocalizedString(kOwnMeetingFull), FormatString(kOwnMeetingFullContent).Arg("count", limit).Str(),
         GetLocalizedString(kOk)},
        [call_delegate = MakeDelegateCaller()](int) {
          VELMO_LOG(Trace) << "ShowMeetingRoomIsFullAlertNoPayButton";
          call_delegate(&Delegate::CancelDissolveCurrentMeetingAndQuit);
        })
      .Show();
}

// ---- The user has not registered ----

std::string ShowJoinLimitAlertManager::GetNotEnrolledErrorMessage(const Variant& meeting_item) {
  const bool is_webinar = webinar::IsMeetingWebinar(&meeting_item);
  return GetLocalizedString(is_webinar ? kWebinarNotRegistered : kMeetingNotRegistered);
}

// Ignores the first argument and forwards the message to the other overload.
void ShowJoinLimitAlertManager::ShowNotEnrolledAlert(const std::string& unused, const std::string& message) {
  ShowNotEnrolledAlert(message);
}

void ShowJoinLimitAlertManager::ShowNotEnrolledAlert(const std::string& message) {
  if (!view_model_) {
    VELMO_LOG(Error) << "view_model_ is null.";
    return;
  }
  // For a guest the manager opens no page itself. The delegate is told whether to go on with the
  // enrollment or to cancel it, and the handler ends there.
  if (IsGuest()) {
    Alert({GetLocalizedString(kGuestNotRegistered), "", GetLocalizedString(kGuestRegister),
           GetLocalizedString(kGuestCancel)},
          [call_delegate = MakeDelegateCaller()](int button) {
            call_delegate(button == UIViewModel::kPositive ? &Delegate::ConfirmEnrollAlert
                                                           : &Delegate::CancelEnrollAlert);
          })
        .SetAutoDismiss(true)
        .Show();
    return;
  }
  // If "need_enroll" is set, the page is "enroll_url", otherwise "meeting_url". It is read now and
  // copied into the handler, because joining_meeting_ may describe another meeting by the time the
  // user answers.
  const bool has_own_page = joining_meeting_.GetBoolean("need_enroll");
  const std::string page = joining_meeting_.GetString(has_own_page ? "enroll_url" : "meeting_url");
  const auto pressed = [this, call_delegate = MakeDelegateCaller(), page](int button) {
    // The delegate call below may destroy the manager, so its lifetime is watched from before the
    // call.
    const auto alive = life_.weak_from_this();
    call_delegate(&Delegate::CancelDissolveCurrentMeetingAndQuit);
    if (button != UIViewModel::kPositive) return;
    // ViewModelContext reads delegate_, so it may only be called while the manager exists.
    // Otherwise the page is opened with a null context. The join has already been cancelled,
    // whichever button was pressed.
    NavigateToEnrollUrl(page, alive.expired() ? nullptr : ViewModelContext());
  };
  // This alert is not built by Alert(), so the handler has to be tied to life_ here.
  alerts::MakeEnrollAlert(view_model_, message, WhileAlive(&life_, pressed)).Show();
}

void ShowJoinLimitAlertManager::NavigateToEnrollUrl(const std::string& enroll_url,
                                                    std::shared_ptr<const framework::Context> context) {
  analytics::LogEvent("mainpage_null_null_inputmeetcode_webinar_null_null");
  OpenWebPage(web::WithLogin(enroll_url), std::move(context), /*inside=*/false);
}

// ---- Other errors ----

void ShowJoinLimitAlertManager::ShowPrivateNoPermissionError(std::function<void()> closed) {
  if (!view_model_) {
    VELMO_LOG(Error) << "view_model_ is null.";
    return;
  }
  // Read before the alert is shown, so a change of the binding while the alert is open has no
  // effect on whether `closed` runs.
  const bool is_bound = ReadModelAnswer<Variant>(models::account::kGetProfile).GetBoolean("is_bind_parlo");
  Alert({GetLocalizedString(kPrivateMeeting), GetLocalizedString(kPrivateMeetingContent), GetLocalizedString(kCancel)},
        [is_bound, closed = std::move(closed)](int) {
          // `closed` is optional and runs only for an unbound account. It does not go through
          // MakeDelegateCaller, so a later join does not suppress it; only the end of the manager
          // does.
          if (!is_bound && closed) closed();
        })
      .SetAutoDismiss(true)
      .Show();
}

void ShowJoinLimitAlertManager::Logout() {
  // The result is not checked, so the guide page replaces the other pages even if the call fails.
  CallModel(models::authorization::kWithdrawAuthorization);
  framework::module::Navigator::Of(ViewModelContext(), framework::PageStack::kGuide)
      .PushWithClosingOthers(pages::kGuide, Variant());
}

}  // namespace velmo

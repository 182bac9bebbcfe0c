/*
 * Asks the user whether to log in here although this concerns a login on another device, and acts
 * on the choice. Confirming tells the authorization model and reports the login as finished;
 * declining tells the login model, runs the caller's callback, withdraws the login and returns to
 * the guide page. Either way, the meeting is left afterwards. The alert goes through
 * ShowFailureAlert(), so it also closes if the login state becomes authorized.
 */
#include <utility>

#include "framework/models/authorization.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/login.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "utils/foundation/common_texts.h"
#include "velmosdk/environment.h"
#include "viewmodel/auth/login_failure.h"

namespace velmo {
namespace {

namespace authorization = models::authorization;
namespace in_meeting = models::in_meeting;
using namespace velmo_common::utils;
using framework::UIViewModel;

constexpr int kLogInHere = 0x1DD93858_id;  // Used for both the title and the button.
constexpr int kContent = 0xE07409D3_id;
constexpr int kDeviceName = 0xDE420C73_id;  // Formats the device name for use in kContent.

constexpr int kKickOutScene = 3;
constexpr int kLeftByKickOut = 24;

// The argument fills two fields of the name: "confirm_click" gives
// "sameterminalloginkickout_null_null_null_confirm_click_null".
void Report(const std::string& what) {
  analytics::LogEvent("sameterminalloginkickout_null_null_null_" + what + "_null");
}

void LeaveMeeting() {
  VELMO_LOG(Trace) << "[login-module] leave meeting";
  // If this call fails, there is taken to be no meeting to leave, but the model is still reset and
  // the meeting view dismissed.
  if (CallModel(in_meeting::kLeaveMeeting, VariantMap{{"reason_code", kLeftByKickOut}})) return;
  VELMO_LOG(Trace) << "[login-module] room model not in meeting.";
  CallModel(in_meeting::kResetWithoutMeeting);
  CallModel(models::event_bus::kSendEvent, VariantMap{{"event_id", models::event_bus::kDismissMeetingView}});
}

}  // namespace

// declined may be empty. It is moved into the alert's callback, because the press comes after this
// method has returned.
void AuthorizeViewModelBase::HandleKickoutPreconfirm(const std::string& device_name, std::function<void()> declined) {
  VELMO_LOG(Trace) << "[login-module] kickout preconfirm alert";
  const std::string device_type = velmosdk::utils::context::GetCurrentInstanceNameForDisplay();
  // Without a device name, the placeholder in kContent is filled with nothing, not with a phrase
  // around an empty name.
  const std::string name =
      device_name.empty() ? "" : view_model_.FormatString(kDeviceName).Arg("device_name", device_name).Str();
  const std::string content =
      view_model_.FormatString(kContent).Arg("device_type", device_type).Arg("device_name", name).Str();
  const std::string log_in = view_model_.GetLocalizedString(kLogInHere);
  const auto pressed = [this, declined = std::move(declined)](int button, const Variant* data) {
    if (button == UIViewModel::kPositive) {
      ConfirmKickOut();
    } else {
      DeclineKickOut(declined, data);
    }
    LeaveMeeting();
  };
  const AlertTexts texts{log_in, content, log_in, view_model_.GetLocalizedString(common_texts::kCancel)};
  auto alert = MakeLoginAlert(&view_model_, texts, pressed);
  ShowFailureAlert(alert);
  Report("null_explore");
}

void AuthorizeViewModelBase::ConfirmKickOut() {
  VELMO_LOG(Trace) << "[login-module] confirm kickout";
  Report("confirm_click");
  CallModel(authorization::kConfirmKickOut);
  OnLoginFinishNotify(VariantMap{{"type", "kickout"}});
}

// declined runs before the login is withdrawn and the pages change. Passing false to
// RouterToGuideView() sets need_quick_auth to false, whatever data holds.
void AuthorizeViewModelBase::DeclineKickOut(const std::function<void()>& declined, const Variant* data) {
  VELMO_LOG(Trace) << "[login-module] cancel kickout";
  CallModel(models::login::kKickOutDeclined, VariantMap{{"scene", kKickOutScene}});
  Report("cancel_click");
  // Calling an empty std::function would throw.
  if (declined) declined();
  CallModel(authorization::kWithdrawAuthorization);
  RouterToGuideView(data, /*need_quick_auth=*/false);
  framework::module::Navigator::Of(view_model_.context(), framework::PageStack::kWindow).PopOther(pages::kSwitchLogin);
}

}  // namespace velmo

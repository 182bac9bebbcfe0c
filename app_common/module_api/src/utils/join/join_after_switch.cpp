/*
 * Continues a join or booking after the user has switched to another account. The meeting's code
 * or id is handed to the account switch model together with a callback, which later gets these
 * parameters back and opens the right page. Cross-account links register such a callback directly.
 * For meetings open to invited members only, a dialog or toast comes first, and the callback is
 * registered once the switch has been started. The callbacks open pages through the application
 * context, so they do not depend on the page that started the switch.
 */
#include "module_api/utils/join/join_after_switch.h"

#include <cstdint>
#include <utility>

#include "base/location.h"
#include "base/threading.h"
#include "framework/models/account_switch.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/join/join.h"
#include "module_api/utils/text/number_text.h"
#include "utils/join/switch_to_corporation.h"

namespace velmo_common::utils::join {
namespace {

using framework::module::Navigator;

constexpr int kJoinFromCrossAccount = 40, kJoinFromInvitedAccount = 102;
constexpr int64_t kMeetingInfoDelayMs = 1000;

constexpr int kInvitedOnlyTitle = 0xB28E6EBF_id, kInvitedOnlyContent = 0x3E10FBA4_id;
constexpr int kInvitedOnlySwitch = 0x4ADF6191_id, kInvitedOnlyCancel = 0x70FEC6DF_id;
constexpr int kInvitedOnlyToast = 0x113957FD_id, kInvitedOnlyToastFlag = 1;

// The service casts the address back to exactly this type, and copies the callback before the call returns.
using AfterSwitch = std::function<void(Variant* action_params)>;

// Taking the parameter as an AfterSwitch turns a lambda or function into that type, so the address
// sent below always has the type the service expects. The address is valid only until this method
// returns.
void RunAfterSwitch(AfterSwitch callback, Variant action_params) {
  CallModel(models::account_switch::kRunAfterSwitch,
            VariantMap{{"callback_block", Variant(static_cast<const void*>(&callback))},
                       {"action_params", std::move(action_params)}});
}

void OpenPage(const char* page, Variant parameters) {
  Navigator::Of(Navigator::application_context(), framework::PageStack::kWindow).Push(page, std::move(parameters));
}

// Returns a callback that opens the in-meeting page with the meeting code and `page_params`.
AfterSwitch JoinByCode(Variant page_params, const char* missing_code_warning) {
  // The warning is captured as a bare pointer, so callers must pass text that lives on, such as a
  // string literal.
  return [page_params = std::move(page_params), missing_code_warning](Variant* action_params) {
    const std::string code = action_params ? action_params->GetString("meeting_code") : "";
    // Without a code there is nothing to join, so no page is opened.
    if (code.empty()) {
      VELMO_LOG(Warning) << missing_code_warning;
      return;
    }
    // Works on a copy, because the lambda's captures are constant. This also leaves the callback
    // fit to run again.
    Variant parameters = page_params;
    parameters.Set("meeting_code", code);
    OpenPage(pages::kInMeeting, std::move(parameters));
  };
}

void OpenMeetingInfo(Variant* action_params) {
  // The id is copied out now, since the delayed task below runs after this callback has returned
  // and must not use `action_params`.
  const std::string id = action_params ? action_params->GetString("meeting_id") : "";
  if (id.empty()) {
    VELMO_LOG(Warning) << "[Cross-Account Meeting] can not find meeting id!";
    return;
  }
  // The page opens on the main thread, no sooner than 1000 ms from now.
  base::threading::LooperThread::MainLooper()->PostTask(
      [id] {
        OpenPage(pages::kMeetingInfo, VariantMap{{"data", VariantMap{{"meeting_id", StringToUint64(id)}}}});
      },
      BASE_HERE, kMeetingInfoDelayMs);
}

// Booking opens the meeting info page, and the other types join by code. Types other than a call,
// unknown ones included, also set "need_dismiss_before_show" to false.
AfterSwitch CrossAccountCallback(int64_t type) {
  if (type == kCrossAccountBooking) return OpenMeetingInfo;
  Variant page_params = VariantMap{{"join_from", kJoinFromCrossAccount}};
  if (type != kCrossAccountCall) page_params.Set("need_dismiss_before_show", false);
  return JoinByCode(std::move(page_params), "[Cross-Account Meeting] can not find meeting code!");
}

}  // namespace

void RegisterSwitchAccountAfterCallback(const Variant* params) {
  if (!params) return;
  Variant action_params;
  // Copies the values as text whatever the type is. The join callback reads the code and the
  // booking callback the meeting id, and each stops with a warning if its value is empty.
  for (const char* key : {"meeting_code", "invite_id", "meeting_id"}) action_params.Set(key, params->GetString(key));
  RunAfterSwitch(CrossAccountCallback(params->GetInteger("cross_account_type")), std::move(action_params));
}

// Returns false only for a null event. True means that a toast or dialog was shown, not that the
// user agreed to switch.
bool OnEventShowInvitedMemberOnlyDialog(const Variant* event, framework::UIViewModel* view_model,
                                        std::shared_ptr<const framework::Context>,
                                        std::function<void()>&& not_switching) {
  if (!event) {
    VELMO_LOG(Error) << "params is null";
    return false;
  }
  // Without this flag no switch is offered: the toast appears and `not_switching` runs at once
  // instead of after a button press.
  if (!event->GetBoolean("is_exit_invited_account")) {
    ShowToast(view_model, GetLocalizedString(kInvitedOnlyToast), kToastMs, kInvitedOnlyToastFlag);
    if (not_switching) not_switching();
    return true;
  }
  // The code and corporation id are copied out of the event, which the caller need not keep until
  // a button is pressed.
  const auto pressed = [view_model, code = event->GetString("meeting_code"), corp_id = event->GetString("corp_id"),
                        not_switching = std::move(not_switching)](int button) {
    // Closing the dialog counts as declining, just like the cancel button.
    if (button != framework::UIViewModel::kPositive) {
      if (not_switching) not_switching();
    } else if (inmeeting::IsInMeeting(/*include_joining=*/false) || IsRoomSwitching()) {
      // The refused join may still count as joining, and must not be mistaken for another meeting.
      PrepareSwitchAndJoin(VariantMap{{"meeting_code", code}, {"corp_id", corp_id}}, view_model, not_switching);
    } else {
      // With no meeting to leave and no room switch under way, the account can be switched
      // directly.
      HandleSwitchAccountWhenShowInvitedMemberOnlyDialog(code, corp_id);
    }
  };
  const AlertTexts texts{GetLocalizedString(kInvitedOnlyTitle), GetLocalizedString(kInvitedOnlyContent),
                         GetLocalizedString(kInvitedOnlySwitch), GetLocalizedString(kInvitedOnlyCancel)};
  MakeAlert(view_model, texts, pressed).SetTopMost(true).Show();
  return true;
}

// Returns false if the switch could not be started.
bool HandleSwitchAccountWhenShowInvitedMemberOnlyDialog(const std::string& meeting_code, const std::string& corp_id) {
  // Copied first, because the switch may close the page that owns the arguments.
  Variant action_params = VariantMap{{"meeting_code", meeting_code}};
  if (!SwitchToCorporation(corp_id, "switch_account_scene_invited_member_only")) {
    VELMO_LOG(Warning) << "get switch account params error.";
    return false;
  }
  // Registered only after the switch has started, so a failed attempt leaves no callback waiting
  // for some later, unrelated switch.
  RunAfterSwitch(JoinByCode(VariantMap{{"join_from", kJoinFromInvitedAccount}}, "meeting_code empty!"),
                 std::move(action_params));
  return true;
}

}  // namespace velmo_common::utils::join

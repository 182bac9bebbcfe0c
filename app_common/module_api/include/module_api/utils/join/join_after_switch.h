#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Continues a join under another of the user's accounts, once the login module has switched to it. Main thread only.
namespace velmo_common::utils::join {

// Call right after login::SwitchAccount(). `params` is {meeting_code, meeting_id, invite_id: string,
// cross_account_type: int32}, as in cross_account_join.h. After the switch, a booked meeting (type 2) opens its
// information page, and any other meeting is joined by its code.
VELMO_EXPORT void RegisterSwitchAccountAfterCallback(const Variant* params);

// Handles a join that was refused because the meeting admits only invited members. `event` is {is_exit_invited_account:
// bool, meeting_code, corp_id: string}. If the bool is true, the user has an invited account in the organization
// "corp_id", and an alert offers to switch to it and join again. If the user accepts while in a meeting, a second alert
// asks whether to leave that meeting. If the bool is false, a toast is shown. `not_switching` runs if the toast is
// shown or an alert is declined, and may be empty. Returns false and does nothing if `event` is null.
VELMO_EXPORT bool OnEventShowInvitedMemberOnlyDialog(const Variant* event, framework::UIViewModel* view_model,
                                                     std::shared_ptr<const framework::Context> context,
                                                     std::function<void()>&& not_switching);

// Switches to the user's account in the organization `corp_id` and then joins the meeting. Does not ask first, even
// during another meeting. Returns false if the user has no such account, or if login::SwitchAccount() would refuse its
// record.
VELMO_EXPORT bool HandleSwitchAccountWhenShowInvitedMemberOnlyDialog(const std::string& meeting_code,
                                                                     const std::string& corp_id);

}  // namespace velmo_common::utils::join

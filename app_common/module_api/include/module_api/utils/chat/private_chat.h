#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/chat/chat_types.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"

// The receiver that is selected in the in-meeting chat, and what the meeting's chat policy allows. The selection is a
// map: {unique_id, app_id, app_uid, nickname: string, status: int32}. Its "status" is a velmo::Chat::ChatReceiverType.
// Main thread only.
namespace velmo_common::utils::privatechatrecord {

// ---- The selected receiver ----

// Returns the selection, or null if there is none.
VELMO_EXPORT Variant GetPrivateChatUserInfo();

// Both texts become empty if no user is selected.
VELMO_EXPORT void GetPrivateChatUserInfoForAppIdAndAppUid(std::string& app_id, std::string& app_uid);

// Selects `user` and returns whether that succeeded. Callers depend on the misspelt name.
VELMO_EXPORT bool SerPrivateChatUserInfo(const Variant* user);

// These return the receiver type of `info` or of the current selection. A selection without a status addresses
// everyone.
VELMO_EXPORT velmo::Chat::ChatReceiverType GetChatReceiverType(const Variant& info);
VELMO_EXPORT velmo::Chat::ChatReceiverType GetChatReceiverType();

// Returns whether `user` is selected. Compares "unique_id" if `user` has one, and otherwise "app_id" and "app_uid".
VELMO_EXPORT bool IsPrivateChatUser(const Variant& user);

// Returns the localized name of the receiver "everyone".
VELMO_EXPORT std::string GetAllMemberDesc();

VELMO_EXPORT Variant GetAttendeeHistoryList();
VELMO_EXPORT bool UserIsInWaitingRoom(const std::string& user_id);
VELMO_EXPORT bool IsAutoSetPrivateChatUserEnable();
VELMO_EXPORT bool IsIMPrivateChatTipsEnable();

// ---- Permissions ----

// Returns whether the meeting's chat policy lets the local user send messages. Hosts and co-hosts always may.
VELMO_EXPORT bool IsCanChat();

// Returns false only for a webinar attendee who is writing to the panelists.
VELMO_EXPORT bool IsCanSendImageMessage();

// Sets `wording_id` to the id of the text that explains how `policy` restricts private chat. Returns false and leaves
// it unchanged if the policy has no such text.
VELMO_EXPORT bool GetNotAllowedPrivateChatWordingID(velmo::PrivateChatAuthority::AllowChatPolicy policy,
                                                    int& wording_id);

}  // namespace velmo_common::utils::privatechatrecord

#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

// Who the local user is, and what role somebody has in a meeting. Main looper.
namespace velmo_common::utils {

// ---- The local account; empty when nobody is signed in ----

std::string GetSelfAppUid();
std::string GetSelfAppId();
std::string GetSelfNickName();
std::string GetUserId();
bool IsSelf(const std::string& app_uid, const std::string& app_id);
// Whether both texts are filled afterwards. When nobody is signed in they keep what the caller had in them.
bool GetPersonalAppIdAndAppUid(std::string& app_id, std::string& app_uid);

// ---- Roles. Items and users must be given, but for IsMeetingAppointedHost ----

// The unique ids decide, or the accounts where the item or the caller has no unique id.
bool IsMeetingHost(const Variant* meeting_item, const Variant* user);
bool IsMeetingHost(const Variant* meeting_item, const std::string& app_uid, const std::string& app_id,
                   const std::string& unique_id);
bool IsMeetingCreator(const Variant* meeting_item, const Variant* user);
bool IsMeetingCreator(const Variant* meeting_item);  // the local user
bool IsMeetingCreator();                             // the local user, of the current meeting
bool IsMeetingAppointedHost(const Variant* meeting_item, const std::string& app_uid, const std::string& app_id);

// ---- The kind of the local account; false when it isn't known ----

bool IsAccountPersonal();
bool IsCorpUser();  // signed in with an account of an organization
bool IsMeetingEnterpriseMember();
bool IsPersonalFreeNeedPay();
bool IsWaterMarkVisible();

}  // namespace velmo_common::utils

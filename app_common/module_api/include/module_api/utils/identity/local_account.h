#pragma once

#include <string>

#include "module_api/export.h"

// Identifies the user who is logged in. Main thread only.
namespace velmo_common::utils {

// ---- The local account; empty when nobody is signed in ----

VELMO_EXPORT std::string GetSelfAppUid();
VELMO_EXPORT std::string GetSelfAppId();
VELMO_EXPORT std::string GetSelfNickName();
VELMO_EXPORT std::string GetUserId();
VELMO_EXPORT bool IsSelf(const std::string& app_uid, const std::string& app_id);
// Whether both texts are filled afterwards. When nobody is signed in they keep what the caller had in them.
VELMO_EXPORT bool GetPersonalAppIdAndAppUid(std::string& app_id, std::string& app_uid);

// ---- The kind of the local account; false when it isn't known ----

VELMO_EXPORT bool IsAccountPersonal();
VELMO_EXPORT bool IsCorpUser();  // signed in with an account of an organization
VELMO_EXPORT bool IsMeetingEnterpriseMember();
VELMO_EXPORT bool IsPersonalFreeNeedPay();
VELMO_EXPORT bool IsWaterMarkVisible();

}  // namespace velmo_common::utils

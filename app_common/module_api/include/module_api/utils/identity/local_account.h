#pragma once

#include <string>

#include "module_api/export.h"

// Identifies the user who is logged in. Main thread only.
namespace velmo_common::utils {

// ---- The local account. The getters return an empty string if nobody is logged in. ----

VELMO_EXPORT std::string GetSelfAppUid();
VELMO_EXPORT std::string GetSelfAppId();
VELMO_EXPORT std::string GetSelfNickName();
VELMO_EXPORT std::string GetUserId();
VELMO_EXPORT bool IsSelf(const std::string& app_uid, const std::string& app_id);

// Reads both ids and returns whether both are non-empty afterwards. If nobody is logged in, leaves the arguments
// unchanged, so it returns true if the caller passed non-empty strings.
VELMO_EXPORT bool GetPersonalAppIdAndAppUid(std::string& app_id, std::string& app_uid);

// ---- The account type. Except for IsCorpUser(), these return false if it is unknown. ----

VELMO_EXPORT bool IsAccountPersonal();

// Returns whether the user is logged in with an organization's account.
VELMO_EXPORT bool IsCorpUser();

VELMO_EXPORT bool IsMeetingEnterpriseMember();

// Returns whether the user has a free account, a trial plan or a lapsed professional plan.
VELMO_EXPORT bool IsPersonalFreeNeedPay();

VELMO_EXPORT bool IsWaterMarkVisible();

}  // namespace velmo_common::utils

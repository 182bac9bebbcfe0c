/*
 * Supplies a title and a text that depend on the account. Education accounts get localized strings
 * of their own at once. Other accounts go through GetScheduleMeetingEnterpriseConfig(), which
 * prefers the organization's string for the given key and falls back to the localized default.
 */
#include "module_api/utils/meeting/organization_texts.h"

#include "framework/models/account.h"
#include "framework/models/application.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/identity/account_facts.h"
#include "utils/foundation/one_of.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int kWithOwnTexts[] = {11, 18};  // "account_type" values.

constexpr int kTitle = 0xDC98647E_id, kText = 0x65DBF881_id;
constexpr int kSchoolTitle = 0x9DE7AC0B_id, kSchoolText = 0x4A7A64AE_id;

}  // namespace

std::string GetMembershipInternalUserOnlyTitle() {
  // This check comes first, so an education account gets this wording even if its type is listed
  // in kWithOwnTexts.
  if (account::IsEducateAccount()) return GetLocalizedString(kSchoolTitle);
  return GetScheduleMeetingEnterpriseConfig("scheduleMeetingEnterpriseInternalTitle", GetLocalizedString(kTitle));
}

std::string GetMembershipInternalUserOnlyText() {
  if (account::IsEducateAccount()) return GetLocalizedString(kSchoolText);
  return GetScheduleMeetingEnterpriseConfig("scheduleMeetingEnterpriseInternalText", GetLocalizedString(kText));
}

// Asks the application model only for account types 11 and 18. `def` also goes into GetString(),
// to cover an answer that lacks `key`.
std::string GetScheduleMeetingEnterpriseConfig(const std::string& key, const std::string& def) {
  return UseOrganizationConfig()
             ? ReadModelAnswer<Variant>(models::application::kGetOrganizationTexts).GetString(key, def)
             : def;
}

bool UseOrganizationConfig() {
  const auto account = AskModelMap(models::account::kGetAccountType);
  return IsOneOf(account.GetInt32("account_type"), kWithOwnTexts);
}

}  // namespace velmo

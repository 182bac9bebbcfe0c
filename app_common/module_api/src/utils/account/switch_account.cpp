#include "module_api/utils/account/switch_account.h"

#include <cstdint>
#include <utility>

#include "base/analytics.h"
#include "framework/models/login.h"
#include "framework/navigator.h"
#include "module_api/utils/account/organization.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "utils/account/try_switch_account.h"

namespace velmo_common::utils::login {
namespace {

using framework::module::Navigator;

constexpr int kCorporationIdentity = 2;  // An "identity_type".

// Why the user may not switch, for each range of "login_type".
constexpr struct {
  int64_t first_login_type, last_login_type;
  int text;
} kCannotSwitchTips[] = {{1, 2, 0xE43BF4CF_id}, {3, 3, 0x58A5F79E_id}, {4, 7, 0x6DD88476_id}};

// Returns what is wrong with `record`, or null if it is valid.
const char* FindRecordError(const Variant* record) {
  if (!record || !record->IsMap()) return "switch param";
  if (record->GetString("auth_code").empty()) return "param";
  if (record->GetInt32("identity_type") == kCorporationIdentity && record->GetString("corp_id").empty())
    return "corp_id param";
  return nullptr;
}

bool MayOpenSwitchAccountPage(const Variant& identities) {
  const bool can_change_identity = identities.GetBoolean("can_change_identity");
  const bool can_create_organization = account::IsCreateOrganizationsEnable();
  VELMO_LOG(Trace) << "[login-module] can_change_identity is " << can_change_identity << " enable_create_org is "
                   << can_create_organization << " org_button_type is " << identities.GetInt32("org_button_type");
  return can_change_identity || can_create_organization;
}

Variant MakeSwitchAccountParameters(const Variant& identities, const std::string& switch_scene, Variant extra_data) {
  Variant parameters;
  if (!extra_data.IsNull()) {
    extra_data.Set("loading_dependent_scheme", pages::kGuide);
    extra_data.Set("switch_scene", switch_scene);
    parameters.Set("extra_data", std::move(extra_data));
  }
  parameters.Set("show_independent_window", true);
  parameters.Set("corpid", identities);  // Despite its name, the page expects the whole list here.
  parameters.Set("org_button_type", identities.GetInt32("org_button_type"));
  parameters.Set("create_org_limit_tip", identities.GetString("create_org_limit_tip"));
  return parameters;
}

void ReportSwitchIdentityClick(const std::string& event, int64_t login_type, int64_t corps_number) {
  base::analytics::LogEventWithProperties(
      event, {{"login_type", std::to_string(login_type)}, {"corps_number", std::to_string(corps_number)}});
}

}  // namespace

bool TrySwitchAccount(const Variant* record, const std::string& switch_scene) {
  if (const char* error = FindRecordError(record)) {
    VELMO_LOG(Error) << "[login-module] " << error;
    return false;
  }
  Variant parameters = *record;
  if (parameters.GetString("switch_scene").empty() && !switch_scene.empty())
    parameters.Set("switch_scene", switch_scene);
  parameters.Set("guide_visible", false);
  parameters.Set("page_scheme", pages::kLoginLogic);
  Navigator::Of(Navigator::application_context(), framework::PageStack::kGuide)
      .Push(pages::kGuide, std::move(parameters));
  return true;
}

void SwitchAccount(const Variant* record, const std::string& switch_scene) { TrySwitchAccount(record, switch_scene); }

bool GoToSwitchAccountPage(const std::string& switch_scene, std::shared_ptr<const framework::Context> context,
                           Variant extra_data) {
  if (switch_scene.empty()) {
    VELMO_LOG(Error) << "[login-module] must have switch_scene";
    return false;
  }
  VELMO_LOG(Trace) << "[login-module] switch_scene: " << switch_scene;

  Variant parameters;
  const auto identities = ReadModelAnswer<Variant>(models::login::kGetIdentities);
  if (identities.IsMap()) {
    if (!MayOpenSwitchAccountPage(identities)) {
      VELMO_LOG(Notice) << "Identity has changed";
      return false;
    }
    CallModel(models::login::kRefreshIdentities, identities);
    parameters = MakeSwitchAccountParameters(identities, switch_scene, std::move(extra_data));
  }
  Navigator::Of(std::move(context), framework::PageStack::kWindow).Push(pages::kSwitchAccount, std::move(parameters));
  return true;
}

bool GetCanRouteToIdentityList(std::string& tip, Variant& identity_cache) {
  identity_cache = ReadModelAnswer<Variant>(models::login::kGetIdentities);
  if (!identity_cache.IsMap()) {
    VELMO_LOG(Trace) << "identity list cache is null!!!";
    return false;
  }
  const int64_t login_type = identity_cache.GetInteger("login_type");
  ReportSwitchIdentityClick("event_switch_identity_click", login_type, identity_cache.GetInteger("corps_number"));
  if (identity_cache.GetBoolean("can_change_identity")) return true;

  VELMO_LOG(Notice) << "Identity has changed";
  for (const auto& row : kCannotSwitchTips) {
    if (login_type >= row.first_login_type && login_type <= row.last_login_type) tip = GetLocalizedString(row.text);
  }
  return false;
}

}  // namespace velmo_common::utils::login

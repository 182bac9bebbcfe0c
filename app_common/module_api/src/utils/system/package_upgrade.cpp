#include "module_api/utils/system/package_upgrade.h"

#include <algorithm>

#include "framework/models/event_bus.h"
#include "framework/models/package_upgrade.h"
#include "framework/models/page_scheme.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/preferences.h"
#include "util/system.h"

namespace velmo_common::utils::package_upgrade {
namespace {

constexpr const char* kUpgradePages[] = {"velmo://page/upgrade_arch_conflict", "velmo://page/upgrade_app_desktop",
                                         "velmo://page/check_update"};
constexpr int kDotsInFullVersion = 3;

void ShowUpgradeCurrentStateWnd(bool visible) {
  CallModel(models::package_upgrade::kShowStateWindow, VariantMap{{"visible", visible}});
}

}  // namespace

bool CheckUpgrade(const Variant* parameters, Variant* result) {
  return CallModel(models::package_upgrade::kCheckUpgrade, parameters ? *parameters : Variant::Null(), result);
}

bool CheckHasAboutUpgradeWndExist() {
  for (const char* page : kUpgradePages) {
    Variant query = VariantMap{{"scheme", page}};
    CallModel(models::page_scheme::kIsSchemeOpen, query);
    if (query.GetBoolean("exist")) {
      VELMO_LOG(Trace) << "exist scheme" << page;
      return true;
    }
  }
  return false;
}

void ShowUpgradeCurrentStateWndIfNeeded(bool show, bool from_user_operation, bool need_show_when_interrupt_end) {
  if (!show) return ShowUpgradeCurrentStateWnd(false);

  Variant request = VariantMap{{"event_id", models::event_bus::kRequestShowUpgradeWindow},
                               {"can_show", true},
                               {"from_user_operation", from_user_operation}};
  CallModel(models::event_bus::kSendEvent, request);
  if (request.GetBoolean("can_show")) return ShowUpgradeCurrentStateWnd(true);

  VELMO_LOG(Trace) << "should not show upgrade window, because of " << request.GetString("reason")
                   << "need_show_when_interrupt_end:" << need_show_when_interrupt_end;
  if (need_show_when_interrupt_end) CallModel(models::package_upgrade::kShowStateWindowAfterInterrupt);
}

void FormatOriginVersionToUiVersion(std::string& version) {
  if (version.find_first_not_of("0123456789.") != std::string::npos) return;
  if (std::count(version.begin(), version.end(), '.') != kDotsInFullVersion) return;
  version[version.rfind('.')] = '(';
  version += ')';
}

void TerminateAppForUpgrade() {
  VELMO_LOG(Trace) << "should terminate app in this policy";
  Preferences::SyncAll();
  util::system::Terminate(0);
}

}  // namespace velmo_common::utils::package_upgrade

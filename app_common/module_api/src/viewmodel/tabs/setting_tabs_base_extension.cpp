/*
 * Remembers the scheme from which the settings tabs were opened and hides their items if it is the
 * guide.
 */
#include "module_api/viewmodel/tabs/setting_tabs_base_extension.h"

#include "module_api/utils/foundation/pages.h"

namespace velmo {

SettingTabsBaseExtension::SettingTabsBaseExtension() = default;
SettingTabsBaseExtension::~SettingTabsBaseExtension() = default;

void SettingTabsBaseExtension::OnContributesActivate(int64_t view_context, const Variant* params) {
  // Read before the base class activates, in case that already leads to InnerHandleItem(). Without
  // router_params, the earlier value stays.
  if (params && params->Has("router_params")) from_scheme_ = params->Get("router_params").GetString("from_scheme");
  ModuleExtension::OnContributesActivate(view_context, params);
}

void SettingTabsBaseExtension::InnerHandleItem(Variant& item) {
  if (from_scheme_ == velmo_common::utils::pages::kGuide) item.Set("visible", false);
}

}  // namespace velmo

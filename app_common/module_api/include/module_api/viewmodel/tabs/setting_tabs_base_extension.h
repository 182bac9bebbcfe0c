#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/extensions/module_extension.h"

namespace velmo {

// Base class of an extension that contributes a tab to the settings window. Register it for that window's contributes
// id, which the client defines. The tab is hidden if the settings were opened from the guide page. Main thread only.
class VELMO_EXPORT SettingTabsBaseExtension : public ModuleExtension {
 public:
  SettingTabsBaseExtension();
  ~SettingTabsBaseExtension() override;

 protected:
  void OnContributesActivate(int64_t view_context, const Variant* params) override;
  void InnerHandleItem(Variant& item) override;

  std::string from_scheme_;  // The URL of the page from which the settings were opened.
};

}  // namespace velmo

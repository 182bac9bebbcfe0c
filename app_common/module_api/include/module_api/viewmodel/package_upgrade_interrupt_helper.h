#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Holds back the window that offers a newer version of the client, while its owner must not be disturbed. Main looper.
class VELMO_EXPORT PackageUpgradeWindowInterruptHelper {
 public:
  explicit PackageUpgradeWindowInterruptHelper(const std::string& identifier);  // names the owner as the reason
  virtual ~PackageUpgradeWindowInterruptHelper();  // lets the window through, and tells the upgrade module
  PackageUpgradeWindowInterruptHelper(const PackageUpgradeWindowInterruptHelper&) = delete;

  // Off at first. When it is told, the upgrade module may show a window that was held back.
  void SetInterrupt(bool interrupt, bool notify_upgrade_module);
  void SetInterruptUserOpertion(bool interrupt);  // also a window that the user has asked for; on at first

 private:
  void OnEventShowPackageUpgradeWindow(const Variant* request);

  const std::string identifier_;
  bool interrupt_ = false;
  bool interrupt_user_operation_ = true;
  velmo_common::utils::ModelEvents events_{this};
};

}  // namespace velmo

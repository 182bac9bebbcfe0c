#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Suppresses the window that offers a client upgrade while the helper's owner must not be disturbed. Main thread only.
class VELMO_EXPORT PackageUpgradeWindowInterruptHelper {
 public:
  // `identifier` names the owner, and is given as the reason for suppressing the window.
  explicit PackageUpgradeWindowInterruptHelper(const std::string& identifier);

  // Stops suppressing the window and notifies the upgrade module.
  virtual ~PackageUpgradeWindowInterruptHelper();

  PackageUpgradeWindowInterruptHelper(const PackageUpgradeWindowInterruptHelper&) = delete;

  // Turns suppression on or off. It is off by default. If `notify_upgrade_module` is set, the upgrade module is
  // notified asynchronously and may then show a window that was suppressed.
  void SetInterrupt(bool interrupt, bool notify_upgrade_module);

  // Sets whether suppression also applies to a window that the user requested. The default is true.
  void SetInterruptUserOpertion(bool interrupt);

 private:
  void OnEventShowPackageUpgradeWindow(const Variant* request);

  const std::string identifier_;
  bool interrupt_ = false;
  bool interrupt_user_operation_ = true;
  velmo_common::utils::ModelEvents events_{this};
};

}  // namespace velmo

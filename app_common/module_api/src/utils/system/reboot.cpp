#include "module_api/utils/system/reboot.h"

#include "module_api/utils/foundation/preferences.h"
#include "util/system.h"

namespace velmo_common::utils::system {

void Reboot() {
  constexpr unsigned kRestartExitCode = 2001;
  Preferences::SyncAll();
  util::system::Terminate(kRestartExitCode);
}

}  // namespace velmo_common::utils::system

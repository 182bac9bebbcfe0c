#include "module_api/utils/foundation/edition.h"

namespace velmo_common::utils {

bool IsCommonVersion() { return false; }
bool IsPrivateTeamly() { return false; }
bool IsOnlySupportChineseVersion() { return false; }
bool IsMediumPerformanceCpu() { return false; }

}  // namespace velmo_common::utils

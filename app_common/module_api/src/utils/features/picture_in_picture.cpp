/*
 * Answers two picture-in-picture queries with a constant yes.
 */
#include "module_api/utils/features/picture_in_picture.h"

namespace velmo_common::utils::pip {

bool IsSupportPip() { return true; }
bool IsAllowSwitchAllMeeting() { return true; }

}  // namespace velmo_common::utils::pip

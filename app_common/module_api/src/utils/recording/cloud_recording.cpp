#include "module_api/utils/recording/cloud_recording.h"

namespace velmo_common::utils::record {

bool IsCloudRecordEnable() { return true; }

}  // namespace velmo_common::utils::record

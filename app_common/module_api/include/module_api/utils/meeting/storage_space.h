#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Checks free disk space and formats cloud storage sizes. Main thread only.
namespace velmo_common::utils {

// Describes the disk that holds the user's application data. Does nothing if `info` is null. Unknown sizes are 0.
//   "disk_directory"  The application data folder.
//   "disk_totalsize"  The size of the disk in MiB.
//   "disk_size"       The space available to this user in MiB.
VELMO_EXPORT void GetAppdataDiskSize(Variant* info);

// Like GetAppdataDiskSize(), and also writes the configured "disk_threshold" in MiB and "disk_enough", which is true if
// the available space exceeds it.
VELMO_EXPORT void CheckDiskInfo(Variant* info);

// Returns whether the disk that holds the folder `path` has more than `threshold` MiB free. Returns false if the folder
// does not exist.
VELMO_EXPORT bool isDiskFreeSpaceEnough(const std::string& path, uint64_t threshold);

// Formats a size with up to two decimal places, such as "1.5MB" or "2GB".
VELMO_EXPORT std::string ConvertCloudStorageByteToString(uint64_t bytes, bool unused);

}  // namespace velmo_common::utils

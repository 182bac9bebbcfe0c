#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Room on the disk and in the cloud. Main looper.
namespace velmo_common::utils {

// Both write into the caller's map, which must be given, the disk that holds the user's application data: its folder as
// "disk_directory", and in MiB "disk_totalsize" and, free for this user, "disk_size". What isn't known is 0.
VELMO_EXPORT void GetAppdataDiskSize(Variant* info);
VELMO_EXPORT void CheckDiskInfo(Variant* info);  // also whether that is more than "disk_threshold": "disk_enough"

// Whether the disk that holds `path` has more than `threshold` MiB free.
VELMO_EXPORT bool isDiskFreeSpaceEnough(const std::string& path, uint64_t threshold);

VELMO_EXPORT std::string ConvertCloudStorageByteToString(uint64_t bytes, bool unused);  // "1.5MB", "2GB"

}  // namespace velmo_common::utils

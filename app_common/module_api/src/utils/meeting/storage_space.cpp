/*
 * Measures disk space in whole MiB and formats byte counts for display. GetAppdataDiskSize() and
 * CheckDiskInfo() both fill a Variant through WriteDisk() for the disk with the application data
 * folder, and the second also compares the result with a stored threshold. isDiskFreeSpaceEnough()
 * takes its path and threshold from the caller.
 */
#include "module_api/utils/meeting/storage_space.h"

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/text/number_text.h"
#include "util/deviceinfo.h"
#include "util/stringhelp.h"
#include "windows/shell.h"

namespace velmo_common::utils {
namespace {

constexpr SettingItem<uint64_t> kThreshold{"meeting.disk_size_threshold", 0};  // MiB

constexpr uint64_t kMiB = 1 << 20;
constexpr uint64_t kGiB = 1 << 30;
constexpr size_t kMaxPath = 260;  // MAX_PATH

void WriteDisk(Variant& info) {
  char16_t folder[kMaxPath] = {};
  // Starting from zeros gives an empty path and sizes of 0 if the calls below write nothing.
  uint64_t available = 0, total = 0;
  windows::SHGetFolderPathW(windows::CSIDL_APPDATA, folder);
  windows::GetDiskFreeSpaceExW(folder, &available, &total);
  info.Set("disk_directory", util::stringhelp::UnicodeToUtf8(folder));
  // The total is stored as signed and the available size as unsigned, and the readers below use
  // the getter that matches each.
  info.Set("disk_totalsize", static_cast<int64_t>(total / kMiB));
  info.Set("disk_size", available / kMiB);
}

}  // namespace

void GetAppdataDiskSize(Variant* info) {
  if (!info) return;
  WriteDisk(*info);
  VELMO_LOG(Trace) << "total size:" << info->GetInteger("disk_totalsize")
                   << " available size:" << info->GetUint64("disk_size");
}

void CheckDiskInfo(Variant* info) {
  if (!info) return;
  WriteDisk(*info);
  const uint64_t size = info->GetUint64("disk_size");
  const uint64_t threshold = kThreshold.Get();
  info->Set("disk_threshold", threshold);
  // The comparison is strict. With the default threshold of 0, at least one whole MiB must be
  // free.
  info->Set("disk_enough", size > threshold);
  VELMO_LOG(Trace) << " size: " << size << " threshold: " << threshold;
}

bool isDiskFreeSpaceEnough(const std::string& path, uint64_t threshold) {
  util::deviceinfo::DiskSpaceInfo disk;
  util::deviceinfo::GetDiskSpace(path, disk);
  // The division rounds down, so 1.9 MiB counts as 1 and does not exceed a threshold of 1.
  const uint64_t available = disk.available_bytes / kMiB;
  VELMO_LOG(Trace) << "available_size: " << available << " disk_threshold: " << threshold;
  return available > threshold;
}

std::string ConvertCloudStorageByteToString(uint64_t bytes, bool) {
  // Units are binary: 1610612736 bytes are 1.5 times kGiB and become "1.50" before
  // RemoveInvalidDecimals(), then get "GB". 524288 bytes become "0.50" and get "MB".
  const bool is_large = bytes >= kGiB;
  const float size = static_cast<float>(bytes) / (is_large ? kGiB : kMiB);
  return RemoveInvalidDecimals(FloatToFixedString(size, /*precision=*/2)) + (is_large ? "GB" : "MB");
}

}  // namespace velmo_common::utils

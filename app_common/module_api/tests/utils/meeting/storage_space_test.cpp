/*
 * Checks the disk space tests and the text for cloud storage sizes. Byte counts are cut down to
 * whole mebibytes before they are compared, and the free space must be greater than the threshold,
 * not equal to it. The platform calls are replaced by answers with chosen values, so the limits
 * can be hit exactly.
 */
#include "module_api/utils/meeting/storage_space.h"

#include <gtest/gtest.h>

#include "testing/client.h"
#include "util/deviceinfo.h"
#include "windows/shell.h"

namespace velmo_common::utils {
namespace {

constexpr uint64_t kMiB = 1 << 20;

TEST(StorageSpace, IsEnoughAboveTheThreshold) {
  platform_test::Client client;
  const auto check = [&](uint64_t available) {
    client.Answer(windows::GetDiskFreeSpaceExW, [available](const char16_t*, uint64_t* free, uint64_t* total) {
      *free = available;
      *total = 500 * kMiB + 1;
      return true;
    });
    Variant info = VariantMap{{"page", "cache"}};
    CheckDiskInfo(&info);
    return info;
  };
  EXPECT_EQ(check(kMiB)["disk_enough"], true);
  // One byte less than a mebibyte counts as zero, which is not enough even without a configured
  // threshold.
  EXPECT_EQ(check(kMiB - 1)["disk_enough"], false);
  client.settings["meeting.disk_size_threshold"] = uint64_t{100};
  EXPECT_EQ(check(101 * kMiB)["disk_enough"], true);
  // This rounds down to 100, equal to the threshold and so not enough. The existing page key is
  // kept beside the added values.
  EXPECT_EQ(check(101 * kMiB - 1), (VariantMap{{"page", "cache"},
                                               {"disk_directory", client.folder + "/AppData/Roaming"},
                                               {"disk_totalsize", 500},
                                               {"disk_size", 100},
                                               {"disk_threshold", 100},
                                               {"disk_enough", false}}));

  // A failed system call must still yield a size, namely 0.
  client.Answer(windows::GetDiskFreeSpaceExW, false);
  Variant info;
  GetAppdataDiskSize(&info);
  EXPECT_EQ(info["disk_size"], 0);
}

TEST(StorageSpace, CountsWholeMebibytes) {
  platform_test::Client client;
  const std::pair<uint64_t, bool> kSpaces[] = {
      {100 * kMiB, false}, {101 * kMiB - 1, false}, {101 * kMiB, true}, {0, false}};
  for (const auto& [available, is_enough] : kSpaces) {
    // The init capture is needed because C++17 does not let a lambda capture a structured binding
    // by name. For 0 bytes the query itself fails, which also counts as not enough.
    client.Answer(util::deviceinfo::GetDiskSpace, [available = available](const auto&, auto& info) {
      info.available_bytes = available;
      return available != 0;
    });
    EXPECT_EQ(isDiskFreeSpaceEnough("/data", 100), is_enough) << available;
  }
}

TEST(StorageSpace, FormatsCloudSizesWithoutTrailingZeros) {
  // The unit is chosen from the byte count before rounding: one byte below a gibibyte stays in MB
  // and rounds up to "1024MB", while the next byte gives "1GB".
  const std::pair<uint64_t, const char*> kSizes[] = {
      {0, "0MB"},          {1572864, "1.5MB"},    {536870912, "512MB"}, {1073741823, "1024MB"},
      {1073741824, "1GB"}, {1610612736, "1.5GB"}, {10737418240, "10GB"}};
  for (const auto& [bytes, text] : kSizes) EXPECT_EQ(ConvertCloudStorageByteToString(bytes, false), text);
}

}  // namespace
}  // namespace velmo_common::utils

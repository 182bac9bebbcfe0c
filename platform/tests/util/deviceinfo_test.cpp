/*
 * Checks reading a program's version from its file, and the queries for device id, CPU and disk
 * space. The programs are built in memory and written to the client's folder.
 */
#include "util/deviceinfo.h"

#include <gtest/gtest.h>

#include <fstream>
#include <string>

#include "testing/client.h"

namespace util::deviceinfo {
namespace {

TEST(GetFileVersion, ReadsTheVersionResource) {
  platform_test::Client client;
  std::string path = client.folder + "/program.exe";
  // The explicit length keeps the NUL byte and what follows it, which a plain literal would cut
  // off.
  std::string program("MZ\x90\0...", 7);
  // The name is stored as UTF-16, so each letter is followed by a zero byte.
  for (char letter : std::string("VS_VERSION_INFO")) program += {letter, '\0'};
  program += std::string("\0\0\0\0\xBD\x04\xEF\xFE\0\0\1\0", 12);  // NUL, padding, signature, structure version
  // Four little-endian 16-bit numbers: 2, 5, 0x3039 = 12345 and 3. Each pair is stored with its
  // second number first, which gives 5.2.3.12345.
  std::string version("\2\0\5\0\x39\x30\3\0", 8);
  struct {
    std::string content, version;
  } cases[] = {
      {program + version, "5.2.3.12345"},
      {program + version.substr(1), ""},
      {"MZ without resources", ""},
      {"a text with " + program + version, ""},
      {"", ""},
  };
  for (const auto& [content, expected] : cases) {
    std::ofstream(path, std::ios::binary) << content;
    EXPECT_EQ(GetFileVersion(path), expected);
  }
  EXPECT_EQ(GetFileVersion(client.folder), "");
  EXPECT_EQ(GetFileVersion(client.folder + "/missing.exe"), "");
}

TEST(DeviceInfo, ReportsDeviceIdCpuAndDiskSpace) {
  platform_test::Client client;
  EXPECT_EQ(GetUniqueDeviceId().size(), 32u);
  EXPECT_EQ(GetUniqueDeviceId(), GetUniqueDeviceId());
  EXPECT_EQ(GetCpuComputingPower().find_first_not_of("0123456789"), std::string::npos);

  DiskSpaceInfo disk;
  EXPECT_TRUE(GetDiskSpace(client.folder, disk));
  EXPECT_GT(disk.available_bytes, 0u);
  uint64_t available = disk.available_bytes;
  EXPECT_FALSE(GetDiskSpace(client.folder + "/missing", disk));
  // A failed query leaves the earlier value in place.
  EXPECT_EQ(disk.available_bytes, available);
}

}  // namespace
}  // namespace util::deviceinfo

/*
 * Checks how IsMachineSupportVideoHD() weighs a JSON list of processors against the computing
 * power of the machine. A name in the list decides first, and the power limit applies if no name
 * matches.
 */
#include "module_api/utils/meeting/hd_video.h"

#include <gtest/gtest.h>

#include "testing/client.h"
#include "util/deviceinfo.h"

namespace velmo_common::utils {
namespace {

using util::deviceinfo::CpuInfo;

TEST(HdVideo, NeedsAListedOrPowerfulProcessor) {
  platform_test::Client client;
  client.Answer(util::deviceinfo::GetCpuInfo, std::vector<CpuInfo>{{"Fast 5"}, {"Slow"}});
  // Without a usable integer frequency_limit the limit is 13500, so "9000" as a string or 9000.0
  // leaves a power of 9000 too low. Names match whole and regardless of case: "FAST 5" matches but
  // "fast" does not. A supported name wins over an unsupported one.
  const std::tuple<const char*, const char*, bool> kCases[] = {
      {"", "13500", true},
      {"", "13499", false},
      {"no JSON", "13500", true},
      {R"({"frequency_limit": 9000})", "9000", true},
      {R"({"frequency_limit": 9000})", "8999", false},
      {R"({"frequency_limit": "9000"})", "9000", false},
      {R"({"frequency_limit": 9000.0})", "9000", false},
      {R"({"support": ["other", "FAST 5"], "unsupport": ["fast 5"]})", "0", true},
      {R"({"support": ["fast"], "unsupport": ["fast 5"]})", "99999", false},
      {R"({"support": "fast 5"})", "0", false},
  };
  for (const auto& [list, power, is_supported] : kCases) {
    client.Answer(util::deviceinfo::GetCpuComputingPower, power);
    EXPECT_EQ(IsMachineSupportVideoHD(list), is_supported) << list << " " << power;
  }
}

TEST(HdVideo, UsesTheServersListIfNoneIsGiven) {
  platform_test::Client client;
  client.Answer(util::deviceinfo::GetCpuInfo, std::vector<CpuInfo>{{"Fast 5"}});
  client.Answer(util::deviceinfo::GetCpuComputingPower, "0");
  client.SetSwitch("inmeeting", "video_hd_machine_list", R"({"support": ["fast 5"]})");
  EXPECT_TRUE(IsMachineSupportVideoHD(nullptr));
  // An empty string is a given list without entries, so the switch is not consulted.
  EXPECT_FALSE(IsMachineSupportVideoHD(""));
  client.Answer(util::deviceinfo::GetCpuInfo, std::vector<CpuInfo>());
  EXPECT_FALSE(IsMachineSupportVideoHD(nullptr));
}

}  // namespace
}  // namespace velmo_common::utils

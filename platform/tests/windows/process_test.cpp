#include "windows/process.h"

#include <gmock/gmock.h>

#include <vector>

#include "testing/client.h"
#include "windows/error.h"

namespace windows {
namespace {

TEST(K32QueryWorkingSet, ReportsThePageCountIfTheBufferIsTooSmall) {
  platform_test::Client client;
  client.computer.working_set = {0x1001, 0x2100};
  struct {
    uint32_t words;
    bool fits;
    std::vector<uint32_t> written;
  } cases[] = {{0, false, {}}, {2, false, {2, 0}}, {3, true, {2, 0x1001, 0x2100}}};
  for (const auto& [words, fits, written] : cases) {
    std::vector<uint32_t> buffer(words);
    EXPECT_EQ(K32QueryWorkingSet(GetCurrentProcess(), buffer.data(), words * 4), fits);
    EXPECT_EQ(buffer, written);
    if (!fits) {
      EXPECT_EQ(GetLastError(), ERROR_BAD_LENGTH);
    }
  }

  PROCESS_MEMORY_COUNTERS_EX counters;
  ASSERT_TRUE(K32GetProcessMemoryInfo(GetCurrentProcess(), &counters, sizeof counters));
  SYSTEM_INFO system;
  GetSystemInfo(&system);
  EXPECT_EQ(counters.WorkingSetSize, 2 * system.dwPageSize);
  EXPECT_EQ(counters.PrivateUsage, system.dwPageSize);
}

}  // namespace
}  // namespace windows

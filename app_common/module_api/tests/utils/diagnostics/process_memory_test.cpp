#include "module_api/utils/diagnostics/process_memory.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <cstdint>
#include <functional>
#include <string>

#include "testing/client.h"
#include "windows/process.h"

namespace velmo_common::utils::vmleak {
namespace {

using platform_test::Client;

constexpr size_t kPagesPerMegabyte = 256;
constexpr uint32_t kPrivatePage = 0x7000F0FF, kSharedPage = 0x100;

void SetPages(Client& client, size_t private_pages, size_t shared_pages = 0) {
  client.computer.working_set.assign(shared_pages, kSharedPage);
  client.computer.working_set.resize(shared_pages + private_pages, kPrivatePage);
}

void UseOldWindows(Client& client) {
  client.Answer(windows::GetVersionExW, [](windows::OSVERSIONINFOW* version) {
    version->dwMajorVersion = 5;
    return true;
  });
}

// Makes the size probe report `count` pages, and the second query end with `second_succeeds`. That query fills the
// buffer with one private page, then shared ones, and claims more pages than fit.
void SetQueries(Client& client, uint32_t count, bool second_succeeds) {
  client.Answer(windows::K32QueryWorkingSet, [=](windows::HANDLE, void* buffer, uint32_t size) {
    auto* words = static_cast<uint32_t*>(buffer);
    const bool is_probe = size == 2 * sizeof *words;
    std::fill_n(words, size / sizeof *words, kSharedPage);
    words[0] = is_probe ? count : UINT32_MAX;
    words[1] = kPrivatePage;
    return is_probe || second_succeeds;
  });
}

TEST(ProcessMemory, CountsPrivatePagesExceptOnOldWindows) {
  Client client;
  SetPages(client, kPagesPerMegabyte / 2, 100);
  EXPECT_EQ(VmGetCurrentProcessMemory(), 0.5f);
  SetPages(client, 40 * kPagesPerMegabyte, kPagesPerMegabyte);
  EXPECT_EQ(VmGetCurrentProcessMemory(), 40.0f);
  UseOldWindows(client);
  EXPECT_EQ(VmGetCurrentProcessMemory(), 41.0f);
}

TEST(ProcessMemory, StaysWithinItsBuffer) {
  Client client;
  SetQueries(client, 10, true);
  EXPECT_EQ(VmGetCurrentProcessMemory(), 1.0f / kPagesPerMegabyte);
}

TEST(ProcessMemory, ReturnsZeroUntilTheBufferCanBeAllocated) {
  Client client;
  SetQueries(client, UINT32_MAX, true);
  EXPECT_EQ(VmGetCurrentProcessMemory(), 0.0f);
  EXPECT_THAT(client.TakeLog(), testing::ElementsAre(testing::StartsWith("failed to get process memory 5 ")));
  SetQueries(client, 10, true);
  EXPECT_GT(VmGetCurrentProcessMemory(), 0.0f);
}

TEST(ProcessMemory, ReturnsTheLastReadingOnFailure) {
  const struct {
    int logged_step;
    std::function<void(Client&)> fail;
  } cases[] = {
      {1, [](Client& client) { client.Answer(windows::GetCurrentProcess, nullptr); }},
      {2, [](Client& client) { client.Answer(windows::GetVersionExW, false); }},
      {3, [](Client& client) { UseOldWindows(client), client.Answer(windows::K32GetProcessMemoryInfo, false); }},
      {6, [](Client& client) { SetQueries(client, 10, false); }},
      {7, [](Client& client) { SetQueries(client, UINT32_MAX, true); }},
      {0, [](Client& client) { client.Answer(windows::K32QueryWorkingSet, false); }},
      {0, [](Client& client) { SetPages(client, 0); }},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.logged_step);
    Client client;
    SetPages(client, kPagesPerMegabyte);
    ASSERT_EQ(VmGetCurrentProcessMemory(), 1.0f);
    SetPages(client, 2 * kPagesPerMegabyte);
    test.fail(client);
    EXPECT_EQ(VmGetCurrentProcessMemory(), 1.0f);
    const auto failure =
        testing::StartsWith("failed to get process memory " + std::to_string(test.logged_step) + " error code ");
    ASSERT_EQ(client.log.size(), test.logged_step ? 1u : 0u);
    EXPECT_THAT(client.TakeLog(), testing::Each(failure));
  }
}

}  // namespace
}  // namespace velmo_common::utils::vmleak

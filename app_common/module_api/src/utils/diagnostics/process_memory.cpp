#include "module_api/utils/diagnostics/process_memory.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <limits>

#include "module_api/utils/foundation/log.h"
#include "windows/error.h"
#include "windows/process.h"

namespace velmo_common::utils::vmleak {
namespace {

constexpr uint32_t kFirstVersionWithPrivatePages = 6;
constexpr uint32_t kSharedPageFlag = 0x100;
constexpr uint64_t kSlackBytes = 4096;
constexpr uint32_t kKibi = 1024;

// The numbers appear in the log.
enum class Step { kProcess = 1, kVersion = 2, kMemoryInfo = 3, kAllocate = 5, kWorkingSet = 6, kReallocate = 7 };

// Holds the number of pages, followed by one entry for each page. It is kept between calls and never freed.
uint32_t* buffer = nullptr;
uint32_t buffer_bytes = 0;

uint64_t last_reading_bytes = 0;

// Logs the failure and returns 0, which stands for "no reading".
uint64_t Fail(Step step) {
  const uint32_t error = windows::GetLastError();
  VELMO_LOG(Trace) << "failed to get process memory " << static_cast<int>(step) << " error code " << error;
  return 0;
}

// Leaves the buffer unchanged on failure.
bool ReserveBuffer(uint32_t page_count) {
  const uint64_t needed = (uint64_t{page_count} + 1) * sizeof *buffer;
  if (needed <= buffer_bytes) return true;
  if (needed + kSlackBytes > std::numeric_limits<uint32_t>::max()) return false;

  const auto bytes = static_cast<uint32_t>(needed + kSlackBytes);
  void* grown = std::realloc(buffer, bytes);
  if (!grown) return false;
  buffer = static_cast<uint32_t*>(grown);
  buffer_bytes = bytes;
  return true;
}

uint64_t CountPrivatePages(windows::HANDLE process) {
  uint32_t probe[2] = {};
  if (!windows::K32QueryWorkingSet(process, probe, sizeof probe) &&
      windows::GetLastError() != windows::ERROR_BAD_LENGTH)
    return 0;
  if (probe[0] == 0) return 0;
  if (!ReserveBuffer(probe[0])) return Fail(buffer ? Step::kReallocate : Step::kAllocate);
  if (!windows::K32QueryWorkingSet(process, buffer, buffer_bytes)) return Fail(Step::kWorkingSet);

  // The working set may have changed between the two queries.
  const uint32_t count = std::min<uint32_t>(buffer[0], buffer_bytes / sizeof *buffer - 1);
  const uint32_t* pages = buffer + 1;
  return std::count_if(pages, pages + count, [](uint32_t page) { return !(page & kSharedPageFlag); });
}

// Returns 0 on failure.
uint64_t ReadBytes() {
  windows::SYSTEM_INFO system{};
  windows::GetSystemInfo(&system);
  const windows::HANDLE process = windows::GetCurrentProcess();
  if (!process) return Fail(Step::kProcess);

  windows::OSVERSIONINFOW version{};
  version.dwOSVersionInfoSize = sizeof version;
  if (!windows::GetVersionExW(&version)) return Fail(Step::kVersion);
  if (version.dwMajorVersion >= kFirstVersionWithPrivatePages) return CountPrivatePages(process) * system.dwPageSize;

  windows::PROCESS_MEMORY_COUNTERS_EX counters{};
  if (!windows::K32GetProcessMemoryInfo(process, &counters, sizeof counters)) return Fail(Step::kMemoryInfo);
  return counters.WorkingSetSize;
}

// Returns kilobytes.
uint64_t GetCurrentProcessMemoryForWin() {
  if (const uint64_t bytes = ReadBytes()) last_reading_bytes = bytes;
  return last_reading_bytes / kKibi;
}

}  // namespace

float VmGetCurrentProcessMemory() { return static_cast<float>(GetCurrentProcessMemoryForWin()) / kKibi; }

}  // namespace velmo_common::utils::vmleak

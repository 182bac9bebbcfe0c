/*
 * Measures the memory of the current process in megabytes. From Windows major version 6 on it
 * counts the working-set pages that are not shared and multiplies by the page size; before that it
 * takes the whole working set. Failed steps yield 0, which the caller replaces with the last good
 * reading. That reading and the page buffer live in one per-process state that is used here
 * without a lock.
 */
#include "module_api/utils/diagnostics/process_memory.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <limits>

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/process_singleton.h"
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

// Holds the number of pages, followed by one entry for each page.
struct WorkingSetBuffer {
  WorkingSetBuffer() = default;
  // The destructor frees the block, so a copy would free it twice.
  WorkingSetBuffer(const WorkingSetBuffer&) = delete;
  WorkingSetBuffer& operator=(const WorkingSetBuffer&) = delete;
  ~WorkingSetBuffer() { std::free(words); }

  // Leaves the buffer unchanged on failure.
  bool Reserve(uint32_t page_count) {
    // Widened to 64 bits before adding, so that a huge page count cannot wrap to a small size. For
    // 1000 pages this gives 1001 * 4 = 4004 bytes, and 8100 are allocated, enough for up to 2024
    // pages.
    const uint64_t needed = (uint64_t{page_count} + 1) * sizeof *words;
    if (needed <= bytes) return true;
    if (needed + kSlackBytes > std::numeric_limits<uint32_t>::max()) return false;

    const auto new_bytes = static_cast<uint32_t>(needed + kSlackBytes);
    // A failed realloc leaves the old block valid, so its result must not overwrite the pointer
    // before the check.
    void* grown = std::realloc(words, new_bytes);
    if (!grown) return false;
    words = static_cast<uint32_t*>(grown);
    bytes = new_bytes;
    return true;
  }

  uint32_t* words = nullptr;
  uint32_t bytes = 0;
};

struct MemoryState {
  WorkingSetBuffer buffer;  // Kept between calls, so that most of them allocate nothing.
  uint64_t last_reading_bytes = 0;
};
MemoryState& State() { return ProcessSingleton<MemoryState>::Get(); }

// Logs the failure and returns 0, which stands for "no reading".
uint64_t Fail(Step step) {
  // Read before logging, which could itself change the last error.
  const uint32_t error = windows::GetLastError();
  VELMO_LOG(Trace) << "failed to get process memory " << static_cast<int>(step) << " error code " << error;
  return 0;
}

uint64_t CountPrivatePages(windows::HANDLE process) {
  uint32_t probe[2] = {};
  // The probe has room for one entry only, so ERROR_BAD_LENGTH is the expected outcome and still
  // delivers the page count in the first word.
  if (!windows::K32QueryWorkingSet(process, probe, sizeof probe) &&
      windows::GetLastError() != windows::ERROR_BAD_LENGTH)
    return 0;
  if (probe[0] == 0) return 0;

  WorkingSetBuffer& buffer = State().buffer;
  // A failed Reserve keeps the old pointer, which tells a first allocation from a later growth.
  if (!buffer.Reserve(probe[0])) return Fail(buffer.words ? Step::kReallocate : Step::kAllocate);
  if (!windows::K32QueryWorkingSet(process, buffer.words, buffer.bytes)) return Fail(Step::kWorkingSet);

  // The working set may have changed between the two queries.
  const uint32_t count = std::min<uint32_t>(buffer.words[0], buffer.bytes / sizeof *buffer.words - 1);
  const uint32_t* pages = buffer.words + 1;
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
  // A failed reading leaves the previous one in place; the result is 0 only until the first
  // success.
  if (const uint64_t bytes = ReadBytes()) State().last_reading_bytes = bytes;
  return State().last_reading_bytes / kKibi;
}

}  // namespace

float VmGetCurrentProcessMemory() { return static_cast<float>(GetCurrentProcessMemoryForWin()) / kKibi; }

}  // namespace velmo_common::utils::vmleak

/*
 * Answers system and process queries from fixed constants and the working set of the current
 * stage's computer, a list with one entry per page. The memory totals and the page list both
 * derive from that list, so they agree as long as it stays unchanged. The process handle goes to
 * OUTSIDE only, so the figures are the same for each handle.
 */
#include "windows/process.h"

#include <algorithm>
#include <cstring>
#include <vector>

#include "testing/outside.h"
#include "windows/error.h"
#include "windows/last_error.h"

namespace windows {
namespace {

// These are the sizes of the 32-bit layout: five 4-byte numbers and 128 UTF-16 units make 276
// bytes, and eleven 4-byte members make 44.
static_assert(sizeof(OSVERSIONINFOW) == 276 && sizeof(PROCESS_MEMORY_COUNTERS_EX) == 44);

constexpr OSVERSIONINFOW kWindows10 = {sizeof(OSVERSIONINFOW), 10, 0, 19045, 2, u""};
constexpr uint32_t kPageSize = 4096;
// The bit in a working-set entry that marks the page as shared; Memory counts entries without it
// as private.
constexpr uint32_t kSharedPage = 0x100;
// The pseudo handle that Windows uses for the current process. It needs no closing.
constexpr intptr_t kThisProcess = -1;

const std::vector<uint32_t>& Pages() { return platform_test::CurrentStage().computer.working_set; }

bool Version(OSVERSIONINFOW* version) {
  // The caller must fill in the size first. The copy below then sets it again along with the other
  // members.
  if (version->dwOSVersionInfoSize != sizeof *version) return false;
  *version = kWindows10;
  return true;
}

// Three entries, one of them with the shared bit, give a working set of 3 * 4096 = 12288 bytes and
// a private usage of 2 * 4096 = 8192. The peak equals the current size, as no history is kept.
bool Memory(PROCESS_MEMORY_COUNTERS_EX* counters, uint32_t size) {
  if (size != sizeof *counters) return false;
  auto is_private = [](uint32_t page) { return !(page & kSharedPage); };
  *counters = {};
  counters->cb = sizeof *counters;
  counters->WorkingSetSize = counters->PeakWorkingSetSize = Pages().size() * kPageSize;
  counters->PrivateUsage = std::count_if(Pages().begin(), Pages().end(), is_private) * kPageSize;
  return true;
}

// Fills the buffer with a count followed by that many entries, so three pages need (3 + 1) * 4 =
// 16 bytes. A smaller buffer with room for at least 4 bytes still receives the count before the
// call fails, and a caller can size the next attempt from it.
bool WorkingSet(void* buffer, uint32_t size) {
  uint32_t count = Pages().size();
  if (size >= sizeof count) std::memcpy(buffer, &count, sizeof count);
  if (size < (count + 1) * sizeof count) {
    SetLastError(ERROR_BAD_LENGTH);
    return false;
  }
  std::copy(Pages().begin(), Pages().end(), static_cast<uint32_t*>(buffer) + 1);
  return true;
}

}  // namespace

void GetSystemInfo(SYSTEM_INFO* info) { OUTSIDE(windows::GetSystemInfo, void(info->dwPageSize = kPageSize), info); }

HANDLE GetCurrentProcess() { return OUTSIDE(windows::GetCurrentProcess, reinterpret_cast<HANDLE>(kThisProcess)); }

bool GetVersionExW(OSVERSIONINFOW* version) { return OUTSIDE(windows::GetVersionExW, Version(version), version); }

bool K32GetProcessMemoryInfo(HANDLE process, PROCESS_MEMORY_COUNTERS_EX* counters, uint32_t size) {
  return OUTSIDE(windows::K32GetProcessMemoryInfo, Memory(counters, size), process, counters, size);
}

bool K32QueryWorkingSet(HANDLE process, void* buffer, uint32_t size) {
  return OUTSIDE(windows::K32QueryWorkingSet, WorkingSet(buffer, size), process, buffer, size);
}

}  // namespace windows

#pragma once

#include <cstdint>

namespace windows {

// The structures keep the sizes of a 32-bit program in every build, because callers pass them as numbers.
using HANDLE = void*;
struct SYSTEM_INFO {
  uint32_t dwPageSize;
};
struct OSVERSIONINFOW {  // 276 bytes
  uint32_t dwOSVersionInfoSize, dwMajorVersion, dwMinorVersion, dwBuildNumber, dwPlatformId;
  char16_t szCSDVersion[128];
};
struct PROCESS_MEMORY_COUNTERS_EX {  // 44 bytes
  uint32_t cb, PageFaultCount, PeakWorkingSetSize, WorkingSetSize, QuotaPeakPagedPoolUsage, QuotaPagedPoolUsage,
      QuotaPeakNonPagedPoolUsage, QuotaNonPagedPoolUsage, PagefileUsage, PeakPagefileUsage, PrivateUsage;
};

void GetSystemInfo(SYSTEM_INFO* info);
HANDLE GetCurrentProcess();
bool GetVersionExW(OSVERSIONINFOW* version);  // false for a wrong size; major version 10
bool K32GetProcessMemoryInfo(HANDLE process, PROCESS_MEMORY_COUNTERS_EX* counters,
                             uint32_t size);  // false for a wrong size
// Fills a 32-bit count and behind it one 32-bit entry a page; bit 0x100 marks a shared page. Too little room: only the
// count, false and ERROR_BAD_LENGTH.
bool K32QueryWorkingSet(HANDLE process, void* buffer, uint32_t size);

}  // namespace windows

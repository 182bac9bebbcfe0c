#pragma once

#include <cstdint>

// The Windows calls for system and process memory information. See windows/error.h for the conventions.
//
// OSVERSIONINFOW and PROCESS_MEMORY_COUNTERS_EX have their 32-bit sizes in every build.

namespace windows {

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

// Returns false if `dwOSVersionInfoSize` is wrong. The Linux implementation reports major version 10.
bool GetVersionExW(OSVERSIONINFOW* version);

// Returns false if `size` is wrong.
bool K32GetProcessMemoryInfo(HANDLE process, PROCESS_MEMORY_COUNTERS_EX* counters, uint32_t size);

// Writes a 32-bit count followed by one 32-bit entry per page, in which bit 0x100 marks a shared page. If the buffer is
// too small, writes only the count and fails with ERROR_BAD_LENGTH.
bool K32QueryWorkingSet(HANDLE process, void* buffer, uint32_t size);

}  // namespace windows

#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Information about the computer and its operating system.

namespace util::deviceinfo {

struct CpuInfo {
  std::string model_name;
};
struct DiskSpaceInfo {
  uint64_t available_bytes = 0;
};

std::string GetOSName();
std::string GetOSVersion();
std::string GetDeviceModel();

// Returns an id that stays the same across restarts.
std::string GetUniqueDeviceId();

// May return an empty list.
std::vector<CpuInfo> GetCpuInfo();

// Returns the sum of the clock rates of all cores in MHz, as a string.
std::string GetCpuComputingPower();

// Returns false and leaves `info` unchanged on failure.
bool GetDiskSpace(const std::string& path, DiskSpaceInfo& info);

// Returns the version of an executable file, such as "5.2.3.4", or "" if it has none.
std::string GetFileVersion(const std::string& path);

}  // namespace util::deviceinfo

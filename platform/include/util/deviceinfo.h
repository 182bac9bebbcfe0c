#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace util::deviceinfo {

struct CpuInfo {
  std::string model_name;
};
struct DiskSpaceInfo {
  uint64_t available_bytes = 0;
  uint64_t total_bytes = 0;
};

std::string GetOSName();
std::string GetOSVersion();
std::string GetDeviceModel();
std::string GetUniqueDeviceId();                                  // the same at every start
std::vector<CpuInfo> GetCpuInfo();                                // may be empty
std::string GetCpuComputingPower();                               // all cores' clock rates in MHz, added up, as text
bool GetDiskSpace(const std::string& path, DiskSpaceInfo& info);  // false: info stays as it was
std::string GetFileVersion(const std::string& path);              // "5.2.3.4" of a program file; "" when it has none

}  // namespace util::deviceinfo

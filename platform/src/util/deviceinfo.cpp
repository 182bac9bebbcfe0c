/*
 * Describes the computer with data from uname(), /proc, /sys, /etc and the file system. Each
 * public function passes its locally computed answer to OUTSIDE, along with its own arguments if
 * it has any. Text that cannot be read comes back empty instead of raising an error.
 */
#include "util/deviceinfo.h"

#include <sys/utsname.h>

#include <cstring>
#include <filesystem>
#include <fstream>

#include "base/file.h"
#include "testing/outside.h"
#include "util/crypto.h"
#include "util/file.h"
#include "util/slashes.h"
#include "util/stringhelp.h"

namespace util::deviceinfo {

static base::variant::Variant Fields(const DiskSpaceInfo& info) {
  return base::variant::VariantMap{{"available_bytes", info.available_bytes}};
}

namespace {

utsname System() {
  // Zeroed, so the fields are empty strings if uname() fails.
  utsname system = {};
  uname(&system);
  return system;
}

std::string FirstLine(const char* file) {
  std::string line;
  // If the file cannot be opened, nothing is read and the line stays empty.
  std::getline(std::ifstream(file), line);
  return line;
}

// Returns a hash of the machine id, because the id itself must not be exposed.
std::string DeviceId() {
  std::string id = FirstLine("/etc/machine-id");
  // Falls back to the host name if the machine id is missing or empty.
  return util::crypto::Md5("velmo device " + (id.empty() ? System().nodename : id));
}

// Returns the value of the /proc/cpuinfo field `name` for each core.
std::vector<std::string> OfEachCore(const std::string& name) {
  std::vector<std::string> values;
  std::ifstream cores("/proc/cpuinfo");
  for (std::string line; std::getline(cores, line);) {
    size_t colon = line.find(": ");
    // Trims the padding between name and colon. In "cpu MHz\t\t: 2400.000", the name is "cpu MHz"
    // and the value starts two characters after the colon's position. Lines without ": " are
    // skipped.
    if (colon != std::string::npos && line.substr(0, line.find_last_not_of("\t ", colon - 1) + 1) == name) {
      values.push_back(line.substr(colon + 2));
    }
  }
  return values;
}

std::vector<CpuInfo> Cpus() {
  std::vector<CpuInfo> cpus;
  for (std::string& name : OfEachCore("model name")) cpus.push_back({std::move(name)});
  return cpus;
}

// Adds up the MHz values of all cores and drops the fraction: four cores at 2400.5 give "9602".
// The result is "0" if no core lists a rate.
std::string ComputingPower() {
  double power = 0;
  for (const std::string& rate : OfEachCore("cpu MHz")) power += std::strtod(rate.c_str(), nullptr);
  return std::to_string(static_cast<int64_t>(power));
}

bool DiskSpace(const std::string& path, DiskSpaceInfo& info) {
  std::error_code error;
  auto space = std::filesystem::space(util::file::WithSlashes(path), error);
  // On failure, `info` keeps its old contents.
  if (!error) info = {space.available};
  return !error;
}

// Precedes the version in the resources of a Windows executable: a UTF-16 name followed by a signature.
constexpr char kVersionMark[] = "V\0S\0_\0V\0E\0R\0S\0I\0O\0N\0_\0I\0N\0F\0O\0\0\0\0\0\xBD\x04\xEF\xFE";

// Finds the version by searching the program's bytes for the mark, without parsing the resource
// tables. Returns an empty string if the file is no Windows executable, has no mark or ends too
// early.
std::string FileVersion(const std::string& path) {
  std::string program;
  base::file::ParseAppResFile(path, /*mode=*/2, &program);
  if (!util::stringhelp::StartsWith(program, "MZ")) return "";
  // The mark contains NUL characters, so its length must be given explicitly. Subtracting 1 leaves
  // out the literal's own terminator.
  std::string_view mark(kVersionMark, sizeof kVersionMark - 1);
  size_t found = program.find(mark);
  // The signature is followed by the structure's own version, then by the file version with each pair of numbers
  // swapped.
  struct {
    // Each pair is a little-endian 32-bit number with the more significant part in its upper half.
    // The values 2, 1, 4, 3 in file order therefore mean version 1.2.3.4.
    uint16_t structure[2], second, first, fourth, third;
  } version;
  // The struct takes 12 bytes. The check for npos must come first, because the subtraction is only
  // meaningful after a match.
  if (found == std::string::npos || program.size() - found - mark.size() < sizeof version) return "";
  // Copies the bytes, because the match may be at an address that is not aligned for uint16_t.
  std::memcpy(&version, program.data() + found + mark.size(), sizeof version);
  return util::stringhelp::Join({std::to_string(version.first), std::to_string(version.second),
                                 std::to_string(version.third), std::to_string(version.fourth)},
                                ".");
}

}  // namespace

std::string GetOSName() { return OUTSIDE(deviceinfo::GetOSName, System().sysname); }

std::string GetOSVersion() { return OUTSIDE(deviceinfo::GetOSVersion, System().release); }

std::string GetDeviceModel() {
  return OUTSIDE(deviceinfo::GetDeviceModel, FirstLine("/sys/class/dmi/id/product_name"));
}

std::string GetUniqueDeviceId() { return OUTSIDE(deviceinfo::GetUniqueDeviceId, DeviceId()); }

std::vector<CpuInfo> GetCpuInfo() { return OUTSIDE(deviceinfo::GetCpuInfo, Cpus()); }

std::string GetCpuComputingPower() { return OUTSIDE(deviceinfo::GetCpuComputingPower, ComputingPower()); }

bool GetDiskSpace(const std::string& path, DiskSpaceInfo& info) {
  return OUTSIDE(deviceinfo::GetDiskSpace, DiskSpace(path, info), path, info);
}

std::string GetFileVersion(const std::string& path) {
  return OUTSIDE(deviceinfo::GetFileVersion, FileVersion(path), path);
}

}  // namespace util::deviceinfo

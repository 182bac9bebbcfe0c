/*
 * Answers display queries from the monitors of the current stage's computer. The config functions
 * describe active monitors as paths with two modes each: a caller asks for the buffer sizes, runs
 * the query, and then resolves the adapter and id pairs to names with DisplayConfigGetDeviceInfo.
 * EnumDisplayDevicesW goes by output name and index instead, and covers inactive monitors too. The
 * monitors are only read.
 */
#include "windows/display.h"

#include <algorithm>
#include <string>
#include <vector>

#include "testing/outside.h"
#include "windows/error.h"
#include "windows/last_error.h"
#include "windows/write_text.h"

namespace windows {
namespace {

using platform_test::Monitor;

constexpr uint32_t kModeOfSource = 1;  // the counterpart of DISPLAYCONFIG_MODE_INFO_TYPE_TARGET
// One source mode and one target mode. Count and Query both use this number, so the sizes that one
// reports satisfy the other.
constexpr uint32_t kModesPerPath = 2;

const std::vector<Monitor>& Monitors() { return platform_test::CurrentStage().computer.monitors; }

// Tests a single bit, so a monitor may carry other flags and still count as active.
std::vector<Monitor> Active() {
  std::vector<Monitor> active;
  for (const Monitor& monitor : Monitors()) {
    if (monitor.flags & DISPLAYCONFIG_PATH_ACTIVE) active.push_back(monitor);
  }
  return active;
}

// With three monitors of which two are active, this reports 2 paths and 4 modes.
int32_t Count(uint32_t* paths, uint32_t* modes) {
  *paths = Active().size();
  *modes = *paths * kModesPerPath;
  return ERROR_SUCCESS;
}

// On entry the two counts give the room in the arrays, on success the number of elements written.
// Two active monitors need room for 2 paths and 4 modes; with room for 2 and 3 nothing is written
// and the counts stay as they were. The set of monitors may change after the sizes were asked for,
// so callers should handle this error.
int32_t Query(uint32_t* paths, DISPLAYCONFIG_PATH_INFO* path, uint32_t* modes, DISPLAYCONFIG_MODE_INFO* mode) {
  std::vector<Monitor> active = Active();
  if (*paths < active.size() || *modes < active.size() * kModesPerPath) return ERROR_INSUFFICIENT_BUFFER;
  // The names bind to the members of Monitor by position, so their number and order must follow
  // the struct. Modes come in pairs: path i has its source mode at 2i and its target mode at 2i +
  // 1.
  for (const auto& [adapter, source, target, flags, output, name, description] : active) {
    *path++ = {{adapter, source}, {adapter, target}, flags};
    *mode++ = {kModeOfSource, source, adapter};
    *mode++ = {DISPLAYCONFIG_MODE_INFO_TYPE_TARGET, target, adapter};
  }
  *paths = active.size();
  *modes = active.size() * kModesPerPath;
  return ERROR_SUCCESS;
}

// Writes the monitor's name into the request structure that begins with `header`.
template <class Request, size_t kRoom>
int32_t Name(DISPLAYCONFIG_DEVICE_INFO_HEADER* header, uint32_t Monitor::*id, std::u16string Monitor::*name,
             char16_t (Request::*out)[kRoom]) {
  // The cast below is valid only if the header begins a whole Request, so the caller must have set
  // the size to match.
  if (header->size != sizeof(Request)) return ERROR_INVALID_PARAMETER;
  for (const Monitor& monitor : Monitors()) {
    // An id counts only together with its adapter, so both must match. The search covers inactive
    // monitors too and stops at the first match.
    if (monitor.adapter == header->adapterId && monitor.*id == header->id) {
      WriteText(monitor.*name, reinterpret_cast<Request*>(header)->*out);
      return ERROR_SUCCESS;
    }
  }
  return ERROR_INVALID_PARAMETER;
}

int32_t Name(DISPLAYCONFIG_DEVICE_INFO_HEADER* header) {
  switch (header->type) {
    case DISPLAYCONFIG_DEVICE_INFO_GET_SOURCE_NAME:
      // A source resolves to its output name, the same string that EnumDisplayDevicesW reports as
      // DeviceName, so a caller can join the results of the two interfaces on it.
      return Name(header, &Monitor::source, &Monitor::output, &DISPLAYCONFIG_SOURCE_DEVICE_NAME::viewGdiDeviceName);
    case DISPLAYCONFIG_DEVICE_INFO_GET_TARGET_NAME:
      return Name(header, &Monitor::target, &Monitor::name,
                  &DISPLAYCONFIG_TARGET_DEVICE_NAME::monitorFriendlyDeviceName);
    default:
      return ERROR_INVALID_PARAMETER;
  }
}

// Reports the error both as the result and as the thread's last error. Success is stored as well
// and replaces an earlier error.
int32_t NameAndLastError(DISPLAYCONFIG_DEVICE_INFO_HEADER* header) {
  int32_t error = Name(header);
  SetLastError(error);
  return error;
}

// Returns each output once, even if it drives several monitors.
std::vector<std::u16string> Outputs() {
  std::vector<std::u16string> outputs;
  for (const Monitor& monitor : Monitors()) {
    // Keeps the order of first appearance, which gives each output its index in FindDevice.
    if (std::find(outputs.begin(), outputs.end(), monitor.output) == outputs.end()) outputs.push_back(monitor.output);
  }
  return outputs;
}

// With a null device the index counts distinct outputs; with an output name it counts the monitors
// on that output. A caller can step the index up from 0 until the result is false.
bool FindDevice(const char16_t* device, uint32_t index, DISPLAY_DEVICEW* out) {
  // The caller must set cb before the call, or nothing is filled in.
  if (out->cb != sizeof *out) return false;
  if (!device) {
    std::vector<std::u16string> outputs = Outputs();
    if (index >= outputs.size()) return false;
    WriteText(outputs[index], out->DeviceName);
    WriteText(std::u16string(), out->DeviceString);
    return true;
  }
  uint32_t found = 0;
  for (const Monitor& monitor : Monitors()) {
    // The increment runs only for monitors on the wanted output, because || skips it for the
    // others. For index 1, the first match compares 0 with 1 and is passed over, and the second
    // compares 1 with 1 and is taken.
    if (monitor.output != device || found++ != index) continue;
    std::string number = std::to_string(index);
    // The digits are ASCII, so widening them one by one gives correct UTF-16. Index 0 yields the
    // output name followed by \Monitor0.
    WriteText(monitor.output + u"\\Monitor" + std::u16string(number.begin(), number.end()), out->DeviceName);
    WriteText(monitor.description, out->DeviceString);
    return true;
  }
  return false;
}

}  // namespace

// The search by adapter in Name depends on this operator.
bool operator==(const LUID& a, const LUID& b) { return a.LowPart == b.LowPart && a.HighPart == b.HighPart; }

// The flags go to OUTSIDE only; Count reports active paths whatever the caller passes.
int32_t GetDisplayConfigBufferSizes(uint32_t flags, uint32_t* paths, uint32_t* modes) {
  return OUTSIDE(windows::GetDisplayConfigBufferSizes, Count(paths, modes), flags, paths, modes);
}

int32_t QueryDisplayConfig(uint32_t flags, uint32_t* paths, DISPLAYCONFIG_PATH_INFO* path, uint32_t* modes,
                           DISPLAYCONFIG_MODE_INFO* mode) {
  return OUTSIDE(windows::QueryDisplayConfig, Query(paths, path, modes, mode), flags, paths, path, modes, mode);
}

int32_t DisplayConfigGetDeviceInfo(DISPLAYCONFIG_DEVICE_INFO_HEADER* request) {
  return OUTSIDE(windows::DisplayConfigGetDeviceInfo, NameAndLastError(request), request);
}

bool EnumDisplayDevicesW(const char16_t* device, uint32_t index, DISPLAY_DEVICEW* out) {
  return OUTSIDE(windows::EnumDisplayDevicesW, FindDevice(device, index, out), device, index, out);
}

}  // namespace windows

#include "module_api/utils/system/displays.h"

#include <algorithm>
#include <vector>

#include "module_api/utils/foundation/log.h"
#include "util/stringhelp.h"
#include "windows/display.h"
#include "windows/error.h"

namespace velmo_common::utils::system {
namespace {

using util::stringhelp::UnicodeToUtf8;
using Names = std::map<std::string, std::string>;

// Queries the source or target name of a display device. Returns false on failure, in which case `name` is not valid.
template <class Name>
bool GetDeviceName(uint32_t type, windows::LUID adapter, uint32_t id, Name& name) {
  name = {};
  name.header = {type, sizeof name, adapter, id};
  if (windows::DisplayConfigGetDeviceInfo(&name.header) == windows::ERROR_SUCCESS) return true;
  VELMO_LOG(Warning) << "::DisplayConfigGetDeviceInfo failed, error code: " << windows::GetLastError();
  return false;
}

// Returns the name that the target monitor reports for itself, or an empty string if it reports none.
std::string GetMonitorName(const windows::DISPLAYCONFIG_PATH_TARGET_INFO& target,
                           const std::vector<windows::DISPLAYCONFIG_MODE_INFO>& modes) {
  const bool has_mode = std::any_of(modes.begin(), modes.end(), [&](const auto& mode) {
    return mode.infoType == windows::DISPLAYCONFIG_MODE_INFO_TYPE_TARGET && mode.id == target.id &&
           mode.adapterId == target.adapterId;
  });
  windows::DISPLAYCONFIG_TARGET_DEVICE_NAME name;
  if (!has_mode ||
      !GetDeviceName(windows::DISPLAYCONFIG_DEVICE_INFO_GET_TARGET_NAME, target.adapterId, target.id, name)) {
    return "";
  }
  const std::string text = UnicodeToUtf8(name.monitorFriendlyDeviceName);
  VELMO_LOG(Trace) << "monitor_device_name:" << text;
  return text;
}

void QueryMonitorInfos(Names& monitors, const std::vector<windows::DISPLAYCONFIG_PATH_INFO>& paths,
                       const std::vector<windows::DISPLAYCONFIG_MODE_INFO>& modes) {
  VELMO_LOG(Trace) << "path_array_count:" << paths.size();
  for (const auto& path : paths) {
    const auto& source = path.sourceInfo;
    windows::DISPLAYCONFIG_SOURCE_DEVICE_NAME name;
    if (path.flags != windows::DISPLAYCONFIG_PATH_ACTIVE ||
        !GetDeviceName(windows::DISPLAYCONFIG_DEVICE_INFO_GET_SOURCE_NAME, source.adapterId, source.id, name)) {
      continue;
    }
    monitors.emplace(UnicodeToUtf8(name.viewGdiDeviceName), GetMonitorName(path.targetInfo, modes));
  }
}

// Returns the monitor names keyed by output, or an empty map if the display configuration cannot be read.
Names GetMonitorInfos() {
  Names monitors;
  uint32_t path_count = 0;
  uint32_t mode_count = 0;
  int32_t result = windows::GetDisplayConfigBufferSizes(windows::QDC_ONLY_ACTIVE_PATHS, &path_count, &mode_count);
  if (result == windows::ERROR_SUCCESS) {
    std::vector<windows::DISPLAYCONFIG_PATH_INFO> paths(path_count);
    std::vector<windows::DISPLAYCONFIG_MODE_INFO> modes(mode_count);
    result = windows::QueryDisplayConfig(windows::QDC_ONLY_ACTIVE_PATHS, &path_count, paths.data(), &mode_count,
                                         modes.data());
    if (result == windows::ERROR_SUCCESS) {
      paths.resize(path_count);  // The count may have dropped since the size query.
      modes.resize(mode_count);
      QueryMonitorInfos(monitors, paths, modes);
    }
  }
  if (result != windows::ERROR_SUCCESS) VELMO_LOG(Notice) << "result:" << result;
  return monitors;
}

// Returns the output that a monitor is attached to: "\\.\DISPLAY1" for "\\.\DISPLAY1\Monitor0".
std::string GetOutputName(const windows::DISPLAY_DEVICEW& monitor) {
  const std::string name = UnicodeToUtf8(monitor.DeviceName);
  return name.find("Monitor") == std::string::npos ? name : name.substr(0, name.rfind('\\'));
}

}  // namespace

std::map<std::string, std::string> GetScreensInfo() {
  VELMO_LOG(Trace) << "";
  const Names monitors = GetMonitorInfos();
  Names screens;
  windows::DISPLAY_DEVICEW adapter{};
  windows::DISPLAY_DEVICEW monitor{};
  adapter.cb = monitor.cb = sizeof(windows::DISPLAY_DEVICEW);
  for (uint32_t i = 0; windows::EnumDisplayDevicesW(/*device=*/nullptr, i, &adapter); ++i) {
    for (uint32_t j = 0; windows::EnumDisplayDevicesW(adapter.DeviceName, j, &monitor); ++j) {
      VELMO_LOG(Trace) << "raw Display name: " << UnicodeToUtf8(monitor.DeviceName);
      const std::string output = GetOutputName(monitor);
      const std::string device = UnicodeToUtf8(monitor.DeviceString);
      VELMO_LOG(Trace) << "Display name: " << output << ",device:" << device;

      const auto found = monitors.find(output);
      const bool is_known = found != monitors.end();
      const std::string& name = is_known && !found->second.empty() ? found->second : device;
      VELMO_LOG(Trace) << (is_known ? "" : "monitor_info_list not find, ") << "insert Display name: " << output
                       << ",device:" << name;
      screens.emplace(output, name);
    }
  }
  return screens;
}

}  // namespace velmo_common::utils::system

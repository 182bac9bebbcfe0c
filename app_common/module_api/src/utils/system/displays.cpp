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

// Asks for one of the two names of a display device. False: it was refused, and `name` says nothing.
template <class Name>
bool GetDeviceName(uint32_t type, windows::LUID adapter, uint32_t id, Name& name) {
  name = {};
  name.header = {type, sizeof name, adapter, id};
  if (windows::DisplayConfigGetDeviceInfo(&name.header) == windows::ERROR_SUCCESS) return true;
  VELMO_LOG(Warning) << "::DisplayConfigGetDeviceInfo failed, error code: " << windows::GetLastError();
  return false;
}

// The name that the monitor at the end of the path reports about itself; empty when it doesn't.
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

// By output; empty when the display configuration can't be read.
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
      paths.resize(path_count);  // there may be fewer by now
      modes.resize(mode_count);
      QueryMonitorInfos(monitors, paths, modes);
    }
  }
  if (result != windows::ERROR_SUCCESS) VELMO_LOG(Notice) << "result:" << result;
  return monitors;
}

// "\\.\DISPLAY1\Monitor0" stands for a monitor at the output "\\.\DISPLAY1".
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
  for (uint32_t i = 0; windows::EnumDisplayDevicesW(nullptr, i, &adapter); ++i) {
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

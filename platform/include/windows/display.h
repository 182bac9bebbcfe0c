#pragma once

#include <cstdint>

// The Windows calls for enumerating displays. See windows/error.h for the conventions.

namespace windows {

// Identifies a display adapter. Source and target ids are unique only within one adapter.
struct LUID {
  uint32_t LowPart;
  int32_t HighPart;
};

bool operator==(const LUID& a, const LUID& b);

constexpr uint32_t QDC_ONLY_ACTIVE_PATHS = 2, DISPLAYCONFIG_PATH_ACTIVE = 1, DISPLAYCONFIG_MODE_INFO_TYPE_TARGET = 2,
                   DISPLAYCONFIG_DEVICE_INFO_GET_SOURCE_NAME = 1, DISPLAYCONFIG_DEVICE_INFO_GET_TARGET_NAME = 2;

struct DISPLAYCONFIG_PATH_SOURCE_INFO {
  LUID adapterId;
  uint32_t id;
};
struct DISPLAYCONFIG_PATH_TARGET_INFO {
  LUID adapterId;
  uint32_t id;
};
struct DISPLAYCONFIG_PATH_INFO {
  DISPLAYCONFIG_PATH_SOURCE_INFO sourceInfo;
  DISPLAYCONFIG_PATH_TARGET_INFO targetInfo;
  uint32_t flags;
};
struct DISPLAYCONFIG_MODE_INFO {
  uint32_t infoType;
  uint32_t id;
  LUID adapterId;
};
struct DISPLAYCONFIG_DEVICE_INFO_HEADER {
  uint32_t type;
  uint32_t size;
  LUID adapterId;
  uint32_t id;
};
struct DISPLAYCONFIG_SOURCE_DEVICE_NAME {
  DISPLAYCONFIG_DEVICE_INFO_HEADER header;
  char16_t viewGdiDeviceName[32];
};
struct DISPLAYCONFIG_TARGET_DEVICE_NAME {
  DISPLAYCONFIG_DEVICE_INFO_HEADER header;
  char16_t monitorFriendlyDeviceName[64];
};
struct DISPLAY_DEVICEW {
  uint32_t cb;
  char16_t DeviceName[32];
  char16_t DeviceString[128];
};

// Gets the array sizes that QueryDisplayConfig() needs.
int32_t GetDisplayConfigBufferSizes(uint32_t flags, uint32_t* paths, uint32_t* modes);

// On input, `paths` and `modes` are the capacities of the arrays; on output, the numbers of entries written. Returns
// ERROR_INSUFFICIENT_BUFFER and writes nothing if an array is too small.
int32_t QueryDisplayConfig(uint32_t flags, uint32_t* paths, DISPLAYCONFIG_PATH_INFO* path, uint32_t* modes,
                           DISPLAYCONFIG_MODE_INFO* mode);

// `request` is the header of a DISPLAYCONFIG_SOURCE_DEVICE_NAME or DISPLAYCONFIG_TARGET_DEVICE_NAME, with `size` set to
// the size of the whole structure. Also sets the value of GetLastError().
int32_t DisplayConfigGetDeviceInfo(DISPLAYCONFIG_DEVICE_INFO_HEADER* request);

// Enumerates the adapters if `device` is null, or else the monitors of that adapter. Returns false if `index` is past
// the last one or `out->cb` is not the size of the structure.
bool EnumDisplayDevicesW(const char16_t* device, uint32_t index, DISPLAY_DEVICEW* out);

}  // namespace windows

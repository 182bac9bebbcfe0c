#pragma once

#include <cstdint>

namespace windows {

struct LUID {
  uint32_t LowPart;
  int32_t HighPart;
};
bool operator==(const LUID& a, const LUID& b);  // ids are unique only within one adapter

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

// The numbers of paths and modes that QueryDisplayConfig needs room for. It takes the room and answers what it wrote;
// too little: ERROR_INSUFFICIENT_BUFFER, nothing written.
int32_t GetDisplayConfigBufferSizes(uint32_t flags, uint32_t* paths, uint32_t* modes);
int32_t QueryDisplayConfig(uint32_t flags, uint32_t* paths, DISPLAYCONFIG_PATH_INFO* path, uint32_t* modes,
                           DISPLAYCONFIG_MODE_INFO* mode);
// The header of one of the two names, its `size` that of the whole structure. Sets GetLastError too.
int32_t DisplayConfigGetDeviceInfo(DISPLAYCONFIG_DEVICE_INFO_HEADER* request);
// Null: adapters; an adapter's name: its monitors. False behind the last one, and when `cb` is not the structure's
// size.
bool EnumDisplayDevicesW(const char16_t* device, uint32_t index, DISPLAY_DEVICEW* out);

}  // namespace windows

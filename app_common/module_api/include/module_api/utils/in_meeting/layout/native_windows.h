#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "module_api/export.h"
#include "velmosdk/meeting_service.h"

// Looks up the desktop's native windows through the meeting service. Each IWindowInfo is released to the service when
// its last shared pointer is destroyed. Main thread only.
namespace velmo_common::utils::inmeeting {

VELMO_EXPORT std::vector<std::shared_ptr<velmosdk::IWindowInfo>> GetAllWindowInfoList();

// These return null if there is no such window.
VELMO_EXPORT std::shared_ptr<velmosdk::IWindowInfo> GetWindowInfoById(int64_t id);
VELMO_EXPORT std::shared_ptr<velmosdk::IWindowInfo> GetWindowRectById(int64_t id);

// `callback` runs on the main thread after the call has returned. Without a service, it runs immediately with an empty
// result.
VELMO_EXPORT void GetAllWindowInfoListAsync(
    std::function<void(std::vector<std::shared_ptr<velmosdk::IWindowInfo>>)> callback);
VELMO_EXPORT void GetWindowInfoByIdAsync(int64_t id,
                                         std::function<void(std::shared_ptr<velmosdk::IWindowInfo>)> callback);

}  // namespace velmo_common::utils::inmeeting

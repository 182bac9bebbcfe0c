/*
 * Fetches window information from the meeting service and ties its release to shared pointers. The
 * synchronous functions wrap the raw pointers they receive, while the asynchronous ones pass the
 * callback on to the service. Without a service, callers get an empty list or a null pointer.
 */
#include "module_api/utils/in_meeting/layout/native_windows.h"

#include <utility>

#include "velmosdk/services.h"

namespace velmo_common::utils::inmeeting {
namespace {

using velmosdk::IWindowInfo;
using velmosdk::utils::service::GetMeetingService;

// Null needs its own branch, since a shared_ptr built from a null pointer and a deleter would
// still run the deleter. The deleter looks the service up again at release time, because the
// handle may outlive the service that created it.
std::shared_ptr<IWindowInfo> Wrap(IWindowInfo* window) {
  if (!window) return nullptr;
  return {window, [](IWindowInfo* released) {
            if (auto* service = GetMeetingService()) service->ReleaseWindowInfo(released);
          }};
}

}  // namespace

std::vector<std::shared_ptr<IWindowInfo>> GetAllWindowInfoList() {
  std::vector<IWindowInfo*> windows;
  if (auto* service = GetMeetingService()) service->GetWindowInfoList(windows);
  std::vector<std::shared_ptr<IWindowInfo>> wrapped;
  // Null entries stay in the list as empty pointers, so positions are kept and callers must check
  // each element.
  for (IWindowInfo* window : windows) wrapped.push_back(Wrap(window));
  return wrapped;
}

std::shared_ptr<IWindowInfo> GetWindowInfoById(int64_t id) {
  auto* service = GetMeetingService();
  return Wrap(service ? service->GetWindowInfo(id) : nullptr);
}

std::shared_ptr<IWindowInfo> GetWindowRectById(int64_t id) {
  auto* service = GetMeetingService();
  return Wrap(service ? service->GetWindowRect(id) : nullptr);
}

void GetAllWindowInfoListAsync(std::function<void(std::vector<std::shared_ptr<IWindowInfo>>)> callback) {
  if (auto* service = GetMeetingService()) {
    service->GetWindowInfoListAsync(std::move(callback));
  } else if (callback) {
    // Without a service the callback runs at once, before this function returns, so callers must
    // be ready for a direct call.
    callback({});
  }
}

void GetWindowInfoByIdAsync(int64_t id, std::function<void(std::shared_ptr<IWindowInfo>)> callback) {
  if (auto* service = GetMeetingService()) {
    service->GetWindowInfoAsync(id, std::move(callback));
  } else if (callback) {
    callback(nullptr);
  }
}

}  // namespace velmo_common::utils::inmeeting

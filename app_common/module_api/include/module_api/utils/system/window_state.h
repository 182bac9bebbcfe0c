#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "velmosdk/client_types.h"

// Accesses the client's window state service, which tracks the frame and handler of each window. `scheme` is the URL of
// the window's page. All functions return false if the service is missing. Main thread only.
namespace velmo_common::utils::window_state {

VELMO_EXPORT bool RegisterScheme(const std::string& scheme, velmo::WindowState::StateType type, uint64_t value);
VELMO_EXPORT bool UnRegisterScheme(const std::string& scheme, velmo::WindowState::StateType type, uint64_t value);

// These return false and leave their outputs unchanged if the scheme is unknown or has no frame or handler.
VELMO_EXPORT bool QueryWindowFrame(const std::string& scheme, int& first, int& second, int& third, int& fourth);
VELMO_EXPORT bool QueryWindowHandler(const std::string& scheme, const void** handler);

}  // namespace velmo_common::utils::window_state

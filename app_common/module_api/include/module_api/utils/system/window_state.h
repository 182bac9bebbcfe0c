#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "velmosdk/client_types.h"

// Frame and handler of windows, which the client's window-state service keeps by the name of a scheme. All answer false
// when the client has no such service. Main looper.
namespace velmo_common::utils::window_state {

VELMO_EXPORT bool RegisterScheme(const std::string& scheme, velmo::WindowState::StateType type, uint64_t value);
VELMO_EXPORT bool UnRegisterScheme(const std::string& scheme, velmo::WindowState::StateType type, uint64_t value);

// False, and nothing written, when the scheme is unknown or has none.
VELMO_EXPORT bool QueryWindowFrame(const std::string& scheme, int& first, int& second, int& third, int& fourth);
VELMO_EXPORT bool QueryWindowHandler(const std::string& scheme, const void** handler);

}  // namespace velmo_common::utils::window_state

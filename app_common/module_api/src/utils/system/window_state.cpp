#include "module_api/utils/system/window_state.h"

#include <utility>

#include "framework/models/window_state.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::window_state {
namespace {

using velmo::WindowState::StateType;

// Indexes into the argument array. The service writes its results from kFrame onwards.
constexpr int kScheme = 0, kValue = 1, kStateType = 2, kFrame = 3, kHandler = 8;

// Returns false only if the service is missing. The service's own return value is not meaningful.
bool CallService(models::window_state::Call function, Variant& arguments) {
  auto* service = framework::module::GetAppModuleService(ModelOf(function));
  if (service) service->Call(function, &arguments);
  return service != nullptr;
}

bool ChangeScheme(models::window_state::Call function, const std::string& scheme, StateType type, uint64_t value) {
  Variant arguments;
  arguments[kScheme] = scheme;
  arguments[kValue] = value;
  arguments[kStateType] = type;
  return CallService(function, arguments);
}

}  // namespace

bool RegisterScheme(const std::string& scheme, StateType type, uint64_t value) {
  return ChangeScheme(models::window_state::kRegisterScheme, scheme, type, value);
}

bool UnRegisterScheme(const std::string& scheme, StateType type, uint64_t value) {
  return ChangeScheme(models::window_state::kUnregisterScheme, scheme, type, value);
}

bool QueryWindowFrame(const std::string& scheme, int& first, int& second, int& third, int& fourth) {
  Variant arguments;
  arguments[kScheme] = scheme;
  CallService(models::window_state::kGetWindowFrame, arguments);
  if (!arguments.HasAt(kFrame)) return false;
  int* const frame[] = {&first, &second, &third, &fourth};
  for (int i = 0; i < 4; ++i) *frame[i] = arguments[kFrame + i].AsInt32();
  return true;
}

bool QueryWindowHandler(const std::string& scheme, const void** handler) {
  Variant arguments;
  arguments[kScheme] = scheme;
  CallService(models::window_state::kGetWindowHandler, arguments);
  const void* found = std::as_const(arguments)[kHandler].AsPtr();
  if (found) *handler = found;
  return found != nullptr;
}

}  // namespace velmo_common::utils::window_state

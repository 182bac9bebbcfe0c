#pragma once

#include "framework/module.h"

namespace velmo_common::utils {

// Returns whether the application provides any models at all.
inline bool HasModelRegistry() {
  auto* runtime = framework::module::GetModuleService()->GetAppModuleRuntime();
  return runtime && runtime->GetModelRegistry();
}

}  // namespace velmo_common::utils

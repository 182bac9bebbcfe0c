#pragma once

#include <cstdint>

#include "framework/model.h"
#include "framework/module.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// Like CallModel(), but uses P2PCall(). `target` is a user id, the caller's subscriber key, or 0 for none.
template <class Function>
bool CallModelP2P(Function function, uint64_t target, const Variant& parameter = Variant::Null()) {
  framework::Model* model = framework::module::GetAppModuleModel(ModelOf(function));
  return model && model->P2PCall(function, target, parameter.IsNull() ? nullptr : &parameter, /*result=*/nullptr);
}

}  // namespace velmo_common::utils

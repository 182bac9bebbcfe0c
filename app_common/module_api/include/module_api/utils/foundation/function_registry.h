#pragma once

#include <functional>
#include <string>
#include <typeinfo>
#include <unordered_map>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Lets the client's modules call each other's functions by name. Register all functions at start-up, before any call.
namespace velmo_common::utils {

struct FunctionInfo {
  // Receives pointers to the arguments, their count and their types. It must check the types itself.
  std::function<Variant(const void** args, unsigned int count, const std::type_info** types)> function;
};

// Returns the registry, keyed by function name. Never null.
VELMO_EXPORT std::unordered_map<std::string, FunctionInfo>* GetFuncMap();

// Returns the function's result, or null if `name` is not registered.
VELMO_EXPORT Variant Call(const std::string& name, const void** args, unsigned int count, const std::type_info** types);

// Always returns true.
VELMO_EXPORT bool CheckTypeInfo();

}  // namespace velmo_common::utils

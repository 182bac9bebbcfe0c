#pragma once

#include <functional>
#include <string>
#include <typeinfo>
#include <unordered_map>

#include "module_api/utils/foundation/variant.h"

// Through this the client's modules call each other's functions by name. They register at start-up, before any call.
namespace velmo_common::utils {

struct FunctionInfo {
  // Gets the arguments' addresses, their count and their types, which it checks itself.
  std::function<Variant(const void** args, unsigned int count, const std::type_info** types)> function;
};

std::unordered_map<std::string, FunctionInfo>* GetFuncMap();  // by name; never null

// Null when no function has that name.
Variant Call(const std::string& name, const void** args, unsigned int count, const std::type_info** types);

bool CheckTypeInfo();  // true

}  // namespace velmo_common::utils

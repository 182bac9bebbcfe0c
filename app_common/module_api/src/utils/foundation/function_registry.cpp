/*
 * Calls functions by name through a map shared by the whole process.
 */
#include "module_api/utils/foundation/function_registry.h"

#include "module_api/utils/foundation/log.h"

namespace velmo_common::utils {

std::unordered_map<std::string, FunctionInfo>* GetFuncMap() {
  // Created at first use, so that registration works even during static initialization.
  static std::unordered_map<std::string, FunctionInfo> functions;
  return &functions;
}

// Arguments and types pass through unchecked, so they must match what the registered function
// expects. An unknown name yields a null result.
Variant Call(const std::string& name, const void** args, unsigned int count, const std::type_info** types) {
  const auto found = GetFuncMap()->find(name);
  if (found == GetFuncMap()->end() || !found->second.function) {
    VELMO_LOG(Error) << "function has not register: " << name;
    return nullptr;
  }
  return found->second.function(args, count, types);
}

bool CheckTypeInfo() { return true; }

}  // namespace velmo_common::utils

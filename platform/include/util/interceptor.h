#pragma once

#include <string>

#include "base/variant.h"

namespace util::interceptor {

// Lets the host application override functions of the library. Keys have the form "AREA::Function".
class IMethodInterceptor {
 public:
  virtual ~IMethodInterceptor() = default;

  // Returns true to skip the function, which then returns `result`. `args` may be null.
  virtual bool BeforeCall(const std::string& key, const base::variant::Variant* args,
                          base::variant::Variant* result) = 0;

  virtual void AfterCall(const std::string& key, const base::variant::Variant* args,
                         const base::variant::Variant& result) = 0;
};

// Returns null if the host has not set an interceptor.
IMethodInterceptor* GetInterceptor();

}  // namespace util::interceptor

#pragma once

#include <string>

#include "base/variant.h"

namespace util::interceptor {

// Lets the host answer a function in our place. Keys read "AREA::Function".
class IMethodInterceptor {
 public:
  virtual ~IMethodInterceptor() = default;
  // True: answered, `result` holds it and the function does no more. `args` may be null.
  virtual bool BeforeCall(const std::string& key, const base::variant::Variant* args,
                          base::variant::Variant* result) = 0;
  virtual void AfterCall(const std::string& key, const base::variant::Variant* args,
                         const base::variant::Variant& result) = 0;
};

IMethodInterceptor* GetInterceptor();  // null when the host set none

}  // namespace util::interceptor

/*
 * Supplies null as the default interceptor, so callers must handle null.
 */
#include "util/interceptor.h"

#include "testing/outside.h"

namespace util::interceptor {

IMethodInterceptor* GetInterceptor() { return OUTSIDE(interceptor::GetInterceptor, nullptr); }

}  // namespace util::interceptor

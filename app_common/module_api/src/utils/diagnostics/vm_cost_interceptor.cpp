/*
 * Measures view-model calls by pairing each end with its recorded beginning on a stack, and
 * reports those above the threshold with their module name.
 */
#include "utils/diagnostics/vm_cost_interceptor.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "base/analytics.h"
#include "util/time.h"

namespace velmo_common::utils::vmleak {
namespace {

constexpr uint64_t kThresholdMs = 100;

}  // namespace

void VmCostInterceptor::Begin(Call call) {
  call.start_ms = util::time::GetTickTimestampMsec();
  running_.push_back(call);
}

void VmCostInterceptor::ReportFunctionCost(const Runtime* runtime, const Call& call) {
  // Searches from the back, so that a recursive call is matched with its own beginning and not
  // with the outer one.
  const auto begun = std::find_if(running_.rbegin(), running_.rend(), [&](const Call& other) {
    return other.kind == call.kind && other.view_model_type == call.view_model_type && other.action == call.action;
  });
  // The interceptor is usually installed inside a call, and so misses the beginning of that one.
  if (begun == running_.rend()) return;
  const uint64_t duration_ms = util::time::GetTickTimestampMsec() - begun->start_ms;

  // This also drops inner calls that ended with an exception.
  running_.erase(std::prev(begun.base()), running_.end());

  const char* module_name = runtime ? runtime->GetName() : nullptr;
  // A call of exactly 100 ms is not reported.
  if (duration_ms <= kThresholdMs || !module_name) return;
  base::analytics::LogEventWithProperties("e#vm_function_monitor_report",
                                          {{"vm_func_module_name", module_name},
                                           {"vm_func_type", std::to_string(call.view_model_type)},
                                           {"vm_func_action", std::to_string(call.action)},
                                           {"vm_func_kind", std::to_string(call.kind)},
                                           {"vm_func_duration", std::to_string(duration_ms)}});
}

}  // namespace velmo_common::utils::vmleak

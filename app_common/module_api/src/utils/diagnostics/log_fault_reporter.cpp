#include "utils/diagnostics/log_fault_reporter.h"

#include <algorithm>
#include <cstddef>

#include "module_api/utils/foundation/analytics.h"
#include "util/time.h"

namespace velmo_common::utils::customreport {
namespace {

constexpr size_t kMaxFaults = 10;

thread_local bool is_parsing = false;

}  // namespace

void LogFaultReporter::ParseLogFault(const base::log::LogInfo& line) {
  if (!enabled_ || std::exchange(is_parsing, true)) return;
  if (auto report = Count(line, util::time::GetServerTimestampMsec())) {
    analytics::LogEventWithProperties("e#client_logfault_report", std::move(*report));
  }
  is_parsing = false;
}

std::optional<LogFaultReporter::Properties> LogFaultReporter::Count(const base::log::LogInfo& line, uint64_t now_ms) {
  std::lock_guard guard(mutex_);
  const std::pair key(line.file, line.function);
  if (faults_.size() < kMaxFaults || faults_.count(key)) ++faults_.try_emplace(key, Fault{line}).first->second.count;
  ++total_;

  // `now_ms` can be earlier than the last report, because another thread has reported meanwhile or the clock was set
  // back. The distance is therefore absolute: if the clock went back by the whole time span, a report is due.
  const uint64_t distance_ms = std::max(now_ms, last_report_ms_) - std::min(now_ms, last_report_ms_);
  if (distance_ms < static_cast<uint64_t>(time_span_ms_)) return std::nullopt;

  const auto by_count = [](const auto& a, const auto& b) { return a.second.count < b.second.count; };
  const base::log::LogInfo& worst = std::max_element(faults_.begin(), faults_.end(), by_count)->second.first_line;
  Properties report{{"logfault_src", worst.file},
                    {"logfault_func", worst.function},
                    {"logfault_line", std::to_string(worst.line)},
                    {"logfault_content", worst.text},
                    {"logfault_count", std::to_string(total_)}};
  last_report_ms_ = now_ms;
  faults_.clear();
  total_ = 0;
  return report;
}

}  // namespace velmo_common::utils::customreport

#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <utility>

#include "base/log.h"

namespace velmo_common::utils::customreport {

// Counts the errors in the log by source file and function, and reports the most frequent one at most once per time
// span. Thread-safe.
class LogFaultReporter {
 public:
  void SetEnabled(bool enabled) { enabled_ = enabled; }
  void SetTimeSpan(int64_t time_span_ms) { time_span_ms_ = time_span_ms; }

  // Counts an error line and sends a report if one is due. Ignores errors that the call itself logs.
  void ParseLogFault(const base::log::LogInfo& line);

 private:
  using Properties = std::map<std::string, std::string>;

  struct Fault {
    base::log::LogInfo first_line;
    int64_t count = 0;
  };

  // Returns the properties of the report if one is due, and then starts counting anew.
  std::optional<Properties> Count(const base::log::LogInfo& line, uint64_t now_ms);

  std::atomic<bool> enabled_{false};
  std::atomic<int64_t> time_span_ms_{0};

  // Guards the members below. Nothing is logged or sent while it is held.
  std::mutex mutex_;
  std::map<std::pair<std::string, std::string>, Fault> faults_;  // The keys are pairs of file and function.
  int64_t total_ = 0;                                            // Includes the errors that did not fit into `faults_`.
  uint64_t last_report_ms_ = 0;
};

}  // namespace velmo_common::utils::customreport

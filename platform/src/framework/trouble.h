#pragma once

#include <map>
#include <string>

namespace framework {

// Notifies the "MultiThread" delegate that a main-thread object was used on another thread. Thread-safe.
void ReportMultiThread(const std::string& event, const std::map<std::string, std::string>& properties);

}  // namespace framework

#pragma once

#include <map>
#include <string>

namespace framework {

// Tells the delegate for "MultiThread" that something of the main looper was used on another thread. Any thread.
void ReportMultiThread(const std::string& event, const std::map<std::string, std::string>& properties);

}  // namespace framework

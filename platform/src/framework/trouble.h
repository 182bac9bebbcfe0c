#pragma once

#include <map>
#include <string>

namespace framework {

// Something of the main looper was used on another thread: to whoever has set a delegate for "MultiThread". Any thread.
void ReportMultiThread(const std::string& event, const std::map<std::string, std::string>& properties);

}  // namespace framework

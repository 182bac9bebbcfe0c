#pragma once

#include <map>
#include <string>

namespace framework {

inline constexpr char kMultiThread[] = "MultiThread";  // something of the main looper was used on another thread

// To whoever has set a delegate for the kind. Any thread.
void ReportTrouble(const std::string& kind, const std::string& event,
                   const std::map<std::string, std::string>& properties);

}  // namespace framework

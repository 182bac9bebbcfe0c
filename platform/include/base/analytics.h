#pragma once

#include <map>
#include <string>

namespace base::analytics {

// Any thread. A table that is handed over with std::move stays as it was: some callers go on using it.
void LogEvent(const std::string& event);
void LogEventWithProperty(const std::string& event, const std::string& key, const std::string& value);
void LogEventWith2Properties(const std::string& event, const std::string& key1, const std::string& value1,
                             const std::string& key2, const std::string& value2);
void LogEventWithProperties(const std::string& event, const std::map<std::string, std::string>& properties);
void ActiveABTest(const std::string& first, const std::string& second);

}  // namespace base::analytics

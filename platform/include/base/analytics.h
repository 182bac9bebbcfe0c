#pragma once

#include <map>
#include <string>

// Reports analytics events. May be called on any thread.

namespace base::analytics {

void LogEvent(const std::string& event);
void LogEventWithProperty(const std::string& event, const std::string& key, const std::string& value);
void LogEventWith2Properties(const std::string& event, const std::string& key1, const std::string& value1,
                             const std::string& key2, const std::string& value2);

// Leaves `properties` unchanged even if it is passed with std::move, because some callers keep using it.
void LogEventWithProperties(const std::string& event, const std::map<std::string, std::string>& properties);

void ActiveABTest(const std::string& first, const std::string& second);

}  // namespace base::analytics

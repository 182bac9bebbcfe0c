#pragma once

#include <map>
#include <string>

#include "module_api/utils/foundation/variant.h"

// Events of the client. Any thread.
namespace velmo_common::utils {

namespace analytics {

void LogEvent(const std::string& event);
void LogEventWithProperty(const std::string& event, const std::string& key, const std::string& value);
void LogEventWithIntProperty(const std::string& event, const std::string& key, int value);
void LogEventWithBoolProperty(const std::string& event, const std::string& key, bool value);  // "1" or "0"
void LogEventWith2Properties(const std::string& event, const std::string& key1, const std::string& value1,
                             const std::string& key2, const std::string& value2);
// LogEventWithProperties("e#join#button#click", {{"from", "home"}}). Adds the architecture, also to the caller's map.
void LogEventWithProperties(const std::string& event, std::map<std::string, std::string>&& properties);
// The event that a view names for a user's action, if it does. HandleAction calls it first; `arguments` may be null.
void LogActionEvent(const Variant* arguments);
void ActiveABTest(const std::string& first, const std::string& second);

}  // namespace analytics

// The platform's timeline; nothing happens when the client has none. An event is named by three texts or by one.
namespace timeline {

using Properties = std::map<std::string, std::string>;

void LogEvent(const std::string& first, const std::string& second, const std::string& third);
void LogEvent(const std::string& name);
void LogEventWithProperty(const std::string& first, const std::string& second, const std::string& third,
                          const std::string& key, const std::string& value);
void LogEventWithProperties(const std::string& first, const std::string& second, const std::string& third,
                            const Properties& properties);
void LogEventWithPropertiesImmediately(const std::string& name, const Properties& properties);
void LogEventWithPropertiesImmediatelyWithRetry(const std::string& name, const Properties& properties, int retry_count);

}  // namespace timeline
}  // namespace velmo_common::utils

#pragma once

#include <map>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Reports analytics events. The functions in `analytics` may be called from any thread, and those in `timeline` only
// from the main thread.
namespace velmo_common::utils {

namespace analytics {

VELMO_EXPORT void LogEvent(const std::string& event);
VELMO_EXPORT void LogEventWithProperty(const std::string& event, const std::string& key, const std::string& value);
VELMO_EXPORT void LogEventWithIntProperty(const std::string& event, const std::string& key, int value);

// Reports `value` as "1" or "0".
VELMO_EXPORT void LogEventWithBoolProperty(const std::string& event, const std::string& key, bool value);

VELMO_EXPORT void LogEventWith2Properties(const std::string& event, const std::string& key1, const std::string& value1,
                                          const std::string& key2, const std::string& value2);

// Adds the CPU architecture to `properties` as "c_cpu_arch" and reports the event:
//
//   LogEventWithProperties("e#join#button#click", {{"from", "home"}});
VELMO_EXPORT void LogEventWithProperties(const std::string& event, std::map<std::string, std::string>&& properties);

// Reports the event that the view attached to a user action, if any. Call it first in HandleAction(). `arguments` may
// be null.
VELMO_EXPORT void LogActionEvent(const Variant* arguments);

VELMO_EXPORT void ActiveABTest(const std::string& first, const std::string& second);

}  // namespace analytics

// Reports events to the platform's timeline service. Does nothing if the client has none. An event name consists of
// either three strings or one.
namespace timeline {

using Properties = std::map<std::string, std::string>;

VELMO_EXPORT void LogEvent(const std::string& first, const std::string& second, const std::string& third);
VELMO_EXPORT void LogEvent(const std::string& name);
VELMO_EXPORT void LogEventWithProperty(const std::string& first, const std::string& second, const std::string& third,
                                       const std::string& key, const std::string& value);
VELMO_EXPORT void LogEventWithProperties(const std::string& first, const std::string& second, const std::string& third,
                                         const Properties& properties);
VELMO_EXPORT void LogEventWithPropertiesImmediately(const std::string& name, const Properties& properties);
VELMO_EXPORT void LogEventWithPropertiesImmediatelyWithRetry(const std::string& name, const Properties& properties,
                                                             int retry_count);

}  // namespace timeline
}  // namespace velmo_common::utils

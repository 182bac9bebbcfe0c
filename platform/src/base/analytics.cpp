/*
 * Turns analytics calls into entries in the `events` list of a test stage. The logging functions
 * differ only in how they build the property map for Send(), which appends the event and that map
 * through platform_test::Record().
 */
#include "base/analytics.h"

#include "testing/outside.h"

namespace base::analytics {
namespace {

using Properties = std::map<std::string, std::string>;

void Send(const std::string& event, const Properties& properties) {
  platform_test::Record([&](platform_test::Stage& stage) { stage.events.push_back({event, properties}); });
}

}  // namespace

void LogEvent(const std::string& event) { OUTSIDE(analytics::LogEvent, Send(event, {}), event); }

void LogEventWithProperty(const std::string& event, const std::string& key, const std::string& value) {
  OUTSIDE(analytics::LogEventWithProperty, Send(event, {{key, value}}), event, key, value);
}

void LogEventWith2Properties(const std::string& event, const std::string& key1, const std::string& value1,
                             const std::string& key2, const std::string& value2) {
  // If both keys are equal, the map keeps the first pair, so `value2` is dropped.
  OUTSIDE(analytics::LogEventWith2Properties, Send(event, Properties{{key1, value1}, {key2, value2}}), event, key1,
          value1, key2, value2);
}

void LogEventWithProperties(const std::string& event, const Properties& properties) {
  OUTSIDE(analytics::LogEventWithProperties, Send(event, properties), event, properties);
}

void ActiveABTest(const std::string& first, const std::string& second) {
  // The expression here is void() instead of Send(), so this adds nothing to `events`.
  OUTSIDE(analytics::ActiveABTest, void(), first, second);
}

}  // namespace base::analytics

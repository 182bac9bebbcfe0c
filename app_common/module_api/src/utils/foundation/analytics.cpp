/*
 * Forwards events to two separate destinations: the analytics functions to the base analytics
 * library, the timeline functions to the timeline service. The first group turns numbers and flags
 * into strings, since properties are text. The second looks up its service on every call and drops
 * the event if there is none. No state is kept here.
 */
#include "module_api/utils/foundation/analytics.h"

#include "base/analytics.h"
#include "util/crypto.h"
#include "velmosdk/services.h"

namespace velmo_common::utils {
namespace analytics {
namespace {

constexpr char kArchitectureKey[] = "c_cpu_arch";
constexpr char kArchitecture[] = "x86";
constexpr char kActionEventKey[] = "statistics_report_id";

}  // namespace

void LogEvent(const std::string& event) { base::analytics::LogEvent(event); }

void LogEventWithProperty(const std::string& event, const std::string& key, const std::string& value) {
  base::analytics::LogEventWithProperty(event, key, value);
}

void LogEventWithIntProperty(const std::string& event, const std::string& key, int value) {
  LogEventWithProperty(event, key, std::to_string(value));
}

// Flags are sent as "1" and "0", not as words.
void LogEventWithBoolProperty(const std::string& event, const std::string& key, bool value) {
  LogEventWithProperty(event, key, value ? "1" : "0");
}

void LogEventWith2Properties(const std::string& event, const std::string& key1, const std::string& value1,
                             const std::string& key2, const std::string& value2) {
  base::analytics::LogEventWith2Properties(event, key1, value1, key2, value2);
}

// Takes over the caller's map, which must not be relied on afterwards. Of the functions here, only
// this one adds the processor architecture.
void LogEventWithProperties(const std::string& event, std::map<std::string, std::string>&& properties) {
  // Overwrites an entry that the caller set under the same key. The encoding leaves "x86" as it
  // is, because letters and digits need no escaping.
  properties[kArchitectureKey] = util::crypto::RawUrlEncode(kArchitecture);
  base::analytics::LogEventWithProperties(event, std::move(properties));
}

// Lets the arguments of an action name the event to log. Null arguments or a missing key mean that
// there is nothing to log.
void LogActionEvent(const Variant* arguments) {
  if (arguments && arguments->Has(kActionEventKey)) LogEvent(arguments->GetString(kActionEventKey));
}

void ActiveABTest(const std::string& first, const std::string& second) { base::analytics::ActiveABTest(first, second); }

}  // namespace analytics

namespace timeline {

using velmosdk::utils::service::GetTimeLineService;

// The three-part and the one-part names use different overloads of the service and are not joined
// here.
void LogEvent(const std::string& first, const std::string& second, const std::string& third) {
  // The pointer is fetched anew each time and not stored, so events work as soon as the service
  // exists.
  if (auto* service = GetTimeLineService()) service->LogEvent(first, second, third);
}

void LogEvent(const std::string& name) {
  if (auto* service = GetTimeLineService()) service->LogEvent(name);
}

void LogEventWithProperty(const std::string& first, const std::string& second, const std::string& third,
                          const std::string& key, const std::string& value) {
  if (auto* service = GetTimeLineService()) service->LogEventWithProperty(first, second, third, key, value);
}

void LogEventWithProperties(const std::string& first, const std::string& second, const std::string& third,
                            const Properties& properties) {
  if (auto* service = GetTimeLineService()) service->LogEventWithProperties(first, second, third, properties);
}

// Takes a single name, unlike LogEventWithProperties, and uses the service's immediate call.
void LogEventWithPropertiesImmediately(const std::string& name, const Properties& properties) {
  if (auto* service = GetTimeLineService()) service->LogEventImmediately(name, properties);
}

// The retry count goes to the service unchanged; no retry happens here.
void LogEventWithPropertiesImmediatelyWithRetry(const std::string& name, const Properties& properties,
                                                int retry_count) {
  if (auto* service = GetTimeLineService()) service->LogEventImmediatelyWithRetry(name, properties, retry_count);
}

}  // namespace timeline
}  // namespace velmo_common::utils

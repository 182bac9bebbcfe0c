#pragma once

#include <map>
#include <string>

#include "module_api/export.h"

// Sends events to Ruvia, the in-house event platform. Safe to call from any thread: the arguments are copied and the
// event is sent later from the main thread. It is dropped if the client has no tool service.
namespace velmo_common::utils::ruvia {

VELMO_EXPORT void LogEvent(const std::string& name);
VELMO_EXPORT void LogEventWithProperty(const std::string& name, const std::string& key, const std::string& value);

// Does not modify `properties`.
VELMO_EXPORT void LogEventWithProperties(const std::string& name, std::map<std::string, std::string>& properties);

}  // namespace velmo_common::utils::ruvia

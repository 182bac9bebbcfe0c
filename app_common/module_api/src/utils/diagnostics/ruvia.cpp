/*
 * Sends named events with string properties to the tool service from the main looper. The two
 * shorter forms build a map and pass it on to the general one, which posts the task.
 */
#include "module_api/utils/diagnostics/ruvia.h"

#include "base/threading.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::ruvia {

void LogEvent(const std::string& name) {
  std::map<std::string, std::string> properties;
  LogEventWithProperties(name, properties);
}

void LogEventWithProperty(const std::string& name, const std::string& key, const std::string& value) {
  std::map<std::string, std::string> properties{{key, value}};
  LogEventWithProperties(name, properties);
}

void LogEventWithProperties(const std::string& name, std::map<std::string, std::string>& properties) {
  // Captures copies, because the caller's strings and map may be gone when the task runs.
  const auto send = [name, properties] {
    if (auto* service = velmosdk::utils::service::GetToolService()) service->LogEvent(name, properties);
  };
  base::threading::LooperThread::MainLooper()->PostTask(send, BASE_HERE);
}

}  // namespace velmo_common::utils::ruvia

/*
 * Chooses the click event for an alert button, sends analytics reports and opens guide pages for
 * the device failure alerts. GetClickEvent() may return an empty event, which SendReport() logs
 * and drops, so callers can pass its result straight on.
 */
#include "utils/media/device_errors/exception_actions.h"

#include <utility>

#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/web/open_web_page.h"

namespace velmo_common::utils::device_errors {

void LogInvalidErrorType(int32_t error_type) { VELMO_LOG(Warning) << "error type invalid" << error_type; }

std::string GetClickEvent(const Action& action, int32_t action_type, bool no_permission) {
  // A row without an override keeps its ordinary event, even on the permission alert.
  if (no_permission && action.no_permission_click_event) return action.no_permission_click_event;
  if (*action.click_event == '\0') VELMO_LOG(Warning) << "action type invalid" << action_type;
  return action.click_event;
}

void SendReport(const std::string& event, std::map<std::string, std::string> properties) {
  if (event.empty()) {
    VELMO_LOG(Warning) << "event code empty";
    return;
  }
  analytics::LogEventWithProperties(event, std::move(properties));
}

void OpenGuide(std::shared_ptr<const framework::Context> context, const char* host, const char* path) {
  velmo::OpenWebPage(std::string("https://") + host + path, std::move(context), /*inside=*/false);
}

}  // namespace velmo_common::utils::device_errors

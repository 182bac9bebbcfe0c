#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "framework/context.h"

// The actions and analytics reports that the audio and camera failure alerts have in common.
namespace velmo_common::utils::device_errors {

constexpr int kNoName = 0;

struct Action {
  int name = kNoName;  // The string id of the button's text.
  bool is_final = true;
  const char* click_event = "";
  const char* no_permission_click_event = nullptr;  // If set, replaces `click_event` on the permission alert.
};

// Returns the row of `action` in a table that is indexed by action type. An unknown action is final and has no name.
template <size_t N>
Action FindAction(const Action (&actions)[N], int32_t action) {
  return action >= 0 && static_cast<size_t>(action) < N ? actions[action] : Action();
}

struct ErrorCode {
  int32_t error_type;
  const char* reported;
};

void LogInvalidErrorType(int32_t error_type);

// Returns the text under which `error_type` is reported, or an empty string if it is unknown.
template <size_t N>
std::string ConvertDeviceFailedTypeReportFormat(const ErrorCode (&codes)[N], int32_t error_type) {
  for (const ErrorCode& code : codes) {
    if (code.error_type == error_type) return code.reported;
  }
  LogInvalidErrorType(error_type);
  return "";
}

// Returns the event for a click on `action`, or an empty string if it has none.
std::string GetClickEvent(const Action& action, int32_t action_type, bool no_permission);

// Does nothing if `event` is empty.
void SendReport(const std::string& event, std::map<std::string, std::string> properties);

// Opens a troubleshooting guide. `path` must begin with "/".
void OpenGuide(std::shared_ptr<const framework::Context> context, const char* host, const char* path);

}  // namespace velmo_common::utils::device_errors

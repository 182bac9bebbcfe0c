#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "framework/view_model.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

// Builds the records from which the audio and camera alert pages fill themselves.
namespace velmo_common::utils::device_errors {

struct AlertButton {
  int32_t action = 0;
  std::string name;
};

// The fields that both alerts have.
struct AlertRecord {
  std::string title, content;
  AlertButton guide;  // The words in `content` that link to the troubleshooting guide.
  AlertButton main, sub;
  int32_t close_action = 0;
  std::string device_id;
  int32_t error_type = 0;
};

void WriteAlertRecord(const AlertRecord& record, Variant& result);

// Returns whether there is a view model and `result` is a map, and logs an error if not.
bool CheckAlertArguments(const framework::StatefulViewModel* view_model, const Variant* result);

// Returns a copy of `payload`, or the failure that `function` reports if it is null. Returns nothing if that call
// fails.
template <class Function>
std::optional<Variant> GetException(const Variant* payload, Function function, const char* device) {
  if (payload) return *payload;
  Variant exception;
  if (CallModel(function, Variant::Null(), &exception)) return exception;
  VELMO_LOG(Warning) << "cannot get " << device << " exception";
  return std::nullopt;
}

}  // namespace velmo_common::utils::device_errors

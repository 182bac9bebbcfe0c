#include "utils/media/device_errors/alert_record.h"

#include "velmosdk/environment.h"

namespace velmo_common::utils::device_errors {
namespace {

constexpr int32_t kAlertIcon = 1;

}  // namespace

void WriteAlertRecord(const AlertRecord& record, Variant& result) {
  result.Set("title", record.title);
  result.Set("content", record.content);
  result.Set("key_word", velmosdk::utils::version_util::IsPiloraVersion() ? "" : record.guide.name);
  result.Set("key_word_action_type", record.guide.action);
  result.Set("main_action_name", record.main.name);
  result.Set("main_action_type", record.main.action);
  result.Set("sub_action_name", record.sub.name);
  result.Set("sub_action_type", record.sub.action);
  result.Set("icon_type", kAlertIcon);
  result.Set("close_action_type", record.close_action);
  result.Set("device_id", record.device_id);
  result.Set("error_type", record.error_type);
}

bool CheckAlertArguments(const framework::StatefulViewModel* view_model, const Variant* result) {
  if (view_model && result && result->IsMap()) return true;
  VELMO_LOG(Error) << "invalid params.";
  return false;
}

}  // namespace velmo_common::utils::device_errors

/*
 * Answers whether an entrance is visible and afterwards reports changes for the entrances that
 * were asked about. A query puts the id into `entrance_ids_`, and a later configuration event is
 * matched against that set, so an entrance that was never queried is not reported.
 */
#include "module_api/utils/foundation/ui_entrance_handler.h"

#include "framework/models/ui_control_config.h"
#include "framework/value.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "util/time.h"
#include "velmosdk/environment.h"

namespace velmo {

using namespace velmo_common::utils;

bool UIEntranceHandler::QueryServiceEntranceIfVisible(const std::string& entrance_id, bool check_end_time) {
  using models::ui_control_config::kGetSwitch;
  // Recorded before the answer is known, so a hidden entrance is also reported when it appears.
  entrance_ids_.insert(entrance_id);
  bool visible = ReadModelAnswer(kGetSwitch, false, VariantMap{{"id", entrance_id}});
  if (visible && check_end_time) {
    const auto end_time =
        ReadModelAnswer<Variant>(kGetSwitch, nullptr, VariantMap{{"id", entrance_id}, {"attr", "end_time"}});
    // Visible strictly before the end time: at the very same value it is already hidden. Without
    // an integer end time the first answer stands.
    if (end_time.IsInteger()) visible = static_cast<int64_t>(util::time::GetServerTimestamp()) < end_time.AsInteger();
  }
  VELMO_LOG(Trace) << "entrance_id = " << entrance_id << ", visible = " << visible;
  return visible;
}

void UIEntranceHandler::OnEventUIControlConfigChanged(const Variant* params) {
  VELMO_LOG(Trace) << "params = " << velmosdk::utils::safety::VariantToSafeString(params);
  if (params) HandleCallbackWithResult(params);
}

void UIEntranceHandler::HandleCallbackWithResult(const Variant* result) {
  const std::set<std::string> ids = entrance_ids_;  // Copied, because the change handler may query more entrances.
  const auto alive = life_.weak_from_this();
  for (const std::string& id : ids) {
    // The change handler may destroy this object, so this is checked before each further call on
    // it.
    if (alive.expired()) return;
    const Variant& visible = result->Get(id);
    if (!visible.IsBoolean()) continue;
    VELMO_LOG(Trace) << "entrance_id = " << id << ", visible = " << visible.AsBoolean();
    OnServiceEntranceVisibleChange(id, visible.AsBoolean());
  }
}

}  // namespace velmo

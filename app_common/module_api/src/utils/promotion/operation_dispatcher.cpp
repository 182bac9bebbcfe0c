#include "module_api/utils/promotion/operation_dispatcher.h"

#include <utility>

#include "framework/models/promotion.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/setting_item.h"
#include "utils/promotion/operation_dispatcher_manager.h"

namespace velmo_common::utils::operation_dispatcher {
namespace {

// Any other priority favors income.
constexpr int kAdPriorityTypeExperience = 1;
constexpr SettingItem<int> kAdPriority{"operating_activities.op_dispatcher.ad_priotity", kAdPriorityTypeExperience};

}  // namespace

void InitOperationDispatcher() { GetOperationDispatcherManager()->InitOperationDispatcher(); }

void CheckAndAddOperationAlert(OperationAlertType type, std::string scheme_path, std::function<void()>&& show) {
  GetOperationDispatcherManager()->CheckAndAddOperationAlert(type, scheme_path, {std::move(show), nullptr});
}

void ShowOperationAlert(OperationAlertType type) { VELMO_LOG(Trace) << "operation_type:" << static_cast<int>(type); }

void PullOperationAlertShowRules(PullOperationAlertRuleReason reason) {
  // The promotion module answers with events, so the dispatcher must be subscribed first.
  InitOperationDispatcher();
  CallModel(models::promotion::kPullShowRules, VariantMap{{"reason", static_cast<int>(reason)}});
}

void SaveParseSchemeParams(const Variant* params) { GetOperationDispatcherManager()->SaveParseSchemeParams(params); }
void SavePushType(int push_type) { GetOperationDispatcherManager()->SavePushType(push_type); }
bool IsStartUpByScheme() { return GetOperationDispatcherManager()->IsStartUpByScheme(); }
bool IsInMeetingPath() { return GetOperationDispatcherManager()->IsInmeetingPath(); }
bool IsAdvertisingPriorityExperience() { return kAdPriority.Get() == kAdPriorityTypeExperience; }

}  // namespace velmo_common::utils::operation_dispatcher

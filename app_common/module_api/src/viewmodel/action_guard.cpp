/*
 * Lets a view model drop a user action that is repeated too soon, and refuse one with a toast when
 * the user is not authorized.
 */
#include "viewmodel/action_guard.h"

#include <cstdint>

#include "framework/models/authorization.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/foundation/common_texts.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr uint64_t kRepeatThresholdMs = 300;

}  // namespace

bool IsRepeatedAction(framework::ViewModel* view_model, int action, const Variant* arguments) {
  if (view_model->IsHitActionThreshold(action, arguments, kRepeatThresholdMs)) return true;
  // Rejected repeats return before this, so they don't extend the wait: after an action accepted
  // at 0 ms, one at 200 ms is dropped and one at 350 ms is accepted.
  view_model->RecordLastAction4Threshold(action);
  return false;
}

bool CheckAuthorized(framework::UIViewModel* view_model) {
  const bool authorized = CallModel(models::authorization::kIsAuthorized);
  if (!authorized) ShowToast(view_model, view_model->GetLocalizedString(common_texts::kRequestFailed));
  return authorized;
}

}  // namespace velmo

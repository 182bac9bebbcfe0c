#pragma once

#include <functional>
#include <string>

#include "framework/models/login.h"
#include "framework/view_model.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/account/try_switch_account.h"

namespace velmo_common::utils::join {

// Returns whether the user has an account in the organization `corp_id`.
inline bool HasAccountIn(const std::string& corp_id) {
  Variant record;
  return CallModel(models::login::kGetSwitchRecord, corp_id, &record);
}

// Starts a switch to the user's account in the organization `corp_id`. Returns false if the user has none, or if its
// record is invalid.
inline bool SwitchToCorporation(const std::string& corp_id, const std::string& scene) {
  Variant record;
  return CallModel(models::login::kGetSwitchRecord, corp_id, &record) && login::TrySwitchAccount(&record, scene);
}

// Like PrepareJoinCrossAccountMeeting(), but also calls `declined`, which may be empty, if the user answers an alert
// without confirming the join.
void PrepareSwitchAndJoin(const Variant& params, framework::UIViewModel* view_model,
                          const std::function<void()>& declined);

// Values of the join parameter "cross_account_type".
enum CrossAccountType { kCrossAccountCall = 1, kCrossAccountBooking = 2, kCrossAccountAboutToStart = 3 };

}  // namespace velmo_common::utils::join

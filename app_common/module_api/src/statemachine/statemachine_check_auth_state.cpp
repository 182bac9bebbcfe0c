#include "module_api/statemachine/statemachine_check_auth_state.h"

#include <string>
#include <utility>

#include "framework/models/authorization.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "velmosdk/types.h"

using namespace velmo_common::utils;

void StateMachineCheckAuthState::StartWork(std::shared_ptr<void>&& data) {
  VELMO_LOG(Trace) << "[login-module] do check auth state";
  if (!data) return FinishWork(kCancelled, std::make_shared<Variant>());
  auto& run = *static_cast<Variant*>(data.get());
  const int32_t auth_type = run.GetInt32("auth_type");
  VELMO_LOG(Trace) << "[login-module] state machine 状态机检查状态, auth type is " << auth_type;

  const auto login = ReadModelMap(models::authorization::kQueryAuthData);
  const int32_t auth_state = login.GetInt32("auth_state");
  const Variant scheme = run.Get("scheme_param");
  if (auth_state == velmosdk::kAuthStateAuthorized && login.GetInt32("auth_type") == auth_type) {
    VELMO_LOG(Trace) << "[login-module] already login";
    auto params = std::make_shared<Variant>(run.Get("end_state_params"));
    if (scheme.Has("user_code")) params->Set("end_state_params", VariantMap{{"scheme_param", scheme}});
    return FinishWork(run.GetUint32("end_state_transition_event"), std::move(params));
  }
  if (auth_state == velmosdk::kAuthStateCancelled) return FinishWork(kCancelled, std::move(data));

  const std::string user_code = scheme.GetString("user_code");
  if (user_code.empty()) return FinishWork(kAuthorize, std::move(data));
  VELMO_LOG(Trace) << "[login-module] check auth, current not authed";
  run.Set("quick_auth_param", VariantMap{{"user_code", user_code}});
  FinishWork(kQuickAuth, std::move(data));
}

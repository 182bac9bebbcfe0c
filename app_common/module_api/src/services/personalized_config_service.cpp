/*
 * Sends the profile, banner and promotion requests and hands the replies to the caller's callback
 * or to the delegates registered for banner slots. The delegates and the stop flag live in
 * `state_` and are reached through With or RunningCall::RemoveAndWait. CallDelegate looks a
 * delegate up and marks it as running in one step, then calls it after With has returned. Removal
 * and Stop go through RunningCall as well, which ties them to calls in progress.
 */
#include "module_api/services/personalized_config_service.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <set>
#include <utility>

#include "module_api/services/banner_requests.h"
#include "module_api/services/profile_ui_config_request.h"
#include "module_api/utils/foundation/log.h"
#include "services/request_helpers.h"
#include "services/running_call.h"
#include "services/shared_services.h"
#include "velmosdk/environment.h"

namespace velmo {
namespace {

using namespace velmosdk::plugin;
using velmosdk::utils::version_util::IsTeamlySdk;
using DelegateMap = std::map<int32_t, IActivityBannerDelegate*>;

// The status code and business code of a promotion query that failed.
constexpr int32_t kNoPromotion = -1;

void LogIfRefused(const char* prefix, const Result& result) {
  if (result.biz_code != 0)
    VELMO_LOG(Trace) << prefix << "biz_code: " << result.biz_code << ", msg: " << result.message;
}

std::shared_ptr<PersonalizedConfigService> LockService(const std::weak_ptr<PersonalizedConfigService>& weak) {
  auto service = weak.lock();
  if (!service) VELMO_LOG(Error) << "service released";
  return service;
}

// The address serves only as a key, which must be formed the same way for a call and for a
// removal.
uint64_t KeyOf(const IActivityBannerDelegate* delegate) { return reinterpret_cast<uintptr_t>(delegate); }

// Compares pointers without following them, so `delegate` may already have been destroyed.
bool IsRegistered(const DelegateMap& delegates, const IActivityBannerDelegate* delegate) {
  return std::any_of(delegates.begin(), delegates.end(), [&](const auto& entry) { return entry.second == delegate; });
}

bool CheckDelegate(const IActivityBannerDelegate* delegate) {
  if (!delegate) VELMO_LOG(Error) << "delegate is nullptr";
  return delegate != nullptr;
}

}  // namespace

PersonalizedConfigService* PersonalizedConfigService::SharedInstance() {
  return SharedServices::Get().personalized_config.get();
}

bool PersonalizedConfigService::GetProfileUIConfig(std::function<void(const ProfileQueryUIConfigRspData*)> callback) {
  const auto on_reply = [callback = std::move(callback)](const ProfileQueryUIConfigRspData* record) {
    // A refused reply is only logged here. It still reaches the callback, which has to check
    // biz_code itself.
    LogIfRefused("get profile ui config fail", *record);
    if (callback) callback(record);
  };
  return SendRequest<ProfileGetUiConfigRequest, ProfileQueryUIConfigRspData>(on_reply);
}

bool PersonalizedConfigService::GetBannerConfig(std::vector<int> bm_ids,
                                                std::function<void(const HomeBannerConfigRspData*)> callback) {
  const auto on_reply = [callback = std::move(callback)](const HomeBannerConfigRspData* record) {
    LogIfRefused("<activity_alert> : get banner config fail", *record);
    // An invalid reply is dropped without a call, so the caller must not rely on getting an
    // answer. A failed request keeps `valid` true and is passed on.
    if (!record->valid) {
      VELMO_LOG(Trace) << "rsp json data is invalid";
    } else if (callback) {
      callback(record);
    }
  };
  return SendRequest<MultipleBannerRequest, HomeBannerConfigRspData>(on_reply, std::move(bm_ids));
}

bool PersonalizedConfigService::GetPersonalizedConfig(int bm_id) {
  if (IsTeamlySdk()) return false;
  // Holds the service weakly, so that a pending request does not keep it alive. A reply that
  // arrives after its release is logged and dropped.
  const auto on_reply = [weak = weak_from_this(), bm_id](const ActivityBannerRspData* record) {
    if (const auto service = LockService(weak)) service->OnBannerReply(bm_id, record);
  };
  return SendRequest<ActivityBannerRequest, ActivityBannerRspData>(on_reply, bm_id);
}

bool PersonalizedConfigService::GetPersonalizedConfig(const char* scheme_key) {
  if (IsTeamlySdk() || !scheme_key) return false;
  // The key is copied into a string, because the caller's pointer may be gone when the reply
  // arrives.
  const auto on_reply = [weak = weak_from_this(),
                         key = std::string(scheme_key)](const ActivityBannerSchemeRspData* record) {
    if (const auto service = LockService(weak)) service->OnSchemeReply(key, record);
  };
  return SendRequest<ActivityBannerSchemeRequest, ActivityBannerSchemeRspData>(on_reply, scheme_key);
}

bool PersonalizedConfigService::GetPromotionConfig(const QueryPromotionConfigParams& params,
                                                   const ResultCallback& callback) {
  if (IsTeamlySdk()) return false;
  // The same request as for a single banner, but its record is taken as a plain Result, so the
  // callback sees the codes and the message.
  const auto on_reply = [callback](const Result* record) {
    if (record) LogIfRefused("GetPromotionConfig Fail ", *record);
    // Replaces a null record, so that the callback can read its argument without a check. It is a
    // local variable and ends with this call.
    const Result failure{kNoPromotion, "", kNoPromotion};
    if (callback) callback(record ? record : &failure);
  };
  return SendRequest<ActivityBannerRequest, Result>(on_reply, params);
}

bool PersonalizedConfigService::MarkBanner(const std::vector<int>& banner_ids, const ResultCallback& callback) {
  if (IsTeamlySdk()) return false;
  const auto on_reply = [callback](const Result* result) {
    if (callback) callback(result);
  };
  return SendRequest<ActivityBannerMarkRequest, Result>(on_reply, banner_ids);
}

// Registers one slot after another and stops at the first taken one. If slot 2 of 1, 2 and 3 is
// taken, 1 stays registered and 3 is not tried. A slot also counts as taken if the same delegate
// holds it.
void PersonalizedConfigService::AddActivityBannerDelegate(const std::vector<int>& bm_ids,
                                                          IActivityBannerDelegate* delegate) {
  if (!CheckDelegate(delegate)) return;
  const auto taken = state_.With([&](State& state) -> std::optional<int> {
    for (int bm_id : bm_ids) {
      if (!state.delegates.emplace(bm_id, delegate).second) return bm_id;
    }
    return std::nullopt;
  });
  if (taken) VELMO_LOG(Error) << "id#" << *taken << " already register for delegate: " << delegate;
}

void PersonalizedConfigService::RemoveActivityBannerDelegate(IActivityBannerDelegate* delegate) {
  if (!CheckDelegate(delegate)) return;
  // The key has to match the one that CallDelegate gives to its RunningCall, or the removal could
  // not be matched with calls of this delegate.
  RunningCall::RemoveAndWait(this, KeyOf(delegate), state_, [&](State& state) {
    // A delegate may hold several slots, so the whole map is searched. Erasing invalidates the
    // iterator, hence the loop goes on with the one that erase returns.
    for (auto it = state.delegates.begin(); it != state.delegates.end();)
      it = it->second == delegate ? state.delegates.erase(it) : std::next(it);
  });
}

// Once the flag is set, CallDelegate finds no delegate. Callbacks given to the request methods do
// not depend on it.
void PersonalizedConfigService::Stop() {
  RunningCall::RemoveAndWait(this, std::nullopt, state_, [](State& state) { state.stopped = true; });
}

// Returns false without running `call` if the service is stopped or `find` gives null. `find` runs
// inside With and should only read the state, while `call` runs afterwards, so that a delegate may
// add or remove delegates itself.
bool PersonalizedConfigService::CallDelegate(const std::function<Delegate*(const State&)>& find,
                                             const std::function<void(Delegate&)>& call) {
  // Declared outside the lambda so that it lasts until `call` has returned. It is filled together
  // with the lookup, which leaves no gap between finding the delegate and marking it as running.
  std::optional<RunningCall> running;
  Delegate* delegate = nullptr;
  state_.With([&](const State& state) {
    if (!state.stopped) delegate = find(state);
    if (delegate) running.emplace(this, KeyOf(delegate));
  });
  if (!delegate) return false;
  call(*delegate);
  return true;
}

void PersonalizedConfigService::CallDelegateOfSlot(int32_t bm_id, const std::function<void(Delegate&)>& call) {
  const auto find = [&](const State& state) {
    const auto found = state.delegates.find(bm_id);
    return found != state.delegates.end() ? found->second : nullptr;
  };
  // Not an error, as the delegate may have been removed while the request was under way.
  if (!CallDelegate(find, call)) VELMO_LOG(Trace) << " delegate unregistered";
}

// Uses the requested slot rather than the one in the reply, because a failed request has no record
// to read it from.
void PersonalizedConfigService::OnBannerReply(int bm_id, const ActivityBannerRspData* record) {
  CallDelegateOfSlot(bm_id, [&](Delegate& delegate) {
    if (record) {
      delegate.OnActivityBannerResult(&record->banner);
    } else {
      delegate.OnActivityBannerFail(bm_id);
    }
  });
}

// Works in two rounds: each banner goes to the delegate of its slot, then each delegate gets the
// whole list once. With A on slots 1 and 2, B on 3 and banners for 1 and 3, both get one banner
// and then one list. Without a record the first round is empty and the second passes an empty
// list.
void PersonalizedConfigService::OnSchemeReply(const std::string& scheme_key,
                                              const ActivityBannerSchemeRspData* record) {
  if (record) LogIfRefused("<activity_banner> : get activity banner fail", *record);
  const auto banners = record ? record->banners : std::vector<ActivityBannerInfo>();

  // Each call may add or remove delegates, so every delegate is looked up right before it is called.
  for (const ActivityBannerInfo& banner : banners)
    CallDelegateOfSlot(banner.bm_id, [&](Delegate& delegate) { delegate.OnActivityBannerResult(&banner); });

  std::set<Delegate*> notified;
  // Loops over a copy of the map, because a delegate may change the registrations during its call
  // and so invalidate the iterators.
  for (const auto& entry : state_.With([](const State& state) { return state.delegates; })) {
    Delegate* const next = entry.second;
    // A delegate with several slots occurs in the map once for each of them.
    if (!notified.insert(next).second) continue;
    // The copy may be out of date, so a delegate that was removed in the meantime is skipped.
    CallDelegate([&](const State& state) { return IsRegistered(state.delegates, next) ? next : nullptr; },
                 [&](Delegate& delegate) { delegate.OnActivityBannerSchemeResult(scheme_key.c_str(), banners); });
  }
}

}  // namespace velmo

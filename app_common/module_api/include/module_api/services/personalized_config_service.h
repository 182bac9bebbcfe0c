#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "module_api/export.h"
#include "module_api/services/guarded.h"
#include "velmosdk/personalized_config.h"

namespace velmo {

// Fetches the logged-in user's profile-page entries and promotional banners from the server. A slot is a place in the
// UI that shows a banner, and is identified by a `bm_id`:
//
//   auto* service = PersonalizedConfigService::SharedInstance();
//   service->AddActivityBannerDelegate({kHomeSlot}, this);
//   service->GetPersonalizedConfig(kHomeSlot);  // Later calls OnActivityBannerResult() or OnActivityBannerFail().
//
// Each query returns whether its request started. If not, no callback or delegate is called. When the client runs as
// the Teamly SDK, only GetProfileUIConfig() and GetBannerConfig() send a request.
//
// Thread-safe. Callbacks and delegates run on whichever thread delivers the reply, and the records they receive are
// valid only during the call. Callbacks may be empty. No lock is held, so calls may overlap, and they may call any
// service. Shutdown waits for running delegates, and none is called afterwards. It does not wait for callbacks, so one
// that may overlap shutdown must not use a shared instance.
class VELMO_EXPORT PersonalizedConfigService : public std::enable_shared_from_this<PersonalizedConfigService> {
 public:
  using ResultCallback = std::function<void(const velmosdk::plugin::Result*)>;

  // Never returns null. The instance is destroyed at shutdown.
  static PersonalizedConfigService* SharedInstance();

  // Calls back on failure too, with an empty list.
  bool GetProfileUIConfig(std::function<void(const velmosdk::plugin::ProfileQueryUIConfigRspData*)> callback);

  // Calls back on failure too, with an empty banner. Does not call back if a successful reply is malformed.
  bool GetBannerConfig(std::vector<int> bm_ids,
                       std::function<void(const velmosdk::plugin::HomeBannerConfigRspData*)> callback);

  // Fetches the banner of one slot and passes it to the delegate that is registered for that slot.
  bool GetPersonalizedConfig(int bm_id);

  // Fetches the group of banners that the server keeps under `scheme_key`. Each banner goes to the delegate of its
  // slot, and then every delegate receives the whole list, which is empty on failure.
  bool GetPersonalizedConfig(const char* scheme_key);

  // On success, the callback's Result is an ActivityBannerRspData. On failure it is a plain Result whose `status_code`
  // and `biz_code` are -1.
  bool GetPromotionConfig(const velmosdk::plugin::QueryPromotionConfigParams& params, const ResultCallback& callback);

  // Tells the server that the user has seen these banners.
  bool MarkBanner(const std::vector<int>& banner_ids, const ResultCallback& callback);

  // Registers `delegate` for each slot in `bm_ids`. A slot can have only one delegate: if one is taken, this logs an
  // error and skips that slot and all later ones. Does not take ownership.
  void AddActivityBannerDelegate(const std::vector<int>& bm_ids, velmosdk::plugin::IActivityBannerDelegate* delegate);

  // Unregisters `delegate` from all slots. If it is running on another thread, waits for it, so it may be destroyed as
  // soon as this returns. Don't hold a lock that it needs. If two running delegates remove or cancel each other, the
  // first to do so may be destroyed while it waits.
  void RemoveActivityBannerDelegate(velmosdk::plugin::IActivityBannerDelegate* delegate);

 private:
  friend struct SharedServices;

  using Delegate = velmosdk::plugin::IActivityBannerDelegate;
  struct State {
    std::map<int32_t, Delegate*> delegates;  // The keys are slot ids.
    bool stopped = false;
  };

  // Stops calling delegates, and waits for the running ones.
  void Stop();

  // Runs `find` under the lock, and then `call` on the delegate that it returned. Returns false if there is none, or if
  // the service has stopped.
  bool CallDelegate(const std::function<Delegate*(const State&)>& find, const std::function<void(Delegate&)>& call);

  void CallDelegateOfSlot(int32_t bm_id, const std::function<void(Delegate&)>& call);

  void OnBannerReply(int bm_id, const velmosdk::plugin::ActivityBannerRspData* record);
  void OnSchemeReply(const std::string& scheme_key, const velmosdk::plugin::ActivityBannerSchemeRspData* record);

  Guarded<State> state_;
};

}  // namespace velmo

#include "services/shared_services.h"

#include "utils/foundation/shared_scope_singleton.h"

namespace velmo {

SharedServices& SharedServices::Get() {
  // This singleton is registered after the one that owns the services, so shutdown destroys it first.
  struct Stopper {
    ~Stopper() { services->Stop(); }
    std::shared_ptr<SharedServices> services =
        velmo_common::utils::GetSharedScopeSingleton<SharedServices>()->shared_from_this();
  };
  return *velmo_common::utils::ScopeSingleton<Stopper>::Get()->services;
}

void SharedServices::Stop() {
  personalized_config->Stop();
  qrcode->Stop();
}

}  // namespace velmo

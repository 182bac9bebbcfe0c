#pragma once

#include <memory>

#include "module_api/services/personalized_config_service.h"
#include "module_api/services/qrcode_service.h"

namespace velmo {

// Owns the shared instances of the services that call delegates on reply threads. Shutdown stops all of them before it
// releases any, because a running delegate of one may use another.
struct SharedServices : std::enable_shared_from_this<SharedServices> {
  // Returns the same instances until shutdown has finished waiting for the running delegates.
  static SharedServices& Get();

  void Stop();

  const std::shared_ptr<PersonalizedConfigService> personalized_config = std::make_shared<PersonalizedConfigService>();
  const std::shared_ptr<QrcodeService> qrcode = std::make_shared<QrcodeService>();
};

}  // namespace velmo

#pragma once

#include "base/json.h"
#include "module_api/export.h"
#include "velmosdk/cgi.h"
#include "velmosdk/personalized_config.h"

namespace velmo {

// Fetches the entries of the user's profile page. Most callers should use PersonalizedConfigService instead.
//
// The callback of Run() always receives a ProfileQueryUIConfigRspData. Its list is empty if the request failed.
class VELMO_EXPORT ProfileGetUiConfigRequest : public velmosdk::plugin::VelmoSignalRequest {
 public:
  ProfileGetUiConfigRequest* InitData();

 protected:
  void HandleBizResponse(bool success, const velmosdk::plugin::Result& result,
                         const base::json::JsonValue& root) override;
};

}  // namespace velmo

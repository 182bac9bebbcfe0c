#pragma once

#include <vector>

#include "base/json.h"
#include "module_api/export.h"
#include "velmosdk/cgi.h"
#include "velmosdk/personalized_config.h"

// The requests that fetch and mark banners. A `bm_id` identifies a slot, a place in the UI that shows a banner. A
// `banner_id` identifies a banner. Most callers should use PersonalizedConfigService instead.
//
// Create a request with std::make_shared, call InitData(), then Run(). The callback of Run() receives a Result pointer
// that is valid only during the call. Downcast it to the type that the request's comment names.
namespace velmo {

// Fetches one home-page banner for a list of slots. The callback always receives a HomeBannerConfigRspData. Its `valid`
// is false only if the request succeeded but the reply was malformed.
class VELMO_EXPORT MultipleBannerRequest : public velmosdk::plugin::VelmoSignalRequest {
 public:
  MultipleBannerRequest* InitData(std::vector<int> bm_ids);

 protected:
  void HandleBizResponse(bool success, const velmosdk::plugin::Result& result,
                         const base::json::JsonValue& root) override;

 private:
  void JsonValue2ConfigValue(const base::json::JsonValue& data, velmosdk::plugin::HomeBannerConfigRspData* record);
};

// Fetches the banner of one slot, or a promotion banner. The callback receives an ActivityBannerRspData, or null if the
// request failed or the reply was malformed.
class VELMO_EXPORT ActivityBannerRequest : public velmosdk::plugin::VelmoSignalRequest {
 public:
  ActivityBannerRequest* InitData(int bm_id);

  // `params.creator_app_id` is sent only if `params.parameters` is null.
  ActivityBannerRequest* InitData(const velmosdk::plugin::QueryPromotionConfigParams& params);

 protected:
  void HandleBizResponse(bool success, const velmosdk::plugin::Result& result,
                         const base::json::JsonValue& root) override;
};

// Fetches the group of banners that the server keeps under a scheme key. The callback receives an
// ActivityBannerSchemeRspData, or null if the request failed or any of the banners was malformed.
class VELMO_EXPORT ActivityBannerSchemeRequest : public velmosdk::plugin::VelmoSignalRequest {
 public:
  ActivityBannerSchemeRequest* InitData(const char* scheme_key);

 protected:
  void HandleBizResponse(bool success, const velmosdk::plugin::Result& result,
                         const base::json::JsonValue& root) override;
};

// Marks banners as seen. The callback always receives the plain Result.
class VELMO_EXPORT ActivityBannerMarkRequest : public velmosdk::plugin::VelmoSignalRequest {
 public:
  ActivityBannerMarkRequest* InitData(const std::vector<int>& banner_ids);

 protected:
  void HandleBizResponse(bool success, const velmosdk::plugin::Result& result,
                         const base::json::JsonValue& root) override;
};

}  // namespace velmo

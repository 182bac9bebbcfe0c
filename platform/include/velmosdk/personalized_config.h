#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/json.h"
#include "velmosdk/cgi.h"

// The parameters and responses of the requests for profile and banner configuration.

namespace velmosdk::plugin {

struct ProfileUIData {
  int32_t template_id = 0, icon_type = 0;
  std::string icon_url, icon_dynamic_url, title, content, btn_text;
  int32_t label = 0, btn_href_type = 0;
  std::string btn_href_url;
  int32_t template_type = 0;
};
struct ProfileUIConfig {
  int32_t config_id = 0;
  std::string app_version;
  int32_t experimental_group = 0;
  ProfileUIData ui_data;
};
struct ProfileQueryUIConfigRspData : Result {
  std::vector<ProfileUIConfig> configs;
};

struct ActivityBannerInfo {
  int32_t banner_id = 0;
  std::string banner_name;
  int32_t bm_id = 0;           // The banner slot.
  base::json::JsonValue data;  // The banner as the server sent it.
};

// The inherited `data` stays null.
struct HomeBannerConfig : ActivityBannerInfo {
  std::string copywriting, copywriting_button, display_interval, file_url, redirect_href, redirect_type,
      sub_copywriting_button, title, exp_key, exp_version;
};

struct HomeBannerConfigRspData : Result {
  HomeBannerConfig config;
  bool valid = true;
};
struct ActivityBannerRspData : Result {
  ActivityBannerInfo banner;
};
struct ActivityBannerSchemeRspData : Result {
  std::vector<ActivityBannerInfo> banners;
};

// Fields that are 0, empty or null are not sent. `creator_app_id` is sent only if `parameters` is null.
struct QueryPromotionConfigParams {
  int64_t bm_id = 0;
  std::string creator_app_id, template_key;
  int64_t banner_id = 0;
  base::json::JsonValue parameters;
};

// Receives the banners that the library's PersonalizedConfigService fetches, on whichever thread delivers the reply.
// Pointer and reference arguments are valid only during the call.
class IActivityBannerDelegate {
 public:
  virtual void OnActivityBannerSchemeResult(const char* scheme_key, const std::vector<ActivityBannerInfo>& banners) = 0;
  virtual void OnActivityBannerResult(const ActivityBannerInfo* banner) = 0;
  virtual void OnActivityBannerFail(int bm_id) = 0;
  virtual ~IActivityBannerDelegate() = default;
};

}  // namespace velmosdk::plugin

/*
 * Builds the URL of the captcha page from the current web host and a path in the URL store, which
 * SetCaptchaPath can replace. The URL is put together on each call, so a new path takes effect at
 * once.
 */
#include "module_api/utils/web/captcha.h"

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/web/url_parameters.h"
#include "module_api/utils/web/web_urls.h"
#include "util/url.h"
#include "utils/web/web_url_store.h"

namespace velmo_common::utils::captcha {

std::string GetCaptchaUrl() { return "https://" + web::GetWebHost() + web::GetUrl(web::WebUrl::kCaptchaPath); }

std::string GetCaptchaUrlWithAppid(const std::string& json) {
  std::string url = GetCaptchaUrl();
  const auto options = Variant::FromJsonStr(json);
  // AppendQueryParams returns just the text to add, so it is appended to the URL. Options without
  // "appid" leave the URL as it is.
  if (options.Has("appid")) url += util::url::AppendQueryParams(url, "appid", options.GetString("appid"));
  VELMO_LOG(Trace) << "GetCaptchaUrlWithAppid: " << web::WithoutQuery(url);
  return url;
}

void SetCaptchaPath(const std::string& path) { web::SetUrl(web::WebUrl::kCaptchaPath, path); }

}  // namespace velmo_common::utils::captcha

#pragma once

#include <string>

#include "module_api/export.h"

// Builds the URL of the CAPTCHA page. Main thread only.
namespace velmo_common::utils::captcha {

VELMO_EXPORT std::string GetCaptchaUrl();

// Like GetCaptchaUrl(), but adds the application id from `json`, which has the form {"appid": string}.
VELMO_EXPORT std::string GetCaptchaUrlWithAppid(const std::string& json);

// Sets the page's path on the web host. Ignores a path that is invalid or does not start with "/".
VELMO_EXPORT void SetCaptchaPath(const std::string& path);

}  // namespace velmo_common::utils::captcha

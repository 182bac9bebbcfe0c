#pragma once

#include <string>

#include "module_api/export.h"

// The page where users prove that they are human. Main looper.
namespace velmo_common::utils::captcha {

VELMO_EXPORT std::string GetCaptchaUrl();
VELMO_EXPORT std::string GetCaptchaUrlWithAppid(
    const std::string& json);                               // {appid: text}: for the captcha of that application
VELMO_EXPORT void SetCaptchaPath(const std::string& path);  // on the web host; a path of no use changes nothing

}  // namespace velmo_common::utils::captcha

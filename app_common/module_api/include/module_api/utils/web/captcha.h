#pragma once

#include <string>

// The page where users prove that they are human. Main looper.
namespace velmo_common::utils::captcha {

std::string GetCaptchaUrl();
std::string GetCaptchaUrlWithAppid(const std::string& json);  // {appid: text}: for the captcha of that application
void SetCaptchaPath(const std::string& path);                 // on the web host; a path of no use changes nothing

}  // namespace velmo_common::utils::captcha

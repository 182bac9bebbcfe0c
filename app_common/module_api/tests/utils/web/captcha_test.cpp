/*
 * Builds captcha page URLs from the web host and a stored path, and adds an app id taken from
 * JSON. A refused path or unusable JSON leaves the URL as it was.
 */
#include "module_api/utils/web/captcha.h"

#include <gtest/gtest.h>

#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"

namespace velmo_common::utils::captcha {
namespace {

TEST(Captcha, UrlUsesTheWebHostAndRejectsUnsafePaths) {
  platform_test::Client client;
  web::SetHost("s.example");
  web::SetWebHost("w.example");
  EXPECT_EQ(GetCaptchaUrl(), "https://w.example");
  SetCaptchaPath("/captcha?a=1");
  // Placed right after the host, "@evil.example" would turn w.example into user info and change
  // the target.
  for (const std::string refused : {"", "@evil.example", ".evil.example/x"}) SetCaptchaPath(refused);
  EXPECT_EQ(GetCaptchaUrl(), "https://w.example/captcha?a=1");

  EXPECT_EQ(GetCaptchaUrlWithAppid(R"({"appid": "7"})"), "https://w.example/captcha?a=1&appid=7");
  // The log line leaves out the query.
  EXPECT_EQ(client.log.back().text, "GetCaptchaUrlWithAppid: https://w.example/captcha");
  for (const std::string json : {"", "{", "{}", "[7]"}) EXPECT_EQ(GetCaptchaUrlWithAppid(json), GetCaptchaUrl());

  SetCaptchaPath("/#/captcha");
  EXPECT_EQ(GetCaptchaUrlWithAppid(R"({"appid": "7"})"), "https://w.example/#/captcha?appid=7");
}

}  // namespace
}  // namespace velmo_common::utils::captcha

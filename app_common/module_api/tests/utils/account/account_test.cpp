/*
 * Covers the account helpers: phone number formatting, SSO domain checks, the safety verification
 * URL, and the tests for messaging app and nature support. The first two work on their arguments
 * alone and need no client. The others read the web host, instance id, registry or server
 * switches, so their tests create a client first and change these inputs between calls to show
 * that the answer follows.
 */
#include "module_api/utils/account/account.h"

#include <gtest/gtest.h>

#include <string>

#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"
#include "velmosdk/environment.h"
#include "windows/registry.h"

namespace velmo_common::utils::account {
namespace {

// The flag puts a space after the area code. An area that already has a plus does not get another,
// and a numeric area is ignored, leaving "13800". A missing hidden phone gives an empty string
// instead of the full number.
TEST(Account, FormatsPhoneNumbersFromTheAvailableFields) {
  const Variant whole = VariantMap{{"area", "86"}, {"phone", "13800"}, {"hidden_phone", "13***"}};
  EXPECT_EQ(FormatPhone(whole, true), "+86 13800");
  EXPECT_EQ(FormatPhone(whole, false), "+8613800");
  EXPECT_EQ(FormatHiddenPhone(whole, true), "+86 13***");
  EXPECT_EQ(FormatPhone(VariantMap{{"area", "+81"}, {"phone", "90123"}}, true), "+81 90123");
  EXPECT_EQ(FormatPhone(VariantMap{{"area", 86}, {"phone", "13800"}}, true), "13800");
  EXPECT_EQ(FormatHiddenPhone(VariantMap{{"phone", "13800"}}, true), "");
}

TEST(Account, SsoDomainsAreLettersDigitsAndHyphens) {
  for (const auto& good : {std::string(61, 'a'), std::string("my-company-2")}) {
    EXPECT_TRUE(CheckSSODoaminSuccess(good)) << good;
  }
  // The length limit lies between 61 and 62 characters. The trailing newline shows that the whole
  // string has to match.
  for (const auto& bad : {std::string(62, 'a'), std::string(), std::string("my.company"), std::string("a\n")}) {
    EXPECT_FALSE(CheckSSODoaminSuccess(bad)) << bad;
  }
}

TEST(Account, SafetyUrlIsAlwaysOnTheServicesHost) {
  platform_test::Client client;
  client.Answer(velmosdk::utils::context::GetCurrentInstanceId, 3);
  // The path already has a query, so the parameters continue with "&". Below, the path has none
  // and they begin with "?"; the empty code and the business id 0 are left out.
  EXPECT_EQ(GenerateSafetyVerifyUrl("c1", 4, "/v2/safety?a=b", 7),
            "https://meeting.example.com/v2/safety?a=b&verify_code=c1&action_code=4&instance_id=3&businessId=7");
  EXPECT_EQ(GenerateSafetyVerifyUrl("", 4, "/v2#/safety", 0),
            "https://meeting.example.com/v2#/safety?action_code=4&instance_id=3");
  web::SetWebHost("chosen.example");
  EXPECT_EQ(GenerateSafetyVerifyUrl("", 4, "/v2/safety", 0),
            "https://chosen.example/v2/safety?action_code=4&instance_id=3");
  web::SetWebHost("");
  // The path directly follows the host, so it must begin with a slash. Otherwise ".other.example/"
  // would extend the host name, and "@other.example/" would turn the intended host into user
  // information.
  for (const char* path : {"", ".other.example/", "@other.example/", "https://other.example/"}) {
    EXPECT_EQ(GenerateSafetyVerifyUrl("c1", 4, path, 7), "") << path;
  }
}

TEST(Account, MessagingAppIsFoundInTheRegistry) {
  platform_test::Client client;
  EXPECT_FALSE(IsSupportTeamlyEmail());
  windows::HKEY key = nullptr;
  windows::RegCreateKeyExW(windows::kHkeyCurrentUser, u"Software\\Classes\\teamdesk", windows::kKeyAllAccess, &key);
  // No value is written, so the existence of the key is enough. The first call returned false, so
  // that answer must not be remembered.
  windows::RegCloseKey(key);
  EXPECT_TRUE(IsSupportTeamlyEmail());
}

TEST(Account, NatureSupportFollowsServerSwitches) {
  platform_test::Client client;
  // Without server switches, the first answer is true and the second false. Each switch is then
  // set to the opposite of its default, so both must really be read.
  EXPECT_TRUE(IsSupportNature());
  EXPECT_FALSE(IsSupportNatureForNative());
  client.SetSwitch("core-switch", "meeting_support_nature_request_switch", false);
  client.SetSwitch("core-switch", "meeting_support_nature_native_switch", true);
  EXPECT_FALSE(IsSupportNature());
  EXPECT_TRUE(IsSupportNatureForNative());
}

}  // namespace
}  // namespace velmo_common::utils::account

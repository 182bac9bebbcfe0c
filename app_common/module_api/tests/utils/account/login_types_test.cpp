/*
 * Checks the list of login buttons that the device policy and two caller callbacks produce, and
 * the matching of login modes to buttons. The fixture gives every button a short title and uses
 * "*" as the tip for a disabled one. Describe flattens a list into one string, so that a single
 * comparison covers order, disabled state and tips.
 */
#include "module_api/utils/account/login_types.h"

#include <gmock/gmock.h>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "utils/account/device_policy.h"

namespace velmo_common::utils::login {
namespace {

namespace device = velmo::LocalDevice;

struct LoginTypes : testing::Test {
  LoginTypes() {
    framework::Resource::InitInstance();
    client.texts = {{0x855A3B1B_id, "parlo"}, {0xF1FF1AE6_id, "phone"},  {0xD7A49191_id, "email"},
                    {0x9F1D4F4F_id, "sso"},   {0x1F4D06A3_id, "teamly"}, {0xABFDF381_id, "hidden"},
                    {0x51B993CC_id, "*"}};
  }

  // Lists the titles, with "-" before a disabled entry and the tip after it.
  static std::string Describe(const Variant& items) {
    std::string text;
    for (const Variant& item : items.AsArray()) {
      text += (text.empty() ? "" : " ") + std::string(item.GetBoolean("disable") ? "-" : "") + item.GetString("title") +
              item.GetString("disable_tips");
    }
    return text;
  }

  platform_test::Client client;
};

TEST_F(LoginTypes, FollowTheDevicePolicy) {
  // The forced type moves to the front, and an unknown one changes nothing. Disabled types go to
  // the end with a tip, except for the first entry, which keeps its place and stays usable but
  // still carries the tip. Parlo is first by default, so disabling it gives "parlo*", whereas with
  // email forced it becomes "-parlo*" near the end. Only a boolean true disables a type; the
  // string "true" does not.
  const std::pair<const char*, const char*> cases[] = {
      {"{}", "parlo phone email sso teamly"},
      {R"({"forced": "unknown"})", "parlo phone email sso teamly"},
      {R"({"forced": "teamly"})", "teamly parlo phone email sso"},
      {R"({"disable_phone_login": true})", "parlo email sso teamly -phone*"},
      {R"({"disable_phone_login": "true"})", "parlo phone email sso teamly"},
      {R"({"disable_parlo_login": true})", "parlo* phone email sso teamly"},
      {R"({"forced": "sso", "disable_sso_login": true})", "sso* parlo phone email teamly"},
      {R"({"forced": "email", "disable_teamly_login": true, "disable_parlo_login": true})",
       "email phone sso -parlo* -teamly*"},
      {R"({"forced": "phone", "disable_email_login": true})", "phone parlo sso teamly -email*"},
  };
  for (const auto& [policy, expected] : cases) {
    SetDevicePolicy(client, policy);
    EXPECT_EQ(Describe(GetLocalDevicePreferLoginType(nullptr, nullptr)), expected) << policy;
  }
}

TEST_F(LoginTypes, CanBeChangedByTheCaller) {
  SetDevicePolicy(client, R"({"disable_parlo_login": true})");
  Variant forced;
  const Variant items = GetLocalDevicePreferLoginType(
      [calls = 0](device::LoginMode type, Variant& item) mutable {
        // The callback runs for several types, yet each run sees the counter at 1. Each call
        // therefore works on a fresh copy, and state kept in the callback does not carry over.
        EXPECT_EQ(++calls, 1);
        if (type == device::kLoginModePhone) item.Set("visible", false);
        if (type == device::kLoginModeHidden) item.Set("visible", true);
        if (type == device::kLoginModeEmail) item.Remove("disable");
        if (type == device::kLoginModeSso) item.Set("disable", true);
      },
      [&](Variant& item) { forced = item; });

  // Phone is dropped as invisible, and the hidden type appears because it was made visible. Email
  // lost its "disable" value altogether, which places it behind even the disabled sso entry
  // instead of among the enabled ones.
  EXPECT_EQ(Describe(items), "parlo* teamly hidden -sso* email");
  // The second callback sees the first entry while it is still marked as disabled, although the
  // returned list shows it as usable.
  EXPECT_EQ(forced["disable"], true);
  // The index stays 4, the place of teamly in the default order counted from 0, although the entry
  // is now second.
  EXPECT_EQ(items[1], platform_test::Map(R"({"type": 1, "visible": true, "disable": false, "title": "teamly",
                                             "disable_tips": "", "index": 4, "action": 1213, "weight": 1})"));
  EXPECT_FALSE(items[2].Has("action"));
}

TEST(LoginMode, MatchesTheButtonThatItUses) {
  // The arguments belong to two separate enums, so a match depends on a mapping between them.
  EXPECT_TRUE(IsSameLoginType(velmo::LoginMode(5), device::kLoginModePhone));
  EXPECT_TRUE(IsSameLoginType(velmo::LoginMode(14), device::kLoginModeEmail));
  EXPECT_FALSE(IsSameLoginType(velmo::LoginMode(2), device::kLoginModeEmail));
  EXPECT_FALSE(IsSameLoginType(velmo::LoginMode(7), device::kLoginModeHidden));
}

}  // namespace
}  // namespace velmo_common::utils::login

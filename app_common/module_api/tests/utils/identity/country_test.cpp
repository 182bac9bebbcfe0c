/*
 * Checks where the area and country codes come from, and that an empty code does not overwrite a
 * stored one.
 */
#include "module_api/utils/identity/country.h"

#include <gmock/gmock.h>

#include "framework/models/account.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo_common::utils::country {
namespace {

TEST(Country, AreaCodeComesFromTheProfileOrElseFromTheSettings) {
  platform_test::Client client;
  EXPECT_EQ(GetCurrentAreaCode(), "");
  initDefaultAreaCode();
  EXPECT_EQ(GetCurrentAreaCode(), "86");
  SetDefaultShowCountryCode("+81");
  SetDefaultShowCountryCode("");
  EXPECT_TRUE(IsJapanArea());
  EXPECT_EQ(client.settings["default.show.country.code"], "+81");

  // The area in the profile takes precedence over the stored "+81", so the region changes from
  // Japan to Hong Kong without touching the settings.
  client.Answer(models::account::kGetProfile, VariantMap{{"area", "+852"}});
  EXPECT_FALSE(IsJapanArea());
  EXPECT_TRUE(IsHkRegion(GetCurrentAreaCode()));
  EXPECT_FALSE(IsHkRegion("00852"));
}

TEST(Country, RegisteredCountryIgnoresEmptyCodesAndSurvivesShutdown) {
  platform_test::Client client;
  EXPECT_EQ(GetCurrentCountryCodes(), "df");
  SetDefaultCountryCode("jp");
  SetDefaultCountryCode("");
  setRegisterCountryCode("");
  EXPECT_EQ(client.settings["default.country.code"], "jp");
  // The country code must still be readable once the client has shut down.
  client.Shutdown();
  EXPECT_EQ(GetCurrentCountryCodes(), "jp");
}

}  // namespace
}  // namespace velmo_common::utils::country

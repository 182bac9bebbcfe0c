/*
 * Checks how professional features are read, either from the current meeting or from the general
 * configuration. The typed getters parse the meeting's JSON and return the caller's default unless
 * the key has the right type. The raw getter picks its source by its last argument and returns the
 * string unparsed.
 */
#include "module_api/utils/meeting/professional_features.h"

#include <gmock/gmock.h>

#include "framework/models/meeting_pro_feature.h"
#include "framework/models/pro_feature_config.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo_common::utils::professional {
namespace {

using models::meeting_pro_feature::kGetMeetingProFeature;
using models::pro_feature_config::kGetProFeatureConfig;
using platform_test::Map;

TEST(ProfessionalFeatures, ReadsOnlyTopLevelValuesOfTheRightType) {
  platform_test::Client client;
  // The defaults are true and -1. The number 0 therefore leaves the boolean at true instead of
  // turning it to false, 1.5 is not cut to 1, and 5000000000 shows that integers are wider than 32
  // bits. A nested key, an array or broken JSON also gives the defaults.
  const std::tuple<const char*, bool, int64_t> cases[] = {{R"({"k": false})", false, -1},
                                                          {R"({"k": 5000000000})", true, 5000000000},
                                                          {R"({"k": 0})", true, 0},
                                                          {R"({"k": 1.5})", true, -1},
                                                          {R"({"x": {"k": 1}})", true, -1},
                                                          {"[false]", true, -1},
                                                          {"{oops", true, -1}};
  for (const auto& [json, boolean, integer] : cases) {
    client.Answer(kGetMeetingProFeature, VariantMap{{"json_data", json}});
    EXPECT_EQ(GetMeetingProFeatureAsBool("k", true), boolean) << json;
    EXPECT_EQ(GetMeetingProFeatureAsInteger("k", -1), integer) << json;
    // Even the malformed text comes back as it is.
    EXPECT_EQ(GetProFeatureConfigAsJson("g", "k", true), json);
  }
  // The meeting query carries just the key; the group "g" is not passed.
  EXPECT_THAT(client.Calls(kGetMeetingProFeature), testing::Each(Map(R"({"professional_feature_key": "k"})")));
}

TEST(ProfessionalFeatures, OnlyTheConfigurationIgnoresAFailedCall) {
  platform_test::Client client;
  // Fills in the result but reports failure, which shows whether a reader looks at the return
  // value. The meeting path drops the data, while the configuration path still returns it.
  const auto fails_with_data = [](const Variant*, Variant* result) {
    *result = Map(R"({"json_data": "meeting", "pro_feature_value": "config"})");
    return false;
  };
  client.Answer(kGetMeetingProFeature, fails_with_data);
  client.Answer(kGetProFeatureConfig, fails_with_data);
  EXPECT_EQ(GetProFeatureConfigAsJson("g", "k", true), "");
  EXPECT_EQ(GetProFeatureConfigAsJson("g", "k", false), "config");
  EXPECT_EQ(client.Calls(kGetProFeatureConfig).at(0), Map(R"({"pro_feature_group": "g", "pro_feature_key": "k"})"));
}

}  // namespace
}  // namespace velmo_common::utils::professional

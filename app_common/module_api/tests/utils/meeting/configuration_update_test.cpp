/*
 * Builds one update body through repeated calls, checking that groups collect side by side and
 * that invalid arguments leave the body as it was.
 */
#include "module_api/utils/meeting/configuration_update.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(ConfigurationUpdate, ReplacesTheValuesOfOneGroupAndIgnoresInvalidArguments) {
  platform_test::Client client;
  const Variant first = VariantMap{{"a", 1}}, second = VariantMap{{"b", true}};
  Variant body;
  MakeSetConfigVariant("g", &first, &body);
  MakeSetConfigVariant("h", &first, &body);
  // The second call for "g" replaces the group as a whole: "a" is gone, not merged with "b".
  MakeSetConfigVariant("g", &second, &body);
  const Variant expected = VariantMap{{"update_groups", VariantMap{{"g", second}, {"h", first}}}};
  EXPECT_EQ(body, expected);

  const Variant no_map = "text";
  MakeSetConfigVariant("g", &no_map, &body);
  MakeSetConfigVariant("g", nullptr, &body);
  MakeSetConfigVariant("g", &first, nullptr);
  EXPECT_EQ(body, expected);
  // One log line for each of the three rejected calls.
  EXPECT_EQ(client.log.size(), 3u);
}

}  // namespace
}  // namespace velmo_common::utils

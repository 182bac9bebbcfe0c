/*
 * Checks that a click counts as a touch unless its parameters hold a real boolean false.
 */
#include "module_api/utils/foundation/action_params.h"

#include <gtest/gtest.h>

namespace velmo_common::utils {
namespace {

TEST(ActionParams, ClickIsATouchUnlessMarkedOtherwise) {
  EXPECT_TRUE(report::IsTouchClick(nullptr));
  // Parameters that are not a map, or lack the key, count as a touch. The number 0 does too, since
  // it is not a boolean.
  const std::pair<const char*, bool> cases[] = {
      {"5", true}, {"{}", true}, {R"({"is_touch_click": 0})", true}, {R"({"is_touch_click": false})", false}};
  for (const auto& [json, expected] : cases) {
    const Variant params = Variant::FromJsonStr(json);
    EXPECT_EQ(report::IsTouchClick(&params), expected) << json;
  }
}

}  // namespace
}  // namespace velmo_common::utils

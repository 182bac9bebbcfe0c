/*
 * Feeds the same request map to the alert and the description function and compares what they
 * write with texts registered under fixed ids in a fake client. The first test runs through the
 * known reasons and one unknown spelling, and the second calls both functions with missing input
 * or output.
 */
#include "module_api/utils/media/video/unsupported_video.h"

#include <gtest/gtest.h>

#include "build_settings.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::video {
namespace {

TEST(UnsupportedVideo, EachReasonHasItsOwnTexts) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {
      {0x89633C96_id, "system tip"},   {0x2BFEC428_id, "system link"},   {0x36478790_id, "system {function}"},
      {0xA88AFB53_id, "driver tip"},   {0x2254A002_id, "driver link"},   {0x88857DD5_id, "driver {function}"},
      {0xBFD0E84B_id, "hardware tip"}, {0x19124A35_id, "hardware link"}, {0xBFEADFFE_id, "no {function}"}};
  const std::string page =
      std::string("https://") + build_settings::kSupportHost + "/support-question-detail/131/index.html";
  // The lower-case reason matches none of the known ones: both calls still succeed, but the alert
  // texts stay empty and the description falls back to the hardware wording, "no blur".
  const struct {
    std::string reason, tip, link, url, description;
  } kCases[] = {
      {"SystemVersionUnsupported", "system tip", "system link", "old", "system blur"},
      {"DriverUnsupported", "driver tip", "driver link", page, "driver blur"},
      {"HardwareUnsupported", "hardware tip", "hardware link", page, "no blur"},
      {"driverunsupported", "", "", "old", "no blur"},
  };
  for (const auto& row : kCases) {
    const Variant info = VariantMap{{"unsupportdesc", row.reason}, {"type", "blur"}};
    // The preset link shows which reasons overwrite it: the two with a support page do, the other
    // two leave "old" in place.
    Variant result = VariantMap{{"link_url", "old"}};
    EXPECT_TRUE(GetVideoUnsupportAlertInfo(&info, &result));
    EXPECT_EQ(result.GetString("hover_tips"), row.tip);
    EXPECT_EQ(result.GetString("link_btn_text"), row.link);
    EXPECT_EQ(result.GetString("link_url"), row.url);
    EXPECT_TRUE(GetVideoUnsupportDesc(&info, &result));
    // The description replaces the whole map with a plain string.
    EXPECT_EQ(result, row.description);
  }
}

TEST(UnsupportedVideo, NeedsAReasonAndAResult) {
  const Variant no_reason = VariantMap{{"type", "blur"}}, info = VariantMap{{"unsupportdesc", "DriverUnsupported"}};
  Variant result;
  for (const auto describe : {GetVideoUnsupportAlertInfo, GetVideoUnsupportDesc}) {
    EXPECT_FALSE(describe(nullptr, &result));
    EXPECT_FALSE(describe(&no_reason, &result));
    EXPECT_FALSE(describe(&info, nullptr));
  }
  EXPECT_TRUE(result.IsNull());
}

}  // namespace
}  // namespace velmo_common::utils::video

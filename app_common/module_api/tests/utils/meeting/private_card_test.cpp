/*
 * Checks the card data built for a private meeting: its date, time range, zone label and formatted
 * code. Times follow the zone of the meeting once the time zone query answers, and the computer's
 * zone until then.
 */
#include "module_api/utils/meeting/private_card.h"

#include <gtest/gtest.h>

#include <memory>

#include "framework/models/time_zones.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(PrivateCard, ShowsTheTimesOfTheMeetingsZone) {
  platform_test::Client client;
  client.computer.time_zone = "Europe/Paris";
  client.texts = {{0xC08DE64C_id, "{year}-{month}-{day}"}, {0x95617E09_id, "Private"}};
  const auto view_model = std::make_shared<framework::UIViewModel>();
  // The meeting lasts 85 minutes. Paris is one hour ahead of UTC on this date, so it runs from
  // 02:05 to 03:30.
  constexpr uint64_t kBegin = 1741482300, kEnd = kBegin + 85 * 60;  // 2025-03-09 01:05 UTC
  Variant item = VariantMap{{"begin_time", kBegin},
                            {"end_time", kEnd},
                            {"time_zone_id", "z"},
                            {"meeting_code", "123456789"},
                            {"meeting_id", uint64_t{7}}};

  Variant info;
  GetPrivateMeetingInfo(view_model.get(), item, info);
  Variant card = VariantMap{{"title", "Private"},
                            {"date", "2025-03-09"},
                            {"time", "02:05 - 03:30"},
                            {"timezone", ""},
                            {"formatted_meeting_code", "123 456 789"},
                            {"meeting_code", "123456789"},
                            {"meeting_id", 7}};
  EXPECT_EQ(info, card);

  // Two hours behind UTC, the start moves to 23:05 on the previous day. The end falls after
  // midnight, but the card shows only the date of the start.
  client.Answer(models::time_zones::kGetTimeZone, VariantMap{{"simple_desc", "GMT-2"}, {"offset", int64_t{-7200}}});
  GetPrivateMeetingInfo(view_model.get(), item, info);
  card.Set("date", "2025-03-08");
  card.Set("time", "23:05 - 00:30");
  card.Set("timezone", "GMT-2");
  EXPECT_EQ(info, card);
  // The query takes the bare zone id as its parameter, not a map.
  EXPECT_EQ(client.Calls(models::time_zones::kGetTimeZone).back(), "z");
}

TEST(PrivateCard, HidesTheCodeWhenAnythingIsHidden) {
  platform_test::Client client;
  const auto view_model = std::make_shared<framework::UIViewModel>();
  Variant item = VariantMap{{"meeting_code", "123456789"}, {"bit_mask_meeting_info_mask_flag", 2u}}, info;
  GetPrivateMeetingInfo(view_model.get(), item, info);
  // The hidden form keeps the first two and last two digits and the usual grouping by three.
  EXPECT_EQ(info["formatted_meeting_code"], "12* *** *89");
  // A code already formatted in the item is used unchanged, even though the mask flag is still
  // set.
  item.Set("formatted_meeting_code", "ready");
  GetPrivateMeetingInfo(view_model.get(), item, info);
  EXPECT_EQ(info["formatted_meeting_code"], "ready");
}

}  // namespace
}  // namespace velmo_common::utils

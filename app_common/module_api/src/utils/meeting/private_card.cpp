/*
 * Fills `info` with the display fields of one meeting. The time zone record is fetched first,
 * because both the begin and the end time are broken down in that zone before they are formatted.
 * The rest is copied from the meeting item or localized through the view model.
 */
#include "module_api/utils/meeting/private_card.h"

#include <ctime>

#include "framework/models/time_zones.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/meeting/meeting_code.h"
#include "module_api/utils/text/time_text.h"
#include "util/time.h"

namespace velmo_common::utils {
namespace {

constexpr int kTitle = 0x95617E09_id;
constexpr int kDate = 0xC08DE64C_id;

// Without a zone record, the time is made by MakeTime(), which takes no offset. Otherwise the
// zone's "offset" decides the clock time.
std::tm TimeIn(const Variant& zone, uint64_t seconds) {
  return zone.IsNull() ? util::time::MakeTime(seconds)
                       : util::time::MakeTimeZoneTime(seconds, zone.GetInteger("offset"));
}

// Unlike FormatMeetingCode(), masks the code if any masking flag is set.
std::string MakeCodeText(const Variant& meeting_item) {
  const bool is_masked = meeting_item.GetUint32("bit_mask_meeting_info_mask_flag") != 0;
  return FormatMeetingCodeByMask(meeting_item.GetString("meeting_code"), is_masked);
}

}  // namespace

void GetPrivateMeetingInfo(framework::UIViewModel* view_model, const Variant& meeting_item, Variant& info) {
  const auto zone =
      ReadModelAnswer<Variant>(models::time_zones::kGetTimeZone, Variant(), meeting_item.GetString("time_zone_id"));
  const std::tm begin = TimeIn(zone, meeting_item.GetUint64("begin_time"));
  const std::tm end = TimeIn(zone, meeting_item.GetUint64("end_time"));
  // The range holds only hours and minutes, and the date below comes from `begin`. A meeting that
  // runs past midnight therefore shows just the day on which it starts.
  info.Set("time", HourString(begin) + ":" + MinString(begin) + " - " + HourString(end) + ":" + MinString(end));
  info.Set("date", view_model->FormatString(kDate)
                       .Arg("year", begin.tm_year)
                       .Arg("month", MonthString(begin))
                       .Arg("day", DayString(begin))
                       .Str());
  info.Set("timezone", zone.GetString("simple_desc"));
  info.Set("title", view_model->GetLocalizedString(kTitle));

  // A code that the item already carries in formatted form is used as it is. MakeCodeText(), and
  // with it the mask flag, matters only when that field is null.
  const Variant& formatted_code = meeting_item["formatted_meeting_code"];
  info.Set("formatted_meeting_code", formatted_code.IsNull() ? MakeCodeText(meeting_item) : formatted_code);
  info.Set("meeting_code", meeting_item.GetString("meeting_code"));
  info.Set("meeting_id", meeting_item.GetUint64("meeting_id"));
}

}  // namespace velmo_common::utils

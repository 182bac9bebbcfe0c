/*
 * Switches the grid between 9 and 25 tiles, compares presenter gallery positions and prepares the
 * web page for changing seats. A grid switch touches two places: the stored default layouts, which
 * are rewritten if they name the other grid, and the maximum tile count in the meeting settings.
 * Position checks compare groups of positions rather than single values. The seat page gets its
 * address from a query string built out of the current meeting and account, together with fixed
 * window options.
 */
#include "module_api/utils/in_meeting/layout/tile_layout.h"

#include <cstdint>
#include <cstdlib>

#include "framework/models/layout_information.h"
#include "framework/models/meeting_settings.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/system/version.h"
#include "module_api/utils/text/number_text.h"
#include "utils/foundation/one_of.h"
#include "utils/in_meeting/layout/gallery_position.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::inmeeting {
namespace {

namespace layouts = models::layout_information;
namespace settings = models::meeting_settings;
using velmo::PresenterLayout::GalleryPositionType;

constexpr int kSmallGrid = 9, kLargeGrid = 25;
constexpr int kSmallGridName = 0x85E7C442_id, kLargeGridName = 0xDD9358E9_id;
// These ids must agree with kGridIds in the layout conversion, where 9 maps to 0 and 25 to 1.
constexpr int kSmallGridLayoutId = 0, kLargeGridLayoutId = 1;
constexpr int kSeatsPageWidth = 734, kSeatsPageHeight = 502;

// The extra default layout and the regular one are handled alike, each with its own getter, setter
// and log labels.
constexpr struct {
  layouts::Call get, set;
  const char *stored_label, *new_label;
} kDefaultLayouts[] = {
    {layouts::kGetExtraDefaultLayout, layouts::kSetExtraDefaultLayout, "extra layout info:", ", new layout id:"},
    {layouts::kGetDefaultLayout, layouts::kSetDefaultLayout, "layout info:", ", layout id:"},
};

// Returns whether `stored_id` names a grid other than `layout_id`.
bool IsNeedUpdate(int layout_id, const std::string& stored_id) {
  if (!IsDecimalNumberString(stored_id)) {
    VELMO_LOG(Trace) << "not number, id:" << stored_id;
    return false;
  }
  // StringToInt() would read a very large id as 0, which is the small grid.
  const long long stored = std::strtoll(stored_id.c_str(), nullptr, 10);
  // strtoll() clamps a number that is too large to the limit of long long, which matches neither
  // grid. With layout_id 1, a stored "0" gives true, while "1" and "7" give false.
  return (stored == kSmallGridLayoutId || stored == kLargeGridLayoutId) && stored != layout_id;
}

// Only a default that already names the other grid is rewritten. A default without an id, or one
// naming a different kind of layout, keeps the user's choice.
void UpdateDefaultLayoutInfo(bool large) {
  const int layout_id = large ? kLargeGridLayoutId : kSmallGridLayoutId;
  // The id is stored as decimal text, the form that IsNeedUpdate() reads back.
  const Variant record = VariantMap{{"layout_id", std::to_string(layout_id)},
                                    {"content", GetLocalizedString(large ? kLargeGridName : kSmallGridName)}};
  for (const auto& layout : kDefaultLayouts) {
    const Variant stored = AskModelMap(layout.get);
    if (!stored.Has("layout_id")) continue;
    const std::string stored_id = stored.GetString("layout_id");
    VELMO_LOG(Trace) << layout.stored_label << stored_id << layout.new_label << layout_id;
    if (IsNeedUpdate(layout_id, stored_id)) CallModel(layout.set, record);
  }
}

bool IsPresenterPositionTypeChanged(int current, int new_position) {
  VELMO_LOG(Trace) << "current presenter position type:" << current << ", new presenter position type:" << new_position;
  const auto both_in = [&](const auto& group) { return IsOneOf(current, group) && IsOneOf(new_position, group); };
  // Moving within the window group or within the side group is no change, even if the two values
  // differ. A move between the groups, or a position outside both, counts as one.
  if (!both_in(layout::kWindowGalleryPositions)) return !both_in(layout::kSideGalleryPositions);
  VELMO_LOG(Trace) << "presenter position type doesn't change";
  return false;
}

}  // namespace

bool SwitchTileLayout(int large) {
  const int current = AskModel<int>(settings::kGetGridMaxCount);
  VELMO_LOG(Trace) << "max grid count:" << current;
  const bool wants_large = large != 0;
  // Every count other than 9 is taken as large. A current count of 25 with large set gives true on
  // both sides and ends here; 9 with large set gives false against true, so the switch to 25 goes
  // ahead.
  if ((current != kSmallGrid) == wants_large) return true;

  const int count = wants_large ? kLargeGrid : kSmallGrid;
  UpdateDefaultLayoutInfo(wants_large);
  CallModel(settings::kSetGridMaxCount, count);
  VELMO_LOG(Trace) << "switch grid count:" << count;
  return true;
}

// If the current position cannot be read, the answer is false, so a failed query does not look
// like a change.
bool IsPresenterModeChanged(GalleryPositionType new_position) {
  const auto current = layout::QueryGalleryPosition();
  return current && IsPresenterPositionTypeChanged(*current, new_position);
}

// Layouts other than presenter have no gallery position and get kGalleryPositionNone. If the query
// fails, the caller's value is kept, so it should be initialized beforehand.
void UpdateCurrentPresenterPositionType(velmo::InMeetingWindow::LayoutType type, GalleryPositionType& position) {
  if (type != velmo::InMeetingWindow::kLayoutTypePresenter) {
    position = velmo::PresenterLayout::kGalleryPositionNone;
  } else if (const auto current = layout::QueryGalleryPosition()) {
    position = *current;
  } else {
    VELMO_LOG(Error) << "get gallery position type failed";
  }
}

std::string GetSwitchSeatsUrlParams(const std::string& from, const std::string& layout_id) {
  std::string meeting_id;
  GetStrMeetingId(meeting_id);
  const auto* service = velmosdk::utils::service::GetMeetingService();
  // Without a meeting service the mode is reported as "0", the same as when it is off.
  const bool meeting_mode = service && service->GetSelfInfo().meeting_mode;

  // The text starts the query itself, so the base address it is appended to must not contain one
  // yet.
  std::string query = "?layoutId=" + layout_id;
  query += "&AppId=" + GetSelfAppId();
  query += "&AppUid=" + GetSelfAppUid();
  query += "&MeetingId=" + meeting_id;
  query += "&TinyId=" + std::to_string(member::GetSelfTinyID());
  query += "&AppVersion=" + meeting_info::GetProductVersion();
  query += "&AppStoreFlag=0&from=" + from;
  query += "&InstanceID=" + std::to_string(velmosdk::utils::context::GetCurrentInstanceId());
  return query + "&meetingMode=" + (meeting_mode ? "1" : "0");
}

// Adds to the given params and leaves other keys in place. The page has a fixed size of 734 by 502
// and no maximize or minimize button.
void GetCustomLayoutTogetherSwtichSeatsWebViewParam(Variant& params, const std::string& base_url,
                                                    const std::string& from, const std::string& layout_id) {
  params.Set("url", base_url + GetSwitchSeatsUrlParams(from, layout_id));
  params.Set("fix_size", true);
  params.Set("wnd_size_width", kSeatsPageWidth);
  params.Set("wnd_size_height", kSeatsPageHeight);
  for (const char* option : {"show_max_btn", "show_min_btn", "windowless"}) params.Set(option, false);
}

}  // namespace velmo_common::utils::inmeeting

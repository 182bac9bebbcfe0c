/*
 * Reads and changes layout settings that live in the framework's models; nothing is cached here,
 * so each getter asks its model again. Most functions wrap a single model call and differ in where
 * the answer arrives: in a typed value, in a map field or in the call's own boolean result. The
 * presenter record functions first work out which of four record models is responsible, and then
 * return its number, return the model or call it.
 */
#include "module_api/utils/in_meeting/layout/layout_settings.h"

#include <cstddef>
#include <cstdint>
#include <iterator>

#include "framework/models/custom_layout.h"
#include "framework/models/layout_information.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/presenter_full_screen.h"
#include "framework/models/presenter_record_main.h"
#include "framework/module.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/foundation/one_of.h"
#include "utils/in_meeting/layout/gallery_position.h"

namespace velmo_common::utils::layout {
namespace {

namespace full_screen = models::presenter_full_screen;
namespace presenter_record = models::presenter_record_main;
namespace settings = models::meeting_settings;
using velmo::InMeetingWindow::WindowType;
using GalleryPosition = velmo::PresenterLayout::GalleryPositionType;
using VideoList = velmo::PresenterVideoList::Type;

constexpr int64_t kAppliesToClient = 1;
// Indexed by gallery position: position 0 gives style 2, position 1 gives style 1, and positions 2
// and 3 give 3 and 4.
constexpr int kStyleByGalleryPosition[] = {2, 1, 3, 4};
constexpr int kRecordByWindow[] = {models::kPresenterRecordMain, models::kPresenterRecordSecondary};
constexpr int kRecordBySideList[] = {models::kPresenterRecordSideList0, models::kPresenterRecordSideList1};

// Both record tables have two entries, so only 0 and 1 are valid. Any other index is logged and
// yields the main presenter record, even when the side list table was passed in.
int SelectRecord(const int (&records)[2], int index) {
  if (index == 0 || index == 1) return records[index];
  VELMO_LOG(Error) << "should have a type in enum";
  return models::kPresenterRecordMain;
}

// Picks the record by window alone. The functions built on it therefore do not reach the side list
// records, whatever the gallery position is.
bool CallRecord(WindowType window, presenter_record::Call function, Variant* result) {
  return CallModelByNumber(ModelTypeForPresenterLayoutRecord(window), function, Variant::Null(), result);
}

}  // namespace

int GetGridMaxCount() {
  const int count = ReadModelAnswer<int>(settings::kGetGridMaxCount);
  VELMO_LOG(Trace) << count;
  return count;
}

int GalleryPositionType() { return ReadModelAnswer<int>(settings::kGetGalleryPositionType); }

velmosdk::PresenterLayoutStyle GetPresenterLayoutCurrentStyle() {
  const auto position = QueryGalleryPosition();
  // An unavailable position and one beyond the table, such as 4, both give a value-initialized
  // style. The cast to size_t also sends negative positions down this path.
  if (!position || static_cast<size_t>(*position) >= std::size(kStyleByGalleryPosition)) return {};
  return static_cast<velmosdk::PresenterLayoutStyle>(kStyleByGalleryPosition[*position]);
}

bool GetIsCustomLayout() {
  return AskModelMap(models::custom_layout::kHasCustomLayout).GetBoolean("is_has_custom_layout");
}

// The first stored entry with this id decides, and later duplicates are not looked at. An unknown
// id and a failed query both give false.
bool IsCustomLayoutOnlyMRAWorking(const std::string& layout_id) {
  Variant stored = VariantMap{};
  if (!CallModel(models::layout_information::kGetStoredLayouts, Variant::Null(), &stored)) {
    VELMO_LOG(Warning) << "get stored list faild";
    return false;
  }
  for (const Variant& layout : stored["stored_list"].AsArray()) {
    if (layout.GetString("layout_id") == layout_id) return layout.GetInteger("apply_client") == kAppliesToClient;
  }
  return false;
}

// ---- The presenter layout in full screen ----

unsigned int GetPresenterLayoutIdWhenFullscreen() { return ReadModelAnswer<uint32_t>(full_screen::kGetLayoutId); }
void SetPresenterLayoutIdWhenFullscreen(unsigned int layout_id) { CallModel(full_screen::kSetLayoutId, layout_id); }
// Here the boolean returned by CallModel() is itself the answer, unlike in the getters that read a
// result value.
bool IsPresenterFloatWhenFullscreen() { return CallModel(full_screen::kIsPresenterFloat); }
bool GetPresenterIsOnlyShowSpeakingChecked() { return CallModel(full_screen::kIsOnlySpeakingShown); }

bool SetPresenterIsOnlyShowSpeakingChecked(bool checked) {
  CallModel(full_screen::kSetOnlySpeakingShown, checked);
  return true;
}

// ---- Records of the presenter layout ----

int ModelTypeForPresenterLayoutRecordWithType(WindowType window, GalleryPosition position, VideoList list) {
  // In a side gallery position the list selects the record and the window is ignored; in other
  // positions it is the other way round. Position on the side with list 1 gives
  // kPresenterRecordSideList1 for both windows.
  if (IsOneOf(position, kSideGalleryPositions)) return SelectRecord(kRecordBySideList, list);
  return SelectRecord(kRecordByWindow, window);
}

int ModelTypeForPresenterLayoutRecord(WindowType window) { return SelectRecord(kRecordByWindow, window); }

// Resolves the record number first and then looks the model up in the app module, so the fallback
// of SelectRecord() applies here too.
framework::Model* ModelForPresenterLayoutRecordWithType(WindowType window, GalleryPosition position, VideoList list) {
  return framework::module::GetAppModuleModel(ModelTypeForPresenterLayoutRecordWithType(window, position, list));
}

framework::Model* ModelForPresenterLayoutRecord(WindowType window) {
  return framework::module::GetAppModuleModel(ModelTypeForPresenterLayoutRecord(window));
}

unsigned int GetPresenterHorizontalListWidth(WindowType window) {
  Variant width;
  // The outcome of the call is not checked; if the model writes nothing, the conversion below
  // works on a default-constructed Variant.
  CallRecord(window, presenter_record::kGetHorizontalListWidth, &width);
  return width.AsUint32();
}

bool GetVerticalListWidthMoreThanPresenterViewWidthHalf(WindowType window, Variant* result) {
  return CallRecord(window, presenter_record::kIsVerticalListWiderThanHalf, result);
}

bool GetBigViewCacheOnPresenter(WindowType window, Variant* result) {
  return CallRecord(window, presenter_record::kGetBigViewCache, result);
}

}  // namespace velmo_common::utils::layout

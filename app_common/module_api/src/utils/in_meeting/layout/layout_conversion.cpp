/*
 * Translates between the numbering schemes for meeting layouts: layout type with sub type, switch
 * type, default layout type and layout id. The conversions are searches in constant tables, and
 * kChoices and kDefaultTypes are read in both directions, so a changed row affects both. Input
 * without a row ends in a fallback: list, grid or presenter for switch types, -1 for layout ids.
 * Apart from asking whether the user is sharing, the conversions depend on their arguments alone.
 */
#include "module_api/utils/in_meeting/layout/layout_conversion.h"

#include <iterator>

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/in_meeting/stream_usage.h"
#include "utils/foundation/one_of.h"

namespace velmo_common::utils::layout {
namespace {

using namespace velmo::InMeeting;
using namespace velmo::InMeetingWindow;

// The layouts that the user can choose, indexed by switch type.
constexpr struct {
  LayoutType type;
  uint32_t sub_type;
} kChoices[] = {
    {kLayoutTypeList, 0},       {kLayoutTypeGrid, 0},       {kLayoutTypePresenter, 0},
    {kLayoutTypePresenter, 1},  {kLayoutTypePresenter, 4},  {kLayoutTypePresenter, 5},
    {kLayoutTypePresenter, 12}, {kLayoutTypePresenter, 15}, {kLayoutTypeSecondPresenter, 8},
    {kLayoutTypeCustom, 0},
};

// The default types 3 to 17 each belong to one row only, which keeps the way back unambiguous:
// switch type 3 gives 5, or 7 as variant, and both 5 and 7 lead back to 3. Switch types 0 and 9
// have no row here and take the fallback.
constexpr struct {
  unsigned int switch_type, plain, variant;
} kDefaultTypes[] = {{1, 3, 3}, {2, 4, 6}, {3, 5, 7}, {4, 8, 9}, {5, 10, 11}, {6, 12, 13}, {7, 14, 15}, {8, 16, 17}};

struct LayoutIdRow {
  int sub_type, layout_id;
};
constexpr LayoutIdRow kFloatIds[] = {{1, 6}, {2, 7}, {3, 8}, {4, 9}, {5, 10}, {6, 11}};
constexpr LayoutIdRow kGridIds[] = {{9, 0}, {25, 1}};
constexpr LayoutIdRow kPresenterIds[] = {{0, 2}, {1, 3}, {2, 4}, {3, 5}};
constexpr int kNoLayoutId = -1;
// Ids 2 to 5 are the results in kPresenterIds, and 6 is what kFloatIds gives for sub type 1.
constexpr int kPresenterLayoutIds[] = {2, 3, 4, 5, 6};

template <class Table>
int FindLayoutId(const Table& table, int sub_type) {
  for (const LayoutIdRow& row : table) {
    if (row.sub_type == sub_type) return row.layout_id;
  }
  return kNoLayoutId;
}

bool IsPresenter(LayoutType type) { return type == kLayoutTypePresenter || type == kLayoutTypeSecondPresenter; }
// Both results must keep a row in kDefaultTypes, because SwitchTypeToSingleDefaultLayoutType()
// calls itself with them and would not end otherwise.
SwitchType FallbackSwitchType(bool variant) { return variant ? kSwitchTypePresenter : kSwitchTypeGrid; }

}  // namespace

SwitchType GetLayoutSwitchType(const Variant* layout) {
  if (!layout) return kSwitchTypeList;
  return GetLayoutSwitchType(LayoutInfo{static_cast<LayoutType>(layout->GetInt32("layout_type")), kModeDefault,
                                        layout->GetUint32("small_view_types")});
}

SwitchType GetLayoutSwitchType(LayoutInfo layout) {
  for (size_t i = 0; i < std::size(kChoices); ++i) {
    if (kChoices[i].type != layout.type) continue;
    // kLayoutTypePresenter fills several rows, so its sub type has to match as well; other types
    // are found by type alone. Presenter with sub type 4 gives index 4, while sub type 7 matches
    // no row and ends as list.
    if (layout.type != kLayoutTypePresenter || kChoices[i].sub_type == layout.sub_type)
      return static_cast<SwitchType>(i);
  }
  return kSwitchTypeList;
}

void GetLayoutInfoBySwitchType(LayoutInfo& layout, unsigned int switch_type) {
  if (switch_type < std::size(kChoices)) {
    layout.type = kChoices[switch_type].type;
    // For types other than the two presenter ones, the caller's sub_type stays as it was.
    if (IsPresenter(layout.type)) layout.sub_type = kChoices[switch_type].sub_type;
  } else {
    VELMO_LOG(Error) << "error switch type:" << switch_type;
  }
  // This also runs after an unknown switch type: layout.type is then still the caller's, and a
  // presenter layout gets its mode refreshed.
  if (IsPresenter(layout.type)) layout.mode = inmeeting::IsUserSharing() ? kModeShare : kModeVoiceActivate;
}

SingleDefaultLayoutType SwitchTypeToSingleDefaultLayoutType(unsigned int switch_type, bool variant) {
  for (const auto& row : kDefaultTypes) {
    if (row.switch_type == switch_type) return static_cast<SingleDefaultLayoutType>(variant ? row.variant : row.plain);
  }
  VELMO_LOG(Error) << "error switch_type:" << switch_type;
  return SwitchTypeToSingleDefaultLayoutType(FallbackSwitchType(variant), variant);
}

SwitchType SingleDefaultLayoutTypeToSwitchType(unsigned int default_type, bool variant) {
  for (const auto& row : kDefaultTypes) {
    if (row.plain == default_type || row.variant == default_type) return static_cast<SwitchType>(row.switch_type);
  }
  VELMO_LOG(Error) << "error single_default_layout_type:" << default_type;
  return FallbackSwitchType(variant);
}

int ConvertFloatSubType(int sub_type) { return FindLayoutId(kFloatIds, sub_type); }
int ConvertGridSubType(int sub_type) { return FindLayoutId(kGridIds, sub_type); }
int ConvertPresenterSubType(int sub_type) { return FindLayoutId(kPresenterIds, sub_type); }
bool IsPresenterLayoutByLayoutId(velmo::SwitchDefaultLayout::LayoutId id) { return IsOneOf(id, kPresenterLayoutIds); }

bool IsSidebarAppUserIdOnPresenter(const std::string& user_id) {
  // The marker is accepted at any position in the id, not just at its start.
  return user_id.find("sidebar-app-") != std::string::npos;
}

}  // namespace velmo_common::utils::layout

namespace velmo_common::utils::ipadlayout {

std::string GetLayoutModeString(int mode) {
  static constexpr const char* kNames[] = {"presenter", "grid", "line right", "line top", "together mode"};
  // The cast turns a negative mode into a huge number, so one comparison rejects both ends of the
  // range.
  if (static_cast<size_t>(mode) < std::size(kNames)) return kNames[mode];
  VELMO_LOG(Error) << "wrong layout mode.";
  return "";
}

}  // namespace velmo_common::utils::ipadlayout

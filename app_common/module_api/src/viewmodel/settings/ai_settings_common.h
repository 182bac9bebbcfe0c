#pragma once

#include <map>
#include <string>
#include <vector>

#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/media/beauty/video_beauty_util.h"

// Constants and helpers that the source files of AiSettingsViewModel share.
namespace velmo::ai_settings {

using velmo_common::utils::SettingItem;
using Properties = std::map<std::string, std::string>;

// All settings of the page use GetThroughFunction3() and SetThroughFunction4().
constexpr SettingItem<int> kCurrentBeautyItem{"video.ai.beauty.item.current.type", 0};

// Until the user chooses an item, the panel selects the natural look.
constexpr SettingItem<int> kSelectedBeautyItem{kCurrentBeautyItem.key, AISettings::kBeautyNature};

// The beauty engine writes these two whenever it is given a filter.
constexpr SettingItem<int> kFilterType{"video.ai.filter.type", 0};
constexpr SettingItem<double> kFilterLevel{"video.ai.filter.level", 0.0};

constexpr int kResetTitle = 0x03798BC0_id;
constexpr int kCancel = 0x38C0EFA0_id;

constexpr char kBeautyOperation[] = "event_beauty_face_operation";
constexpr char kFilterOperation[] = "event_beauty_filter_operation";

// ---- Beauty items and property values ----

// Returns every item except kBeautyNone, in ascending order.
std::vector<AISettings::BeautyItemType> AllBeautyItems();

// Returns the item that an action's `arguments` name.
AISettings::BeautyItemType GetBeautyType(const Variant& arguments);

// Returns the level in the engine's record of an item, or 0 if the item has never been set.
double GetItemLevel(const Variant& item);

// The slider is hidden if `type` is 0, which means no effect.
Variant MakeBeautyInfo(int type, double level);
Variant MakeFilterInfo(int type, double level);

// ---- Model calls ----

// `engine_type` is a result of GetModelBeautyType().
void SetEngineItemLevel(int engine_type, double level);
void SetEngineFilter(int type, double level);
void SetNaturalStyle();

// Returns 0 if no pendant is in use.
int GetCurrentPendantType();

// ---- Analytics ----

constexpr char kNoItemName[] = "None";

inline std::string Flag(bool value) { return value ? "1" : "0"; }
std::string InMeetingFlag();

// Returns kNoItemName for type 0.
std::string GetFilterName(int type);

// Reports `event` with the current meeting's report properties and `extra`.
void LogEventWithMeetingProperties(const std::string& event, Properties extra = {});

}  // namespace velmo::ai_settings

/*
 * Applies the user's choice and strength of beauty items and filters. Each change goes to the
 * engine first and is then published as a property for the view, after which the switch and the
 * item list are refreshed. Beauty levels are read back from the engine, whereas filter levels live
 * in a map of this object. Choosing an item or a filter is reported only if the user did it, while
 * a change of level goes to the timeline in any case.
 */
#include <cstdint>
#include <string>
#include <utility>

#include "framework/models/beauty_engine.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/viewmodel/settings/ai_settings_view_model.h"
#include "viewmodel/settings/ai_settings_common.h"

namespace velmo {
namespace {

namespace engine = models::beauty_engine;
using namespace ai_settings;
using namespace velmo_common::utils;
using AISettings::BeautyItemType;

}  // namespace

// ---- Beauty items ----

int AiSettingsViewModel::GetModelBeautyType(BeautyItemType type) {
  // The engine's numbers are one lower than the page's, so item 3 becomes 2. The lower bound keeps
  // "none" from turning into a negative number.
  return type > AISettings::kBeautyNone ? type - 1 : 0;
}

void AiSettingsViewModel::GetBeautyLevel(BeautyItemType type, Variant& result) {
  CallModel(engine::kGetItem, VariantMap{{"type", GetModelBeautyType(type)}}, &result);
}

Variant AiSettingsViewModel::GetBeautyItem(BeautyItemType type) {
  Variant item(VariantType::kMap);
  GetBeautyLevel(type, item);
  return item;
}

double AiSettingsViewModel::GetBeautyLevelDouble(BeautyItemType type) { return GetItemLevel(GetBeautyItem(type)); }

void AiSettingsViewModel::HandleSetBeautyItemType(const Variant* arguments) {
  if (!arguments) return;
  const BeautyItemType type = GetBeautyType(*arguments);
  kCurrentBeautyItem.SetThroughFunction4(type);
  VELMO_LOG(Trace) << "Set Beauty Current Type =" << type;

  // Stays in place for the click report if no item is chosen.
  std::string name = kNoItemName;
  if (type == AISettings::kBeautyNone) {
    ClearBeautyItems();
  } else {
    const Variant item = GetBeautyItem(type);
    name = item.GetString("desc");
    // The item was read before this call, so the level set next is the one it had before the style
    // changed.
    if (type == AISettings::kBeautyNature) SetNaturalStyle();
    // Sends the item's own level back to the engine, so that choosing an item does not change its
    // strength.
    SetEngineItemLevel(GetModelBeautyType(type), GetItemLevel(item));
    SetPropValue(kPropBeauty, MakeBeautyInfo(type, GetItemLevel(item)));
  }
  UpdateBeautyFilterSwitch();
  UpdateBeautyFilterItems(/*force_reload=*/false);
  CheckBeautyValueIsDefault();
  // A choice made by the program has taken full effect by now and must not be counted as a click.
  if (!arguments->GetBoolean("is_user_action")) return;

  const std::string in_meeting = InMeetingFlag();
  analytics::LogEventWithProperty(
      type == AISettings::kBeautyNone ? "e#beauty_setting#not_use#click" : "e#beauty_setting#use_beauty#click",
      "in_meeting", in_meeting);
  analytics::LogEventWithProperties("facebeauty_feature_click",
                                    {{"in_meeting", in_meeting}, {"facebeauty_name", name}});
  OperationReportToTimeline(kBeautyOperation);
  ReportSelectBeautyEvent(arguments);
}

void AiSettingsViewModel::ClearBeautyItems() {
  for (const BeautyItemType type : AllBeautyItems()) {
    // Items that are not marked as set are skipped, which spares the engine needless calls.
    if (GetBeautyItem(type).GetBoolean("is_set")) SetEngineItemLevel(GetModelBeautyType(type), 0.0);
  }
  SetPropValue(kPropBeauty, VariantMap{{"beauty_current_type", 0}, {"beauty_slider_hidden", true}});
}

void AiSettingsViewModel::HandleSetBeautyItemLevel(const Variant* arguments) {
  if (!arguments) return;
  const BeautyItemType type = GetBeautyType(*arguments);
  const double level = arguments->GetDouble("beauty_current_level");
  SetEngineItemLevel(GetModelBeautyType(type), level);
  // This comes first, because it may publish an item that was chosen in another window.
  UpdateBeautyFilterSwitch();
  Variant info = MakeBeautyInfo(type, level);
  // Set after MakeBeautyInfo() so that it overrides the value from there: the slider must not
  // vanish while its level is being changed.
  info.Set("beauty_slider_hidden", false);
  SetPropValue(kPropBeauty, std::move(info));
  UpdateBeautyFilterItems(/*force_reload=*/false);
  CheckBeautyValueIsDefault();
  OperationReportToTimeline(kBeautyOperation);
}

void AiSettingsViewModel::CheckBeautyValueIsDefault() {
  // The engine decides what counts as default, so this has to be asked after the change has
  // reached it.
  SetPropValue(kPropBeautyIsDefault, ReadModelMap(engine::kIsDefaultBeauty).GetBoolean("is_default"));
}

// ---- Filters ----

double AiSettingsViewModel::GetFilterLevel(int type) const { return filter_level_map_.GetDouble(std::to_string(type)); }

void AiSettingsViewModel::HandleSetFilterType(const Variant* arguments) {
  if (!arguments) return;
  const int type = arguments->GetInt32("filter_current_type");
  const double level = GetFilterLevel(type);
  SetEngineFilter(type, level);
  // For "none" the view is shown 0, but the map is left alone, so the levels of the other filters
  // survive.
  SetPropValue(kPropFilter, MakeFilterInfo(type, type == Video::kFilterNone ? 0.0 : level));
  UpdateBeautyFilterSwitch();
  UpdateBeautyFilterItems(/*force_reload=*/false);
  if (!arguments->GetBoolean("is_user_action")) return;

  analytics::LogEventWithProperties("facefilter_feature_click",
                                    {{"in_meeting", InMeetingFlag()}, {"filter_name", GetFilterName(type)}});
  OperationReportToTimeline(kFilterOperation);
  ReportBeautyFilterEvent("e#beauty_setting#select_filter_scene#click", arguments);
}

void AiSettingsViewModel::HandleSetFilterLevel(const Variant* arguments) {
  if (!arguments) return;
  const int type = arguments->GetInt32("filter_current_type");
  const double level = arguments->GetDouble("filter_current_level");
  // Remembered for each filter under its number as text. If filter 3 is set to 0.4, the map holds
  // 0.4 under "3", and HandleSetFilterType() uses it when filter 3 is chosen again.
  filter_level_map_.Set(std::to_string(type), level);
  SetEngineFilter(type, level);
  Variant info = MakeFilterInfo(type, level);
  // Overrides the value from MakeFilterInfo(), for the same reason as with the beauty slider.
  info.Set("filter_slider_hidden", false);
  SetPropValue(kPropFilter, std::move(info));
  UpdateBeautyFilterSwitch();
  UpdateBeautyFilterItems(/*force_reload=*/false);
  OperationReportToTimeline(kFilterOperation);
}

// ---- The lite engine and comparing ----

void AiSettingsViewModel::HandleSetFaceBeautyLevel(const Variant* level) {
  if (!level) return;
  // The payload is the number itself and not a map with fields, unlike in the handlers above.
  const uint32_t value = level->AsUint32();
  SetPropValue(kPropBeautySupported, ReadModelAnswer<bool>(engine::kIsBeautySupported));
  CallModel(engine::kSetLiteLevel, VariantMap{{"face_beauty_level", value}});
  SetPropValue(kPropLiteLevel, value);
  LogEventWithMeetingProperties("ai_setting_face_level", {{"level", std::to_string(value)}});
  UpdateItemArray();
  OperationReportToTimeline(kBeautyOperation);
}

void AiSettingsViewModel::HandleBeautyPause(const Variant* arguments) {
  // The arguments are passed on unchanged, with a null value in place of missing ones. The click
  // is logged in both cases.
  CallModel(engine::kPauseForCompare, arguments ? *arguments : Variant::Null());
  analytics::LogEvent("setting_null_null_backgroundandbeauty_videoscreen_compare_click");
}

}  // namespace velmo

/*
 * Translates beauty settings into property maps, model calls and report strings for the rest of
 * the settings page. The Make functions only build maps, while the Set functions hand their values
 * to the beauty engine model. Nothing is cached here, so a caller gets whatever the model answers
 * at that moment.
 */
#include "viewmodel/settings/ai_settings_common.h"

#include <utility>

#include "framework/models/beauty_engine.h"
#include "framework/models/in_meeting.h"
#include "framework/models/pendants.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"

namespace velmo::ai_settings {
namespace {

namespace engine = models::beauty_engine;
using namespace velmo_common::utils;

constexpr int kNaturalStyle = 1;

}  // namespace

std::vector<AISettings::BeautyItemType> AllBeautyItems() {
  std::vector<AISettings::BeautyItemType> items;
  // Walks the numeric range of the enum, so the items must stay contiguous between these two
  // bounds. An item numbered outside them would be skipped when RestoreBeautyItems() restores the
  // levels.
  for (int type = AISettings::kBeautyNature; type <= AISettings::kBeautyLipsThickness; ++type) {
    items.push_back(static_cast<AISettings::BeautyItemType>(type));
  }
  return items;
}

AISettings::BeautyItemType GetBeautyType(const Variant& arguments) {
  return static_cast<AISettings::BeautyItemType>(arguments.GetInt32("beauty_current_type"));
}

double GetItemLevel(const Variant& item) { return item.GetBoolean("is_set") ? item.GetDouble("level") : 0.0; }

// The type alone decides whether the slider is hidden: type 0 with level 0.5 gives hidden and
// still carries 0.5, while type 3 with level 0.0 keeps its slider.
Variant MakeBeautyInfo(int type, double level) {
  return VariantMap{
      {"beauty_current_type", type}, {"beauty_current_level", level}, {"beauty_slider_hidden", type == 0}};
}

Variant MakeFilterInfo(int type, double level) {
  return VariantMap{
      {"filter_current_type", type}, {"filter_current_level", level}, {"filter_slider_hidden", type == 0}};
}

void SetEngineItemLevel(int engine_type, double level) {
  CallModel(engine::kSetItemLevel, VariantMap{{"type", engine_type}, {"level", level}});
}

void SetEngineFilter(int type, double level) {
  CallModel(engine::kSetFilter, VariantMap{{"type", type}, {"level", level}});
}

void SetNaturalStyle() { CallModel(engine::kSetStyle, VariantMap{{"style", kNaturalStyle}}); }

int GetCurrentPendantType() { return AskModelMap(models::pendants::kGetCurrentPendant).GetInt32("type"); }

std::string InMeetingFlag() { return Flag(inmeeting::IsInMeeting(/*include_joining=*/false)); }

std::string GetFilterName(int type) {
  return type == 0 ? kNoItemName : ReadModelAnswer<std::string>(engine::kGetFilterName, "", type);
}

void LogEventWithMeetingProperties(const std::string& event, Properties extra) {
  // merge() keeps the keys that `extra` already has, so a value given by the caller wins over a
  // meeting property of the same name.
  extra.merge(VariantToStdMap(ReadModelMap(models::in_meeting::kGetReportProperties)));
  analytics::LogEventWithProperties(event, std::move(extra));
}

}  // namespace velmo::ai_settings

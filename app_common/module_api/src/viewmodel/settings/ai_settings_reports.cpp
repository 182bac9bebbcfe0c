/*
 * Builds and sends the analytics events for the beauty, filter and pendant tabs, for the entry
 * menus and for leaving the page. Methods take the view's arguments, look up names and levels in
 * the models, and send everything as text, with booleans as "1" or "0". Several actions go out
 * under two event names with different keys and number formats, so a change usually concerns both.
 * The only member written here is operation_reported_, which HandleSetPendantType() sets as well.
 */
#include <cmath>
#include <string>

#include "framework/models/beauty_engine.h"
#include "framework/models/pendants.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/viewmodel/settings/ai_settings_view_model.h"
#include "viewmodel/settings/ai_settings_common.h"

namespace velmo {
namespace {

namespace engine = models::beauty_engine;
using namespace ai_settings;
using namespace velmo_common::utils;
using analytics::LogEventWithProperties;

constexpr int kTimelineRetries = 1;

// The events of a page that offers the beauty entries before a meeting.
struct EntryEvents {
  // Both names are sent for one click on the switch, with the same property.
  const char* beauty_switched[2];
  const char* beauty_settings_opened;
  const char* effects_opened;
};
constexpr EntryEvents kJoinPageEvents = {
    {"e#join_meeting#open_beauty#click", "joinpage_null_null_facebeautyon_null_null_click"},
    "joinpage_null_null_facebeautysetting_null_null_click",
    "meetingpre_enterpage_null_openvideo_background_null_click"};
constexpr EntryEvents kQuickMeetingEvents = {
    {"e#quick_meeting#open_beauty#click", "quickmeetingsetting_null_null_facebeautyon_null_null_click"},
    "quickmeetingsetting_null_null_facebeautysetting_null_null_click",
    "meetingpre_quick_null_openvideo_background_null_click"};

void ReportEntryClick(const EntryEvents& events, const Variant* entry) {
  if (!entry) return;
  // A type without a case sends nothing. The settings and background entries share one event name
  // and differ only in "item_type", which is "2" for settings and "1" for the background.
  switch (entry->GetInt32("type")) {
    case kMenuFaceBeauty:
      for (const char* event : events.beauty_switched) {
        analytics::LogEventWithBoolProperty(event, "is_enable", entry->GetBoolean("is_enable"));
      }
      break;
    case kMenuBeautySettings:
      analytics::LogEvent(events.beauty_settings_opened);
      LogEventWithProperties(events.effects_opened, {{"item_type", "2"}});
      break;
    case kMenuBackground:
      LogEventWithProperties(events.effects_opened, {{"item_type", "1"}});
      break;
  }
}

// Returns the value with six decimals, such as "0.500000".
std::string FormatDouble(double value) { return std::to_string(value); }

// Halves are rounded away from zero: 2.5 gives "3", -2.5 gives "-3" and 0.4 gives "0".
std::string FormatRounded(double value) { return std::to_string(std::llround(value)); }

// The caller supplies the text for "no pendant" because the two click events differ:
// ReportPendantClick() sends "none" and ReportSetPendantTypeEvent() sends kNoItemName.
std::string GetPendantName(int type, const char* no_pendant_name) {
  return type == kPendantNone ? no_pendant_name
                              : ReadModelAnswer<std::string>(models::pendants::kGetPendantName, "", type);
}

}  // namespace

// ---- Beauty items and filters ----

void AiSettingsViewModel::HandleReportBeautyLevelDidChanged(const Variant* arguments) {
  if (!arguments) return;
  const double level = arguments->GetDouble("beauty_current_level");
  // The engine numbers its items separately, so the type from the view has to pass through
  // GetModelBeautyType() before the name is looked up.
  const auto name =
      ReadModelAnswer<std::string>(engine::kGetItemName, "", GetModelBeautyType(GetBeautyType(*arguments)));
  const std::string in_meeting = InMeetingFlag();
  // The two events format the same level differently: 0.6 is sent as "1" here and as "0.600000"
  // below.
  LogEventWithProperties("facebeauty_feature_setting",
                         {{"in_meeting", in_meeting}, {"level", FormatRounded(level)}, {"facebeauty_name", name}});
  LogEventWithProperties("e#beauty_setting#beaty_level#click",
                         {{"in_meeting", in_meeting}, {"beauty_name", name}, {"beauty_level", FormatDouble(level)}});
}

void AiSettingsViewModel::HandleReportFilterLevelDidChanged(const Variant* arguments) {
  if (!arguments) return;
  const double level = arguments->GetDouble("filter_current_level");
  // Type 0 is answered with kNoItemName without asking the engine.
  const std::string name = GetFilterName(arguments->GetInt32("filter_current_type"));
  const std::string in_meeting = InMeetingFlag();
  LogEventWithProperties("facefilter_feature_setting",
                         {{"in_meeting", in_meeting}, {"filter_name", name}, {"level", FormatRounded(level)}});
  LogEventWithProperties("e#beauty_setting#filter_level#click",
                         {{"in_meeting", in_meeting}, {"filter_name", name}, {"filter_level", FormatDouble(level)}});
}

// `arguments` must not be null, as it is dereferenced at once.
void AiSettingsViewModel::ReportSelectBeautyEvent(const Variant* arguments) {
  const AISettings::BeautyItemType type = GetBeautyType(*arguments);
  // For kBeautyNone a record with just a name replaces the engine's. It lacks "is_set", so
  // GetItemLevel() returns 0.0 and the event says "0.000000".
  const Variant item = type == AISettings::kBeautyNone ? VariantMap{{"desc", kNoItemName}} : GetBeautyItem(type);
  LogEventWithProperties("e#beauty_setting#select_beaty_scene#click",
                         {{"in_meeting", InMeetingFlag()},
                          {"beauty_name", item.GetString("desc")},
                          {"beauty_id", std::to_string(type)},
                          {"beauty_level", FormatDouble(GetItemLevel(item))}});
}

// `arguments` must not be null. It supplies only the type; the level comes from GetFilterLevel(),
// so a level in the arguments has no influence on the report.
void AiSettingsViewModel::ReportBeautyFilterEvent(const std::string& event, const Variant* arguments) {
  const int type = arguments->GetInt32("filter_current_type");
  // Unlike the other reports, this one uses the engine's name for "no filter" too.
  LogEventWithProperties(event, {{"in_meeting", InMeetingFlag()},
                                 {"filter_name", ReadModelAnswer<std::string>(engine::kGetFilterName, "", type)},
                                 {"filter_level", FormatDouble(GetFilterLevel(type))}});
}

void AiSettingsViewModel::HandleReportJoinMeetingFaceBeauty(const Variant* arguments) {
  ReportEntryClick(kJoinPageEvents, arguments);
}

void AiSettingsViewModel::HandleReportQuickMeetingFaceBeauty(const Variant* arguments) {
  ReportEntryClick(kQuickMeetingEvents, arguments);
}

// ---- Pendants and decorations ----

void AiSettingsViewModel::HandlePendantExchangeTipsShow(const Variant*) {
  // The argument is ignored, which lets HandleSetPendantType() call this handler with nullptr.
  LogEventWithProperties("meetingpage_more_facebeauty_headweartab_headweartips_null_explore",
                         {{"in_meeting", InMeetingFlag()}});
}

void AiSettingsViewModel::HandleReportPendantTabClick(const Variant*) {
  analytics::LogEvent("meetingpage_more_facebeauty_headweartab_null_null_click");
}

void AiSettingsViewModel::LogPendantTabExposureEvent() {
  LogEventWithProperties("e#headwear_setup_tab#all#exposure",
                         {{"in_meeting_flag", InMeetingFlag()}, {"headwear_end", "0"}});
}

void AiSettingsViewModel::LogVideoDecorationTabExposureEvent() {
  LogEventWithProperties("e#meeting_more_frame#exposure_frame#exposure", {{"in_meeting", InMeetingFlag()}});
}

void AiSettingsViewModel::ReportPendantClick(const Variant& arguments) {
  // A user who is still joining counts as not being in the meeting. This flag also limits
  // "video_opened", which is "0" outside a meeting even if the camera is on.
  const bool in_meeting = inmeeting::IsInMeeting(/*include_joining=*/false);
  LogEventWithProperties("meetingpage_more_facebeauty_headweartab_headwearfunction_null_click",
                         {{"in_meeting", Flag(in_meeting)},
                          {"video_opened", Flag(in_meeting && inmeeting::IsSelfVideoOn())},
                          {"headware", GetPendantName(arguments.GetInt32("pendant_current_type"), "none")},
                          {"facebeauty_enable", Flag(ReadModelAnswer<bool>(engine::kIsAnyEffectOn))},
                          {"result", Flag(arguments.GetBoolean("pendant_enable", true))}});
}

void AiSettingsViewModel::ReportSetPendantTypeEvent(const Variant* arguments) {
  const int type = arguments->GetInt32("pendant_current_type");
  LogEventWithProperties("e#beauty_setting#select_headdress_scene#click",
                         {{"in_meeting", InMeetingFlag()},
                          {"headdress_name", GetPendantName(type, kNoItemName)},
                          {"headdress_id", std::to_string(type)}});
}

void AiSettingsViewModel::LogPendantDesktopEvent(const Variant* info) {
  // `info` is an answer from a model, such as the pay guide, and may have no event, in which case
  // nothing is sent. Name and parameters are taken from it as they are, and no meeting flag is
  // added.
  if (!info->Has("event")) return;
  const Variant& event = info->Get("event");
  // Parameters of any other kind than a map are dropped, and the event is sent by name alone.
  if (event["params"].IsMap()) {
    LogEventWithProperties(event.GetString("name"), VariantToStdMap(event["params"]));
  } else {
    analytics::LogEvent(event.GetString("name"));
  }
}

// ---- The page ----

void AiSettingsViewModel::ReportExitBeautySetting(const Variant*) {
  // Reads the key through kCurrentBeautyItem, whose fallback is 0. Through kSelectedBeautyItem a
  // missing value would read as the natural look and could not count as none selected.
  const bool none_selected = kCurrentBeautyItem.GetThroughFunction3() == AISettings::kBeautyNone;
  CallModel(engine::kReportBeautyPanelExit, VariantMap{{"is_setting_page", true}, {"is_none_selected", none_selected}});
  CallModel(engine::kReportFilterPanelExit, VariantMap{{"is_setting_page", true}});
  CallModel(models::pendants::kReportPendantPanelExit, VariantMap{{"is_setting_page", true}});
}

void AiSettingsViewModel::SettingStateReport(std::string event, bool on) {
  LogEventWithProperties(event, {{"is_on", Flag(on)}, {"in_meeting", InMeetingFlag()}});
}

void AiSettingsViewModel::OperationReportToTimeline(const std::string& event) {
  // With reporting off, operation_reported_ also keeps its value, so the operation does not pass
  // for a reported one.
  if (!need_report_operation_) return;
  timeline::LogEventWithPropertiesImmediatelyWithRetry(event, {}, kTimelineRetries);
  VELMO_LOG(Trace) << "OperationReportToTimeline:" << event;
  // Records that the event was handed over. No result is checked, so this does not show that it
  // arrived.
  operation_reported_ = true;
}

}  // namespace velmo

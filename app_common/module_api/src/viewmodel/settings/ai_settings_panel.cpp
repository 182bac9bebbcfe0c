/*
 * Restores the saved effects and publishes the lists, texts and flags that the panel shows.
 * UpdateItemArray() picks the route: the lite panel publishes a single level read from the engine,
 * while the full panel sends the saved levels back to the engine or, on the first run, applies
 * defaults. Both routes finish with the join page entries, which depend on the switch state
 * settled before them. Lists are filled first and then marked from the current settings, so the
 * settings have to be up to date before MakeLists() runs.
 */
#include <cmath>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <utility>

#include "framework/models/beauty_engine.h"
#include "framework/models/media_devices.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/identity/account_facts.h"
#include "module_api/viewmodel/settings/ai_settings_view_model.h"
#include "viewmodel/settings/ai_settings_common.h"

namespace velmo {
namespace {

namespace engine = models::beauty_engine;
using namespace ai_settings;
using namespace velmo_common::utils;
using AISettings::BeautyItemType;

// Shared by both routes: whichever of the full and the lite panel applies its defaults first sets
// this, and the other then skips its own defaults.
constexpr SettingItem<bool> kDefaultsApplied{"video.ai.beauty.filter.did.SET.default", false};

constexpr struct {
  const char* key;
  int text;
} kPanelTexts[] = {
    {"beauty_menu_title", 0xE0A22BAA_id},  {"filter_menu_title", 0xA6DA9CC1_id},
    {"pendant_menu_title", 0x8552FCDE_id}, {"video_decoration_menu_title", 0x30E3CDB1_id},
    {"beauty_reset_title", kResetTitle},   {"pendant_load_more_text", 0x96C3D3D6_id},
};
constexpr const char* kShowFlags[] = {"is_beauty_switch_show", "is_filter_switch_show", "is_pendant_switch_show",
                                      "is_pendant_list_show", "is_video_decoration_list_show"};

constexpr int kFaceBeautyEntry = 0xDEEE3552_id;
constexpr int kBeautySettingsEntry = 0x69C1D563_id;
constexpr int kBeautySettingsSubtitle = 0xB55EF522_id;

// Values of the server switch for the entries on the join page.
constexpr int kEntriesOn = 1;
constexpr int kEntriesOff = 2;

// The threshold has single precision, so a level of exactly 0.1 is below it.
bool IsMarkedInUse(double level) { return std::abs(level) >= 0.1f; }

// A lower bar than IsMarkedInUse(): a level of 0.05 is still sent to the engine on restore,
// although its tile is not marked as in use. Both tests take the absolute value, so negative
// levels count too.
bool HasEffect(double level) { return std::abs(level) >= std::numeric_limits<double>::epsilon(); }

bool IsFaceBeautyEnabled() {
  return ReadModelMap(models::media_devices::kGetBeautyAbility).GetBoolean("face_beauty_enable");
}

// Sets "in_use" on every tile of `list`, and "current_level" on those for which `level_of(type)` returns a level. The
// tile of type 0 is in use if no other is. Returns the type of the first other tile in use, or 0.
template <class LevelOf>
int MarkTiles(Variant& list, LevelOf level_of) {
  // With levels 0.0, 0.3 and 0.6 on types 1, 2 and 3, types 2 and 3 are marked, type 0 is not, and
  // the result is 2.
  int first_in_use = 0;
  for (Variant& tile : list.AsArray()) {
    const int type = tile.GetInt32("type");
    if (type == 0) continue;
    const std::optional<double> level = level_of(type);
    const bool in_use = level && IsMarkedInUse(*level);
    if (level) tile.Set("current_level", *level);
    tile.Set("in_use", in_use);
    if (in_use && first_in_use == 0) first_in_use = type;
  }
  // Needs a second pass because the tile of type 0 may come first in the list, before it is known
  // whether another tile is in use.
  for (Variant& tile : list.AsArray()) {
    if (tile.GetInt32("type") == 0) tile.Set("in_use", first_in_use == 0);
  }
  return first_in_use;
}

}  // namespace

// A view model without the property counts as the full panel.
bool AiSettingsViewModel::IsLitePanel() const {
  const Variant* lite = GetPropValue(kPropLiteEngine);
  return lite && lite->AsBoolean();
}

void AiSettingsViewModel::UpdateItemArray() {
  const bool lite = IsLitePanel();
  VELMO_LOG(Trace) << "UpdateItemArray isLiteVersion = " << lite;
  if (lite) {
    UpdateFaceBeautyProp();
    UpdateBeautyFilterItems(/*force_reload=*/false);
  } else {
    UpdateBeautyFilterProp();
  }
  UpdateUIDataJoinMeeting();
}

// ---- Restoring the effects ----

void AiSettingsViewModel::UpdateBeautyFilterProp() {
  // Without this ability nothing is restored or published, and the properties keep their former
  // values.
  if (!IsFaceBeautyEnabled()) return;
  const Variant show_flags = ReadModelMap(engine::kGetShowFlags);
  VELMO_LOG(Trace) << "show_beauty_switch =" << show_flags.GetBoolean("is_total_switch_show", true);

  // Has to come before the restore below: ReadFilterInfo() writes the saved level over the default
  // of its filter in this map, and loading the defaults later would undo that.
  filter_level_map_ = VideoBeautyUtil::GetFilterDefaultValue();
  Variant beauty_info(VariantType::kMap), filter_info(VariantType::kMap), pendant_info(VariantType::kMap);
  // Stays true on the route that applies defaults, whatever levels these have.
  bool switch_on = true;
  if (kDefaultsApplied.GetThroughFunction3()) {
    const bool beauty_on = RestoreBeautyItems();
    const bool filter_on = RestoreFilter(filter_info);
    // A pendant alone does not turn the switch on. If all items and the filter are at 0, the
    // result is false even with a pendant in use.
    switch_on = beauty_on || filter_on;
    pendant_info.Set("pendant_current_type", GetCurrentPendantType());
  } else {
    // Set before the defaults are applied, so a pass that starts meanwhile takes the restoring
    // route instead of applying them a second time.
    kDefaultsApplied.SetThroughFunction4(true);
    ApplyBeautyDefaultSetting(beauty_info);
    ApplyFilterDefaultSetting(filter_info);
    ApplyPendantDefaultSetting(pendant_info);
  }
  // Effects that a reset or another module turned on replace those that the switch turned off.
  if (switch_on) ClearBeautyFilterSnapshot();
  const Variant selection = ReadBeautyInfo();
  // The stored selection overrides the same keys from ApplyBeautyDefaultSetting(), and other keys
  // survive. On the restoring route the map is still empty here.
  for (const auto& [key, value] : selection.AsMap()) beauty_info.Set(key, value);
  // Writes the selection back even if it was only the fallback. From then on the natural look is a
  // stored value, which ReportExitBeautySetting() also sees through kCurrentBeautyItem.
  kSelectedBeautyItem.SetThroughFunction4(GetBeautyType(selection));

  // A view may report the published switch as a click, which is ignored only if the state is already the same.
  beauty_filter_switch_on_ = switch_on;
  UpdateBeautyFilterItems(/*force_reload=*/false);
  SetPropValue(kPropBeauty, std::move(beauty_info));
  SetPropValue(kPropFilter, std::move(filter_info));
  SetPropValue(kPropPendant, std::move(pendant_info));
  PublishSwitch(switch_on);
  CallModel(engine::kSyncSwitch);
  CheckBeautyValueIsDefault();
}

// Sends only levels that have an effect. Items at 0 are passed over, not reset in the engine, and
// the style is set only if at least one item was sent.
bool AiSettingsViewModel::RestoreBeautyItems() {
  bool any_on = false;
  for (const BeautyItemType type : AllBeautyItems()) {
    const double level = GetBeautyLevelDouble(type);
    if (!HasEffect(level)) continue;
    SetEngineItemLevel(GetModelBeautyType(type), level);
    any_on = true;
  }
  if (any_on) SetNaturalStyle();
  return any_on;
}

// Fills `filter_info` even when it returns false, so the caller can still publish the filter type
// while the engine is left alone.
bool AiSettingsViewModel::RestoreFilter(Variant& filter_info) {
  filter_info = ReadFilterInfo();
  const double level = filter_info.GetDouble("filter_current_level");
  if (!HasEffect(level)) return false;
  SetEngineFilter(filter_info.GetInt32("filter_current_type"), level);
  return true;
}

Variant AiSettingsViewModel::ReadBeautyInfo() {
  const auto type = static_cast<BeautyItemType>(kSelectedBeautyItem.GetThroughFunction3());
  return MakeBeautyInfo(type, GetBeautyLevelDouble(type));
}

Variant AiSettingsViewModel::ReadFilterInfo() {
  const int type = kFilterType.GetThroughFunction3();
  // With no filter the stored level is ignored and the level map stays untouched. Otherwise the
  // map is keyed by the type as text, so type 4 at 0.7 is stored under "4".
  if (type == Video::kFilterNone) return MakeFilterInfo(type, /*level=*/0.0);
  const double level = kFilterLevel.GetThroughFunction3();
  filter_level_map_.Set(std::to_string(type), level);
  return MakeFilterInfo(type, level);
}

void AiSettingsViewModel::UpdateFaceBeautyProp() {
  if (!IsFaceBeautyEnabled()) return;
  if (!kDefaultsApplied.GetThroughFunction3()) {
    // The lite panel publishes the level read back from the engine below, so the map filled here
    // is dropped.
    Variant unused(VariantType::kMap);
    ApplyFaceBeautyDefaultSetting(unused);
    kDefaultsApplied.SetThroughFunction4(true);
  }
  SetPropValue(kPropLiteLevel, ReadModelAnswer<uint32_t>(engine::kGetLiteLevel));
}

void AiSettingsViewModel::UpdateUIDataJoinMeeting() {
  // The order matters for cost and effect: the server switch and the engine are asked only for an
  // authorized user.
  const bool shown = account::IsUserAuthorized() &&
                     GetUIControlConfigInt("meeting", "joinmeeting-facebeauty", kEntriesOff) == kEntriesOn &&
                     ReadModelAnswer<bool>(engine::kIsBeautySupported);
  // The lite route does not run UpdateBeautyFilterProp(), which sets beauty_filter_switch_on_, so
  // it asks the engine instead.
  const bool on = IsLitePanel() ? ReadModelAnswer<bool>(engine::kIsLiteBeautyOn) : beauty_filter_switch_on_;
  Variant entries;
  entries.Add(VariantMap{
      {"type", kMenuFaceBeauty}, {"name", GetLocalizedString(kFaceBeautyEntry)}, {"enable", on}, {"is_show", shown}});
  // Shown only while beauty is on. With `shown` true and `on` false, the first entry is visible
  // but not enabled, and this one is hidden.
  entries.Add(VariantMap{{"type", kMenuBeautySettings},
                         {"name", GetLocalizedString(kBeautySettingsEntry)},
                         {"subtitle", GetLocalizedString(kBeautySettingsSubtitle)},
                         {"is_show", shown && on}});
  SetPropValue(kPropJoinPageEntries, std::move(entries));
}

// ---- The lists ----

void AiSettingsViewModel::UpdateBeautyFilterItems(bool force_reload) {
  const Variant show_flags = ReadModelMap(engine::kGetShowFlags);
  const bool beauty_supported = ReadModelAnswer<bool>(engine::kIsBeautySupported);
  const bool pendants_supported = ReadModelAnswer<bool>(engine::kIsPendantSupported);
  const bool lite = VideoBeautyUtil::IsLiteFacebeuatyEngine();

  Variant panel = MakeLists();
  for (const auto& [key, text] : kPanelTexts) panel.Set(key, GetLocalizedString(text));
  // A flag that the model's answer lacks counts as shown.
  for (const char* key : kShowFlags) panel.Set(key, show_flags.GetBoolean(key, true));
  panel.Set("is_beauty_switch_enable", beauty_supported);
  // Filters, pendants and decorations are disabled with a lite engine, while beauty depends only
  // on the engine's support. `lite` comes from VideoBeautyUtil here, not from the property that
  // IsLitePanel() reads.
  panel.Set("is_filter_switch_enable", beauty_supported && !lite);
  panel.Set("is_pendant_switch_enable", pendants_supported && !lite);
  panel.Set("is_video_decoration_list_enable", !lite);
  panel.Set("force_reload", force_reload);
  SetPropValue(kPropPanel, std::move(panel));
  // Download states have their own property and carry the pendant type, so progress can be
  // refreshed without rebuilding the lists.
  UpdatePendantDownloadInfo(/*all=*/true, /*type=*/0);
}

// The icons depend on the theme.
void AiSettingsViewModel::OnEventAppThemeChanged(const Variant*) {
  // Carries only the lists and the clear flag, without the texts and switches that
  // UpdateBeautyFilterItems() adds.
  Variant panel = MakeLists();
  panel.Set("is_clear", true);
  SetPropValue(kPropPanel, std::move(panel));
}

// Each list is filled before it is marked, because the DealUsed methods write to tiles that must
// already exist.
Variant AiSettingsViewModel::MakeLists() {
  const std::string dir = VideoBeautyUtil::GetBeautyRecourceDirPath();
  Variant lists = VariantMap{{"beauty_list", VariantArray{}}, {"filter_list", VariantArray{}}};
  VideoBeautyUtil::ParserBeautyFaceRecource(lists["beauty_list"], dir);
  DealUsedBeautyList(lists["beauty_list"]);
  VideoBeautyUtil::ParserFilterRecource(lists["filter_list"], dir);
  DealUsedFilterList(lists["filter_list"]);
  AddPendantRecource(lists, dir);
  DealUsedPendantList(lists["pendant_list"]);
  return lists;
}

void AiSettingsViewModel::DealUsedBeautyList(Variant& list) {
  // An item that was never set returns no level, so its tile keeps any "current_level" it already
  // had and is not in use. An item set to 0.05 gets that level but is not marked either. The first
  // marked type is kept as the default click type.
  beauty_default_click_type_ = MarkTiles(list, [this](int type) {
    const Variant item = GetBeautyItem(static_cast<BeautyItemType>(type));
    return item.GetBoolean("is_set") ? std::optional(item.GetDouble("level")) : std::nullopt;
  });
}

void AiSettingsViewModel::DealUsedFilterList(Variant& list) {
  const int current = kFilterType.GetThroughFunction3();
  // Only the current filter returns a level, so no other filter can be marked. If that level is
  // below the threshold, the tile of type 0 is marked instead.
  MarkTiles(list, [&](int type) { return type == current ? std::optional(GetFilterLevel(type)) : std::nullopt; });
}

}  // namespace velmo

/*
 * Turns a layout configuration into the layouts for each monitor, once for a single member and
 * once for several. The configuration is nested by situation, member count and screen, with a mode
 * number at the end. Validation comes first, because the conversion uses the modes as table
 * indexes without checking them again. Each mode then becomes a LayoutInfo, where an existing
 * custom layout may take the place of the configured one. ApplyClientLocalSettings() can fill in
 * the audio part beforehand for a configuration that has valid share and video parts.
 */
#include "module_api/utils/in_meeting/layout/layout_status.h"

#include <algorithm>
#include <iterator>

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/in_meeting/layout/layout_settings.h"

namespace velmo_common::utils::layout {
namespace {

using namespace velmo::InMeetingWindow;

constexpr char kShare[] = "screen_share", kVideo[] = "no_screen_share", kAudio[] = "audio";
constexpr char kSingle[] = "single_member", kMulti[] = "multi_member";
constexpr char kMainScreen[] = "main_screen", kSecondScreen[] = "secondary_screen", kThirdScreen[] = "third_screen";

// Indexed by LayoutConfigKey.
constexpr struct {
  // Several keys may name the same section: 4 and 6 both lead to sharing with a single member, 5
  // and 7 to sharing with several.
  const char *situation, *member_count;
} kSections[] = {{kAudio, kSingle}, {kAudio, kMulti}, {kVideo, kSingle}, {kVideo, kMulti},
                 {kShare, kSingle}, {kShare, kMulti}, {kShare, kSingle}, {kShare, kMulti}};

// Indexed by ConfigLayoutMode.
constexpr LayoutInfo kConfiguredLayouts[] = {{kLayoutTypeList},
                                             {kLayoutTypePresenter, kModeSelf},
                                             {kLayoutTypePresenter, kModeShare},
                                             {kLayoutTypePresenter, kModeVoiceActivate},
                                             {kLayoutTypeGrid}};

// ---- Validation ----

bool IsValidMode(const Variant& mode) { return mode.IsInteger() && mode.AsUint32() < std::size(kConfiguredLayouts); }

// The main and second screens are required, while the third may be absent but must be valid if
// present. A valid section therefore yields two or three modes, and MakeMonitorStatus() can rely
// on the first one.
bool AreValidMonitors(const Variant& monitors) {
  return IsValidMode(monitors[kMainScreen]) && IsValidMode(monitors[kSecondScreen]) &&
         (!monitors.Has(kThirdScreen) || IsValidMode(monitors[kThirdScreen]));
}

bool HasValidSituation(const Variant* config, const char* name) {
  return config && AreValidMonitors((*config)[name][kSingle]) && AreValidMonitors((*config)[name][kMulti]);
}

// Kept apart from Validate() because ApplyClientLocalSettings() needs only these two parts; it
// writes the audio part itself.
bool HasValidScreenSituations(const Variant* config) {
  return HasValidSituation(config, kShare) && HasValidSituation(config, kVideo);
}

bool Validate(const Variant* config) {
  const bool valid = HasValidScreenSituations(config) && HasValidSituation(config, kAudio);
  if (!valid) VELMO_LOG(Warning) << "parse failed";
  return valid;
}

// ---- Conversion of a valid configuration ----

// The main screen comes first.
std::vector<ConfigLayoutMode> ModesOf(const Variant& monitors) {
  // Absent screens are skipped rather than filled in, so the result's length tells how many
  // screens are configured.
  std::vector<ConfigLayoutMode> modes;
  for (const char* screen : {kMainScreen, kSecondScreen, kThirdScreen}) {
    if (monitors.Has(screen)) modes.push_back(static_cast<ConfigLayoutMode>(monitors.GetInt32(screen)));
  }
  return modes;
}

// Works on its own copy, so the caller's modes stay intact. Sharing is kept and the rest becomes
// list: voice activated, share, grid turns into list, share, list.
std::vector<ConfigLayoutMode> Reduced(std::vector<ConfigLayoutMode> modes) {
  for (ConfigLayoutMode& mode : modes) {
    if (mode != kConfigLayoutModeShare) mode = kConfigLayoutModeList;
  }
  return modes;
}

LayoutInfo LayoutConfigToLayoutInfo(ConfigLayoutMode mode) {
  // A custom layout replaces list, voice activated and grid modes; the self and share presenter
  // layouts stay as configured. This also applies to the list modes that Reduced() produced.
  if (GetIsCustomLayout() && CanBeReplacedWithCustomLayout(mode)) return {kLayoutTypeCustom};
  return kConfiguredLayouts[mode];
}

MonitorLayoutStatus MakeMonitorStatus(const std::vector<ConfigLayoutMode>& modes) {
  MonitorLayoutStatus status;
  status.main_monitor = LayoutConfigToLayoutInfo(modes[0]);
  // Taken from the configured mode and not from the converted layout, so it stays true when a
  // custom layout has replaced the grid.
  status.main_is_grid = modes[0] == kConfigLayoutModeGrid;
  for (size_t i = 1; i < modes.size(); ++i) {
    status.secondary_monitors.push_back(LayoutConfigToLayoutInfo(modes[i]));
    // Runs parallel to secondary_monitors, one flag for each entry. A grid on the main monitor
    // suppresses the flags: grid, grid gives false for the second screen, while list, grid gives
    // true.
    status.secondary_is_grid.push_back(!status.main_is_grid && modes[i] == kConfigLayoutModeGrid);
  }
  return status;
}

LayoutStatus MakeStatus(const Variant& config, const char* member_count) {
  const auto share = ModesOf(config[kShare][member_count]);
  // The values are assigned by position, so their order must follow the members of LayoutStatus.
  // The share modes are used twice, as configured and reduced.
  return {MakeMonitorStatus(share), MakeMonitorStatus(Reduced(share)),
          MakeMonitorStatus(ModesOf(config[kVideo][member_count])),
          MakeMonitorStatus(ModesOf(config[kAudio][member_count]))};
}

// ---- Logging ----

const char* LayoutTypeToString(LayoutType type) {
  static constexpr const char* kNames[] = {"kLayoutTypeList", "kLayoutTypePresenter", "kLayoutTypeGrid",
                                           "kLayoutTypeCustom", "kLayoutTypeHybrid"};
  return static_cast<size_t>(type) < std::size(kNames) ? kNames[type] : "invalid type";
}

const char* LayoutModeToString(LayoutMode mode) {
  static constexpr const char* kNames[] = {"kModeDefault", "kModeSelf", "kModeVoiceActivate", "kModeShare"};
  return static_cast<size_t>(mode) < std::size(kNames) ? kNames[mode] : "invalid mode";
}

void LogLayout(const std::string& monitor, const LayoutInfo& layout) {
  VELMO_LOG(Trace) << monitor << ": layout_type[" << LayoutTypeToString(layout.type) << "] layout_mode["
                   << LayoutModeToString(layout.mode) << "] small_view_types[" << layout.sub_type << "]\n";
}

// The heading is put before the main monitor's line only, so a tag shows up once for a whole
// status.
void LogMonitors(const std::string& situation, const MonitorLayoutStatus& status, const std::string& heading = "") {
  LogLayout(heading + situation + "_main_monitor", status.main_monitor);
  for (const LayoutInfo& layout : status.secondary_monitors) LogLayout(situation + "_secondary_monitor", layout);
}

}  // namespace

// On an invalid configuration, null included, both outputs are left untouched. Otherwise both are
// written, so neither may be null.
bool ParseLayoutStatusConfig(const Variant* config, LayoutStatus* single_member, LayoutStatus* multi_member) {
  if (!Validate(config)) return false;
  *single_member = MakeStatus(*config, kSingle);
  *multi_member = MakeStatus(*config, kMulti);
  LogLayoutStatus("single_user_status:", single_member);
  LogLayoutStatus("multi_user_status:", multi_member);
  return true;
}

bool ApplyClientLocalSettings(Variant* config) {
  if (!HasValidScreenSituations(config)) return false;
  Variant monitors = VariantMap{{kMainScreen, kConfigLayoutModeList}, {kSecondScreen, kConfigLayoutModeList}};
  // The single member share section alone decides whether a third screen is added, and the result
  // is used for both member counts.
  if ((*config)[kShare][kSingle].Has(kThirdScreen)) monitors.Set(kThirdScreen, kConfigLayoutModeList);
  // Replaces an audio part that is already there, which is why its old content is not validated.
  config->Set(kAudio, VariantMap{{kSingle, monitors}, {kMulti, monitors}});
  return true;
}

bool CanBeReplacedWithCustomLayout(ConfigLayoutMode mode) {
  return mode == kConfigLayoutModeList || mode == kConfigLayoutModeVoiceActivate || mode == kConfigLayoutModeGrid;
}

// Tells whether at least one screen in the section could take a custom layout, without asking
// whether one exists. Share with grid gives true, while share on all screens gives false. An
// invalid configuration or an unknown key gives false.
bool CanBeReplacedWithCustomLayout(Variant* config, LayoutConfigKey key) {
  if (!Validate(config)) return false;
  if (static_cast<size_t>(key) >= std::size(kSections)) {
    VELMO_LOG(Warning) << "layout key empty";
    return false;
  }
  const auto modes = ModesOf((*config)[kSections[key].situation][kSections[key].member_count]);
  return std::any_of(modes.begin(), modes.end(), [](auto mode) { return CanBeReplacedWithCustomLayout(mode); });
}

// Does nothing for a null status. The reduced share layouts are not part of the output.
void LogLayoutStatus(const std::string& tag, LayoutStatus* status) {
  if (!status) return;
  LogMonitors("share", status->share, tag + "\n");
  LogMonitors("video", status->video);
  LogMonitors("audio", status->audio);
}

}  // namespace velmo_common::utils::layout

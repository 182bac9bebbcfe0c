#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/layout/window_type.h"

// Interprets the configuration that gives each monitor its default layout in each situation:
//
//   {"screen_share": {"single_member": {"main_screen": 2, "secondary_screen": 4}, "multi_member": {...}},
//    "no_screen_share": {...},
//    "audio": {...}}
//
// Each value is a ConfigLayoutMode. "third_screen" is optional, and everything else is required. Functions return false
// for a null or invalid configuration. Main thread only.

namespace velmo::InMeetingWindow {
enum ConfigLayoutMode : int32_t {
  kConfigLayoutModeList = 0,
  kConfigLayoutModeSelf = 1,
  kConfigLayoutModeShare = 2,
  kConfigLayoutModeVoiceActivate = 3,
  kConfigLayoutModeGrid = 4,
};
}  // namespace velmo::InMeetingWindow

namespace velmo_common::utils::layout {

// Names a situation and a member count.
enum LayoutConfigKey : int32_t {
  kLayoutConfigAudioSingle = 0,
  kLayoutConfigAudioMulti = 1,
  kLayoutConfigVideoSingle = 2,
  kLayoutConfigVideoMulti = 3,
  kLayoutConfigShareSingle = 4,
  kLayoutConfigShareMulti = 5,
  kLayoutConfigShareReducedSingle = 6,
  kLayoutConfigShareReducedMulti = 7,
};

struct MonitorLayoutStatus {
  velmo::InMeetingWindow::LayoutInfo main_monitor;
  std::vector<velmo::InMeetingWindow::LayoutInfo> secondary_monitors;
  bool main_is_grid = false;
  std::vector<bool> secondary_is_grid;  // All false if `main_is_grid` is set.
};

struct LayoutStatus {
  MonitorLayoutStatus share;
  MonitorLayoutStatus share_reduced;  // Like `share`, but monitors that do not show the share use the list layout.
  MonitorLayoutStatus video;
  MonitorLayoutStatus audio;
};

// Fills the layouts for a meeting with one member and with several. If the meeting has a custom layout, that replaces
// every layout for which CanBeReplacedWithCustomLayout() is true. Leaves both outputs unchanged on failure.
VELMO_EXPORT bool ParseLayoutStatusConfig(const Variant* config, LayoutStatus* single_member,
                                          LayoutStatus* multi_member);

// Replaces the "audio" section with one that uses the list layout on every monitor. The section need not exist yet.
VELMO_EXPORT bool ApplyClientLocalSettings(Variant* config);

VELMO_EXPORT bool CanBeReplacedWithCustomLayout(velmo::InMeetingWindow::ConfigLayoutMode mode);

// Returns whether the layout of any monitor can be replaced in the situation `key`. A reduced situation gives the same
// result as the full one.
VELMO_EXPORT bool CanBeReplacedWithCustomLayout(Variant* config, LayoutConfigKey key);

VELMO_EXPORT void LogLayoutStatus(const std::string& tag, LayoutStatus* status);

}  // namespace velmo_common::utils::layout

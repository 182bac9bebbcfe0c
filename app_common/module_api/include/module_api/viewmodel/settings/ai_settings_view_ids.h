#pragma once

// The actions and properties through which a view talks to AiSettingsViewModel.
namespace velmo::ai_settings {

// Each comment gives the action's argument. An action that needs an argument is ignored without one.
enum Action : int {
  kActionPreviewCamera = 0,
  kActionSetLiteLevel = 1,  // The level.
  kActionPreviewFaceBeauty = 2,
  kActionMenuItemClicked = 4,  // {type}
  kActionOpenBackgroundBlur = 5,
  kActionSetFilterType = 9,    // {filter_current_type, is_user_action}
  kActionSetFilterLevel = 10,  // {filter_current_type, filter_current_level}
  kActionSetBeautyType = 11,   // {beauty_current_type, is_user_action}
  kActionSetBeautyLevel = 12,  // {beauty_current_type, beauty_current_level}
  // {pendant_current_type, pendant_current_biz_type, pendant_enable, show_tips, is_user_action}
  kActionSetPendantType = 13,

  kActionPendantTipsShown = 14,
  kActionSwitchEffects = 16,            // Whether to turn beauty and filter on.
  kActionSwitchEffectsOnJoinPage = 17,  // Like kActionSwitchEffects, but also works with the lite engine.
  kActionReset = 18,
  kActionEnterEffectsPage = 19,
  kActionReportBeautyLevel = 20,        // {beauty_current_type, beauty_current_level}
  kActionReportFilterLevel = 21,        // {filter_current_type, filter_current_level}
  kActionReportJoinPageEntry = 22,      // {type, is_enable}
  kActionReportQuickMeetingEntry = 23,  // {type, is_enable}
  kActionCompare = 24,                  // Passed to the beauty engine unchanged.
  kActionSetImmersive = 26,             // {immersive, type: the current tab}
  kActionReportPendantTabClick = 27,
  kActionChangeTab = 28,        // The tab.
  kActionSetViewVisible = 31,   // {is_visible}
  kActionShowPayGuide = 36,     // {close_setting_view}, optional.
  kActionLoadMorePendants = 37  // Passed to the pendant model unchanged.
};

enum Property : int {
  kPropBeautySupported = 100312,
  kPropLiteLevel = 100313,
  kPropCameraId = 100314,
  kPropJoinPageEntries = 100318,  // Array of {type, name, is_show, enable or subtitle}.
  kPropRenderMirror = 100319,     // {mirror_on, perspective_type, render_mirror_with_perspective}
  kPropCameraGuide = 100320,      // The texts and the command of the guide to the system's camera settings.
  kPropFilter = 100321,           // {filter_current_type, filter_current_level, filter_slider_hidden}
  kPropBeauty = 100322,           // {beauty_current_type, beauty_current_level, beauty_slider_hidden}
  kPropPendant = 100323,          // {pendant_current_type}

  // Array of {type, download_needed, downloading, download_progress}. May contain only the pendants that changed.
  kPropPendantDownloads = 100324,

  kPropPanel = 100325,         // {beauty_list, filter_list, pendant_list} with titles and flags.
  kPropSwitch = 100327,        // {is_switch_on}
  kPropSecondSwitch = 100328,  // Always the same as kPropSwitch.
  kPropLiteEngine = 100329,
  kPropLiteTexts = 100330,  // {beauty_reset_title}
  kPropBeautyIsDefault = 100331,
  kPropImmersive = 100333,
  kPropInitialTab = 100334,
  kPropInitialSelection = 100343,  // {beauty_default_click_type, filter_default_click_type}
  kPropButtonTexts = 100344,       // {compare_btn_text, restore_to_default_btn_text}
  kPropMirrorButton = 100355,      // {mirror_open_btn, mirror_close_btn, visible}
};

enum Tab : int { kTabBeauty = 0, kTabFilter = 1, kTabPendant = 2, kTabDecoration = 3 };

// The "type" of a menu item, and of an entry on the join page.
enum MenuItem : int { kMenuCamera = 0, kMenuFaceBeauty = 2, kMenuBeautySettings = 3, kMenuBackground = 5 };

}  // namespace velmo::ai_settings

#pragma once

// The commands and events that extensions and their hosts exchange. Unless noted otherwise, each carries a map with the
// keys listed beside it. The misspellings `from_entension_id` and `propertites` are part of the protocol.

// Sent by an extension to its host with ExtensionImpl::ExecuteCommand().
namespace framework::extension::commands {

// Delivers the extension's item. In ContributesMode::kProperties, it has contributes_id, extension_id, extension_ptr,
// visible, vm_type, parent_view and propertites. In kControl, it has view, view_type and extra_data instead of
// propertites.
constexpr char kOnGetItemInfo[] = "OnGetItemInfo";

constexpr char kUpdateItemStatus[] = "UpdateItemStatus";  // contributes_id, extension_id, and the changed keys

// Tabs
constexpr char kShowTabContentView[] = "OnShowTabContentViewCommand";  // the item, with its view
constexpr char kUpdateTabItem[] = "OnUpdateTabItemCommand";            // extension_id, and the changed properties

// Tool box
constexpr char kClosePopMenu[] = "ClosePopMenuCmd";         // null
constexpr char kShowPopTips[] = "ShowPopTips";              // keys chosen by the sender
constexpr char kUpdateRedDotInfo[] = "OnUpdateRedDotInfo";  // path, extension_id

// Module icons
constexpr char kHideMoreMenu[] = "HideMoreMenuCommand";               // from_extension_id
constexpr char kReportWebinarOperation[] = "ReportWebinarOperation";  // from_extension_id
constexpr char kUpdateRedDotNumber[] = "UpdateRedDotNumberCommand";   // red_dot_number: uint32, from_entension_id
constexpr char kNotifyRedFeatureImage[] = "RedFeatureImageNotify";    // from_extension_id, is_show_red_feature_tag
constexpr char kHideItemTip[] = "HideItemTipCommand";                 // from_extension_id, and the sender's keys

// Hands a tip on. source: {start_extension}, tips, extension_id (the sender's). The host sends the map as kOnShowTips
// to another extension: the one that `tips` names as target_extension, or the next one.
constexpr char kShowTipsToTarget[] = "ShowTipsToTarget";

// Settings tabs
constexpr char kSettingTabClick[] = "SettingTabClickCommand";  // from_entension_id, item_params

}  // namespace framework::extension::commands

// Sent by a host to an extension with ExtensionContributesImpl::FireP2PExtensionEvent().
namespace framework::extension::events {

// contributes_mode: int32, parent_view: int64, extra_data (optional). The extension may turn the request into the
// item's record.
constexpr char kGetItemInfo[] = "GetItemInfo";

// Tabs. Each carries extension_id, parent_view, and the view's own keys. In kTabUnselected, extension_id is the tab
// that is selected instead.
constexpr char kPreCreateTab[] = "PreCreateTabEvent";
constexpr char kSetCurrentTab[] = "SetCurrentTabEvent";
constexpr char kTabUnselected[] = "TabUnselectedEvent";

// Tool box

// Both carry an extension id under the key ToolBoxShowTipsFields_kIntegerTipsDataTipsItemId.
constexpr char kPopTipsClick[] = "PopTipsClickEvent";
constexpr char kPopTipsLabelClick[] = "PopTipsLabelClickEvent";

constexpr char kPopMenuOpen[] = "PopMenuOpenEvent";    // payload unused
constexpr char kPopMenuClose[] = "PopMenuCloseEvent";  // payload unused

// Module icons
constexpr char kOnShowTips[] = "OnShowTipsEvent";         // tips, source
constexpr char kHideItemTip[] = "HideItemTipEvent";       // payload unused
constexpr char kLockScreen[] = "LockScreenEvent";         // payload unused
constexpr char kDisableTipsShown[] = "DisableTipsShown";  // a bool instead of a map

// Settings tabs

// from_entension_id (the clicked tab), params, is_support_show
constexpr char kSettingTabClick[] = "SettingTabClickEvent";

constexpr char kGetSettingTabButton[] = "GetSettingTabBtnInfo";  // from_entension_id; result: main_btn_enable

// Carries keys chosen by the host.
constexpr char kNotifySettingTabNavigatorParam[] = "NotifySettingTabNavigatorParamEvent";

}  // namespace framework::extension::events

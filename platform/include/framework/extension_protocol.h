#pragma once

// What extensions and their hosts tell each other. Each carries a map with the keys that stand beside it, unless told
// otherwise; `from_entension_id` is spelt so.

// From the extension to its host, with ExtensionImpl::ExecuteCommand.
namespace framework::extension::commands {

// The extension's item. As a record: contributes_id, extension_id, extension_ptr, visible, vm_type, parent_view,
// propertites. As a view: view, view_type and extra_data in place of propertites.
constexpr char kOnGetItemInfo[] = "OnGetItemInfo";
constexpr char kUpdateItemStatus[] = "UpdateItemStatus";  // contributes_id, extension_id, and what has changed

// Tabs
constexpr char kShowTabContentView[] = "OnShowTabContentViewCommand";  // the item, with its view
constexpr char kUpdateTabItem[] = "OnUpdateTabItemCommand";            // extension_id, and the changed properties

// Tool box
constexpr char kClosePopMenu[] = "ClosePopMenuCmd";         // null
constexpr char kShowPopTips[] = "ShowPopTips";              // the caller's
constexpr char kUpdateRedDotInfo[] = "OnUpdateRedDotInfo";  // path, extension_id

// Module icons
constexpr char kHideMoreMenu[] = "HideMoreMenuCommand";               // from_extension_id
constexpr char kReportWebinarOperation[] = "ReportWebinarOperation";  // from_extension_id
constexpr char kUpdateRedDotNumber[] = "UpdateRedDotNumberCommand";   // red_dot_number: uint32, from_entension_id
constexpr char kNotifyRedFeatureImage[] = "RedFeatureImageNotify";    // from_extension_id, is_show_red_feature_tag
constexpr char kHideItemTip[] = "HideItemTipCommand";                 // from_extension_id, and the caller's
constexpr char kShowTipsToTarget[] = "ShowTipsToTarget";  // source: {start_extension}, tips, extension_id; the host
                                                          // passes it on to that extension as kOnShowTips

// Settings tabs
constexpr char kSettingTabClick[] = "SettingTabClickCommand";  // from_entension_id, item_params

}  // namespace framework::extension::commands

// From the host to an extension, with ExtensionContributesImpl::FireP2PExtensionEvent.
namespace framework::extension::events {

constexpr char kGetItemInfo[] = "GetItemInfo";  // contributes_mode: int32, parent_view: int64, extra_data (optional);
                                                // may come back as the item's record

// Tabs: extension_id, parent_view, and the view's own
constexpr char kPreCreateTab[] = "PreCreateTabEvent";
constexpr char kSetCurrentTab[] = "SetCurrentTabEvent";
constexpr char kTabUnselected[] = "TabUnselectedEvent";

// Tool box
constexpr char kPopTipsClick[] = "PopTipsClickEvent";  // ToolBoxShowTipsFields_kIntegerTipsDataTipsItemId: string,
constexpr char kPopTipsLabelClick[] = "PopTipsLabelClickEvent";  // an extension id; the same
constexpr char kPopMenuOpen[] = "PopMenuOpenEvent";              // not read
constexpr char kPopMenuClose[] = "PopMenuCloseEvent";            // not read

// Module icons
constexpr char kOnShowTips[] = "OnShowTipsEvent";         // tips, source
constexpr char kHideItemTip[] = "HideItemTipEvent";       // not read
constexpr char kLockScreen[] = "LockScreenEvent";         // not read
constexpr char kDisableTipsShown[] = "DisableTipsShown";  // a boolean, no map

// Settings tabs
constexpr char kSettingTabClick[] = "SettingTabClickEvent";      // from_entension_id (the clicked tab), params,
                                                                 // is_support_show
constexpr char kGetSettingTabButton[] = "GetSettingTabBtnInfo";  // from_entension_id; result: main_btn_enable
constexpr char kNotifySettingTabNavigatorParam[] = "NotifySettingTabNavigatorParamEvent";  // the host's

}  // namespace framework::extension::events

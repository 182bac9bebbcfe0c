/*
 * Common behaviour of a tool box item: attaching the view publishes title, icon and visibility as
 * one property and connects the host's events to hooks that a concrete item can fill in. A click
 * runs ItemClickAction() and then closes the pop menu. Tip events reach the hooks only if they
 * carry the item's own extension id. Commands to the host go through the extension, which is
 * looked up anew each time.
 */
#include "module_api/viewmodel/extensions/tool_box_base_view_model.h"

#include <utility>

#include "framework/extension_protocol.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "viewmodel/extensions/extension_helpers.h"

namespace velmo {
namespace {

namespace commands = framework::extension::commands;
namespace events = framework::extension::events;
using framework::extension::ExtensionImpl;

}  // namespace

ToolBoxBaseViewModel::ToolBoxBaseViewModel() = default;
ToolBoxBaseViewModel::ToolBoxBaseViewModel(const ToolBoxBaseViewModel& other) = default;
ToolBoxBaseViewModel& ToolBoxBaseViewModel::operator=(const ToolBoxBaseViewModel& other) = default;
ToolBoxBaseViewModel::~ToolBoxBaseViewModel() = default;

void ToolBoxBaseViewModel::OnViewAttached(const Variant* view_params) {
  using Self = ToolBoxBaseViewModel;
  ExtensionViewModelT::OnViewAttached(view_params);
  RegisterHostEvents(GetModuleExtensionInterface().lock(), this, attachment_,
                     {{events::kPopTipsClick, &Self::HandleTipsClick},
                      {events::kPopTipsLabelClick, &Self::HandleTipsLabelClick},
                      {events::kPopMenuOpen, &Self::HandlePopMenuOpen},
                      {events::kPopMenuClose, &Self::HandlePopMenuClose}});
  UpdateBaseItemUi();
  // The same condition decides in UpdateBaseItemUi() whether the item carries the red dot's path,
  // so the two stay in step.
  if (NeedRedDod()) RedDotInfoRegister();
}

// Resets the menu state, so that the next view does not start with an open menu. PopMenuVisible()
// is not called for this.
void ToolBoxBaseViewModel::OnViewDetached() {
  attachment_.Renew();
  SetPropValue(kPropPopMenuOpen, nullptr);
  ExtensionViewModelT::OnViewDetached();
}

// Each action is logged, but only kActionClick has an effect here.
void ToolBoxBaseViewModel::HandleAction(int action, const Variant* arguments) {
  velmo_common::utils::analytics::LogActionEvent(arguments);
  if (action == kActionClick) HandleBaseItemClickAction(arguments);
}

// A null value is ignored, so the last usable parameters stay available to GetContributesId().
void ToolBoxBaseViewModel::OnCustomParamChanged(const Variant* old_value, const Variant* new_value) {
  if (new_value && !new_value->IsNull()) custom_param_ = *new_value;
}

// Nothing is cached, so the result follows the current extension. Callers must lock it and expect
// null.
std::weak_ptr<ExtensionImpl> ToolBoxBaseViewModel::GetModuleExtensionInterface() {
  return ExtensionAs<ExtensionImpl>(GetExtension());
}

void ToolBoxBaseViewModel::HandleBaseItemClickAction(const Variant* arguments) {
  // ItemClickAction() may release this view model, which is still needed to close the menu
  // afterwards.
  const auto keep_alive = weak_from_this().lock();
  ItemClickAction(arguments);
  ClosePopMenuCommand();
}

void ToolBoxBaseViewModel::ShowTips(Variant* tips) { SendCommand(commands::kShowPopTips, tips); }

// Touches only the title property. The item info from UpdateBaseItemUi() keeps the title it was
// published with.
void ToolBoxBaseViewModel::UpdateItemTitle(const std::string& title) {
  VELMO_LOG(Trace) << " title:" << title;
  SetPropValue(kPropItemTitle, VariantMap{{"ToolBoxBaseItemUpdateItemTitleFields_kStringTitle", title}});
}

std::string ToolBoxBaseViewModel::GetItemIcon() { return ""; }
bool ToolBoxBaseViewModel::IsItemVisible() { return true; }
std::string ToolBoxBaseViewModel::GetRedDodPath() { return ""; }
// As long as this is false, the red dot's path is neither published nor registered, so an item
// that supplies GetRedDodPath() must also return true here.
bool ToolBoxBaseViewModel::NeedRedDod() { return false; }
void ToolBoxBaseViewModel::TipsItemClickAction(const Variant* event) {}
void ToolBoxBaseViewModel::TipsLabelClickAction(const Variant* event) {}
void ToolBoxBaseViewModel::PopMenuVisible(bool visible) {}

// Depends on custom_param_, so it logs an error and returns an empty id until
// OnCustomParamChanged() has delivered parameters with a string under "contributes_id".
std::string ToolBoxBaseViewModel::GetContributesId() {
  const Variant& id = custom_param_.Get("contributes_id");
  if (id.IsString()) return id.AsStr();
  VELMO_LOG(Error) << "extension_id is invalid.";
  return "";
}

void ToolBoxBaseViewModel::HandlePopMenuOpen(const Variant* request, Variant* result) { UpdatePopMenuVisible(true); }

void ToolBoxBaseViewModel::HandlePopMenuClose(const Variant* request, Variant* result) { UpdatePopMenuVisible(false); }

void ToolBoxBaseViewModel::HandleTipsClick(const Variant* request, Variant* result) {
  if (IsAboutOwnTips(request)) TipsItemClickAction(request);
}

void ToolBoxBaseViewModel::HandleTipsLabelClick(const Variant* request, Variant* result) {
  if (IsAboutOwnTips(request)) TipsLabelClickAction(request);
}

// Tells the host which path belongs to this item's extension. It runs once per attached view, so a
// path that changes later is not passed on by itself.
void ToolBoxBaseViewModel::RedDotInfoRegister() {
  Variant red_dot = VariantMap{{"path", GetRedDodPath()}, {"extension_id", GetItemExtensionId()}};
  SendCommand(commands::kUpdateRedDotInfo, &red_dot);
}

void ToolBoxBaseViewModel::ClosePopMenuCommand() { SendCommand(commands::kClosePopMenu, /*params=*/nullptr); }

// The title also serves as the text for the disabled state. It is fetched once, so both fields
// agree. The item is published as enabled in each case.
void ToolBoxBaseViewModel::UpdateBaseItemUi() {
  const std::string title = GetItemTitle();
  Variant info = VariantMap{{"ToolBoxBaseItemUpdateItemInfoFields_kBooleanItemInfoEnable", true},
                            {"ToolBoxBaseItemUpdateItemInfoFields_kBooleanItemInfoVisible", IsItemVisible()},
                            {"ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoTitle", title},
                            {"ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoDisableTipsText", title},
                            {"ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoIcon", GetItemIcon()},
                            {"ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoExtensionId", GetItemExtensionId()}};
  if (NeedRedDod()) info.Set("ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoRedDotPath", GetRedDodPath());
  SetPropValue(kPropItemInfo, std::move(info));
}

// The property is set before the hook runs, so a hook that reads it sees the new state.
void ToolBoxBaseViewModel::UpdatePopMenuVisible(bool visible) {
  VELMO_LOG(Trace) << " is_open:" << visible;
  SetPropValue(kPropPopMenuOpen, visible);
  PopMenuVisible(visible);
}

// False for a missing event, so the two tip hooks can rely on getting one.
bool ToolBoxBaseViewModel::IsAboutOwnTips(const Variant* event) {
  // Despite the key's name, the value is an extension id.
  return event && event->Get("ToolBoxShowTipsFields_kIntegerTipsDataTipsItemId") == GetItemExtensionId();
}

// Without an extension the command is silently dropped. The lock keeps the extension alive until
// the command returns.
void ToolBoxBaseViewModel::SendCommand(const char* command, const Variant* params) {
  if (const auto extension = GetModuleExtensionInterface().lock()) extension->ExecuteCommand(command, params);
}

}  // namespace velmo

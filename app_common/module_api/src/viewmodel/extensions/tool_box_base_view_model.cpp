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
using Item = ToolBoxBaseViewModel;

}  // namespace

Item::ToolBoxBaseViewModel() = default;
Item::ToolBoxBaseViewModel(const Item& other) = default;
Item& Item::operator=(const Item& other) = default;
Item::~ToolBoxBaseViewModel() = default;

void Item::OnViewAttached(const Variant* view_params) {
  ExtensionViewModelT::OnViewAttached(view_params);
  RegisterHostEvents(GetModuleExtensionInterface().lock(), this, attachment_,
                     {{events::kPopTipsClick, &Item::HandleTipsClick},
                      {events::kPopTipsLabelClick, &Item::HandleTipsLabelClick},
                      {events::kPopMenuOpen, &Item::HandlePopMenuOpen},
                      {events::kPopMenuClose, &Item::HandlePopMenuClose}});
  UpdateBaseItemUi();
  if (NeedRedDod()) RedDotInfoRegister();
}

void Item::OnViewDetached() {
  attachment_.Renew();
  SetPropValue(kPropPopMenuOpen, nullptr);
  ExtensionViewModelT::OnViewDetached();
}

void Item::HandleAction(int action, const Variant* arguments) {
  velmo_common::utils::analytics::LogActionEvent(arguments);
  if (action == kActionClick) HandleBaseItemClickAction(arguments);
}

void Item::OnCustomParamChanged(const Variant* old_value, const Variant* new_value) {
  if (new_value && !new_value->IsNull()) custom_param_ = *new_value;
}

std::weak_ptr<ExtensionImpl> Item::GetModuleExtensionInterface() { return ExtensionAs<ExtensionImpl>(GetExtension()); }

void Item::HandleBaseItemClickAction(const Variant* arguments) {
  const auto keep_alive = weak_from_this().lock();
  ItemClickAction(arguments);
  ClosePopMenuCommand();
}

void Item::ShowTips(Variant* tips) { SendCommand(commands::kShowPopTips, tips); }

void Item::UpdateItemTitle(const std::string& title) {
  VELMO_LOG(Trace) << " title:" << title;
  SetPropValue(kPropItemTitle, VariantMap{{"ToolBoxBaseItemUpdateItemTitleFields_kStringTitle", title}});
}

std::string Item::GetItemIcon() { return ""; }
bool Item::IsItemVisible() { return true; }
std::string Item::GetRedDodPath() { return ""; }
bool Item::NeedRedDod() { return false; }
void Item::TipsItemClickAction(const Variant* event) {}
void Item::TipsLabelClickAction(const Variant* event) {}
void Item::PopMenuVisible(bool visible) {}

std::string Item::GetContributesId() {
  const Variant& id = custom_param_.Get("contributes_id");
  if (id.IsString()) return id.AsStr();
  VELMO_LOG(Error) << "extension_id is invalid.";
  return "";
}

void Item::HandlePopMenuOpen(const Variant* request, Variant* result) { UpdatePopMenuVisible(true); }

void Item::HandlePopMenuClose(const Variant* request, Variant* result) { UpdatePopMenuVisible(false); }

void Item::HandleTipsClick(const Variant* request, Variant* result) {
  if (IsAboutOwnTips(request)) TipsItemClickAction(request);
}

void Item::HandleTipsLabelClick(const Variant* request, Variant* result) {
  if (IsAboutOwnTips(request)) TipsLabelClickAction(request);
}

void Item::RedDotInfoRegister() {
  Variant red_dot = VariantMap{{"path", GetRedDodPath()}, {"extension_id", GetItemExtensionId()}};
  SendCommand(commands::kUpdateRedDotInfo, &red_dot);
}

void Item::ClosePopMenuCommand() { SendCommand(commands::kClosePopMenu, /*params=*/nullptr); }

void Item::UpdateBaseItemUi() {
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

void Item::UpdatePopMenuVisible(bool visible) {
  VELMO_LOG(Trace) << " is_open:" << visible;
  SetPropValue(kPropPopMenuOpen, visible);
  PopMenuVisible(visible);
}

bool Item::IsAboutOwnTips(const Variant* event) {
  // Despite the key's name, the value is an extension id.
  return event && event->Get("ToolBoxShowTipsFields_kIntegerTipsDataTipsItemId") == GetItemExtensionId();
}

void Item::SendCommand(const char* command, const Variant* params) {
  if (const auto extension = GetModuleExtensionInterface().lock()) extension->ExecuteCommand(command, params);
}

}  // namespace velmo

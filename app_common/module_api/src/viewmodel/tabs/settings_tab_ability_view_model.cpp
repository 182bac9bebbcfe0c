/*
 * Connects one settings tab to the host that shows the tabs. While a view is attached, host events
 * report clicks, ask about the main button and bring navigation parameters. The first two name a
 * tab by its extension id, which IsAboutThisTab() compares with the tab's own. A click made by
 * this tab goes the other way, as a command to the host, and does not touch tab_selected_ itself.
 * The extension is held by a weak reference, so each use must first see whether it still exists.
 */
#include "module_api/viewmodel/tabs/settings_tab_ability_view_model.h"

#include <utility>

#include "framework/extension_protocol.h"
#include "framework/models/authorization.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "velmosdk/types.h"
#include "viewmodel/extensions/extension_helpers.h"

namespace velmo {
namespace {

namespace commands = framework::extension::commands;
namespace events = framework::extension::events;
using namespace velmo_common::utils;

constexpr char kTabIdKey[] = "from_entension_id";  // The host expects this spelling.

}  // namespace

SettingsTabAbilityViewModel::SettingsTabAbilityViewModel(int tab_selected_prop_id, bool)
    : tab_selected_prop_id_(tab_selected_prop_id) {}
SettingsTabAbilityViewModel::SettingsTabAbilityViewModel(const SettingsTabAbilityViewModel& other) = default;
SettingsTabAbilityViewModel& SettingsTabAbilityViewModel::operator=(const SettingsTabAbilityViewModel& other) = default;
SettingsTabAbilityViewModel::~SettingsTabAbilityViewModel() = default;

void SettingsTabAbilityViewModel::OnViewAttached(const Variant* view_params) {
  using Self = SettingsTabAbilityViewModel;
  ExtensionViewModelT::OnViewAttached(view_params);
  module_extension_ = ExtensionAs<ModuleExtension>(GetExtension());
  RegisterHostEvents(module_extension_.lock(), this, attachment_,
                     {{events::kSettingTabClick, &Self::HandleSettingTabClickEvent},
                      {events::kGetSettingTabButton, &Self::HandleSettingTabGetSettingTabBtnInfo},
                      {events::kNotifySettingTabNavigatorParam, &Self::HandleNotifySettingTabNavigatorParam}});
}

void SettingsTabAbilityViewModel::OnViewDetached() {
  attachment_.Renew();
  // The property is withdrawn only if this tab was selected; otherwise there is nothing to take
  // back.
  if (std::exchange(tab_selected_, false)) SetPropValue(tab_selected_prop_id_, nullptr);
  ExtensionViewModelT::OnViewDetached();
}

// A click on another tab deselects this one: with tab "a" selected, an event for "b" makes
// `selected` false and publishes that. A repeated click publishes nothing, but its parameters
// still reach HandleInitParam(), which runs before the comparison.
void SettingsTabAbilityViewModel::HandleSettingTabClickEvent(const Variant* payload, Variant* result) {
  if (module_extension_.expired()) return;
  const bool selected = IsAboutThisTab(payload);
  // IsAboutThisTab() is false for a null payload, so `selected` must be tested before the payload
  // is used.
  if (selected && payload->Has("params") && payload->GetBoolean("is_support_show", true)) {
    Variant params = payload->Get("params");
    HandleInitParam(&params);
  }
  if (selected == tab_selected_) return;
  tab_selected_ = selected;
  SetPropValue(tab_selected_prop_id_, selected);
}

void SettingsTabAbilityViewModel::HandleSettingTabGetSettingTabBtnInfo(const Variant* payload, Variant* result) {
  if (result && IsAboutThisTab(payload)) result->Set("main_btn_enable", true);
}

void SettingsTabAbilityViewModel::HandleNotifySettingTabNavigatorParam(const Variant* payload, Variant* result) {
  // No tab id is compared here, so this tab takes the parameters whichever tab they name.
  if (payload && !module_extension_.expired()) HandleNavigatorParam(payload);
}

void SettingsTabAbilityViewModel::ShowIcon(bool show) {
  if (const auto extension = module_extension_.lock()) extension->UpdateItemStatus(show);
}

void SettingsTabAbilityViewModel::HandleInitParam(const Variant* params) {}

void SettingsTabAbilityViewModel::HandleNavigatorParam(const Variant* params) {}

void SettingsTabAbilityViewModel::HandleSelfTabClickEvent(const Variant* payload) {
  const auto extension = module_extension_.lock();
  if (!extension) return;
  Variant click = VariantMap{{kTabIdKey, extension->GetExtensionId()},
                             {"item_params", payload ? payload->Get("item_params") : Variant()}};
  extension->ExecuteCommand(commands::kSettingTabClick, &click);
}

bool SettingsTabAbilityViewModel::IsUserAuthorized() {
  Variant auth;
  // If the model cannot answer, the user counts as not authorized. An authorized state with a type
  // other than user also gives false.
  if (!CallModel(models::authorization::kQueryAuthData, Variant::Null(), &auth)) return false;
  const int state = auth.GetInt32("auth_state");
  const int type = auth.GetInt32("auth_type");
  VELMO_LOG(Trace) << "auth_state: " << state << ", auth_type: " << type;
  return state == velmosdk::kAuthStateAuthorized && type == velmosdk::kAuthTypeUser;
}

bool SettingsTabAbilityViewModel::IsAboutThisTab(const Variant* payload) const {
  const auto extension = module_extension_.lock();
  // OrEmpty() turns a missing id into an empty string, which then matches only a payload whose id
  // is empty too.
  return extension && payload && payload->GetString(kTabIdKey) == OrEmpty(extension->GetExtensionId());
}

}  // namespace velmo

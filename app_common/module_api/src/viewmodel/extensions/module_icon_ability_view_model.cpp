/*
 * Drives an extension's icon in a meeting: whether it is enabled, which tip explains a disabled
 * state, its visibility, red dots and clicks. Attaching the view subscribes to meeting events and
 * to the events of the host. After joining, the abilities are read into enable_ and disable_tips_
 * and published to the view as one property. Requests to the host go as commands through a weakly
 * held extension and are dropped once it is gone. While is_tips_showing_ is set, the icon objects
 * to immersive mode, so whatever takes a tip away must clear it.
 */
#include "module_api/viewmodel/extensions/module_icon_ability_view_model.h"

#include <algorithm>
#include <map>
#include <utility>

#include "framework/extension_protocol.h"
#include "framework/models/app_box.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_app_config.h"
#include "framework/models/in_meeting.h"
#include "framework/models/tip_texts.h"
#include "framework/models/web_app_tool_box.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/in_meeting/layout/window_requests.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/text/json_text.h"
#include "utils/foundation/model_registry.h"
#include "utils/web/log_values.h"
#include "viewmodel/extensions/extension_helpers.h"

namespace velmo {
namespace {

namespace commands = framework::extension::commands;
namespace events = framework::extension::events;
using namespace velmo_common::utils;

constexpr uint32_t kImmersiveModePriority = 101;
constexpr int kAbilityEnabled = 1;
constexpr int kDefaultTipIndex = 1;
constexpr int kFallbackDisableTip = 0xA30A2688_id;

// Reads the meeting item, whereas the exported IsInInternalMeeting() asks the model and is false outside a meeting.
bool IsMeetingItemInternal() {
  // Only an answer with result 0 and a meeting item counts; anything else is reported as not
  // internal.
  const Variant meeting = ReadModelMap(models::in_meeting::kGetMeetingInformation);
  const Variant& item = meeting["meeting_item"];
  return meeting.GetInteger("result") == 0 && !item.IsNull() && IsMeetingInternalMeeting(&item);
}

}  // namespace

// Each key may be empty. Without ability_key the icon needs no entry in the ability map and counts
// as enabled; without enable_key or disable_tips_key the state is published under the fixed names
// only.
ModuleIconAbilityViewModel::ModuleIconAbilityViewModel(int tips_prop_id, int enable_prop_id,
                                                       const std::string& ability_key, const std::string& enable_key,
                                                       const std::string& disable_tips_key, bool update_on_join)
    : tips_prop_id_(tips_prop_id),
      enable_prop_id_(enable_prop_id),
      ability_key_(ability_key),
      enable_key_(enable_key),
      disable_tips_key_(disable_tips_key),
      update_on_join_(update_on_join) {}

ModuleIconAbilityViewModel::ModuleIconAbilityViewModel(int tips_prop_id, int enable_prop_id, bool update_on_join)
    : ModuleIconAbilityViewModel(tips_prop_id, enable_prop_id, "", "", "", update_on_join) {}

// The list is written out by hand, so a new field that a copy should carry over must be added
// here. model_events_ and attachment_, which go with one attached view, are left out of it.
ModuleIconAbilityViewModel::ModuleIconAbilityViewModel(const ModuleIconAbilityViewModel& other)
    : ExtensionViewModelT(other),
      module_extension_(other.module_extension_),
      tips_prop_id_(other.tips_prop_id_),
      enable_prop_id_(other.enable_prop_id_),
      ability_key_(other.ability_key_),
      enable_key_(other.enable_key_),
      disable_tips_key_(other.disable_tips_key_),
      disable_tips_(other.disable_tips_),
      enable_(other.enable_),
      update_on_join_(other.update_on_join_),
      is_tips_showing_(other.is_tips_showing_),
      disable_shown_tips_(other.disable_shown_tips_) {}

ModuleIconAbilityViewModel::~ModuleIconAbilityViewModel() = default;

void ModuleIconAbilityViewModel::OnViewCreated(const Variant* view_params) {
  ExtensionViewModelT::OnViewCreated(view_params);
  // Must be set before OnViewAttached(), which registers the host events on this extension. The
  // reference is weak, so each user has to lock it and cope with null.
  module_extension_ = ExtensionAs<ModuleExtension>(GetExtension());
}

void ModuleIconAbilityViewModel::OnViewAttached(const Variant* view_params) {
  using Self = ModuleIconAbilityViewModel;
  ExtensionViewModelT::OnViewAttached(view_params);
  // Without a model registry, the host events below are not registered either, so such an icon
  // does not react to tips.
  if (!HasModelRegistry()) return;
  // Other icons keep their state until something else calls UpdateDisableConfig() and
  // UpdateIconEnable().
  if (update_on_join_) {
    const auto update = Handler(this, &Self::UpdateDisableStateOnJoin);
    model_events_.Subscribe(
        {{models::in_meeting::kJoinCompleted, update}, {models::in_meeting::kMovedToMeetingRoom, update}});
  }
  // Gives the icon the chance to object while its tip is showing.
  model_events_.Subscribe({{models::event_bus::kEnterImmersiveMode, kImmersiveModePriority,
                            Handler(this, &Self::OnEventWillEnterImmersiveMode)}});
  RegisterHostEvents(module_extension_.lock(), this, attachment_,
                     {{events::kOnShowTips, &Self::HandleShowTipsEvent},
                      {events::kHideItemTip, &Self::OnHideItemTips},
                      {events::kLockScreen, &Self::OnLockScreen},
                      {events::kDisableTipsShown, &Self::OnDisableTipsShown}});
}

// Gives up the model events and the attachment first, so that the tip is taken down without new
// events coming in. Hiding it may release this object, hence the reference that is held until the
// base class has finished.
void ModuleIconAbilityViewModel::OnViewDetached() {
  model_events_.Drop();
  attachment_.Renew();
  const auto keep_alive = weak_from_this().lock();
  HideTipWithIcon();
  PickPropValue(tips_prop_id_);  // The next view would show a tip that this one refused.
  // A ban set through OnDisableTipsShown() lasts for one attached view only.
  disable_shown_tips_ = false;
  ExtensionViewModelT::OnViewDetached();
}

void ModuleIconAbilityViewModel::OnLockScreen(const Variant* payload, Variant* result) {}

// ---- Enabled state ----

void ModuleIconAbilityViewModel::UpdateDisableStateOnJoin(const Variant* payload) {
  // The order matters: UpdateIconEnable() publishes the fields that this call sets.
  UpdateDisableConfig();
  UpdateIconEnable();
}

// Starts from enabled, so a missing model, ability list or entry does not leave the icon disabled
// by an earlier read. disable_tips_ keeps its old text in those cases.
void ModuleIconAbilityViewModel::UpdateDisableConfig() {
  enable_ = true;
  if (!HasModel(models::kTipTexts)) return;
  const Variant abilities = AskModel<Variant>(models::in_meeting::kGetAbilities, Variant(), VariantMap{});
  Variant config;
  if (!abilities.IsMap() || !GetIconAbilityConfigFromList(abilities, config)) return;
  // Only 1 enables the icon. With ability_state 0 and tips_res_index 5, enable_ becomes false and
  // text 5 is requested; if the answer is not a string, the localized fallback is used.
  enable_ = config.GetInteger("ability_state") == kAbilityEnabled;
  const Variant tip =
      ReadModelAnswer<Variant>(models::tip_texts::kGetTipText, Variant(), config.GetInteger("tips_res_index"));
  disable_tips_ = tip.IsString() ? tip.AsStr() : GetLocalizedString(kFallbackDisableTip);
}

// An icon without an ability key gets a made-up entry with state 1 and tip index 1, so it is
// enabled. An entry that lacks either key gives false, and the caller then leaves the icon
// enabled.
bool ModuleIconAbilityViewModel::GetIconAbilityConfigFromList(const Variant& abilities, Variant& config) {
  if (ability_key_.empty()) {
    config = VariantMap{{"ability_state", kAbilityEnabled}, {"tips_res_index", kDefaultTipIndex}};
  } else {
    config = abilities["ability_map"][ability_key_];
  }
  return config.Has("ability_state") && config.Has("tips_res_index");
}

// Publishes the state under fixed names and, if given, under the icon's own names too. With
// enable_key "can_vote", the property holds the same value in "enable" and in "can_vote".
void ModuleIconAbilityViewModel::UpdateIconEnable() {
  Variant state = VariantMap{{"enable", enable_}, {"disable_tips", disable_tips_}};
  if (!enable_key_.empty()) state.Set(enable_key_, enable_);
  if (!disable_tips_key_.empty()) state.Set(disable_tips_key_, disable_tips_);
  state.Set("is_internal_meeting", IsMeetingItemInternal());
  SetPropValue(enable_prop_id_, std::move(state));
}

// False without a positive role, in which case the model is not asked. A failed read yields an
// empty list and therefore false as well.
bool ModuleIconAbilityViewModel::IsInAppConfig(const std::string& name) {
  const int role = member::GetSelfRoleType();
  if (role <= 0) return false;
  const Variant apps =
      ReadModelAnswer<Variant>(models::in_app_config::kGetAppsForRole, VariantArray(), VariantMap{{"role", role}});
  return std::any_of(apps.AsArray().begin(), apps.AsArray().end(),
                     [&](const Variant& app) { return app.AsStr() == name; });
}

// ---- Clicks ----

void ModuleIconAbilityViewModel::DidSelect() {
  // Closing the menu may destroy this view model.
  if (const auto extension = module_extension_.lock()) {
    // The locked extension lives through both commands, even if the first one destroys this view
    // model. For the same reason, no member may be used from there to the end of the method.
    Variant params = VariantMap{{"from_extension_id", extension->GetExtensionId()}};
    extension->ExecuteCommand(commands::kHideMoreMenu, &params);
    extension->ExecuteCommand(commands::kReportWebinarOperation, &params);
  }
  inmeeting::HandleEventBusForMeetingRequestEnterImmersiveMode(/*delay=*/true, /*extra=*/nullptr);
}

void ModuleIconAbilityViewModel::ExtensionIconClickReport(Variant* params) {
  // Logged before the check below, so null parameters are replaced by an empty value here.
  VELMO_LOG(Trace) << "report param: " << VariantToStyledJsonString(web::WithoutSecrets(params ? *params : Variant()));
  if (!params || !params->IsMap()) {
    VELMO_LOG(Error) << "params invalid!";
    return;
  }
  // Some names change on the way to the report: "name" becomes "application_name" and "app_id"
  // becomes "sdkapp_id".
  std::map<std::string, std::string> properties = {{"classify", params->GetString("classify")},
                                                   {"application_name", params->GetString("name")},
                                                   {"sdkapp_id", params->GetString("app_id")},
                                                   {"is_share_screen", inmeeting::IsScreenSharing() ? "1" : "0"}};
  // Left out when absent, so that a missing status can be told from an empty one.
  if (params->Has("status")) properties["status"] = params->GetString("status");
  analytics::LogEventWithProperties("e#meeting_more#toolbox#click", std::move(properties));
}

void ModuleIconAbilityViewModel::HideAppbox() { CallModel(models::app_box::kHide); }

// ---- Visibility and red dots ----

void ModuleIconAbilityViewModel::ShowIcon(bool show) {
  // Locked before the tip is hidden, because hiding may destroy this view model. The last line
  // then needs only the local pointer and the argument.
  const auto extension = module_extension_.lock();
  if (!show) HideTipWithIcon();  // A hidden tip must not keep the meeting out of immersive mode.
  if (extension) extension->UpdateItemStatus(show);
}

void ModuleIconAbilityViewModel::FireRedDotUpdateEvent(uint32_t count) {
  // The host expects this spelling of the id's key.
  SendCommand(commands::kUpdateRedDotNumber,
              VariantMap{{"red_dot_number", count}, {"from_entension_id", OwnExtensionId()}});
}

// Null stands for the icon's own id; another id lets the icon report the dot on behalf of that
// extension.
void ModuleIconAbilityViewModel::ShowSmallRedDotOnMoreIcon(bool show, const char* extension_id) {
  SendCommand(commands::kNotifyRedFeatureImage,
              VariantMap{{"from_extension_id", extension_id ? extension_id : OwnExtensionId()},
                         {"is_show_red_feature_tag", show}});
}

// Ignores the second argument and reports the icon's own id. This goes to the tool box model and
// not through SendCommand(), so the check for a vanished extension has to be made here.
void ModuleIconAbilityViewModel::ShowSmallRedDotOnToolBoxIcon(bool show, const char*) {
  if (module_extension_.expired()) return;
  CallModel(models::web_app_tool_box::kShowToolBoxRedDot,
            VariantMap{{"show", show}, {"extension_id", OwnExtensionId()}});
}

// ---- The extension ----

std::string ModuleIconAbilityViewModel::OwnExtensionId() const {
  // A vanished extension and one without an id both give an empty string. Where the difference
  // matters, check module_extension_.expired() as well.
  const auto extension = module_extension_.lock();
  return extension ? OrEmpty(extension->GetExtensionId()) : "";
}

// The lock keeps the extension alive while the command runs, even if the command makes its other
// owners let go. Without an extension the command is silently dropped.
void ModuleIconAbilityViewModel::SendCommand(const char* command, Variant params) {
  if (const auto extension = module_extension_.lock()) extension->ExecuteCommand(command, &params);
}

}  // namespace velmo

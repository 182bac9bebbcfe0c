// The members of ModuleIconAbilityViewModel that show, hand on and hide tips.

#include <string>
#include <utility>

#include "framework/extension_protocol.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/in_meeting/layout/window_requests.h"
#include "module_api/viewmodel/extensions/module_icon_ability_view_model.h"
#include "utils/web/log_values.h"

namespace velmo {
namespace {

namespace commands = framework::extension::commands;
using namespace velmo_common::utils;

constexpr int kTipTypeNone = -1;

// Returns null if the member is missing or null.
Variant* FindMember(Variant& map, const char* key) {
  Variant& member = map.Get(key);
  return member.IsNull() ? nullptr : &member;
}

}  // namespace

void ModuleIconAbilityViewModel::HandleShowTipsEvent(const Variant* payload, Variant* result) {
  // Needs write access, because ShowTips() changes flags in the tip itself.
  if (Variant* event = Writable(payload)) ShowTips(FindMember(*event, "tips"), FindMember(*event, "source"));
}

// is_tip_pending_ is set while the tip looks for a view. Say icon A's view declines a tip, A
// passes it on as its start, B declines too and the host returns it to A. The nested call on A is
// let through, forces the tip into view and clears is_tip_pending_. Back in the outer call, the
// cleared flag shows that all is settled, so is_tips_showing_ stays true.
void ModuleIconAbilityViewModel::ShowTips(Variant* tips, Variant* source) {
  if (!tips) {
    VELMO_LOG(Error) << "params is null";
    return;
  }
  // The host may return a tip while it is still being handed on. Only the icon where the tip started accepts it then,
  // which prevents endless recursion.
  const bool has_returned = is_tip_pending_ && StartedHere(source);
  if (is_tips_showing_ && !has_returned) return;
  VELMO_LOG(Trace) << "params = " << framework::VariantToString(web::WithoutSecrets(*tips))
                   << ", source = " << framework::VariantToString(source) << ", extension_id = " << OwnExtensionId()
                   << ", prop = " << tips_prop_id_;

  const auto keep_alive = weak_from_this().lock();
  // Both flags are set before any outside call, so that a nested ShowTips() and a request for
  // immersive mode already see them.
  is_tips_showing_ = true;
  is_tip_pending_ = true;
  inmeeting::HandleEventBusForMeetingRequestLeaveImmersiveMode(/*request_with_no_timer=*/false,
                                                               /*request_with_delay=*/false);
  const bool shown = ShowTipsToMySelf(tips, source);
  // If the tip has returned in the meantime, the nested call has settled the outcome.
  if (!std::exchange(is_tip_pending_, false)) return;
  // If this stayed set, later tips would be dropped at the check above and the icon would go on
  // objecting to immersive mode.
  if (!shown) is_tips_showing_ = false;
  VELMO_LOG(Trace) << (shown ? "show tips: " : "show tips failed: ") << OwnExtensionId();
}

bool ModuleIconAbilityViewModel::ShowTipsToMySelf(Variant* tips, Variant* source) {
  if (!tips) return false;
  // A tip refused here is not passed on to other icons either.
  if (disable_shown_tips_) {
    VELMO_LOG(Trace) << "disable_shown_tips_ is true";
    return false;
  }
  if (StartedHere(source)) {
    // The tip has been round the other icons and is back at its start, so it is forced into view
    // without waiting for a reply. Passing it on again would start another round.
    tips->Set("force_show", true);
    SetPropValue(tips_prop_id_, *tips);
    return true;
  }

  const std::string target = tips->GetString("target_extension");
  const bool for_another_icon = !module_extension_.expired() && !target.empty() && target != OwnExtensionId();
  // A view that does not reply counts as having shown the tip.
  bool shown = !for_another_icon && !tips->GetBoolean("show_to_next");
  // Cleared before the tip is passed on. With the flag set, this icon skips its own view once, and
  // the next icon finds false and asks its view.
  tips->Set("show_to_next", false);
  const auto keep_alive = weak_from_this().lock();
  // The reply has to arrive within this call, since the lambda writes to a local variable that the
  // next line reads.
  if (shown) SetPropValueForResult(tips_prop_id_, *tips, [&shown](const Variant& reply) { shown = reply.AsBoolean(); });
  if (!shown) PassTipOn(*tips, source);
  return shown;
}

// The extension is checked first, because a vanished one has an empty id, which would match an
// empty start_extension.
bool ModuleIconAbilityViewModel::StartedHere(const Variant* source) const {
  return source && !module_extension_.expired() && source->Get("start_extension") == OwnExtensionId();
}

// An existing source is handed on unchanged, so start_extension names the first icon along the
// whole chain. Only where there is no source does this icon enter its own id: from A by way of B
// to C, it remains A.
void ModuleIconAbilityViewModel::PassTipOn(const Variant& tips, const Variant* source) {
  if (module_extension_.expired()) return;
  VELMO_LOG(Trace) << "show tips by other extension";
  const std::string id = OwnExtensionId();
  const Variant origin = source && !source->IsNull() ? *source : VariantMap{{"start_extension", id}};
  SendCommand(commands::kShowTipsToTarget, VariantMap{{"source", origin}, {"tips", tips}, {"extension_id", id}});
}

// An event without a value leaves the setting as it is.
void ModuleIconAbilityViewModel::OnDisableTipsShown(const Variant* payload, Variant* result) {
  if (payload && !payload->IsNull()) disable_shown_tips_ = payload->AsBoolean();
}

// ---- Hiding ----

void ModuleIconAbilityViewModel::HideTipsIfNeed() {
  // The qualified name calls this class's version, even if a subclass has its own.
  if (is_tips_showing_) ModuleIconAbilityViewModel::OnHideItemTips(nullptr, nullptr);
}

// Unlike HideTipWithIcon(), it does not check is_tips_showing_: the view is reset and immersive
// mode requested in either case.
void ModuleIconAbilityViewModel::OnHideItemTips(const Variant* payload, Variant* result) {
  const auto keep_alive = weak_from_this().lock();
  HideTipInView();
  HideTips(nullptr);
}

void ModuleIconAbilityViewModel::HideTipWithIcon() {
  // Ends here if no tip is showing, so hiding or detaching an icon without a tip does not request
  // immersive mode. Clearing the flag first also stops a nested call.
  if (!std::exchange(is_tips_showing_, false)) return;
  const auto keep_alive = weak_from_this().lock();
  HideTipInView();
  ModuleIconAbilityViewModel::HideTips(nullptr);
}

// Starts from the current value, so the tip's other fields stay as they are and only the two that
// mark it as hidden change.
void ModuleIconAbilityViewModel::HideTipInView() {
  const Variant* current = GetPropValue(tips_prop_id_);
  Variant tips = current ? *current : Variant();
  tips.Set("tips_show", false);
  tips.Set("tips_type", kTipTypeNone);
  SetPropValueForResult(tips_prop_id_, std::move(tips), nullptr);
}

void ModuleIconAbilityViewModel::HideTips(const Variant* payload) {
  is_tips_showing_ = false;
  inmeeting::HandleEventBusForMeetingRequestEnterImmersiveMode(/*delay=*/true, /*extra=*/nullptr);
}

// Changes no state of its own; it only asks the host. The payload is copied because the sender's
// id has to be added.
void ModuleIconAbilityViewModel::HandleHideAllItemTips(const Variant* payload) {
  Variant params = payload ? *payload : Variant();
  params.Set("from_extension_id", OwnExtensionId());
  SendCommand(commands::kHideItemTip, std::move(params));
}

// ---- Immersive mode ----

bool ModuleIconAbilityViewModel::CanEnterImmersive() { return false; }

// Objects by writing into the event's payload, which the sender can then read. When it has no
// objection it writes nothing, so it does not undo one made by another subscriber.
void ModuleIconAbilityViewModel::OnEventWillEnterImmersiveMode(const Variant* payload, bool& pass_on) {
  Variant* reply = Writable(payload);
  if (!reply || !is_tips_showing_ || CanEnterImmersive()) return;
  reply->Set("can_enter_immersive_mode", false);
  reply->Set("reason", "tips_shown = " + OwnExtensionId());
}

}  // namespace velmo

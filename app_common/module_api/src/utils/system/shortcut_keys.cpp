#include "module_api/utils/system/shortcut_keys.h"

#include <cstdint>
#include <map>
#include <utility>

#include "framework/models/mixed_rollout.h"
#include "framework/models/shortcut_keys.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::shortcutkey {
namespace {

namespace calls = models::shortcut_keys;

// The names of the members that describe one kind of binding.
struct BindingKeys {
  const char* modifiers;
  const char* virtual_key;
  const char* conflict;
};
constexpr BindingKeys kWindow{"window_main_combination_key", "window_virtual_key", "window_shortcut_key_conflict"};
constexpr BindingKeys kGlobal{"global_main_combination_key", "global_virtual_key", "global_shortcut_key_conflict"};

constexpr char kAudioByShortcut[] = "audio_push_by_shortcut_key";
constexpr char kVideoByShortcut[] = "video_push_by_shortcut_key";

constexpr std::pair<ItemId, const char*> kEvents[] = {
    {kSwitchMicrophone, "shortcutkey_switch_microphone"},
    {kSwitchCamera, "shortcutkey_switch_video"},
    {kSwitchScreenShare, "shortcutkey_switch_sharescreen"},
    {kSwitchCloudRecording, "shortcutkey_switch_cloudrecording"},
    {kSwitchLocalRecording, "shortcutkey_switch_localrecording"},
    {kActivateMeetingWindow, "shortcutkey_activate_meetingwindow"},
};

bool IsBound(const Variant& binding, const BindingKeys& keys) {
  return binding.GetUint32(keys.modifiers) != 0 && binding.GetUint32(keys.virtual_key) != 0;
}

bool Matches(const Variant& binding, const Variant& press, const BindingKeys& keys) {
  return IsBound(binding, keys) && binding.GetUint32(keys.conflict) == 0 &&
         binding.GetUint32(keys.modifiers) == press.GetUint32(keys.modifiers) &&
         binding.GetUint32(keys.virtual_key) == press.GetUint32(keys.virtual_key);
}

bool AreGlobalShortcutsOn(const Variant& binding) { return binding.GetUint32("global_setting_checkbox_checked") == 1; }

}  // namespace

int GetPressShortcutItemId(const Variant* press) {
  if (!press) return kNoItem;
  const BindingKeys& keys = press->GetUint32("app_focus") != 0 ? kWindow : kGlobal;
  const auto table = ReadModelAnswer<Variant>(calls::kGetShortcuts);
  for (const Variant& entry : table["shortcut_key_infos"].AsArray()) {
    const int item_id = entry.GetInt32("item_id", kNoItem);
    VELMO_LOG(Trace) << "item_id:" << item_id;
    if (Matches(entry, *press, keys)) return item_id;
  }
  return kNoItem;
}

std::string GetShortcutKeyString(bool is_global, int item_id) {
  const auto binding = ReadModelAnswer<Variant>(
      calls::kGetBindingDescription, {}, VariantMap{{"item_id", item_id}, {"is_global_shortcut_key", is_global}});
  if (!binding.IsMap()) return "";
  if (ReadModelAnswer<Variant>(calls::kGetShortcutAbility).GetInt32("enable_shortcut_key_ability", 1) != 1) {
    VELMO_LOG(Trace) << " EnableShortcutKeyAbility is disable ";
    return "";
  }
  if (binding.GetUint32((is_global ? kGlobal : kWindow).conflict) == 1) return "";
  if (is_global && !AreGlobalShortcutsOn(binding)) return "";
  return binding.GetString("shortcut_key_combined_string");
}

std::string BuildTipString(bool is_global, int item_id, const std::string& tip) {
  if (tip.empty()) return "";
  const std::string keys = GetShortcutKeyString(is_global, item_id);
  return keys.empty() ? tip : tip + " (" + keys + ")";
}

bool GlobalKeyIsOnWithItemId(int item_id) {
  const auto binding = ReadModelAnswer<Variant>(calls::kGetGlobalBinding, {}, VariantMap{{"item_id", item_id}});
  return AreGlobalShortcutsOn(binding) && IsBound(binding, kGlobal);
}

bool GetShortcutKeyMixGrayEnable() {
  return ReadModelAnswer<Variant>(models::mixed_rollout::kGetShortcutKeyRollout)
      .GetBoolean("shortcut_key_mix_gray_enable");
}

bool IsAudioPushOperationByShortcutKey() {
  return ReadModelAnswer<Variant>(calls::kGetAudioByShortcut).GetInt32(kAudioByShortcut) == 1;
}

bool IsVideoPushOperationByShortcutKey() {
  return ReadModelAnswer<Variant>(calls::kGetVideoByShortcut).GetInt32(kVideoByShortcut) == 1;
}

void SetAudioPushOperationIfByShortcutKey(bool by_shortcut) {
  CallModel(calls::kSetAudioByShortcut, VariantMap{{kAudioByShortcut, int{by_shortcut}}});
}

void SetVideoPushOperationIfByShortcutKey(bool by_shortcut) {
  CallModel(calls::kSetVideoByShortcut, VariantMap{{kVideoByShortcut, int{by_shortcut}}});
}

void ReportShortcutKeyAction(int item_id, bool is_global, bool is_open) {
  for (const auto& [id, event] : kEvents) {
    if (id != item_id) continue;
    std::map<std::string, std::string> properties;
    if (id != kActivateMeetingWindow) {
      properties = {{"is_globalshortcut", is_global ? "1" : "0"}, {"is_open", is_open ? "1" : "0"}};
    }
    analytics::LogEventWithProperties(event, std::move(properties));
  }
}

void ReportShortcutKeyActionVariant(int item_id, const Variant* data, bool is_open) {
  if (data) ReportShortcutKeyAction(item_id, data->Get("is_global_shortcut_key").AsInt32() == 1, is_open);
}

}  // namespace velmo_common::utils::shortcutkey

/*
 * Turns the beauty and filter effects of the AI settings page on and off as a whole, and resets
 * them to defaults. Switching off saves the current effects in a snapshot and then selects none;
 * switching on restores that snapshot, or applies defaults if it is missing or another user's. The
 * snapshot belongs to the process, while beauty_filter_switch_on_ holds the state that this view
 * model last showed. Changes made elsewhere come in through OnEventSyncFaceBeautyFilterSwitch(),
 * which asks the engine for its state and publishes it as properties. The lite engine works with a
 * single level and takes its own branches.
 */
#include <cstdint>
#include <string>
#include <utility>

#include "framework/models/beauty_engine.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/viewmodel/settings/ai_settings_view_model.h"
#include "viewmodel/settings/ai_settings_common.h"

namespace velmo {
namespace {

namespace engine = models::beauty_engine;
using namespace ai_settings;
using namespace velmo_common::utils;

constexpr int kResetQuestion = 0x08F8B3B9_id;
constexpr int kResetConfirm = 0x57E2F387_id;

struct SwitchedOffEffects {
  Variant snapshot = VariantMap{};
};

// One snapshot serves the view models of the whole process, so effects switched off in one window
// can be restored from another. An empty map means that there is no snapshot.
Variant& SharedSnapshot() { return ProcessSingleton<SwitchedOffEffects>::Get().snapshot; }

// Returns false if either user is unknown, as before the automatic login has ended or while the client is offline.
bool IsFromAnotherUser(const Variant& snapshot) {
  const std::string owner = snapshot.GetString("app_uid"), user = GetSelfAppUid();
  // For owner "a", user "b" gives true, while "a" or an empty user gives false, so the snapshot is
  // then restored.
  return !owner.empty() && !user.empty() && owner != user;
}

}  // namespace

// ---- The master switch ----

void AiSettingsViewModel::HandleBeautyFilterSwitch(const Variant* on) {
  // The comparison also guards the snapshot: a second "off" would overwrite it with one of no
  // effects, and a second "on" would find it used up and apply defaults.
  if (!on || on->AsBoolean() == beauty_filter_switch_on_) {
    VELMO_LOG(Error) << "invalid call.";
    return;
  }
  const bool turn_on = on->AsBoolean();
  Variant beauty_info(VariantType::kMap), filter_info(VariantType::kMap), pendant_info(VariantType::kMap);
  if (turn_on) {
    ApplyBeautyFilterSnapshot(beauty_info, filter_info, pendant_info);
    OperationReportToTimeline(kFilterOperation);
  } else {
    TurnEffectsOff();
    beauty_info = MakeBeautyInfo(AISettings::kBeautyNone, /*level=*/0.0);
    filter_info = MakeFilterInfo(Video::kFilterNone, /*level=*/0.0);
  }
  // Changes before kSyncSwitch, so if that call leads back to UpdateBeautyFilterSwitch(), the
  // comparison there already sees the new state.
  beauty_filter_switch_on_ = turn_on;
  CallModel(engine::kSyncSwitch);
  PublishSwitch(turn_on);
  SetPropValue(kPropBeauty, std::move(beauty_info));
  SetPropValue(kPropFilter, std::move(filter_info));
  UpdateItemArray();
  UpdateBeautyFilterItems(/*force_reload=*/true);
  analytics::LogEventWithBoolProperty("facebeauty_global_switch", "enable", turn_on);
}

void AiSettingsViewModel::TurnEffectsOff() {
  // Must come first, because the snapshot reads the current beauty and filter, which the calls
  // below set to none.
  CreateBeautyFilterSnapshot();
  const Variant no_beauty = VariantMap{{"beauty_current_type", AISettings::kBeautyNone}};
  HandleSetBeautyItemType(&no_beauty);
  const Variant no_filter = VariantMap{{"filter_current_type", Video::kFilterNone}};
  HandleSetFilterType(&no_filter);
}

void AiSettingsViewModel::HandleBeautyFilterSwitchJoinMeeting(const Variant* on) {
  if (!on) return;
  const bool lite = VideoBeautyUtil::IsLiteFacebeuatyEngine();
  SetPropValue(kPropLiteEngine, lite);
  if (!lite) return HandleBeautyFilterSwitch(on);

  // Some views also report a change that the page made. That must not change the user's level.
  const Variant* entries = GetPropValue(kPropJoinPageEntries);  // The first entry is the switch.
  // If the first entry already says true and `on` is true, nothing changes. Without entries, the
  // request goes through.
  if (entries && (*entries)[0].GetBoolean("enable") == on->AsBoolean()) return;

  if (!on->AsBoolean()) {
    // Here, off is level 0. Switching on again goes through the reset below, which applies
    // defaults and not the earlier level.
    const Variant no_level = 0;
    HandleSetFaceBeautyLevel(&no_level);
  } else if (ReadModelAnswer<bool>(engine::kIsLiteBeautyOn)) {
    UpdateItemArray();  // Another window has turned it on.
  } else {
    HandleBeautyResetWithoutAlert(nullptr);
  }
}

void AiSettingsViewModel::UpdateBeautyFilterSwitch(const Variant* sync_params) {
  // The engine's answer counts, not the last click. After a switch-off in this view model both
  // sides are off, so the event that follows ends at the comparison below and the snapshot
  // survives.
  const bool on = ReadModelAnswer<bool>(engine::kIsAnyEffectOn);
  if (on == beauty_filter_switch_on_) return;
  // A new choice of effects replaces the one that the switch turned off.
  if (on) ClearBeautyFilterSnapshot();
  beauty_filter_switch_on_ = on;
  CallModel(engine::kSyncSwitch, sync_params ? *sync_params : Variant::Null());
  PublishSwitch(on);
}

void AiSettingsViewModel::PublishSwitch(bool on) {
  for (const Property id : {kPropSwitch, kPropSecondSwitch}) SetPropValue(id, VariantMap{{"is_switch_on", on}});
}

void AiSettingsViewModel::OnEventSyncFaceBeautyFilterSwitch(const Variant* payload) {
  UpdateBeautyFilterSwitch();
  UpdateUIDataJoinMeeting();
  if (IsLitePanel()) {
    SetPropValue(kPropLiteLevel, ReadModelAnswer<uint32_t>(engine::kGetLiteLevel));
  } else {
    SetPropValue(kPropBeauty, ReadBeautyInfo());
    SetPropValue(kPropFilter, ReadFilterInfo());
    CheckBeautyValueIsDefault();
  }
  // A payload without need_update_beauty_items refreshes the items; a null payload does not.
  if (payload && payload->GetBoolean("need_update_beauty_items", true)) UpdateBeautyFilterItems(/*force_reload=*/false);
}

// ---- Snapshots ----

void AiSettingsViewModel::CreateBeautyFilterSnapshot() {
  const auto beauty = static_cast<AISettings::BeautyItemType>(kCurrentBeautyItem.GetThroughFunction3());
  const int filter = kFilterType.GetThroughFunction3();
  // Replaces the earlier snapshot as a whole. The user id goes in so that
  // ApplyBeautyFilterSnapshot() does not give one user's effects to another.
  SharedSnapshot() = VariantMap{
      {"app_uid", GetSelfAppUid()},
      {"last_beauty_type", beauty},
      {"last_beauty_level", GetBeautyLevelDouble(beauty)},
      {"beauty_working_info", ReadModelAnswer<Variant>(engine::kGetWorkingItems, VariantArray{})},
      {"last_filter_type", filter},
      // `filter_level_map_` does not know a level that was set on another page.
      {"last_filter_level", filter == Video::kFilterNone ? 0.0 : kFilterLevel.GetThroughFunction3()},
      {"last_pendant_type", GetCurrentPendantType()},
  };
}

void AiSettingsViewModel::ApplyBeautyFilterSnapshot(Variant& beauty_info, Variant& filter_info, Variant& pendant_info) {
  // Taking the snapshot out empties the shared one, so it is restored at most once, and one from
  // another user is dropped rather than kept for its owner.
  const Variant snapshot = std::exchange(SharedSnapshot(), VariantMap{});
  if (snapshot.Empty() || IsFromAnotherUser(snapshot)) {
    ApplyBeautyDefaultSetting(beauty_info);
    ApplyFilterDefaultSetting(filter_info);
    ApplyPendantDefaultSetting(pendant_info);
    return;
  }
  // Every saved item gets its level back, not just the current one, which is restored separately
  // below. An empty list changes nothing.
  for (const Variant& item : snapshot["beauty_working_info"].AsArray()) {
    SetEngineItemLevel(item.GetInt32("type"), item.GetDouble("level"));
  }
  const int beauty = snapshot.GetInt32("last_beauty_type");
  beauty_info = MakeBeautyInfo(beauty, snapshot.GetDouble("last_beauty_level"));
  kCurrentBeautyItem.SetThroughFunction4(beauty);

  const int filter = snapshot.GetInt32("last_filter_type");
  const double filter_level = snapshot.GetDouble("last_filter_level");
  SetEngineFilter(filter, filter_level);
  filter_info = MakeFilterInfo(filter, filter_level);
}

void AiSettingsViewModel::ClearBeautyFilterSnapshot() { SharedSnapshot() = VariantMap{}; }

// ---- Defaults ----

void AiSettingsViewModel::ApplyBeautyDefaultSetting(Variant& beauty_info) {
  CallModel(engine::kApplyDefaultBeauty, Variant::Null(), &beauty_info);
  // While no item is selected, the panel shows no beauty.
  if (kSelectedBeautyItem.GetThroughFunction3() == AISettings::kBeautyNone) {
    kSelectedBeautyItem.SetThroughFunction4(GetBeautyType(beauty_info));
  }
}

void AiSettingsViewModel::ApplyFilterDefaultSetting(Variant& filter_info) {
  CallModel(engine::kApplyDefaultFilter, Variant::Null(), &filter_info);
}

void AiSettingsViewModel::ApplyFaceBeautyDefaultSetting(Variant& lite_info) {
  CallModel(engine::kApplyDefaultLiteLevel, Variant::Null(), &lite_info);
}

// Nothing changes until the user confirms: the alert passes the pressed button to `pressed`, and
// any button but the positive one leaves the effects as they are.
void AiSettingsViewModel::HandleBeautyReset(const Variant*) {
  auto pressed = [this](int button) {
    if (button != kPositive) return;
    ResetBeauty();
    if (!IsLitePanel()) {
      UpdateBeautyFilterItems(/*force_reload=*/true);
      analytics::LogEvent("setting_null_null_backgroundandbeauty_videoscreen_reset_click");
      analytics::LogEventWithProperty("e#beauty_setting#reset#click", "in_meeting", InMeetingFlag());
    }
    UpdateItemArray();
  };
  MakeAlert(this,
            {GetLocalizedString(kResetQuestion), "", GetLocalizedString(kResetConfirm), GetLocalizedString(kCancel)},
            pressed)
      .Show();
}

void AiSettingsViewModel::HandleBeautyResetWithoutAlert(const Variant*) {
  ResetBeauty();
  UpdateItemArray();
}

// Publishes the new values but leaves the item array to the callers, which call UpdateItemArray()
// afterwards.
void AiSettingsViewModel::ResetBeauty() {
  Variant info(VariantType::kMap);
  if (IsLitePanel()) {
    ApplyFaceBeautyDefaultSetting(info);
    SetPropValue(kPropLiteLevel, info.GetInt32("beauty_current_level"));
  } else {
    CallModel(engine::kPrepareReset);
    ApplyBeautyDefaultSetting(info);
    SetPropValue(kPropBeauty, std::move(info));
  }
}

}  // namespace velmo

/*
 * Keeps a stored "1" or "0" for the multi-mode red dot in step with the cloud recording settings.
 * HandleRedDotRelatedAbilityConfigChanged recomputes the value, and GetRedDotExtraParams passes on
 * the stored one, so a new setting shows up there only after the handler has run.
 */
#include "module_api/utils/recording/multi_mode_red_dot.h"

#include <string>

#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/recording/cloud_recording_settings.h"
#include "utils/recording/recording_switches.h"

namespace velmo_common::utils::record {
namespace {

constexpr SettingItem<const char*> kRedDot{"meeting.record.multi_mode_guide_red_dot", "0"};

std::string GetPresentRedDot() {
  Variant record;
  GetCloudRecordSetting(record);
  return record.GetBoolean("cloud_record_setting_enable") && record.GetBoolean("cloud_record_multi_mode_enable") ? "1"
                                                                                                                 : "0";
}

}  // namespace

std::vector<velmosdk::AbilityConfigDelegateInfo> GetRedDotRelatedAbilityConfig() {
  return {{kRecording, "cloud-record-switch", false}, {kRecording, "cloud_record_multi_mode_gray_level", false}};
}

// `is_changed` is written on both outcomes. Storing the new value makes a second call with the
// same settings report false.
void HandleRedDotRelatedAbilityConfigChanged(bool& is_changed) {
  const std::string red_dot = GetPresentRedDot();
  is_changed = red_dot != kRedDot.GetThroughFunction3();
  if (is_changed) kRedDot.SetThroughFunction4(red_dot);
}

void GetRedDotExtraParams(Variant& params) { params.Set("record_multi_mode_guide", kRedDot.GetThroughFunction3()); }

}  // namespace velmo_common::utils::record

/*
 * Reads feature settings from two models. A meeting feature arrives as a JSON string, which the
 * typed getters parse and then search for the same key again. GetProFeatureConfigAsJson() hands a
 * value back unparsed, from either the meeting or the general configuration.
 */
#include "module_api/utils/meeting/professional_features.h"

#include "framework/models/meeting_pro_feature.h"
#include "framework/models/pro_feature_config.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::professional {
namespace {

std::string GetMeetingFeatureJson(const std::string& key) {
  return AskModel<Variant>(models::meeting_pro_feature::kGetMeetingProFeature, {},
                           VariantMap{{"professional_feature_key", key}})
      .GetString("json_data");
}

// `type` and `T` must describe the same kind of value, since only `type` is checked before
// VariantAs<T>() reads it.
template <class T>
T GetMeetingFeature(const std::string& key, VariantType type, T def) {
  const Variant features = Variant::FromJsonStr(GetMeetingFeatureJson(key));
  // No conversion is tried on a mismatch: for the JSON {"k": 1}, asking for "k" as a boolean gives
  // `def`, not true.
  const T value = features[key].type() == type ? VariantAs<T>(features[key]) : def;
  VELMO_LOG(Trace) << " key : " << key << " ret: " << value;
  return value;
}

}  // namespace

bool GetMeetingProFeatureAsBool(std::string key, bool def) {
  return GetMeetingFeature(key, VariantType::kBoolean, def);
}

int64_t GetMeetingProFeatureAsInteger(std::string key, int64_t def) {
  return GetMeetingFeature(key, VariantType::kInteger, def);
}

std::string GetProFeatureConfigAsJson(std::string group, std::string key, bool from_meeting) {
  // `group` plays no part for a meeting feature, which is found by `key` alone.
  if (from_meeting) return GetMeetingFeatureJson(key);
  return ReadModelAnswer<Variant>(models::pro_feature_config::kGetProFeatureConfig, {},
                                  VariantMap{{"pro_feature_group", group}, {"pro_feature_key", key}})
      .GetString("pro_feature_value");
}

}  // namespace velmo_common::utils::professional

/*
 * Reads side-bar app records by open app id or extension id and turns single fields into typed
 * answers, with a fallback where a field is missing. ReadRecord checks the arguments and chooses
 * the model for lookups of a whole record; GetSidebarAppInfoValueByAppIdAndKey builds on it to
 * fetch one field, and the name, corp id and power flag getters build on that in turn. Other
 * functions assemble share info and toolbar entries from such fields. A map that is to receive a
 * record must already be a map when it is passed in.
 */
#include "module_api/utils/sidebar/sidebar_app_info.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <utility>

#include "framework/models/sidebar_apps.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/sidebar/apps_model.h"

namespace velmo_common::utils::sidebar {
namespace {

namespace model = models::sidebar_apps;

// All bits set. CheckAppPowerFlagByAppId takes this value to mean that no right is needed, not
// that every right is.
constexpr uint64_t kNoRightRequired = std::numeric_limits<uint64_t>::max();

// The two keys differ for one field: "default_position" of the share info is filled from
// "position" of the record.
constexpr struct {
  const char* share_key;
  const char* record_key;
} kSharedFields[] = {
    {"name", "name"},
    {"desc", "desc"},
    {"icon", "icon"},
    {"night_icon", "night_icon"},
    {"corp_id", "corp_id"},
    {"extension_id", "extension_id"},
    {"app_type", "app_type"},
    {"support_position", "support_position"},
    {"default_position", "position"},
    {"width", "width"},
    {"height", "height"},
};

Variant GetSidebarAppInfoValueByExtensionIdAndKey(const std::string& extension_id, const char* key) {
  // An empty id skips the model and leaves an empty Variant, which then takes the same path as a
  // record without the key.
  const Variant record = extension_id.empty() ? Variant() : AskModelMap(model::kGetAppByExtensionId, extension_id);
  if (!record.Has(key)) {
    VELMO_LOG(Error) << "get sidebar app string info failed! extension_id = " << extension_id << ", key = " << key;
  }
  return record[key];
}

bool BooleanByExtensionId(const std::string& extension_id, const char* key, bool def) {
  const Variant value = GetSidebarAppInfoValueByExtensionIdAndKey(extension_id, key);
  // The default also replaces a value that is present but not a boolean.
  return value.IsBoolean() ? value.AsBoolean() : def;
}

// `description` names the field in the error log.
std::string StringByAppId(const std::string& open_app_id, const char* key, const char* description) {
  const Variant value = GetSidebarAppInfoValueByAppIdAndKey(open_app_id, key);
  // A value of another type is logged but does not end the function; AsStr() still supplies the
  // result.
  if (!value.IsString()) {
    VELMO_LOG(Error) << "get " << description << " by app id failed! open_app_id = " << open_app_id;
  }
  return value.AsStr();
}

// Reads the digits that follow any leading white space. A sign or an overflow yields 0: strtoull() and streams would
// turn either into a value that grants every right.
uint64_t ParsePowerFlags(const std::string& text) {
  // For text that is blank throughout, the search returns npos. Limiting it to the size gives
  // from_chars an empty range, and the flags stay 0.
  const size_t start = std::min(text.find_first_not_of(" \t\n\v\f\r"), text.size());
  uint64_t flags = 0;
  // Leaves flags untouched when it fails, so the 0 set above is the result. It stops at the first
  // character that is not a digit: " 12x" gives 12.
  std::from_chars(text.data() + start, text.data() + text.size(), flags);
  return flags;
}

Variant MakeToolbarEntry(const Variant& app) {
  Variant entry = VariantMap{{"id", app.GetString("extension_id")},
                             {"title", app.GetString("name")},
                             {"night_icon", ""},
                             {"position", 0},
                             {"app_type", app.GetInt32("app_type")},
                             {"last_open_time", app.GetUint64("last_open_time")}};
  // The keys are grouped by the type they are read as, so a new field belongs in the list whose
  // getter fits it.
  for (auto* key : {"url", "icon", "red_dot_path", "open_app_id", "corp_id"}) entry.Set(key, app.GetString(key));
  for (auto* key : {"width", "height", "show_reason", "bind_type"}) entry.Set(key, app.GetUint32(key));
  for (auto* key : {"enable_report", "enable_customer_data", "enable_collect"}) entry.Set(key, app.GetBoolean(key));
  return entry;
}

// `description` names the record in the log.
bool ReadRecord(model::Call function, const char* description, const std::string& open_app_id, Variant& info,
                bool outside) {
  if (!info.IsMap() || open_app_id.empty()) {
    VELMO_LOG(Error) << "get " << description << " failed, params error! open_app_id = " << open_app_id;
    return false;
  }
  if (CallAppsModel(outside, function, open_app_id, &info)) return true;
  VELMO_LOG(Trace) << "get " << description << " failed! open_app_id = " << open_app_id;
  return false;
}

}  // namespace

bool GetOpenAppInfoByOpenAppId(const std::string& open_app_id, Variant& info, bool outside) {
  return ReadRecord(model::kGetAppByOpenAppId, "open app info", open_app_id, info, outside);
}

bool GetWebAppCacheInfoByOpenAppId(const std::string& open_app_id, Variant& info) {
  return ReadRecord(model::kGetWebAppCache, "web app cache info", open_app_id, info, /*outside=*/false);
}

// An app exists if its lookup succeeds; the record itself is discarded. Asking the model directly,
// and not through ReadRecord, keeps an unknown app from being logged as a failure.
bool IsExistOpenAppInfo(const std::string& open_app_id, bool outside) {
  if (open_app_id.empty()) {
    VELMO_LOG(Error) << "call is exist open app info failed! open_app_id error!";
    return false;
  }
  Variant record = VariantMap{};
  return CallAppsModel(outside, model::kGetAppByOpenAppId, open_app_id, &record);
}

bool ConvertOpenAppInfoFromOriginalNetworkData(const Variant& network_data, Variant& open_app_info) {
  return CallModel(model::kConvertServerRecord, network_data, &open_app_info);
}

bool GetShareInfoByOpenAppId(const std::string& open_app_id, Variant& share) {
  if (!share.IsMap() || open_app_id.empty()) {
    VELMO_LOG(Error) << "get share info failed, params error! open_app_id = " << open_app_id;
    return false;
  }
  for (const auto& field : kSharedFields) {
    // Each field is a lookup of its own, and a missing one is stored as an empty Variant. An
    // unknown app therefore still produces every key and the result true.
    share.Set(field.share_key, GetSidebarAppInfoValueByAppIdAndKey(open_app_id, field.record_key));
  }
  share.Set("open_app_id", open_app_id);
  return true;
}

bool GetToolbarThirdpartySidebarApps(Variant& apps) {
  Variant offered;
  if (!CallModel(model::kGetToolbarThirdpartySidebarApps, Variant::Null(), &offered)) {
    VELMO_LOG(Trace) << "kCallFuncGetToolbarThirdpartySidebarApps fail";
    return false;
  }
  // Entries are appended to what the caller's array already holds. std::as_const selects the
  // read-only access, as "offered" itself is not const.
  for (const Variant& app : std::as_const(offered).AsArray()) apps.Add(MakeToolbarEntry(app));
  return true;
}

Variant GetSidebarAppInfoValueByAppIdAndKey(const std::string& open_app_id, const std::string& key) {
  Variant record = VariantMap{};
  // The order matters: empty arguments never reach the model, and the key is looked for only once
  // the record has been filled.
  if (!open_app_id.empty() && !key.empty() && GetOpenAppInfoByOpenAppId(open_app_id, record, /*outside=*/false) &&
      record.Has(key)) {
    // An element of a local is not moved implicitly on return, so std::move is what avoids a copy
    // here.
    return std::move(record[key]);
  }
  VELMO_LOG(Notice) << "get sidebar app string info failed! open_app_id = " << open_app_id << ", key = " << key;
  return Variant();
}

std::string GetAppNameByAppId(const std::string& open_app_id) { return StringByAppId(open_app_id, "name", "app name"); }

std::string GetOpenAppCorpIdByAppId(const std::string& open_app_id) {
  return StringByAppId(open_app_id, "corp_id", "open app corp id");
}

std::string GetSidebarAppOpenIdByExtensionId(const std::string& extension_id) {
  return GetSidebarAppInfoValueByExtensionIdAndKey(extension_id, "open_app_id").AsStr();
}

bool IsResidentAppByExtensionId(const std::string& extension_id) {
  return BooleanByExtensionId(extension_id, "is_resident", false);
}

bool IsLocalAppInfoByExtensionId(const std::string& extension_id) {
  // The default is the opposite of the one for resident apps: an app without this field counts as
  // local.
  return BooleanByExtensionId(extension_id, "is_local_data", true);
}

bool IsWebAppDebugEnabled(const std::string& extension_id, const std::string& open_app_id) {
  bool enabled;
  // The open app id only decides which model is asked; the app itself is found by its extension id
  // in both branches.
  if (IsOutsideMeetingOpenApp(open_app_id)) {
    Variant record = VariantMap{};
    CallAppsModel(/*outside=*/true, model::kGetAppStateByExtensionId, extension_id, &record);
    enabled = record.GetBoolean("open_debug");
  } else {
    enabled = BooleanByExtensionId(extension_id, "open_debug", false);
  }
  VELMO_LOG(Trace) << "[sidebar module] app info open_debug = " << enabled << ", extension_id = " << extension_id;
  return enabled;
}

bool GetOpenedAppSupportPositionByOpenAppId(const std::string& extension_id, unsigned int& support_position) {
  if (extension_id.empty()) {
    VELMO_LOG(Error) << "get open app SupportPosition failed, params error! extension_id = " << extension_id;
    return false;
  }
  Variant record = VariantMap{};
  if (!CallModel(model::kGetAppStateByExtensionId, extension_id, &record)) return false;
  // The fallbacks are nested: the supported positions if present, otherwise the current position,
  // and a popout if the record has neither.
  support_position =
      record.GetUint32("support_position", record.GetUint32("position", velmo::SidebarApp::kPositionPopout));
  return true;
}

bool IsSupportPositionByExtensionId(const std::string& extension_id, velmo::SidebarApp::Position position) {
  // One shared bit is enough. Unlike the function above, this one does not fall back to the
  // current position.
  return (ReadModelMap(model::kGetAppStateByExtensionId, extension_id).GetUint32("support_position") & position) != 0;
}

WebPowerFlagType GetAppPowerFlagByAppId(const std::string& open_app_id) {
  return static_cast<WebPowerFlagType>(ParsePowerFlags(StringByAppId(open_app_id, "power_flag", "app power_flag")));
}

bool CheckAppPowerFlagByAppId(const std::string& open_app_id, WebPowerFlagType flags) {
  // Must precede the mask test, which would otherwise demand every single bit.
  if (flags == kNoRightRequired) return true;
  // All requested bits have to be granted: with 5 granted, 4 passes, but 6 fails because 5 & 6 is
  // 4. A request for 0 is refused explicitly, since the mask comparison would hold for it with any
  // app.
  return flags != 0 && (GetAppPowerFlagByAppId(open_app_id) & flags) == flags;
}

}  // namespace velmo_common::utils::sidebar

#include "ptracker/ptracker_analytics.h"

#include <algorithm>
#include <cstddef>
#include <utility>

#include "module_api/ptracker/ptracker_utils.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/system/version.h"
#include "module_api/utils/text/number_text.h"
#include "ptracker/ptracker_log.h"
#include "util/file.h"
#include "util/stringhelp.h"
#include "util/time.h"
#include "velmosdk/services.h"

namespace ptracker {
namespace {

using namespace velmo_common::utils;
using namespace velmosdk::utils::service;
using meeting_info::GetProductVersion;

constexpr char kAbilityGroup[] = "visual_tracker";
constexpr char kResourceName[] = "visual_tracking_conf";
constexpr char kFileName[] = "ptracker.json";
constexpr int kDownloadSucceeded = 0;
constexpr size_t kMaxVersionParts = 4;

constexpr SettingItem<const char*> kLastResourceVersion{"ptracker.last_resource_version", ""};
constexpr SettingItem<const char*> kLastResourceDir{"ptracker.last_resource_dir", ""};

// A limit that the server sets, and the setting that keeps it for the next start.
struct Limit {
  const char* id;
  SettingItem<int> setting;
};
constexpr Limit kLimitCount{"ptracker_limit_count", {"ptracker.ptracker_limit_count", 20}};
constexpr Limit kDuration{"ptracker_duration", {"ptracker.ptracker_duration", 5}};

// Copies the server's value to the setting and returns it.
int UpdateLimit(const Limit& limit) {
  int value = GetUIControlConfigInt(kAbilityGroup, limit.id, limit.setting.def);
  if (value <= 0) {
    PTRACKER_LOG(Warning) << limit.id << " invalid from server, value=" << value;
    value = limit.setting.def;
  }
  limit.setting.Set(value);
  PTRACKER_LOG(Trace) << "update " << limit.id << "=" << value;
  return value;
}

// Returns an empty string if the file does not exist.
std::string GetResourceFilePath(const std::string& directory, const std::string& name) {
  if (name.empty()) return "";
  const std::string path = util::file::MakeFilePath(directory, name);
  if (util::file::IsFileExist(path)) return path;
  PTRACKER_LOG(Warning) << "file not found: " << path;
  return "";
}

bool CheckResourceExist(const std::string& directory, const std::string& name) {
  PTRACKER_LOG(Trace) << directory;
  return !directory.empty() && util::file::IsFileExist(directory) && !GetResourceFilePath(directory, name).empty();
}

bool IsVersionUpdated(const std::string& current, const std::string& previous) {
  PTRACKER_LOG(Trace) << "version compare," << current << "&" << previous;
  if (previous.empty()) {
    PTRACKER_LOG(Trace) << "previous_version empty";
    return true;
  }
  if (current.empty()) {
    PTRACKER_LOG(Trace) << "current_version empty";
    return false;
  }
  if (current == previous) PTRACKER_LOG(Trace) << "version equal";
  return current != previous;
}

}  // namespace

PTrackerAnalytics* PTrackerAnalytics::SharedInstance() { return ScopeSingleton<PTrackerAnalytics>::Get(); }

PTrackerAnalytics::PTrackerAnalytics() {
  PTRACKER_LOG(Trace) << "analytics model init";
  if (auto* service = GetRealtimeConfigureService()) service->AddDelegate(this, {{"ptracker_enable", false}});
  if (auto* service = GetAbilityConfigService()) {
    service->AddDelegate(this, {{kAbilityGroup, kLimitCount.id, false}, {kAbilityGroup, kDuration.id, false}});
  }
}

PTrackerAnalytics::~PTrackerAnalytics() {
  if (auto* service = GetRealtimeConfigureService()) service->RemoveDelegate(this);
  if (auto* service = GetAbilityConfigService()) service->RemoveDelegate(this);
  if (auto* service = GetDynamicResService()) service->RemoveDelegate(this);
}

// ---- Configuration ----

void PTrackerAnalytics::InitConfig() {
  if (!IsEnablePTracker()) {
    PTRACKER_LOG(Trace) << "ptracker_enable close so can not load ptracker analytics";
    return;
  }
  config_map_.clear();
  LoadLocalResList();
  LoadDynamicRes();
  limit_count_ = kLimitCount.setting.Get();
  duration_ = kDuration.setting.Get();
}

void PTrackerAnalytics::OnAbilityConfigChanged(const velmosdk::AbilityConfigChanges&) {
  limit_count_ = UpdateLimit(kLimitCount);
  duration_ = UpdateLimit(kDuration);
}

void PTrackerAnalytics::LoadLocalResList() {
  const std::string directory = kLastResourceDir.Get();
  if (directory.empty()) {
    PTRACKER_LOG(Trace) << "local res dir is empty";
  } else if (!CheckResourceExist(directory, kFileName)) {
    PTRACKER_LOG(Trace) << "local res path not exists";
  } else {
    LoadResource(GetResourceFilePath(directory, kFileName));
  }
}

void PTrackerAnalytics::LoadDynamicRes() {
  auto* service = GetDynamicResService();
  if (!service) {
    PTRACKER_LOG(Error) << "dynamic res service not load";
    return;
  }
  service->AddDelegate(this, kResourceName);
  service->Request(kResourceName, /*done=*/nullptr);
}

void PTrackerAnalytics::OnDynamicResUpdateStart() { PTRACKER_LOG(Trace) << "UpdateStart"; }

void PTrackerAnalytics::OnDynamicResUpdateProgress(float progress) {
  PTRACKER_LOG(Trace) << "UpdateProgress, progress=" << FloatToFixedString(progress, /*precision=*/2);
}

void PTrackerAnalytics::OnDynamicResUpdateComplete(int state, const char* directory) {
  PTRACKER_LOG(Trace) << "UpdateComplete, path=" << (directory ? directory : "nullptr") << ", state=" << state;
  if (state == kDownloadSucceeded) OnDynamicResUpdateComplete(directory);
}

void PTrackerAnalytics::OnDynamicResUpdateComplete(const char* directory) {
  PTRACKER_LOG(Trace) << "path=" << (directory ? directory : "nullptr");
  Variant info;
  const bool needed = CheckShouldParseRes(directory ? directory : "", &info) && info.GetBoolean("need_parse_res");
  if (!CheckResourceExist(resource_dir_, kFileName) || !needed) return;

  // The download is recorded only once it has parsed, so that the next start does not load a damaged file.
  LoadResource(GetResourceFilePath(resource_dir_, kFileName), [loaded_dir = resource_dir_] {
    kLastResourceVersion.Set(GetProductVersion());
    kLastResourceDir.Set(loaded_dir);
  });
}

bool PTrackerAnalytics::CheckShouldParseRes(const std::string& download_dir, Variant* info) {
  if (!IsEnablePTracker()) {
    PTRACKER_LOG(Trace) << "ptracker disabled";
    return false;
  }
  const bool app_updated = IsVersionUpdated(GetProductVersion(), kLastResourceVersion.Get());
  resource_dir_ = download_dir;
  if (!resource_dir_.empty() && resource_dir_.back() == '\\') resource_dir_.pop_back();
  const std::string saved_dir = kLastResourceDir.Get();
  const bool same_dir = resource_dir_ == saved_dir;
  PTRACKER_LOG(Trace) << " saved_dir=" << saved_dir << ", download_dir=" << resource_dir_
                      << ", is_app_updated= " << app_updated;

  info->Set("is_app_updated", app_updated);
  info->Set("is_download_dir_equal", same_dir);
  info->Set("need_parse_res", app_updated || !same_dir);
  return true;
}

void PTrackerAnalytics::LoadResource(const std::string& path, std::function<void()> on_loaded) {
  PTRACKER_LOG(Trace) << "res path=" << path;
  // Capturing `this` is safe, because destroying `task_scope_` cancels the callback.
  const auto on_parsed = [this, load = ++started_loads_, on_loaded = std::move(on_loaded)](int result,
                                                                                           base::json::JsonValue root) {
    if (result != 0 || load < applied_load_) return;
    auto config = ParseTrackingConfig(root);
    if (!config) return;
    applied_load_ = load;
    config_map_ = std::move(*config);
    if (on_loaded) on_loaded();
  };
  base::async::ParseSmallJsonFile(task_scope_, path, on_parsed, BASE_HERE);
}

// ---- Reporting ----

bool PTrackerAnalytics::CompareConfigVersion(const std::string& begin_version) {
  if (begin_version.empty()) {
    PTRACKER_LOG(Trace) << "begin_version is empty so ignored";
    return true;
  }
  const std::string current = GetProductVersion();
  const auto begin_parts = util::stringhelp::Split(begin_version, ".");
  const auto current_parts = util::stringhelp::Split(current, ".");
  const size_t count = std::min(begin_parts.size(), current_parts.size());
  if (count > kMaxVersionParts) PTRACKER_LOG(Warning) << "version config error:" << begin_version;

  for (size_t i = 0; i < std::min(count, kMaxVersionParts); ++i) {
    if (!IsDecimalNumberString(begin_parts[i]) || !IsDecimalNumberString(current_parts[i])) {
      PTRACKER_LOG(Warning) << "not number:" << begin_version << ", " << current;
      return false;
    }
    const int required = StringToInt32(begin_parts[i]);
    const int actual = StringToInt32(current_parts[i]);
    if (required > actual) PTRACKER_LOG(Warning) << "version config less than:" << begin_version << ", " << current;
    if (required != actual) return required < actual;
  }
  return true;
}

void PTrackerAnalytics::ExecuteTracking(int view_model_type, int action, framework::module::IModuleRuntime* runtime) {
  if (!IsEnablePTracker()) return;
  if (!CheckPTrackerIgnored(view_model_type, action, runtime)) {
    PTRACKER_LOG(Trace) << "in ignore module";
    return;
  }
  const auto found =
      config_map_.find({std::to_string(view_model_type), action == kNoAction ? "" : std::to_string(action)});
  if (found == config_map_.end()) return;

  const TrackingConfig entry = found->second;
  if (limit_event_codes_.count(entry.event_code)) {
    PTRACKER_LOG(Trace) << "event_code:" << entry.event_code << " frequency limited";
  } else if (!CompareConfigVersion(entry.begin_version)) {
    PTRACKER_LOG(Trace) << "event_code:" << entry.event_code << " begin_version:" << entry.begin_version
                        << " less than current_version";
  } else {
    ReportLogEvent(entry.event_code, entry.page_hash, entry.element_hash);
  }
}

void PTrackerAnalytics::ReportLogEvent(const std::string& event_code, const std::string& page_hash,
                                       const std::string& element_hash) {
  PTRACKER_LOG(Trace) << "LogEvent, event_name = [" << event_code << "]";
  analytics::LogEventWithProperties(
      event_code, {{"page_hash", page_hash}, {"element_hash", element_hash}, {"is_visualization", "1"}});
  CheckFrequencyLimit(event_code);
}

void PTrackerAnalytics::CheckFrequencyLimit(const std::string& event_code) {
  const uint64_t now = util::time::GetTimestamp();
  const auto [entry, is_first] = frequency_map_.emplace(event_code, FrequencyRecord{1, now});
  if (is_first) return;

  // The difference is unsigned, so a clock that was set back also starts a new window.
  FrequencyRecord& record = entry->second;
  if (now - record.start_time > static_cast<uint64_t>(duration_)) record = {0, now};
  if (static_cast<uint64_t>(++record.count) <= static_cast<uint64_t>(limit_count_)) return;

  limit_event_codes_.insert(event_code);
  analytics::LogEventWithProperty("e#home_page#event_tracking_pass_limit#exposure", "pass_limit_event_code",
                                  event_code);
}

}  // namespace ptracker

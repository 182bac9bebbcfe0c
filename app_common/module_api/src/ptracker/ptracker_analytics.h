#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <string>

#include "base/async.h"
#include "base/variant.h"
#include "framework/module.h"
#include "ptracker/tracking_config.h"
#include "velmosdk/config_services.h"

namespace ptracker {

// Stands for the visit of a page in place of an action id.
constexpr int kNoAction = 0;

// The engine of view tracking. It keeps the server's configuration up to date and reports the calls that are listed in
// it. Main thread only.
class PTrackerAnalytics : public velmosdk::IRealtimeConfigureValueDelegate,
                          public velmosdk::IAbilityConfigDelegate,
                          public velmosdk::IDynamicResDelegate {
 public:
  static PTrackerAnalytics* SharedInstance();

  PTrackerAnalytics();
  ~PTrackerAnalytics() override;

  // Loads the last downloaded configuration and requests the current one. Does nothing if tracking is off.
  void InitConfig();

  void ExecuteTracking(int view_model_type, int action, framework::module::IModuleRuntime* runtime);

  // Returns whether this client's version is at least `begin_version`. Compares only the numbers that both have.
  static bool CompareConfigVersion(const std::string& begin_version);

  void OnRealtimeConfigureValueChanged() override {}
  void OnAbilityConfigChanged(const velmosdk::AbilityConfigChanges& changes) override;
  void OnDynamicResUpdateStart() override;
  void OnDynamicResUpdateProgress(float progress) override;
  void OnDynamicResUpdateComplete(int state, const char* directory) override;

 private:
  struct FrequencyRecord {
    int64_t count = 0;
    uint64_t start_time = 0;  // In seconds.
  };

  void LoadLocalResList();
  void LoadDynamicRes();
  void OnDynamicResUpdateComplete(const char* directory);

  // Returns false if tracking is off. Otherwise stores the directory and sets "need_parse_res" in `info`.
  bool CheckShouldParseRes(const std::string& download_dir, base::variant::Variant* info);

  // Reads the file in the background, then replaces the configuration and calls `on_loaded`. Does neither if the file
  // is invalid or a newer load has already replaced the configuration.
  void LoadResource(const std::string& path, std::function<void()> on_loaded = nullptr);

  void ReportLogEvent(const std::string& event_code, const std::string& page_hash, const std::string& element_hash);
  void CheckFrequencyLimit(const std::string& event_code);

  // An event that is reported more than `limit_count_` times within `duration_` seconds is silenced for good.
  std::set<std::string> limit_event_codes_;
  std::map<std::string, FrequencyRecord> frequency_map_;
  int64_t limit_count_ = 0;
  int64_t duration_ = 0;

  std::string resource_dir_;
  ConfigMap config_map_;
  uint64_t started_loads_ = 0;
  uint64_t applied_load_ = 0;  // The number of the load that `config_map_` comes from.

  // Declared last, so that pending loads are dropped before the other members are destroyed.
  base::AsyncTaskScope task_scope_;
};

}  // namespace ptracker

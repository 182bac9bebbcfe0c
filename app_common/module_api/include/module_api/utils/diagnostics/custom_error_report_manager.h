#pragma once

#include <map>
#include <memory>
#include <string>

#include "base/async.h"
#include "module_api/export.h"
#include "velmosdk/config_services.h"

namespace velmo_common::utils::customreport {

class LogFaultReporter;

// Reports problems of the running client:
//
// - It uploads the platform's custom errors.
// - It uploads the stacks that the framework or ReportCurrentThreadStackWithLimit() asks for, while the server enables
//   that.
// - It periodically reports the most frequent error in the log as an analytics event, while the server enables that.
// - In builds that are not for release, it gives the crash reporter an id and writes that to "crash_uuid.txt" in
//   the log folder.
//
// The two Report functions may be called from any thread. Everything else is main thread only.
class VELMO_EXPORT CustomErrorReportManager : public velmosdk::IAbilityConfigDelegate {
 public:
  // Never returns null. The instance is destroyed at shutdown.
  static CustomErrorReportManager* SharedInstance();

  CustomErrorReportManager();

  // Stops reporting. Hooks that are running on other threads finish safely.
  ~CustomErrorReportManager() override;

  // Starts reporting. Does nothing in the international edition or when called again.
  void Init();

  // Captures the calling thread's stack and uploads it later from the main thread. Does nothing before Init().
  void ReportCurrentThreadStackDirect(const std::string& name, const std::map<std::string, std::string>& params);

  // Like ReportCurrentThreadStackDirect(), but only while the server enables reports and its limit on their number has
  // not been reached.
  void ReportCurrentThreadStackWithLimit(const std::string& name, const std::map<std::string, std::string>& params);

  void OnAbilityConfigChanged(const velmosdk::AbilityConfigChanges& changes) override;

 private:
  struct StackReports;

  void DoInit();

  // Returns whether stack reports were switched on or off. The budget is only set when they were.
  bool ApplyConfig(const std::string& text);

  // Installs or removes the handlers that request stack reports, according to the switch.
  void CheckSetDelegate();

  void ParsePharosConfig();
  void InitPharosReport();

  void CheckSetFaultrixData();
  void SetFaultrixUserData();
  std::string GenerateCrashUUID();
  void WriteUuidToFile(const std::string& uuid);

  // The hooks share these two objects instead of pointing to the manager, because they may outlive it.
  const std::shared_ptr<StackReports> stack_reports_;
  const std::shared_ptr<LogFaultReporter> log_faults_;

  bool pharos_report_inited_ = false;
  base::AsyncTaskScope task_scope_;
};

}  // namespace velmo_common::utils::customreport

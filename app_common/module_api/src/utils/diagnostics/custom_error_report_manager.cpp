/*
 * Sends custom error reports through the application model and limits how many stack reports go
 * out. A server configuration switches stack reports on and sets their budget, which handlers
 * registered with the framework and the SDK may spend on any thread. The uploads themselves are
 * posted to the main looper. Errors in the log are counted separately, with their own switch and
 * time span. Init() has to finish before a stack report can be sent.
 */
#include "module_api/utils/diagnostics/custom_error_report_manager.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <ios>
#include <utility>

#include "base/json.h"
#include "base/log.h"
#include "base/threading.h"
#include "framework/interceptor.h"
#include "framework/models/application.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/text/number_text.h"
#include "module_api/utils/text/time_text.h"
#include "util/crypto.h"
#include "util/deviceinfo.h"
#include "util/file.h"
#include "util/time.h"
#include "utils/diagnostics/log_fault_reporter.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::customreport {
namespace {

namespace environment = velmosdk::utils::environment;
using velmosdk::utils::service::GetAbilityConfigService;
using velmosdk::utils::service::GetToolService;
using Params = std::map<std::string, std::string>;

constexpr char kGroup[] = "meeting-ability";
constexpr char kCustomErrorItem[] = "faultrix_custom_error_report";
constexpr int32_t kTextKind = 3;  // A value of velmosdk::ConfigValue::kind.
constexpr int64_t kMsPerSecond = 1000;
constexpr int64_t kMsPerMinute = 60 * kMsPerSecond;
constexpr int64_t kDefaultTimeSpanMs = 5 * kMsPerMinute;

VariantMap WithBuildIds(const char* key, const std::string& value) {
  return {{key, value}, {"zorv_build_id", environment::ZorvBuildId()}, {"zorv_job_id", environment::ZorvJobId()}};
}

// Runs on the main looper. Without an application model, the report is dropped and not retried.
void UploadCustomError(const std::string& name, const std::string& extra, const std::string& stack,
                       const std::string& session_id) {
  if (!HasModel(models::kApplication)) {
    VELMO_LOG(Trace) << "failed to get application model";
    return;
  }
  CallModel(models::application::kUploadCustomError, VariantMap{{"error_name", name},
                                                                {"extra_msg", extra},
                                                                {"extra_data", WithBuildIds("stack", stack)},
                                                                {"perf_session_id", session_id}});
}

// Safe to call from any thread.
void PostCustomError(std::string name, std::string session_id, std::string extra, std::string stack) {
  // The task holds its own copies of the strings, because it may run after this function has
  // returned.
  base::threading::LooperThread::MainLooper()->PostTask([=] { UploadCustomError(name, extra, stack, session_id); },
                                                        BASE_HERE);
}

void PostCurrentStack(const std::string& name, const Params& params) {
  std::string extra;
  // The parameters {a: 1, b: 2} become "a=1;b=2;".
  for (const auto& [key, value] : params) extra += key + "=" + value + ";";
  // The stack is taken here, before posting. Inside the posted task, it would be the stack of the
  // main looper instead of the caller's.
  PostCustomError(name, /*session_id=*/"", extra, velmosdk::utils::performance::DumpCurrentThreadStack());
}

// Returns why `text` is not a usable configuration, or null if it is one.
const char* ParseConfig(const std::string& text, base::json::JsonValue& config) {
  if (text.empty()) return "custom_error_report config is empty";
  VELMO_LOG(Trace) << "config: " << text;
  if (config.ParseFromJson(text.data(), text.size()) != 0) return "custom_error_report config json error";
  if (!config["enable_report"].IsBoolean()) return "custom_error_report enable is not bool value";
  return nullptr;
}

}  // namespace

// The main thread writes the switches and the budget. Any thread may spend the budget.
struct CustomErrorReportManager::StackReports {
  // Sends a report only if it can take one unit from the budget. When the exchange fails, `left`
  // is reloaded, so the loop tries again or ends at zero. With a budget of 1 and two threads, one
  // changes 1 to 0; the other then reads 0 and sends nothing. After a successful exchange, `left`
  // still holds the old value, which is why a positive value means that a unit was taken.
  void ReportWithLimit(const std::string& name, const Params& params) {
    if (!initialized || !enabled) return;
    int64_t left = budget;
    while (left > 0 && !budget.compare_exchange_weak(left, left - 1)) continue;
    if (left > 0) PostCurrentStack(name, params);
  }

  std::atomic<bool> initialized{false};
  std::atomic<bool> enabled{false};
  std::atomic<int64_t> budget{0};
};

CustomErrorReportManager* CustomErrorReportManager::SharedInstance() {
  return ScopeSingleton<CustomErrorReportManager>::Get();
}

CustomErrorReportManager::CustomErrorReportManager()
    : stack_reports_(std::make_shared<StackReports>()), log_faults_(std::make_shared<LogFaultReporter>()) {}

CustomErrorReportManager::~CustomErrorReportManager() {
  // A log hook cannot be removed, so it is only disabled.
  log_faults_->SetEnabled(false);
  // Without a completed Init(), the steps below have nothing to undo.
  if (!stack_reports_->initialized) return;

  // The switch must be cleared first: CheckSetDelegate() then passes on an empty handler, which
  // replaces the registered one.
  stack_reports_->enabled = false;
  CheckSetDelegate();
  // The service was given the raw `this` pointer, so it must be removed before the object is gone.
  if (auto* service = GetAbilityConfigService()) service->RemoveDelegate(this);
  if (auto* service = GetToolService()) service->SetCustomErrorCallback(nullptr);
}

void CustomErrorReportManager::Init() {
  if (stack_reports_->initialized || velmosdk::utils::version_util::IsPiloraVersion()) return;
  // Applies until a configuration provides a time span other than zero.
  log_faults_->SetTimeSpan(kDefaultTimeSpanMs);
  DoInit();
  if (auto* service = GetToolService()) service->SetCustomErrorCallback(PostCustomError);
  // Set last, so that no stack report goes out while the setup is still running.
  stack_reports_->initialized = true;
}

void CustomErrorReportManager::DoInit() {
  VELMO_LOG(Trace) << "init";
  // Registered before the current value is read, so that a change in between is not missed.
  if (auto* service = GetAbilityConfigService()) service->AddDelegate(this, {{kGroup, "", false}});
  if (ApplyConfig(web::GetUIControlConfigString(kGroup, kCustomErrorItem, ""))) CheckSetDelegate();
  CheckSetFaultrixData();
}

void CustomErrorReportManager::OnAbilityConfigChanged(const velmosdk::AbilityConfigChanges& changes) {
  const auto group = changes.find(kGroup);
  if (group == changes.end()) return;
  // These settings belong to the same group but not to the item below, so they are read even if
  // that item is absent.
  ParsePharosConfig();

  const auto item = group->second.find(kCustomErrorItem);
  // A missing item or one that isn't text turns stack reports off. The handler stays registered,
  // but it checks the switch and sends nothing.
  if (item == group->second.end() || !item->second || item->second->kind != kTextKind) {
    stack_reports_->enabled = false;
    stack_reports_->budget = 0;
  } else if (ApplyConfig(item->second->text)) {
    CheckSetDelegate();
  }
}

// ---- Stack reports ----

void CustomErrorReportManager::ReportCurrentThreadStackDirect(const std::string& name, const Params& params) {
  // Ignores the switch and the budget; only Init() must have finished.
  if (stack_reports_->initialized) PostCurrentStack(name, params);
}

void CustomErrorReportManager::ReportCurrentThreadStackWithLimit(const std::string& name, const Params& params) {
  stack_reports_->ReportWithLimit(name, params);
}

// Returns true if the switch has changed, in which case the caller must update the handlers
// through CheckSetDelegate().
bool CustomErrorReportManager::ApplyConfig(const std::string& text) {
  base::json::JsonValue config;
  if (const char* problem = ParseConfig(text, config)) {
    // Reads and clears the switch in one step. The problem is logged only if reports were on, so a
    // repeatedly unusable configuration is not logged each time.
    const bool was_enabled = stack_reports_->enabled.exchange(false);
    if (was_enabled) VELMO_LOG(Trace) << problem;
    return was_enabled;
  }

  const bool enable = config["enable_report"].AsBoolean();
  // An unchanged switch also leaves the budget alone. Receiving the same configuration again
  // therefore does not refill a budget that is partly spent.
  if (enable == stack_reports_->enabled) {
    VELMO_LOG(Trace) << "custom_error_report config is applied: " << enable;
    return false;
  }
  const int64_t budget = config["max_count"].AsInteger();
  // Stored before the switch, so that a thread that sees reports enabled also sees the new budget.
  stack_reports_->budget = budget;
  stack_reports_->enabled = enable;
  VELMO_LOG(Trace) << "enable: " << enable << ",max_count: " << budget;
  return true;
}

void CustomErrorReportManager::CheckSetDelegate() {
  std::function<void(std::string, Params)> handler;
  if (stack_reports_->enabled) {
    // Captures the shared state instead of `this`, so a call that is still running on another
    // thread stays valid while the manager is destroyed.
    handler = [reports = stack_reports_](const std::string& name, const Params& params) {
      reports->ReportWithLimit(name, params);
    };
  }
  // An empty handler clears the registration. A failure is logged only when a real handler was to
  // be installed.
  if (!framework::SetCustomEventDelegate("MultiThread", handler) && handler)
    VELMO_LOG(Warning) << "framework set delegate error";
  velmosdk::utils::performance::SetCustomEventErrorReportDelegate(handler);
}

// ---- Errors in the log ----

void CustomErrorReportManager::ParsePharosConfig() {
  const bool enable = GetUIControlConfigBool(kGroup, "enable_pharos_report", false);
  const int minutes = GetUIControlConfigInt(kGroup, "pharos_report_time_span", 0);
  // Zero keeps the current time span. A value of 10 gives 600,000 ms. The span is set before the
  // switch, so the first counted error already uses it.
  if (minutes != 0) log_faults_->SetTimeSpan(minutes * kMsPerMinute);
  log_faults_->SetEnabled(enable);
  // The hook is added once. Later changes only flip the switch in the reporter.
  if (enable && !pharos_report_inited_) InitPharosReport();
  VELMO_LOG(Trace) << "enable_pharos_report: " << enable << ", time_span: " << minutes;
}

void CustomErrorReportManager::InitPharosReport() {
  // The hook stays for the rest of the process, so it shares ownership of the reporter and does
  // not refer to the manager.
  base::log::AddLogPreInterceptorFunction([log_faults = log_faults_](const base::log::LogInfo& line) {
    if (line.level == static_cast<int>(LogLevel::kError)) log_faults->ParseLogFault(line);
    return false;
  });
  pharos_report_inited_ = true;
}

// ---- Data for the crash reporter ----

void CustomErrorReportManager::CheckSetFaultrixData() {
  // A branch whose name contains "release" anywhere gets no user data.
  if (environment::Branch().find("release") == std::string::npos) SetFaultrixUserData();
}

void CustomErrorReportManager::SetFaultrixUserData() {
  // Checked before the id is generated, because generating it also writes the file.
  if (!HasModel(models::kApplication)) {
    VELMO_LOG(Trace) << "set faultrix user data, failed to get application model";
    return;
  }
  CallModel(models::application::kSetCrashUserData,
            VariantMap{{"user_data", WithBuildIds("custom_uuid", GenerateCrashUUID())}});
}

// Hashes the device id and the current time. Seconds and milliseconds come from a single clock
// reading, so they belong together: 1700000000123 ms is split into 1700000000 s and 123 ms. Two
// calls on a device within the same millisecond give the same id.
std::string CustomErrorReportManager::GenerateCrashUUID() {
  const uint64_t now_ms = util::time::GetTimestampMsec();
  const auto time = util::time::MakeTime(now_ms / kMsPerSecond);
  const std::string stamp = std::to_string(time.tm_year) + MonthString(time) + DayString(time) + HourString(time) +
                            MinString(time) + SecString(time) +
                            NumberToString(static_cast<int>(now_ms % kMsPerSecond), /*width=*/3);
  const std::string uuid = util::crypto::Md5(util::deviceinfo::GetUniqueDeviceId() + "_" + stamp);
  WriteUuidToFile(uuid);
  return uuid;
}

void CustomErrorReportManager::WriteUuidToFile(const std::string& uuid) {
  const std::string folder = base::log::GetLogDir();
  // Without a log folder, the id is still used for the user data but is not written to disk.
  if (folder.empty()) return;
  const std::string path = util::file::MakeFilePath(folder, "crash_uuid.txt");
  VELMO_LOG(Trace) << path;
  // Truncating replaces the previous id, so the file holds one id at a time.
  base::async::WriteSmallFile(task_scope_, path, uuid, std::ios::out | std::ios::trunc);
}

}  // namespace velmo_common::utils::customreport

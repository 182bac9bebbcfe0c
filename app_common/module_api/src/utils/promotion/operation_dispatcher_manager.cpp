#include "utils/promotion/operation_dispatcher_manager.h"

#include <utility>
#include <vector>

#include "base/analytics.h"
#include "framework/models/application.h"
#include "framework/models/authorization.h"
#include "framework/models/promotion.h"
#include "framework/value.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/web/url_parameters.h"
#include "util/stringhelp.h"
#include "utils/foundation/one_of.h"
#include "utils/web/log_values.h"
#include "velmosdk/types.h"

namespace velmo_common::utils::operation_dispatcher {
namespace {

namespace promotion = models::promotion;

constexpr char kTag[] = "[OPERATION_DISPATCHER],";
constexpr int kInMeetingPushTypes[] = {1, 6};

template <class Enum>
std::string ToText(Enum value) {
  return std::to_string(static_cast<int>(value));
}

// Bypasses analytics::LogEventWithProperties(), because these events carry no CPU architecture.
void Report(const char* event, OperationAlertType type, std::map<std::string, std::string> properties = {}) {
  properties["alert_id"] = ToText(type);
  base::analytics::LogEventWithProperties(event, properties);
}

}  // namespace

OperationDispatcherManager* GetOperationDispatcherManager() {
  auto* manager = ScopeSingleton<OperationDispatcherManager>::Get();
  manager->Listen();
  return manager;
}

void OperationDispatcherManager::Listen() {
  using Self = OperationDispatcherManager;
  events_.Subscribe({
      {promotion::kShowAlert, Handler(this, &Self::OnEventShowOperationAlert)},
      {promotion::kIgnoreAlerts, Handler(this, &Self::OnEventNotifyIgnorAlert)},
      {promotion::kCleanBeforeMeeting, Handler(this, &Self::OnEventCheckAndCleanBeforeMeetingOperationAlerts)},
      {promotion::kRoomLeft, Handler(this, &Self::OnEventNotifyLeaveRoomState)},
      {promotion::kReset, Handler(this, &Self::OnEventNotifyResetParams)},
      {models::authorization::kAuthStateChanged, Handler(this, &Self::OnEventAuthorizeStateUpdate)},
  });
}

void OperationDispatcherManager::InitOperationDispatcher() { VELMO_LOG(Trace) << kTag << "InitOperationDispatcher"; }

// ---- How the client was started ----

void OperationDispatcherManager::SaveParseSchemeParams(const Variant* params) {
  if (!params) return;
  is_pull_up_start_ = true;
  if (util::stringhelp::StartsWith(params->GetString("scheme_url"), pages::kInMeeting)) {
    in_meeting_path_type_ = InMeetingPath::kLink;
  }
}

void OperationDispatcherManager::SavePushType(int push_type) {
  is_pull_up_start_ = true;
  if (IsOneOf(push_type, kInMeetingPushTypes)) in_meeting_path_type_ = InMeetingPath::kPush;
}

// The model is called only for the log. Of its result, only the flag is logged, because the rest may contain the query
// of the link that started the client.
bool OperationDispatcherManager::IsInmeetingPath() const {
  const Variant mission = ReadModelAnswer<Variant>(models::application::kGetParseSchemeMission);
  VELMO_LOG(Trace) << kTag << "kCallFuncGetParseSchemeMission result:" << mission.GetBoolean("is_in_scheme");
  return in_meeting_path_type_ != InMeetingPath::kNone;
}

// ---- Admitting alerts ----

void OperationDispatcherManager::CheckAndAddOperationAlert(OperationAlertType type, const std::string& scheme_path,
                                                           Alert alert) {
  Report("operation_dispatcher_check_alert", type);
  if (const auto refusal = FindRefusal(type)) {
    ReportIgnoreAlertByType(*refusal, type);
    if (alert.on_ignored) alert.on_ignored();
    return;
  }
  VELMO_LOG(Trace) << kTag << "operation_type:" << ToText(type) << "can insert operation dispatcher";
  CheckOperationAlert(type, scheme_path);
  AddOperationAlert(type, scheme_path, std::move(alert));
}

auto OperationDispatcherManager::FindStartUpRefusal() const -> std::optional<IgnoreType> {
  if (IsMeetingComplete()) return std::nullopt;
  if (IsInmeetingPath()) {
    VELMO_LOG(Trace) << kTag << "is inmeeting path,ignore operation alert";
    return IgnoreType::kStartedIntoMeeting;
  }
  if (!IsStartUpByScheme()) {
    VELMO_LOG(Trace) << kTag << "is startup by noraml, continue operation alert";
    return std::nullopt;
  }
  if (IsAdvertisingPriorityExperience()) {
    VELMO_LOG(Trace) << kTag << "is kAdPriorityTypeExperience ,ignore operation alert";
    return IgnoreType::kExperienceFirst;
  }
  VELMO_LOG(Trace) << kTag << "is kAdPriorityTypeIncome, continue operation alert";
  return std::nullopt;
}

auto OperationDispatcherManager::FindRefusal(OperationAlertType type) const -> std::optional<IgnoreType> {
  if (const auto refusal = FindStartUpRefusal()) return refusal;
  if (ignore_alerts_.count(type) == 0) return std::nullopt;
  VELMO_LOG(Trace) << kTag << "check alert:" << ToText(type) << "is igore alert";
  LogIgoreAlerts("check ignore");
  return IgnoreType::kOnIgnoreList;
}

void OperationDispatcherManager::CheckOperationAlert(OperationAlertType type, const std::string& scheme_path) {
  CallModel(promotion::kAnnounceAlert,
            VariantMap{{"operation_type", static_cast<int>(type)}, {"scheme_path", scheme_path}});
}

void OperationDispatcherManager::AddOperationAlert(OperationAlertType type, const std::string& scheme_path,
                                                   Alert alert) {
  alert_scheme_paths_[type] = scheme_path;
  const Alert replaced = std::exchange(alert_ops_[type], std::move(alert));
}

void OperationDispatcherManager::ReportIgnoreAlertByType(IgnoreType ignore_type, OperationAlertType type) const {
  VELMO_LOG(Trace) << kTag << "alert_id:" << ToText(type) << ",ignore_type:" << ToText(ignore_type)
                   << ",in_meeting_path_type:" << ToText(in_meeting_path_type_)
                   << ",is_pull_up_start:" << is_pull_up_start_;
  Report("operation_dispatcher_ignore_alert", type,
         {{"ignore_type", ToText(ignore_type)},
          {"in_meeting_path_type", ToText(in_meeting_path_type_)},
          {"is_pull_up_start", is_pull_up_start_ ? "1" : "0"}});
}

void OperationDispatcherManager::LogIgoreAlerts(const std::string& tag) const {
  std::string types;
  for (const OperationAlertType type : ignore_alerts_) types += ToText(type) + ",";
  VELMO_LOG(Trace) << kTag << tag << "igore alerts:" << types;
}

// ---- Events ----

void OperationDispatcherManager::OnEventShowOperationAlert(const Variant* params) {
  if (!params) {
    VELMO_LOG(Error) << kTag << " params is nullptr";
    return;
  }
  const auto type = static_cast<OperationAlertType>(params->GetInt32("operation_type"));
  const auto entry = alert_ops_.extract(type);
  if (!entry) {
    VELMO_LOG(Error) << kTag << " alert_type:" << ToText(type) << ",not exists";
    return;
  }
  VELMO_LOG(Trace) << kTag << "set alert_type:" << ToText(type) << ",to dispatcher";
  if (entry.mapped().show) entry.mapped().show();
  VELMO_LOG(Trace) << kTag << "clear alert_ops_,alert_type:" << ToText(type);
  Report("operation_dispatcher_show_alert", type);
}

void OperationDispatcherManager::OnEventNotifyIgnorAlert(const Variant* types) {
  if (!types) {
    VELMO_LOG(Error) << "params is nullptr";
    return;
  }
  LogIgoreAlerts("last list");
  if (!types->IsArray()) {
    VELMO_LOG(Error) << "params not array, params:" << web::WithoutSecrets(*types).ToString();
    return;
  }
  for (const Variant& type : types->AsArray()) ignore_alerts_.insert(static_cast<OperationAlertType>(type.AsInt32()));
  LogIgoreAlerts("newest list");
  ClearExistAlerts();
}

// Drops the waiting alerts whose type is on the ignore list.
void OperationDispatcherManager::ClearExistAlerts() {
  std::vector<Alert> dropped;
  for (const OperationAlertType type : ignore_alerts_) {
    auto entry = alert_ops_.extract(type);
    if (!entry) continue;
    VELMO_LOG(Trace) << kTag << "delete exist alert,id:" << ToText(type);
    dropped.push_back(std::move(entry.mapped()));
    ReportIgnoreAlertByType(IgnoreType::kDroppedWhileWaiting, type);
  }
  for (const Alert& alert : dropped) {
    if (alert.on_ignored) alert.on_ignored();
  }
}

// Only logs the pages of the named alerts. They keep waiting.
void OperationDispatcherManager::OnEventCheckAndCleanBeforeMeetingOperationAlerts(const Variant* types) {
  if (!types) {
    VELMO_LOG(Error) << kTag << " params is nullptr";
    return;
  }
  for (const Variant& type : types->AsArray()) {
    const auto path = alert_scheme_paths_.find(static_cast<OperationAlertType>(type.AsInt32()));
    if (path == alert_scheme_paths_.end()) continue;
    VELMO_LOG(Trace) << kTag << "alert_type:" << ToText(path->first)
                     << ",scheme_path:" << web::WithoutQuery(path->second);
  }
}

void OperationDispatcherManager::OnEventNotifyLeaveRoomState(const Variant* unused) {
  VELMO_LOG(Trace) << kTag << "leave room complete";
  meeting_is_complete_ = true;
}

void OperationDispatcherManager::OnEventNotifyResetParams(const Variant* unused) { Reset(); }

void OperationDispatcherManager::OnEventAuthorizeStateUpdate(const Variant* params) {
  if (!params) return;
  const int state = params->GetInt32("auth_state");
  const int type = params->GetInt32("auth_type");
  VELMO_LOG(Trace) << kTag << "authorize state update " << state << " " << type;
  if (state != velmosdk::kAuthStateAuthorized || type != velmosdk::kAuthTypeUser) return;
  Reset();
}

// Drops the waiting alerts and the ignore list, but remembers how the client was started and whether a meeting has
// ended.
void OperationDispatcherManager::Reset() {
  ignore_alerts_.clear();
  alert_scheme_paths_.clear();
  const auto dropped = std::exchange(alert_ops_, {});
}

}  // namespace velmo_common::utils::operation_dispatcher

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/promotion/operation_dispatcher.h"

// The state behind operation_dispatcher.h.
namespace velmo_common::utils::operation_dispatcher {

// Any callback may call the dispatcher again, even from its destructor. Callbacks are therefore taken out of the table
// before they are run or destroyed.
class OperationDispatcherManager {
 public:
  // Either callback may be empty, and at most one of them runs.
  struct Alert {
    std::function<void()> show;
    // Runs if the alert is refused, or dropped because its type is ignored. Does not run if the alert is replaced or
    // the dispatcher is reset.
    std::function<void()> on_ignored;
  };

  virtual ~OperationDispatcherManager() = default;

  // Subscribes to the models that exist now.
  void Listen();

  void InitOperationDispatcher();
  void SaveParseSchemeParams(const Variant* params);
  void SavePushType(int push_type);
  bool IsStartUpByScheme() const { return is_pull_up_start_; }
  bool IsMeetingComplete() const { return meeting_is_complete_; }
  bool IsInmeetingPath() const;
  void CheckAndAddOperationAlert(OperationAlertType type, const std::string& scheme_path, Alert alert);

 private:
  // The values of these two types are reported to analytics.
  enum class InMeetingPath { kNone = 0, kLink = 1, kPush = 2 };
  enum class IgnoreType { kOnIgnoreList = 1, kStartedIntoMeeting = 2, kDroppedWhileWaiting = 3, kExperienceFirst = 4 };

  // Both return nothing if there is no reason to refuse an alert.
  std::optional<IgnoreType> FindStartUpRefusal() const;
  std::optional<IgnoreType> FindRefusal(OperationAlertType type) const;

  void CheckOperationAlert(OperationAlertType type, const std::string& scheme_path);
  void AddOperationAlert(OperationAlertType type, const std::string& scheme_path, Alert alert);
  void ClearExistAlerts();
  void Reset();
  void ReportIgnoreAlertByType(IgnoreType ignore_type, OperationAlertType type) const;
  void LogIgoreAlerts(const std::string& tag) const;

  void OnEventShowOperationAlert(const Variant* params);
  void OnEventNotifyIgnorAlert(const Variant* types);
  void OnEventCheckAndCleanBeforeMeetingOperationAlerts(const Variant* types);
  void OnEventNotifyLeaveRoomState(const Variant* unused);
  void OnEventNotifyResetParams(const Variant* unused);
  void OnEventAuthorizeStateUpdate(const Variant* params);

  bool is_pull_up_start_ = false;
  bool meeting_is_complete_ = false;
  InMeetingPath in_meeting_path_type_ = InMeetingPath::kNone;
  std::map<OperationAlertType, Alert> alert_ops_;
  std::set<OperationAlertType> ignore_alerts_;
  std::map<OperationAlertType, std::string> alert_scheme_paths_;
  ModelEvents events_{this};
};

// Creates the dispatcher on first use, and makes sure that it listens. It is destroyed at shutdown.
OperationDispatcherManager* GetOperationDispatcherManager();

}  // namespace velmo_common::utils::operation_dispatcher

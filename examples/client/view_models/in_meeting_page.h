#pragma once

#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/utils/alerts/join_limit_manager.h"
#include "module_api/utils/foundation/model_events.h"

// The page "velmo://page/inmeeting". It waits for the result of the join, and explains a failure with one of the
// library's alerts. During the meeting it hosts the audio alert. It closes when the join fails or the user has left.
class InMeetingPage : public framework::StatefulViewModel, public velmo::IShowJoinLimitAlertManangerDelegate {
 public:
  enum Action { kLeave = 1 };
  enum Property { kStatus = 1 };

  InMeetingPage();
  ~InMeetingPage() override;

  void OnViewAttached(const framework::Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const framework::Variant* arguments) override;

 private:
  void OnJoinCompleted(const framework::Variant* payload);
  void OnLeaveCompleted(const framework::Variant* payload);
  void ShowRefusal(const std::string& json);
  void SetStatus(const std::string& status);
  void Close();

  // IShowJoinLimitAlertManangerDelegate:
  void CancelDissolveCurrentMeetingAndQuit() override { Close(); }
  std::shared_ptr<const framework::Context> ViewModelContext() override { return context(); }

  framework::Variant meeting_;
  velmo::ShowJoinLimitAlertManager alerts_;
  velmo_common::utils::ModelEvents events_{this};
};

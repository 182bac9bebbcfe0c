#pragma once

#include <memory>

#include "module_api/utils/alerts/join_limit_manager.h"
#include "module_api/utils/foundation/timer.h"
#include "road.h"

// The page behind "velmo://page/inmeeting". Its module carries the join on; when that fails, the library's manager
// tells the user why, and the page closes.
class InMeetingPage : public framework::StatefulViewModel, public velmo::IShowJoinLimitAlertManangerDelegate {
 public:
  enum Property { kSubject = 1, kState = 2 };

  explicit InMeetingPage(Road::End end);  // how the join will come out
  ~InMeetingPage() override;

  void OnViewAttached(const framework::Variant* view_params) override;

 private:
  void OnJoinEnded();
  void ShowRefused();
  void Close();

  void CancelDissolveCurrentMeetingAndQuit() override { Close(); }
  std::shared_ptr<const framework::Context> ViewModelContext() override { return context(); }

  const Road::End end_;
  std::unique_ptr<velmo_common::utils::timer::VelTimer> join_;  // the service takes a moment
  framework::Variant meeting_;
  velmo::ShowJoinLimitAlertManager alerts_;
};

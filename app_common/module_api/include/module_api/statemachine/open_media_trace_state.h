#pragma once

#include <memory>
#include <string>

#include "base/statemachine.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/meeting_service.h"

// Base classes for the state machine states that time the opening of the camera and the microphone. See
// open_media_trace.h.
//
// Each state but FailureTraceState waits for one notification, without a timeout. It listens only while it is the
// current state. Create states with std::make_shared. Main thread only.
namespace velmo_common::utils {

class VELMO_EXPORT OpenMediaTraceState : public base::statemachine::StateMachine::State {
 public:
  enum Outcome : unsigned { kDone = 0, kFailed = 1 };

  OpenMediaTraceState(unsigned id, const std::string& name) : State(id, name) {}
  void OnCleanUp(bool cancelled) override;
  void StartWork(std::shared_ptr<void>&& data) override {}

 protected:
  // Leaves the state. The machine may destroy it before this returns.
  void Finish(bool done, std::shared_ptr<void> data = nullptr);
};

// Waits for a model event with the result of the permission check. Finishes with a Variant {from: string}, which names
// the origin of the request.
class VELMO_EXPORT AccessTraceState : public OpenMediaTraceState {
 public:
  using OpenMediaTraceState::OpenMediaTraceState;
  AccessTraceState& operator=(const AccessTraceState&) = delete;
  void OnCleanUp(bool cancelled) override;

 protected:
  // `granted_key` is the payload's key for the result.
  void FinishWithAccessResult(const Variant* payload, const char* granted_key, const char* log_prefix);

  ModelEvents events_{this};
};

// Waits for a callback of the meeting service's video or audio control.
template <class Delegate>
class ControlTraceState : public OpenMediaTraceState, public Delegate {
 public:
  using OpenMediaTraceState::OpenMediaTraceState;
  void OnInit() override;
  void OnCleanUp(bool cancelled) override;

 protected:
  // Handles the media engine's report, for which `ret_msg` may be null.
  void FinishWithEngineResult(const char* log_prefix, bool enable, int ret_code, const char* ret_msg);
};

// Waits for the server's response to the request to send audio or video, and also logs its own creation and
// destruction.
template <class Delegate>
class ResponseTraceState : public ControlTraceState<Delegate> {
 public:
  ResponseTraceState(unsigned id, const std::string& name);
  ~ResponseTraceState() override;
  void OnInit() override;
};

extern template class VELMO_TEMPLATE_DECLARATION ControlTraceState<velmosdk::IMeetingVideoCtrlDelegate>;
extern template class VELMO_TEMPLATE_DECLARATION ControlTraceState<velmosdk::IMeetingAudioCtrlDelegate>;
extern template class VELMO_TEMPLATE_DECLARATION ResponseTraceState<velmosdk::IMeetingVideoCtrlDelegate>;
extern template class VELMO_TEMPLATE_DECLARATION ResponseTraceState<velmosdk::IMeetingAudioCtrlDelegate>;

// Ends a run in which a step has failed. Finishes at once.
class VELMO_EXPORT FailureTraceState : public OpenMediaTraceState {
 public:
  using OpenMediaTraceState::OpenMediaTraceState;
  void StartWork(std::shared_ptr<void>&& data) override;
};

}  // namespace velmo_common::utils

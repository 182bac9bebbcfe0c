/*
 * Times the steps of opening the camera or microphone stream and reports the durations to
 * analytics. Each kind has a state machine that runs from the access check through request,
 * response and engine handling to an end state, with a failure state for steps that fail. The
 * machine calls back on each change of state: entering takes a timestamp, leaving stores the
 * duration, and leaving the end state sends the report. Starting a trace that is still running
 * aborts the old run first.
 */
#include "module_api/utils/media/open_media_trace.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/statemachine.h"
#include "module_api/statemachine/statemachine_audio_fail_case_state.h"
#include "module_api/statemachine/statemachine_audio_strova_handle_state.h"
#include "module_api/statemachine/statemachine_audio_xmpp_received_state.h"
#include "module_api/statemachine/statemachine_audio_xmpp_sended_state.h"
#include "module_api/statemachine/statemachine_check_camera_access.h"
#include "module_api/statemachine/statemachine_check_mic_access_user.h"
#include "module_api/statemachine/statemachine_video_fail_case_state.h"
#include "module_api/statemachine/statemachine_video_strova_handle_state.h"
#include "module_api/statemachine/statemachine_video_xmpp_received_state.h"
#include "module_api/statemachine/statemachine_video_xmpp_sended_state.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "util/time.h"

namespace velmo_common::utils {
namespace {

using base::statemachine::StateMachine;
using StatePtr = std::shared_ptr<StateMachine::State>;

// Both machines use the same ids, because the shared callbacks recognize two states by them:
// kAccess begins a new trace id and supplies the origin, and kEnd triggers the report.
enum StateId : unsigned { kAccess = 100, kRequest = 101, kResponse = 102, kEngine = 103, kEnd = 104, kFailure = 110 };

// `total_key` receives the time of the whole run in milliseconds, and `origin_key` the "from"
// value that comes with the exit from the access state.
struct TraceNames {
  const char* machine;
  const char* log_prefix;
  const char* event;
  const char* total_key;
  const char* origin_key;
};

// The part that the camera and microphone traces share. A state's name is also the report's key for its duration.
class OpenMediaTrace : public StateMachine::Delegate {
 public:
  bool Start() {
    if (!state_machine_) {
      VELMO_LOG(Error) << names_.log_prefix << " should init state machine first";
      return false;
    }
    if (state_machine_->IsRunning()) {
      VELMO_LOG(Trace) << names_.log_prefix << " state machine is running, abort it";
      state_machine_->Abort(nullptr);
    }
    // The failure state's name goes along as start data. AddStates() sets it, so it must have run
    // before.
    state_machine_->Start(std::make_shared<Variant>(VariantMap{{"end_state_transition_event", failure_name_}}));
    start_timestamp_ = util::time::GetTickTimestampMsec();
    return true;
  }

  void WillEnterState(StateMachine*, StatePtr state, std::shared_ptr<void> data) override {
    state_enter_timestamp_ = util::time::GetTickTimestampMsec();
    // Entering the access state marks a new run, so the id is raised before the log line that
    // prints it.
    if (state->id() == kAccess) ++trace_id_;
    VELMO_LOG(Trace) << LogPrefix() << "will enter state: " << state->id() << " , name: " << state->name();
  }

  // `duration` covers this state alone, while the total counts from Start(). If the run starts at
  // 1000 and the end state is entered at 1450 and left at 1460, the end state gets 10 and the
  // total is 460.
  void WillExitState(StateMachine*, unsigned, StatePtr state, std::shared_ptr<void> data) override {
    const uint64_t now = util::time::GetTickTimestampMsec();
    const uint64_t duration = now - state_enter_timestamp_;
    VELMO_LOG(Trace) << LogPrefix() << "will exit state: " << state->id() << " , name: " << state->name()
                     << " , duration: " << duration;
    // Must come before Report(), or the end state's own duration would be missing. The same state
    // in a later run overwrites the value.
    report_properties_[state->name()] = std::to_string(duration);
    if (state->id() == kEnd) Report(now - start_timestamp_);
    if (state->id() == kAccess && data) {
      // The cast is unchecked, so data that comes with the exit from the access state must be a
      // Variant.
      report_properties_[names_.origin_key] = static_cast<const Variant*>(data.get())->GetString("from");
    }
  }

  // An aborted run sends no report from here. The durations it has stored remain until a later run
  // overwrites them.
  void WillAbort(StateMachine*, StatePtr, std::shared_ptr<void>) override {}

 protected:
  // `trace_id` numbers the runs in the log, and must live as long as the process.
  OpenMediaTrace(const TraceNames& names, unsigned& trace_id) : trace_id_(trace_id), names_(names) {
    VELMO_LOG(Trace) << names_.log_prefix << "create sync data state machine";
    // The machine has no states yet. The derived constructor adds them through AddStates().
    state_machine_ = base::statemachine::CreateStateMachine(names_.machine, this, /*flag=*/false);
  }

  // Chains `steps` and an end state. Each step leads to `failure` if it fails.
  void AddStates(std::vector<StatePtr> steps, const StatePtr& failure, const char* end_name) {
    // If the machine could not be created there is nothing to set up, and Start() will return
    // false.
    if (!state_machine_) return;
    failure_name_ = failure->name();
    // The end state does no work of its own; it is there so that leaving it can send the report.
    steps.push_back(std::make_shared<StateMachine::State>(
        kEnd, end_name, [](std::shared_ptr<void>&&) { return base::statemachine::MakeStateResult(); }));
    state_machine_->SetInitialState(steps.front());
    // Stops before the last state, which has no successor. With four steps and the end state, `i`
    // runs from 0 to 3 and adds four kDone and four kFailed transitions. The end and failure
    // states get no outgoing transition here.
    for (size_t i = 0; i + 1 < steps.size(); ++i) {
      state_machine_->AddTransition(steps[i], OpenMediaTraceState::kDone, steps[i + 1]);
      state_machine_->AddTransition(steps[i], OpenMediaTraceState::kFailed, failure);
    }
  }

  unsigned& trace_id_;
  uint64_t start_timestamp_ = 0;

 private:
  // The inner parentheses are needed: they make a std::string first, as two plain character
  // pointers cannot be added. The result looks like "[video_trace] id: 3 , ".
  std::string LogPrefix() const { return names_.log_prefix + (" id: " + std::to_string(trace_id_)) + " , "; }

  void Report(uint64_t total) {
    VELMO_LOG(Trace) << LogPrefix() << "total duration: " << total;
    report_properties_[names_.total_key] = std::to_string(total);
    analytics::LogEventWithProperties(names_.event, std::move(report_properties_));
  }

  const TraceNames names_;
  std::string failure_name_;
  std::unique_ptr<StateMachine> state_machine_;
  uint64_t state_enter_timestamp_ = 0;
  // Not cleared between runs, not even by the std::move() in Report(), so a report also lists the failure state if an
  // earlier run has failed.
  std::map<std::string, std::string> report_properties_;
};

constexpr TraceNames kVideoNames{"video_trance_info_sm", "[video_trace]", "e#open_video_stream_info",
                                 "total_duration_time_video", "open_video_from"};
constexpr TraceNames kAudioNames{"audio_trance_info_sm", "[audio_trace]", "e#open_audio_stream_info",
                                 "total_duration_time", "open_audio_from"};

// Kept outside the trace objects, so that the numbering goes on if an instance is created anew.
// The first run has id 1, because the count is raised on entering the access state.
unsigned video_trace_id = 0;
unsigned audio_trace_id = 0;

// The order of the list is the order of the run. A new step needs an id of its own and a name that
// is not yet used in this trace, or its duration would overwrite another one in the report.
class VideoStateMachineUtil : public OpenMediaTrace {
 public:
  VideoStateMachineUtil() : OpenMediaTrace(kVideoNames, video_trace_id) {
    AddStates({std::make_shared<StateMachineCheckCameraAccessState>(kAccess, "check_camera_access_state"),
               std::make_shared<StateMachineVideoXmppSendedState>(kRequest, "video_xmpp_sended_state"),
               std::make_shared<StateMachineVideoXmppReceivedState>(kResponse, "video_xmpp_received_state"),
               std::make_shared<StateMachineVideoStrovaHandleState>(kEngine, "video_strova_handle_state")},
              std::make_shared<StateMachineVideoFileCaseState>(kFailure, "video_fail_case_state"),
              "video_sm_end_state");
  }
};

// Has the same chain of steps as the camera trace, with the microphone's states and report keys.
class AudioStateMachineUtil : public OpenMediaTrace {
 public:
  AudioStateMachineUtil() : OpenMediaTrace(kAudioNames, audio_trace_id) {
    AddStates({std::make_shared<StateMachineCheckMicAccessState>(kAccess, "check_mic_access_state"),
               std::make_shared<StateMachineAudioXmppSendedState>(kRequest, "audio_xmpp_sended_state"),
               std::make_shared<StateMachineAudioXmppReceivedState>(kResponse, "audio_xmpp_received_state"),
               std::make_shared<StateMachineAudioStrovaHandleState>(kEngine, "audio_strova_handle_state")},
              std::make_shared<StateMachineAudioFileCaseState>(kFailure, "audio_fail_case_state"),
              "audio_sm_end_state");
  }

  bool StartAndLog() {
    // Start() must succeed first, since it sets the timestamp that is logged below.
    if (!Start()) return false;
    VELMO_LOG(Trace) << "[audio_trace] state machine start timestamp: " << start_timestamp_ << " , id: " << trace_id_;
    return true;
  }
};

}  // namespace

// False means that the state machine could not be created. Restarting a running trace still
// returns true.
bool StartVideoStateMachine(bool unused) { return ScopeSingleton<VideoStateMachineUtil>::Get()->Start(); }
bool StartAudioStateMachine(bool unused) { return ScopeSingleton<AudioStateMachineUtil>::Get()->StartAndLog(); }

}  // namespace velmo_common::utils

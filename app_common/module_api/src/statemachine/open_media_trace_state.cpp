#include "module_api/statemachine/open_media_trace_state.h"

#include <utility>

#include "module_api/utils/foundation/log.h"
#include "velmosdk/services.h"

namespace velmo_common::utils {

using velmosdk::IMeetingAudioCtrlDelegate;
using velmosdk::IMeetingVideoCtrlDelegate;

namespace {

void SetListening(IMeetingVideoCtrlDelegate* delegate, bool on) {
  if (auto* service = velmosdk::utils::service::GetMeetingService()) {
    on ? service->AddVideoDelegate(delegate) : service->RemoveVideoDelegate(delegate);
  }
}

void SetListening(IMeetingAudioCtrlDelegate* delegate, bool on) {
  if (auto* service = velmosdk::utils::service::GetMeetingService()) {
    on ? service->AddAudioDelegate(delegate) : service->RemoveAudioDelegate(delegate);
  }
}

}  // namespace

void OpenMediaTraceState::OnCleanUp(bool cancelled) { VELMO_LOG(Trace) << "is cancel:" << cancelled; }

void OpenMediaTraceState::Finish(bool done, std::shared_ptr<void> data) {
  FinishWork(done ? kDone : kFailed, std::move(data));
}

void AccessTraceState::OnCleanUp(bool cancelled) {
  OpenMediaTraceState::OnCleanUp(cancelled);
  events_.Drop();
}

void AccessTraceState::FinishWithAccessResult(const Variant* payload, const char* granted_key, const char* log_prefix) {
  const Variant& result = payload ? *payload : Variant::Null();
  const bool granted = result.GetBoolean(granted_key);
  const std::string from = result.GetString("from");
  VELMO_LOG(Trace) << log_prefix << " " << granted_key << ": " << granted << ", from: " << from;
  Finish(granted, std::make_shared<Variant>(VariantMap{{"from", from}}));
}

template <class Delegate>
void ControlTraceState<Delegate>::OnInit() {
  SetListening(this, true);
}

template <class Delegate>
void ControlTraceState<Delegate>::OnCleanUp(bool cancelled) {
  OpenMediaTraceState::OnCleanUp(cancelled);
  SetListening(this, false);
}

template <class Delegate>
void ControlTraceState<Delegate>::FinishWithEngineResult(const char* log_prefix, bool enable, int ret_code,
                                                         const char* ret_msg) {
  VELMO_LOG(Trace) << log_prefix << ", enable : " << enable << ", ret_msg : " << (ret_msg ? ret_msg : "nullptr")
                   << ", ret_code: " << ret_code;
  Finish(enable);
}

template <class Delegate>
ResponseTraceState<Delegate>::ResponseTraceState(unsigned id, const std::string& name)
    : ControlTraceState<Delegate>(id, name) {
  VELMO_LOG(Trace) << "[sm]init: " << name;
}

template <class Delegate>
ResponseTraceState<Delegate>::~ResponseTraceState() {
  VELMO_LOG(Trace) << "[sm]unit";
}

template <class Delegate>
void ResponseTraceState<Delegate>::OnInit() {
  VELMO_LOG(Trace) << "tag";
  ControlTraceState<Delegate>::OnInit();
}

template class VELMO_TEMPLATE_DEFINITION ControlTraceState<IMeetingVideoCtrlDelegate>;
template class VELMO_TEMPLATE_DEFINITION ControlTraceState<IMeetingAudioCtrlDelegate>;
template class VELMO_TEMPLATE_DEFINITION ResponseTraceState<IMeetingVideoCtrlDelegate>;
template class VELMO_TEMPLATE_DEFINITION ResponseTraceState<IMeetingAudioCtrlDelegate>;

void FailureTraceState::StartWork(std::shared_ptr<void>&& data) { Finish(/*done=*/true); }

}  // namespace velmo_common::utils

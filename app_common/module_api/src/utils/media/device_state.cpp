/*
 * Builds audio and camera state objects from the models' device records, and fetches the present
 * record on request. Both kinds share two templates: FetchState() asks the model and hands the
 * answer to a reader, which converts it through ReadState().
 */
#include "module_api/utils/media/device_state.h"

#include "framework/models/in_meeting_audio.h"
#include "framework/models/in_meeting_video.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/media/device_state_reader.h"

namespace velmo_common::utils {

namespace {

// Apart from their types, the two kinds differ in one key: "device_type" for audio and
// "device_state" for video.
template <class State, class Error, class Detail>
State ReadState(const Variant& record, const char* detail_key) {
  State state(record.GetString("device_id"), static_cast<Detail>(record.GetInt32(detail_key)));
  state.SetErrorType(static_cast<Error>(record.GetInt32("error_type")));
  return state;
}

template <class Function, class State>
bool FetchState(Function function, State (*read)(const Variant&), State& state) {
  Variant record;
  // On failure `state` keeps its old value, so callers must check the result before they use it.
  if (!CallModel(function, Variant::Null(), &record)) return false;
  state = read(record);
  return true;
}

}  // namespace

audio::AudioDeviceState ReadAudioDeviceState(const Variant& record) {
  return ReadState<audio::AudioDeviceState, audio::AudioDeviceFailedType, audio::DeviceType>(record, "device_type");
}

video::VideoDeviceState ReadVideoDeviceState(const Variant& record) {
  return ReadState<video::VideoDeviceState, video::VideoDeviceFailedType, video::DeviceState>(record, "device_state");
}

bool audio::GetDeviceExceptionInfo(AudioDeviceState& state) {
  return FetchState(models::in_meeting_audio::kGetDeviceException, ReadAudioDeviceState, state);
}

bool video::GetDeviceExceptionInfo(VideoDeviceState& state) {
  return FetchState(models::in_meeting_video::kGetCameraState, ReadVideoDeviceState, state);
}

}  // namespace velmo_common::utils

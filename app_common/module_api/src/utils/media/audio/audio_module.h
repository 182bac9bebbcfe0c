#pragma once

#include <memory>

#include "framework/models/audio_module.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

// Helpers shared by the functions that call the audio module.
namespace velmo_common::utils::audio {

namespace audio_module = models::audio_module;

// Returns null if the call fails. Use it for commands too: the audio module always gets a result to write into.
inline std::unique_ptr<Variant> CallAudioModule(audio_module::Call function, const Variant& parameter = Variant()) {
  return GetModelProperty(ModelOf(function), function, parameter.IsNull() ? nullptr : &parameter);
}

// Returns false, 0 or an empty string if the call fails. Unlike in AskModel(), the result starts as null.
template <class T>
T AskAudioModule(audio_module::Call function, const Variant& parameter = Variant::Null()) {
  return VariantAs<T>(AskModel<Variant>(function, Variant(), parameter));
}

// Returns `valid`, and logs an error if it is false.
inline bool CheckParams(bool valid) {
  if (!valid) VELMO_LOG(Error) << "params is invalid, please check!";
  return valid;
}

inline bool CheckParamsAreMap(const Variant* params) { return CheckParams(params && params->IsMap()); }

}  // namespace velmo_common::utils::audio

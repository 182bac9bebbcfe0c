// The static functions of VideoStreamManager.

#include <algorithm>

#include "framework/models/application.h"
#include "module_api/utils/foundation/edition.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/media/video/video_stream_manager.h"
#include "utils/media/video/stream_info_snapshot.h"
#include "velmosdk/media_engine.h"

// Without an application model the app counts as being in the foreground.
bool velmo_common::utils::context::IsInForeground() {
  return !HasModel(models::kApplication) || CallModel(models::application::kIsInForeground);
}

namespace velmo {
namespace {

// The engine's codes for kind and direction overlap: 1 is a camera as a kind but "sent" as a
// direction, so compare each only with its own field.
constexpr int32_t kEngineCamera = 1;
constexpr int32_t kEngineScreen = 2;
constexpr int32_t kEngineSent = 1;
constexpr int32_t kEngineReceived = 2;

using StreamTest = bool (*)(const std::string& stream_id);

nuvap::av::StreamInfo AskEngine(const std::string& stream_id) {
  const auto* engine = nuvap::av::GetMediaEngine();
  return engine ? engine->GetStreamInfo(stream_id) : nuvap::av::StreamInfo();
}

// Returns the id and the record of the first stream that passes `test`, or null.
const VariantMap::value_type* FindStream(StreamInfoSnapshot& snapshot, StreamTest test) {
  if (!snapshot.CheckValid()) return nullptr;
  for (const auto& stream : snapshot.Streams()) {
    if (test(stream.first)) return &stream;
  }
  return nullptr;
}

bool HasStream(StreamTest test) {
  StreamInfoSnapshot snapshot;
  return FindStream(snapshot, test) != nullptr;
}

// The local snapshot ends with this function, so the record has to be retained. It stays valid
// only until the next query that retains, so copy what you need before asking for another record.
const Variant* FindRecord(StreamTest test) {
  StreamInfoSnapshot snapshot;
  const auto* stream = FindStream(snapshot, test);
  return snapshot.Retain(stream ? &stream->second : nullptr);
}

}  // namespace

// The engine's answer comes first. If it reports neither a screen nor a camera, a stream that is
// in the model's map counts as video, and one that is not counts as none.
VideoStreamManager::StreamType VideoStreamManager::GetStreamType(const std::string& stream_id) {
  const int32_t kind = AskEngine(stream_id).kind;
  if (kind == kEngineScreen) return kStreamTypeScreen;
  if (kind == kEngineCamera) return kStreamTypeVideo;
  StreamInfoSnapshot snapshot;
  return snapshot.Streams().count(stream_id) ? kStreamTypeVideo : kStreamTypeNone;
}

VideoStreamManager::StreamDirection VideoStreamManager::GetStreamDirection(const std::string& stream_id) {
  const int32_t direction = AskEngine(stream_id).direction;
  if (direction == kEngineSent) return kStreamOutgoing;
  return direction == kEngineReceived ? kStreamIncoming : kStreamDirectionUnknown;
}

// Relies on the engine alone. A stream that is only in the map is never taken for a screen.
bool VideoStreamManager::IsScreenStreamType(const std::string& stream_id) {
  return AskEngine(stream_id).kind == kEngineScreen;
}

bool VideoStreamManager::IsScreenStreamIn(const std::string& stream_id) {
  return IsScreenStreamType(stream_id) && GetStreamDirection(stream_id) == kStreamIncoming;
}

bool VideoStreamManager::IsScreenStreamOut(const std::string& stream_id) {
  return IsScreenStreamType(stream_id) && GetStreamDirection(stream_id) == kStreamOutgoing;
}

bool VideoStreamManager::IsVideoStreamIn(const std::string& stream_id) {
  // The direction is tested first, because GetStreamType() may have to fetch the map.
  return GetStreamDirection(stream_id) == kStreamIncoming && GetStreamType(stream_id) == kStreamTypeVideo;
}

bool VideoStreamManager::IsVideoOrScreenStreamIn(const std::string& stream_id) {
  return GetStreamDirection(stream_id) == kStreamIncoming && GetStreamType(stream_id) != kStreamTypeNone;
}

bool VideoStreamManager::IsRemoteStream(const std::string& stream_id) { return IsVideoOrScreenStreamIn(stream_id); }

size_t VideoStreamManager::GetStreamSize() {
  StreamInfoSnapshot snapshot;
  return snapshot.Streams().size();
}

bool VideoStreamManager::HasScreenUser() { return HasStream(IsScreenStreamType); }

bool VideoStreamManager::HasVideoUser() {
  return HasStream([](const std::string& id) { return GetStreamType(id) == kStreamTypeVideo; });
}

// Streams() is empty if there is no map, so unlike HasStream() this logs nothing in that case.
bool VideoStreamManager::HasScreenStreamInUser() {
  StreamInfoSnapshot snapshot;
  const VariantMap& streams = snapshot.Streams();
  return std::any_of(streams.begin(), streams.end(), [](const auto& stream) { return IsScreenStreamIn(stream.first); });
}

// Returns a copy of the first match's id in map order, or an empty string. The copy outlives the
// snapshot.
std::string VideoStreamManager::GetSubVideoInStreamId() {
  StreamInfoSnapshot snapshot;
  const auto* stream = FindStream(snapshot, IsScreenStreamIn);
  return stream ? stream->first : "";
}

const Variant* VideoStreamManager::GetStreamInfoMapPtr() {
  StreamInfoSnapshot snapshot;
  return snapshot.Retain(snapshot.Get());
}

const Variant* VideoStreamManager::CheckVideoIsInStreamInfoMap(const std::string& stream_id) {
  StreamInfoSnapshot snapshot;
  return snapshot.Retain(snapshot.Find(stream_id));
}

const Variant* VideoStreamManager::GetUserInfoWithStreamId(const std::string& stream_id) {
  return CheckVideoIsInStreamInfoMap(stream_id);
}

const Variant* VideoStreamManager::GetScreenInfo(bool any_direction) {
  return FindRecord(any_direction ? IsScreenStreamType : IsScreenStreamIn);
}

// Needs a known direction, whereas GetScreenInfo(true) also accepts a screen for which the engine
// reports neither direction.
const Variant* VideoStreamManager::GetScreenShareInfo() {
  return FindRecord([](const std::string& id) { return IsScreenStreamIn(id) || IsScreenStreamOut(id); });
}

const Variant* VideoStreamManager::GetScreenInfoAdaptHDMI() {
  StreamInfoSnapshot one_fetch;  // Shared by both searches.
  // An incoming screen wins over an outgoing one, which is considered only in the common version.
  // As both searches use the same fetch, they cannot disagree about which streams exist.
  if (const Variant* incoming = FindRecord(IsScreenStreamIn)) return incoming;
  return velmo_common::utils::IsCommonVersion() ? FindRecord(IsScreenStreamOut) : nullptr;
}

// Skips only incoming screens, so the result may also be a screen that this client is sending.
const Variant* VideoStreamManager::GetAnotherStreamInfoExceptScreen() {
  return FindRecord([](const std::string& id) { return !IsScreenStreamIn(id); });
}

}  // namespace velmo

/*
 * Lets nested snapshots share one fetched answer through a pointer to the outermost one. A
 * snapshot made while another is active uses that one's `answer_`; otherwise it owns the answer,
 * which the first Get() fills. CallStreamModel() hides the active snapshot during its call, so a
 * snapshot made in a callback fetches anew.
 */
#include "utils/media/video/stream_info_snapshot.h"

#include <utility>

#include "framework/models/in_meeting_video.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo {
namespace {

constexpr char kMapKey[] = "stream_info_map";

StreamInfoSnapshot* active_snapshot = nullptr;

}  // namespace

StreamInfoSnapshot::StreamInfoSnapshot() : enclosing_(active_snapshot), owner_(enclosing_ ? enclosing_ : this) {
  active_snapshot = owner_;
}

// Restoring the pointer relies on snapshots being destroyed in reverse order of creation.
StreamInfoSnapshot::~StreamInfoSnapshot() { active_snapshot = enclosing_; }

const Variant* StreamInfoSnapshot::Get() {
  auto& answer = owner_->answer_;
  // An answer without the map is kept as well, so the model is not asked again.
  if (!answer) {
    answer = std::make_shared<const Variant>(
        velmo_common::utils::ReadModelAnswer<Variant>(models::in_meeting_video::kGetStreams));
  }
  return answer->Has(kMapKey) ? &answer->Get(kMapKey) : nullptr;
}

const VariantMap& StreamInfoSnapshot::Streams() {
  const Variant* map = Get();
  return (map ? *map : Variant::Null()).AsMap();
}

bool StreamInfoSnapshot::CheckValid() {
  const Variant* map = Get();
  if (map && map->IsMap()) return true;
  VELMO_LOG(Trace) << "[vsm] stream info map is null";
  return false;
}

const Variant* StreamInfoSnapshot::Find(const std::string& stream_id) {
  if (!CheckValid()) return nullptr;
  const VariantMap& streams = Streams();
  const auto found = streams.find(stream_id);
  return found == streams.end() ? nullptr : &found->second;
}

const Variant* StreamInfoSnapshot::Retain(const Variant* pointer) {
  static std::shared_ptr<const Variant> retained;
  // The held map is replaced even if `pointer` is null.
  retained = owner_->answer_;
  return pointer;
}

void CallStreamModel(models::video_streams::Call function, const Variant& request) {
  StreamInfoSnapshot* const caller_snapshot = std::exchange(active_snapshot, nullptr);
  velmo_common::utils::CallModel(function, request);
  active_snapshot = caller_snapshot;
}

}  // namespace velmo

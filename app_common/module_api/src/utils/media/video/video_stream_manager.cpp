/*
 * Keeps the requested video streams in line with the list of visible ones. A new list pulls the
 * visible streams that the model's map holds and cancels earlier requests that no longer qualify.
 * Each request is a helper in `request_map_`, and dropping the helper cancels its pull. A stream's
 * size is chosen when it is pulled, and MakeSureStreamSize() pulls again if the choice has
 * changed. Pause() cancels the requests but keeps the list, which Resume() replays. A delayed
 * check reports requested streams that the model has not pulled.
 */
#include "module_api/utils/media/video/video_stream_manager.h"

#include <utility>

#include "framework/models/video_streams.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/in_meeting/video_users.h"
#include "utils/media/video/stream_info_snapshot.h"
#include "utils/media/video/stream_quality.h"

// The stream model may call back into the manager, or destroy it, during any pull or cancellation. The loops below
// therefore check `alive` after each one.
namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int kDefaultPullCheckMs = 60000;

// The ids of shared screens contain these. Entering audio mode uses the stricter one.
constexpr char kKeptInAudioMode[] = "sub-";
constexpr char kPulledInAudioMode[] = "sub";

bool Contains(const std::string& text, const char* part) { return text.find(part) != std::string::npos; }

}  // namespace

const Variant* VideoStreamManager::GetUserListPtr() { return inmeeting::GetUserListPtrInMeeting(); }
bool VideoStreamManager::IsInForeground() const { return context::IsInForeground(); }
unsigned long long VideoStreamManager::GetUserCount() { return inmeeting::GetUserListCountInMeeting(); }

VideoStreamManager::VideoStreamManager() = default;

VideoStreamManager::~VideoStreamManager() {
  pull_check_timer_.reset();
  degrage_timer_.reset();
  // The helpers cancel their pulls here, while the members are still valid.
  std::exchange(request_map_, {}).clear();
}

// ---- The visible list ----

void VideoStreamManager::SetVisibleStreamList(const Variant* list) {
  // Resume() passes `visible_stream_list_` itself, so the new list is built as a separate value
  // before the member is replaced.
  Variant entries = list ? list->AsArray() : VariantArray();
  // An empty list still goes on while requests remain, because they have to be cancelled.
  if (entries.Empty() && visible_stream_list_.Empty() && request_map_.empty()) return;
  visible_stream_list_ = std::move(entries);
  const std::vector<std::string> ids = VisibleIds();
  visible_ids_ = {ids.begin(), ids.end()};
  VELMO_LOG(Trace) << "visible_stream_list count[" << visible_stream_list_.Size() << "]";

  const auto alive = life_.weak_from_this();
  {
    const auto batch = JoinBatch();
    // False means that the manager is gone or that a callback has set a newer list, in which case
    // the newer call schedules the check.
    if (!PullVisibleStreamsOnly()) return;
  }
  if (!alive.expired()) SchedulePullCheck();
}

// List changes that nest through callbacks find the open batch through the weak pointer, and the
// batch ends when the last holder lets go. With the switch off the result is null, and the streams
// change without a batch.
std::shared_ptr<VideoStreamBatchOperationLock> VideoStreamManager::JoinBatch() {
  auto batch = open_batch_.lock();
  if (!batch && GetUIControlConfigBool("video", "video_stream_batch_operation", true)) {
    batch = std::make_shared<VideoStreamBatchOperationLock>();
    open_batch_ = batch;
  }
  return batch;
}

// Pulls first and cancels afterwards. For example, with a, b and c requested, a and b visible and
// only a in the map, a is pulled again if its size has changed, b is cancelled because the map
// lacks it, and c because it is not visible. Returns false as soon as the manager is destroyed or
// a nested call has changed the list again, since the rest of this pass would then work from old
// data.
bool VideoStreamManager::PullVisibleStreamsOnly() {
  const auto alive = life_.weak_from_this();
  const unsigned int change = ++list_changes_;
  // `alive` is tested first, because `list_changes_` must not be read once the manager is gone.
  const auto superseded = [&] { return alive.expired() || list_changes_ != change; };

  // Only these can be cancelled below. A request that is made during the change may be newer than the snapshot.
  const std::vector<std::string> earlier_requests = RequestedIds();
  StreamInfoSnapshot snapshot;
  for (const std::string& id : VisibleIds()) {
    VELMO_LOG(Trace) << "stream_id[" << id << "]";
    if (snapshot.Find(id)) PullVideo(id, /*enable=*/true);
    if (superseded()) return false;
  }
  for (const std::string& id : earlier_requests) {
    if (CheckVideoIsVisible(id) && snapshot.Streams().count(id)) continue;
    VELMO_LOG(Trace) << "stream_id : " << id << " is already not visible, so cancel request it";
    CancelPull(id);
    if (superseded()) return false;
  }
  return true;
}

// The result points into `visible_stream_list_`, so it holds only until the list is replaced.
const Variant* VideoStreamManager::CheckVideoIsInVisibleList(const std::string& stream_id) const {
  for (const Variant& entry : visible_stream_list_.AsArray()) {
    if (stream_id == entry.GetCStr("stream_id")) return &entry;
  }
  return nullptr;
}

bool VideoStreamManager::CheckVideoIsVisible(const std::string& stream_id) const {
  return visible_ids_.count(stream_id) != 0;
}

bool VideoStreamManager::CheckVideoIsRequested(const std::string& stream_id) const {
  return request_map_.count(stream_id) != 0;
}

std::vector<std::string> VideoStreamManager::VisibleIds() const {
  std::vector<std::string> ids;
  for (const Variant& entry : visible_stream_list_.AsArray()) ids.push_back(entry.GetString("stream_id"));
  return ids;
}

std::vector<std::string> VideoStreamManager::RequestedIds() const {
  std::vector<std::string> ids;
  for (const auto& request : request_map_) ids.push_back(request.first);
  return ids;
}

void VideoStreamManager::Pause() {
  VELMO_LOG(Trace) << "paused, so cancel request video";
  const auto alive = life_.weak_from_this();
  // Walks a copy of the ids, because each cancellation removes an entry from `request_map_`.
  for (const std::string& id : RequestedIds()) {
    PullVideo(id, /*enable=*/false);
    if (alive.expired()) return;
  }
}

void VideoStreamManager::Resume() {
  VELMO_LOG(Trace) << "resumed, request video in visible list";
  SetVisibleStreamList(&visible_stream_list_);
}

void VideoStreamManager::SetAudioMode(bool enable) {
  // Set before the loop, because PullVideo() consults it through MayPull(). When audio mode ends,
  // an old value would make it refuse the very streams that are to come back.
  audio_mode_ = enable;
  VELMO_LOG(Info) << "enable = " << enable;
  const auto alive = life_.weak_from_this();
  StreamInfoSnapshot snapshot;
  for (const std::string& id : enable ? RequestedIds() : VisibleIds()) {
    if (enable && !Contains(id, kKeptInAudioMode)) PullVideo(id, /*enable=*/false);
    if (!enable && snapshot.Find(id)) PullVideo(id, /*enable=*/true);
    if (alive.expired()) return;
  }
}

// ---- Single pulls ----

void VideoStreamManager::PullVideoAndMakeSureStreamSize(const std::string& stream_id, bool enable) {
  const auto alive = life_.weak_from_this();
  StreamInfoSnapshot one_fetch;  // Shared by the two calls below.
  if (PullVideo(stream_id, enable) && !alive.expired()) MakeSureStreamSize();
}

// Returns true if it started a pull or was asked to cancel, even when there was nothing to cancel.
// False means that nothing was sent: the id is empty, the stream is unknown or not allowed, or it
// is already requested at the right size.
bool VideoStreamManager::PullVideo(const std::string& stream_id, bool enable) {
  if (stream_id.empty()) return false;
  const std::string id = stream_id;  // The argument may belong to a record or a helper that this call replaces.
  VELMO_LOG(Trace) << "stream_id[" << id << "], pull[" << enable
                   << "] life_cycle_state_ = " << static_cast<int>(life_cycle_state_);
  if (!enable) {
    CancelPull(id);
    return true;
  }

  StreamInfoSnapshot snapshot;
  const Variant* record = snapshot.Find(id);
  if (!record) VELMO_LOG(Trace) << "stream_id : " << id << "not found in stream info map";
  if (!record || !MayPull(id)) return false;

  const videoStreamSizeType size = GeneratekVideoStreamSizeType(record);
  VELMO_LOG(Trace) << "pull_video_param:   this : " << this << "  stream_id : " << id
                   << "  pull enable : 1  size_type : " << size << "  instance_id : " << record->GetInt32("instance_id")
                   << "  rule : " << stream_rule_;
  const auto request = request_map_.find(id);
  if (request != request_map_.end() && request->second->GetSizeType() == size) {
    VELMO_LOG(Trace) << this << " no need to pull stream[" << id << "], because size doesn't change, still " << size;
    return false;
  }
  StartPull(id, size);
  return true;
}

bool VideoStreamManager::MayPull(const std::string& stream_id) const {
  if (!CheckVideoIsVisible(stream_id)) {
    VELMO_LOG(Trace) << "stream_id : " << stream_id << "is not visible, do not request";
    return false;
  }
  // In audio mode an id such as "sub1" may still be pulled, while "cam1" is refused.
  if (audio_mode_ && !Contains(stream_id, kPulledInAudioMode)) {
    VELMO_LOG(Trace) << "is in audiomode, so not request now";
    return false;
  }
  return true;
}

// Pulls the new size before it cancels the old one, so that the picture has no gap.
void VideoStreamManager::StartPull(const std::string& stream_id, videoStreamSizeType size_type) {
  // This local pointer keeps the helper alive through Start() even if a callback removes or
  // replaces its map entry. On a first pull `old_helper` is null. Otherwise it goes out of scope
  // at the end, which cancels the old size after the new one has been requested. No member of the
  // manager is used after Start(), since a callback may have destroyed it.
  const std::shared_ptr<VideoStreamPullHelper> helper(new VideoStreamPullHelper(stream_id, size_type));
  const auto old_helper = std::exchange(request_map_[stream_id], helper);
  helper->Start(VideoStreamPullHelper::kPullFromStreamManager,
                life_cycle_state_ == framework::ViewLifecycle::kBackground);
  // Quality is set per stream, not per size, so the old helper must not undo what the new one has just done.
  if (old_helper && helper->IsDegraded()) old_helper->SetDegraded(false);
}

// The helper sends the cancellation only after it has left the map.
void VideoStreamManager::CancelPull(const std::string& stream_id) { request_map_.extract(stream_id); }

void VideoStreamManager::MakeSureStreamSize() {
  StreamInfoSnapshot snapshot;
  if (!snapshot.CheckValid()) return;
  const auto alive = life_.weak_from_this();
  for (const std::string& id : RequestedIds()) {
    const Variant* record = snapshot.Find(id);
    // Looked up again for each id, because a callback during an earlier pull may have removed the
    // request.
    const auto request = request_map_.find(id);
    if (!record || request == request_map_.end()) continue;
    // Copied now, because the pull below replaces the helper but the log still needs the old size.
    const videoStreamSizeType old_size = request->second->GetSizeType();
    const videoStreamSizeType size = GeneratekVideoStreamSizeType(record);
    if (size == old_size) {
      VELMO_LOG(Trace) << "make sure stream size :" << size;
      continue;
    }
    PullVideo(id, /*enable=*/true);
    VELMO_LOG(Trace) << "size change from " << old_size << " to " << size;
    if (alive.expired()) return;
  }
}

// ---- Reporting streams that never arrive ----

void VideoStreamManager::SchedulePullCheck() {
  // Each list change posts the timer anew, so the delay counts from the latest change. Without
  // requests there is nothing to check.
  if (request_map_.empty()) {
    pull_check_timer_.reset();
  } else if (pull_check_enabled_) {
    const int delay_ms = GetUIControlConfigInt("video", "pull_video_check_time", kDefaultPullCheckMs);
    pull_check_timer_ = timer::Post(WhileAlive(&life_, [this] { CheckPullVideo(); }), delay_ms, BASE_HERE);
  }
}

void VideoStreamManager::CheckPullVideo() {
  pull_check_timer_.reset();
  if (!HasModel(models::kVideoStreams)) return;
  const auto alive = life_.weak_from_this();
  const Variant pulled = ReadModelMap(models::video_streams::kGetPulledStreams);
  if (alive.expired()) return;

  int missing = 0;
  // Nothing in this loop calls a model, so the map can be walked directly. With three requests of
  // which the model has pulled two, one error is logged and the reported count is 1.
  for (const auto& request : request_map_) {
    if (pulled.Has(request.first)) continue;
    ++missing;
    VELMO_LOG(Error) << this << " stream_id[" << request.first << "] should be pulled";
  }
  if (missing == 0) return;
  // While this is off, SchedulePullCheck() posts no further timer, so a lasting failure is not
  // reported after every list change.
  pull_check_enabled_ = false;
  analytics::LogEventWithProperty("e#video_stream_no_pull_count", "total_num", std::to_string(missing));
}

// ---- Quality ----

void VideoStreamManager::DegradeVideoQuality(unsigned int delay_ms) {
  if (degrage_timer_) VELMO_LOG(Error) << this << " already start timer: " << degrage_timer_;
  degrage_timer_.reset();
  VELMO_LOG(Trace) << this << " delay = " << delay_ms;
  // Without a delay the change is made at once, and no timer is left behind.
  if (delay_ms == 0) return ChangeVideoQuality(/*degrade=*/true);

  const auto degrade = [this] {
    degrage_timer_.reset();
    ChangeVideoQuality(/*degrade=*/true);
  };
  degrage_timer_ = timer::Post(WhileAlive(&life_, degrade), delay_ms, BASE_HERE);
}

void VideoStreamManager::RecoverVideoQuality() {
  VELMO_LOG(Trace) << this << " degrage_timer_ = " << degrage_timer_;
  // Dropped first, so that a pending degradation cannot undo the recovery later.
  degrage_timer_.reset();
  ChangeVideoQuality(/*degrade=*/false);
}

void VideoStreamManager::ChangeVideoQuality(bool degrade) {
  if (request_map_.empty()) return;
  VELMO_LOG(Trace) << this << (degrade ? " degrade" : " recover") << ", request_map_ size is " << request_map_.size()
                   << ", life_cycle_state = " << static_cast<int>(life_cycle_state_);
  if (!HasModel(models::kVideoStreams)) return;

  StreamInfoSnapshot one_fetch;  // Shared by the queries in the loop.
  VariantArray changed;
  // Collects the streams whose state differs and sends them in one request. If a is already
  // degraded and b is not, degrading names only b, provided that b is incoming. The request waits
  // until the loop is over, because callbacks may change `request_map_`. The flags are set before
  // it, so that a helper dropped in a callback knows whether it has to ask for recovery.
  for (const auto& [id, helper] : request_map_) {
    if (helper->IsDegraded() == degrade || !IsVideoOrScreenStreamIn(id)) continue;
    helper->SetDegraded(degrade);
    changed.push_back(id);
  }
  if (!changed.empty()) SendQualityChange(degrade, std::move(changed));
}

}  // namespace velmo

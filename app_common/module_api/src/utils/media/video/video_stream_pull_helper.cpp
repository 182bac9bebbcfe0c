/*
 * Ties one pull of a stream at one size to the lifetime of an object. Start() sends the request,
 * and Cancel(), which also runs on destruction and before an assignment, sends the matching
 * cancellation. A helper marked as degraded asks for recovery before it stops its pull. The batch
 * lock likewise switches the meeting service's batch operation on and off.
 */
#include "module_api/utils/media/video/video_stream_pull_helper.h"

#include <utility>

#include "framework/models/video_streams.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/media/video/video_stream_manager.h"
#include "utils/media/video/stream_info_snapshot.h"
#include "utils/media/video/stream_quality.h"
#include "velmosdk/services.h"

namespace velmo {
namespace {

void SetBatchOperation(bool on) {
  if (auto* service = velmosdk::utils::service::GetMeetingService()) service->SetVideoBatchOperation(on);
}

}  // namespace

VideoStreamPullHelper::VideoStreamPullHelper(const std::string& stream_id, videoStreamSizeType size_type)
    : stream_id_(stream_id), size_type_(size_type) {}

VideoStreamPullHelper::VideoStreamPullHelper(const PullParam& param)
    : VideoStreamPullHelper(param.stream_id, param.size_type) {
  Start(param.from_type, param.need_degrade);
}

// Does not copy `owns_pull_`: the pull stays with `other`, which alone has to cancel it.
VideoStreamPullHelper::VideoStreamPullHelper(const VideoStreamPullHelper& other)
    : degraded_(other.degraded_), stream_id_(other.stream_id_), size_type_(other.size_type_) {}

VideoStreamPullHelper& VideoStreamPullHelper::operator=(const VideoStreamPullHelper& other) {
  if (this == &other) return *this;
  // Must come before the id and the size change, because the cancellation is built from them.
  Cancel();
  degraded_ = other.degraded_;
  stream_id_ = other.stream_id_;
  size_type_ = other.size_type_;
  return *this;
}

VideoStreamPullHelper::~VideoStreamPullHelper() { Cancel(); }

void VideoStreamPullHelper::Start(VideoStreamPullFrom from_type, bool need_degrade) {
  if (from_type == kPullFromInvalid || stream_id_.empty()) {
    VELMO_LOG(Error) << this << " invalid params: stream_id = " << stream_id_ << " from_type = " << from_type;
    stream_id_.clear();
    return;
  }
  owns_pull_ = true;
  PullVideo(/*enable=*/true, from_type);
  // Streams that are not incoming are left alone even if `need_degrade` is set.
  if (need_degrade && VideoStreamManager::IsVideoOrScreenStreamIn(stream_id_)) {
    degraded_ = true;
    ChangeVideoQuality(/*degrade=*/true);
  }
}

void VideoStreamPullHelper::Cancel() {
  // Clearing the flag first makes a second call do nothing, such as the destructor's after an
  // explicit Cancel().
  if (!std::exchange(owns_pull_, false)) return;
  if (degraded_) ChangeVideoQuality(/*degrade=*/false);
  PullVideo(/*enable=*/false, kPullFromInvalid);
}

void VideoStreamPullHelper::PullVideo(bool enable, VideoStreamPullFrom from_type) {
  Variant request = VariantMap{{"stream_id", stream_id_}, {"size_type", size_type_}, {"enable", enable}};
  if (enable) request.Set("from_type", from_type);
  CallStreamModel(models::video_streams::kPullStream, request);
}

void VideoStreamPullHelper::ChangeVideoQuality(bool degrade) {
  VELMO_LOG(Trace) << this << (degrade ? " degrade" : " recover") << " stream: " << stream_id_;
  SendQualityChange(degrade, {stream_id_});
}

VideoStreamBatchOperationLock::VideoStreamBatchOperationLock() { SetBatchOperation(true); }
VideoStreamBatchOperationLock::~VideoStreamBatchOperationLock() { SetBatchOperation(false); }

}  // namespace velmo

#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// The picture size at which a stream is pulled.
enum videoStreamSizeType : int32_t {
  kVideoStreamSizeUnset = 0,
  kVideoStreamSizeBig = 1,
  kVideoStreamSizeMiddle = 2,
  kVideoStreamSizeSmall = 3,
  kVideoStreamSizeReduced = 4,
};

namespace velmo {

// Receives ("pulls") one remote stream at one size until the helper is destroyed. The destructor restores the stream's
// quality if it is degraded, and then cancels the pull. Main thread only.
class VELMO_EXPORT VideoStreamPullHelper {
 public:
  enum VideoStreamPullFrom : int32_t { kPullFromInvalid = 0, kPullFromStreamManager = 1 };

  struct PullParam {
    std::string stream_id;
    videoStreamSizeType size_type = kVideoStreamSizeUnset;
    VideoStreamPullFrom from_type = kPullFromInvalid;
    bool need_degrade = false;  // Ignored unless the stream is incoming.
  };

  // If `stream_id` or `from_type` is not set, the helper pulls nothing and GetStreamID() returns an empty string.
  explicit VideoStreamPullHelper(const PullParam& param);

  ~VideoStreamPullHelper();

  // A copy describes the same pull but does not own it, so destroying the copy sends nothing. Assigning to a helper
  // first cancels its own pull.
  VideoStreamPullHelper(const VideoStreamPullHelper& other);
  VideoStreamPullHelper& operator=(const VideoStreamPullHelper& other);

  const std::string& GetStreamID() const { return stream_id_; }
  videoStreamSizeType GetSizeType() const { return size_type_; }

  // SetDegraded() only records the state. It does not change the stream.
  bool IsDegraded() const { return degraded_; }
  void SetDegraded(bool degraded) { degraded_ = degraded; }

 private:
  // The manager stores a helper before it calls Start(), because the stream model may call back into the manager.
  friend class VideoStreamManager;
  VideoStreamPullHelper(const std::string& stream_id, videoStreamSizeType size_type);
  void Start(VideoStreamPullFrom from_type, bool need_degrade);

  void Cancel();
  void PullVideo(bool enable, VideoStreamPullFrom from_type);
  void ChangeVideoQuality(bool degrade);

  bool degraded_ = false;
  std::string stream_id_;
  videoStreamSizeType size_type_;
  bool owns_pull_ = false;
};

// Tells the meeting service that the pulls and cancellations during its lifetime form one batch. Locks must not nest.
class VELMO_EXPORT VideoStreamBatchOperationLock {
 public:
  VideoStreamBatchOperationLock();
  ~VideoStreamBatchOperationLock();
  VideoStreamBatchOperationLock(const VideoStreamBatchOperationLock&) = delete;
  VideoStreamBatchOperationLock& operator=(const VideoStreamBatchOperationLock&) = default;
};

}  // namespace velmo

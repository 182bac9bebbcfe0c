#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/timer.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/in_meeting/layout/window_type.h"
#include "module_api/utils/media/video/video_stream_pull_helper.h"
#include "velmosdk/client_types.h"

namespace velmo_common::utils::context {
// Returns whether the application is in the foreground, and true if the application model is missing.
VELMO_EXPORT bool IsInForeground();
}  // namespace velmo_common::utils::context

namespace velmo {

namespace VideoStream {
enum VideoStreamRule : int32_t {
  kRuleNone = 0,            // Every stream is big.
  kRuleBigView = 1,         // The window's big view is big, and the others are small.
  kRuleGrid = 2,            // The size depends on the number of users.
  kRuleFrameSizeLimit = 3,  // The server limits the size.
  kRuleAllSmall = 4,
};
}  // namespace VideoStream

// Decides which remote video streams a window receives ("pulls"), and at which size. The module that shows the video
// tiles owns a manager and tells it what is visible:
//
//   manager_.SetStreamRule(VideoStream::kRuleGrid);
//   const Variant tiles = VariantArray{VariantMap{{"stream_id", id}}};
//   manager_.SetVisibleStreamList(&tiles);
//
// Only the streams that models::in_meeting_video::kGetStreams lists are pulled. Other ids are skipped without an error,
// so a test must answer that call, as examples/client/fakes/fake_participants.cpp does.
//
// Destroying the manager cancels all of its pulls. The static functions describe the meeting's streams and need no
// manager. Main thread only.
class VELMO_EXPORT VideoStreamManager {
 public:
  enum StreamType : int32_t { kStreamTypeNone = 0, kStreamTypeVideo = 1, kStreamTypeScreen = 2 };
  enum StreamDirection : int32_t { kStreamOutgoing = 0, kStreamIncoming = 1, kStreamDirectionUnknown = 2 };

  // ---- Kinds of streams ----

  // A stream that the meeting lists but the media engine does not know yet counts as video.
  static StreamType GetStreamType(const std::string& stream_id);

  static StreamDirection GetStreamDirection(const std::string& stream_id);
  static bool IsScreenStreamType(const std::string& stream_id);
  static bool IsScreenStreamIn(const std::string& stream_id);
  static bool IsScreenStreamOut(const std::string& stream_id);
  static bool IsVideoStreamIn(const std::string& stream_id);
  static bool IsVideoOrScreenStreamIn(const std::string& stream_id);
  static bool IsRemoteStream(const std::string& stream_id);

  // Returns the number of streams in the meeting.
  static size_t GetStreamSize();

  static bool HasScreenUser();
  static bool HasVideoUser();

  // Returns whether another participant's screen is being received.
  static bool HasScreenStreamInUser();

  // Returns the id of an incoming screen stream, or an empty string if there is none.
  static std::string GetSubVideoInStreamId();

  // ---- Stream records ----
  //
  // These return null if nothing matches, and an arbitrary match if several do. A returned pointer is valid only until
  // the next call to a function of this section, so copy what you need first.

  // Returns the map from stream id to record.
  static const Variant* GetStreamInfoMapPtr();

  // Both return the record of `stream_id`.
  static const Variant* CheckVideoIsInStreamInfoMap(const std::string& stream_id);
  static const Variant* GetUserInfoWithStreamId(const std::string& stream_id);

  // Returns the record of a screen stream, which must be incoming unless `any_direction` is set.
  static const Variant* GetScreenInfo(bool any_direction);

  // Returns the record of an incoming or outgoing screen stream.
  static const Variant* GetScreenShareInfo();

  // Like GetScreenInfo(false), but falls back to an outgoing screen stream if IsCommonVersion() is true.
  static const Variant* GetScreenInfoAdaptHDMI();

  // Returns the record of any stream that is not an incoming screen.
  static const Variant* GetAnotherStreamInfoExceptScreen();

  // ---- The meeting ----

  // Returns the array of user records, or null. The in-meeting video model owns it, and the pointer is only valid until
  // that model next changes its lists.
  static const Variant* GetUserListPtr();

  bool IsInForeground() const;

  // ---- Pulling ----

  VideoStreamManager();
  virtual ~VideoStreamManager();
  VideoStreamManager(const VideoStreamManager&) = delete;
  VideoStreamManager& operator=(const VideoStreamManager&) = delete;

  // Pulls the streams in `list`, an array of maps with "stream_id", and cancels all others. Streams that the meeting
  // does not list are skipped and not retried. Null counts as an empty list.
  void SetVisibleStreamList(const Variant* list);

  const Variant* GetVisibleStreamList() const { return &visible_stream_list_; }
  bool CheckVideoIsVisible(const std::string& stream_id) const;
  bool CheckVideoIsRequested(const std::string& stream_id) const;

  // Pulls one visible stream or cancels one pull, and then updates the sizes of the others.
  void PullVideoAndMakeSureStreamSize(const std::string& stream_id, bool enable);

  // Pause() cancels all pulls but keeps the visible list, which Resume() pulls again. There is no paused state: setting
  // a list after Pause() pulls it as usual.
  void Pause();
  void Resume();

  // Audio mode stops camera streams and keeps shared screens.
  void SetAudioMode(bool enable);

  // ---- Sizes ----

  // These two resize the current pulls at once. A forced size overrides every rule until it is unset.
  void SetStreamRule(VideoStream::VideoStreamRule rule);
  void SetForceStreamType(videoStreamSizeType size_type);

  // These two take effect with the next pull or resize. The size overrides the server's limit in kRuleFrameSizeLimit.
  void SetStreamTypeForLimitRule(videoStreamSizeType size_type) { limit_rule_size_type_ = size_type; }
  void SetWindowType(InMeetingWindow::WindowType window_type) { window_type_ = window_type; }

  InMeetingWindow::WindowType window_type() const { return window_type_; }

  // Returns the number of users by which kRuleGrid chooses the size.
  virtual unsigned long long GetUserCount();

  // ---- Quality ----

  // Lowers the quality of all incoming streams being pulled, at once if `delay_ms` is 0. Replaces a pending request.
  // Streams that are pulled or resized later have full quality, unless the view is in the background.
  void DegradeVideoQuality(unsigned int delay_ms);

  // Restores the quality and cancels a pending DegradeVideoQuality().
  void RecoverVideoQuality();

  // Streams that are pulled while the view is in the background start degraded. Existing pulls are not affected, so
  // call RecoverVideoQuality() when the view returns to the foreground.
  void LifecycleStateChanged(framework::ViewLifecycle state) { life_cycle_state_ = state; }
  framework::ViewLifecycle LifecycleState() const { return life_cycle_state_; }

 protected:
  // Returns the size for the stream with the record `stream_info`. Called for each stream on every list change and
  // resize. An override may call the static functions; doing so does not invalidate `stream_info`.
  virtual videoStreamSizeType GeneratekVideoStreamSizeType(const Variant* stream_info);

  // Pulls or cancels one stream. Returns false if the id is empty, if the stream may not be pulled or if it is already
  // pulled at the right size.
  bool PullVideo(const std::string& stream_id, bool enable);

  // Pulls again each stream whose size is no longer right.
  void MakeSureStreamSize();

  // Returns the stream's entry in the visible list, or null.
  const Variant* CheckVideoIsInVisibleList(const std::string& stream_id) const;

  void CheckDisableWebSmallSizeStreamConfig();

 private:
  videoStreamSizeType SizeByRule(const std::string& stream_id, int user_count) const;
  bool IsBigView(const std::string& stream_id) const;

  // Sets the rule for `mode`, or kRuleNone if the mode is unknown, without resizing the current pulls. The library does
  // not call this at present; owners use SetStreamRule().
  void UpdateVideoStreamRuleWithVideoMode(Video::VideoModeType mode);

  // The loops iterate over these copies, because every pull or cancellation can change the originals.
  std::vector<std::string> VisibleIds() const;
  std::vector<std::string> RequestedIds() const;

  // Returns the open batch or opens one, because locks must not nest. Returns null if the server disables batching.
  std::shared_ptr<VideoStreamBatchOperationLock> JoinBatch();

  // Returns false if the manager was destroyed or given another list meanwhile.
  bool PullVisibleStreamsOnly();

  bool MayPull(const std::string& stream_id) const;
  void StartPull(const std::string& stream_id, videoStreamSizeType size_type);
  void CancelPull(const std::string& stream_id);
  void SchedulePullCheck();
  void CheckPullVideo();
  void ChangeVideoQuality(bool degrade);

  bool disable_web_small_size_stream_ = false;
  Variant visible_stream_list_{VariantType::kArray};
  std::unordered_map<std::string, std::shared_ptr<VideoStreamPullHelper>> request_map_;
  VideoStream::VideoStreamRule stream_rule_ = VideoStream::kRuleNone;
  videoStreamSizeType limit_rule_size_type_ = kVideoStreamSizeUnset;
  videoStreamSizeType force_stream_type_ = kVideoStreamSizeUnset;
  bool audio_mode_ = false;
  framework::ViewLifecycle life_cycle_state_ = framework::ViewLifecycle::kInitial;
  InMeetingWindow::WindowType window_type_ = InMeetingWindow::kWindowTypeMain;
  std::unique_ptr<velmo_common::utils::timer::VelTimer> degrage_timer_;
  bool pull_check_enabled_ = true;
  std::unique_ptr<velmo_common::utils::timer::VelTimer> pull_check_timer_;
  std::unordered_set<std::string> visible_ids_;  // The ids in `visible_stream_list_`, for fast look-up.
  std::weak_ptr<VideoStreamBatchOperationLock> open_batch_;
  unsigned int list_changes_ = 0;
  velmo_common::utils::Life life_;
};

}  // namespace velmo

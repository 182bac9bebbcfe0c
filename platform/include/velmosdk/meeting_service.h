#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// The service that controls the current meeting. The rules in velmosdk/services.h apply.

namespace velmosdk {

class IMeetingVideoCtrlDelegate {
 public:
  virtual ~IMeetingVideoCtrlDelegate() = default;
  virtual void OnRequsetPushVideo(bool is_request_push, bool is_grant, int open_video_scene) {}
  virtual void OnResponsePushVideo(bool is_push_complete) {}
  virtual void OnPushVideoComplete(bool enable, int ret_code, const char* ret_msg) {}  // `ret_msg` may be null.
};

class IMeetingAudioCtrlDelegate {
 public:
  virtual ~IMeetingAudioCtrlDelegate() = default;
  virtual void OnRequsetPushAudio(bool is_request_push, bool is_grant, bool is_host_operation) {}
  virtual void OnPushAudioResponse(bool is_push_complete) {}
  virtual void OnPushAudioComplete(bool enable, int ret_code, const char* ret_msg) {}  // `ret_msg` may be null.
};

// An opaque description of a window. Only the service destroys it.
class IWindowInfo {
 protected:
  virtual ~IWindowInfo() = default;
};

// One of the local user's devices in the meeting.
struct MeetingSelfDevice {
  int32_t instance_id = 0;
  bool audio_connected = false;
};

struct MeetingSelfInfo {
  bool valid = false;  // False if nothing is known about the local user.
  std::vector<MeetingSelfDevice> devices;
  bool web_share_on = false;  // Whether this device is sharing a web page.
  bool meeting_mode = false;
};

// The media streams in the meeting.
struct MeetingStreamState {
  uint32_t audio_count = 0, video_count = 0;
  bool audio_on = false, video_on = false, screen_on = false;
};

// Controls the members, video, audio and windows of the current meeting.
class IMeetingService {
 public:
  virtual ~IMeetingService() = default;
  virtual std::string GetMeetingCode() const;
  virtual MeetingSelfInfo GetSelfInfo() const;
  virtual MeetingStreamState GetStreamState() const;

  // These return 0 on success. Callers pass 0 as the `flag` of RenameUser().
  virtual int RemoveUser(const std::string& user_id, bool flag);
  virtual int RenameUser(const std::string& user_id, const std::string& name, int flag);

  virtual void AddVideoDelegate(IMeetingVideoCtrlDelegate* delegate);
  virtual void RemoveVideoDelegate(IMeetingVideoCtrlDelegate* delegate);

  // Marks the start and end of a batch of stream pulls and cancellations. Batches are never nested.
  virtual void SetVideoBatchOperation(bool on);

  virtual void AddAudioDelegate(IMeetingAudioCtrlDelegate* delegate);
  virtual void RemoveAudioDelegate(IMeetingAudioCtrlDelegate* delegate);

  // Pass each window that these return to ReleaseWindowInfo() exactly once. GetWindowInfo() and GetWindowRect() return
  // null if there is no such window.
  virtual void GetWindowInfoList(std::vector<IWindowInfo*>& windows);
  virtual IWindowInfo* GetWindowInfo(int64_t window_id);
  virtual IWindowInfo* GetWindowRect(int64_t window_id);
  virtual void ReleaseWindowInfo(IWindowInfo* window);

  virtual void GetWindowInfoListAsync(std::function<void(std::vector<std::shared_ptr<IWindowInfo>>)> callback);
  virtual void GetWindowInfoAsync(int64_t window_id, std::function<void(std::shared_ptr<IWindowInfo>)> callback);
};

}  // namespace velmosdk

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// velmosdk/services.h tells what holds for every service and delegate.

namespace velmosdk {

class IMeetingVideoCtrlDelegate {
 public:
  virtual ~IMeetingVideoCtrlDelegate() = default;
  virtual void OnRequsetPushVideo(bool is_request_push, bool is_grant, int open_video_scene) {}
  virtual void OnResponsePushVideo(bool is_push_complete) {}
  virtual void OnPushVideoComplete(bool enable, int ret_code, const char* ret_msg) {}  // ret_msg may be null
};

class IMeetingAudioCtrlDelegate {
 public:
  virtual ~IMeetingAudioCtrlDelegate() = default;
  virtual void OnRequsetPushAudio(bool is_request_push, bool is_grant, bool is_host_operation) {}
  virtual void OnPushAudioResponse(bool is_push_complete) {}
  virtual void OnPushAudioComplete(bool enable, int ret_code, const char* ret_msg) {}  // ret_msg may be null
};

class IWindowInfo {  // opaque; only the service destroys one
 protected:
  virtual ~IWindowInfo() = default;
};

struct MeetingSelfDevice {  // one device of the local user in the meeting
  int32_t instance_id = 0;
  bool audio_connected = false;
};
struct MeetingSelfInfo {
  bool valid = false;  // false: nothing is known of the local user
  std::vector<MeetingSelfDevice> devices;
  bool web_share_on = false;  // this device shares a web page
  bool meeting_mode = false;
};
struct MeetingStreamState {  // media that the meeting carries
  uint32_t audio_count = 0, video_count = 0;
  bool audio_on = false, video_on = false, screen_on = false;
};

// The controls for members, video, audio and windows are operations of the service itself.
class IMeetingService {
 public:
  virtual ~IMeetingService() = default;
  virtual std::string GetMeetingCode() const;  // code of the current meeting
  virtual MeetingSelfInfo GetSelfInfo() const;
  virtual MeetingStreamState GetStreamState() const;

  virtual int RemoveUser(const std::string& user_id, bool flag);                          // 0 done
  virtual int RenameUser(const std::string& user_id, const std::string& name, int flag);  // 0 done; flag is 0

  virtual void AddVideoDelegate(IMeetingVideoCtrlDelegate* delegate);
  virtual void RemoveVideoDelegate(IMeetingVideoCtrlDelegate* delegate);
  virtual void SetVideoBatchOperation(bool on);  // set around a batch of pulls and cancels, never nested
  virtual void AddAudioDelegate(IMeetingAudioCtrlDelegate* delegate);
  virtual void RemoveAudioDelegate(IMeetingAudioCtrlDelegate* delegate);

  // Each pointer that the first three hand out goes back exactly once through ReleaseWindowInfo.
  virtual void GetWindowInfoList(std::vector<IWindowInfo*>& windows);
  virtual IWindowInfo* GetWindowInfo(int64_t window_id);  // null when none
  virtual IWindowInfo* GetWindowRect(int64_t window_id);  // null when none
  virtual void ReleaseWindowInfo(IWindowInfo* window);
  virtual void GetWindowInfoListAsync(std::function<void(std::vector<std::shared_ptr<IWindowInfo>>)> callback);
  virtual void GetWindowInfoAsync(int64_t window_id, std::function<void(std::shared_ptr<IWindowInfo>)> callback);
};

}  // namespace velmosdk

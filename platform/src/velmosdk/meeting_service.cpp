/*
 * Wraps each meeting service call in OUTSIDE together with its arguments and a plain result: an
 * empty or default value, -1, a null pointer or nothing. The exceptions are the delegate methods,
 * which change the lists in Delegates. Video and audio delegates have separate lists, one for each
 * interface type, so an object must be removed through the method that matches the one that added
 * it.
 */
#include "velmosdk/meeting_service.h"

#include "testing/delegates.h"
#include "testing/outside.h"

namespace velmosdk {

using platform_test::Delegates;

std::string IMeetingService::GetMeetingCode() const { return OUTSIDE(IMeetingService::GetMeetingCode, ""); }
MeetingSelfInfo IMeetingService::GetSelfInfo() const {
  return OUTSIDE(IMeetingService::GetSelfInfo, MeetingSelfInfo());
}
MeetingStreamState IMeetingService::GetStreamState() const {
  return OUTSIDE(IMeetingService::GetStreamState, MeetingStreamState());
}

int IMeetingService::RemoveUser(const std::string& user_id, bool flag) {
  return OUTSIDE(IMeetingService::RemoveUser, -1, user_id, flag);
}
int IMeetingService::RenameUser(const std::string& user_id, const std::string& name, int flag) {
  return OUTSIDE(IMeetingService::RenameUser, -1, user_id, name, flag);
}

void IMeetingService::AddVideoDelegate(IMeetingVideoCtrlDelegate* delegate) {
  OUTSIDE(IMeetingService::AddVideoDelegate, Delegates<IMeetingVideoCtrlDelegate>::Get().Add(delegate), delegate);
}
void IMeetingService::RemoveVideoDelegate(IMeetingVideoCtrlDelegate* delegate) {
  OUTSIDE(IMeetingService::RemoveVideoDelegate, Delegates<IMeetingVideoCtrlDelegate>::Get().Remove(delegate), delegate);
}
void IMeetingService::SetVideoBatchOperation(bool on) { OUTSIDE(IMeetingService::SetVideoBatchOperation, void(), on); }
void IMeetingService::AddAudioDelegate(IMeetingAudioCtrlDelegate* delegate) {
  OUTSIDE(IMeetingService::AddAudioDelegate, Delegates<IMeetingAudioCtrlDelegate>::Get().Add(delegate), delegate);
}
void IMeetingService::RemoveAudioDelegate(IMeetingAudioCtrlDelegate* delegate) {
  OUTSIDE(IMeetingService::RemoveAudioDelegate, Delegates<IMeetingAudioCtrlDelegate>::Get().Remove(delegate), delegate);
}

// The void() expression leaves `windows` as the caller passed it.
void IMeetingService::GetWindowInfoList(std::vector<IWindowInfo*>& windows) {
  OUTSIDE(IMeetingService::GetWindowInfoList, void(), windows);
}
// A caller must expect null, which is the result given here.
IWindowInfo* IMeetingService::GetWindowInfo(int64_t window_id) {
  return OUTSIDE(IMeetingService::GetWindowInfo, nullptr, window_id);
}
IWindowInfo* IMeetingService::GetWindowRect(int64_t window_id) {
  return OUTSIDE(IMeetingService::GetWindowRect, nullptr, window_id);
}
// The void() expression frees nothing; the lookups above give a null pointer, so they leave
// nothing to release.
void IMeetingService::ReleaseWindowInfo(IWindowInfo* window) {
  OUTSIDE(IMeetingService::ReleaseWindowInfo, void(), window);
}
// The callback is only handed on as an argument. The void() expression does not call it, so a
// caller cannot count on a reply before this returns.
void IMeetingService::GetWindowInfoListAsync(std::function<void(std::vector<std::shared_ptr<IWindowInfo>>)> callback) {
  OUTSIDE(IMeetingService::GetWindowInfoListAsync, void(), callback);
}
void IMeetingService::GetWindowInfoAsync(int64_t window_id,
                                         std::function<void(std::shared_ptr<IWindowInfo>)> callback) {
  OUTSIDE(IMeetingService::GetWindowInfoAsync, void(), window_id, callback);
}

}  // namespace velmosdk

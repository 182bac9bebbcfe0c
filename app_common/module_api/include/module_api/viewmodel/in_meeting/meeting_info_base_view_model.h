#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/in_meeting/window_type_base.h"

namespace velmo {

// Base class of the panels that show the current meeting's code and password. It tracks the meeting and builds the
// title line. A derived panel publishes the texts after attaching, and again from the Update...() hooks:
//
//   void UpdateMeetingCodeTitle() override { SetPropValue(kTitle, GetMeetingCodeTitle()); }
//
// Main thread only.
class VELMO_EXPORT MeetingInfoBaseViewModel
    : public WindowTypeBase<AuthorizeViewModelT<ExtensionViewModelT<framework::StatefulViewModel, 0>>> {
 public:
  // Clears the previous meeting's data, and reads the current one's if the user is in a meeting. Calls no hook.
  void OnViewAttached(const Variant* view_params) override;

  void OnViewDetached() override;

  void OnReconnectSuccess(const Variant* data) override;
  void OnReconnectFailed(const Variant* data) override;
  void OnReconnecting(const Variant* data) override;
  void OnNetworkBreakup(const Variant* data) override;

 protected:
  virtual void OnMeetingSettingEventUpdate(const Variant* changes);

  // Refreshes the live state and the codes, because the server may mask the code during a live stream.
  virtual void OnEventUpdateLiveStateInfo(const Variant* payload);

  virtual void OnEventBreakoutRoomStateUpdate(const Variant* payload);

  // Called when the result of GetMeetingCodeTitle() may have changed.
  virtual void UpdateMeetingCodeTitle() {}

  // Called when the connection is lost.
  virtual void UpdateMeetingCodeTitleReconnecting() {}

  // Returns the title with the code and the password, or GetHideMeetingCodeTitle() if the code is hidden or unknown.
  virtual std::string GetMeetingCodeTitle();

  // Returns a title that names the user's breakout room, or GetHideMeetingCodeDefaultTitle() outside of one.
  virtual std::string GetHideMeetingCodeTitle();

  virtual std::string GetHideMeetingCodeDefaultTitle();

  // Called when the code, the password or `hide_meeting_code_password_` may have changed.
  virtual void UpdateHidePasswordAndMeetingCode() {}

  bool hide_meeting_code_password_ = true;
  bool is_live_ = false;
  std::string meeting_code_;      // Formatted for display. A personal meeting code takes precedence.
  std::string meeting_password_;  // The localized password line. Empty if the meeting has no password.
  std::string pmi_code_;          // The personal meeting code.
  std::string raw_meeting_code_;
  unsigned int room_name_max_length_ = 0;  // Longer breakout room names are shortened. Set when the view attaches.

 private:
  void OnEventJoinComplete(const Variant* payload);
  void OnEventSelfMoveToMeetingRoom(const Variant* payload);
  void ReadMeeting();
  void ReadMeetingCodes(const Variant& identity);

  // Calls both hooks, unless the view detaches during the first.
  void UpdateCodeAndTitle();

  bool is_attached_ = false;
  velmo_common::utils::ModelEvents meeting_info_events_{this};
};

}  // namespace velmo

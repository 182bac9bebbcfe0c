#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/extensions/module_extension.h"

namespace velmo {

// Base class of an item in the home page's navigation that shows whether the user is in a meeting. Call
// SubscribeRoomEvent() in OnInit() and override UpdateItemStatusByRoomStatus(). Main thread only.
class VELMO_EXPORT HomeNavigationExtensionBase : public ModuleExtension {
 public:
  HomeNavigationExtensionBase();
  HomeNavigationExtensionBase& operator=(const HomeNavigationExtensionBase&) = delete;
  ~HomeNavigationExtensionBase() override;

 protected:
  // Ends the subscriptions of SubscribeRoomEvent(). Overrides must call it.
  void OnUninit() override;

  // Called when the user joins or leaves a meeting, or the meeting's window closes. Switching rooms does not count as
  // leaving.
  virtual void UpdateItemStatusByRoomStatus(bool in_meeting);

  // Does not report the current state. Read that with InmeetingState().
  void SubscribeRoomEvent();

  // Returns whether the user is in a meeting now.
  bool InmeetingState();

  void OnEventJoinComplete(const Variant* payload);
  void OnEventLeaveComplete(const Variant* payload);
  void OnEventDismissComplete(const Variant* payload);
  void OnEventDismissMeetingView(const Variant* payload);
  void UpdateItemStatusWhenLeaveMeetingIfNeeded();

 private:
  velmo_common::utils::ModelEvents room_events_{this};
};

}  // namespace velmo

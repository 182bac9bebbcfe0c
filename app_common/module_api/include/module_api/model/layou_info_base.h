#pragma once

#include <cstdint>

#include "base/variant.h"
#include "framework/model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/while_alive.h"
#include "velmosdk/types.h"

// Base class for models that tell the recording model which users a video layout shows. Each derived model handles one
// layout type, which it sets with SetCurrentLayoutType(). When the recording model requests that type, this class calls
// RefreshCurrentLayoutInfo() and sends the result. Main thread only.
class VELMO_EXPORT LayoutInfoBase : public framework::ModelImpl {
 public:
  // Subscribes to the recording model, which must already be registered.
  LayoutInfoBase();

  ~LayoutInfoBase() override;

  // Override to update the information with SetCurrentLayoutInfoInternal(). `params` is empty, and anything written to
  // it is ignored.
  virtual void RefreshCurrentLayoutInfo(base::variant::Variant* params) = 0;

  // Called when the user leaves the meeting.
  virtual void HandleLeaveMeeting() = 0;

 protected:
  // Returns 0 if the type has not been set.
  velmosdk::LayoutType GetCurrentLayouType() const;

  void SetCurrentLayoutType(velmosdk::LayoutType type);
  void SetCurrentLayoutInfoInternal(const base::variant::Variant& info);

  // Sends the current information, but only if the most recent request was for this model's layout type.
  void NotifyCurrentLayoutUserInfoChange();

  void OnEventGetLayoutInfo(const base::variant::Variant* requested_type);
  void OnEventLeaveMeeting(const base::variant::Variant* payload);

 private:
  velmosdk::LayoutType layout_type_{};
  int32_t record_layout_type_ = 0;
  base::variant::Variant current_layout_info_;
  velmo_common::utils::ModelEvents events_{this};
  velmo_common::utils::Life life_;
};

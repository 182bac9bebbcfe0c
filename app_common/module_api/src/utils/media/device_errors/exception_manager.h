#pragma once

#include <memory>

#include "framework/context.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::device_errors {

// The base of the audio and camera failure managers. It subscribes to the failure event, holds the host over which the
// alert page is shown, and closes that page when the device works again.
class ExceptionManager {
 public:
  virtual ~ExceptionManager() = default;

  // Handles a device record. An "error_type" of 0 means that the failure is over.
  void OnReceivedException(const Variant* payload) {
    if (!payload) {
      VELMO_LOG(Error) << "no exception but received an event.";
    } else if (context_ && payload->GetInt32("error_type") == 0) {
      VELMO_LOG(Trace) << "close " << device_ << " exception alert";
      OnExceptionOver(*payload);
    } else {
      OnException(*payload);
    }
  }

  // Does nothing without a host.
  void CloseAlertPage() {
    if (context_) HostNavigator().PopOther(alert_page_);
  }

 protected:
  // `device` names the kind of device in the log.
  template <class Event>
  ExceptionManager(Event event, const char* alert_page, const char* device) : alert_page_(alert_page), device_(device) {
    events_.Subscribe({{event, Handler(this, &ExceptionManager::OnReceivedException)}});
  }

  // Called only while there is a host.
  virtual void OnExceptionOver(const Variant& payload) = 0;
  virtual void OnException(const Variant& payload) = 0;

  // Returns whether there is a host, and logs if there is none.
  bool CheckHost() const {
    if (!context_) VELMO_LOG(Notice) << "no vm context to show " << device_ << " exception alert.";
    return context_ != nullptr;
  }

  framework::module::Navigator HostNavigator() const {
    return framework::module::Navigator::Of(context_, framework::PageStack::kWindow);
  }

  // Returns the parameters with which the alert page is opened.
  static Variant PageParameters(const Variant& payload) {
    return VariantMap{{"user_trigger", payload.GetBoolean("user_trigger")}};
  }

  std::shared_ptr<const framework::Context> context_;  // The host's. Null if there is none.

 private:
  const char* const alert_page_;
  const char* const device_;
  ModelEvents events_{this};
};

}  // namespace velmo_common::utils::device_errors

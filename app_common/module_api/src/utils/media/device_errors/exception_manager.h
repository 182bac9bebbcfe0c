#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "framework/context.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::device_errors {

// The base of the audio and camera failure managers. It subscribes to the failure event, knows the hosts over which the
// alert page can be shown, and closes that page when the device works again.
class ExceptionManager {
 public:
  virtual ~ExceptionManager() = default;

  // Makes `context` the host, in place of the current one.
  void AddHost(const std::shared_ptr<const framework::Context>& context, const std::string& page = "") {
    Subscribe();
    ForgetHost(context);
    hosts_.push_back({context, page});
    UseLatestHost();
  }

  // If `context` is the current host, the one before it that still exists takes over. Null removes the current host.
  void RemoveHost(const std::shared_ptr<const framework::Context>& context) {
    ForgetHost(context ? context : context_);
    UseLatestHost();
  }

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
  ExceptionManager(Event event, const char* alert_page, const char* device)
      : alert_page_(alert_page),
        device_(device),
        subscription_(event, Handler(this, &ExceptionManager::OnReceivedException)) {
    Subscribe();
  }

  // Only OnException() may be called without a host.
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
  std::string host_page_;                              // The URL of the page that the host's alerts cover.

 private:
  struct Host {
    std::weak_ptr<const framework::Context> context;
    std::string page;
  };

  // The model may have been registered or replaced since the last call.
  void Subscribe() { events_.Subscribe({subscription_}); }

  // Also forgets the hosts that no longer exist.
  void ForgetHost(const std::shared_ptr<const framework::Context>& context) {
    const auto is_gone = [&](const Host& host) {
      const auto known = host.context.lock();
      return !known || known == context;
    };
    hosts_.erase(std::remove_if(hosts_.begin(), hosts_.end(), is_gone), hosts_.end());
  }

  void UseLatestHost() {
    const Host host = hosts_.empty() ? Host() : hosts_.back();
    context_ = host.context.lock();
    host_page_ = host.page;
  }

  const char* const alert_page_;
  const char* const device_;
  const ModelEvents::Row subscription_;
  std::vector<Host> hosts_;  // In the order in which they registered. The last one is the current host.
  ModelEvents events_{this};
};

}  // namespace velmo_common::utils::device_errors

#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "framework/model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/webinar_attendee.h"

namespace velmo {

// Base of the module models through which the list of a webinar's attendees reads them, however many there are. The
// list tells which rows it shows; the model has the provider keep the page around them loaded, and moves it only when
// needed, so that scrolling doesn't fetch at every row. Main looper.
class VELMO_EXPORT WebinarAttendeeModelBase : public framework::ModelImpl,
                                              public velmosdk::IWebinarAttendeeProvider::Callback {
 public:
  using ProviderGetter = std::function<velmosdk::IWebinarAttendeeProvider*()>;

  enum Function : int {
    kSetVisibleRange = 0,            // {start, size: uint64, force_update: bool}; the call's bool: the page has moved
    kGetAttendeeByIndex = 1,         // {index: int32} -> as WebinarAttendeeToVariant; false = none there
    kGetLoadedAttendeeCount = 2,     // -> {loaded_count: uint64}
    kGetTotalAttendeeCount = 3,      // -> {total_count: uint64}
    kLoadMore = 4,                   // answered by kLoadMoreFinished
    kSetActive = 5,                  // bool: whether the list is in use
    kShowMoreButtonPopover = 6,      // fires kMoreButtonPopoverWanted
    kShowRaiseHandButtonTips = 7,    // fires kRaiseHandButtonTipsWanted
    kShowHandsUpTrailTips = 8,       // any, passed on; fires kHandsUpTrailTipsWanted
    kSetHandsupTrailTipsIndex = 9,   // {index: int32 (absent = none)}
    kGetHandsupTrailTipsIndex = 10,  // -> int32; false = none
    kPreSetVisibleRange = 11,        // for derived models
    kShowCompanyInfoTips = 12,       // fires kCompanyInfoTipsWanted
    kGetAttendeeSpeakerState = 13,   // -> {is_speak_open: bool}: whether the local user may speak
  };

  enum Event : int {
    kRangeLoaded = 0,         // {range: {start, size: uint64}}
    kLoadedCountChanged = 1,  // {loaded_count: uint64}
    kTotalCountChanged = 2,   // {total_count: uint64}
    kLoadMoreFinished = 3,    // null
    kMoreButtonPopoverWanted = 5,
    kRaiseHandButtonTipsWanted = 6,
    kHandsUpTrailTipsWanted = 7,  // what kShowHandsUpTrailTips got
    kCompanyInfoTipsWanted = 9,
  };

  // Asked anew at each use. While it answers null, what needs the provider fails.
  explicit WebinarAttendeeModelBase(ProviderGetter attendee_provider_getter);

  void Init() override;
  void UnInit() override;
  bool Call(int function, const Variant* parameter, Variant* result) override;

  // The attendee as a user's record (user_record.h). Empty for null.
  static Variant WebinarAttendeeToVariant(const velmosdk::IWebinarAttendee* attendee);

  // ---- For derived models ----

  virtual void OnPreSetVisibleRange(const Variant* parameter, Variant* result) {}

 protected:
  virtual void OnEventLeaveComplete(const Variant* payload) {}
  // May answer in the provider's place; false: the provider is asked.
  virtual bool OnInvokeCallGetAttendeeByIndex(const Variant* parameter, Variant* result) { return false; }
  virtual bool OnInvokeCallGetLoadedAttendeeCount(const Variant* parameter, Variant* result) { return false; }

  velmosdk::IWebinarAttendeeProvider* attendee_provider() const { return attendee_provider_getter_(); }
  void ResetMainRange() { main_range_.reset(); }  // the next visible range moves the page in any case
  // How often since the meeting began the list showed rows that were not fetched yet.
  uint32_t visible_range_out_of_fetch_range_count() const { return visible_range_out_of_fetch_range_count_; }

  void OnLoadedAttendeeCountChanged(uint32_t count) override;
  void OnTotalAttendeeCountChanged(uint32_t count) override;
  void OnLoadedAttendeeRangeUpdate(const velmosdk::Range& range, velmosdk::FetchWebinarAttendeeType type) override;
  void OnAttendeeCountPerPageChanged(uint32_t count) override;
  void OnAttendeeLoadMoreFinished() override;

 private:
  bool InvokeCallSetVisibleRange(const Variant& parameter);
  bool InvokeCallGetAttendeeByIndex(const Variant* parameter, Variant* result);
  bool InvokeCallGetLoadedAttendeeCount(Variant* result);
  bool InvokeCallGetTotalAttendeeCount(Variant* result);
  bool InvokeCallLoadMore();
  bool InvokeCallSetActive(bool active);
  bool InvokeCallSetHandsupTrailTipsIndex(const Variant& parameter);
  bool InvokeCallGetHandsupTrailTipsIndex(Variant* result);
  bool InvokeCallGetAttendeeSpeakerState(Variant* result);
  bool Relay(Event event, const Variant* payload = nullptr);

  velmosdk::Range GetAttendeeMainRangeByVisibleRange(const velmosdk::Range& visible) const;
  bool IsInMainRange(const velmosdk::Range& range) const;
  bool ShouldUpdateMainRange(const velmosdk::Range& new_range) const;
  void CountVisibleRangeOutOfFetchRange(const velmosdk::Range& visible, const velmosdk::Range& fetched);

  void OnEventLeaveCompleteInternal(const Variant* payload);
  void OnEventSelfPermissionsChanged(const Variant* payload);

  uint32_t attendee_count_per_page_;
  std::optional<velmosdk::Range> main_range_;  // the page that the provider keeps loaded; none until the first one
  ProviderGetter attendee_provider_getter_;
  std::string provider_name_ = "nullptr";  // for the log
  uint32_t visible_range_out_of_fetch_range_count_ = 0;
  int32_t handsup_trail_tips_index_;
  bool is_speak_open_ = false;
  velmo_common::utils::ModelEvents events_{this};
};

}  // namespace velmo

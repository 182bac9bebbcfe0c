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

// Base class for the models that supply a webinar's attendee list, which can be very long. The list view reports its
// visible rows, and the model asks the attendee provider to keep a range of rows around them (the "page") loaded. The
// page moves only when necessary, so scrolling does not cause a fetch for every row. Main thread only.
class VELMO_EXPORT WebinarAttendeeModelBase : public framework::ModelImpl,
                                              public velmosdk::IWebinarAttendeeProvider::Callback {
 public:
  using ProviderGetter = std::function<velmosdk::IWebinarAttendeeProvider*()>;

  // The comments give the parameter and, after "->", the result.
  enum Function : int {
    kSetVisibleRange = 0,            // {start, size: uint64, force_update: bool}. Returns true if the page moved.
    kGetAttendeeByIndex = 1,         // {index: int32} -> see WebinarAttendeeToVariant(). Fails if there is none.
    kGetLoadedAttendeeCount = 2,     // -> {loaded_count: uint64}
    kGetTotalAttendeeCount = 3,      // -> {total_count: uint64}
    kLoadMore = 4,                   // Fires kLoadMoreFinished when done.
    kSetActive = 5,                  // bool: whether the list is in use.
    kShowMoreButtonPopover = 6,      // Fires kMoreButtonPopoverWanted.
    kShowRaiseHandButtonTips = 7,    // Fires kRaiseHandButtonTipsWanted.
    kShowHandsUpTrailTips = 8,       // Fires kHandsUpTrailTipsWanted with the parameter as its payload.
    kSetHandsupTrailTipsIndex = 9,   // {index: int32}. A missing index clears it.
    kGetHandsupTrailTipsIndex = 10,  // -> int32. Fails if no index is set.
    kPreSetVisibleRange = 11,        // Calls OnPreSetVisibleRange().
    kShowCompanyInfoTips = 12,       // Fires kCompanyInfoTipsWanted.
    kGetAttendeeSpeakerState = 13,   // -> {is_speak_open: bool}: whether the local user may speak.
  };

  // The comments give the payload.
  enum Event : int {
    kRangeLoaded = 0,         // {range: {start, size: uint64}}
    kLoadedCountChanged = 1,  // {loaded_count: uint64}
    kTotalCountChanged = 2,   // {total_count: uint64}
    kLoadMoreFinished = 3,    // A null Variant.
    kMoreButtonPopoverWanted = 5,
    kRaiseHandButtonTipsWanted = 6,
    kHandsUpTrailTipsWanted = 7,  // The parameter of kShowHandsUpTrailTips.
    kCompanyInfoTipsWanted = 9,
  };

  // The getter is called each time the provider is needed. While it returns null, calls that need the provider fail. It
  // must already return the provider when Init() runs, because only Init() registers for the provider's notifications.
  explicit WebinarAttendeeModelBase(ProviderGetter attendee_provider_getter);

  void Init() override;
  void UnInit() override;
  bool Call(int function, const Variant* parameter, Variant* result) override;

  // Converts an attendee to a user record (see user_record.h). Returns an empty map if `attendee` is null.
  static Variant WebinarAttendeeToVariant(const velmosdk::IWebinarAttendee* attendee);

  // ---- For derived models ----

  virtual void OnPreSetVisibleRange(const Variant* parameter, Variant* result) {}

 protected:
  virtual void OnEventLeaveComplete(const Variant* payload) {}

  // Override and return true to supply the result yourself. If these return false, the provider is queried.
  virtual bool OnInvokeCallGetAttendeeByIndex(const Variant* parameter, Variant* result) { return false; }
  virtual bool OnInvokeCallGetLoadedAttendeeCount(const Variant* parameter, Variant* result) { return false; }

  velmosdk::IWebinarAttendeeProvider* attendee_provider() const {
    return attendee_provider_getter_ ? attendee_provider_getter_() : nullptr;
  }

  // Forgets the current page, so that the next kSetVisibleRange always moves it.
  void ResetMainRange() { main_range_.reset(); }

  // Returns how often during this meeting the list has shown rows that were not yet fetched.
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

  uint32_t GetMargin(const velmosdk::Range& visible) const;
  velmosdk::Range GetAttendeeMainRangeByVisibleRange(const velmosdk::Range& visible) const;
  bool IsInMainRange(const velmosdk::Range& range) const;
  bool ShouldUpdateMainRange(const velmosdk::Range& new_range, const velmosdk::Range& visible) const;
  void CountVisibleRangeOutOfFetchRange(const velmosdk::Range& visible, const velmosdk::Range& fetched);

  void OnEventLeaveCompleteInternal(const Variant* payload);
  void OnEventSelfPermissionsChanged(const Variant* payload);

  uint32_t attendee_count_per_page_;
  std::optional<velmosdk::Range> main_range_;  // The page that the provider keeps loaded, if any.
  ProviderGetter attendee_provider_getter_;
  std::string provider_name_ = "nullptr";  // For logging.
  uint32_t visible_range_out_of_fetch_range_count_ = 0;
  int32_t handsup_trail_tips_index_;
  bool is_speak_open_ = false;
  velmo_common::utils::ModelEvents events_{this};
};

}  // namespace velmo

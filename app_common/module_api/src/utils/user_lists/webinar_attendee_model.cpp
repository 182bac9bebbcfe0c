/*
 * Serves a paged list of webinar attendees to the user interface. Requests come in through Call
 * and go to an attendee provider, which reports counts and loaded ranges through callbacks that
 * this model fires as events. The central state is the main range, a page of rows around the
 * visible ones that the provider keeps loaded; it moves only when scrolling uses up enough of its
 * margin. Init registers the model as the provider's callback, and UnInit must undo this. The
 * provider can be missing, so each use tests for null.
 */
#include "module_api/utils/user_lists/webinar_attendee_model.h"

#include <algorithm>
#include <utility>

#include "framework/models/in_meeting.h"
#include "framework/models/member_list.h"
#include "framework/models/self_permissions.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using velmosdk::Range;

// Applies until the provider reports its own page size through OnAttendeeCountPerPageChanged.
constexpr uint32_t kDefaultCountPerPage = 50;
constexpr int32_t kNoIndex = -1;
constexpr uint32_t kSpeakPermission = 3;

// How many unfetched rows may be visible before the range counts as outside the fetched range.
constexpr uint32_t kToleratedRows = 3;

// Subtracting the larger value from the smaller would wrap around in unsigned arithmetic.
// Distance(10, 30) and Distance(30, 10) are both 20.
uint32_t Distance(uint32_t a, uint32_t b) { return a > b ? a - b : b - a; }

}  // namespace

WebinarAttendeeModelBase::WebinarAttendeeModelBase(ProviderGetter attendee_provider_getter)
    : attendee_count_per_page_(kDefaultCountPerPage),
      attendee_provider_getter_(std::move(attendee_provider_getter)),
      handsup_trail_tips_index_(kNoIndex) {}

void WebinarAttendeeModelBase::Init() {
  ModelImpl::Init();
  if (auto* provider = attendee_provider()) {
    provider->SetCallback(this);
    const char* name = provider->GetProviderName();
    // The name serves only as a log prefix, and a null must not be assigned to a string.
    if (name) provider_name_ = name;
  }
  events_.Subscribe({
      {models::in_meeting::kLeaveCompleted, Handler(this, &WebinarAttendeeModelBase::OnEventLeaveCompleteInternal)},
      {models::self_permissions::kPermissionsChanged,
       Handler(this, &WebinarAttendeeModelBase::OnEventSelfPermissionsChanged)},
  });
}

void WebinarAttendeeModelBase::UnInit() {
  // The callback is cleared first, so the provider cannot call into a model that is being torn
  // down.
  if (auto* provider = attendee_provider()) provider->SetCallback(nullptr);
  events_.Drop();
  ModelImpl::UnInit();
}

bool WebinarAttendeeModelBase::Call(int function, const Variant* parameter, Variant* result) {
  // Lets the calls below read their parameter without a null test. Calls that must tell a missing
  // parameter apart get the original pointer.
  const Variant& given = parameter ? *parameter : Variant::Null();
  switch (function) {
    case kSetVisibleRange:
      return InvokeCallSetVisibleRange(given);
    case kGetAttendeeByIndex:
      // Calls that produce a value fail without a place to store it. The test comes first, so the
      // methods behind it can write to the result directly.
      return result && InvokeCallGetAttendeeByIndex(parameter, result);
    case kGetLoadedAttendeeCount:
      return result && InvokeCallGetLoadedAttendeeCount(result);
    case kGetTotalAttendeeCount:
      return result && InvokeCallGetTotalAttendeeCount(result);
    case kLoadMore:
      return InvokeCallLoadMore();
    case kSetActive:
      return InvokeCallSetActive(given.AsBoolean());
    case kShowMoreButtonPopover:
      return Relay(kMoreButtonPopoverWanted);
    case kShowRaiseHandButtonTips:
      return Relay(kRaiseHandButtonTipsWanted);
    case kShowHandsUpTrailTips:
      return Relay(kHandsUpTrailTipsWanted, parameter);
    case kSetHandsupTrailTipsIndex:
      return InvokeCallSetHandsupTrailTipsIndex(given);
    case kGetHandsupTrailTipsIndex:
      return result && InvokeCallGetHandsupTrailTipsIndex(result);
    case kPreSetVisibleRange:
      OnPreSetVisibleRange(parameter, result);
      // Reports success whatever the hook did.
      return true;
    case kShowCompanyInfoTips:
      return Relay(kCompanyInfoTipsWanted);
    case kGetAttendeeSpeakerState:
      return result && InvokeCallGetAttendeeSpeakerState(result);
    default:
      return false;
  }
}

// ---- Calls ----

bool WebinarAttendeeModelBase::InvokeCallSetVisibleRange(const Variant& parameter) {
  // Returns true only if the provider was given a new range. False can also mean that the current
  // page still fits, so it is not necessarily an error.
  auto* provider = attendee_provider();
  if (!provider) return false;
  const uint64_t start = parameter.GetUint64("start");
  const uint64_t size = parameter.GetUint64("size");
  const Range visible(static_cast<uint32_t>(start), static_cast<uint32_t>(size));
  const Range new_range = GetAttendeeMainRangeByVisibleRange(visible);
  const bool should_update =
      parameter.GetBoolean("force_update") || !IsInMainRange(visible) || ShouldUpdateMainRange(new_range, visible);
  VELMO_LOG(Trace) << "[wap-" << provider_name_ << "] start = " << start << ", size = " << size
                   << ", new_main_range = " << new_range.ToString()
                   << ", current_main_range = " << (main_range_ ? main_range_->ToString() : "null")
                   << ", should update = " << should_update;
  if (!should_update) return false;
  // Compares with the rows fetched so far, so it has to run before the provider gets the new
  // range.
  CountVisibleRangeOutOfFetchRange(visible, provider->GetFetchRange());
  // Set this first, because the provider may call back synchronously and the list may then report its range again.
  main_range_ = new_range;
  provider->UpdateMainRange(new_range);
  return true;
}

bool WebinarAttendeeModelBase::InvokeCallGetAttendeeByIndex(const Variant* parameter, Variant* result) {
  // The hook may answer the call itself; the provider is asked only when it returns false.
  if (OnInvokeCallGetAttendeeByIndex(parameter, result)) return true;
  auto* provider = attendee_provider();
  if (!provider || !parameter) return false;
  const velmosdk::IWebinarAttendee* attendee = provider->GetAttendeeByIndex(parameter->GetInt32("index"));
  if (!attendee) return false;
  *result = WebinarAttendeeToVariant(attendee);
  return true;
}

bool WebinarAttendeeModelBase::InvokeCallGetLoadedAttendeeCount(Variant* result) {
  if (OnInvokeCallGetLoadedAttendeeCount(/*parameter=*/nullptr, result)) return true;
  auto* provider = attendee_provider();
  // An unavailable provider makes the call fail instead of reporting a count of 0 that could be
  // taken for an empty list.
  if (!provider || !provider->IsAvailable()) return false;
  result->Set("loaded_count", uint64_t{provider->GetLoadedAttendeeCount()});
  return true;
}

bool WebinarAttendeeModelBase::InvokeCallGetTotalAttendeeCount(Variant* result) {
  auto* provider = attendee_provider();
  if (!provider || !provider->IsAvailable()) return false;
  result->Set("total_count", uint64_t{provider->GetTotalAttendeeCount()});
  return true;
}

bool WebinarAttendeeModelBase::InvokeCallLoadMore() {
  auto* provider = attendee_provider();
  if (provider) provider->LoadMore();
  // Tells whether there was a provider to ask, not whether more rows will arrive. The end of
  // loading is reported by OnAttendeeLoadMoreFinished.
  return provider != nullptr;
}

bool WebinarAttendeeModelBase::InvokeCallSetActive(bool active) {
  auto* provider = attendee_provider();
  if (!provider) return false;
  if (active) ResetMainRange();  // The provider may have dropped its rows while it was inactive.
  provider->SetActive(active);
  if (active) {
    provider->Reload();
  } else if (provider->IsAvailable()) {
    // Returns to the first page when the list becomes inactive. With 50 rows per page, a main
    // range starting at 75 does not contain rows 0 to 49, so it is replaced by 0 to 49. If that
    // page is already set, nothing is sent.
    InvokeCallSetVisibleRange(VariantMap{{"start", 0}, {"size", attendee_count_per_page_}});
  }
  return true;
}

bool WebinarAttendeeModelBase::InvokeCallSetHandsupTrailTipsIndex(const Variant& parameter) {
  if (!parameter.IsMap()) return false;
  // A map without "index" clears the stored index, because the default is kNoIndex.
  handsup_trail_tips_index_ = parameter.GetInt32("index", kNoIndex);
  return true;
}

bool WebinarAttendeeModelBase::InvokeCallGetHandsupTrailTipsIndex(Variant* result) {
  // With no index set, the call fails and leaves the result untouched.
  if (handsup_trail_tips_index_ == kNoIndex) return false;
  *result = handsup_trail_tips_index_;
  return true;
}

bool WebinarAttendeeModelBase::InvokeCallGetAttendeeSpeakerState(Variant* result) {
  result->Set("is_speak_open", is_speak_open_);
  return true;
}

bool WebinarAttendeeModelBase::Relay(Event event, const Variant* payload) {
  FireEvent(event, payload);
  return true;
}

// ---- The page that is kept loaded ----

// Returns how many rows a page keeps loaded on each side of the visible ones.
uint32_t WebinarAttendeeModelBase::GetMargin(const Range& visible) const {
  // With 50 rows per page and 10 visible, the margin is 20; with 11 visible, 39 / 2 is rounded
  // down to 19. The comparison keeps the unsigned subtraction from wrapping when the visible rows
  // fill the page or exceed it.
  return visible.size < attendee_count_per_page_ ? (attendee_count_per_page_ - visible.size) / 2 : 0;
}

// Returns a page centered on the visible rows. Near the top of the list, the page starts at the first row.
Range WebinarAttendeeModelBase::GetAttendeeMainRangeByVisibleRange(const Range& visible) const {
  if (visible.size > attendee_count_per_page_) {
    VELMO_LOG(Error) << "[wap-" << provider_name_
                     << "] unexpected: attendee_count_per_page = " << attendee_count_per_page_
                     << ", visible range = " << visible.ToString();
    return visible;
  }
  // Visible rows 100 to 109 give a page from 80 to 129. If the first visible row is 5, std::min
  // limits the step back to 5, so the page starts at 0 instead of wrapping below zero.
  return Range(visible.start - std::min(visible.start, GetMargin(visible)), attendee_count_per_page_);
}

bool WebinarAttendeeModelBase::IsInMainRange(const Range& range) const {
  // Without a main range nothing is inside, which makes the first request go to the provider.
  return main_range_ && range.start >= main_range_->start && range.endExclusive() <= main_range_->endExclusive();
}

// The page moves once half of its margin is used up, so that the next rows arrive before they become visible.
bool WebinarAttendeeModelBase::ShouldUpdateMainRange(const Range& new_range, const Range& visible) const {
  // The sizes differ after a change of the page size, or when the visible range was larger than a
  // page and was used as it is.
  if (!main_range_ || main_range_->size != new_range.size) return true;
  // With a margin of 20, a shift of up to 10 rows is ignored. For a page starting at 80 and 10
  // visible rows, scrolling to row 110 gives a new start of 90 and keeps the page; row 111 gives
  // 91 and moves it.
  if (Distance(main_range_->start, new_range.start) > GetMargin(visible) / 2) return true;
  VELMO_LOG(Trace) << "[wap-" << provider_name_
                   << "] no need to update main range: current = " << main_range_->ToString()
                   << ", new = " << new_range.ToString();
  return false;
}

void WebinarAttendeeModelBase::CountVisibleRangeOutOfFetchRange(const Range& visible, const Range& fetched) {
  // Before anything is fetched there is no range to fall out of, so the first load is not counted.
  if (fetched.size == 0) return;
  // The tolerance is added to the visible start, because subtracting it from a small fetched start
  // would wrap. With rows 80 to 129 fetched, a visible start of 77 is tolerated and 76 is counted;
  // at the bottom, 132 is tolerated and 133 is counted.
  const bool is_out = visible.start + kToleratedRows < fetched.start ||
                      visible.endInclusive() > fetched.endInclusive() + kToleratedRows;
  if (is_out) ++visible_range_out_of_fetch_range_count_;
}

// ---- Called by the provider ----

void WebinarAttendeeModelBase::OnLoadedAttendeeCountChanged(uint32_t count) {
  const Variant payload = VariantMap{{"loaded_count", uint64_t{count}}};
  FireEvent(kLoadedCountChanged, &payload);
}

void WebinarAttendeeModelBase::OnTotalAttendeeCountChanged(uint32_t count) {
  const Variant payload = VariantMap{{"total_count", uint64_t{count}}};
  FireEvent(kTotalCountChanged, &payload);
  // The member list model gets the total as well, after the event for this model's own listeners
  // has been fired.
  CallModel(models::member_list::kSetAttendeeTotal, payload);
}

void WebinarAttendeeModelBase::OnLoadedAttendeeRangeUpdate(const Range& range, velmosdk::FetchWebinarAttendeeType) {
  // The loaded range is nested under "range", unlike the flat "start" and "size" that
  // kSetVisibleRange takes. The fetch type is not passed on.
  const Variant loaded = VariantMap{{"start", uint64_t{range.start}}, {"size", uint64_t{range.size}}};
  const Variant payload = VariantMap{{"range", loaded}};
  FireEvent(kRangeLoaded, &payload);
}

// Does not move the page by itself. The next kSetVisibleRange call finds that the sizes differ and
// then requests a page of the new size.
void WebinarAttendeeModelBase::OnAttendeeCountPerPageChanged(uint32_t count) { attendee_count_per_page_ = count; }

void WebinarAttendeeModelBase::OnAttendeeLoadMoreFinished() {
  const Variant payload;
  FireEvent(kLoadMoreFinished, &payload);
}

// ---- Events of other models ----

void WebinarAttendeeModelBase::OnEventLeaveCompleteInternal(const Variant* payload) {
  ResetMainRange();
  // The hook runs before the two resets below, so it can still read the counter and the speaking
  // state of the meeting that has ended.
  OnEventLeaveComplete(payload);
  visible_range_out_of_fetch_range_count_ = 0;
  is_speak_open_ = false;
}

void WebinarAttendeeModelBase::OnEventSelfPermissionsChanged(const Variant* payload) {
  // Without a payload the last known speaking state stays in force.
  if (!payload) return;
  const bool from_host = payload->GetBoolean("from_host");
  for (const Variant& permission : payload->Get("list").AsArray()) {
    const bool is_open = permission.GetBoolean("is_open");
    const uint32_t type = permission.GetUint32("permission_type");
    VELMO_LOG(Trace) << "from_host:" << from_host << " is_open:" << is_open << " type:" << type;
    // Other permission types are only logged. If the list names the speaking permission more than
    // once, the last entry wins.
    if (type == kSpeakPermission) is_speak_open_ = is_open;
  }
}

}  // namespace velmo

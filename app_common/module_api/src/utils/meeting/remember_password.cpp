/*
 * Builds and updates the map under "auto_remember_password" in a meeting item, which describes an
 * option to remember the password: its label, visibility, tick, mode and the reason why it is
 * disabled. One function builds the map from the SDK's meeting info, one from a collected meeting,
 * and one copies it from a query result. The update functions then change single fields in place
 * and refuse an item without the map.
 */
#include "module_api/utils/meeting/remember_password.h"

#include <utility>

#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/server_switch.h"
#include "utils/meeting/meeting_item_parts.h"

namespace velmo_common::utils {
namespace {

constexpr int kRememberPassword = 0xD7C2B85F_id;

// The key of the option's map in the meeting item, and also of the mode inside that map.
constexpr char kOffer[] = "auto_remember_password";

constexpr char kDisableText[] = "auto_remember_password_reason_disable_text";
// kRemembered is the only mode that lets PasswordToRemember() pass a password on. kNotTicked is
// the only one that MakeOffer() shows without a tick, so mode 0 is ticked and mode 2 is not.
enum Mode : int32_t { kNotRemembered = 0, kRemembered = 1, kNotTicked = 2 };

Variant MakeOffer(bool show, int32_t mode, const std::string& disable_text) {
  return VariantMap{
      {"auto_remember_password_text", GetLocalizedString(kRememberPassword)},
      {"auto_remember_password_show", show},
      {kOffer, mode},
      {"auto_remember_password_check", mode != kNotTicked},
      {kDisableText, disable_text},
  };
}

Variant MakeDisabledOffer() {
  VELMO_LOG(Trace) << "disable remember ps when join.";
  Variant offer = MakeOffer(/*show=*/false, kNotRemembered, "");
  // MakeOffer() ticks the box for mode 0, because 0 != kNotTicked, so the tick has to be cleared
  // afterwards.
  offer.Set("auto_remember_password_check", false);
  return offer;
}

// The default of 0 keeps the option off unless the server sends another value.
bool IsSwitchedOn() { return GetUIControlConfigInt("pre-meeting", "auto_remember_password_when_join", 0) != 0; }

std::string PasswordToRemember(int32_t mode, const Variant& meeting) {
  return mode == kRemembered ? meeting.GetString("password") : std::string();
}

void ReportError(const char* type) {
  analytics::LogEventWithProperty("e#auto_remember_password_error", "error_type", type);
}

// Only reports: the offer is built from the same values afterwards. One meeting can cause both
// reports, for example mode 1 with a disable text and an empty password.
void ReportContradictions(const velmosdk::MeetingItemInfo& info) {
  const std::string& disable_text = info.auto_remember_password_reason_disable_text;
  if (info.auto_remember_password != kNotRemembered && !disable_text.empty()) {
    VELMO_LOG(Error) << "text should be empty when auto_remember_password = true, " << disable_text;
    ReportError("1");
  }
  if (info.auto_remember_password == kRemembered && info.password.empty()) {
    VELMO_LOG(Error) << "password is empty, when password save";
    ReportError("2");
  }
}

// Does not create a missing map, which would hold this one field and none of those that
// MakeOffer() sets.
bool UpdateOffer(Variant* meeting_item, const char* key, Variant value) {
  if (!meeting_item || !meeting_item->Has(kOffer)) {
    VELMO_LOG(Warning) << "not remember password";
    return false;
  }
  (*meeting_item)[kOffer].Set(key, std::move(value));
  return true;
}

}  // namespace

VariantMap MakeAutoRememberPassword(const velmosdk::MeetingItemInfo& info) {
  // The key is present in either case. If the switch is off or the meeting does not allow the
  // option, it holds a hidden, unticked offer, which UpdateOffer() can still find.
  if (!IsSwitchedOn() || !info.auto_remember_allowed) return {{kOffer, MakeDisabledOffer()}};
  VELMO_LOG(Trace) << "remote auto_remember_password: " << info.auto_remember_password
                   << ", meeting_code: " << info.meeting_code;
  ReportContradictions(info);
  return {
      {kOffer, MakeOffer(/*show=*/true, info.auto_remember_password, info.auto_remember_password_reason_disable_text)}};
}

void MakeCollectMeetingAutoRememberPassword(const Variant& collected, Variant& item) {
  if (!IsSwitchedOn() || !collected.Has(kOffer)) {
    item.Set(kOffer, MakeDisabledOffer());
    return;
  }
  const Variant& source = collected[kOffer];
  // The tick is derived again from this mode instead of being copied, so a source with mode 2
  // comes out unticked whatever its own tick says.
  const int32_t mode = source.GetInt32(kOffer);
  Variant offer = MakeOffer(/*show=*/false, mode, source.GetString("auto_remember_reason_disable_text"));
  offer.Set("password", PasswordToRemember(mode, collected));
  item.Set(kOffer, std::move(offer));
}

void MakeAutoRememberPasswordWhenQueryFinish(const Variant& result, Variant& item) {
  if (!result.Has(kOffer)) {
    // Drops an offer that `item` may hold from before, so that it does not pass for part of this
    // result.
    item.Remove(kOffer);
    return;
  }
  Variant offer = result[kOffer];
  offer.Set("password", PasswordToRemember(offer.GetInt32(kOffer), result));
  item.Set(kOffer, std::move(offer));
}

std::string GetAutoRememberPasswordDisableToast(const Variant& meeting_item) {
  return meeting_item.GetBoolean("need_auth") ? meeting_item[kOffer].GetString(kDisableText) : "";
}

// Once the text is empty, ShowAutoRememberPasswordDisableToastIfNeeded() shows nothing for this
// item. That function does not clear the text itself, so without this call it would show the toast
// each time.
void CleanAutoRememberPasswordDisableToast(Variant& meeting_item) {
  if (!meeting_item.Has(kOffer)) return;
  meeting_item[kOffer].Set(kDisableText, "");
  VELMO_LOG(Trace);
}

bool ShowAutoRememberPasswordDisableToastIfNeeded(framework::UIViewModel* view_model, const Variant& meeting_item) {
  const std::string reason = GetAutoRememberPasswordDisableToast(meeting_item);
  if (reason.empty()) return false;
  ShowToast(view_model, reason, kToastMs, /*flag=*/1);
  return true;
}

// Changes the tick but not the mode, so the two can differ afterwards.
bool UpdateAutoRememberPasswordChecked(Variant* meeting_item, bool checked) {
  return UpdateOffer(meeting_item, "auto_remember_password_check", checked);
}

// Stores the password. The label under "auto_remember_password_text" stays as it was.
bool UpdateAutoRememberPasswordText(Variant* meeting_item, const std::string& password) {
  return UpdateOffer(meeting_item, "password", password);
}

}  // namespace velmo_common::utils

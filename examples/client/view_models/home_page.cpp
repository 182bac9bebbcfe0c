/*
 * Keeps the code that the user types, and hands the matching meeting to the base class when "Join"
 * is pressed.
 */
#include "view_models/home_page.h"

#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/meeting/meeting_code.h"

namespace utils = velmo_common::utils;

namespace {

constexpr int kJoinFromHome = 1;
constexpr size_t kCodeLength = 9;

// Returns the meeting item for `code`. A real client looks it up in its meeting list.
framework::Variant FindMeeting(const std::string& code) {
  // Only the code varies. Every other field is fixed, so any code leads to the same meeting with
  // the id 4711.
  return base::variant::VariantMap{{"meeting_code", code},
                                   {"meeting_id", uint64_t{4711}},
                                   {"subject", "Plans for the harbour"},
                                   {"creator_nickname", "Grace"},
                                   {"creator_appid", "1"},
                                   {"creator_uid", "grace"},
                                   {"meeting_url", "https://meeting.example.com/harbour"}};
}

}  // namespace

void HomePage::HandleAction(int action, const framework::Variant* arguments) {
  if (action == kTypeCode && arguments) {
    code_ = arguments->AsStr();
    // The formatted code is for display only, while `code_` keeps the text as typed for the join.
    SetPropValue(kCode, utils::FormatMeetingCode(code_, 0));
    // "123456789" has nine characters and enables the button, while "12345678" does not.
    SetPropValue(kCanJoin, code_.size() == kCodeLength);
  } else if (action == kJoin) {
    NormalJoin(FindMeeting(code_));
  } else {
    // Also receives kTypeCode when it comes without a text.
    JoinMeetingBaseViewModel::HandleAction(action, arguments);
  }
}

int HomePage::JoinFrom() { return kJoinFromHome; }

std::string HomePage::JoinFromScheme() { return utils::pages::kHome; }

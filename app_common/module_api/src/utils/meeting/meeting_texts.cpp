/*
 * Builds localized wording around a meeting: the creator's name, the notice about a changed host
 * and the list of room access addresses. The texts are looked up by string id and filled with
 * named arguments. It also holds the two font sizes of the meeting list in one shared object,
 * which the setter replaces and the getters read.
 */
#include "module_api/utils/meeting/meeting_texts.h"

#include <utility>

#include "framework/models/members.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"

namespace velmo_common::utils {
namespace {

// The wording depends on the reason code, and the third text serves both reasons when the new
// host's name is missing.
constexpr int kNewHostForReason1 = 0x6922AC2A_id;
constexpr int kNewHostForReason2 = 0x072B4EE0_id;
constexpr int kHostRevoked = 0x82476E26_id;

// Room access has two sets of strings, one for plain text and one for calendar entries. Heading
// and line must come from the same set.
constexpr int kRoomAccessHeading = 0x9042D58D_id;
constexpr int kRoomAccessLine = 0xD41D2C51_id;
constexpr int kRoomAccessCalendarHeading = 0x9D7A6D1A_id;
constexpr int kRoomAccessCalendarLine = 0x790BFADD_id;

// Maps location codes to the ids of their display names. The lookup walks the whole table, so a
// new location needs only a new row.
constexpr std::pair<const char*, int> kRoomLocations[] = {
    {"beijing", 0xDB9829AD_id}, {"hk", 0x5412A9CC_id}, {"guangzhou", 0xF299B4D4_id}};

// Writes the heading once and then one formatted line per entry. No separator is added here, so
// any line break between entries has to be part of the localized strings.
std::string RoomAccessLines(const std::vector<velmosdk::RoomAccessEntry>& entries, int heading, int line) {
  std::string text = GetLocalizedString(heading);
  for (const auto& entry : entries) {
    text += FormatString(line)
                .Arg("mra_ip", entry.address)
                .Arg("mra_location", GetRoomAccessLocationText(entry.location))
                .Str();
  }
  return text;
}

// These sizes apply until SetMeetingListFontSize is called.
struct FontSizes {
  unsigned int subject = 14;
  unsigned int other = 12;
};

// Returns a reference, so assigning to the result changes the shared sizes.
FontSizes& ListFontSizes() { return ProcessSingleton<FontSizes>::Get(); }

}  // namespace

// Prefers the nickname that the members model has now. The one stored in the item is used if the
// creator has no uid or the model yields no name.
std::string GetMeetingCreatorRealtimeNickName(const Variant* meeting_item) {
  if (!meeting_item) return {};
  const std::string uid = meeting_item->GetString("creator_uid");
  if (!uid.empty()) {
    const auto creator = AskModel<Variant>(models::members::kGetUserByAppUid, Variant(), VariantMap{{"app_uid", uid}});
    const std::string nickname = creator.GetString("nickname");
    if (!nickname.empty()) return nickname;
  }
  return meeting_item->GetString("creator_nickname");
}

std::string GetHostRevokeWording(const Variant* data) {
  const int reason = data ? data->GetInt32("reason") : 0;
  // Null data counts as reason 0 and leaves here as well, so the pointer can be used below.
  if (reason != 1 && reason != 2) return {};
  const std::string nickname = data->GetString("new_host_nickname");
  if (nickname.empty()) return GetLocalizedString(kHostRevoked);
  // Reason 1 with the name "Ann" takes the first wording and reason 2 the second.
  return FormatString(reason == 1 ? kNewHostForReason1 : kNewHostForReason2).Arg("nickname", nickname).Str();
}

// No entries give an empty variant, not a map holding bare headings.
Variant MakeRoomAccessText(const std::vector<velmosdk::RoomAccessEntry>& entries) {
  if (entries.empty()) return {};
  // Calendar entries use escaped line feeds.
  return VariantMap{
      {"mra", RoomAccessLines(entries, kRoomAccessHeading, kRoomAccessLine) + "\n"},
      {"mra_ics", RoomAccessLines(entries, kRoomAccessCalendarHeading, kRoomAccessCalendarLine) + "\\n"},
  };
}

// Codes must match exactly, including case: "hk" is found, "HK" is not. An unknown code gives an
// empty text, and RoomAccessLines still writes the line for that entry.
std::string GetRoomAccessLocationText(const std::string& code) {
  for (const auto& [location, name] : kRoomLocations) {
    if (code == location) return GetLocalizedString(name);
  }
  return {};
}

// Returns the current size, which is 14 only until another is set: after
// SetMeetingListFontSize(16, 13) it returns 16.
unsigned int GetMeetingListDefaultSubjectFontSize() { return ListFontSizes().subject; }
unsigned int GetMeetingListDefaultExceptSubjectOtherFontSize() { return ListFontSizes().other; }

void SetMeetingListFontSize(unsigned int subject_size, unsigned int other_size) {
  ListFontSizes() = {subject_size, other_size};
}

}  // namespace velmo_common::utils

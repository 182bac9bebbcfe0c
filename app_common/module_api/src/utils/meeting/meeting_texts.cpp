#include "module_api/utils/meeting/meeting_texts.h"

#include <map>

#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils {
namespace {

constexpr int kRoomAccessHeading = 0x9042D58D_id;
constexpr int kRoomAccessLine = 0xD41D2C51_id;
constexpr int kRoomAccessCalendarHeading = 0x9D7A6D1A_id;
constexpr int kRoomAccessCalendarLine = 0x790BFADD_id;

constexpr int kBeijing = 0xDB9829AD_id;
constexpr int kHongKong = 0x5412A9CC_id;
constexpr int kGuangzhou = 0xF299B4D4_id;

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

}  // namespace

Variant MakeRoomAccessText(const std::vector<velmosdk::RoomAccessEntry>& entries) {
  if (entries.empty()) return {};
  // A calendar entry spells its line feeds.
  return VariantMap{
      {"mra", RoomAccessLines(entries, kRoomAccessHeading, kRoomAccessLine) + "\n"},
      {"mra_ics", RoomAccessLines(entries, kRoomAccessCalendarHeading, kRoomAccessCalendarLine) + "\\n"},
  };
}

std::string GetRoomAccessLocationText(const std::string& code) {
  static const std::map<std::string, int> kLocations = {
      {"beijing", kBeijing}, {"hk", kHongKong}, {"guangzhou", kGuangzhou}};
  const auto location = kLocations.find(code);
  return location == kLocations.end() ? std::string() : GetLocalizedString(location->second);
}

}  // namespace velmo_common::utils

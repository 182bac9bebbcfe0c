#pragma once

#include <gmock/gmock.h>

#include <cstdint>
#include <fstream>
#include <string>

#include "framework/models/in_meeting.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "util/file.h"

namespace velmo {

using platform_test::Map;

inline const std::string kPng = "\x89PNG\r\n\x1a\n....";
constexpr int32_t kOwnColor = 11, kOtherColor = 22, kReceiverColor = 33;

// A client with the chat's texts and colours. Its clocks stand at 1 January 2025, 0:00 UTC.
struct ChatTest : testing::Test {
  ChatTest() {
    client.texts = {
        {0x160FA156_id, "to"},           {0x0ACE08D7_id, "private"},   {0xB5A60BB7_id, "private, waiting"},
        {0xE3A3F4BD_id, "Waiting room"}, {0xC55EBC03_id, "Panelists"}, {0x151743C0_id, "Side room"},
    };
    client.colors = {{0x71F9E51E_id, kOwnColor}, {0x8F402C88_id, kOtherColor}, {0x5D8BBA51_id, kReceiverColor}};
    framework::Resource::InitInstance();
  }

  // Joins the meeting `id`, whose media room is 9. With a `main_id`, it is a breakout room of that meeting.
  void JoinMeeting(uint64_t id, uint64_t main_id = 0) {
    using namespace models::in_meeting;
    const Variant item = VariantMap{{"meeting_id", id}, {"main_meeting_id", main_id}};
    client.Answer(kIsInMeeting, true);
    client.Answer(kGetMeetingIdentity, VariantMap{{"meeting_id", id}});
    client.Answer(kGetRoomInfo, VariantMap{{"av_room_id", 9}});
    client.Answer(kGetCurrentMeeting, VariantMap{{"result", 0}, {"meeting_item", item}});
    client.Answer(kGetBreakoutRoomType, VariantMap{{"breakout_room_type", main_id ? 1 : 0}});
  }

  // Creates a file and its folders, and returns its path.
  static std::string WriteFile(const std::string& path, const std::string& content = kPng) {
    util::file::EnsureDirExist(util::file::GetParentDir(path));
    std::ofstream(path, std::ios::binary) << content;
    return path;
  }

  std::string Log() const {
    std::string text;
    for (const auto& line : client.log) text += line.text + "\n";
    return text;
  }

  platform_test::Client client;
  const std::string im_folder = ChatUtils::GetOrignIMDirPath();
};

// Returns the map that `json` describes, with the members of `changes` added or replaced.
inline Variant MapWith(const std::string& json, const Variant& changes) {
  Variant map = Map(json);
  EXPECT_TRUE(map.IsMap()) << json;
  for (const auto& [key, value] : changes.AsMap()) map.Set(key, value);
  return map;
}

// Checks the members that `json` lists and ignores all others. A null stands for a missing member.
inline void ExpectMembers(const Variant& actual, const std::string& json) {
  const Variant expected = MapWith(json, {});
  for (const auto& [key, value] : expected.AsMap()) EXPECT_EQ(actual[key], value) << key;
}

inline Variant TextElement(const std::string& text) {
  return VariantMap{{"elem_type", 0}, {"text_elem_content", text}};
}

inline Variant CustomElement(const std::string& description, const std::string& content = "",
                             const std::string& data = "") {
  return VariantMap{
      {"elem_type", 3}, {"custom_elem_desc", description}, {"custom_elem_ext", content}, {"custom_elem_data", data}};
}

inline Variant MessageOf(const VariantArray& elements, const std::string& fields = "{}") {
  return MapWith(fields, VariantMap{{"message_elem_array", elements}});
}

}  // namespace velmo

/*
 * Checks what the chat reports as statistics and what it hands to the chat record. The first half
 * turns messages, roles and waiting room state into string properties and compares them with the
 * expected codes. The second half follows messages into the record: the ids added to a call, the
 * struct filled for saving, and the keys by which two messages count as the same. Client answers
 * decide about policy, own role and meeting, and they carry over from one expectation to the next
 * within a test.
 */
#include <map>
#include <set>

#include "framework/models/chat_policy.h"
#include "framework/models/members.h"
#include "utils/chat/chat_test.h"

namespace velmo {
namespace {

struct ChatReports : ChatTest {
  static Variant Report(const Variant& message, const std::string& path = "") {
    std::map<std::string, std::string> properties;
    // The conversation id "waiting" stands for the waiting room in all reports. The "7" has to
    // equal the one given to GetOriginalPicFileName below, or the stored picture would not be
    // found.
    ChatUtils::GetReportInfo(message, properties, false, path, "waiting", "7");
    return VariantMap(properties.begin(), properties.end());
  }
};

TEST_F(ChatReports, PropertiesDescribeTheMessage) {
  client.Answer(models::chat_policy::kGetChatPolicy, 2);
  // The whole map is compared here, which also proves that a plain text message gets no emoji,
  // file or receiver properties.
  EXPECT_EQ(Report(MessageOf({TextElement("hi")}, R"({"message_conv_type": 2})")),
            Map(R"({"chat_setting": "2", "chat_private": "0", "message_type": "0", "situation": "1",
                    "message_source": "2"})"));

  const Variant face_a = Map(R"({"elem_type": 6, "face_elem_buf": "a"})");
  const Variant face_b = Map(R"({"elem_type": 6, "face_elem_buf": "b"})");
  // The two uids differ to show which part was read. A private message without a chat type uses
  // the description, chat type 10 uses the data, and chat type 2 reports no receiver at all.
  const Variant receiver = CustomElement(R"({"private_chat_user_info": {"app_id": "a", "app_uid": "in desc"}})", "",
                                         R"({"private_chat_user_info": {"app_uid": "in data"}})");
  // The emoji_mold is 1 for a message of type 1 with one face, 2 for several faces and 3 for faces
  // mixed with text. Of several faces, the last one gives the name. The clk_path repeats the
  // source for chat type 1, but is missing for types 4 and 12. A null demands that the property is
  // absent.
  const std::pair<Variant, const char*> kCases[] = {
      {MessageOf({face_a}, R"({"chat_type": 1, "message_send_from_type": 1})"),
       R"({"emoji_mold": "1", "emoji_name": "a", "clk_path": "1", "message_source": "1"})"},
      {MessageOf({face_a, face_b, receiver}, R"({"chat_type": 12, "message_send_from_type": 3})"),
       R"({"emoji_mold": "2", "emoji_name": "b", "clk_path": null, "message_source": "3", "to_uid": null})"},
      {MessageOf({TextElement("hi"), face_a}, R"({"chat_type": 12})"), R"({"emoji_mold": "3"})"},
      {MessageOf({}, R"({"chat_type": 1, "message_send_from_type": 2})"), R"({"emoji_mold": null, "clk_path": "2"})"},
      {MessageOf({}, R"({"chat_type": 4, "message_send_from_type": 2})"), R"({"file_size": null, "clk_path": null})"},
      {MessageOf({face_a, receiver}, R"({"message_conv_type": 1})"),
       R"({"chat_private": "1", "to_appid": "a", "to_uid": "in desc"})"},
      {MessageOf({receiver}, R"({"message_conv_type": 1, "chat_type": 10})"),
       R"({"to_appid": "", "to_uid": "in data"})"},
      {MessageOf({face_a, receiver}, R"({"message_conv_type": 1, "chat_type": 2})"), R"({"to_uid": null})"},
  };
  for (const auto& [message, expected] : kCases) {
    SCOPED_TRACE(message.ToString());
    ExpectMembers(Report(message), expected);
  }
}

TEST_F(ChatReports, PictureSizeComesFromTheStoredFileIfThereIsOne) {
  const Variant message =
      MessageOf({Map(R"({"elem_type": 1, "image_elem_orig_id": "id", "image_elem_orig_pic_size": 900,
                                             "image_elem_thumb_pic_size": 100})")},
                R"({"chat_type": 4})");
  // The path picks the size from the message: 100 for the thumbnail and 900 for the original, as
  // long as no file is stored.
  ExpectMembers(Report(message, "thumb_x"), R"({"file_size": "100", "file_format": "5"})");
  EXPECT_EQ(Report(message, "original_x")["file_size"], "900");
  // Once the original exists on disk, its real size of 12 bytes replaces the 900 that the message
  // claims.
  WriteFile(ChatUtils::GetOriginalPicFileName("id", "7"));
  client.Run(10);
  EXPECT_EQ(Report(message, "original_x")["file_size"], std::to_string(kPng.size()));
}

TEST_F(ChatReports, SituationAndConditionTellTheWaitingRoomApart) {
  const Variant message = Map(R"({"message_conv_id": "waiting"})");
  EXPECT_EQ(ChatUtils::GetSituation(message, "waiting"), "1");
  client.Answer(models::members::kGetSelf, Map(R"({"host": true})"));
  EXPECT_EQ(ChatUtils::GetSituation(message, "waiting"), "2");
  // Even for a host, a missing conversation id and an empty waiting room id must not count as a
  // match.
  EXPECT_EQ(ChatUtils::GetSituation(Map("{}"), ""), "1");

  const std::pair<int, const char*> kConditions[] = {{0, "0"}, {1, "1"}, {3, "2"}, {6, "2"}, {7, "1"}};
  for (const auto& [type, condition] : kConditions) {
    const Variant selection = VariantMap{{"status", type}};
    EXPECT_EQ(ChatUtils::GetChatCondition(false, &selection), condition) << type;
    // With the first argument true, the status no longer matters: 0, 3 and 6 give "1" as well.
    EXPECT_EQ(ChatUtils::GetChatCondition(true, &selection), "1");
  }
  // In the waiting room the user's own state decides, so the situation is "2" although the
  // conversation id does not match.
  client.Answer(models::in_meeting::kGetWaitingRoomState, 1);
  EXPECT_EQ(ChatUtils::GetSituation(message, "other"), "2");
  EXPECT_EQ(ChatUtils::GetChatCondition(true, nullptr), "2");
  EXPECT_EQ(ChatUtils::GetChatCondition(false, nullptr), "1");
}

TEST_F(ChatReports, ActionReportsBothRoles) {
  // Several roles share a code, for example 3 and 7 both become "3", so the reported value cannot
  // be turned back into a role.
  const std::pair<int, const char*> kRoles[] = {{1, "0"}, {2, "1"}, {3, "3"}, {4, "2"}, {6, "2"}, {7, "3"}};
  for (const auto& [number, reported] : kRoles) {
    const auto role = static_cast<velmosdk::RoleType>(number);
    // The comparison covers the whole event, so the role kRoleTypeNone has to leave out
    // webinar_ope_role instead of reporting a code for it.
    ChatUtils::ReportChatAction("event", role, velmosdk::kRoleTypeNone);
    EXPECT_EQ(client.events.back(),
              (platform_test::Event{"event", {{"webinar_role", reported}, {"c_cpu_arch", "x86"}}}));
    ChatUtils::ReportChatAction("event", velmosdk::kRoleTypeHost, role);
    EXPECT_EQ(client.events.back().properties["webinar_ope_role"], reported);
  }
}

using ChatRecord = ChatTest;

TEST_F(ChatRecord, CallsGetTheIdsOfTheMainMeeting) {
  // Takes the parameters by value because the call adds ids to them in place. The returned copy
  // shows what was added, and the model must have received exactly the same.
  const auto sent = [&](Variant params) {
    Variant result;
    EXPECT_TRUE(ChatUtils::CallChatRecord(3, &params, &result));
    EXPECT_EQ(result, "saved");
    EXPECT_EQ(client.Calls(models::kChatRecord, 3).back(), params);
    return params;
  };
  client.Answer(models::kChatRecord, 3, "saved");
  EXPECT_FALSE(ChatUtils::CallChatRecord(3, nullptr, nullptr));
  // Outside a meeting there are no ids to add.
  EXPECT_EQ(sent(Map("{}")), Map("{}"));
  JoinMeeting(77);
  EXPECT_EQ(sent(Map("{}")), Map(R"({"meeting_id": "77", "media_room_id": "9"})"));
  // A meeting_id given by the caller is kept, and then the media room is not added either.
  // Parameters that are no map pass through unchanged.
  EXPECT_EQ(sent(Map(R"({"meeting_id": "1"})")), Map(R"({"meeting_id": "1"})"));
  EXPECT_EQ(sent(Map("[1]")), Map("[1]"));
  // In breakout room 77 of meeting 5, the record belongs to the main meeting, so 5 is sent.
  JoinMeeting(77, 5);
  EXPECT_EQ(sent(Map("{}"))["meeting_id"], "5");
}

TEST_F(ChatRecord, SaveRecordKeepsTheTransferIdsOutOfTheJson) {
  const char* kStored = R"({"message_conv_type": 1, "message_seq": 2, "message_rand": 3, "message_server_time": 4,
                            "message_is_from_self": true, "message_status": 6})";
  velmosdk::plugin::ChatRecordPluginSaveInfo record;
  // The message below contains neither of these two fields, so their values have to survive the
  // call.
  record.conversation_id = "kept";
  record.receiving_id = 8;
  ChatUtils::InitStructByMessage(MapWith(kStored, Map(R"({"sending_id": 7})")), record);
  // The sending_id 7 goes into the struct but not into the JSON. Parsing the JSON first makes the
  // comparison independent of its layout, which the next line checks for line breaks.
  EXPECT_EQ(Map(record.message), Map(kStored));
  EXPECT_THAT(record.message, testing::HasSubstr("\n"));
  EXPECT_EQ(std::tie(record.conversation_type, record.sequence, record.random, record.server_time, record.sending_id,
                     record.receiving_id),
            std::make_tuple(1u, 2u, 3u, 4u, 7u, 8u));
  EXPECT_EQ(std::tie(record.conversation_id, record.is_from_self, record.status), std::make_tuple("kept", true, 6));
}

TEST_F(ChatRecord, GroupMessagesAreIdentifiedByFewerKeysThanPrivateOnes) {
  const std::set<std::string> kGroupKeys = {"message_conv_type", "message_conv_id", "message_seq"};
  for (int type : {1, 2}) {
    const Variant message = MapWith(R"({"message_conv_id": "c", "message_is_from_self": true, "message_seq": 2,
                                        "message_rand": 3, "message_server_time": 4})",
                                    VariantMap{{"message_conv_type", type}});
    // The locator holds the same six values under names of its own.
    const Variant locator = MapWith(R"({"message_locator_conv_id": "c", "message_locator_is_self": true,
        "message_locator_seq": 2, "message_locator_rand": 3, "message_locator_time": 4})",
                                    VariantMap{{"message_locator_conv_type", type}});
    EXPECT_TRUE(ChatUtils::IsSameCallbackMessage(message, message));
    EXPECT_TRUE(ChatUtils::IsSameMsg(locator, message));
    for (const auto& [key, value] : message.AsMap()) {
      // Type 2 compares three keys and type 1 all six. A message_rand of 99 instead of 3 thus
      // still means the same message for type 2, but another one for type 1.
      const bool ignored = type == 2 && !kGroupKeys.count(key);
      Variant other = message;
      other.Set(key, 99);
      EXPECT_EQ(ChatUtils::IsSameCallbackMessage(message, other), ignored) << key;
      EXPECT_EQ(ChatUtils::IsSameMsg(locator, other), ignored) << key;
      // A message that lacks a needed key does not even equal itself, so two incomplete messages
      // are never taken for the same.
      other.Remove(key);
      EXPECT_EQ(ChatUtils::IsSameCallbackMessage(other, other), ignored) << key;
    }
  }
}

TEST_F(ChatRecord, ControllerComesFromThePlugin) {
  velmosdk::plugin::IChatRecordController controller;
  client.Answer(&velmosdk::plugin::ChatServicePlugin::GetRecordController, &controller);
  EXPECT_EQ(ChatUtils::GetChatRecordController(), &controller);
  // Without the plugin the result is null, so callers have to check it.
  client.SetPlugin<velmosdk::plugin::ChatServicePlugin>(nullptr);
  EXPECT_EQ(ChatUtils::GetChatRecordController(), nullptr);
}

}  // namespace
}  // namespace velmo

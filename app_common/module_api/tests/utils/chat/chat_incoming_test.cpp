/*
 * Checks how received messages are prepared: system elements are dropped, the JSON in a message's
 * last element is spread over the message, and its text may give way to a localized one. The tests
 * build messages with the helpers of ChatTest, hand them to ChatUtils and compare what it returns
 * or changes in place. The fixture's client supplies texts, login and model answers, so these have
 * to be set before the call that reads them.
 */
#include "framework/models/in_meeting_chat.h"
#include "utils/chat/chat_test.h"

namespace velmo {
namespace {

using IncomingMessage = ChatTest;

TEST_F(IncomingMessage, SystemElementsAndEmptyMessagesAreRemoved) {
  const Variant system5 = Map(R"({"elem_type": 5})"), system8 = Map(R"({"elem_type": 8})");
  const Variant text = TextElement("hi"), custom = CustomElement("", "", "Bob");
  // Only the third message has anything left without its system elements, so it alone stays in the
  // batch. Its nickname comes from the data of the custom element.
  Variant batch = VariantArray{MessageOf({system8, system5}), Map("{}"), MessageOf({system5, text, system8, custom}),
                               MessageOf({}), MessageOf({system5})};
  EXPECT_EQ(ChatUtils::FilterSystemMessage(batch), 5);
  EXPECT_EQ(batch, VariantArray{MessageOf({text, custom}, R"({"nickname": "Bob"})")});

  Variant empty = VariantArray{}, map = MessageOf({system5});
  EXPECT_EQ(ChatUtils::FilterSystemMessage(empty), 8);
  // A single message in place of an array is refused with -1 and stays as it was, system element
  // included.
  EXPECT_EQ(ChatUtils::FilterSystemMessage(map), -1);
  EXPECT_EQ(map, MessageOf({system5}));
}

TEST_F(IncomingMessage, FieldsOfTheLastElementAreCopiedIntoTheMessage) {
  JoinMeeting(77);
  // Neither 18446744073709551615 nor 9223372036854775808 fits a signed 64-bit integer, so both
  // have to stay unsigned on their way through the JSON.
  const char* kCopied = R"({"chat_type": 12, "group_id": "g", "room_type": 1, "face_type": "f", "receiver_type": 3,
      "app_id": "app", "app_uid": "u1", "instance_id": 4, "user_type": 5, "role_type": 6,
      "av_uid": 18446744073709551615,
      "chat_control_info": {"app_id": "a", "app_uid": "b", "client_time": 1, "message_seq": 2,
                            "message_rand": 9223372036854775808, "message_time": 4}})";
  const Variant json =
      MapWith(kCopied, Map(R"({"sender_info": {"user_district": 8, "avatar_type": 9, "avatar_token": "t"}})"));
  Variant message = MessageOf({TextElement("hi"), CustomElement(json.ToString(), "", "Bob")}, R"({"nickname": ""})");
  ChatUtils::FindRealMessage(&message);
  message.Remove("message_elem_array");
  // The members of sender_info land directly in the message, without the map around them. The
  // layout type repeats the chat type 12, suuid joins app_id and app_uid to "app_u1", and the
  // media room 9 of the joined meeting is written as a string.
  EXPECT_EQ(message, MapWith(kCopied, Map(R"({"layout_type": 12, "suuid": "app_u1", "user_district": 8,
      "avatar_type": 9, "avatar_token": "t", "nickname": "Bob", "media_room_id": "9"})")));

  ChatUtils::FindRealMessage(nullptr);
  // Neither a plain text element nor broken JSON supplies any fields. The chat type then falls
  // from 4 to 0, the media room is still written, and the nickname Bob is not taken over.
  for (const Variant& last : {TextElement("hi"), CustomElement("{", "", "Bob")}) {
    message = MessageOf({last}, R"({"chat_type": 4})");
    ChatUtils::FindRealMessage(&message);
    EXPECT_EQ(message, MessageOf({last}, R"({"chat_type": 0, "media_room_id": "9"})"));
  }
}

TEST_F(IncomingMessage, ChatTypeDecidesWhatHappensToTheTextElement) {
  client.texts[0x7B3BFB20_id] = "packet";
  // Supported types keep their number, and 1, 4 and 13 also blank the text. Of the unsupported
  // ones, 2 and 9 swap the text for the localized one, while the rest leave it alone.
  const struct {
    std::vector<int> types;
    bool supported;
    const char* text;
  } kCases[] = {{{0, 11, 12}, true, "hi"},
                {{1, 4, 13}, true, ""},
                {{2, 9}, false, "packet"},
                {{3, 5, 6, 7, 8, 10, 14}, false, "hi"}};
  for (const auto& c : kCases) {
    for (int type : c.types) {
      SCOPED_TRACE(type);
      const Variant json = VariantMap{{"chat_type", type}};
      Variant message = MessageOf({TextElement("hi"), CustomElement(json.ToString())}, R"({"group_id": "old"})");
      ChatUtils::FindRealMessage(&message);
      EXPECT_EQ(message["message_elem_array"][0].GetString("text_elem_content"), c.text);
      EXPECT_EQ(message["chat_type"], c.supported ? type : 0);
      EXPECT_EQ(message.Has("layout_type"), c.supported);
      // The JSON has no group_id, yet a supported type replaces the old value with an empty one.
      // An unsupported type leaves it in place.
      EXPECT_EQ(message["group_id"], c.supported ? "" : "old");
      EXPECT_EQ(ChatUtils::IsRedPacketReceiptType(static_cast<Chat::ChatElemBizType>(type)), type == 3 || type == 10);
    }
  }
}

TEST_F(IncomingMessage, RedPacketTextTellsOwnPacketsFromOthers) {
  client.LogIn();
  // The placeholder {app_name} is filled from a localized text of its own, which turns the first
  // entry into "Sent in Velmo".
  client.texts.insert({{0xACC0A67A_id, "Sent in {app_name}"}, {0x7B3BFB20_id, "Received"}, {0xDD7E21D7_id, "Velmo"}});
  // Both ids have to match the logged-in user for a packet to count as their own. One differing id
  // is enough to get the other text.
  const std::pair<const char*, const char*> kCases[] = {
      {R"({"sender_info": {"app_id": "app", "app_uid": "uid"}})", "Sent in Velmo"},
      {R"({"sender_info": {"app_id": "other", "app_uid": "uid"}})", "Received"},
      {R"({"sender_info": {"app_id": "app", "app_uid": "other"}})", "Received"},
  };
  for (const auto& [data, text] : kCases) {
    VariantArray elements = {TextElement(""), CustomElement("", "", data)};
    ChatUtils::ChangeRedPacketDefaultText(elements);
    EXPECT_EQ(elements[0], TextElement(text));
  }
}

TEST_F(IncomingMessage, BusinessTipFallsBackToItsDefaultContent) {
  const char* kTip = R"({"biz_type": 2, "default_content": "default"})";
  // The tip sits in the middle element, so the empty map in the later custom element must not hide
  // it.
  const VariantArray elements = {TextElement("hi"), CustomElement("", kTip), CustomElement("", "{}")};
  EXPECT_EQ(ChatUtils::GetMsgBusinessTipContent(elements), "default");
  // An answer for another biz_type, here 3 instead of 2, is ignored and the default content stays.
  client.Answer(models::in_meeting_chat::kGetBusinessTip, Map(R"({"biz_type": 3, "content": "other"})"));
  EXPECT_EQ(ChatUtils::GetMsgBusinessTipContent(elements), "default");
  client.Answer(models::in_meeting_chat::kGetBusinessTip, Map(R"({"biz_type": 2, "content": "tip"})"));
  EXPECT_EQ(ChatUtils::GetMsgBusinessTipContent(elements), "tip");
  EXPECT_EQ(client.Calls(models::in_meeting_chat::kGetBusinessTip).back(), Map(kTip));
  // Content that is valid JSON but no map gives an empty tip.
  EXPECT_EQ(ChatUtils::GetMsgBusinessTipContent({CustomElement("", "[]")}), "");
}

}  // namespace
}  // namespace velmo

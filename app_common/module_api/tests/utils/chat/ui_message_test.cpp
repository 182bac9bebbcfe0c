// Follows each kind of message from the plug-in's record to the UI message.

#include "framework/models/chat.h"
#include "framework/models/members.h"
#include "module_api/utils/chat/chat_message_tools.h"
#include "testing/people.h"
#include "utils/chat/chat_test.h"

namespace velmo {
namespace {

using namespace Chat;
using testing::ElementsAre;

// Offers two routes to a UI message: Convert passes the fields straight to the converter, while
// Receive first runs the filtering that a chat module does.
struct UiMessage : ChatTest {
  static Variant Convert(const std::string& fields, bool view_flag = false) {
    return ChatMessageTools::ConvertToUIMsg(kChatElemBizTypeText, MessageOf({TextElement("hi")}, fields), view_flag);
  }

  // Does what a chat module does with a received message, whose last element describes the sender.
  static Variant Receive(int chat_type, VariantArray elements, bool view_flag = false) {
    const Variant sender = MapWith(R"({"app_id": 1400, "app_uid": "u1"})", VariantMap{{"chat_type", chat_type}});
    // This element has to come last to be taken as the sender. Its third argument becomes the
    // name, which is why the tests expect "Bob" without setting a nickname.
    elements.push_back(CustomElement(sender.ToString(), "", "Bob"));
    Variant batch = VariantArray{MessageOf(elements, R"({"message_conv_type": 2, "local_msg_id": 42})")};
    ChatUtils::FilterSystemMessage(batch);
    // Changes the message in place. It needs the filter to have kept the message, since the batch
    // holds just this one.
    ChatUtils::FindRealMessage(&batch[0]);
    // Only file messages get their type set here, so the UI message of an app card shows chat_type
    // 0.
    if (chat_type == kChatElemBizTypeFile) batch[0].Set("chat_type", chat_type);
    return ChatMessageTools::ConvertToUIMsg(chat_type, batch[0], view_flag);
  }

  // The two JSON arguments have separate roles: the first carries the meeting id, the second
  // describes the file.
  static Variant ReceiveFile(const Variant& file, bool view_flag = false) {
    const std::string content = Variant(VariantMap{{"file_info", file}}).ToString();
    return Receive(kChatElemBizTypeFile, {CustomElement(R"({"main_meeting_id": "5"})", content)}, view_flag);
  }
};

TEST_F(UiMessage, GroupMessageCarriesItsIdsSenderAndTime) {
  client.Answer(models::members::kGetSelf, Map(R"({"co_host": true})"));
  // Compares the whole map, so a member that is added or lost fails the test. The nickname becomes
  // msg_sender, and the numeric local_msg_id becomes the string msg_id. The time 1735722300 lies
  // 32700 seconds after midnight UTC, which is 9 hours and 5 minutes and hence "09:05".
  EXPECT_EQ(Convert(R"({"message_conv_id": "g", "message_conv_type": 2, "message_seq": 5, "message_rand": 6,
      "message_server_time": 1735722300, "message_status": 2, "local_msg_id": 12345, "nickname": "Ann",
      "avatar_info": {"a": 1}, "app_id": "app", "app_uid": "u1", "instance_id": 1, "user_type": 2, "role_type": 3,
      "av_uid": 4, "group_id": "g1", "meeting_id": 77})"),
            Map(R"({"message_conv_id": "g", "message_conv_type": 2, "message_seq": 5, "message_rand": 6,
      "message_server_time": 1735722300, "msg_format_time": "09:05", "message_status": 2, "msg_id": "12345",
      "avatar_info": {"a": 1}, "app_id": "app", "app_uid": "u1", "instance_id": 1, "user_type": 2, "role_type": 3,
      "av_uid": 4, "group_id": "g1", "meeting_id": 77, "self_is_host": true, "chat_type": 0, "layout_type": 0,
      "msg_type": 0, "sub_type": 0, "is_waiting_room_msg": false, "private_chat_label": "", "msg_receiver": "",
      "send_to_label": "", "receiver_color": 0, "receiver_type": 0, "msg_is_self": false, "msg_content": [],
      "msg_sender": "Ann", "sender_color": 22})"));
  // Without a nickname the sender falls back to message_sender. A null in the expected JSON stands
  // for a member without a value.
  ExpectMembers(Convert(R"({"message_conv_type": 3, "message_sender": "id7"})"),
                R"({"msg_type": null, "msg_id": null, "app_id": null, "msg_sender": "id7"})");
  // Room type 1 alone turns the receiver into the waiting room, and an id that is already a string
  // is passed on unchanged.
  ExpectMembers(Convert(R"({"message_conv_type": 2, "room_type": 1, "local_msg_id": "abc"})"),
                R"({"is_waiting_room_msg": true, "receiver_type": 3, "msg_receiver": "Waiting room",
                    "send_to_label": "to", "receiver_color": 33, "msg_id": "abc"})");
}

TEST_F(UiMessage, IdsKeepAll64Bits) {
  // The values are 2^63 + 1, 2^63 and 2^64 - 1. None fits a signed 64-bit integer, and a double
  // would round the first one to the second.
  const char* kIds = R"({"message_seq": 9223372036854775809, "message_rand": 9223372036854775808,
                         "av_uid": 18446744073709551615})";
  ExpectMembers(Convert(kIds), kIds);
}

TEST_F(UiMessage, OwnNameIsShownWithTheViewFlagOrOnMessagesToEveryone) {
  // Without the view flag, the own name is hidden for receiver types 0 and 4 but shown for 2 and
  // 5. The flag shows it for type 0 too, and then in the own color rather than the other one.
  const struct {
    int receiver_type;
    bool view_flag;
    const char* sender;
    int color;
  } kCases[] = {{0, false, "", 0},
                {4, false, "", 0},
                {0, true, "Ann", kOwnColor},
                {2, false, "Ann", kOtherColor},
                {5, false, "Ann", kOtherColor}};
  for (const auto& c : kCases) {
    const Variant message = MapWith(R"({"message_conv_type": 2, "message_is_from_self": true, "nickname": "Ann"})",
                                    VariantMap{{"receiver_type", c.receiver_type}});
    const Variant ui = Convert(message.ToString(), c.view_flag);
    EXPECT_EQ(ui["msg_sender"], c.sender) << c.receiver_type;
    EXPECT_EQ(ui["sender_color"], c.color) << c.receiver_type;
  }
}

TEST_F(UiMessage, PrivateMessageFindsItsReceiver) {
  platform_test::People people(client);
  // Shares the app_uid with Bob but not the app_id, so a lookup that compares only the app_uid
  // would find the wrong person.
  people[1] = Map(R"({"app_id": "other", "app_uid": "u2", "nickname": "Namesake"})");
  people[2] = Map(R"({"app_id": "app", "app_uid": "u2", "nickname": "Bob"})");
  people[3] = Map(R"({"unique_id": "x3", "nickname": "Cy"})");
  // Has the same account as Bob but another name, which shows which list was searched: only
  // receiver type 7 yields "H".
  client.Answer(models::members::kGetWaitingRoomHosts, Map(R"([{"app_id": "app", "app_uid": "u2", "nickname": "H"}])"));
  // Knows the single conversation "c". For other ids it returns false and leaves the peer
  // untouched.
  client.Answer(models::chat::kGetConversationPeer, [](const Variant* id, Variant* peer) {
    if (*id == "c") *peer = Map(R"({"app_id": "app", "app_uid": "u2"})");
    return *id == "c";
  });
  // A unique id is preferred to the account from the conversation, and if nobody has it, the
  // app_uid "u2" serves as the name. An unknown conversation gives an empty receiver and type 1
  // instead of 7. A receiver already stored in the message is kept without a lookup. The
  // parentheses of the first label are written as JSON escapes because a closing one followed by a
  // quote would end the raw string; the last entry uses its own delimiter instead.
  const std::pair<const char*, const char*> kCases[] = {
      {"{}", R"({"msg_type": 2, "receiver_type": 1, "msg_receiver": "Bob", "send_to_label": "to", "receiver_color": 33,
          "private_chat_label": " \u0028private\u0029",
          "private_chat_user_info": {"app_id": "app", "app_uid": "u2", "nickname": "Bob"}})"},
      {R"({"unique_id": "x3"})", R"({"msg_receiver": "Cy"})"},
      {R"({"unique_id": "gone"})", R"({"msg_receiver": "u2", "private_chat_user_info": {}})"},
      {R"({"receiver_type": 7})", R"({"msg_receiver": "H", "receiver_type": 7, "private_chat_user_info": {}})"},
      {R"({"message_conv_id": "unknown", "receiver_type": 7})",
       R"({"msg_receiver": "", "send_to_label": "to", "receiver_type": 1, "private_chat_user_info": {}})"},
      {R"({"msg_receiver": "Di", "private_chat_user_info": {"a": 1}, "receiver_type": 7})",
       R"({"msg_receiver": "Di", "private_chat_user_info": {"a": 1}, "receiver_type": 1})"},
      {R"({"message_is_from_self": false, "room_type": 1})",
       R"json({"msg_receiver": "", "send_to_label": "", "receiver_color": 0,
               "private_chat_label": " (private, waiting)"})json"},
  };
  for (const auto& [fields, expected] : kCases) {
    SCOPED_TRACE(fields);
    // The fields of the case override these defaults, as in the last one, where
    // message_is_from_self turns false.
    const Variant message =
        MapWith(R"({"message_conv_type": 1, "message_conv_id": "c", "message_is_from_self": true})", Map(fields));
    ExpectMembers(Convert(message.ToString()), expected);
  }
}

TEST_F(UiMessage, RevokedMessageShowsWhoRevokedItInsteadOfItsContent) {
  client.texts[0xD0ACBDED_id] = "You";
  client.texts[0x7BAF9134_id] = " revoked";
  // Status 6 marks the message as revoked. The text is the name followed by " revoked", whose
  // leading space belongs to the stored text, and file_info must be gone so that no bubble is
  // left.
  Variant file = MessageOf({CustomElement("{}", "{}")}, R"({"chat_type": 8, "message_status": 6, "nickname": "Ann"})");
  ExpectMembers(
      ChatMessageTools::ConvertToUIMsg(8, file, false),
      R"({"msg_type": 1, "file_info": null, "msg_content": [{"item_type": 0, "item_content": "Ann revoked"}]})");
  // For an own message "You" replaces the name, while the label of a private message stays.
  ExpectMembers(Convert(R"({"message_status": 6, "message_conv_type": 1, "message_is_from_self": true})"),
                R"({"msg_type": 1, "send_to_label": "to",
                    "msg_content": [{"item_type": 0, "item_content": "You revoked"}]})");
}

TEST_F(UiMessage, TypesWithoutAKindGiveNull) {
  const Variant message = MessageOf({Map(R"({"elem_type": 1})")});
  // The second round must give the same nulls and the same four log entries, so a failed lookup
  // leaves nothing behind that changes the next one.
  for (int round = 0; round < 2; ++round) {
    EXPECT_TRUE(ChatMessageTools::ConvertToUIMsg(5, message, false).IsNull());
    EXPECT_TRUE(ChatMessageTools::toUIMsg(0, message, false).IsNull());
    EXPECT_THAT(client.TakeLog(),
                ElementsAre(" unsupported chat_type: 5", "ConvertToUIMsg error: chat_type =5",
                            " createChatMessage error: default elem_type 0", "toUIMsg error: elem_type =0"));
  }
  EXPECT_TRUE(ChatMessageTools::ParseContent(1, message).IsNull());
  // The two functions count differently: toUIMsg takes an element type and ConvertToUIMsg a chat
  // type. Element type 1 and chat type 4 both mean a picture and must give the same result.
  EXPECT_EQ(ChatMessageTools::toUIMsg(1, message, false), ChatMessageTools::ConvertToUIMsg(4, message, false));
}

TEST_F(UiMessage, Notice) {
  // The segments are JSON text inside the JSON of the notice, so they are parsed in a second step
  // that can fail on its own.
  const auto segmented = [](const char* segments) {
    return MapWith(R"({"notice_version": 1, "notice_type": 1})", VariantMap{{"notice_content", segments}}).ToString();
  };
  // Segments of type 0 and 2 are joined, while type 1, a missing type and the bare number are
  // skipped, so "A" and "C" give "AC". Unreadable segments still give one empty item, whereas an
  // empty list, a missing notice_version or broken outer JSON gives none.
  const std::pair<std::string, const char*> kCases[] = {
      {R"({"notice_version": 1, "notice_content": "Hello"})", R"([{"item_type": 0, "item_content": "Hello"}])"},
      {segmented(R"([{"type": 0, "content": "A"}, {"type": 1, "content": "B"}, {"content": "X"}, 7,
                     {"type": 2, "content": "C"}])"),
       R"([{"item_type": 0, "item_content": "AC"}])"},
      {segmented("not JSON"), R"([{"item_type": 0, "item_content": ""}])"},
      {segmented("[]"), "[]"},
      {R"({"notice_content": "Hello"})", "[]"},
      {"{", "[]"},
  };
  for (const auto& [content, items] : kCases)
    EXPECT_EQ(Receive(kChatElemBizTypeNotice, {CustomElement("", content)})["msg_content"], Map(items)) << content;
}

TEST_F(UiMessage, OpenAppCard) {
  // The app_info is itself JSON text within the card. Its empty night icon is to be replaced by
  // the day icon, and it receives the description of the card as "desc".
  const Variant card = MapWith(R"({"card_layout_type": 2, "description": "d", "image": "i", "title": " shared",
                                   "confirm_btn_text": "Open", "notify_desc": "n"})",
                               VariantMap{{"app_info", R"({"name": "Poll", "icon": "day", "night_icon": ""})"}});
  ExpectMembers(Receive(kChatElemBizTypeOpenApp, {CustomElement("", card.ToString())}),
                R"({"sub_type": 3, "chat_type": 0, "msg_content": [{"item_type": 4, "card_layout_type": 2,
      "description": "d", "image": "i", "title": "Bob shared", "is_custom_title": false, "confirm_btn_text": "Open",
      "notify_desc": "n", "icon_name": "Poll", "icon_url": "day", "night_icon_url": "day",
      "app_info": {"name": "Poll", "icon": "day", "night_icon": "", "desc": "d"}}]})");

  // A name of up to 10 characters is put in front of the title unchanged. A longer one is cut to 9
  // characters plus "...", so "0123456789a" becomes "012345678...". A custom title gets no name,
  // and a night icon that is given wins over the day icon.
  const struct {
    const char *nickname, *card, *expected;
  } kCases[] = {
      {"0123456789", R"({"title": "!"})", R"({"title": "0123456789!", "night_icon_url": ""})"},
      {"0123456789a", R"({"title": "!"})", R"({"title": "012345678...!"})"},
      {"Bob", R"({"title": "!", "is_custom_title": true, "card_layout_type": null})",
       R"({"title": "!", "card_layout_type": null})"},
      {"Bob", R"({"app_info": "{\"icon\": \"day\", \"night_icon\": \"night\"}"})", R"({"night_icon_url": "night"})"},
  };
  for (const auto& c : kCases) {
    // Calls the parser directly without a sender element, so the name has to come from the
    // nickname of the message.
    Variant message = MessageOf({CustomElement("", c.card)});
    message.Set("nickname", c.nickname);
    ExpectMembers(ChatMessageTools::ParseContent(kChatElemBizTypeOpenApp, message)[0], c.expected);
  }
}

TEST_F(UiMessage, ImageShowsStoredFilesAndTheDownloadStatusOfTheRest) {
  // Supplies the meeting id for status requests about messages that carry none.
  JoinMeeting(77);
  client.Answer(models::chat::kGetPictureDownloadStatus,
                Map(R"({"thumb_download_status": 1, "large_download_status": 2, "orig_download_status": 3})"));
  const std::string stored = WriteFile(im_folder + "/a.png");
  // The three sizes differ on purpose. The thumb names an existing file but has no URL and a
  // height of 0, and it is expected without a path. The large picture names a file that does not
  // exist. Only the orig entry is complete and has its file on disk.
  const Variant image = MapWith(R"({"elem_type": 1,
      "image_elem_thumb_id": "t", "image_elem_thumb_pic_width": 200, "image_elem_thumb_pic_height": 0,
      "image_elem_large_id": "l", "image_elem_large_url": "lu", "image_elem_large_path": "/gone.png",
      "image_elem_orig_id": "o", "image_elem_orig_url": "ou", "image_elem_orig_pic_width": 8,
      "image_elem_orig_pic_height": 6})",
                                VariantMap{{"image_elem_thumb_path", stored}, {"image_elem_orig_path", stored}});

  // The text in front of the picture must not show up: the content holds the picture alone.
  const Variant ui = Receive(kChatElemBizTypeImage, {TextElement("Please upgrade"), image});
  ExpectMembers(ui, R"({"chat_type": 4, "layout_type": 4, "sub_type": 1, "msg_sender": "Bob", "app_id": "1400"})");
  // Thumb and large keep the statuses 1 and 2 from the client, while the stored orig file turns
  // its 3 into 0 and fills both orig_path and send_orig_path.
  EXPECT_EQ(ui["msg_content"],
            VariantArray{MapWith(R"({"item_type": 3, "thumb_id": "t", "thumb_url": "", "thumb_download_status": 1,
                "large_id": "l", "large_url": "lu", "large_download_status": 2,
                "orig_id": "o", "orig_url": "ou", "orig_download_status": 0, "orig_width": 8, "orig_height": 6})",
                                 VariantMap{{"orig_path", stored}, {"send_orig_path", stored}})});

  // Empties the stored file. It still exists, but a file without content must not be offered for
  // sending.
  WriteFile(stored, "");
  const Variant empty_file = ChatMessageTools::ParseContent(4, MessageOf({image}, R"({"meeting_id": "5"})"));
  EXPECT_FALSE(empty_file[0].Has("send_orig_path"));
  // The first request has the message id as a string and the meeting that was joined, the second
  // the meeting id of the message itself. This has to be checked before the calls below, because
  // they request a status again.
  EXPECT_THAT(client.Calls(models::chat::kGetPictureDownloadStatus),
              ElementsAre(Map(R"({"local_msg_id": "42", "meeting_id": "77"})"), Map(R"({"meeting_id": "5"})")));
  // Elements without a picture give one empty item, whereas a message without elements gives an
  // item with default values.
  EXPECT_EQ(ChatMessageTools::ParseContent(4, MessageOf({CustomElement("")})), Map("[{}]"));
  ExpectMembers(ChatMessageTools::ParseContent(4, Map("{}"))[0], R"({"item_type": 3, "orig_download_status": 3})");
}

TEST_F(UiMessage, FileHasAnItemAndABubble) {
  client.texts[0xAD63D344_id] = "Stop";
  // Holds the members that the content item and the bubble have in common. They are merged into
  // both expected maps.
  const char* kFile = R"({"id": "f", "size": 2048, "path": "p", "status": 7, "err_code": 1, "err_msg": "e",
                          "security": 2})";
  const Variant ui = ReceiveFile(MapWith(kFile, Map(R"({"name": "a.PDF", "progress": 0.5, "path_prefix_length": 3})")));
  EXPECT_EQ(ui["msg_content"], VariantArray{MapWith(kFile, Map(R"({"item_type": 6, "name": "a.PDF", "progress": 0.5,
                                                                   "path_prefix_length": 3})"))});
  // The bubble renames the name to title and the progress to progress_value. Half of 2048 bytes is
  // 1024, hence "1K/2K".
  EXPECT_EQ(ui["file_info"], MapWith(kFile, Map(R"({"item_type": 6, "title": "a.PDF", "icon_type": 4,
      "progress_visible": true, "progress_value": 0.5, "sub_title": "1K/2K", "main_meeting_id": "5",
      "operation_btn_info": {"visible": true, "type": 3, "placeholder_string": "Stop"}})")));

  // Broken JSON in either argument, or no custom element with content, leaves both the item list
  // and the bubble empty instead of half filled.
  for (const Variant& element : {CustomElement("{", "{}"), CustomElement("{}", "{"), TextElement("")})
    ExpectMembers(Receive(kChatElemBizTypeFile, {element}), R"({"msg_content": [], "file_info": {}})");
}

TEST_F(UiMessage, FileBubbleFollowsTheTransferStatus) {
  client.texts.insert({{0x1D5C41BB_id, "Cancel"},
                       {0x558FD07C_id, "Resend"},
                       {0xD931B38F_id, "Get"},
                       {0xAD63D344_id, "Stop"},
                       {0x34639E03_id, "cancelled"},
                       {0x01632BD9_id, "failed"},
                       {0x7FFA2F3B_id, "stopped"},
                       {0x4508AB58_id, "broken"},
                       {0x471A2071_id, "checking"},
                       {0x168964A8_id, "unsafe"}});
  // Describes a bubble as "bar|line|button", where a hidden button is in parentheses.
  const auto describe = [](const char* changes, bool view_flag) {
    // The case overrides these defaults. The progress stays above 0 in each case, so a hidden bar
    // cannot be explained by a transfer that has not begun.
    const Variant file = MapWith(R"({"size": 2048, "progress": 0.5, "err_msg": "too big"})", Map(changes));
    const Variant bubble = ReceiveFile(file, view_flag)["file_info"];
    const Variant& button = bubble["operation_btn_info"];
    const std::string label = button["type"].ToString() + button.GetString("placeholder_string");
    // The value must be 0 whenever the bar is hidden, or the view would receive progress for a bar
    // it does not show.
    EXPECT_EQ(bubble.GetDouble("progress_value") != 0, bubble.GetBoolean("progress_visible")) << changes;
    return (bubble.GetBoolean("progress_visible") ? "bar|" : "|") + bubble.GetString("sub_title") + "|" +
           (button.GetBoolean("visible") ? label : "(" + label + ")");
  };
  // The view flag hides the bar in each case and the button for statuses 0 to 4, but not for later
  // ones. Status 1 shows "1K/2K" at half progress and only the size when complete. Error 21006
  // shows the message from the record, 21001 a general text. Security 1 replaces the line for
  // statuses 5 and 9 but not for 3. The unknown status -1 still gives a bar, with the button
  // hidden.
  const struct {
    const char *file, *normal, *with_view_flag;
  } kCases[] = {
      {R"({"status": 0})", "bar|2K |3Cancel", "|2K |(3Cancel)"},
      {R"({"status": 1})", "bar|1K/2K|3Cancel", "|1K/2K|(3Cancel)"},
      {R"({"status": 1, "progress": 1})", "bar|2K |3Cancel", "|2K |(3Cancel)"},
      {R"({"status": 2})", "|2K cancelled|1Resend", "|2K cancelled|(1Resend)"},
      {R"({"status": 3, "security": 1})", "|2K |(0)", "|2K |(0)"},
      {R"({"status": 4, "err_code": 21001})", "|2K failed|1Resend", "|2K failed|(1Resend)"},
      {R"({"status": 4, "err_code": 21006})", "|2K too big|1Resend", "|2K too big|(1Resend)"},
      {R"({"status": 5})", "bar|2K |2Get", "|2K |2Get"},
      {R"({"status": 5, "security": 1})", "bar|unsafe|2Get", "|unsafe|2Get"},
      {R"({"status": 6})", "bar|2K |3Stop", "|2K |3Stop"},
      {R"({"status": 8})", "|2K stopped|2Get", "|2K stopped|2Get"},
      {R"({"status": 9, "security": 1})", "|unsafe|(0)", "|unsafe|(0)"},
      {R"({"status": 10})", "|2K broken|2Get", "|2K broken|2Get"},
      {R"({"status": 11})", "bar|2K |(0)", "|2K |(0)"},
      {R"({"status": 12})", "bar|2K checking|(0)", "|2K checking|(0)"},
      {R"({"status": 13})", "bar|2K |(0)", "|2K |(0)"},
      {R"({"status": -1})", "bar|2K |(0)", "|2K |(0)"},
  };
  for (const auto& c : kCases) {
    EXPECT_EQ(describe(c.file, false), c.normal) << c.file;
    EXPECT_EQ(describe(c.file, true), c.with_view_flag) << c.file;
  }
}

}  // namespace
}  // namespace velmo

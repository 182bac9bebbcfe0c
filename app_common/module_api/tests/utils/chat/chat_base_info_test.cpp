/*
 * Tests how a chat message is turned into a map of prefixed display fields, how its receiver is
 * named or set, and how picture ids are read from a cached message. Messages are written as JSON
 * and passed through ChatUtils, and the map that comes back is compared. The shared client
 * supplies texts, switches and model answers, which have to be set before the call that needs
 * them; recorded calls and the log are read after it.
 */
#include <memory>

#include "framework/models/chat_cache.h"
#include "framework/models/members.h"
#include "framework/models/private_chat.h"
#include "framework/models/self_info.h"
#include "utils/chat/chat_test.h"

namespace velmo {
namespace {

using MessageInfo = ChatUtils::MessageInfo;
using testing::HasSubstr;
using testing::Not;

struct BaseInfo : ChatTest {
  BaseInfo() {
    client.texts.insert({{0x2E4538DC_id, "I"},
                         {0x3403542E_id, "say"},
                         {0x3C9E19EC_id, "to me"},
                         {0x64D1DEFA_id, "and {count}"},
                         {0x32B45737_id, "More"}});
    framework::SetAppResourceProvider(framework::Resource::GetInstance());
  }

  Variant Convert(const Variant& message) const {
    Variant base_info = VariantMap{};
    ChatUtils::ConvertMessageInfoToBaseInfo(view_model.get(), MessageInfo(message), base_info);
    return base_info;
  }

  // Returns the text fields of a message from Ann, under the last word of their keys.
  Variant Texts(const char* fields) const {
    const std::string prefix = "ChatMsgBaseInfoFields_kStringBaseInfo";
    // The caller's fields are laid over the default sender, so a test that passes its own
    // msg_sender has to bring the nickname it wants.
    const Variant base_info = Convert(MapWith(R"({"msg_sender": {"nickname": "Ann"}})", Map(fields)));
    Variant texts;
    for (const auto& [key, value] : base_info.AsMap()) {
      // rfind with position 0 can only match at the start of the key, which makes it a prefix
      // test. Boolean and integer fields have another prefix and drop out.
      if (key.rfind(prefix, 0) == 0) texts.Set(key.substr(prefix.size()), value);
    }
    return texts;
  }

  std::shared_ptr<framework::StatefulViewModel> view_model = std::make_shared<framework::StatefulViewModel>();
};

TEST_F(BaseInfo, ReceivedPrivateMessageHasAllFields) {
  const Variant base_info = Convert(Map(R"({"msg_id": "m", "message_status": 2, "msg_format_time": "09:05",
      "chat_tips": "tip", "msg_receiver": {"nickname": "Me"},
      "msg_sender": {"nickname": "Ann Lee", "app_uid": "u1", "instance_id": 1, "avatar_token": "t0ken"}})"));
  // The whole map is compared, so an added or missing field fails too. The json delimiter is
  // needed because the private label ends in a bracket followed by a quote, which would close a
  // plain raw string.
  EXPECT_EQ(base_info, Map(R"json({
      "ChatMsgBaseInfoFields_kStringBaseInfoMsgId": "m",
      "ChatMsgBaseInfoFields_kIntegerBaseInfoMsgStatus": 2,
      "ChatMsgBaseInfoFields_kStringBaseInfoTime": "09:05",
      "ChatMsgBaseInfoFields_kBooleanBaseInfoIsFromSelf": false,
      "ChatMsgBaseInfoFields_kStringBaseInfoTipsText": "tip",
      "ChatMsgBaseInfoFields_kBooleanBaseInfoIsTargetedMsg": false,
      "ChatMsgBaseInfoFields_kStringBaseInfoMyselfSendTo": "",
      "ChatMsgBaseInfoFields_kStringBaseInfoReceiverName": "",
      "ChatMsgBaseInfoFields_kStringBaseInfoSendTo": "",
      "ChatMsgBaseInfoFields_kStringBaseInfoSay": "",
      "ChatMsgBaseInfoFields_kStringBaseInfoSayToMe": "to me",
      "ChatMsgBaseInfoFields_kStringBaseInfoPrivateLabel": " (private)",
      "ChatMsgBaseInfoFields_kStringBaseInfoNickName": "Ann Lee",
      "ChatMsgBaseInfoFields_kStringBaseInfoMoreOptBtnTips": "More",
      "ChatMsgBaseInfoFields_kStringBaseInfoAvatarInfo": {"instance_id": 1, "avatar_token": "t0ken",
          "avatar_name": "AL", "user_type": null, "avatar_type": null, "user_district": null, "role_type": null}})json"));
  EXPECT_THAT(Log(),
              AllOf(HasSubstr("message sender: "), HasSubstr("u1"), Not(HasSubstr("Ann")), Not(HasSubstr("t0ken"))));
}

TEST_F(BaseInfo, NameWithoutInitialsStaysOutOfTheLog) {
  EXPECT_EQ(Texts(R"({"msg_sender": {"nickname": "Олег"}})")["AvatarInfo"]["avatar_name"], "*");
  EXPECT_THAT(Log(), Not(HasSubstr("Олег")));
}

TEST_F(BaseInfo, ReceiverDecidesTheLabelsAndWhetherTheSenderIsNamed) {
  const std::pair<const char*, const char*> kCases[] = {
      {R"({"is_from_self": true, "is_targeted_msg": true, "msg_receiver": {},
           "targeted_msg_info": {"targeted_first_username": "Bob", "targeted_user_cnt": 3}})",
       R"({"TargetedFirstUsername": "Bob", "TargetedSayToMultiPerson": "and 3", "MyselfSendTo": "I", "NickName": "Ann",
           "ReceiverName": null, "SendTo": null, "Say": null, "SayToMe": null, "PrivateLabel": null})"},
      {R"({"is_targeted_msg": true, "chat_tips": ""})",
       R"({"ReceiverName": "", "SendTo": "", "TargetedFirstUsername": null, "TipsText": null, "NickName": "Ann"})"},
      {R"({"is_from_self": true, "msg_receiver": {"nickname": "Bob"}, "in_meeting_info": {"room_type": 1}})",
       R"json({"ReceiverName": "Bob", "SendTo": "to", "MyselfSendTo": "I", "Say": "say", "SayToMe": "",
               "PrivateLabel": " (private, waiting)", "NickName": ""})json"},
      {R"({"is_from_self": true, "msg_receiver": {}})", R"({"ReceiverName": "", "Say": "say", "NickName": ""})"},
      {R"({"is_from_self": true, "msg_receiver": {}, "in_meeting_info": {"receiver_type": 4}})",
       R"({"ReceiverName": "Panelists", "SendTo": "to", "Say": "", "PrivateLabel": null, "NickName": ""})"},
      {R"({"is_from_self": true, "msg_receiver": {}, "in_meeting_info": {"receiver_type": 0, "room_type": 1}})",
       R"({"ReceiverName": "", "PrivateLabel": null, "NickName": "Ann"})"},
      {R"({"is_from_self": true, "in_meeting_info": {"room_type": 4}})",
       R"({"ReceiverName": "Side room", "SendTo": "to", "NickName": ""})"},
      {R"({"is_from_self": true, "in_meeting_info": {"room_type": 4, "receiver_type": 2}})",
       R"({"ReceiverName": "", "NickName": "Ann"})"},
      {R"({"in_meeting_info": {"receiver_type": 3}})", R"({"ReceiverName": "Waiting room", "NickName": "Ann"})"},
      {R"({"conv_type": 1, "in_meeting_info": {"room_type": 1}})", R"({"ReceiverName": ""})"},
  };
  for (const auto& [fields, expected] : kCases) {
    SCOPED_TRACE(fields);
    Variant texts = Texts(fields);
    ExpectMembers(texts, expected);
    EXPECT_EQ(texts["AvatarInfo"]["avatar_name"], "A");
  }
  // Turned off only after the table, whose self-sent row with receiver_type 0 expects the name
  // Ann. With the switch off such a message shows no name.
  client.SetSwitch("inmeeting", "show_card_message_from_self", false);
  EXPECT_EQ(Texts(R"({"is_from_self": true, "msg_receiver": {}, "in_meeting_info": {"receiver_type": 0}})")["NickName"],
            "");
}

TEST_F(BaseInfo, HostOfAnAnonymousMeetingSeesDisplayNames) {
  client.Answer(models::in_meeting::kGetCurrentMeeting, Map(R"({"meeting_item": {"is_anonymous": true}})"));
  // The display name is ready before the user becomes host, so "Ann" below shows that an anonymous
  // meeting alone does not replace the name.
  client.Answer(models::members::kGetDisplayName, "Zoe");
  EXPECT_EQ(Texts("{}")["NickName"], "Ann");

  client.Answer(models::self_info::kIsHostOrCoHost, true);
  EXPECT_EQ(Texts(R"({"msg_sender": {"unique_id": "x", "app_id": "a"}})")["NickName"], "Zoe");
  EXPECT_EQ(Texts(R"({"msg_sender": {"app_id": "a", "app_uid": "u"}})")["AvatarInfo"]["avatar_name"], "Z");
  // Two requests for three conversions: the one made before the user was host must not ask. A
  // unique_id is sent alone even if app_id is known; without it, app_id and app_uid are sent
  // together.
  EXPECT_THAT(client.Calls(models::members::kGetDisplayName),
              testing::ElementsAre(Map(R"({"unique_id": "x"})"), Map(R"({"app_id": "a", "app_uid": "u"})")));
}

using ChatReceiver = ChatTest;

TEST_F(ChatReceiver, InputShowsTheNameAndHintOfTheSelection) {
  client.texts.insert({{0x700BDC3C_id, "Everyone"}, {0x3C909CD6_id, "All waiting"}, {0x31297F2E_id, "Audience"}});
  // The position in the table is the partner status, 0 to 9. Bob is answered for each status but
  // expected only for 1, 6 and 7, the private ones; the others show a fixed text, or nothing for 0
  // and 9.
  const std::pair<const char*, const char*> kByType[] = {
      {"", ""},         {"Bob", "private"},          {"Everyone", ""},   {"All waiting", ""}, {"Panelists", ""},
      {"Audience", ""}, {"Bob", "private, waiting"}, {"Bob", "private"}, {"Side room", ""},   {"", ""}};
  int type = 0;
  for (const auto& [name, hint] : kByType) {
    client.Answer(models::private_chat::kGetPartner, VariantMap{{"status", type}, {"nickname", "Bob"}});
    Variant receiver;
    ChatUtils::GetReceiverNameAndHint(receiver);
    EXPECT_EQ(receiver,
              VariantMap({{"chat_receiver_name", name}, {"chat_receiver_hint", hint}, {"chat_receiver_type", type}}));
    ++type;
  }
}

TEST_F(ChatReceiver, IsOnlySetOnAPrivateMessageToACompleteUser) {
  const Variant user = Map(R"({"nickname": "Bob", "app_id": "a", "app_uid": "u"})");
  const auto kPrivate = Chat::kChatConversationTypePrivate;
  Variant message = VariantMap{}, array = VariantArray{};
  // Refused for a group, for a user without app_uid and for a target that is an array; the targets
  // must stay as they were.
  EXPECT_FALSE(ChatUtils::SetReceiver("", Chat::kChatConversationTypeGroup, user, &message));
  EXPECT_FALSE(ChatUtils::SetReceiver("", kPrivate, Map(R"({"nickname": "Bob", "app_id": "a"})"), &message));
  EXPECT_FALSE(ChatUtils::SetReceiver("", kPrivate, user, &array));
  EXPECT_TRUE(message.Empty() && array.IsArray());
  EXPECT_TRUE(ChatUtils::SetReceiver("", kPrivate, user, nullptr));
  // Each target is a copy. An empty map and a null Variant have to end up as the same map.
  for (Variant target : {message, Variant()}) {
    EXPECT_TRUE(ChatUtils::SetReceiver("", kPrivate, user, &target));
    EXPECT_EQ(target, VariantMap({{"msg_receiver", "Bob"}, {"private_chat_user_info", user}}));
  }
}

TEST_F(ChatReceiver, GroupIsResolvedWithoutOptionalOutputs) {
  const Variant message = Map(R"({"message_conv_type": 2, "room_type": 1, "receiver_type": 1})");
  int type = 0;
  ChatUtils::ResolveUIMsgGroupReceiver(message, nullptr, &type);
  EXPECT_EQ(type, 0);
  Variant receiver;
  ChatUtils::ResolveUIMsgGroupReceiver(message, &receiver, nullptr);
  EXPECT_EQ(receiver["msg_receiver"], "Waiting room");
}

using ChatCache = ChatTest;

TEST_F(ChatCache, FindsTheOriginalPictureInTheContentOrItsElement) {
  EXPECT_TRUE(ChatUtils::GetMsgInfoPtrById("m").IsNull());
  EXPECT_EQ(ChatUtils::GetImageMsgOrigId("m"), "");

  // The id is present in both places and msg_content wins with "id". Its orig_url is empty, so the
  // URL falls back to the one in the element.
  MessageInfo message(Map(R"({"msg_content": {"orig_id": "id", "orig_url": ""},
      "origin_msg_content": [{"image_elem_orig_id": "other", "image_elem_orig_url": "url"}]})"));
  client.Answer(models::chat_cache::kGetMessage, Variant(&message));
  // Equal addresses show that the cached object itself is returned, not a copy. So message has to
  // outlive the lookups, and the removal below takes effect without a new answer.
  EXPECT_EQ(&ChatUtils::GetMsgInfoPtrById("m"), &message);
  EXPECT_EQ(ChatUtils::GetImageMsgOrigId("m"), "id");
  EXPECT_EQ(ChatUtils::GetImageMsgOrigUrl("m"), "url");
  EXPECT_EQ(ChatUtils::GetImageMsgOrigUrl(""), "");
  // Without msg_content the element is not consulted either, although it still holds a URL.
  message.Remove("msg_content");
  EXPECT_EQ(ChatUtils::GetImageMsgOrigUrl("m"), "");
}

}  // namespace
}  // namespace velmo

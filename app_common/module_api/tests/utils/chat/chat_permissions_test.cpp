/*
 * Checks who may chat, with whom and through which kind of meeting, and how the chat's state is
 * read from the models. The tests set the answers of models, plugins and switches on the fixture's
 * client, then ask ChatUtils, which combines them into one verdict. Answers stay in force until
 * they are replaced, so later expectations in a test build on the earlier ones and their order
 * matters. Several tests use this to show which of two competing rules wins.
 */
#include "framework/models/chat.h"
#include "framework/models/chat_policy.h"
#include "framework/models/dock_windows.h"
#include "framework/models/in_meeting_chat.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/members.h"
#include "framework/models/security_control.h"
#include "framework/models/webinar_chat_group.h"
#include "utils/chat/chat_test.h"
#include "velmosdk/services.h"

namespace velmo {
namespace {

using namespace models;
using velmosdk::plugin::ChatServicePlugin;
using ChatPermissions = ChatTest;

TEST_F(ChatPermissions, ChatIsOnAndUnlockedUnlessTheSettingsSayOtherwise) {
  client.Answer(meeting_settings::kGetChatEnable, Map(R"({"chat_enable": false})"));
  client.Answer(meeting_settings::kGetChatSwitchLock, Map(R"({"chat_switch_lock": true})"));
  EXPECT_FALSE(ChatUtils::IsChatEnable());
  EXPECT_TRUE(ChatUtils::IsChatSwitchLock());
  // Without the settings model the earlier answers no longer count: chat is on and unlocked, and
  // each of the two calls logs one line.
  client.SetModel(kMeetingSettings, nullptr);
  EXPECT_TRUE(ChatUtils::IsChatEnable());
  EXPECT_FALSE(ChatUtils::IsChatSwitchLock());
  EXPECT_THAT(client.TakeLog(1), testing::ElementsAre("model invalid", "model invalid"));
}

TEST_F(ChatPermissions, OnlyInternalMeetingsDependOnTheImType) {
  client.Answer(in_meeting::kIsInMeeting, true);
  client.Answer(in_meeting::kGetRoomInfo, Map(R"({"im_type": 2})"));
  EXPECT_TRUE(ChatUtils::IsMeetingSupportIM(false));
  EXPECT_TRUE(ChatUtils::IsMeetingSupportIMFileAndPicture());
  EXPECT_FALSE(ChatUtils::IsMeetingSupportIMIdea());
  // The im_type stays 2, so the internal meeting alone swaps the two results: files and pictures
  // go, ideas come.
  client.Answer(in_meeting::kIsInternalMeeting, true);
  EXPECT_FALSE(ChatUtils::IsMeetingSupportIMFileAndPicture());
  EXPECT_TRUE(ChatUtils::IsMeetingSupportIMIdea());

  // With by_im_type set, a missing or zero im_type is refused even if the plugin is ready, and
  // im_type 3 passes although the plugin is not available. Without it, an im_group_id is enough
  // despite plugin state 0. Lacking a group, state 2 passes even with im_type 0, while state 1
  // does not.
  const struct {
    const char* room;
    bool by_im_type;
    int plugin_state;
    bool plugin_available, supported;
  } kCases[] = {
      {"{}", true, 2, true, false},
      {R"({"im_type": 0})", true, 2, true, false},
      {R"({"im_type": 3})", true, 0, false, true},
      {R"({"im_type": 2})", true, 2, true, true},
      {R"({"im_type": 2, "im_group_id": "g"})", true, 2, false, false},
      {R"({"im_type": 1, "im_group_id": "g"})", false, 0, false, true},
      {R"({"im_type": 1})", false, 1, true, false},
      {R"({"im_type": 0})", false, 2, true, true},
  };
  for (const auto& c : kCases) {
    client.Answer(in_meeting::kGetRoomInfo, Map(c.room));
    client.Answer(&ChatServicePlugin::GetIMState, c.plugin_state);
    client.Answer(&ChatServicePlugin::IsIMAvailable, c.plugin_available);
    // The ability switch comes on top of the table: with it off, even the supported rows are
    // refused.
    for (bool ability : {false, true}) {
      client.SetSwitch("inmeeting_ability", "co_ability_chat", ability);
      EXPECT_EQ(ChatUtils::IsMeetingSupportIM(c.by_im_type), c.supported && ability) << c.room << c.by_im_type;
    }
  }
  // The last row left everything in favour of support and the switch on, so only the missing
  // plugin causes the refusal.
  client.SetPlugin<ChatServicePlugin>(nullptr);
  EXPECT_FALSE(ChatUtils::IsMeetingSupportIM(false));
}

TEST_F(ChatPermissions, SecurityControlOverridesTheUsersAuthority) {
  client.Answer(chat_policy::kGetAuthority, Map(R"({"from": "normal"})"));
  client.Answer(chat_policy::kGetForbiddenUserAuthority, Map(R"({"from": "forbidden"})"));
  client.Answer(chat_policy::kGetSecurityControlAuthority, Map(R"({"from": "security", "disable_chat": true})"));
  // Tells which of the three models the authority came from, as each answer above carries its own
  // "from" mark.
  const auto source = [] {
    Variant authority;
    ChatUtils::GetIMAuthorityInfo(authority);
    return authority.GetString("from");
  };
  EXPECT_EQ(source(), "normal");
  client.Answer(members::kGetSelf, Map(R"({"is_forbid_chat": true})"));
  EXPECT_EQ(source(), "forbidden");
  // A ban on the user alone is no security ban. The disable_chat of the security authority has no
  // effect until the meeting is under control.
  EXPECT_FALSE(ChatUtils::IsUnderSecurityForbidChat() || ChatUtils::GetIMDisableChat());
  client.Answer(security_control::kIsUnderControl, true);
  // The user is still forbidden to chat here, so this shows that security control outranks the
  // personal ban.
  EXPECT_EQ(source(), "security");
  EXPECT_TRUE(ChatUtils::IsUnderSecurityForbidChat() && ChatUtils::GetIMDisableChat());
  EXPECT_EQ(client.Calls(security_control::kIsUnderControl).back(), 3);
}

TEST_F(ChatPermissions, RefusedPrivateMessageGivesTheFirstReason) {
  client.texts.insert({{0x62C5DF56_id, "off"},
                       {0x32E11271_id, "forbidden"},
                       {0x3CC5628F_id, "public only"},
                       {0x40B834D4_id, "no chat"},
                       {0x76B5ACDD_id, "hosts only"}});
  // Joins verdict and reason into one string. "allowed" therefore also proves that no reason was
  // written, and an empty string means a refusal without one.
  const auto verdict = [&](int policy, const char* receiver = "{}") {
    client.Answer(chat_policy::kGetChatPolicy, policy);
    Variant result = VariantMap{};
    const bool allowed = ChatUtils::IsAllowPrivateSendMsgToUser(Map(receiver), &result);
    return (allowed ? "allowed" : "") + result.GetString("desc_content");
  };
  // Policy 1 refuses even a host as receiver, and policy 2 lets messages through to a co-host but
  // not to a plain member.
  EXPECT_EQ(verdict(0), "allowed");
  EXPECT_EQ(verdict(1, R"({"host": true})"), "public only");
  EXPECT_EQ(verdict(2), "hosts only");
  EXPECT_EQ(verdict(2, R"({"co_host": true})"), "allowed");
  EXPECT_EQ(verdict(3), "no chat");
  EXPECT_EQ(verdict(4), "allowed");
  // A receiver that is no map is refused without a reason, although policy 0 would allow the
  // message. The same policy is still set in the next call, where the missing result is what leads
  // to the refusal.
  EXPECT_EQ(verdict(0, "[]"), "");
  EXPECT_FALSE(ChatUtils::IsAllowPrivateSendMsgToUser(Map("{}"), nullptr));
  // From here on the obstacles pile up while policy 1 stays. The personal ban hides the policy's
  // reason, disabled chat hides the ban, and a webinar refuses without giving any reason.
  client.Answer(members::kGetSelf, Map(R"({"is_forbid_chat": true})"));
  EXPECT_EQ(verdict(1), "forbidden");
  client.Answer(meeting_settings::kGetChatEnable, Map(R"({"chat_enable": false})"));
  EXPECT_EQ(verdict(1), "off");
  client.Answer(in_meeting::kIsWebinar, true);
  EXPECT_EQ(verdict(1), "");
}

TEST_F(ChatPermissions, OnlyHostsAndWaitingUsersWriteToTheWaitingRoom) {
  for (const char* role : {"host", "co_host", "guest"}) {
    client.Answer(members::kGetSelf, VariantMap{{role, true}});
    EXPECT_EQ(ChatUtils::IsCanSendMsgToWaitingRoom(), role != std::string("guest")) << role;
  }
  // The user is still the guest refused in the last round, so being in the waiting room is what
  // permits the message.
  client.Answer(in_meeting::kGetWaitingRoomState, 1);
  EXPECT_TRUE(ChatUtils::IsCanSendMsgToWaitingRoom());
}

using ChatState = ChatTest;

TEST_F(ChatState, IsReadFromTheModels) {
  client.Answer(dock_windows::kGetWindowState, Map(R"({"state": 2})"));
  client.Answer(models::chat::kGetUnreadCount, 3);
  client.Answer(in_meeting_chat::kIsNoticeRead, true);
  client.Answer(webinar_chat_group::kGetGroupId, "g");
  client.Answer(meeting_settings::kGetSettings, Map(R"({"allow_chat_host_policy": 4})"));
  EXPECT_EQ(ChatUtils::GetChatWndDockState(), 2);
  EXPECT_EQ(client.Calls(dock_windows::kGetWindowState).back(), Map(R"({"wnd_type": 0})"));
  EXPECT_EQ(ChatUtils::GetUnReadMsgCount(), 3u);
  EXPECT_TRUE(ChatUtils::GetMeetingNoticeIsRead());
  // The result is false before the model is asked, so the notice counts as unread until an answer
  // says otherwise.
  EXPECT_EQ(client.InitialResults(in_meeting_chat::kIsNoticeRead).back(), false);
  EXPECT_EQ(ChatUtils::GetGroupIDForWebinar(), "g");
  EXPECT_EQ(ChatUtils::GetWaitingRoomPolicyByMeetingSetttings(), 4u);
}

TEST_F(ChatState, MeetingIdsAreOnlyWrittenOnSuccess) {
  std::string meeting_id = "unset", media_room_id = "unset";
  // A meeting identity alone is not enough. The call fails and must leave both strings untouched,
  // even though the id 7 was available.
  client.Answer(in_meeting::kGetMeetingIdentity, Map(R"({"meeting_id": "7"})"));
  EXPECT_FALSE(ChatUtils::GetMeetingInfo(meeting_id, media_room_id));
  EXPECT_EQ(meeting_id + media_room_id, "unsetunset");
  // The highest 64-bit id has to come out as its unsigned decimal digits.
  JoinMeeting(UINT64_MAX);
  EXPECT_TRUE(ChatUtils::GetMeetingInfo(meeting_id, media_room_id));
  EXPECT_EQ(meeting_id + " " + media_room_id, "18446744073709551615 9");
  // The models still describe the joined meeting, but without the meeting service the call fails.
  client.Answer(&velmosdk::utils::service::GetMeetingService, nullptr);
  EXPECT_FALSE(ChatUtils::GetMeetingInfo(meeting_id, media_room_id));
}

}  // namespace
}  // namespace velmo

/*
 * Checks the rules behind meeting settings: who may use video, renaming and watermarks, when
 * multi-device join is disabled along with another setting, and which limits and AI switches
 * apply. It also covers the export address for members and the event for red packets. The
 * fixture's client answers the account, member and meeting queries, and most tests change one
 * answer at a time to see which condition decides the result. Answers stay in force until
 * replaced, so later steps build on earlier ones.
 */
#include "module_api/utils/in_meeting/meeting_settings.h"

#include <gtest/gtest.h>

#include "build_settings.h"
#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/login_ticket.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/member_export.h"
#include "framework/models/members.h"
#include "framework/models/self_info.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "util/crypto.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::meetingsettings {
namespace {

// GoogleTest constructs a new fixture for each test, so answers and recorded calls do not carry
// over from one test to the next.
struct MeetingSettings : testing::Test {
  // The map is the complete settings answer, so a caller has to repeat the keys it still needs.
  void Set(VariantMap settings) { client.Answer(models::meeting_settings::kGetSettings, Variant(std::move(settings))); }
  void SetMultiDeviceJoin(bool allow, bool by_user) {
    Set({{"multi_device_join", VariantMap{{"allow", allow}, {"set_by_user", by_user}}}});
  }
  void SetAccountType(int type) { client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", type}}); }

  platform_test::Client client;
};

TEST_F(MeetingSettings, VideoAndRenamingAreRestrictedOnlyIfTheFeatureIsOn) {
  EXPECT_TRUE(IsAllowOpenVideo() && IsAllowRenaming());
  const VariantMap refused{{"is_allow_open_video", false}, {"is_allow_renaming", false}};
  Set(refused);
  // A refusal has no effect by itself; the matching bit in "feature_display_switches" has to be
  // set too.
  EXPECT_TRUE(IsAllowOpenVideo() && IsAllowRenaming());
  VariantMap settings = refused;
  // Bit 1 puts the renaming rule into force and bit 2 the video rule, so one feature stays allowed
  // while the other is refused.
  settings["feature_display_switches"] = 1;
  Set(settings);
  EXPECT_TRUE(IsAllowOpenVideo());
  EXPECT_FALSE(IsAllowRenaming());
  settings["feature_display_switches"] = 2;
  Set(settings);
  EXPECT_FALSE(IsAllowOpenVideo());
  EXPECT_TRUE(IsAllowRenaming());
  // A host or co-host may open video even though the refusal is still in force.
  client.Answer(models::self_info::kIsHostOrCoHost, true);
  EXPECT_TRUE(IsAllowOpenVideo());
}

TEST_F(MeetingSettings, WebinarAttendeesMayNotTurnOnVideo) {
  client.Answer(models::in_meeting::kIsWebinar, true);
  const auto become = [&](int role, bool host) {
    client.Answer(models::members::kGetSelf, VariantMap{{"role_type", role}, {"host", host}});
  };
  // Role 7 may not open video although no setting refuses it. Renaming is not affected by the
  // role.
  become(7, false);
  EXPECT_FALSE(IsAllowOpenVideo());
  EXPECT_TRUE(IsAllowRenaming());
  become(5, false);
  EXPECT_TRUE(IsAllowOpenVideo());
  // 3 sets both bits, 1 for renaming and 2 for video, so both refusals apply to role 5.
  Set({{"feature_display_switches", 3}, {"is_allow_open_video", false}, {"is_allow_renaming", false}});
  EXPECT_FALSE(IsAllowOpenVideo() || IsAllowRenaming());
  // Being the host lifts both refusals without any change to the settings.
  become(1, true);
  EXPECT_TRUE(IsAllowOpenVideo() && IsAllowRenaming());
}

TEST_F(MeetingSettings, LinkageDisablesMultiDeviceJoinUnlessSetByTheUser) {
  // Multi-device join must be allowed now and must not have been set by the user. The first two
  // combinations each miss one of these conditions.
  SetMultiDeviceJoin(false, false);
  EXPECT_FALSE(IsMultiDeviceJoinWillBeDisabledByLinkageSwitch());
  SetMultiDeviceJoin(true, true);
  EXPECT_FALSE(IsMultiDeviceJoinWillBeDisabledByLinkageSwitch());
  SetMultiDeviceJoin(true, false);
  EXPECT_TRUE(IsMultiDeviceJoinWillBeDisabledByLinkageSwitch());

  client.Answer(models::in_meeting::kIsWebinar, true);
  EXPECT_TRUE(IsMultiDeviceJoinWillBeDisabledByLinkageSwitch());
  // A webinar alone does not prevent the linkage, as the check above shows, but a webinar that is
  // already running does.
  client.Answer(models::in_meeting::kIsInMeeting, true);
  EXPECT_FALSE(IsMultiDeviceJoinWillBeDisabledByLinkageSwitch());
  // The webinar is taken back first, so that the switch is what makes the result false and not the
  // webinar rule.
  client.Answer(models::in_meeting::kIsWebinar, false);
  client.SetSwitch("inmeeting", "multi_device_join_linkage_switch", false);
  EXPECT_FALSE(IsMultiDeviceJoinWillBeDisabledByLinkageSwitch());
}

TEST_F(MeetingSettings, ToastIsLongerIfMultiDeviceJoinIsDisabledToo) {
  framework::Resource::InitInstance();
  client.texts = {{0x5967147A_id, "open"},     {0x4E7B3B2B_id, "waiting"}, {0x2B0194AC_id, "waiting, one device"},
                  {0xC9FC8BCF_id, "unlocked"}, {0x8CFC328F_id, "locked"},  {0x09F5300A_id, "locked, one device"}};
  using Toast = std::tuple<std::string, unsigned int>;
  // While multi-device join is unaffected, the short text goes with 2000. The longer text, which
  // also mentions the device limit, goes with 5000.
  EXPECT_EQ(GetEnableWaitingRoomToastContent(true), Toast("waiting", 2000));
  EXPECT_EQ(GetLockMeetingToastContent(true), Toast("locked", 2000));
  SetMultiDeviceJoin(true, false);
  EXPECT_EQ(GetEnableWaitingRoomToastContent(true), Toast("waiting, one device", 5000));
  // Turning the waiting room off does not disable multi-device join, so the plain text and 2000
  // are used even though the linkage applies.
  EXPECT_EQ(GetEnableWaitingRoomToastContent(false), Toast("open", 2000));
  EXPECT_EQ(GetLockMeetingToastContent(true), Toast("locked, one device", 5000));
  EXPECT_EQ(GetLockMeetingToastContent(false), Toast("unlocked", 2000));
}

TEST_F(MeetingSettings, WatermarkIsAvailableToHostsOfOrganizations) {
  client.SetSwitch("default", "enable_watermark_type_ability", true);
  SetAccountType(2);
  // Account type 2 is not sufficient without a host role, and co-host is enough to supply one.
  EXPECT_FALSE(IsFeatureWatermarkSettingEnable());
  client.Answer(models::members::kGetSelf, VariantMap{{"co_host", true}});
  EXPECT_TRUE(IsFeatureWatermarkSettingEnable());
  // With account type 3 the co-host role no longer helps.
  SetAccountType(3);
  EXPECT_FALSE(IsFeatureWatermarkSettingEnable());
  // The forcing switch overrides the account type, but not a missing account model, as the last
  // check shows.
  client.SetSwitch("default", "force_watermark_visible", true);
  EXPECT_TRUE(IsFeatureWatermarkSettingEnable());
  client.SetModel(models::kAccount, nullptr);
  EXPECT_FALSE(IsFeatureWatermarkSettingEnable());
}

TEST_F(MeetingSettings, WatermarkIsForTheCreatorWithoutTheHostAbility) {
  SetAccountType(2);
  client.Answer(models::members::kGetSelf, VariantMap{{"host", true}});
  client.Answer(models::authorization::kQueryAuthData, VariantMap{{"app_uid", "u"}, {"app_id", "a"}});
  client.Answer(models::in_meeting::kGetCurrentMeeting,
                VariantMap{{"meeting_item", VariantMap{{"creator_uid", "u"}, {"creator_appid", "a"}}}});
  // Being the host does not help while the ability switch is not set, and the creator does not
  // count before the meeting is running.
  EXPECT_FALSE(IsFeatureWatermarkSettingEnable());
  client.Answer(models::in_meeting::kIsInMeeting, true);
  EXPECT_TRUE(IsFeatureWatermarkSettingEnable());
}

TEST_F(MeetingSettings, ReturnsTheJoinLimitAndItsType) {
  // The two results are independent: 1 and 4 report a limit but give type 0, while 2 and 3 pass
  // through as the type. 0 means no limit.
  const std::tuple<int, bool, int> kLimits[] = {{0, false, 0}, {1, true, 0}, {2, true, 2}, {3, true, 3}, {4, true, 0}};
  for (const auto& [value, has_limit, type] : kLimits) {
    client.SetSwitch("meeting-ability", "meeting-member-type-limit", value);
    EXPECT_EQ(GetAllowJoinUserTypeFromAbility(), std::tuple(has_limit, type)) << value;
  }
}

TEST_F(MeetingSettings, AiSwitchesDefaultToTheServerConfiguration) {
  client.SetConfiguration("ai_switches", R"({"on": 1})");
  // A string passed by the caller is used in place of the server's value, so "on" is 2 and not 1.
  // A null pointer is what selects the server configuration.
  EXPECT_EQ(GetAISwitchesConfigure(R"({"on": 2})")["on"].AsInteger(), 2);
  EXPECT_TRUE(GetAISwitchesConfigure("").IsNull());
  EXPECT_EQ(GetAISwitchesConfigure(nullptr)["on"].AsInteger(), 1);
  // Without the configuration service the result is null and the failure is logged, so callers
  // have to cope with a null value.
  client.Answer(velmosdk::utils::service::GetConfigureService, nullptr);
  EXPECT_TRUE(GetAISwitchesConfigure(nullptr).IsNull());
  EXPECT_EQ(client.log.back().text, "ai get config failed:");
}

TEST_F(MeetingSettings, BuildsTheMemberExportUrlWithALoginTicket) {
  EXPECT_EQ(HandleExportMembers(), "");
  // With no meeting known, the function gives up before it reports the event.
  EXPECT_TRUE(client.events.empty());

  const std::string service = std::string("https://") + build_settings::kWebHost;
  const std::string page = service + "/members?id=7";
  client.Answer(models::in_meeting::kGetMeetingIdentity,
                VariantMap{{"meeting_id", uint64_t{7}}, {"meeting_code", "123456789"}});
  client.Answer(models::in_meeting::kGetMeetingInformation,
                VariantMap{{"meeting_item", VariantMap{{"current_period_id", "p"}}}});
  client.Answer(models::member_export::kGetBaseAddress, service + "/login");
  client.Answer(models::login_ticket::kGetTicketOfType, "ticket");
  EXPECT_EQ(HandleExportMembers(), "");
  // The event is reported as soon as the meeting is known, even though the address cannot be
  // completed without the members page.
  EXPECT_EQ(client.events.size(), 1u);

  client.Answer(models::member_export::kCreateMembersPage, VariantMap{{"meeting_members_url", page}});
  // The page address has its own "?" and "=", so it must be encoded to remain a single parameter
  // of the outer address.
  EXPECT_EQ(HandleExportMembers(),
            service + "/login?client_key=ticket&redirect_url=" + util::crypto::RawUrlEncode(page));
  // The meeting id is answered as the number 7 but requested as the text "7".
  EXPECT_EQ(client.Calls(models::member_export::kCreateMembersPage).back(),
            (VariantMap{{"period_id", "p"}, {"meeting_id", "7"}, {"meeting_code", "123456789"}}));
  EXPECT_EQ(client.Calls(models::login_ticket::kGetTicketOfType).back(), "W20");
}

TEST_F(MeetingSettings, ReportsTheRedPacketSettingWithoutLoggingSecrets) {
  HandleSendRedPacket(true);
  // Without a current meeting there is nothing to describe, so no event is sent.
  EXPECT_TRUE(client.events.empty());

  // The clock value of 1000'000 is in thousandths of the unit of "begin_time": 1000 - 940 gives
  // the duration of 60 expected below.
  client.SetClock(1000'000, 0);
  VariantMap item{{"subject", "Talk"}, {"begin_time", uint64_t{940}}};
  // All sensitive keys share one value, so a single search of the log line covers them.
  for (const char* key : {"password", "host_key", "meeting_pstn_password", "webinar_token", "teamly_selected_ticket"}) {
    item[key] = "secret";
  }
  // The password is nested here, so removing top-level keys would not be enough. The harmless key
  // beside it should remain.
  item["auto_remember_password"] = VariantMap{{"password", "secret"}, {"auto_remember_password_show", true}};
  client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", item}});
  HandleSendRedPacket(true);
  ASSERT_EQ(client.events.size(), 1u);
  auto& properties = client.events[0].properties;
  EXPECT_EQ(properties["switch_state"], "0");
  EXPECT_EQ(properties["meeting_subject"], "Talk");
  EXPECT_EQ(properties["meeting_duration"], "60");
  const std::string line = client.log.back().text;
  EXPECT_EQ(line.find("secret"), std::string::npos) << line;
  // Finding the harmless key proves that the meeting was logged at all; otherwise the search for
  // the secret would pass on an empty line.
  EXPECT_NE(line.find("auto_remember_password_show"), std::string::npos) << line;
}

}  // namespace
}  // namespace velmo_common::utils::meetingsettings

#include "module_api/utils/in_meeting/dial_in.h"

#include <gmock/gmock.h>

#include "build_settings.h"
#include "framework/models/dial_in.h"
#include "framework/models/in_meeting.h"
#include "framework/models/login_ticket.h"
#include "testing/client.h"
#include "util/crypto.h"

namespace velmo_common::utils::pstn {
namespace {

using framework::UIViewModel;
using platform_test::Event;
using platform_test::Map;
using namespace testing;

Event Reported(const std::string& name, std::map<std::string, std::string> properties) {
  properties["c_cpu_arch"] = "x86";
  return {name, properties};
}

TEST(DialIn, AvailabilityFollowsTheConfigurationAndStatus) {
  platform_test::Client client;
  EXPECT_FALSE(IsAudioPstnVisible());
  for (int type : {0, 1, 2}) {
    client.Answer(models::dial_in::kGetDialInConfig, VariantMap{{"show_type", type}});
    EXPECT_EQ(IsAudioPstnVisible(), type != 0);
    EXPECT_EQ(ShouldShowPstnPayGuide(), type == 2);
  }
  std::string permitted;
  for (int status = 0; status < 6; ++status) {
    if (IsHasPstnPermission(static_cast<velmosdk::kPstnInStatus>(status))) permitted += std::to_string(status);
  }
  EXPECT_EQ(permitted, "025");
  client.SetSwitch("meeting", "pstn_min_fold_count", 6);
  EXPECT_EQ(GetPstnMinFoldCount(), 6);
  EXPECT_EQ(GetPstnMinPopupCount(), 9);

  velmosdk::MeetingShareContent content;
  content.general_texts = {"a", "", "b"};
  EXPECT_EQ(ConcatGeneralTexts(content), "a\n\nb");
}

TEST(DialIn, AlertGivesTheTicketOnlyToOwnHosts) {
  platform_test::Client client;
  client.Answer(models::login_ticket::kGetTicketForPage, "TICKET");
  const std::string own = std::string("https://") + build_settings::kWebHost + "/buy";
  const Variant data =
      VariantMap{{"title", "Dial in"},      {"content", "Upgrade?"}, {"positive_text", "Buy"},
                 {"negative_text", "More"}, {"positive_url", own},   {"negative_url", "https://other.example/more"}};
  auto page = std::make_shared<UIViewModel>();
  std::vector<std::string> calls;
  for (int button : {UIViewModel::kPositive, UIViewModel::kNegative, UIViewModel::kClose}) {
    ShowPstnAlert(*page, data,
                  {[&](bool positive) { calls.push_back(positive ? "yes" : "no"); }, nullptr,
                   [&](std::string url) { calls.push_back(url); }});
    client.alerts.back().Press(button);
  }
  EXPECT_THAT(calls,
              ElementsAre("yes", HasSubstr("client_key=TICKET&redirect_url=" + util::crypto::RawUrlEncode(own)), "no",
                          AllOf(StartsWith("https://other.example/more?"), HasSubstr("client_version="),
                                Not(HasSubstr("TICKET"))),
                          "no"));
  EXPECT_EQ(client.alerts.back().settings, Map(R"({"SetType": 2, "SetTopMost": true, "SetTitle": "Dial in",
      "SetContent": "Upgrade?", "SetPositiveText": "Buy", "SetNegativeText": "More"})"));

  ShowPstnAlert(*page, data, {});
  EXPECT_NO_THROW(client.alerts.back().Press(UIViewModel::kPositive));
}

TEST(DialIn, AlertReportsTheButtonButDoesNotOpenAFileUrl) {
  platform_test::Client client;
  auto page = std::make_shared<UIViewModel>();
  std::vector<std::string> calls;
  ShowPstnAlert(*page, Map(R"({"negative_url": "file:///C:/a.exe"})"),
                {[&](bool) { calls.push_back("answered"); }, nullptr, [&](std::string url) { calls.push_back(url); }});
  client.alerts.back().Press(UIViewModel::kNegative);
  EXPECT_THAT(calls, ElementsAre("answered"));
}

TEST(DialIn, ClicksUseDefaultsOnlyWithoutAConfiguration) {
  platform_test::Client client;
  PstnClick("a", true);
  client.Answer(models::dial_in::kGetDialInConfig, Map(R"({"pay_type": 5, "user_type": "vip"})"));
  PstnClick("b", true);
  PstnExpose("c");
  EXPECT_THAT(client.events,
              ElementsAre(Reported("a", {{"pstn_pay_type", "1"}, {"user_type", "normaluser"}, {"button_type", "2"}}),
                          Reported("b", {{"pstn_pay_type", "5"}, {"user_type", "vip"}, {"button_type", "0"}}),
                          Reported("c", {{"pstn_pay_type", "5"}, {"user_type", "vip"}})));
}

TEST(DialIn, ReportsTheInfoOfTheScene) {
  platform_test::Client client;
  Variant data;
  data["banner"]["report_info"] = R"({"user_type": "b", "positive_type": 7, "negative_type": 8})";
  data["alert"]["report_info"] = R"({"user_type": "a", "positive_type": 9})";
  const Variant cast = VariantMap{{"meeting_type", velmosdk::kMeetingTypeCast}};
  PstnReport(&cast, &data, kPstnReportFromSelectAudio, true, false, false);
  PstnReport(nullptr, &data, kPstnReportFromPopup, true, true, true);
  client.Answer(models::in_meeting::kGetMeetingInformation, VariantMap{{"result", 0}, {"meeting_item", cast}});
  PstnReport(nullptr, &data, kPstnReportFromMeetingDetail, false, true, false);
  PstnNotifyReport(&data["alert"], true);
  PstnNotifyReport(nullptr, false);
  const std::string type = "premeeting_meeting_type";
  EXPECT_THAT(
      client.events,
      ElementsAre(
          Reported("e#meeting_select_audio#pstn_call_in_notice_strip#click",
                   {{"user_type", "b"}, {type, "cast"}, {"button_type", "8"}}),
          Reported("e#call_in_word_pop_up#ok#click", {{"user_type", "a"}, {type, "unknown"}, {"button_type", "3"}}),
          Reported("e#meeting_detail#call_in_word#exposure", {{"user_type", "a"}, {type, "cast"}}),
          Reported("e#meeting_pstn_bubble_notification#button#click",
                   {{"user_type", "a"}, {type, "cast"}, {"button_type", "9"}}),
          Reported("e#meeting_pstn_bubble_notification#all#exposure", {{"user_type", ""}, {type, "cast"}})));
}

TEST(DialIn, ReportsNothingForUnusableInput) {
  platform_test::Client client;
  const Variant data = Map(R"({"banner": {"report_info": "[1]"}})");
  PstnReport(nullptr, nullptr, kPstnReportFromInvitePage, true, true, false);
  PstnReport(nullptr, &data, kPstnReportFromInvitePage, true, true, false);
  PstnReport(nullptr, &data, static_cast<kPstnReportFrom>(6), true, true, false);
  EXPECT_THAT(client.events, IsEmpty());
  EXPECT_THAT(client.TakeLog(3), ElementsAre("no permission", "not map: [1]"));
}

}  // namespace
}  // namespace velmo_common::utils::pstn

#include "module_api/utils/join/join.h"

#include <gmock/gmock.h>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/login.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::join {
namespace {

namespace in_meeting = models::in_meeting;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

TEST(Join, RejectionGoesToTheLoginModule) {
  const struct {
    int type;
    bool is_rejected, corporation_rejects;
    std::vector<Variant> calls;
  } cases[] = {
      {0, false, false, {}},
      {1, true, true, {VariantMap{{"meeting_id", "18446744073709551615"}, {"corp_id", "c"}}}},
      {2, false, false, {}},
      {3, true, false, {VariantMap{{"meeting_id", "18446744073709551615"}}}},
  };
  for (const auto& test : cases) {
    platform_test::Client client;
    framework::UIViewModel page;
    bool called = false;
    const Variant item =
        VariantMap{{"join_rejected_type", test.type}, {"meeting_id", UINT64_MAX}, {"creator_appid", "c"}};
    EXPECT_EQ(PreCheckMeetingItemLimitBeforeJoin(item, &page, [&] { called = true; }), test.is_rejected) << test.type;
    EXPECT_EQ(called, test.corporation_rejects) << test.type;
    EXPECT_EQ(PreCheckMeetingItemLimitBeforeJoin(item, &page, nullptr), test.is_rejected) << test.type;

    auto calls = client.Calls("Model::P2PCall");
    ASSERT_EQ(calls.size(), 2 * test.calls.size()) << test.type;
    if (calls.empty()) continue;
    EXPECT_EQ(calls[0]["parameter"], test.calls[0]);
    EXPECT_EQ(calls[0].GetInteger("target"), framework::SubscriberKey(&page));
    EXPECT_EQ(calls[0].GetInt32("function"),
              test.corporation_rejects ? models::login::kCorporationJoinRejected : models::login::kJoinRejected);
  }
}

TEST(Join, LeavesOnlyIfInAMeeting) {
  platform_test::Client client;
  constexpr velmosdk::LeaveMeetingReasonCode kReason{1002};
  LeaveMeetingIfNeeded(kReason);
  EXPECT_THAT(client.Calls(in_meeting::kLeaveMeeting), IsEmpty());
  client.Answer(in_meeting::kIsInMeeting, true);
  LeaveMeetingIfNeeded(kReason);
  EXPECT_THAT(client.Calls(in_meeting::kLeaveMeeting), ElementsAre(VariantMap{{"reason_code", 1002}}));
}

TEST(Join, MeetingStateDeterminesTheJoinError) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0xA9AB4A9C_id, "first"}, {0xDAE59E96_id, "third"}};
  const struct {
    const char* json;
    int error;
    const char* message;
  } cases[] = {{R"({"meeting_item": {"state": 1}})", 22, "first"},
               {R"({"meeting_item": {"state": 2}})", 0, ""},
               {R"({"meeting_item": {"state": 3}})", 21, "third"},
               {"{}", 0, ""}};
  for (const auto& test : cases) {
    const Variant query_result = Map(test.json);
    EXPECT_EQ(GetJoinResultFromQueryMeetingResult(&query_result),
              Variant(VariantMap{{"error", test.error}, {"error_msg", test.message}}));
  }
}

TEST(Join, ConvertsSdkStepsToStages) {
  platform_test::Client client;
  for (const auto& [step, stage] : {std::pair(0, 3), {3, 6}, {4, 0}, {-1, 0}}) {
    EXPECT_EQ(ConvertSDKJoinStepToJoinStage(velmosdk::MeetingJoinResult::Step(step)), stage) << step;
  }
  EXPECT_EQ(client.log.back().text, "illegal join step: -1");
}

TEST(Join, AlertReportIdentifiesTheAccountAndTheCreator) {
  const struct {
    int role;
    bool is_personal;
    const char* reported;
  } cases[] = {{1, false, "1"}, {2, false, "8"}, {3, true, "3"}, {3, false, "2"}, {0, false, "3"}};
  for (const auto& test : cases) {
    platform_test::Client client;
    client.Answer(models::login::kGetAccountRole, test.role);
    client.Answer(models::account::kIsPersonalAccount, test.is_personal);
    EXPECT_EQ(GetJoinAlertReportParam(nullptr)["account_role"], test.reported) << test.role;
  }

  platform_test::Client client;
  client.Answer(models::authorization::kQueryAuthData, VariantMap{{"app_id", "a"}, {"app_uid", "u"}});
  const Variant no_item(VariantType::kArray);
  EXPECT_THAT(GetJoinAlertReportParam(&no_item),
              ElementsAre(Pair("account_role", "3"), Pair("corp_id", "a"), Pair("uid", "u")));
  const Variant item = VariantMap{{"creator_uid", "x"}, {"creator_appid", "y"}};
  EXPECT_THAT(GetJoinAlertReportParam(&item),
              ElementsAre(Pair("account_role", "3"), Pair("corp_id", "a"), Pair("creator_corp_id", "y"),
                          Pair("creator_uid", "x"), Pair("uid", "u")));
}

TEST(Join, LogOmitsSecretsAndLists) {
  const Variant item = Map(
      R"({"meeting_id": 1, "password": "p", "host_key": "h", "webinar_token": "w", "invite_list": [{"name": "n"}],
          "auto_remember_password": {"type": 1, "password": "p"}, "periods": [1]})");
  EXPECT_EQ(LogNecessaryMeetingItem(&item), R"({"auto_remember_password":{"type":1},"meeting_id":1})");
}

}  // namespace
}  // namespace velmo_common::utils::join

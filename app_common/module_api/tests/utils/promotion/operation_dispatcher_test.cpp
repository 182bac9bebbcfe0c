/*
 * Checks the path of an operation alert through the dispatcher. CheckAndAddOperationAlert reports
 * a check event, then either keeps the callback and announces the alert to the promotion module,
 * or refuses it with an ignore event. A later kShowAlert event for the type runs the kept callback
 * once. Admission depends on shared state, namely the record of how the client was started and the
 * ignore list, and the tests change both through promotion and login events.
 */
#include "module_api/utils/promotion/operation_dispatcher.h"

#include <gmock/gmock.h>

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/models/authorization.h"
#include "framework/models/promotion.h"
#include "testing/client.h"

namespace velmo_common::utils::operation_dispatcher {
namespace {

namespace promotion = models::promotion;
using platform_test::Event;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

constexpr char kAdPriority[] = "operating_activities.op_dispatcher.ad_priotity";

Event Checked(const std::string& type) { return {"operation_dispatcher_check_alert", {{"alert_id", type}}}; }
Event Shown(const std::string& type) { return {"operation_dispatcher_show_alert", {{"alert_id", type}}}; }
// Reasons seen in these tests: "1" for a new alert on the ignore list, "3" for a waiting one that
// the list drops, and "2" or "4" for a refusal due to the start-up. The path is "1" for a meeting
// link, "2" for a push into a meeting and "0" otherwise.
Event Ignored(const std::string& type, const std::string& reason, const std::string& path, bool is_pull_up) {
  return {"operation_dispatcher_ignore_alert",
          {{"alert_id", type},
           {"ignore_type", reason},
           {"in_meeting_path_type", path},
           {"is_pull_up_start", is_pull_up ? "1" : "0"}}};
}

struct OperationDispatcher : testing::Test {
  void Add(int type, const std::string& name) {
    CheckAndAddOperationAlert(OperationAlertType{type}, "velmo://page/ad", [this, name] { shown += name; });
  }
  void Show(int type) { client.Fire(promotion::kShowAlert, VariantMap{{"operation_type", type}}); }

  std::string shown;
  platform_test::Client client;
};

TEST_F(OperationDispatcher, ShowsTheLatestAlertOfATypeOnce) {
  Add(3, "old");
  // Replaces the callback "old", though both alerts are announced.
  Add(3, "new");
  Add(5, "other");
  EXPECT_THAT(client.Calls(promotion::kAnnounceAlert), SizeIs(3));
  EXPECT_EQ(client.Calls(promotion::kAnnounceAlert)[0],
            Map(R"({"operation_type": 3, "scheme_path": "velmo://page/ad"})"));
  // This call does not run the callback by itself. The clean-up event that follows names type 3,
  // whose alert nevertheless stays and can be shown.
  ShowOperationAlert(OperationAlertType{5});
  client.Fire(promotion::kCleanBeforeMeeting, Map("[3, 4]"));
  Show(3);
  Show(3);
  EXPECT_EQ(shown, "new");
  EXPECT_THAT(client.events, ElementsAre(Checked("3"), Checked("3"), Checked("5"), Shown("3")));
}

TEST_F(OperationDispatcher, StartUpDecidesUntilAMeetingIsLeft) {
  const struct {
    std::optional<int> push;
    std::vector<const char*> links;
    // With priority 2, just the starts into a meeting are refused: the home link passes, while the
    // meeting link gives reason "2". With priority 1 or none, the other starts are refused with
    // reason "4", as for push type 3.
    std::optional<int> priority;
    std::string refusal, path;
  } cases[] = {
      {{}, {}, {}, "", "0"},
      {{}, {"velmo://page/inmeeting?code=1", "velmo://page/home"}, 2, "2", "1"},
      {{}, {"velmo://page/in"}, {}, "4", "0"},
      {{}, {"velmo://page/home"}, 2, "", "0"},
      {1, {}, 2, "2", "2"},
      {6, {"velmo://page/inmeeting"}, 2, "2", "2"},
      {3, {}, 1, "4", "0"},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(&test - cases);
    client.Shutdown();
    client.events.clear();
    client.calls.clear();
    client.settings.clear();
    if (test.priority) client.settings[kAdPriority] = *test.priority;
    // Null parameters must not count as a start by link, as the first case shows.
    SaveParseSchemeParams(nullptr);
    // In the second case a home link follows the meeting link, and the path must still be "1".
    for (const char* link : test.links) {
      const Variant params = VariantMap{{"scheme_url", link}};
      SaveParseSchemeParams(&params);
    }
    if (test.push) SavePushType(*test.push);
    EXPECT_EQ(IsStartUpByScheme(), test.push || !test.links.empty());
    EXPECT_EQ(IsInMeetingPath(), test.path != "0");

    // A reset keeps the record of the start-up.
    client.Fire(promotion::kReset);
    Add(3, "");
    Show(3);
    const bool is_admitted = test.refusal.empty();
    EXPECT_THAT(client.events,
                ElementsAre(Checked("3"), is_admitted ? Shown("3") : Ignored("3", test.refusal, test.path, true)));
    EXPECT_THAT(client.Calls(promotion::kAnnounceAlert), SizeIs(is_admitted ? 1 : 0));

    // Leaving a room ends the effect of the start-up, so type 4 is shown even in the cases that
    // refused type 3.
    client.Fire(promotion::kRoomLeft);
    Add(4, "");
    Show(4);
    EXPECT_EQ(client.events.back(), Shown("4"));
  }
}

TEST_F(OperationDispatcher, IgnoreListDropsWaitingAlertsAndRefusesNewOnes) {
  Add(3, "three");
  Add(5, "five");
  client.events.clear();
  client.Fire(promotion::kIgnoreAlerts, Map("[3, 8]"));
  // A second list adds to the first: type 8 is still refused afterwards. Leaving a room does not
  // clear the list either.
  client.Fire(promotion::kIgnoreAlerts, Map("[9]"));
  client.Fire(promotion::kRoomLeft);
  Add(8, "eight");
  for (const int type : {3, 5, 8}) Show(type);
  EXPECT_EQ(shown, "five");
  EXPECT_THAT(client.events,
              ElementsAre(Ignored("3", "3", "0", false), Checked("8"), Ignored("8", "1", "0", false), Shown("5")));
}

TEST_F(OperationDispatcher, ResetAndUserLoginForgetAlertsAndIgnoreList) {
  const struct {
    // Exactly one of the two alerts is shown. "ignored" means that both the waiting alert and the
    // ignore list were forgotten, "waiting" that both were kept. Of the login events, just state 2
    // with type 1 acts like a reset.
    const char *login, *shown;
  } cases[] = {{nullptr, "ignored"},
               {R"({"auth_state": 2, "auth_type": 1})", "ignored"},
               {R"({"auth_state": 2, "auth_type": 2})", "waiting"},
               {R"({"auth_state": 5, "auth_type": 1})", "waiting"},
               {"null", "waiting"}};
  for (const auto& test : cases) {
    Add(3, "waiting");
    client.Fire(promotion::kIgnoreAlerts, Map("[5]"));
    test.login ? client.Fire(models::authorization::kAuthStateChanged, Map(test.login))
               : client.Fire(promotion::kReset);
    Add(5, "ignored");
    Show(3);
    Show(5);
    EXPECT_EQ(std::exchange(shown, ""), test.shown) << &test - cases;
  }
}

TEST_F(OperationDispatcher, CallbackMayCallTheDispatcherAgain) {
  // Too long for the usual in-place buffer of a string, so the text lives on the heap. The
  // callback reads it after the reset, which would go wrong if the reset had destroyed the running
  // callback.
  const std::string name(100, 'x');
  CheckAndAddOperationAlert(OperationAlertType{3}, "", [this, name] {
    // The alert is taken out before its callback runs, so this call finds nothing and cannot
    // recurse. The alert added below is kept for the next Show.
    Show(3);
    client.Fire(promotion::kReset);
    Add(3, "next");
    shown += name;
  });
  Show(3);
  EXPECT_EQ(shown, name);
  Show(3);
  EXPECT_EQ(shown, name + "next");
}

TEST_F(OperationDispatcher, ToleratesMalformedEventsAndEmptyCallbacks) {
  Add(3, "three");
  CheckAndAddOperationAlert(OperationAlertType{5}, "", nullptr);
  client.TakeLog();
  // Without parameters, each of the three events logs one level 1 entry and changes nothing.
  for (const auto event : {promotion::kShowAlert, promotion::kIgnoreAlerts, promotion::kCleanBeforeMeeting}) {
    client.Fire(event);
  }
  EXPECT_THAT(client.TakeLog(1), SizeIs(3));
  // An object in place of the array is ignored although it names type 3, whose alert is shown
  // below. The log masks the token.
  client.Fire(promotion::kIgnoreAlerts, Map(R"({"type": 3, "token": "secret"})"));
  EXPECT_THAT(client.TakeLog(1), ElementsAre(R"(params not array, params:{"token":"***","type":3})"));
  Show(5);
  Show(3);
  EXPECT_EQ(shown, "three");
}

// A handler that was subscribed earlier may use the dispatcher during the event.
TEST_F(OperationDispatcher, MissesNoEventIfItIsUsedDuringTheEvent) {
  // Runs before the dispatcher's own handler could, and makes the dispatcher set itself up in the
  // middle of the event. Push type 1 has alerts refused until a room is left, so "shown" proves
  // that this event still reached it.
  const auto leave = [](const Variant*) { InitOperationDispatcher(); };
  framework::module::GetAppModuleModel(models::kPromotion)
      ->SubscribeWithLocation(promotion::kRoomLeft, 1, leave, BASE_HERE);
  SavePushType(1);
  client.Fire(promotion::kRoomLeft);
  Add(3, "shown");
  Show(3);
  EXPECT_EQ(shown, "shown");
}

TEST_F(OperationDispatcher, ListensBeforeItPullsTheRulesAndUntilShutdown) {
  // The rules arrive while the pull is still in progress. If the dispatcher subscribed after the
  // call, it would miss the list and admit type 3.
  client.Answer(promotion::kPullShowRules, [this](const Variant*, Variant*) {
    client.Fire(promotion::kIgnoreAlerts, Map("[3]"));
    return true;
  });
  PullOperationAlertShowRules(PullOperationAlertRuleReason{2});
  EXPECT_THAT(client.Calls(promotion::kPullShowRules), ElementsAre(Map(R"({"reason": 2})")));
  Add(3, "");
  EXPECT_EQ(client.events.back(), Ignored("3", "1", "0", false));
  client.Shutdown();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

}  // namespace
}  // namespace velmo_common::utils::operation_dispatcher

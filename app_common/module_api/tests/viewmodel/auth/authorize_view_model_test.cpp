/*
 * Checks how JoinPage carries out an action that needs a login, and how login events reach the
 * hooks of the view model beneath it. A test describes the current login with SetLogin(), shows a
 * page through platform_test::Client, starts an action with Act() and then plays the login module
 * by firing events and advancing time with Run(). The outcome is read from the writes to kShown,
 * from the calls that the login module received and from the subscriptions that remain. The login
 * has to be set before Act(), because the action decides by it whether to join, wait or request a
 * login. ClosingPage and Listener replace the hooks, to close the page inside them or to record
 * them.
 */
#include <gmock/gmock.h>

#include <fstream>
#include <string>
#include <vector>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/tips.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "util/file.h"
#include "velmosdk/environment.h"
#include "viewmodel/join_page.h"

namespace velmo {
namespace {

namespace authorization = models::authorization;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using velmosdk::kAuthTypeUser;
using velmosdk::kAuthTypeVisitor;

// Keeps each text written to kShown, not just the final value, so that a test notices an action
// that reports twice or an earlier action that ends with "dropped".
std::vector<std::string> Shown(const platform_test::View& view) {
  std::vector<std::string> texts;
  for (const auto& [property, value] : view.writes) {
    if (property == JoinPage::kShown) texts.push_back(value.AsStr());
  }
  return texts;
}

// Returns the login, reconnect and kick-out calls that the login module received.
std::vector<int> Requests(const platform_test::Client& client) {
  // Grouped by function in the order of the loop below, not by time: a kReconnect followed by a
  // kAuthorizeAsUser gives {kAuthorizeAsUser, kReconnect}. Expected lists have to use the same
  // order.
  std::vector<int> requests;
  for (int function : {authorization::kAuthorizeAsUser, authorization::kAuthorizeAsVisitor, authorization::kReconnect,
                       authorization::kConfirmKickOut}) {
    // Adds the function once per call, so a repeated request shows up as a duplicate.
    requests.insert(requests.end(), client.Calls(models::kAuthorization, function).size(), function);
  }
  return requests;
}

TEST(ActionRequiringLogin, OutcomeFollowsTheLoginResult) {
  struct Case {
    const char* when;
    JoinPage::Action action;
    int state, type, result;           // The login when the action starts.
    // Fired one at a time after Act(), so their order is part of the case.
    std::vector<const char*> updates;  // The events that the login module then fires.
    // In the order that Requests() produces.
    std::vector<int> requests;
    const char* shown;  // Null if the action is still waiting.
  };
  // As the cases show, state 1 is logged out, 2 logged in, 3 a login under way, 6 a failure and 8
  // a cancellation; type 1 is a user and 2 a visitor. A visitor's success is judged by who asked
  // for it. In "a visitor's login is under way", kJoin finds 3/2 and waits; the success 2/2 isn't
  // enough, so it requests the user's login and joins on 2/1. In "still only a visitor", kJoin has
  // requested the user's login itself, so the same 2/2 makes it fail.
  const Case cases[] = {
      {"logged in", JoinPage::kJoin, 2, 1, 0, {}, {}, "joined 123"},
      {"logged out",
       JoinPage::kJoin,
       1,
       0,
       0,
       {R"({"auth_state": 3})", R"({"auth_state": 2, "auth_type": 1})"},
       {authorization::kAuthorizeAsUser},
       "joined 123"},
      {"a visitor is enough",
       JoinPage::kJoinAsVisitor,
       1,
       0,
       0,
       {R"({"auth_state": 2, "auth_type": 2})"},
       {authorization::kAuthorizeAsVisitor},
       "joined 123"},
      {"only a visitor so far",
       JoinPage::kJoin,
       2,
       2,
       0,
       {R"({"auth_state": 2, "auth_type": 1})"},
       {authorization::kAuthorizeAsUser},
       "joined 123"},
      {"still only a visitor",
       JoinPage::kJoin,
       1,
       0,
       0,
       {R"({"auth_state": 2, "auth_type": 2})"},
       {authorization::kAuthorizeAsUser},
       "failed"},
      {"a login is under way", JoinPage::kJoin, 3, 0, 0, {R"({"auth_state": 2})"}, {}, "joined 123"},
      {"the login under way fails", JoinPage::kJoin, 3, 1, 0, {R"({"auth_state": 6})"}, {}, "failed"},
      {"a visitor's login is under way",
       JoinPage::kJoin,
       3,
       2,
       0,
       {R"({"auth_state": 2, "auth_type": 2})", R"({"auth_state": 2, "auth_type": 1})"},
       {authorization::kAuthorizeAsUser},
       "joined 123"},
      {"the visitor's login under way fails",
       JoinPage::kJoin,
       3,
       2,
       0,
       {R"({"auth_state": 6, "auth_result": 5017})", R"({"auth_state": 2, "auth_type": 1})"},
       {authorization::kAuthorizeAsUser},
       "joined 123"},
      {"the visitor's login and then the user's fail",
       JoinPage::kJoin,
       3,
       2,
       0,
       {R"({"auth_state": 6})", R"({"auth_state": 6})"},
       {authorization::kAuthorizeAsUser},
       "failed"},
      {"a visitor reconnects",
       JoinPage::kJoin,
       5,
       2,
       5299,
       {R"({"auth_state": 2, "auth_type": 2})", R"({"auth_state": 2, "auth_type": 1})"},
       {authorization::kAuthorizeAsUser, authorization::kReconnect},
       "joined 123"},
      {"the network was lost",
       JoinPage::kJoin,
       5,
       1,
       5299,
       {R"({"auth_state": 2})"},
       {authorization::kReconnect},
       "joined 123"},
      {"a reconnect doesn't help",
       JoinPage::kJoin,
       6,
       1,
       5300,
       {R"({"auth_state": 2})"},
       {authorization::kAuthorizeAsUser},
       "joined 123"},
      {"refused",
       JoinPage::kJoin,
       1,
       0,
       0,
       {R"({"auth_state": 6, "auth_result": 5017})"},
       {authorization::kAuthorizeAsUser},
       "failed"},
      {"logged in elsewhere",
       JoinPage::kJoin,
       1,
       0,
       0,
       {R"({"auth_state": 5, "auth_result": 5039})", R"({"auth_state": 2})"},
       {authorization::kAuthorizeAsUser, authorization::kConfirmKickOut},
       "joined 123"},
      {"cancelled", JoinPage::kJoin, 8, 0, 0, {}, {}, "cancelled"},
      {"cancelled while waiting",
       JoinPage::kJoin,
       3,
       0,
       0,
       {R"({"auth_state": 8})", R"({"auth_state": 2})"},
       {},
       "cancelled"},
      {"no answer yet", JoinPage::kJoin, 1, 0, 0, {R"({"auth_state": 4})"}, {authorization::kAuthorizeAsUser}, nullptr},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.when);
    platform_test::Client client;
    SetLogin(client, test.state, test.type, test.result);
    auto& view = client.Show(std::make_shared<JoinPage>());
    view.Act(test.action, "123");
    for (auto* update : test.updates) {
      client.Fire(authorization::kAuthStateChanged, Map(update));
      // Lets work that the update has put off run before the next update arrives.
      client.Run();
    }
    EXPECT_EQ(Requests(client), test.requests);
    for (auto function : {authorization::kAuthorizeAsUser, authorization::kAuthorizeAsVisitor,
                          authorization::kReconnect, authorization::kGetAuthState, authorization::kQueryAuthData}) {
      // Each query must start with an empty map as its result. Each() also accepts an empty list,
      // so a function that a case doesn't call passes.
      EXPECT_THAT(client.InitialResults(function), testing::Each(Map("{}"))) << function;
    }
    // While the action is still waiting, nothing may have been written, which reads as an empty
    // Variant.
    EXPECT_EQ(view[JoinPage::kShown], test.shown ? Variant(test.shown) : Variant());
  }
}

// Without a login module no event could ever end the wait, so the action has to fail within Act();
// nothing is fired or run here.
TEST(ActionRequiringLogin, FailsWithoutALoginModule) {
  platform_test::Client client;
  client.SetModel(models::kAuthorization, nullptr);
  auto& view = client.Show(std::make_shared<JoinPage>());
  view.Act(JoinPage::kJoin, "123");
  EXPECT_THAT(Shown(view), ElementsAre("failed"));
}

// The new action starts inside a query that the old one is making. When the query returns, the old
// action has to notice that it was replaced and must not act on the answer, although the answer
// says that a user is logged in.
TEST(ActionRequiringLogin, IsCancelledByAnActionStartedDuringALoginQuery) {
  // Each state is paired with a query that the action makes when it finds that state.
  const std::pair<authorization::Call, int> cases[] = {
      {authorization::kQueryAuthData, velmosdk::kAuthStateAuthorized},
      {authorization::kGetAuthState, velmosdk::kAuthStateNone},
      {authorization::kGetAuthResult, velmosdk::kAuthStateFailed},
  };
  for (const auto& [query, state] : cases) {
    SCOPED_TRACE(query);
    platform_test::Client client;
    SetLogin(client, state, 0);
    auto& view = client.Show(std::make_shared<JoinPage>());
    const Variant logged_in = Map(R"({"auth_state": 2, "auth_type": 1})");
    client.Answer(query, [&](const Variant*, Variant* result) {
      *result = logged_in;
      // Lets the new action find a logged-in user and join at once. In the kQueryAuthData case
      // this also replaces the running callback, which would otherwise start another action for
      // each query without end.
      client.Answer(authorization::kQueryAuthData, logged_in);
      view.Act(JoinPage::kJoin, "new");
      return true;
    });
    view.Act(JoinPage::kJoin, "old");
    // The old action is dropped before the new one joins, and it writes nothing after its query
    // returns.
    EXPECT_THAT(Shown(view), ElementsAre("dropped", "joined new"));
    EXPECT_THAT(Requests(client), testing::IsEmpty());
  }
}

// The second action takes over the wait, so one successful login joins "second" alone and the late
// second event has no effect.
TEST(ActionRequiringLogin, IsCancelledByTheNextAction) {
  platform_test::Client client;
  SetLogin(client, velmosdk::kAuthStateNone, 0);
  auto& view = client.Show(std::make_shared<JoinPage>());
  view.Act(JoinPage::kJoin, "first");
  view.Act(JoinPage::kJoin, "second");
  client.Fire(authorization::kAuthStateChanged, Map(R"({"auth_state": 2})"));
  client.Fire(authorization::kAuthStateChanged, Map(R"({"auth_state": 2})"));  // Arrives after the action has finished.
  EXPECT_THAT(Shown(view), ElementsAre("dropped", "joined second"));
}

// A client may log the visitor out before it starts the user's login, or report that logout late. But if the user has
// logged out, the meeting must not open as soon as somebody else logs in.
TEST(ActionRequiringLogin, SurvivesALogoutOnlyIfAnotherLoginFollows) {
  // The logout events below have router_action 0, which is offered to HandleDeviceConflictAlert().
  // Returning true there stops the event, yet the waiting action must still learn of the logout.
  class Page : public JoinPage {
    bool HandleDeviceConflictAlert(const Variant*) override { return true; }  // Hides the event from later subscribers.
  };
  const char* as_user = R"({"auth_state": 2, "auth_type": 1})";
  const char* as_visitor = R"({"auth_state": 2, "auth_type": 2})";
  // In this table, just a login under way (new_state 3) keeps the action waiting. For "a user
  // replaces the visitor", kJoin at 2/2 requests the user's login, the logout follows, 3/1 is
  // found three seconds later, and as_user then joins. For "the visitor logs out", 1/0 is found,
  // so the action is cancelled and the later as_user must not open the meeting. Being offline (5)
  // or already logged in as a visitor (2) doesn't count as another login either.
  const struct {
    const char* when;
    JoinPage::Action action;
    int state, type;          // The login when the action starts.
    int new_state, new_type;  // The login three seconds after the logout.
    const char* login;        // Succeeds after that.
    std::vector<int> requests;
    const char* shown;
  } cases[] = {
      {"a user replaces the visitor",
       JoinPage::kJoin,
       2,
       2,
       3,
       1,
       as_user,
       {authorization::kAuthorizeAsUser},
       "joined 123"},
      {"a visitor replaces the user",
       JoinPage::kJoinAsVisitor,
       2,
       1,
       3,
       2,
       as_visitor,
       {authorization::kAuthorizeAsVisitor},
       "joined 123"},
      {"another page replaces the visitor", JoinPage::kJoin, 3, 2, 3, 1, as_user, {}, "joined 123"},
      {"the visitor logs out", JoinPage::kJoin, 3, 2, 1, 0, as_user, {}, "cancelled"},
      {"the user logs out", JoinPage::kJoin, 1, 0, 1, 0, as_user, {authorization::kAuthorizeAsUser}, "cancelled"},
      {"an offline user logs out", JoinPage::kJoin, 5, 1, 5, 1, as_user, {authorization::kReconnect}, "cancelled"},
      {"the next login is cancelled", JoinPage::kJoin, 3, 1, 8, 1, as_user, {}, "cancelled"},
      {"only a visitor follows", JoinPage::kJoin, 3, 1, 3, 2, as_visitor, {}, "failed"},
      {"a visitor logged in before the logout was reported", JoinPage::kJoin, 3, 2, 2, 2, as_user, {}, "cancelled"},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.when);
    platform_test::Client client;
    SetLogin(client, test.state, test.type, /*result=*/5100);
    auto& view = client.Show(std::make_shared<Page>());
    view.Act(test.action, "123");
    // The login is gone before the event is fired, so an action that queries it while handling the
    // logout finds nobody logged in.
    SetLogin(client, velmosdk::kAuthStateNone, 0);
    client.Fire(authorization::kLoggedOut, Map(R"({"router_action": 0})"));
    // The new login appears one millisecond before the three seconds are over. A check at 2999 ms
    // or earlier would still find 1/0 and cancel actions that should survive.
    client.Run(2999);
    SetLogin(client, test.new_state, test.new_type);
    client.Run(1);
    client.Fire(authorization::kAuthStateChanged, Map(test.login));
    // Exactly one text is expected, so a cancelled action can't also join when test.login arrives.
    EXPECT_THAT(Shown(view), ElementsAre(test.shown));
    EXPECT_EQ(Requests(client), test.requests);
  }
}

// The first click replaces the visitor with a user, and the logout of the visitor is reported
// after the second click. That logout must not cancel the second action, which is waiting for the
// user's login already under way.
TEST(ActionRequiringLogin, SurvivesALogoutThatTheFirstOfTwoClicksCauses) {
  platform_test::Client client;
  SetLogin(client, velmosdk::kAuthStateAuthorized, kAuthTypeVisitor);
  auto& view = client.Show(std::make_shared<JoinPage>());
  view.Act(JoinPage::kJoin, "123");
  // Puts the login into the state that the first click's request leads to.
  SetLogin(client, /*state=*/3, kAuthTypeUser);
  view.Act(JoinPage::kJoin, "123");
  client.Fire(authorization::kLoggedOut);
  client.Fire(authorization::kAuthStateChanged, Map(R"({"auth_state": 2, "auth_type": 1})"));
  EXPECT_THAT(Shown(view), ElementsAre("dropped", "joined 123"));
  // The delayed check after the logout must not outlive the action that it was meant for.
  EXPECT_EQ(client.Timers(), 0u);
}

// Both pages wait for the same visitor's login. When it ends, the page that reacts first requests
// the user's login, and the other has to join that wait instead of sending a second request.
TEST(ActionRequiringLogin, SharesTheUsersLoginWithAnotherPage) {
  // The visitor's login ends once in success and once in state 5. In the second case the pages
  // still go straight to the user's login, without a kReconnect.
  for (const char* visitors_login : {R"({"auth_state": 2, "auth_type": 2})", R"({"auth_state": 5})"}) {
    platform_test::Client client;
    SetLogin(client, /*state=*/3, kAuthTypeVisitor);
    // Makes the user's login count as under way from the moment of the request. Otherwise the
    // second page would still find the visitor's login and couldn't tell that the user's had been
    // requested.
    client.Answer(authorization::kAuthorizeAsUser, [&](const Variant*, Variant*) {
      SetLogin(client, /*state=*/3, kAuthTypeUser);
      return true;
    });
    auto& first = client.Show(std::make_shared<JoinPage>());
    auto& second = client.Show(std::make_shared<JoinPage>());
    first.Act(JoinPage::kJoin, "1");
    second.Act(JoinPage::kJoin, "2");
    client.Fire(authorization::kAuthStateChanged, Map(visitors_login));
    client.Run();
    EXPECT_THAT(Requests(client), ElementsAre(authorization::kAuthorizeAsUser));
    client.Fire(authorization::kAuthStateChanged, Map(R"({"auth_state": 2, "auth_type": 1})"));
    EXPECT_THAT(Shown(first), ElementsAre("joined 1"));
    EXPECT_THAT(Shown(second), ElementsAre("joined 2"));
  }
}

TEST(ActionRequiringLogin, IsCancelledWhenTheViewModelIsDestroyed) {
  platform_test::Client client;
  SetLogin(client, velmosdk::kAuthStateNone, 0);
  // The page isn't kept in a variable, because another shared_ptr would keep it alive after
  // view.model.reset().
  auto& view = client.Show(std::make_shared<JoinPage>());
  view.Act(JoinPage::kJoin, "123");
  view.model.reset();
  client.Fire(authorization::kAuthStateChanged, Map(R"({"auth_state": 2})"));
  // A destroyed page reports nothing, not even "cancelled", and leaves no subscription that could
  // call into it.
  EXPECT_THAT(Shown(view), IsEmpty());
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

// ---- Pages that close during a callback ----

// A page that closes itself in every hook.
class ClosingPage : public JoinPage {
 public:
  void OnAuthorizeStateUpdate(const Variant*) override { Close(); }
  void OnNetworkBreakup(const Variant*) override { Close(); }
  void OnReconnecting(const Variant*) override { Close(); }
  void OnReconnectFailed(const Variant*) override { Close(); }
  void OnNotifyLogout(const Variant*) override { Close(); }
  void NotifyAuthFailed(int) override { Close(); }
  // Close() returns false, so the event counts as unhandled and its processing continues after the
  // page has closed.
  bool HandleInMeetingAuthViolation(const Variant*) override { return Close(); }
  bool OnLoginFinishNotify(const Variant&) override { return Close(); }
  void WillEnterState(StateMachine* machine, std::shared_ptr<StateMachine::State> state,
                      std::shared_ptr<void> data) override {
    if (state->id() == close_in) Close();
  }

  // Null until ClosingPages::Show() has set it, so no hook may call Close() before that.
  platform_test::View* view = nullptr;
  unsigned close_in = 0;  // The id of the state in which to close.

  using JoinPage::HandleErrorManagerDealAuthFail;

 private:
  bool Close() {
    // Drops the view's ownership while a method of this page is still running. The write that
    // follows touches the page again, so a memory checker can report a caller that didn't keep it
    // alive.
    view->model.reset();
    is_closed_ = true;  // The page must stay alive until the event has been handled.
    return false;
  }

  bool is_closed_ = false;
};

struct ClosingPages : testing::Test {
  platform_test::View& Show(unsigned close_in = 0) {
    // This pointer ends with the function, which leaves no owner in the test but view.model. The
    // returned view has to outlive the page, since the tests inspect it after the page has closed.
    auto page = std::make_shared<ClosingPage>();
    page->close_in = close_in;
    page->view = &client.Show(page);
    return *page->view;
  }
  // Shared by all cases of one test, so a subscription that a closed page leaves behind also fails
  // the checks of later cases.
  platform_test::Client client;
};

TEST_F(ClosingPages, MayCloseInAnyEvent) {
  const std::pair<authorization::Event, const char*> events[] = {
      {authorization::kAuthStateChangedForViews, R"({"auth_state": 2})"},
      {authorization::kNetworkBroken, "null"},
      {authorization::kReconnecting, "null"},
      {authorization::kReconnectFailed, "null"},
      {authorization::kLoggedOut, R"({"router_action": 7})"},
      {authorization::kAuthFailed, "null"},
  };
  client.Answer(authorization::kGetAuthResult, Map(R"({"auth_result": 5022})"));
  for (const auto& [event, payload] : events) {
    auto& view = Show();
    client.Fire(event, Map(payload));
    EXPECT_EQ(view.model, nullptr) << event;
    EXPECT_THAT(client.Subscriptions(), IsEmpty()) << event;
  }
}

TEST_F(ClosingPages, MayCloseWhenTheServersDialogIsShownGlobally) {
  auto& view = Show();
  const Variant result = Map(R"({"message_detail_dialog": {"is_empty": false, "title": "T"}})");
  // The call goes through a plain reference, so the test itself does nothing to keep the page
  // alive while a hook closes it.
  EXPECT_TRUE(static_cast<ClosingPage&>(*view.model).HandleErrorManagerDealAuthFail(-2000001, result, true, true));
  EXPECT_EQ(view.model, nullptr);
  // The alert has to appear exactly once although the page closes during the call.
  EXPECT_EQ(client.Calls(models::tips::kShowAlert).size(), 1u);
}

TEST_F(ClosingPages, MayCloseInAnyStateOfAnAction) {
  // Each row leads the action through the state in close_in. With "null" as the update, the page
  // is meant to close within Act(), and the event then checks that nothing reacts any more. With
  // {1, success, kJoinState}, the action waits after Act(), and the event takes it into the state
  // in which it closes.
  const struct {
    int auth_state;
    const char* update;
    unsigned close_in;
  } cases[] = {
      {2, "null", JoinPage::kCheckAuthState},
      {2, "null", JoinPage::kJoinState},
      {8, "null", JoinPage::kAuthCancelledState},
      {1, "null", JoinPage::kDoAuthState},
      {1, R"({"auth_state": 2, "auth_type": 1})", JoinPage::kJoinState},
      {1, R"({"auth_state": 6})", JoinPage::kAuthFailedState},
  };
  for (const auto& [auth_state, update, close_in] : cases) {
    SetLogin(client, auth_state, kAuthTypeUser);
    auto& view = Show(close_in);
    view.Act(JoinPage::kJoin, "123");
    client.Fire(authorization::kAuthStateChanged, Map(update));
    EXPECT_EQ(view.model, nullptr) << auth_state << " " << close_in;
    EXPECT_THAT(client.Subscriptions(), IsEmpty()) << auth_state << " " << close_in;
  }
}

TEST_F(ClosingPages, MayCloseWhenALogoutCancelsAnAction) {
  SetLogin(client, velmosdk::kAuthStateNone, 0);
  auto& view = Show(JoinPage::kAuthCancelledState);
  view.Act(JoinPage::kJoin, "123");
  // Detaching ends the subscriptions behind the hooks, but the waiting action has to go on hearing
  // the logout.
  view.Detach();  // Otherwise, the page would already close in OnNotifyLogout().
  client.Fire(authorization::kLoggedOut);
  // The logout alone doesn't cancel the action: it first waits three seconds for another login.
  ASSERT_NE(view.model, nullptr);
  client.Run(3000);
  EXPECT_EQ(view.model, nullptr);
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

TEST(ActionRequiringLogin, DoesNotLogItsParameters) {
  platform_test::Client client;
  SetLogin(client, velmosdk::kAuthStateNone, 0);
  client.Show(std::make_shared<JoinPage>()).Act(JoinPage::kJoin, Map(R"({"password": "hidden"})"));
  // Makes sure that the action got as far as requesting a login; otherwise, a log without the
  // password would prove little.
  ASSERT_THAT(Requests(client), ElementsAre(authorization::kAuthorizeAsUser));
  for (const auto& line : client.log) EXPECT_THAT(line.text, testing::Not(testing::HasSubstr("hidden")));
}

TEST(ActionRequiringLogin, IgnoresASecondSetupAndDoesNothingAfterRelease) {
  platform_test::Client client;
  SetLogin(client, velmosdk::kAuthStateAuthorized, kAuthTypeUser);
  auto page = std::make_shared<JoinPage>();
  auto& view = client.Show(page);
  // If the empty setup replaced the existing one, the next action couldn't join.
  page->SetupAuthStateMachine({}, nullptr);  // Ignored.
  view.Act(JoinPage::kJoin, "123");
  page->ReleaseAuthStateMachine();
  // After the release, an action is neither run nor reported as dropped or failed.
  view.Act(JoinPage::kJoin, "456");
  EXPECT_THAT(Shown(view), ElementsAre("joined 123"));
}

// Records the hooks that are called.
class Listener : public AuthorizeViewModelT<ExtensionViewModelT<framework::StatefulViewModel, 0>> {
 public:
  void OnNotifyLogout(const Variant*) override { hook_calls.push_back("logout"); }
  void OnReconnecting(const Variant*) override { hook_calls.push_back("reconnecting"); }
  void OnReconnectSuccess(const Variant*) override { hook_calls.push_back("reconnected"); }
  void OnReconnectStop(const Variant*) override { hook_calls.push_back("stopped"); }
  // Records the whole record, so that a test can compare the merged fields.
  void OnAuthorizeStateUpdate(const Variant* record) override { hook_calls.push_back(record->ToJsonStr()); }
  // Records the address of the offline page that was chosen.
  void OnNetworkBreakup(const Variant* data) override { hook_calls.push_back(data->GetString("scheme_url")); }
  bool OnNotifyViolationLogout(const Variant*) override { return RecordHook("violation"); }
  bool HandleInMeetingAuthViolation(const Variant*) override { return RecordHook("violation in a meeting"); }
  bool HandleDeviceConflictAlert(const Variant*) override { return RecordHook("other device"); }
  void OnPause() override { hook_calls.push_back("pause"); }
  // Differs from the 12 that the other prioritised subscriptions have, which shows that the
  // override affects kAuthFailed alone.
  uint32_t AuthFailedEventPriority() override { return 20; }

  using AuthorizeViewModelT::OnPriorityEventNotifyLogout;

  std::vector<std::string> hook_calls;
  // While it is empty, every hook that goes through RecordHook() returns false, since none has an
  // empty name.
  std::string handled_by;  // The hook that returns true.

 private:
  bool RecordHook(const std::string& hook) {
    hook_calls.push_back(hook);
    return hook == handled_by;
  }
};

TEST(LoginEvents, ReachTheHooksWhileTheViewIsAttached) {
  platform_test::Client client;
  auto listener = std::make_shared<Listener>();
  auto& view = client.Show(listener);
  EXPECT_THAT(view[Listener::kPropLogoImage].AsStr(), testing::HasSubstr("logo_vertical"));
  std::vector<std::pair<int, int>> priorities;
  for (const auto& it : client.Subscriptions()) {
    // Subscriptions with a negative priority are left out of the comparison.
    if (it.priority >= 0) priorities.emplace_back(it.event, it.priority);
  }
  EXPECT_THAT(priorities, testing::UnorderedElementsAre(std::pair(authorization::kLoggedOut, 12),
                                                        std::pair(authorization::kReconnectFailed, 12),
                                                        std::pair(authorization::kAuthFailed, 20),
                                                        std::pair(authorization::kCorpRealNameVerify, 12),
                                                        std::pair(models::account::kCorpRealNameVerify, 12)));

  // A derived view model subscribes with the same key, so its subscriptions end too.
  for (int model : {models::kAuthorization, models::kHelpLinks}) {
    // Event 77 is one that the test adds itself. It disappears on Detach() just because the key
    // matches, so unsubscribing has to go by key and cover both models.
    framework::module::GetAppModuleModel(model)->SubscribeWithLocation(77, framework::SubscriberKey(listener.get()),
                                                                       [](const Variant*) {}, {});
  }
  view.Detach();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
  // Attaching again has to restore each subscription once; a duplicate would record a hook twice.
  view.Attach();
  for (auto event : {authorization::kLoggedOut, authorization::kReconnecting, authorization::kReconnected,
                     authorization::kReconnectStopped}) {
    // The events carry no payload, so kLoggedOut reaches OnNotifyLogout() but none of the hooks
    // that router_action selects.
    client.Fire(event);
  }
  client.Tell<util::applifecycle::IAppLifecycleListener>([](auto& it) { it.OnPause(); });
  EXPECT_THAT(listener->hook_calls, ElementsAre("logout", "reconnecting", "reconnected", "stopped", "pause"));
}

TEST(LoginEvents, AreMergedWithTheLastResult) {
  platform_test::Client client;
  client.Answer(authorization::kQueryAuthData, Map(R"({"auth_state": 5, "auth_type": 1})"));
  client.Answer(authorization::kGetAuthResult, Map(R"({"auth_result": 0, "auth_message": "ok", "server_msg": "no"})"));
  auto listener = std::make_shared<Listener>();
  client.Show(listener);
  // The event supplies the state (2, not the queried 5), the query supplies the type (1), and
  // kGetAuthResult supplies the result (0, not the event's 9). Its server_msg isn't passed on.
  client.Fire(authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 2, "auth_result": 9})"));
  client.Answer(authorization::kGetAuthResult, Map(R"({"auth_result": 4, "appeal_code": "a"})"));
  // Now the result has no auth_message, which appears as null, whereas appeal_code is included
  // just when the result has one, as here.
  client.Fire(authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 6})"));
  EXPECT_THAT(listener->hook_calls,
              ElementsAre(R"({"auth_message":"ok","auth_result":0,"auth_state":2,"auth_type":1,"time_stamp":null})",
                          R"({"appeal_code":"a","auth_message":null,"auth_result":4,"auth_state":6,"auth_type":1,)"
                          R"("time_stamp":null})"));
  EXPECT_EQ(client.Calls("UIViewModel::DisposeLoading").size(), 1u);  // Only for the authorized state.
}

TEST(LoginEvents, LogoutIsOfferedToTheMatchingHandlers) {
  // With router_action 7, the hook for meetings is asked first and the general one follows if it
  // returns false. With 0, just the hook for another device is asked, and with 3 none. The first
  // hook that returns true ends the search and sets pass_on to false.
  const struct {
    const char *event, *handled_by;
    std::vector<std::string> asked;
    bool pass_on;
  } cases[] = {
      {R"({"router_action": 7})", "", {"violation in a meeting", "violation"}, true},
      {R"({"router_action": 7})", "violation", {"violation in a meeting", "violation"}, false},
      {R"({"router_action": 7})", "violation in a meeting", {"violation in a meeting"}, false},
      {R"({"router_action": 0})", "other device", {"other device"}, false},
      {R"({"router_action": 0})", "", {"other device"}, true},
      {R"({"router_action": 3})", "", {}, true},
  };
  for (const auto& test : cases) {
    Listener listener;
    listener.handled_by = test.handled_by;
    const Variant event = Map(test.event);
    // Starts as true, so a false afterwards must come from the method.
    bool pass_on = true;
    listener.OnPriorityEventNotifyLogout(&event, pass_on);
    EXPECT_EQ(listener.hook_calls, test.asked) << test.event;
    EXPECT_EQ(pass_on, test.pass_on) << test.event;
  }
}

TEST(LoginEvents, NetworkLossSelectsTheOfflinePageByLanguage) {
  platform_test::Client client;
  const std::string folder = velmosdk::utils::environment::GetAppResDirectory();
  const std::string pages = util::file::MakeFilePath(folder, "raw/network_unavailable_");
  // Together with a/b.html below, this makes the language "a/b" lead to an existing file. The
  // English page is still expected, so a name with a path separator has to be rejected even if the
  // file is there.
  util::file::EnsureDirExist(pages + "a");
  // The temporary stream is closed at the end of the statement, so each page is on disk before an
  // event looks for it.
  for (const char* page : {"ja.html", "a/b.html"}) std::ofstream(pages + page) << "offline";
  auto listener = std::make_shared<Listener>();
  client.Show(listener);
  for (const char* language : {"ja", "ko", "", "a/b"}) {
    // The setting changes while the page stays shown, so the language has to be read anew for each
    // event.
    client.settings["meeting.setting.language"] = language;
    client.Fire(authorization::kNetworkBroken);
  }
  // "ko" has no page and "" names no language, so both fall back to en.html, which this test
  // doesn't create.
  EXPECT_THAT(listener->hook_calls,
              ElementsAre(pages + "ja.html", pages + "en.html", pages + "en.html", pages + "en.html"));
}

TEST(Login, IsCheckedBeforeAnAction) {
  platform_test::Client client;
  client.texts[0xDF5B367F_id] = "Log in first";
  auto page = std::make_shared<JoinPage>();
  client.Show(page);
  // kIsAuthorized has no answer yet, which has to count as not logged in.
  EXPECT_FALSE(page->CheckAuthorizeBeforeAction());
  EXPECT_EQ(client.Last("UIViewModel::ShowToast")["text"], "Log in first");
  client.Answer(authorization::kIsAuthorized, true);
  EXPECT_TRUE(page->CheckAuthorizeBeforeAction());
  // The successful check must not add a toast to the one from the failed check.
  EXPECT_EQ(client.Calls("UIViewModel::ShowToast").size(), 1u);
}

TEST(Login, PermanentFailureIgnoresTheLaunchUrl) {
  platform_test::Client client;
  auto page = std::make_shared<JoinPage>();
  const struct {
    int state, result;
    bool dropped;
  } cases[] = {{6, 5017, true}, {6, 5000, false}, {5, 5017, false}};
  for (const auto& [state, result, dropped] : cases) {
    SetLogin(client, state, kAuthTypeUser, result);
    EXPECT_EQ(page->ShouleIgnoreSchemeMission(), dropped) << state << " " << result;
  }
}

}  // namespace
}  // namespace velmo

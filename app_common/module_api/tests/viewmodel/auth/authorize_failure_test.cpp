/*
 * Checks what the user sees and where the client goes after a failed login, a kick-out or a demand
 * for real-name verification. A test stores the login result in the simulated client and fires an
 * event; the join page reads that result and shows an alert, shows a toast or navigates. Pressing
 * a recorded alert's button then continues the flow, and Seen() and Outcome() condense the
 * recordings into short texts. Alerts may outlive their view, so several tests detach or destroy
 * the page before the next event or button press.
 */
#include <gmock/gmock.h>

#include <iterator>
#include <map>
#include <string>
#include <vector>

#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/login.h"
#include "framework/models/package_upgrade.h"
#include "framework/models/tips.h"
#include "framework/navigator.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "util/system.h"
#include "velmosdk/environment.h"
#include "viewmodel/join_page.h"

namespace velmo {
namespace {

namespace authorization = models::authorization;
using framework::PageStack;
using framework::UIViewModel;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using velmosdk::kAuthTypeUser;
using velmosdk::kAuthTypeVisitor;

// The texts are short and differ from each other, so an expected string shows which resource was
// used. The parts in braces are placeholders that the page has to fill.
const std::map<int32_t, std::string> kTexts = {
    {0x8C90C1FD_id, "Login failed"},
    {0xBDFB088C_id, "app not authorized"},
    {0x02B342DC_id, "token illegal"},
    {0x95A71B3C_id, "Login expired"},
    {0xFBB7BF59_id, "OK"},
    {0x53321BDC_id, "try later"},
    {0x07D06B0F_id, "Password"},
    {0xBE9D9BA3_id, "was changed"},
    {0x9E797530_id, "Log in"},
    {0x5FFD76DB_id, "Security"},
    {0x5FA0438B_id, "risk"},
    {0xE1ABE941_id, "I see"},
    {0xD8D70E91_id, "Account"},
    {0x381D5B40_id, "disabled"},
    {0x9242858D_id, "blocked"},
    {0xF205EC8D_id, "Refused"},
    {0xD4367A98_id, "Got it"},
    {0x85EAADCF_id, "Renew"},
    {0x7B485145_id, "Too old"},
    {0xEC037F35_id, "get a new {app_name}"},
    {0x8F408693_id, "Upgrade"},
    {0xDD7E21D7_id, "Velmo"},
    {0x1DD93858_id, "Log in here"},
    {0x833B933A_id, "Cancel"},
    {0xE07409D3_id, "logs out your {device_type}{device_name}"},
    {0xDE420C73_id, " ({device_name})"},
    {0xF5AAA539_id, "Verify"},
    {0x7ADCEF53_id, "Skip"},
    {0x981AB747_id, "Log out"},
};

// A join page that records OnLoginFinishNotify() calls, and can claim to do the navigation itself.
class Page : public JoinPage {
 public:
  // Null information is stored as an empty string, anything else as its JSON. The return value
  // tells the caller whether the page takes over the navigation.
  bool OnLoginFinishNotify(const Variant& info) override {
    ended.push_back(info.IsNull() ? "" : info.ToJsonStr());
    return navigates_itself;
  }

  using JoinPage::HandleErrorManagerDealAuthFail;
  using JoinPage::HandleKickoutPreconfirm;
  using JoinPage::ShowDialogForAuthFailedProhibitAppVersion;

  std::vector<std::string> ended;
  // If true, the failure handling must not open the guide.
  bool navigates_itself = false;
};

struct LoginFailure : testing::Test {
  LoginFailure() {
    // The texts are put in place before the resource singleton is initialized.
    client.texts = kTexts;
    framework::Resource::InitInstance();
  }

  // Simulates a login failure. `result` is the JSON of the authorization result, without the code.
  void Fail(int code, const std::string& result = "{}", int auth_type = kAuthTypeUser) {
    // The code is added last, so it replaces any auth_result that the given JSON might contain.
    Variant auth_result = Map(result);
    auth_result.Set("auth_result", code);
    // Both answers must be set before the event, because kAuthFailed is fired without data and the
    // page has to ask for the result and the login type.
    client.Answer(authorization::kGetAuthResult, auth_result);
    client.Answer(authorization::kQueryAuthData, VariantMap{{"auth_type", auth_type}});
    client.Fire(authorization::kAuthFailed);
  }

  // Describes the visible alerts and toasts as "title: content [button] [button]".
  std::string Seen() const {
    std::string seen;
    for (const auto& alert : client.alerts) {
      // Alerts stay in the list after closing, so those must be left out here.
      if (!alert.shown || alert.closed) continue;
      seen += alert.settings.GetString("SetTitle") + ": " + alert.settings.GetString("SetContent");
      for (const char* button : {"SetPositiveText", "SetNegativeText"}) {
        // A button appears in brackets only if its text was set. An alert with empty content
        // therefore reads "Login expired:  [OK]", with two spaces.
        if (alert.settings.Has(button)) seen += " [" + alert.settings.GetString(button) + "]";
      }
    }
    // Toasts are read from the recorded calls, so clearing client.calls removes them, while alerts
    // have to be cleared separately.
    for (const auto& toast : client.Calls("UIViewModel::ShowToast")) seen += toast.GetString("text");
    return seen;
  }

  // Lists what happened after the failure, such as "logged out" or "guide".
  std::string Outcome() const {
    std::string outcome;
    for (const auto& call : client.calls) {
      const Variant& it = call.arguments;
      // PopOther is left out even if it names the guide, so that opening the guide counts once.
      if (it["page"] == "velmo://page/guide" && call.operation != "Navigator::PopOther") outcome += "guide ";
      if (it["page"] == "velmo://page/webview") outcome += it["parameters"].GetString("url") + " ";
      if (call.operation == "system::Open") outcome += "browser ";
    }
    // The logout is put first wherever it occurred, so the text does not prove that it came before
    // the navigation.
    const bool logged_out = !client.Calls(authorization::kWithdrawAuthorization).empty();
    return (logged_out ? "logged out " : "") + outcome;
  }

  platform_test::Client client;
};

// The same code can behave differently by login type: 5015 and 4017 show an alert to a user and
// nothing to a visitor. The server's message, where given, replaces the built-in text, as in the
// two rows for 5000. With should_reconnect, 777 stays silent, but 4017 still asks for a new login.
TEST_F(LoginFailure, EachCodeShowsItsOwnMessage) {
  const struct {
    int code;
    const char* result;
    int auth_type;
    const char *seen, *outcome;  // `outcome` is checked after pressing the positive button, if any.
  } cases[] = {
      {5017, "{}", kAuthTypeUser, "Login expired:  [OK]", "guide "},
      {5032, "{}", kAuthTypeVisitor, "Login expired:  [OK]", "guide "},
      {5000, R"({"server_msg": "no app"})", kAuthTypeUser, "Login failed: no app [OK]", "guide "},
      {5000, "{}", kAuthTypeUser, "Login failed: app not authorized [OK]", "guide "},
      {5015, "{}", kAuthTypeUser, "Login failed: token illegal [OK]", "guide "},
      {5015, "{}", kAuthTypeVisitor, "", ""},
      {5014, "{}", kAuthTypeUser, "", ""},
      {5039, "{}", kAuthTypeUser, "", ""},
      {5022, "{}", kAuthTypeUser, "try later", ""},
      {4016, "{}", kAuthTypeUser, "Security: risk [I see]", "logged out guide "},
      {4022, R"({"server_msg": "removed"})", kAuthTypeUser, "Security: removed [I see]", "logged out guide "},
      {4017, R"({"should_reconnect": true})", kAuthTypeUser, "Password: was changed [Log in]", "logged out guide "},
      {4017, "{}", kAuthTypeVisitor, "", ""},
      {-521000, "{}", kAuthTypeUser, "Account: disabled [Got it]", "logged out guide "},
      {-51008, "{}", kAuthTypeUser, "Account: blocked [Got it]", "logged out guide "},
      {-521001, R"({"server_msg": "left"})", kAuthTypeUser, "Account: left [Got it]", "logged out guide "},
      {6016, R"({"auth_message": "why"})", kAuthTypeUser, "Refused: why [Got it]", "logged out guide "},
      {-521002, R"({"server_msg": "ended"})", kAuthTypeUser, "Account: ended [Renew] [Got it]",
       "logged out guide browser "},
      {-20028, "{}", kAuthTypeUser, "", "guide "},
      {777, R"({"auth_message": "odd"})", kAuthTypeUser, "Login failed: odd [OK]", ""},
      {777, R"({"should_reconnect": true})", kAuthTypeUser, "", ""},
      {777, "{}", kAuthTypeVisitor, "", ""},
      {0, "{}", kAuthTypeUser, "", ""},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(std::to_string(test.code) + " " + test.result);
    // Seen() and Outcome() read everything recorded so far, so each case starts with empty lists.
    client.calls.clear();
    client.alerts.clear();
    auto page = std::make_shared<Page>();
    auto& view = client.Show(page);
    // An alert that is already open shows how a failure is presented: an alert replaces it, a
    // toast or silence leaves it.
    velmo_common::utils::MakeAlert(page.get(), {"Join failed", "", "Retry"}).Show();
    Fail(test.code, test.result, test.auth_type);
    const std::string seen = test.seen;
    // A bracket marks a button, and toasts have none. For 5022 the expected text is therefore
    // "Join failed:  [Retry]try later".
    const bool is_alert = seen.find('[') != std::string::npos;
    EXPECT_EQ(Seen(), is_alert ? seen : "Join failed:  [Retry]" + seen);  // Only an alert replaces the page's others.
    // Most outcomes follow the press. -20028 is different: it shows no alert and goes to the guide
    // by itself.
    if (is_alert) client.alerts.back().Press(UIViewModel::kPositive);
    EXPECT_EQ(Outcome(), test.outcome);
    // Without this, the page would still be on show when the next case fails.
    view.Detach();
  }
}

// The client's defaults may differ from those of the test double, so "off" has to be set explicitly.
TEST_F(LoginFailure, AlertsTurnOffExactlyTheirOwnOptions) {
  auto page = std::make_shared<Page>();
  client.Show(page);
  const auto turned_off = [&] {
    std::string setters;
    for (const char* setter : {"SetAutoClose", "SetAutoDismiss", "SetFrozenMode", "SetModal"}) {
      // Compares with an explicit false, so an option that was never set does not count as turned
      // off.
      if (client.alerts.back().settings[setter] == Variant(false)) setters += setter + std::string(" ");
    }
    return setters;
  };
  const std::pair<int, const char*> cases[] = {
      {-2000001, "SetAutoClose SetModal "},
      {velmosdk::kSDKResultAccountDisabled, "SetAutoClose SetModal "},
      {velmosdk::kSDKResultPlanExpired, "SetAutoClose SetModal "},
      {velmosdk::kSDKResultPasswordChanged, "SetModal "},
      {velmosdk::kSDKResultTokenIllegal, "SetModal "},
      {velmosdk::kSDKResultTokenExpired, "SetFrozenMode "},
  };
  for (const auto& [code, setters] : cases) {
    // -2000001 needs a dialog from the server to get an alert of its own, while the other codes
    // have built-in ones.
    Fail(code, code == -2000001 ? R"({"message_detail_dialog": {"is_empty": false}})" : "{}");
    EXPECT_EQ(turned_off(), setters) << code;
  }
  client.Fire(authorization::kCorpRealNameVerify, Map(R"({"is_show_skip_button": true})"));
  EXPECT_EQ(turned_off(), "SetAutoClose SetAutoDismiss ");
  page->HandleKickoutPreconfirm("", nullptr);
  // Neither the kick-out question nor the upgrade alert below turns any of the four options off.
  EXPECT_EQ(turned_off(), "");
  page->ShowDialogForAuthFailedProhibitAppVersion();
  EXPECT_EQ(turned_off(), "");
}

TEST_F(LoginFailure, ShowsTheDialogEvenIfTheLoginModuleClearsItsResult) {
  auto page = std::make_shared<Page>();
  Variant result = Map(R"({"message_detail_dialog": {"is_empty": false, "title": "T", "content": "C"}})");
  // The callback clears the very object that was passed to the handler. The page must therefore
  // finish with the dialog's data, or copy it, before it tells the login module that the dialog
  // was taken.
  client.Answer(authorization::kLoginErrorDialogTaken, [&](const Variant*, Variant*) {
    result = Variant();
    return true;
  });
  EXPECT_TRUE(page->HandleErrorManagerDealAuthFail(-2000001, result, false, false));
  EXPECT_EQ(Seen(), "T: C [Got it]");
}

TEST_F(LoginFailure, PassesTheVerificationResultToTheLoginModule) {
  auto page = std::make_shared<Page>();
  client.Show(page);
  velmo_common::utils::MakeAlert(page.get(), {"Join failed", "", "Retry"}).Show();
  client.Answer(authorization::kGetRealNameLogin, Map(R"({"is_real_name_authorize_login": true})"));
  Fail(velmosdk::kSDKResultVerifyAccount, R"({"verify_result": {"verify_code": "c"}})");
  // Only the inner verify_result object is handed on, without the code or the rest of the result.
  EXPECT_THAT(client.Calls(authorization::kSetVerifyResult), ElementsAre(Map(R"({"verify_code": "c"})")));
  // The page passes an empty map for the answer to be written to, not a null value.
  EXPECT_THAT(client.InitialResults(authorization::kGetRealNameLogin), testing::Each(Map("{}")));
  EXPECT_EQ(Outcome(), "");
  // The verification is left to the login module: there is no alert or navigation, and the page's
  // earlier alert stays open.
  EXPECT_EQ(Seen(), "Join failed:  [Retry]");
}

TEST_F(LoginFailure, FailsThePendingActionAndOpensTheGuide) {
  // No login exists yet, so the join below has to wait for one.
  SetLogin(client, velmosdk::kAuthStateNone, 0);
  auto& view = client.Show(std::make_shared<Page>());
  view.Act(JoinPage::kJoin, "123");
  // The state change fails the waiting join. The message itself comes later, with the kAuthFailed
  // event that Fail() sends.
  client.Fire(authorization::kAuthStateChanged, Map(R"({"auth_state": 6, "auth_result": 5017})"));
  EXPECT_EQ(view[JoinPage::kShown], "failed");
  Fail(velmosdk::kSDKResultTokenExpired);
  EXPECT_EQ(Seen(), "Login expired:  [OK]");
  client.alerts[0].Press(UIViewModel::kPositive);
  // Two pages open in different stacks: the guide itself and the desktop guide in the window
  // stack.
  EXPECT_THAT(client.Pages(PageStack::kGuide), ElementsAre("velmo://page/guide"));
  EXPECT_THAT(client.Pages(PageStack::kWindow), ElementsAre("velmo://page/login/guide_desktop"));
  EXPECT_EQ(client.Last("Navigator::PushWithClosingOthers")["parameters"],
            Map(R"({"use_view": false, "type": "router_to_show_guide"})"));
}

// The login module describes the user's login from the moment it is requested.
TEST_F(LoginFailure, OfAVisitorIsNotShownAsThatOfTheUserWhoseLoginFollows) {
  SetLogin(client, /*state=*/3, kAuthTypeVisitor);
  // Requesting the user's login replaces the stored data at once, with the result 777. That code
  // shows an alert for a user but not for a visitor.
  client.Answer(authorization::kAuthorizeAsUser, [&](const Variant*, Variant*) {
    SetLogin(client, /*state=*/3, kAuthTypeUser, /*result=*/777);
    return true;
  });
  auto& view = client.Show(std::make_shared<Page>());
  view.Act(JoinPage::kJoin, "123");
  SetLogin(client, velmosdk::kAuthStateFailed, kAuthTypeVisitor, /*result=*/777);
  // If the user's login were requested while this event is handled, the kAuthFailed handler could
  // read the user's data and show the visitor's failure as the user's.
  client.Fire(authorization::kAuthStateChanged, Map(R"({"auth_state": 5, "auth_result": 777})"));
  client.Fire(authorization::kAuthFailed);
  EXPECT_EQ(Seen(), "");
  // Lets the postponed work run. The waiting join survives the visitor's failure and completes
  // once the user's login succeeds.
  client.Run();
  client.Fire(authorization::kAuthStateChanged, Map(R"({"auth_state": 2, "auth_type": 1})"));
  EXPECT_EQ(view[JoinPage::kShown], "joined 123");
}

// The same button data, here checkbox_state, reaches the guide after a changed password but is
// left out when the device was removed.
TEST_F(LoginFailure, PassesAlertDataToTheGuideUnlessTheDeviceWasRemoved) {
  client.Show(std::make_shared<Page>());
  Variant data = VariantMap{{"checkbox_state", true}};
  for (int code : {velmosdk::kSDKResultPasswordChanged, velmosdk::kSDKResultDeviceRemoved}) {
    Fail(code);
    client.alerts.back().Press(UIViewModel::kPositive, &data);
    EXPECT_EQ(client.Last("Navigator::PushWithClosingOthers")["parameters"].Has("checkbox_state"),
              code == velmosdk::kSDKResultPasswordChanged);
  }
}

TEST_F(LoginFailure, DoesNotOpenTheGuideIfThePageNavigatesItself) {
  auto page = std::make_shared<Page>();
  page->navigates_itself = true;
  client.Show(page);
  // Both codes show an alert whose button normally opens the guide; the verification failure after
  // the loop has no button to press.
  for (int code : {4017, -521000}) {
    Fail(code);
    client.alerts.back().Press(UIViewModel::kPositive);
  }
  Fail(velmosdk::kSDKResultVerifyAccount);
  // The logout still takes place; just the guide is missing.
  EXPECT_EQ(Outcome(), "logged out ");
  const std::string guide = R"({"type":"router_to_show_guide"})";
  // Each of the three failures tells the page once, with the guide as the destination that it now
  // has to handle itself.
  EXPECT_THAT(page->ended, ElementsAre(guide, guide, guide));
}

TEST_F(LoginFailure, AlertClosesAfterASuccessfulLogin) {
  client.Show(std::make_shared<Page>());
  const char* dialog = R"({"message_detail_dialog": {"is_empty": false, "content": "C", "sure_action_type": 1}})";
  // Some codes appear twice, because their alert can come from the built-in texts or from the
  // server's dialog, and both must close.
  const std::pair<int, const char*> cases[] = {
      {velmosdk::kSDKResultPasswordChanged, "{}"},
      {velmosdk::kSDKResultTokenExpired, "{}"},
      {velmosdk::kSDKResultAccountDisabled, "{}"},
      {velmosdk::kSDKResultAccountDisabled, dialog},
      {velmosdk::kSDKResultPlanExpired, "{}"},
      {velmosdk::kSDKResultPlanExpired, dialog},
      {-51008, "{}"},
      {-2000001, dialog},
  };
  for (const auto& [code, result] : cases) {
    SCOPED_TRACE(std::to_string(code) + " " + result);
    client.alerts.clear();
    Fail(code, result);
    // The repeated failure puts a second alert in place of the first, so the test also covers an
    // alert that took over from another.
    Fail(code, result);
    // State 3 must not close the alert; state 2, a successful login, must.
    client.Fire(authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 3})"));
    EXPECT_NE(Seen(), "");
    client.Fire(authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 2})"));
    EXPECT_EQ(Seen(), "");
  }
}

TEST_F(LoginFailure, AlertClosesAfterALoginWhileItsViewIsDetached) {
  auto page = std::make_shared<Page>();
  auto& view = client.Show(page);
  const auto expect_only_a_login_closes_it = [&] {
    // An event without data says nothing about a login, so the alert has to stay.
    client.Fire(authorization::kAuthStateChangedForViews);
    client.Fire(authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 3})"));
    EXPECT_NE(Seen(), "");
    client.Fire(authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 2})"));
    EXPECT_EQ(Seen(), "");
    // Closing must also end the alert's subscription, or it would remain after the view has gone.
    EXPECT_THAT(client.Subscriptions(), IsEmpty());
  };
  Fail(velmosdk::kSDKResultAccountDisabled);
  // From here on no view is attached, so the alert has to listen for the login by itself.
  view.Detach();
  expect_only_a_login_closes_it();

  page->HandleKickoutPreconfirm("first", nullptr);
  // The second question replaces the first while the page is detached, and neither may leave a
  // subscription behind.
  page->HandleKickoutPreconfirm("second", nullptr);
  expect_only_a_login_closes_it();
}

TEST_F(LoginFailure, AlertClosesAfterALoginEvenIfTheAlertItReplacedIsPressedLate) {
  client.Show(std::make_shared<Page>());
  Fail(velmosdk::kSDKResultPasswordChanged);
  Fail(velmosdk::kSDKResultAccountDisabled);
  // The first alert has already been replaced. Its late press must not cancel the subscription
  // that closes the second one.
  client.alerts.at(0).Press(UIViewModel::kPositive);
  client.Fire(authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 2})"));
  EXPECT_EQ(Seen(), "");
}

TEST_F(LoginFailure, IsShownOnceAndOnlyOnAVisiblePage) {
  client.Show(std::make_shared<Page>());
  client.Show(std::make_shared<Page>());
  // Of the three pages two are visible. If each of them showed the failure, Seen() would contain
  // the text twice.
  client.Show(std::make_shared<Page>()).model->SetHidden(true);
  Fail(velmosdk::kSDKResultTokenExpired);
  EXPECT_EQ(Seen(), "Login expired:  [OK]");

  // The sender of this event has already shown the failure.
  client.Fire(authorization::kAuthFailed, Map(R"({"need_show_alert": false})"));
  EXPECT_EQ(Seen(), "Login expired:  [OK]");
}

TEST_F(LoginFailure, ShowsTheServersDialogAndRunsItsActions) {
  // Only the members are given, without braces, so a row can append more. Action type 2 opens the
  // address in a web page, and type 1 logs out and goes to the guide.
  const std::string two = R"("is_empty": false, "title": "T", "content": "C", "sure_title": "Yes", "cancel_title": "No",
                             "sure_action_type": 2, "sure_action_url": "https://h.example", "cancel_action_type": 1)";
  const struct {
    int code;
    // The server's dialog is used from -2000000 down to -2000999, while -2001000 gets the general
    // message. It also needs is_empty to be false: a title alone is ignored. For -521000 and
    // -521002 the dialog supplies the texts, but the positive button keeps its built-in action, so
    // the dialog's address is not opened. Without a sure_title, -521002 offers no renewal, just
    // "Got it" or the cancel button.
    std::string dialog;
    const char* seen;
    int button;
    const char* outcome;
  } cases[] = {
      {-2000000, two, "T: C [Yes] [No]", UIViewModel::kPositive, "https://h.example "},
      {-2000999, two, "T: C [Yes] [No]", UIViewModel::kNegative, "logged out guide "},
      {-2001000, two, "Login failed:  [OK]", UIViewModel::kPositive, ""},
      {-2000001, two + R"(, "is_single_button": true)", "T: C [Yes]", UIViewModel::kPositive, "https://h.example "},
      {-2000001, two + R"(, "is_toast": true)", "Join failed:  [Retry]C", UIViewModel::kPositive, ""},
      {-2000001, R"("is_empty": false, "content": "C")", ": C [Got it]", UIViewModel::kPositive, ""},
      {-2000001, R"("title": "T")", "Login failed:  [OK]", UIViewModel::kPositive, ""},
      {-521000, two, "T: C [Yes]", UIViewModel::kPositive, "logged out guide "},
      {-521002, two, "T: C [Yes] [No]", UIViewModel::kPositive, "logged out guide browser "},
      {-521002, R"("is_empty": false, "content": "C")", ": C [Got it]", UIViewModel::kPositive, "logged out guide "},
      {-521002, R"("is_empty": false, "cancel_title": "No")", ":  [No]", UIViewModel::kNegative, "logged out guide "},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(std::to_string(test.code) + " " + test.dialog);
    client.calls.clear();
    client.alerts.clear();
    auto page = std::make_shared<Page>();
    auto& view = client.Show(page);
    velmo_common::utils::MakeAlert(page.get(), {"Join failed", "", "Retry"}).Show();
    Fail(test.code, R"({"message_detail_dialog": {)" + test.dialog + "}}");
    EXPECT_EQ(Seen(), test.seen);
    // In the toast case the last alert is still the page's own "Join failed", and pressing it
    // leads nowhere.
    client.alerts.back().Press(test.button);
    EXPECT_EQ(Outcome(), test.outcome);
    view.Detach();
  }
}

// A page that only runs the login closes after a failure, so the message is shown outside any view.
TEST_F(LoginFailure, IsShownGloballyForALogicView) {
  // The page is never shown, so there is no view that could hold an alert.
  auto page = std::make_shared<Page>();
  const auto show_failure = [&](const char* result) {
    // Both flags are true here, unlike in the earlier direct call, and the message goes through
    // the tips model.
    return page->HandleErrorManagerDealAuthFail(-2000001, Map(result), true, true);
  };
  EXPECT_TRUE(
      show_failure(R"({"message_detail_dialog": {"is_empty": false, "title": "T", "content": "C", "sure_title": "Yes",
      "cancel_title": "No", "cancel_action_type": 2, "cancel_action_url": "https://h.example"}})"));
  // The cancel button has action type 2 and so carries its address in the request. The other
  // button has no action, and the request therefore contains no address for it.
  EXPECT_THAT(client.Calls(models::tips::kShowAlert),
              ElementsAre(Map(R"({"priority": 75007, "title": "T", "content": "C", "topmost": true, "modal": false,
      "positive_text": "Yes", "negative_text": "No", "cancel_url": "https://h.example",
      "cancel_instance_id": "default_instance_id", "cancel_use_inner_webview": true})")));
  EXPECT_TRUE(show_failure(R"({"message_detail_dialog": {"is_empty": false, "content": "C", "is_toast": true}})"));
  EXPECT_THAT(client.Calls(models::tips::kShowToast),
              ElementsAre(Map(R"({"content": "C", "icon": 0, "duration": 2000})")));
  // The page is told about the end after the alert and after the toast, both times with type alert
  // and a time of 0.
  EXPECT_THAT(page->ended, ElementsAre(R"({"time":0,"type":"alert"})", R"({"time":0,"type":"alert"})"));
  EXPECT_EQ(Seen(), "");
}

TEST_F(LoginFailure, ExpiredPlanIsRenewedInTheBrowser) {
  // Replaces the opening of the browser with an empty function; the call and its address are still
  // recorded.
  client.Answer(util::system::Open, [](const std::string&, auto) {});
  client.Show(std::make_shared<Page>());
  Fail(velmosdk::kSDKResultPlanExpired, R"({"sub_token": "t1"})");
  client.alerts[0].Press(UIViewModel::kPositive);
  const std::string url = client.Last("system::Open").GetString("address");
  // The sub_token is sent as client_key. The target address is percent-encoded, so its own slashes
  // and colon stay within the one redirect_url value.
  EXPECT_THAT(url, testing::HasSubstr("?client_key=t1&redirect_url=https%3A%2F%2Fmeeting.example.com%2Fv2%2Fbuy"));

  // With purchases hidden, the renewal button is gone and "Got it" becomes the positive button.
  // The count of one below is the earlier opening.
  client.Answer(models::login::kIsPurchaseHidden, true);
  Fail(velmosdk::kSDKResultPlanExpired, R"({"server_msg": "ended"})");
  EXPECT_EQ(Seen(), "Account: ended [Got it]");
  client.alerts[1].Press(UIViewModel::kPositive);
  EXPECT_EQ(client.Calls("system::Open").size(), 1u);
}

TEST_F(LoginFailure, ReportsTheKickOutReasonAndTheButton) {
  const struct {
    int code, button;
    // The reason depends on the code alone, and it is empty for 6016. The click depends on the
    // button's meaning: for -521002 the positive button renews, and the negative one confirms.
    const char *reason, *click;
  } cases[] = {
      {-51008, UIViewModel::kPositive, "1", "confirm"},  {-521000, UIViewModel::kPositive, "2", "confirm"},
      {-521001, UIViewModel::kPositive, "3", "confirm"}, {-521002, UIViewModel::kPositive, "4", "renew"},
      {-521002, UIViewModel::kNegative, "4", "confirm"}, {6016, UIViewModel::kPositive, "", "confirm"},
  };
  client.Show(std::make_shared<Page>());
  for (const auto& [code, button, reason, click] : cases) {
    SCOPED_TRACE(code);
    // Each case must produce exactly two events, one for showing the alert and one for the press.
    client.events.clear();
    Fail(code);
    client.alerts.back().Press(button);
    ASSERT_EQ(client.events.size(), 2u);
    EXPECT_EQ(client.events[0].name, "login_bekickedoutalert_null_null_null_null_explore");
    EXPECT_EQ(client.events[1].name, std::string("login_bekickedoutalert_null_") + click + "_null_null_click");
    // Both events carry the reason, so a click can be matched to the kind of kick-out.
    for (const auto& event : client.events) EXPECT_EQ(event.properties.at("kickout_reason"), reason);
  }
}

TEST_F(LoginFailure, ShowsTheRiskyAccountWarningOnce) {
  // The warning is read from the settings, and it takes the place of the usual message for this
  // code.
  client.settings["register.guide.authorize.tips"] =
      R"({"title": "Risk", "content": "appeal", "buttons": [{"text": "Appeal", "url": "https://h.example/appeal"}]})";
  auto page = std::make_shared<Page>();
  client.Show(page);
  Fail(velmosdk::kSDKResultAppNotAuthorized);
  EXPECT_EQ(Seen(), "Risk: appeal [Appeal]");
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_EQ(client.Last("system::Open")["address"], "https://h.example/appeal");
  // The page is told about the end with null information, which it stores as an empty string.
  EXPECT_THAT(page->ended, ElementsAre(""));
  // The second failure falls back to the ordinary message, so the warning must not be used again
  // after it was shown.
  Fail(velmosdk::kSDKResultAppNotAuthorized);
  EXPECT_EQ(Seen(), "Login failed: app not authorized [OK]");
}

TEST_F(LoginFailure, RiskyAccountWarningClosesAfterALogin) {
  // Without buttons the warning cannot be answered, so the login below is what closes it.
  client.settings["register.guide.authorize.tips"] = R"({"title": "Risk"})";
  auto& view = client.Show(std::make_shared<Page>());
  Fail(velmosdk::kSDKResultAppNotAuthorized);
  // Detaching the view leaves the warning open.
  view.Detach();
  EXPECT_EQ(Seen(), "Risk: ");
  client.Fire(authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 2})"));
  EXPECT_EQ(Seen(), "");
}

TEST_F(LoginFailure, ProhibitedVersionOffersAnUpgradeUnlessInstalledByMsi) {
  client.Answer(velmosdk::utils::settings::GetInstallPackageType, std::string("msi"));
  auto page = std::make_shared<Page>();
  client.Show(page);
  page->ShowDialogForAuthFailedProhibitAppVersion();
  EXPECT_EQ(Seen(), "");  // The company's administrator handles upgrades.
  client.Answer(velmosdk::utils::settings::GetInstallPackageType, std::string());
  page->ShowDialogForAuthFailedProhibitAppVersion();
  // The {app_name} placeholder is filled with the localized name, Velmo.
  EXPECT_EQ(Seen(), "Too old: get a new Velmo [Upgrade]");
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_THAT(client.Calls(models::package_upgrade::kCheckUpgrade), ElementsAre(Map(R"({"from_where": 2})")));
  // One entry for both calls together, with null information.
  EXPECT_THAT(page->ended, ElementsAre(""));
}

// ---- The account is logged in on another device of the same kind ----

TEST_F(LoginFailure, LogsOutTheOtherDeviceOnlyIfTheUserConfirms) {
  client.Answer(velmosdk::utils::context::GetCurrentInstanceNameForDisplay, std::string("computer"));
  client.Answer(models::in_meeting::kLeaveMeeting, true);
  auto page = std::make_shared<Page>();
  client.Show(page);
  int declined = 0;
  // The callback counts refusals, so confirming must leave it at zero.
  page->HandleKickoutPreconfirm("Ann's", [&] { ++declined; });
  // The device name is set through a text of its own, which brings the space and the brackets.
  // With an empty name, as in the second question, that whole part disappears.
  EXPECT_EQ(Seen(), "Log in here: logs out your computer (Ann's) [Log in here] [Cancel]");
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_EQ(client.Calls(authorization::kConfirmKickOut).size(), 1u);
  EXPECT_THAT(page->ended, ElementsAre(R"({"type":"kickout"})"));
  EXPECT_EQ(declined, 0);
  // The meeting is left with reason 24. The model answers true here and no event follows; in the
  // second round it answers false and event 96 is expected.
  EXPECT_THAT(client.Calls(models::in_meeting::kLeaveMeeting), ElementsAre(Map(R"({"reason_code": 24})")));
  EXPECT_THAT(client.Calls(models::event_bus::kSendEvent), IsEmpty());

  client.Answer(models::in_meeting::kLeaveMeeting, false);
  page->HandleKickoutPreconfirm("", [&] { ++declined; });
  EXPECT_EQ(Seen(), "Log in here: logs out your computer [Log in here] [Cancel]");
  client.alerts[1].Press(UIViewModel::kNegative);
  EXPECT_EQ(declined, 1);
  // The calls of both rounds are counted here, so the single "guide" shows that confirming did not
  // open it.
  EXPECT_EQ(Outcome(), "logged out guide ");
  // Quick login is turned off for the guide after a refusal.
  EXPECT_EQ(client.Last("Navigator::PushWithClosingOthers")["parameters"]["need_quick_auth"], false);
  EXPECT_THAT(client.Calls(models::event_bus::kSendEvent), ElementsAre(Map(R"({"event_id": 96})")));
}

TEST_F(LoginFailure, KickOutQuestionReplacesTheEarlierOne) {
  auto page = std::make_shared<Page>();
  client.Show(page);
  page->HandleKickoutPreconfirm("first", nullptr);
  page->HandleKickoutPreconfirm("second", nullptr);
  // Just one question may be open, so the newer one closes the older.
  EXPECT_TRUE(client.alerts.at(0).closed);
  EXPECT_THAT(Seen(), testing::HasSubstr("second"));
  client.Fire(authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 2})"));
  EXPECT_EQ(Seen(), "");
  // Being replaced, or closed by a login, is not a refusal and must not log the user out.
  EXPECT_EQ(Outcome(), "");
}

// ---- The company requires real-name verification ----

TEST_F(LoginFailure, RealNameAlertVerifiesSkipsOrLogsOut) {
  client.Show(std::make_shared<Page>());
  const auto ask = [&](const char* request) { client.Fire(authorization::kCorpRealNameVerify, Map(request)); };
  ask(R"({"corp_real_name_title_alert": "T", "corp_real_name_content_alert": "C", "verify_model": 1,
          "verify_code": "c", "custom_scheme": "velmo://other"})");
  EXPECT_EQ(Seen(), "T: C [Verify] [Log out]");
  client.alerts[0].Press(UIViewModel::kPositive);
  // The verification page receives the code from the request.
  EXPECT_THAT(Outcome(), testing::HasSubstr("/v2/account-corp-real-name-verify?corp_real_name_code=c"));
  EXPECT_THAT(Outcome(), testing::HasSubstr("&from_page=3"));
  EXPECT_NE(Seen(), "");  // The alert stays open during verification.
  // The login module ends the question with this event; the button press alone does not.
  client.Fire(authorization::kCloseCorpRealNameAlert);
  EXPECT_EQ(Seen(), "");

  ask(R"({"verify_code": "c"})");
  ask(R"({"verify_code": "c", "is_show_skip_button": true})");
  EXPECT_EQ(Seen(), ":  [Verify] [Skip]");  // The second alert replaces the first.
  // Closing the alert counts as skipping when it offers the skip button. Index 2 is the newest
  // alert, as the replaced one keeps its place in the list.
  client.alerts[2].Press(UIViewModel::kClose);
  EXPECT_THAT(client.Calls(authorization::kSkipCorpRealNameVerify),
              ElementsAre(Map(R"({"corp_real_name_code": "c"})")));
  EXPECT_EQ(Seen(), "");

  // Removes the verification page from the recorded calls, so Outcome() describes just the logout.
  client.calls.clear();
  ask("{}");
  // Checks the order at the moment when the other pages are removed: the alert has to be closed by
  // then.
  client.Answer(&framework::module::Navigator::PopOther, [&](const std::string&) { EXPECT_EQ(Seen(), ""); });
  client.alerts[3].Press(UIViewModel::kNegative);
  EXPECT_EQ(Outcome(), "logged out guide ");

  std::vector<std::string> buttons;
  for (const auto& event : client.events) {
    if (event.name == "e#verification_pop#pc#click") buttons.push_back(event.properties.at("button"));
  }
  // Verifying is reported as 1, skipping as 2 and logging out as 3, in the order of the presses
  // above.
  EXPECT_THAT(buttons, ElementsAre("1", "2", "3"));
}

TEST_F(LoginFailure, RealNameAlertWorksAfterTheLoginWasLost) {
  client.Show(std::make_shared<Page>());
  client.LogIn();
  client.Fire(authorization::kCorpRealNameVerify, Map(R"({"verify_model": 1, "verify_code": "c"})"));
  // The login data vanishes while the alert is open, so its buttons must work from what the
  // request contained.
  client.Answer(authorization::kQueryAuthData, Map("{}"));
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_THAT(Outcome(), testing::HasSubstr("/v2/account-corp-real-name-verify"));
  client.calls.clear();
  // The alert is still open after the verification page was opened, so a second button can be
  // pressed on it.
  client.alerts[0].Press(UIViewModel::kNegative);
  EXPECT_EQ(Outcome(), "logged out guide ");
}

// It may appear before the login is complete. After a logout, its buttons would act for the next user.
TEST_F(LoginFailure, RealNameAlertClosesWhenTheModuleAsksOrTheUserLogsOut) {
  const std::pair<authorization::Event, const char*> events[] = {
      {authorization::kCloseCorpRealNameAlert, "null"},
      {authorization::kAuthStateChangedForViews, R"({"auth_state": 1})"},
  };
  for (const auto& [event, payload] : events) {
    // With a detached view the alert has to react by itself, so both cases run through the same
    // events.
    for (const bool is_detached : {false, true}) {
      auto& view = client.Show(std::make_shared<Page>());
      client.Fire(authorization::kCorpRealNameVerify);
      if (is_detached) view.Detach();
      client.Fire(authorization::kAuthStateChangedForViews);
      // Unlike the failure alerts, this one survives a successful login, state 2. State 1, the
      // logout, closes it.
      for (int state : {3, 2, 5})
        client.Fire(authorization::kAuthStateChangedForViews, VariantMap{{"auth_state", state}});
      EXPECT_NE(Seen(), "");
      client.Fire(event, Map(payload));
      EXPECT_EQ(Seen(), "") << event << is_detached;
      if (!is_detached) view.Detach();
      // No subscription may remain, whether the view was detached before or after the alert
      // closed.
      EXPECT_THAT(client.Subscriptions(), IsEmpty());
    }
  }
}

// ---- Pages that close while a failure is handled ----

const int kAlertedFailures[] = {5017, 5000, 5015, 4017, -521000, -521002, 777, -2000001};
// The action on the positive button would log the user out, so a press that still had an effect
// would leave calls behind.
const char kServersDialog[] = R"({"message_detail_dialog": {"is_empty": false, "sure_action_type": 1}})";

TEST_F(LoginFailure, ButtonsDoNothingAfterThePageIsDestroyed) {
  auto page = std::make_shared<Page>();
  auto& view = client.Show(page);
  for (int code : kAlertedFailures) Fail(code, code == -2000001 ? kServersDialog : "{}");
  client.Fire(authorization::kCorpRealNameVerify);
  page->HandleKickoutPreconfirm("", nullptr);
  page->ShowDialogForAuthFailedProhibitAppVersion();
  // Eight failures and three further alerts make eleven. The check ensures that the loop below
  // does not run over a shorter list.
  ASSERT_EQ(client.alerts.size(), std::size(kAlertedFailures) + 3);
  page.reset();
  // The view holds the page too, so both owners must let go before it is destroyed.
  view.model.reset();
  client.calls.clear();
  // Alerts that were already replaced are pressed as well, since their callbacks may also refer to
  // the page.
  for (const auto& alert : client.alerts) {
    alert.Press(UIViewModel::kPositive);
    alert.Press(UIViewModel::kNegative);
  }
  EXPECT_THAT(client.calls, IsEmpty());
}

TEST_F(LoginFailure, MayCloseItsOwnPage) {
  for (int code : {5017, 4017, -521000, -521002, -20028, -2000001}) {
    SCOPED_TRACE(code);
    client.calls.clear();
    client.alerts.clear();
    auto& view = client.Show(std::make_shared<Page>());
    // A weak pointer observes the page without keeping it alive.
    std::weak_ptr<framework::ViewModel> page = view.model;
    // Removing the other pages destroys this one while its own handler is still running. Code
    // after that call must not use the page's members unless something keeps the page alive.
    client.Answer(&framework::module::Navigator::PopOther, [&](const std::string&) { view.model.reset(); });
    Fail(code, code == -2000001 ? kServersDialog : "{}");
    // -20028 navigates during Fail(), so its page may be gone and there is no alert to press. The
    // pointer from lock() lives just as long as the condition and does not hold the page during
    // the press.
    if (page.lock()) client.alerts.back().Press(UIViewModel::kPositive);
    EXPECT_TRUE(page.expired());
  }
}

}  // namespace
}  // namespace velmo

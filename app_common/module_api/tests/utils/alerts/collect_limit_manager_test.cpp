/*
 * These tests drive a manager that collects a meeting for the user and handles the results: it may
 * ask for a password, offer enrollment, show a toast or close its dialog. A test starts a request,
 * fires the module's result through the fake client, and then compares the delegate calls, joined
 * in order into one string such as "auth,shown+cancel,fill". Results name only a meeting and not
 * the page that asked, so much of the file checks which results the manager accepts. The rest
 * covers when a password is kept or cleared, and what survives a detach, a copy, a logout or the
 * destruction of the manager inside a callback. Taking the notifications also empties them, so
 * each check sees only what happened since the previous one.
 */
#include "module_api/utils/alerts/collect_limit_manager.h"

#include <string>

#include "build_settings.h"
#include "framework/models/authorization.h"
#include "framework/models/login_ticket.h"
#include "framework/models/meeting_list.h"
#include "framework/models/pre_meeting.h"
#include "manager_fixture.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/table_model.h"

namespace velmo {
namespace {

using framework::UIViewModel;
using models::meeting_list::kCollectMeeting;
using models::meeting_list::kMeetingCollected;
using platform_test::Map;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

// These result codes are told apart by the reaction they cause: kEnroll offers enrollment,
// kPassword opens the dialog or marks the password as wrong, kFatalError closes an open dialog,
// and kOtherError leaves it open.
constexpr int kEnroll = 14808;
constexpr int kPassword = 23104;
constexpr int kFatalError = 23601;
constexpr int kOtherError = 9;

// The fixture is itself the manager's delegate. It turns each callback into a short word, so one
// string comparison checks which calls were made, their order, and that no others came between
// them.
struct CollectLimit : ManagerFixture<ShowCollectLimitAlertManager, IShowCollectLimitAlertManangerDelegate> {
  CollectLimit() {
    client.Answer(kCollectMeeting, true);
    // Texts are looked up by id, so giving each one a distinct word lets the tests see which text
    // the manager chose for a title, button or toast.
    client.texts = {{0xDF5B367F_id, "Failed"}, {0x25DB28A8_id, "Webinar"},  {0x1F3C09D7_id, "Meeting"},
                    {0xCF84DFF4_id, "Enroll"}, {0x833B933A_id, "Cancel"},   {0xFBB7BF59_id, "OK"},
                    {0xA471B52E_id, "Title"},  {0x0B1D3AB7_id, "Password"}, {0x204CE9F5_id, "Wrong"}};
  }

  void ConfirmEnrollAlert() override { Notify("confirm"); }
  void CancelEnrollAlert() override { Notify("cancel"); }
  void OnMeetingCollected(const uint64_t& id) override { Notify("collected " + std::to_string(id)); }
  void ShouldFillPwdIfNeed() override { Notify("fill"); }
  void NeedAuthed() override {
    Notify("auth");
    // Detaching inside the callback puts the manager in the middle of handling a result when its
    // view disappears.
    if (detaches_on_auth) manager->SetViewDetached();
  }
  void NeedEnroll() override { Notify("enroll"); }
  // Encodes the dialog state as one word with suffixes. For example, a visible dialog that isn't
  // loading, has a wrong password and allows only cancelling becomes "shown+error+cancel". A
  // hidden dialog is reported as "hidden" whatever its other flags say.
  void OnPasswordDialogStateChanged(Variant& state) override {
    // The whole state is kept as well, so that a test can compare fields that the short word
    // leaves out, such as the texts and the pattern.
    dialog = state;
    if (!dialog.GetBoolean("dialog_visible")) return Notify("hidden");
    std::string name = dialog.GetBoolean("dialog_loading_visible") ? "waiting" : "shown";
    if (dialog.GetBoolean("is_password_error")) name += "+error";
    if (dialog.GetBoolean("dialog_positive_enable")) name += "+ok";
    if (dialog.GetBoolean("dialog_negative_enable")) name += "+cancel";
    Notify(name);
  }

  // Requests meeting 7, whose id is a number and which brings customer data and a webinar token.
  // The "%26" in its address shows whether the address is later opened unchanged or encoded once
  // more.
  void CollectCard() {
    manager->CheckAndCollectMeetingForMeetingCard(Map(R"({"meeting_id": 7, "meeting_type_flags": 1,
        "meeting_url": "https://example.net/7?a=%26", "customer_data": "data", "webinar_token": "token"})"));
  }
  // Requests meeting 8 from a history entry. Its id is a string here but must reach the module as
  // a number, and the entry has no customer data or token.
  void CollectHistory() {
    manager->CheckAndCollectMeetingForHistoryMeeting(
        Map(R"({"basic_info": {"meeting_id": "8", "binary_meeting_type": 2, "access_url": "https://example.net/8"}})"));
  }
  // Plays the module's part by announcing a result. It works whether or not this page has asked
  // for that meeting, which is how the tests imitate results that belong to other pages.
  void Finish(int code, int meeting_id = 7, const std::string& message = "") {
    client.Fire(kMeetingCollected, VariantMap{{"meeting_id", meeting_id}, {"ret_code", code}, {"ret_msg", message}});
  }
  void Type(const Variant& password) { manager->HandlePasswordDidChanged(&password); }

  // Leaves the dialog waiting for the result of a typed password.
  void SubmitPassword() {
    // The order matters: only an accepted request whose result asks for a password opens the
    // dialog, and only then can a password be typed and confirmed. The module must therefore
    // accept requests when this helper is called.
    CollectCard();
    Finish(kPassword);
    Type("s3cret");
    manager->HandleConfirmPasswordDialog(nullptr);
    // Dropping the notifications of the setup lets the caller check only what follows.
    TakeNotifications();
  }

  Variant dialog;
  bool detaches_on_auth = false;
};

// Two requests follow each other without a result in between. The second must not inherit the
// customer data or token of the first.
TEST_F(CollectLimit, RequestHoldsOnlyItsOwnMeeting) {
  CollectCard();
  CollectHistory();
  EXPECT_THAT(
      client.Calls(kCollectMeeting),
      ElementsAre(Map(R"({"meeting_id": 7, "password": "", "customer_data": "data", "webinar_token": "token"})"),
                  Map(R"({"meeting_id": 8, "password": "", "customer_data": "", "webinar_token": ""})")));
  EXPECT_THAT(client.Calls("UIViewModel::ShowLoading"), SizeIs(2));

  // Meeting 8 has replaced meeting 7 as the one being waited for, so the result for 7 must leave
  // the loading indicator alone. Only the result for 8 removes it.
  Finish(0, 7);
  EXPECT_THAT(client.Calls("UIViewModel::DisposeLoading"), IsEmpty());
  Finish(0, 8);
  EXPECT_THAT(client.Calls("UIViewModel::DisposeLoading"), SizeIs(1));
  EXPECT_EQ(TakeNotifications(), "hidden");
}

// A false answer means that the module has not taken the request. No result will follow, so the
// indicator has to go at once.
TEST_F(CollectLimit, RefusedRequestRemovesTheLoadingIndicator) {
  client.Answer(kCollectMeeting, false);
  CollectCard();
  EXPECT_THAT(client.Calls("UIViewModel::DisposeLoading"), SizeIs(1));
}

// The dialog waits for meeting 7 when meeting 8 is requested. The dialog must close, its password
// must not go to meeting 8, and a late result for 7 must not open it again, whether or not the
// module accepts the new request.
TEST_F(CollectLimit, RequestForAnotherMeetingCancelsTheDialog) {
  for (const bool is_accepted : {true, false}) {
    SCOPED_TRACE(is_accepted);
    // The previous round ends with the module refusing requests, and the setup needs an accepted
    // one.
    client.Answer(kCollectMeeting, true);
    SubmitPassword();
    client.Answer(kCollectMeeting, is_accepted);
    CollectHistory();
    Finish(kPassword, 7);
    EXPECT_EQ(TakeNotifications(), "hidden");
    EXPECT_EQ(client.Calls(kCollectMeeting).back()["password"], "");

    manager->HandleCancelPasswordDialog(nullptr);  // The view may report that its dialog has closed.
    // Closing the dialog of meeting 7 must not give up the request for meeting 8. If that request
    // was accepted, its result still leads to "enroll"; if it was refused, the result belongs to
    // someone else.
    Finish(kEnroll, 8);
    EXPECT_EQ(TakeNotifications(), is_accepted ? "hidden,enroll" : "hidden");
  }
}

// A password set before any request goes out with the next one. A typed password is sent again
// when the same meeting is requested while the dialog waits, and that repeated request doesn't
// change the dialog.
TEST_F(CollectLimit, SendsAPresetPasswordAndOneTypedForTheSameMeeting) {
  const Variant preset = "known";
  manager->SetPasswordForCollect(&preset);
  CollectHistory();
  EXPECT_EQ(client.Calls(kCollectMeeting).back()["password"], "known");

  SubmitPassword();
  CollectCard();
  EXPECT_EQ(client.Calls(kCollectMeeting).back()["password"], "s3cret");
  EXPECT_EQ(TakeNotifications(), "");
}

// A password belongs to the first meeting that it is sent for. It survives a repeated request for
// meeting 7, but a request for meeting 8 goes without it and also discards it, so going back to
// meeting 7 sends an empty one.
TEST_F(CollectLimit, PasswordIsSentOnlyForItsMeeting) {
  const Variant preset = "known";
  // Refused requests are recorded too, so the same check works in both rounds.
  const auto sent = [&] { return client.Calls(kCollectMeeting).back().GetString("password"); };
  for (const bool is_accepted : {true, false}) {
    SCOPED_TRACE(is_accepted);
    client.Answer(kCollectMeeting, is_accepted);
    manager->SetPasswordForCollect(&preset);
    CollectCard();
    Finish(kEnroll);
    CollectCard();
    EXPECT_EQ(sent(), "known") << "the user has registered and tries again";
    CollectHistory();
    EXPECT_EQ(sent(), "");
    CollectCard();
    EXPECT_EQ(sent(), "");

    manager->SetPasswordForCollect(&preset);
    CollectHistory();
    EXPECT_EQ(sent(), "known") << "set anew";
  }
}

// A waiting dialog must not be stuck after its view was away. The next attach makes it usable
// again with the typed password kept, hence "+ok", but only from a task that runs later. A result
// that arrives after that still counts.
TEST_F(CollectLimit, ADetachEndsTheWaitingStateSoonAfterTheNextAttach) {
  // For the late password result, the missing "+ok" shows that the rejected password is gone.
  // After the late enroll result there is only "enroll", because the dialog no longer waits and
  // has nothing to update.
  for (const auto& [late_result, notifications] :
       {std::pair(0, "hidden"), {kPassword, "auth,shown+error+cancel"}, {kEnroll, "enroll"}}) {
    SubmitPassword();
    manager->SetViewDetached();
    manager->SetViewAttached();
    EXPECT_EQ(TakeNotifications(), "") << "the owner is not ready yet";
    client.Run(0);
    EXPECT_EQ(TakeNotifications(), "shown+ok+cancel");
    Finish(late_result);
    EXPECT_EQ(TakeNotifications(), notifications);
  }
}

// A new view knows nothing about the dialog, so each attach reports an existing one again, even if
// nothing has changed since the last report.
TEST_F(CollectLimit, EachAttachReportsTheDialogToItsNewView) {
  const auto reattach = [&](std::function<void()> meanwhile = nullptr) {
    // The optional step runs while no view is attached, so its effect can only be seen after the
    // next attach.
    manager->SetViewDetached();
    if (meanwhile) meanwhile();
    manager->SetViewAttached();
    client.Run(0);
    return TakeNotifications();
  };
  EXPECT_EQ(reattach(), "") << "there was no dialog yet";
  CollectCard();
  Finish(kPassword);
  TakeNotifications();
  EXPECT_EQ(reattach(), "shown+cancel");
  EXPECT_EQ(reattach(), "shown+cancel");
  // The success arrives while the view is detached. It must not be lost, or the new view would go
  // on showing a dialog that has served its purpose.
  EXPECT_EQ(reattach([&] { Finish(0); }), "hidden");
}

// A password result normally leads to "auth,shown+cancel,fill". The view goes away during "auth",
// so the manager has to check for that after the callback and leave out the other two.
TEST_F(CollectLimit, ADetachDuringANotificationEndsTheNotifications) {
  detaches_on_auth = true;
  CollectCard();
  Finish(kPassword);
  EXPECT_EQ(TakeNotifications(), "auth");
}

// The request is still open here. The indicator must not wait for its result, which may come when
// the view is no longer there.
TEST_F(CollectLimit, ADetachRemovesTheLoadingIndicator) {
  CollectCard();
  manager->SetViewDetached();
  EXPECT_THAT(client.Calls("UIViewModel::DisposeLoading"), SizeIs(1));
}

// A logout closes the dialog and the enroll alert, forgets the password, and makes the manager
// ignore results that are still on their way.
TEST_F(CollectLimit, ALogoutEndsEverything) {
  for (const bool is_detached : {false, true}) {
    SCOPED_TRACE(is_detached);
    CollectCard();
    // This creates the enroll alert whose closing is checked below. The "enroll" notification
    // itself is dropped by the next helper.
    Finish(kEnroll);
    SubmitPassword();
    if (is_detached) manager->SetViewDetached();
    client.Fire(models::authorization::kLoggedOut);
    // An attached view hears of the closed dialog at once. For a detached one, the report waits
    // until the next attach and the task that it starts.
    EXPECT_EQ(TakeNotifications(), is_detached ? "" : "hidden");
    EXPECT_TRUE(LastAlert().closed);
    if (is_detached) manager->SetViewAttached();
    client.Run(0);
    EXPECT_EQ(TakeNotifications(), is_detached ? "hidden" : "");
    Finish(kPassword);
    EXPECT_EQ(TakeNotifications(), "");
    CollectCard();
    EXPECT_EQ(client.Calls(kCollectMeeting).back()["password"], "");
  }
}

// Covers two passwords that are easy to miss: one that was set but not yet tied to a meeting by a
// request, and one that reached this manager by copying another.
TEST_F(CollectLimit, ALogoutClearsAPasswordThatWasNotSentOrWasCopied) {
  const Variant preset = "known";
  manager->SetPasswordForCollect(&preset);
  client.Fire(models::authorization::kLoggedOut);
  CollectCard();
  EXPECT_EQ(client.Calls(kCollectMeeting).back()["password"], "");

  SubmitPassword();
  // The copy is complete before the assignment destroys the original, so reading from *manager
  // here is fine.
  manager = std::make_unique<ShowCollectLimitAlertManager>(*manager);
  manager->SetViewAttached();
  client.Fire(models::authorization::kLoggedOut);
  EXPECT_EQ(TakeNotifications(), "hidden");
  CollectCard();
  EXPECT_EQ(client.Calls(kCollectMeeting).back()["password"], "");
}

// The logout arrives while the manager is still inside its call to the module. When the call then
// returns false, the usual handling of a refusal would show the dialog again as "shown+ok+cancel",
// so the manager must notice that the dialog has been closed meanwhile.
TEST_F(CollectLimit, ALogoutDuringARefusedRequestLeavesTheDialogHidden) {
  SubmitPassword();
  client.Answer(kCollectMeeting, [&](const Variant*, Variant*) {
    client.Fire(models::authorization::kLoggedOut);
    return false;
  });
  manager->HandleConfirmPasswordDialog(nullptr);
  EXPECT_EQ(TakeNotifications(), "waiting,hidden");
}

// After the user has cancelled, a result for the same meeting can only answer another page. It
// must neither open the dialog nor show a toast, even if this page's own result came while its
// view was detached.
TEST_F(CollectLimit, IgnoresTheResultsOfOtherPages) {
  for (const bool is_missed : {false, true}) {
    SCOPED_TRACE(is_missed);
    CollectCard();
    if (is_missed) manager->SetViewDetached();
    Finish(kPassword);
    if (is_missed) manager->SetViewAttached();
    manager->HandleCancelPasswordDialog(nullptr);
    TakeNotifications();
    Finish(kPassword);
    Finish(kOtherError);
    EXPECT_EQ(TakeNotifications(), "");
    EXPECT_THAT(client.Calls("UIViewModel::ShowToast"), IsEmpty());
  }

  // The request for meeting 7 was accepted, but it is no longer the current one. The refused
  // request for meeting 8 must not take its place as something to wait for.
  CollectCard();
  client.Answer(kCollectMeeting, false);
  CollectHistory();
  Finish(kPassword, 8);
  EXPECT_EQ(TakeNotifications(), "") << "this page's request for meeting 8 was refused";
}

// The second password result leaves this page with no open request. A success still closes the
// dialog, because the meeting is now collected no matter who asked. A further success changes
// nothing and is not reported.
TEST_F(CollectLimit, SuccessHidesTheDialogEvenAfterTheResultOfAnotherPage) {
  SubmitPassword();
  Finish(kPassword);
  TakeNotifications();
  Finish(0);
  EXPECT_EQ(TakeNotifications(), "hidden");
  Finish(0);
  EXPECT_EQ(TakeNotifications(), "");
}

// Two clicks may produce two results, or one if the module refuses the second request. In both
// cases the first result opens the dialog and the second must not mark a password as wrong that
// was never typed.
TEST_F(CollectLimit, ADoubleClickAsksForThePasswordOnce) {
  for (const bool is_second_accepted : {true, false}) {
    SCOPED_TRACE(is_second_accepted);
    client.Answer(kCollectMeeting, true);
    CollectCard();
    client.Answer(kCollectMeeting, is_second_accepted);
    CollectCard();
    Finish(kPassword);
    // A refused request has no result of its own.
    if (is_second_accepted) Finish(kPassword);
    EXPECT_EQ(TakeNotifications(), "auth,shown+cancel,fill");
    // Closing the dialog lets the next round open it afresh, which is why "fill" is expected
    // again.
    manager->HandleCancelPasswordDialog(nullptr);
    TakeNotifications();
  }
}

// The error mark needs a password that was actually sent. The second result therefore gives
// "shown+cancel" without "+error", and "fill" is absent because the dialog was already open.
TEST_F(CollectLimit, ARepeatedRequestWithoutAPasswordDoesNotMakeItWrong) {
  CollectCard();
  Finish(kPassword);
  TakeNotifications();
  CollectCard();
  Finish(kPassword);
  EXPECT_EQ(TakeNotifications(), "auth,shown+cancel");
}

// Repeating the request behind an open dialog shows the loading indicator again. The first removal
// comes from the password result and the second from the cancel, which must also make the later
// result meaningless.
TEST_F(CollectLimit, CancelAlsoEndsARepeatedRequest) {
  CollectCard();
  Finish(kPassword);
  CollectCard();
  manager->HandleCancelPasswordDialog(nullptr);
  EXPECT_THAT(client.Calls("UIViewModel::DisposeLoading"), SizeIs(2));
  TakeNotifications();
  Finish(kPassword);
  EXPECT_EQ(TakeNotifications(), "");
}

// The module is replaced after the manager was attached, so a subscription made at that time would
// miss the result. The manager has to be listening to the new module by the time it sends its
// request.
TEST_F(CollectLimit, ReceivesTheResultOfAModuleThatIsNewerThanThePage) {
  const auto module = std::make_shared<platform_test::TableModel>(models::kMeetingList);
  client.SetModel(models::kMeetingList, module);
  // The answer is given again because the one from the constructor was set before the module was
  // replaced.
  client.Answer(kCollectMeeting, true);
  CollectCard();
  Finish(0);
  EXPECT_EQ(TakeNotifications(), "hidden");
}

// Follows one dialog through a wrong password, a corrected one and success.
TEST_F(CollectLimit, AsksForThePasswordUntilItIsRight) {
  // The rule that allows letters yields the pattern "[^0-9a-zA-Z]", which matches the characters
  // that are neither digits nor letters.
  client.Answer(models::pre_meeting::kGetPasswordRules, Map(R"({"meeting_pwd_en_letter": true})"));
  CollectCard();
  Finish(kPassword);
  EXPECT_EQ(TakeNotifications(), "auth,shown+cancel,fill");
  EXPECT_EQ(dialog, Map(R"({"dialog_visible": true, "btn_active": false, "dialog_title": "Title",
      "dialog_edittext_hint": "Password", "dialog_positive_text": "OK", "dialog_negative_text": "Cancel",
      "dialog_err_pwd": "Wrong", "dialog_err_pwd_visible": false, "dialog_positive_enable": false,
      "dialog_negative_enable": true, "dialog_loading_visible": false, "is_password_error": false,
      "pattern": "[^0-9a-zA-Z]"})"));

  // Typing enables OK and confirming starts the wait. The wrong password is then cleared, so OK is
  // off again, and "fill" doesn't come a second time for the same dialog.
  Type("guess");
  manager->HandleConfirmPasswordDialog(nullptr);
  Finish(kPassword);
  EXPECT_EQ(TakeNotifications(), "shown+ok+cancel,waiting,auth,shown+error+cancel");

  // Any change of the text removes the error mark, even a change to an empty one. The password set
  // afterwards isn't announced to the dialog, but confirming sends it.
  Type("");
  const Variant password = "s3cret";
  manager->SetPasswordForCollect(&password);
  manager->HandleConfirmPasswordDialog(nullptr);
  Finish(0);
  EXPECT_EQ(TakeNotifications(), "shown+cancel,waiting,hidden");
  // The request made from the dialog holds only the meeting and the password, unlike the first one
  // with its customer data and token.
  EXPECT_EQ(client.Calls(kCollectMeeting).back(), Map(R"({"meeting_id": 7, "password": "s3cret"})"));
  // Only the first request uses the page's loading indicator, since the dialog shows its own
  // waiting state.
  EXPECT_THAT(client.Calls("UIViewModel::ShowLoading"), SizeIs(1));
  // The password must not appear in any log line.
  for (const auto& line : client.log) EXPECT_THAT(line.text, Not(HasSubstr("s3cret")));
}

// A password is finished with once it has worked or the user has given up. Requesting another
// meeting afterwards shows that none is left.
TEST_F(CollectLimit, SuccessAndCancelClearThePassword) {
  for (const bool succeeds : {true, false}) {
    SubmitPassword();
    succeeds ? Finish(0) : manager->HandleCancelPasswordDialog(nullptr);
    EXPECT_EQ(TakeNotifications(), "hidden");
    CollectHistory();
    EXPECT_EQ(client.Calls(kCollectMeeting).back()["password"], "") << succeeds;
  }
}

TEST_F(CollectLimit, ErrorThatClosesTheDialogClearsThePassword) {
  SubmitPassword();
  Finish(kFatalError);
  CollectHistory();
  EXPECT_EQ(client.Calls(kCollectMeeting).back()["password"], "");
}

// Each failure has to make the dialog usable again and keep the typed password, as "+ok" shows.
// With kFatalError the wait ends first and the dialog closes after that; with kEnroll the owner
// hears "enroll" before the dialog changes.
TEST_F(CollectLimit, EveryFailureEndsTheWaitingState) {
  for (const auto& [code, notifications] : {std::pair(kOtherError, "shown+ok+cancel"),
                                            {kFatalError, "shown+ok+cancel,hidden"},
                                            {kEnroll, "enroll,shown+ok+cancel"}}) {
    SubmitPassword();
    Finish(code);
    EXPECT_EQ(TakeNotifications(), notifications) << code;
  }

  // The last round has left the dialog open with its password, so confirming can be repeated
  // without typing. A refusal brings no result, so the manager must end the wait itself.
  client.Answer(kCollectMeeting, false);
  manager->HandleConfirmPasswordDialog(nullptr);
  EXPECT_EQ(TakeNotifications(), "waiting,shown+ok+cancel");

  // With the computer's address list empty, confirming ends in the general failure toast and no
  // request is sent. Older calls are cleared first so that the final check counts only this
  // attempt.
  client.calls.clear();
  client.computer.addresses.clear();
  manager->HandleConfirmPasswordDialog(nullptr);
  EXPECT_EQ(TakeNotifications(), "waiting,shown+ok+cancel");
  EXPECT_EQ(client.Last("UIViewModel::ShowToast")["text"], "Failed");
  EXPECT_THAT(client.Calls(kCollectMeeting), IsEmpty());
}

// A message that comes with the result is shown as it is, and the general text replaces an empty
// one. Without an open dialog, there is nothing to tell the delegate.
TEST_F(CollectLimit, ErrorShowsAToastWithoutOpeningTheDialog) {
  for (const auto& [message, text] : {std::pair("Full", "Full"), {"", "Failed"}}) {
    CollectCard();
    Finish(kOtherError, 7, message);
    EXPECT_EQ(client.Last("UIViewModel::ShowToast")["text"], text);
    EXPECT_EQ(client.Last("UIViewModel::ShowToast")["flag"], 1);
  }
  EXPECT_EQ(TakeNotifications(), "");
}

// The alert keeps the address of the meeting it was made for. Requests for other meetings and a
// newer alert must not redirect its button.
TEST_F(CollectLimit, EnrollAlertOpensThePageOfItsOwnMeeting) {
  CollectHistory();
  Finish(kEnroll, 8);
  EXPECT_EQ(LastAlert().settings, Map(R"({"SetTitle": "Meeting", "SetPositiveText": "Enroll",
      "SetNegativeText": "Cancel", "SetAutoDismiss": true, "SetPriority": 50004})"));
  // A second alert closes the first. Pressing a button of the closed one does nothing, so the
  // final string has no "cancel".
  CollectCard();
  Finish(kEnroll);
  EXPECT_TRUE(client.alerts[0].closed);
  EXPECT_EQ(LastAlert().settings["SetTitle"], "Webinar");
  client.alerts[0].Press(UIViewModel::kNegative);
  EXPECT_THAT(client.Calls("system::Open"), IsEmpty());

  // Meeting 8 is requested while the alert for meeting 7 is open. The button still opens the page
  // of meeting 7, with its "%26" unchanged.
  CollectHistory();
  LastAlert().Press(UIViewModel::kPositive);
  EXPECT_EQ(client.Last("system::Open")["address"], "https://example.net/7?a=%26");
  // The alert can outlive the manager. Pressing it again must not reach the delegate, so there is
  // only one "confirm" at the end.
  manager.reset();
  LastAlert().Press(UIViewModel::kPositive);
  EXPECT_EQ(TakeNotifications(), "enroll,enroll,confirm");
}

// An enroll page on the service's own host is opened through a login page that receives a ticket
// and the real address as a parameter. That address is encoded as a whole, so its "%26" becomes
// "%2526" and decoding it once gives back the original.
TEST_F(CollectLimit, EnrollPageOfTheServiceGetsALoginTicket) {
  client.Answer(models::login_ticket::kGetTicketForPage, "ticket");
  const std::string host = velmo_common::build_settings::kWebHost;
  manager->CheckAndCollectMeetingForMeetingCard(
      VariantMap{{"meeting_id", 7}, {"meeting_url", "https://" + host + "/7?a=%26"}});
  Finish(kEnroll);
  LastAlert().Press(UIViewModel::kPositive);
  EXPECT_THAT(client.Last("system::Open").GetString("address"),
              StartsWith("https://" + host + "/v2/login/middle?client_key=ticket&redirect_url=https%3A%2F%2F" + host +
                         "%2F7%3Fa%3D%2526"));
}

// Only the first push is an object with a numeric id. The string id, the array and the null value
// must be dropped without a call.
TEST_F(CollectLimit, ForwardsValidPushesWhileAttached) {
  for (const char* push : {R"({"meeting_id": 99})", R"({"meeting_id": "5"})", "[5]", "null"}) {
    client.Fire(models::pre_meeting::kMeetingAdded, Map(push));
  }
  EXPECT_EQ(TakeNotifications(), "collected 99");
  manager->SetViewDetached();
  client.Fire(models::pre_meeting::kMeetingAdded, Map(R"({"meeting_id": 99})"));
  EXPECT_EQ(TakeNotifications(), "");
}

// Notifications are taken only at the end, so each step has to stay silent. Without a view model,
// a password result doesn't reach the delegate although it is still set; without a delegate, an
// enroll result creates no alert.
TEST_F(CollectLimit, ToleratesMissingPayloadViewModelAndDelegate) {
  client.Fire(kMeetingCollected);
  manager->SetViewModel(nullptr);
  CollectCard();
  Finish(kPassword);
  manager->SetViewModel(page.get());
  manager->SetDelegate(nullptr);
  Finish(kEnroll);
  manager->HandlePasswordDidChanged(nullptr);
  client.Fire(models::pre_meeting::kMeetingAdded, Map(R"({"meeting_id": 7})"));
  EXPECT_EQ(TakeNotifications(), "");
  EXPECT_THAT(client.alerts, IsEmpty());
}

// A copy takes over the dialog, the password and the open request, but it listens to nothing until
// it is attached. The failure that arrives then ends the wait that the original began.
TEST_F(CollectLimit, CopyContinuesAfterItIsAttached) {
  SubmitPassword();
  manager = std::make_unique<ShowCollectLimitAlertManager>(*manager);
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
  manager->SetViewAttached();
  Finish(kOtherError);
  EXPECT_EQ(TakeNotifications(), "shown+ok+cancel");
}

// Here the original is copied after its detach has ended the waiting state and before any view was
// told. The copy must also take over the fact that a report is still due.
TEST_F(CollectLimit, CopyOfADetachedManagerStillReportsTheChangedDialog) {
  SubmitPassword();
  manager->SetViewDetached();
  manager = std::make_unique<ShowCollectLimitAlertManager>(*manager);
  manager->SetViewAttached();
  client.Run(0);
  EXPECT_EQ(TakeNotifications(), "shown+ok+cancel");
}

// The owner may destroy the manager inside any of these callbacks. After each callback the manager
// has to notice this and stop, without another notification, alert or request.
TEST_F(CollectLimit, DelegateMayDestroyTheManager) {
  // This copy is never attached and serves as the pattern for a fresh manager in each case, since
  // the previous one has been destroyed.
  const ShowCollectLimitAlertManager idle = *manager;
  const struct {
    bool is_waiting;
    int code;
    const char *destroy_on, *notifications;
  } cases[] = {
      {false, kPassword, "auth", "auth"},
      {false, kPassword, "shown+cancel", "auth,shown+cancel"},
      {false, kEnroll, "enroll", "enroll"},
      {true, kEnroll, "shown+ok+cancel", "enroll,shown+ok+cancel"},
      {true, kFatalError, "shown+ok+cancel", "shown+ok+cancel"},
  };
  for (const auto& test : cases) {
    manager = std::make_unique<ShowCollectLimitAlertManager>(idle);
    manager->SetViewAttached();
    // Clearing the trigger keeps the setup from destroying the manager on a notification of the
    // same name.
    destroy_on = "";
    test.is_waiting ? SubmitPassword() : CollectCard();
    destroy_on = test.destroy_on;
    Finish(test.code);
    EXPECT_EQ(TakeNotifications(), test.notifications);
  }
  // An enroll result notifies the delegate before it creates its alert, so neither of the two
  // enroll cases gets that far.
  EXPECT_THAT(client.alerts, IsEmpty());

  // Confirming reports "waiting" before it sends the request. If that report destroys the manager,
  // nothing may be sent.
  client.calls.clear();
  manager = std::make_unique<ShowCollectLimitAlertManager>(idle);
  destroy_on = "waiting";
  manager->HandleConfirmPasswordDialog(nullptr);
  EXPECT_THAT(client.Calls(kCollectMeeting), IsEmpty());

  // Requesting meeting 8 first closes the dialog of meeting 7, and that destroys the manager. The
  // one recorded request is therefore the one for meeting 7.
  manager = std::make_unique<ShowCollectLimitAlertManager>(idle);
  manager->SetViewAttached();
  destroy_on = "hidden";
  CollectCard();
  Finish(kPassword);
  CollectHistory();
  EXPECT_THAT(client.Calls(kCollectMeeting), SizeIs(1));
}

}  // namespace
}  // namespace velmo

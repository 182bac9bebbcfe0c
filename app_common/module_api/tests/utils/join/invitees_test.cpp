/*
 * Checks how invitee records are validated, merged, limited and turned into text, and which
 * alerts, events and pages follow from them. Records are variant maps parsed from JSON or built by
 * People, and expected lists are compared whole, so their order and any extra field count. Where
 * the code under test needs the platform, a platform_test::Client is created first; it supplies
 * canned answers and collects alerts, events and calls. The InviteeAlerts tests show an alert,
 * press one of its buttons, then read the last event and the opened addresses.
 */
#include "module_api/utils/join/invitees.h"

#include <gmock/gmock.h>

#include <chrono>
#include <string>

#include "framework/models/help_links.h"
#include "framework/models/login_ticket.h"
#include "framework/models/meeting_settings.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/join/invitee_alerts.h"
#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"
#include "util/crypto.h"

namespace velmo {
namespace {

using framework::UIViewModel;
using platform_test::Map;

// The outermost JSON value has to be an array, as the result of Map is read as one.
VariantArray List(const char* json) { return Map(json).AsArray(); }

// Returns one record for each letter, which is its "app_uid". A "?" gives a record without one.
VariantArray People(const std::string& letters) {
  VariantArray people;
  for (char letter : letters) {
    // The count-and-character constructor makes a one-letter string, so the id is stored as text
    // and not as a character code.
    people.push_back(letter == '?' ? VariantMap{} : VariantMap{{"app_uid", std::string(1, letter)}});
  }
  return people;
}

// A dial string is enough on its own. Otherwise type 1 needs both app_id and app_uid, and type 2 a
// phone number. The two account ids do not count while the type is missing, and type 3 fails even
// with every id present.
TEST(Invitees, RecordIsUsableWithAnAccountOrANumber) {
  const std::pair<const char*, bool> cases[] = {
      {R"({"dial_string": "1"})", true},
      {R"({"user_type": 2, "phone_number": "1"})", true},
      {R"({"app_id": "a", "app_uid": "u"})", false},
      {R"({"user_type": 1, "app_id": "a", "app_uid": "u"})", true},
      {R"({"user_type": 1, "app_uid": "u", "phone_number": "1"})", false},
      {R"({"user_type": 3, "app_id": "a", "app_uid": "u", "phone_number": "1"})", false},
  };
  // The struct is reused on purpose. The third record has no type and follows one with type 2 and
  // a phone number, so it would wrongly pass if old values stayed in place.
  velmosdk::InviteeInfo it;
  for (const auto& [json, usable] : cases) {
    const Variant record = Map(json);
    EXPECT_EQ(VariantToInvitee(&record, it), usable) << json;
  }

  // This record has no user_type, yet 2 is expected below. The value cannot be a leftover, because
  // the last case above had type 3.
  const Variant full = Map(R"({"invite_id": "a", "app_id": "b", "app_uid": "c", "phone_number": "d", "nickname": "e",
      "dial_string": "f", "open_id": "g", "device_type": 3, "cluster_id": 4, "associate_type": -5, "call_type": 6,
      "from_dialpad": true})");
  VariantToInvitee(&full, it);
  // A null record has to leave the struct alone, since the checks below still expect the values of
  // the call before.
  EXPECT_FALSE(VariantToInvitee(nullptr, it));
  // Each text field holds its own letter, so a swapped or forgotten field changes the joined
  // string.
  EXPECT_EQ(it.invite_id + it.app_id + it.app_uid + it.phone_number + it.nickname + it.dial_string + it.open_id,
            "abcdefg");
  EXPECT_EQ(std::tie(it.user_type, it.device_type, it.cluster_id, it.associate_type, it.call_type, it.from_dialpad),
            std::make_tuple(2u, 3u, 4u, -5, 6, true));
}

// The result starts with the edited list. The opposite list follows only if the edit changes it:
// new hosts are added to the invitees, and removed invitees are taken out of the hosts.
TEST(Invitees, HostsStayASubsetOfTheInvitees) {
  platform_test::Client client;
  constexpr int kHosts = Schedule::kInviteUserTypeHost, kInvitees = Schedule::kInviteUserTypeInvitee;
  // In the first case a was a host before, b is already invited and c is excluded, so only d is
  // added to "zb". It appears twice in the edited list and is added twice, which gives "zbdd". In
  // the fourth case a and c were removed, so the hosts "aby" become "by": c was no host, and y
  // stays because it was never in the edited list.
  const struct {
    const char* what;
    int type;
    const char *edited, *previous, *other, *excluded;
    const char* new_other;  // Null if the other list does not change.
  } cases[] = {
      {"new hosts are invited unless they are excluded", kHosts, "abcdd", "a", "zb", "c", "zbdd"},
      {"the new host is already invited", kHosts, "a", "", "a", "", nullptr},
      {"a host without an id matches an invitee without one", kHosts, "?a", "", "?", "", "?a"},
      {"a removed invitee stops being a host", kInvitees, "b", "abc", "aby", "", "by"},
      {"the removed invitee was not a host", kInvitees, "", "a", "y", "", nullptr},
      {"an unknown list type", 3, "a", "b", "b", "", nullptr},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    const auto lists = ResolveInviteeLists(Schedule::InviteUserType{c.type}, People(c.edited), People(c.previous),
                                           People(c.other), People(c.excluded));
    // The assertion ends the test on a wrong size, because lists[1] is read below.
    ASSERT_EQ(lists.size(), c.new_other ? 2u : 1u);
    EXPECT_EQ(lists[0].type, c.type);
    // The edited list comes back as it was passed, even with the excluded c and the doubled d of
    // the first case.
    EXPECT_EQ(lists[0].list, People(c.edited));
    if (!c.new_other) continue;
    EXPECT_EQ(lists[1].type, c.type == kHosts ? kInvitees : kHosts);
    EXPECT_EQ(lists[1].list, People(c.new_other));
  }
}

TEST(Invitees, QueriedRecordsAreCleanedAndCompleted) {
  platform_test::Client client;
  client.LogIn();
  VariantArray records = List(R"([{"app_uid": "uid"}, {"app_uid": ""}, {},
      {"app_uid": "a", "nickname": "stale", "app_id": "other", "user_type": 2}])");
  // One of four records survives. The record "uid" is dropped along with those whose id is empty
  // or missing. The survivor loses its stale nickname but keeps its app_id and user_type.
  SanitizeQueriedInviteeItems(records, false);
  EXPECT_EQ(records, List(R"([{"app_uid": "a", "nickname": "", "app_id": "other", "user_type": 2}])"));

  // The order follows the first list, while the content of a match comes from the second, so "old"
  // disappears. The second "a" has no name and does not replace the first. "uid" has no match but
  // is kept, with an empty nickname. The app_id "app" is in neither input, so it is filled in for
  // records without one.
  EXPECT_EQ(UpdateInviteeItemEmails(List(R"([{"app_uid": "a", "old": 1}, {"app_uid": "uid"}])"),
                                    List(R"([{"app_uid": "a", "english_name": "Al"}, {"app_uid": "a"}])")),
            List(R"([{"app_uid": "a", "english_name": "Al", "nickname": "Al", "app_id": "app", "user_type": 1},
                     {"app_uid": "uid", "nickname": "", "app_id": "app", "user_type": 1}])"));
}

TEST(Invitees, TeamlyRecordsNeedAnIdAndAName) {
  platform_test::Client client;
  // Only the first record is kept: "B" and the empty record lack an id, "c" lacks a name, and the
  // last one repeats the id "a".
  const VariantArray picked = List(R"([{"app_uid": "a", "local_name": "A"}, {"local_name": "B"}, {}, {"app_uid": "c"},
                                       {"app_uid": "a", "local_name": "again"}])");
  // Starting at -1 shows that the count is assigned and not added to. Two records have no name,
  // "c" and the empty one, yet the expected count is 1.
  int nameless = -1;
  EXPECT_EQ(HandleTeamlyInviteeItems(picked, &nameless), VariantArray{picked[0]});
  EXPECT_EQ(nameless, 1);
  EXPECT_EQ(HandleTeamlyInviteeItems(picked, nullptr).size(), 1u);
}

// Comparing each record with all others would take about a minute here.
TEST(Invitees, ThousandsOfContactsAreResolvedInSeconds) {
  platform_test::Client client;
  VariantArray contacts;
  for (int i = 0; i < 10000; ++i) {
    contacts.push_back(VariantMap{{"app_uid", std::to_string(i)}, {"local_name", "Ann"}});
  }
  // The steady clock is not moved by changes of the system time, which could otherwise distort the
  // measured span.
  const auto start = std::chrono::steady_clock::now();
  // All 10000 contacts are new hosts and none is invited yet. One is excluded, so 9999 reach the
  // invitee list in lists[1].
  const auto lists = ResolveInviteeLists(Schedule::kInviteUserTypeHost, VariantArray(contacts), {}, {}, {contacts[0]});
  EXPECT_EQ(lists[1].list.size(), 9999u);
  EXPECT_EQ(UpdateInviteeItemEmails(contacts, contacts).size(), 10000u);
  EXPECT_EQ(HandleTeamlyInviteeItems(contacts, nullptr).size(), 10000u);
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
}

TEST(Invitees, ListTextPrefersNicknames) {
  // A nickname hides the local name, whereas an English name shows it in parentheses. The empty
  // record still adds its semicolon, hence the two at the end.
  EXPECT_EQ(GetInviteListText(List(R"([{"nickname": "Ann", "local_name": "A"},
      {"english_name": "Bob", "local_name": "B"}, {"local_name": "C"}, {}])")),
            "Ann;Bob(B);C;;");
}

TEST(Invitees, StatusDecidesWhoIsBeingInvited) {
  platform_test::Client client;
  // Returns the probed statuses for which the predicate holds, in probing order, so results can be
  // compared with sorted literals.
  const auto statuses = [](auto holds) {
    std::vector<int> found;
    for (int status : {0, 1, 2, 3, 4, 5, 6, 7, 8, 12, 13, 10202}) {
      if (holds(velmosdk::InviteStatusType{status})) found.push_back(status);
    }
    return found;
  };
  const auto inviting = [&](bool is_mra, int strategy) {
    return statuses([&](auto status) { return IsInInvitingList(status, is_mra, velmosdk::InviteStrategy{strategy}); });
  };
  EXPECT_EQ(inviting(true, 5), (std::vector{1, 12}));
  // Between the next two checks only status 4 differs: strategy 7 counts it as being invited and
  // strategy 6 does not.
  EXPECT_EQ(inviting(false, 6), (std::vector{1, 2, 3, 6, 7, 12, 13, 10202}));
  EXPECT_EQ(inviting(false, 7), (std::vector{1, 2, 3, 4, 6, 7, 12, 13, 10202}));
  EXPECT_EQ(statuses([](int status) { return IsInviteRinging(status, 0); }), (std::vector{1, 4, 12}));
  // The ringing statuses 1, 4 and 12 cannot be called again. 10202 cannot be called either,
  // although it is not ringing.
  EXPECT_EQ(statuses([](int status) { return !IsInviteStateCanCall(status, 0); }), (std::vector{1, 4, 12, 10202}));
  // With 8 as the second argument both functions return false for every probed status, so not
  // ringing does not imply that a call is possible.
  EXPECT_TRUE(
      statuses([](int status) { return IsInviteRinging(status, 8) || IsInviteStateCanCall(status, 8); }).empty());
}

TEST(Invitees, LimitsAreInclusive) {
  platform_test::Client client;
  client.Answer(models::meeting_settings::kGetInviteLimit, Map(R"({"limit": 10})"));
  EXPECT_EQ(GetInviteCountLimitFromConfig(Schedule::InviteImportType{3}, Schedule::kInviteUserTypeHost), 10u);
  // The request carries both arguments as plain numbers, with the host type sent as 1.
  EXPECT_EQ(client.Calls(models::meeting_settings::kGetInviteLimit).at(0),
            Map(R"({"import_type": 3, "user_type": 1})"));
  // With a limit of 10, a count of 9 leaves room, 10 is full but not over, and 11 is over.
  for (unsigned count : {9, 10, 11}) {
    EXPECT_EQ(CanAddMoreInvitee(count, 10), count == 9);
    EXPECT_EQ(IsOverInviteCountLimit(count, 10), count == 11);
  }
  // Numbers of 4 to 60 digits pass, so the lengths just outside, 3 and 61, have to fail.
  for (size_t length : {3, 4, 60, 61}) EXPECT_EQ(CheckNumber(std::string(length, '1')), length == 4 || length == 60);
}

// Shared setup for the alert tests. The adapter's lambda captures this and records each address in
// opened instead of starting a browser.
struct InviteeAlerts : testing::Test {
  // Returns the name of the last event and the values of the given properties.
  std::string LastEvent(std::initializer_list<const char*> keys) {
    std::string text = client.events.back().name;
    // A property that is missing or empty adds just the space, so expected texts can end with one.
    // There must already be an event when this runs.
    for (const char* key : keys) text += " " + client.events.back().properties[key];
    return text;
  }

  platform_test::Client client;
  std::shared_ptr<UIViewModel> page = std::make_shared<UIViewModel>();
  std::vector<std::string> opened;
  UIViewModelBrowserFuncAdapter adapter{nullptr, [this](std::string url) { opened.push_back(url); }};
};

TEST_F(InviteeAlerts, UnavailableInviteesAreCountedAndExplained) {
  framework::Resource::InitInstance();
  client.texts[0x0D3C554B_id] = "{count} failed";
  const auto show = [&](Schedule::InviteUserType type, int total, int failed) {
    ShowUnavailableInviteesAlert(*page, UnavailableAlertScene{7}, type, total, failed, adapter);
  };
  const auto event = [&] { return LastEvent({"is_host", "success_num", "fail_num", "scene"}); };
  // Without failures no alert appears, whatever the total is.
  show(Schedule::kInviteUserTypeHost, 5, 0);
  EXPECT_TRUE(client.alerts.empty());

  // More failures than invitees in total: the success count is held at 0 and does not become -2.
  show(Schedule::kInviteUserTypeHost, 3, 5);
  EXPECT_EQ(client.alerts.back().settings["SetContent"], "5 failed");
  EXPECT_EQ(event(), "schedulemeetingpage_invitefail_null_null_null_null_explore 1 0 5 7");
  client.alerts.back().Press(UIViewModel::kNegative);
  EXPECT_EQ(event(), "schedulemeetingpage_invitefail_null_get_null_null_click 1 0 5 7");

  client.Answer(models::help_links::kGetInviteHelpUrl, "https://example.com/help");
  // The first pass has a help address and opens it. The model is then set to null, so the second
  // press is still reported but opens nothing, and opened ends with one entry.
  for (int i = 0; i < 2; ++i) {
    show(Schedule::kInviteUserTypeInvitee, 5, 2);
    client.alerts.back().Press(UIViewModel::kPositive);
    EXPECT_EQ(event(), "schedulemeetingpage_invitefail_null_learnmore_null_null_click 0 3 2 7");
    client.SetModel(models::kHelpLinks, nullptr);
  }
  EXPECT_EQ(opened, std::vector<std::string>{"https://example.com/help"});
}

// Web, tel and mailto addresses open, with the scheme matched regardless of case. File and script
// addresses and network paths do not.
TEST_F(InviteeAlerts, OpenOnlyWebPagesAndKnownApps) {
  framework::Resource::InitInstance();
  const std::pair<std::string, bool> kCases[] = {
      {"HTTPS://example.com/a", true}, {"tel:123", true},
      {"mailto:a@example.com", true},  {"file:///C:/a.exe", false},
      {"javascript:alert(1)", false},  {R"(\\evil.example\s\a.exe)", false},
  };
  for (const auto& [url, opens] : kCases) {
    // Each address is tried through two alerts, first as the help page and then as the positive
    // button's page. Starting from an empty list makes the expected count exactly 2 or 0.
    opened.clear();
    client.Answer(models::help_links::kGetInviteHelpUrl, url);
    ShowUnavailableInviteesAlert(*page, UnavailableAlertScene{}, Schedule::kInviteUserTypeHost, 1, 1, adapter);
    client.alerts.back().Press(UIViewModel::kPositive);
    ShowPstnAlert(*page, VariantMap{{"positive_url", url}}, adapter);
    client.alerts.back().Press(UIViewModel::kPositive);
    // Only the start is compared, because parameters may be appended to the address.
    EXPECT_THAT(opened, testing::AllOf(testing::SizeIs(opens ? 2 : 0), testing::Each(testing::StartsWith(url)))) << url;
  }
}

TEST_F(InviteeAlerts, CallOutButtonsReportAndOpenTheirPage) {
  client.Answer(models::login_ticket::kGetTicketForPage, "ticket");
  const std::string own_page = "https://" + velmo_common::utils::web::GetWebHost() + "/buy";
  // The report_id is itself JSON inside a string. Its positive_type and negative_type are the
  // values expected as button_type in the click events.
  const Variant data = VariantMap{{"title", "Call"},
                                  {"positive_url", own_page},
                                  {"negative_url", "https://example.com/help"},
                                  {"report_id", R"({"alert_type": "a", "positive_type": 3, "negative_type": 4})"}};
  const std::string prefix = "meetingpage_invitepage_pstncalloutpage_pstnalert_";
  for (int button : {UIViewModel::kPositive, UIViewModel::kNegative, UIViewModel::kClose}) {
    ShowPstnAlert(*page, data, adapter);
    // No button has been pressed yet, so button_type is empty and the expected text ends with a
    // space.
    EXPECT_EQ(LastEvent({"alert_type", "button_type"}), prefix + "null_null_explore a ");
    client.alerts.back().Press(button);
    EXPECT_EQ(LastEvent({"button_type"}),
              prefix + "button_null_click " + (button == UIViewModel::kPositive ? "3" : "4"));
  }
  // Three presses open two pages: closing reports the same type 4 as the negative button but opens
  // nothing.
  ASSERT_EQ(opened.size(), 2u);
  // A page on the app's own host is reached through a login address with the ticket. The question
  // mark is added before encoding, so it stays part of the redirect target.
  EXPECT_NE(opened[0].find("client_key=ticket&redirect_url=" + util::crypto::RawUrlEncode(own_page + "?")),
            std::string::npos);
  EXPECT_EQ(opened[1].find("https://example.com/help?"), 0u);

  // Empty data still gives an alert. Its press is reported with type 0 and opens no page, so the
  // count stays at 2.
  ShowPstnAlert(*page, {}, adapter);
  client.alerts.back().Press(UIViewModel::kPositive);
  EXPECT_EQ(LastEvent({"button_type"}), prefix + "button_null_click 0");
  EXPECT_EQ(opened.size(), 2u);
}

}  // namespace
}  // namespace velmo

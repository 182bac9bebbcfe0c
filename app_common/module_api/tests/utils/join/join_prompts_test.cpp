/*
 * Checks three prompts around joining: the hint for guests, the consent for data sent abroad, and
 * the toast after an account switch. The fixture stores the callback arguments as rows of
 * integers, so a test can compare the full sequence of answers. The hint answers when a button is
 * pressed, or at once if it has no data. Consent needs no press, but its reply arrives only when
 * client.Run is called.
 */
#include "module_api/utils/join/join_prompts.h"

#include <gtest/gtest.h>

#include "framework/models/join_conditions.h"
#include "framework/models/tips.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::join {
namespace {

using framework::UIViewModel;
using platform_test::Map;
constexpr auto kSendConsent = models::join_conditions::kSendOverseaConsent;

struct JoinPrompts : testing::Test {
  void ShowHint(const std::string& json, Variant* local_texts) {
    ShowCommonGuestJoinHintAlert(json.data(), json.size(), local_texts, page.get(), [this](bool shown, int button) {
      answers.push_back({shown, button});
    });
  }
  void SendConsent(const Variant* params) {
    ShowPrivacyDataOverseaAlert(params, page.get(), [this](bool answered, int button, std::string, bool success) {
      // The flags become 0 or 1 in the row, and the string argument is ignored.
      answers.push_back({answered, button, success});
    });
  }

  using Answers = std::vector<std::vector<int>>;
  platform_test::Client client;
  std::shared_ptr<UIViewModel> page = std::make_shared<UIViewModel>();
  Answers answers;
};

TEST_F(JoinPrompts, GuestHintFallsBackToLocalTexts) {
  Variant local = Map(R"({"local_title": "Guest", "local_negative": "Back", "local_positive": "Go"})");
  // Empty JSON shows no alert and answers {false, 0} at once, even though local texts are
  // available.
  ShowHint("", &local);
  // The title is a number and not a string, so the local "Guest" is used. "Join" replaces the
  // local "Go", and "Back" fills in for the missing negative text.
  ShowHint(R"({"title": 5, "right_button_text": "Join"})", &local);
  EXPECT_EQ(client.alerts.back().settings,
            Map(R"({"SetTitle": "Guest", "SetPositiveText": "Join", "SetNegativeText": "Back", "SetTopMost": true})"));
  client.alerts.back().Press(UIViewModel::kPositive);
  // Text that is not JSON still gives an alert, here with empty labels because there are no local
  // texts either.
  ShowHint("not json", nullptr);
  EXPECT_EQ(client.alerts.back().settings["SetPositiveText"], "");
  client.alerts.back().Press(UIViewModel::kClose);
  EXPECT_EQ(answers, (Answers{{false, 0}, {true, 2}, {true, 5}}));
}

TEST_F(JoinPrompts, ConsentIsSentWithoutAnAlert) {
  const Variant params =
      Map(R"({"meeting_item": {"meeting_id": 42, "meeting_code": "123"}, "security_verify_type": 3})");
  SendConsent(nullptr);
  // Only a ret_code of 0 counts as success; 1001 and a missing code both give false. All three are
  // still reported as answered with button 2.
  for (const char* reply : {R"({"ret_code": 0})", R"({"ret_code": 1001})", "{}"}) {
    client.Answer(kSendConsent, Map(reply));
    SendConsent(&params);
  }
  // The one answer so far belongs to the null parameters, which are rejected without waiting for
  // Run.
  EXPECT_EQ(answers.size(), 1u);
  client.Run();
  EXPECT_EQ(answers, (Answers{{false, 0, false}, {true, 2, true}, {true, 2, false}, {true, 2, false}}));
  EXPECT_EQ(client.Calls(kSendConsent).at(0),
            Map(R"({"meeting_id": 42, "meeting_code": "123", "agree": true, "security_verification_type": 3})"));
  EXPECT_TRUE(client.alerts.empty());
}

TEST_F(JoinPrompts, ConsentDoesNotCallBackIntoAClosedPage) {
  const Variant params = VariantMap{};
  client.Answer(kSendConsent, Map(R"({"ret_code": 0})"));
  SendConsent(&params);
  // Releases the test's reference while the reply is still pending. The reply must then notice
  // that the page is gone and skip the callback.
  page.reset();
  client.Run();
  EXPECT_TRUE(answers.empty());
}

TEST_F(JoinPrompts, SwitchToastShortensTheNameBetweenCharacters) {
  framework::Resource::InitInstance();
  client.texts[0x5C1243A9_id] = "Now {name}";
  // Without a profile there is no name to show, so no toast appears.
  client.Answer(&velmosdk::plugin::ProfileServicePlugin::GetProfile, nullptr);
  ShowSwitchAccountSuccessToast(true);
  EXPECT_TRUE(client.Calls(models::tips::kShowToast).empty());

  velmosdk::plugin::ProfileInfo profile{"fallback", ""};
  // The lambda returns the address of the local profile, so each new display_name set in the loop
  // is seen by the next call.
  client.Answer(&velmosdk::plugin::ProfileServicePlugin::GetProfile, [&] { return &profile; });
  // Names are limited to 8 UTF-16 units, and an emoji takes two. "1234567😀" has 9, and a cut after
  // 8 would split the emoji, so it is dropped whole. In "123456😀x" the emoji ends exactly at 8 and
  // stays. The invalid byte becomes one replacement character, which leaves room for 2345678. Its
  // literal is split because the hex escape would otherwise take in the digits after it.
  const std::pair<const char*, std::string> cases[] = {
      {"", "fallback"},
      {"123456789", "12345678..."},
      {"一二三四五六七八", "一二三四五六七八"},
      {"1234567😀", "1234567..."},
      {"123456😀x", "123456😀..."},
      {"\xFF"
       "23456789",
       "\uFFFD2345678..."},
  };
  for (const auto& [name, shown] : cases) {
    profile.display_name = name;
    ShowSwitchAccountSuccessToast(false);
    EXPECT_EQ(client.Calls(models::tips::kShowToast).back(),
              (VariantMap{{"content", "Now " + shown}, {"icon", 0}, {"duration", 3000}, {"flags", 1}}));
  }
  ShowSwitchAccountSuccessToast(true);
  // The list has exactly one entry, so neither the calls with false nor the earlier one without a
  // profile reported a switch. Its content equals that of the toast.
  EXPECT_EQ(client.Calls(models::tips::kAccountSwitched), std::vector{client.Calls(models::tips::kShowToast).back()});
}

TEST(PrivacyConsent, LogsAMissingViewModel) {
  platform_test::Client client;
  const Variant params = VariantMap{};
  // The parameters are valid, so the missing view model alone causes the log line. The callback is
  // null too and must not be called.
  ShowPrivacyDataOverseaAlert(&params, nullptr, nullptr);
  EXPECT_EQ(client.TakeLog(1), std::vector<std::string>{"invalid params or ptr ,nullptr"});
}

// The first two calls have no data and would answer at once, the third answers on a press. In each
// case the null callback has to be skipped.
TEST(JoinPromptCallbacks, MayBeEmpty) {
  platform_test::Client client;
  const auto page = std::make_shared<framework::UIViewModel>();
  const std::string json = R"({"title": "Guest"})";
  ShowCommonGuestJoinHintAlert(nullptr, 0, nullptr, page.get(), nullptr);
  ShowPrivacyDataOverseaAlert(nullptr, page.get(), nullptr);
  ShowCommonGuestJoinHintAlert(json.data(), json.size(), nullptr, page.get(), nullptr);
  ASSERT_EQ(client.alerts.size(), 1u);
  client.alerts[0].Press(framework::UIViewModel::kPositive);
  // The alert still has to close when there is nobody to tell.
  EXPECT_TRUE(client.alerts[0].closed);
}

}  // namespace
}  // namespace velmo_common::utils::join

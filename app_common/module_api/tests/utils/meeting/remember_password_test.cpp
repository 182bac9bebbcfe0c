/*
 * Checks the option to remember a meeting password, kept as a nested map inside the meeting item.
 * It is built from SDK data or from a collected meeting, replaced after a query, and then changed
 * by small update functions. The password belongs in the option only when the mode is 1, and an
 * item without the option must not gain one from an update. A disabled reason in the option leads
 * to a toast until it is cleared.
 */
#include "module_api/utils/meeting/remember_password.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/meeting/meeting_item.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

constexpr char kOffer[] = "auto_remember_password";

struct RememberPassword : testing::Test {
  RememberPassword() {
    framework::Resource::InitInstance();
    client.texts[0xD7C2B85F_id] = "Remember it";
    // The feature depends on this server switch, so the fixture turns it on; one test turns it off
    // again to see the option reset.
    client.SetSwitch("pre-meeting", "auto_remember_password_when_join", 1);
  }

  // Builds the complete option as the expected value. It has no password key, so a test that
  // expects one adds it.
  static Variant Offer(bool show, int mode, bool check, const std::string& disable_text = "") {
    return VariantMap{
        {"auto_remember_password_text", "Remember it"},
        {"auto_remember_password_show", show},
        {"auto_remember_password", mode},
        {"auto_remember_password_check", check},
        {"auto_remember_password_reason_disable_text", disable_text},
    };
  }

  platform_test::Client client;
};

TEST_F(RememberPassword, ReflectsTheSdkStateAndReportsContradictions) {
  // Mode 2 is the one that leaves the box unchecked. The last row combines mode 1 with an empty
  // password and a disabled reason, which yields two error events but leaves the option itself as
  // the SDK described it.
  const struct {
    int mode;
    std::string password, disable_text;
    Variant offer;
    std::vector<std::string> errors;
  } cases[] = {
      {0, "", "managed", Offer(true, 0, true, "managed"), {}},
      {1, "pw", "", Offer(true, 1, true), {}},
      {2, "", "", Offer(true, 2, false), {}},
      {1, "", "managed", Offer(true, 1, true, "managed"), {"1", "2"}},
  };
  velmosdk::MeetingItemInfo info;
  info.creator_nickname = "Ann";
  info.auto_remember_allowed = true;
  Variant item;
  for (const auto& [mode, password, disable_text, offer, errors] : cases) {
    // Drops the events of the previous row, so the reported errors belong to this one.
    client.events.clear();
    info.auto_remember_password = mode;
    info.password = password;
    info.auto_remember_password_reason_disable_text = disable_text;
    MakeMeetingItem(&info, item);
    EXPECT_EQ(item[kOffer], offer);
    std::vector<std::string> reported;
    for (auto& event : client.events) reported.push_back(event.properties["error_type"]);
    EXPECT_EQ(reported, errors);
  }

  // The info still holds mode 1 and the reason "managed" from the last row; both must disappear
  // when remembering is not allowed.
  info.auto_remember_allowed = false;
  MakeMeetingItem(&info, item);
  EXPECT_EQ(item[kOffer], Offer(false, 0, false));
}

TEST_F(RememberPassword, CollectedMeetingIncludesThePasswordOnlyIfRemembered) {
  // The collected data names the reason with a shorter key than the one used in the option, so the
  // value has to be moved to the other key.
  Variant collected = VariantMap{{"password", "pw"}, {kOffer, VariantMap{{"auto_remember_reason_disable_text", "no"}}}};
  Variant item, expected;
  for (int mode : {0, 1, 2}) {
    collected[kOffer].Set(kOffer, mode);
    MakeCollectMeetingAutoRememberPassword(collected, item);
    // The option is never shown for a collected meeting, but its mode, check state and reason are
    // carried over.
    expected = Offer(false, mode, mode != 2, "no");
    expected.Set("password", mode == 1 ? "pw" : "");
    EXPECT_EQ(item[kOffer], expected);
  }

  // With the switch off, the mode and reason still present in the collected data are ignored and
  // no password is added.
  client.SetSwitch("pre-meeting", "auto_remember_password_when_join", 0);
  MakeCollectMeetingAutoRememberPassword(collected, item);
  EXPECT_EQ(item[kOffer], Offer(false, 0, false));
}

TEST_F(RememberPassword, QueryResultReplacesOrRemovesTheOption) {
  Variant item = VariantMap{{kOffer, Offer(true, 2, false)}};
  const auto result = [](int mode) {
    return VariantMap{{"password", "pw"}, {kOffer, VariantMap{{kOffer, mode}, {"more", true}}}};
  };
  // The new option replaces the old one completely: the earlier text and show keys are gone,
  // unknown keys such as "more" are kept, and the password is moved in from the top level of the
  // result.
  MakeAutoRememberPasswordWhenQueryFinish(result(1), item);
  EXPECT_EQ(item[kOffer], Variant(VariantMap{{kOffer, 1}, {"more", true}, {"password", "pw"}}));
  MakeAutoRememberPasswordWhenQueryFinish(result(2), item);
  EXPECT_EQ(item[kOffer]["password"], "");
  // A result without the option removes it from the item, even if it has a password.
  MakeAutoRememberPasswordWhenQueryFinish(VariantMap{{"password", "pw"}}, item);
  EXPECT_FALSE(item.Has(kOffer));
}

TEST_F(RememberPassword, UpdatesOnlyAnExistingOption) {
  Variant item = VariantMap{{"need_auth", true}};
  EXPECT_FALSE(UpdateAutoRememberPasswordChecked(nullptr, true));
  EXPECT_FALSE(UpdateAutoRememberPasswordText(&item, "pw"));
  // The failed update must leave the item untouched and not create an empty option.
  EXPECT_EQ(item, (VariantMap{{"need_auth", true}}));

  item.Set(kOffer, VariantMap{{"more", true}});
  EXPECT_TRUE(UpdateAutoRememberPasswordChecked(&item, true));
  EXPECT_TRUE(UpdateAutoRememberPasswordText(&item, "pw"));
  EXPECT_EQ(item[kOffer], (VariantMap{{"more", true}, {"auto_remember_password_check", true}, {"password", "pw"}}));
}

TEST_F(RememberPassword, ShowsTheDisabledReasonUntilItIsCleared) {
  const auto view_model = std::make_shared<framework::UIViewModel>();
  // Clears the recorded calls first, so each use sees only its own toast, and checks that the
  // return value agrees with whether one was shown.
  const auto show = [&](const Variant& item) {
    client.calls.clear();
    const bool is_shown = ShowAutoRememberPasswordDisableToastIfNeeded(view_model.get(), item);
    EXPECT_EQ(is_shown, !client.Calls("UIViewModel::ShowToast").empty());
    return client.Last("UIViewModel::ShowToast").GetString("text");
  };
  // There is a reason to show, but the toast also requires need_auth to be true.
  Variant item = VariantMap{{"need_auth", false}, {kOffer, Offer(true, 0, false, "managed")}};
  EXPECT_EQ(show(item), "");
  item.Set("need_auth", true);
  EXPECT_EQ(show(item), "managed");
  CleanAutoRememberPasswordDisableToast(item);
  EXPECT_EQ(show(item), "");
  // Clearing blanks the reason and leaves the rest of the option as it was.
  EXPECT_EQ(item[kOffer], Offer(true, 0, false));

  Variant other = VariantMap{{"need_auth", true}};
  CleanAutoRememberPasswordDisableToast(other);
  EXPECT_EQ(other, (VariantMap{{"need_auth", true}}));
}

}  // namespace
}  // namespace velmo_common::utils

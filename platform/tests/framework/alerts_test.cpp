/*
 * Builds alerts through AlertBuilder and plays the user by pressing buttons on the alerts that the
 * test client recorded. A press travels from the client through the view model to the interactive
 * callback, which appends the button to `pressed`. The tests then compare that list with the state
 * of the recorded alert. Alerts belong to a view model, so disposing of them or destroying the
 * view model closes them.
 */
#include <gmock/gmock.h>

#include "framework/view_model.h"
#include "testing/client.h"

namespace framework {
namespace {

using AlertBuilder = UIViewModel::AlertBuilder;

struct Alerts : testing::Test {
  platform_test::Client client;
  std::shared_ptr<UIViewModel> view_model = std::make_shared<UIViewModel>();
  std::vector<int> pressed;

  AlertBuilder Build() {
    AlertBuilder alert(view_model.get());
    alert.SetInteractiveFunc([this](int64_t, int button, Variant*) { pressed.push_back(button); });
    return alert;
  }
};

TEST_F(Alerts, ButtonPressCallsBackAndClosesAsConfigured) {
  struct Case {
    const char* name;
    std::function<void(AlertBuilder&)> build;
    // `button` is what the user presses and `reported` is what the callback receives. They differ
    // for "close declines", where a press on close arrives as negative.
    int button, reported;
    bool closes;
  };
  const auto positive = UIViewModel::kPositive, negative = UIViewModel::kNegative, close = UIViewModel::kClose;
  // With auto-dismiss off, a press leaves the alert open, unless it is on the close button and
  // SetCloseBtnClickClose is on. That setting has no effect on the positive button.
  const std::vector<Case> cases = {
      {"as it comes", [](auto&) {}, positive, positive, true},
      {"stays", [](auto& it) { it.SetAutoDismiss(false); }, positive, positive, false},
      {"close stays too", [](auto& it) { it.SetAutoDismiss(false); }, close, close, false},
      {"close closes", [](auto& it) { it.SetAutoDismiss(false).SetCloseBtnClickClose(true); }, close, close, true},
      {"close alone", [](auto& it) { it.SetAutoDismiss(false).SetCloseBtnClickClose(true); }, positive, positive,
       false},
      {"close declines", [](auto& it) { it.SetCloseBtnClickNegative(true); }, close, negative, true},
      {"auto-close is only kept", [](auto& it) { it.SetAutoClose(false); }, negative, negative, true},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    auto alert = Build();
    c.build(alert);
    alert.Show();
    // Each case adds an alert to the same client, so the current one is at the back.
    client.alerts.back().Press(c.button);
    EXPECT_EQ(pressed.back(), c.reported);
    EXPECT_EQ(client.alerts.back().closed, c.closes);
  }
}

TEST_F(Alerts, AreCreatedFirstAndShownOnce) {
  auto alert = Build();
  // The second title replaces the first, and settings that were not made are left out of what the
  // client receives.
  int64_t id = alert.SetTitle("Leave").SetTitle("Leave?").Create();
  EXPECT_EQ(id, 1);
  EXPECT_EQ(client.alerts[0].settings, Variant::FromJsonStr(R"({"SetTitle": "Leave?"})"));
  client.alerts[0].Press(UIViewModel::kPositive);  // ignored, because the alert is not shown yet
  EXPECT_TRUE(pressed.empty());
  // Shows the alert that Create made instead of making another, so the count stays at 1.
  alert.Show();
  EXPECT_TRUE(client.alerts[0].shown);
  EXPECT_EQ(client.alerts.size(), 1u);

  Variant changes;
  // Updates use their own key names: "positive" reaches the client as the setting
  // "SetPositiveText".
  changes.Set("positive", "Leave (3)");
  view_model->UpdateAlert(id, &changes);
  EXPECT_EQ(client.alerts[0].settings["SetPositiveText"], "Leave (3)");

  // Without a view model, Create returns 0 and Show does nothing.
  AlertBuilder ownerless(nullptr);
  EXPECT_EQ(ownerless.Create(), 0);
  ownerless.Show();
  EXPECT_EQ(client.alerts.size(), 1u);
}

TEST_F(Alerts, DisposeSkipsTheCallbackButLatePressesCallIt) {
  for (int i = 0; i < 3; ++i) Build().Show();
  // Ids start at 1, so id 1 is client.alerts[0]. Repeated and unknown ids are ignored.
  view_model->DisposeAlert(1);
  view_model->DisposeAlert(1);
  view_model->DisposeAlert(-1);
  EXPECT_TRUE(client.alerts[0].closed && !client.alerts[1].closed);
  view_model->DisposeAlertAll();
  EXPECT_TRUE(client.alerts[1].closed && client.alerts[2].closed);
  Build().Show();
  view_model.reset();
  EXPECT_TRUE(client.alerts[3].closed);
  EXPECT_TRUE(pressed.empty());
  // The callback captured the fixture and not the view model, so it can still run after the view
  // model is gone.
  client.alerts[3].Press(UIViewModel::kPositive);
  EXPECT_EQ(pressed.size(), 1u);
}

TEST_F(Alerts, PassTheCheckBoxStateToTheCallback) {
  Variant received;
  AlertBuilder alert(view_model.get());
  alert.SetCheckBoxText("Don't ask again").SetCheckBoxChecked(true);
  alert.SetInteractiveFunc([&](int64_t, int, Variant* data) { received = *data; });
  alert.Show();
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_TRUE(received.GetBoolean("checkbox_state"));
}

TEST_F(Alerts, KeepTheViewModelAliveDuringTheCallback) {
  AlertBuilder alert(view_model.get());
  std::weak_ptr<UIViewModel> weak = view_model;
  // The captured string dies with the callback. Reading it after the alert is disposed of checks
  // that the callback is kept until it returns.
  alert.SetAutoDismiss(false).SetInteractiveFunc([&, id = std::string("kept")](int64_t alert_id, int, Variant*) {
    // Drops the fixture's reference; the view model lives on just because the press being handled
    // holds another one.
    view_model.reset();
    ASSERT_FALSE(weak.expired());
    weak.lock()->DisposeAlert(alert_id);
    EXPECT_EQ(id, "kept");
  });
  alert.Show();
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_TRUE(weak.expired());
  EXPECT_TRUE(client.alerts[0].closed);
}

}  // namespace
}  // namespace framework

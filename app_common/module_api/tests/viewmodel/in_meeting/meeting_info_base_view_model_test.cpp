/*
 * Checks how a view model builds a meeting title from what the models answer and when it builds it
 * again. The fixture sets the title templates and default answers, and Show attaches a fresh
 * Panel, which reads those answers as it attaches. Several tests then change an answer and fire an
 * event, so the answer must be set first for the event handler to pick it up. Panel notes each
 * hook call by name, which lets the tests check the order of calls as well as the resulting title.
 */
#include "module_api/viewmodel/in_meeting/meeting_info_base_view_model.h"

#include "framework/models/authorization.h"
#include "framework/models/breakout_room.h"
#include "framework/models/in_meeting.h"
#include "framework/models/live_streaming.h"
#include "framework/models/main_window.h"
#include "framework/models/meeting_settings.h"
#include "viewmodel/page_test.h"

namespace velmo {
namespace {

namespace in_meeting = models::in_meeting;
namespace meeting_settings = models::meeting_settings;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;

// The using declarations make base members public here, so tests can read the stored state and ask
// for the title without going through a view.
class Panel : public MeetingInfoBaseViewModel {
 public:
  using MeetingInfoBaseViewModel::GetMeetingCodeTitle;
  using MeetingInfoBaseViewModel::GetWindowTypeDesc;
  using MeetingInfoBaseViewModel::hide_meeting_code_password_;
  using MeetingInfoBaseViewModel::InMainWindow;
  using MeetingInfoBaseViewModel::InSecondaryWindow;
  using MeetingInfoBaseViewModel::is_live_;
  using MeetingInfoBaseViewModel::meeting_code_;
  using MeetingInfoBaseViewModel::meeting_password_;
  using MeetingInfoBaseViewModel::pmi_code_;
  using MeetingInfoBaseViewModel::raw_meeting_code_;

  void UpdateMeetingCodeTitle() override {
    // The call is noted before the callback runs, so "title" is on record even if the callback
    // closes the view.
    hooks.push_back("title");
    if (on_title) on_title();
  }
  void UpdateMeetingCodeTitleReconnecting() override { hooks.push_back("reconnecting"); }
  void UpdateHidePasswordAndMeetingCode() override { hooks.push_back("hide"); }

  std::vector<std::string> hooks;
  // Empty unless a test sets it, hence the check before the call: calling an empty std::function
  // throws.
  std::function<void()> on_title;
};

struct MeetingInfo : PageTest {
  // The templates differ enough for the title to show which one was picked. The password has its
  // own template, whose result fills {password}: 42 becomes "(password 42)" at the end of the
  // title.
  MeetingInfo()
      : PageTest({{0xE6D3B363_id, "{app_name} {meeting_code}"},
                  {0x38487B5C_id, "{app_name} {meeting_code} {password}"},
                  {0x85524775_id, "(password {meeting_password})"},
                  {0x31D3BD15_id, "{app_name} room {room_name}"},
                  {0x445CF173_id, "{app_name} webinar"},
                  {0xFD592C86_id, "{app_name} meeting"}}) {
    client.Answer(in_meeting::kIsInMeeting, true);
    client.Answer(in_meeting::kGetMeetingIdentity, Map(R"({"meeting_code": "123456789"})"));
    // Without this answer the code would count as hidden, and the titles would not contain it.
    Hide(false);
  }

  // Changes the model's answer but fires no event, so an attached panel keeps its old value until
  // a later event makes it read the setting.
  void Hide(bool hide) {
    client.Answer(meeting_settings::kGetSettings, VariantMap{{"hide_meeting_code_password", hide}});
  }

  // The local shared_ptr ends with this call, so the returned reference depends on the client
  // keeping the panel alive.
  Panel& Show(const Variant& view_params = Variant::Null()) {
    auto panel = std::make_shared<Panel>();
    view = &client.Show(panel, view_params);
    return *panel;
  }

  // Set by Show to the newest view and null before that, so a test must call Show before it
  // detaches or attaches.
  platform_test::View* view = nullptr;
};

// A missing window type counts as the main window, whether the parameters are null or merely lack
// the key. Type 2 is neither main nor secondary, so one predicate being false does not make the
// other true.
TEST_F(MeetingInfo, ReadsItsWindowFromTheViewParameters) {
  const struct {
    const char *params, *description;
    bool main, secondary;
  } cases[] = {{"null", "main", true, false},
               {R"({"view_params": {}})", "main", true, false},
               {R"({"view_params": {"window_type": 1}})", "secondary", false, true},
               {R"({"view_params": {"window_type": 2}})", "", false, false}};
  for (const auto& c : cases) {
    Panel& panel = Show(Map(c.params));
    EXPECT_EQ(panel.GetWindowTypeDesc(), c.description) << c.params;
    EXPECT_EQ(panel.InMainWindow(), c.main) << c.params;
    EXPECT_EQ(panel.InSecondaryWindow(), c.secondary) << c.params;
  }
}

// A pmi_code takes precedence over the meeting code, and digits are grouped in threes. With the
// mask flag, 123456789 keeps its first two and last two digits and becomes 12* *** *89. A password
// without a code is not shown at all.
TEST_F(MeetingInfo, TitleShowsCodeAndPassword) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"meeting_code": "123456789"})", "Velmo 123 456 789"},
      {R"({"meeting_code": "123456789", "pmi_code": "987654321"})", "Velmo 987 654 321"},
      {R"({"meeting_code": "123456789", "password": "42"})", "Velmo 123 456 789 (password 42)"},
      {R"({"meeting_code": "123456789", "bit_mask_meeting_info_mask_flag": 1})", "Velmo 12* *** *89"},
      {R"({"password": "42"})", "Velmo meeting"},
  };
  for (const auto& [identity, title] : cases) {
    client.Answer(in_meeting::kGetMeetingIdentity, Map(identity));
    EXPECT_EQ(Show().GetMeetingCodeTitle(), title);
  }
}

TEST_F(MeetingInfo, CodeIsHiddenUnlessTheSettingsAllowIt) {
  // An empty settings map leaves the hide setting undefined, which counts as hidden.
  client.Answer(meeting_settings::kGetSettings, VariantMap{});
  Panel& panel = Show();
  EXPECT_EQ(panel.GetMeetingCodeTitle(), "Velmo meeting");
  // No event follows this answer or the next one, so the title must ask for the webinar state and
  // the app name each time it is built.
  client.Answer(in_meeting::kIsWebinar, true);
  EXPECT_EQ(panel.GetMeetingCodeTitle(), "Velmo webinar");
  client.Answer(models::main_window::kGetReplacementAppName, "Acme");
  EXPECT_EQ(panel.GetMeetingCodeTitle(), "Acme webinar");

  Hide(false);
  // Showing the code is allowed again, but outside a meeting the new panel takes no code and falls
  // back to the general title.
  client.Answer(in_meeting::kIsInMeeting, false);
  EXPECT_EQ(Show().GetMeetingCodeTitle(), "Acme webinar");
}

TEST_F(MeetingInfo, HiddenTitleNamesTheBreakoutRoom) {
  Hide(true);
  client.Answer(in_meeting::kGetBreakoutRoomType, VariantMap{{"breakout_room_type", 1}});
  client.Answer(in_meeting::kGetMeetingIdentity, VariantMap{{"meeting_id", 7}});
  client.Answer(models::breakout_room::kRequest, [](const Variant* request, Variant*) {
    // The result goes into the request itself, under "bo-result", and the second argument stays
    // untouched. The 40-character name is cut to 32 characters plus "...".
    Writable(request)->Set("bo-result", VariantMap{{"breakout_room_name", std::string(40, 'x')}});
    return true;
  });
  EXPECT_EQ(Show().GetMeetingCodeTitle(), "Velmo room " + std::string(32, 'x') + "...");
}

TEST_F(MeetingInfo, CallsHooksOnlyWhenTheHideSettingChanges) {
  Panel& panel = Show();
  // The value comes from the model, not from the event.
  const Variant change = VariantMap{{"hide_meeting_code_password", true}};
  client.Fire(meeting_settings::kSettingsUpdated, change);
  Hide(true);
  // The model now says true, but neither this event nor the empty one names the hide setting, so
  // the panel does not take up the new value.
  client.Fire(meeting_settings::kSettingsUpdated, VariantMap{{"is_allow_renaming", true}});
  client.Fire(meeting_settings::kSettingsUpdated);
  EXPECT_THAT(panel.hooks, IsEmpty());

  client.Fire(meeting_settings::kSettingsUpdated, change);
  EXPECT_THAT(panel.hooks, ElementsAre("title", "hide"));
  EXPECT_EQ(panel.GetMeetingCodeTitle(), "Velmo meeting");
}

TEST_F(MeetingInfo, LiveEventRefreshesTheCodeButNotThePassword) {
  // The integer 1 does not count as live; the answer must be a boolean true.
  client.Answer(models::live_streaming::kIsLive, 1);
  Panel& panel = Show();
  EXPECT_FALSE(panel.is_live_);
  client.Answer(models::live_streaming::kIsLive, true);
  client.Answer(in_meeting::kGetMeetingIdentity, Map(R"({"meeting_code": "111222333", "password": "42"})"));
  // The handler reads the identity again but takes just the code from it, so password 42 stays out
  // of the title.
  client.Fire(models::live_streaming::kLiveStateChanged);
  EXPECT_TRUE(panel.is_live_);
  EXPECT_EQ(panel.GetMeetingCodeTitle(), "Velmo 111 222 333");
  EXPECT_THAT(panel.hooks, ElementsAre("title", "hide"));

  panel.hooks.clear();
  // A repeated event with nothing new calls no hook. The empty identity set next must not wipe the
  // code already stored.
  client.Fire(models::live_streaming::kLiveStateChanged);
  client.Answer(in_meeting::kGetMeetingIdentity, Variant());
  client.Fire(models::live_streaming::kLiveStateChanged);
  EXPECT_EQ(panel.GetMeetingCodeTitle(), "Velmo 111 222 333");
  EXPECT_THAT(panel.hooks, IsEmpty());
}

TEST_F(MeetingInfo, FollowsTheUserIntoTheNextMeeting) {
  const std::function<void()> arrivals[] = {
      [this] {
        client.Fire(in_meeting::kJoinCompleted, VariantMap{{"result", 0}});
      },
      [this] { client.Fire(in_meeting::kMovedToMeetingRoom); },
  };
  for (const auto& arrive : arrivals) {
    // Each round ends with the code hidden, so the setting has to be put back before the next
    // panel attaches.
    Hide(false);
    client.Answer(in_meeting::kGetMeetingIdentity, Map(R"({"meeting_code": "123456789", "password": "42"})"));
    Panel& panel = Show();
    client.Answer(in_meeting::kGetMeetingIdentity, Map(R"({"meeting_code": "111222333", "password": "7"})"));
    // A non-zero result means the join failed, so the panel must ignore the new identity that is
    // already waiting in the model.
    client.Fire(in_meeting::kJoinCompleted, VariantMap{{"result", 3}});
    EXPECT_THAT(panel.hooks, IsEmpty());
    arrive();
    EXPECT_THAT(panel.hooks, ElementsAre("title", "hide"));
    EXPECT_EQ(panel.GetMeetingCodeTitle(), "Velmo 111 222 333 (password 7)");

    // Arriving in a meeting also reads the hide setting again, without a settings event.
    Hide(true);
    arrive();
    EXPECT_EQ(panel.GetMeetingCodeTitle(), "Velmo meeting");
  }
}

TEST_F(MeetingInfo, CallsNoHookAfterTheViewHasClosed) {
  Panel& panel = Show();
  // The view closes inside the first hook. The "hide" hook that normally follows must then be
  // skipped.
  panel.on_title = [this] { view->Detach(); };
  client.Fire(in_meeting::kMovedToMeetingRoom);
  EXPECT_THAT(panel.hooks, ElementsAre("title"));
}

TEST_F(MeetingInfo, ForgetsThePreviousMeetingWhenAttachedAgain) {
  client.Answer(models::live_streaming::kIsLive, true);
  client.Answer(in_meeting::kGetMeetingIdentity,
                Map(R"({"meeting_code": "123456789", "pmi_code": "987654321", "password": "42"})"));
  Panel& panel = Show();
  view->Detach();
  // Attaching outside a meeting must clear the old values by itself, because the models still
  // answer with the old identity, the live state and a visible code.
  client.Answer(in_meeting::kIsInMeeting, false);
  view->Attach();
  EXPECT_EQ(panel.GetMeetingCodeTitle(), "Velmo meeting");
  // The joined string is empty only if all four parts are, so one check covers them.
  EXPECT_EQ(panel.meeting_code_ + panel.pmi_code_ + panel.raw_meeting_code_ + panel.meeting_password_, "");
  EXPECT_FALSE(panel.is_live_);
  EXPECT_TRUE(panel.hide_meeting_code_password_);
}

TEST_F(MeetingInfo, FollowsConnectionAndBreakoutRoomUntilDetached) {
  Panel& panel = Show();
  client.Fire(models::authorization::kReconnecting);
  client.Fire(models::authorization::kReconnected);
  client.Fire(models::breakout_room::kStateChanged);
  EXPECT_THAT(panel.hooks, ElementsAre("reconnecting", "title", "title"));

  panel.hooks.clear();
  // A broken network is treated like the start of a reconnect, and a failed reconnect brings the
  // normal title back just as a successful one does.
  client.Fire(models::authorization::kNetworkBroken);
  client.Fire(models::authorization::kReconnectFailed);
  EXPECT_THAT(panel.hooks, ElementsAre("reconnecting", "title"));
  view->Detach();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

}  // namespace
}  // namespace velmo

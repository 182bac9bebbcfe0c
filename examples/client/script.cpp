/*
 * Plays a scripted meeting against a test client. Ada's actions go through the screen, while the
 * fakes supply the results and the other participants, and the transcript records both. Each step
 * in Attend and Leave prints its heading, acts and then waits, because Wait is what runs the
 * client and updates the screen. Attend and Leave build on the state that a successful Join leaves
 * behind.
 */
#include "script.h"

#include "module_api/utils/foundation/pages.h"
#include "view_models/audio_alert_page.h"
#include "view_models/home_page.h"
#include "view_models/in_meeting_page.h"
#include "view_models/member_list.h"
#include "view_models/side_bar.h"

namespace {

// Wait advances in whole frames, so 200 ms is four runs of the client and a wait that is not a
// multiple of 50 is rounded up.
constexpr int64_t kFrameMs = 50;
constexpr int64_t kPauseMs = 200;
constexpr int64_t kTimeBarPauseMs = 2000;

}  // namespace

Script::Script(platform_test::Client& client, const Options& options, std::ostream& out)
    : client_(client),
      join_result_(options.join_result),
      account_(client, options),
      meeting_(client),
      participants_(client),
      transcript_(client, out),
      screen_(client, transcript_) {}

bool Script::Join() {
  transcript_.PrintStep("Ada types 123456789 and presses \"Join\".");
  screen_.Act<HomePage>(HomePage::kTypeCode, "123456789");
  screen_.Act<HomePage>(HomePage::kJoin);
  Wait(kPauseMs);
  // An alert can come before the page, such as the one about ending a recording, so it must be
  // confirmed before the page is looked for.
  ConfirmAlerts();
  if (!screen_.IsOpen(velmo_common::utils::pages::kInMeeting)) return false;

  meeting_.CompleteJoin(join_result_);
  Wait(kPauseMs);
  // A failed join shows an alert here, and the page closes after it is confirmed.
  ConfirmAlerts();
  return join_result_ == JoinResult::kJoined;
}

void Script::Attend() {
  participants_.Add({{"Ada", FakeParticipants::kSelf}, {"Grace", FakeParticipants::kCameraOn}});
  screen_.ShowMeetingPanels();
  Wait(kPauseMs);

  transcript_.PrintStep("Tom arrives with a camera, and Tomoko without one.");
  participants_.Add({{"Tom", FakeParticipants::kCameraOn}, {"Tomoko", FakeParticipants::kCameraOff}});
  Wait(kPauseMs);

  transcript_.PrintStep("Ada searches the members for \"tom\".");
  screen_.Act<MemberList>(MemberList::kSearch, "tom");
  Wait(kFrameMs);

  transcript_.PrintStep("Two seconds pass.");
  // These 40 frames move the attendance clock on twice, to 00:01 and 00:02.
  Wait(kTimeBarPauseMs);

  transcript_.PrintStep("Grace sends a chat message.");
  meeting_.ReceiveChatMessage("Grace", "The plans are at https://example.com/harbour if you need them.");
  Wait(kFrameMs);

  transcript_.PrintStep("Ada's microphone fails.");
  meeting_.FailMicrophone();
  Wait(kFrameMs);

  transcript_.PrintStep("Ada presses \"Continue\".");
  screen_.Act<AudioAlertPage>(AudioAlertPage::kPressMainButton);
  Wait(kFrameMs);

  transcript_.PrintStep("Ada opens the notes in the side bar.");
  screen_.Act<SideBar>(SideBar::kOpenTab, NotesExtension::kId);
  Wait(kFrameMs);
}

void Script::Leave() {
  transcript_.PrintStep("Ada presses \"Leave\".");
  screen_.Act<InMeetingPage>(InMeetingPage::kLeave);
  Wait(kPauseMs);
}

void Script::ConfirmAlerts() {
  // Confirming an alert can add another one, so this iterates by index.
  for (size_t i = 0; i < client_.alerts.size(); ++i) {
    const platform_test::Alert& alert = client_.alerts[i];
    // Join calls this twice and each call starts at index 0, so alerts that were closed earlier
    // have to be skipped.
    if (!alert.shown || alert.closed) continue;
    transcript_.PrintStep("Ada presses \"" + alert.settings.GetString("SetPositiveText") + "\".");
    alert.Press(framework::UIViewModel::kPositive);
    // Gives the effect of the press time to appear, so that the loop condition sees an alert that
    // it adds.
    Wait(kPauseMs);
  }
}

void Script::Wait(int64_t ms) {
  // Picks up what the action itself caused before the client's time moves on.
  screen_.Update();
  for (int64_t waited = 0; waited < ms; waited += kFrameMs) {
    client_.Run(kFrameMs);
    screen_.Update();
  }
}

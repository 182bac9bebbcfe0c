#pragma once

#include <cstdint>
#include <iosfwd>

#include "fakes/fake_account.h"
#include "fakes/fake_meeting.h"
#include "fakes/fake_participants.h"
#include "options.h"
#include "screen.h"
#include "testing/client.h"
#include "transcript.h"

// Acts as the user and the other participants, and prints to `out` what happens. The client starts on the home page.
class Script {
 public:
  Script(platform_test::Client& client, const Options& options, std::ostream& out);

  // Joins a meeting by its code and confirms every alert. Returns false if the join fails.
  bool Join();

  // Call these in order after a successful join.
  void Attend();
  void Leave();

 private:
  void ConfirmAlerts();

  // Lets the client run for `ms` and prints what happens meanwhile.
  void Wait(int64_t ms);

  platform_test::Client& client_;
  const JoinResult join_result_;
  FakeAccount account_;
  FakeMeeting meeting_;
  FakeParticipants participants_;
  Transcript transcript_;
  Screen screen_;  // Declared last, so that the views close while the fakes still exist.
};

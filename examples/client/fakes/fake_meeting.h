#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "module_api/utils/foundation/timer.h"
#include "protocol.h"
#include "testing/client.h"

// Stands in for the modules that run a meeting: joining and leaving, the attendance clock, the chat and the audio.
class FakeMeeting {
 public:
  explicit FakeMeeting(platform_test::Client& client);
  FakeMeeting(const FakeMeeting&) = delete;

  // Reports the result of the join, and starts the clock if it succeeded.
  void CompleteJoin(JoinResult result);

  void ReceiveChatMessage(const std::string& sender, const std::string& text);
  void FailMicrophone();

 private:
  void SetUpJoinAndLeave();
  void SetUpClock();
  void CompleteLeave();

  platform_test::Client& client_;
  bool in_meeting_ = false;
  int64_t seconds_ = 0;
  std::unique_ptr<velmo_common::utils::timer::VelTimer> clock_;
};

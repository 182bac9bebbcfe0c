#pragma once

#include "options.h"
#include "testing/client.h"

// Stands in for the modules that the library consults before a join: login, profile and quick recording.
class FakeAccount {
 public:
  FakeAccount(platform_test::Client& client, const Options& options);
  FakeAccount(const FakeAccount&) = delete;

 private:
  void SetUpLogin(bool logged_in);
  void SetUpRecording();
  void CompleteLogin();

  platform_test::Client& client_;
  bool recording_;
};

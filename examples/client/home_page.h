#pragma once

#include <string>

#include "module_api/viewmodel/join/join_meeting_base_view_model.h"

// The page on which the user types a meeting code and presses "Join". The library's base does the rest: it logs the
// user in, asks whether he may join now, and opens the in-meeting page.
class HomePage : public velmo::JoinMeetingBaseViewModel {
 public:
  enum Action { kTypeCode = 1, kJoin = 2 };  // kTypeCode takes the text
  enum Property { kCode = 1, kCanJoin = 2 };

  void HandleAction(int action, const framework::Variant* arguments) override;

 protected:
  int JoinFrom() override;
  std::string JoinFromScheme() override;

 private:
  std::string code_;
};

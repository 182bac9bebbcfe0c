#pragma once

#include <string>

#include "module_api/viewmodel/join/join_meeting_base_view_model.h"

// The page on which the user types a meeting code and presses "Join". The base class does the rest: it logs the user in
// if necessary, checks that the join is allowed, and opens the in-meeting page.
class HomePage : public velmo::JoinMeetingBaseViewModel {
 public:
  enum Action {
    kTypeCode = 1,  // Takes the typed text.
    kJoin = 2,
  };
  enum Property { kCode = 1, kCanJoin = 2 };

  void HandleAction(int action, const framework::Variant* arguments) override;

 protected:
  int JoinFrom() override;
  std::string JoinFromScheme() override;

 private:
  std::string code_;
};

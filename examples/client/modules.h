#pragma once

#include <functional>
#include <map>
#include <string>

#include "road.h"
#include "testing/client.h"

// The client's other modules, as small as a join needs them: they answer the library's questions, and tell later what
// came of its requests.
class Modules {
 public:
  Modules(platform_test::Client& client, const Road& road);

  // What was answered to the call with this place in client.calls; empty when no module answered.
  std::string AnswerTo(size_t call) const;

 private:
  using Variant = base::variant::Variant;

  void AddLogin();
  void AddAccount();
  void AddRecording();
  void AddInMeeting();

  // A question that is answered with a value, and one whose answer is the call's own bool.
  template <class Function>
  void Answer(Function function, std::function<Variant()> answer);
  template <class Function>
  void Decide(Function function, std::function<bool(const Variant& parameter)> answer);
  void Later(std::function<void()> task);

  platform_test::Client& client_;
  bool logged_in_;
  bool recording_;
  std::map<size_t, std::string> answers_;
};

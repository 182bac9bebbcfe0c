/*
 * Registers answers for the model functions that a join calls, and logs each answer as text under
 * the index of its call. Answer serves questions that return a value, Decide those whose reply is
 * the call's bool. Requests that a server would handle return true at once, and their outcome
 * follows as an event through Later. The handlers capture this and share logged_in_ and
 * recording_, so an earlier request changes later answers.
 */
#include "modules.h"

#include "base/threading.h"
#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/recording.h"
#include "velmosdk/types.h"

using base::variant::Variant;
using base::variant::VariantMap;

namespace {

constexpr int64_t kServerTakesMs = 300;

}  // namespace

Modules::Modules(platform_test::Client& client, const Road& road)
    : client_(client), logged_in_(road.logged_in), recording_(road.recording) {
  AddLogin();
  AddAccount();
  AddRecording();
  AddInMeeting();
}

void Modules::AddLogin() {
  using namespace models::authorization;
  // Used for both queries and for the events after a login, so they all describe the login state
  // in the same form.
  const auto login = [this]() -> Variant {
    if (!logged_in_) return VariantMap{{"auth_state", velmosdk::kAuthStateNone}};
    return VariantMap{{"auth_state", velmosdk::kAuthStateAuthorized},
                      {"auth_type", velmosdk::kAuthTypeUser},
                      {"app_id", "1"},
                      {"app_uid", "ada"}};
  };
  Answer(kGetAuthState, login);
  Answer(kQueryAuthData, login);
  Decide(kIsAuthorized, [this](const Variant&) { return logged_in_; });
  Decide(kAuthorizeAsUser, [this, login](const Variant&) {
    // The flag is set before the events are fired, because login() reads it to build their
    // payload, and a listener that asks again must get the new state.
    Later([this, login] {
      logged_in_ = true;
      client_.Fire(kAuthStateChanged, login());
      client_.Fire(kAuthStateChangedForViews, login());
    });
    return true;
  });
}

void Modules::AddAccount() {
  Answer(models::account::kGetProfile, [] { return VariantMap{{"nick_name", "Ada"}}; });
}

void Modules::AddRecording() {
  using namespace models::recording;
  Decide(kIsQuickRecordRunning, [this](const Variant&) { return recording_; });
  Decide(kEndQuickRecord, [this](const Variant&) {
    recording_ = false;
    return true;
  });
}

void Modules::AddInMeeting() {
  using namespace models::in_meeting;
  Decide(kIsInMeeting, [](const Variant&) { return false; });
  Answer(kGetJoinSource, [] { return VariantMap{{"join_from", int64_t{1}}}; });
  Decide(kCheckNewJoin, [this](const Variant& join) {
    // The token is copied into the task, since the reference to the parameter is no longer valid
    // when the task runs.
    Later([this, asked_by = join["subscriber_token"]] {
      client_.Fire(kJoinConfirmed, VariantMap{{"subscriber_token", asked_by}});
    });
    return true;
  });
}

std::string Modules::AnswerTo(size_t call) const {
  auto answer = answers_.find(call);
  return answer == answers_.end() ? "" : answer->second;
}

template <class Function>
void Modules::Answer(Function function, std::function<Variant()> answer) {
  client_.Answer(function, [this, answer](const Variant*, Variant* result) {
    const Variant value = answer();
    // Relies on the client having recorded the current call before it runs the handler: with three
    // calls recorded, this one has index 2.
    answers_[client_.calls.size() - 1] = value.ToString();
    if (result) *result = value;
    return true;
  });
}

template <class Function>
void Modules::Decide(Function function, std::function<bool(const Variant& parameter)> answer) {
  client_.Answer(function, [this, answer](const Variant* parameter, Variant*) {
    // Taken before answer runs, so that the index stays right even if answering led to more calls.
    const size_t call = client_.calls.size() - 1;
    const bool yes = answer(parameter ? *parameter : Variant::Null());
    answers_[call] = yes ? "yes" : "no";
    return yes;
  });
}

void Modules::Later(std::function<void()> task) {
  base::threading::LooperThread::MainLooper()->PostTask(std::move(task), BASE_HERE, kServerTakesMs);
}

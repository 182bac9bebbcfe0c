#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <iosfwd>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "framework/context.h"
#include "framework/model.h"
#include "framework/module.h"
#include "testing/delegates.h"
#include "testing/models.h"
#include "testing/outside.h"
#include "testing/plugins.h"
#include "testing/stage.h"
#include "testing/view.h"

namespace platform_test {

// A test double for the whole client. Declare one at the start of a test; only one may exist at a time. Everything that
// an answer, model or plug-in refers to must outlive the client, because the shutdown in its destructor may use it.
//
//   platform_test::Client client;
//   client.LogIn();
//   client.Answer(models::members::kGetUserCount, 3);
//   auto& page = client.Show(std::make_shared<HomePage>());
//   page.Act(HomePage::kJoin);
//   EXPECT_EQ(client.alerts.size(), 1u);
//
// The client's state (settings, abilities, texts, computer) and the record of what the library did (calls, alerts,
// events, log) are public members of the base class, Stage. Where a function passes a Variant to the library as an
// argument or event payload, Variant::Null() arrives as a null pointer.
//
// The destructor closes all views, runs the shutdown while the models still work, and then resets all process-wide
// state of the platform. Only interceptors stay registered, because some are added once per process.
class Client : public Stage {
 public:
  // With kTestTime, time only passes in Run(). kRealTime uses the real clock and real threads.
  enum Time { kTestTime, kRealTime };

  explicit Client(Time time = kTestTime);
  ~Client();
  Client(const Client&) = delete;

  // Runs the client's shutdown now. Everything can be used again afterwards.
  void Shutdown();

  // ---- Setting up ----

  // Makes every login query report a logged-in user: app id "app", app uid "uid", user id "user" and nickname "Ann".
  // Members of `auth_data` replace or extend these defaults. Fires no event.
  //
  // In a new client, a login seems to be in progress, so an action that requires one waits for it. To get a logged-out
  // client, in which the action starts a login:
  //
  //   const Variant logged_out = platform_test::Map(R"({"auth_state": 1})");
  //   client.Answer(models::authorization::kGetAuthState, logged_out);
  //   client.Answer(models::authorization::kQueryAuthData, logged_out);
  void LogIn(const Variant& auth_data = Variant::Null());

  // Sets a server switch and notifies its delegates. `group` is empty for a UI entrance. `end_time` is in seconds; 0
  // means none.
  void SetSwitch(const std::string& group, const std::string& id, Variant value, int64_t end_time = 0);

  // Sets a server configuration value and notifies its delegates.
  void SetConfiguration(const std::string& key, const std::string& text, int type = 2);

  // Replaces a model or service. Pass null to remove it. Calls are recorded, and Answer() works, only if `own` is a
  // TableModel.
  void SetModel(int number, std::shared_ptr<framework::Model> own);

  template <class Plugin>
  void SetPlugin(Plugin* own) {
    platform_test::SetPlugin(own);
  }

  // Sets the result of a model function, for Call(), P2PCall() and AsyncCall(). If it is a pointer to a record, pass
  // Variant(&record) and keep the record alive.
  //
  // What a bool does depends on the function's comment in framework/models. For "-> the call's bool", Call() returns it
  // and leaves the result unchanged. For "-> bool", Call() returns true and writes it into the result. For any other
  // function, and for a model without a header of its own, such as kSecondaryWindow, false makes the call fail only if
  // the caller passes no result. To make a call fail in any case, pass a function that returns false.
  void Answer(int model, int function, Variant result);
  void Answer(int model, int function, std::function<bool(const Variant* parameter, Variant* result)> answer);

  // Sets the result of a named model function or of any other platform operation. `answer` is a value, or a function
  // that replaces the operation:
  //
  //   client.Answer(models::members::kGetUserCount, 3);
  //   client.Answer(&velmosdk::utils::feature_flags::IsSwitchOn, true);
  template <class Operation, class A>
  void Answer(Operation operation, A answer) {
    if constexpr (kKnowsItsModel<Operation>) {
      Answer(ModelOf(operation), operation, std::move(answer));
    } else {
      outside::Answer(operation, std::move(answer));
    }
  }

  // ---- Driving the library ----

  // Advances time by `ms` and runs, in order, all tasks and timers that become due on any thread. With kRealTime, waits
  // instead, and runs only those of the main thread.
  void Run(int64_t ms = 0);

  // Runs only the next task or timer that is due. Returns false if there is none.
  bool Step();

  // Sets the wall clocks. Does not affect timers.
  void SetClock(uint64_t local_ms, uint64_t server_ms);

  // Creates a view for `model` and attaches it, running the interceptors. `from` is the module that owns the view.
  View& Show(std::shared_ptr<framework::ViewModel> model, const Variant& view_params = Variant::Null(), int type = 0,
             framework::module::IModuleRuntime* from = framework::module::GetModuleService()->GetAppModuleRuntime());

  // Fires a model event, like ModelImpl::FireEvent(). Subscribers may write into `payload`.
  bool Fire(int model, int event, const Variant& payload = Variant::Null(), int64_t only = 0);
  template <class Event, class... More, class = decltype(ModelOf(Event()))>
  bool Fire(Event event, More&&... more) {
    return Fire(ModelOf(event), event, std::forward<More>(more)...);
  }

  // Fires an event whose payload is an array of numbers: client.Fire(models::members::kUsersAdded, {5, 6}).
  template <class Event, class = decltype(ModelOf(Event()))>
  bool Fire(Event event, std::initializer_list<int64_t> payload, int64_t only = 0) {
    return Fire(event, base::variant::VariantArray(payload.begin(), payload.end()), only);
  }

  // Runs `call` on every registered delegate of one type, or only on those registered for `key`. Returns their number.
  template <class Delegate>
  int Tell(std::function<void(Delegate&)> call, const std::string& key = "") {
    return Delegates<Delegate>::Get().Tell(call, key);
  }

  // ---- Checking what the library did ----

  // Returns the arguments of each call to a platform operation, such as "Navigator::Push".
  std::vector<Variant> Calls(const std::string& operation) const;

  // Returns the arguments of the last call to a platform operation, or null if there was none.
  Variant Last(const std::string& operation) const;

  // Returns the parameter of each call to a model function.
  std::vector<Variant> Calls(int model, int function) const;
  template <class Function, class = decltype(ModelOf(Function()))>
  std::vector<Variant> Calls(Function function) const {
    return Calls(ModelOf(function), function);
  }

  // Returns the value that the result had before each call to a model function. It is null if none was passed, and
  // always for P2PCall() and AsyncCall().
  std::vector<Variant> InitialResults(int model, int function) const;
  template <class Function>
  std::vector<Variant> InitialResults(Function function) const {
    return InitialResults(ModelOf(function), function);
  }

  // Returns the open pages, the top one last.
  std::vector<std::string> Pages(framework::PageStack stack) const;

  // Returns the active subscriptions on all models.
  std::vector<Subscription> Subscriptions() const;

  // Returns the number of running timers.
  size_t Timers() const;

  // Clears the log and returns its lines. If `level` is not 0, returns only the lines of that level.
  std::vector<std::string> TakeLog(int level = 0);
};

// Parses JSON, for test data: client.Answer(kGetProfile, Map(R"({"nick_name": "Ann"})")). Returns null for an empty
// string, and throws std::invalid_argument if `json` is malformed.
inline Variant Map(const std::string& json) {
  Variant value = Variant::FromJsonStr(json);
  if (value.IsNull() && !json.empty() && json != "null") throw std::invalid_argument("Malformed JSON: " + json);
  return value;
}

// GoogleTest printers.
void PrintTo(const Call& call, std::ostream* out);
void PrintTo(const Event& event, std::ostream* out);
void PrintTo(const LogLine& line, std::ostream* out);
void PrintTo(const Subscription& subscription, std::ostream* out);

}  // namespace platform_test

namespace base::variant {
void PrintTo(const Variant& value, std::ostream* out);
}

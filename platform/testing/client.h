#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <iosfwd>
#include <memory>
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

// Where a function below takes a Variant, Variant::Null() stands for "none" and arrives as a null pointer.

// Declared first, one at a time. What the client is (settings, abilities, texts, computer ...) and what the library did
// (calls, alerts, events, log ...) are the members of its base, to be written and read directly: testing/stage.h.
//
// At its end the views close, then comes a shutdown in which everything still answers; then all is as at the start of the
// process. Only interceptors stay until they are removed, because some are added once a process.
class Client : public Stage {
 public:
  // Real time is for tests about threads and for the example client: clock, looper threads and background tasks are real.
  enum Time { kTestTime, kRealTime };
  explicit Client(Time time = kTestTime);
  ~Client();
  Client(const Client&) = delete;
  void Shutdown();                                                    // now; everything can be used again afterwards

  // ---- What the client is ----
  // These two tell the delegates that listen for it. `group` is empty for a UI entrance; `end_time` is in seconds, 0: none.
  void SetSwitch(const std::string& group, const std::string& id, Variant value, int64_t end_time = 0);
  void SetConfiguration(const std::string& key, const std::string& text, int type = 2);
  // Or service; null: the client has none. An own model answers for itself: its calls are not noted, and Answer can't set any.
  void SetModel(int number, std::shared_ptr<framework::Model> own);
  template <class Plugin> void SetPlugin(Plugin* own) { platform_test::SetPlugin(own); }

  // A function of a model or service, asked by Call, P2PCall or AsyncCall. Where the caller wants no result, a false is the
  // answer of the call itself. Where framework/models tells of a pointer to a record, answer Variant(&record) and keep the
  // record.
  void Answer(int model, int function, Variant result);
  void Answer(int model, int function, std::function<bool(const Variant* parameter, Variant* result)> answer);
  // Any other way out: a value, or a function that takes its place. A model's function may stand alone here too, as in
  // Answer(models::members::kGetUserCount, 3); the same goes for Fire and Calls.
  template <class Operation, class A> void Answer(Operation operation, A answer) {
    if constexpr (kKnowsItsModel<Operation>) {
      Answer(ModelOf(operation), operation, std::move(answer));
    } else {
      outside::Answer(operation, std::move(answer));
    }
  }

  // ---- What happens ----
  void Run(int64_t ms = 0);                   // time passes: what falls due runs in order, on all loopers and in the background
  bool Step();                                // only the next task or timer that is due; false: there was none
  void SetClock(uint64_t local_ms, uint64_t server_ms);               // timers don't notice
  // Creates a view and attaches it, interceptors included. `from`: the module that it belongs to.
  View& Show(std::shared_ptr<framework::ViewModel> model, const Variant& view_params = Variant::Null(), int type = 0,
             framework::module::IModuleRuntime* from = framework::module::GetModuleService()->GetAppModuleRuntime());
  // As ModelImpl::FireEvent. What subscribers write stands in `payload` afterwards.
  bool Fire(int model, int event, const Variant& payload = Variant::Null(), int64_t only = 0);
  template <class Event, class... More, class = decltype(ModelOf(Event()))> bool Fire(Event event, More&&... more) {
    return Fire(ModelOf(event), event, std::forward<More>(more)...);
  }
  // Calls all delegates or listeners of one kind, or those added for `key`, and answers how many there are.
  template <class Delegate> int Tell(std::function<void(Delegate&)> call, const std::string& key = "") {
    return Delegates<Delegate>::Get().Tell(call, key);
  }

  // ---- What the library did ----
  std::vector<Variant> Calls(const std::string& operation) const;     // the arguments, as they were at each call
  Variant Last(const std::string& operation) const;                   // of the last call; null: there was none
  std::vector<Variant> Calls(int model, int function) const;          // the parameters
  template <class Function, class = decltype(ModelOf(Function()))> std::vector<Variant> Calls(Function function) const {
    return Calls(ModelOf(function), function);
  }
  std::vector<std::string> Pages(framework::PageStack stack) const;   // open now, the top one last
  std::vector<Subscription> Subscriptions() const;                    // still there, over all models
  size_t Timers() const;                                              // still running
  std::vector<std::string> TakeLog(int level = 0);                    // the texts since last time; of one level, if given
};

// The value that a JSON text describes: client.Answer(kGetProfile, Map(R"({"nick_name": "Ann"})")).
inline Variant Map(const std::string& json) { return Variant::FromJsonStr(json); }

// How a failed test shows them: values as JSON, and pointers as addresses.
void PrintTo(const Call& call, std::ostream* out);
void PrintTo(const Event& event, std::ostream* out);
void PrintTo(const LogLine& line, std::ostream* out);
void PrintTo(const Subscription& subscription, std::ostream* out);

}  // namespace platform_test

namespace base::variant { void PrintTo(const Variant& value, std::ostream* out); }

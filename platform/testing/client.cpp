/*
 * Binds one test object to the process-wide state of the fake platform. The constructor makes the
 * object the current stage, and the destructor undoes this in a fixed order. Between the two, the
 * setup and driving methods mostly forward to free functions, fixed answers are turned into
 * functions stored in a TableModel, and the checking methods mainly filter the records that the
 * object holds as a Stage.
 */
#include "testing/client.h"

#include <algorithm>
#include <filesystem>
#include <ostream>
#include <stdexcept>
#include <system_error>
#include <utility>

#include "framework/models/authorization.h"
#include "testing/configuration.h"
#include "testing/model_names.h"
#include "testing/pages.h"
#include "testing/process_wide.h"
#include "testing/run.h"
#include "testing/table_model.h"
#include "velmosdk/types.h"

namespace platform_test {
namespace {

using base::variant::VariantMap;

// Set only once the folder exists and cleared as the destructor's last step, so a new client can't
// start while an old one is being torn down.
bool client_exists = false;

std::string MakeFolder() {
  // mkdtemp() replaces the six X's in place, so `pattern` holds the real folder name afterwards.
  std::string pattern = (std::filesystem::temp_directory_path() / "client.XXXXXX").string();
  if (!mkdtemp(pattern.data())) throw std::system_error(errno, std::generic_category(), pattern);
  return pattern;
}

TableModel& TableToFill(int model) {
  // The cast gives null both for a missing model and for one that isn't a TableModel, so either
  // ends in the exception.
  if (auto* table = dynamic_cast<TableModel*>(FindModel(model))) return *table;
  throw std::logic_error("The test has set model " + std::to_string(model) + " itself, so Answer can't speak for it");
}

// Returns whether `call` is a Call(), P2PCall() or AsyncCall() of this model function.
bool IsCallOf(const Call& call, int model, int function) {
  // Searching backwards from position 0 can match only at the start, which makes this a prefix
  // test.
  return call.operation.rfind("Model::", 0) == 0 && call.arguments.GetInt32("model") == model &&
         call.arguments.GetInt32("function") == function;
}

// Empties `records` before destroying its elements, because their destructors may call back into the client.
template <class T>
void Release(T& records) {
  T released;
  released.swap(records);
}

}  // namespace

Client::Client(Time time) {
  if (client_exists) throw std::logic_error("A platform_test::Client is there already: declare one at a time");
  // May throw, and no destructor runs for a half-built client. Nothing process-wide has changed
  // yet at this point, so a later test can still create one.
  folder = MakeFolder();
  client_exists = true;
  SetStage(this);
  BeginTime(time == kTestTime);
}

// The order matters. Views close and the shutdown runs while this object is still the stage. The
// records are released before the stage is cleared, as their destructors may call back into it.
// Only then is the shared state reset and real time restored. Removing the folder uses an error
// code, because an exception must not leave a destructor.
Client::~Client() {
  CloseViews();
  Shutdown();
  Release(alerts);
  Release(requests);
  Release(calls);
  SetStage(nullptr);
  Reset();
  BeginTime(/*test_time=*/false);
  std::error_code ignored;
  std::filesystem::remove_all(folder, ignored);
  client_exists = false;
}

void Client::Shutdown() { platform_test::Shutdown(); }

void Client::LogIn(const Variant& auth_data) {
  Variant login = VariantMap{{"auth_state", velmosdk::kAuthStateAuthorized},
                             {"auth_type", velmosdk::kAuthTypeUser},
                             {"auth_result", 0},
                             {"app_id", "app"},
                             {"app_uid", "uid"},
                             {"user_id", "user"},
                             {"nickname", "Ann"}};
  // Merged after the defaults, so the caller's values win. The answers below read from the merged
  // map: an `auth_state` of 1 shows up in both kQueryAuthData and kGetAuthState.
  for (const auto& [key, value] : auth_data.AsMap()) login.Set(key, value);
  Answer(models::authorization::kQueryAuthData, login);
  Answer(models::authorization::kGetAuthState, VariantMap{{"auth_state", login["auth_state"]}});
  Answer(models::authorization::kGetAuthResult, VariantMap{{"auth_result", login["auth_result"]}});
  Answer(models::authorization::kIsAuthorized, true);
}

void Client::SetSwitch(const std::string& group, const std::string& id, Variant value, int64_t end_time) {
  platform_test::SetSwitch(group, id, std::move(value), end_time);
}

void Client::SetConfiguration(const std::string& key, const std::string& text, int type) {
  platform_test::SetConfiguration(key, text, type);
}

void Client::SetModel(int number, std::shared_ptr<framework::Model> own) { ProvideModel(number, std::move(own)); }

void Client::Answer(int model, int function, Variant result) {
  if (result.IsBoolean() && HasCallsBool(model, function)) {
    Answer(model, function, [returned = result.AsBoolean()](const Variant*, Variant*) { return returned; });
    return;
  }
  // Computed before `result` is moved into the lambda. Take false for a function without a bool
  // result: a call that passes no result fails, while one that passes a result gets false written
  // there and succeeds.
  const bool succeeds = result != Variant(false) || HasBoolResult(model, function);
  Answer(model, function, [succeeds, kept = std::move(result)](const Variant*, Variant* result) {
    if (!result) return succeeds;
    *result = kept;
    return true;
  });
}

void Client::Answer(int model, int function, std::function<bool(const Variant*, Variant*)> answer) {
  TableToFill(model).Answer(function, std::move(answer));
}

void Client::Run(int64_t ms) { RunFor(ms); }

bool Client::Step() { return platform_test::Step(); }

void Client::SetClock(uint64_t local_ms, uint64_t server_ms) { platform_test::SetClock(local_ms, server_ms); }

View& Client::Show(std::shared_ptr<framework::ViewModel> model, const Variant& view_params, int type,
                   framework::module::IModuleRuntime* from) {
  return ShowView(std::move(model), view_params, type, from);
}

bool Client::Fire(int model, int event, const Variant& payload, int64_t only) {
  return FireModelEvent(model, event, OrNone(payload), only);
}

std::vector<Variant> Client::Calls(const std::string& operation) const {
  std::vector<Variant> found;
  for (const Call& call : calls) {
    if (call.operation == operation) found.push_back(call.arguments);
  }
  return found;
}

Variant Client::Last(const std::string& operation) const {
  // Searches from the newest call backwards, so the first match is the latest one.
  auto last = std::find_if(calls.rbegin(), calls.rend(), [&](const Call& call) { return call.operation == operation; });
  return last == calls.rend() ? Variant() : last->arguments;
}

std::vector<Variant> Client::Calls(int model, int function) const {
  std::vector<Variant> found;
  for (const Call& call : calls) {
    if (IsCallOf(call, model, function)) found.push_back(call.arguments["parameter"]);
  }
  return found;
}

// Applies the same filter in the same order as Calls(model, function), so equal indexes in the two
// lists describe the same call.
std::vector<Variant> Client::InitialResults(int model, int function) const {
  std::vector<Variant> found;
  for (const Call& call : calls) {
    if (IsCallOf(call, model, function)) found.push_back(call.arguments["result"]);
  }
  return found;
}

std::vector<std::string> Client::Pages(framework::PageStack stack) const { return OpenPages(stack); }

std::vector<Subscription> Client::Subscriptions() const { return AllSubscriptions(); }

size_t Client::Timers() const { return RunningTimers(); }

std::vector<std::string> Client::TakeLog(int level) {
  std::vector<std::string> texts;
  // Empties the whole log, including lines that the level filter then drops; a second call with
  // another level won't find them.
  for (const LogLine& line : std::exchange(log, {})) {
    if (level == 0 || line.level == level) texts.push_back(line.text);
  }
  return texts;
}

void PrintTo(const Call& call, std::ostream* out) {
  const Variant& arguments = call.arguments;
  // Chosen by the arguments present, not by the operation's name, so anything that carries both
  // numbers is printed as a model function with just its parameter.
  if (arguments.Has("model") && arguments.Has("function")) {
    *out << FunctionName(arguments.GetInt32("model"), arguments.GetInt32("function")) << " "
         << arguments["parameter"].ToJsonStr();
  } else {
    *out << call.operation << " " << arguments.ToJsonStr();
  }
}

void PrintTo(const Event& event, std::ostream* out) {
  *out << event.name << " " << outside::ToVariant(event.properties).ToJsonStr();
}

void PrintTo(const LogLine& line, std::ostream* out) { *out << line.level << " " << line.text; }

void PrintTo(const Subscription& it, std::ostream* out) {
  *out << EventName(it.model, it.event) << ", subscriber " << it.subscriber << ", priority " << it.priority;
}

}  // namespace platform_test

// Defined in Variant's own namespace, because GoogleTest finds printers by argument-dependent
// lookup. A pointer is shown as its address, not as JSON.
void base::variant::PrintTo(const Variant& value, std::ostream* out) {
  if (value.IsPointer()) {
    *out << "pointer " << value.AsPtr();
  } else {
    *out << value.ToJsonStr();
  }
}

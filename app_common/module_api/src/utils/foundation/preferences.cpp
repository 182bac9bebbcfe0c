/*
 * Provides named preference stores on top of ZKV, shared by name and opened on first use.
 * InitializePreferences() must set the folder before a store can be opened, and until then reads
 * give the caller's default and writes do nothing. Typed access goes through zkv(), which opens
 * the file under the store's own lock and reports errors after releasing it. The default and the
 * user store are cached until shutdown or, for the latter, a change of user, while others live as
 * long as someone holds them.
 */
#include "module_api/utils/foundation/preferences.h"

#include <map>
#include <utility>
#include <vector>

#include "build_settings.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "util/crypto.h"
#include "util/file.h"
#include "util/time.h"
#include "utils/foundation/preferences_scheduler.h"

namespace velmo_common::utils {
namespace {

using base::zkv::ZKV;
using base::zkv::ZKVType;
using build_settings::kApplicationId;

constexpr int kStoreVersion = 2;
constexpr int64_t kSyncIntervalMs = 30000;
constexpr int kStringFlag = 5;

// Outlives shutdown, because destructors of other singletons may still save a preference, and because a store that the
// client keeps must not be opened a second time after a restart.
struct Settings {
  std::string folder;  // Empty until InitializePreferences().
  std::string user_unique_id;
  // Weak, so that the map doesn't keep a store open. The entry of a closed store stays behind, and
  // Open() fills it again.
  std::map<std::string, std::weak_ptr<Preferences>> stores;  // By name.
};

Settings& TheSettings() { return ProcessSingleton<Settings>::Get(); }

// Destroyed at shutdown, which closes these stores unless the client keeps them.
struct CachedStores {
  std::shared_ptr<Preferences> default_store, user_store;
};

CachedStores& TheCachedStores() { return *ScopeSingleton<CachedStores>::Get(); }

// Guards the settings and the cached stores. Recursive, because GetDefault() and GetUser() call Open().
std::recursive_mutex& StoresLock() {
  // Not destroyed at exit, because destructors that run late may still need it.
  static auto* lock = new std::recursive_mutex;
  return *lock;
}

// zkv() calls this while it holds a store's `lock_`, so the order is `lock_` first and
// StoresLock() second. Code that holds StoresLock() must not take a `lock_`, or two threads could
// block each other.
std::string GetFolder() {
  std::lock_guard guard(StoresLock());
  return TheSettings().folder;
}

// The properties of one "zkv_fatal_error" event.
using StoreError = std::map<std::string, std::string>;

// Not null while this thread is in CreateStore().
thread_local std::vector<StoreError>* deferred_errors = nullptr;

void ReportError(StoreError error) { analytics::LogEventWithProperties("zkv_fatal_error", std::move(error)); }

class ZkvFatalErrorListener : public base::zkv::ZkvFatalErrorListener {
 public:
  void OnFatalError(ZKV* store, const base::zkv::ZkvError& error) override {
    StoreError properties = {{"path", store->GetPath()},
                             {"src", error.file},
                             {"func", error.function},
                             {"line", std::to_string(error.line)},
                             {"content", error.content}};
    // During CreateStore() this thread holds the store's `lock_`, and analytics may come back to
    // the same store, so the error has to wait. The pointer is separate for each thread, so errors
    // on other threads are reported at once.
    if (deferred_errors) {
      deferred_errors->push_back(std::move(properties));
    } else {
      ReportError(std::move(properties));
    }
  }
};

// Adds the store's errors to `errors` instead of reporting them, because the caller holds a lock.
std::unique_ptr<ZKV> CreateStore(const std::string& path, std::vector<StoreError>& errors) {
  base::zkv::ZKVConfig config(base::zkv::ZKVVersionConfig::KeepOldVersionAndUseNewVersionForNewFile(kStoreVersion));
  config.auto_sync = true;
  config.scheduler = ScopeSingleton<Scheduler>::Get();
  config.sync_interval_ms = kSyncIntervalMs;
  // Set only for the duration of Create(). Later errors, for example from a sync, find null here
  // and are reported directly.
  deferred_errors = &errors;
  std::unique_ptr<ZKV> store = ZKV::Create(path, config);
  deferred_errors = nullptr;
  return store;
}

void ReportOpened(const std::string& name, const std::string& path, const base::zkv::ZKVStatistics& statistics) {
  // One table feeds both the event and the log line, so a count added here appears in both.
  const std::pair<const char*, uint32_t> counts[] = {
      {"key_count", statistics.key_count},
      {"key_file_size", statistics.key_file_size},
      {"key_file_used_size", statistics.key_file_used_size},
      {"value_file_size", statistics.value_file_size},
      {"value_file_used_size", statistics.value_file_used_size},
      {"value_file_fragment_size", statistics.value_file_fragment_size},
  };
  std::map<std::string, std::string> properties = {{"name", name}, {"path", path}};
  std::string line = "name = " + name + ", path = " + path;
  for (const auto& [label, count] : counts) {
    properties[label] = std::to_string(count);
    line += std::string(", ") + label + " = " + std::to_string(count);
  }
  analytics::LogEventWithProperties("zkv_init", std::move(properties));
  VELMO_LOG(Trace) << line;
}

// Describes how Preferences::Get() reads a value of one type.
struct Reader {
  Variant zero;  // Used if the caller's default is null.
  const char* type_name;
  // Checks the caller's default, not the stored value, whose type has already selected this
  // reader.
  bool (Variant::*is_type)() const;
  Variant (*read)(ZKV& store, const std::string& key, const Variant& def);
};

// Returns null if the type is not supported.
const Reader* FindReader(ZKVType type) {
  using Key = const std::string&;
  using Def = const Variant&;
  // The integer types share one check on the default, which each `read` then converts to the
  // stored width. The map is never freed, so late destructors can still read preferences.
  static const auto* readers = new std::map<ZKVType, Reader>{
      {ZKVType::kBool,
       {false, "boolean", &Variant::IsBoolean,
        [](ZKV& store, Key key, Def def) -> Variant { return store.GetBool(key, def.AsBoolean()); }}},
      {ZKVType::kInt32,
       {0, "int", &Variant::IsInteger,
        [](ZKV& store, Key key, Def def) -> Variant { return store.GetInt32(key, def.AsInt32()); }}},
      {ZKVType::kInt64,
       {0, "int", &Variant::IsInteger,
        [](ZKV& store, Key key, Def def) -> Variant { return store.GetInt64(key, def.AsInteger()); }}},
      {ZKVType::kUint32,
       {0, "int", &Variant::IsInteger,
        [](ZKV& store, Key key, Def def) -> Variant { return store.GetUInt32(key, def.AsUint32()); }}},
      {ZKVType::kUint64,
       {0, "int", &Variant::IsInteger,
        [](ZKV& store, Key key, Def def) -> Variant { return store.GetUInt64(key, def.AsUint64()); }}},
      {ZKVType::kDouble,
       {0.0, "double", &Variant::IsDouble,
        [](ZKV& store, Key key, Def def) -> Variant { return store.GetDouble(key, def.AsDouble()); }}},
      {ZKVType::kString,
       {"", "string", &Variant::IsString,
        [](ZKV& store, Key key, Def def) -> Variant { return store.GetString(key, def.AsStr()); }}},
  };
  const auto found = readers->find(type);
  return found == readers->end() ? nullptr : &found->second;
}

}  // namespace

void InitializePreferences(const std::string& folder) {
  VELMO_LOG(Trace) << folder;
  std::unique_lock guard(StoresLock());
  std::string& known = TheSettings().folder;
  // The first folder stays in force until UnInitializePreferences() clears it. A second call
  // changes nothing, even with the same folder.
  if (!known.empty()) {
    // Copied, because `known` refers to shared settings that may change once the lock is released.
    // Logging waits until then, since log listeners may use preferences themselves.
    const std::string current = known;
    guard.unlock();
    VELMO_LOG(Error) << "preferences_dir has been set: " << current;
    return;
  }
  if (folder.empty()) {
    guard.unlock();
    VELMO_LOG(Error) << "empty preferences_dir";
    return;
  }
  known = util::file::EnsureDirPathWithSlash(folder);
  util::file::EnsureDirExist(known);
  ZKV::SetZkvFatalErrorListener(new ZkvFatalErrorListener);  // ZKV takes ownership.
}

void UnInitializePreferences() {
  std::shared_ptr<Preferences> old_default, old_user;  // Closed after unlocking, because closing may report an error.
  // Declared after the two pointers and therefore destroyed before them, which is what makes the
  // stores close without the lock.
  std::lock_guard guard(StoresLock());
  CachedStores& stores = TheCachedStores();
  old_default.swap(stores.default_store);
  old_user.swap(stores.user_store);
  // Keeps unopened stores from opening. A store that a client holds and has already opened goes on
  // working, because zkv() looks at `store_` first. The user id is kept, so GetUser() finds the
  // same user after a restart.
  TheSettings().folder.clear();
}

std::shared_ptr<Preferences> Preferences::Open(const std::string& name) {
  std::lock_guard guard(StoresLock());
  // An unknown name gets an empty entry here, so new and closed stores take the same path below.
  // As long as someone holds the store, the same name gives the same object, and the file isn't
  // opened twice.
  std::weak_ptr<Preferences>& known = TheSettings().stores[name];
  std::shared_ptr<Preferences> preferences = known.lock();
  if (!preferences) known = preferences = std::shared_ptr<Preferences>(new Preferences(name));
  return preferences;
}

std::shared_ptr<Preferences> Preferences::GetDefault() {
  std::lock_guard guard(StoresLock());
  std::shared_ptr<Preferences>& store = TheCachedStores().default_store;
  if (!store) store = Open("default_prefs__" + util::crypto::Md5(kApplicationId));
  return store;
}

// Returns null while no user id is set, so callers must check the result.
std::shared_ptr<Preferences> Preferences::GetUser() {
  std::lock_guard guard(StoresLock());
  CachedStores& stores = TheCachedStores();
  if (!stores.user_store && !TheSettings().user_unique_id.empty()) {
    // Hashing the user id together with the application id gives each pair its own file name,
    // without showing the user id in it.
    stores.user_store = Open("pref__" + util::crypto::Md5(TheSettings().user_unique_id + "_" + kApplicationId));
  }
  return stores.user_store;
}

void Preferences::SetUserUniqueId(const std::string& id) {
  std::shared_ptr<Preferences> old_user;  // Closed after unlocking, because closing may report an error.
  std::lock_guard guard(StoresLock());
  CachedStores& stores = TheCachedStores();
  // An unchanged id keeps the cached store open.
  if (id == TheSettings().user_unique_id) return;
  TheSettings().user_unique_id = id;
  // The next GetUser() opens the new user's store. Anyone who still holds the old pointer goes on
  // using the previous user's data.
  old_user.swap(stores.user_store);
}

Preferences::Preferences(const std::string& name) : name_(name) {}

// Opens the file on first use and then keeps returning the same store. Null means that there is no
// folder yet, that opening failed, or that such a failure is being reported right now. A failure
// isn't remembered beyond its report, so a later call tries again.
ZKV* Preferences::zkv() {
  std::unique_lock guard(lock_);
  if (store_ || is_reporting_failure_) return store_.get();
  const std::string folder = GetFolder();
  if (folder.empty()) {
    guard.unlock();
    VELMO_LOG(Error) << "preferences not initialized!";
    return nullptr;
  }
  const std::string path = util::file::MakeFilePath(folder, name_);
  std::vector<StoreError> errors;
  store_ = CreateStore(path, errors);
  ZKV* store = store_.get();

  // Analytics and log listeners may use this store. If it failed to open, they must not try again and report again.
  is_reporting_failure_ = !store;
  // From here on, listeners may call back into this store. After a success they find `store_` set,
  // and after a failure the flag gives them null at once.
  guard.unlock();
  for (StoreError& error : errors) ReportError(std::move(error));
  if (store) {
    ReportOpened(name_, path, store->GetStatistics());
    return store;
  }
  VELMO_LOG(Error) << "preferences can't be opened: " << path;
  // The flag is shared between threads, so it's cleared under the lock again.
  guard.lock();
  is_reporting_failure_ = false;
  return nullptr;
}

// Reads a value by its stored type, which the default must match. For a stored int32 of 7, a null
// default becomes 0 and the result is 7. A default of "x" logs an error and is itself returned,
// although `has` is true.
Variant Preferences::Get(const std::string& key, const Variant& def, bool* has) {
  ZKV* store = zkv();
  // `has` isn't written on this path, so callers should set it beforehand.
  if (!store) return def;
  const ZKVType type = store->GetType(key);
  if (has) *has = type != ZKVType::kNone;
  if (type == ZKVType::kNone) return def;

  const Reader* reader = FindReader(type);
  if (!reader) {
    VELMO_LOG(Error) << "unexpected type = " << static_cast<int>(type) << ": " << key;
    return def.IsNull() ? Variant(0.0) : def;  // Float is the only type without a reader.
  }
  const Variant& fallback = def.IsNull() ? reader->zero : def;
  if ((fallback.*reader->is_type)()) return reader->read(*store, key, fallback);
  VELMO_LOG(Error) << "expected type " << reader->type_name << ", got: " << fallback.ToString();
  return fallback;
}

// Unlike Get(), the typed getters don't look at the stored type first. They leave a missing key to
// ZKV, and use `def` themselves only when there is no store.
bool Preferences::GetBool(const std::string& key, bool def) {
  ZKV* store = zkv();
  return store ? store->GetBool(key, def) : def;
}

int32_t Preferences::GetInt32(const std::string& key, int32_t def) {
  ZKV* store = zkv();
  return store ? store->GetInt32(key, def) : def;
}

uint32_t Preferences::GetUInt32(const std::string& key, uint32_t def) {
  ZKV* store = zkv();
  return store ? store->GetUInt32(key, def) : def;
}

int64_t Preferences::GetInt64(const std::string& key, int64_t def) {
  ZKV* store = zkv();
  return store ? store->GetInt64(key, def) : def;
}

uint64_t Preferences::GetUInt64(const std::string& key, uint64_t def) {
  ZKV* store = zkv();
  return store ? store->GetUInt64(key, def) : def;
}

double Preferences::GetDouble(const std::string& key, double def) {
  ZKV* store = zkv();
  return store ? store->GetDouble(key, def) : def;
}

std::string Preferences::GetString(const std::string& key, const std::string& def) {
  ZKV* store = zkv();
  return store ? store->GetString(key, def) : def;
}

// The setters return nothing, so a value that is dropped for lack of a store goes unnoticed by the
// caller.
void Preferences::SetBool(const std::string& key, bool value) {
  if (ZKV* store = zkv()) store->SetBool(key, value);
}

void Preferences::SetInt32(const std::string& key, int32_t value) {
  if (ZKV* store = zkv()) store->SetInt32(key, value);
}

void Preferences::SetUInt32(const std::string& key, uint32_t value) {
  if (ZKV* store = zkv()) store->SetUInt32(key, value);
}

void Preferences::SetInt64(const std::string& key, int64_t value) {
  if (ZKV* store = zkv()) store->SetInt64(key, value);
}

void Preferences::SetUInt64(const std::string& key, uint64_t value) {
  if (ZKV* store = zkv()) store->SetUInt64(key, value);
}

void Preferences::SetDouble(const std::string& key, double value) {
  if (ZKV* store = zkv()) store->SetDouble(key, value);
}

void Preferences::SetString(const std::string& key, const std::string& value) {
  if (ZKV* store = zkv()) store->SetString(key, value, kStringFlag);
}

// False can also mean that the store couldn't be opened.
bool Preferences::Has(const std::string& key) {
  ZKV* store = zkv();
  return store && store->Has(key);
}

void Preferences::Sync() {
  if (ZKV* store = zkv()) store->Sync();
}

void Preferences::SyncAll() {
  std::vector<std::shared_ptr<Preferences>> all;
  {
    std::lock_guard guard(StoresLock());
    // The strong references keep the stores open during the sync, after the lock is gone. Stores
    // that are already closed give null and are skipped below.
    for (const auto& [name, store] : TheSettings().stores) all.push_back(store.lock());
  }
  for (const auto& preferences : all) {
    if (!preferences) continue;
    std::unique_lock guard(preferences->lock_);
    ZKV* store = preferences->store_.get();  // Not zkv(), which would open an unused store.
    // Syncing may take time, so it runs without either lock. If `all` holds the last reference,
    // the store also closes outside StoresLock().
    guard.unlock();
    if (store) store->Sync();
  }
}

void Preferences::UpdateLastModifiedTime(const std::string& key) {
  // The time is an ordinary entry in the same store: key "a" gets "#last_modified_time#a". The
  // setters don't update it, so callers must do so themselves.
  SetInt64("#last_modified_time#" + key, static_cast<int64_t>(util::time::GetTimestampMsec()));
}

}  // namespace velmo_common::utils

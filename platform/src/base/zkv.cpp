#include "base/zkv.h"

#include <sqlite3.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <map>
#include <mutex>
#include <set>
#include <utility>

#include "base/location.h"
#include "base/scope_singleton.h"
#include "testing/process_wide.h"
#include "util/file.h"

namespace base::zkv {
namespace {

constexpr int kBusyTimeoutMs = 5000;  // how long to wait for another process that is writing

constexpr char kDamagedSuffix[] = ".damaged";

constexpr char kRead[] = "SELECT record FROM entries WHERE key = ?";
constexpr char kWrite[] = "INSERT OR REPLACE INTO entries VALUES (?, ?)";

// Holds the error listener. A call in progress keeps a replaced listener alive.
class ErrorListener {
 public:
  void Set(std::shared_ptr<ZkvFatalErrorListener> listener) { std::atomic_store(&listener_, std::move(listener)); }
  std::shared_ptr<ZkvFatalErrorListener> Get() const { return std::atomic_load(&listener_); }
  void Reset() { Set(nullptr); }

 private:
  std::shared_ptr<ZkvFatalErrorListener> listener_;
};

class Store;

// Connects scheduled tasks to a store. The lock is held during calls between the scheduler and the store, so that
// neither is destroyed in the middle of one.
struct Link {
  std::recursive_mutex lock;
  Store* store;  // null once the store is destroyed
};

// Makes the store flush its writes and stop using `scheduler` at the next shutdown, before the scheduler is destroyed.
void ForgetSchedulerAtShutdown(Scheduler* scheduler, const std::shared_ptr<Link>& link);

// Buffers writes in memory and commits them in one transaction. A record is one type byte followed by the value's
// bytes.
class Store final : public ZKV {
 public:
  Store(const std::string& path, const ZKVConfig& config)
      : path_(path), scheduler_(config.auto_sync ? config.scheduler : nullptr), interval_ms_(config.sync_interval_ms) {
    link_->store = this;
    if (scheduler_) ForgetSchedulerAtShutdown(scheduler_, link_);
  }

  ~Store() override {
    {
      std::lock_guard guard(link_->lock);
      link_->store = nullptr;
    }
    Sync();
  }

  // Opens the database, starting an empty one if the files are damaged. Returns false if it cannot be opened.
  bool Open() {
    Access access(*this);
    if (Connect()) return true;
    Disconnect();
    if (is_damaged_ && MoveFilesAside() && Connect()) return true;
    Disconnect();
    return false;
  }

  void ForgetScheduler() {
    scheduler_ = nullptr;
    Sync();
  }

  ZKVType GetType(const std::string& key) override {
    std::string record = Read(key);
    return record.empty() ? ZKVType::kNone : static_cast<ZKVType>(record[0]);
  }
  std::string GetString(const std::string& key, const std::string& def) override {
    std::string record = Read(key);
    return IsOf(ZKVType::kString, record) ? record.substr(1) : def;
  }
  int64_t GetInt64(const std::string& key, int64_t def) override { return Get(key, ZKVType::kInt64, def); }
  uint64_t GetUInt64(const std::string& key, uint64_t def) override { return Get(key, ZKVType::kUint64, def); }
  int32_t GetInt32(const std::string& key, int32_t def) override { return Get(key, ZKVType::kInt32, def); }
  uint32_t GetUInt32(const std::string& key, uint32_t def) override { return Get(key, ZKVType::kUint32, def); }
  bool GetBool(const std::string& key, bool def) override { return Get<uint8_t>(key, ZKVType::kBool, def) != 0; }
  double GetDouble(const std::string& key, double def) override { return Get(key, ZKVType::kDouble, def); }

  void SetString(const std::string& key, const std::string& value, int flag) override {
    Write(key, ZKVType::kString, value);
  }
  void SetInt64(const std::string& key, int64_t value) override { Set(key, ZKVType::kInt64, value); }
  void SetUInt64(const std::string& key, uint64_t value) override { Set(key, ZKVType::kUint64, value); }
  void SetInt32(const std::string& key, int32_t value) override { Set(key, ZKVType::kInt32, value); }
  void SetUInt32(const std::string& key, uint32_t value) override { Set(key, ZKVType::kUint32, value); }
  void SetBool(const std::string& key, bool value) override { Set<uint8_t>(key, ZKVType::kBool, value); }
  void SetDouble(const std::string& key, double value) override { Set(key, ZKVType::kDouble, value); }
  void SetFloat(const std::string& key, float value) override { Set(key, ZKVType::kFloat, value); }

  void Sync() override {
    Access access(*this);
    Flush();
  }

  bool Has(const std::string& key) override { return !Read(key).empty(); }

  size_t Count() override { return GetAllKeys().size(); }

  std::vector<std::string> GetAllKeys() override {
    Access access(*this);
    Flush();
    Rows keys;
    Run("SELECT key FROM entries ORDER BY key", {}, &keys);
    return keys;
  }

  ZKVStatistics GetStatistics() override {
    uint32_t key_count = Count();
    uint64_t log_size = 0;
    util::file::GetFileLength(GetValueFilePath(path_), log_size);
    Access access(*this);
    uint32_t page_size = QueryNumber("PRAGMA page_size"), pages = QueryNumber("PRAGMA page_count");
    uint32_t used_pages = pages - QueryNumber("PRAGMA freelist_count");
    auto log_bytes = static_cast<uint32_t>(log_size);
    return {key_count, pages * page_size, used_pages * page_size, log_bytes, log_bytes, 0};
  }

  std::string GetPath() override { return path_; }

 private:
  using Rows = std::vector<std::string>;

  // Holds the store's lock. Reports any errors to the listener after releasing it.
  class Access {
   public:
    explicit Access(Store& store) : store_(store), guard_(store.lock_) {}
    ~Access() {
      std::vector<ZkvError> errors = std::exchange(store_.errors_, {});
      guard_.unlock();
      for (const ZkvError& error : errors) {
        if (auto listener = platform_test::Table<ErrorListener>().Get()) listener->OnFatalError(&store_, error);
      }
    }

   private:
    Store& store_;
    std::unique_lock<std::mutex> guard_;
  };

  static bool IsOf(ZKVType type, const std::string& record) {
    return !record.empty() && record[0] == static_cast<char>(type);
  }

  template <class T>
  T Get(const std::string& key, ZKVType type, T def) {
    std::string record = Read(key);
    if (IsOf(type, record) && record.size() == 1 + sizeof def) std::memcpy(&def, &record[1], sizeof def);
    return def;
  }

  template <class T>
  void Set(const std::string& key, ZKVType type, T value) {
    Write(key, type, {reinterpret_cast<const char*>(&value), sizeof value});
  }

  std::string Read(const std::string& key) {
    Access access(*this);
    if (auto waiting = waiting_.find(key); waiting != waiting_.end()) return waiting->second;
    Rows record;
    Run(kRead, {key}, &record);
    return record.empty() ? "" : record[0];
  }

  void Write(const std::string& key, ZKVType type, std::string_view bytes) {
    {
      Access access(*this);
      waiting_[key] = static_cast<char>(type) + std::string(bytes);
    }
    if (!ScheduleSync()) Sync();
  }

  bool HasWaitingWrites() {
    Access access(*this);
    return !waiting_.empty();
  }

  // Schedules a sync unless one is pending. Returns false if there is no scheduler.
  bool ScheduleSync() {
    std::lock_guard guard(link_->lock);
    if (!scheduler_) return false;
    if (std::exchange(is_scheduled_, true)) return true;
    auto sync = [link = link_] {
      std::lock_guard guard(link->lock);
      if (!link->store) return;
      link->store->is_scheduled_ = false;
      link->store->Sync();
      if (link->store && link->store->HasWaitingWrites()) link->store->ScheduleSync();
    };
    scheduler_->Schedule(scheduler_->NextTaskId(), sync, interval_ms_);
    return true;
  }

  // ---- These functions require the store's lock ----

  bool Connect() {
    sqlite3* database = nullptr;
    int result = sqlite3_open_v2(GetKeyFilePath(path_).c_str(), &database,
                                 SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    database_.reset(database);
    if (result != SQLITE_OK) return Fail(BASE_HERE, "can't be opened");
    sqlite3_busy_timeout(database, kBusyTimeoutMs);
    // With a write-ahead log, a committed write survives a crash of the process, and a power cut cannot corrupt the
    // file.
    return Run("PRAGMA journal_mode = WAL") && Run("PRAGMA synchronous = NORMAL") &&
           Run("CREATE TABLE IF NOT EXISTS entries (key BLOB PRIMARY KEY, record BLOB NOT NULL) WITHOUT ROWID") &&
           Run(kRead, {""}) && CheckStructure();
  }

  bool CheckStructure() {
    Rows found;
    if (!Run("PRAGMA quick_check(1)", {}, &found)) return false;
    if (found == Rows{"ok"}) return true;
    is_damaged_ = true;
    return Fail(BASE_HERE, "is damaged");
  }

  void Disconnect() {
    statements_.clear();
    database_.reset();
  }

  // Renames the files to keep them for diagnosis, replacing any earlier copies. Returns false if a rename fails.
  bool MoveFilesAside() {
    for (const std::string& file : {GetValueFilePath(path_), GetKeyFilePath(path_)}) {
      const std::string aside = file + kDamagedSuffix;
      std::remove(aside.c_str());
      if (std::rename(file.c_str(), aside.c_str()) != 0 && errno != ENOENT) return false;
    }
    return true;
  }

  // Commits the buffered writes. On failure, keeps them for the next attempt.
  void Flush() {
    if (waiting_.empty() || !database_) return;
    bool is_written = Run("BEGIN IMMEDIATE");
    for (const auto& [key, record] : waiting_) is_written = is_written && Run(kWrite, {key, record});
    if (is_written && Run("COMMIT")) {
      waiting_.clear();
    } else if (!sqlite3_get_autocommit(database_.get())) {
      Run("ROLLBACK");
    }
  }

  uint32_t QueryNumber(const char* sql) {
    Rows rows;
    Run(sql, {}, &rows);
    return rows.empty() ? 0 : std::strtoul(rows[0].c_str(), nullptr, 10);
  }

  // Executes `sql` with `values` bound, and appends the first column of each result row to `rows`. Returns false on
  // failure.
  bool Run(const char* sql, const std::vector<std::string_view>& values = {}, Rows* rows = nullptr) {
    if (!database_) return false;
    auto& statement = statements_[sql];
    if (!statement) {
      sqlite3_stmt* prepared = nullptr;
      sqlite3_prepare_v2(database_.get(), sql, -1, &prepared, nullptr);
      if (!prepared) return Fail(BASE_HERE, sql);
      statement.reset(prepared);
    }
    for (size_t i = 0; i < values.size(); ++i) {
      sqlite3_bind_blob64(statement.get(), i + 1, values[i].data(), values[i].size(), SQLITE_STATIC);
    }
    int result;
    while ((result = sqlite3_step(statement.get())) == SQLITE_ROW) {
      auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement.get(), 0));
      if (rows) rows->emplace_back(bytes ? bytes : "", sqlite3_column_bytes(statement.get(), 0));
    }
    bool is_done = result == SQLITE_DONE || Fail(BASE_HERE, sql);
    sqlite3_reset(statement.get());
    return is_done;
  }

  // Queues an error for the listener, unless the same error was reported before. Always returns false.
  bool Fail(const Location& where, const std::string& what) {
    // The statements are fixed, so SQLITE_ERROR means that the file's format or schema is not ours.
    const int code = sqlite3_errcode(database_.get());
    if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR) is_damaged_ = true;
    std::string content = what + ": " + sqlite3_errmsg(database_.get());
    if (known_errors_.insert(content).second) errors_.push_back({where.file, where.function, where.line, content});
    return false;
  }

  const std::string path_;

  // `scheduler_` and `is_scheduled_` are guarded by the link's lock.
  const std::shared_ptr<Link> link_ = std::make_shared<Link>();
  Scheduler* scheduler_;  // if null, every write is committed immediately
  const int64_t interval_ms_;
  bool is_scheduled_ = false;

  // `lock_` guards the members below. When both locks are needed, take the link's first.
  std::mutex lock_;
  std::unique_ptr<sqlite3, decltype(&sqlite3_close)> database_{nullptr, sqlite3_close};
  struct Finalize {
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
  };
  std::map<std::string_view, std::unique_ptr<sqlite3_stmt, Finalize>> statements_;
  std::map<std::string, std::string> waiting_;  // uncommitted records, by key
  bool is_damaged_ = false;
  std::vector<ZkvError> errors_;
  std::set<std::string> known_errors_;
};

using Links = std::vector<std::weak_ptr<Link>>;
struct Schedulers {
  std::mutex lock;
  std::map<Scheduler*, Links> links;
};

void ForgetSchedulerAtShutdown(Scheduler* scheduler, const std::shared_ptr<Link>& link) {
  auto& schedulers = *platform_test::Own<Schedulers>();
  std::lock_guard guard(schedulers.lock);
  auto [place, is_new] = schedulers.links.try_emplace(scheduler);
  Links& links = place->second;
  links.erase(std::remove_if(links.begin(), links.end(), [](auto& link) { return link.expired(); }), links.end());
  links.push_back(link);
  if (!is_new) return;

  // If the scheduler is itself a scope singleton, it was registered earlier, so it is destroyed after this callback
  // runs.
  RegisterScopeSingleton(scheduler, [scheduler, &schedulers] {
    std::unique_lock guard(schedulers.lock);
    Links links = std::move(schedulers.links.extract(scheduler).mapped());
    guard.unlock();
    for (const auto& weak_link : links) {
      auto link = weak_link.lock();
      if (!link) continue;
      std::lock_guard guard(link->lock);
      if (link->store) link->store->ForgetScheduler();
    }
  });
}

}  // namespace

ZKVVersionConfig ZKVVersionConfig::KeepOldVersionAndUseNewVersionForNewFile(int version) { return {}; }

ZKVVersionConfig ZKVVersionConfig::KeepOldVersionAndUseLatestVersionForNewFile() { return {}; }

std::unique_ptr<ZKV> ZKV::Create(const std::string& path, const ZKVConfig& config) {
  auto store = std::make_unique<Store>(path, config);
  return store->Open() ? std::move(store) : nullptr;
}

std::string ZKV::GetKeyFilePath(const std::string& path) { return path + ".zkv"; }

std::string ZKV::GetValueFilePath(const std::string& path) { return GetKeyFilePath(path) + "-wal"; }

void ZKV::SetZkvFatalErrorListener(ZkvFatalErrorListener* listener) {
  platform_test::Table<ErrorListener>().Set(std::shared_ptr<ZkvFatalErrorListener>(listener));
}

}  // namespace base::zkv

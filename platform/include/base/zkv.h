#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// ZKV, a persistent key-value store, and the types that configure it.

namespace base::zkv {

class ZKV;

// Runs a store's deferred work. Implemented by the caller, and called on any thread.
class Scheduler {
 public:
  virtual uint64_t NextTaskId() = 0;
  virtual void Schedule(uint64_t id, std::function<void()> task, int64_t delay_ms) = 0;
  virtual void Cancel(uint64_t id) = 0;
  virtual ~Scheduler() = default;
};

struct ZkvError {
  std::string file;
  std::string function;
  int line = 0;
  std::string content;
};

// Notified once of each kind of failure of a store: opening, reading or writing fails, or the key file is damaged.
//
// Only damage to the key file's structure is detected, such as a truncated file, a bad header or a broken page. A key
// file that was cut to 0 bytes or 1 byte is an exception: it opens as a new, empty store without a report. Records have
// no checksum, so a flipped bit inside a key or value goes unnoticed. Damage to the value file is not reported either:
// the writes from the damaged or cut-off point onwards are silently lost.
class ZkvFatalErrorListener {
 public:
  virtual ~ZkvFatalErrorListener() = default;

  // Called on any thread. `store` is never null and may be used during the call. Do not wait for another thread that
  // writes to the store, because its writes may block until this function returns.
  virtual void OnFatalError(ZKV* store, const ZkvError& error) = 0;
};

// Selects the file version. The Linux implementation has only one, so all values are equivalent there.
struct ZKVVersionConfig {
  static ZKVVersionConfig KeepOldVersionAndUseNewVersionForNewFile(int version);
  static ZKVVersionConfig KeepOldVersionAndUseLatestVersionForNewFile();
};

struct ZKVConfig {
  ZKVConfig() = default;
  ZKVConfig(ZKVVersionConfig version) : version(version) {}
  ZKVVersionConfig version;

  // If `auto_sync` is false, a write has reached the files when it returns, and survives if the process is killed. If
  // it is true, the write reaches them `sync_interval_ms` later, through `scheduler`. A sync that fails is retried at
  // the same interval.
  bool auto_sync = false;
  Scheduler* scheduler = nullptr;
  int64_t sync_interval_ms = 0;
};

// Sizes are in bytes. In the Linux implementation the key file is the database, and the value file is its write-ahead
// log, which has no fragments.
struct ZKVStatistics {
  uint32_t key_count, key_file_size, key_file_used_size, value_file_size, value_file_used_size,
      value_file_fragment_size;
};

// The numeric values are fixed.
enum class ZKVType { kNone = -1, kBool, kInt32, kInt64, kFloat, kDouble, kUint32, kUint64, kString };

// A persistent store of typed values, kept in two files. Thread-safe.
//
// The destructor flushes pending writes. The scheduler is not used during destruction or after a shutdown, because it
// may no longer exist. Writes then go to the files immediately, and a task that was already scheduled does nothing.
class ZKV {
 public:
  // Returns null if the store can't be opened, for example because its folder is missing. If it is damaged, notifies
  // the listener, renames its files by appending ".damaged" and returns an empty store.
  static std::unique_ptr<ZKV> Create(const std::string& path, const ZKVConfig& config);

  // These return the two files of the store at `path`. Removing both removes the store.
  static std::string GetKeyFilePath(const std::string& path);
  static std::string GetValueFilePath(const std::string& path);

  // Takes ownership of `listener` and deletes the previous one.
  static void SetZkvFatalErrorListener(ZkvFatalErrorListener* listener);

  virtual ~ZKV() = default;

  virtual ZKVType GetType(const std::string& key) = 0;  // Returns kNone if the key is missing.

  // These return `def` if the key is missing or holds another type.
  virtual std::string GetString(const std::string& key, const std::string& def) = 0;
  virtual int64_t GetInt64(const std::string& key, int64_t def) = 0;
  virtual uint64_t GetUInt64(const std::string& key, uint64_t def) = 0;
  virtual int32_t GetInt32(const std::string& key, int32_t def) = 0;
  virtual uint32_t GetUInt32(const std::string& key, uint32_t def) = 0;
  virtual bool GetBool(const std::string& key, bool def) = 0;
  virtual double GetDouble(const std::string& key, double def) = 0;

  // `flag` is ignored; callers pass 5.
  virtual void SetString(const std::string& key, const std::string& value, int flag) = 0;

  virtual void SetInt64(const std::string& key, int64_t value) = 0;
  virtual void SetUInt64(const std::string& key, uint64_t value) = 0;
  virtual void SetInt32(const std::string& key, int32_t value) = 0;
  virtual void SetUInt32(const std::string& key, uint32_t value) = 0;
  virtual void SetBool(const std::string& key, bool value) = 0;
  virtual void SetDouble(const std::string& key, double value) = 0;

  // Stores a float, which no getter returns. Use SetDouble() for a value that must be read back.
  virtual void SetFloat(const std::string& key, float value) = 0;

  // Flushes pending writes on the calling thread.
  virtual void Sync() = 0;

  virtual bool Has(const std::string& key) = 0;
  virtual size_t Count() = 0;                         // Includes keys whose value is an empty string.
  virtual std::vector<std::string> GetAllKeys() = 0;  // In byte order.
  virtual ZKVStatistics GetStatistics() = 0;
  virtual std::string GetPath() = 0;
};

}  // namespace base::zkv

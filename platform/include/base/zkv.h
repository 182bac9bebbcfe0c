#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace base::zkv {

class ZKV;

// Implemented by the caller; runs a store's deferred work. Called on any thread.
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

// Notified once of each failure of a store: it can't be opened, a read or write fails, or the key file is damaged.
//
// Only damage to the key file's structure is detected, such as a truncated file, a bad header or a broken page. Records
// have no checksum, so a flipped bit inside a key or value goes unnoticed. Damage to the value file is not reported
// either: the writes from the damaged or cut-off point onwards are silently lost.
class ZkvFatalErrorListener {
 public:
  virtual ~ZkvFatalErrorListener() = default;
  // Any thread, outside the store's locks: the listener may ask `store`, which is never null.
  virtual void OnFatalError(ZKV* store, const ZkvError& error) = 0;
};

struct ZKVVersionConfig {  // all the same here: there is one file version
  static ZKVVersionConfig KeepOldVersionAndUseNewVersionForNewFile(int version);
  static ZKVVersionConfig KeepOldVersionAndUseLatestVersionForNewFile();
};

struct ZKVConfig {
  ZKVConfig() = default;
  ZKVConfig(ZKVVersionConfig version) : version(version) {}
  ZKVVersionConfig version;
  // false: a write is in the files when its call returns, so it outlives a killed process; true: it gets there
  // sync_interval_ms later, through `scheduler`. A sync that fails is retried at the same interval.
  bool auto_sync = false;
  Scheduler* scheduler = nullptr;
  int64_t sync_interval_ms = 0;
};

// Sizes in bytes. The key file is the database. The value file is the log of the latest writes, which the database
// takes over now and then; it has no fragments.
struct ZKVStatistics {
  uint32_t key_count, key_file_size, key_file_used_size, value_file_size, value_file_used_size,
      value_file_fragment_size;
};

enum class ZKVType { kNone = -1, kBool, kInt32, kInt64, kFloat, kDouble, kUint32, kUint64, kString };  // numbers fixed

// Typed values by key, kept in two files; an embedded database library stands behind it. Any thread. Its destruction
// writes what is open. Neither then nor after a shutdown does it call the scheduler, which may be gone: writes then go
// to the files at once, and a task that still runs later does nothing.
class ZKV {
 public:
  // Returns null if the store can't be opened, for example because its folder is missing. If it is damaged, notifies
  // the listener, renames its files by appending ".damaged" and returns an empty store.
  static std::unique_ptr<ZKV> Create(const std::string& path, const ZKVConfig& config);
  static std::string GetKeyFilePath(const std::string& path);
  static std::string GetValueFilePath(const std::string& path);           // removing both files removes the store
  static void SetZkvFatalErrorListener(ZkvFatalErrorListener* listener);  // taken over; the earlier one is deleted
  virtual ~ZKV() = default;

  // A key that is missing or holds another type gives the default.
  virtual ZKVType GetType(const std::string& key) = 0;
  virtual std::string GetString(const std::string& key, const std::string& def) = 0;
  virtual int64_t GetInt64(const std::string& key, int64_t def) = 0;
  virtual uint64_t GetUInt64(const std::string& key, uint64_t def) = 0;
  virtual int32_t GetInt32(const std::string& key, int32_t def) = 0;
  virtual uint32_t GetUInt32(const std::string& key, uint32_t def) = 0;
  virtual bool GetBool(const std::string& key, bool def) = 0;
  virtual double GetDouble(const std::string& key, double def) = 0;
  virtual void SetString(const std::string& key, const std::string& value, int flag) = 0;  // callers pass 5; ignored
  virtual void SetInt64(const std::string& key, int64_t value) = 0;
  virtual void SetUInt64(const std::string& key, uint64_t value) = 0;
  virtual void SetInt32(const std::string& key, int32_t value) = 0;
  virtual void SetUInt32(const std::string& key, uint32_t value) = 0;
  virtual void SetBool(const std::string& key, bool value) = 0;
  virtual void SetDouble(const std::string& key, double value) = 0;
  virtual void SetFloat(const std::string& key, float value) = 0;  // the one way to a value of kFloat
  virtual void Sync() = 0;                                         // writes now, on the caller's thread
  virtual bool Has(const std::string& key) = 0;
  virtual size_t Count() = 0;                         // keys with an empty text count
  virtual std::vector<std::string> GetAllKeys() = 0;  // sorted by bytes
  virtual ZKVStatistics GetStatistics() = 0;
  virtual std::string GetPath() = 0;
};

}  // namespace base::zkv

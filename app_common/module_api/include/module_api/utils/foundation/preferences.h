#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>

#include "base/zkv.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// Sets the folder of all stores. Call it once at start-up. Further calls are ignored until UnInitializePreferences().
// Stores that are still referenced at that point stay open in the old folder.
VELMO_EXPORT void InitializePreferences(const std::string& folder);
VELMO_EXPORT void UnInitializePreferences();

// A named key-value store on disk:
//
//   auto preferences = Preferences::GetDefault();
//   preferences->SetInt32("launch_count", preferences->GetInt32("launch_count", 0) + 1);
//
// Callers that open the same name share one object. Before InitializePreferences(), reads return their defaults and
// writes are lost. Thread-safe.
class VELMO_EXPORT Preferences {
 public:
  // Never returns null.
  static std::shared_ptr<Preferences> Open(const std::string& name);

  // Returns the store of this installation. Never returns null.
  static std::shared_ptr<Preferences> GetDefault();

  // Returns the store of the user set with SetUserUniqueId(), or null if none is set.
  static std::shared_ptr<Preferences> GetUser();

  // Called by the client at each login. Modules must not call it. A test calls it after Client::LogIn().
  static void SetUserUniqueId(const std::string& id);

  // These return `def` if the key is missing or holds another type.
  bool GetBool(const std::string& key, bool def);
  int32_t GetInt32(const std::string& key, int32_t def);
  uint32_t GetUInt32(const std::string& key, uint32_t def);
  int64_t GetInt64(const std::string& key, int64_t def);
  uint64_t GetUInt64(const std::string& key, uint64_t def);
  double GetDouble(const std::string& key, double def);
  std::string GetString(const std::string& key, const std::string& def);

  // Returns the value if it has the type of `def`, and otherwise `def`. A null `def` accepts any type. Sets `*has` to
  // whether the key exists, unless the store cannot be opened.
  Variant Get(const std::string& key, const Variant& def, bool* has);

  void SetBool(const std::string& key, bool value);
  void SetInt32(const std::string& key, int32_t value);
  void SetUInt32(const std::string& key, uint32_t value);
  void SetInt64(const std::string& key, int64_t value);
  void SetUInt64(const std::string& key, uint64_t value);
  void SetDouble(const std::string& key, double value);
  void SetString(const std::string& key, const std::string& value);

  bool Has(const std::string& key);

  // Writes pending changes to disk now. Otherwise they are written within 30 seconds.
  void Sync();

  // Calls Sync() on all open stores. Call it before the process is terminated, which would lose the pending changes.
  static void SyncAll();

  // Returns the underlying store, or null if it cannot be opened.
  base::zkv::ZKV* zkv();

  // Stores the current time, in milliseconds since 1970, as an int64 under "#last_modified_time#" followed by `key`.
  void UpdateLastModifiedTime(const std::string& key);

 private:
  explicit Preferences(const std::string& name);

  const std::string name_;
  std::mutex lock_;
  std::unique_ptr<base::zkv::ZKV> store_;  // Opened on first use.
  bool is_reporting_failure_ = false;      // While set, no new attempt is made to open the store.
};

}  // namespace velmo_common::utils

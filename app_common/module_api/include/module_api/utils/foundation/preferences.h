#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>

#include "base/zkv.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// Where all stores lie. Once, when the client starts; a second folder is refused until UnInitializePreferences. Stores
// that somebody still holds then stay open where they are.
void InitializePreferences(const std::string& folder);
void UnInitializePreferences();

// Typed values under keys, in one named store on the disk:
//
//   auto preferences = Preferences::GetDefault();
//   preferences->SetInt32("launch_count", preferences->GetInt32("launch_count", 0) + 1);
//
// Whoever opens the same name shares the object. Before InitializePreferences it is as if nothing was stored, and what
// is written is lost. Any thread.
class Preferences {
 public:
  static std::shared_ptr<Preferences> Open(const std::string& name);  // never empty
  static std::shared_ptr<Preferences> GetDefault();                   // of this installation; never empty
  static std::shared_ptr<Preferences> GetUser();                      // of who has logged in; empty without an id
  static void SetUserUniqueId(const std::string& id);

  // The default when the key is missing or holds another type.
  bool GetBool(const std::string& key, bool def);
  int32_t GetInt32(const std::string& key, int32_t def);
  uint32_t GetUInt32(const std::string& key, uint32_t def);
  int64_t GetInt64(const std::string& key, int64_t def);
  uint64_t GetUInt64(const std::string& key, uint64_t def);
  double GetDouble(const std::string& key, double def);
  std::string GetString(const std::string& key, const std::string& def);
  // Of any type, which must be that of the default; a null default takes them all. `has` tells whether the key is
  // there; it stays as it was when the store can't be opened.
  Variant Get(const std::string& key, const Variant& def, bool* has);

  void SetBool(const std::string& key, bool value);
  void SetInt32(const std::string& key, int32_t value);
  void SetUInt32(const std::string& key, uint32_t value);
  void SetInt64(const std::string& key, int64_t value);
  void SetUInt64(const std::string& key, uint64_t value);
  void SetDouble(const std::string& key, double value);
  void SetString(const std::string& key, const std::string& value);

  bool Has(const std::string& key);
  void Sync();            // writes to the disk now, which else happens within half a minute
  base::zkv::ZKV* zkv();  // the open store; null when it can't be opened
  // Notes the time beside the key, under "#last_modified_time#" and its name.
  void UpdateLastModifiedTime(const std::string& key);

 private:
  explicit Preferences(const std::string& name);

  const std::string name_;
  std::mutex lock_;
  std::unique_ptr<base::zkv::ZKV> store_;  // opened when it is first needed
};

}  // namespace velmo_common::utils

/*
 * Keeps a registry in memory as two trees of keys, one for the user and one for the machine.
 * Opening or creating walks a path down from a root or another key and yields a pointer to the
 * record found; the value functions then work on that record. One lock guards both trees, and the
 * operations that touch them take it. A reset destroys the records below the roots, so handles to
 * subkeys from before it must not be used afterwards.
 */
#include "windows/registry.h"

#include <unicode/uchar.h>
#include <unicode/ustring.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>

#include "testing/outside.h"
#include "testing/process_wide.h"
#include "windows/error.h"

namespace windows {
namespace {

// Orders names by their case-folded form, so "Run" and "RUN" are one map key. The spelling used
// first is the one that stays in the map.
struct NoCase {
  bool operator()(const std::u16string& a, const std::u16string& b) const {
    UErrorCode error = U_ZERO_ERROR;
    return u_strCaseCompare(a.data(), a.size(), b.data(), b.size(), U_FOLD_CASE_DEFAULT, &error) < 0;
  }
};

}  // namespace

// A registry key with its subkeys and values. A handle points directly to the key, so closing it does nothing.
struct HKeyRecord {
  // Each subkey has its own heap object, so its address, and with it a handle, stays valid while
  // other keys are added.
  std::map<std::u16string, std::unique_ptr<HKeyRecord>, NoCase> keys;
  std::map<std::u16string, std::string, NoCase> values;  // raw bytes, by value name
};

namespace {

constexpr char16_t kRunKey[] = u"SOFTWARE\\Microsoft\\Windows\\CurrentVersion\\Run";

// Returns the key at `path` below `key`. Returns null if a key on the path is missing and `create` is false.
HKEY Walk(HKEY key, std::u16string_view path, bool create) {
  // An empty path returns the starting key. For A\B, the first pass takes "A" and leaves "B"; the
  // second finds no backslash, so `end` is clipped to the length 1, and the path becomes empty.
  while (key && !path.empty()) {
    size_t end = std::min(path.find(u'\\'), path.size());
    std::u16string step(path.substr(0, end));
    path.remove_prefix(std::min(end + 1, path.size()));
    if (step.empty()) continue;
    if (create) {
      // For a new name, operator[] inserts a null pointer, which the next line fills before anyone
      // can follow it.
      auto& child = key->keys[step];
      if (!child) child = std::make_unique<HKeyRecord>();
      key = child.get();
    } else {
      auto child = key->keys.find(step);
      key = child == key->keys.end() ? nullptr : child->second.get();
    }
  }
  return key;
}

struct Registry {
  std::mutex lock;
  HKeyRecord user, machine;

  Registry() { Reset(); }
  void Reset() {
    // Walk takes no lock itself, so its callers must hold this one. A std::mutex cannot be locked
    // twice by one thread, so Reset must not be called with it held.
    std::lock_guard guard(lock);
    // Assigning to the roots keeps their addresses, so the two predefined handles stay valid
    // across a reset.
    user = {};
    machine = {};
    // Makes the run key exist from the start, so that it can be opened without being created
    // first.
    Walk(&user, kRunKey, true);
  }
};
std::mutex& Lock() { return platform_test::Table<Registry>().lock; }

// A null path opens the root itself. `*key` is written only on success.
int32_t Open(HKEY root, const char16_t* path, HKEY* key, bool create) {
  if (!root) return ERROR_INVALID_HANDLE;
  std::lock_guard guard(Lock());
  HKEY found = Walk(root, path ? path : u"", create);
  if (!found) return ERROR_FILE_NOT_FOUND;
  *key = found;
  return ERROR_SUCCESS;
}

// On entry `*bytes` is the room in the buffer, on return the size of the stored value, even if
// that did not fit. With 10 bytes stored and room for 4, the caller gets ERROR_MORE_DATA, 10 in
// `*bytes` and an untouched buffer. If the value does not exist, `*bytes` keeps its old content.
int32_t Query(HKEY key, const char16_t* name, void* data, uint32_t* bytes) {
  if (!key) return ERROR_INVALID_HANDLE;
  std::lock_guard guard(Lock());
  auto value = key->values.find(name);
  if (value == key->values.end()) return ERROR_FILE_NOT_FOUND;
  const std::string& stored = value->second;
  uint32_t room = std::exchange(*bytes, stored.size());
  if (room < stored.size()) return ERROR_MORE_DATA;
  if (data) std::memcpy(data, stored.data(), stored.size());
  return ERROR_SUCCESS;
}

int32_t Set(HKEY key, const char16_t* name, const void* data, uint32_t bytes) {
  if (!key) return ERROR_INVALID_HANDLE;
  std::lock_guard guard(Lock());
  // Creates the value if it is missing and otherwise replaces all of its bytes, so a shorter value
  // leaves no tail of the old one.
  key->values[name].assign(static_cast<const char*>(data), bytes);
  return ERROR_SUCCESS;
}

int32_t Delete(HKEY key, const char16_t* name) {
  if (!key) return ERROR_INVALID_HANDLE;
  std::lock_guard guard(Lock());
  // erase returns the number of values removed, so 0 means that the name was not there.
  return key->values.erase(name) ? ERROR_SUCCESS : ERROR_FILE_NOT_FOUND;
}

}  // namespace

// The roots are records inside Registry, so these handles work as keys without being opened.
const HKEY kHkeyCurrentUser = &platform_test::Table<Registry>().user;
const HKEY kHkeyLocalMachine = &platform_test::Table<Registry>().machine;

int32_t RegOpenKeyExW(HKEY root, const char16_t* path, uint32_t access, HKEY* key) {
  return OUTSIDE(windows::RegOpenKeyExW, Open(root, path, key, false), root, path, access, key);
}

// Creates each missing key along the path. An existing key is opened with its values intact and
// gives the same ERROR_SUCCESS.
int32_t RegCreateKeyExW(HKEY root, const char16_t* path, uint32_t access, HKEY* key) {
  return OUTSIDE(windows::RegCreateKeyExW, Open(root, path, key, true), root, path, access, key);
}

int32_t RegQueryValueExW(HKEY key, const char16_t* name, void* data, uint32_t* bytes) {
  return OUTSIDE(windows::RegQueryValueExW, Query(key, name, data, bytes), key, name, data, bytes);
}

// The type goes to OUTSIDE only. The record keeps bare bytes, so a later query cannot tell which
// type was set.
int32_t RegSetValueExW(HKEY key, const char16_t* name, uint32_t type, const void* data, uint32_t bytes) {
  return OUTSIDE(windows::RegSetValueExW, Set(key, name, data, bytes), key, name, type, data, bytes);
}

int32_t RegDeleteValueW(HKEY key, const char16_t* name) {
  return OUTSIDE(windows::RegDeleteValueW, Delete(key, name), key, name);
}

int32_t RegCloseKey(HKEY key) { return OUTSIDE(windows::RegCloseKey, ERROR_SUCCESS, key); }

}  // namespace windows

#pragma once

#include <cstddef>
#include <cstdint>
#include <exception>
#include <string>
#include <unordered_map>

#include "module_api/utils/foundation/log.h"

namespace framework {

// Formats the log message for an id that appears twice in the file. Never thrown.
class DuplicateResourceException : public std::exception {
 public:
  DuplicateResourceException(int32_t id, const std::string& stored, const std::string& offered)
      : text_("name = " + std::to_string(id) + ", value1 = " + stored + ", value2 = " + offered) {}
  const char* what() const noexcept override { return text_.c_str(); }

 private:
  std::string text_;
};

class BaseResource {
 public:
  virtual size_t Count() const = 0;
  virtual void Clear() = 0;
  virtual ~BaseResource() = default;
};

// Maps ids to values. Pointers and references to values stay valid until Clear().
template <class T>
class ResourceTable : public BaseResource {
 public:
  size_t Count() const override { return values_.size(); }
  void Clear() override { values_.clear(); }

  const T* Find(int32_t id) const {
    auto found = values_.find(id);
    return found == values_.end() ? nullptr : &found->second;
  }

  // Returns the stored value. If `id` already exists, logs an error and keeps the existing value.
  const T& Add(int32_t id, T value) {
    auto [entry, added] = values_.try_emplace(id, value);
    if (!added) VELMO_LOG(Error) << DuplicateResourceException(id, Text(entry->second), Text(value)).what();
    return entry->second;
  }

 private:
  static std::string Text(const std::string& value) { return value; }
  static std::string Text(int32_t value) { return std::to_string(value); }

  std::unordered_map<int32_t, T> values_;
};

class StringResource : public ResourceTable<std::string> {};
class ColorResource : public ResourceTable<int32_t> {};

}  // namespace framework

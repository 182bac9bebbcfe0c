#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::member {

// Caches the fields that member list order depends on, so that a sort reads each record only once. Points into the
// record, and is valid only until the record changes.
class SortKey {
 public:
  explicit SortKey(const Variant& user);
  bool operator<(const SortKey& other) const;

 private:
  unsigned short priority_;
  std::string nickname_;
  const char* user_id_;
};

}  // namespace velmo_common::utils::member

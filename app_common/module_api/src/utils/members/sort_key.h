#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::member {

// What the order of the member list reads of a record, so that sorting reads it once for each user and not at every
// comparison. Good until the record changes.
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

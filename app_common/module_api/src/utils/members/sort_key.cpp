/*
 * Orders members by priority, then by localized nickname, then by user id.
 */
#include "utils/members/sort_key.h"

#include <cstring>

#include "module_api/utils/members/user_record.h"
#include "util/stringhelp.h"

namespace velmo_common::utils::member {

SortKey::SortKey(const Variant& user)
    : priority_(GetSortPriority(user)), nickname_(user.GetString("nickname")), user_id_(user.GetCStr("user_id")) {}

bool SortKey::operator<(const SortKey& other) const {
  // The comparison is reversed so that a higher priority sorts first.
  if (priority_ != other.priority_) return priority_ > other.priority_;
  // Users with the same nickname still get a definite order from their ids.
  if (nickname_ == other.nickname_) return std::strcmp(user_id_, other.user_id_) < 0;
  return util::stringhelp::CompareLocalizedString(nickname_, other.nickname_);
}

}  // namespace velmo_common::utils::member

#pragma once

#include "framework/models/ids.h"

namespace models::member_list {

enum Call : int {
  kSetAttendeeTotal = 1,        // {total_count: uint64}
  kIsCompanyContactsShown = 4,  // {from_scheme: string} -> bool
};

constexpr Id ModelOf(Call) { return kMemberList; }

}  // namespace models::member_list

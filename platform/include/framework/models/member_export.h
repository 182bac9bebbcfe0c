#pragma once

#include "framework/models/ids.h"

namespace models::member_export {

enum Call : int {
  kCreateMembersPage = 9,  // {period_id, meeting_id, meeting_code: string} -> {meeting_members_url: string};
                           // false = failed
  kGetBaseAddress = 13,    // -> string
};

constexpr Id ModelOf(Call) { return kMemberExport; }

}  // namespace models::member_export

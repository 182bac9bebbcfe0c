#pragma once

#include "framework/models/members.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo::chat {

// Reads a flag of the local user's member record. Returns false if the record is not available.
inline bool ReadSelfFlag(const char* key) {
  return velmo_common::utils::ReadModelAnswer<Variant>(models::members::kGetSelf).GetBoolean(key);
}

inline bool IsSelfForbiddenToChat() { return ReadSelfFlag("is_forbid_chat"); }

}  // namespace velmo::chat

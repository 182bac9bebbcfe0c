#pragma once

#include "module_api/utils/foundation/localized_text.h"

// Ids of the localized texts that unrelated features share.
namespace velmo_common::utils::common_texts {

constexpr int kOk = 0xFBB7BF59_id;
constexpr int kCancel = 0x833B933A_id;
constexpr int kRequestFailed = 0xDF5B367F_id;

}  // namespace velmo_common::utils::common_texts

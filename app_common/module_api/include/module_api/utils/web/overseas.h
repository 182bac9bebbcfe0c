#pragma once

// The international edition.
namespace velmo_common::utils::overseas {

bool needCheckPolicyUpdate();  // always false

}  // namespace velmo_common::utils::overseas

#pragma once

// What kind of account is signed in. Main looper.
namespace velmo_common::utils::account {

bool IsEducateAccount();

}  // namespace velmo_common::utils::account

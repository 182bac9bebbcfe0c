#pragma once

namespace velmo_common::utils::system {

// Ends the client at once, with the exit code that has it started again.
void Reboot();

}  // namespace velmo_common::utils::system

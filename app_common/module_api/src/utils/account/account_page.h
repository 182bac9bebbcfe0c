#pragma once

#include <string>
#include <utility>
#include <vector>

namespace velmo_common::utils::account {

// Returns the URL of `path` on the service's web host. Parameter values are not encoded, and empty ones are omitted.
// Returns an empty string if `path` does not start with "/", because a path from the server could then change the host.
std::string MakeAccountPageUrl(const std::string& path,
                               const std::vector<std::pair<const char*, std::string>>& parameters = {});

}  // namespace velmo_common::utils::account

#pragma once

#include <string>
#include <utility>
#include <vector>

namespace velmo_common::utils::account {

// A page of the service's web host, with parameters as they are; those without a value are left out. Empty when the
// path, which may come from the server, doesn't begin with "/": it would lead to another host.
std::string MakeAccountPageUrl(const std::string& path,
                               const std::vector<std::pair<const char*, std::string>>& parameters = {});

}  // namespace velmo_common::utils::account

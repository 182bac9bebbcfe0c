#pragma once

#include <string>

namespace velmo {

// Returns whether OpenWebPage() opens `url` in the system browser even if its caller asks for a page inside the client.
bool OpensInBrowser(const std::string& url);

}  // namespace velmo

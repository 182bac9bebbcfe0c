#include "module_api/utils/web/web_urls.h"

#include <algorithm>

#include "build_settings.h"
#include "module_api/utils/foundation/log.h"
#include "util/stringhelp.h"

namespace velmo_common::utils::web {
namespace {

// Callers keep references to these, so they are never destroyed.
std::string& ChosenHost() {
  static auto* host = new std::string;
  return *host;
}
std::string& ConfiguredHost() {
  static auto* host = new std::string(build_settings::kWebHost);
  return *host;
}

std::string MoveToHost(const std::string& url, const std::string& host) {
  for (const std::string scheme : {"https://", "http://"}) {
    if (!util::stringhelp::StartsWith(url, scheme)) continue;
    const size_t end = std::min(url.find_first_of("/?#", scheme.size()), url.size());
    return end == scheme.size() ? url : "https://" + host + url.substr(end);
  }
  return url;
}

}  // namespace

void SetWebHost(const std::string& host) {
  VELMO_LOG(Trace) << "web host:" << host;
  ChosenHost() = host;
}

std::string ReviseWebUrl(const std::string& url) {
  if (ChosenHost().empty()) return url;
  const std::string revised = MoveToHost(url, ChosenHost());
  VELMO_LOG(Trace) << "url revised: " << revised;
  return revised;
}

void SetHost(const std::string& host) {
  if (host.empty()) {
    VELMO_LOG(Error) << "host is empty";
    return;
  }
  VELMO_LOG(Trace) << host;
  ConfiguredHost() = host;
}

std::string GetSHost() { return ConfiguredHost(); }

const std::string& GetWebHost() { return ChosenHost().empty() ? ConfiguredHost() : ChosenHost(); }

}  // namespace velmo_common::utils::web

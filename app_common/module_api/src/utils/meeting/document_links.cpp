#include "module_api/utils/meeting/document_links.h"

#include <algorithm>
#include <iterator>

#include "base/net.h"
#include "build_settings.h"
#include "framework/models/teamdesk_documents.h"
#include "module_api/utils/foundation/model_call.h"
#include "util/stringhelp.h"

namespace velmo_common::utils {
namespace {

constexpr const char* kPaths[] = {"/forms", "/mind", "/flowchart", "/doc", "/sheet", "/slide", "/smartsheet", "/wiki"};

constexpr int kDocument = 1;  // A "type" value.

}  // namespace

bool IsTeamdeskDocUrl(const std::string& url) {
  const auto parsed = base::net::URL::From(url);
  if (!parsed || parsed->GetScheme() != "https" || parsed->GetHost() != build_settings::kDocumentHost) return false;
  return std::any_of(std::begin(kPaths), std::end(kPaths), [path = parsed->GetPath()](const char* start) {
    return util::stringhelp::StartsWith(path, start);
  });
}

bool HandleOpenTeamdeskDocUrl(const std::string& url) {
  if (!IsTeamdeskDocUrl(url)) return false;
  CallModel(models::teamdesk_documents::kOpenDocument, VariantMap{{"url", url}, {"type", kDocument}});
  return true;
}

}  // namespace velmo_common::utils

#include "module_api/utils/sidebar/sidebar_app_urls.h"

#include <algorithm>
#include <map>

#include "base/net.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/sidebar/sidebar_app_info.h"
#include "module_api/utils/sidebar/sidebar_apps.h"
#include "module_api/utils/system/version.h"
#include "module_api/utils/web/domains.h"
#include "util/crypto.h"
#include "util/url.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::sidebar {
namespace {

using base::net::URL;
using util::crypto::RawUrlEncode;
using Parameters = std::map<std::string, std::string>;

constexpr char kPlatform[] = "5";
constexpr char kTokenKind[] = "W9";
constexpr int kTokenFlag = 1;

constexpr char kNotMaps[] = "get open app info failed, params or result type error!";

void AddClientParameters(Parameters& parameters) {
  parameters["c_app_id"] = RawUrlEncode(GetSelfAppId());
  parameters["c_app_uid"] = RawUrlEncode(GetSelfAppUid());
  parameters["c_instance_id"] = std::to_string(velmosdk::utils::context::GetCurrentInstanceId());
  parameters["c_platform"] = kPlatform;
  parameters["client_version"] = meeting_info::GetProductVersion();
}

void AddToken(Parameters& parameters) {
  if (auto* service = velmosdk::utils::service::GetSignatureService()) {
    parameters["c_token"] = RawUrlEncode(service->GetToken(kTokenKind, kTokenFlag));
  }
}

// A URL that is split around the parameters after its first "?".
struct SplitUrl {
  std::string front;
  Parameters parameters;
  std::string back;  // A fragment that follows the parameters.
};

SplitUrl Split(const std::string& url) {
  const size_t query = std::min(url.find('?'), url.size());
  const size_t back = std::min(url.find('#', query), url.size());
  // Skips a fragment that precedes the "?", because the parser would not look for parameters inside it.
  const auto parsed = URL::From(url.substr(0, url.find_first_of("?#")) + url.substr(query));
  return {url.substr(0, query), parsed ? parsed->GetQueryParams() : Parameters(), url.substr(back)};
}

std::string Join(const SplitUrl& parts) {
  std::string url = parts.front;
  for (const auto& [name, value] : parts.parameters) {
    if (!name.empty() && !value.empty()) url += util::url::AppendQueryParams(url, name, value);
  }
  return url + parts.back;
}

enum class RecordSource { kMeeting, kOutside, kCache };

// Logs `reason` and returns false. A failed cache lookup is routine, so it is only a notice.
bool Refuse(RecordSource source, const std::string& reason) {
  if (source == RecordSource::kCache) {
    VELMO_LOG(Notice) << reason;
  } else {
    VELMO_LOG(Error) << reason;
  }
  return false;
}

bool ReadRecord(RecordSource source, const std::string& open_app_id, Variant& record) {
  if (source == RecordSource::kCache) {
    return GetWebAppCacheInfoByOpenAppId(open_app_id, record) ||
           Refuse(source, "no app info about open_app_id:" + open_app_id);
  }
  if (GetOpenAppInfoByOpenAppId(open_app_id, record, source == RecordSource::kOutside)) return true;
  VELMO_LOG(Trace) << "no app info about open_app_id:" << open_app_id;
  return false;
}

bool ReadRecordWithUrlParams(RecordSource source, const Variant& params, Variant& result) {
  if (!params.IsMap() || !result.IsMap()) return Refuse(source, kNotMaps);
  const std::string open_app_id = params.GetString("open_app_id");
  if (open_app_id.empty()) return Refuse(source, "get open app info failed, params of open_app_id error!");
  if (source != RecordSource::kCache) {
    VELMO_LOG(Trace) << "open app id:" << open_app_id << ", is outside" << (source == RecordSource::kOutside);
  }
  if (IsNativeAppByOpenAppId(open_app_id, /*outside=*/false)) {
    return Refuse(source, "no open app about open_app_id:" + open_app_id);
  }
  if (!ReadRecord(source, open_app_id, result)) return false;

  const std::string custom_url = params.GetString("url");
  std::string url = custom_url.empty() ? result.GetString("url") : custom_url;
  VELMO_LOG(Trace) << "custome_url empty:" << custom_url.empty() << ", url empty:" << url.empty();
  if (!AppendQueryParamsForOpenAppUrl(url)) return false;
  result.Set("url", url);
  return true;
}

}  // namespace

bool AppendQueryParamsForOpenAppUrl(std::string& url) {
  if (url.empty()) {
    VELMO_LOG(Error) << "append query params for share open app failed! url error!";
    return false;
  }
  const auto parsed = URL::From(url);
  if (!parsed || !web::IsVelmoDomain(parsed->GetHost())) {
    VELMO_LOG(Notice) << "url is not velmo domain, no need to append query params.";
    return true;
  }
  SplitUrl parts = Split(url);
  AddClientParameters(parts.parameters);
  if (parsed->GetScheme() == "https" && web::IsVelmoUrl(url)) AddToken(parts.parameters);
  url = Join(parts);
  return true;
}

bool GetOpenAppInfoByOpenAppIdWithUrlParams(const Variant& params, Variant& result, bool outside) {
  return ReadRecordWithUrlParams(outside ? RecordSource::kOutside : RecordSource::kMeeting, params, result);
}

bool GetWebAppCacheInfoByOpenAppIdWithUrlParams(const Variant& params, Variant& result) {
  return ReadRecordWithUrlParams(RecordSource::kCache, params, result);
}

bool GetOpenAppInfoByExtensionIdWithUrlParams(const Variant& params, Variant& result) {
  constexpr RecordSource source = RecordSource::kMeeting;
  if (!params.IsMap() || !result.IsMap()) return Refuse(source, kNotMaps);
  const std::string extension_id = params.GetString("extension_id");
  if (extension_id.empty()) return Refuse(source, "get open app info failed, params of extension_id error!");
  if (IsNativeAppByExtensionId(extension_id)) {
    return Refuse(source, "extension_id is native app, extension_id:" + extension_id);
  }
  const std::string open_app_id = GetSidebarAppOpenIdByExtensionId(extension_id);
  if (open_app_id.empty()) return Refuse(source, "open_app_id invalid, extension_id:" + extension_id);
  Writable(&params)->Set("open_app_id", open_app_id);
  return ReadRecordWithUrlParams(source, params, result);
}

}  // namespace velmo_common::utils::sidebar

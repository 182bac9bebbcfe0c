/*
 * Builds the banner requests and turns their JSON replies into records for the callbacks. Each
 * InitData puts a body together and gives it to Prepare, which logs it and sets up the POST.
 * HandleBizResponse later logs the reply, reads its "data" where the request needs it, and runs
 * the callback. Failures arrive in different ways: as a record, as null or as the bare result,
 * depending on the request. The records are local variables, so a callback must copy what it wants
 * to keep.
 */
#include "module_api/services/banner_requests.h"

#include <optional>
#include <string>
#include <utility>

#include "module_api/utils/foundation/log.h"
#include "services/request_helpers.h"

namespace velmo {
namespace {

using base::json::JsonValue;
using namespace velmosdk::plugin;

// The tags start the log lines. Those of kMultiple differ in one character, an underscore against
// a space, so a log search for one does not find the other.
struct Endpoint {
  const char* path;
  const char* request_tag;
  const char* reply_tag;
};

constexpr Endpoint kMultiple{"/v2/activity-logic/banners/activity-banner-multi", "<activity_alert>",
                             "<activity alert>"};
constexpr Endpoint kBanner{"/v2/activity-logic/banners/activity-banner", "<activity_banner>", "<activity_banner>"};
constexpr Endpoint kMark{"/v2/activity-logic/banners/activity-banner-mark", "<activity_banner_mark>",
                         "<activity_banner_mark>"};

constexpr char kParameters[] = "parameters";

// Masks the parameters of a promotion query, because the caller may put anything in them.
void LogRequest(const Endpoint& endpoint, JsonValue body) {
  // Changes only the parameter, which is taken by value, because Prepare still has to send the
  // unmasked body.
  if (body.Contain(kParameters)) body.Set(kParameters, ToLogText(body[kParameters]));
  VELMO_LOG(Trace) << endpoint.request_tag << " : request params : " << body.ToStyledString();
}

// The last step of each InitData. The request's type is a template parameter, so that InitData can
// return its own class without a cast.
template <class Request>
Request* Prepare(Request* request, const Endpoint& endpoint, const JsonValue& body) {
  LogRequest(endpoint, body);
  const std::string url = velmosdk::utils::cgi::MakeCgiCommonUrlPath(endpoint.path);
  PreparePost(request, url)->SetBody(body.ToStyledString())->WithToken(true);
  return request;
}

JsonValue ToJsonArray(const std::vector<int>& ids) {
  JsonValue array(JsonValue::Type::kArray);
  for (int id : ids) array.Append(id);
  return array;
}

JsonValue MakeObject(const char* key, JsonValue value) {
  JsonValue object;
  object.Set(key, std::move(value));
  return object;
}

void LogReply(const Endpoint& endpoint, const JsonValue& root) {
  VELMO_LOG(Trace) << endpoint.reply_tag << " : response data : " << ToLogText(root);
}

// Returns whether the reply's "data" is an object, and logs a warning if it is not.
bool CheckData(const Endpoint& endpoint, const JsonValue& data) {
  if (!data.IsObject()) VELMO_LOG(Warning) << endpoint.reply_tag << " : response root data is invalid";
  return data.IsObject();
}

// Also fills a HomeBannerConfig, so a change here affects both kinds of reply.
void ReadBannerIds(const JsonValue& object, ActivityBannerInfo& banner) {
  ReadField(object, "banner_id", banner.banner_id);
  ReadField(object, "banner_name", banner.banner_name);
  ReadField(object, "bm_id", banner.bm_id);
}

// Returns nothing if the banner does not name its slot.
std::optional<ActivityBannerInfo> ReadBanner(const JsonValue& object) {
  // Only an integer counts, so a "bm_id" sent as the string "5" is refused just like a missing
  // one.
  if (!object["bm_id"].IsInteger()) return std::nullopt;
  ActivityBannerInfo banner;
  ReadBannerIds(object, banner);
  // Keeps the whole object, so that a delegate can also read fields that have no member of their
  // own.
  banner.data = object;
  return banner;
}

std::optional<ActivityBannerRspData> ReadBannerReply(const Result& result, const JsonValue& data) {
  if (!CheckData(kBanner, data)) return std::nullopt;
  auto banner = ReadBanner(data);
  if (!banner) {
    VELMO_LOG(Warning) << kBanner.reply_tag << " : bm_id is invalid";
    return std::nullopt;
  }
  return ActivityBannerRspData{result, std::move(*banner)};
}

// Here each member of "data" is a banner: {"a": {"bm_id": 1}, "b": {"bm_id": 2}} gives two. A
// single invalid banner discards them all, so the callback gets either the complete list or null.
// An empty object is valid and gives a record without banners.
std::optional<ActivityBannerSchemeRspData> ReadSchemeReply(const Result& result, const JsonValue& data) {
  if (!CheckData(kBanner, data)) return std::nullopt;
  ActivityBannerSchemeRspData record{result, {}};
  for (const std::string& name : data.MemberNames()) {
    const JsonValue member = data[name];
    VELMO_LOG(Trace) << "parse banner[" << name << "], data = " << ToLogText(member);
    auto banner = ReadBanner(member);
    if (!banner) {
      VELMO_LOG(Warning) << kBanner.reply_tag << " : banner[" << name << "] bm_id is invalid";
      return std::nullopt;
    }
    record.banners.push_back(std::move(*banner));
  }
  return record;
}

}  // namespace

MultipleBannerRequest* MultipleBannerRequest::InitData(std::vector<int> bm_ids) {
  JsonValue body = MakeObject("bm_ids", ToJsonArray(bm_ids));
  body.Set("template_key", "velmo_client");
  return Prepare(this, kMultiple, body);
}

// Passes on a record even if the request failed, so that the callback can read the result. `valid`
// turns false only if a successful reply has no "data" object. After a failed request it stays
// true, and the config keeps its initial values.
void MultipleBannerRequest::HandleBizResponse(bool success, const Result& result, const JsonValue& root) {
  LogReply(kMultiple, root);
  HomeBannerConfigRspData record{result, {}, /*valid=*/true};
  if (success) {
    const JsonValue data = root["data"];
    record.valid = CheckData(kMultiple, data);
    if (record.valid) JsonValue2ConfigValue(data, &record);
  }

  if (callback_) {
    callback_(&record);
  } else {
    VELMO_LOG(Warning) << kMultiple.reply_tag << " : request callback not set";
  }
}

void MultipleBannerRequest::JsonValue2ConfigValue(const JsonValue& data, HomeBannerConfigRspData* record) {
  VELMO_LOG(Trace) << kMultiple.request_tag << " : json config response : " << ToLogText(data);
  HomeBannerConfig& config = record->config;
  ReadBannerIds(data, config);
  ReadField(data, "copywriting", config.copywriting);
  ReadField(data, "copywriting_button", config.copywriting_button);
  ReadField(data, "display_interval", config.display_interval);
  ReadField(data, "file_url", config.file_url);
  ReadField(data, "redirect_href", config.redirect_href);
  ReadField(data, "redirect_type", config.redirect_type);
  ReadField(data, "sub_copywriting_button", config.sub_copywriting_button);
  ReadField(data, "title", config.title);
  ReadField(data, "exp_key", config.exp_key);
  ReadField(data, "exp_version", config.exp_version);
}

ActivityBannerRequest* ActivityBannerRequest::InitData(int bm_id) {
  return Prepare(this, kBanner, MakeObject("bm_id", bm_id));
}

// Leaves out what is not set, which means ids of 0 or less and empty strings. With bm_id 5,
// banner_id 0, no template key, null parameters and the creator app id "x", the body is {"bm_id":
// 5, "parameters": {"creator_app_id": "x"}}.
ActivityBannerRequest* ActivityBannerRequest::InitData(const QueryPromotionConfigParams& params) {
  // Made an object from the start, because every field is optional and the body may stay empty.
  JsonValue body(JsonValue::Type::kObject);
  if (params.bm_id > 0) body.Set("bm_id", params.bm_id);
  if (!params.template_key.empty()) body.Set("template_key", params.template_key);
  if (params.banner_id > 0) body.Set("banner_id", params.banner_id);
  // Explicit parameters take precedence, and creator_app_id is then not sent.
  if (!params.parameters.IsNull()) {
    body.Set(kParameters, params.parameters);
  } else if (!params.creator_app_id.empty()) {
    body.Set(kParameters, MakeObject("creator_app_id", params.creator_app_id));
  }
  return Prepare(this, kBanner, body);
}

void ActivityBannerRequest::HandleBizResponse(bool success, const Result& result, const JsonValue& root) {
  LogReply(kBanner, root);
  // A failed request and an unusable reply both become null, so the callback cannot tell them
  // apart.
  const auto record = success ? ReadBannerReply(result, root["data"]) : std::nullopt;
  if (callback_) callback_(record ? &*record : nullptr);
}

// The pointer goes straight into the body. PersonalizedConfigService refuses a null key before it
// gets here.
ActivityBannerSchemeRequest* ActivityBannerSchemeRequest::InitData(const char* scheme_key) {
  return Prepare(this, kBanner, MakeObject("scheme_key", scheme_key));
}

void ActivityBannerSchemeRequest::HandleBizResponse(bool success, const Result& result, const JsonValue& root) {
  LogReply(kBanner, root);
  const auto record = success ? ReadSchemeReply(result, root["data"]) : std::nullopt;
  if (callback_) callback_(record ? &*record : nullptr);
}

ActivityBannerMarkRequest* ActivityBannerMarkRequest::InitData(const std::vector<int>& banner_ids) {
  return Prepare(this, kMark, MakeObject("banner_ids", ToJsonArray(banner_ids)));
}

void ActivityBannerMarkRequest::HandleBizResponse(bool success, const Result& result, const JsonValue& root) {
  LogReply(kMark, root);
  // Nothing is read from the reply's data, so success and failure take the same path.
  if (callback_) callback_(&result);
}

}  // namespace velmo

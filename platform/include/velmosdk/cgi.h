#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "base/json.h"

namespace velmosdk {

enum CGIRequestMethod : int32_t {
  kCGIRequestMethodPost = 3,  // carries a body and query parameters
};

// Receives the reply to a request. The transport calls it once, on any thread.
class ICGIResponseDelegate {
 public:
  virtual ~ICGIResponseDelegate() = default;
  virtual void OnResponseHeaders(const std::map<std::string, std::string>& headers) {}
  virtual void OnResponse(int32_t status_code, const std::string& body) = 0;  // HTTP status; 0: no answer came
  virtual void OnBadConnectionHint() {}
};

namespace utils::cgi {
std::string MakeCgiCommonUrlPath(const std::string& path);  // https address of the path on the CGI host; adds no query
}

}  // namespace velmosdk

namespace VELMO_CGI {
struct VelmoSignalRequestBase {  // what the transport sends
  std::string url, subscribe_token, body;
  velmosdk::CGIRequestMethod method = velmosdk::kCGIRequestMethodPost;
  std::map<std::string, std::string> params, headers;                        // params not yet encoded
  bool common_params = false, sign = false, token = false, app_uid = false;  // what the transport adds by itself
  bool https_only = false, high_priority = false, allow_custom_timeout = false;
  int64_t timeout_ms = 0;  // 0: the transport's own
};
}  // namespace VELMO_CGI

namespace velmosdk::plugin {

// Records that extend it derive from it, so that a pointer to the record is a pointer to its result.
struct Result {
  int32_t status_code = 0;
  std::string message;
  int64_t biz_code = 0;  // not 0: the server refused
};

// One request to the server; always owned by a std::shared_ptr, used once.
class VelmoSignalRequest : public VELMO_CGI::VelmoSignalRequestBase,
                           public ICGIResponseDelegate,
                           public std::enable_shared_from_this<VelmoSignalRequest> {
 public:
  // Each returns the request itself.
  VelmoSignalRequest* SetUrl(const std::string& url);
  VelmoSignalRequest* SetSubscribeToken(const std::string& token);
  VelmoSignalRequest* SetMethod(CGIRequestMethod method);
  VelmoSignalRequest* AddParams(const std::string& name, const std::string& value);
  VelmoSignalRequest* SetBody(const char* text, size_t length);
  VelmoSignalRequest* SetBody(const std::string& text);
  VelmoSignalRequest* WithCommonParams(bool on);
  VelmoSignalRequest* AddHeader(const std::string& name, const std::string& value);
  VelmoSignalRequest* WithSign(bool on);
  VelmoSignalRequest* WithToken(bool on);
  VelmoSignalRequest* WithAppUid(bool on);
  VelmoSignalRequest* SetTimeout(int64_t timeout_ms);
  VelmoSignalRequest* SetHttpsOnly(bool on);
  VelmoSignalRequest* SetHighPriority(bool on);
  VelmoSignalRequest* ForceAllowCustomTimeout(bool on);

  // True: started, and HandleBizResponse is called exactly once, later. False: it is never called.
  // The callback may hold the request: it is dropped when Run answers false, when HandleBizResponse has returned, or at
  // shutdown. The request lives until then.
  bool Run(std::function<void(const Result*)> callback);

  // Reads {"code": biz_code, "message": text, "data": ...} and calls HandleBizResponse.
  void OnResponse(int32_t status_code, const std::string& body) override;

 protected:
  // Subclasses build their record here and pass it, or null, to callback_ when that is set.
  // success: the status is 200, the body is JSON, and the server did not refuse. The payload is root["data"].
  virtual void HandleBizResponse(bool success, const Result& result, const base::json::JsonValue& root) {}

  std::function<void(const Result*)> callback_;
};

}  // namespace velmosdk::plugin

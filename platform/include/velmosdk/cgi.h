#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "base/json.h"

// HTTP requests to the meeting service's API server, which the names call "CGI".

namespace velmosdk {

enum CGIRequestMethod : int32_t {
  kCGIRequestMethodPost = 3,  // Has a body and query parameters.
};

// Receives the reply to a request. The transport calls it once, on any thread.
class ICGIResponseDelegate {
 public:
  virtual ~ICGIResponseDelegate() = default;
  virtual void OnResponseHeaders(const std::map<std::string, std::string>& headers) {}

  // `status_code` is the HTTP status, or 0 if no response arrived.
  virtual void OnResponse(int32_t status_code, const std::string& body) = 0;

  virtual void OnBadConnectionHint() {}
};

namespace utils::cgi {

// Returns the https URL of `path` on the CGI host. Adds no query.
std::string MakeCgiCommonUrlPath(const std::string& path);
}  // namespace utils::cgi

}  // namespace velmosdk

namespace VELMO_CGI {

// The request data that the transport sends.
struct VelmoSignalRequestBase {
  std::string url, subscribe_token, body;
  velmosdk::CGIRequestMethod method = velmosdk::kCGIRequestMethodPost;

  // The values in `params` are not URL-encoded yet.
  std::map<std::string, std::string> params, headers;

  // These select what the transport adds to the request.
  bool common_params = false, sign = false, token = false, app_uid = false;

  bool https_only = false, high_priority = false, allow_custom_timeout = false;
  int64_t timeout_ms = 0;  // 0 uses the transport's default.
};

}  // namespace VELMO_CGI

namespace velmosdk::plugin {

// The outcome of a request. Responses with more data derive from it, and callbacks downcast.
struct Result {
  int32_t status_code = 0;
  std::string message;
  int64_t biz_code = 0;  // Non-zero if the server rejected the request.
};

// A request to the server. Must be owned by a std::shared_ptr, and can be run only once.
class VelmoSignalRequest : public VELMO_CGI::VelmoSignalRequestBase,
                           public ICGIResponseDelegate,
                           public std::enable_shared_from_this<VelmoSignalRequest> {
 public:
  // The setters return `this` for chaining.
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

  // Starts the request. If this returns true, HandleBizResponse() is called exactly once, later; otherwise it is never
  // called. The callback may own the request: the callback is released when Run() fails, after HandleBizResponse()
  // returns, or at shutdown if no reply has arrived. The request stays alive until then.
  bool Run(std::function<void(const Result*)> callback);

  // Parses {"code": biz_code, "message": string, "data": ...} and calls HandleBizResponse(). `biz_code` is 0 if "code"
  // is missing, and -1 if it is not an integer.
  void OnResponse(int32_t status_code, const std::string& body) override;

 protected:
  // Subclasses build their response here and pass it, or null, to `callback_` if that is set. `success` means that the
  // status is 200, the body is JSON, and `biz_code` is 0. The payload is root["data"]. Calling `callback_` must be the
  // last step, because it may destroy the request.
  virtual void HandleBizResponse(bool success, const Result& result, const base::json::JsonValue& root) {}

  std::function<void(const Result*)> callback_;
};

}  // namespace velmosdk::plugin

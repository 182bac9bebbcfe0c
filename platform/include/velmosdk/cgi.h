#pragma once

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

namespace utils::cgi {

// Returns the https URL of `path` on the CGI host. Adds no query.
std::string MakeCgiCommonUrlPath(const std::string& path);
}  // namespace utils::cgi

}  // namespace velmosdk

namespace velmosdk::plugin {

// The outcome of a request. Responses with more data derive from it, and callbacks downcast.
struct Result {
  int32_t status_code = 0;
  std::string message;
  int64_t biz_code = 0;  // Non-zero if the server rejected the request.
};

// A request to the server. Must be owned by a std::shared_ptr, and can be run only once.
class VelmoSignalRequest : public std::enable_shared_from_this<VelmoSignalRequest> {
 public:
  virtual ~VelmoSignalRequest() = default;

  // The setters return `this` for chaining.
  VelmoSignalRequest* SetUrl(const std::string& url);
  VelmoSignalRequest* SetMethod(CGIRequestMethod method);
  VelmoSignalRequest* AddParams(const std::string& name, const std::string& value);
  VelmoSignalRequest* SetBody(const std::string& text);
  VelmoSignalRequest* WithCommonParams(bool on);
  VelmoSignalRequest* WithSign(bool on);
  VelmoSignalRequest* WithToken(bool on);
  VelmoSignalRequest* WithAppUid(bool on);

  // Starts the request. If this returns false, HandleBizResponse() is never called. Otherwise it is called once, when
  // the reply arrives: on any thread, possibly before Run() returns, and perhaps not at all if the client shuts down
  // first.
  //
  // The callback may own the request: the callback is released when Run() fails, after HandleBizResponse() returns, or
  // at shutdown if no reply has arrived. The request stays alive until then.
  bool Run(std::function<void(const Result*)> callback);

  // Called once by the transport, on any thread. `status_code` is the HTTP status, or 0 if no response arrived. Parses
  // {"code": biz_code, "message": string, "data": ...} and calls HandleBizResponse(). `biz_code` is 0 if "code" is
  // missing, and -1 if it is not an integer.
  void OnResponse(int32_t status_code, const std::string& body);

  // What the setters have stored, for the transport. The values in `params` are not URL-encoded yet. The flags select
  // what the transport adds to the request.
  std::string url, body;
  CGIRequestMethod method = kCGIRequestMethodPost;
  std::map<std::string, std::string> params;
  bool common_params = false, sign = false, token = false, app_uid = false;

 protected:
  // Subclasses build their response here and pass it, or null, to `callback_` if that is set. `success` means that the
  // status is 200, the body is JSON, and `biz_code` is 0. The payload is root["data"]. The request stays alive until
  // this function returns.
  virtual void HandleBizResponse(bool success, const Result& result, const base::json::JsonValue& root) {}

  std::function<void(const Result*)> callback_;
};

}  // namespace velmosdk::plugin

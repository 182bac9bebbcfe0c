#include "velmosdk/cgi.h"

#include <mutex>
#include <set>
#include <utility>

#include "base/scope_singleton.h"
#include "testing/outside.h"
#include "testing/process_wide.h"
#include "testing/stage.h"

namespace velmosdk::utils::cgi {
namespace {

constexpr char kHost[] = "https://cgi.velmo.example";

}  // namespace

std::string MakeCgiCommonUrlPath(const std::string& path) {
  return OUTSIDE(cgi::MakeCgiCommonUrlPath, kHost + path, path);
}

}  // namespace velmosdk::utils::cgi

namespace velmosdk::plugin {
namespace {

constexpr int32_t kHttpOk = 200;

// The requests that are waiting for a response. A callback may own its request, so shutdown drops the callbacks to
// break the cycle. Thread-safe.
class Started {
 public:
  using Requests = std::set<std::shared_ptr<VelmoSignalRequest>>;

  // Returns true for the first request since the last TakeAll().
  bool Add(std::shared_ptr<VelmoSignalRequest> request) {
    std::lock_guard guard(lock_);
    requests_.insert(std::move(request));
    return !std::exchange(in_use_, true);
  }
  void Remove(const std::shared_ptr<VelmoSignalRequest>& request) {
    std::lock_guard guard(lock_);
    requests_.erase(request);
  }
  Requests TakeAll() {
    std::lock_guard guard(lock_);
    in_use_ = false;
    return std::exchange(requests_, {});
  }

 private:
  std::mutex lock_;
  Requests requests_;
  bool in_use_ = false;
};
Started& AllStarted() { return *platform_test::Own<Started>(); }

// Passes the request to the test client, which supplies the response. Returns false if there is no test client.
bool HandOver(std::shared_ptr<VelmoSignalRequest> request) {
  return platform_test::Record([&](platform_test::Stage& stage) { stage.requests.push_back(std::move(request)); });
}

}  // namespace

VelmoSignalRequest* VelmoSignalRequest::SetUrl(const std::string& url) {
  this->url = url;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::SetSubscribeToken(const std::string& token) {
  subscribe_token = token;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::SetMethod(CGIRequestMethod method) {
  this->method = method;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::AddParams(const std::string& name, const std::string& value) {
  params[name] = value;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::SetBody(const char* text, size_t length) {
  body.assign(text, length);
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::SetBody(const std::string& text) {
  body = text;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::WithCommonParams(bool on) {
  common_params = on;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::AddHeader(const std::string& name, const std::string& value) {
  headers[name] = value;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::WithSign(bool on) {
  sign = on;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::WithToken(bool on) {
  token = on;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::WithAppUid(bool on) {
  app_uid = on;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::SetTimeout(int64_t timeout_ms) {
  this->timeout_ms = timeout_ms;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::SetHttpsOnly(bool on) {
  https_only = on;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::SetHighPriority(bool on) {
  high_priority = on;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::ForceAllowCustomTimeout(bool on) {
  allow_custom_timeout = on;
  return this;
}

bool VelmoSignalRequest::Run(std::function<void(const Result*)> callback) {
  auto self = shared_from_this();  // the callback may hold the only other reference
  callback_ = callback;

  // The request is listed first, because its reply may arrive on another thread before this function returns.
  if (AllStarted().Add(self)) {
    base::RegisterScopeSingleton(&AllStarted(), [] {
      for (auto& request : AllStarted().TakeAll()) request->callback_ = nullptr;
    });
  }
  if (OUTSIDE(VelmoSignalRequest::Run, HandOver(self), callback)) return true;
  callback_ = nullptr;
  AllStarted().Remove(self);
  return false;
}

void VelmoSignalRequest::OnResponse(int32_t status_code, const std::string& body) {
  auto self = shared_from_this();
  base::json::JsonValue root;
  bool is_json = root.ParseFromJson(body.data(), body.size()) == 0;
  Result result;
  result.status_code = status_code;
  result.message = root["message"].AsString();
  result.biz_code = root["code"].AsInteger();
  HandleBizResponse(status_code == kHttpOk && is_json && result.biz_code == 0, result, root);
  callback_ = nullptr;
  AllStarted().Remove(self);
}

}  // namespace velmosdk::plugin

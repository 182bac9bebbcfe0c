#include "velmosdk/cgi.h"

#include <map>
#include <mutex>
#include <utility>
#include <vector>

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
constexpr int64_t kMalformedCode = -1;

// The requests that are waiting for a response. A callback may own its request, so shutdown drops the callbacks to
// break the cycle. Remove a request before using its callback, so that shutdown leaves it alone. Thread-safe.
class Started {
 public:
  using Callback = std::function<void(const Result*)>;

  // Returns true for the first request since the last DropAll(). `callback` is the request's member.
  bool Add(std::shared_ptr<VelmoSignalRequest> request, Callback* callback) {
    std::lock_guard guard(lock_);
    requests_.emplace(std::move(request), callback);
    return !std::exchange(in_use_, true);
  }
  void Remove(const std::shared_ptr<VelmoSignalRequest>& request) {
    std::lock_guard guard(lock_);
    requests_.erase(request);
  }
  void DropAll() {
    // Both are destroyed after the lock is released.
    Requests requests;
    std::vector<Callback> callbacks;

    std::lock_guard guard(lock_);
    in_use_ = false;
    requests.swap(requests_);
    for (const auto& [request, callback] : requests) callbacks.push_back(std::exchange(*callback, nullptr));
  }

 private:
  using Requests = std::map<std::shared_ptr<VelmoSignalRequest>, Callback*>;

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
VelmoSignalRequest* VelmoSignalRequest::SetMethod(CGIRequestMethod method) {
  this->method = method;
  return this;
}
VelmoSignalRequest* VelmoSignalRequest::AddParams(const std::string& name, const std::string& value) {
  params[name] = value;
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

bool VelmoSignalRequest::Run(std::function<void(const Result*)> callback) {
  auto self = shared_from_this();  // the callback may hold the only other reference
  callback_ = callback;

  // The request is listed first, because its reply may arrive on another thread before this function returns.
  if (AllStarted().Add(self, &callback_)) base::RegisterScopeSingleton(&AllStarted(), [] { AllStarted().DropAll(); });
  if (OUTSIDE(VelmoSignalRequest::Run, HandOver(self), callback)) return true;
  AllStarted().Remove(self);
  callback_ = nullptr;
  return false;
}

void VelmoSignalRequest::OnResponse(int32_t status_code, const std::string& body) {
  auto self = shared_from_this();
  AllStarted().Remove(self);
  base::json::JsonValue root;
  bool is_json = root.ParseFromJson(body.data(), body.size()) == 0;
  Result result;
  result.status_code = status_code;
  result.message = root["message"].AsString();
  result.biz_code = root.Contain("code") && !root["code"].IsInteger() ? kMalformedCode : root["code"].AsInteger();
  HandleBizResponse(status_code == kHttpOk && is_json && result.biz_code == 0, result, root);
  callback_ = nullptr;
}

}  // namespace velmosdk::plugin

#include "testing/downloads.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <memory>
#include <vector>

#include "base/async.h"
#include "testing/outside.h"
#include "util/convert.h"
#include "util/crypto.h"

namespace velmosdk {
namespace {

// ---- Downloads that wait for the test's answer ----

class WaitingDownloads : public IDownloadService {
 public:
  IDownloadTask* CreateTask() override { return OUTSIDE(IDownloadService::CreateTask, Make()); }
  void DestroyTask(IDownloadTask* task) override { OUTSIDE(IDownloadService::DestroyTask, Destroy(task), task); }
  bool Cancel(IDownloadTask* task, bool remove_file) override {
    return OUTSIDE(IDownloadService::Cancel, true, task, remove_file);
  }
  bool Start(IDownloadTask* task, int32_t priority) override {
    return OUTSIDE(IDownloadService::Start, true, task, priority);
  }

 private:
  IDownloadTask* Make() { return tasks_.emplace_back(std::make_unique<IDownloadTask>()).get(); }
  void Destroy(IDownloadTask* task) {  // one that a test handed out is the test's
    tasks_.erase(std::remove_if(tasks_.begin(), tasks_.end(), [&](auto& own) { return own.get() == task; }),
                 tasks_.end());
  }

  std::vector<std::unique_ptr<IDownloadTask>> tasks_;
};

// ---- Downloads over HTTP ----

struct Order {
  std::string url, path, range, md5;
  std::vector<std::string> headers;
  int64_t timeout_ms = 0;
  int32_t retry_count = 0;
};

enum class Stop { kNo, kKeepFile, kRemoveFile };

struct Progress {
  std::atomic<Stop> stop{Stop::kNo};  // read in the background
  bool ended = false;
};

size_t Write(const char* bytes, size_t size, size_t count, void* file) {
  return static_cast<std::ofstream*>(file)->write(bytes, size * count) ? size * count : 0;
}
int IsStopped(void* progress, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
  return static_cast<Progress*>(progress)->stop != Stop::kNo;
}

CURLcode Fetch(const Order& order, const std::string& path, Progress& progress) {
  std::ofstream file(path, std::ios::binary | std::ios::trunc);
  std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
  if (!file || !curl) return CURLE_WRITE_ERROR;

  curl_slist* headers = nullptr;
  for (const auto& header : order.headers) headers = curl_slist_append(headers, header.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_URL, order.url.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl.get(), CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl.get(), CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT_MS, static_cast<long>(order.timeout_ms));
  curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers);
  if (!order.range.empty()) curl_easy_setopt(curl.get(), CURLOPT_RANGE, order.range.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Write);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &file);
  curl_easy_setopt(curl.get(), CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFOFUNCTION, IsStopped);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFODATA, &progress);
  CURLcode result = curl_easy_perform(curl.get());
  curl_slist_free_all(headers);
  file.close();
  return result == CURLE_OK && !file ? CURLE_WRITE_ERROR : result;
}

bool HasMd5(const std::string& path, const std::string& md5) {
  std::ifstream file(path, std::ios::binary);
  std::string bytes{std::istreambuf_iterator<char>(file), {}};
  return util::crypto::Md5(bytes) == util::convert::ToLower(md5);
}

// In the background. The file takes its name only when it is complete.
CURLcode Download(const Order& order, Progress& progress) {
  std::string part = order.path + ".part";
  CURLcode result = Fetch(order, part, progress);
  for (int32_t retry = 0; retry < order.retry_count && result != CURLE_OK && progress.stop == Stop::kNo; ++retry) {
    result = Fetch(order, part, progress);
  }
  if (result == CURLE_OK && !order.md5.empty() && !HasMd5(part, order.md5)) result = CURLE_RECV_ERROR;

  std::error_code error;
  if (result == CURLE_OK) {
    std::filesystem::rename(part, order.path, error);
    if (error) result = CURLE_WRITE_ERROR;
  }
  if (result != CURLE_OK && progress.stop != Stop::kKeepFile) std::filesystem::remove(part, error);
  return result;
}

class HttpTask : public IDownloadTask {
 public:
  ~HttpTask() override { Cancel(true); }

  void SetUrl(const std::string& url) override { order_.url = url; }
  void SetSavePath(const std::string& path) override { order_.path = path; }
  void SetTimeout(int64_t timeout_ms) override { order_.timeout_ms = timeout_ms; }
  void SetRetryCount(int32_t count) override { order_.retry_count = count; }
  void AddHeader(const std::string& name, const std::string& value) override {
    order_.headers.push_back(name + ": " + value);
  }
  void SetRange(uint64_t begin, uint64_t end) override {
    order_.range = std::to_string(begin) + "-" + std::to_string(end);
  }
  void SetMd5(const std::string& md5) override { order_.md5 = md5; }
  void SetFinishCallback(std::function<void(int32_t result)> callback) override { finish_ = std::move(callback); }
  int32_t GetState() const override { return !progress_ ? kWaiting : progress_->ended ? kEnded : kUnderWay; }

  bool Start() {
    if (GetState() == kUnderWay) return false;
    progress_ = std::make_shared<Progress>();
    base::async::Async::PostTask(
        [order = order_, progress = progress_] { return std::make_shared<CURLcode>(Download(order, *progress)); },
        [finish = finish_, progress = progress_](int, std::shared_ptr<void> result) {
          if (progress->stop != Stop::kNo) return;
          progress->ended = true;
          if (finish) finish(*std::static_pointer_cast<CURLcode>(result));
        },
        BASE_HERE);
    return true;
  }

  bool Cancel(bool remove_file) {
    if (GetState() != kUnderWay) return false;
    progress_->stop = remove_file ? Stop::kRemoveFile : Stop::kKeepFile;
    progress_->ended = true;
    return true;
  }

 private:
  Order order_;
  std::function<void(int32_t result)> finish_;
  std::shared_ptr<Progress> progress_;  // of the last start; null before the first
};

class HttpDownloadService : public IDownloadService {
 public:
  IDownloadTask* CreateTask() override { return new HttpTask; }
  void DestroyTask(IDownloadTask* task) override { delete task; }
  bool Cancel(IDownloadTask* task, bool remove_file) override {
    return static_cast<HttpTask*>(task)->Cancel(remove_file);
  }
  bool Start(IDownloadTask* task, int32_t) override { return static_cast<HttpTask*>(task)->Start(); }
};

}  // namespace

// ---- The interfaces ----

void IDownloadTask::SetUrl(const std::string& url) { OUTSIDE(IDownloadTask::SetUrl, void(), url); }
void IDownloadTask::SetSavePath(const std::string& path) { OUTSIDE(IDownloadTask::SetSavePath, void(), path); }
void IDownloadTask::SetTimeout(int64_t timeout_ms) { OUTSIDE(IDownloadTask::SetTimeout, void(), timeout_ms); }
void IDownloadTask::SetRetryCount(int32_t count) { OUTSIDE(IDownloadTask::SetRetryCount, void(), count); }
void IDownloadTask::AddHeader(const std::string& name, const std::string& value) {
  OUTSIDE(IDownloadTask::AddHeader, void(), name, value);
}
void IDownloadTask::SetRange(uint64_t begin, uint64_t end) { OUTSIDE(IDownloadTask::SetRange, void(), begin, end); }
void IDownloadTask::SetMd5(const std::string& md5) { OUTSIDE(IDownloadTask::SetMd5, void(), md5); }
void IDownloadTask::SetFinishCallback(std::function<void(int32_t result)> callback) {
  OUTSIDE(IDownloadTask::SetFinishCallback, void(), callback);
}
int32_t IDownloadTask::GetState() const { return OUTSIDE(IDownloadTask::GetState, kWaiting); }

IDownloadTask* IDownloadService::CreateTask() { return OUTSIDE(IDownloadService::CreateTask, nullptr); }
void IDownloadService::DestroyTask(IDownloadTask* task) { OUTSIDE(IDownloadService::DestroyTask, void(), task); }
bool IDownloadService::Cancel(IDownloadTask* task, bool remove_file) {
  return OUTSIDE(IDownloadService::Cancel, false, task, remove_file);
}
bool IDownloadService::Start(IDownloadTask* task, int32_t priority) {
  return OUTSIDE(IDownloadService::Start, false, task, priority);
}

namespace utils::service {
IDownloadService* GetDownloadService() {
  return OUTSIDE(service::GetDownloadService, platform_test::Own<WaitingDownloads>());
}
}  // namespace utils::service

}  // namespace velmosdk

namespace platform_test {

velmosdk::IDownloadService* HttpDownloads() { return Own<velmosdk::HttpDownloadService>(); }

}  // namespace platform_test

/*
 * Offers two download services: a fake one, whose Start() moves no data, and one that transfers
 * files with libcurl. An HTTP task is configured through its setters, then Start() opens the part
 * file and a timer on the main looper calls Poll() until the transfer ends. Poll() checks the
 * status, the written file and the MD5, then renames the file, retries or gives up, and reports
 * the final result through the finish callback. The base interface methods near the end only wrap
 * a neutral result in OUTSIDE.
 */
#include "testing/downloads.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <memory>
#include <vector>

#include "base/threading.h"
#include "testing/outside.h"
#include "testing/process_wide.h"
#include "util/convert.h"
#include "util/crypto.h"
#include "util/slashes.h"

namespace velmosdk {
namespace {

// ---- Fake downloads, which the test completes ----

class FakeDownloadService : public IDownloadService {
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

  // Does nothing for a task that the test supplied, because the test owns it.
  void Destroy(IDownloadTask* task) {
    tasks_.erase(std::remove_if(tasks_.begin(), tasks_.end(), [&](auto& own) { return own.get() == task; }),
                 tasks_.end());
  }

  std::vector<std::unique_ptr<IDownloadTask>> tasks_;
};

// ---- Downloads over HTTP ----

constexpr int64_t kPollMs = 10;
constexpr long kMostRedirects = 20;
constexpr long kHttpOk = 200, kHttpPartialContent = 206;

// libcurl aborts the transfer when the callback returns another number than it was given, so 0
// reports a failed write.
size_t Write(const char* bytes, size_t size, size_t count, void* file) {
  return static_cast<std::ofstream*>(file)->write(bytes, size * count) ? size * count : 0;
}

// Downloads by polling on the main thread. Writes to a ".part" file, which is renamed once it is complete.
class HttpTask : public IDownloadTask {
 public:
  HttpTask() {
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, kMostRedirects);
    // Turns a status of 400 or more into an error, so that an error page is not saved as the file.
    Set(CURLOPT_FAILONERROR, 1L);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_WRITEFUNCTION, Write);
    Set(CURLOPT_WRITEDATA, &file_);
  }
  // An unfinished transfer must leave the multi handle before the members are destroyed. After a
  // finished one Cancel() does nothing, so the saved file stays.
  ~HttpTask() override { Cancel(/*remove_file=*/true); }

  void SetUrl(const std::string& url) override { Set(CURLOPT_URL, url.c_str()); }
  void SetSavePath(const std::string& path) override { path_ = util::file::WithSlashes(path); }
  void SetTimeout(int64_t timeout_ms) override { Set(CURLOPT_TIMEOUT_MS, static_cast<long>(timeout_ms)); }
  void SetRetryCount(int32_t count) override { retry_count_ = count; }
  void AddHeader(const std::string& name, const std::string& value) override {
    // Appending may give the list a new head, and libcurl keeps only the pointer, so the option is
    // set again and headers_ must live as long as the transfer.
    headers_.reset(curl_slist_append(headers_.release(), (name + ": " + value).c_str()));
    Set(CURLOPT_HTTPHEADER, headers_.get());
    if (util::convert::ToLower(name) == "range") wants_range_ = true;
  }
  void SetRange(uint64_t begin, uint64_t end) override {
    // Both ends are inclusive: 0 and 99 request 100 bytes. libcurl copies the string, so a
    // temporary will do.
    Set(CURLOPT_RANGE, (std::to_string(begin) + "-" + std::to_string(end)).c_str());
    wants_range_ = true;
  }
  void SetMd5(const std::string& md5) override { md5_ = util::convert::ToLower(md5); }
  void SetFinishCallback(std::function<void(int32_t result)> callback) override { finish_ = std::move(callback); }
  int32_t GetState() const override { return state_; }

  bool Start() {
    if (state_ == kUnderWay) return false;
    state_ = kUnderWay;
    // A task can be started again after it has ended, with its full number of retries.
    retries_left_ = retry_count_;
    Begin();
    poll_ = base::threading::CreateTimer(
        base::threading::LooperThread::MainLooper(), [this] { Poll(); }, BASE_HERE);
    poll_->Start(kPollMs, /*repeat=*/true);
    return true;
  }

  // Returns false unless a transfer is under way. The finish callback is not called.
  bool Cancel(bool remove_file) {
    if (state_ != kUnderWay) return false;
    End();
    if (remove_file) RemovePart();
    return true;
  }

 private:
  template <class T>
  void Set(CURLoption option, T value) {
    // curl_easy_setopt() is variadic and converts nothing, so numbers must be passed as long, as
    // in 1L.
    curl_easy_setopt(transfer_.get(), option, value);
  }
  std::string PartPath() const { return path_ + ".part"; }
  void RemovePart() { std::remove(PartPath().c_str()); }

  void Begin() {
    // Truncating makes each retry start from an empty file. If opening fails, file_ stays in a
    // failed state, which Write() and CommitFile() notice.
    file_.open(PartPath(), std::ios::binary | std::ios::trunc);
    curl_multi_add_handle(loop_.get(), transfer_.get());
  }
  void StopTransfer() {
    curl_multi_remove_handle(loop_.get(), transfer_.get());
    // Closing flushes the last bytes, so this must come before CommitFile() checks file_ and reads
    // the part file.
    file_.close();
  }
  void End() {
    StopTransfer();
    poll_.reset();
    state_ = kEnded;
  }

  void Poll() {
    int running = 0, left = 0;
    curl_multi_perform(loop_.get(), &running);
    if (running) return;
    const CURLMsg* message = curl_multi_info_read(loop_.get(), &left);
    // Copy the result now, because the message does not survive curl_multi_remove_handle() in
    // StopTransfer().
    CURLcode result = message ? message->data.result : CURLE_RECV_ERROR;
    StopTransfer();
    if (result == CURLE_OK && !HasExpectedStatus()) result = CURLE_HTTP_RETURNED_ERROR;
    if (result == CURLE_OK && !CommitFile()) result = CURLE_WRITE_ERROR;
    // Each kind of failure is retried, a wrong MD5 included. With a retry count of 2 the counter
    // goes 2, 1, 0, which allows three attempts. The timer keeps running for the next one.
    if (result != CURLE_OK && retries_left_-- > 0) return Begin();
    End();
    if (result != CURLE_OK) RemovePart();
    // The local copy keeps the function alive even if it destroys the task, so no member may be
    // used after this call.
    if (auto finish = finish_) finish(result);  // may destroy this task
  }

  // Returns whether the reply holds what was requested. libcurl itself accepts every status below 400.
  bool HasExpectedStatus() const {
    long status = 0;
    curl_easy_getinfo(transfer_.get(), CURLINFO_RESPONSE_CODE, &status);
    // A 200 reply to a range request carries the whole file, so it counts as a failure.
    return status == (wants_range_ ? kHttpPartialContent : kHttpOk);
  }

  // Verifies the downloaded file and gives it its final name. Returns false on a write error, an MD5 mismatch or a
  // failed rename.
  bool CommitFile() {
    if (!file_) return false;
    std::ifstream part(PartPath(), std::ios::binary);
    if (!md5_.empty() && util::crypto::Md5({std::istreambuf_iterator<char>(part), {}}) != md5_) return false;
    return std::rename(PartPath().c_str(), path_.c_str()) == 0;
  }

  template <class T>
  using Owned = std::unique_ptr<T, void (*)(T*)>;
  Owned<CURL> transfer_{curl_easy_init(), curl_easy_cleanup};
  // Spelled out because curl_multi_cleanup() returns a code, which does not fit Owned.
  std::unique_ptr<CURLM, CURLMcode (*)(CURLM*)> loop_{curl_multi_init(), curl_multi_cleanup};
  Owned<curl_slist> headers_{nullptr, curl_slist_free_all};
  std::string path_, md5_;
  bool wants_range_ = false;
  int32_t retry_count_ = 0, retries_left_ = 0;
  std::function<void(int32_t result)> finish_;
  State state_ = kWaiting;
  std::ofstream file_;
  std::unique_ptr<base::threading::Timer> poll_;
};

class HttpDownloadService : public IDownloadService {
 public:
  IDownloadTask* CreateTask() override { return new HttpTask; }
  void DestroyTask(IDownloadTask* task) override { delete task; }
  bool Cancel(IDownloadTask* task, bool remove_file) override {
    // The cast is valid only for tasks that came from this service's CreateTask().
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
  return OUTSIDE(service::GetDownloadService, platform_test::Own<FakeDownloadService>());
}
}  // namespace utils::service

}  // namespace velmosdk

namespace platform_test {

velmosdk::IDownloadService* HttpDownloads() { return Own<velmosdk::HttpDownloadService>(); }

}  // namespace platform_test

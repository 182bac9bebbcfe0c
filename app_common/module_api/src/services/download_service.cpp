/*
 * Wraps one download task of the SDK, which is created with the wrapper and destroyed with it. The
 * setters pass their values on to the task and can be chained, while Start and Cancel go through
 * the SDK's service. Without a task the setters do nothing, and Start and Cancel return false.
 */
#include "module_api/services/download_service.h"

#include <utility>

#include "velmosdk/services.h"

namespace {

using velmosdk::IDownloadTask;
using velmosdk::utils::service::GetDownloadService;

constexpr int32_t kDefaultPriority = 0;

class DownloadServiceImpl : public DownloadService {
 public:
  DownloadServiceImpl() {
    if (auto* service = GetDownloadService()) task_ = service->CreateTask();
  }
  ~DownloadServiceImpl() override {
    // The service is looked up again rather than kept, because it may be gone by now. In that case
    // the task is not destroyed here.
    if (auto* service = ServiceOfTask()) service->DestroyTask(task_);
  }
  // A copy would destroy the same task a second time.
  DownloadServiceImpl(const DownloadServiceImpl&) = delete;
  DownloadServiceImpl& operator=(const DownloadServiceImpl&) = delete;

  DownloadService* SetUrl(const std::string& url) override { return Set(&IDownloadTask::SetUrl, url); }
  DownloadService* SetSavePath(const std::string& path) override { return Set(&IDownloadTask::SetSavePath, path); }
  DownloadService* SetMd5(const std::string& md5) override { return Set(&IDownloadTask::SetMd5, md5); }
  DownloadService* SetTimeout(int64_t timeout_ms) override { return Set(&IDownloadTask::SetTimeout, timeout_ms); }
  DownloadService* SetRetryCount(int32_t count) override { return Set(&IDownloadTask::SetRetryCount, count); }
  DownloadService* SetFinishCallback(std::function<void(int32_t)> callback) override {
    return Set(&IDownloadTask::SetFinishCallback, std::move(callback));
  }
  DownloadService* AddHeader(const std::string& name, const std::string& value) override {
    return Set(&IDownloadTask::AddHeader, name, value);
  }
  DownloadService* SetRange(uint64_t begin, uint64_t end) override { return Set(&IDownloadTask::SetRange, begin, end); }

  // A missing task counts as ended, so that a caller does not wait for a download that cannot
  // start.
  int32_t GetState() const override { return task_ ? task_->GetState() : IDownloadTask::kEnded; }

  bool Start() override {
    auto* service = ServiceOfTask();
    return service && service->Start(task_, kDefaultPriority);
  }
  bool Cancel(bool remove_file) override {
    auto* service = ServiceOfTask();
    return service && service->Cancel(task_, remove_file);
  }

 private:
  template <class Setter, class... Arguments>
  DownloadService* Set(Setter setter, Arguments&&... arguments) {
    // The one null check for all setters. The wrapper is returned in either case, so a chain of
    // calls works without a task too.
    if (task_) (task_->*setter)(std::forward<Arguments>(arguments)...);
    return this;
  }

  // Returns null if there is no task or the service is gone.
  velmosdk::IDownloadService* ServiceOfTask() const { return task_ ? GetDownloadService() : nullptr; }

  // Stays null if the service was missing at construction, as creation is not tried again.
  IDownloadTask* task_ = nullptr;
};

}  // namespace

std::shared_ptr<DownloadService> CreateDownloadInstance() { return std::make_shared<DownloadServiceImpl>(); }

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "module_api/export.h"

// Downloads one file. The setters return the object itself:
//
//   download_ = CreateDownloadInstance();
//   download_->SetUrl(url)->SetSavePath(path)->SetFinishCallback(on_finish)->Start();
//
// Keep the object until the download has finished. If the platform could not create a download task, the setters do
// nothing and Start() returns false. Main thread only.
class VELMO_EXPORT DownloadService {
 public:
  virtual ~DownloadService() = default;

  virtual DownloadService* SetUrl(const std::string& url) = 0;
  virtual DownloadService* SetSavePath(const std::string& path) = 0;
  virtual DownloadService* SetMd5(const std::string& md5) = 0;
  virtual DownloadService* SetTimeout(int64_t timeout_ms) = 0;
  virtual DownloadService* SetRetryCount(int32_t count) = 0;

  // The callback receives 0 on success. It is not called after Cancel().
  virtual DownloadService* SetFinishCallback(std::function<void(int32_t result)> callback) = 0;

  virtual DownloadService* AddHeader(const std::string& name, const std::string& value) = 0;
  virtual DownloadService* SetRange(uint64_t begin, uint64_t end) = 0;

  // Returns a velmosdk::IDownloadTask::State, which is kEnded if there is no task.
  virtual int32_t GetState() const = 0;

  // Both return whether the platform accepted the command.
  virtual bool Start() = 0;
  virtual bool Cancel(bool remove_file) = 0;
};

// Never returns null.
VELMO_EXPORT std::shared_ptr<DownloadService> CreateDownloadInstance();

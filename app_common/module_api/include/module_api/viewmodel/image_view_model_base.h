#pragma once

#include <string>
#include <utility>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"

namespace velmo {

// Base class for the view model of a view that shows one image from the network. It downloads the image to a file, and
// retries up to three times if the checksum is wrong. If a view attaches before the result was received, the image is
// requested again. A copy tracks the same image once it is attached. Main thread only.
class VELMO_EXPORT ImageViewModelBase : public framework::StatefulViewModel {
 public:
  enum Action {
    kLoad = 1,  // {url, path (optional destination file)}. Other keys are passed to the download.
    kCancelLoad = 2,
  };

  // What the view receives about the most recently requested image.
  enum StatefulData {
    kDownloaded = 1,  // The download's result: {url, ...}.
    kVerified = 2,    // The file is intact, or no checksum is known: {url, md5, md5_expect}.
  };

  ImageViewModelBase(const ImageViewModelBase& other) : ImageViewModelBase() { *this = other; }
  ImageViewModelBase(ImageViewModelBase&& other) : ImageViewModelBase() { *this = std::move(other); }
  ImageViewModelBase& operator=(const ImageViewModelBase&) = default;
  ImageViewModelBase& operator=(ImageViewModelBase&&) = default;

  void HandleAction(int action, const Variant* arguments) override;

 protected:
  ImageViewModelBase() = default;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;

  // Called when any image download ends, including those of other views.
  virtual void OnEventDownloadResult(const Variant* result);

  // Called when the view requests an image. Return true to skip the download.
  virtual bool PreLoad(const Variant* request) { return false; }

  void HandleLoad(const Variant* arguments);
  void HandleCancelLoad(const Variant* arguments);
  void OnEventMD5Finish(const Variant* digests);

 private:
  void Subscribe();
  void Download(const Variant& request);

  // The most recently requested image.
  std::string url_;
  std::string path_;
  int repeats_ = 0;  // The number of retries so far.

  Variant pending_request_;               // The latest download request, or null once it has ended or been cancelled.
  velmo_common::utils::Life repetition_;  // Guards the task that repeats the request after attaching.
  velmo_common::utils::ModelEvents events_{this};
};

}  // namespace velmo

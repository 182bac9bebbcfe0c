#pragma once

#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Base of a view that shows one image from the network. The image is downloaded into a file, and a damaged one again.
// A copy shows the same image once it is attached itself. Main looper.
class VELMO_EXPORT ImageViewModelBase : public framework::StatefulViewModel {
 public:
  enum Action {
    kLoad = 1,  // {url, path (optional): the file, further keys for the download}
    kCancelLoad = 2,
  };
  enum StatefulData {  // what the view gets of the image that was loaded last
    kDownloaded = 1,   // how the download ended: {url, further keys}
    kVerified = 2,     // the file is whole: {url, md5, md5_expect}
  };

  void HandleAction(int action, const Variant* arguments) override;

 protected:
  ImageViewModelBase() = default;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;

  virtual void OnEventDownloadResult(const Variant* result);      // of any image, also of other views
  virtual bool PreLoad(const Variant* request) { return false; }  // true: nothing is downloaded

  void HandleLoad(const Variant* arguments);
  void HandleCancelLoad(const Variant* arguments);
  void OnEventMD5Finish(const Variant* digests);

 private:
  // The image that was loaded last
  std::string url_;
  std::string path_;
  int repeats_ = 0;  // how often it has been downloaded again
};

}  // namespace velmo

/*
 * Loads one image for a view and publishes, as stateful data, that its file has arrived and that
 * its checksum was accepted. HandleLoad() settles the current URL and path, and Download() passes
 * the request to the download model unless PreLoad() has dealt with it. Answers come back as
 * events, and those for another URL are dropped. The request waits in pending_request_ until its
 * result is seen, another load starts or it is cancelled, so that a newly attached view can send
 * it again.
 */
#include "module_api/viewmodel/image_view_model_base.h"

#include "base/threading.h"
#include "framework/models/image_download.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/imaging/downloaded_image.h"
#include "module_api/utils/web/url_parameters.h"
#include "util/convert.h"
#include "velmosdk/environment.h"

namespace velmo {
namespace {

namespace image_download = models::image_download;
using namespace velmo_common::utils;

constexpr int kMaxRepeats = 3;  // Without a limit, an image whose checksum never matches would download forever.

}  // namespace

void ImageViewModelBase::OnViewAttached(const Variant* view_params) {
  StatefulViewModel::OnViewAttached(view_params);
  Subscribe();
  if (pending_request_.IsNull()) return;
  // The result may have come while no view was attached. The request is posted, because a new result may come during
  // the call, and derived classes are not ready for it yet.
  const auto request_again = [this] {
    // The copy keeps the argument apart from pending_request_, which a result arriving during the
    // call clears.
    if (!pending_request_.IsNull()) Download(Variant(pending_request_));
  };
  // The inner guard drops the task once repetition_ is renewed, so a download started in the
  // meantime is not followed by a repeat.
  base::threading::LooperThread::MainLooper()->PostTask(WhileAlive(this, WhileAlive(&repetition_, request_again)),
                                                        BASE_HERE);
}

void ImageViewModelBase::OnViewDetached() {
  repetition_.Renew();
  events_.Drop();
  StatefulViewModel::OnViewDetached();
}

void ImageViewModelBase::Subscribe() {
  const auto on_download_ended = [this](const Variant* result) {
    // A failed result ends the wait as well, since only the URL is compared.
    if (result && result->GetString("url") == url_) pending_request_ = Variant();
    OnEventDownloadResult(result);
  };
  events_.Subscribe({
      {image_download::kDownloadEnded, on_download_ended},
      {image_download::kMd5Computed, Handler(this, &ImageViewModelBase::OnEventMD5Finish)},
  });
}

void ImageViewModelBase::Download(const Variant& request) {
  // Stored before the call, so that a result sent during it clears the request instead of leaving
  // it pending.
  pending_request_ = request;
  repetition_.Renew();
  CallModel(image_download::kDownload, request);
}

void ImageViewModelBase::HandleAction(int action, const Variant* arguments) {
  analytics::LogActionEvent(arguments);
  if (action == kLoad) {
    Subscribe();  // The download module may have been loaded after the view was attached.
    HandleLoad(arguments);
  }
  if (action == kCancelLoad) HandleCancelLoad(arguments);
}

void ImageViewModelBase::HandleLoad(const Variant* arguments) {
  if (!arguments || !arguments->Has("url")) {
    VELMO_LOG(Warning) << "HandLoadImage url is null";
    return;
  }
  if (const std::string url = arguments->GetString("url"); url != url_) {
    url_ = url;
    // The next view would receive these as results of the new image.
    RemoveStatefulData(kDownloaded);
    RemoveStatefulData(kVerified);
  }
  path_ = arguments->GetString("path");
  if (path_.empty()) {
    const auto folder = velmosdk::utils::storage::cache::GetImagesStorageReference().path;
    path_ = GenerateDownloadImagePath(url_, folder);
  }
  repeats_ = 0;
  pending_request_ = Variant();
  Variant request = *arguments;
  request.Set("path", path_);
  // PreLoad() may change the request, and returning true keeps it from being downloaded.
  if (!PreLoad(&request)) Download(request);
}

void ImageViewModelBase::HandleCancelLoad(const Variant* arguments) {
  pending_request_ = Variant();
  CallModel(image_download::kCancelDownload, VariantMap{{"url", url_}});
}

void ImageViewModelBase::OnEventDownloadResult(const Variant* result) {
  if (result && result->GetString("url") == url_) SetStatefulData(kDownloaded, *result);
}

void ImageViewModelBase::OnEventMD5Finish(const Variant* digests) {
  if (!digests) return;
  const std::string url = digests->GetString("url");
  if (url != url_) {
    VELMO_LOG(Warning) << "url not equal: url_:" << web::WithoutQuery(url_) << "  url:" << web::WithoutQuery(url);
    return;
  }
  const std::string found = util::convert::ToLower(digests->GetString("md5"));
  const std::string expected = util::convert::ToLower(digests->GetString("md5_expect"));
  // Without an expected checksum there is nothing to compare, so the file is accepted.
  if (expected.empty() || found == expected) {
    SetStatefulData(kVerified, *digests);
    return;
  }
  // The old value is compared: mismatches one to three see 0, 1 and 2 and download again, the
  // fourth sees 3 and only logs.
  if (repeats_++ < kMaxRepeats) {
    Variant request = *digests;
    if (!request.Has("path")) request.Set("path", path_);
    request.Set("over_write", true);
    Download(request);
  }
  VELMO_LOG(Warning) << "md5 check failed md5_expect:" << expected << "  md5:" << found;
}

}  // namespace velmo

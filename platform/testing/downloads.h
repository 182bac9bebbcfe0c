#pragma once

#include "velmosdk/services.h"

namespace platform_test {

// Returns a download service that really uses the network:
//
//   client.Answer(velmosdk::utils::service::GetDownloadService, platform_test::HttpDownloads());
//
// The finish callback receives 0 or a libcurl error code. Only status 200, or 206 for a range, is a success. A failed
// download leaves an existing file unchanged.
//
// The default service has no network access, and its downloads stay pending. To complete one, replace
// velmosdk::IDownloadTask::SetFinishCallback with Client::Answer(), keep the callback that your function receives, and
// call it.
velmosdk::IDownloadService* HttpDownloads();

}  // namespace platform_test

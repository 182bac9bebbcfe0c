#pragma once

#include "velmosdk/services.h"

namespace platform_test {

// Returns a download service that really uses the network, for the example client:
//
//   client.Answer(velmosdk::utils::service::GetDownloadService, platform_test::HttpDownloads());
//
// By default there is no network access, and a download stays pending until the test completes it. With this service,
// the finish callback receives 0 or a libcurl error code. Only status 200, or 206 for a range, is a success. A failed
// download leaves an existing file unchanged.
velmosdk::IDownloadService* HttpDownloads();

}  // namespace platform_test

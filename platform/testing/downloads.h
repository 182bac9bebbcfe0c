#pragma once

#include "velmosdk/services.h"

namespace platform_test {

// Returns a download service that really uses the network, for the example client:
//
//   client.Answer(velmosdk::utils::service::GetDownloadService, platform_test::HttpDownloads());
//
// By default there is no network access, and a download stays pending until the test completes it. With this service,
// the finish callback receives 0 or a libcurl error code.
velmosdk::IDownloadService* HttpDownloads();

}  // namespace platform_test

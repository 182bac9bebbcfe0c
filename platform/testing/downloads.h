#pragma once

#include "velmosdk/services.h"

namespace platform_test {

// A download service that goes to the network, for the example client:
//
//   client.Answer(velmosdk::utils::service::GetDownloadService, platform_test::HttpDownloads());
//
// Without it nothing leaves the machine, and a download waits for the test's answer. The finish callback gets 0, or the
// error code of the HTTP client library.
velmosdk::IDownloadService* HttpDownloads();

}  // namespace platform_test

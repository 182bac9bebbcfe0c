#pragma once

#include "framework/models/ids.h"

namespace models::image_download {

enum Call : int {
  kDownload = 1,        // {url, path: string, over_write: bool (optional), the view's further keys}
  kCancelDownload = 2,  // {url: string}
};

enum Event : int {
  kDownloadEnded = 3,  // {url: string, further keys}
  kMd5Computed = 4,    // {url, md5, md5_expect: string}
};

constexpr Id ModelOf(Call) { return kImageDownload; }
constexpr Id ModelOf(Event) { return kImageDownload; }

}  // namespace models::image_download

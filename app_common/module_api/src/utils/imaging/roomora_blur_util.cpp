#include "module_api/utils/imaging/roomora_blur_util.h"

#include <algorithm>
#include <cstdint>
#include <memory>
#include <utility>

#include "base/async.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "utils/imaging/stack_blur.h"
#include "velmosdk/graphics.h"

namespace {

namespace graphics = velmosdk::utils::graphics;
using graphics::Image;

constexpr int kJpegQuality = 70;
constexpr size_t kBytesPerPixel = 4;
constexpr size_t kAlpha = 3;
constexpr uint8_t kOpaque = 255;

// Returns the scope of all blur tasks. It is never destroyed: at process exit, its destructor would wait forever for a
// blur whose thread Windows has already ended.
base::AsyncTaskScope& BackgroundScope() {
  struct Scope : base::AsyncTaskScope {};
  return velmo_common::utils::ProcessSingleton<Scope>::Get();
}

// The decoder delivers straight alpha, but the kernel needs premultiplied colours. JPEG has no alpha, so make each
// visible pixel opaque and clear the others. Multiplying by alpha and dividing again after the blur would leave bright
// fringes along soft edges, because the kernel does not blur alpha.
void FlattenAlpha(Image& image) {
  uint8_t* const end = image.GetPixels() + kBytesPerPixel * image.GetWidth() * image.GetHeight();
  for (uint8_t* pixel = image.GetPixels(); pixel != end; pixel += kBytesPerPixel) {
    if (pixel[kAlpha] == 0) {
      std::fill_n(pixel, kBytesPerPixel, 0);
    } else {
      pixel[kAlpha] = kOpaque;
    }
  }
}

}  // namespace

void GenerateBlurImageFile(const std::string& source_path, const std::string& target_path, int radius) {
  const auto image = graphics::DecodeImage(source_path, Image::Info::kColorTypeDefault, Image::Info::kAlphaTypeDefault);
  if (!image) {
    VELMO_LOG(Error) << "decode failed";
    return;
  }
  FlattenAlpha(*image);
  velmo_common::utils::StackBlurRgba(image->GetPixels(), image->GetWidth(), image->GetHeight(), std::max(radius, 0));
  if (!graphics::EncodeImage(image, Image::kFormatJpeg, kJpegQuality, target_path)) VELMO_LOG(Error) << "encode failed";
}

void GenerateBlurImageFileAsync(const std::string& source_path, const std::string& target_path, int radius,
                                std::function<void(std::string, const std::string&)> callback) {
  auto work = [source_path, target_path, radius] {
    RunWithAutoreleasePoolIfNeeded([&] { GenerateBlurImageFile(source_path, target_path, radius); });
    return std::shared_ptr<void>();
  };
  auto done = [source_path, target_path, callback = std::move(callback)](int task_id, std::shared_ptr<void>) {
    BackgroundScope().Remove(task_id);
    if (callback) callback(source_path, target_path);
  };
  BackgroundScope().Add(base::async::Async::PostTask(std::move(work), std::move(done), BASE_HERE));
}

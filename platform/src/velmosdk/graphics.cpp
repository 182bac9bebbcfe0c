/*
 * Decodes PNG and JPEG files into images of four bytes per pixel, and writes images as JPEG.
 * DecodeImage() picks the decoder from the first four bytes, and both decoders check the claimed
 * size before they allocate pixels. The JPEG paths split into an outer function that owns the
 * libjpeg struct and an inner one that calls setjmp(), so a library error jumps back and the outer
 * function still frees the struct.
 */
#include "velmosdk/graphics.h"

#include <jpeglib.h>
#include <png.h>

#include <csetjmp>
#include <cstdio>

#include "base/file.h"
#include "util/slashes.h"

namespace velmosdk::utils::graphics {
namespace {

constexpr size_t kBytesPerPixel = 4;
// A file of a few bytes may claim any size. This limit admits a 64-megapixel photo, which takes 256 MB.
constexpr uint64_t kMostPixels = 8192 * 8192;

bool IsReasonable(uint64_t width, uint64_t height) {
  // Dividing avoids an overflow and needs the zero tests first. A width of 65536 allows a height
  // of up to 1024.
  return width != 0 && height != 0 && width <= kMostPixels && height <= kMostPixels / width;
}

std::shared_ptr<Image> DecodePng(const std::string& bytes) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  std::unique_ptr<png_image, void (*)(png_image*)> guard(&png, png_image_free);
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return nullptr;
  if (!IsReasonable(png.width, png.height)) return nullptr;
  // Set after the header is read, because that step fills in the file's own format; libpng then
  // converts to RGBA.
  png.format = PNG_FORMAT_RGBA;
  auto image = std::make_shared<Image>(png.width, png.height);
  return png_image_finish_read(&png, nullptr, image->GetPixels(), 0, nullptr) ? image : nullptr;
}

// libjpeg's error handler must not return, so ours jumps back to the setjmp() call. No object with a destructor may be
// alive in the frames that the jump skips.
struct JpegErrors : jpeg_error_mgr {
  std::jmp_buf start;
};

jpeg_error_mgr* Prepare(JpegErrors& errors) {
  // Fills in all handlers, so the replacements below must come after it.
  jpeg_std_error(&errors);
  errors.error_exit = [](j_common_ptr info) { std::longjmp(static_cast<JpegErrors*>(info->err)->start, 1); };
  // A negative level is a warning, such as for missing data. libjpeg would go on and fill the whole image with grey.
  errors.emit_message = [](j_common_ptr info, int level) {
    if (level < 0) info->err->error_exit(info);
  };
  return &errors;
}

// `image` belongs to the caller, so the jump skips no destructor here, and a failed read leaves it
// to DecodeJpeg() to drop.
bool Read(jpeg_decompress_struct& jpeg, JpegErrors& errors, const std::string& bytes, std::shared_ptr<Image>& image) {
  if (setjmp(errors.start)) return false;
  jpeg_create_decompress(&jpeg);
  jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
  jpeg_read_header(&jpeg, TRUE);
  if (!IsReasonable(jpeg.image_width, jpeg.image_height)) return false;
  // jpeg_read_header() chooses a default colour space, so override it afterwards and before
  // decompression starts.
  jpeg.out_color_space = JCS_EXT_RGBA;
  jpeg_start_decompress(&jpeg);
  image = std::make_shared<Image>(jpeg.output_width, jpeg.output_height);
  while (jpeg.output_scanline < jpeg.output_height) {
    uint8_t* row = image->GetPixels() + jpeg.output_scanline * jpeg.output_width * kBytesPerPixel;
    jpeg_read_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_decompress(&jpeg);
  return true;
}

std::shared_ptr<Image> DecodeJpeg(const std::string& bytes) {
  JpegErrors errors;
  jpeg_decompress_struct jpeg{};
  jpeg.err = Prepare(errors);
  std::shared_ptr<Image> image;
  bool done = Read(jpeg, errors, bytes, image);
  // Runs after a failure too, and does nothing if creation never set up the memory manager.
  jpeg_destroy_decompress(&jpeg);
  return done ? image : nullptr;
}

bool Write(jpeg_compress_struct& jpeg, JpegErrors& errors, Image& image, int quality, std::FILE* file) {
  if (setjmp(errors.start)) return false;
  jpeg_create_compress(&jpeg);
  jpeg_stdio_dest(&jpeg, file);
  jpeg.image_width = image.GetWidth();
  jpeg.image_height = image.GetHeight();
  jpeg.input_components = kBytesPerPixel;
  jpeg.in_color_space = JCS_EXT_RGBX;
  // Needs in_color_space, and resets the quality tables, so it belongs between the two. RGBX drops
  // the alpha byte.
  jpeg_set_defaults(&jpeg);
  jpeg_set_quality(&jpeg, quality, TRUE);
  jpeg_start_compress(&jpeg, TRUE);
  while (jpeg.next_scanline < jpeg.image_height) {
    uint8_t* row = image.GetPixels() + jpeg.next_scanline * jpeg.image_width * kBytesPerPixel;
    jpeg_write_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_compress(&jpeg);
  return true;
}

bool EncodeJpeg(Image& image, int quality, std::FILE* file) {
  JpegErrors errors;
  jpeg_compress_struct jpeg{};
  jpeg.err = Prepare(errors);
  bool done = Write(jpeg, errors, image, quality, file);
  jpeg_destroy_compress(&jpeg);
  return done;
}

}  // namespace

// The size_t constant comes first, so the product is not computed in 32 bits, where 65536 by 65536
// would wrap to 0.
Image::Image(uint32_t width, uint32_t height)
    : width_(width), height_(height), pixels_(kBytesPerPixel * width * height) {}
uint32_t Image::GetWidth() const { return width_; }
uint32_t Image::GetHeight() const { return height_; }
uint8_t* Image::GetPixels() { return pixels_.data(); }

std::shared_ptr<Image> DecodeImage(const std::string& path, Image::Info::ColorType, Image::Info::AlphaType) {
  std::string bytes;
  if (base::file::ParseAppResFile(path, /*mode=*/2, &bytes) < 0) return nullptr;
  bool is_png = bytes.compare(0, 4, "\x89PNG") == 0;
  return is_png ? DecodePng(bytes) : DecodeJpeg(bytes);
}

bool EncodeImage(const std::shared_ptr<Image>& image, Image::Format format, int quality, const std::string& path) {
  if (!image || format != Image::kFormatJpeg) return false;
  const std::string file_path = util::file::WithSlashes(path);
  std::FILE* file = std::fopen(file_path.c_str(), "wb");
  if (!file) return false;
  bool done = EncodeJpeg(*image, quality, file);
  // Close first, so that the file is closed even after a failed encode; fclose() also reports a
  // failed flush.
  done = std::fclose(file) == 0 && done;
  if (!done) std::remove(file_path.c_str());
  return done;
}

}  // namespace velmosdk::utils::graphics

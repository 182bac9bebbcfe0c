#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace velmosdk::utils::graphics {

// A bitmap in memory.
class Image {
 public:
  struct Info {
    enum ColorType : int32_t { kColorTypeDefault = 0 };
    enum AlphaType : int32_t { kAlphaTypeDefault = 0 };
  };
  enum Format : int32_t { kFormatJpeg = 1 };

  Image(uint32_t width, uint32_t height);
  uint32_t GetWidth() const;
  uint32_t GetHeight() const;

  // Returns the writable pixels: 4 bytes each with alpha last, and no padding between rows.
  uint8_t* GetPixels();

 private:
  uint32_t width_, height_;
  std::vector<uint8_t> pixels_;
};

// Returns null if the file can't be decoded. May be called on any thread.
std::shared_ptr<Image> DecodeImage(const std::string& path, Image::Info::ColorType color, Image::Info::AlphaType alpha);

// `quality` ranges from 0 to 100. May be called on any thread.
bool EncodeImage(const std::shared_ptr<Image>& image, Image::Format format, int quality, const std::string& path);

}  // namespace velmosdk::utils::graphics

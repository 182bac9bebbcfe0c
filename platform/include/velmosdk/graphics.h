#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace velmosdk::utils::graphics {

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
  uint8_t* GetPixels();  // writable; 4 bytes a pixel, alpha in byte 3, rows packed

 private:
  uint32_t width_, height_;
  std::vector<uint8_t> pixels_;
};

// Any thread.
std::shared_ptr<Image> DecodeImage(const std::string& path, Image::Info::ColorType color,
                                   Image::Info::AlphaType alpha);  // null: not decodable
bool EncodeImage(const std::shared_ptr<Image>& image, Image::Format format, int quality,
                 const std::string& path);  // quality 0 to 100

}  // namespace velmosdk::utils::graphics

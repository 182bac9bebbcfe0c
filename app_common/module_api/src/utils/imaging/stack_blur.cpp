#include "utils/imaging/stack_blur.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstring>

namespace velmo_common::utils {
namespace {

// A pixel is read as a little-endian word, which puts alpha in the top byte.
using Pixel = uint32_t;
constexpr unsigned kColours = 3;
constexpr unsigned kAlpha = 3;
constexpr unsigned kBitsPerChannel = 8;

constexpr uint32_t Channel(Pixel pixel, unsigned channel) { return (pixel >> (kBitsPerChannel * channel)) & 0xFF; }

// This many neighbouring rows or columns are blurred together, so that the compiler can vectorize across them.
constexpr size_t kLanes = 32;
using Lanes = std::array<Pixel, kLanes>;

// Replaces the division by the window's total weight with `(sum * multiplier) >> shift`.
struct Scale {
  uint32_t multiplier;
  unsigned shift;
};

// The shift for a total weight of 1. It grows by one whenever the weight doubles.
constexpr unsigned kMinShift = 9;

// Computes the entry of the standard StackBlur tables. Rounding the multiplier up keeps uniform areas unchanged. The
// shift is at most 24 and the result fits in a byte, so the product fits in 32 bits.
Scale ScaleForRadius(unsigned radius) {
  const uint32_t weight = (radius + 1) * (radius + 1);
  unsigned shift = kMinShift;
  for (uint32_t rest = weight; rest > 1; rest /= 2) ++shift;
  return {((uint32_t{1} << shift) + weight - 1) / weight, shift};
}

// Up to kLanes parallel lines of an image. Both steps are in bytes.
struct Strip {
  uint8_t* first;
  size_t lines, line_step;
  size_t length, pixel_step;

  // Reads the pixel at `position` of each line. Positions past the end read the last pixel.
  void Load(size_t position, Lanes& lanes) const {
    const uint8_t* source = first + std::min(position, length - 1) * pixel_step;
    if (IsOneBlock()) {
      std::memcpy(lanes.data(), source, sizeof lanes);
    } else {
      for (size_t i = 0; i < lines; ++i) std::memcpy(&lanes[i], source + i * line_step, sizeof(Pixel));
    }
  }

  void Store(size_t position, const Lanes& lanes) const {
    uint8_t* target = first + position * pixel_step;
    if (IsOneBlock()) {
      std::memcpy(target, lanes.data(), sizeof lanes);
    } else {
      for (size_t i = 0; i < lines; ++i) std::memcpy(target + i * line_step, &lanes[i], sizeof(Pixel));
    }
  }

  bool IsOneBlock() const { return lines == kLanes && line_step == sizeof(Pixel); }
};

// The weighted sums S of a window that slides along each line p. With triangle weights, the second difference of S
// involves only three pixels:
//
//   S(x + 1) - 2 S(x) + S(x - 1) = p(x - radius - 1) - 2 p(x) + p(x + radius + 1)
class Window {
 public:
  // Starts with a window that contains only `edge`.
  Window(const Lanes& edge, unsigned radius) : scale_(ScaleForRadius(radius)) {
    for (unsigned c = 0; c < kColours; ++c) {
      for (size_t i = 0; i < kLanes; ++i) sum_[c][i] = Channel(edge[i], c) * (radius + 1) * (radius + 1);
    }
  }

  void Slide(const Lanes& behind, const Lanes& centre, const Lanes& ahead) {
    for (size_t i = 0; i < kLanes; ++i) {
      for (unsigned c = 0; c < kColours; ++c) {
        slope_[c][i] += Channel(behind[i], c) - 2 * Channel(centre[i], c) + Channel(ahead[i], c);
        sum_[c][i] += slope_[c][i];
      }
    }
  }

  // Returns `centre` with its colours replaced by the window's averages.
  Lanes Average(const Lanes& centre) const {
    Lanes result;
    for (size_t i = 0; i < kLanes; ++i) {
      const uint32_t alpha = Channel(centre[i], kAlpha);
      result[i] = alpha << (kBitsPerChannel * kAlpha);
      for (unsigned c = 0; c < kColours; ++c) {
        result[i] |= std::min((sum_[c][i] * scale_.multiplier) >> scale_.shift, alpha) << (kBitsPerChannel * c);
      }
    }
    return result;
  }

 private:
  const Scale scale_;
  uint32_t sum_[kColours][kLanes];
  uint32_t slope_[kColours][kLanes] = {};  // Negative values wrap around, which cancels out in the sums.
};

void BlurStrip(const Strip& strip, unsigned radius) {
  Lanes edge{}, centre{}, ahead{};
  strip.Load(/*position=*/0, edge);

  // Slide from position -radius, where the window covers only the repeated edge, to position 0.
  Window window(edge, radius);
  for (size_t position = 1; position <= radius; ++position) {
    strip.Load(position, ahead);
    window.Slide(edge, edge, ahead);
  }

  // The ring keeps the original values of the last radius + 1 pixels, which have been overwritten in the image.
  Lanes ring[kMaxBlurRadius + 1];
  std::fill_n(ring, radius + 1, edge);
  for (size_t position = 0, oldest = 0; position < strip.length; ++position) {
    strip.Load(position, centre);
    strip.Load(position + radius + 1, ahead);
    strip.Store(position, window.Average(centre));
    window.Slide(ring[oldest], centre, ahead);
    ring[oldest] = centre;
    oldest = oldest == radius ? 0 : oldest + 1;
  }
}

}  // namespace

void StackBlurRgba(uint8_t* pixels, unsigned width, unsigned height, unsigned radius) {
  if (width == 0 || height == 0) return;
  radius = std::min(radius, kMaxBlurRadius);
  const size_t stride = sizeof(Pixel) * width;
  for (size_t y = 0; y < height; y += kLanes) {
    BlurStrip({pixels + y * stride, std::min(kLanes, height - y), stride, width, sizeof(Pixel)}, radius);
  }
  for (size_t x = 0; x < width; x += kLanes) {
    BlurStrip({pixels + x * sizeof(Pixel), std::min(kLanes, width - x), sizeof(Pixel), height, stride}, radius);
  }
}

}  // namespace velmo_common::utils

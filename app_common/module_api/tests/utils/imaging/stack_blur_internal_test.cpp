/*
 * Compares StackBlurRgba byte for byte with a slow reference that sums the weighted neighbours of
 * each pixel. The reference makes one pass in a given direction, and two passes give the full
 * blur. Further tests cover uniform images, radii beyond the maximum and images without pixels.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <random>
#include <vector>

#include "utils/imaging/stack_blur.h"

namespace velmo_common::utils {
namespace {

using Bytes = std::vector<uint8_t>;

// Multiplying by multiplier and shifting right by shift stands in for dividing by the weight sum
// (radius + 1)^2. For radius 2 that is 456 / 4096, or about 1 / 9.
struct TableRow {
  int radius, multiplier, shift;
};
// Rows of the standard StackBlur tables.
constexpr TableRow kTable[] = {{0, 512, 9},   {1, 512, 11},  {2, 456, 12},  {3, 512, 13},  {4, 328, 13},  {5, 456, 14},
                               {10, 271, 15}, {16, 454, 17}, {25, 388, 18}, {49, 420, 20}, {254, 259, 24}};

// Computes one pass directly from its definition, in the direction (dx, dy).
Bytes ReferencePass(const Bytes& in, int width, int height, int dx, int dy, const TableRow& row) {
  // Gives the byte offset of a pixel; coordinates outside the image are clamped, so edge pixels
  // repeat.
  const auto at = [&](int x, int y) {
    return 4 * (std::clamp(y, 0, height - 1) * width + std::clamp(x, 0, width - 1));
  };
  Bytes out = in;
  for (int i = 0; i < width * height; ++i) {
    uint64_t sums[3] = {};
    for (int k = -row.radius; k <= row.radius; ++k) {
      const uint8_t* pixel = &in[at(i % width + k * dx, i / width + k * dy)];
      for (int c = 0; c < 3; ++c) sums[c] += (row.radius + 1 - std::abs(k)) * pixel[c];
    }
    for (int c = 0; c < 3; ++c) {
      // Colour is capped at the pixel's own alpha, which the pass leaves unchanged.
      out[4 * i + c] = std::min<uint64_t>(sums[c] * row.multiplier >> row.shift, in[4 * i + 3]);
    }
  }
  return out;
}

TEST(StackBlur, EqualsTheTriangleWeightedSum) {
  std::mt19937 random(1);
  // Some sizes are far smaller than the window, while 530 exceeds the widest one, 2 * 254 + 1 =
  // 509.
  const std::pair<int, int> sizes[] = {{1, 1}, {1, 40}, {40, 1}, {32, 32}, {67, 35}, {530, 2}, {2, 530}};
  for (const auto& [width, height] : sizes) {
    for (const TableRow& row : kTable) {
      Bytes pixels(4 * width * height);
      for (uint8_t& byte : pixels) byte = random();
      // The horizontal pass must come first, because rounding and capping after each pass make the
      // order matter.
      const Bytes expected = ReferencePass(ReferencePass(pixels, width, height, 1, 0, row), width, height, 0, 1, row);
      StackBlurRgba(pixels.data(), width, height, row.radius);
      EXPECT_EQ(pixels, expected) << width << " x " << height << ", radius " << row.radius;
    }
  }
}

// The value 255 gives the largest product, so this also detects overflow.
TEST(StackBlur, KeepsUniformImagesAtEveryRadius) {
  const Bytes uniform = {255, 254, 1, 255, 255, 254, 1, 255};
  for (unsigned radius = 0; radius <= kMaxBlurRadius + 2; ++radius) {
    Bytes pixels = uniform;
    StackBlurRgba(pixels.data(), 2, 1, radius);
    EXPECT_EQ(pixels, uniform) << radius;
  }
}

TEST(StackBlur, LeavesEmptyImagesUntouched) {
  // With alpha 0, processing this pixel would cap its colours to 0, so an unwanted write would
  // show.
  const Bytes original = {9, 9, 9, 0};
  Bytes pixels = original;
  StackBlurRgba(pixels.data(), 0, 1, 3);
  StackBlurRgba(pixels.data(), 1, 0, 3);
  EXPECT_EQ(pixels, original);
}

}  // namespace
}  // namespace velmo_common::utils

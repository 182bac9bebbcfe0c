/*
 * Checks that images survive encoding and decoding, that damaged or huge input gives null, and
 * that a failed encode leaves no file. The fixture writes the bytes of each input to a file in the
 * client's folder and decodes that. Encoded produces JPEG data, which several tests then cut or
 * patch. Limits on memory are judged by the peak use of the whole process.
 */
#include "velmosdk/graphics.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <cstdio>
#include <fstream>
#include <iterator>

#include "testing/client.h"
#include "util/crypto.h"

namespace velmosdk::utils::graphics {
namespace {

// A PNG with two pixels: half-transparent red and opaque blue.
constexpr char kPng[] =
    "iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAYAAAD0In+KAAAAEUlEQVR42mP4z8DQwMDw/z8ADX4DfpfxiD8AAAAASUVORK5CYII=";

long PeakMegabytes() {
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  // Linux reports kilobytes. The value is a high-water mark that does not fall again, so a
  // difference shows only growth beyond the earlier peak.
  return usage.ru_maxrss / 1024;
}

struct Graphics : testing::Test {
  std::shared_ptr<Image> Decode(const std::string& bytes) {
    std::remove(path.c_str());  // truncating and rewriting the file would wait for the disk
    // The temporary stream is closed at the end of the statement, so the data is written out
    // before DecodeImage opens the file.
    std::ofstream(path, std::ios::binary) << bytes;
    return DecodeImage(path, Image::Info::kColorTypeDefault, Image::Info::kAlphaTypeDefault);
  }
  std::string Encoded(uint32_t width, uint32_t height) {
    auto image = std::make_shared<Image>(width, height);
    // Each pixel is four bytes, red, green, blue and alpha. Only green is set, and alpha stays 0,
    // which JPEG cannot store: decoding gives 255.
    for (uint32_t i = 0; i < width * height * 4; ++i) image->GetPixels()[i] = i % 4 == 1 ? 200 : 0;
    EXPECT_TRUE(EncodeImage(image, Image::kFormatJpeg, 90, path));
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
  }

  platform_test::Client client;
  // Uses client, which must therefore be declared first.
  const std::string path = client.folder + "/image";
};

TEST_F(Graphics, DecodesPng) {
  auto image = Decode(util::crypto::Decode64(kPng));
  ASSERT_TRUE(image);
  EXPECT_EQ(image->GetWidth(), 2u);
  EXPECT_EQ(image->GetHeight(), 1u);
  std::vector<uint8_t> pixels(image->GetPixels(), image->GetPixels() + 8);
  // Colors are not multiplied by alpha: the half-transparent red keeps its 255.
  EXPECT_EQ(pixels, (std::vector<uint8_t>{255, 0, 0, 128, 0, 0, 255, 255}));
}

TEST_F(Graphics, EncodesAndDecodesJpeg) {
  auto image = Decode(Encoded(5, 3));
  ASSERT_TRUE(image);
  EXPECT_EQ(image->GetWidth(), 5u);
  EXPECT_EQ(image->GetHeight(), 3u);
  // The last of 5 x 3 = 15 pixels has index 14 and starts at byte 56. JPEG is lossy, hence the
  // tolerance of 8.
  const uint8_t* last = image->GetPixels() + 14 * 4;
  EXPECT_NEAR(last[0], 0, 8);
  EXPECT_NEAR(last[1], 200, 8);
  EXPECT_EQ(last[3], 255);
}

TEST_F(Graphics, ReturnsNullForDamagedFiles) {
  for (const std::string& whole : {util::crypto::Decode64(kPng), Encoded(64, 64)}) {
    ASSERT_TRUE(Decode(whole));
    // Cuts off at least 13 bytes. The last 12 bytes of a PNG are its end chunk, so a shorter cut
    // would leave all the pixel data in place.
    for (size_t length = 0; length < whole.size() - 12; ++length) {
      EXPECT_FALSE(Decode(whole.substr(0, length))) << length;
    }
    for (size_t at = 0; at < whole.size(); ++at) {  // any result is acceptable, as long as nothing crashes
      std::string damaged = whole;
      damaged[at] = static_cast<char>(~damaged[at]);
      Decode(damaged);
    }
  }
  EXPECT_FALSE(DecodeImage(client.folder, Image::Info::kColorTypeDefault, Image::Info::kAlphaTypeDefault));
}

TEST_F(Graphics, RefusesHugeImagesBeforeAllocating) {
  // Both headers claim 15800 x 15800 pixels.
  const std::string png = util::crypto::Decode64("iVBORw0KGgoAAAANSUhEUgAAPbgAAD24CAYAAAB6eeROAAAACklEQVQ=");
  std::string jpeg = Encoded(8, 8);
  // The frame header starts with the marker (2 bytes), its length (2) and the precision (1), so
  // height and width follow at offset 5, two bytes each. 0x3DB8 is 15800. At four bytes per pixel
  // such an image would need about 950 MB.
  jpeg.replace(jpeg.find("\xFF\xC0") + 5, 4, "\x3D\xB8\x3D\xB8");

  const long before = PeakMegabytes();
  EXPECT_FALSE(Decode(png));
  EXPECT_FALSE(Decode(jpeg));
  EXPECT_LT(PeakMegabytes() - before, 100);
}

TEST_F(Graphics, StopsDecodingAProgressiveJpegWhereItsDataEnds) {
  std::string jpeg = Encoded(8, 8);
  const size_t frame = jpeg.find("\xFF\xC0"), scan = jpeg.find("\xFF\xDA");
  jpeg[frame + 1] = '\xC2';                        // progressive
  // At four bytes per pixel this would take about 256 MB, so allocating for the whole image would
  // break the limit of 100 checked below.
  jpeg.replace(frame + 5, 4, "\x1F\xFF\x1F\xFF");  // 8191 x 8191 pixels, which is within the size limit
  // With three components the scan header has 14 bytes: marker, length, component count, two bytes
  // per component, then the first coefficient at offset 11, the last at 12 and one more byte.
  jpeg[scan + 12] = 0;                             // the first scan may hold only DC coefficients
  jpeg.resize(scan + 14);                          // no data follows the scan's header

  const long before = PeakMegabytes();
  EXPECT_FALSE(Decode(jpeg));
  EXPECT_LT(PeakMegabytes() - before, 100);
}

TEST_F(Graphics, FailedEncodeReturnsFalseAndLeavesNoFile) {
  auto image = std::make_shared<Image>(2, 2);
  EXPECT_FALSE(EncodeImage(nullptr, Image::kFormatJpeg, 90, path));
  EXPECT_FALSE(EncodeImage(image, Image::kFormatJpeg, 90, client.folder + "/missing/image"));
  EXPECT_FALSE(EncodeImage(std::make_shared<Image>(0, 0), Image::kFormatJpeg, 90, path));
  EXPECT_FALSE(std::ifstream(path)) << "no remains of a file that failed";
}

}  // namespace
}  // namespace velmosdk::utils::graphics

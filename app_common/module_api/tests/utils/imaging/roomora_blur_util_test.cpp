#include "module_api/utils/imaging/roomora_blur_util.h"

#include <gmock/gmock.h>

#include <climits>
#include <fstream>
#include <thread>

#include "testing/client.h"
#include "util/crypto.h"
#include "util/file.h"
#include "velmosdk/graphics.h"

namespace {

using namespace testing;
using platform_test::Client;

// PNG files of 32 x 16 pixels, in Base64.

// Every pixel is (250, 130, 50) with alpha 128.
constexpr char kTranslucent[] =
    "iVBORw0KGgoAAAANSUhEUgAAACAAAAAQCAYAAAB3AH1ZAAAAI0lEQVR42mP41WTUMJCYYdQBow4YdcCoA0YdMOqAUQcMtAMArctcPR2bsroAAA"
    "AASUVORK5CYII=";
// The same colour, with alpha 255 in the left half and 10 in the right half.
constexpr char kSoftEdge[] =
    "iVBORw0KGgoAAAANSUhEUgAAACAAAAAQCAYAAAB3AH1ZAAAAJklEQVR42mP41WT0n0LMRQlmGHXAqANGHTDqgFEHjDpg1AED7QAAjDhlPdsYor"
    "UAAAAASUVORK5CYII=";
// White, with alpha 255 in the left half and 0 in the right half.
constexpr char kHardEdge[] =
    "iVBORw0KGgoAAAANSUhEUgAAACAAAAAQCAYAAAB3AH1ZAAAAI0lEQVR42mP4TzlgoAQzjDpg1AGjDhh1wKgDRh0w6oCBdgAA1jL5W1tC1ZAAAA"
    "AASUVORK5CYII=";

std::string WriteSource(const Client& client, const char* base64) {
  const std::string path = client.folder + "/source.png";
  std::ofstream(path, std::ios::binary) << util::crypto::Decode64(base64);
  return path;
}

// Blurs the image and returns the colour in column `x` of the file that was written.
std::vector<double> BlurredColour(const Client& client, const char* base64, int radius, int x) {
  const std::string target = client.folder + "/target.jpg";
  GenerateBlurImageFile(WriteSource(client, base64), target, radius);
  const auto image = velmosdk::utils::graphics::DecodeImage(target, {}, {});
  if (!image) return {};
  return {image->GetPixels() + 4 * x, image->GetPixels() + 4 * x + 3};
}

// Allows for JPEG compression.
auto IsAbout(double red, double green, double blue) { return Pointwise(DoubleNear(4), {red, green, blue}); }

TEST(BlurImageFile, TranslucentPixelsKeepTheirColour) {
  Client client;
  for (int radius : {-1, 0, 5, 50, 254, INT_MAX}) {
    EXPECT_THAT(BlurredColour(client, kTranslucent, radius, 16), IsAbout(250, 130, 50)) << radius;
    EXPECT_THAT(BlurredColour(client, kSoftEdge, radius, 16), IsAbout(250, 130, 50)) << radius;
  }
}

TEST(BlurImageFile, TransparentPixelsCountAsBlack) {
  Client client;
  // At radius 3, the two transparent neighbours of column 14 have 3 of the 16 weights.
  EXPECT_THAT(BlurredColour(client, kHardEdge, 3, 14), IsAbout(207, 207, 207));
  EXPECT_THAT(BlurredColour(client, kHardEdge, 3, 16), IsAbout(0, 0, 0));
  EXPECT_THAT(BlurredColour(client, kHardEdge, -1, 14), IsAbout(255, 255, 255));
}

TEST(BlurImageFile, LogsFailuresAndStillCallsBack) {
  Client client;
  const std::string missing = client.folder + "/missing/a.png", target = client.folder + "/target.jpg";
  std::vector<std::string> paths;
  GenerateBlurImageFileAsync(missing, target, 5, [&](std::string from, const std::string& to) { paths = {from, to}; });
  GenerateBlurImageFileAsync(WriteSource(client, kTranslucent), missing, 5, nullptr);
  EXPECT_THAT(paths, IsEmpty());
  client.Run();
  EXPECT_THAT(paths, ElementsAre(missing, target));
  EXPECT_FALSE(util::file::IsFileExist(target));
  EXPECT_THAT(client.TakeLog(1), ElementsAre("decode failed", "encode failed"));
}

TEST(BlurImageFile, CallsBackOnTheMainThreadAfterWritingTheFile) {
  Client client(Client::kRealTime);
  std::thread::id callback_thread;
  GenerateBlurImageFileAsync(WriteSource(client, kTranslucent), client.folder + "/target.jpg", 5,
                             [&](std::string, const std::string& target) {
                               EXPECT_TRUE(util::file::IsFileExist(target));
                               callback_thread = std::this_thread::get_id();
                             });
  while (callback_thread == std::thread::id()) client.Run(1);
  EXPECT_EQ(callback_thread, std::this_thread::get_id());
}

}  // namespace

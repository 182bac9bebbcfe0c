/*
 * Checks the cover picture of a recording in three parts: the request to the render service, the
 * loading of logo and background from the resource folder, and the decryption of a stored cover.
 * The first test inspects recorded model calls, while the others work on real files. Pictures or
 * data that can't be read are expected as null pointers.
 */
#include "module_api/utils/recording/cover_image.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "build_settings.h"
#include "framework/models/image_render.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"
#include "util/crypto.h"
#include "velmosdk/environment.h"
#include "velmosdk/graphics.h"

namespace velmo_common::utils::record {
namespace {

TEST(CoverImage, SendsTheTextAndASizeToTheRenderService) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0x71F1F731_id, R"({meeting_code}\n{meeting_time}\n{creator_nick_name})"}};
  // The raw nickname holds a backslash and an n, not a line break. The template's own \n sequences
  // become line breaks, but the nickname's has to survive as typed. The time lies 3909 seconds
  // into a UTC day, hence 01:05:09.
  GenerateCoverImageItem item{"123", 1709341509, R"(corp\nina)", "Title", "", 800, 0, "c.png"};
  GenerateCoverImage(item);
  // Height 0 makes the first request use 1920 by 1080 and ignore the width of 800. Once both are
  // set, they are used as given.
  item.height = 600;
  GenerateCoverImage(item);

  const auto requests = client.Calls(models::image_render::kRenderCover);
  ASSERT_EQ(requests.size(), 2u);
  EXPECT_EQ(requests[0], Variant(VariantMap{{"title", "Title"},
                                            {"content", "123\n2024/03/02 01:05:09\ncorp\\nina"},
                                            {"width", 1920},
                                            {"height", 1080},
                                            {"save_path", "c.png"}}));
  EXPECT_EQ(requests[1]["width"], 800);
  EXPECT_EQ(requests[1]["height"], 600);
  EXPECT_THAT(client.TakeLog(), testing::Each(testing::Not(testing::HasSubstr("c.png"))));
}

TEST(CoverImage, LoadsTheLogoAndTheBackgroundFromTheResources) {
  using velmosdk::utils::graphics::Image;
  platform_test::Client client;
  const std::string folder = velmosdk::utils::environment::GetResourceDirectory() + "/raw/";
  std::filesystem::create_directories(folder);
  // The platform encodes only JPEG, and its decoder ignores the file's extension.
  const auto write_picture = [&](const char* name, uint32_t width) {
    return EncodeImage(std::make_shared<Image>(width, 1), Image::kFormatJpeg, 90, folder + name);
  };
  // Different widths tell the two pictures apart after decoding.
  ASSERT_TRUE(write_picture("local_record_image_logo.png", 2));
  ASSERT_TRUE(write_picture("local_record_image_background.png", 3));

  std::shared_ptr<Image> logo, background;
  GetRecordCoverImage(logo, background);
  ASSERT_TRUE(logo && background);
  EXPECT_EQ(logo->GetWidth(), 2u);
  EXPECT_EQ(background->GetWidth(), 3u);

  std::filesystem::remove(folder + "local_record_image_logo.png");
  // Both pointers still hold the earlier pictures, so the missing logo has to be reset to null
  // without stopping the background.
  GetRecordCoverImage(logo, background);
  EXPECT_EQ(logo, nullptr);
  EXPECT_NE(background, nullptr);
}

TEST(CoverImage, DecryptsOnlyIntactFiles) {
  platform_test::Client client;
  // The explicit length keeps the leading NUL, which would otherwise end the string at once.
  const std::string path = client.folder + "/cover", picture("\0\r\nPNG", 6);
  EXPECT_EQ(DecryptRecordCoverImageData(path), nullptr);
  EXPECT_EQ(DecryptRecordCoverImageData(client.folder), nullptr);
  // The temporary stream closes at the end of the statement, so the data is written before the
  // next line reads it.
  std::ofstream(path, std::ios::binary) << util::crypto::EncryptAes(picture, build_settings::kRecordCoverKey);
  EXPECT_THAT(DecryptRecordCoverImageData(path), testing::Pointee(picture));
  std::ofstream(path, std::ios::app) << "x";
  EXPECT_EQ(DecryptRecordCoverImageData(path), nullptr);
}

}  // namespace
}  // namespace velmo_common::utils::record

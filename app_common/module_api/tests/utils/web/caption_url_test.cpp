/*
 * Checks that a caption URL keeps its path but moves to the configured web host, and that text
 * which is not a URL is logged and leaves the last good value in place.
 */
#include "module_api/utils/web/caption_url.h"

#include <gmock/gmock.h>

#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"

namespace velmo_common::utils::caption {
namespace {

TEST(CaptionUrl, KeepsTheLastValidUrlOnTheWebHost) {
  platform_test::Client client;
  web::SetWebHost("own.example");
  EXPECT_EQ(GetWholeCaptionUrl(), "https://own.example/v2/captions");
  SetWholeCaptionUrl("https://other.example/all");
  SetWholeCaptionUrl("nonsense");
  EXPECT_EQ(GetWholeCaptionUrl(), "https://own.example/all");
  EXPECT_THAT(client.TakeLog(1), testing::ElementsAre("url is Invalidnonsense"));
}

}  // namespace
}  // namespace velmo_common::utils::caption

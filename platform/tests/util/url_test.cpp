/*
 * Checks that a query parameter is joined with the right separator and goes before any fragment.
 */
#include "util/url.h"

#include <gtest/gtest.h>

namespace util::url {
namespace {

TEST(AddQueryParamToUrl, ChoosesTheSeparatorAndInsertsBeforeTheFragment) {
  // A question mark after the # belongs to the fragment, so the third URL has no query yet and
  // gets its own. The value is inserted as given: its space is not encoded.
  struct {
    std::string url, result;
  } cases[] = {
      {"https://velmo.com/a", "https://velmo.com/a?k=v w"},
      {"https://velmo.com/a?b=1", "https://velmo.com/a?b=1&k=v w"},
      {"https://velmo.com/#/page?b=1", "https://velmo.com/?k=v w#/page?b=1"},
      {"https://velmo.com/?b=1#top", "https://velmo.com/?b=1&k=v w#top"},
  };
  for (const auto& [url, result] : cases) EXPECT_EQ(AddQueryParamToUrl(url, "k", "v w"), result);
}

TEST(AppendQueryParams, ReturnsOnlyTheSuffix) {
  EXPECT_EQ(AppendQueryParams("https://velmo.com", "k", "v"), "?k=v");
  EXPECT_EQ(AppendQueryParams("https://velmo.com?a=1", "k", "v"), "&k=v");
}

}  // namespace
}  // namespace util::url

#include "module_api/utils/web/web_urls.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmo_common::utils::web {
namespace {

TEST(WebUrls, MoveToTheHostThatTheClientHasChosen) {
  struct {
    std::string url, moved;
  } const cases[] = {
      {"http://a.example/x/y?z=1", "https://w.example/x/y?z=1"},
      {"https://a.example:8080/x", "https://w.example/x"},
      {"https://a.example?z=/1", "https://w.example?z=/1"},
      {"https://a.example#top", "https://w.example#top"},
      {"https://a.example", "https://w.example"},
      {"HTTPS://a.example/x", "HTTPS://a.example/x"},
      {"ftp://a.example/x", "ftp://a.example/x"},
      {"/x", "/x"},
  };
  platform_test::Client client;
  const std::string& host = GetWebHost();
  SetHost("s.example");
  SetHost("");
  EXPECT_EQ(host, "s.example");
  for (const auto& [url, moved] : cases) {
    SetWebHost("w.example");
    EXPECT_EQ(ReviseWebUrl(url), moved);
    SetWebHost("");
    EXPECT_EQ(ReviseWebUrl(url), url);
  }
  EXPECT_EQ(GetWebHost(), "s.example");
}

}  // namespace
}  // namespace velmo_common::utils::web

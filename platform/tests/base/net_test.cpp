#include "base/net.h"

#include <gmock/gmock.h>

namespace base::net {
namespace {

using testing::Pair;

TEST(Url, ParsesSchemeHostPathAndQuery) {
  struct {
    std::string input, scheme, host, path, query;
  } cases[] = {
      {"https://velmo.com", "https", "velmo.com", "", ""},
      {"HTTP://WWW.Velmo.COM:8080/A/b?X=1#top", "http", "www.velmo.com", "/A/b", "X=1"},
      {"velmo://page/inmeeting?code=7", "velmo", "page", "/inmeeting", "code=7"},
      {"https://velmo.com?next=https://other.org/a?b#c?d", "https", "velmo.com", "", "next=https://other.org/a?b"},
      {"https://velmo.com#/a?b", "https", "velmo.com", "", ""},
      {"https://velmo.com/a b\n会议%?q=\"ü\"", "https", "velmo.com", "/a b\n会议%", "q=\"ü\""},  // already decoded
  };
  for (const auto& [input, scheme, host, path, query] : cases) {
    auto url = URL::From(input);
    ASSERT_TRUE(url) << input;
    EXPECT_EQ(url->GetScheme(), scheme);
    EXPECT_EQ(url->GetHost(), host);
    EXPECT_EQ(url->GetPath(), path);
    EXPECT_EQ(url->GetQuery(), query);
    EXPECT_EQ(url->IsWebAddress(), scheme != "velmo");
  }
}

// The parser must report the host that a browser would contact, or reject the URL.
TEST(Url, ResistsHostSpoofing) {
  using namespace std::string_literals;
  struct {
    std::string input, host;  // an empty host means that the URL is rejected
  } cases[] = {
      {"https://velmo.com@evil.org/", ""},
      {"https://user:word@velmo.com/", ""},
      {"https://velmo.com\\@evil.org/", "velmo.com"},
      {"https://evil.org\\.velmo.com/", "evil.org"},
      {"https://evil.org?@velmo.com/", "evil.org"},
      {"https://evil.org#.velmo.com/", "evil.org"},
      {"https://evil.org;.velmo.com/", ""},
      {"https://velmo.com.evil.org/", "velmo.com.evil.org"},
      {"https://evilvelmo.com/", "evilvelmo.com"},
      {"https://velmo.com./", "velmo.com."},
      {"https://evil%2Eorg%2F.velmo.com/", ""},
      {"https://velmo%2Ecom/", ""},
      {"https://evil.org\t.velmo.com/", ""},
      {"https://velmo.com\n.evil.org/", ""},
      {"https://velmo.com\0.evil.org/"s, ""},
      {"https://velmo.com .evil.org/", ""},
      {"https://velmo。com/", ""},
      {"https://[::1]/", ""},
      {"https://2130706433/", "127.0.0.1"},
      {"https://velmo.com:80:evil.org/", ""},
      {"https://velmo.com:evil/", ""},
      {"https://:443/", ""},
      {"https:///velmo.com/", ""},
      {"https:/velmo.com/", ""},
      {"https:velmo.com", ""},
      {"//velmo.com/", ""},
      {"velmo.com", ""},
      {"://velmo.com", ""},
      {" https://velmo.com", ""},
      {"javascript:alert(1)//https://velmo.com", ""},
      {"javascript:a://velmo.com", ""},
      {"file://velmo.com/x", ""},
      {"", ""},
  };
  for (const auto& [input, host] : cases) {
    auto url = URL::From(input);
    EXPECT_EQ(url ? url->GetHost() : "", host) << input;
  }
}

TEST(Url, ReturnsQueryParamsWithoutDecoding) {
  auto url = URL::From("https://velmo.com/?a=1&a=2&&empty=&flag&next=x%3D1=y+z");
  EXPECT_EQ(url->GetQueryParam("a"), "1");
  EXPECT_EQ(url->GetQueryParam("missing"), "");
  EXPECT_THAT(url->GetQueryParams(),
              testing::ElementsAre(Pair("a", "1"), Pair("empty", ""), Pair("flag", ""), Pair("next", "x%3D1=y+z")));
}

}  // namespace
}  // namespace base::net

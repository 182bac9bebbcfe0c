#include "module_api/utils/web/domains.h"

#include <gtest/gtest.h>
#include <regex.h>

#include <algorithm>
#include <cctype>

#include "build_settings.h"
#include "testing/client.h"
#include "utils/web/deceiving_hosts.h"

namespace velmo_common::utils::web {
namespace {

const std::string kOwn = build_settings::kWebHost;

std::string ToUpper(std::string host) {
  // Takes an unsigned char because toupper() is undefined for negative values.
  std::transform(host.begin(), host.end(), host.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return host;
}

// Pages on these hosts receive login tickets.
TEST(Domains, RecognizesTheServicesOwnHosts) {
  const std::string hosts[] = {
      kOwn,
      build_settings::kPortalHost,
      std::string("work.") + build_settings::kPortalHost2,
      build_settings::kOverseasHost,
      std::string("web.") + build_settings::kOverseasHost,
  };
  for (const std::string& host : hosts) {
    // In "/a:b@c" the slash ends the host, so ":" and "@" after it must not be read as port or
    // user info.
    for (const std::string rest : {"", ":8443", "/a:b@c", ":8443/x"}) {
      EXPECT_TRUE(IsVelmoDomain(host + rest)) << host << rest;
      EXPECT_TRUE(IsVelmoUrl("https://" + host + rest)) << host << rest;
    }
  }
  EXPECT_TRUE(IsVelmoUrl("HTTPS://" + ToUpper(kOwn) + "/x"));
}

TEST(Domains, RejectsLookalikeUrls) {
  for (const std::string& host : DeceivingHosts(kOwn)) {
    EXPECT_FALSE(IsVelmoDomain(host)) << host;
    EXPECT_FALSE(IsVelmoUrl("https://" + host)) << host;
  }
  for (const std::string url : {"//", "ftp://", "javascript://", "javascript:https://", "https:/", "x https://"}) {
    EXPECT_FALSE(IsVelmoUrl(url + kOwn)) << url;
  }
  EXPECT_FALSE(IsVelmoDomain(ToUpper(kOwn)));  // A parsed host is always in lower case.
}

// regexec() also finds a match in the middle of a host, so each pattern has to anchor itself.
bool Matches(const std::string& host, const std::string& pattern) {
  regex_t regex;
  EXPECT_EQ(regcomp(&regex, pattern.c_str(), REG_EXTENDED), 0);
  const bool matches = regexec(&regex, host.c_str(), 0, nullptr, 0) == 0;
  regfree(&regex);
  return matches;
}

TEST(Domains, WebViewTrustsSubdomainsOfTheConfiguredDomains) {
  using namespace build_settings;
  const auto& hosts = GetDefaultSkipSecurityCheckHostList();
  const std::string domains[] = {kCompanyDomain, kPortalDomain, kProductDomain, kOverseasDomain};
  // Patterns and domains are paired by index below, so their order must agree too.
  ASSERT_EQ(hosts.size(), std::size(domains));
  for (size_t i = 0; i < hosts.size(); ++i) {
    EXPECT_TRUE(Matches("a.b." + domains[i], hosts[i])) << hosts[i];
    EXPECT_FALSE(Matches("evil" + domains[i], hosts[i])) << hosts[i];
    EXPECT_FALSE(Matches("a." + domains[i] + ".evil.example", hosts[i])) << hosts[i];
    // Replaces the last dot by "x", as in "a.b" to "axb". A pattern with an unescaped dot would
    // match this.
    const size_t dot = domains[i].rfind('.');
    EXPECT_FALSE(Matches("a." + domains[i].substr(0, dot) + "x" + domains[i].substr(dot + 1), hosts[i]));
  }
}

TEST(Domains, PrefixesPathsWithTheRegionForTheLanguage) {
  platform_test::Client client;
  // With no language set, the path gets the "/sg" prefix; "en-us" adds none.
  EXPECT_EQ(PreHandleUrl("/x"), "/sg/x");
  client.settings["meeting.setting.language"] = "zh-tc";
  EXPECT_EQ(PreHandleUrl("/x"), "/hk/x");
  client.settings["meeting.setting.language"] = "en-us";
  EXPECT_EQ(PreHandleUrl("/x"), "/x");
}

}  // namespace
}  // namespace velmo_common::utils::web

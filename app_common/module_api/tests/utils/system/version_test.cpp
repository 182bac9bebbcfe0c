/*
 * Checks the comparison of four-part versions and the text shown as the product version. That text
 * combines the package version with the build number of the file version, and an interceptor may
 * replace it beforehand or observe it afterwards.
 */
#include "module_api/utils/system/version.h"

#include <gtest/gtest.h>

#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"
#include "util/deviceinfo.h"
#include "util/interceptor.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::version {
namespace {

TEST(CompareVersion, ComparesFourNumbers) {
  // Parts compare as numbers: 10 is above 4, 02 equals 2, and -3 is below 3. Both sides need four
  // numbers, so even two three-part versions are not comparable with each other.
  const struct {
    const char *a, *b;
    CompareResult result;
  } kCases[] = {
      {"1.2.3.4", "1.2.3.10", CompareResult::kLower},        {"2.0.0.0", "1.9.9.9", CompareResult::kHigher},
      {"1.02.3.4", "1.2.3.4", CompareResult::kEqual},        {"1.2.-3.4", "1.2.3.4", CompareResult::kLower},
      {"1.2.3", "1.2.3.4", CompareResult::kNotComparable},   {"1.2.3", "1.2.4", CompareResult::kNotComparable},
      {"1.2.x.4", "1.2.3.4", CompareResult::kNotComparable}, {"1.2..4", "1.2.3.4", CompareResult::kNotComparable},
  };
  for (const auto& test : kCases) EXPECT_EQ(CompareVersion(test.a, test.b), test.result) << test.a << " and " << test.b;
}

class Host : public util::interceptor::IMethodInterceptor {
 public:
  bool BeforeCall(const std::string& key, const Variant* args, Variant* result) override {
    // Returning true makes the value set here the final result. With an empty version the normal
    // computation goes on, and AfterCall then receives its outcome.
    if (!version.empty()) *result = version;
    return !version.empty();
  }
  void AfterCall(const std::string& key, const Variant* args, const Variant& result) override {
    reported = result.AsStr();
  }

  std::string version, reported;
};

TEST(ProductVersion, IsShownWithItsBuildNumber) {
  platform_test::Client client;
  client.Answer(util::deviceinfo::GetFileVersion, "5.6.7.8");
  client.Answer(velmosdk::utils::environment::PackageVersion, "");
  EXPECT_EQ(GetShowProductVersion(), "5.6.7(8)");
  EXPECT_EQ(GetBundleShortVersion(), "5.6.7");

  client.Answer(velmosdk::utils::environment::PackageVersion, "6.0");
  EXPECT_EQ(GetShowProductVersion(), "6.0(8)");
  EXPECT_EQ(GetBundleShortVersion(), "6.0");

  Host host;
  client.Answer(util::interceptor::GetInterceptor, &host);
  EXPECT_EQ(GetShowProductVersion(), "6.0(8)");
  EXPECT_EQ(host.reported, "6.0(8)");
  host.version = "of the host";
  EXPECT_EQ(GetShowProductVersion(), "of the host");
}

}  // namespace
}  // namespace velmo_common::utils::version

#include "module_api/framework/replace_string_interceptor.h"

#include <gmock/gmock.h>

#include "testing/client.h"

namespace velmo {
namespace {

TEST(ReplaceStringInterceptor, AppliesAllRulesInOrder) {
  platform_test::Client client;
  ReplaceStringInterceptor interceptor;
  interceptor.AddReplaceRule("b", "y");
  interceptor.AddReplaceRule("ab", "x");
  interceptor.AddReplaceRule("ab", "refused");
  interceptor.AddReplaceRule("gone", "");

  const std::string untouched = "1 2 3";
  for (int time = 0; time < 2; ++time) {  // The second pass uses the cache.
    EXPECT_EQ(interceptor.GetString("abb"), "xy");
    EXPECT_EQ(interceptor.GetString("gone"), "");
    EXPECT_EQ(&interceptor.GetString(untouched), &untouched);
  }
  EXPECT_THAT(client.TakeLog(), testing::ElementsAre("already has key:abplease check!"));

  interceptor.Clear();
  EXPECT_EQ(interceptor.GetString("abb"), "abb");
}

}  // namespace
}  // namespace velmo

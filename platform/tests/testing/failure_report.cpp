// A test program that fails on purpose. CTest checks that its output lists only the failed test's unanswered call.
#include <gtest/gtest.h>

#include "framework/models/members.h"
#include "framework/module.h"
#include "testing/client.h"

namespace {

bool Call(models::members::Call function) {
  return framework::module::GetAppModuleModel(models::kMembers)->Call(function);
}

TEST(FailureReport, Passes) {
  platform_test::Client client;
  EXPECT_FALSE(Call(models::members::kGetDisplayName));
}

TEST(FailureReport, Fails) {
  platform_test::Client client;
  client.Answer(models::members::kGetSelf, true);
  EXPECT_TRUE(Call(models::members::kGetSelf));
  EXPECT_TRUE(Call(models::members::kGetUserCount));
}

}  // namespace

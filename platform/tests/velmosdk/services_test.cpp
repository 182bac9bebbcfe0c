#include "velmosdk/services.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmosdk {
namespace {

// The service must copy the task, because the caller destroys it after the call.
TEST(NetworkDetectService, RecordsACopyOfTheTask) {
  platform_test::Client client;
  INetworkDetectService* service = nullptr;
  QueryNetworkDetectService(&service);
  ASSERT_TRUE(service);
  {
    NetworkDetectTaskInfo task;
    task.target_address = "host";
    service->AddTask(&task, 0);
  }
  EXPECT_EQ(client.Last("INetworkDetectService::AddTask")["task"]["target_address"], "host");
}

}  // namespace
}  // namespace velmosdk

#include "module_api/utils/diagnostics/ruvia.h"

#include <gmock/gmock.h>

#include <thread>

#include "testing/client.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::ruvia {
namespace {

using platform_test::Map;
using testing::ElementsAre;

TEST(Ruvia, SendsCopiesFromTheMainThread) {
  platform_test::Client client;
  std::thread([] {
    LogEvent("a");
    LogEventWithProperty("b", "", "v");
    std::map<std::string, std::string> properties{{"k", "v"}};
    LogEventWithProperties("c", properties);
    properties["k"] = "changed";
  }).join();
  EXPECT_THAT(client.calls, ElementsAre());

  client.Run();
  EXPECT_THAT(client.Calls("IToolService::LogEvent"),
              ElementsAre(Map(R"({"name": "a", "properties": {}})"), Map(R"({"name": "b", "properties": {"": "v"}})"),
                          Map(R"({"name": "c", "properties": {"k": "v"}})")));
}

TEST(Ruvia, DropsTheEventIfTheToolServiceIsGone) {
  platform_test::Client client;
  LogEvent("a");
  client.Answer(velmosdk::utils::service::GetToolService, nullptr);
  client.Run();
  EXPECT_THAT(client.Calls("IToolService::LogEvent"), ElementsAre());
}

}  // namespace
}  // namespace velmo_common::utils::ruvia

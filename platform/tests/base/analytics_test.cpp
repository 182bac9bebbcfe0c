/*
 * Logs one event through each of the four analytics functions and checks what the client recorded.
 */
#include "base/analytics.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace base::analytics {
namespace {

TEST(Analytics, RecordsEventsWithTheirProperties) {
  platform_test::Client client;
  std::map<std::string, std::string> properties{{"a", "1"}, {"b", "2"}};
  LogEvent("plain");
  LogEventWithProperty("one", "a", "1");
  LogEventWith2Properties("two", "a", "1", "b", "2");
  LogEventWithProperties("table", std::move(properties));
  // The map must survive the std::move() above, since it serves as the expected value below.
  EXPECT_EQ(properties.size(), 2u);

  ASSERT_EQ(client.events.size(), 4u);
  EXPECT_TRUE(client.events[0].properties.empty());
  EXPECT_EQ(client.events[1].properties.size(), 1u);
  // Two separate pairs and a whole map must be recorded alike.
  for (size_t i : {2, 3}) EXPECT_EQ(client.events[i].properties, properties);
  EXPECT_EQ(client.calls.size(), 4u);
}

}  // namespace
}  // namespace base::analytics

#include "windows/sockets.h"

#include <gtest/gtest.h>

#include <cstring>
#include <string>
#include <vector>

#include "testing/client.h"

namespace windows {
namespace {

TEST(Sockets, ResolveOnlyTheLocalHostName) {
  platform_test::Client client;
  client.computer.host_name = "desk";
  client.computer.addresses = {"no address", "10.1.2.3", "10.1.2.4"};
  char name[5];
  ASSERT_EQ(gethostname(name, sizeof name), 0);
  ::hostent* host = gethostbyname(name);
  ASSERT_TRUE(host);
  std::vector<std::string> addresses;
  for (char** entry = host->h_addr_list; *entry; ++entry) {
    in_addr address;
    ASSERT_EQ(host->h_length, static_cast<int>(sizeof address));
    std::memcpy(&address, *entry, sizeof address);
    addresses.push_back(inet_ntoa(address));
  }
  EXPECT_EQ(addresses, (std::vector<std::string>{"10.1.2.3", "10.1.2.4"}));

  EXPECT_EQ(gethostbyname("elsewhere"), nullptr);
  EXPECT_NE(gethostname(name, 4), 0);
  EXPECT_STREQ(name, "des");
  client.computer.addresses.clear();
  EXPECT_EQ(gethostbyname("desk"), nullptr);
}

}  // namespace
}  // namespace windows

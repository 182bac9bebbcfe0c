#include "module_api/utils/system/network.h"

#include <gmock/gmock.h>

#include "testing/client.h"
#include "velmosdk/meeting_service.h"
#include "velmosdk/services.h"
#include "windows/sockets.h"

namespace velmo_common::utils {
namespace {

using platform_test::Map;
using testing::ElementsAre;

TEST(Proxy, ReturnsTheSettingsOfTheRequestedKind) {
  platform_test::Client client;
  std::vector<std::pair<int, bool>> asked;
  client.Answer(&velmosdk::INetworkProxyService::GetSettings,
                [&](int32_t kind, bool detect, velmosdk::NetworkProxySettings& settings) {
                  asked.emplace_back(kind, detect);
                  settings = {true, false, 4, 5, 6, "proxy.example", 65000, "ann", "secret", false};
                });
  Variant out = Map(R"({"stale": 1})");
  for (const char* json : {R"({"detect_type": true})", R"({"type": 2, "detect_type": true})", "7"}) {
    const Variant request = Map(json);
    EXPECT_TRUE(proxy::GetProxy(&request, &out));
  }
  EXPECT_TRUE(proxy::GetProxy(nullptr, &out));
  EXPECT_EQ(asked, (decltype(asked){{0, true}, {2, false}, {0, false}, {0, false}}));
  EXPECT_EQ(out, Map(R"({"save": true, "enable": false, "type": 4, "mode": 5, "scope": 6, "server": "proxy.example",
                         "port": 65000, "username": "ann", "password": "secret", "auto_detect": false})"));
}

TEST(Proxy, LeavesTheResultUnchangedOnFailure) {
  platform_test::Client client;
  const Variant unknown_kind = VariantMap{{"type", 3}};
  Variant out = "kept";
  EXPECT_FALSE(proxy::GetProxy(&unknown_kind, &out));
  EXPECT_FALSE(proxy::GetProxy(nullptr, nullptr));
  client.Answer(&velmosdk::utils::service::GetNetworkProxyService, nullptr);
  EXPECT_FALSE(proxy::GetProxy(nullptr, &out));
  EXPECT_EQ(out, "kept");
}

TEST(NetworkDetector, AnyStreamCounts) {
  platform_test::Client client;
  const std::pair<velmosdk::MeetingStreamState, bool> cases[] = {{{}, false},
                                                                 {{2}, true},
                                                                 {{0, 2}, true},
                                                                 {{0, 0, true}, true},
                                                                 {{0, 0, false, true}, true},
                                                                 {{0, 0, false, false, true}, true}};
  Variant out;
  for (const auto& [state, expected] : cases) {
    client.Answer(&velmosdk::IMeetingService::GetStreamState, state);
    EXPECT_TRUE(networkdetector::GetIsHasStream(nullptr, &out));
    EXPECT_EQ(out, expected);
  }
  client.Answer(&velmosdk::utils::service::GetMeetingService, nullptr);
  EXPECT_TRUE(networkdetector::GetIsHasStream(nullptr, &out));
  EXPECT_EQ(out, false);
}

TEST(IpAddress, IsTheFirstAddressAndSurvivesFailures) {
  platform_test::Client client;
  client.computer.addresses = {"192.0.2.7", "192.0.2.8"};
  std::string address;
  velmo::GetIpAddress(address);
  client.computer.addresses = {};
  velmo::GetIpAddress(address);
  client.Answer(&windows::WSAStartup, 10091);
  velmo::GetIpAddress(address);
  EXPECT_EQ(address, "192.0.2.7");
  EXPECT_THAT(client.TakeLog(1), ElementsAre("get hostname failed!", "WSAStartup failed!"));
  EXPECT_EQ(client.Calls("windows::WSACleanup").size(), 2u);
}

TEST(IpAddress, CopiesAtMostFourBytes) {
  platform_test::Client client;
  char bytes[16] = {10, 1, 2, 3};
  char* list[] = {bytes, nullptr};
  hostent host{nullptr, nullptr, AF_INET6, sizeof bytes, list};
  client.Answer(&windows::gethostbyname, &host);
  std::string address;
  velmo::GetWinIpAddress(address);
  EXPECT_EQ(address, "10.1.2.3");
}

}  // namespace
}  // namespace velmo_common::utils

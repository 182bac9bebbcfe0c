/*
 * Derives both answers from one test, whether the stage's computer has an address, so by default
 * the connection state and the network type agree.
 */
#include "util/networkinfo.h"

#include "testing/outside.h"

namespace util::networkinfo {
namespace {

bool IsConnected() { return !platform_test::CurrentStage().computer.addresses.empty(); }

}  // namespace

NetworkInfo GetActiveNetworkInfo() { return OUTSIDE(networkinfo::GetActiveNetworkInfo, NetworkInfo{IsConnected()}); }

std::string GetNetworkTypeStr() {
  return OUTSIDE(networkinfo::GetNetworkTypeStr, IsConnected() ? "ethernet" : "unknown");
}

}  // namespace util::networkinfo

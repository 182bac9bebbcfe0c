#pragma once

#include <string>

namespace util::networkinfo {

struct NetworkInfo {
  bool available = false;
};

NetworkInfo GetActiveNetworkInfo();

// Returns "unknown", "wifi", "2G", "3G", "4G", "5G" or "ethernet".
std::string GetNetworkTypeStr();

}  // namespace util::networkinfo

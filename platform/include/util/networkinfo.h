#pragma once

#include <string>

namespace util::networkinfo {

struct NetworkInfo {
  bool available = false;
};

NetworkInfo GetActiveNetworkInfo();
std::string GetNetworkTypeStr();  // "unknown", "wifi", "2G", "3G", "4G", "5G" or "ethernet"

}  // namespace util::networkinfo

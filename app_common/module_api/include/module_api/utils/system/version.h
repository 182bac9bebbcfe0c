#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

namespace velmo_common::utils {

namespace version {

enum class CompareResult : int {
  kLower = -1,
  kEqual = 0,
  kHigher = 1,
  kNotComparable = 2,
};

// Compares versions of four numbers, such as "5.2.3.10" and "5.2.3.4". Others are not comparable.
VELMO_EXPORT CompareResult CompareVersion(const std::string& a, const std::string& b);

VELMO_EXPORT std::string GetShowProductVersion();  // for the user: "5.2.3(410)"
VELMO_EXPORT std::string GetBundleShortVersion();  // "5.2.3"
VELMO_EXPORT int64_t GetAppVersionCode();          // 0

// The company that signs the client's files, in its older and in its present spelling.
VELMO_EXPORT std::string KavrelSignature();
VELMO_EXPORT std::string KavrelSignatureNew();

VELMO_EXPORT bool CheckUpgradeEnable();            // false
VELMO_EXPORT std::string GetDeviceManufacturer();  // ""

}  // namespace version

namespace meeting_info {
VELMO_EXPORT std::string
GetProductVersion();  // "5.2.3.410", of the running program's file; empty when it has none. Any thread
}

}  // namespace velmo_common::utils

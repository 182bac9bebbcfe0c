#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// Reports the product's version and compares version numbers.
namespace velmo_common::utils {

namespace version {

enum class CompareResult : int {
  kLower = -1,
  kEqual = 0,
  kHigher = 1,
  kNotComparable = 2,
};

// Compares two four-part versions, such as "5.2.3.10" and "5.2.3.4". Returns kHigher if `a` is newer, and
// kNotComparable if either does not have four parts or a compared part is not a number.
VELMO_EXPORT CompareResult CompareVersion(const std::string& a, const std::string& b);

// Returns the version to show to the user, for example "5.2.3(410)".
VELMO_EXPORT std::string GetShowProductVersion();

// Returns the first three parts of the version, for example "5.2.3".
VELMO_EXPORT std::string GetBundleShortVersion();

// Always returns 0.
VELMO_EXPORT int64_t GetAppVersionCode();

// These return the old and the current name of the company that signs the client's files.
VELMO_EXPORT std::string KavrelSignature();
VELMO_EXPORT std::string KavrelSignatureNew();

// Always returns false.
VELMO_EXPORT bool CheckUpgradeEnable();

// Always returns an empty string.
VELMO_EXPORT std::string GetDeviceManufacturer();

}  // namespace version

namespace meeting_info {

// Returns the file version of the running executable, for example "5.2.3.410", or an empty string if it has none.
// Thread-safe.
VELMO_EXPORT std::string GetProductVersion();

}  // namespace meeting_info

}  // namespace velmo_common::utils

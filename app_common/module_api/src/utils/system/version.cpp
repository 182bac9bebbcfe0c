#include "module_api/utils/system/version.h"

#include <algorithm>
#include <vector>

#include "build_settings.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/text/number_text.h"
#include "util/deviceinfo.h"
#include "util/interceptor.h"
#include "util/stringhelp.h"
#include "utils/system/executable_path.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils {

using util::stringhelp::Split;
using velmosdk::utils::environment::PackageVersion;

namespace version {
namespace {

constexpr size_t kPartCount = 4;
constexpr char kShowVersionKey[] = "VELMO_CUTILS_VERSION::GetShowProductVersion";

// Returns whether `part` consists of digits with an optional leading "-".
bool IsNumber(const std::string& part) {
  const size_t digits = part.rfind('-', 0) == 0 ? 1 : 0;
  return !part.empty() && part.find_first_not_of("0123456789", digits) == std::string::npos;
}

std::string MakeShowVersion() {
  const std::string package_version = PackageVersion();
  const std::string file_version = meeting_info::GetProductVersion();
  const std::vector<std::string> parts = Split(file_version, ".");
  if (!package_version.empty()) return parts.empty() ? package_version : package_version + "(" + parts.back() + ")";
  if (parts.size() != kPartCount) return file_version;
  return parts[0] + "." + parts[1] + "." + parts[2] + "(" + parts[3] + ")";
}

}  // namespace

CompareResult CompareVersion(const std::string& a, const std::string& b) {
  const std::vector<std::string> parts_a = Split(a, ".");
  const std::vector<std::string> parts_b = Split(b, ".");
  if (parts_a.size() != kPartCount || parts_b.size() != kPartCount) return CompareResult::kNotComparable;
  for (size_t i = 0; i < kPartCount; ++i) {
    if (!IsNumber(parts_a[i]) || !IsNumber(parts_b[i])) return CompareResult::kNotComparable;
    const int number_a = StringToInt32(parts_a[i]);
    const int number_b = StringToInt32(parts_b[i]);
    if (number_a != number_b) return number_a > number_b ? CompareResult::kHigher : CompareResult::kLower;
  }
  return CompareResult::kEqual;
}

std::string GetShowProductVersion() {
  auto* interceptor = util::interceptor::GetInterceptor();  // The host application may override the version.
  Variant result;
  if (interceptor && interceptor->BeforeCall(kShowVersionKey, /*args=*/nullptr, &result)) return result.AsStr();
  const std::string version = MakeShowVersion();
  if (interceptor) interceptor->AfterCall(kShowVersionKey, /*args=*/nullptr, version);
  return version;
}

std::string GetBundleShortVersion() {
  std::string version = PackageVersion();
  if (version.empty()) version = meeting_info::GetProductVersion();
  std::vector<std::string> parts = Split(version, ".");
  parts.resize(std::min<size_t>(parts.size(), 3));
  return util::stringhelp::Join(parts, ".");
}

int64_t GetAppVersionCode() { return 0; }

std::string KavrelSignature() { return build_settings::kCompanyNameOld; }
std::string KavrelSignatureNew() { return build_settings::kCompanyName; }

bool CheckUpgradeEnable() { return false; }
std::string GetDeviceManufacturer() { return ""; }

}  // namespace version

std::string meeting_info::GetProductVersion() {
  struct Cached {
    const std::string version =
        util::deviceinfo::GetFileVersion(util::stringhelp::UnicodeToUtf8(utils::GetExecutablePath()));
  };
  return ProcessSingleton<Cached>::Get().version;
}

}  // namespace velmo_common::utils

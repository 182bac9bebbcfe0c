/*
 * Reads display options that a web address carries in its own query and writes them as booleans
 * into the caller's map. Both parsers want an address that begins with "http" and a decimal
 * number, whose two lowest bits they split into two flags. One decodes the whole address before
 * parsing it, the other only the parameter's value.
 */
#include "module_api/utils/web/navigation_style.h"

#include "base/net.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/text/number_text.h"
#include "util/crypto.h"
#include "util/stringhelp.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using base::net::URL;
using util::crypto::UrlDecode;

constexpr uint64_t kFirstBit = 1, kSecondBit = 2;

bool IsHttpUrl(const std::string& url) {
  if (util::stringhelp::StartsWith(url, "http")) return true;
  VELMO_LOG(Warning) << "no http or https url";
  return false;
}

}  // namespace

bool ParseNavigateStyleFromUrl(const std::string& url, Variant* style) {
  const std::string decoded = UrlDecode(url);  // Some URLs arrive fully encoded, including the query.
  if (!IsHttpUrl(decoded)) return false;
  const auto parsed = URL::From(decoded);
  const std::string value = parsed ? parsed->GetQueryParam("wv_navigate_style") : "";
  if (!IsDecimalNumberString(value)) return false;
  // The value 1 gives true and false, 2 gives false and true, and 3 sets both; higher bits are
  // ignored.
  const uint64_t bits = StringToUint64(value);
  style->Set("is_support_set_open_in_app_state", (bits & kFirstBit) != 0);
  style->Set("open_in_app_state", (bits & kSecondBit) != 0);
  return true;
}

bool ParseUIStyleOfWVSetting(const std::string& url, Variant* style) {
  if (!IsHttpUrl(url)) return false;
  const auto parsed = URL::From(url);
  // True does not prove that `style` was filled, so callers also have to check that a key is
  // present.
  if (!parsed) return true;
  const std::string value = UrlDecode(parsed->GetQueryParam("vel_wv_setting"));
  if (!IsDecimalNumberString(value)) {
    VELMO_LOG(Trace) << "no vel_wv_setting param.";
    return false;
  }
  const uint64_t bits = StringToUint64(value);
  // Zero counts as no setting, so the caller's own choice stays in force instead of two false
  // flags.
  if (bits == 0) {
    VELMO_LOG(Trace) << "vel_wv_setting_val == 0.";
    return false;
  }
  style->Set("is_need_login_state", (bits & kFirstBit) != 0);
  style->Set("is_open_by_browser", (bits & kSecondBit) != 0);
  return true;
}

}  // namespace velmo

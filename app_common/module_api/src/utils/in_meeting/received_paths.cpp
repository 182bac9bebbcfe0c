/*
 * Decides from the text alone whether a received path could reach another computer or a device.
 * The path checks first normalize the text, so that different spellings compare equal, and then
 * look at its prefix and at its folder and file names.
 */
#include "utils/in_meeting/received_paths.h"

#include <algorithm>
#include <vector>

#include "util/convert.h"
#include "util/stringhelp.h"
#include "utils/foundation/one_of.h"

namespace velmo_common::utils {
namespace {

using util::convert::ToLower;
using util::stringhelp::StartsWith;

constexpr const char* kFileSchemes[] = {"file", "search-ms"};
constexpr const char* kDevices[] = {"con", "prn", "aux", "nul", "conin$", "conout$"};
constexpr const char* kPorts[] = {"com", "lpt"};

// Windows also accepts the superscripts 1, 2 and 3.
constexpr const char* kPortNumbers[] = {"0", "1", "2", "3",        "4",        "5",       "6",
                                        "7", "8", "9", "\xC2\xB9", "\xC2\xB2", "\xC2\xB3"};

// Returns `path` in lower case, with forward slashes, and without the characters that URL parsers or the shell skip.
std::string Normalize(const std::string& path) {
  std::string normalized;
  for (const char c : ToLower(path)) {
    const bool is_leading_blank = normalized.empty() && static_cast<unsigned char>(c) <= ' ';
    if (is_leading_blank || c == '"' || c == '\t' || c == '\r' || c == '\n') continue;
    // Code that takes C strings stops at a null character, so what follows it must not influence
    // the result.
    if (c == '\0') break;
    normalized += c == '\\' ? '/' : c;
  }
  return normalized;
}

// Returns the position of a colon before the first separator, or npos.
size_t FindPrefixColon(const std::string& normalized) { return normalized.substr(0, normalized.find('/')).find(':'); }

constexpr size_t kDriveColon = 1;

}  // namespace

bool IsNetworkOrDevicePath(const std::string& path) {
  std::string rest = Normalize(path);
  if (StartsWith(rest, "//") || StartsWith(rest, "/?\?/")) return true;

  const size_t colon = FindPrefixColon(rest);
  if (colon == kDriveColon) {
    // What follows the drive is checked by name: "C:\docs\nul.txt" leaves "/docs/nul.txt", whose
    // last part is a device.
    rest.erase(0, colon + 1);
  } else if (colon != std::string::npos) {
    const std::string scheme = rest.substr(0, colon);
    return IsOneOf(scheme, kFileSchemes) || IsDeviceName(scheme);
  }
  const std::vector<std::string> names = util::stringhelp::Split(rest, "/");
  return std::any_of(names.begin(), names.end(), IsDeviceName);
}

std::string SafeUrl(const std::string& url) { return IsNetworkOrDevicePath(url) ? "" : url; }

bool HasUrlScheme(const std::string& path) {
  const size_t colon = FindPrefixColon(Normalize(path));
  return colon != std::string::npos && colon != kDriveColon;
}

bool IsDeviceName(const std::string& name) {
  std::string stem = ToLower(name.substr(0, name.find_first_of(".:")));
  // Trailing blanks are ignored: "nul .txt" has the stem "nul ", which becomes "nul". If the stem
  // is all blanks, npos + 1 wraps to 0 and the whole stem is erased.
  stem.erase(stem.find_last_not_of(' ') + 1);
  constexpr size_t kPortLength = 3;
  // The second substr() would throw for a stem shorter than three characters, but the port
  // comparison before it has then already failed.
  return IsOneOf(stem, kDevices) ||
         (IsOneOf(stem.substr(0, kPortLength), kPorts) && IsOneOf(stem.substr(kPortLength), kPortNumbers));
}

}  // namespace velmo_common::utils

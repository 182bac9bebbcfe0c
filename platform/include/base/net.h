#pragma once

#include <map>
#include <memory>
#include <string>

namespace base::net {

// A URL library stands behind it. The host decides who gets login tickets, so its parse is strict. Compare it as a
// whole: "velmo.com.evil.org" and "evilvelmo.com" are hosts of their own, and so is a name with a closing dot.
class URL {
 public:
  // Null unless it is scheme://host…; null too with a user part ("host@other") or a host of anything but letters,
  // digits, dots, hyphens and underscores. A port may follow, and then any text: callers parse addresses that they
  // decoded before.
  static std::unique_ptr<URL> From(const std::string& address);
  bool IsWebAddress() const;      // http or https
  std::string GetScheme() const;  // lower case
  std::string GetHost() const;    // lower case, without the port; a backslash ends it like a slash
  std::string GetPath() const;    // from the first "/" up to "?" or "#"
  std::string GetQuery() const;   // between "?" and "#"
  // Names and values as they stand in the address, not decoded. Of equal names the first counts.
  std::string GetQueryParam(const std::string& name) const;  // "" when missing
  std::map<std::string, std::string> GetQueryParams() const;

 private:
  URL() = default;
  std::string scheme_, host_, path_, query_;
};

}  // namespace base::net

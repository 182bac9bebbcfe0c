#pragma once

#include <map>
#include <memory>
#include <string>

namespace base::net {

// A parsed URL. Parsing is strict, because the host decides which pages receive login tickets. Always compare the whole
// host: "velmo.com.evil.org", "evilvelmo.com" and "velmo.com." all differ from "velmo.com".
class URL {
 public:
  // Returns null unless `address` starts with scheme://host. Also returns null if it has user info ("host@other"), or
  // if the host contains anything but letters, digits, dots, hyphens and underscores. After the optional port any
  // characters are accepted, because callers parse URLs that they have already decoded.
  static std::unique_ptr<URL> From(const std::string& address);

  bool IsWebAddress() const;      // True for http and https.
  std::string GetScheme() const;  // In lower case.
  std::string GetHost() const;    // In lower case, without the port. A backslash ends it like a slash.
  std::string GetPath() const;    // From the "/" or "\\" after the host up to "?" or "#".
  std::string GetQuery() const;   // Between "?" and "#".

  // These do not decode names or values. If a name occurs twice, the first value wins. GetQueryParam() returns "" for a
  // missing parameter.
  std::string GetQueryParam(const std::string& name) const;
  std::map<std::string, std::string> GetQueryParams() const;

 private:
  URL() = default;
  std::string scheme_, host_, path_, query_;
};

}  // namespace base::net

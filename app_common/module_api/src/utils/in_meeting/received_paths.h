#pragma once

#include <string>

// Checks for paths and URLs that come from other participants. On Windows, merely testing whether a file on a share
// exists blocks the thread and logs the user in to that server. None of these functions accesses the file system.
namespace velmo_common::utils {

// Returns whether `path` may lead to another computer or to a device. That is the case if it:
//
// - starts with two separators of either kind, or with "\??\";
// - contains a device name; or
// - is a "file:" or "search-ms:" URL. Returns false for other URLs.
bool IsNetworkOrDevicePath(const std::string& path);

// Returns `url`, or an empty string if IsNetworkOrDevicePath() is true for it.
std::string SafeUrl(const std::string& url);

// Returns whether `path` starts with a URL scheme. A drive letter is not a scheme.
bool HasUrlScheme(const std::string& path);

// Returns whether Windows reads the file or folder name `name` as a device, such as "NUL" or "com1.txt".
bool IsDeviceName(const std::string& name);

}  // namespace velmo_common::utils

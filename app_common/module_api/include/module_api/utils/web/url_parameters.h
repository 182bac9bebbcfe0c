#pragma once

#include <string>

#include "module_api/export.h"

// Builds the query parameters that describe the client to the service's web pages. Main thread only.
namespace velmo_common::utils::web {

// Appends parameters for the client version, operating system, device, account and language. Does nothing if `url` has
// a scheme other than http and https, because another application would receive them. The host is not checked, so use
// this only for the service's own pages.
VELMO_EXPORT void AddCommonParam(std::string& url);

// Returns the user's language as a web language code, such as "zh-CN" or "en".
VELMO_EXPORT std::string GetWebLanguage();

// Converts a client language code, such as "en-us", to a web language code. Returns "zh-CN" for an unknown code.
VELMO_EXPORT std::string ConvertToWebLanguage(std::string language);

// Returns "?lang=en" if the user's language is English, and otherwise an empty string. Use it for pages that support
// only Chinese and English.
VELMO_EXPORT std::string GetLanguageParam();

// Returns the name of a network type, such as "wifi" or "5G", or an empty string if `id` is not recognized.
VELMO_EXPORT std::string GetNetworkTypeStrById(int id);

// Returns `url` up to the first "?", "#" or "%". Use it for logging, because the rest may contain a login ticket.
VELMO_EXPORT std::string WithoutQuery(const std::string& url);

}  // namespace velmo_common::utils::web

#pragma once

#include <string>

#include "module_api/export.h"

// What the service's pages learn from their address about the client that opens them. Main looper.
namespace velmo_common::utils::web {

// Adds version, system, device, account and language.
VELMO_EXPORT void AddCommonParam(std::string& url);

VELMO_EXPORT std::string GetWebLanguage();  // the user's language as the pages name it: "zh-CN", "en" ...
// From the client's own name for a language, such as "en-us". An unknown one counts as Chinese.
VELMO_EXPORT std::string ConvertToWebLanguage(std::string language);
VELMO_EXPORT std::string GetLanguageParam();  // for the pages that know Chinese and English only: "?lang=en" or nothing

VELMO_EXPORT std::string GetNetworkTypeStrById(int id);  // "wifi", "5G" ...; empty when unknown

// The address as it may stand in the log: up to its query or "#" part, which can hold the user's login ticket.
VELMO_EXPORT std::string WithoutQuery(const std::string& url);

}  // namespace velmo_common::utils::web

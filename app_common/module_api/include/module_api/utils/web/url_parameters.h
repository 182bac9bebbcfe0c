#pragma once

#include <string>

// What the service's pages learn from their address about the client that opens them. Main looper.
namespace velmo_common::utils::web {

// Adds version, system, device, account and language.
void AddCommonParam(std::string& url);

std::string GetWebLanguage();  // the user's language as the pages name it: "zh-CN", "en" ...
// From the client's own name for a language, such as "en-us". An unknown one counts as Chinese.
std::string ConvertToWebLanguage(std::string language);
std::string GetLanguageParam();  // for the pages that know Chinese and English only: "?lang=en" or nothing

std::string GetNetworkTypeStrById(int id);  // "wifi", "5G" ...; empty when unknown

// The address as it may stand in the log: up to its query or "#" part, which can hold the user's login ticket.
std::string WithoutQuery(const std::string& url);

}  // namespace velmo_common::utils::web

/*
 * Prepares a nested value for the log by walking its arrays and maps recursively and changing its
 * own copy.
 */
#include "utils/web/log_values.h"

#include <string>
#include <utility>

#include "module_api/utils/web/url_parameters.h"

namespace velmo_common::utils::web {
namespace {

bool NamesSecret(const std::string& key) {
  for (const char* word : {"password", "pwd", "token", "ticket", "auth_code"}) {
    // Matches anywhere in the key, so "access_token" and "pwd_md5" both count.
    if (key.find(word) != std::string::npos) return true;
  }
  return false;
}

}  // namespace

Variant WithoutSecrets(Variant value) {
  if (const std::string text = value.AsStr(); text.find("://") != std::string::npos) return WithoutQuery(text);
  for (Variant& element : value.AsArray()) element = WithoutSecrets(std::move(element));
  for (auto& [key, member] : value.AsMap()) {
    // The key decides first, so a masked string is not examined as a URL.
    member = member.IsString() && NamesSecret(key) ? Variant("***") : WithoutSecrets(std::move(member));
  }
  return value;
}

}  // namespace velmo_common::utils::web

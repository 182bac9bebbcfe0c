#include "module_api/framework/replace_string_interceptor.h"

#include <utility>

#include "module_api/utils/foundation/log.h"
#include "util/stringhelp.h"

namespace velmo {

void ReplaceStringInterceptor::AddReplaceRule(const std::string& from, const std::string& to) {
  const bool added = rules_.emplace(from, to).second;
  if (!added) VELMO_LOG(Error) << "already has key:" << from << "please check!";
}

void ReplaceStringInterceptor::Clear() {
  rules_.clear();
  cache_.clear();
}

const std::string& ReplaceStringInterceptor::GetString(const std::string& text) {
  if (rules_.empty()) return text;
  auto cached = cache_.find(text);
  if (cached == cache_.end()) {
    std::string changed = text;
    for (const auto& [from, to] : rules_) changed = util::stringhelp::ReplaceAll(std::move(changed), from, to);
    cached = cache_.emplace(text, changed == text ? std::nullopt : std::make_optional(changed)).first;
  }
  return cached->second ? *cached->second : text;
}

}  // namespace velmo

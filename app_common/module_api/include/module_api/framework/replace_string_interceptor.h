#pragma once

#include <map>
#include <optional>
#include <string>

#include "framework/interceptor.h"
#include "module_api/export.h"

namespace velmo {

// Replaces substrings, such as the name of an edition, in the client's strings before they reach the views. Register it
// with framework::module::GetModuleInterceptorService(). Main thread only.
class VELMO_EXPORT ReplaceStringInterceptor : public framework::module::IResourceInterceptor {
 public:
  // Adds a rule, unless there is already one for `from`. Results are cached once there is a rule, so a further rule
  // does not affect strings that GetString() has processed since then.
  void AddReplaceRule(const std::string& from, const std::string& to);

  // Removes all rules and cached results.
  void Clear();

  // Applies all rules to `text`, in lexicographic order of `from`. Returns a reference either to `text` itself or to a
  // cached string that stays valid until Clear().
  const std::string& GetString(const std::string& text) override;

 private:
  std::map<std::string, std::string> rules_;
  std::map<std::string, std::optional<std::string>> cache_;  // Keyed by input. Nullopt means unchanged.
};

}  // namespace velmo

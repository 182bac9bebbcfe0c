#pragma once

#include <map>
#include <optional>
#include <string>

#include "framework/interceptor.h"
#include "module_api/export.h"

namespace velmo {

// Puts other words into the client's texts on their way to the views, such as the name of an edition. The client
// registers it with framework::module::GetModuleInterceptorService(). Main looper.
class VELMO_EXPORT ReplaceStringInterceptor : public framework::module::IResourceInterceptor {
 public:
  // Texts that were asked for before keep their words until Clear. A second rule for `from` is refused.
  void AddReplaceRule(const std::string& from, const std::string& to);
  void Clear();

  // The text with all rules applied, in the order of the words that they replace. The answer is `text` itself, or kept
  // here until Clear.
  const std::string& GetString(const std::string& text) override;

 private:
  std::map<std::string, std::string> rules_;
  std::map<std::string, std::optional<std::string>> answers_;  // by text; empty: no rule changes it
};

}  // namespace velmo

/*
 * Resolves strings and colors by looking first at the values set on the current stage and then at
 * the provider's own implementation. Strings also pass through the resource interceptors. The
 * app's provider is a raw pointer in an atomic, and GetAppResourceProvider() replaces null with an
 * EmptyProvider, so callers get a usable object.
 */
#include "framework/resource_provider.h"

#include <atomic>
#include <cstdlib>

#include "framework/app_module.h"
#include "framework/interceptors.h"
#include "testing/outside.h"
#include "testing/process_wide.h"
#include "util/stringhelp.h"

namespace framework {
namespace {

constexpr int kHex = 16;

class EmptyProvider : public ResourceProviderBase {
 public:
  bool ChangeLanguage(const char* language) override { return false; }

 protected:
  int32_t GetImpColor(int32_t id) override { return 0; }
  const std::string& GetImpString(int32_t id) override { return util::stringhelp::GetEmptyString(); }
};

struct AppProvider {
  std::atomic<IResourceProvider*> provider{nullptr};
  void Reset() { provider = nullptr; }
};

// Looks up a resource that the test has set. Returns null if there is none.
template <class Table, class Key>
const typename Table::mapped_type* Find(const Table& table, const Key& key) {
  auto found = table.find(key);
  return found == table.end() ? nullptr : &found->second;
}

}  // namespace

const std::string& ResourceProviderBase::GetString(int32_t id) {
  const std::string* text = Find(platform_test::CurrentStage().texts, id);
  if (!text) text = &GetImpString(id);
  // Each interceptor receives the text returned by the one before it, so registration order
  // matters. Only a pointer is kept, so the string an interceptor returns must outlive this call.
  module::ForEachInterceptor(&module::Interceptors::resource, [&](auto* it) { text = &it->GetString(*text); });
  return *text;
}

int32_t ResourceProviderBase::GetColor(int32_t id) {
  const int32_t* color = Find(platform_test::CurrentStage().colors, id);
  return color ? *color : GetImpColor(id);
}

// Parses the text as hexadecimal: "ff8000" gives 16744448. Parsing stops at the first character
// that is not a hex digit.
uint32_t ResourceProviderBase::GetThemeColor(const std::string& token) {
  return static_cast<uint32_t>(std::strtoul(GetThemeColorStr(token).c_str(), nullptr, kHex));
}

const std::string& ResourceProviderBase::GetThemeColorStr(const std::string& token) {
  const std::string* color = Find(platform_test::CurrentStage().theme_colors, token);
  return color ? *color : util::stringhelp::GetEmptyString();
}

void SetAppResourceProvider(IResourceProvider* provider) { platform_test::Table<AppProvider>().provider = provider; }

IResourceProvider* GetAppResourceProvider() {
  // Loads the atomic once, so the null check and the returned pointer agree even if another thread
  // changes the provider in between.
  IResourceProvider* provider = platform_test::Table<AppProvider>().provider;
  return provider ? provider : platform_test::Own<EmptyProvider>();
}

}  // namespace framework

#pragma once

#include <cstdint>
#include <string>

namespace framework {
inline namespace literals {
// Text and colour ids are 32-bit numbers, mostly above INT_MAX: write GetLocalizedString(0xDF5B367F_id).
constexpr int32_t operator""_id(unsigned long long id) { return static_cast<int32_t>(static_cast<uint32_t>(id)); }
}  // namespace literals

class IResourceProvider {
 public:
  virtual ~IResourceProvider() = default;
  virtual const std::string& GetString(int32_t id) = 0;  // unknown id: an empty text
  virtual int32_t GetColor(int32_t id) = 0;              // unknown id: 0
  virtual uint32_t GetThemeColor(const std::string& token) = 0;
  virtual const std::string& GetThemeColorStr(const std::string& token) = 0;
  virtual bool ChangeLanguage(const char* language) = 0;
};

// Base of a provider that has its texts and colours in tables. GetString asks GetImpString and passes the text through
// the resource interceptors; GetColor asks GetImpColor. Theme tokens come from a table of its own: unknown gives 0 and
// "". What a test has set stands in front of all these tables, so every way to a text gives the same one.
class ResourceProviderBase : public IResourceProvider {
 public:
  const std::string& GetString(int32_t id) override;
  int32_t GetColor(int32_t id) override;
  uint32_t GetThemeColor(const std::string& token) override;
  const std::string& GetThemeColorStr(const std::string& token) override;

 protected:
  virtual int32_t GetImpColor(int32_t id) = 0;
  virtual const std::string& GetImpString(int32_t id) = 0;  // the reference lives as long as the table
};

// The provider behind IModuleRuntime::GetResourceProvider and the view models' texts. Set once by whoever starts the
// client (example client, test), never by the library; null takes it away. Not owned. Without one the application's
// runtime answers a provider with empty tables, never null: callers use it unchecked.
void SetAppResourceProvider(IResourceProvider* provider);
}  // namespace framework

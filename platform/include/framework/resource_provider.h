#pragma once

#include <cstdint>
#include <string>

// Access to localized strings, colours and theme colours.

namespace framework {
inline namespace literals {

// Converts a resource id, which may be above INT_MAX, to int32_t: GetLocalizedString(0xDF5B367F_id). Outside
// namespace framework, this needs `using namespace framework::literals;`.
constexpr int32_t operator""_id(unsigned long long id) { return static_cast<int32_t>(static_cast<uint32_t>(id)); }

}  // namespace literals

class IResourceProvider {
 public:
  virtual ~IResourceProvider() = default;
  virtual const std::string& GetString(int32_t id) = 0;  // Returns "" for an unknown id.
  virtual int32_t GetColor(int32_t id) = 0;              // Returns 0 for an unknown id.
  virtual uint32_t GetThemeColor(const std::string& token) = 0;
  virtual const std::string& GetThemeColorStr(const std::string& token) = 0;
  virtual bool ChangeLanguage(const char* language) = 0;
};

// A base class for providers. GetString() calls GetImpString() and passes the result through the resource interceptors.
// GetColor() calls GetImpColor(). The base class resolves theme tokens itself, and returns 0 or "" for an unknown one.
// Values set by a test replace the provider's own, but strings still pass through the interceptors.
class ResourceProviderBase : public IResourceProvider {
 public:
  const std::string& GetString(int32_t id) override;
  int32_t GetColor(int32_t id) override;
  uint32_t GetThemeColor(const std::string& token) override;
  const std::string& GetThemeColorStr(const std::string& token) override;

 protected:
  virtual int32_t GetImpColor(int32_t id) = 0;

  // The reference must stay valid as long as the provider's string table.
  virtual const std::string& GetImpString(int32_t id) = 0;
};

// Sets the provider that view models use. Does not take ownership; null removes it. It is called once by the code that
// starts the client, never by the library.
void SetAppResourceProvider(IResourceProvider* provider);

}  // namespace framework

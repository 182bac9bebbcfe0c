#pragma once

#include <set>
#include <string>

#include "framework/resource_provider.h"
#include "module_api/export.h"

// Gives the client's modules access to localized strings and colors. Initialize it once at start-up:
//
//   framework::CompiledResource::Init(config, resource_folder);
//   framework::Resource::InitInstance();
//   framework::SetAppResourceProvider(framework::Resource::GetInstance());
//
// Until then, strings are empty and colors are 0. Main thread only.
namespace framework {

class VELMO_EXPORT Resource : public IResourceProvider {
 public:
  // Never returns null. The instance is never destroyed. Thread-safe.
  static IResourceProvider* GetInstance();

  // Calls InitColor() and InitString().
  static void InitInstance();

  static void InitColor();
  static void InitString();

  // Undoes InitInstance(), and also unloads the CompiledResource.
  static void UninitInstance();

  // The reference is valid until CompiledResource is reloaded or unloaded.
  const std::string& GetString(int32_t id) override;

  int32_t GetColor(int32_t id) override;
  uint32_t GetThemeColor(const std::string& token) override;
  const std::string& GetThemeColorStr(const std::string& token) override;

  // Does nothing and returns false. Use CompiledResource::ReloadResource() to change the language.
  bool ChangeLanguage(const char* language) override;
};

// Provides only the strings.
class VELMO_EXPORT StringProvider {
 public:
  static void InitInstance();
  static void UninitInstance();

  // Returns null before InitInstance().
  static StringProvider* GetInstance();

  static const std::string& GetString(int32_t id);
  virtual ~StringProvider() = default;

 protected:
  StringProvider() = default;
};

class VELMO_EXPORT ColorProvider {
 public:
  virtual ~ColorProvider() = default;

 protected:
  ColorProvider() = default;
};

// Returns the token names for Resource::GetThemeColor().
VELMO_EXPORT const std::set<std::string>& GetThemeColorTokens();

}  // namespace framework

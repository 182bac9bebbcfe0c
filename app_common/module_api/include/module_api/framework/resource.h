#pragma once

#include <set>
#include <string>

#include "framework/resource_provider.h"
#include "module_api/export.h"

// Through these the client's modules read texts and colours. Whoever starts the client does it once:
//
//   framework::CompiledResource::Init(config, resource_folder);
//   framework::Resource::InitInstance();
//   framework::SetAppResourceProvider(framework::Resource::GetInstance());
//
// Until then texts are empty and colours 0. Main looper.
namespace framework {

class VELMO_EXPORT Resource : public IResourceProvider {
 public:
  static IResourceProvider* GetInstance();  // never null, never destroyed; any thread
  static void InitInstance();               // texts and colours
  static void InitColor();
  static void InitString();
  static void UninitInstance();  // ends the compiled resource too

  const std::string& GetString(int32_t id) override;
  int32_t GetColor(int32_t id) override;
  uint32_t GetThemeColor(const std::string& token) override;
  const std::string& GetThemeColorStr(const std::string& token) override;
  bool ChangeLanguage(const char* language) override;  // false: CompiledResource::ReloadResource does it
};

// Only the texts.
class VELMO_EXPORT StringProvider {
 public:
  static void InitInstance();
  static void UninitInstance();
  static StringProvider* GetInstance();  // null before InitInstance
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

VELMO_EXPORT const std::set<std::string>& GetThemeColorTokens();  // the names that theme colours are asked by

}  // namespace framework

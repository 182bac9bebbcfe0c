#pragma once

#include <memory>
#include <string>

#include "framework/resource_provider.h"
#include "module_api/export.h"

// Loads the client's compiled strings and colors. Read them through Resource, in resource.h. Main thread only.
namespace framework {

class ColorResource;
class StringResource;

struct ResConfig {
  std::string language;  // For example "zh-cn". Entries without this language use their default.
  std::string extra;     // Not used by the library.
  std::string md5;       // The file's expected MD5, in the format of util::crypto::Md5().
};

// Holds the strings and colors from the file "velmo.res".
class VELMO_EXPORT CompiledResource : public ResourceProviderBase {
 public:
  // Loads the file from `res_dir`. If it is missing, damaged or does not match the MD5, returns false and keeps the
  // values loaded before, if any. A second call reloads the file, but keeps the current language and folder.
  static bool Init(const ResConfig& config, const std::string& res_dir);

  // Like Init(), but changes the language to the one in `config`, unless the file can't be loaded. Returns false if
  // Init() has not been called.
  static bool ReloadResource(const ResConfig& config);

  static void UnInitInstance();

  ~CompiledResource() override;

  // Does nothing and returns true. Use ReloadResource() to change the language.
  bool ChangeLanguage(const char* language) override;

 protected:
  int32_t GetImpColor(int32_t id) override;
  const std::string& GetImpString(int32_t id) override;

 private:
  friend class Resource;
  friend class StringProvider;

  CompiledResource(const ResConfig& config, const std::string& res_dir);

  // Returns the loaded resource, or an empty provider before Init().
  static ResourceProviderBase& GetInstance();

  bool LoadResource(const std::string& expected_md5);

  std::shared_ptr<StringResource> strings_;
  std::shared_ptr<ColorResource> colors_;
  ResConfig config_;
  std::string res_dir_;
};

}  // namespace framework

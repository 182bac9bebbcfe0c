#pragma once

#include <memory>
#include <string>

#include "framework/resource_provider.h"
#include "module_api/export.h"

namespace framework {

class ColorResource;
class StringResource;

struct ResConfig {
  std::string language;  // whose values are taken, such as "zh-cn"; an entry without one gives its default
  std::string extra;     // for the client's own use
  std::string md5;       // of the file, as util::crypto::Md5 writes it
};

// The texts and colours of the client, loaded from "velmo.res" in its resource folder. They are read through Resource.
// Main looper.
class VELMO_EXPORT CompiledResource : public ResourceProviderBase {
 public:
  // Both answer false when the file is missing, damaged or not the one of the MD5; every text is empty then.
  static bool Init(const ResConfig& config, const std::string& res_dir);  // again: keeps language and folder
  static bool ReloadResource(const ResConfig& config);                    // also in another language; false before Init
  static void UnInitInstance();

  ~CompiledResource() override;
  bool ChangeLanguage(const char* language) override;  // true, but only ReloadResource changes it

 protected:
  int32_t GetImpColor(int32_t id) override;
  const std::string& GetImpString(int32_t id) override;

 private:
  friend class Resource;
  friend class StringProvider;

  CompiledResource(const ResConfig& config, const std::string& res_dir);
  // What has been loaded; before Init a provider without texts and colours.
  static ResourceProviderBase& GetInstance();
  bool LoadResource(const std::string& expected_md5);

  std::shared_ptr<StringResource> strings_;
  std::shared_ptr<ColorResource> colors_;
  ResConfig config_;
  std::string res_dir_;
};

}  // namespace framework

#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "framework/model.h"
#include "framework/resource_provider.h"

namespace framework {
// Base of handlers that switch parts of the client on and off.
class IAblilityHandler {
 public:
  virtual ~IAblilityHandler() = default;
};
}  // namespace framework

namespace framework::module {
// Models or services by number: T is Model or Service.
template <class T>
class Registry {
 public:
  using Source = std::function<std::shared_ptr<T>(int id)>;
  explicit Registry(Source source = nullptr);  // asked for a number that nobody has registered; may answer null

  T* Get(int id) const;                              // any thread; null when nobody provides the number
  std::map<int, std::shared_ptr<T>> GetAll() const;  // any thread
  // For the module that provides it, and for tests; the library only reads. A second one replaces the first.
  void Register(int id, std::shared_ptr<T> item);
  void Unregister(int id);

 private:
  const Source source_;
  mutable std::mutex lock_;
  mutable std::map<int, std::shared_ptr<T>> items_;
};

// What a module sees of the client. Interceptors get the runtime of the module that a call comes from.
class IModuleRuntime {
 public:
  virtual ~IModuleRuntime() = default;
  virtual const char* GetName() const { return nullptr; }  // good until the process ends
  virtual Registry<Model>* GetModelRegistry() { return nullptr; }
  virtual Registry<Service>* GetServiceRegistry() { return nullptr; }
  virtual IResourceProvider* GetResourceProvider() { return nullptr; }
};

enum ServiceId : int {
  kPageSchemeService = 0,
  kExtensionViewService = 1,
  kImageRenderService = 9,
  kLoginTicketService = 10,
  kWindowStateService = 36,
  kPlatformChannelService = 42,
  kAccountSwitchService = 50,
};

class IModuleService {
 public:
  virtual ~IModuleService() = default;
  virtual IModuleRuntime* GetAppModuleRuntime() = 0;
  virtual bool IsModuleLoaded(const std::string& module_name) = 0;
  virtual void LoadModule(const std::string& module_name) = 0;  // done when it returns
  virtual void EnterScene(const std::string& scene) = 0;        // such as "setting_scene:desktop_setting.attached"
};
IModuleService* GetModuleService();  // never null; its runtime may be

// Any thread. From the application's runtime; null when the runtime, the registry or the entry is missing.
Model* GetAppModuleModel(int model_id);
Service* GetAppModuleService(int service_id);

struct ExtensionDeclaration {
  std::string extension_id;
  bool supported = true;
  bool IsSupport() const { return supported; }
};
struct ContributesDeclaration {
  std::string contributes_id;
  std::vector<ExtensionDeclaration> extensions;
};
struct ModuleManifest {
  std::string name, version, language, asset_dir;
  bool is_default = false;
  std::vector<ContributesDeclaration> contributes;
};
class IModuleManifestProvider {
 public:
  virtual ~IModuleManifestProvider() = default;
  virtual bool GetManifest(const std::string& module_name, ModuleManifest& manifest) = 0;  // unknown: false, untouched
  virtual const std::map<std::string, ModuleManifest>& GetManifests() = 0;                 // by module name
};
IModuleManifestProvider* GetModuleManifestProvider();
}  // namespace framework::module

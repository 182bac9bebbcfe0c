#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/model.h"

// The client's module system: looking up models and services, loading modules and reading their manifests.

namespace framework {

// The base class for handlers that enable and disable features of the client.
class IAblilityHandler {
 public:
  virtual ~IAblilityHandler() = default;
};

}  // namespace framework

namespace framework::module {

// Finds models or services by id. T is Model or Service.
template <class T>
class Registry {
 public:
  virtual ~Registry() = default;

  // Returns null if nothing provides the id. May be called on any thread.
  virtual T* Get(int id) const = 0;
};

// A module's access to the client. Interceptors receive the runtime of the module that owns the view.
class IModuleRuntime {
 public:
  virtual ~IModuleRuntime() = default;
  virtual const char* GetName() const { return nullptr; }  // Valid until the process ends.
  virtual Registry<Model>* GetModelRegistry() { return nullptr; }
  virtual Registry<Service>* GetServiceRegistry() { return nullptr; }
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
  virtual void LoadModule(const std::string& module_name) = 0;  // Synchronous.
  virtual void EnterScene(const std::string& scene) = 0;        // Such as "setting_scene:desktop_setting.attached".
};

// Never returns null, but the service's GetAppModuleRuntime() may.
IModuleService* GetModuleService();

// These look up an id in the application's runtime. They return null if the runtime, the registry or the entry is
// missing, and may be called on any thread.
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

  // Returns false and leaves `manifest` unchanged if the module is unknown.
  virtual bool GetManifest(const std::string& module_name, ModuleManifest& manifest) = 0;

  // Returns all manifests by module name.
  virtual const std::map<std::string, ModuleManifest>& GetManifests() = 0;
};
IModuleManifestProvider* GetModuleManifestProvider();
}  // namespace framework::module

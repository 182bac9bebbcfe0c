/*
 * Provides the app's module runtime, with its model and service registries, plus the set of loaded
 * modules and the manifest lookup. A lookup by id goes from GetAppModuleModel() or
 * GetAppModuleService() through the module service to the runtime, then to the registry, whose
 * Get() may create the item from its source. AppModels() and AppServices() skip that path and go
 * directly to the table behind OwnRuntime().
 */
#include "framework/module.h"

#include <set>
#include <utility>

#include "framework/app_module.h"
#include "testing/models.h"
#include "testing/outside.h"
#include "testing/process_wide.h"

namespace framework::module {
namespace {

using platform_test::outside::Answered;

struct AppModuleRuntime : IModuleRuntime {
  // Goes through Unregister() so that each item gets its UnInit(). GetAll() returns a copy, so
  // erasing entries during the loops does not disturb the iteration.
  void Reset() {
    for (const auto& [id, model] : models.GetAll()) models.Unregister(id);
    for (const auto& [id, service] : services.GetAll()) services.Unregister(id);
  }
  const char* GetName() const override { return "app"; }
  Registry<Model>* GetModelRegistry() override { return &models; }
  Registry<Service>* GetServiceRegistry() override { return &services; }

  AppRegistry<Model> models{platform_test::ClientModel};
  AppRegistry<Service> services{platform_test::ClientModel};
};

AppModuleRuntime& OwnRuntime() { return platform_test::Table<AppModuleRuntime>(); }

struct Modules {
  std::set<std::string> loaded;
  std::map<std::string, ModuleManifest> manifests;  // always empty; tests override GetManifests()
};

std::set<std::string>& Loaded() { return platform_test::Table<Modules>().loaded; }

class ModuleService : public IModuleService {
 public:
  IModuleRuntime* GetAppModuleRuntime() override {
    return Answered(&IModuleService::GetAppModuleRuntime, [] { return &OwnRuntime(); });
  }
  bool IsModuleLoaded(const std::string& module_name) override {
    return OUTSIDE(IModuleService::IsModuleLoaded, Loaded().count(module_name) > 0, module_name);
  }
  void LoadModule(const std::string& module_name) override {
    // Loading only records the name, and a repeated load changes nothing. The cast discards the
    // result of insert(), because the method returns void.
    OUTSIDE(IModuleService::LoadModule, void(Loaded().insert(module_name)), module_name);
  }
  void EnterScene(const std::string& scene) override { OUTSIDE(IModuleService::EnterScene, void(), scene); }
};

class ModuleManifestProvider : public IModuleManifestProvider {
 public:
  bool GetManifest(const std::string& module_name, ModuleManifest& manifest) override {
    auto read = [&] {
      // Calls the virtual method instead of reading the table, so an overridden GetManifests()
      // also determines what this lookup finds. If the module is missing, `manifest` is left as it
      // was.
      const auto& manifests = GetManifests();
      auto found = manifests.find(module_name);
      if (found == manifests.end()) return false;
      manifest = found->second;
      return true;
    };
    return Answered(&IModuleManifestProvider::GetManifest, read, module_name, manifest);
  }
  const std::map<std::string, ModuleManifest>& GetManifests() override {
    return OUTSIDE(IModuleManifestProvider::GetManifests, platform_test::Table<Modules>().manifests);
  }
};

}  // namespace

template <class T>
AppRegistry<T>::AppRegistry(Source source) : source_(std::move(source)) {}

// Returns a registered item, or asks the source for one and stores it, so later calls return the
// same object. A null from the source is not stored, so the next call asks again. The source runs
// while the lock is held, and an item obtained this way does not get Init() here.
template <class T>
T* AppRegistry<T>::Get(int id) const {
  std::lock_guard guard(lock_);
  auto found = items_.find(id);
  if (found != items_.end()) return found->second.get();
  auto item = source_ ? source_(id) : nullptr;
  return item ? (items_[id] = std::move(item)).get() : nullptr;
}

template <class T>
std::map<int, std::shared_ptr<T>> AppRegistry<T>::GetAll() const {
  std::lock_guard guard(lock_);
  return items_;
}

// Replaces whatever has this id: the old item is removed and gets UnInit() before the new one is
// stored. A null item therefore just unregisters the id. Init() runs after the lock is released,
// so it may use the registry, and it already finds the item there.
template <class T>
void AppRegistry<T>::Register(int id, std::shared_ptr<T> item) {
  Unregister(id);
  if (!item) return;
  {
    std::lock_guard guard(lock_);
    items_[id] = item;
  }
  item->Init();
}

template <class T>
void AppRegistry<T>::Unregister(int id) {
  // Declared outside the locked block so that both UnInit() and a possible destructor run after
  // unlocking. By then the id is already free.
  std::shared_ptr<T> removed;
  {
    std::lock_guard guard(lock_);
    auto found = items_.find(id);
    if (found == items_.end()) return;
    removed = std::move(found->second);
    items_.erase(found);
  }
  removed->UnInit();
}

// The member templates are defined in this source file, so they must be instantiated here for
// other translation units to link against them.
template class AppRegistry<Model>;
template class AppRegistry<Service>;

AppRegistry<Model>& AppModels() { return OwnRuntime().models; }
AppRegistry<Service>& AppServices() { return OwnRuntime().services; }

IModuleService* GetModuleService() { return platform_test::Own<ModuleService>(); }

IModuleManifestProvider* GetModuleManifestProvider() { return platform_test::Own<ModuleManifestProvider>(); }

// Takes the registry getter as a member pointer, so models and services share the same null
// checks. A null runtime or registry gives null.
template <class T>
static T* Find(Registry<T>* (IModuleRuntime::*get_registry)(), int id) {
  auto* runtime = GetModuleService()->GetAppModuleRuntime();
  auto* registry = runtime ? (runtime->*get_registry)() : nullptr;
  return registry ? registry->Get(id) : nullptr;
}

Model* GetAppModuleModel(int model_id) { return Find(&IModuleRuntime::GetModelRegistry, model_id); }
Service* GetAppModuleService(int service_id) { return Find(&IModuleRuntime::GetServiceRegistry, service_id); }

}  // namespace framework::module

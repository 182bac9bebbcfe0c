/*
 * Keeps extension infos per contributes id and factories per extension id in one table, All(),
 * which the service object and the free functions share. Registrations arrive through
 * ExtensionService, GetRegisteredExtensions() hands out a copy of a list, and CreateExtension()
 * builds an instance. The two maps are independent: a factory works without a registration, and
 * unregistering an extension leaves its factory in place.
 */
#include "framework/extension_service.h"

#include <algorithm>
#include <functional>
#include <map>
#include <utility>

#include "testing/outside.h"
#include "testing/process_wide.h"

namespace framework {

static Variant Fields(const ExtensionInfo& info) {
  return base::variant::VariantMap{{"extension_id", info.extension_id}, {"module_name", info.module_name}};
}

namespace extension {
namespace {

using Factory = std::function<std::shared_ptr<IExtensionInterface>()>;

struct Extensions {
  std::map<std::string, std::vector<ExtensionInfo>> registered;  // by contributes id
  std::map<std::string, Factory> factories;                      // by extension id
};

Extensions& All() { return platform_test::Table<Extensions>(); }

void Unregister(const std::string& contributes_id, const std::string& extension_id) {
  // An unknown contributes id gets an empty list here, so there is nothing to erase and no error.
  auto& infos = All().registered[contributes_id];
  auto matches = [&](const ExtensionInfo& info) { return info.extension_id == extension_id; };
  infos.erase(std::remove_if(infos.begin(), infos.end(), matches), infos.end());
}

void Register(const std::string& contributes_id, const ExtensionInfo& info) {
  // Keeps an extension id at most once per list. Registering a, b and then a again gives b, a, so
  // a repeated registration also moves to the end.
  Unregister(contributes_id, info.extension_id);
  All().registered[contributes_id].push_back(info);
}

class ExtensionService : public IExtensionService {
 public:
  void RegisterExtension(const std::string& contributes_id, const ExtensionInfo& info) override {
    OUTSIDE(IExtensionService::RegisterExtension, Register(contributes_id, info), contributes_id, info);
  }
  void UnregisterExtension(const std::string& contributes_id, const std::string& extension_id) override {
    OUTSIDE(IExtensionService::UnregisterExtension, Unregister(contributes_id, extension_id), contributes_id,
            extension_id);
  }
  void SetFactory(const std::string& extension_id, Factory factory) override {
    All().factories[extension_id] = std::move(factory);
  }
};

}  // namespace

IExtensionService* GetExtensionService() { return platform_test::Own<ExtensionService>(); }

std::vector<ExtensionInfo> GetRegisteredExtensions(const std::string& contributes_id) {
  return All().registered[contributes_id];
}

std::shared_ptr<IExtensionInterface> CreateExtension(const std::string& extension_id) {
  auto found = All().factories.find(extension_id);
  // SetFactory() may have stored an empty function, and calling that would throw
  // std::bad_function_call.
  if (found == All().factories.end() || !found->second) return nullptr;
  auto factory = found->second;  // copied, because the factory may modify the map
  return factory();
}

}  // namespace extension
}  // namespace framework

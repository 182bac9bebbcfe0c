/*
 * Fills the data source of a contribution point: extensions that must be ready at once get their
 * module and themselves loaded, the others get a placeholder item. InitContributesDataSource()
 * collects pairs of extension id and module name in extension_modules_, either from dynamic
 * configs or, if there are none, from the module manifests. The load calls later look up the
 * module in that map. Run-time registrations are kept in registered_modules_ as well, so that a
 * repeated initialisation still knows them.
 */
#include "module_api/viewmodel/extensions/lazy_load_base_contributes.h"

#include <utility>

#include "framework/extension.h"
#include "framework/module.h"
#include "module_api/utils/foundation/log.h"

namespace velmo {
namespace {

using framework::extension::GetExtensionService;

// Does nothing without an extension service, so the maps of the class can hold an extension that
// the service was never told about.
void Register(const std::string& contributes_id, const framework::ExtensionInfo& info) {
  if (auto* service = GetExtensionService()) service->RegisterExtension(contributes_id, info);
}

}  // namespace

LazyLoadBaseContributes::LazyLoadBaseContributes(std::string contributes_id, Variant* data_source)
    : data_source_(data_source), contributes_id_(std::move(contributes_id)) {}

// A plain copy has no data source: it adds no placeholders and regards no extension as loaded. Use
// the constructor below to give the copy its own list.
LazyLoadBaseContributes::LazyLoadBaseContributes(const LazyLoadBaseContributes& other)
    : LazyLoadBaseContributes(other, /*data_source=*/nullptr) {}

LazyLoadBaseContributes::LazyLoadBaseContributes(const LazyLoadBaseContributes& other, Variant* data_source)
    : data_source_(data_source) {
  *this = other;
}

// Leaves data_source_ alone, so the target keeps its own list and takes over only the id and the
// modules. The constructor above relies on this, as it sets data_source_ before it assigns.
LazyLoadBaseContributes& LazyLoadBaseContributes::operator=(const LazyLoadBaseContributes& other) {
  contributes_id_ = other.contributes_id_;
  extension_modules_ = other.extension_modules_;
  registered_modules_ = other.registered_modules_;
  return *this;
}

LazyLoadBaseContributes::~LazyLoadBaseContributes() = default;

// The empty result sends InitContributesDataSource() to the manifests. A single entry is enough to
// skip them altogether.
std::vector<LazyLoadBaseContributes::ExtensinLazyLoadingConfig>
LazyLoadBaseContributes::DynamicConfigExtensionLazyLoadOrNot() {
  return {};
}

// Asked only when the extensions come from the manifests. With dynamic configs, the lazy_load flag
// of each config decides instead.
std::set<std::string> LazyLoadBaseContributes::ExtensionsIdOfModuleNotLazyLoaded() { return {}; }

void LazyLoadBaseContributes::FillLazyLoadingExtensionProperties(const std::string& extension_id, Variant& properties) {
}

void LazyLoadBaseContributes::InitContributesDataSource() {
  // Starts again from the run-time registrations, which drops what an earlier call took from
  // configs or manifests.
  extension_modules_ = registered_modules_;
  const auto configs = DynamicConfigExtensionLazyLoadOrNot();
  if (configs.empty()) {
    // If the manifests yield nothing usable, no item is added, not even for the extensions in
    // registered_modules_.
    if (GetExtensionsOfCurContributesByManifest()) DoInitDataSource(ExtensionsIdOfModuleNotLazyLoaded());
    return;
  }
  std::set<std::string> eager_ids;
  for (const auto& config : configs) {
    // emplace() does not overwrite: if "a" was registered at run time with module "m1" and a
    // config names "m2", the map keeps "m1". The manifest path assigns instead, so there the
    // manifest wins.
    extension_modules_.emplace(config.extension_id, config.module_name);
    if (!config.lazy_load) eager_ids.insert(config.extension_id);
    Register(contributes_id_, {config.extension_id, config.module_name});
  }
  DoInitDataSource(eager_ids);
}

// Gathers the declarations of all manifests for this contribution id. True means that at least one
// was found, even if none of its extensions is supported. A declaration with an empty list ends
// the search with false, while entries collected before it stay in the map.
bool LazyLoadBaseContributes::GetExtensionsOfCurContributesByManifest() {
  auto* provider = framework::module::GetModuleManifestProvider();
  if (!provider) return false;
  bool declared = false;
  for (const auto& [module_name, manifest] : provider->GetManifests()) {
    for (const auto& declaration : manifest.contributes) {
      if (declaration.contributes_id != contributes_id_) continue;
      declared = true;
      if (declaration.extensions.empty()) {
        VELMO_LOG(Error) << "The extensions for contribute(" << contributes_id_
                         << ") are empty! please add extensions to the file of manifest.json.";
        return false;
      }
      for (const auto& extension : declaration.extensions) {
        if (extension.IsSupport()) extension_modules_[extension.extension_id] = module_name;
      }
    }
  }
  if (!declared) {
    VELMO_LOG(Error) << "Can not find contribute:" << contributes_id_ << ", please add to the file of manifest.json.";
  }
  return declared;
}

// Walks over the known extensions, so an id in eager_ids that has no entry in the map is ignored.
void LazyLoadBaseContributes::DoInitDataSource(const std::set<std::string>& eager_ids) {
  // Iterates over a copy, because a module may register or unregister extensions while it loads.
  const auto extension_modules = extension_modules_;
  for (const auto& [extension_id, module_name] : extension_modules) {
    if (eager_ids.count(extension_id)) {
      LoadModuleAndExtension(extension_id);
    } else {
      AddPlaceholder(extension_id);
    }
  }
}

void LazyLoadBaseContributes::AddPlaceholder(const std::string& extension_id) {
  if (!data_source_) return;
  Variant properties = VariantMap{};
  // Only the nested properties are open to change here. A "parent_view" put there does not reach
  // the top level of the item, where IsExtensionLoaded() looks for it.
  FillLazyLoadingExtensionProperties(extension_id, properties);
  data_source_->Add(VariantMap{{"extension_id", extension_id},
                               {"contributes_id", contributes_id_},
                               {"visible", true},
                               {"propertites", std::move(properties)}});
}

// The id is taken by value, so it survives even if the caller's string belongs to something that
// loading the module changes. An unknown module is only logged, and the extension load is still
// tried.
void LazyLoadBaseContributes::LoadModuleAndExtension(std::string extension_id) {
  DoModuleLoad(extension_id);
  DoExtensionLoad(extension_id, /*params=*/nullptr);
}

void LazyLoadBaseContributes::DoModuleLoad(const std::string& extension_id) {
  const auto found = extension_modules_.find(extension_id);
  if (found == extension_modules_.end()) {
    VELMO_LOG(Error) << "Can not find extension module name for contributes. extension_id:" << extension_id
                     << ",contributes_id:" << contributes_id_;
    return;
  }
  // Copied, because loading may change extension_modules_ and invalidate the iterator.
  const std::string module_name = found->second;
  auto* modules = framework::module::GetModuleService();
  if (!modules->IsModuleLoaded(module_name)) modules->LoadModule(module_name);
}

// Makes repeated calls harmless once the item has been delivered. Without a data source nothing
// counts as loaded, so each call goes through to ExtensionLoad().
void LazyLoadBaseContributes::DoExtensionLoad(const std::string& extension_id, const Variant* params) {
  if (!IsExtensionLoaded(extension_id)) ExtensionLoad(extension_id.c_str(), params);
}

bool LazyLoadBaseContributes::IsExtensionLoaded(const std::string& extension_id) const {
  if (!data_source_) return false;
  for (const Variant& item : data_source_->AsArray()) {
    // An item that an extension delivered has "parent_view"; a placeholder does not.
    if (item.GetString("extension_id") == extension_id) return item.Has("parent_view");
  }
  return false;
}

// Needs both maps: extension_modules_ makes the extension loadable now, registered_modules_
// carries it over the next InitContributesDataSource(). No item is added to the data source here.
void LazyLoadBaseContributes::DynamicRegisterExtensionInfo(const std::string& extension_id,
                                                           const std::string& module_name) {
  extension_modules_[extension_id] = module_name;
  registered_modules_[extension_id] = module_name;
  Register(contributes_id_, {extension_id, module_name});
}

// An entry left in registered_modules_ would come back with the next initialisation. An item
// already in the data source is not removed here.
void LazyLoadBaseContributes::DynamicUnRegisterExtensionInfo(const std::string& extension_id) {
  extension_modules_.erase(extension_id);
  registered_modules_.erase(extension_id);
  if (auto* service = GetExtensionService()) service->UnregisterExtension(contributes_id_, extension_id);
}

}  // namespace velmo

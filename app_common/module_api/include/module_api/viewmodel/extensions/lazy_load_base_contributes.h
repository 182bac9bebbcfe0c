#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Mix-in for an extension host that lists its extensions without loading their modules. Each extension starts as a
// placeholder item, and is loaded together with its module when the host calls LoadModuleAndExtension(). The extensions
// come from the modules' manifests unless the host lists them in code. Main thread only.
class VELMO_EXPORT LazyLoadBaseContributes {
 public:
  struct ExtensinLazyLoadingConfig {
    std::string extension_id;
    std::string module_name;
    bool lazy_load = true;  // If false, the extension is loaded by InitContributesDataSource().
  };

  // `data_source` is the host's array of items and must outlive this object.
  LazyLoadBaseContributes(std::string contributes_id, Variant* data_source);

  // A copy does not use the data source of `other`. A host's copy constructor should pass the host's own array, or the
  // copy has none. Assignment keeps the current data source.
  LazyLoadBaseContributes(const LazyLoadBaseContributes& other);
  LazyLoadBaseContributes(const LazyLoadBaseContributes& other, Variant* data_source);
  LazyLoadBaseContributes& operator=(const LazyLoadBaseContributes& other);

  virtual ~LazyLoadBaseContributes();

 protected:
  // Override to list the extensions in code. The manifests are read only if the list is empty, which is the default.
  virtual std::vector<ExtensinLazyLoadingConfig> DynamicConfigExtensionLazyLoadOrNot();

  // Override to name the extensions from the manifests that are loaded at once.
  virtual std::set<std::string> ExtensionsIdOfModuleNotLazyLoaded();

  // Override to describe a placeholder to the view. `properties` starts as an empty map.
  virtual void FillLazyLoadingExtensionProperties(const std::string& extension_id, Variant& properties);

  // Loads the extension into the host. `params` may be null.
  virtual void ExtensionLoad(const char* extension_id, const Variant* params) = 0;

  // Loads each extension or adds its placeholder, in order of extension id. Adds nothing if the manifests are read and
  // do not declare this host, or declare it without extensions.
  //
  // Clear the data source before calling this again. The new call forgets the extensions found earlier, but keeps those
  // from DynamicRegisterExtensionInfo().
  void InitContributesDataSource();

  // Loads the extension's module and then the extension, skipping either if it is already loaded.
  void LoadModuleAndExtension(std::string extension_id);

  // These two do not change the data source.
  void DynamicRegisterExtensionInfo(const std::string& extension_id, const std::string& module_name);
  void DynamicUnRegisterExtensionInfo(const std::string& extension_id);

  Variant* data_source_;  // Not owned. May be null.

 private:
  bool GetExtensionsOfCurContributesByManifest();
  void DoInitDataSource(const std::set<std::string>& eager_ids);
  void AddPlaceholder(const std::string& extension_id);
  void DoModuleLoad(const std::string& extension_id);
  void DoExtensionLoad(const std::string& extension_id, const Variant* params);
  bool IsExtensionLoaded(const std::string& extension_id) const;

  std::string contributes_id_;
  std::map<std::string, std::string> extension_modules_;   // Module names by extension id.
  std::map<std::string, std::string> registered_modules_;  // Those from DynamicRegisterExtensionInfo().
};

}  // namespace velmo

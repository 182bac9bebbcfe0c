#pragma once

#include <cstdint>
#include <string>

#include "framework/extension.h"
#include "framework/module.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Base class for extensions, through which a module adds UI to another module's view, called the host. When the host
// requests the extension's item, the extension either sends a record from which the host builds the view, or has its
// own module create the view. Derived classes describe the item. Main thread only.
//
// The host must deactivate its extensions when its view detaches. An extension that is destroyed while active logs an
// error.
class VELMO_EXPORT ModuleExtension : public framework::extension::ExtensionImpl {
 public:
  ModuleExtension();
  ModuleExtension(const std::string& id, const framework::ExtensionInfo& info);
  ~ModuleExtension() override;

  // Notify the host of changes to the item.
  void UpdateItemStatus(bool visible);
  void UpdateItem(Variant&& item);

  void OnContributesActivate(int64_t view_context, const Variant* params) override;
  void OnContributesUnActivate() override;

 protected:
  // ---- Overrides that describe the item ----

  // Returns the runtime of the extension's own module.
  virtual framework::module::IModuleRuntime* GetExtensionContext() = 0;

  virtual int GetViewModelType() = 0;
  virtual std::string GetViewType(const std::string& extension_id) { return extension_id; }

  // Returns the value for "propertites" in the item's record.
  virtual Variant GetExtensionPropertites(const Variant* request) { return Variant(); }

  // Override to modify the item just before it is sent to the host.
  virtual void InnerHandleItem(Variant& item) {}

  // Override to modify the parameters just before the view is created.
  virtual void InnerHandleGetItem(Variant& view_params) {}

  // ---- Lifecycle overrides ----

  // Called on activation with the host's parameters, which may be null.
  virtual void OnInit(const Variant* params) = 0;

  virtual void OnUninit() {}

  bool activated() const { return activated_; }

  // Returns whether the host's "visible_list" contains this extension, or `default_visible` if that list is missing or
  // empty.
  bool GetItemIsVisible(bool default_visible) const;

  // ---- Responding to the host ----

  virtual void HandleGetItemInfo(const Variant* request, Variant* result);

  // Writes the item's record into `request`, although it is const, and sends that to the host.
  void HandlePropertitesExtension(const Variant* request);

  // Has the view created, and then sends the item to the host.
  void HandleControlExtension(const Variant* request);

  // Returns the service that creates the views, or null if the module has none.
  framework::Service* GetExtensionViewService();

 private:
  // Called whenever a view has been created, including for other extensions.
  virtual void OnSetItem(const Variant* item);

  Variant GetViewParams(const Variant* request);

  bool activated_ = false;
  Variant activate_params_;

  // Caches GetExtensionContext(), because the destructor cannot make that virtual call.
  framework::module::IModuleRuntime* runtime_ = nullptr;
};

}  // namespace velmo

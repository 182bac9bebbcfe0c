#pragma once

#include <cstdint>
#include <string>

#include "framework/extension.h"
#include "framework/module.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Base class for extensions, through which a module adds UI to another module's view, called the host. Each extension
// supplies one item, a map that describes its tab, icon or button. The host's framework::ContributesMode decides who
// creates the item's view: the host, from the item's properties, or the extension's own module. Derived classes
// describe the item. Main thread only.
//
// The host must deactivate its extensions when its view detaches. An extension that is destroyed while active logs an
// error.
class VELMO_EXPORT ModuleExtension : public framework::extension::ExtensionImpl {
 public:
  ModuleExtension();
  ModuleExtension(const std::string& id, const framework::ExtensionInfo& info);
  ~ModuleExtension() override;

  // These notify the host of changes to the item. `item` needs only the keys that changed, but "propertites" must be
  // complete. Each activation sends the item as visible, unless InnerHandleItem() sets "visible" to false.
  void UpdateItemStatus(bool visible);
  void UpdateItem(Variant&& item);

  void OnContributesActivate(int64_t view_context, const Variant* params) override;
  void OnContributesUnActivate() override;

 protected:
  // ---- Overrides that describe the item ----

  // Returns the runtime of the extension's own module.
  virtual framework::module::IModuleRuntime* GetExtensionContext() = 0;

  // Returns the number by which the module identifies the view model of the item's view.
  virtual int GetViewModelType() = 0;

  virtual std::string GetViewType(const std::string& extension_id) { return extension_id; }

  // Returns the properties from which the host builds the view. They become the item's "propertites" (sic).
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

  // Returns whether the "visible_list" in the host's activation parameters contains this extension's id, or
  // `default_visible` if that list is missing or empty.
  bool GetItemIsVisible(bool default_visible) const;

  // ---- Responding to the host ----

  // Handles the host's request for the item by calling one of the next two functions, depending on the host's mode.
  virtual void HandleGetItemInfo(const Variant* request, Variant* result);

  // Turns `request` into the item and sends it to the host. `request` is modified, so it must not point to a const
  // object.
  void HandlePropertitesExtension(const Variant* request);

  // Asks the extension's module to create the view, and sends the item to the host once the view exists.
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

#pragma once

#include <cstdint>
#include <string>

#include "framework/extension.h"
#include "framework/module.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Base of the extensions with which the client's modules put a part of their interface into another module's view, the
// host. The host asks for the extension's item; the extension answers with the item's record, from which the host
// builds the view, or has the view created by its own module. Derived classes say what the item is. Main looper.
//
// The host deactivates its extensions when its view detaches; one that is destroyed before that reports it.
class VELMO_EXPORT ModuleExtension : public framework::extension::ExtensionImpl {
 public:
  ModuleExtension();
  ModuleExtension(const std::string& id, const framework::ExtensionInfo& info);
  ~ModuleExtension() override;

  // Tell the host what has changed in the item.
  void UpdateItemStatus(bool visible);
  void UpdateItem(Variant&& item);

  void OnContributesActivate(int64_t view_context, const Variant* params) override;
  void OnContributesUnActivate() override;

 protected:
  // ---- Override: what the item is ----

  virtual framework::module::IModuleRuntime* GetExtensionContext() = 0;  // of the extension's own module
  virtual int GetViewModelType() = 0;
  virtual std::string GetViewType(const std::string& extension_id) { return extension_id; }
  virtual Variant GetExtensionPropertites(const Variant* request) { return Variant(); }  // for the item's record
  virtual void InnerHandleItem(Variant& item) {}            // last changes, before the item goes to the host
  virtual void InnerHandleGetItem(Variant& view_params) {}  // the same before the view is created

  // ---- Override: what happens to the extension ----

  virtual void OnInit(const Variant* params) = 0;  // activated; `params` as in framework::ViewModel, may be null
  virtual void OnUninit() {}

  bool activated() const { return activated_; }

  // Whether the host's "visible_list" names this extension; the default when the host has no such list.
  bool GetItemIsVisible(bool default_visible) const;

  // ---- How the host is answered ----

  virtual void HandleGetItemInfo(const Variant* request, Variant* result);
  void HandlePropertitesExtension(const Variant* request);  // with the item's record, which is `request` itself
  void HandleControlExtension(const Variant* request);      // with an item whose view has been created
  framework::Service* GetExtensionViewService();            // creates the views; null when the module has none

 private:
  // A view was created, for whichever extension.
  virtual void OnSetItem(const Variant* item);
  Variant GetViewParams(const Variant* request);

  bool activated_ = false;
  Variant activate_params_;
  framework::module::IModuleRuntime* runtime_ = nullptr;  // GetExtensionContext(), for the destructor, which can't ask
};

}  // namespace velmo

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "framework/value.h"
#include "framework/view_model.h"

// Extensions let one module contribute items, such as tabs or tool-box icons, to a view of another module, the host. A
// "contributes id" names the place in the host that they fill. The events and commands that the two sides exchange are
// listed in framework/extension_protocol.h.

namespace framework {
struct ExtensionInfo {
  std::string extension_id;
  std::string module_name;
};

// How a host asks an extension for its item.
enum class ContributesMode : int {
  kProperties = 0,  // The host receives the item's record and builds the view itself.
  kControl = 1,     // The extension's module creates the view.
};

// An extension, as its host sees it. Must be owned by a std::shared_ptr. In maps it is stored under "extension_ptr" as
// Variant(weak_from_this()), and read with AnyAs<IExtensionInterface>().
class IExtensionInterface : public std::enable_shared_from_this<IExtensionInterface> {
 public:
  virtual ~IExtensionInterface() = default;

  // These return null if there is no id.
  virtual const char* GetExtensionId() const = 0;
  virtual const char* GetContributesId() const = 0;

  virtual void UpdateContributesId(const char* contributes_id) = 0;
  virtual void SetExtensionInfo(const ExtensionInfo& info) = 0;
  virtual void OnContributesActivate(int64_t view_context, const Variant* parameters) = 0;
  virtual void OnContributesEvent(const std::string& event, const Variant* request, Variant* result) = 0;
  virtual void OnContributesUnActivate() = 0;
  virtual void SetViewModel(std::weak_ptr<ViewModel> view_model) = 0;
  virtual std::weak_ptr<ViewModel> GetViewModel() const = 0;
};

}  // namespace framework

namespace framework::extension {
class ExtensionContributesImpl;

// The base class for extensions. An extension is activated with its host's view parameters, or with those that the host
// passed to LoadExtension(). Its views are created by the kExtensionViewService of its module's runtime.
class ExtensionImpl : public IExtensionInterface {
 public:
  using EventHandler = std::function<void(const Variant* request, Variant* result)>;

  // If `extension_id` is empty, uses the id in `info`.
  ExtensionImpl(const std::string& extension_id, const ExtensionInfo& info);

  const char* GetExtensionId() const override;
  const char* GetContributesId() const override;
  void UpdateContributesId(const char* contributes_id) override;
  void SetExtensionInfo(const ExtensionInfo& info) override;
  void OnContributesActivate(int64_t view_context, const Variant* parameters) override;  // Does nothing.

  // Calls the handler that is registered for `event`.
  void OnContributesEvent(const std::string& event, const Variant* request, Variant* result) override;

  void OnContributesUnActivate() override;  // Does nothing.
  void SetViewModel(std::weak_ptr<ViewModel> view_model) override;
  std::weak_ptr<ViewModel> GetViewModel() const override;

  // Each event of the host has at most one handler. Registering another replaces it.
  void RegisterEventHandler(const std::string& event, EventHandler handler);
  void UnRegisterEventHandler(const std::string& event);

  // Sends a command to the host that activated this extension, which handles it synchronously. Does nothing if there is
  // no host.
  void ExecuteCommand(const std::string& command, const Variant* parameters);

  // Returns whether the UI-extension runtime hosts this extension. False by default.
  bool qzui_mode() const;

 private:
  friend class ExtensionContributesImpl;
  std::string extension_id_, contributes_id_;
  ExtensionInfo info_;
  std::map<std::string, std::shared_ptr<const EventHandler>> handlers_;
  std::weak_ptr<ViewModel> view_model_;

  // Expires when the host is destroyed or deactivates this extension.
  std::weak_ptr<ExtensionContributesImpl*> host_;
};

// The base class for hosts. Activates extensions and keeps their items, in display order, in
// `contributes_data_source_`. Copying and assigning transfer only the id, the mode and the items.
class ExtensionContributesImpl {
 public:
  using CommandHandler = std::function<void(const Variant* parameters)>;

  explicit ExtensionContributesImpl(std::string contributes_id = "", ContributesMode mode = ContributesMode::kControl);
  ExtensionContributesImpl(const ExtensionContributesImpl& other);
  ExtensionContributesImpl& operator=(const ExtensionContributesImpl& other);

  // Releases the extensions without deactivating them.
  virtual ~ExtensionContributesImpl();

  // Passes "OnGetItemInfo" to AddExtensionItem(). For "UpdateItemStatus", merges the parameters into the item with that
  // "extension_id" and calls OnUpdateItemStatus(). Passes any other command to its registered handler.
  virtual void OnExtensionCommand(const std::string& command, const Variant* parameters);

  // Replaces the item or placeholder with the same "extension_id" and calls OnUpdateItem(). If there is none, appends
  // the item and calls OnAddItemView().
  virtual void AddExtensionItem(Variant&& item);

  // Removes the item and returns it, or null if there is none. Calls OnRemoveItem() if `close_view` is true. Otherwise
  // the view is kept for use elsewhere, and OnTakeItem() is called.
  virtual Variant RemoveExtensionItem(const std::string& extension_id, bool close_view);

  // Calls OnDestroyTakenItem() for an item that was removed without closing its view.
  virtual void DestroyExtensionItem(Variant&& item);

  // Creates the extension with its factory, even if it is not registered for this contributes id. Sets its info and
  // contributes id, activates it with GetViewContext(), and sends it "GetItemInfo". Does nothing if it is already
  // loaded or has no factory.
  virtual void LoadExtension(const std::string& extension_id, const Variant* parameters);

  // Calls RemoveExtensionItem() and then deactivates the extension.
  virtual void UnLoadExtension(const std::string& extension_id, bool close_view);

  // Returns null if the id is empty.
  virtual const char* GetContributesId() const;

  // Deactivates and releases all extensions and clears the data source, without calling any hook. They can be loaded
  // again afterwards.
  virtual void UnActivateExtensions();

  // Calls LoadExtension() for each extension that is registered for the contributes id.
  void ActivateExtensions(const Variant* view_params);

  // Calls SortContributesDataSource(), OnContributesDataSourceChanged() and OnContributesChildrenView(false).
  void UpdateContributesDataSource();

  // Returns the item's index in the data source, or -1.
  int FindExtensionInfo(const std::string& extension_id) const;

  // Sends an event to one extension. Its handler may write into `request`.
  void FireP2PExtensionEvent(const std::string& extension_id, const std::string& event, const Variant* request,
                             Variant* result);

  // Each command has at most one handler.
  void RegisterCommandHandler(const std::string& command, CommandHandler handler);
  void UnRegisterCommandHandler(const std::string& command);

 protected:
  virtual int64_t GetViewContext() = 0;

  // Hooks for derived hosts. They do nothing by default, except that OnUpdateItemStatus() calls OnUpdateItem().
  virtual void SortContributesDataSource();
  virtual void OnContributesDataSourceChanged();
  virtual void OnAddItemView(const Variant& item);
  virtual void OnUpdateItem(const Variant& item);
  virtual void OnTakeItem(const Variant& item);
  virtual void OnRemoveItem(const Variant& item);
  virtual void OnDestroyTakenItem(const Variant& item);
  virtual void OnContributesChildrenView(bool post);  // Shows all items, in a posted task if `post` is true.
  virtual void OnUpdateItemStatus(const Variant& item);

  // An array of item maps. Derived hosts modify it in place and hand out its address.
  Variant contributes_data_source_{base::variant::VariantType::kArray};

  // Whether the view's context has type 2. Set by the derived host when its view attaches, for the client to read.
  bool view_context_flag_ = false;

 private:
  // Extensions with their ids, in load order.
  using Loaded = std::vector<std::pair<std::string, std::shared_ptr<IExtensionInterface>>>;

  Loaded::const_iterator FindLoaded(const std::string& extension_id) const;
  void UpdateItemStatus(const Variant& changes);
  static void Deactivate(IExtensionInterface& extension);

  std::string contributes_id_;
  ContributesMode mode_;
  Loaded extensions_;
  std::map<std::string, std::shared_ptr<const CommandHandler>> handlers_;

  // Declared last, so that weak pointers to it expire before the other members are destroyed. Do not keep a locked copy
  // across a call.
  std::shared_ptr<ExtensionContributesImpl*> self_;
};

// Knows which extensions exist and where they contribute.
class IExtensionService {
 public:
  virtual ~IExtensionService() = default;
  virtual void RegisterExtension(const std::string& contributes_id, const ExtensionInfo& info) = 0;
  virtual void UnregisterExtension(const std::string& contributes_id, const std::string& extension_id) = 0;

  // Called by a loaded module to provide an extension. The library never calls it.
  virtual void SetFactory(const std::string& extension_id,
                          std::function<std::shared_ptr<IExtensionInterface>()> factory) = 0;
};

IExtensionService* GetExtensionService();
}  // namespace framework::extension

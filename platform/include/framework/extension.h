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

namespace framework {
struct ExtensionInfo {
  std::string extension_id;
  std::string module_name;
};

// Who asks an extension for its item.
enum class ContributesMode : int {
  kProperties = 0,  // the host wants the item's record and builds the view itself
  kControl = 1,     // the extension has the view created
};

// Owned by std::shared_ptr. In maps it travels under "extension_ptr" as Variant(weak_from_this()) and is read with
// AnyAs<IExtensionInterface>().
class IExtensionInterface : public std::enable_shared_from_this<IExtensionInterface> {
 public:
  virtual ~IExtensionInterface() = default;
  virtual const char* GetExtensionId() const = 0;    // null when it has none
  virtual const char* GetContributesId() const = 0;  // null when it has none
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

// The extension's side: base of own extensions. Activated with its host's view parameters, or with what the host gave
// LoadExtension. The extension's views come from the service kExtensionViewService of its module's runtime.
// Names and keys of events and commands: framework/extension_protocol.h.
class ExtensionImpl : public IExtensionInterface {
 public:
  using EventHandler = std::function<void(const Variant* request, Variant* result)>;

  ExtensionImpl(const std::string& extension_id, const ExtensionInfo& info);  // an empty id: that of `info`
  const char* GetExtensionId() const override;
  const char* GetContributesId() const override;
  void UpdateContributesId(const char* contributes_id) override;
  void SetExtensionInfo(const ExtensionInfo& info) override;
  void OnContributesActivate(int64_t view_context, const Variant* parameters) override;  // does nothing
  void OnContributesEvent(const std::string& event, const Variant* request,
                          Variant* result) override;  // to its handler
  void OnContributesUnActivate() override;            // does nothing
  void SetViewModel(std::weak_ptr<ViewModel> view_model) override;
  std::weak_ptr<ViewModel> GetViewModel() const override;

  // Events of the host. One handler a name: the last holds.
  void RegisterEventHandler(const std::string& event, EventHandler handler);
  void UnRegisterEventHandler(const std::string& event);
  // A command to the host that activated this extension, handled before it returns; nothing happens without a host.
  void ExecuteCommand(const std::string& command, const Variant* parameters);
  bool qzui_mode() const;  // hosted by the UI-extension runtime; the default is false

 private:
  friend class ExtensionContributesImpl;
  std::string extension_id_, contributes_id_;
  ExtensionInfo info_;
  std::map<std::string, std::shared_ptr<const EventHandler>> handlers_;
  std::weak_ptr<ViewModel> view_model_;
  std::weak_ptr<ExtensionContributesImpl*> host_;  // expires with the host, or when that has deactivated the extension
};

// The host's side: activates extensions and keeps their items, in display order, in `contributes_data_source_`.
// A copy takes id, mode and items along, not the extensions and not the command handlers.
class ExtensionContributesImpl {
 public:
  using CommandHandler = std::function<void(const Variant* parameters)>;

  explicit ExtensionContributesImpl(std::string contributes_id = "", ContributesMode mode = ContributesMode::kControl);
  ExtensionContributesImpl(const ExtensionContributesImpl& other);
  ExtensionContributesImpl& operator=(const ExtensionContributesImpl& other);
  virtual ~ExtensionContributesImpl();  // lets extensions go without deactivating them: they report that themselves

  // "OnGetItemInfo" goes to AddExtensionItem; "UpdateItemStatus" puts the command's keys into the item of its
  // "extension_id" and calls OnUpdateItemStatus; any other command goes to its handler.
  virtual void OnExtensionCommand(const std::string& command, const Variant* parameters);
  // Takes the place of the item (or placeholder) with the same "extension_id": OnUpdateItem; else goes to the end:
  // OnAddItemView.
  virtual void AddExtensionItem(Variant&& item);
  // Answers the item, null when there is none. `close_view`: OnRemoveItem; else the view lives on elsewhere:
  // OnTakeItem.
  virtual Variant RemoveExtensionItem(const std::string& extension_id, bool close_view);
  virtual void DestroyExtensionItem(Variant&& item);  // an item taken before: OnDestroyTakenItem
  // Creates the extension by its factory, registered for the id or not, gives it its info and the contributes id,
  // activates it with GetViewContext(), then sends "GetItemInfo". Nothing happens when it is loaded or has no factory.
  virtual void LoadExtension(const std::string& extension_id, const Variant* parameters);
  virtual void UnLoadExtension(const std::string& extension_id,
                               bool close_view);  // RemoveExtensionItem, then deactivates
  virtual const char* GetContributesId() const;   // null when empty; a derived host may answer its own
  // Deactivates all, lets them go and empties the data source, without notices. They can be loaded anew.
  virtual void UnActivateExtensions();

  void ActivateExtensions(const Variant* view_params);  // LoadExtension for each one registered for the contributes id
  // SortContributesDataSource, OnContributesDataSourceChanged, OnContributesChildrenView(false).
  void UpdateContributesDataSource();
  int FindExtensionInfo(const std::string& extension_id) const;  // place in the data source, or -1
  // To that extension's handler; `request` is the caller's own map and may come back changed.
  void FireP2PExtensionEvent(const std::string& extension_id, const std::string& event, const Variant* request,
                             Variant* result);
  void RegisterCommandHandler(const std::string& command, CommandHandler handler);  // one a name
  void UnRegisterCommandHandler(const std::string& command);

 protected:
  virtual int64_t GetViewContext() = 0;
  // Hooks; empty, but for OnUpdateItemStatus, which calls OnUpdateItem.
  virtual void SortContributesDataSource();
  virtual void OnContributesDataSourceChanged();
  virtual void OnAddItemView(const Variant& item);
  virtual void OnUpdateItem(const Variant& item);
  virtual void OnTakeItem(const Variant& item);
  virtual void OnRemoveItem(const Variant& item);
  virtual void OnDestroyTakenItem(const Variant& item);
  virtual void OnContributesChildrenView(bool post);  // `post`: later, as a task
  virtual void OnUpdateItemStatus(const Variant& item);

  // array of item maps; derived hosts change it in place and hand out its address
  Variant contributes_data_source_{base::variant::VariantType::kArray};
  bool view_context_flag_ = false;  // set by the derived host when its view attaches

 private:
  using Loaded =
      std::vector<std::pair<std::string, std::shared_ptr<IExtensionInterface>>>;  // by id, in order of loading
  Loaded::const_iterator FindLoaded(const std::string& extension_id) const;
  void UpdateItemStatus(const Variant& changes);
  static void Deactivate(IExtensionInterface& extension);

  std::string contributes_id_;
  ContributesMode mode_;
  Loaded extensions_;
  std::map<std::string, std::shared_ptr<const CommandHandler>> handlers_;
  // Goes before all others, so whoever holds it weakly can tell that the host is gone. Not to be held across a call.
  std::shared_ptr<ExtensionContributesImpl*> self_;
};

class IExtensionService {
 public:
  virtual ~IExtensionService() = default;
  virtual void RegisterExtension(const std::string& contributes_id, const ExtensionInfo& info) = 0;
  virtual void UnregisterExtension(const std::string& contributes_id, const std::string& extension_id) = 0;
  // How a loaded module offers its extensions; the library never calls it.
  virtual void SetFactory(const std::string& extension_id,
                          std::function<std::shared_ptr<IExtensionInterface>()> factory) = 0;
};
IExtensionService* GetExtensionService();
}  // namespace framework::extension

/*
 * Connects extensions to the host that loads them. The host creates an extension, gives it its
 * info and a weak link back, activates it and then asks it for its item through an event. The
 * extension answers with commands, which the host uses to add or update entries in its data source
 * before calling the matching view hook. Hooks, handlers and extensions may re-enter the host or
 * destroy it, so the code detaches entries before calling out and checks a weak pointer
 * afterwards.
 */
#include "framework/extension.h"

#include <algorithm>
#include <utility>

#include "framework/extension_protocol.h"
#include "framework/extension_service.h"
#include "testing/outside.h"

namespace framework::extension {
namespace {

// The result points into `text`, so it is usable only while that string exists unchanged.
const char* NullWhenEmpty(const std::string& text) { return text.empty() ? nullptr : text.c_str(); }

// Calls the handler for `name`, if any. Keeps it alive during the call, because it may unregister itself or destroy the
// map.
template <class Handler, class... A>
void CallHandler(const std::map<std::string, std::shared_ptr<const Handler>>& handlers, const std::string& name,
                 A... arguments) {
  auto found = handlers.find(name);
  auto running = found == handlers.end() ? nullptr : found->second;
  if (running && *running) (*running)(arguments...);
}

template <class Handler>
void SetHandler(std::map<std::string, std::shared_ptr<const Handler>>& handlers, const std::string& name,
                Handler handler) {
  auto set = std::make_shared<const Handler>(std::move(handler));
  // Swapping leaves the previous handler in `set`, so it is destroyed on return, when the map
  // already holds the new one and its destructor may use the map.
  handlers[name].swap(set);
}

// Uses GetContributesId() rather than the member, because a derived host may override it.
std::vector<ExtensionInfo> RegisteredFor(const ExtensionContributesImpl& host) {
  const char* contributes_id = host.GetContributesId();
  return GetRegisteredExtensions(contributes_id ? contributes_id : "");
}

}  // namespace

// ---- The extension ----

ExtensionImpl::ExtensionImpl(const std::string& extension_id, const ExtensionInfo& info)
    : extension_id_(extension_id), info_(info) {}

const char* ExtensionImpl::GetExtensionId() const {
  // The id given at construction wins, and the one in the info is used only when that is empty.
  return NullWhenEmpty(extension_id_.empty() ? info_.extension_id : extension_id_);
}

const char* ExtensionImpl::GetContributesId() const { return NullWhenEmpty(contributes_id_); }

void ExtensionImpl::UpdateContributesId(const char* contributes_id) {
  contributes_id_ = contributes_id ? contributes_id : "";
}

void ExtensionImpl::SetExtensionInfo(const ExtensionInfo& info) { info_ = info; }

void ExtensionImpl::OnContributesActivate(int64_t view_context, const Variant* parameters) {}

void ExtensionImpl::OnContributesEvent(const std::string& event, const Variant* request, Variant* result) {
  CallHandler(handlers_, event, request, result);
}

void ExtensionImpl::OnContributesUnActivate() {}

void ExtensionImpl::SetViewModel(std::weak_ptr<ViewModel> view_model) { view_model_ = std::move(view_model); }

std::weak_ptr<ViewModel> ExtensionImpl::GetViewModel() const { return view_model_; }

void ExtensionImpl::RegisterEventHandler(const std::string& event, EventHandler handler) {
  SetHandler(handlers_, event, std::move(handler));
}

// Extracting the node takes the handler out of the map first and destroys it at the end of the
// function, so its captures may re-enter the map.
void ExtensionImpl::UnRegisterEventHandler(const std::string& event) { auto removed = handlers_.extract(event); }

void ExtensionImpl::ExecuteCommand(const std::string& command, const Variant* parameters) {
  ExtensionContributesImpl* host = nullptr;
  // The lock is released before the call on purpose. Holding it would keep the host's self_ token
  // alive, and the host's expired() checks would then miss its destruction during the command.
  // Without a host the command is dropped.
  if (auto locked = host_.lock()) host = *locked;
  if (host) host->OnExtensionCommand(command, parameters);
}

bool ExtensionImpl::qzui_mode() const {
  return platform_test::outside::Answered(&ExtensionImpl::qzui_mode, [] { return false; });
}

// ---- The host ----

ExtensionContributesImpl::ExtensionContributesImpl(std::string contributes_id, ContributesMode mode)
    : contributes_id_(std::move(contributes_id)),
      mode_(mode),
      self_(std::make_shared<ExtensionContributesImpl*>(this)) {}

// Delegating gives the copy its own self_ token. Loaded extensions and command handlers stay with
// the original, whose extensions keep pointing to it.
ExtensionContributesImpl::ExtensionContributesImpl(const ExtensionContributesImpl& other)
    : ExtensionContributesImpl(other.contributes_id_, other.mode_) {
  contributes_data_source_ = other.contributes_data_source_;
}

// Replaces the id, mode and items only. The target keeps its own token, loaded extensions and
// handlers, so existing links to it remain valid.
ExtensionContributesImpl& ExtensionContributesImpl::operator=(const ExtensionContributesImpl& other) {
  contributes_id_ = other.contributes_id_;
  mode_ = other.mode_;
  contributes_data_source_ = other.contributes_data_source_;
  return *this;
}

ExtensionContributesImpl::~ExtensionContributesImpl() = default;

// The two built-in commands are handled here and do not reach a handler registered under the same
// name. They ignore null parameters, whereas other commands pass null on to their handler.
void ExtensionContributesImpl::OnExtensionCommand(const std::string& command, const Variant* parameters) {
  if (command == commands::kOnGetItemInfo) {
    if (parameters) AddExtensionItem(Variant(*parameters));
  } else if (command == commands::kUpdateItemStatus) {
    if (parameters) UpdateItemStatus(*parameters);
  } else {
    CallHandler(handlers_, command, parameters);
  }
}

// The hooks receive copies of the items, because they may modify the data source.

void ExtensionContributesImpl::AddExtensionItem(Variant&& item) {
  // Copied before the item is moved into the data source, because the hook needs its content
  // afterwards.
  const Variant shown = item;
  int place = FindExtensionInfo(item.GetString("extension_id"));
  // An item with an unknown or empty extension_id is appended. A known id has its whole entry
  // replaced, so keys absent from the new item are lost, unlike in UpdateItemStatus().
  if (place < 0) {
    contributes_data_source_.Add(std::move(item));
    OnAddItemView(shown);
  } else {
    contributes_data_source_[place] = std::move(item);
    OnUpdateItem(shown);
  }
}

void ExtensionContributesImpl::UpdateItemStatus(const Variant& changes) {
  int place = FindExtensionInfo(changes.GetString("extension_id"));
  if (place < 0) return;
  Variant& item = contributes_data_source_[place];
  // Merges key by key. An item {extension_id: "a", x: 1, y: 2} changed by {extension_id: "a", y:
  // 3} keeps x and gets y = 3.
  for (const auto& [key, value] : changes.AsMap()) item.Set(key, value);
  const Variant shown = item;
  OnUpdateItemStatus(shown);
}

// Takes the item out of the data source before either hook runs and returns it to the caller, or
// returns a null variant if the id is not found. `close_view` chooses between OnRemoveItem() and
// OnTakeItem().
Variant ExtensionContributesImpl::RemoveExtensionItem(const std::string& extension_id, bool close_view) {
  int place = FindExtensionInfo(extension_id);
  if (place < 0) return nullptr;
  Variant item = std::move(contributes_data_source_[place]);
  contributes_data_source_.RemoveAt(place);
  if (close_view) {
    OnRemoveItem(item);
  } else {
    OnTakeItem(item);
  }
  return item;
}

void ExtensionContributesImpl::DestroyExtensionItem(Variant&& item) { OnDestroyTakenItem(item); }

void ExtensionContributesImpl::LoadExtension(const std::string& extension_id, const Variant* parameters) {
  if (FindLoaded(extension_id) != extensions_.end()) return;
  auto extension = CreateExtension(extension_id);
  if (!extension) return;
  // Recorded before activation, so that a nested load of the same id returns early and the event
  // fired below can find the extension.
  extensions_.emplace_back(extension_id, extension);

  // This fallback applies when the id is not registered for this host. If it is registered more
  // than once, the last entry wins.
  ExtensionInfo info{extension_id, ""};
  for (const auto& registered : RegisteredFor(*this)) {
    if (registered.extension_id == extension_id) info = registered;
  }
  extension->SetExtensionInfo(info);
  extension->UpdateContributesId(GetContributesId());
  // Linked before activation so that the extension can already send commands from
  // OnContributesActivate(). Other implementations of the interface get no link.
  if (auto* own = dynamic_cast<ExtensionImpl*>(extension.get())) own->host_ = self_;

  Variant request;
  request.Set("contributes_mode", mode_);
  request.Set("parent_view", GetViewContext());
  if (parameters && parameters->Has("extra_data")) request.Set("extra_data", parameters->Get("extra_data"));

  // Activation may destroy the host, so the token is checked before a member is used again. If the
  // extension was merely unloaded, the event finds no target and is ignored.
  std::weak_ptr<ExtensionContributesImpl*> self = self_;
  extension->OnContributesActivate(GetViewContext(), parameters);
  if (!self.expired()) FireP2PExtensionEvent(extension_id, events::kGetItemInfo, &request, nullptr);
}

void ExtensionContributesImpl::UnLoadExtension(const std::string& extension_id, bool close_view) {
  std::shared_ptr<IExtensionInterface> extension;
  auto loaded = FindLoaded(extension_id);
  if (loaded != extensions_.end()) {
    extension = loaded->second;
    extensions_.erase(loaded);
  }
  // Done even when the extension is not loaded, because a command can add an item under any id.
  RemoveExtensionItem(extension_id, close_view);
  if (extension) Deactivate(*extension);
}

const char* ExtensionContributesImpl::GetContributesId() const { return NullWhenEmpty(contributes_id_); }

void ExtensionContributesImpl::UnActivateExtensions() {
  // The list is moved out first, so extensions that load or unload others while being deactivated
  // do not disturb the loop. The items are cleared without calling the removal hooks.
  auto extensions = std::exchange(extensions_, {});
  contributes_data_source_.Clear();
  for (const auto& [id, extension] : extensions) Deactivate(*extension);
}

void ExtensionContributesImpl::ActivateExtensions(const Variant* view_params) {
  std::weak_ptr<ExtensionContributesImpl*> self = self_;
  for (const auto& info : RegisteredFor(*this)) {
    // Loading one extension may destroy the host, which ends the loop. Extensions that are already
    // loaded are skipped by LoadExtension().
    if (self.expired()) return;
    LoadExtension(info.extension_id, view_params);
  }
}

void ExtensionContributesImpl::UpdateContributesDataSource() {
  // Sorting and the change hook are overridable and may destroy the host, so each later step runs
  // only if it still exists.
  std::weak_ptr<ExtensionContributesImpl*> self = self_;
  SortContributesDataSource();
  if (!self.expired()) OnContributesDataSourceChanged();
  if (!self.expired()) OnContributesChildrenView(false);
}

// Returns the index of the first match, or -1 if there is none. An empty id does not match even an
// item that lacks one.
int ExtensionContributesImpl::FindExtensionInfo(const std::string& extension_id) const {
  const auto& items = contributes_data_source_.AsArray();
  auto matches = [&](const Variant& item) { return item.GetString("extension_id") == extension_id; };
  auto found = extension_id.empty() ? items.end() : std::find_if(items.begin(), items.end(), matches);
  return found == items.end() ? -1 : static_cast<int>(found - items.begin());
}

void ExtensionContributesImpl::FireP2PExtensionEvent(const std::string& extension_id, const std::string& event,
                                                     const Variant* request, Variant* result) {
  auto loaded = FindLoaded(extension_id);
  if (loaded == extensions_.end()) return;
  auto extension = loaded->second;  // keeps the extension alive during the call
  extension->OnContributesEvent(event, request, result);
}

void ExtensionContributesImpl::RegisterCommandHandler(const std::string& command, CommandHandler handler) {
  SetHandler(handlers_, command, std::move(handler));
}

void ExtensionContributesImpl::UnRegisterCommandHandler(const std::string& command) {
  auto removed = handlers_.extract(command);
}

void ExtensionContributesImpl::SortContributesDataSource() {}
void ExtensionContributesImpl::OnContributesDataSourceChanged() {}
void ExtensionContributesImpl::OnAddItemView(const Variant& item) {}
void ExtensionContributesImpl::OnUpdateItem(const Variant& item) {}
void ExtensionContributesImpl::OnTakeItem(const Variant& item) {}
void ExtensionContributesImpl::OnRemoveItem(const Variant& item) {}
void ExtensionContributesImpl::OnDestroyTakenItem(const Variant& item) {}
void ExtensionContributesImpl::OnContributesChildrenView(bool post) {}
// A derived host that overrides only OnUpdateItem() is thus told about status changes too.
void ExtensionContributesImpl::OnUpdateItemStatus(const Variant& item) { OnUpdateItem(item); }

ExtensionContributesImpl::Loaded::const_iterator ExtensionContributesImpl::FindLoaded(
    const std::string& extension_id) const {
  return std::find_if(extensions_.begin(), extensions_.end(),
                      [&](auto& loaded) { return loaded.first == extension_id; });
}

// The caller must hold its own reference, because the extension has already left extensions_. Once
// the link is reset, ExecuteCommand() on it does nothing.
void ExtensionContributesImpl::Deactivate(IExtensionInterface& extension) {
  extension.OnContributesUnActivate();  // may still send commands to the host
  if (auto* own = dynamic_cast<ExtensionImpl*>(&extension)) own->host_.reset();
}

}  // namespace framework::extension

/*
 * Hosts a group of tabs, each backed by an extension, and tracks which one is selected. Selection
 * takes two steps: HandleSetCurrentTab() stores the id in pending_extension_id_, tells the old tab
 * and asks the new one to show itself; the extension answers with a command that reaches
 * OnShowTabContentView(), which clears the pending id and publishes current_tab_. Until then
 * current_tab_ still describes the old tab. Hooks, events and property changes may call back into
 * this class, so several methods hold a reference to themselves and check the selection again
 * after such calls.
 */
#include "module_api/viewmodel/tabs/tab_contributes_view_model.h"

#include <algorithm>
#include <utility>

#include "framework/extension_protocol.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "viewmodel/extensions/extension_helpers.h"

namespace velmo {
namespace {

namespace commands = framework::extension::commands;
namespace events = framework::extension::events;
using namespace velmo_common::utils;

constexpr struct {
  const char* extension_id;
  const char* invite_type;
} kReportedTabs[] = {
    {"invite:extension:copy_invite", "kCopyInvite"},
    {"invite:extension:dial_invite", "kPstnInvite"},
    {"invite:extension:dial_sip_invite", "kVideoMeeting"},
    {"company_contacts:extension:company_contacts", "kShareContacts"},
};

// Tabs without an integer position go last, and stable_sort keeps the list order among equals:
// positions 2, none, 1 become 1, 2, none.
bool ComesBefore(const Variant& a, const Variant& b) {
  const Variant& first = a["position"];
  const Variant& second = b["position"];
  return first.IsInteger() && (!second.IsInteger() || first.AsInteger() < second.AsInteger());
}

}  // namespace

TabContributesViewModel::TabContributesViewModel(const std::string& contributes_id)
    : ContributesViewModelT(contributes_id, framework::ContributesMode::kProperties) {
  // Both handlers bind this, so the destructor has to unregister them.
  RegisterCommandHandler(commands::kShowTabContentView, Handler(this, &TabContributesViewModel::OnShowTabContentView));
  RegisterCommandHandler(commands::kUpdateTabItem, Handler(this, &TabContributesViewModel::OnUpdateTabItem));
}

TabContributesViewModel::TabContributesViewModel(const TabContributesViewModel& other) = default;
TabContributesViewModel& TabContributesViewModel::operator=(const TabContributesViewModel& other) = default;

TabContributesViewModel::~TabContributesViewModel() {
  UnRegisterCommandHandler(commands::kShowTabContentView);
  UnRegisterCommandHandler(commands::kUpdateTabItem);
}

void TabContributesViewModel::OnViewAttached(const Variant* view_params) {
  ContributesViewModelT::OnViewAttached(view_params);
  SetPropValue(kPropUiInitParams, GetUiInitParams());
  ActivateExtensions(view_params);
  UpdateContributesDataSource();
  // The default is looked up in the list, so the list has to be filled first.
  if (ShouldSelectDefaultWhenAttached()) SetInitDefaultTab();
}

// Unlike most view models, a tab host does not call the base class here.
void TabContributesViewModel::OnViewDetached() {
  UnActivateExtensions();
  // A default picked by SetInitDefaultTab() lasts for one attachment. The configured id comes back
  // here, so the next view tries it first.
  if (default_extension_id_ == fallback_extension_id_) default_extension_id_ = explicit_extension_id_;
  fallback_extension_id_.reset();
  pending_extension_id_.reset();
  current_tab_ = Variant();
  SetPropValue(kPropCurrentTab, current_tab_);
}

void TabContributesViewModel::HandleAction(int action, const Variant* arguments) {
  analytics::LogActionEvent(arguments);
  switch (action) {
    case kActionSelectTab:
      return HandleSetCurrentTab(arguments);
    case kActionPreCreateTab:
      return HandleInstantiateTab(arguments);
  }
}

Variant TabContributesViewModel::GetUiInitParams() { return Variant(); }
bool TabContributesViewModel::ShouldSelectDefaultWhenAttached() { return true; }
void TabContributesViewModel::OnTabUnselected(const std::string& extension_id) {}
void TabContributesViewModel::OnTabSelected(const std::string& extension_id) {}
int64_t TabContributesViewModel::GetViewContext() { return view_context(); }

// ---- Selecting ----

void TabContributesViewModel::HandleSetCurrentTab(const Variant* request) {
  if (!request || !request->Has("extension_id")) return;
  const std::string extension_id = request->GetString("extension_id");
  // A request for the current tab changes nothing, unless another tab is pending and the user is
  // going back.
  if (IsCurrentTab(extension_id) && !pending_extension_id_) return;
  Writable(request)->Set("parent_view", view_context());

  const auto keep_alive = weak_from_this().lock();
  // While a tab is pending, it holds the selection and the current tab has already been unselected.
  auto previous_id = std::exchange(pending_extension_id_, extension_id);
  // Without a pending tab the one on screen is the one to unselect; with neither, nothing is
  // unselected.
  if (!previous_id && current_tab_.IsMap()) previous_id = current_tab_.GetString("extension_id");
  if (previous_id && *previous_id != extension_id) {
    // Each hook may select another tab, remove one or detach the view.
    OnTabUnselected(*previous_id);
    // If the hook selected the old tab again, it must not be told that it was unselected.
    if (!IsSelectedTab(*previous_id)) {
      FireP2PExtensionEvent(*previous_id, events::kTabUnselected, request, /*result=*/nullptr);
    }
    // A newer selection made during the calls above has taken over, so this one stops.
    if (pending_extension_id_ != extension_id) return;
  }
  // Going back: with A current and B pending, a request for A unselects B, and A needs no pending
  // state because it is still current. Left set, the id would keep A pending until its view is
  // shown again.
  if (IsCurrentTab(extension_id)) pending_extension_id_.reset();
  OnTabSelected(extension_id);
  if (IsSelectedTab(extension_id))
    FireP2PExtensionEvent(extension_id, events::kSetCurrentTab, request, /*result=*/nullptr);
}

// Lets the extension create its content ahead of time without touching the selection.
void TabContributesViewModel::HandleInstantiateTab(const Variant* request) {
  Variant* map = Writable(request);
  if (!map) return;
  map->Set("parent_view", view_context());
  if (!map->Has("extension_id")) return;
  FireP2PExtensionEvent(map->GetString("extension_id"), events::kPreCreateTab, map, /*result=*/nullptr);
}

void TabContributesViewModel::SetCurrentTab(const char* extension_id) {
  const std::string id = OrEmpty(extension_id);
  if (FindTab(id)) return SelectTab(id);
  VELMO_LOG(Error) << "the current tab is not exist, please create first! extension id is:" << id;
}

void TabContributesViewModel::SetDefaultExtensionId(const std::string& extension_id) {
  default_extension_id_ = extension_id;
  // With no fallback recorded, the new id counts as configured and survives OnViewDetached().
  fallback_extension_id_.reset();
}

std::string TabContributesViewModel::GetDefaultExtensionId() const { return default_extension_id_; }

// Example: the default is x, which is not in the list, and the tabs are a (hidden) and b
// (visible). x is kept in explicit_extension_id_, b becomes default and fallback, and
// OnViewDetached() restores x. If b is removed later and another tab is picked, the stored x is
// not overwritten. With no visible tab, the first one is taken.
void TabContributesViewModel::SetInitDefaultTab() {
  if (!FindTab(default_extension_id_)) {
    const VariantArray& tabs = contributes_data_source_.AsArray();
    if (tabs.empty()) return;
    const auto visible =
        std::find_if(tabs.begin(), tabs.end(), [](const Variant& tab) { return tab.GetBoolean("visible"); });
    if (default_extension_id_ != fallback_extension_id_) explicit_extension_id_ = default_extension_id_;
    default_extension_id_ = (visible == tabs.end() ? tabs.front() : *visible).GetString("extension_id");
    fallback_extension_id_ = default_extension_id_;
  }
  SelectTab(default_extension_id_);
}

void TabContributesViewModel::SelectTab(const std::string& extension_id) {
  Variant request = VariantMap{{"extension_id", extension_id}};
  HandleSetCurrentTab(&request);
}

bool TabContributesViewModel::IsCurrentTab(const std::string& extension_id) const {
  return current_tab_.IsMap() && current_tab_.GetString("extension_id") == extension_id;
}

bool TabContributesViewModel::IsSelectedTab(const std::string& extension_id) const {
  return pending_extension_id_ ? pending_extension_id_ == extension_id : IsCurrentTab(extension_id);
}

// ---- Commands from the extensions ----

void TabContributesViewModel::OnShowTabContentView(const Variant* command) {
  if (!command) return;
  // The command may be meant for another host, so one that names a different contributes id is
  // ignored; a command without that key is accepted.
  if (command->Has("contributes_id") && command->GetString("contributes_id") != OrEmpty(GetContributesId())) {
    VELMO_LOG(Error) << "contributes_id_ is not equal to param_contributes_id";
    return;
  }
  const auto keep_alive = weak_from_this().lock();
  Variant shown = *command;
  if (shown.Has("extension_id")) {
    const std::string extension_id = shown.GetString("extension_id");
    VELMO_LOG(Trace) << "contributes:" << OrNullptr(GetContributesId()) << " extension:" << extension_id;
    Variant* tab = FindTab(extension_id);
    // The first view stored for a tab is kept; a later command does not replace it in the list.
    if (tab && !tab->Has("view") && shown.Has("view")) tab->Set("view", shown.Get("view"));
    // A tab whose view was requested twice sends this command twice for one selection.
    if (pending_extension_id_ || !IsCurrentTab(extension_id)) ReportTabExposure(extension_id);
  }
  pending_extension_id_.reset();
  current_tab_ = std::move(shown);
  SetPropValue(kPropCurrentTab, current_tab_);
}

void TabContributesViewModel::OnUpdateTabItem(const Variant* command) {
  const std::string extension_id = command ? command->GetString("extension_id") : "";
  if (extension_id.empty()) {
    VELMO_LOG(Error) << "extension id is not set";
    return;
  }
  VELMO_LOG(Trace) << "contributes:" << OrNullptr(GetContributesId()) << " extension:" << extension_id;
  Variant* tab = FindTab(extension_id);
  if (!tab) {
    VELMO_LOG(Error) << "extension id can't found! extension:" << extension_id;
    return;
  }
  Variant& properties = tab->Get("propertites");
  if (!properties.IsMap()) return;
  // Every key of the command, extension_id included, overwrites the one in the tab's properties;
  // keys it lacks keep their values.
  for (const auto& [key, value] : command->AsMap()) properties.Set(key, value);
  SetPropValue(kPropUpdatedTab, *tab);
}

void TabContributesViewModel::ReportTabExposure(const std::string& extension_id) {
  const bool in_meeting = inmeeting::IsInMeeting(/*include_joining=*/false);
  for (const auto& tab : kReportedTabs) {
    if (extension_id != tab.extension_id) continue;
    analytics::LogEventWith2Properties("e#meeting_invitation#select_invite_type#click", "type", tab.invite_type,
                                       "in_meeting", in_meeting ? "1" : "0");
  }
}

// ---- The list of tabs ----

void TabContributesViewModel::InsertTab(const char* extension_id, const Variant* params) {
  const auto keep_alive = weak_from_this().lock();
  const std::string id = OrEmpty(extension_id);
  LoadExtension(id, params);
  // The index is looked up after loading, since that can add the tab. If the tab is not in the
  // list, only the current tab is published again.
  if (const int index = FindExtensionInfo(id); index >= 0) {
    Variant inserted = contributes_data_source_[index];
    inserted.Set("insert_index", index);
    SetPropValue(kPropInsertedTab, std::move(inserted));
  }
  SetPropValue(kPropCurrentTab, current_tab_);
}

void TabContributesViewModel::RemoveTab(const char* extension_id, bool close_view) {
  const std::string id = OrEmpty(extension_id);
  const Variant* tab = FindTab(id);
  if (!tab) return;
  const auto keep_alive = weak_from_this().lock();
  // A copy, because tab points into the list that UnLoadExtension() changes.
  Variant removed = *tab;
  UnLoadExtension(id, close_view);
  SetPropValue(kPropRemovedTab, std::move(removed));
  const std::string shown_id = current_tab_.GetString("extension_id");
  if (pending_extension_id_ == id && FindTab(shown_id)) {
    SelectTab(shown_id);  // It was unselected when the removed tab was selected.
  } else if (IsCurrentTab(id) || pending_extension_id_ == id) {
    // The default tab must not replace a tab that the user has selected and whose view is still to come.
    if (!pending_extension_id_ || !FindTab(*pending_extension_id_)) {
      // The removed tab stays current during this call, so that OnTabUnselected() is called for it.
      SetInitDefaultTab();
      // If the new tab answered at once, OnShowTabContentView() has published it and nothing is
      // left to do. Otherwise the removed tab is cleared below, and the view has no current tab
      // until the answer comes.
      if (!IsCurrentTab(id)) return;
    }
    current_tab_ = Variant();
  }
  SetPropValue(kPropCurrentTab, current_tab_);
}

void TabContributesViewModel::SortContributesDataSource() {
  VariantArray& tabs = contributes_data_source_.AsArray();
  std::stable_sort(tabs.begin(), tabs.end(), ComesBefore);
}

// The pointer leads into contributes_data_source_ and must not be kept across a change of the
// list.
Variant* TabContributesViewModel::FindTab(const std::string& extension_id) {
  const int index = FindExtensionInfo(extension_id);
  return index < 0 ? nullptr : &contributes_data_source_[index];
}

}  // namespace velmo

/*
 * Connects one extension to its host: once activated, it answers requests for its item, either
 * with properties straight away or by having the extension view service create a view first. In
 * the second case the answer comes later, when the view-created event reaches OnSetItem(). Both
 * paths end in the kOnGetItemInfo command. Each activation needs a matching deactivation before
 * the object is destroyed, because it subscribes to the service under its own key.
 */
#include "module_api/viewmodel/extensions/module_extension.h"

#include <algorithm>
#include <utility>

#include "base/location.h"
#include "framework/extension_protocol.h"
#include "framework/models/extension_view.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/system/startup.h"
#include "viewmodel/extensions/extension_helpers.h"

namespace velmo {
namespace {

namespace commands = framework::extension::commands;
namespace events = framework::extension::events;
using namespace velmo_common::utils;
using framework::ContributesMode;

// Null if the runtime, its service registry or the service itself is missing, so callers need just
// one check.
framework::Service* ViewServiceOf(framework::module::IModuleRuntime* runtime) {
  auto* services = runtime ? runtime->GetServiceRegistry() : nullptr;
  return services ? services->Get(framework::module::kExtensionViewService) : nullptr;
}

void DropViewEvents(framework::Service* service, const ModuleExtension* extension) {
  if (service) service->Unsubscribe(models::extension_view::kViewCreated, framework::SubscriberKey(extension));
}

}  // namespace

ModuleExtension::ModuleExtension() : ModuleExtension("", {}) {}

ModuleExtension::ModuleExtension(const std::string& id, const framework::ExtensionInfo& info)
    : ExtensionImpl(id, info) {}

// activated_ is still set here only if OnContributesUnActivate() was not called. The subscription
// is then dropped through the runtime remembered at activation, so that none under this object's
// key outlives it. OnUninit() is not made up for.
ModuleExtension::~ModuleExtension() {
  if (!activated_) return;
  VELMO_LOG(Error) << "extension unexpected destroyed: " << OrNullptr(GetExtensionId())
                   << " contributesid: " << OrNullptr(GetContributesId())
                   << ". Are you called UnActivateExtensions() in onViewDetached() ? ";
  DropViewEvents(ViewServiceOf(runtime_), this);
}

void ModuleExtension::UpdateItemStatus(bool visible) {
  Variant item;
  item.Set("visible", visible);
  UpdateItem(std::move(item));
}

// Sets both ids itself, so a caller passes only the fields that change, as UpdateItemStatus() does
// with "visible".
void ModuleExtension::UpdateItem(Variant&& item) {
  item.Set("contributes_id", GetContributesId());
  item.Set("extension_id", GetExtensionId());
  ExecuteCommand(commands::kUpdateItemStatus, &item);
}

void ModuleExtension::OnContributesActivate(int64_t view_context, const Variant* params) {
  // A second activation is ignored together with its parameters; the first ones stay in force
  // until deactivation.
  if (activated_) {
    VELMO_LOG(Error) << "already activate: extension:" << OrNullptr(GetExtensionId());
    return;
  }
  // Copied, because GetItemIsVisible() and GetViewParams() read them long after this call. Stored
  // before OnInit(), so that they are already in place when it runs.
  activate_params_ = params ? *params : Variant();
  OnInit(params);
  RegisterEventHandler(events::kGetItemInfo,
                       [this](const Variant* request, Variant* result) { HandleGetItemInfo(request, result); });
  runtime_ = GetExtensionContext();
  if (auto* service = ViewServiceOf(runtime_)) {
    service->SubscribeWithLocation(models::extension_view::kViewCreated, framework::SubscriberKey(this),
                                   Handler(this, &ModuleExtension::OnSetItem), BASE_HERE);
  }
  activated_ = true;
}

// Cuts off the host's requests and the view events before OnUninit(), so that neither reaches an
// extension that has already cleaned up.
void ModuleExtension::OnContributesUnActivate() {
  UnRegisterEventHandler(events::kGetItemInfo);
  DropViewEvents(GetExtensionViewService(), this);
  OnUninit();
  activated_ = false;
}

// An empty list leaves the decision to the default. Otherwise only listed ids are visible: with
// visible_list ["a"], extension "b" gets false even if default_visible is true.
bool ModuleExtension::GetItemIsVisible(bool default_visible) const {
  const auto& visible = std::as_const(activate_params_)["visible_list"].AsArray();
  if (visible.empty()) return default_visible;
  return std::find(visible.begin(), visible.end(), Variant(GetExtensionId())) != visible.end();
}

// Leaves result unwritten, since the answer travels back as a command. A missing request counts as
// mode 0.
void ModuleExtension::HandleGetItemInfo(const Variant* request, Variant* result) {
  const int32_t mode = request ? request->GetInt32("contributes_mode") : 0;
  switch (static_cast<ContributesMode>(mode)) {
    case ContributesMode::kProperties:
      return HandlePropertitesExtension(request);
    case ContributesMode::kControl:
      return HandleControlExtension(request);
  }
  VELMO_LOG(Error) << "unknown contributes_mode:" << mode;
}

// The request itself becomes the item: fields that the host put in stay unless they are
// overwritten here. GetExtensionPropertites() reads it before that happens, and InnerHandleItem()
// comes last, so it can still change any field before the item is sent.
void ModuleExtension::HandlePropertitesExtension(const Variant* request) {
  Variant* item = Writable(request);
  if (!item) return;
  item->Set("propertites", GetExtensionPropertites(request));
  item->Set("contributes_id", GetContributesId());
  item->Set("extension_id", GetExtensionId());
  item->Set("visible", true);
  item->Set("vm_type", GetViewModelType());
  item->Set("extension_ptr", Variant(weak_from_this()));
  InnerHandleItem(*item);
  ExecuteCommand(commands::kOnGetItemInfo, item);
}

void ModuleExtension::HandleControlExtension(const Variant* request) {
  Variant view_params = GetViewParams(request);
  // Runs before the parameters are used, so changes made here, for example to "view_type", affect
  // both paths below.
  InnerHandleGetItem(view_params);
  if (qzui_mode()) return OnSetItem(&view_params);  // In this mode, the parameters are the item.

  auto* service = GetExtensionViewService();
  if (!service) {
    VELMO_LOG(Error) << "get extension view service failed! service nullprt!";
    return;
  }
  if (view_params.Has("view_type")) {
    view_params.Set("qzui_extension", GetAppQZModuleRuntime()->HasWidget(view_params.GetString("view_type")));
  }
  // Nothing is returned to the host yet. The service reports the finished view with kViewCreated,
  // which leads to OnSetItem().
  service->Call(models::extension_view::kCreateView, &view_params);
}

framework::Service* ModuleExtension::GetExtensionViewService() { return ViewServiceOf(GetExtensionContext()); }

// The event may concern the view of another extension, hence the check with IsItemOf().
void ModuleExtension::OnSetItem(const Variant* created) {
  Variant* item = Writable(created);
  if (!item || !IsItemOf(this, *item)) return;
  const auto keep_alive = weak_from_this().lock();  // InnerHandleItem() may make the host unload this extension.
  item->Set("visible", true);
  InnerHandleItem(*item);
  ExecuteCommand(commands::kOnGetItemInfo, item);
}

// Works without a request too, by reading from a null value instead. The extension is handed out
// as a weak pointer, so the parameters do not keep it alive.
Variant ModuleExtension::GetViewParams(const Variant* request) {
  const Variant& asked = request ? *request : Variant::Null();
  const std::string id = OrEmpty(GetExtensionId());
  Variant view_params;
  view_params.Set("contributes_id", GetContributesId());
  view_params.Set("extension_id", id);
  view_params.Set("parent_view", asked.GetInteger("parent_view"));
  view_params.Set("extension_ptr", Variant(weak_from_this()));
  view_params.Set("vm_type", GetViewModelType());
  view_params.Set("view_type", GetViewType(id));
  // The request's extra data takes precedence; the data from activation is used only if the
  // request has none.
  view_params.Set("extra_data", (asked.Has("extra_data") ? asked : std::as_const(activate_params_)).Get("extra_data"));
  return view_params;
}

}  // namespace velmo

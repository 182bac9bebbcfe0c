#include "module_api/viewmodel/tabs/tab_extension.h"

#include "framework/extension_protocol.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_events.h"
#include "viewmodel/extensions/extension_helpers.h"

namespace velmo {

namespace commands = framework::extension::commands;
namespace events = framework::extension::events;
using velmo_common::utils::Handler;

TabExtension::TabExtension() = default;
TabExtension::~TabExtension() = default;

void TabExtension::OnContributesActivate(int64_t view_context, const Variant* params) {
  if (activated()) return;
  RegisterEventHandler(events::kSetCurrentTab, Handler(this, &TabExtension::HandleSetCurrentTab));
  RegisterEventHandler(events::kPreCreateTab, Handler(this, &TabExtension::HandleInstantiateTab));
  RegisterEventHandler(events::kTabUnselected, Handler(this, &TabExtension::HandleTabUnselected));
  ModuleExtension::OnContributesActivate(view_context, params);
}

void TabExtension::OnContributesUnActivate() {
  UnRegisterEventHandler(events::kSetCurrentTab);
  UnRegisterEventHandler(events::kPreCreateTab);
  UnRegisterEventHandler(events::kTabUnselected);
  selected_ = false;
  from_instantiate_tab_ = true;  // If the extension is activated again, a view from before may still arrive.
  ModuleExtension::OnContributesUnActivate();
}

void TabExtension::OnInit(const Variant* params) {}

Variant TabExtension::GetExtensionPropertites(const Variant* request) { return GetTabPropertites(request); }

void TabExtension::OnTabSelected() {}

void TabExtension::OnTabUnselected() {}

void TabExtension::UpdateTabItem(Variant* params) {
  if (!params || !params->IsMap()) {
    VELMO_LOG(Error) << "param is nullptr or not map";
    return;
  }
  params->Set("extension_id", GetExtensionId());
  ExecuteCommand(commands::kUpdateTabItem, params);
}

void TabExtension::HandleInstantiateTab(const Variant* request, Variant* result) {
  if (view_created_) return;
  from_instantiate_tab_ = !selected_;
  HandleControlExtension(request);
}

void TabExtension::HandleSetCurrentTab(const Variant* request, Variant* result) {
  selected_ = true;
  from_instantiate_tab_ = false;
  if (view_created_) {
    ExecuteCommand(commands::kShowTabContentView, &tab_view_params_);
  } else {
    HandleControlExtension(request);
  }
  if (selected_) OnTabSelected();  // Showing the view may have made the host select another tab.
}

void TabExtension::HandleTabUnselected(const Variant* request, Variant* result) {
  selected_ = false;
  from_instantiate_tab_ = true;  // A view that arrives late must not be shown.
  OnTabUnselected();
}

void TabExtension::OnSetItem(const Variant* created) {
  Variant* item = Writable(created);
  if (!item) return;
  VELMO_LOG(Trace) << "item contributes:" << item->GetString("contributes_id")
                   << " contributes:" << OrNullptr(GetContributesId())
                   << " item extension:" << item->GetString("extension_id")
                   << " extension:" << OrNullptr(GetExtensionId())
                   << ", from_instantiate_tab:" << from_instantiate_tab_;
  if (!IsItemOf(this, *item)) return;
  const auto keep_alive = weak_from_this().lock();  // InnerHandleItem() may make the host unload this extension.
  item->Set("visible", tab_visible_);
  InnerHandleItem(*item);

  // The state is updated first, because the host may select or remove this tab inside the command.
  view_created_ = true;
  tab_view_params_ = *item;
  if (from_instantiate_tab_) {
    const char* view_key = qzui_mode() ? "view_type" : "view";
    UpdateItem(VariantMap{{view_key, item->Get(view_key)}});
  } else {
    ExecuteCommand(commands::kShowTabContentView, item);
  }
}

}  // namespace velmo

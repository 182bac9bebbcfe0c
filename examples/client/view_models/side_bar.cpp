/*
 * Links the side bar to its notes tab through the extension service, which is told how to create
 * the extension and which contributes id it belongs to.
 */
#include "view_models/side_bar.h"

#include <memory>

using velmo::Variant;

namespace {

// Both the offered tab and the open one use this, so their titles match.
constexpr char kNotesTitle[] = "Notes";
constexpr int kNotesTabType = 1;

}  // namespace

void SideBar::HandleAction(int action, const Variant* arguments) {
  // Without an argument, kOpenTab goes to the base class like the other actions.
  if (action == kOpenTab && arguments) {
    SetCurrentTab(arguments->AsStr().c_str());
  } else {
    TabContributesViewModel::HandleAction(action, arguments);
  }
}

void NotesExtension::Register() {
  auto* extensions = framework::extension::GetExtensionService();
  extensions->SetFactory(kId, [] { return std::make_shared<NotesExtension>(); });
  extensions->RegisterExtension(SideBar::kContributesId, {kId, "example"});
}

framework::module::IModuleRuntime* NotesExtension::GetExtensionContext() {
  return framework::module::GetModuleService()->GetAppModuleRuntime();
}

int NotesExtension::GetViewModelType() { return kNotesTabType; }

Variant NotesExtension::GetTabPropertites(const Variant*) { return velmo::VariantMap{{"title", kNotesTitle}}; }

std::string NotesTab::GetItemTitle() { return kNotesTitle; }

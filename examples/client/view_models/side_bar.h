// A side bar with one tab. The host and the extension share only a contributes id, so in a real client they can belong
// to different modules.

#pragma once

#include <string>

#include "module_api/viewmodel/tabs/sidebar_tab_base_view_model.h"
#include "module_api/viewmodel/tabs/tab_contributes_view_model.h"
#include "module_api/viewmodel/tabs/tab_extension.h"

// The host. It offers a tab for each extension that is registered for its contributes id.
class SideBar : public velmo::TabContributesViewModel {
 public:
  static constexpr char kContributesId[] = "example:side_bar";

  // Takes the extension id.
  enum Action { kOpenTab = 1 };

  SideBar() : TabContributesViewModel(kContributesId) {}

  void HandleAction(int action, const velmo::Variant* arguments) override;

 protected:
  bool ShouldSelectDefaultWhenAttached() override { return false; }
};

// Contributes the notes to the side bar. The UI creates a NotesTab for it when the tab is first selected.
class NotesExtension : public velmo::TabExtension {
 public:
  static constexpr char kId[] = "example:notes";

  // Makes the extension available to side bars that attach later.
  static void Register();

 protected:
  framework::module::IModuleRuntime* GetExtensionContext() override;
  int GetViewModelType() override;
  velmo::Variant GetTabPropertites(const velmo::Variant* request) override;
};

// The open tab. The base class provides closing it and moving it to a window of its own.
class NotesTab : public velmo::SidebarTabBaseViewModel {
 protected:
  std::string GetItemTitle() override;
};

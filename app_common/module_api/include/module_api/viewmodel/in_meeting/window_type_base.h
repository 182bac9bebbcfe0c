#pragma once

#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/layout/window_type.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "module_api/viewmodel/extensions/extension_view_model.h"

namespace velmo {

// Tells a view model which in-meeting window it belongs to. The window is read from {view_params: {window_type}} when
// the view attaches, and is the main window until then. `Base` must be the type in the explicit instantiation below.
template <class Base>
class WindowTypeBase : public Base {
 public:
  void OnViewAttached(const Variant* view_params) override;

 protected:
  bool InMainWindow() const;
  bool InSecondaryWindow() const;

  // Returns "main", "secondary", or an empty string for any other window.
  const std::string& GetWindowTypeDesc() const;

  InMeetingWindow::WindowType window_type() const;

  InMeetingWindow::WindowType window_type_ = InMeetingWindow::kWindowTypeMain;
  std::string window_type_desc_ = "main";
};

extern template class VELMO_TEMPLATE_DECLARATION
    WindowTypeBase<AuthorizeViewModelT<ExtensionViewModelT<framework::StatefulViewModel, 0>>>;

}  // namespace velmo

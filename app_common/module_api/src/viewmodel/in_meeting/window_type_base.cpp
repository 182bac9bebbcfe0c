/*
 * Reads from the attachment parameters which kind of window hosts the view, and keeps the type and
 * a short text for it until they are queried.
 */
#include "module_api/viewmodel/in_meeting/window_type_base.h"

namespace velmo {

template <class Base>
void WindowTypeBase<Base>::OnViewAttached(const Variant* view_params) {
  Base::OnViewAttached(view_params);
  // Without the nested "view_params" map both members keep the values they had, so a view attached
  // without it is not reclassified.
  if (!view_params || !view_params->Has("view_params")) return;
  window_type_ = static_cast<InMeetingWindow::WindowType>(view_params->Get("view_params").GetUint32("window_type"));
  // A type that is neither main nor secondary gives an empty description.
  window_type_desc_ = InMainWindow() ? "main" : InSecondaryWindow() ? "secondary" : "";
}

template <class Base>
bool WindowTypeBase<Base>::InMainWindow() const {
  return window_type_ == InMeetingWindow::kWindowTypeMain;
}

template <class Base>
bool WindowTypeBase<Base>::InSecondaryWindow() const {
  return window_type_ == InMeetingWindow::kWindowTypeSecondary;
}

template <class Base>
const std::string& WindowTypeBase<Base>::GetWindowTypeDesc() const {
  return window_type_desc_;
}

template <class Base>
InMeetingWindow::WindowType WindowTypeBase<Base>::window_type() const {
  return window_type_;
}

template class VELMO_TEMPLATE_DEFINITION
    WindowTypeBase<AuthorizeViewModelT<ExtensionViewModelT<framework::StatefulViewModel, 0>>>;

}  // namespace velmo

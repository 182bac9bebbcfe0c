#pragma once

#include <cstdint>

#include "framework/value.h"

namespace framework {
// The view that a call comes from, as the host of the client knows it.
struct ViewContext {
  int64_t view_ref = 0;
  int type = 0;               // only 2 is tested
  Variant ToVariant() const;  // {view_ref, type}
  static const ViewContext None;
};
inline const ViewContext ViewContext::None{};

// Always passed as std::shared_ptr<const Context>. Compared by address, also as a map key and through weak pointers:
// one object per view model, held by the view model and gone with it.
struct Context {
  ViewContext view_context;
};

enum class PageStack : int {
  kDefault = 0,  // the same pages as kWindow: web pages are opened on 0 and closed on 1
  kWindow = 1,   // the pages of the window; nearly every call
  kHome = 2,
  kGuide = 3,  // the login guide
};

enum class ViewLifecycle : int {
  kInitial = 0,
  kStarted = 1,
  kBackground = 2,
  kHidden = 3,
  kClosing = 4,
  kForeground = 5,
};
}  // namespace framework

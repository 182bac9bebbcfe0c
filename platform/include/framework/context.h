#pragma once

#include <cstdint>

#include "framework/value.h"

// Types that identify a view, its page stack and its lifecycle state.

namespace framework {

// The client's handle for the view that a call comes from.
struct ViewContext {
  int64_t view_ref = 0;
  int type = 0;               // The library only checks for 2.
  Variant ToVariant() const;  // Returns {view_ref, type}.
  static const ViewContext None;
};

inline const ViewContext ViewContext::None{};

// Identifies a view model. Each view model owns one and passes it around as std::shared_ptr<const Context>. Contexts
// are compared by address, also as map keys and through weak pointers.
struct Context {
  ViewContext view_context;
};

enum class PageStack : int {
  kDefault = 0,  // The same pages as kWindow: web pages are opened on one and closed on the other.
  kWindow = 1,   // The pages of the window. Used by nearly every call.
  kHome = 2,
  kGuide = 3,  // The guide page, where the user logs in.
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

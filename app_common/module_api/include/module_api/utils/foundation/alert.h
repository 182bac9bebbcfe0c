#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"

namespace velmo_common::utils {

// A button with an empty text is omitted. An alert without buttons gets a close button, so that the user can leave it.
struct AlertTexts {
  std::string title, content = "", positive = "", negative = "";
};

// Returns a builder for an alert of `view_model`. `pressed` receives a UIViewModel::AlertButton and is not called after
// the view model is destroyed. Any other object that `pressed` uses needs WhileAlive(). Chain further options:
//
//   MakeAlert(this, {title, content, ok, cancel}, [this](int button) { ... }).SetTopMost(true).Show();
VELMO_EXPORT framework::UIViewModel::AlertBuilder MakeAlert(framework::UIViewModel* view_model, const AlertTexts& texts,
                                                            std::function<void(int button)> pressed = nullptr);

constexpr uint32_t kToastMs = 2000;
constexpr uint32_t kLongToastMs = 5000;  // For texts that take longer to read.

// Shows a toast and returns its id. `flag` is passed to the view unchanged.
VELMO_EXPORT int64_t ShowToast(framework::UIViewModel* view_model, const std::string& text,
                               uint32_t duration_ms = kToastMs, int flag = 0);

// Like ShowToast(), but replaces the toast that is currently shown.
VELMO_EXPORT int64_t ShowToastInstead(framework::UIViewModel* view_model, const std::string& text,
                                      uint32_t duration_ms = kToastMs);

}  // namespace velmo_common::utils

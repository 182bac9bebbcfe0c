#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/view_model.h"

namespace velmo_common::utils {

struct AlertTexts {
  // A button without a text isn't there. An alert without any has a close button, for the user must get out.
  std::string title, content = "", positive = "", negative = "";
};

// An alert of `view_model` with these texts. `pressed` gets the button (UIViewModel::AlertButton) and does nothing once
// the view model has gone; a manager wraps its own callback in WhileAlive. More settings are chained:
//
//   MakeAlert(this, {title, content, ok, cancel}, [this](int button) { ... }).SetTopMost(true).Show();
framework::UIViewModel::AlertBuilder MakeAlert(framework::UIViewModel* view_model, const AlertTexts& texts,
                                               std::function<void(int button)> pressed = nullptr);

constexpr uint32_t kToastMs = 2000;
constexpr uint32_t kLongToastMs = 5000;  // for notices that need more reading time

// Answer the toast's id. The second takes down a toast that is up. `flag` is the view's: a few toasts have 1.
int64_t ShowToast(framework::UIViewModel* view_model, const std::string& text, uint32_t duration_ms = kToastMs,
                  int flag = 0);
int64_t ShowToastInstead(framework::UIViewModel* view_model, const std::string& text, uint32_t duration_ms = kToastMs);

}  // namespace velmo_common::utils

/*
 * Builds the alerts for login failures with shared priority and topmost settings, and makes sure
 * that they can be dismissed.
 */
#include "viewmodel/auth/login_failure.h"

#include <utility>

#include "module_api/utils/foundation/while_alive.h"

namespace velmo {

using namespace velmo_common::utils;
using framework::UIViewModel;

AlertTexts WithButton(const UIViewModel& view_model, AlertTexts texts) {
  // One existing button is enough: a text set with only a negative button is left unchanged.
  if (texts.positive.empty() && texts.negative.empty()) texts.positive = view_model.GetLocalizedString(kGotIt);
  return texts;
}

UIViewModel::AlertBuilder MakeLoginAlert(UIViewModel* view_model, const AlertTexts& texts,
                                         std::function<void(int button, const Variant* data)> pressed) {
  // Adapts the handler to the framework's signature by dropping the first argument.
  const auto on_press = [pressed = std::move(pressed)](int64_t, int button, Variant* data) { pressed(button, data); };
  return MakeAlert(view_model, WithButton(*view_model, texts))
      .SetPriority(kLoginAlertPriority)
      .SetTopMost(true)
      .SetInteractiveFunc(WhileAlive(view_model, on_press));
}

}  // namespace velmo

/*
 * Builds alerts from a set of optional texts and shows plain toasts for a view model.
 */
#include "module_api/utils/foundation/alert.h"

#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"

namespace velmo_common::utils {

using framework::UIViewModel;

UIViewModel::AlertBuilder MakeAlert(UIViewModel* view_model, const AlertTexts& texts,
                                    std::function<void(int button)> pressed) {
  // The builder is returned without being shown, so the caller can still adjust it.
  UIViewModel::AlertBuilder alert(view_model);
  if (!texts.title.empty()) alert.SetTitle(texts.title);
  if (!texts.content.empty()) alert.SetContent(texts.content);
  if (!texts.positive.empty()) alert.SetPositiveText(texts.positive);
  if (!texts.negative.empty()) alert.SetNegativeText(texts.negative);
  // Without either button the alert needs another way to be closed.
  if (texts.positive.empty() && texts.negative.empty()) alert.SetShowCloseBtn(true);
  // The handler is bound to the lifetime of the view model, so without one no handler is set. It
  // passes on the button alone.
  if (view_model && pressed) {
    alert.SetInteractiveFunc(
        WhileAlive(view_model, [pressed = std::move(pressed)](int64_t, int button, Variant*) { pressed(button); }));
  }
  return alert;
}

// Without a view model nothing is shown and the result is 0.
int64_t ShowToast(UIViewModel* view_model, const std::string& text, uint32_t duration_ms, int flag) {
  return view_model ? view_model->ShowToast(/*kind=*/0, text, duration_ms, flag, "", "") : 0;
}

// Unlike ShowToast, this replaces a toast that is already showing.
int64_t ShowToastInstead(UIViewModel* view_model, const std::string& text, uint32_t duration_ms) {
  return view_model ? view_model->ShowToastAndDisposeExist(/*kind=*/0, text, duration_ms, /*flag=*/0, "", "") : 0;
}

}  // namespace velmo_common::utils

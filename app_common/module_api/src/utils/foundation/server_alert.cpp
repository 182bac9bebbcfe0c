/*
 * Turns a server's description of an alert into a builder for it. The button list is first brought
 * to exactly two entries, so their texts can be read by index and passed with the title and
 * content to MakeAlert().
 */
#include "utils/foundation/server_alert.h"

#include <utility>

#include "module_api/utils/foundation/alert.h"

namespace velmo_common::utils {
namespace {

constexpr int kAlertType = 2;

}  // namespace

VariantArray GetButtons(const Variant& description) {
  VariantArray buttons;
  for (const Variant& button : description["buttons"].AsArray()) {
    if (button.IsMap()) buttons.push_back(button);
  }
  // Drops extra buttons or pads with nulls, which keeps index 0 and 1 valid in MakeServerAlert():
  // three maps lose the last one.
  buttons.resize(2);
  return buttons;
}

framework::UIViewModel::AlertBuilder MakeServerAlert(framework::UIViewModel* view_model, const Variant& description,
                                                     std::function<void(int button)> pressed) {
  const VariantArray buttons = GetButtons(description);
  const AlertTexts texts{description.GetString("title"), description.GetString("content"), buttons[0].GetString("text"),
                         buttons[1].GetString("text")};
  return MakeAlert(view_model, texts, std::move(pressed)).SetTopMost(true).SetType(kAlertType);
}

}  // namespace velmo_common::utils

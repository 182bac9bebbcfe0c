/*
 * Shows an alert described by the server's JSON and reports to analytics that it appeared and
 * which button was pressed. False means that nothing was shown, and then `pressed` is never
 * called.
 */
#include "module_api/utils/web/register_guide.h"

#include <utility>

#include "module_api/utils/foundation/analytics.h"
#include "utils/foundation/server_alert.h"

namespace velmo_common::utils::overseas {

using framework::UIViewModel;

bool ShowRegisterGuideAlert(const char* json, unsigned length, UIViewModel* view_model,
                            std::function<void(int button, const std::string& url)>&& pressed, const Variant* source) {
  const Variant guide = json ? Variant::FromJsonStr(json, length) : Variant();
  if (guide.IsNull() || !view_model) return false;

  // GetButtons() has to return at least two elements, with null standing for an absent second
  // button.
  const VariantArray buttons = GetButtons(guide);
  const char* confirmed = buttons[1].IsNull() ? "confirm" : "gotodownload";
  const std::string page_from = source ? source->GetString("pageFrom") : "null";
  const std::string mod = source ? source->GetString("mod") : "null";

  // Captures by value, because the button may be pressed after this function has returned and its
  // locals are gone.
  const auto report = [=, url = buttons[0].GetString("url"), pressed = std::move(pressed)](int button) {
    if (pressed) pressed(button, url);
    if (button == UIViewModel::kPositive) reportGuideAlert(page_from, mod, confirmed, "click");
    if (button == UIViewModel::kNegative) reportGuideAlert(page_from, mod, "cancel", "click");
  };
  MakeServerAlert(view_model, guide, report).Show();
  reportGuideAlert(page_from, mod, "null", "explore");
  return true;
}

void reportGuideAlert(const std::string& page_from, const std::string& mod, const std::string& button,
                      const std::string& action) {
  // "home", "login", "confirm" and "click" give "home_null_null_login_confirm_null_click".
  analytics::LogEvent(page_from + "_null_null_" + mod + "_" + button + "_null_" + action);
}

}  // namespace velmo_common::utils::overseas

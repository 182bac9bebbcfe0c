#include "module_api/utils/web/register_guide.h"

#include <utility>
#include <vector>

#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"

namespace velmo_common::utils::overseas {
namespace {

using framework::UIViewModel;

constexpr int kAlertType = 2;

}  // namespace

bool ShowRegisterGuideAlert(const char* json, unsigned length, UIViewModel* view_model,
                            std::function<void(int button, const std::string& url)>&& pressed, const Variant* source) {
  const Variant guide = json ? Variant::FromJsonStr(json, length) : Variant();
  if (guide.IsNull() || !view_model) return false;

  std::vector<Variant> buttons;
  for (const Variant& button : guide["buttons"].AsArray()) {
    if (button.IsMap()) buttons.push_back(button);
  }
  const char* confirmed = buttons.size() > 1 ? "gotodownload" : "confirm";
  buttons.resize(2);
  const std::string page_from = source ? source->GetString("pageFrom") : "null";
  const std::string mod = source ? source->GetString("mod") : "null";

  const auto report = [=, url = buttons[0].GetString("url"), pressed = std::move(pressed)](int button) {
    pressed(button, url);
    if (button == UIViewModel::kPositive) reportGuideAlert(page_from, mod, confirmed, "click");
    if (button == UIViewModel::kNegative) reportGuideAlert(page_from, mod, "cancel", "click");
  };
  MakeAlert(view_model,
            {guide.GetString("title"), guide.GetString("content"), buttons[0].GetString("text"),
             buttons[1].GetString("text")},
            report)
      .SetTopMost(true)
      .SetType(kAlertType)
      .Show();
  reportGuideAlert(page_from, mod, "null", "explore");
  return true;
}

void reportGuideAlert(const std::string& page_from, const std::string& mod, const std::string& button,
                      const std::string& action) {
  analytics::LogEvent(page_from + "_null_null_" + mod + "_" + button + "_null_" + action);
}

}  // namespace velmo_common::utils::overseas

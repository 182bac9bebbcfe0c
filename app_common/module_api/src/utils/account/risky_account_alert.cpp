#include "module_api/utils/account/risky_account_alert.h"

#include <utility>

#include "framework/models/account_safety.h"
#include "module_api/utils/account/risk_verification.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/web/url_parameters.h"
#include "util/convert.h"
#include "util/stringhelp.h"
#include "utils/account/make_risky_account_alert.h"
#include "utils/foundation/server_alert.h"
#include "velmosdk/cgi.h"

namespace velmo_common::utils::account {
namespace {

namespace account_safety = models::account_safety;
using framework::UIViewModel;

std::string MakeButtonUrl(const Variant& button) {
  std::string url = button.GetString("url");
  if (url.empty()) return url;
  if (!util::stringhelp::StartsWith(util::convert::ToLower(url), "https://")) {
    // Without a leading slash, the path would extend the host name.
    url = velmosdk::utils::cgi::MakeCgiCommonUrlPath(url[0] == '/' ? url : "/" + url);
  }
  if (button.GetBoolean("url_need_param")) web::AddCommonParam(url);
  return url;
}

using Property = std::pair<const char*, std::string>;

void Report(const std::string& what, const Property& first, const Property& second) {
  for (const auto& [key, value] : {first, second}) {
    analytics::LogEventWithProperty("e#safety_verification#" + what, key, value);
  }
}

void OnRealNameAlertPressed(int button, const Variant& alert, std::shared_ptr<const framework::Context> context) {
  VELMO_LOG(Trace) << "[login-module] " << button;
  const Property buffer_period{"is_buffer_period", alert.GetBoolean("is_in_buffer") ? "0" : "1"};
  const Property window{"pop_up_window", std::to_string(alert.GetInt32("from"))};
  Report("all#expose", buffer_period, window);
  if (button == UIViewModel::kPositive) {
    Report("to_verify#click", buffer_period, window);
    OnAccountRiskVerify(&alert, std::move(context), /*unused=*/false);
    CallModel(account_safety::kVerifyChosen, alert);
  } else if (button == UIViewModel::kNegative) {
    Report("later#click", window, buffer_period);
    CallModel(account_safety::kLaterChosen, alert);
  } else if (button == UIViewModel::kClose) {
    CallModel(account_safety::kAlertClosed, alert);
  }
}

}  // namespace

std::optional<UIViewModel::AlertBuilder> MakeRiskyAccountAlert(
    const char* json, unsigned int length, UIViewModel* view_model,
    std::function<void(int button, const std::string& url)> pressed) {
  if (!json || length == 0) {
    VELMO_LOG(Warning) << "[login-module] data error :" << (json ? "" : "nullptr");
    return std::nullopt;
  }
  const Variant alert = Variant::FromJsonStr(json, length);
  if (alert.IsNull()) return std::nullopt;
  const std::string url = MakeButtonUrl(GetButtons(alert)[0]);
  return MakeServerAlert(view_model, alert, [pressed = std::move(pressed), url](int button) {
    if (pressed) pressed(button, url);
  });
}

bool ShowRiskyAccountAlert(const char* json, unsigned int length, UIViewModel* view_model,
                           std::function<void(int button, const std::string& url)> pressed) {
  auto alert = MakeRiskyAccountAlert(json, length, view_model, std::move(pressed));
  if (alert) alert->Show();
  return alert.has_value();
}

void ShowRealNameAlert(UIViewModel* view_model, const Variant* alert, std::shared_ptr<const framework::Context> context,
                       std::function<void(int button)> pressed) {
  if (!alert) return;
  AlertTexts texts{alert->GetString("title"), alert->GetString("content")};
  for (const Variant& button : alert->Get("button_list").AsArray()) {
    if (!button.IsMap()) continue;
    (button.GetBoolean("is_positive") ? texts.positive : texts.negative) = button.GetString("text");
  }
  MakeAlert(view_model, texts,
            [alert = *alert, context = std::move(context), pressed = std::move(pressed)](int button) {
              OnRealNameAlertPressed(button, alert, context);
              if (pressed) pressed(button);
            })
      .SetTopMost(true)
      .SetFrozenMode(true)
      .SetShowCloseBtn(true)
      .setAlignment(0)
      .SetCloseBtnClickClose(true)
      .SetModal(true)
      .Show();
}

}  // namespace velmo_common::utils::account

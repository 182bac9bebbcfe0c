/*
 * Shows an alert before payment and opens the pay guide page. The two functions do not call each
 * other: the alert passes the pressed button to the caller's callback, and going on to the page is
 * up to the caller. Both the showing of the alert and a press are reported to analytics, with the
 * alert's text and the scene.
 */
#include "module_api/utils/members/multi_device_join.h"

#include <string>
#include <utility>

#include "base/analytics.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/web/open_web_page.h"
#include "module_api/utils/web/url_parameters.h"
#include "module_api/utils/web/web_urls.h"
#include "utils/web/login_redirect.h"
#include "utils/web/pay_window.h"

namespace velmo_common::utils::multi_device_join {
namespace {

using framework::UIViewModel;

constexpr int kAlertType = 1;
constexpr int kOfferWidth = 840, kOfferHeight = 604;

}  // namespace

void ShowMultiDeviceJoinAlertBeforePay(UIViewModel* view_model, SceneForReport scene, const Variant* texts,
                                       std::function<void(int button)> pressed) {
  // A missing view model or missing texts means no alert, no report and no callback.
  if (!view_model || !texts) return;
  // Calling an empty std::function throws, so an absent callback becomes one that does nothing.
  if (!pressed) pressed = [](int) {};
  // Copied into strings because the handler captures them and may run after `texts` is gone.
  const std::string content = texts->GetString("content");
  const std::string later = texts->GetString("later_pay");
  const std::string go_on = texts->GetString("continue_pay");
  const std::string scene_text = std::to_string(scene);
  // The click is reported even if the view model has been destroyed.
  const auto on_button = [=, notify_caller = WhileAlive(view_model, std::move(pressed))](int64_t, int button,
                                                                                         Variant*) mutable {
    base::analytics::LogEventWithProperties(
        "e#multiclient_pro_guide_block#button#click",
        {{"guide_page_scenes", scene_text},
         {"multiclient_pro_guide_block_word", content},
         {"multiclient_pro_guide_block_button", button == UIViewModel::kPositive ? later : go_on}});
    notify_caller(button);
  };
  MakeAlert(view_model, {"", content, later, go_on})
      .SetType(kAlertType)
      .SetShowCloseBtn(true)
      .SetFrozenMode(true)
      .SetInteractiveFunc(on_button)
      .Show();
  base::analytics::LogEventWith2Properties("e#multiclient_pro_guide_block#all#exposure", "guide_page_scenes",
                                           scene_text, "multiclient_pro_guide_block_word", content);
}

void OpenPayGuideUrl(const std::shared_ptr<const framework::Context>& context, std::string url) {
  if (url.empty()) {
    VELMO_LOG(Error) << "[multi device join utils] url is empty";
    return;
  }
  // Logged without its query, so the parameters stay out of the log.
  VELMO_LOG(Trace) << "[multi device join utils] open pay guide url: " << web::WithoutQuery(url);
  url = web::ReviseWebUrl(url);
  // Tested on the revised address, so a parameter added by ReviseWebUrl counts too. Only this
  // branch applies WithLogin and opens the page with `inside` false.
  if (url.find("wv_navigate_style=1") != std::string::npos) {
    url = web::WithLogin(url);
    velmo::OpenWebPage(url, context, /*inside=*/false);
    return;
  }
  Variant window = VariantMap{{"url", url}, {"top_most", true}};
  web::AddFixedWindowParams(window, kOfferWidth, kOfferHeight);
  velmo::NavigateParams options;
  options.instance_id = web::kPayInstanceId;
  velmo::OpenWebPage(url, context, /*inside=*/true, &window, std::move(options));
}

}  // namespace velmo_common::utils::multi_device_join

/*
 * Shows an alert with the texts from `data` and later opens the URL that belongs to the pressed
 * button. The two steps share no state, so the caller must pass the same data to both and hand on
 * the button number that `pressed` receives.
 */
#include "utils/in_meeting/phone_alert.h"

#include <utility>

#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/web/url_parameters.h"
#include "utils/web/external_urls.h"
#include "utils/web/login_redirect.h"

namespace velmo_common::utils::pstn {
namespace {

using framework::UIViewModel;

constexpr int kAlertType = 2;

}  // namespace

void ShowPhoneAlert(UIViewModel& view_model, const Variant& data, std::function<void(int)> pressed) {
  const AlertTexts texts{data.GetString("title"), data.GetString("content"), data.GetString("positive_text"),
                         data.GetString("negative_text")};
  auto alert = MakeAlert(&view_model, texts, std::move(pressed));
  // Sets both button texts even if they are empty, unlike MakeAlert().
  alert.SetPositiveText(texts.positive).SetNegativeText(texts.negative).SetType(kAlertType).SetTopMost(true).Show();
}

void OpenPhoneAlertUrl(const Variant& data, int button, const std::function<void(std::string)>& open_in_browser) {
  std::string url;
  // A button other than these two leaves the URL empty.
  if (button == UIViewModel::kPositive) url = data.GetString("positive_url");
  if (button == UIViewModel::kNegative) url = data.GetString("negative_url");
  url = web::ToExternalUrl(url);
  if (url.empty() || !open_in_browser) return;
  // The common parameters go in first so that they end up on the target page's URL, not on the
  // login wrapper around it.
  web::AddCommonParam(url);
  open_in_browser(web::WithLogin(url));
}

}  // namespace velmo_common::utils::pstn

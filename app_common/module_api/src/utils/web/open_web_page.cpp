/*
 * Opens and closes web pages, inside the client through the Navigator or outside in the system
 * browser. OpenWebPage() lets options in the URL override the caller's choice of place, adds the
 * language to the service's own addresses and then takes one of the two routes. Inside, PushPage()
 * turns the open method into a Navigator call; outside, the address is filtered, optionally
 * wrapped in a login redirect and escaped. CloseWebPage() maps the close method to a Navigator
 * call in the same way.
 */
#include "module_api/utils/web/open_web_page.h"

#include <utility>

#include "framework/navigator.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/web/domains.h"
#include "module_api/utils/web/navigation_style.h"
#include "util/crypto.h"
#include "util/stringhelp.h"
#include "util/system.h"
#include "util/time.h"
#include "util/url.h"
#include "utils/web/external_urls.h"
#include "utils/web/login_redirect.h"
#include "utils/web/opens_in_browser.h"
#include "velmosdk/environment.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using framework::Context;
using framework::PageStack;
using framework::module::Navigator;
using util::crypto::RawUrlEncode;
using util::stringhelp::ReplaceAll;
using util::stringhelp::StartsWith;
using PageResult = base::threading::Future<Variant>;

std::string SchemeOf(const NavigateParams& options) {
  return options.scheme.empty() ? pages::kWebView : options.scheme;
}

// Returns whether the URL should open inside the client, and fills `style` with the options found in the URL.
bool OpensInside(const std::string& url, bool inside, Variant& style) {
  // The first flag says whether the second one counts: wv_navigate_style=3 forces the page inside,
  // 1 forces it out, and 2 leaves the caller's choice alone.
  if (ParseNavigateStyleFromUrl(url, &style) && style.GetBoolean("is_support_set_open_in_app_state")) {
    inside = style.GetBoolean("open_in_app_state");
  }
  // Applied last, so it wins over the option above: wv_navigate_style=3 with vel_wv_setting=2 ends
  // up in the browser. Has() is needed because the parser can return true without setting the
  // flag.
  if (ParseUIStyleOfWVSetting(url, &style) && style.Has("is_open_by_browser")) {
    inside = !style.GetBoolean("is_open_by_browser");
  }
  return inside;
}

std::string AddAppLangParam(const std::string& url) {
  using velmosdk::utils::settings::default_settings;
  return util::url::AddQueryParamToUrl(url, "app_lang", RawUrlEncode(default_settings().app_language));
}

// The system puts the URL on a command line, where these characters would start another argument.
std::string EscapeForCommandLine(const std::string& url) {
  std::string escaped;
  for (const char c : url) {
    // Without the cast, bytes from 0x80 up would be negative where char is signed and count as
    // control characters. As it is, UTF-8 text passes unchanged, while a quote becomes %22 and a
    // tab %09.
    const bool is_unsafe = c == '"' || static_cast<unsigned char>(c) <= ' ';
    escaped += is_unsafe ? RawUrlEncode(std::string(1, c)) : std::string(1, c);
  }
  return escaped;
}

void OpenUrlInExternalBrowser(std::string url, bool logged_in) {
  url = web::ToExternalUrl(url);
  if (url.empty()) {
    VELMO_LOG(Error) << "neither a web address nor one of a known application";
    return;
  }
  if (StartsWith(url, "http")) url = ReplaceAll(ReplaceAll(ReplaceAll(url, " ", "%20"), "{", "%7B"), "}", "%7D");
  // The target is encoded again as a whole here, so it has to be complete by now.
  if (logged_in) url = web::WithLogin(url);
  util::system::Open(EscapeForCommandLine(url), /*done=*/nullptr);
}

// `information` is null when a page is closed.
void NavigateByRouter(const Variant* information, const Context& context, const NavigateParams& options) {
  // The router gets an explicit marker string instead of an empty navigation scheme.
  const bool has_navigation = !options.navigation_scheme.empty();
  Variant parameters = VariantMap{
      {"router_scheme", SchemeOf(options)},
      {"router_navigation_scheme", has_navigation ? options.navigation_scheme : "navgitaion_none"},
      {"router_action_flag", options.action_flag},
      {"router_context", context.view_context.view_ref},
  };
  if (information) {
    parameters.Set("router_param", *information);
    parameters.Set("router_method", information->GetString("router_method"));
  }
  Navigator::Navigate(/*kind=*/0, options.scheme.c_str(), &parameters);
}

PageResult PushPage(Variant information, std::shared_ptr<const Context> context, const NavigateParams& options) {
  const std::string page = SchemeOf(options);
  const std::string& parent = options.navigation_scheme;
  const std::string& instance = options.instance_id;
  // `context` is copied rather than moved, because the router case below still dereferences it.
  Navigator navigator = Navigator::Of(context, options.page_stack);

  int32_t method = options.open_method;
  // An instance id overrides the requested method: kPush becomes kPushInstance, and any other
  // value, even kOpenByRouter, becomes kPushModalInstance.
  if (!instance.empty()) {
    method = method == NavigateParams::kPush ? NavigateParams::kPushInstance : NavigateParams::kPushModalInstance;
  }
  switch (method) {
    case NavigateParams::kPush:
      // Only logged; the page is still pushed, but without an id under which it could be found
      // again.
      if (page == pages::kWebView) VELMO_LOG(Error) << "navigate_params instance_id is empty";
      return navigator.Push(page, std::move(information));
    case NavigateParams::kPushOver:
      return navigator.Push(page, parent, std::move(information));
    case NavigateParams::kPushInstance:
      return navigator.PushWithInstanceId(page, instance, std::move(information));
    case NavigateParams::kPushModal:
      return navigator.PushModal(page, parent, std::move(information));
    case NavigateParams::kPushModalInstance:
      return navigator.PushModalWithInstanceId(page, parent, instance, std::move(information));
    case NavigateParams::kPushAlone:
      // This method and the two below yield no page result, so the caller gets a
      // default-constructed future.
      navigator.PushWithClosingOthers(page, std::move(information));
      return {};
    case NavigateParams::kOpenByRouter:
      NavigateByRouter(&information, *context, options);
      return {};
    default:
      return {};
  }
}

}  // namespace

bool OpensInBrowser(const std::string& url) {
  Variant style(VariantType::kMap);
  // Starting from true, only an option in the URL itself can turn the answer to false.
  return !OpensInside(url, /*inside=*/true, style);
}

PageResult OpenWebPage(const std::string& url, std::shared_ptr<const Context> context, bool inside,
                       const Variant* parameters, NavigateParams&& options) {
  // The promise is a temporary that is given no value here, so callers must not wait for a page
  // result on the paths that return this.
  const PageResult no_result = base::threading::Promise<Variant>().GetFuture();
  Variant style(VariantType::kMap);
  // Decided on the address as passed in, before the language is added.
  inside = OpensInside(url, inside, style);
  const std::string final_url = web::IsVelmoUrl(url) ? AddAppLangParam(url) : url;

  // Handled before the context check, because the browser route works without a context.
  if (!inside) {
    if (final_url.empty()) {
      VELMO_LOG(Error) << "navigate_url is empty";
    } else {
      OpenUrlInExternalBrowser(final_url, style.GetBoolean("is_need_login_state"));
    }
    return no_result;
  }
  if (!context) {
    VELMO_LOG(Error) << "context is nullptr.";
    return no_result;
  }
  // Works on a copy, so the caller's map stays as it was. The entries set below replace the
  // caller's under the same keys.
  Variant information = parameters ? *parameters : Variant();
  information.Set("use_inner_webview", true);
  information.Set("add_new_task_flag", options.add_new_task_flag);
  information.Set("click_web_from_start", util::time::GetServerTimestampMsec());
  information.Set("is_use_standard_interface", true);
  // An empty address leaves a "url" that came with `parameters` in place.
  if (!final_url.empty()) information.Set("url", final_url);
  return PushPage(std::move(information), std::move(context), options);
}

void CloseWebPage(std::shared_ptr<const Context> context, NavigateParams&& options) {
  if (!context) {
    VELMO_LOG(Error) << "context is nullptr.";
    return;
  }
  const std::string page = SchemeOf(options);
  // Closing works on the window stack, whatever `options.page_stack` says.
  Navigator navigator = Navigator::Of(context, PageStack::kWindow);

  // As when opening, an instance id takes precedence over the method, so kCloseAll with an id
  // closes by that id only.
  switch (options.instance_id.empty() ? options.close_method : NavigateParams::kCloseInstance) {
    case NavigateParams::kCloseAll:
      return navigator.PopOther(page);
    case NavigateParams::kCloseInstance:
      return navigator.PopOtherWithInstanceId(page, options.instance_id);
    case NavigateParams::kCloseTop:
      return navigator.Pop(Variant());
    case NavigateParams::kCloseStack:
      return navigator.PopAll();
    case NavigateParams::kCloseAbove:
      return navigator.PopUntil(page);
    case NavigateParams::kCloseByRouter:
      return NavigateByRouter(/*information=*/nullptr, *context, options);
  }
}

}  // namespace velmo

#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/future.h"
#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Opens web pages in the client's web view or in the system browser. Main thread only.
namespace velmo {

struct NavigateParams {
  enum OpenMethod : int32_t {
    kPush = 0,
    kPushOver = 1,  // Opens on top of the page `navigation_scheme`.
    kPushInstance = 2,
    kPushModal = 3,  // Opens as a modal child of the page `navigation_scheme`.
    kPushModalInstance = 4,
    kPushAlone = 5,  // Closes all other pages.
    kOpenByRouter = 6,
  };
  enum CloseMethod : int32_t {
    kCloseAll = 0,  // Closes every instance of the page.
    kCloseInstance = 1,
    kCloseTop = 2,  // Closes the top page, whichever it is.
    kCloseStack = 3,
    kCloseAbove = 4,  // Closes the pages above the page.
    kCloseByRouter = 5,
  };

  bool add_new_task_flag = false;                                    // Passed to the page.
  framework::PageStack page_stack = framework::PageStack::kDefault;  // Used only for opening.
  int32_t action_flag = 1;                                           // Passed to the router.
  int32_t open_method = kPush;
  int32_t close_method = kCloseAll;

  // The page that displays the URL. If empty, the web view is used.
  std::string scheme;

  // The parent page. If empty, the top page is used.
  std::string navigation_scheme;

  // If set, only this instance of the page is opened or closed. Any `open_method` except kPush, even kPushInstance,
  // opens it as a modal page.
  std::string instance_id;
};

// Opens `url` inside the client if `inside` is true, and otherwise in the system browser:
//
//   OpenWebPage(url, context(), true);
//
// The URL can override `inside`; see navigation_style.h. `parameters` are passed to a page that opens inside the
// client. The service's own URLs get the client's language added as "app_lang".
//
// Do not use this for links from other people, such as those in chat messages: a URL on any host can force itself into
// the client's web view, even if `inside` is false. Instead, add "https://" if there is no scheme, check
// base::net::URL::IsWebAddress(), and call util::system::Open().
//
// Returns a future for the page's result, which the caller may discard. It completes only if the page is closed with
// Navigator::Pop(), as kCloseTop does, and never with kPushAlone or kOpenByRouter. Failures are logged.
VELMO_EXPORT base::threading::Future<Variant> OpenWebPage(const std::string& url,
                                                          std::shared_ptr<const framework::Context> context,
                                                          bool inside, const Variant* parameters = nullptr,
                                                          NavigateParams&& options = {});

// Closes pages that OpenWebPage() opened in the context's window.
VELMO_EXPORT void CloseWebPage(std::shared_ptr<const framework::Context> context, NavigateParams&& options);

}  // namespace velmo

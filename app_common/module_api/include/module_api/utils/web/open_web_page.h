#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/future.h"
#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Web pages, in the client's own web view or in the system's browser. Main looper.
namespace velmo {

struct NavigateParams {
  enum OpenMethod : int32_t {
    kPush = 0,
    kPushOver = 1,  // over the page `navigation_scheme`
    kPushInstance = 2,
    kPushModal = 3,  // over the page `navigation_scheme`, which waits for it
    kPushModalInstance = 4,
    kPushAlone = 5,  // closes all others
    kOpenByRouter = 6,
  };
  enum CloseMethod : int32_t {
    kCloseAll = 0,  // every instance of the page
    kCloseInstance = 1,
    kCloseTop = 2,  // whichever page it is
    kCloseStack = 3,
    kCloseAbove = 4,  // what lies above the page
    kCloseByRouter = 5,
  };

  bool add_new_task_flag = false;                                    // handed on to the page
  framework::PageStack page_stack = framework::PageStack::kDefault;  // for opening only
  int32_t action_flag = 1;                                           // handed on to the router
  int32_t open_method = kPush;
  int32_t close_method = kCloseAll;
  std::string scheme;             // the page that shows the address; empty: the web view
  std::string navigation_scheme;  // the page below; empty: the top one
  std::string instance_id;        // set: opens just this instance, modal unless the method is kPush, and closes it
};

// Opens the page inside the client or in the browser. `inside` is the caller's wish, and the address may say otherwise:
// navigation_style.h. `parameters` go to the page inside the client. An address of the service is opened with the
// client's language added, as "app_lang".
//
// The future is that of the page's result. It never completes when the browser opened the page or nothing was opened,
// which the log tells; it may be dropped.
//
//   OpenWebPage(url, context(), true);
VELMO_EXPORT base::threading::Future<Variant> OpenWebPage(const std::string& url,
                                                          std::shared_ptr<const framework::Context> context,
                                                          bool inside, const Variant* parameters = nullptr,
                                                          NavigateParams&& options = {});

// Closes pages of the window that were opened so.
VELMO_EXPORT void CloseWebPage(std::shared_ptr<const framework::Context> context, NavigateParams&& options);

}  // namespace velmo

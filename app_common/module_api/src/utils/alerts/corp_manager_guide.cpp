/*
 * Queues a web page guide announced by a promotion event and opens it when the dispatcher reaches
 * its turn. The handler is subscribed only between attach and detach; it drops events that lack a
 * delegate, parameters or a URL, then starts a dispatcher event whose callback may outlive the
 * manager. A started event has to be finished again: the callback does so when it opens no page
 * inside the app, and detaching does so for the ids collected so far.
 */
#include "module_api/utils/alerts/corp_manager_guide.h"

#include <cstdint>
#include <utility>

#include "framework/models/promotion.h"
#include "module_api/utils/foundation/dispatcher.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/web/open_web_page.h"
#include "utils/web/opens_in_browser.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr uint32_t kGuideLevel = 50001;

// Runs when it is the guide's turn, possibly after the manager was destroyed.
void ShowGuide(const Variant& guide, std::shared_ptr<const framework::Context> context) {
  // The page that asked for the guide is gone, so nothing will be opened and the event is finished
  // at once.
  if (!context) {
    VELMO_LOG(Trace) << "self is null, ";
    DispatcherFinish(guide.GetString("event_id"));
    return;
  }
  VELMO_LOG(Trace) << "corp guide alert dequeue to show";
  const std::string url = guide.GetString("alert_url");
  const Variant params = VariantMap{{"url", url},
                                    {"hide_nav_refresh", true},
                                    {"window_full_screen", true},
                                    {"is_from_qt", true},
                                    {"default_width", guide.GetInteger("alert_width")},
                                    {"default_height", guide.GetInteger("alert_height")}};
  NavigateParams options;
  options.open_method = NavigateParams::kPushOver;
  options.scheme = pages::kHomeMaskWebView;
  options.navigation_scheme = pages::kHome;
  OpenWebPage(url, std::move(context), /*inside=*/true, &params, std::move(options));
  // For any other URL the event stays unfinished here, and SetViewDetached finishes it if its id
  // is still recorded.
  if (OpensInBrowser(url)) DispatcherFinish(guide.GetString("event_id"));
}

}  // namespace

CorpManagerGuideAlertManager::CorpManagerGuideAlertManager() { VELMO_LOG(Trace) << "alloc"; }

// A copy logs no "alloc", although its destructor logs "dealloc", so the two log lines don't pair
// up when managers are copied.
CorpManagerGuideAlertManager::CorpManagerGuideAlertManager(const CorpManagerGuideAlertManager& other) { *this = other; }

CorpManagerGuideAlertManager& CorpManagerGuideAlertManager::operator=(const CorpManagerGuideAlertManager&) = default;

CorpManagerGuideAlertManager::~CorpManagerGuideAlertManager() { VELMO_LOG(Trace) << "dealloc"; }

void CorpManagerGuideAlertManager::SetDelegate(ICorpManagerGuideAlertManagerDelegate* delegate) {
  VELMO_LOG(Trace) << this << " set delegate -> " << delegate;
  delegate_ = delegate;
}

void CorpManagerGuideAlertManager::SetViewAttached() {
  events_.Subscribe({{models::promotion::kShowCorpManagerGuide,
                      Handler(this, &CorpManagerGuideAlertManager::OnShowCorpManagerGuideAlert)}});
}

void CorpManagerGuideAlertManager::SetViewDetached() {
  events_.Drop();
  // The list is emptied before the loop, so a second detach finishes nothing twice and the loop
  // runs over a list that no other code can change.
  for (const std::string& event_id : std::exchange(event_ids_, {})) DispatcherFinish(event_id);
}

void CorpManagerGuideAlertManager::LifecycleStateChanged(framework::ViewLifecycle, framework::ViewLifecycle) {}

void CorpManagerGuideAlertManager::OnShowCorpManagerGuideAlert(const Variant* guide) {
  if (!delegate_) {
    VELMO_LOG(Warning) << "delegate is null";
    return;
  }
  if (!guide) {
    VELMO_LOG(Warning) << "params is null";
    return;
  }
  if (guide->GetString("alert_url").empty()) {
    VELMO_LOG(Warning) << "url is null";
    return;
  }
  const std::string event_id = guide->GetString("event_id");
  // A guide without an id is still started below, but detaching has nothing to finish for it.
  if (!event_id.empty()) event_ids_.push_back(event_id);
  // The callback captures neither `this` nor a strong reference, because it may wait in the queue
  // for longer than the page lives.
  const std::weak_ptr<const framework::Context> context = delegate_->ViewModelContext();
  const auto show = [guide = *guide, context] { ShowGuide(guide, context.lock()); };
  DispatcherStart(event_id, kGuideLevel, show, /*precondition=*/nullptr,
                  [](const framework::module::Event&) { return true; });
}

}  // namespace velmo

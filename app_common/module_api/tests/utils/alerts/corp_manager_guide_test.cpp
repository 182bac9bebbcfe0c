/*
 * These tests check how a pushed guide page gets its turn among other pop-ups. The manager turns a
 * push into an entry in the dispatcher's queue, and when its turn comes the guide opens over the
 * home page or in the browser. A guide shown in the app keeps its turn, so the tests queue a
 * further pop-up behind it and see whether that one runs. The fixture acts as the delegate and
 * supplies the owner's context, whose end cancels a waiting guide.
 */
#include "module_api/utils/alerts/corp_manager_guide.h"

#include <gmock/gmock.h>

#include <memory>
#include <string>

#include "framework/models/promotion.h"
#include "module_api/utils/foundation/dispatcher.h"
#include "testing/client.h"

namespace velmo {
namespace {

using models::promotion::kShowCorpManagerGuide;
using platform_test::Map;
using testing::IsEmpty;
using testing::SizeIs;

struct CorpManagerGuide : testing::Test, ICorpManagerGuideAlertManagerDelegate {
  CorpManagerGuide() {
    manager->SetDelegate(this);
    manager->SetViewAttached();
  }

  // A test resets this context to imitate an owner that has gone away while a guide is still
  // queued.
  std::shared_ptr<const framework::Context> ViewModelContext() override { return context; }

  void Send(const std::string& event_id, const std::string& url = "https://example.net/guide") {
    client.Fire(kShowCorpManagerGuide,
                VariantMap{{"event_id", event_id}, {"alert_url", url}, {"alert_width", 800}, {"alert_height", 600}});
  }

  // Returns whether a pop-up that is queued behind the guides gets its turn.
  bool NextPopUpRuns() {
    // The flag is shared because a pop-up that doesn't get its turn may stay in the queue, with
    // its callback, after this method has returned.
    const auto has_run = std::make_shared<bool>(false);
    DispatcherStart(
        "next", 1, [has_run] { *has_run = true; }, nullptr, nullptr);
    client.Run();
    // Finishing the entry frees the queue for whatever comes next, whether or not it has run.
    DispatcherFinish("next");
    return *has_run;
  }

  // Members are destroyed in reverse order, so the client outlives the manager that is subscribed
  // to it.
  platform_test::Client client;
  std::shared_ptr<const framework::Context> context = std::make_shared<framework::Context>();
  std::unique_ptr<CorpManagerGuideAlertManager> manager = std::make_unique<CorpManagerGuideAlertManager>();
};

// Once queued, a guide no longer needs its manager. It must not open before its turn, and the
// pop-up behind it has to wait while it is open.
TEST_F(CorpManagerGuide, OpensOverTheHomePageOnItsTurnEvenWithoutTheManager) {
  Send("guide");
  EXPECT_EQ(client.Last("Dispatcher::Enqueue")["event"], Map(R"({"name": "guide", "level": 50001})"));
  EXPECT_THAT(client.Calls("Navigator::Push"), IsEmpty());
  manager.reset();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());

  EXPECT_FALSE(NextPopUpRuns());
  const Variant push = client.Last("Navigator::Push");
  EXPECT_EQ(push["page"], "velmo://page/home_mask_webview");
  EXPECT_EQ(push["parent_page"], "velmo://page/home");
  const Variant expected = Map(R"({"url": "https://example.net/guide", "hide_nav_refresh": true, "is_from_qt": true,
      "window_full_screen": true, "default_width": 800, "default_height": 600})");
  // Only the listed parameters are compared, so the page may receive others as well.
  for (const auto& [key, value] : expected.AsMap()) EXPECT_EQ(push["parameters"][key], value) << key;
}

// The first guide is open and the others are waiting, including a second one with the same name,
// when the view is detached. All of them must leave the queue without opening, and later pushes
// are ignored. One page is therefore opened in total.
TEST_F(CorpManagerGuide, DetachingFinishesEveryGuide) {
  for (const char* event_id : {"a", "b", "a"}) Send(event_id);
  Send("not queued", "");
  client.Run();
  manager->SetViewDetached();
  Send("too late");
  EXPECT_TRUE(NextPopUpRuns());
  EXPECT_THAT(client.Calls("Navigator::Push"), SizeIs(1));
}

// With this parameter in its address, the guide goes to the browser. The app then has no page
// whose closing could end the turn, so the guide must give it up itself.
TEST_F(CorpManagerGuide, MayOpenInTheBrowserWithoutBlockingTheNextPopUp) {
  Send("guide", "https://example.net/guide?vel_wv_setting=2");
  EXPECT_TRUE(NextPopUpRuns());
  EXPECT_THAT(client.Calls("system::Open"), SizeIs(1));
  EXPECT_THAT(client.Calls("Navigator::Push"), IsEmpty());
}

// The context is checked when the turn comes and not only when the guide is queued. A dropped
// guide must still give up its turn, or the queue would stop.
TEST_F(CorpManagerGuide, IsDroppedIfTheOwnerIsGone) {
  Send("guide");
  context.reset();
  EXPECT_TRUE(NextPopUpRuns());
  EXPECT_THAT(client.Calls("Navigator::Push"), IsEmpty());
}

// Each of the three pushes lacks something else that a guide needs, and none may leave an entry
// that blocks the queue.
TEST_F(CorpManagerGuide, QueuesNothingWithoutPayloadUrlOrDelegate) {
  client.Fire(kShowCorpManagerGuide);
  Send("guide", "");
  manager->SetDelegate(nullptr);
  Send("guide");
  EXPECT_THAT(client.Calls("Dispatcher::Enqueue"), IsEmpty());
}

}  // namespace
}  // namespace velmo

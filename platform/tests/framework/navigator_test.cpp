/*
 * Checks which pages stay open, and in which order, after calls to a Navigator. Each test gets a
 * fresh client and drives its window stack through one Navigator, then compares the client's list
 * of open pages, bottom first. A push also returns a future, which a later pop completes; the last
 * two tests cover its result and the destruction of its callback.
 */
#include "framework/navigator.h"

#include <gmock/gmock.h>

#include "testing/client.h"

namespace framework::module {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Pages : testing::Test {
  platform_test::Client client;
  Navigator window = Navigator::Of(Navigator::application_context(), PageStack::kWindow);

  std::vector<std::string> Open() { return client.Pages(PageStack::kWindow); }
};

TEST_F(Pages, OpenAndClose) {
  window.Push("a", nullptr);
  window.PushWithInstanceId("b", "1", nullptr);
  window.PushModalWithInstanceId("b", "a", "2", nullptr);
  window.PushModal("c", "", nullptr);
  window.Push("b", "c", nullptr);
  EXPECT_THAT(Open(), ElementsAre("a", "b", "b", "c", "b"));
  window.PopOtherWithInstanceId("b", "1");
  EXPECT_THAT(Open(), ElementsAre("a", "b", "c", "b"));
  // An unknown name must not empty the stack, or the next call would find no "c" to stop at. The
  // named page itself stays open.
  window.PopUntil("none");
  window.PopUntil("c");
  EXPECT_THAT(Open(), ElementsAre("a", "b", "c"));
  window.Push("b", nullptr);
  window.PopOther("b");
  EXPECT_THAT(Open(), ElementsAre("a", "c"));
  window.PushWithClosingOthers("d", nullptr);
  EXPECT_THAT(Open(), ElementsAre("d"));
  window.PopAll();
  // Popping an already empty stack is allowed and changes nothing.
  window.Pop(nullptr);
  EXPECT_THAT(Open(), IsEmpty());
}

TEST_F(Pages, BringToTopReusesAnOpenPage) {
  Variant to_top;
  to_top.Set("bringtotop", true);
  // The second "a" moves the open page instead of adding one: a, then a b, then b a, then b a c.
  for (auto* page : {"a", "b", "a", "c"}) window.Push(page, to_top);
  EXPECT_THAT(Open(), ElementsAre("b", "a", "c"));
}

TEST_F(Pages, BelongToAStack) {
  auto context = Navigator::application_context();
  Navigator::Of(context, PageStack::kDefault).Push("web", nullptr);
  Navigator::Of(context, PageStack::kGuide).Push("guide", nullptr);
  // Without a context the push opens nothing. "web" shows up in the window stack because kDefault
  // leads there.
  Navigator::Of(nullptr, PageStack::kWindow).Push("nobody's", nullptr);
  EXPECT_THAT(Open(), ElementsAre("web"));
  EXPECT_THAT(client.Pages(PageStack::kGuide), ElementsAre("guide"));
  EXPECT_EQ(client.calls[1].operation, "Navigator::Push");
  EXPECT_EQ(client.calls[1].arguments["page"], "guide");
  EXPECT_EQ(client.calls[1].arguments["stack"], PageStack::kGuide);
  EXPECT_EQ(client.calls[1].arguments["context"].AsPtr(), context.get());
}

TEST_F(Pages, PopDeliversTheResultToThePushCaller) {
  Variant received;
  auto take = [&](const Variant& result) { received = result; };
  window.Push("below", nullptr).OnValue(MainThreadExecutor::GetInstance(), take);
  window.Push("top", nullptr).OnValue(MainThreadExecutor::GetInstance(), take);
  window.Pop("done");
  // The result travels through the main thread's executor, so the callback has to wait until
  // client.Run().
  EXPECT_TRUE(received.IsNull());
  client.Run();
  EXPECT_EQ(received, "done");
}

TEST_F(Pages, DestroyedCallbacksMayReenterTheNavigator) {
  const auto on_destroyed = [&](void*) {
    window.PopOther("page");
    window.Push("told", nullptr);
  };
  const std::function<void()> closings[] = {[&] { window.PopAll(); }, [&] { window.PopUntil("first"); },
                                            [&] { window.PopOther("page"); },
                                            [&] { window.PushWithClosingOthers("last", nullptr); }};
  for (const auto& close : closings) {
    window.Push("first", nullptr);
    for (int i = 0; i < 3; ++i) {
      // A shared_ptr with a deleter calls it even for a null pointer, so on_destroyed runs once
      // the last copy of the callback is gone.
      auto callback = [held = std::shared_ptr<void>(nullptr, on_destroyed)](const Variant&) {};
      window.Push("page", nullptr).OnValue(MainThreadExecutor::GetInstance(), callback);
    }
    close();
    // Each of the three callbacks pushes one "told" while close() is still at work. Those new
    // pages must survive even PopAll, which may close only what was open when it began.
    EXPECT_THAT(Open(), testing::Contains("told").Times(3));
    window.PopAll();
  }
}

}  // namespace
}  // namespace framework::module

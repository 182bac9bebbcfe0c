/*
 * Checks that an operation runs at once when no block is needed, and otherwise stays held until
 * its name is reported as no longer blocked. A held request takes several steps:
 * BlockOperationIfNeed asks the promotion module, a later task announces an alert of type 8,
 * kShowAlert queues the page, and the next run of tasks opens it. A kBlockStateChanged event with
 * need_display false then releases the operation. The fixture answers that a block is needed, and
 * `ran` collects the labels of the operations in the order they ran.
 */
#include "module_api/utils/promotion/block_operation.h"

#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "framework/models/authorization.h"
#include "framework/models/promotion.h"
#include "module_api/utils/foundation/dispatcher.h"
#include "module_api/utils/promotion/operation_dispatcher.h"
#include "testing/client.h"
#include "testing/table_model.h"

namespace velmo_common::utils::block_operation {
namespace {

namespace promotion = models::promotion;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

constexpr char kPage[] = "velmo://page/operating_activities/block_meeting_view";

struct BlockOperation : testing::Test {
  BlockOperation() {
    client.Answer(promotion::kSkipsBlocking, false);
    client.Answer(promotion::kIsBlockNeeded, true);
  }

  // The operation appends `label` to `ran`.
  void Request(const std::string& name, const std::string& label) {
    // The from_source given here must not survive: the tests expect the operation's name in its
    // place, both in the query and in the page's parameters.
    BlockOperationIfNeed(context, name, {{"from_scheme", "velmo://page/home"}, {"from_source", "replaced"}},
                         [this, label] { ran += label; });
  }
  void Report(const std::string& name, bool is_blocked = false) {
    client.Fire(promotion::kBlockStateChanged, VariantMap{{"from_source", name}, {"need_display", is_blocked}});
  }
  // Lets the promotion module ask for the page, which then waits on the client's dispatcher.
  void QueuePage() {
    // The announcement waits in a task, so it has to go out before the module can ask for the
    // alert.
    client.Run();
    client.Fire(promotion::kShowAlert, VariantMap{{"operation_type", 8}});
  }

  std::string ran;
  std::shared_ptr<const framework::Context> context = std::make_shared<framework::Context>();
  // Declared last and so destroyed first, while `ran` and `context`, which held operations may
  // still use, exist.
  platform_test::Client client;
};

TEST_F(BlockOperation, RunsAtOnceUnlessABlockIsNeeded) {
  // An empty answer stands for a failed call.
  const struct {
    std::optional<bool> skips, needed;
    // The first row has the skip query fail: the operation runs, kIsBlockNeeded is not asked, and
    // one level 4 entry is logged. In the third row the second query fails, which also lets the
    // operation run.
    size_t block_queries, warnings;
  } cases[] = {{{}, true, 0, 1}, {true, true, 0, 0}, {false, {}, 1, 1}, {false, false, 1, 0}};
  // A failed call still writes true to the result. Code that read the result without checking the
  // return value would hold the operation in the third row.
  const auto answer = [](std::optional<bool> value) {
    return [value](const Variant*, Variant* result) {
      *result = value.value_or(true);
      return value.has_value();
    };
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(&test - cases);
    client.calls.clear();
    client.Answer(promotion::kSkipsBlocking, answer(test.skips));
    client.Answer(promotion::kIsBlockNeeded, answer(test.needed));
    Request("join", "x");
    client.Run();
    EXPECT_EQ(std::exchange(ran, ""), "x");
    EXPECT_THAT(client.Calls(promotion::kIsBlockNeeded), SizeIs(test.block_queries));
    EXPECT_THAT(client.Calls(promotion::kAnnounceAlert), IsEmpty());
    EXPECT_THAT(client.TakeLog(4), SizeIs(test.warnings));
  }
}

TEST_F(BlockOperation, HoldsTheOperationUntilThePageIsPassed) {
  const Variant request = Map(R"({"from_scheme": "velmo://page/home", "from_source": "join"})");
  Request("join", "held");
  EXPECT_THAT(client.Calls(promotion::kIsBlockNeeded), ElementsAre(request));
  EXPECT_THAT(client.Calls(promotion::kAnnounceAlert), IsEmpty());
  QueuePage();
  client.Run();
  EXPECT_THAT(client.Calls(promotion::kAnnounceAlert),
              ElementsAre(Variant(VariantMap{{"operation_type", 8}, {"scheme_path", kPage}})));
  EXPECT_EQ(client.Last("Dispatcher::Enqueue")["event"], Variant(VariantMap{{"name", kPage}, {"level", 50000}}));
  EXPECT_EQ(client.Last("Navigator::PopOther")["page"], kPage);
  EXPECT_THAT(client.Pages(framework::PageStack::kWindow), ElementsAre(kPage));
  EXPECT_EQ(client.Last("Navigator::PushModal")["parent_page"], "velmo://page/home");
  EXPECT_EQ(client.Last("Navigator::PushModal")["parameters"], request);

  // None of these three events may release the operation: the first says it is still blocked, the
  // second names another operation, and the third has no parameters.
  Report("join", /*is_blocked=*/true);
  Report("other");
  client.Fire(promotion::kBlockStateChanged);
  EXPECT_EQ(ran, "");
  Report("join");
  // The first report has already used up the operation, so a repeat must not add "held" again.
  Report("join");
  EXPECT_EQ(ran, "held");
}

TEST_F(BlockOperation, ALaterRequestReplacesTheHeldOne) {
  for (const bool is_block_needed : {true, false}) {
    SCOPED_TRACE(is_block_needed);
    client.Answer(promotion::kIsBlockNeeded, true);
    Request("join", "first");
    QueuePage();
    client.Answer(promotion::kIsBlockNeeded, is_block_needed);
    // A request for a name that is already held runs at once, whatever the module now answers. The
    // first operation is dropped, so the report below finds nothing to run, and the queued page
    // never opens.
    Request("join", "second");
    EXPECT_EQ(std::exchange(ran, ""), "second");
    client.Run();
    Report("join");
    EXPECT_EQ(ran, "");
  }
  EXPECT_THAT(client.Pages(framework::PageStack::kWindow), IsEmpty());
}

// When a user has logged in, the dispatcher drops the waiting pages.
TEST_F(BlockOperation, RunsAtOnceDuringALogin) {
  // States 3, 4 and 7 run the operation without asking whether a block is needed. States 1 and 2
  // ask once and hold it, which is why the expected number of queries is `!runs`.
  for (const auto& [auth_state, runs] : {std::pair(3, true), {4, true}, {7, true}, {1, false}, {2, false}}) {
    SCOPED_TRACE(auth_state);
    client.calls.clear();
    client.Answer(models::authorization::kGetAuthState, VariantMap{{"auth_state", auth_state}});
    Request("join", "join");
    EXPECT_EQ(std::exchange(ran, ""), runs ? "join" : "");
    EXPECT_THAT(client.Calls(promotion::kIsBlockNeeded), SizeIs(!runs));
    // Without this, the operation held in state 1 would make the request in state 2 a repeated
    // one, which runs at once.
    CancelBlockOperation(context, "join");
  }
}

TEST_F(BlockOperation, ALoginStartsNothing) {
  Request("quick_meeting", "held");
  client.Run();
  client.LogIn();
  // This event makes the dispatcher forget its waiting alerts. The held operation must not take
  // that for a refusal and run.
  client.Fire(models::authorization::kAuthStateChanged, Map(R"({"auth_state": 2, "auth_type": 1})"));
  EXPECT_EQ(ran, "");
  Request("quick_meeting", "next");
  Report("quick_meeting");
  EXPECT_EQ(ran, "next");
}

// The client first runs without the promotion module, and later replaces it.
TEST_F(BlockOperation, HearsAPromotionModuleThatComesLate) {
  // With no module to ask, the operation runs at once.
  client.SetModel(models::kPromotion, nullptr);
  Request("join", "no module,");
  for (const char* label : {"first,", "second"}) {
    // Each pass installs a new module object, so the second pass succeeds only if the
    // subscriptions move to the new one.
    const auto module = std::make_shared<platform_test::TableModel>(models::kPromotion);
    // Succeeds without writing a result. The operation is still held, so an untouched result has
    // to count as false.
    module->Answer(promotion::kSkipsBlocking, [](auto&&...) { return true; });
    module->Answer(promotion::kIsBlockNeeded, [](const Variant*, Variant* needed) {
      *needed = true;
      return true;
    });
    client.SetModel(models::kPromotion, module);
    Request("join", label);
    QueuePage();
    client.Run();
    EXPECT_THAT(client.Pages(framework::PageStack::kWindow), ElementsAre(kPage));
    Report("join");
    // Ends the page's turn in the dispatcher, so that the page of the next pass can open.
    velmo::DispatcherFinish(kPage);
  }
  EXPECT_EQ(ran, "no module,first,second");
}

TEST_F(BlockOperation, NameIsBlockingUntilItsOperationReturns) {
  // While the operation runs, its name still counts as blocking: the nested report does not start
  // it again, and the nested request runs at once. "inner," therefore comes before "outer". Once
  // it has returned, the name is free and the last request is held like a new one.
  BlockOperationIfNeed(context, "join", {}, [this] {
    Report("join");
    CancelBlockOperation(context, "");
    Request("join", "inner,");
    ran += "outer";
  });
  Report("join");
  Request("join", "blocked again");
  EXPECT_EQ(ran, "inner,outer");
}

TEST_F(BlockOperation, RunsIfThePageIsRefusedOrIgnored) {
  // Three refusals, each of which must run the operation instead of leaving it stuck. First the
  // ignore list drops an alert already waiting, then it turns away a new one. The reset empties
  // the list, so the third refusal comes from push type 1, which marks a start into a meeting.
  Request("join", "dropped,");
  client.Run();
  client.Fire(promotion::kIgnoreAlerts, Map("[8]"));
  Request("join", "on list,");
  client.Run();
  client.Fire(promotion::kReset);
  operation_dispatcher::SavePushType(1);
  Request("join", "started into meeting");
  client.Run();
  Report("join");
  EXPECT_EQ(ran, "dropped,on list,started into meeting");
}

TEST_F(BlockOperation, StaysHeldIfThePageIsReplacedOrReset) {
  Request("join", "join,");
  // Both requests announce an alert of type 8, and the later alert replaces the earlier one in the
  // dispatcher. Neither that nor the reset is a refusal, so both operations wait for their own
  // reports.
  Request("book", "book");
  client.Run();
  client.Fire(promotion::kReset);
  EXPECT_EQ(ran, "");
  Report("join");
  Report("book");
  EXPECT_EQ(ran, "join,book");
}

TEST_F(BlockOperation, CancelDropsOnlyTheNamedOperationsOfItsContext) {
  const auto other = std::make_shared<framework::Context>();
  BlockOperationIfNeed(other, "foreign", {}, [this] { ran += "foreign"; });
  for (const char* name : {"a", "b", "c", "d"}) Request(name, name);
  CancelBlockOperation(context, "a");
  // "b" belongs to `context`, so cancelling it through `other` has no effect and its report still
  // runs it.
  CancelBlockOperation(other, "b");
  Report("a");
  Report("b");
  // An empty name cancels all that `context` still holds, here "c" and "d". The operation of
  // `other` stays.
  CancelBlockOperation(context, "");
  for (const char* name : {"c", "d", "foreign"}) Report(name);
  EXPECT_EQ(ran, "bforeign");

  // Every request has ended before its task ran, so nothing is announced. The use count shows that
  // no reference to the context is left behind either.
  client.Run();
  EXPECT_THAT(client.Calls(promotion::kAnnounceAlert), IsEmpty());
  EXPECT_EQ(context.use_count(), 1);
}

TEST_F(BlockOperation, CancelledRequestDoesNotAffectTheNextOne) {
  Request("join", "old");
  client.Run();
  CancelBlockOperation(context, "join");
  Request("join", "new");
  // The alert announced for "old" is still waiting in the dispatcher. Its refusal must not release
  // "new", which has the same name.
  client.Fire(promotion::kIgnoreAlerts, Map("[8]"));
  EXPECT_EQ(ran, "");
  Report("join");
  EXPECT_EQ(ran, "new");
}

TEST_F(BlockOperation, PageThatIsNotNeededGivesUpItsTurn) {
  const std::function<void()> endings[] = {
      [this] { CancelBlockOperation(context, "join"); },
      [this] { CancelBlockOperation(context, ""); },
      [this] { Report("join"); },
  };
  for (const auto& end : endings) {
    Request("join", "");
    QueuePage();
    end();
    client.Run();
  }
  // A null context and a null callback are accepted. This page also gives up its turn without
  // being pushed, which makes four finishes together with the three endings above.
  BlockOperationIfNeed(nullptr, "no context", {}, nullptr);
  QueuePage();
  client.Run();
  Report("no context");
  EXPECT_THAT(client.Calls("Navigator::PushModal"), IsEmpty());
  EXPECT_THAT(client.Calls("Dispatcher::Finish"), SizeIs(4));
}

TEST_F(BlockOperation, DroppedOperationMayCancelFromItsDestructor) {
  // A shared_ptr calls its deleter even for a null pointer. The lambda below becomes the last
  // owner, so dropping "a" cancels the whole context while the outer cancel is still at work, and
  // "b" goes too.
  std::shared_ptr<void> owner(nullptr, [this](void*) { CancelBlockOperation(context, ""); });
  BlockOperationIfNeed(context, "a", {}, [owner = std::move(owner)] {});
  Request("b", "b");
  CancelBlockOperation(context, "a");
  Report("b");
  EXPECT_EQ(ran, "");
}

TEST_F(BlockOperation, ShutdownDropsHeldOperations) {
  Request("join", "held");
  // Held operations are dropped, not run, and the tasks still waiting must not start them
  // afterwards.
  client.Shutdown();
  client.Run();
  EXPECT_EQ(ran, "");
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

}  // namespace
}  // namespace velmo_common::utils::block_operation

/*
 * Tests the hosts that manage a group of tabs: TabContributesViewModel, and its lazy variant that
 * loads a tab's module when the tab is first needed. Selecting a tab notifies the old and the new
 * one, asks for a content view and makes the tab current once that view arrives. The fake client
 * queues the requests for views, so a test can deliver them late, in another order or not at all.
 * Tabs and hosts write their notifications to one shared list, `heard`, which shows their order.
 * Many tests use hooks that change the selection or remove a tab in the middle of a notification.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <functional>
#include <map>
#include <set>
#include <utility>

#include "framework/models/extension_view.h"
#include "framework/models/in_meeting.h"
#include "module_api/viewmodel/tabs/tab_contributes_lazy_load_view_model.h"
#include "module_api/viewmodel/tabs/tab_contributes_view_model.h"
#include "module_api/viewmodel/tabs/tab_extension.h"
#include "viewmodel/extensions/extension_test_host.h"

namespace velmo {
namespace {

using framework::extension::GetExtensionService;
using framework::module::ModuleManifest;
using models::extension_view::kCreateView;
using platform_test::Map;
using platform_test::View;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using Strings = std::vector<std::string>;

// `fields` is merged into each item that the tab sends to its host.
struct Tab : TestExtension<TabExtension> {
  Tab(Strings* heard, Variant fields) : heard(heard), fields(std::move(fields)) {}
  using TabExtension::tab_visible_, TabExtension::UpdateTabItem;

  Variant GetTabPropertites(const Variant*) override { return Map(R"({"title": "Tab"})"); }
  // Runs when the host prepares an item, which includes the moment when its view arrives.
  // `on_item` can therefore interfere at that point.
  void InnerHandleItem(Variant& item) override {
    for (const auto& [key, value] : fields.AsMap()) item.Set(key, value);
    if (on_item) on_item();
  }
  void OnTabSelected() override {
    // The entry is added before the hook runs, so anything that the hook triggers appears after it
    // in `heard`.
    heard->push_back(std::string("select ") + GetExtensionId());
    if (on_selected) on_selected();
  }
  void OnTabUnselected() override {
    heard->push_back(std::string("unselect ") + GetExtensionId());
    if (on_unselected) on_unselected();
  }

  Strings* heard;
  Variant fields;
  std::function<void()> on_item, on_selected, on_unselected;
};

// A host for the contributes id "bar". It makes the members that the tests call directly
// accessible, and records its notifications in the same list as the tabs.
struct Bar : TabContributesViewModel {
  explicit Bar(Strings* heard) : TabContributesViewModel("bar"), heard(heard) {}
  using TabContributesViewModel::GetDefaultExtensionId, TabContributesViewModel::InsertTab,
      TabContributesViewModel::RemoveTab, TabContributesViewModel::SetCurrentTab,
      TabContributesViewModel::SetDefaultExtensionId, TabContributesViewModel::default_extension_id_;

  Variant GetUiInitParams() override { return "init"; }
  void OnTabSelected(const std::string& id) override {
    heard->push_back("host selects " + id);
    if (on_selected) on_selected();
  }
  void OnTabUnselected(const std::string& id) override {
    heard->push_back("host unselects " + id);
    if (on_unselected) on_unselected();
  }

  Strings* heard;
  std::function<void()> on_selected, on_unselected;
};

Strings Ids(const Variant& items) {
  Strings ids;
  for (const Variant& item : items.AsArray()) ids.push_back(item.GetString("extension_id"));
  return ids;
}

Variant Request(const std::string& id) { return VariantMap{{"extension_id", id}}; }

// Content views are created at once, unless `delay_views` is set.
struct TabTest : testing::Test {
  TabTest() {
    client.Answer(kCreateView, [this](const Variant* params, Variant*) {
      // The request is queued first and then delivered, so immediate and delayed views take the
      // same path.
      pending_views.push_back(*params);
      if (!delay_views) DeliverViews();
      return true;
    });
  }

  void Deliver(Variant item) {
    item.Set("view", item.GetString("extension_id") + " view");
    client.Fire(models::extension_view::kViewCreated, item);
  }

  void DeliverViews() {
    // The queue is emptied before the first delivery. A delivery can make the host ask for another
    // view, and that request then goes to the new queue instead of changing the list being walked.
    for (const Variant& item : std::exchange(pending_views, {})) Deliver(item);
  }

  // Sets the factory that creates the tab, replacing an earlier one for tabs created from then on.
  // `fields` is captured as a pointer, so it has to be a string that outlives the factory, such as
  // a literal.
  void Offer(const std::string& id, const char* fields = "{}") {
    GetExtensionService()->SetFactory(id, [=] {
      auto tab = std::make_shared<Tab>(&heard, Map(fields));
      tabs[id] = tab;
      return tab;
    });
  }

  Strings heard;
  // The pointers are weak, so an expired one proves that the host has let go of the tab. An id
  // without an entry was never created.
  std::map<std::string, std::weak_ptr<Tab>> tabs;
  std::vector<Variant> pending_views;
  bool delay_views = false;
  // Declared last and therefore destroyed first, as its handlers use the members above.
  platform_test::Client client;
};

struct TabHost : TabTest {
  // Also lists the tab under "bar", so the host finds it on attaching. Offer() alone suits a tab
  // that a test inserts later.
  void Register(const std::string& id, const char* fields = "{}") {
    Offer(id, fields);
    GetExtensionService()->RegisterExtension("bar", {id, "module"});
  }

  View& ShowTabs(const Strings& ids) {
    for (const std::string& id : ids) Register(id);
    View& view = client.Show(bar);
    // Drops the notifications of the initial selection, so a test sees only those that it causes.
    heard.clear();
    return view;
  }

  std::shared_ptr<Bar> bar = std::make_shared<Bar>(&heard);
};

TEST_F(TabHost, SortsItsTabsAndSelectsTheFirstVisibleOne) {
  Register("last");
  Register("b", R"({"position": 2})");
  Register("c", R"({"position": 2})");
  Register("hidden", R"({"position": -1, "visible": false})");
  bar->SetDefaultExtensionId("missing");
  View& view = client.Show(bar);
  EXPECT_EQ(view[Bar::kPropUiInitParams], "init");
  // Tabs are sorted by position: -1, 2, 2, and then the tab without a position. Tabs b and c share
  // position 2 and keep the order of their registration.
  EXPECT_THAT(Ids(view[Bar::kPropChildren]), ElementsAre("hidden", "b", "c", "last"));
  EXPECT_EQ(view[Bar::kPropChildren][0]["propertites"]["title"], "Tab");
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
  // The default "missing" matches no tab, so the host chooses the first visible one and stores it
  // as the default. The hidden tab comes first but is passed over.
  EXPECT_EQ(bar->GetDefaultExtensionId(), "b");
  EXPECT_THAT(heard, ElementsAre("host selects b", "select b"));
}

TEST_F(TabHost, PrefersTheDefaultTabAndFallsBackToAHiddenOne) {
  Register("a", R"({"visible": false})");
  Register("b", R"({"visible": false})");
  bar->SetDefaultExtensionId("b");
  EXPECT_EQ(client.Show(bar)[Bar::kPropCurrentTab]["extension_id"], "b");
  // The second host has no default and no visible tab, so it takes the first tab, although that
  // one is hidden.
  EXPECT_EQ(client.Show(std::make_shared<Bar>(&heard))[Bar::kPropCurrentTab]["extension_id"], "a");
}

TEST_F(TabHost, PassesViewAndInsertParametersToTheExtensions) {
  Register("a");
  View& view = client.Show(bar, Map(R"({"extra_data": "attached"})"));
  EXPECT_EQ(view[Bar::kPropCurrentTab]["extra_data"], "attached");

  Offer("b");
  const Variant params = Map(R"({"extra_data": "inserted"})");
  bar->InsertTab("b", &params);
  bar->SetCurrentTab("b");
  EXPECT_EQ(view[Bar::kPropCurrentTab]["extra_data"], "inserted");
}

TEST_F(TabHost, MakesATabCurrentOnlyWhenItsViewArrivesAndThenReusesIt) {
  View& view = ShowTabs({"a", "b"});
  delay_views = true;
  tabs["b"].lock()->tab_visible_ = false;
  Variant request = Map(R"({"extension_id": "b", "extra_data": 5, "statistics_report_id": "e#tab"})");
  view.Act(Bar::kActionSelectTab, request);
  // The host adds its own view to the caller's request, which is why `request` is a variable.
  EXPECT_EQ(request["parent_view"], bar->view_context());
  EXPECT_THAT(heard, ElementsAre("host unselects a", "unselect a", "host selects b", "select b"));
  EXPECT_THAT(client.events, ElementsAre(platform_test::Event{"e#tab", {}}));
  // The notifications go out at once, but tab a stays current in the view until the view of b
  // arrives.
  EXPECT_EQ(view[Bar::kPropCurrentTab]["extension_id"], "a");

  DeliverViews();
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
  EXPECT_EQ(view[Bar::kPropCurrentTab]["extra_data"], 5);
  EXPECT_EQ(view[Bar::kPropCurrentTab]["visible"], false);

  bar->SetCurrentTab("a");
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "a view");
  // Two requests in all, one for each tab: returning to a reuses its view.
  EXPECT_THAT(client.Calls(kCreateView), SizeIs(2));
}

TEST_F(TabHost, IgnoresRequestsForTheCurrentTabOrForNone) {
  View& view = ShowTabs({"a"});
  view.writes.clear();
  view.Act(Bar::kActionSelectTab, Request("a"));
  view.Act(Bar::kActionSelectTab, Map("{}"));
  view.Act(Bar::kActionSelectTab);
  view.Act(Bar::kActionPreCreateTab);
  bar->SetCurrentTab("missing");
  bar->RemoveTab(nullptr, true);
  const Variant foreign = Map(R"({"contributes_id": "other", "extension_id": "b"})");
  bar->OnExtensionCommand("OnShowTabContentViewCommand", &foreign);
  EXPECT_THAT(heard, IsEmpty());
  EXPECT_THAT(view.writes, IsEmpty());
  EXPECT_THAT(client.TakeLog(1),
              ElementsAre("the current tab is not exist, please create first! extension id is:missing",
                          "contributes_id_ is not equal to param_contributes_id"));
}

TEST_F(TabHost, PreCreatesATabWithoutShowingIt) {
  View& view = ShowTabs({"a", "b", "c"});
  view.Act(Bar::kActionPreCreateTab, Request("b"));
  // The second pre-creation finds the view of b in place and asks for nothing. The selection
  // further down reuses it too, so the count stays at two.
  view.Act(Bar::kActionPreCreateTab, Request("b"));
  EXPECT_EQ(client.Calls(kCreateView).back()["parent_view"], bar->view_context());
  EXPECT_EQ(view[Bar::kPropUpdatedItem]["view"], "b view");
  EXPECT_EQ(view[Bar::kPropCurrentTab]["extension_id"], "a");
  EXPECT_THAT(heard, IsEmpty());
  view.Act(Bar::kActionSelectTab, Request("b"));
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
  EXPECT_THAT(client.Calls(kCreateView), SizeIs(2));

  client.Answer(&framework::extension::ExtensionImpl::qzui_mode, true);
  // In this mode the updated item carries the id as its "view_type" and has no "view".
  view.Act(Bar::kActionPreCreateTab, Request("c"));
  EXPECT_EQ(view[Bar::kPropUpdatedItem]["view_type"], "c");
  EXPECT_FALSE(view[Bar::kPropUpdatedItem].Has("view"));
}

TEST_F(TabHost, ShowsATabWhosePreCreationFailed) {
  View& view = ShowTabs({"a", "b"});
  delay_views = true;
  view.Act(Bar::kActionPreCreateTab, Request("b"));
  // Dropping the request stands for a view that never arrives. Selecting the tab must ask again
  // instead of waiting for the lost one.
  pending_views.clear();
  view.Act(Bar::kActionSelectTab, Request("b"));
  DeliverViews();
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
}

TEST_F(TabHost, SurvivesATabThatRemovesItselfWhenItsViewArrives) {
  View& view = ShowTabs({"a", "b"});
  delay_views = true;
  view.Act(Bar::kActionSelectTab, Request("b"));
  // The removal happens while the host is handling the arrival of this very view. The host must
  // neither use the removed tab nor show it, and goes back to a.
  tabs["b"].lock()->on_item = [this] { bar->RemoveTab("b", true); };
  DeliverViews();
  EXPECT_TRUE(tabs["b"].expired());
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "a view");
}

TEST_F(TabHost, SurvivesATabThatRemovesItselfWhenItIsSelectedOrUnselected) {
  View& view = ShowTabs({"a", "b", "c"});
  tabs["b"].lock()->on_selected = [this] { bar->RemoveTab("b", true); };
  view.Act(Bar::kActionSelectTab, Request("b"));
  EXPECT_TRUE(tabs["b"].expired());
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "a view");

  // Here the tab being left removes itself. It was the shown one, so there is nothing to return
  // to, and the selection has to carry on to c.
  tabs["a"].lock()->on_unselected = [this] { bar->RemoveTab("a", true); };
  view.Act(Bar::kActionSelectTab, Request("c"));
  EXPECT_TRUE(tabs["a"].expired());
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "c view");
}

TEST_F(TabHost, EndsOnTheSelectedTabIfThePreviousOneRemovesItself) {
  View& view = ShowTabs({"a", "b", "c"});
  // Tab b becomes the default when a is removed.
  for (const std::string id : {"b", "c"}) {
    for (const bool late : {false, true}) {
      SCOPED_TRACE(id + (late ? " late" : ""));
      delay_views = false;
      view.Detach();
      // Attaching again recreates the tabs, including a, which removed itself in the previous
      // round. The hook sits on the tab object, so it has to be set anew.
      view.Attach();
      tabs["a"].lock()->on_unselected = [this] { bar->RemoveTab("a", true); };
      delay_views = late;
      heard.clear();
      view.Act(Bar::kActionSelectTab, Request(id));
      DeliverViews();
      EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], id + " view");
      // Exactly one change of selection may be heard. When c is the target, a detour to the new
      // default b would add entries.
      EXPECT_THAT(heard, ElementsAre("host unselects a", "unselect a", "host selects " + id, "select " + id));
    }
  }
}

TEST_F(TabHost, EndsOnTheLastTabIfAllOthersRemoveThemselvesWhenSelected) {
  View& view = ShowTabs({"a", "b", "c", "d"});
  tabs["a"].lock()->on_unselected = [this] { bar->RemoveTab("a", true); };
  for (const char* id : {"b", "c"}) tabs[id].lock()->on_selected = [this, id] { bar->RemoveTab(id, true); };
  view.Act(Bar::kActionPreCreateTab, Request("b"));  // Tab b is removed while it is shown, c while it is pending.
  delay_views = true;
  view.Act(Bar::kActionSelectTab, Request("b"));
  DeliverViews();
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "d view");
}

TEST_F(TabHost, LetsTheUnselectedTabSelectAnotherOne) {
  View& view = ShowTabs({"a", "b", "c"});
  int calls = 0;
  tabs["a"].lock()->on_unselected = [&] {
    if (++calls < 3) bar->SetCurrentTab("b");  // The limit turns endless recursion into a failure.
  };
  bar->SetCurrentTab("c");
  // The choice made inside the hook wins over the outer call for c, and a is told only once that
  // it was unselected.
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
}

TEST_F(TabHost, SurvivesBeingClosedByTheTabThatItUnselects) {
  View& view = ShowTabs({"a", "b"});
  const std::weak_ptr<Bar> closed = bar;
  tabs["a"].lock()->on_unselected = [&] {
    view.Detach();
    view.model.reset();
    bar.reset();
  };
  bar->SetCurrentTab("b");  // View::Act() would keep the host alive.
  EXPECT_TRUE(closed.expired());
  // Nothing follows "unselect a": once the host is closed, it must not go on to select b. It is
  // destroyed when SetCurrentTab() returns.
  EXPECT_THAT(heard, ElementsAre("host unselects a", "unselect a"));
}

TEST_F(TabHost, ReturnsToTheShownTabIfAnotherDoesNotAppear) {
  View& view = ShowTabs({"a", "slow"});
  delay_views = true;
  for (const char* id : {"unknown", "", "slow"}) {
    SCOPED_TRACE(id);
    view.Act(Bar::kActionSelectTab, Request(id));
    heard.clear();
    view.Act(Bar::kActionSelectTab, Request("a"));
    // The second request changes nothing, since a is selected again by then.
    view.Act(Bar::kActionSelectTab, Request("a"));
    Strings expected = {std::string("host unselects ") + id, "host selects a", "select a"};
    // Only "slow" has a tab object to notify. For the unknown and the empty id, the host alone
    // reports the unselection.
    if (tabs.count(id)) expected.insert(expected.begin() + 1, "unselect slow");
    EXPECT_EQ(heard, expected);
  }

  // The view of "slow" arrives after the user has gone back, so it must not be shown. It is kept,
  // though: the next selection shows it with no further delivery.
  DeliverViews();
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "a view");
  view.Act(Bar::kActionSelectTab, Request("slow"));
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "slow view");
}

TEST_F(TabHost, EndsOnTheLastSelectedTabWhenViewsArriveLate) {
  // A letter selects that tab, "p" pre-creates tab b, and "." delivers the oldest view. Tabs a and c have their views.
  const struct {
    std::string steps;
    // In "pba", tab b is pre-created, selected and left for a, so its view arrives too late to be
    // shown. In "bp", the pre-creation must not cancel the earlier selection of b. In "bc", tab c
    // appears at once and the late view of b must not replace it.
    const char* shown;
  } kCases[] = {{"bc", "c"}, {"bba", "a"}, {"bb.a", "a"}, {"pba", "a"},  {"pp", "a"},
                {"pb", "b"}, {"bp", "b"},  {"bab", "b"},  {"bba.b", "b"}};
  View& view = ShowTabs({"a", "b", "c"});
  for (const auto& [steps, shown] : kCases) {
    SCOPED_TRACE(steps);
    delay_views = false;
    view.Detach();
    view.Attach();
    view.Act(Bar::kActionPreCreateTab, Request("c"));
    delay_views = true;
    for (const char step : steps) {
      if (step == '.') {
        // Deliver() takes a copy, so requests that are added to the queue during the delivery do
        // no harm. The entry is erased afterwards.
        Deliver(pending_views.front());
        pending_views.erase(pending_views.begin());
      } else if (step == 'p') {
        view.Act(Bar::kActionPreCreateTab, Request("b"));
      } else {
        // The braces build a string from the single letter.
        view.Act(Bar::kActionSelectTab, Request({step}));
      }
    }
    DeliverViews();
    EXPECT_EQ(view[Bar::kPropCurrentTab].GetString("extension_id"), shown);
  }
}

TEST_F(TabHost, UnselectsAPendingTabEvenIfNoneIsShown) {
  // Set before the tabs are shown, so even the first tab, a, has no view yet.
  delay_views = true;
  View& view = ShowTabs({"a", "b"});
  view.Act(Bar::kActionSelectTab, Request("b"));
  view.Act(Bar::kActionSelectTab, Request("b"));
  EXPECT_THAT(
      heard, ElementsAre("host unselects a", "unselect a", "host selects b", "select b", "host selects b", "select b"));
  // The view of a now arrives last. It must not replace b, which was selected after it.
  std::reverse(pending_views.begin(), pending_views.end());
  DeliverViews();
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
}

TEST_F(TabHost, ShowsAPendingTabAfterTheCurrentOneWasRemoved) {
  View& view = ShowTabs({"a", "b", "c"});
  bar->SetCurrentTab("b");
  delay_views = true;
  bar->SetCurrentTab("c");
  bar->RemoveTab("b", true);
  DeliverViews();
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "c view");
}

TEST_F(TabHost, DoesNotReplaceAPendingTabWithTheDefaultOne) {
  View& view = ShowTabs({"a", "b", "c"});
  delay_views = true;
  bar->SetCurrentTab("c");
  bar->RemoveTab("a", true);
  // Tab c is selected and waiting for its view. Until it arrives the host shows no tab, rather
  // than b for a moment.
  EXPECT_TRUE(view[Bar::kPropCurrentTab].IsNull());
  DeliverViews();
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "c view");
}

TEST_F(TabHost, SelectsTheShownTabAgainWhenAPendingOneIsRemoved) {
  // The first tab is the default but not the one shown, so the test can tell a return to a from a
  // fall back to the default.
  View& view = ShowTabs({"default", "a", "b"});
  const auto remove = [this] { bar->RemoveTab("b", true); };
  for (int hook = 0; hook < 5; ++hook) {
    SCOPED_TRACE(hook);
    delay_views = false;
    view.Detach();
    view.Attach();
    bar->SetCurrentTab("a");
    delay_views = true;
    std::function<void()> none;
    // The hooks cover the four notifications of a selection in their order. With `none` the
    // removal happens only after the action, while the view is pending. The array is built in each
    // round because attaching again replaces the tab objects.
    std::function<void()>* hooks[] = {&bar->on_unselected, &tabs["a"].lock()->on_unselected, &bar->on_selected,
                                      &tabs["b"].lock()->on_selected, &none};
    *hooks[hook] = remove;
    view.Act(Bar::kActionSelectTab, Request("b"));
    // For the first four hooks the tab is already gone, and removing it a second time must do no
    // harm.
    remove();
    // The hooks of the host outlive the round, unlike those of the tabs, and would remove b again
    // in the next one.
    bar->on_unselected = bar->on_selected = nullptr;
    EXPECT_EQ(heard.back(), "select a");
    DeliverViews();
    EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "a view");
  }
}

TEST_F(TabHost, NotifiesATabOnlyIfItIsStillSelected) {
  ShowTabs({"a", "b", "c"});
  bar->on_selected = [this] {
    // The condition limits the hook to b. Without it, the selection of c would call the hook
    // again.
    if (heard.back() == "host selects b") bar->SetCurrentTab("c");
  };
  bar->SetCurrentTab("b");
  EXPECT_EQ(heard.back(), "select c");

  bar->on_selected = nullptr;
  // Tab b gives way to a while its item is being prepared. Tab b must not be told that it is
  // selected after a has been.
  tabs["b"].lock()->on_item = [this] { bar->SetCurrentTab("a"); };
  bar->SetCurrentTab("b");
  EXPECT_EQ(heard.back(), "select a");
}

TEST_F(TabHost, UnselectsATabThatWasSelectedWhileTheViewAttachedAgain) {
  View& view = ShowTabs({"a", "b"});
  delay_views = true;
  bar->SetCurrentTab("b");
  bar->on_unselected = [&view, attached_again = false]() mutable {
    // std::exchange() returns the old flag and sets it, so the view is attached again during the
    // first unselection only.
    if (std::exchange(attached_again, true)) return;
    view.Detach();
    view.Attach();
  };
  bar->SetCurrentTab("a");
  heard.clear();
  bar->SetCurrentTab("b");
  // Tab a was selected by a call that was under way when the view attached again. If the host had
  // lost track of that, the two unselect entries would be missing.
  EXPECT_THAT(heard, ElementsAre("host unselects a", "unselect a", "host selects b", "select b"));
}

TEST_F(TabHost, DoesNotShowAReusedExtensionUntilItIsSelectedAgain) {
  View& view = ShowTabs({"a"});
  std::shared_ptr<Tab> reused;
  GetExtensionService()->RegisterExtension("bar", {"b", "module"});
  // The factory returns the same object each time, so tab b outlives the detaching and may carry
  // state over from the previous attachment.
  GetExtensionService()->SetFactory("b", [&] { return reused; });
  const auto reattach = [&] {
    delay_views = false;
    view.Detach();
    view.Attach();
  };
  for (const bool arrives_late : {false, true}) {
    SCOPED_TRACE(arrives_late);
    reused = std::make_shared<Tab>(&heard, Map("{}"));
    reattach();
    delay_views = true;
    view.Act(Bar::kActionSelectTab, Request("b"));
    // Takes the request out of the queue to hold it back until after the view has attached again.
    // at() throws if b had not asked for a view.
    const Variant late = std::exchange(pending_views, {}).at(0);
    reattach();
    if (arrives_late) {
      Deliver(late);
    } else {
      view.Act(Bar::kActionPreCreateTab, Request("b"));
    }
    // Tab b was selected before the view was detached. Neither its late view nor a new
    // pre-creation may bring that selection back.
    EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "a view");
  }
  view.Act(Bar::kActionSelectTab, Request("b"));
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
}

TEST_F(TabHost, ReportsATabOnceIfItIsSelectedDuringItsPreCreation) {
  const std::string id = "invite:extension:dial_invite";
  View& view = ShowTabs({"a", id});
  delay_views = true;
  view.Act(Bar::kActionPreCreateTab, Request(id));
  view.Act(Bar::kActionSelectTab, Request(id));
  DeliverViews();
  EXPECT_THAT(client.events, SizeIs(1));
}

TEST_F(TabHost, ChoosesTheDefaultTabAgainUnlessItWasSet) {
  View& view = ShowTabs({"a", "b"});
  const auto reattach = [&] {
    view.Detach();
    view.Attach();
    return view[Bar::kPropCurrentTab].GetString("extension_id");
  };
  Offer("a", R"({"visible": false})");
  // The default a was chosen by the host itself, so it is chosen afresh once a is hidden. A
  // default set by the caller holds, even when a is visible again.
  EXPECT_EQ(reattach(), "b");

  bar->SetDefaultExtensionId("b");
  Offer("a");
  EXPECT_EQ(reattach(), "b");

  bar->default_extension_id_ = "c";
  // The assigned "c" does not exist yet, so a is shown instead. The assignment is not forgotten: c
  // is shown as soon as it is registered.
  EXPECT_EQ(reattach(), "a");
  Register("c");
  EXPECT_EQ(reattach(), "c");
}

TEST_F(TabHost, KeepsAnAssignedDefaultThatItOnceChoseItself) {
  View& view = ShowTabs({"a", "b"});
  // The host chose a on its own when the tabs were first shown. Assigning b and then a turns the
  // same id into an explicit choice, so a stays the default even when hidden.
  for (const char* id : {"b", "a"}) {
    bar->default_extension_id_ = id;
    view.Detach();
    view.Attach();
  }
  Offer("a", R"({"visible": false})");
  view.Detach();
  view.Attach();
  EXPECT_EQ(view[Bar::kPropCurrentTab]["extension_id"], "a");
}

TEST_F(TabHost, MergesChangedProperties) {
  Register("bare", R"({"propertites": null})");
  View& view = ShowTabs({"a"});
  Variant change = Map(R"({"badge": 3})"), array = Map("[]");
  // This tab has no map of properties to merge into, so nothing is published. The other call
  // passes an array instead of a map, which is also refused, and logged.
  tabs["bare"].lock()->UpdateTabItem(&change);
  tabs["a"].lock()->UpdateTabItem(&array);
  EXPECT_TRUE(view[Bar::kPropUpdatedTab].IsNull());
  EXPECT_THAT(client.TakeLog(1), ElementsAre("param is nullptr or not map"));

  tabs["a"].lock()->UpdateTabItem(&change);
  // The full set of properties is published, not just the change. It consists of the title from
  // the tab, the new badge and the extension id.
  EXPECT_EQ(view[Bar::kPropUpdatedTab]["propertites"], Map(R"({"title": "Tab", "badge": 3, "extension_id": "a"})"));
}

TEST_F(TabHost, SelectsAnotherTabOnlyWhenTheCurrentOneIsRemoved) {
  View& view = ShowTabs({"a", "b"});
  Offer("c");
  bar->InsertTab("c", nullptr);
  // Inserted tabs go to the end: a and b have the indexes 0 and 1.
  EXPECT_EQ(view[Bar::kPropInsertedTab]["insert_index"], 2);
  bar->RemoveTab("c", true);
  EXPECT_EQ(view[Bar::kPropRemovedTab]["extension_id"], "c");
  EXPECT_EQ(view[Bar::kPropCurrentTab]["extension_id"], "a");

  bar->RemoveTab("a", true);
  EXPECT_EQ(view[Bar::kPropRemovedItem]["view"], "a view");
  EXPECT_EQ(view[Bar::kPropCurrentTab]["extension_id"], "b");
  EXPECT_TRUE(tabs["a"].expired());
  // There is no "unselect a", since only the host is notified when the current tab is removed.
  EXPECT_THAT(heard, ElementsAre("host unselects a", "host selects b", "select b"));
}

TEST_F(TabHost, CanRemoveATabWithoutClosingItsView) {
  View& view = ShowTabs({"a", "b"});
  bar->RemoveTab("a", false);
  // An item whose view stays open is published under another property, so the view can tell the
  // two kinds of removal apart.
  EXPECT_EQ(view[Bar::kPropTakenItem]["view"], "a view");
  EXPECT_TRUE(view[Bar::kPropRemovedItem].IsNull());
}

TEST_F(TabHost, CanSelectATabAgainAfterItWasRemovedOrDetached) {
  View& view = ShowTabs({"a"});
  bar->RemoveTab("a", true);
  EXPECT_TRUE(view[Bar::kPropCurrentTab].IsNull());
  bar->InsertTab("a", nullptr);
  bar->SetCurrentTab("a");
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "a view");

  view.Detach();
  EXPECT_TRUE(view[Bar::kPropCurrentTab].IsNull());
  EXPECT_TRUE(tabs["a"].expired());
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
  view.Attach();
  // Removing the only tab and detaching the view add no unselect entries. Each of the two pairs
  // belongs to a new selection of a.
  EXPECT_THAT(heard, ElementsAre("host selects a", "select a", "host selects a", "select a"));
}

TEST_F(TabHost, ReportsOnlyInvitationTabs) {
  ShowTabs({"invite:extension:dial_invite", "other", "company_contacts:extension:company_contacts"});
  // The first tab was selected on attaching, before this answer was set, so its event says "0" for
  // the meeting and the later one says "1". The tab "other" sends nothing.
  client.Answer(models::in_meeting::kIsInMeeting, true);
  bar->SetCurrentTab("other");
  bar->SetCurrentTab("company_contacts:extension:company_contacts");
  const std::string name = "e#meeting_invitation#select_invite_type#click";
  EXPECT_THAT(client.events,
              ElementsAre(platform_test::Event{name, {{"type", "kPstnInvite"}, {"in_meeting", "0"}}},
                          platform_test::Event{name, {{"type", "kShareContacts"}, {"in_meeting", "1"}}}));
}

// A lazy host whose configuration comes from the test. Extensions in `configs` take the place of
// those in the manifests, and `eager` names those to load on attaching. The title stands in until
// the tab itself exists.
struct LazyBar : TabContributesLazyLaodViewModel {
  LazyBar() : TabContributesLazyLaodViewModel("bar") {}
  using LazyLoadBaseContributes::DynamicRegisterExtensionInfo, LazyLoadBaseContributes::DynamicUnRegisterExtensionInfo;

  std::vector<ExtensinLazyLoadingConfig> DynamicConfigExtensionLazyLoadOrNot() override { return configs; }
  std::set<std::string> ExtensionsIdOfModuleNotLazyLoaded() override { return eager; }
  void FillLazyLoadingExtensionProperties(const std::string& id, Variant& properties) override {
    properties.Set("title", id);
  }
  bool ShouldSelectDefaultWhenAttached() override { return selects_default; }

  std::vector<ExtensinLazyLoadingConfig> configs;
  std::set<std::string> eager;
  bool selects_default = false;
};

// The extensions exist only once a module has been loaded.
struct LazyTabHost : TabTest {
  LazyTabHost() {
    using framework::module::IModuleService;
    // The return type is spelled out because a lambda would otherwise return a copy of the map
    // instead of a reference to it.
    client.Answer(&framework::module::IModuleManifestProvider::GetManifests,
                  [this]() -> const std::map<std::string, ModuleManifest>& { return manifests; });
    client.Answer(&IModuleService::IsModuleLoaded,
                  [this](const std::string& name) { return testing::Value(loaded, testing::Contains(name)); });
    // Creating the factories here means that no tab can exist before some module has been loaded.
    client.Answer(&IModuleService::LoadModule, [this](const std::string& name) {
      loaded.push_back(name);
      for (const char* id : {"a", "b", "c"}) Offer(id);
    });
    // Extension b is listed by both modules, and the later entry, "second", is the one that
    // counts. An extension marked false is left out, and those of "other" belong to another host.
    manifests["first"].contributes = {{"other", {{"x"}}}, {"bar", {{"c"}, {"b"}, {"unsupported", false}}}};
    manifests["second"].contributes = {{"bar", {{"a"}, {"b"}}}};
  }

  std::map<std::string, ModuleManifest> manifests;
  Strings loaded;
  std::shared_ptr<LazyBar> bar = std::make_shared<LazyBar>();
};

TEST_F(LazyTabHost, LoadsAModuleWhenItsTabIsFirstNeeded) {
  View& view = client.Show(bar);
  EXPECT_THAT(Ids(view[Bar::kPropChildren]), ElementsAre("a", "b", "c"));
  // The item is complete before a module is loaded: visible, and with the title that the host
  // fills in.
  EXPECT_EQ(view[Bar::kPropChildren][0],
            Map(R"({"extension_id": "a", "contributes_id": "bar", "visible": true, "propertites": {"title": "a"}})"));
  view.Act(Bar::kActionSelectTab, Map("{}"));
  EXPECT_THAT(client.TakeLog(1), ElementsAre("The param must has extension id!"));
  EXPECT_THAT(loaded, IsEmpty());

  view.Act(Bar::kActionSelectTab, Request("b"));
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
  view.Act(Bar::kActionSelectTab, Request("a"));
  // Selecting b has loaded "second", which also holds a, so the second selection loads nothing
  // more.
  EXPECT_THAT(loaded, ElementsAre("second"));
  view.Act(Bar::kActionPreCreateTab, Request("c"));
  EXPECT_THAT(loaded, ElementsAre("second", "first"));
  EXPECT_EQ(view[Bar::kPropUpdatedItem]["view"], "c view");
  EXPECT_THAT(heard, ElementsAre("select b", "unselect b", "select a"));

  view.Detach();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

TEST_F(LazyTabHost, LoadsEagerAndDefaultTabsOnAttaching) {
  bar->eager = {"c"};
  bar->selects_default = true;
  View& view = client.Show(bar);
  // Tab c is loaded because it is eager, and a because it is the default. Tab b needs neither
  // module and is not created.
  EXPECT_THAT(loaded, ElementsAre("first", "second"));
  EXPECT_THAT(Ids(view[Bar::kPropChildren]), ElementsAre("a", "b", "c"));
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "a view");
  EXPECT_FALSE(tabs.count("b"));
}

TEST_F(LazyTabHost, SortsItsTabsBeforePublishingThemAndChoosingTheDefault) {
  client.Answer(&framework::module::IModuleService::LoadModule, [this](const std::string&) {
    Offer("b", R"({"position": 2})");
    // The loaded tabs bring positions that were unknown before, so sorting has to wait until they
    // are loaded. Tab a is not eager, has no position and comes last.
    Offer("c", R"({"position": 1})");
  });
  bar->eager = {"b", "c"};
  bar->selects_default = true;
  View& view = client.Show(bar);
  EXPECT_THAT(Ids(view[Bar::kPropChildren]), ElementsAre("c", "b", "a"));
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "c view");
}

TEST_F(LazyTabHost, PrefersExtensionsListedInCode) {
  // The last field says whether the tab is lazy. Tab b is not, so its module is loaded on
  // attaching.
  bar->configs = {{"b", "eager", false}, {"a", "lazy", true}};
  View& view = client.Show(bar);
  EXPECT_THAT(Ids(view[Bar::kPropChildren]), ElementsAre("a", "b"));
  EXPECT_THAT(client.Calls("IModuleManifestProvider::GetManifests"), IsEmpty());

  bar->DynamicRegisterExtensionInfo("a", "replacement");
  view.Act(Bar::kActionSelectTab, Request("a"));
  EXPECT_THAT(loaded, ElementsAre("eager", "replacement"));
  // Three registrations: b, a, and a again with its replacement module, which is the one loaded
  // when a is selected.
  EXPECT_THAT(client.Calls("IExtensionService::RegisterExtension"), SizeIs(3));

  bar->DynamicUnRegisterExtensionInfo("b");
  view.Act(Bar::kActionSelectTab, Request("b"));
  EXPECT_THAT(client.Calls("IExtensionService::UnregisterExtension"),
              ElementsAre(Map(R"({"contributes_id": "bar", "extension_id": "b"})")));
  EXPECT_THAT(client.TakeLog(1),
              ElementsAre("Can not find extension module name for contributes. extension_id:b,contributes_id:bar"));
  // Tab b was created before it was unregistered, so it can still be shown. Only the lookup of its
  // module fails, and that is logged.
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
}

TEST_F(LazyTabHost, ReturnsToTheShownTabIfAModuleFailsToLoad) {
  bar->configs = {{"a", "good"}, {"broken", "bad"}};
  bar->selects_default = true;
  View& view = client.Show(bar);
  view.Act(Bar::kActionSelectTab, Request("broken"));
  view.Act(Bar::kActionSelectTab, Request("a"));
  // The module "bad" loads but brings no extension named "broken", so there is no tab to notify in
  // between. Tab a must still be selected again.
  EXPECT_THAT(heard, ElementsAre("select a", "unselect a", "select a"));
}

TEST_F(LazyTabHost, ForgetsThePreviousConfigurationButNotRegisteredTabs) {
  bar->DynamicRegisterExtensionInfo("registered", "module");
  bar->DynamicRegisterExtensionInfo("unregistered", "module");
  bar->configs = {{"a", "old"}, {"b", "old"}};
  bar->selects_default = true;
  View& view = client.Show(bar);
  bar->DynamicUnRegisterExtensionInfo("unregistered");
  view.Detach();
  bar->configs = {{"b", "new"}};
  view.Attach();
  // The entry for a came from the old configuration and is gone, while the tab registered by hand
  // remains. Tab b now comes from "new", so that module is loaded although b was known before.
  EXPECT_THAT(Ids(view[Bar::kPropChildren]), ElementsAre("b", "registered"));
  EXPECT_EQ(view[Bar::kPropCurrentTab]["view"], "b view");
  EXPECT_THAT(loaded, ElementsAre("old", "new"));

  view.Detach();
  bar->configs.clear();
  manifests.clear();
  // With no extensions listed in code, the host reads the manifests again and finds c there.
  manifests["first"].contributes = {{"bar", {{"c"}}}};
  view.Attach();
  EXPECT_THAT(Ids(view[Bar::kPropChildren]), ElementsAre("c", "registered"));
}

TEST_F(LazyTabHost, HasNoTabsIfTheManifestsAreIncomplete) {
  // The module "first" still lists c and b, but the empty list in "second" leaves the host without
  // any tabs. Choosing a default must cope with that.
  manifests["second"].contributes = {{"bar", {}}};
  bar->selects_default = true;
  EXPECT_EQ(client.Show(bar)[Bar::kPropChildren], Map("[]"));
  manifests.clear();
  EXPECT_EQ(client.Show(std::make_shared<LazyBar>())[Bar::kPropChildren], Map("[]"));
  EXPECT_THAT(
      client.TakeLog(1),
      ElementsAre("The extensions for contribute(bar) are empty! please add extensions to the file of manifest.json.",
                  "Can not find contribute:bar, please add to the file of manifest.json."));
}

TEST_F(LazyTabHost, CopiesFillTheirOwnDataSource) {
  bar->DynamicRegisterExtensionInfo("d", "module");
  auto copied = std::make_shared<LazyBar>(*bar);
  auto assigned = std::make_shared<LazyBar>();
  *assigned = *bar;
  // The original is destroyed before the copies are shown, so a copy that still filled or read the
  // original's data would fail. Both copies also keep d, which was registered by hand.
  bar.reset();
  EXPECT_THAT(Ids(client.Show(copied)[Bar::kPropChildren]), ElementsAre("a", "b", "c", "d"));
  EXPECT_THAT(Ids(client.Show(assigned)[Bar::kPropChildren]), ElementsAre("a", "b", "c", "d"));
}

}  // namespace
}  // namespace velmo

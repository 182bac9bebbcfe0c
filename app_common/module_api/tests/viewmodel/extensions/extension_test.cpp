/*
 * Checks how host view models and the extensions registered under their contributes id work
 * together. A host activates its extensions after its view is attached; in properties mode their
 * item records go straight to the view, while in control mode an extension normally asks for a
 * view first and its item is written when the created event arrives. The fixture registers two
 * extensions and answers that request at once by firing the event, so items are there as soon as
 * Show() returns. The rest covers unloading, destruction while active, visibility, weak links and
 * posted layout.
 */
#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "framework/models/authorization.h"
#include "framework/models/extension_view.h"
#include "framework/module.h"
#include "module_api/utils/system/startup.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "module_api/viewmodel/extensions/contributes_view_model.h"
#include "module_api/viewmodel/extensions/extension_view_model.h"
#include "module_api/viewmodel/extensions/module_extension.h"
#include "testing/client.h"

namespace velmo {
namespace {

using framework::ContributesMode;
using framework::extension::GetExtensionService;
using platform_test::Map;
using testing::HasSubstr;
using testing::IsEmpty;

class ToolBox : public ContributesViewModelT<framework::StatefulViewModel, 0> {
 public:
  explicit ToolBox(ContributesMode mode) : ContributesViewModelT("tool_box", mode) {}
  // The base is attached before the extensions are activated, and OnViewDetached() goes in
  // reverse, so extensions are deactivated while the base is still attached.
  void OnViewAttached(const Variant* params) override {
    ContributesViewModelT::OnViewAttached(params);
    ActivateExtensions(params);
  }
  void OnViewDetached() override {
    UnActivateExtensions();
    ContributesViewModelT::OnViewDetached();
  }
  using ContributesViewModelT::OnContributesChildrenView;

 private:
  // In control mode this value reaches the items as "parent_view".
  int64_t GetViewContext() override { return view_context(); }
};

// A host that observes the login. It cannot pass a contributes id to its base, so it overrides GetContributesId().
class MemberBar : public AuthorizeViewModelT<ContributesViewModelT<framework::StatefulViewModel>> {
 public:
  void OnViewAttached(const Variant* params) override {
    AuthorizeViewModelT::OnViewAttached(params);
    ActivateExtensions(params);
  }
  void OnViewDetached() override {
    UnActivateExtensions();
    AuthorizeViewModelT::OnViewDetached();
  }
  // The second argument picks the property that announces the unloading: true writes the removed
  // item, false the taken one.
  void OnNotifyLogout(const Variant*) override { UnLoadExtension("votes", true); }

 private:
  const char* GetContributesId() const override { return "tool_box"; }
  int64_t GetViewContext() override { return view_context(); }
};

class Timer : public ModuleExtension {
 public:
  using ModuleExtension::GetItemIsVisible;
  using ModuleExtension::HandleGetItemInfo;

  // Runs while the extension is in the middle of handling its item, which lets a test unload the
  // extension from inside its own callback.
  std::function<void()> on_item;

 private:
  framework::module::IModuleRuntime* GetExtensionContext() override {
    return framework::module::GetModuleService()->GetAppModuleRuntime();
  }
  // Arrives in the item record as "vm_type".
  int GetViewModelType() override { return 7; }
  void OnInit(const Variant* params) override {}
  Variant GetExtensionPropertites(const Variant* request) override { return Map(R"({"title": "Timer"})"); }
  void InnerHandleItem(Variant& item) override {
    if (on_item) on_item();
  }
};

struct Extensions : testing::Test {
  Extensions() {
    for (auto* id : {"timer", "votes"}) {
      GetExtensionService()->RegisterExtension("tool_box", {id, "tools"});
      // One factory serves both ids, and each call overwrites the member. As "timer" is registered
      // before "votes", the member refers to "votes" once a host has been activated, while the
      // timer is kept alive by the host alone.
      GetExtensionService()->SetFactory(id, [this] {
        // Not make_shared(), so that weak pointers do not hide a use after free from the sanitizer.
        return extension = std::shared_ptr<Timer>(new Timer);
      });
    }
    // Echoes the request with a view added and fires the event before returning, so creation looks
    // synchronous. The event goes out to all subscribers, so an extension has to recognise its own
    // id in it.
    client.Answer(models::extension_view::kCreateView, [this](const Variant* params, Variant*) {
      Variant created = *params;
      created.Set("view", "the view");
      return client.Fire(models::extension_view::kViewCreated, created);
    });
  }

  platform_test::Client client;
  std::shared_ptr<Timer> extension;  // The most recently created one.
};

TEST_F(Extensions, SendItemRecordsInPropertiesMode) {
  auto& view = client.Show(std::make_shared<ToolBox>(ContributesMode::kProperties));
  // One write for each extension. Reading the property below gives the latest, which is "votes".
  EXPECT_EQ(view.writes.size(), 2u);
  const Variant& item = view[ToolBox::kPropAddedItem];
  EXPECT_EQ(item["extension_id"], "votes");
  EXPECT_EQ(item["contributes_id"], "tool_box");
  EXPECT_EQ(item["propertites"], Map(R"({"title": "Timer"})"));
  EXPECT_EQ(item["vm_type"], 7);
  EXPECT_EQ(item["visible"], true);

  // Changing the status on the extension itself has to reach the host's view as an updated item.
  extension->UpdateItemStatus(false);
  EXPECT_EQ(view[ToolBox::kPropUpdatedItem]["extension_id"], "votes");
  EXPECT_EQ(view[ToolBox::kPropUpdatedItem]["visible"], false);
}

TEST_F(Extensions, SendCreatedViewsInControlMode) {
  ::GetAppQZModuleRuntime()->RegisterWidget("votes");
  auto toolbox = std::make_shared<ToolBox>(ContributesMode::kControl);
  // The host's own "extra_data" is handed on unchanged to the items.
  auto& view = client.Show(toolbox, Map(R"({"extra_data": {"x": 1}})"));
  EXPECT_EQ(view.writes.size(), 2u);  // Each extension accepts only its own view.
  const Variant& item = view[ToolBox::kPropAddedItem];
  EXPECT_EQ(item["view"], "the view");
  EXPECT_EQ(item["view_type"], "votes");
  EXPECT_EQ(item["qzui_extension"], true);
  EXPECT_EQ(item["parent_view"], toolbox->view_context());
  EXPECT_EQ(item["extra_data"], Map(R"({"x": 1})"));
  EXPECT_EQ(item["extension_ptr"].AnyAs<framework::IExtensionInterface>(), extension);

  toolbox->UnLoadExtension("votes", true);
  EXPECT_EQ(view[ToolBox::kPropRemovedItem]["extension_id"], "votes");
  toolbox->UnLoadExtension("timer", false);
  EXPECT_EQ(view[ToolBox::kPropTakenItem]["extension_id"], "timer");
  // Both extensions are unloaded, so no subscription may remain even though the host's view is
  // still attached.
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

TEST_F(Extensions, SurviveBeingUnloadedWhileHandlingALateView) {
  // Replaces the fixture's handler with a bare success, so no created event comes until the test
  // fires one itself.
  client.Answer(models::extension_view::kCreateView, true);
  auto toolbox = std::make_shared<ToolBox>(ContributesMode::kControl);
  auto& view = client.Show(toolbox);
  const std::weak_ptr<framework::IExtensionInterface> votes = extension;
  // Takes the fixture's reference away, leaving the host as the only owner. Unloading from the
  // callback then drops the last reference while the extension's own code is still running.
  std::exchange(extension, nullptr)->on_item = [&] { toolbox->UnLoadExtension("votes", true); };
  Variant created = VariantMap{{"extension_id", "votes"}, {"extension_ptr", Variant(votes)}};
  client.Fire(models::extension_view::kViewCreated, created);
  EXPECT_TRUE(votes.expired());
  // Not even a removal is written, because no item had been added to the view yet.
  EXPECT_THAT(view.writes, IsEmpty());
}

TEST_F(Extensions, WorkWithAHostBasedOnAuthorizeViewModel) {
  auto& view = client.Show(std::make_shared<MemberBar>());
  EXPECT_EQ(view.writes.size(), 3u);  // The two items and the logo.
  EXPECT_EQ(view[MemberBar::kPropAddedItem]["view"], "the view");
  EXPECT_EQ(view[MemberBar::kPropAddedItem]["contributes_id"], "tool_box");
  client.Fire(models::authorization::kLoggedOut);
  EXPECT_EQ(view[MemberBar::kPropRemovedItem]["extension_id"], "votes");
  view.Detach();
  // Covers the host's login subscription as well as those of its extensions.
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

TEST_F(Extensions, SkipViewCreationInQzuiMode) {
  client.Answer(&framework::extension::ExtensionImpl::qzui_mode, true);
  auto& view = client.Show(std::make_shared<ToolBox>(ContributesMode::kControl));
  EXPECT_EQ(view[ToolBox::kPropAddedItem]["view_type"], "votes");
  // Items still reach the view in control mode, but without any request to create one.
  EXPECT_THAT(client.Calls(models::extension_view::kCreateView), IsEmpty());
}

TEST_F(Extensions, LogAnErrorAndUnsubscribeIfDestroyedWhileActive) {
  auto host = std::make_unique<ToolBox>(ContributesMode::kProperties);
  // Activated directly, without a view, and never deactivated, so that the destruction below is
  // the unexpected kind.
  host->ActivateExtensions(nullptr);
  host.reset();
  // The fixture still owns "votes" after the host is gone, so this reference has to go too before
  // the log and the subscriptions are checked.
  extension.reset();
  EXPECT_THAT(client.log.back().text, HasSubstr("extension unexpected destroyed: votes contributesid: tool_box"));
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

// A list with entries decides alone: with ["votes"] the timer is hidden although its default is
// visible. An empty list, a value that is not a list, or no list at all leaves the default in
// force.
TEST_F(Extensions, VisibilityFollowsTheHostsVisibleList) {
  const struct {
    const char* params;
    bool by_default, visible;
  } cases[] = {
      {R"({"visible_list": ["timer"]})", false, true},
      {R"({"visible_list": ["votes"]})", true, false},
      {R"({"visible_list": []})", true, true},
      {R"({"visible_list": "timer"})", true, true},
      {"{}", false, false},
  };
  for (const auto& test : cases) {
    Timer timer;
    timer.SetExtensionInfo({"timer", ""});
    const Variant params = Map(test.params);
    timer.OnContributesActivate(0, &params);
    EXPECT_EQ(timer.GetItemIsVisible(test.by_default), test.visible) << test.params;
    // Ends the activation before the timer goes out of scope, as destroying an active extension
    // logs an error.
    timer.OnContributesUnActivate();
  }
}

TEST_F(Extensions, AreLinkedWeaklyToTheirViewModel) {
  using ItemView = ExtensionViewModelT<framework::StatefulViewModel, 0>;
  auto timer = std::make_shared<Timer>();
  Variant params;
  // The parameters hold only a weak pointer, so they don't keep the timer alive when it is reset
  // below.
  params.Set("extension_ptr", Variant(timer->weak_from_this()));
  auto item = std::make_shared<ItemView>();
  client.Show(item, params);
  EXPECT_EQ(item->GetExtension().lock(), timer);
  EXPECT_EQ(timer->GetViewModel().lock(), item);

  timer.reset();
  auto late = std::make_shared<ItemView>();
  // The pointer in the parameters has already expired here. Showing the view model must still work
  // and simply leave it without an extension.
  client.Show(late, params);
  EXPECT_TRUE(item->GetExtension().expired());
  EXPECT_TRUE(late->GetExtension().expired());
}

TEST_F(Extensions, PostedLayoutUsesTheCurrentItems) {
  auto toolbox = std::make_shared<ToolBox>(ContributesMode::kProperties);
  auto& view = client.Show(toolbox);
  // Only posts the layout, so the property stays null until the client runs its tasks. Unloading
  // "votes" in between cuts the two items to one.
  toolbox->OnContributesChildrenView(true);
  toolbox->UnLoadExtension("votes", true);
  EXPECT_TRUE(view[ToolBox::kPropChildren].IsNull());
  client.Run();
  EXPECT_EQ(view[ToolBox::kPropChildren].Size(), 1u);  // The items when the task runs, not when it was posted.

  toolbox->OnContributesChildrenView(true);
  toolbox.reset();
  // The view holds a reference to the host too, so both have to be released to destroy it while
  // the task is still waiting.
  view.model.reset();
  client.Run();  // The task must not touch the destroyed host.
}

}  // namespace
}  // namespace velmo

/*
 * Tests the exchange between a host, Bar, and its extensions, Tab. Activating the host creates the
 * registered extensions through their factories and asks each for an item. Tab answers with the
 * OnGetItemInfo command, and the host stores the item and calls its own hook. Bar records hooks in
 * `hook_calls` and Tab records its lifetime in `log`, so the tests can compare the order of events
 * on both sides.
 */
#include "framework/extension.h"

#include <gmock/gmock.h>

#include "testing/client.h"

namespace framework::extension {
namespace {

using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;

// An extension that provides an item as soon as its host requests one.
struct Tab : ExtensionImpl {
  explicit Tab(std::vector<std::string>& log) : ExtensionImpl("", {}), log(log) {}
  ~Tab() override { log.push_back("gone"); }
  void OnContributesActivate(int64_t view_context, const Variant* parameters) override {
    log.push_back("activated in " + std::to_string(view_context));
    // Returns the host's request with the extension's id added, so the fields that the host filled
    // in end up in the stored item.
    RegisterEventHandler("GetItemInfo", [this](const Variant* request, Variant*) {
      Variant item = *request;
      item.Set("extension_id", GetExtensionId());
      ExecuteCommand("OnGetItemInfo", &item);
    });
  }
  void OnContributesUnActivate() override { log.push_back("deactivated"); }
  std::vector<std::string>& log;
};

struct Bar : ExtensionContributesImpl {
  Bar() : ExtensionContributesImpl("bar", ContributesMode::kProperties) {}
  int64_t GetViewContext() override { return 8; }
  void OnAddItemView(const Variant& item) override { Record("add", item); }
  void OnUpdateItem(const Variant& item) override { Record("update", item); }
  void OnTakeItem(const Variant& item) override { Record("take", item); }
  void OnRemoveItem(const Variant& item) override { Record("remove", item); }
  void Record(const std::string& what, const Variant& item) {
    hook_calls.push_back(what + " " + item.GetString("extension_id"));
    // Runs last because a test uses it to destroy this Bar, after which no member may be touched.
    if (on_hook) on_hook();
  }
  const Variant& items() const { return contributes_data_source_; }
  std::vector<std::string> hook_calls;
  std::function<void()> on_hook;
};

struct Extensions : testing::Test {
  platform_test::Client client;
  // Declared before `bar`, and so destroyed after it, because extensions released along with the
  // host still write "gone" here.
  std::vector<std::string> log;
  std::unique_ptr<Bar> bar = std::make_unique<Bar>();
  // Weak, so that the fixture does not keep an unloaded extension alive and delay its "gone".
  std::weak_ptr<ExtensionImpl> tab;  // the most recently created extension

  Extensions() {
    for (auto* id : {"chat", "notes"}) {
      // Set again for each test, because the factory captures the current fixture.
      GetExtensionService()->SetFactory(id, [this] {
        auto made = std::make_shared<Tab>(log);
        tab = made;
        return made;
      });
    }
    GetExtensionService()->RegisterExtension("bar", {"chat", "chat_module"});
    // Has no factory, so activation has to pass over it; the tests see "chat" alone being
    // activated.
    GetExtensionService()->RegisterExtension("bar", {"without factory", ""});
  }
};

TEST_F(Extensions, AddUpdateAndRemoveHostItems) {
  const Variant parameters = Map(R"({"extra_data": 5})");
  bar->ActivateExtensions(&parameters);
  bar->ActivateExtensions(&parameters);  // does nothing, because it is already loaded
  EXPECT_THAT(log, ElementsAre("activated in 8"));
  EXPECT_EQ(bar->items(),
            Map(R"([{"contributes_mode": 0, "parent_view": 8, "extra_data": 5, "extension_id": "chat"}])"));
  EXPECT_STREQ(tab.lock()->GetContributesId(), "bar");

  bar->LoadExtension("notes", nullptr);  // not registered for this host
  // The id selects the item and the other fields are merged into it. `tab` now points to the
  // "notes" extension, which was loaded last.
  const Variant changes = Map(R"({"extension_id": "notes", "visible": false})");
  tab.lock()->ExecuteCommand("UpdateItemStatus", &changes);
  EXPECT_EQ(bar->FindExtensionInfo("notes"), 1);
  EXPECT_TRUE(bar->items()[1].Has("visible"));
  EXPECT_THAT(bar->hook_calls, ElementsAre("add chat", "add notes", "update notes"));

  // Taking the item out does not unload its extension: the log ends with a single "deactivated",
  // which comes from "notes". A second removal finds nothing and returns null.
  Variant taken = bar->RemoveExtensionItem("chat", false);
  EXPECT_EQ(taken["extra_data"], 5);
  EXPECT_TRUE(bar->RemoveExtensionItem("chat", true).IsNull());
  bar->UnLoadExtension("notes", true);
  EXPECT_EQ(bar->hook_calls.back(), "remove notes");
  EXPECT_EQ(bar->items().Size(), 0u);
  EXPECT_THAT(log, ElementsAre("activated in 8", "activated in 8", "deactivated", "gone"));
}

TEST_F(Extensions, ExchangeEventsAndCommands) {
  bar->LoadExtension("chat", nullptr);
  std::vector<std::string> commands;
  auto handle = [&](const Variant* parameters) { commands.push_back(parameters->AsStr()); };
  bar->RegisterCommandHandler("Show", handle);
  tab.lock()->RegisterEventHandler("Click", [&](const Variant* request, Variant* result) {
    *result = *request;
    const Variant text = "clicked";
    // Goes the opposite way to the event: from the extension to the handler that the host
    // registered under "Show".
    tab.lock()->ExecuteCommand("Show", &text);
  });
  Variant request = 1, result;
  bar->FireP2PExtensionEvent("chat", "Click", &request, &result);
  // No extension has this id, so no handler runs and "clicked" is recorded once.
  bar->FireP2PExtensionEvent("none", "Click", &request, &result);
  EXPECT_EQ(result, 1);
  EXPECT_THAT(commands, ElementsAre("clicked"));

  Bar copy = *bar;  // copies the items, but not the extensions or command handlers
  EXPECT_EQ(copy.items(), bar->items());
  copy.OnExtensionCommand("Show", &request);
  copy.FireP2PExtensionEvent("chat", "Click", &request, &result);
  EXPECT_EQ(commands.size(), 1u);
}

TEST_F(Extensions, DeactivateWithoutItemHooksAndCanBeReactivated) {
  bar->ActivateExtensions(nullptr);
  // This reference keeps the extension alive after its host lets go, so that it can still try to
  // send commands.
  auto kept = tab.lock();
  bar->UnActivateExtensions();
  // The items are emptied, yet no remove hook runs: `hook_calls` still holds just "add chat".
  EXPECT_EQ(bar->items(), Variant(base::variant::VariantType::kArray));
  kept->ExecuteCommand("OnGetItemInfo", nullptr);
  const Variant item = Map(R"({"extension_id": "chat"})");
  kept->ExecuteCommand("OnGetItemInfo", &item);  // ignored, because it no longer has a host
  EXPECT_THAT(bar->hook_calls, ElementsAre("add chat"));
  bar->ActivateExtensions(nullptr);
  EXPECT_THAT(bar->hook_calls, ElementsAre("add chat", "add chat"));
}

TEST_F(Extensions, HostOrExtensionMayBeDestroyedDuringACall) {
  auto* host = bar.get();
  // Destroys the host while ActivateExtensions is adding the item, so the call must return without
  // using the host again.
  bar->on_hook = [&] { bar.reset(); };
  host->ActivateExtensions(nullptr);
  EXPECT_EQ(bar, nullptr);
  EXPECT_THAT(log, ElementsAre("activated in 8", "gone"));  // destroyed without being deactivated

  log.clear();
  bar = std::make_unique<Bar>();
  bar->LoadExtension("chat", nullptr);
  // The handler unloads its own extension and then reads a captured string. "still here" comes
  // before "gone", so the extension must live until the handler returns.
  tab.lock()->RegisterEventHandler("Close", [&, text = std::string("still here")](const Variant*, Variant*) {
    bar->UnLoadExtension("chat", true);
    log.push_back(text);
  });
  bar->FireP2PExtensionEvent("chat", "Close", nullptr, nullptr);
  EXPECT_THAT(log, ElementsAre("activated in 8", "deactivated", "still here", "gone"));
}

}  // namespace
}  // namespace framework::extension

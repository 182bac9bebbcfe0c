/*
 * Checks the base class of tool box items through a timer item that records which of its hooks
 * were called. Data flows both ways: the item writes its description and menu state to the view
 * and sends commands to the host, while view actions and host events end up in the recorded hooks.
 * Detaching the view or deactivating the host cuts parts of this exchange, and several tests do
 * one of these on purpose before they send more input.
 */
#include <gmock/gmock.h>

#include "module_api/viewmodel/extensions/tool_box_base_view_model.h"
#include "viewmodel/extensions/extension_test_host.h"

namespace velmo {
namespace {

using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;

struct TimerItem : ToolBoxBaseViewModel {
  using ToolBoxBaseViewModel::GetContributesId;
  void ItemClickAction(const Variant*) override { heard.push_back("click"); }
  std::string GetItemTitle() override { return "Timer"; }
  std::string GetItemExtensionId() override { return "timer"; }
  void TipsItemClickAction(const Variant*) override { heard.push_back("tips"); }
  void TipsLabelClickAction(const Variant*) override { heard.push_back("label"); }
  void PopMenuVisible(bool visible) override { heard.push_back(visible ? "open" : "closed"); }

  std::vector<std::string> heard;
};

// Needs a red dot, which adds the path to the item info and makes the item send
// OnUpdateRedDotInfo.
struct DottedItem : TimerItem {
  bool NeedRedDod() override { return true; }
  std::string GetRedDodPath() override { return "tools.timer"; }
};

struct ToolBoxItems : testing::Test {
  platform_test::Client client;
  TestHost host;
  std::shared_ptr<TimerItem> item = std::make_shared<TimerItem>();
  platform_test::View& view = client.Show(item, host.Load("timer"));
};

TEST_F(ToolBoxItems, DescribeThemselvesWithARedDotOnlyIfNeeded) {
  // The disable tip falls back to the title, as the item supplies no text of its own.
  Variant info = Map(R"({"ToolBoxBaseItemUpdateItemInfoFields_kBooleanItemInfoEnable": true,
      "ToolBoxBaseItemUpdateItemInfoFields_kBooleanItemInfoVisible": true,
      "ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoTitle": "Timer",
      "ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoDisableTipsText": "Timer",
      "ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoIcon": "",
      "ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoExtensionId": "timer"})");
  EXPECT_EQ(view[TimerItem::kPropItemInfo], info);
  EXPECT_THAT(host.commands, IsEmpty());
  item->UpdateItemTitle("0:59");
  EXPECT_EQ(view[TimerItem::kPropItemTitle], Map(R"({"ToolBoxBaseItemUpdateItemTitleFields_kStringTitle": "0:59"})"));

  info.Set("ToolBoxBaseItemUpdateItemInfoFields_kStringItemInfoRedDotPath", "tools.timer");
  // The extension id stays "timer" although the host loaded the item as "dotted", because it comes
  // from GetItemExtensionId.
  EXPECT_EQ(client.Show(std::make_shared<DottedItem>(), host.Load("dotted"))[TimerItem::kPropItemInfo], info);
  EXPECT_THAT(host.commands,
              ElementsAre(IsCommand("OnUpdateRedDotInfo", R"({"path": "tools.timer", "extension_id": "timer"})")));
}

TEST_F(ToolBoxItems, CloseTheMenuAfterAClick) {
  Variant tips = Map(R"({"text": "New"})");
  item->ShowTips(&tips);
  // An action other than the click is reported but reaches no hook and closes no menu.
  view.Act(TimerItem::kActionClick + 1, Map(R"({"statistics_report_id": "e#other"})"));
  view.Act(TimerItem::kActionClick);
  host.UnActivateExtensions();
  // The hook still runs after the host's extensions are deactivated, but no second close command
  // is sent.
  view.Act(TimerItem::kActionClick);
  EXPECT_THAT(item->heard, ElementsAre("click", "click"));
  EXPECT_THAT(host.commands,
              ElementsAre(IsCommand("ShowPopTips", R"({"text": "New"})"), IsCommand("ClosePopMenuCmd", "null")));
  EXPECT_THAT(client.events, ElementsAre(platform_test::Event{"e#other", {}}));
}

TEST_F(ToolBoxItems, ReceiveMenuEventsAndClicksOnTheirOwnTipsWhileAttached) {
  const auto tips_of = [](const char* id) {
    return VariantMap{{"ToolBoxShowTipsFields_kIntegerTipsDataTipsItemId", id}};
  };
  for (const char* event : {"PopTipsClickEvent", "PopTipsLabelClickEvent"}) {
    // A click without a payload or with the id of another item is ignored, so each event is heard
    // once.
    host.Send("timer", event);
    host.Send("timer", event, tips_of("votes"));
    host.Send("timer", event, tips_of("timer"));
  }
  host.Send("timer", "PopMenuOpenEvent");
  EXPECT_EQ(view[TimerItem::kPropPopMenuOpen], true);
  host.Send("timer", "PopMenuCloseEvent");
  EXPECT_EQ(view[TimerItem::kPropPopMenuOpen], false);
  view.Detach();
  host.Send("timer", "PopMenuOpenEvent");
  EXPECT_THAT(item->heard, ElementsAre("tips", "label", "open", "closed"));
}

TEST_F(ToolBoxItems, LeaveTheHostsEventsToANewerView) {
  platform_test::View& newer = client.Show(std::make_shared<TimerItem>(), host.Item("timer"));
  // Both views use the host item "timer", and the old one must leave the newer one's handlers in
  // place.
  view.Detach();
  host.Send("timer", "PopMenuOpenEvent");
  EXPECT_EQ(newer[TimerItem::kPropPopMenuOpen], true);
}

TEST_F(ToolBoxItems, ReportNoOpenMenuAfterDetachingWithOne) {
  host.Send("timer", "PopMenuOpenEvent");
  view.Detach();
  // The property is cleared to null, not set to false, and the next view starts without it too.
  EXPECT_TRUE(view[TimerItem::kPropPopMenuOpen].IsNull());
  EXPECT_TRUE(client.Show(item)[TimerItem::kPropPopMenuOpen].IsNull());
}

TEST_F(ToolBoxItems, KeepTheLastContributesId) {
  EXPECT_EQ(item->GetContributesId(), "");
  EXPECT_THAT(client.TakeLog(1), ElementsAre("extension_id is invalid."));
  view.SetCustomParam(Map(R"({"contributes_id": "tools"})"));
  // Null parameters must not erase the id that was set before.
  view.SetCustomParam(nullptr);
  EXPECT_EQ(item->GetContributesId(), "tools");
}

}  // namespace
}  // namespace velmo

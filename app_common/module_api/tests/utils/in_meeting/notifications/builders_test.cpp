/*
 * Checks the builders for notification cards, message bars and notification center entries, which
 * collect settings in a map and hand it to a displaying model. Callbacks travel in that map as raw
 * addresses, so the builders must keep them valid for as long as the model may use them. Most
 * tests show an item, take the recorded map, then copy, assign, remove or destroy the builder and
 * call through the old address. An item counts as gone after a removal or after its remove
 * callback has run, and from then on its callbacks may be released.
 */
#include <gtest/gtest.h>

#include <cctype>

#include "framework/models/message_bar.h"
#include "framework/models/notification_card.h"
#include "framework/models/notification_center.h"
#include "module_api/utils/in_meeting/notifications/common_message.h"
#include "module_api/utils/in_meeting/notifications/common_notify.h"
#include "module_api/utils/in_meeting/notifications/notification_center.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

namespace bar = models::message_bar;
namespace card = models::notification_card;
namespace center = models::notification_center;
using inmeetingmessage::CommonMessage;
using inmeetingnotification::CommonNotify;
using inmeetingnotification::NotifyData;
using inmeetingnotificationcenter::NotificationCenter;
using platform_test::Map;

// Each constant has a different number, so a value that lands in the wrong field shows up in the
// comparison.
constexpr velmo::InMeeting::Notification::NotificationType kCardType{3};
constexpr velmo::InMeeting::Message::MessageType kBarType{4};
constexpr velmo::InMeeting::NotificationCenter::NotificationType kEntryType{5};
constexpr velmo::InMeeting::NotificationCenter::NotificationStatus kEntryStatus{6};

// Runs a callback the way a displaying model does: through its address in the map.
template <class... Arguments>
void Invoke(const Variant& item, const char* key, Arguments... arguments) {
  (*static_cast<std::function<void(Arguments...)>*>(item[key].AsPtr()))(arguments...);
}

// Takes a copy, so the caller's map keeps the key, and fails the test if the key was missing. It
// strips counters such as "token", whose value depends on how many builders were created before.
Variant Without(Variant item, const char* key) {
  EXPECT_TRUE(item.Remove(key));
  return item;
}

struct NotificationBuilders : testing::Test {
  // The builder is passed by value, so a copy is shown and destroyed on return. The map that comes
  // back is usable only because the callbacks outlive that copy. The comma operator shows the item
  // before the record is read.
  Variant Show(CommonNotify builder) { return builder.Show(), client.Calls(card::kShow).back(); }
  Variant Show(CommonMessage builder) { return builder.Show(), client.Calls(bar::kShow).back(); }
  Variant Show(NotificationCenter builder) { return builder.Show(), client.Calls(center::kShow).back(); }
  std::function<void()> Record(std::string name) {
    // The name is copied into the callback, but the text is appended through the fixture, so the
    // order of the names in `called` is the order of the calls.
    return [this, name] { called += name + " "; };
  }

  platform_test::Client client;
  std::string called;
};

TEST_F(NotificationBuilders, CardSendsDefaultsAndSettings) {
  CommonNotify builder(kCardType);
  // Texts that were not set are left out of the map, although their visibility flags are already
  // true.
  EXPECT_EQ(Without(Show(builder), "token"), Map(R"({"type": 3, "icon": 0, "title_visible": true,
      "content_visible": true, "content_max_line": 0, "close_btn_visible": true, "positive_visible": true,
      "negative_visible": true, "positive_visible_if_content_over_flow": false})"));

  const Variant data = Map("[1]");
  builder.SetTitle("t").SetTitleBold(true).SetTitleFixedEnding("e").SetSubTitle("s").SetContent("c");
  builder.SetContentMaxLine(2).SetPositiveBtnText("p").SetNegativeBtnText("n").SetIconUrl("light", "dark");
  builder.SetPositiveBtnVisibleIfContentOverflow(true).SetPositionY(7).SetShowPageScheme("page").SetTimeout(9);
  // Unlike the other setters, this one receives an address. The map then carries the value itself,
  // and the getter below returns an equal one.
  builder.SetCloseBtnVisible(false).SetExtData(&data).Update();
  // The light icon address is sent under two keys, "icon_url" and "light_icon_url".
  EXPECT_EQ(Without(client.Calls(card::kUpdate).at(0), "token"), Map(R"({"type": 3, "icon": 0, "title": "t",
      "title_visible": true, "title_bold": true, "title_fixed_ending": "e", "sub_title": "s", "content": "c",
      "content_visible": true, "content_max_line": 2, "close_btn_visible": false, "positive_text": "p",
      "positive_visible": true, "negative_text": "n", "negative_visible": true, "icon_url": "light",
      "light_icon_url": "light", "dark_icon_url": "dark", "positive_visible_if_content_over_flow": true, "pos_y": 7,
      "show_page_scheme": "page", "timeout": 9, "ext_data": [1]})"));
  EXPECT_EQ(builder.GetExtraData(), data);
}

TEST_F(NotificationBuilders, CardFromDataHidesEmptyParts) {
  // A card made from data derives its visibility flags from the texts: a missing text hides its
  // part. The default timeout of 8000 is sent as well.
  EXPECT_EQ(Without(Show(CommonNotify(NotifyData())), "token"), Map(R"({"type": 1, "icon": 0, "title_visible": false,
      "content_visible": false, "content_max_line": 0, "close_btn_visible": true, "positive_visible": false,
      "negative_visible": false, "positive_visible_if_content_over_flow": false, "timeout": 8000})"));

  NotifyData data;
  data.title = "t", data.content = "c", data.positive_btn_text = "p", data.negative_btn_text = "n";
  // A timeout of 0 drops the key from the map, and an icon address raises "icon" from 0 to 2.
  data.icon_url = "i", data.close_btn_visible = false, data.timeout = 0;
  EXPECT_EQ(Without(Show(CommonNotify(data)), "token"), Map(R"({"type": 1, "icon": 2, "title_visible": true,
      "content_visible": true, "content_max_line": 0, "close_btn_visible": false, "positive_visible": true,
      "negative_visible": true, "positive_visible_if_content_over_flow": false, "title": "t", "content": "c",
      "positive_text": "p", "negative_text": "n", "icon_url": "i", "light_icon_url": "i", "dark_icon_url": ""})"));
}

TEST_F(NotificationBuilders, BarSendsDefaultsAndSettings) {
  CommonMessage builder(kBarType);
  // The bar sends its default timeout of -1, whereas a card without a timeout leaves the key out.
  EXPECT_EQ(Without(Show(builder), "token"),
            Map(R"({"type": 4, "timeout": -1, "icon_visible": true, "close_visible": false, "link_visible": false})"));
  EXPECT_EQ(client.InitialResults(bar::kShow).at(0), false);

  builder.SetContent("c").SetLinkContent("l").SetLinkBtnVisible(true).SetIconVisible(false).SetTimeout(9).Update();
  EXPECT_EQ(Without(client.Calls(bar::kUpdate).at(0), "token"), Map(R"({"type": 4, "timeout": 9, "content": "c",
      "link_content": "l", "icon_visible": false, "close_visible": false, "link_visible": true})"));
}

TEST_F(NotificationBuilders, CenterEntryDropsEmptySettings) {
  NotificationCenter builder(kEntryType, kEntryStatus);
  const Variant initial = Show(builder);
  EXPECT_EQ(Without(initial, "extension_id"), Map(R"({"notification_type": 5, "notification_status": 6,
      "conmon_ui_enable": true, "extension_module": "app", "close_button_visible": true})"));

  // The setters share one signature, so a table of member pointers can run the same check for each
  // key.
  const std::pair<NotificationCenter& (NotificationCenter::*)(const std::string&), const char*> texts[] = {
      {&NotificationCenter::SetBoldDescription, "bold_description"},
      {&NotificationCenter::SetHyperlinkDescription, "hyperlink_description"},
      {&NotificationCenter::SetHyperlinkDescriptionV2, "hyperlink_description_v2"},
      {&NotificationCenter::SetActionButtonTitle, "action_button_title"},
      {&NotificationCenter::SetPositiveText, "positive_text"},
      {&NotificationCenter::SetNegativeText, "negative_text"},
      {&NotificationCenter::SetCustomIconPath, "icon_path"},
  };
  for (const auto& [set, key] : texts) {
    EXPECT_EQ(Show((builder.*set)("text"))[key], "text");
    // Comparing with the whole initial map shows that an empty text removes its key again and that
    // the previous round left nothing behind in the reused builder.
    EXPECT_EQ(Show((builder.*set)("")), initial);
  }
  EXPECT_TRUE(builder.SetAutoHideTimeInterval(1).isAutoDismiss());
  // 0 turns the automatic dismissal off again. The next comparison with the initial map confirms
  // that it leaves no key.
  EXPECT_FALSE(builder.SetAutoHideTimeInterval(0).isAutoDismiss());
  // An id without a module is ignored as a pair, so the generated id stays.
  EXPECT_EQ(Show(builder.SetExtensionInfo("id", "")), initial);

  // A complete pair replaces the generated id and also turns "conmon_ui_enable" off. Unlike the
  // texts in the table, an empty description is still sent.
  EXPECT_EQ(Show(builder.SetExtensionInfo("id", "module").SetDescription("")), Map(R"({"notification_type": 5,
      "notification_status": 6, "conmon_ui_enable": false, "extension_id": "id", "extension_module": "module",
      "close_button_visible": true, "notification_description": ""})"));
}

TEST_F(NotificationBuilders, EachKindCountsItsOwnItems) {
  // The tests compare differences and not absolute values, because builders created earlier in the
  // same process have already advanced the counters.
  const uint64_t card_token = Show(CommonNotify(kCardType))["token"].AsUint64();
  const uint64_t bar_token = Show(CommonMessage(kBarType))["token"].AsUint64();
  const std::string id = Show(NotificationCenter(kEntryType, kEntryStatus)).GetString("extension_id");
  // The number behind "@" is the counter. If it stood at 4, the next entry would have to end in
  // "@5".
  const int entry = std::stoi(id.substr(id.find('@') + 1));
  // Both card constructors draw from the same counter, and the bar and the entry created in
  // between do not advance it.
  EXPECT_EQ(Show(CommonNotify(NotifyData()))["token"], card_token + 1);
  EXPECT_EQ(Show(CommonMessage(kBarType))["token"], bar_token + 1);
  EXPECT_EQ(Show(NotificationCenter(kEntryType, kEntryStatus))["extension_id"],
            "extension:app.in_meeting_notification_center_common_item@" + std::to_string(entry + 1));
}

TEST_F(NotificationBuilders, RemoveReasonIsSentOnlyWithTheRemoval) {
  CommonNotify notify(kCardType);
  CommonMessage message(kBarType);
  NotificationCenter entry(kEntryType, kEntryStatus);
  notify.Remove(), message.Remove(), entry.Remove();
  // Remove was called without an argument, and 5 is the reason then sent for a card.
  EXPECT_EQ(client.Calls(card::kRemove).at(0)["remove_reason"], 5);
  // Showing the card after its removal yields the same map without the reason, so the reason was
  // added for that one call and not stored in the builder. The equal token also shows that a copy
  // keeps the number of its source.
  EXPECT_EQ(Without(client.Calls(card::kRemove).at(0), "remove_reason"), Show(notify));
  EXPECT_EQ(Without(client.Calls(bar::kRemove).at(0), "remove_reason"), Show(message));
  // An entry's removal carries no reason, so its map equals the shown one without stripping
  // anything.
  EXPECT_EQ(client.Calls(center::kRemove).at(0), Show(entry));
}

TEST_F(NotificationBuilders, QueriesAreFalseWithoutAModel) {
  // The answers stay true for both rounds, so a false result in the second can come only from the
  // missing model.
  client.Answer(card::kIsShowing, true), client.Answer(bar::kIsShowing, true), client.Answer(center::kIsEnabled, true);
  for (bool has_models : {true, false}) {
    EXPECT_EQ(CommonNotify(kCardType).IsShowing(), has_models);
    EXPECT_EQ(CommonMessage(kBarType).IsShowing(), has_models);
    EXPECT_EQ(NotificationCenter::NotificationCenterEnable(), has_models);
    // Taking the models away at the end of the first round prepares the second one.
    for (int id : {models::kNotificationCard, models::kMessageBar, models::kNotificationCenter}) {
      client.SetModel(id, nullptr);
    }
  }
}

TEST_F(NotificationBuilders, ModelCallsBackThroughTheAddresses) {
  const auto number = [&](int value) { called += std::to_string(value) + " "; };
  CommonNotify notify(kCardType);
  notify.SetPositiveBtnBlock(Record("yes")).SetNegativeBtnBlock(Record("no")).SetNotifyRemoveBlock(number);
  notify.SetCustomClickBlock([&](std::string text) { called += text; });
  CommonMessage message(kBarType);
  message.SetLinkBtnBlock(Record("link")).SetCloseBtnBlock(Record("close")).SetNotifyRemoveBlock(number);
  NotificationCenter entry(kEntryType, kEntryStatus);
  entry.SetInteractiveBlock(number);

  const Variant shown = Show(notify);
  Invoke(shown, "positive_block"), Invoke(shown, "negative_block"), Invoke(shown, "notify_remove_block", 1);
  // The address is cast back to a function type deduced from the arguments, so these must match
  // the stored signature exactly. A plain literal would deduce a character pointer, hence the
  // explicit string.
  Invoke(shown, "custom_click_block", std::string("custom "));
  Invoke(Show(message), "link_block"), Invoke(Show(message), "close_block");
  Invoke(Show(message), "message_remove_block", 2), Invoke(Show(entry), "interactive_block", 3);
  EXPECT_EQ(called, "yes no 1 custom link close 2 3 ");

  // A replaced callback keeps its address, so the model reaches it without an update.
  called.clear();
  notify.SetPositiveBtnBlock(Record("replaced"));
  Invoke(shown, "positive_block");
  EXPECT_EQ(called, "replaced ");
}

TEST_F(NotificationBuilders, CopyKeepsTheCallbacksAliveAndIsIndependent) {
  auto original = std::make_unique<CommonNotify>(kCardType);
  // The address recorded here belongs to the original's callback and is used again after the
  // original has been destroyed.
  const Variant shown = Show(original->SetPositiveBtnBlock(Record("original")));
  CommonNotify copy = *original;
  // Replacing the callback in the copy must not reach the original, which is why the next call
  // still records "original".
  copy.SetPositiveBtnBlock(Record("copy"));
  Invoke(Show(*original), "positive_block");
  // Destroying the builder does not take its card off the screen, so the recorded address has to
  // remain valid.
  original.reset();
  Invoke(shown, "positive_block");
  Invoke(Show(copy), "positive_block");
  EXPECT_EQ(called, "original original copy ");
}

TEST_F(NotificationBuilders, AssignmentKeepsTheShownCardsCallbacksAlive) {
  CommonNotify builder(kCardType);
  const Variant shown = Show(builder.SetPositiveBtnBlock(Record("old")));
  // The shown card is not removed by the assignment, so the old map must still reach the old
  // callback while the builder already offers the new one.
  builder = CommonNotify(kCardType).SetPositiveBtnBlock(Record("new"));
  Invoke(shown, "positive_block");
  Invoke(Show(builder), "positive_block");
  EXPECT_EQ(called, "old new ");
}

TEST_F(NotificationBuilders, AssignmentReleasesCallbacksUnlessTheirItemIsShown) {
  // In `steps`, 's' shows, 'u' updates and 'r' removes the item. Capital letters do so through a copy.
  const struct {
    std::string steps;
    // True if the callback must survive the assignment. "Sr" is false since a removal through the
    // original ends what a copy has shown, "srs" is true since the item is visible again, and "u"
    // shows that an update alone counts as showing.
    bool kept;
  } cases[] = {{"", false}, {"sr", false}, {"Sr", false}, {"suR", false},
               {"s", true}, {"S", true},   {"srs", true}, {"u", true}};
  // Generic parameters let the three kinds of builder go through the same steps, although they
  // share no base type here.
  const auto check = [&](const auto& make, auto set_callback) {
    for (const auto& [steps, kept] : cases) {
      auto builder = make();
      // The use count serves as a probe: it is 1 once the last stored callback is gone, and higher
      // while any copy of the callback exists.
      const auto captured = std::make_shared<int>();
      (builder.*set_callback)([captured](int) {});
      for (char step : steps) {
        // The copy lives for one step, so whatever it shows or removes must be remembered beyond
        // its lifetime and be known to the original.
        auto copy = builder;
        auto& target = std::isupper(step) ? copy : builder;
        if (std::tolower(step) == 's') target.Show();
        if (std::tolower(step) == 'u') target.Update();
        if (std::tolower(step) == 'r') target.Remove();
      }
      // The second round repeats the check after the replacement builder has been shown and
      // removed. That removal belongs to another item and must not release the first item's
      // callbacks.
      for (int i = 0; i < 2; ++i) {
        builder = make();
        EXPECT_EQ(captured.use_count() > 1, kept) << "steps: " << steps;
        builder.Show();
        builder.Remove();
      }
    }
  };
  check([] { return CommonNotify(kCardType); }, &CommonNotify::SetNotifyRemoveBlock);
  check([] { return CommonMessage(kBarType); }, &CommonMessage::SetNotifyRemoveBlock);
  // Entries have no remove callback in this check; the interactive one takes the same integer
  // argument and fits the shared code.
  check([] { return NotificationCenter(kEntryType, kEntryStatus); }, &NotificationCenter::SetInteractiveBlock);
}

TEST_F(NotificationBuilders, AssignmentReleasesCallbacksOfAnItemThatWasClosedOrTimedOut) {
  const auto check = [&](const auto& make, const char* key) {
    // If the remove callback shows the item again, the callbacks are needed once more and must
    // survive the assignment that follows.
    for (const bool shown_again : {false, true}) {
      auto builder = make();
      const auto captured = std::make_shared<int>();
      // The builder is captured by reference so that it can be shown again, while the probe is
      // copied so that the stored callback holds a share of it.
      builder.SetNotifyRemoveBlock([&, captured](int) {
        if (shown_again) builder.Show();
      });
      const Variant shown = Show(builder);
      // An update in between must not demand a second removal: one report from the model ends the
      // item however often it was updated.
      builder.Update();
      Invoke(shown, key, 1);
      builder = make();
      EXPECT_EQ(captured.use_count() > 1, shown_again) << key;
    }
  };
  check([] { return CommonNotify(kCardType); }, "notify_remove_block");
  check([] { return CommonMessage(kBarType); }, "message_remove_block");
}

TEST_F(NotificationBuilders, RemovalOfAReplacedCardKeepsTheNewOnesCallbacks) {
  CommonNotify builder(kCardType);
  builder.SetPositiveBtnBlock(Record("yes")).SetNotifyRemoveBlock([](int) {}).Show();
  // The model reports the removal of the earlier card while the second Show is still running. That
  // report must not be charged to the new card, whose callback is called after the assignment
  // below.
  client.Answer(card::kShow,
                [](const Variant* item, Variant*) { return Invoke(*item, "notify_remove_block", 1), true; });
  builder.Show();
  const Variant shown = client.Calls(card::kShow).back();
  builder = CommonNotify(kCardType);
  Invoke(shown, "positive_block");
  EXPECT_EQ(called, "yes ");
}

TEST_F(NotificationBuilders, RemoveCallbackMayShowTheNextCardWithTheSameBuilder) {
  CommonNotify builder(kCardType);
  const auto captured = std::make_shared<int>();
  // A named function object lets the remove callback refer to the function that installs it, so
  // each removal can show another card.
  const std::function<void()> show_next = [&] {
    builder = CommonNotify(kCardType);
    // At 40 characters the string is too long for the in-place storage of common libraries. It is
    // read after show_next has replaced the builder, so the running callback must not have been
    // destroyed by then.
    builder.SetPositiveBtnBlock(Record("yes")).SetNotifyRemoveBlock([&, captured, name = std::string(40, 'x')](int) {
      show_next();
      called += name + " ";
    });
    builder.Show();
  };
  show_next();
  for (int i = 0; i < 9; ++i) {
    called.clear();
    const Variant shown = client.Calls(card::kShow).back();
    // The callback first shows the next card and then appends its name, so the map taken before is
    // now that of a removed card.
    Invoke(shown, "notify_remove_block", 1);
    Invoke(shown, "positive_block");  // The model may report the click after the removal.
    EXPECT_EQ(called, std::string(40, 'x') + " yes ");
  }
  // The local pointer accounts for one share and the two remaining callbacks for two. Without a
  // release the count would grow in each of the nine rounds.
  EXPECT_LE(captured.use_count(), 3) << "only the last two cards are kept";
}

TEST_F(NotificationBuilders, AssigningTheSamePrototypeAgainReleasesTheRemovedCardsCallbacks) {
  CommonNotify prototype(kCardType);
  prototype.SetNegativeBtnBlock(Record("prototype"));
  const auto captured = std::make_shared<int>();
  CommonNotify builder = prototype;
  builder.SetPositiveBtnBlock([captured] {}).Show();
  builder = prototype;
  // The card is still shown, so one share belongs to the local pointer and the other to the kept
  // callback.
  EXPECT_EQ(captured.use_count(), 2);

  builder.Remove();
  // The builder held the same prototype's settings before, but the assignment must still release
  // what the removed card left behind.
  builder = prototype;
  EXPECT_EQ(captured.use_count(), 1);
  // Replacing the prototype must not take the shared negative callback away from the builder.
  prototype = CommonNotify(kCardType);
  Invoke(Show(builder), "negative_block");
  EXPECT_EQ(called, "prototype ");
}

TEST_F(NotificationBuilders, RemovingACopyWithAnotherIdKeepsTheEntrysCallback) {
  NotificationCenter builder(kEntryType, kEntryStatus);
  const Variant shown = Show(builder.SetInteractiveBlock([&](int) { called = "first"; }));
  // A copy with another id refers to another entry, so its removal says nothing about the one on
  // show and must not release its callback.
  NotificationCenter(builder).SetExtensionInfo("other", "module").Remove();
  builder = NotificationCenter(kEntryType, kEntryStatus);
  Invoke(shown, "interactive_block", 1);
  EXPECT_EQ(called, "first");
}

TEST_F(NotificationBuilders, AssignmentDuringRemoveKeepsTheCallbacksUntilTheModelReturns) {
  CommonNotify builder(kCardType);
  // The first callback overwrites the builder while its Remove is still in progress.
  builder.SetNegativeBtnBlock([&] { builder = CommonNotify(kCardType); });
  builder.SetNotifyRemoveBlock([&](int) { called = "removed"; }).Show();
  client.Answer(card::kRemove, [](const Variant* item, Variant*) {
    Invoke(*item, "negative_block");
    // By now the builder has been replaced, but the model still holds the old map, so the
    // callbacks must live until the removal call returns.
    Invoke(*item, "notify_remove_block", 5);
    return true;
  });
  builder.Remove();
  EXPECT_EQ(called, "removed");
}

TEST_F(NotificationBuilders, CallbackMayDestroyTheBuilderOrReplaceItself) {
  std::unique_ptr<CommonNotify> builder;
  // The order matters: the first action destroys the builder, which the loop then creates anew,
  // and the second leaves a builder with an empty callback for the checks after the loop.
  const std::function<void()> actions[] = {[&] { builder.reset(); }, [&] { builder->SetPositiveBtnBlock(nullptr); }};
  for (const auto& action : actions) {
    builder = std::make_unique<CommonNotify>(kCardType);
    builder->SetPositiveBtnBlock([&, name = std::string(40, 'x')] {
      // The action comes first, so the captured name is read after the builder or the callback has
      // been replaced. The callback must be kept alive while it runs.
      action();
      called += name;
    });
    builder->Show();
    Invoke(client.Calls(card::kShow).back(), "positive_block");
  }
  // Two rounds append 40 characters each, which gives 80.
  EXPECT_EQ(called.size(), 80u);

  // The model tests a callback before it calls it, so an empty one has to stay empty.
  EXPECT_FALSE(*static_cast<std::function<void()>*>(Show(*builder)["positive_block"].AsPtr()));

  builder->SetNotifyRemoveBlock([&, name = std::string(40, 'x')](int) {
    // The builder is destroyed from within its own remove callback, and the captured name must
    // still be readable on the next line.
    builder.reset();
    called = name;
  });
  Invoke(Show(*builder), "notify_remove_block", 1);
  EXPECT_EQ(called.size(), 40u);
}

TEST_F(NotificationBuilders, CallbackReplacedDuringShowKeepsItsAddress) {
  CommonMessage builder(kBarType);
  builder.SetLinkBtnBlock(Record("old"));
  // The callback is replaced while Show is running, after the map with its address has reached the
  // model. The address must therefore lead to the replacement.
  client.Answer(bar::kShow, [&](const Variant*, Variant*) { return builder.SetLinkBtnBlock(Record("new")), true; });
  builder.Show();
  Invoke(client.Calls(bar::kShow).at(0), "link_block");
  EXPECT_EQ(called, "new ");
}

TEST_F(NotificationBuilders, CallbackMayDestroyTheBuilderDuringRemove) {
  auto entry = std::make_unique<NotificationCenter>(kEntryType, kEntryStatus);
  entry->SetInteractiveBlock([&, name = std::string(40, 'x')](int) {
    entry.reset();
    // The entry no longer exists at this point, but the callback's own captures must.
    called = name;
  });
  client.Answer(center::kRemove, [](const Variant* item, Variant*) {
    Invoke(*item, "interactive_block", 4);
    // The map must stay readable as well, although the callback has just destroyed the entry that
    // built it.
    EXPECT_EQ(item->GetInt32("notification_type"), 5);
    return true;
  });
  // Remove is still running on the entry when the entry is destroyed, so it must not touch its own
  // members after the model has been called.
  entry->Remove();
  EXPECT_EQ(called.size(), 40u);
}

}  // namespace
}  // namespace velmo_common::utils

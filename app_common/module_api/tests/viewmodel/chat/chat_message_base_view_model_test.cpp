/*
 * Drives a chat message view model through a fake client and view: tests send actions, fire cache
 * events, then look at what was drawn, written, logged, called or reported. The fixture's map acts
 * as the message cache, and its query handler hands out pointers into it, so a test edits the map
 * and then fires an event to announce the change. The resend tests take one route: one action sets
 * the message, the next opens an alert, and a press decides whether the resend model is called.
 * Refusal is tested both before the alert opens and at the press.
 */
#include "module_api/viewmodel/chat/chat_message_base_view_model.h"

#include <gmock/gmock.h>

#include <map>
#include <vector>

#include "framework/models/authorization.h"
#include "framework/models/chat.h"
#include "framework/models/chat_cache.h"
#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "velmosdk/typed_biz_model.h"

namespace velmo {
namespace {

using models::chat::kResendMessage;
using models::chat_cache::kMessageChanged;
using models::chat_cache::kMessageRefreshed;
using platform_test::Map;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using TypedBizModel::ChatCacheMessage::MessageInfo;

class Bubble : public ChatMessageBaseViewModel {
 public:
  using ChatMessageBaseViewModel::CopyFields;
  using ChatMessageBaseViewModel::extension_;

  // Records each draw as the id followed by the template type, so "a1" is message a drawn with
  // type 1. The order and number of entries are what the tests compare.
  void UpdateMsgView(const Variant* binding) override {
    shown.push_back(binding->GetString("msg_id") + binding->Get("template_type").ToString());
  }

  std::vector<std::string> shown;
};

Variant Binding(const char* msg_id, int template_type = 1) {
  return VariantMap{{"ChatMsgBaseSetMsgIdFields_kStringSetMsgIdMsgId", msg_id},
                    {"ChatMsgBaseSetMsgIdFields_kIntegerSetMsgIdTemplateType", template_type}};
}

struct ChatMessageViewModel : testing::Test {
  // The member initializers have already shown the bubble when this body runs, so the first attach
  // happens with an empty cache and none of these answers.
  ChatMessageViewModel() {
    cache["a"] = MessageInfo(Map(R"({"msg_id": "a", "chat_type": 4})"));
    cache["b"] = MessageInfo(Map(R"({"msg_id": "b"})"));
    client.Answer(models::chat_cache::kGetMessage, [this](const Variant* id, Variant* result) {
      // The count() check keeps operator[] from inserting an empty message for an unknown id. In
      // that case the result is no pointer and the query fails.
      if (cache.count(id->AsStr())) *result = Variant(&cache[id->AsStr()]);
      return result->IsPointer();
    });
    client.Answer(models::authorization::kIsAuthorized, true);
  }

  // The order matters: the first action makes msg_id the current message, and the resend action
  // carries no id of its own.
  void RequestResend(const char* msg_id, int template_type = 1) {
    view.Act(Bubble::kUpdateMsg, Binding(msg_id, template_type));
    view.Act(Bubble::kResendMessage);
  }

  // Declared before the client so that it is destroyed after it, because query results point into
  // this map.
  std::map<std::string, MessageInfo> cache;
  platform_test::Client client;
  std::shared_ptr<Bubble> bubble = std::make_shared<Bubble>();
  platform_test::View& view = client.Show(bubble);
};

TEST_F(ChatMessageViewModel, ShowsANewIdOnceAndAnUpdateAlways) {
  view.Act(822579, Binding("a", 1));
  // Not drawn, although the type differs: only the id decides whether this action has something
  // new. The action without a binding clears the stored id, which is why "a" counts as new again
  // and gives "a4".
  view.Act(822579, Binding("a", 2));
  view.Act(309318, Binding("a", 3));
  view.Act(822579);
  view.Act(822579, Binding("a", 4));
  EXPECT_THAT(bubble->shown, ElementsAre("a1", "a3", "a4"));
  EXPECT_THAT(client.TakeLog(1), ElementsAre("<IM> msg_id is empty"));

  view.Act(1, VariantMap{{"statistics_report_id", "e#click"}});
  EXPECT_THAT(client.events, ElementsAre(platform_test::Event{"e#click", {}}));
}

TEST_F(ChatMessageViewModel, FollowsChangesOfItsOwnMessageWhileAttached) {
  // Drops what the attach wrote, so that the checks below see only later writes.
  view.writes.clear();
  view.Act(Bubble::kSetMsgId, Binding("a"));
  client.Fire(kMessageChanged, "b");
  client.Fire(kMessageChanged);
  client.Fire(kMessageRefreshed, "a");
  // The first display plus one redraw: the event for "b" and the one without an id are ignored.
  EXPECT_EQ(bubble->shown.size(), 2u);
  EXPECT_THAT(view.writes, IsEmpty());

  // A changed status is written to the view as well as redrawn, unlike the refresh above, which
  // left the status as it was.
  cache["a"].Set("message_status", 6);
  client.Fire(kMessageChanged, "a");
  EXPECT_THAT(view.writes, ElementsAre(std::make_pair(445527, Variant())));
  view.Detach();
  client.Fire(kMessageChanged, "a");
  EXPECT_THAT(bubble->shown, ElementsAre("a1", "a1", "a1"));
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

TEST_F(ChatMessageViewModel, AttachingAgainShowsWhatChangedMeanwhile) {
  view.Act(Bubble::kSetMsgId, Binding("a"));
  view.Detach();
  cache["a"].Set("message_status", 6);
  client.Fire(kMessageChanged, "a");
  view.Attach();
  EXPECT_EQ(bubble->shown.size(), 1u);  // The derived class is not ready during the attach.
  // Detaching before the task queue runs cancels the redraw that the attach had posted.
  view.Detach();
  client.Run();
  EXPECT_EQ(bubble->shown.size(), 1u);

  auto& next_view = client.Show(bubble);
  client.Run();
  EXPECT_THAT(bubble->shown, ElementsAre("a1", "a1"));
  EXPECT_THAT(next_view.writes, Contains(std::make_pair(445527, Variant())));

  next_view.Detach();
  // With the message gone from the cache the query fails, so the posted redraw has nothing to
  // draw.
  cache.clear();
  next_view.Attach();
  client.Run();
  EXPECT_EQ(bubble->shown.size(), 2u);  // There is nothing newer to show.
}

TEST_F(ChatMessageViewModel, ResendsTheMessageThatTheAlertWasShownFor) {
  framework::Resource::InitInstance();
  client.texts = {{0x14A805FA_id, "Send again?"}, {0x1450CE0B_id, "Resend"}, {0x833B933A_id, "Cancel"}};
  RequestResend("a");
  EXPECT_EQ(client.alerts.at(0).settings,
            Map(R"({"SetTitle": "Send again?", "SetPositiveText": "Resend", "SetNegativeText": "Cancel"})"));
  client.alerts.at(0).Press(Bubble::kNegative);
  EXPECT_THAT(client.Calls(kResendMessage), IsEmpty());

  RequestResend("a");
  // The current message moves to "b" and the cache is emptied while the alert is open. The press
  // must still resend "a" and report its type 4, so both have to be kept from the moment the alert
  // was opened.
  view.Act(Bubble::kSetMsgId, Binding("b"));
  cache.clear();
  client.alerts.at(1).Press(Bubble::kPositive);
  EXPECT_THAT(client.Calls(kResendMessage), ElementsAre("a"));
  EXPECT_THAT(client.events, ElementsAre(platform_test::Event{"meetingpage_impanel_null_message_resend_null_click",
                                                              {{"message_type", "4"}}}));
}

TEST_F(ChatMessageViewModel, NewerResendRequestReplacesTheOlderOne) {
  RequestResend("a");
  RequestResend("b");
  ASSERT_EQ(client.alerts.size(), 2u);
  EXPECT_TRUE(client.alerts[0].closed);
  EXPECT_TRUE(client.alerts[1].shown);
  client.alerts[1].Press(Bubble::kPositive);
  EXPECT_THAT(client.Calls(kResendMessage), ElementsAre("b"));
}

TEST_F(ChatMessageViewModel, NothingIsResentIfTheHostForbidsItWhileTheAlertIsOpen) {
  RequestResend("a");
  // The permission is read again at the press, since it was still granted when the alert opened.
  client.Answer(models::members::kGetSelf, Map(R"({"is_forbid_chat": true})"));
  client.alerts.at(0).Press(Bubble::kPositive);
  EXPECT_THAT(client.Calls(kResendMessage), IsEmpty());
  EXPECT_THAT(client.events, IsEmpty());
}

TEST_F(ChatMessageViewModel, MessageOfOneMeetingIsNotResentInAnother) {
  using namespace models::in_meeting;
  // An id of 0 means not in a meeting, and a nonzero main_id makes the meeting a breakout room of
  // that main meeting.
  const auto enter = [&](uint64_t id, uint64_t main_id = 0) {
    const Variant item = VariantMap{{"meeting_id", id}, {"main_meeting_id", main_id}};
    client.Answer(kIsInMeeting, id != 0);
    client.Answer(kGetCurrentMeeting, VariantMap{{"result", 0}, {"meeting_item", item}});
    client.Answer(kGetBreakoutRoomType, VariantMap{{"breakout_room_type", main_id ? 1 : 0}});
  };
  // Going from 7 to room 9 of main meeting 7 keeps the same main meeting, so the message is
  // resent. Going from no meeting into 7 is allowed too, but from 7 to 8 is not.
  const struct {
    const char* name;
    uint64_t before, after, main_after;
    bool resent;
  } cases[] = {{"breakout room", 7, 9, 7, true}, {"admitted", 0, 7, 0, true}, {"next meeting", 7, 8, 0, false}};
  for (const auto& c : cases) {
    client.alerts.clear();
    enter(c.before);
    RequestResend("a");
    enter(c.after, c.main_after);
    // The call log grows over all cases, so only the difference made by this press is compared.
    const size_t resent = client.Calls(kResendMessage).size();
    client.alerts.at(0).Press(Bubble::kPositive);
    EXPECT_EQ(client.Calls(kResendMessage).size() - resent, c.resent) << c.name;
  }
}

TEST_F(ChatMessageViewModel, MessageWithoutAnIdIsNeitherResentNorReported) {
  // The map key still finds the message, so the alert opens. It is the missing field inside the
  // message that stops the resend and the report at the press.
  cache["a"].Remove("msg_id");
  RequestResend("a");
  client.alerts.at(0).Press(Bubble::kPositive);
  EXPECT_THAT(client.Calls(kResendMessage), IsEmpty());
  EXPECT_THAT(client.events, IsEmpty());
}

TEST_F(ChatMessageViewModel, RefusedResendShowsNoAlert) {
  // Type 3, an unknown id and a forbidden chat are refused silently. Only the missing
  // authorization below shows a toast.
  RequestResend("a", 3);
  RequestResend("unknown");
  client.Answer(models::members::kGetSelf, Map(R"({"is_forbid_chat": true})"));
  RequestResend("a");
  EXPECT_THAT(client.Calls("UIViewModel::ShowToast"), IsEmpty());

  // Lifts the chat ban first, so that authorization is the only reason left for the refusal.
  client.Answer(models::members::kGetSelf, Map("{}"));
  client.Answer(models::authorization::kIsAuthorized, false);
  RequestResend("a");
  EXPECT_EQ(client.Calls("UIViewModel::ShowToast").size(), 1u);
  EXPECT_THAT(client.alerts, IsEmpty());
}

TEST_F(ChatMessageViewModel, KeepsTheExtensionOfItsView) {
  struct Extension : ModuleExtension {
    framework::module::IModuleRuntime* GetExtensionContext() override { return nullptr; }
    int GetViewModelType() override { return 0; }
    void OnInit(const Variant*) override {}
  };
  EXPECT_TRUE(bubble->extension_.expired());
  // The view model receives only a weak pointer, so this variable has to keep the extension alive
  // until the check.
  const std::shared_ptr<framework::IExtensionInterface> extension = std::make_shared<Extension>();
  const auto other = std::make_shared<Bubble>();
  client.Show(other, VariantMap{{"extension_ptr", Variant(std::weak_ptr(extension))}});
  EXPECT_EQ(other->extension_.lock(), extension);
}

TEST_F(ChatMessageViewModel, CopiesOnlyFieldsThatExist) {
  const Variant source = Map(R"({"x": 1})");
  Variant target = Map(R"({"b": 2})");
  bubble->CopyFields(&target, "a", &source, "x");
  // A missing source field must leave the target's 2 in place rather than overwrite it with null.
  // Null maps on either side are accepted and change nothing.
  bubble->CopyFields(&target, "b", &source, "y");
  bubble->CopyFields(&target, "b", nullptr, "x");
  bubble->CopyFields(nullptr, "b", &source, "x");
  EXPECT_EQ(target, Map(R"({"a": 1, "b": 2})"));
}

}  // namespace
}  // namespace velmo

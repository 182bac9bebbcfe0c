/*
 * Checks how a home navigation item turns meeting events into a yes-or-no room status. RoomItem
 * subscribes in OnInit and records each flag handed to UpdateItemStatusByRoomStatus, so a test
 * fires events through the client and compares the recorded list. The fixture builds the client
 * before the item and activates the item before the test body runs, since the subscriptions need
 * the client's models.
 */
#include <gmock/gmock.h>

#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/room_switch.h"
#include "module_api/viewmodel/extensions/home_navigation_extension_base.h"
#include "viewmodel/extensions/extension_test_host.h"

namespace velmo {
namespace {

using namespace models::in_meeting;
using models::event_bus::kDismissMeetingView;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;

struct RoomItem : TestExtension<HomeNavigationExtensionBase> {
  using HomeNavigationExtensionBase::InmeetingState;
  void OnInit(const Variant*) override { SubscribeRoomEvent(); }
  void UpdateItemStatusByRoomStatus(bool in_meeting) override { states.push_back(in_meeting); }

  std::vector<bool> states;
};

struct HomeNavigation : testing::Test {
  HomeNavigation() { item->OnContributesActivate(1, nullptr); }

  platform_test::Client client;
  std::shared_ptr<RoomItem> item = std::make_shared<RoomItem>();
};

TEST_F(HomeNavigation, FollowsSuccessfulJoinsAndLeaves) {
  client.Fire(kJoinCompleted);
  client.Fire(kJoinCompleted, "not a map");
  // Only a map whose result is 0 counts as a join. The missing payload, the string and result 5
  // add no entry, so six events leave three flags.
  client.Fire(kJoinCompleted, Map(R"({"result": 5})"));
  client.Fire(kJoinCompleted, Map(R"({"result": 0})"));
  client.Fire(kLeaveCompleted);
  client.Fire(kDismissCompleted);
  EXPECT_THAT(item->states, ElementsAre(true, false, false));

  // InmeetingState asks the model and does not derive its answer from the events above.
  EXPECT_FALSE(item->InmeetingState());
  client.Answer(kIsInMeeting, true);
  EXPECT_TRUE(item->InmeetingState());
}

// An item that was created in the waiting room has missed the join.
TEST_F(HomeNavigation, FollowsTheUserOutOfTheWaitingRoom) {
  client.Fire(kMovedToMeetingRoom);
  EXPECT_THAT(item->states, ElementsAre(true));
}

TEST_F(HomeNavigation, IgnoresARoomSwitchUnlessTheMeetingViewCloses) {
  client.Answer(models::room_switch::kIsSwitching, true);
  client.Fire(kLeaveCompleted);
  client.Fire(kDismissCompleted);
  EXPECT_THAT(item->states, IsEmpty());
  // Closing the meeting view reports false even though kIsSwitching still answers true.
  client.Fire(kDismissMeetingView);
  EXPECT_THAT(item->states, ElementsAre(false));
}

TEST_F(HomeNavigation, UnsubscribesEvenIfOnlySomeModelsExisted) {
  item->OnContributesUnActivate();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());

  // With the event bus gone, activation must still subscribe to the in-meeting model, and
  // deactivation must undo that partial set.
  client.SetModel(models::kEventBus, nullptr);
  item->OnContributesActivate(1, nullptr);
  client.Fire(kLeaveCompleted);
  item->OnContributesUnActivate();
  EXPECT_THAT(item->states, ElementsAre(false));
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

}  // namespace
}  // namespace velmo

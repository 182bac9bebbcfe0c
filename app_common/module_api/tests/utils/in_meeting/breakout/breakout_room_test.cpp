/*
 * Runs the breakout room helpers against a fake client whose answers describe a host inside a
 * running room. Room requests go through one call that carries a function number, and the fixture
 * looks that number up in a table which tests edit before calling a helper. The tests cover
 * reading room data, deciding who counts as host, and leaving for the main meeting. Many checks
 * depend on three pieces of shared state: the room type, the allowed roles and the started flag.
 */
#include "module_api/utils/in_meeting/breakout/breakout_room.h"

#include <gtest/gtest.h>

#include "framework/models/breakout_room.h"
#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "framework/models/room_switch.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::breakoutroom {
namespace {

namespace in_meeting = models::in_meeting;
using platform_test::Map;
using Variants = std::vector<Variant>;

// The local user is the host of a meeting whose breakout rooms are running, and is in one of them.
struct BreakoutRoom : testing::Test {
  // These values are the "bo-function" numbers found in requests, so they count up from 1 and
  // their order must not change. They also serve as keys of the answers table.
  enum Function { kSettings = 1, kCachedRole, kRoom, kState, kMoveSelf, kOnlineCount, kUserCount };

  BreakoutRoom() {
    client.LogIn();
    client.Answer(in_meeting::kIsInMeeting, true);
    client.Answer(in_meeting::kGetMeetingIdentity, Map(R"({"meeting_id": 22})"));
    // The handler reads the member at call time, so a test can change the meeting item without
    // registering a new answer.
    client.Answer(in_meeting::kGetCurrentMeeting, [this](const Variant*, Variant* result) {
      *result = VariantMap{{"meeting_item", meeting}, {"meeting_code", "123"}};
      return true;
    });
    client.Answer(models::breakout_room::kRequest, [this](const Variant* request, Variant*) {
      const int function = request->GetInt32("bo-function");
      // The answer goes back inside the request as "bo-result", not through the result argument. A
      // function without an entry leaves the request unchanged, yet the call still succeeds.
      if (answers.count(function)) base::variant::Writable(request)->Set("bo-result", answers[function]);
      return true;
    });
    client.Answer(models::room_switch::kSwitchRoom, true);
    SetRoomType(1);
    Allow(R"(["host"])");
    SetSelf(R"({"update_time": 1, "host": true})");
  }
  void SetRoomType(int type) {
    client.Answer(in_meeting::kGetBreakoutRoomType, VariantMap{{"breakout_room_type", type}});
  }
  void Allow(const char* roles) { client.SetSwitch("breakout-room", "new_creation_permission_roles", roles); }
  void SetSelf(const char* record) { client.Answer(models::members::kGetSelf, Map(record)); }
  // Returns the parameters of the recorded requests with this function number, in call order, so a
  // test can check both what was sent and how often.
  Variants Requests(Function function) const {
    Variants parameters;
    for (const Variant& request : client.Calls(models::breakout_room::kRequest)) {
      if (request["bo-function"] == function) parameters.push_back(request["bo-param"]);
    }
    return parameters;
  }

  platform_test::Client client;
  std::map<int, Variant> answers{{kState, Map(R"({"started": true})")}};
  Variant meeting = Map(R"({"meeting_id": 22, "main_meeting_id": 11, "meeting_code": "123",
                            "breakout_room_info": {"show_breakout_room_entry": true}})");
};

TEST_F(BreakoutRoom, ReadsAnswersFromTheRequest) {
  answers[kSettings] = Map(R"({"timer": 5})");
  answers[kOnlineCount] = Map(R"({"user_online_count": 3})");
  answers[kUserCount] = Map(R"({"user_count": 8})");
  Variant settings;
  EXPECT_TRUE(GetBreakoutRoomSettings(&settings));
  EXPECT_EQ(settings, answers[kSettings]);
  EXPECT_EQ(GetBreakoutRoomUserOnlineCount(), 3u);
  EXPECT_EQ(GetAllInMeetingUserCount(), 8u);

  // Without the model the settings read earlier must not survive: the call fails and leaves an
  // empty map. The two failing calls account for the two log entries.
  client.SetModel(models::kBreakoutRoom, nullptr);
  EXPECT_FALSE(GetBreakoutRoomSettings(&settings));
  EXPECT_EQ(settings, VariantMap{});
  EXPECT_FALSE(IsBreakoutRoomStarted());
  EXPECT_EQ(client.TakeLog(3).size(), 2u);
}

TEST_F(BreakoutRoom, DescribesTheCurrentRoomOnlyInsideOne) {
  answers[kRoom] = Map(R"({"main_av_room_id": 99, "breakout_room_name": "Blue"})");
  for (int type : {1, 2}) {
    SetRoomType(type);
    const bool inside = type == 1;
    // The 7 is a marker. For room type 2 the call fails and must leave the output argument as it
    // was.
    uint64_t id = 7;
    EXPECT_EQ(GetCurrentBreakoutRoomId(id), inside);
    EXPECT_EQ(id, inside ? 22u : 7u);
    EXPECT_EQ(GetCurrentBreakoutMainAVRoomId(), inside ? 99u : 0u);
    EXPECT_EQ(GetCurrentBreakoutRoomName(), inside ? "Blue" : "");
    // Inside a room the main meeting is the item's "main_meeting_id", 11. Otherwise the current
    // meeting is itself the main one, so its own id 22 comes back.
    EXPECT_EQ(GetMainMeetingId(), inside ? 11u : 22u);
    EXPECT_EQ(GetMainMeetingCode(), "123");
  }
  // Both requests come from the pass with type 1, one for the main room id and one for the name.
  // The pass with type 2 sends none.
  EXPECT_EQ(Requests(kRoom), Variants(2, Map(R"({"breakout_room_id": 22})")));
}

TEST_F(BreakoutRoom, HostComesFromTheRecordThenTheCacheThenTheMeeting) {
  const char* const kHostItem = R"({"host_uid": "uid", "host_appid": "app"})";
  // A self record counts only if it has "update_time", and a cached role only if it has
  // "self_role_type"; after that the meeting item is compared with the logged-in user. Row two has
  // a valid record without a host flag, so neither the cached role 1 nor the matching host item
  // can make it true. In row seven the record lacks its time, so the cached role 2, co-host,
  // decides and "host" is not matched. The last row's roles are not a JSON array and allow nobody.
  const struct {
    const char *allowed, *self, *cached, *item;
    bool expected;
  } cases[] = {
      {R"(["host"])", R"({"update_time": 1, "host": true})", R"({"self_role_type": 2})", "{}", true},
      {R"(["host"])", R"({"update_time": 1})", R"({"self_role_type": 1})", kHostItem, false},
      {R"(["co-host"])", R"({"update_time": 1, "host": true})", "{}", "{}", false},
      {R"([1, "co-host"])", R"({"update_time": 1, "co_host": true})", "{}", "{}", true},
      {R"(["creator"])", R"({"update_time": 1, "is_creator": true})", "{}", "{}", true},
      {R"(["host"])", "{}", R"({"self_role_type": 1})", "{}", true},
      {R"(["host"])", R"({"host": true})", R"({"self_role_type": 2})", kHostItem, false},
      {R"(["co-host"])", "{}", R"({"self_role_type": 2})", "{}", true},
      {R"(["creator"])", "{}", R"({"self_role_type": 7, "is_creator": true})", "{}", true},
      {R"(["host"])", "{}", "{}", kHostItem, true},
      {R"(["co-host", "creator"])", R"({"co_host": true})", R"({"is_creator": true})", kHostItem, false},
      {R"(["creator"])", "{}", "{}", R"({"creator_uid": "uid", "creator_appid": "app"})", true},
      {"host", R"({"update_time": 1, "host": true})", "{}", "{}", false},
  };
  for (const auto& c : cases) {
    Allow(c.allowed);
    SetSelf(c.self);
    answers[kCachedRole] = Map(c.cached);
    meeting = Map(c.item);
    // The rows hold role fields alone, so the id is put back. The missing "breakout_room_info"
    // does no harm because the rooms are running.
    meeting["meeting_id"] = 22;
    EXPECT_EQ(IsSelfBreakoutRoomHost(), c.expected) << c.allowed << c.self << c.cached << c.item;
  }
}

TEST_F(BreakoutRoom, HiddenEntryMattersOnlyBeforeTheRoomsStart) {
  meeting.Remove("breakout_room_info");
  EXPECT_TRUE(IsSelfBreakoutRoomHost());
  // An empty answer has no "started" flag and reads as not started, so the missing entry now takes
  // the host rights away.
  answers[kState] = VariantMap{};
  EXPECT_FALSE(IsSelfBreakoutRoomHost());
}

TEST_F(BreakoutRoom, UnassignedHostIsIgnoredOnlyBeforeTheRoomsStart) {
  const Variant host = Map(R"({"is_host": true})");
  Allow(R"(["host", "creator"])");
  EXPECT_FALSE(UnassignedMemberIsHost(host));
  answers[kState] = VariantMap{};
  EXPECT_TRUE(UnassignedMemberIsHost(host));
  EXPECT_FALSE(UnassignedMemberIsHost(Map(R"({"is_host": false})")));
  // The same host no longer counts once "creator" leaves the list, although the rooms have not
  // started and "host" is still allowed.
  Allow(R"(["host"])");
  EXPECT_FALSE(UnassignedMemberIsHost(host));
}

TEST_F(BreakoutRoom, HostIsMovedToUnassignedUnlessForced) {
  framework::Resource::InitInstance();
  client.texts[0xD2118D7B_id] = "Returning";
  EXPECT_TRUE(SwitchToMainMeeting("test", false, true));
  // Without force the host stays in charge of the rooms, so a move request is sent and the meeting
  // itself is not switched.
  EXPECT_EQ(Requests(kMoveSelf), Variants{Map(R"({"to_main": true})")});
  EXPECT_TRUE(client.Calls(models::room_switch::kSwitchRoom).empty());

  EXPECT_TRUE(SwitchToMainMeeting("test", true, true));
  // Forcing sends a device sync and then a real switch to meeting 11, with the localized text as
  // the message to display.
  EXPECT_EQ(client.Calls(models::breakout_room::kAskDeviceSync), Variants{Map(R"({"type": 6})")});
  EXPECT_EQ(client.Calls(models::room_switch::kSwitchRoom), Variants{Map(R"({"to_meeting_id": 11,
      "to_meeting_code": "123", "leave_reason": 1002, "join_reason": 1002, "display_message": "Returning"})")});

  // With room type 0 there is no room to leave, so even a forced call returns false.
  SetRoomType(0);
  EXPECT_FALSE(SwitchToMainMeeting("test", true, false));
}

TEST_F(BreakoutRoom, OnlyAHostOfStartedRoomsIsMovedToUnassigned) {
  const struct {
    bool host, started, moved;
  } cases[] = {{true, true, true}, {true, false, false}, {false, true, false}, {false, false, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(testing::Message() << "host " << c.host << ", started " << c.started);
    // One client serves all the rows, so calls left from the previous row would spoil the counts.
    client.calls.clear();
    client.Answer(models::members::kGetSelf, VariantMap{{"update_time", 1}, {"host", c.host}});
    answers[kState] = VariantMap{{"started", c.started}};
    EXPECT_TRUE(SwitchToMainMeeting("test", false, false));
    EXPECT_EQ(Requests(kMoveSelf).size(), c.moved ? 1u : 0u);
    EXPECT_EQ(client.Calls(models::room_switch::kSwitchRoom).size(), c.moved ? 0u : 1u);
  }
}

TEST_F(BreakoutRoom, OnlyTheActualHostStaysWhenCoHostsManageRooms) {
  // The host is moved even though the list names just co-hosts, while the co-host below, who does
  // hold the allowed role, goes through the switch. The choice therefore rests on being the real
  // host, not on IsSelfBreakoutRoomHost.
  Allow(R"(["co-host"])");
  SwitchToMainMeeting("host", false, false);
  EXPECT_EQ(Requests(kMoveSelf).size(), 1u);

  SetSelf(R"({"update_time": 1, "co_host": true})");
  // A failed switch is passed on to the caller, and no device sync goes out for it.
  client.Answer(models::room_switch::kSwitchRoom, false);
  EXPECT_FALSE(SwitchToMainMeeting("co-host", false, false));
  EXPECT_EQ(client.Calls(models::room_switch::kSwitchRoom).size(), 1u);
  EXPECT_TRUE(client.Calls(models::breakout_room::kAskDeviceSync).empty());
}

TEST_F(BreakoutRoom, CleaningHostInfoReportsWhetherItWasSent) {
  EXPECT_TRUE(LeaveMeetingCleanHostInfo(true));
  SetRoomType(0);
  EXPECT_FALSE(LeaveMeetingCleanHostInfo(true));
  // The list holds a single request, from the first call: with room type 0 nothing was sent.
  EXPECT_EQ(Requests(kMoveSelf), Variants{Map(R"({"to_main": false, "is_multi_all_leave": true})")});

  SetRoomType(1);
  client.SetModel(models::kBreakoutRoom, nullptr);
  // Without the model the rooms read as not started, but the meeting item shows the entry and the
  // self record says host. The false below therefore comes from the request that could not be
  // sent, not from a lost role.
  EXPECT_TRUE(IsSelfBreakoutRoomHost());
  EXPECT_FALSE(LeaveMeetingCleanHostInfo(true));
}

TEST_F(BreakoutRoom, DeviceSyncNamesTheRoom) {
  client.Answer(models::breakout_room::kAskDeviceSync, true);
  EXPECT_TRUE(MultilDeviceAskForSync(velmosdkdef::BreakoutRoomMultilDeviceSyncType{2}, 22));
  EXPECT_EQ(client.Calls(models::breakout_room::kAskDeviceSync).at(0), Map(R"({"type": 2, "breakout_room_id": 22})"));
}

}  // namespace
}  // namespace velmo_common::utils::breakoutroom

/*
 * Checks how media states are read for a user who joined with several devices, and how the pay
 * guide page is opened. MultiJoinUserIdentifyManager asks a model for a map of states, while the
 * MultiDevice managers read them straight from a user record. Both routes separate the state of
 * one device from that of the whole user, so the tables give two keys for each media type. The pay
 * guide opens in a window or in the browser, and only the product's own host may receive the login
 * ticket.
 */
#include <gmock/gmock.h>

#include "build_settings.h"
#include "framework/models/login_ticket.h"
#include "framework/models/multi_join_identify.h"
#include "module_api/utils/members/multi_device_join.h"
#include "module_api/utils/members/multi_device_user_data_manager.h"
#include "module_api/utils/members/multi_join_user_identify_manager.h"
#include "testing/client.h"
#include "testing/people.h"

namespace velmo {
namespace {

using platform_test::Map;
using testing::ElementsAre;
using testing::HasSubstr;
using velmo_common::utils::multi_device_join::OpenPayGuideUrl;
namespace identify = models::multi_join_identify;

TEST(MultiJoinIdentify, ReadsTheStateOfThisInstanceOrOfTheWholeUser) {
  using Type = MultiJoinUserIdentifyManager::MediaStateType;
  platform_test::Client client;
  platform_test::People people(client);
  people[1] = Map(R"({"user_id": "ann"})");
  auto* manager = MultiJoinUserIdentifyManager::SharedInstance();
  // Only index 1 has a record. The third index is text instead of an integer, to reach the type
  // check.
  const Variant index = 1, unknown_index = 2, text_index = "1";
  // The model has no answer yet, so the default in the last argument comes back.
  EXPECT_TRUE(manager->GetDeviceMediaStateByIndex(&index, Type(5), true));

  client.Answer(identify::kGetMediaStates,
                Map(R"({"device_web_share_on": {"enable": true}, "user_screen_on": {"enable": true}})"));
  EXPECT_TRUE(manager->GetDeviceMediaStateByIndex(&index, Type(5), false));
  // Type 5 has only its device key in the answer. A key missing from a successful answer means
  // false, even with a default of true.
  EXPECT_FALSE(manager->GetUserMediaStateByIndex(&index, Type(5), true));
  EXPECT_FALSE(manager->GetDeviceMediaStateByUserInfo(&people[1], Type(7), true));
  EXPECT_TRUE(manager->GetUserMediaStateByUserInfo(&people[1], Type(7), false));
  // The model receives the user's whole record as argument, not just the id.
  EXPECT_EQ(client.Calls(identify::kGetMediaStates).back(), people[1]);

  // Drops earlier messages, so that the ones checked below come from the next three calls.
  client.TakeLog();
  // An unknown type, an index that is not an integer and an index without a record all return the
  // default and leave a message.
  EXPECT_TRUE(manager->GetUserMediaStateByIndex(&index, Type(8), true));
  EXPECT_TRUE(manager->GetUserMediaStateByIndex(&text_index, Type(1), true));
  EXPECT_TRUE(manager->GetUserMediaStateByIndex(&unknown_index, Type(1), true));
  EXPECT_THAT(client.TakeLog(1),
              testing::IsSupersetOf({"unknown type : 8", "use user index when update.", "use info is null"}));
}

TEST(MultiJoinIdentify, EachMediaTypeReadsItsOwnKey) {
  const struct {
    int type;
    std::string device_key, user_key;
  } cases[] = {
      {1, "device_audio_device_connect", "user_audio_device_connect"},
      {2, "device_audio_on", "user_audio_on"},
      {3, "device_video_on", "user_video_on"},
      {4, "device_audio_share_on", "user_audio_share_on"},
      {5, "device_web_share_on", "user_web_share_on"},
      {6, "device_video_device", "user_video_device"},
      {7, "device_screen_on", "user_screen_on"},
  };
  platform_test::Client client;
  MultiJoinUserIdentifyManager manager;
  const Variant user = Map(R"({"user_id": "ann"})");
  for (const auto& c : cases) {
    const auto type = MultiJoinUserIdentifyManager::MediaStateType(c.type);
    for (const std::string& key : {c.device_key, c.user_key}) {
      // The answer holds a single key at a time, so each reader must be true for its own key and
      // false for the other. Swapped device and user keys would fail here.
      client.Answer(identify::kGetMediaStates, VariantMap{{key, Map(R"({"enable": true})")}});
      EXPECT_EQ(manager.GetDeviceMediaStateByUserInfo(&user, type, false), key == c.device_key) << key;
      EXPECT_EQ(manager.GetUserMediaStateByUserInfo(&user, type, false), key == c.user_key) << key;
    }
  }
}

TEST(MultiJoinIdentify, AsksWhichInstanceHasAMedium) {
  platform_test::Client client;
  MultiJoinUserIdentifyManager manager;
  const auto video = MultiJoinUserIdentifyManager::kVideoOn;
  EXPECT_EQ(manager.GetAVUserIdByUserId("ann", video), "");
  client.Answer(identify::kGetAvUserId, Map(R"({"av_user_id": "av"})"));
  client.Answer(identify::kIsOtherInstanceOpenDevice, Map(R"({"is_other_instance_open_device": true})"));
  EXPECT_EQ(manager.GetAVUserIdByUserId("ann", video), "av");
  EXPECT_TRUE(manager.MultiJoinIsOtherInstanceOpenDevice("ann", video, velmosdk::InstanceType(4)));
  // This call has no answer and gives false, but it is still recorded, so its arguments can be
  // checked next.
  EXPECT_FALSE(manager.IsSameInstanceByUserId("ann", video, velmosdk::InstanceType(4)));
  EXPECT_THAT(client.Calls(identify::kIsSameInstance),
              ElementsAre(Map(R"({"user_id": "ann", "media_state_type": 3, "instance_type": 4})")));

  // Set as text, the time is not accepted and the default of 172800 comes back. The integer on the
  // next line is used as it is.
  client.SetSwitch("meeting", "different_scene_notify_guide_time", "3600");
  client.SetSwitch("meeting", "same_scene_notify_guide_time", 3600);
  EXPECT_EQ(DifferentSceneNotifiGuideTime(), 172800u);
  EXPECT_EQ(SameSceneNotifiGuideTime(), 3600u);
}

// Probes types 0 to 8, one beyond each end of the known range 1 to 7, so a manager that reports a
// state for an unknown type is caught. The rvalue parameter lets callers pass a temporary.
std::vector<int> StatesThatHold(MultiDeviceUserDataManager&& manager) {
  std::vector<int> types;
  for (int type = 0; type <= 8; ++type) {
    if (manager.GetMediaStateByType(MultiDeviceUserDataManager::MediaStateType(type))) types.push_back(type);
  }
  return types;
}

TEST(MultiDeviceData, EachMediaTypeReadsItsOwnKey) {
  // The numbers are not interchangeable with those of MultiJoinUserIdentifyManager: type 5 reads
  // the screen keys here but the web share keys there.
  const struct {
    int type;
    const char *user_key, *device_key;
  } cases[] = {
      {1, "has_audio_in_device", "audio_device_connect"},
      {2, "audio", "audio_on"},
      {3, "video", "video_on"},
      {4, "up_audio_share_on", "share_audio_on"},
      {5, "screen", "screen_share_on"},
      {6, "up_web_share_on", "share_web_on"},
      {7, "has_video_in_device", "has_video_in_device"},
  };
  platform_test::Client client;
  for (const auto& c : cases) {
    // States of the whole user are at the top level of the record, those of this device in the
    // nested map. Only one of each is set, so exactly one type may hold.
    const Variant user = VariantMap{
        {"self", true}, {c.user_key, true}, {"current_device_media_state", VariantMap{{c.device_key, true}}}};
    EXPECT_THAT(StatesThatHold(MultiDevicePolymericDataManager(&user)), ElementsAre(c.type)) << c.user_key;
    EXPECT_THAT(StatesThatHold(MultiDeviceLocalDataManager(&user)), ElementsAre(c.type)) << c.device_key;
  }
}

TEST(MultiDeviceData, OnlyTheLocalUserHasAStateOfThisDevice) {
  platform_test::Client client;
  // The nested "audio" is a key of the top level and means nothing inside the map. The local
  // manager must therefore report 1 and 5 but not 2.
  Variant user = Map(R"({"self": true, "audio": true, "up_web_share_on": true, "has_video_in_device": true,
      "current_device_media_state": {"audio_device_connect": true, "screen_share_on": true, "audio": true}})");
  EXPECT_THAT(StatesThatHold(MultiDevicePolymericDataManager(&user)), ElementsAre(2, 6, 7));
  EXPECT_THAT(StatesThatHold(MultiDeviceLocalDataManager(&user)), ElementsAre(1, 5));
  // The nested map is still there, but it must be ignored for a user other than the local one.
  user["self"] = false;
  EXPECT_THAT(StatesThatHold(MultiDeviceLocalDataManager(&user)), ElementsAre());
  EXPECT_THAT(StatesThatHold(MultiDevicePolymericDataManager(nullptr)), ElementsAre());
}

TEST(PayGuide, OpensInAWindowOrInTheBrowserWithATicketOnlyForOwnHosts) {
  platform_test::Client client;
  client.Answer(models::login_ticket::kGetTicketForPage, "TICKET");
  const std::shared_ptr<const framework::Context> context = std::make_shared<framework::Context>();
  // Takes the host from the build settings, so the test holds for whichever host is configured.
  const std::string own = std::string("https://") + velmo_common::build_settings::kWebHost + "/buy";

  // An empty address must open nothing, which is why the two calls lead to a single push.
  OpenPayGuideUrl(context, "");
  OpenPayGuideUrl(context, own);
  const auto pushes = client.Calls("Navigator::PushWithInstanceId");
  // Stops the test here if the count is wrong, since the next lines read the first element.
  ASSERT_EQ(pushes.size(), 1u);
  EXPECT_EQ(pushes[0]["instance_id"], "PayRelation_id");
  EXPECT_EQ(pushes[0]["parameters"]["wnd_size_width"], 840);

  // This query parameter sends the page to the system browser instead of a window. As the host is
  // the product's own, the ticket is added.
  OpenPayGuideUrl(context, own + "?wv_navigate_style=1");
  EXPECT_THAT(client.Last("system::Open").ToString(), HasSubstr("TICKET"));
  OpenPayGuideUrl(context, "https://other.example/?wv_navigate_style=1");
  EXPECT_THAT(client.Last("system::Open").ToString(),
              testing::AllOf(HasSubstr("other.example"), testing::Not(HasSubstr("TICKET"))));
  // The ticket must not show up in the log either, even where it was added to the address.
  EXPECT_THAT(client.TakeLog(), testing::Each(testing::Not(HasSubstr("TICKET"))));
}

}  // namespace
}  // namespace velmo

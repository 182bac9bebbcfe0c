/*
 * Checks which texts announce a cloud recording and a change of host. The fixture registers short
 * texts by resource id, shows a page, logs in and answers the model queries for a host with a
 * recording. The tests then vary the mode, the number of devices, the meeting item or the starter.
 * AllTexts joins four results into one string, so that a table row can state them together, for
 * example "Bo?1|1|1|1".
 */
#include "module_api/utils/recording/cloud_record_tips.h"

#include <gmock/gmock.h>

#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "framework/models/recording.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"
#include "velmosdk/meeting_service.h"

namespace velmo_common::utils::record {
namespace {

using platform_test::Map;

struct CloudRecordTips : testing::Test {
  CloudRecordTips() {
    framework::Resource::InitInstance();
    // Several ids share the texts 1, 2 and 3, which match the mode type. A result thus shows which
    // type was used, and {nickname} shows where the name is filled in.
    client.texts = {
        {0x2037E7B6_id, "{nickname}?"}, {0x314B1756_id, "1"},     {0x21706000_id, "2"},
        {0x07C80C05_id, "3"},           {0x95938CCE_id, "title"}, {0x0F296C93_id, "{nickname}"},
        {0x5E18C7F3_id, "1"},           {0xC48C02A2_id, "2"},     {0xA0BD9BE9_id, "3"},
        {0xC891ABFA_id, "1"},           {0x38A564CD_id, "2"},     {0xC52677A8_id, "3"},
        {0x2AF7B25D_id, "started"},     {0xFB83A475_id, "1"},     {0x1BF3C81E_id, "2"},
        {0x8CC75228_id, "3"},           {0xCA8B56C3_id, "both"},  {0xD7D6ED1E_id, "screen"},
        {0x1118B2E7_id, "speaker"},     {0x4B5C7B2B_id, "audio"}, {0x10A66BF4_id, "own"},
        {0x6B796E82_id, "other"},
    };
    client.Show(page);
    client.LogIn();
    SetMeetingItem("{}");
    client.Answer(models::members::kGetSelf, Map(R"({"host": true})"));
    client.Answer(models::recording::kGetRecordInfo, Map(R"({"record_state": 2, "record_type": 1})"));
  }

  void SetMeetingItem(const char* json) {
    client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"result", 0}, {"meeting_item", Map(json)}});
  }

  void SetDevices(size_t count) {
    velmosdk::MeetingSelfInfo self;
    self.valid = true;
    // The entries stay default-constructed, as the tests vary only their number.
    self.devices.resize(count);
    client.Answer(models::in_meeting::kIsInMeeting, true);
    client.Answer(&velmosdk::IMeetingService::GetSelfInfo, self);
  }

  // Pass null for a client without multi mode.
  void SetMode(const char* multi_mode_setting, int type) {
    client.SetSwitch("recording", "cloud_record_multi_mode_gray_level", multi_mode_setting ? 1 : 0);
    Variant setting = Map(multi_mode_setting ? multi_mode_setting : "{}");
    // The type can be read from two places, and the one that should not count gets 3. With a null
    // setting and type 1, this field says 3 while kGetLookAngleAtStart says 1, so a 3 in the
    // result would reveal the wrong source.
    setting.Set("cloud_record_fixed_mode_type", multi_mode_setting ? type : 3);
    client.Answer(models::recording::kGetCloudRecordSetting, setting);
    client.Answer(models::recording::kGetLookAngleAtStart, multi_mode_setting ? 3 : type);
  }

  // Returns the change-host alert, the host-changed notice, the subtitle and the title of the started notice.
  std::string AllTexts() {
    std::string alert, title, notice, started, tip;
    GetChangeHostAlertTips(page.get(), "Bo", alert);
    GetHostChangeNotifyTips("Bo", title, notice);
    // The title does not depend on the mode, so it is checked here and left out of the joined
    // string.
    EXPECT_EQ(title, "title");
    // The tip concerns the creator and has its own test, so it is dropped here.
    GetCloudRecordTipsForNotifyStarted(page.get(), started, tip);
    return alert + "|" + notice + "|" + GetSpecifiedHostSubTitle() + "|" + started;
  }

  // Declared before page, so the client is constructed first and destroyed last.
  platform_test::Client client;
  const std::shared_ptr<framework::StatefulViewModel> page = std::make_shared<framework::StatefulViewModel>();
};

TEST_F(CloudRecordTips, DependOnTheModeThePerspectiveAndTheNumberOfDevices) {
  // An empty setting still means the fixed mode: a missing cloud_record_fixed_mode_checked counts
  // as true.
  const char* const fixed = "{}";
  const struct {
    // With the fixed mode unchecked, the chosen contents affect only the started title: the
    // speaker wins over audio, and the speaker together with the shared screen gives "both".
    const char* multi_mode;
    int type;
    size_t devices;
    const char* expected;
  } cases[] = {
      {nullptr, 0, 1, "Bo?2|Bo|2|2"},
      {nullptr, 1, 1, "Bo?1|1|1|1"},
      {nullptr, 2, 1, "Bo?2|2|2|2"},
      {nullptr, 3, 1, "Bo?3|3|3|3"},
      {nullptr, 0, 2, "Bo?2|Bo|2|started"},
      {nullptr, 1, 2, "Bo?1|Bo|1|started"},
      {nullptr, 2, 2, "Bo?2|2|2|2"},
      {fixed, 0, 1, "Bo?|Bo||started"},
      {fixed, 1, 1, "Bo?1|1|1|1"},
      {fixed, 3, 1, "Bo?3|3|3|3"},
      {fixed, 2, 2, "Bo?2|2|2|2"},
      {fixed, 3, 2, "Bo?3|Bo|3|started"},
      {R"({"cloud_record_fixed_mode_checked": false})", 1, 1, "Bo?|Bo||started"},
      {R"({"cloud_record_fixed_mode_checked": false, "cloud_record_audio_checked": true})", 1, 1, "Bo?|Bo||audio"},
      {R"({"cloud_record_fixed_mode_checked": false, "cloud_record_audio_checked": true,
           "cloud_record_multi_mode_speaker_checked": true})",
       1, 1, "Bo?|Bo||speaker"},
      {R"({"cloud_record_fixed_mode_checked": false, "cloud_record_multi_mode_shared_screen_checked": true})", 2, 2,
       "Bo?|Bo||screen"},
      {R"({"cloud_record_fixed_mode_checked": false, "cloud_record_multi_mode_shared_screen_checked": true,
           "cloud_record_multi_mode_speaker_checked": true})",
       1, 1, "Bo?|Bo||both"},
  };
  // Without multi mode, type 0 is read as 2, except in the host-changed notice, which then holds
  // just the name. A second device removes types 1 and 3 from that notice and from the started
  // title, but not from the alert and the subtitle, as in "Bo?1|Bo|1|started". Type 2 does not
  // depend on the number of devices.
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    SetMode(c.multi_mode, c.type);
    SetDevices(c.devices);
    client.SetSwitch("recording", "cloud_record_tips", true);
    EXPECT_EQ(AllTexts(), c.expected);
    // With the switch off, the rows all fall back to the texts without a type.
    client.SetSwitch("recording", "cloud_record_tips", false);
    EXPECT_EQ(AllTexts(), "Bo?|Bo||started");
  }
}

TEST_F(CloudRecordTips, NameThePerspectiveOnlyInARunningCloudRecording) {
  SetMode(nullptr, 1);
  SetDevices(2);
  client.Answer(models::recording::kIsSelfRecordStarter, true);
  // In the table above, the same mode and two devices give "started". Here the local user began
  // the recording and record_type is 0: the title names type 1, while the alert and the subtitle
  // no longer do.
  client.Answer(models::recording::kGetRecordInfo, Map(R"({"record_state": 2, "record_type": 0})"));
  EXPECT_EQ(AllTexts(), "Bo?|Bo||1");
  // Losing the host role takes the type out of the title too, even for the starter.
  client.Answer(models::members::kGetSelf, Map(R"({"host": false})"));
  EXPECT_EQ(AllTexts(), "Bo?|Bo||started");
  // Without the in-meeting model the general texts have to appear.
  client.SetModel(models::kInMeeting, nullptr);
  EXPECT_EQ(AllTexts(), "Bo?|Bo||started");
}

TEST_F(CloudRecordTips, MentionTheCreatorIfKnown) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"creator_uid": "uid", "creator_appid": "app"})", "own"},
      {R"({"creator_uid": "bo", "creator_appid": "app", "creator_nickname": "Bo"})", "other"},
      {R"({"creator_uid": "bo", "creator_appid": "app"})", ""},
  };
  // The ids in the first row count as the local user's own, so no nickname is needed. Another
  // creator is mentioned only with a nickname.
  for (const auto& [item, expected] : cases) {
    SetMeetingItem(item);
    // The content starts non-empty, so the last row proves that the function clears it.
    std::string title, content = "old";
    GetCloudRecordTipsForNotifyStarted(page.get(), title, content);
    EXPECT_EQ(content, expected);
    EXPECT_EQ(GetCloudRecordTips(page.get(), false, true), expected);
  }
}

TEST_F(CloudRecordTips, StartedNoticeIsHiddenFromAMultiDeviceHostIfACoHostStarted) {
  SetMode(nullptr, 1);
  // Kind 2 hides the notice only together with type 1 and two devices. One device, or type 2 with
  // two devices, shows it again.
  client.Answer(models::recording::kGetRecordStarterKind, 2);
  SetDevices(1);
  EXPECT_TRUE(IsNeedShowCloudRecordStartedNotify());
  SetDevices(2);
  EXPECT_FALSE(IsNeedShowCloudRecordStartedNotify());
  SetMode(nullptr, 2);
  EXPECT_TRUE(IsNeedShowCloudRecordStartedNotify());
}

}  // namespace
}  // namespace velmo_common::utils::record

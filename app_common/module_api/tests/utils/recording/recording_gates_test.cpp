/*
 * Checks the functions that decide which recording features a client offers, along with a few
 * limits and the cleanup of a quick recording when the client closes. Their inputs are server
 * switches, model answers, meeting abilities and local settings, which the tests place in a
 * platform_test::Client before calling. One table fixes the results without such inputs; the later
 * tests vary what a single feature depends on. A webinar attendee is a special case: recording is
 * hidden, but the removal notice is on.
 */
#include "module_api/utils/recording/recording_gates.h"

#include <gtest/gtest.h>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "framework/models/mixed_rollout.h"
#include "framework/models/recording.h"
#include "framework/models/settings.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"
#include "velmosdk/types.h"

namespace velmo_common::utils::record {
namespace {

constexpr char kQuickRecord[] = "quick_record_ability";

// The answers stay in the client, so a test that also checks another role has to do that first.
void BecomeAttendee(platform_test::Client& client) {
  client.Answer(models::in_meeting::kIsWebinar, true);
  client.Answer(models::members::kGetSelf, VariantMap{{"role_type", velmosdk::kRoleTypeAttendee}});
}

TEST(RecordingGates, HaveDefaultsWithoutAServer) {
  const struct {
    const char* name;
    // A plain function pointer lets one loop call the gates. Functions with a parameter or another
    // result type don't fit and are checked separately.
    bool (*gate)();
    bool is_open;
  } gates[] = {
      {"visible", IsRecordVisible, false},
      {"local", IsLocalRecordEnable, false},
      {"quick", GetQuickRecordEnable, false},
      {"quick roll-out", GetQuickRecordMixGrayEnable, false},
      {"quick runs", IsQuickRecordRunning, false},
      {"co-host", GetCloudRecordEntranceSupportCoHost, true},
      {"multi-mode roll-out", GetCloudRecordMultiModeHitGray, false},
      {"multi-mode", GetCloudRecordMultiModeEnable, false},
      {"restart", IsEnableMultiRecordRestart, false},
      {"pay guide", GetMultiRecordPayGuideNeedShow, false},
      {"batch delete", GetRecordListBatchDeleteEnable, true},
      {"cover", GetRecordClipCoverMiddleEnable, false},
      {"upload", GetUploadFileEntranceIsVisible, false},
      {"upload guide", GetUploadFileEntranceGuideIsVisible, false},
      {"CPU", GetLocalRecordNeedMonitorCPU, false},
      {"cast", IsCastSupportVoiceAlert, false},
      {"removed", IsWebinarAudienceRemoveRecordEnable, false},
  };
  platform_test::Client client;
  // The first pass finds models that have no answers. In the second, GetAppModuleRuntime returns
  // null, so the models can't be reached through it. The defaults have to be the same.
  for (bool has_models : {true, false}) {
    for (const auto& [name, gate, is_open] : gates) EXPECT_EQ(gate(), is_open) << name << has_models;
    EXPECT_TRUE(IsTranscriptEnable(true));
    EXPECT_EQ(GetRecordListBatchDeleteUpperLimit(), 60);
    EXPECT_EQ(GetUserSelectFileFeatureLevel(), 0);
    // Has to come last in the loop body, as it prepares the second pass.
    client.Answer(&framework::module::IModuleService::GetAppModuleRuntime, nullptr);
  }
}

TEST(RecordingGates, MultiModeIsEnabledOnlyAtRolloutLevelTwo) {
  platform_test::Client client;
  const struct {
    int level;
    bool is_hit, is_open;
  } cases[] = {{-1, false, false}, {0, false, false}, {1, true, false}, {2, true, true}, {3, true, false}};
  // A hit needs level 1 or higher, while the feature itself needs exactly 2, so level 3 is a hit
  // without being enabled.
  for (const auto& [level, is_hit, is_open] : cases) {
    client.SetSwitch("recording", "cloud_record_multi_mode_gray_level", level);
    EXPECT_EQ(GetCloudRecordMultiModeHitGray(), is_hit) << level;
    EXPECT_EQ(GetCloudRecordMultiModeEnable(), is_open) << level;
  }
}

TEST(RecordingGates, RecordingIsVisibleIfCloudOrLocalRecordingIsAvailable) {
  const struct {
    bool in_cloud, is_listed, is_local, is_barred, is_visible;
  } cases[] = {{true, true, false, false, true},
               {true, false, false, false, false},
               {false, true, false, false, false},
               {false, false, true, false, true},
               {true, false, true, true, false}};
  // Cloud recording counts only if it is both enabled and listed, as the second and third rows
  // show. Local recording is enough by itself unless it is barred: in the last row nothing
  // remains, because the cloud list is off as well.
  for (const auto& test : cases) {
    platform_test::Client client;
    client.Answer(models::recording::kIsCloudRecordEnabled, test.in_cloud);
    client.Answer(models::authorization::kIsLocalRecordBarred, test.is_barred);
    client.SetSwitch("default", "history_meetings_detail_clound_record_list_enable", test.is_listed);
    client.SetSwitch("default", "enable_record_ability_new", test.is_local);
    EXPECT_EQ(IsRecordVisible(), test.is_visible) << &test - cases;
    // Done after the first check because it changes the client. An attendee sees no recording even
    // in the rows that were visible.
    BecomeAttendee(client);
    EXPECT_FALSE(IsRecordVisible());
  }
}

TEST(RecordingGates, UploadEntranceDependsOnAccountTypeAndSwitches) {
  const struct {
    bool is_personal;
    int by_server;
    bool by_client;
    // A text and not a boolean: "1" permits the upload, while "true" does not.
    const char* to_members;
    bool is_visible;
  } cases[] = {{true, 0, true, "", true},    {true, 1, false, "1", false},  {false, 1, true, "1", true},
               {false, 2, true, "1", false}, {false, 1, false, "1", false}, {false, 1, true, "true", false}};
  // For a personal account the client's switch decides: the first row is visible with server value
  // 0 and an empty member permission. Other accounts need all three, and the server value has to
  // be 1, since 2 hides the entrance.
  for (const auto& test : cases) {
    platform_test::Client client;
    client.Answer(models::account::kIsPersonalAccount, test.is_personal);
    client.SetSwitch("recording", "gray_cloud_record_upload_switch", test.by_server);
    client.SetSwitch("recording", "allow_members_use_upload", test.to_members);
    client.SetSwitch(kQuickRecord, "local_upload_file_enable_switch", test.by_client);
    EXPECT_EQ(GetUploadFileEntranceIsVisible(), test.is_visible) << &test - cases;
  }
}

TEST(RecordingGates, CurrentMeetingOverridesTheTranscriptSwitch) {
  platform_test::Client client;
  // Value 2 turns the transcript off here, whereas for the host layout ability it means available.
  // The argument decides whether the meeting's ability counts: true follows it, false ignores it.
  client.abilities["cloud-record-transcript-setting-visible"] = 2;
  EXPECT_FALSE(IsTranscriptEnable(true));
  EXPECT_TRUE(IsTranscriptEnable(false));
}

TEST(RecordingGates, RemovalNoticeForAttendeesFollowsTheSetting) {
  platform_test::Client client;
  BecomeAttendee(client);
  // For an attendee the notice is on while the setting is missing. For anyone else the table of
  // defaults expects it to be off.
  EXPECT_TRUE(IsWebinarAudienceRemoveRecordEnable());
  client.settings["webinar_audience_remove_record_notify_switch.enable"] = false;
  EXPECT_FALSE(IsWebinarAudienceRemoveRecordEnable());
}

TEST(RecordingGates, PayGuideFlagIsReadFromJson) {
  // Only a JSON true shows the guide. The number 1, an array and a broken text give false, so a
  // malformed server value hides it.
  const std::pair<const char*, bool> kTexts[] = {
      {R"({"show_pay_guide": true})", true}, {R"({"show_pay_guide": 1})", false}, {"[true]", false}, {"{", false}};
  platform_test::Client client;
  for (const auto& [text, is_shown] : kTexts) {
    client.SetSwitch("recording", "multi_record_pay_guide_info", text);
    EXPECT_EQ(GetMultiRecordPayGuideNeedShow(), is_shown) << text;
  }
}

TEST(RecordingGates, ClosingTheClientEndsAQuickRecording) {
  platform_test::Client client;
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  EXPECT_TRUE(IsQuickRecordRunning());

  ForceClearQuickRecordRunningState();
  const VariantMap end{{"from", "app_close"}, {"cancel_and_upload", false}};
  // Comparing the whole list of calls makes sure that the end request is sent exactly once.
  EXPECT_EQ(client.Calls(models::recording::kEndQuickRecord), std::vector<Variant>{end});
  EXPECT_EQ(client.settings["meeting.record.transcode_error_flag"], 0);
  EXPECT_EQ(client.settings["quick_record.transcode.error_flag"], 0);
  // Two writes, one for each error flag. The test never set the flags itself, so the count
  // confirms that the zeros were stored.
  EXPECT_EQ(client.Calls(models::settings::kWriteSettingsB).size(), 2u);
}

}  // namespace
}  // namespace velmo_common::utils::record

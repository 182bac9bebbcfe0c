/*
 * Checks three kinds of notice: the event for stopping the AI assistant, the forwarding of view
 * model lifecycle states, and the toast for a changed join limit. Inputs come from the scripted
 * client, and the results are read from its recorded events and calls.
 */
#include "module_api/utils/in_meeting/meeting_notices.h"

#include <gtest/gtest.h>

#include "framework/models/in_meeting.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/view_model_lifecycle.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/in_meeting/meeting_settings.h"
#include "testing/client.h"

namespace velmo_common::utils::inmeeting {
namespace {

using platform_test::Map;

TEST(MeetingNotices, AiAssistantReportNamesTheUsersRole) {
  platform_test::Client client;
  client.LogIn();
  // The argument selects the event: true reports the cancel click and false the confirm click.
  ReportAiAssistantStopEventLog(true);
  EXPECT_EQ(client.events.back().name, "e#meeting#ai_helper_stop_cancel#click");
  EXPECT_EQ(client.events.back().properties["aihelper_role_type"], "2");
  EXPECT_EQ(client.events.back().properties["creator_aihelper_list"], "0");

  client.SetSwitch("meeting", "aihelper_open_switch", true);
  client.Answer(models::in_meeting::kIsInMeeting, true);
  // The logged-in user is an appointed host in both rounds. With another creator the role is "3",
  // and once the user is the creator it becomes "1", so being the creator takes precedence.
  Variant meeting = Map(R"({"creator_appid": "app", "appointed_host_list": [{"app_uid": "uid", "app_id": "app"}]})");
  for (const auto& [creator, role] : {std::pair{"other", "3"}, {"uid", "1"}}) {
    meeting["creator_uid"] = creator;
    client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", meeting}});
    ReportAiAssistantStopEventLog(false);
    EXPECT_EQ(client.events.back().name, "e#meeting#ai_helper_stop_confirm#click");
    EXPECT_EQ(client.events.back().properties["aihelper_role_type"], role);
    EXPECT_EQ(client.events.back().properties["creator_aihelper_list"], "1");
  }
}

TEST(MeetingNotices, LifecycleStatesMapToTwoNotices) {
  platform_test::Client client;
  // Each state is also passed as the view model type, so "vm_type" in a recorded call tells which
  // state caused it. 0 and 1 give a lifecycle notice, 2 and 3 a move to the back and 5 a return,
  // while 4 and 6 give none.
  for (int state = 0; state <= 6; ++state) SetCurrentVmLifecycleState(state, framework::ViewLifecycle{state});
  EXPECT_EQ(client.Calls(models::view_model_lifecycle::kLifecycleChanged),
            (std::vector<Variant>{Map(R"({"vm_type": 0})"), Map(R"({"vm_type": 1})")}));
  EXPECT_EQ(
      client.Calls(models::view_model_lifecycle::kBackgroundChanged),
      (std::vector<Variant>{Map(R"({"vm_type": 2, "vm_in_back": true})"), Map(R"({"vm_type": 3, "vm_in_back": true})"),
                            Map(R"({"vm_type": 5, "vm_in_back": false})")}));
}

TEST(MeetingNotices, JoinLimitToastYieldsToTheMultiDeviceToast) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0x9BA65FC5_id, "two "}, {0x4995E190_id, "three "}, {0xA4909E89_id, "open "}};
  const auto page = std::make_shared<framework::UIViewModel>();
  // Any type without a text of its own, such as 7, is announced as open.
  for (int type : {2, 3, 7}) ShowJoinLimitTypeChangeToast(page.get(), type);
  // A missing page must be tolerated and must not add a second "two" to the texts.
  ShowJoinLimitTypeChangeToast(nullptr, 2);

  client.Answer(models::meeting_settings::kGetSettings,
                Map(R"({"multi_device_join": {"allow": true, "set_by_user": false}})"));
  // The remaining checks depend on this condition, so the test stops here if it does not hold.
  ASSERT_TRUE(meetingsettings::IsMultiDeviceJoinWillBeDisabledByLinkageSwitch());
  // Types 2 and 3 now stay silent because the multi-device toast covers them. 0 still shows its
  // text, which is the second "open" in the expected result.
  for (int type : {2, 3, 0}) ShowJoinLimitTypeChangeToast(page.get(), type);

  std::string shown;
  for (const Variant& toast : client.Calls("UIViewModel::ShowToast")) shown += toast.GetString("text");
  EXPECT_EQ(shown, "two three open open ");
}

}  // namespace
}  // namespace velmo_common::utils::inmeeting

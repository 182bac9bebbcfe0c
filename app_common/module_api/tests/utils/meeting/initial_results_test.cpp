// Real models add members to the result that they are given, so these callers must pass an empty map.
#include <gmock/gmock.h>

#include <functional>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/custom_layout.h"
#include "framework/models/in_meeting.h"
#include "framework/models/join_conditions.h"
#include "framework/models/members.h"
#include "framework/models/sharing.h"
#include "module_api/utils/identity/account_facts.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/in_meeting/meeting_actions.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/meeting/meeting_role.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

// Pairs a model function with a caller that must invoke it. The constructor is a template because
// ModelOf() derives the model from the enum type of the function, which is lost once the value is
// stored as an int.
struct Case {
  template <class Function>
  Case(Function function, std::function<void()> call) : model(ModelOf(function)), function(function), call(call) {}

  // Plain integers let functions from different model enums share one array.
  int model, function;
  // Discards any result, so callers with different return types fit here.
  std::function<void()> call;
};

TEST(ModelResults, StartAsAnEmptyMap) {
  const Case cases[] = {
      {models::in_meeting::kGetCurrentMeeting, GetCurrentMeetingItem},
      {models::in_meeting::kGetCurrentMeeting, GetMeetingTypeFlags},
      {models::in_meeting::kGetCurrentMeeting, IsMeetingAnonymous},
      {models::in_meeting::kGetCurrentMeeting, [] { IsMeetingCreator(); }},
      {models::in_meeting::kGetJoinSource, IsJoinFromScheme},
      {models::in_meeting::kGetMeetingInformation, inmeeting::IsCastMeeting},
      {models::in_meeting::kGetForceAudioMode, inmeeting::IsAudioMode},
      {models::in_meeting::kLeaveMeeting, Relaunch},
      {models::join_conditions::kGetLimitSettingStyle, GetJoinLimitSettingItemVisiable},
      {models::authorization::kQueryAuthData, GetSelfAppUid},
      {models::authorization::kQueryAuthData, IsCorpUser},
      {models::account::kGetAccountType, IsMeetingEnterpriseMember},
      {models::account::kGetAccountType, account::IsEducateAccount},
      {models::custom_layout::kGetTogetherMode, inmeeting::IsTogetherModeMeeting},
      {models::members::kGetSharer, inmeeting::IsWebSharingByOther},
      {models::sharing::kGetSubWindowShare, inmeeting::IsSubwindowShare},
  };
  // Must be a reference, because the row number below is the distance of its address from the
  // start of the array.
  for (const Case& test : cases) {
    // A new client for each row keeps the initial results of earlier rows out of the comparison.
    platform_test::Client client;
    // Lets callers that first ask whether a meeting is running go on to their model.
    client.Answer(models::in_meeting::kIsInMeeting, true);
    test.call();
    // ElementsAre() with one element demands exactly one call, so a caller that never reaches its
    // model fails as well. Rows count from zero: a failure in row 3 concerns IsMeetingCreator().
    EXPECT_THAT(client.InitialResults(test.model, test.function), testing::ElementsAre(platform_test::Map("{}")))
        << "row " << &test - cases;
  }
}

}  // namespace
}  // namespace velmo_common::utils

/*
 * Checks the queries for the voice-activated view and the spotlight user, and the filter that
 * reduces a user list to that user. The client supplies the model answers, and the tests look both
 * at the returned values and at the arguments that reached the models. For the spotlight lookup, a
 * People object registered with the same client holds the user records.
 */
#include "module_api/utils/in_meeting/layout/voice_activated.h"

#include <gtest/gtest.h>

#include "framework/models/self_info.h"
#include "framework/models/spotlight_video.h"
#include "framework/models/voice_activated_view.h"
#include "framework/models/voice_activation.h"
#include "module_api/utils/in_meeting/layout/spotlight_video.h"
#include "testing/client.h"
#include "testing/people.h"

namespace velmo_common::utils::voiceactivated {
namespace {

using platform_test::Map;

TEST(VoiceActivated, EachMetricHasItsOwnFunction) {
  platform_test::Client client;
  // Answering every function number with the number itself makes a getter's result reveal which
  // function it asked for. 21 to 24 are answered as well, but no getter listed below is expected
  // to return them.
  for (int function = 10; function <= 28; ++function) client.Answer(models::kVoiceActivatedView, function, function);
  // The vector's element type is deduced from the getters, so the comparison with unsigned values
  // compiles only while they return unsigned integers.
  EXPECT_EQ((std::vector{GetPerGridDefaultWidthForUserList(), GetPerGridDefaultHeightForUserList(),
                         GetMarginLeftForUserList(), GetMarginRightForUserList(), GetMarginTopForUserList(),
                         GetMarginBottomForUserList(), GetSpaceFromGridToGridForUserList(), GetRowCountMaxForUserList(),
                         GetColumnCountMaxForUserList(), GetHeightMaxForVoiceActivated(),
                         GetWidthMaxForVoiceActivated(), GetHeightMaxForFloatMiniWnd(), GetWidthMaxForFloatMiniWnd(),
                         GetHeightMinForFloatMiniWnd(), GetDefaultHeightForToolbar()}),
            (std::vector<unsigned>{10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 25, 26, 27, 28}));
}

TEST(VoiceActivated, ReadsTheStateOfAWindow) {
  platform_test::Client client;
  client.Answer(models::voice_activation::kGetState, Map(R"({"state": 2})"));
  client.Answer(models::voice_activation::kGetEnable, Map(R"({"enable": true})"));
  client.Answer(models::voice_activated_view::kGetFloatMode, Map(R"({"mode": 3})"));
  EXPECT_EQ(GetVoiceActivatedState(velmo::InMeetingWindow::kWindowTypeSecondary), 2);
  // The window is passed on as its number, here 1. A getter that ignored its argument would still
  // return the right state, so the request is checked too.
  EXPECT_EQ(client.Calls(models::voice_activation::kGetState).at(0), Map(R"({"window_type": 1})"));
  EXPECT_TRUE(GetVoiceActivatedEnable());
  EXPECT_EQ(GetFloatMode(), 3);
}

TEST(SpotlightVideo, NobodyInTheSpotlightIsNotTheLocalUser) {
  platform_test::Client client;
  // Neither the spotlight id nor the local id is known yet. A bare comparison could find two
  // missing ids equal, so a missing spotlight user has to be ruled out separately.
  EXPECT_FALSE(IsSelfSpotlightVideoMode());
  client.Answer(models::spotlight_video::kGetSpotlightUserId, "ann");
  for (std::string self : {"ann", "bob"}) {
    client.Answer(models::self_info::kGetUserId, self);
    EXPECT_EQ(IsSelfSpotlightVideoMode(), self == "ann");
  }
}

TEST(SpotlightVideo, FindsTheSpotlightUser) {
  platform_test::Client client;
  platform_test::People people(client);
  people[1] = Map(R"({"user_id": "ann"})");
  client.Answer(models::spotlight_video::kGetSpotlightUserId, "ann");
  client.Answer(models::spotlight_video::kIsSpotlightUser, true);
  // Comparing addresses proves that the function returns a reference to the stored record and not
  // to a copy.
  EXPECT_EQ(&GetSpotlightVideoUserInfo(), &people[1]);
  EXPECT_TRUE(IsSpotlightVideoUser(people[1]));
  // The model is asked by user id, although the caller hands over the whole record.
  EXPECT_EQ(client.Calls(models::spotlight_video::kIsSpotlightUser).at(0), "ann");

  // The two records of "ann" differ in "n", which shows that the filter keeps every match,
  // unchanged and in its order.
  Variant users = Map(R"([{"user_id": "ann", "n": 1}, {"user_id": "bob"}, {"user_id": "ann", "n": 2}])");
  EXPECT_TRUE(ContainsUser(users, "bob"));
  FilterNonSpotlightVideoUser(users);
  EXPECT_EQ(users, Map(R"([{"user_id": "ann", "n": 1}, {"user_id": "ann", "n": 2}])"));
  EXPECT_FALSE(ContainsUser(users, "bob"));

  // With a spotlight user who is not in the list, the filter has to leave an empty array rather
  // than a null value.
  client.Answer(models::spotlight_video::kGetSpotlightUserId, "cy");
  FilterNonSpotlightVideoUser(users);
  EXPECT_EQ(users, VariantArray{});
}

}  // namespace
}  // namespace velmo_common::utils::voiceactivated

/*
 * Checks the webinar helpers: the preparation phase, the roles of attendees and panelists, actions
 * on users, and the report sent during preparation. The functions read the current meeting and the
 * local user from the models, so the loops script a new answer before each case. The report brings
 * these together: it is sent only if the current meeting is in preparation, and it carries the
 * local user's role.
 */
#include "module_api/utils/members/webinar.h"

#include <gmock/gmock.h>

#include "framework/models/in_meeting.h"
#include "framework/models/webinar_preparation.h"
#include "testing/people.h"
#include "velmosdk/meeting_service.h"

namespace velmo_common::utils::webinar {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using velmosdk::IMeetingService;

TEST(Webinar, DetectsThePreparationPhase) {
  struct Case {
    uint64_t flags;
    uint32_t state;
    bool preparation, preparing;
  };
  // The lowest flag bit has to be set; with flags 2 even state 2 counts for nothing. State 1 is
  // preparation but not yet preparing, and state 2 is both.
  for (const Case& it : {Case{1, 0, false, false}, {1, 1, true, false}, {3, 2, true, true}, {2, 2, false, false}}) {
    const Variant item = VariantMap{{"meeting_type_flags", it.flags}, {"preparation_state", it.state}};
    EXPECT_EQ(IsMeetingWebinarPreparationMode(&item), it.preparation) << item.ToString();
    EXPECT_EQ(IsWebinarMeetingStatePreparating(&item), it.preparing) << item.ToString();
  }
  EXPECT_FALSE(IsMeetingWebinarPreparationMode(nullptr));
  EXPECT_FALSE(IsMeetingWebinar(nullptr));

  platform_test::Client client;
  client.Answer(models::webinar_preparation::kGetPreparationState, VariantMap{{"is_preparation_state", true}});
  EXPECT_TRUE(IsCurrentWebinarPreparationMode());
  // A missing model means no preparation phase, and the reason is logged.
  client.SetModel(models::kWebinarPreparation, nullptr);
  EXPECT_FALSE(IsCurrentWebinarPreparationMode());
  EXPECT_EQ(client.log.back().text, "no room model, just return");
}

TEST(Webinar, ClassifiesRolesAndMapsThemToAnalyticsCodes) {
  platform_test::Client client;
  struct Case {
    int role;
    bool attendee, panelist, self_panelist;
    int analytics, report, user, phone_user;
  };
  // A code of -1 means that the role has no analytics value, while the report column has a number
  // for each role. Roles 1 and 2 count as panelists in the general check but not in the one for
  // the local user.
  const Case cases[] = {
      {1, false, true, false, 0, 2, 0, 0},     {2, false, true, false, 0, 2, 1, 1},
      {3, false, false, false, -1, 1, -1, -1}, {4, false, true, true, 1, 2, 2, 5},
      {5, false, true, true, 1, 2, 2, 5},      {6, false, true, true, 1, 3, 2, 5},
      {7, true, false, false, 2, 1, 3, 4},     {8, false, false, false, -1, 1, -1, -1},
  };
  for (const Case& it : cases) {
    Variant user = VariantMap{{"role_type", it.role}};
    client.Answer(models::members::kGetSelf, user);
    EXPECT_EQ(SelfIsAttendee(), it.attendee) << it.role;
    EXPECT_EQ(IsWebinarPanelist(static_cast<velmosdk::RoleType>(it.role)), it.panelist) << it.role;
    EXPECT_EQ(SelfIsPanelist(), it.self_panelist) << it.role;
    EXPECT_EQ(GetAnalyticeRoleType(), it.analytics) << it.role;
    EXPECT_EQ(GetReportWebinarRole(&user), it.report) << it.role;
    EXPECT_EQ(GetAnalyticeRoleTypeFromUserInfo(user), it.user) << it.role;
    // Marks the same user as a telephone participant, which changes the code for some roles: role
    // 4 goes from 2 to 5, but role 2 stays at 1.
    user["user_type"] = 2;
    EXPECT_EQ(GetAnalyticeRoleTypeFromUserInfo(user), it.phone_user) << it.role;
  }
  // An attendee who may speak has codes of its own: 6 instead of 3, and 7 instead of 4 by
  // telephone.
  Variant speaker = VariantMap{{"role_type", 7}, {"is_allow_speak", true}};
  EXPECT_EQ(GetAnalyticeRoleTypeFromUserInfo(speaker), 6);
  speaker["user_type"] = 2;
  EXPECT_EQ(GetAnalyticeRoleTypeFromUserInfo(speaker), 7);
}

TEST(Webinar, HidesOnlyAttendeesWhoMayNotSpeak) {
  platform_test::Client client;
  client.Answer(models::in_meeting::kIsWebinar, true);
  // Hiding takes both role 7 and an explicit false. An attendee whose record lacks the speaking
  // key stays visible, so a missing key must not be read as false.
  const std::pair<Variant, bool> cases[] = {
      {VariantMap{{"role_type", 7}, {"is_allow_speak", false}}, true},
      {VariantMap{{"role_type", 7}, {"is_allow_speak", true}}, false},
      {VariantMap{{"role_type", 7}}, false},
      {VariantMap{{"role_type", 4}, {"is_allow_speak", false}}, false},
      {VariantMap{}, false},
  };
  for (const auto& [self, hides] : cases) {
    client.Answer(models::members::kGetSelf, self);
    EXPECT_EQ(SelfShouldHideInWebinar(), hides) << self.ToString();
  }
}

TEST(Webinar, RecognizesAnAttendeeByUserId) {
  platform_test::Client client;
  platform_test::People people(client);
  people[1] = VariantMap{{"user_id", "ann"}, {"is_attendee", true}};
  EXPECT_TRUE(UserIsAttendee("ann"));
  // A user who is found leaves no message, so the message below can only come from the unknown id.
  EXPECT_THAT(client.log, IsEmpty());
  EXPECT_FALSE(UserIsAttendee("bob"));
  EXPECT_EQ(client.log.back().text, "user not found, id:bob");
}

TEST(Webinar, RemovesAndRenamesUsers) {
  platform_test::Client client;
  // Without an answer from the meeting service the removal fails; the result 0 scripted next means
  // success.
  EXPECT_FALSE(RemoveUser("ann", true));
  client.Answer(&IMeetingService::RemoveUser, 0);
  client.Answer(&IMeetingService::RenameUser, 0);
  EXPECT_TRUE(RemoveUser("ann", true));
  EXPECT_TRUE(RenameUser("ann", "Anna"));
  // The caller gives only the id and the name; RenameUser itself adds the flag 0.
  EXPECT_EQ(client.Last("IMeetingService::RenameUser"),
            Variant(VariantMap{{"user_id", "ann"}, {"name", "Anna"}, {"flag", 0}}));
}

TEST(Webinar, ReportsOnlyInPreparation) {
  platform_test::Client client;
  const WebinarReportType kind{3};
  EXPECT_FALSE(WebinarPreparationReport(kind));
  // The webinar bit is set but the state is 0, so the meeting is not in preparation, and no event
  // may be sent.
  Variant item = VariantMap{{"meeting_type_flags", 1}, {"preparation_state", 0}};
  client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", item}});
  EXPECT_FALSE(WebinarPreparationReport(kind));
  EXPECT_THAT(client.events, IsEmpty());

  item["preparation_state"] = 1;
  client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", item}});
  client.Answer(models::members::kGetSelf, VariantMap{{"role_type", 4}});
  EXPECT_TRUE(WebinarPreparationReport(kind));
  // Stops here if no event was sent, since the next lines read the first one.
  ASSERT_EQ(client.events.size(), 1u);
  EXPECT_EQ(client.events[0].name, "practicemode_null_null_null_null_null_click");
  // The role and the kind of report are sent as text: role 4 as "4" and kind 3 as "3".
  EXPECT_EQ(client.events[0].properties["role"], "4");
  EXPECT_EQ(client.events[0].properties["toolbarfunc"], "3");
}

}  // namespace
}  // namespace velmo_common::utils::webinar

/*
 * Checks the text that TakeFailureHints() builds from model calls that got no answer, or an answer
 * of a type the caller did not expect. The calls are made while a Client exists or after it is
 * gone, and the hints are read at the end. The whole text is compared, so a call that is absent
 * from the expected text must not be reported.
 */
#include "testing/failure_hints.h"

#include <gtest/gtest.h>

#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "framework/module.h"
#include "testing/client.h"

namespace platform_test {
namespace {

namespace members = models::members;
using base::variant::VariantMap;

// Calls a function as a library would that expects a result of the type of `def`.
template <class Function>
void Ask(Function function, Variant def) {
  framework::module::GetAppModuleModel(ModelOf(function))->Call(function, nullptr, &def);
}

TEST(FailureHints, ListCallsWithoutAnAnswerAndAnswersOfAnotherType) {
  {
    Client client;
    client.Answer(members::kGetUserCount, "3");
    client.Answer(members::kGetDisplayName, "Ann");
    client.Answer(members::kGetUserIndexes, 2.5);
    client.Answer(members::kIsUserRemoved, Variant());
    client.Answer(models::in_meeting::kIsInMeeting, true);
    Ask(members::kGetSelf, 0);
    Ask(members::kGetUserCount, 0);
    Ask(members::kGetDisplayName, "");
    Ask(members::kGetDisplayName, Variant());  // The caller takes any type.
    // 2.5 and the default 0 are both numbers, so this pair is not reported as a difference of
    // type.
    Ask(members::kGetUserIndexes, 0);
    Ask(members::kIsUserRemoved, false);
    // A bool answer to this function becomes the return value of the call and leaves the result
    // alone. That is reported for a bool default, but not for the map default in the next call.
    Ask(models::in_meeting::kIsInMeeting, false);
    Ask(models::in_meeting::kIsInMeeting, VariantMap{});
  }
  EXPECT_EQ(TakeFailureHints(),
            "Model calls that had no answer (usually harmless):\n"
            "  members: get self\n"
            "Model calls whose answer had another type than the caller expects:\n"
            "  members: get user count: string instead of number\n"
            "  in meeting: is in meeting: the call's return value instead of boolean\n");
  // Taking the hints also clears them.
  EXPECT_EQ(TakeFailureHints(), "");
}

TEST(FailureHints, SayWhichCallsFailedForLackOfAClient) {
  {
    Client client;
    Ask(members::kGetUserCount, 0);
  }
  Ask(members::kGetSelf, 0);
  EXPECT_EQ(TakeFailureHints(),
            "Model calls that had no answer, because the test had no platform_test::Client then:\n"
            "  members: get self\n"
            "Model calls that had no answer (usually harmless):\n"
            "  members: get user count\n");
}

}  // namespace
}  // namespace platform_test

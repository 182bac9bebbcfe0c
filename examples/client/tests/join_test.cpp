/*
 * Runs the scripted join under different options and compares the transcript with the expected
 * lines. Each variation starts as a command line, becomes Options, and is played by Script::Join
 * on a new client. The remaining tests cover the error for an unknown argument, and the order of
 * the calls that lead to the opened page.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <iostream>
#include <iterator>
#include <sstream>
#include <string>
#include <vector>

#include "framework/models/in_meeting.h"
#include "script.h"

namespace {

using base::variant::Variant;

// One command line with its expected outcome. `arguments` is split at white space, and `joins` is
// what Script::Join should return.
struct Variation {
  const char* arguments;
  bool joins;
  std::vector<std::string> lines;  // Must appear in this order, and include every alert and every opened page.
};

// GoogleTest finds this overload by argument-dependent lookup and names the parameter with it in
// its messages, where it would otherwise print the raw bytes of the struct.
void PrintTo(const Variation& variation, std::ostream* out) { *out << variation.arguments; }

// With a start position of 0, rfind can match only at the beginning of the line, so this is a
// prefix test.
size_t CountStartingWith(const std::vector<std::string>& lines, const std::string& prefix) {
  return std::count_if(lines.begin(), lines.end(), [&](const std::string& line) { return line.rfind(prefix, 0) == 0; });
}

class JoinVariation : public testing::TestWithParam<Variation> {};

TEST_P(JoinVariation, ShowsTheExpectedRequestsPagesAndAlerts) {
  const auto& [arguments, joins, lines] = GetParam();
  std::istringstream words(arguments);
  // Builds the argument list from a range of words. The `{}` is the end-of-stream iterator.
  const auto options = ParseOptions({std::istream_iterator<std::string>(words), {}}, std::cerr);
  ASSERT_TRUE(options);

  platform_test::Client client;
  std::ostringstream out;
  Script script(client, *options, out);
  EXPECT_EQ(script.Join(), joins);

  const std::string transcript = out.str();
  size_t position = 0;
  for (const std::string& line : lines) {
    position = transcript.find(line, position);
    ASSERT_NE(position, std::string::npos) << line << "\nis missing or out of order in\n" << transcript;
    // Continues behind the match, so that one piece of the transcript cannot satisfy two expected
    // lines.
    position += line.size();
  }
  // The search above passes over lines that nobody expected, and these counts catch them. For
  // "full", one entry begins with "alert" and one with "opens", so a second alert or page fails
  // the test.
  EXPECT_EQ(client.alerts.size(), CountStartingWith(lines, "alert")) << transcript;
  EXPECT_EQ(client.Calls("Navigator::Push").size(), CountStartingWith(lines, "opens")) << transcript;

  const auto checks = client.Calls(models::in_meeting::kCheckNewJoin);
  // Stops the test on a wrong count, since the next line reads the first element. The id is the
  // one that the home page gives to every code.
  ASSERT_EQ(checks.size(), 1u);
  EXPECT_EQ(checks[0].GetUint64("meeting_id"), 4711u);
}

const std::string kCheck = "requests  permission to join";
const std::string kOpen = "opens     velmo://page/inmeeting\n";
const std::string kClose = "closes    velmo://page/inmeeting\n";
const std::string kJoined = "meeting   Plans for the harbour: joined";

INSTANTIATE_TEST_SUITE_P(
    Join, JoinVariation,
    testing::Values(
        Variation{"", true, {"presses \"Join\"", kCheck, kOpen, kJoined}},
        Variation{"logged-out", true, {"shows     the loading indicator", "requests  login", kCheck, kOpen, kJoined}},
        Variation{"recording",
                  true,
                  {"alert     End your recording before you join?", "presses \"End and join\"",
                   "requests  end of the recording", kCheck, kOpen, kJoined}},
        Variation{"full", false, {kCheck, kOpen, "alert     The meeting is full", "presses \"OK\"", kClose}},
        Variation{
            "in-use",
            false,
            {kCheck, kOpen, "alert     Another meeting is still in this room | Grace can end it.", "presses \"OK\"",
             "reports   inmeeting_member_join_new_meeting_fail_confirm exist_meeting_code=987654321", kClose}},
        Variation{"not-registered",
                  false,
                  {kCheck, kOpen, "alert     Please register for this meeting first", "presses \"Register\"", kClose,
                   "reports   mainpage_null_null_inputmeetcode_webinar_null_null",
                   "browser   https://meeting.example.com/harbour"}},
        Variation{"refused",
                  false,
                  {kCheck, kOpen, "alert     This meeting takes guests from 9 o'clock", "presses \"OK\"",
                   "reports   join_meeting_failed_common_tips_action_click", kClose}}));

TEST(Options, NameAnUnknownArgument) {
  std::ostringstream errors;
  // The unknown word stands between two known ones, and only that word may be reported.
  EXPECT_FALSE(ParseOptions({"full", "party", "recording"}, errors));
  EXPECT_EQ(errors.str(), "Unknown argument: party\n");
}

TEST(Join, ChecksThePreconditionsInOrderAndPassesTheMeetingToThePage) {
  platform_test::Client client;
  std::ostringstream out;
  Script script(client, Options(), out);
  ASSERT_TRUE(script.Join());

  std::vector<std::string> calls;
  for (const platform_test::Call& call : client.calls) calls.push_back(testing::PrintToString(call));
  auto position = calls.begin();
  for (const char* expected : {"recording: is quick record running", "in meeting: check new join",
                               "in meeting: is in meeting", "Navigator::Push"}) {
    // Starts at the previous match, so other calls may lie between the expected ones but the order
    // must hold. No expected prefix begins another, so one call cannot count for two of them.
    position = std::find_if(position, calls.end(), [&](const auto& call) { return call.rfind(expected, 0) == 0; });
    ASSERT_NE(position, calls.end()) << expected << " is missing or out of order";
  }

  const Variant parameters = client.Last("Navigator::Push")["parameters"];
  // This is the value that HomePage::JoinFrom returns.
  EXPECT_EQ(parameters.GetInt32("join_from"), 1);
  EXPECT_EQ(parameters["meeting_code"], "123456789");
  EXPECT_EQ(parameters["data"]["nickname"], "Ada");
}

}  // namespace

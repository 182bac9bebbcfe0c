#include <gtest/gtest.h>

#include <algorithm>
#include <iterator>
#include <sstream>

#include "play.h"

// What must be read in the story of each road, in this order.
struct Case {
  const char* road;
  std::vector<std::string> story;
};

void PrintTo(const Case& it, std::ostream* out) { *out << it.road; }

class JoinRoads : public testing::TestWithParam<Case> {};

TEST_P(JoinRoads, LeadThroughTheirCallsPagesAndAlerts) {
  std::istringstream words(GetParam().road);
  Road road;
  ASSERT_TRUE(ReadRoad({std::istream_iterator<std::string>(words), {}}, road));

  platform_test::Client client;
  std::ostringstream out;
  PlayJoin(client, road, out);

  const std::string story = out.str();
  size_t at = 0;
  for (const std::string& line : GetParam().story) {
    const size_t found = story.find(line, at);
    ASSERT_NE(found, std::string::npos) << line << "\nis missing behind the lines before it in\n" << story;
    at = found + line.size();
  }
  // Nothing but what the case tells.
  const auto told = [&](const std::string& word) {
    return std::count_if(GetParam().story.begin(), GetParam().story.end(),
                         [&](const std::string& line) { return line.rfind(word, 0) == 0; });
  };
  EXPECT_EQ(client.alerts.size(), static_cast<size_t>(told("alert"))) << story;
  EXPECT_EQ(client.Calls("Navigator::Push").size(), static_cast<size_t>(told("opens"))) << story;
}

const std::string kCheck = "asks      in meeting: check new join {\"meeting_id\":4711";
const std::string kOpen = "opens     velmo://page/inmeeting with";
const std::string kClose = "closes    velmo://page/inmeeting";

INSTANTIATE_TEST_SUITE_P(
    Join, JoinRoads,
    testing::Values(
        Case{"",
             {"presses \"Join\"", "asks      recording: is quick record running  ->  no", kCheck,
              "asks      in meeting: is in meeting  ->  no", kOpen, "\"join_from\": 1",
              "\"meeting_code\": \"123456789\"", "\"nickname\": \"Ada\"", "shows how it goes: in the meeting"}},
        Case{"logged-out",
             {"presses \"Join\"", "shows that it is loading", "asks      authorization: authorize as user", kCheck,
              kOpen, "shows how it goes: in the meeting"}},
        Case{"recording",
             {"asks      recording: is quick record running  ->  yes", "alert     End your recording before you join?",
              "presses \"End and join\"", "asks      recording: end quick record", kCheck, kOpen,
              "shows how it goes: in the meeting"}},
        Case{"full", {kCheck, kOpen, "alert     The meeting is full", "presses \"OK\"", kClose}},
        Case{"in-use",
             {kCheck, kOpen, "alert     Another meeting is still in this room | Grace can end it.", "presses \"OK\"",
              "event     inmeeting_member_join_new_meeting_fail_confirm  exist_meeting_code: 987654321", kClose}},
        Case{"not-registered",
             {kCheck, kOpen, "alert     Please register for this meeting first", "presses \"Register\"", kClose,
              "event     mainpage_null_null_inputmeetcode_webinar_null_null",
              "browser   https://meeting.example.com/harbour"}},
        Case{"refused",
             {kCheck, kOpen, "alert     This meeting takes guests from 9 o'clock", "presses \"OK\"",
              "event     join_meeting_failed_common_tips_action_click", kClose}}));

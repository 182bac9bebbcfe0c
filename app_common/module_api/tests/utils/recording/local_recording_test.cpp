/*
 * Checks the helpers for local recordings: cleaning file names, testing folders, building paths,
 * and the alert shown when a conversion fails. Where the platform is involved,
 * platform_test::Client supplies its folders and answers. The alert test shows several alerts in
 * turn and checks the collected button presses and opened folders only at the end, so its steps
 * depend on each other.
 */
#include "module_api/utils/recording/local_recording.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "util/stringhelp.h"
#include "velmosdk/environment.h"
#include "windows/shell.h"

namespace velmo_common::utils::record {
namespace {

using framework::UIViewModel;
using platform_test::Map;
using testing::ElementsAre;

TEST(LocalRecording, FileNamesLoseForbiddenCharacters) {
  // Forbidden and control characters go first; a name left with only dots and spaces then becomes
  // empty, so "./." turns into ".." and then "". A NUL ends the name, which makes "..\0a" count as
  // "..". Dots and spaces stay if another character is present, as in "..a" and "a. ".
  const std::pair<std::string, const char*> cases[] = {{R"(a:b*c?d/e\f"g<h>i|j)", "abcdefghij"},
                                                       {"a\tb\n\x1f 会议", "ab 会议"},
                                                       {"./.", ""},
                                                       {".", ""},
                                                       {"..a", "..a"},
                                                       {". . ", ""},
                                                       {" ", ""},
                                                       {std::string("..\0a", 4), ""},
                                                       {std::string("\0a", 2), ""},
                                                       {"a. ", "a. "}};
  // Copies the pair, because RemoveInvalidChars edits the name in place and the table is const.
  for (auto [name, expected] : cases) {
    RemoveInvalidChars(name);
    EXPECT_EQ(name, expected);
  }
}

TEST(LocalRecording, ChecksFoldersWithoutLeavingFilesOrLoggingThePath) {
  platform_test::Client client;
  const std::string folder = client.folder + "/private";
  EXPECT_FALSE(CheckFilePathAvailable(""));
  EXPECT_FALSE(CheckFilePathAvailable(folder));
  std::filesystem::create_directory(folder);
  EXPECT_TRUE(CheckFilePathAvailable(folder));
  // Directly after the check, this shows that testing a folder leaves no file in it.
  EXPECT_TRUE(IsDirEmpty(folder));
  std::filesystem::create_directory(folder + "/child");
  EXPECT_FALSE(IsDirEmpty(folder));
  EXPECT_THAT(client.TakeLog(), testing::Each(testing::Not(testing::HasSubstr("private"))));
}

TEST(LocalRecording, BuildsItsPaths) {
  platform_test::Client client;
  // The long prefix becomes "meeting", the number is kept and the extension is dropped.
  EXPECT_EQ(GetTransocdeOutputFileName("d/double_click_to_convert_01.raw"), "d/meeting_01");
  client.Answer(velmosdk::utils::environment::GetGlobalDirectory, "/users/ann/Velmo/Global");
  // The last folder is replaced, so the records lie beside Global and not inside it.
  EXPECT_EQ(GetDefaultRecordPath(), "/users/ann/Velmo/MeetingRecords");
  EXPECT_THAT(GetPiloraMeetingDefaultRecordPath(),
              testing::AllOf(testing::StartsWith(client.folder), testing::EndsWith("/PiloraMeeting")));
  // The answer 1 is not S_OK, which is 0, so no path may be returned.
  client.Answer(windows::SHGetFolderPathW, 1);
  EXPECT_EQ(GetPiloraMeetingDefaultRecordPath(), "");

  // At 413 characters the path exceeds MAX_PATH, which is 260, so a buffer of that size would cut
  // it off.
  client.computer.executable = u"C:/" + std::u16string(400, u'x') + u"/velmo.exe";
  std::string executable, library;
  GetTranscodeExecuteFilePath(executable, library);
  EXPECT_EQ(executable, util::stringhelp::UnicodeToUtf8(client.computer.executable));
  EXPECT_THAT(library, testing::EndsWith("/transcode.dll"));
}

TEST(TranscodeError, MissingFilesOpenTheFolderAndOtherErrorsGoToTheCaller) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0x833B933A_id, "Cancel"}, {0x814440D3_id, "Open"}};
  auto page = std::make_shared<framework::StatefulViewModel>();
  platform_test::View& view = client.Show(page);
  std::vector<int> pressed;
  const auto show = [&](int code) {
    // This local is gone by the time a button is pressed, so the alert has to keep the video path
    // itself, not the pointer.
    const Variant error =
        VariantMap{{"result", code}, {"error_title", "T"}, {"message", "M"}, {"video_full_path", "d/v"}};
    const int64_t id = DoAlertTranscodeError(page.get(), &error, "Retry",
                                             [&](int64_t, int button, Variant*) { pressed.push_back(button); });
    EXPECT_EQ(id, client.alerts.back().id);
    EXPECT_TRUE(client.alerts.back().shown);
  };

  show(0);
  EXPECT_EQ(client.alerts.back().settings,
            Map(R"({"SetTitle": "T", "SetContent": "M", "SetTopMost": false, "SetType": 1,
      "SetFrozenMode": false, "SetNegativeText": "Cancel", "SetPositiveText": "Retry", "SetIndependentWindow": false})"));
  client.alerts.back().Press(UIViewModel::kPositive);
  // For code -9995 the positive button opens the folder instead of calling back. The negative one,
  // pressed first, does neither.
  show(-9995);
  client.alerts.back().Press(UIViewModel::kNegative);
  show(-9995);
  EXPECT_EQ(client.alerts.back().settings["SetPositiveText"], "Open");
  client.alerts.back().Press(UIViewModel::kPositive);
  // Without an error and a callback, the alert must still appear and withstand a press.
  DoAlertTranscodeError(page.get(), /*error=*/nullptr, "OK", /*callback=*/nullptr);
  client.alerts.back().Press(UIViewModel::kPositive);

  show(0);
  // Drops the view's and the test's reference to the page, so the press below must not reach the
  // callback.
  view.model.reset();
  page.reset();
  client.alerts.back().Press(UIViewModel::kPositive);

  // Of the five presses only the first reaches the caller, and only the third opens a folder.
  EXPECT_THAT(pressed, ElementsAre(UIViewModel::kPositive));
  EXPECT_THAT(client.Calls("system::OpenDirectory"), ElementsAre(Map(R"({"folder": "d/", "file": "d/v"})")));
}

}  // namespace
}  // namespace velmo_common::utils::record

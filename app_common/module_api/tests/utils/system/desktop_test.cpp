// Tests the helpers for the registry, displays, clipboard, start-up and window state.
#include <gtest/gtest.h>

#include "framework/models/window_state.h"
#include "module_api/utils/foundation/preferences.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/system/clipboard.h"
#include "module_api/utils/system/displays.h"
#include "module_api/utils/system/package_upgrade.h"
#include "module_api/utils/system/reboot.h"
#include "module_api/utils/system/registry.h"
#include "module_api/utils/system/startup.h"
#include "module_api/utils/system/window_state.h"
#include "module_api/utils/text/wide_text.h"
#include "testing/client.h"
#include "util/file.h"
#include "util/stringhelp.h"
#include "util/system.h"
#include "velmosdk/environment.h"
#include "windows/clipboard.h"

namespace velmo_common::utils::system {
namespace {

using Screens = std::map<std::string, std::string>;

TEST(Registry, TurnsAutoStartOnAndOff) {
  platform_test::Client client;
  bool enabled = true;
  GetAutoStartupValue(enabled);
  EXPECT_FALSE(enabled);

  client.computer.executable = u"C:/" + std::u16string(400, u'x') + u" y/velmo.exe";
  SetAutoStartupValue(true);
  GetAutoStartupValue(enabled);
  EXPECT_TRUE(enabled);
  EXPECT_EQ(
      GetRegValueByKey(windows::kHkeyCurrentUser, u"SOFTWARE\\Microsoft\\Windows\\CurrentVersion\\Run", u"ruxapp"),
      "\"" + util::stringhelp::UnicodeToUtf8(client.computer.executable) + "\"");

  SetAutoStartupValue(false);
  GetAutoStartupValue(enabled);
  EXPECT_FALSE(enabled);
}

TEST(Registry, CopiesTheInstallMark) {
  platform_test::Client client;
  constexpr char16_t kProduct[] = u"SOFTWARE\\Kavrel\\Velmo";
  windows::HKEY key;
  ResetInstallMark();  // The machine has no mark, so an empty one is written.
  ASSERT_EQ(windows::RegOpenKeyExW(windows::kHkeyCurrentUser, kProduct, windows::kKeyRead, &key), 0);
  uint32_t bytes = 99;
  EXPECT_EQ(windows::RegQueryValueExW(key, u"InstallTime", nullptr, &bytes), 0);
  EXPECT_EQ(bytes, 0u);
  windows::RegCloseKey(key);

  ASSERT_EQ(windows::RegCreateKeyExW(windows::kHkeyLocalMachine, kProduct, windows::kKeyAllAccess, &key), 0);
  windows::RegSetValueExW(key, u"InstallTime", windows::kRegSz, u"2025", 10);  // The size includes the NUL.
  windows::RegCloseKey(key);
  ResetInstallMark();
  EXPECT_EQ(GetRegValueByKey(windows::kHkeyCurrentUser, kProduct, u"InstallTime"), "2025");
}

TEST(WideText, ConvertsValidAndInvalidUtf8) {
  EXPECT_EQ(Utf8ToUnicode("a会😀"), u"a会😀");
  EXPECT_EQ(Utf8ToUnicode("a\xE4"), u"a\xFFFD");
  EXPECT_EQ(Utf8ToUnicode(""), u"");
}

TEST(Displays, UsesTheMonitorNameOrFallsBackToTheDeviceName) {
  platform_test::Client client;
  client.computer.monitors = {
      {{1, 0}, 0, 5, 1, u"\\\\.\\DISPLAY1", u"Desk", u"Generic"},
      {{2, 0}, 0, 5, 1, u"\\\\.\\DISPLAY2", u"Wall", u"Generic"},  // Same target id on another adapter.
      {{2, 0}, 1, 6, 1, u"\\\\.\\DISPLAY3", u"", u"Projector"},
      {{2, 0}, 2, 7, 3, u"\\\\.\\DISPLAY4", u"Skipped", u"Television"},
  };
  EXPECT_EQ(GetScreensInfo(), (Screens{{"\\\\.\\DISPLAY1", "Desk"},
                                       {"\\\\.\\DISPLAY2", "Wall"},
                                       {"\\\\.\\DISPLAY3", "Projector"},
                                       {"\\\\.\\DISPLAY4", "Television"}}));
  client.computer.monitors.resize(1);
  client.Answer(windows::QueryDisplayConfig, 5);
  EXPECT_EQ(GetScreensInfo(), (Screens{{"\\\\.\\DISPLAY1", "Generic"}}));
  client.computer.monitors.clear();
  EXPECT_EQ(GetScreensInfo(), Screens());
}

TEST(Clipboard, ReturnsTheTextIfAvailable) {
  platform_test::Client client;
  EXPECT_EQ(GetTextFromClipBoard(), u"");
  client.computer.clipboard = u"会议 123";
  EXPECT_EQ(GetTextFromClipBoard(), u"会议 123");
  EXPECT_EQ(client.Calls("windows::CloseClipboard").size(), 1u);
  client.Answer(windows::OpenClipboard, false);
  EXPECT_EQ(GetTextFromClipBoard(), u"");
}

TEST(EndOfTheProcess, SavesAllPreferencesFirst) {
  for (const auto& [end_process, exit_code] :
       {std::pair{Reboot, 2001u}, {package_upgrade::TerminateAppForUpgrade, 0u}}) {
    platform_test::Client client;
    InitializePreferences(client.folder);
    const auto named = Preferences::Open("named"), unused = Preferences::Open("unused");
    named->SetInt32("value", 1);
    Preferences::GetDefault()->SetInt32("value", 2);

    std::vector<unsigned> exit_codes;
    client.Answer(util::system::Terminate, [&](unsigned code) {
      exit_codes.push_back(code);
      for (const auto& [store, value] : {std::pair{named, 1}, {Preferences::GetDefault(), 2}}) {
        EXPECT_EQ(base::zkv::ZKV::Create(store->zkv()->GetPath(), {})->GetInt32("value", 0), value);
      }
    });
    end_process();
    EXPECT_EQ(exit_codes, std::vector{exit_code});
    EXPECT_FALSE(util::file::IsFileExist(base::zkv::ZKV::GetKeyFilePath(client.folder + "/unused")));
  }
}

TEST(Startup, OpensTheLogAndTheRuntime) {
  platform_test::Client client;
  const std::string folder = client.folder + "\\logs\\client";  // The client uses backslashes.
  base::log::SetLogLevel(1);
  ::InitLog(folder.c_str(), nullptr, nullptr);
  EXPECT_EQ(base::log::GetLogLevel(), 6);
  EXPECT_EQ(base::log::GetLogDir(), folder);
  EXPECT_TRUE(util::file::IsFileExist(folder + "\\velmo.log"));

  EXPECT_NE(::GetAppModuleRuntime(), nullptr);
  EXPECT_EQ(velmo_common::utils::GetAppModuleRuntime(), ::GetAppModuleRuntime());

  auto* runtime = GetAppQZModuleRuntime();
  EXPECT_EQ(GetAppQZModuleRuntime(), runtime);
  runtime->Init("ignored", true);
  EXPECT_EQ(runtime->GetAssets(),
            util::file::MakeChildDirPath(velmosdk::utils::environment::GetInstallDir(), "qzui/app"));
}

TEST(WindowState, ForwardsCallsToTheService) {
  using namespace window_state;
  platform_test::Client client;
  constexpr int kService = framework::module::kWindowStateService;
  EXPECT_TRUE(RegisterScheme("main", velmo::WindowState::StateType(3), 9));
  EXPECT_EQ(client.Calls(kService, models::window_state::kRegisterScheme)[0].ToString(), R"(["main",9,3])");

  int frame[] = {-1, -1, -1, -1};
  const auto query = [&] { return QueryWindowFrame("main", frame[0], frame[1], frame[2], frame[3]); };
  EXPECT_FALSE(query());
  EXPECT_EQ(frame[0], -1);
  client.Answer(kService, models::window_state::kGetWindowFrame, [](const Variant* arguments, Variant*) {
    for (int i = 3; i <= 6; ++i) (*Writable(arguments))[i] = i * 10;
    return false;  // The return value is ignored.
  });
  EXPECT_TRUE(query());
  EXPECT_EQ(frame[3], 60);

  const void* handler = &client;
  EXPECT_FALSE(QueryWindowHandler("main", &handler));
  EXPECT_EQ(handler, &client);
  client.Answer(kService, models::window_state::kGetWindowHandler, [&](const Variant* arguments, Variant*) {
    (*Writable(arguments))[8] = Variant(static_cast<const void*>(frame));
    return true;
  });
  EXPECT_TRUE(QueryWindowHandler("main", &handler));
  EXPECT_EQ(handler, frame);

  client.SetModel(kService, nullptr);
  EXPECT_FALSE(UnRegisterScheme("main", velmo::WindowState::StateType(3), 9));
  EXPECT_FALSE(query());
}

}  // namespace
}  // namespace velmo_common::utils::system

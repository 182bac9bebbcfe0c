#include "module_api/utils/diagnostics/vm_leak_monitor.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include "module_api/utils/foundation/alert.h"
#include "named_module.h"
#include "testing/client.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::vmleak {
namespace {

using base::variant::Variant;
using platform_test::Event;
using platform_test::Map;
using platform_test::View;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;
using velmosdk::IToolService;

constexpr auto kSetting = VMSceneName::kMeetingSetting;
constexpr auto kSchedule = VMSceneName::kScheduleMeeting;
constexpr VMLeakSceneReason kReason{2};
constexpr int64_t kCheckDelayMs = 1800;

struct Page : framework::UIViewModel {
  void OnViewAttached(const Variant*) override { work(); }
  void HandleAction(int, const Variant*) override { work(); }
  void OnViewDetached() override { work(); }
  std::function<void()> work = [] {};
};

Event Leak(const char* scene, const char* count, const char* list) {
  return {"vm_leak_monitor_report",
          {{"vm_leak_scene_name", scene},
           {"vm_leak_count", count},
           {"vm_leak_object_list", list},
           {"vm_leak_exit_reason", "2"}}};
}

Event SlowCall(const char* type, const char* action, const char* kind, const char* ms) {
  return {"e#vm_function_monitor_report",
          {{"vm_func_module_name", "settings"},
           {"vm_func_type", type},
           {"vm_func_action", action},
           {"vm_func_kind", kind},
           {"vm_func_duration", ms}}};
}

// The monitor lives as long as the process, so every test ends the scenes that it begins.
struct LeakMonitor : testing::Test {
  LeakMonitor() { client.Answer(&IToolService::IsLeakMonitorOn, true); }

  View& Show(int type, NamedModule* from) { return client.Show(std::make_shared<Page>(), Variant::Null(), type, from); }
  View& Show(int type) { return Show(type, &settings); }
  static std::function<void()>& WorkOf(View& view) { return static_cast<Page&>(*view.model).work; }
  void End(VMSceneName scene) {
    VmLeakEndScene(scene, kReason);
    client.Run(kCheckDelayMs);
  }

  NamedModule settings{"settings"}, nameless{nullptr};
  platform_test::Client client;
};

TEST_F(LeakMonitor, ReportsWhatWasCreatedInTheSceneAndOutlivesIt) {
  Show(1);
  VmLeakBeginScene(kSetting);
  Show(2).model.reset();
  View& released_late = Show(3);
  Show(34);
  Show(34);
  Show(5, &nameless);
  Show(6, nullptr);
  VmLeakEndScene(kSetting, kReason);
  Show(7);
  client.Run(kCheckDelayMs - 1);
  released_late.model.reset();
  EXPECT_THAT(client.events, IsEmpty());

  client.Run(1);
  EXPECT_THAT(client.events,
              ElementsAre(Leak("meeting_setting", "4", "(null_name_5)(null_runtime_6)(settings_34_34)")));
  EXPECT_THAT(client.TakeLog(),
              testing::Contains(
                  testing::MatchesRegex("meeting_settingptr: [0-9]+ module_name: settings type: 34 exit_reason: 2"))
                  .Times(2));
}

TEST_F(LeakMonitor, SeesAReleaseDuringAnInnerScene) {
  VmLeakBeginScene(VMSceneName::kJoinLeaveMeeting);
  View& outer = Show(1);
  VmLeakBeginScene(kSchedule);
  Show(2);
  outer.model.reset();
  End(kSchedule);
  End(VMSceneName::kJoinLeaveMeeting);
  EXPECT_THAT(client.events, ElementsAre(Leak("schedule_meeting", "1", "(settings_2)")));
  EXPECT_EQ(client.TakeLog().back(), "no leak find scene_name: Join_leave_meeting");
}

TEST_F(LeakMonitor, KeepsItsOwnCopyOfTheModuleName) {
  VmLeakBeginScene(kSetting);
  std::string name = "loaded";
  NamedModule module(name.c_str());
  Show(1, &module).Detach();
  name = "reused";
  End(kSetting);
  EXPECT_THAT(client.events, ElementsAre(Leak("meeting_setting", "1", "(loaded_1)")));
}

TEST_F(LeakMonitor, WarnsAboutUnbalancedScenes) {
  VmLeakEndScene(kSetting, kReason);
  VmLeakBeginScene(kSetting);
  Show(1);
  VmLeakBeginScene(kSetting);
  VmLeakBeginScene(VMSceneName{4});
  VmLeakEndScene(kSchedule, kReason);
  VmLeakEndScene(kSetting, kReason);
  VmLeakBeginScene(kSchedule);
  End(kSetting);
  End(kSchedule);
  EXPECT_THAT(client.events, IsEmpty());
  EXPECT_THAT(
      client.TakeLog(3),
      ElementsAre("delete empty stack scene_name: meeting_setting", "pop top repeat add scene_name: meeting_setting",
                  "delete not match scene_name: schedule_meeting top_scene_name: meeting_setting",
                  StartsWith("add failed deleting scene_name: meeting_setting "), "meeting_settingalready in deleting",
                  "delete empty stack scene_name: schedule_meeting"));
}

TEST_F(LeakMonitor, ReportsCallsThatTakeMoreThan100Ms) {
  View& view = Show(12);
  View& without_name = Show(13, &nameless);
  WorkOf(view) = [] { VmLeakBeginScene(kSetting); };
  view.Act(1);
  End(kSetting);

  WorkOf(view) = [&] { client.Run(100); };
  view.Act(1);
  WorkOf(view) = WorkOf(without_name) = [&] { client.Run(101); };
  view.Attach();
  view.Act(7);
  view.Detach();
  without_name.Detach();
  EXPECT_THAT(client.events, ElementsAre(SlowCall("12", "0", "2", "101"), SlowCall("12", "7", "1", "101"),
                                         SlowCall("12", "0", "3", "101")));
}

TEST_F(LeakMonitor, TimesNestedCallsSeparately) {
  VmLeakBeginScene(kSetting);
  End(kSetting);
  View &outer = Show(1), &inner = Show(1), &failing = Show(2);
  for (View* view : {&outer, &inner, &failing}) view->Detach();
  WorkOf(inner) = [&] { client.Run(110); };
  WorkOf(failing) = [] { throw std::runtime_error("failed"); };
  WorkOf(outer) = [&] {
    client.Run(50);
    inner.Act(7);
    EXPECT_ANY_THROW(failing.Act(7));
  };
  outer.Act(7);
  EXPECT_THAT(client.events, ElementsAre(SlowCall("1", "7", "1", "110"), SlowCall("1", "7", "1", "160")));
}

// The switch is read once per process, so each case runs in a new one.
TEST_F(LeakMonitor, StaysOffUnlessTheFirstSceneFindsTheSwitchOn) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  using velmosdk::utils::service::GetToolService;
  auto* tool_service = GetToolService();
  const std::function<void()> setups[] = {
      [&] { client.Answer(velmosdk::utils::version_util::IsPiloraVersion, true); },
      [&] { client.Answer(&IToolService::IsLeakMonitorOn, false); },
      [&] { client.Answer(GetToolService, nullptr); },
  };
  const auto count_reports_and_exit = [&] {
    VmLeakBeginScene(kSchedule);
    client.Answer(GetToolService, tool_service);
    client.Answer(&IToolService::IsLeakMonitorOn, true);
    VmLeakBeginScene(kSetting);
    Show(1);
    End(kSetting);
    std::filesystem::remove_all(client.folder);
    std::_Exit(static_cast<int>(client.events.size()));
  };
  for (const auto& setup : setups) EXPECT_EXIT((setup(), count_reports_and_exit()), testing::ExitedWithCode(0), "");
  EXPECT_EXIT(count_reports_and_exit(), testing::ExitedWithCode(1), "");
}

TEST(DialogFlag, ChangesOnceWhenAlertsOpenAndClose) {
  platform_test::Client client;
  const auto page = std::make_shared<Page>();
  client.Show(page);
  MakeAlert(page.get(), {"first"}).Show();
  MakeAlert(page.get(), {"second"}).Show();
  page->DisposeAlertAll();
  EXPECT_THAT(client.Calls("IToolService::SetDialogFlag"),
              ElementsAre(Map(R"({"flag": false})"), Map(R"({"flag": true})")));

  // An alert that opened without the service has not cleared the flag.
  auto* service = velmosdk::utils::service::GetToolService();
  client.Answer(velmosdk::utils::service::GetToolService, nullptr);
  MakeAlert(page.get(), {"third"}).Show();
  client.Answer(velmosdk::utils::service::GetToolService, service);
  page->DisposeAlertAll();
  EXPECT_EQ(client.Calls("IToolService::SetDialogFlag").size(), 2u);
}

}  // namespace
}  // namespace velmo_common::utils::vmleak

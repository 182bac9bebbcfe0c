#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "framework/models/settings.h"
#include "module_api/ptracker/ptracker_api.h"
#include "module_api/ptracker/ptracker_utils.h"
#include "named_module.h"
#include "testing/client.h"
#include "util/deviceinfo.h"
#include "velmosdk/services.h"

namespace ptracker {
namespace {

using base::variant::Variant;
using platform_test::Event;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using velmosdk::IDynamicResDelegate;

constexpr char kEnabled[] = "ptracker.ptracker_enable_ability";
constexpr char kLastDir[] = "ptracker.last_resource_dir";
constexpr char kLastVersion[] = "ptracker.last_resource_version";
constexpr char kPassedLimit[] = "e#home_page#event_tracking_pass_limit#exposure";
constexpr char kVersion[] = "5.2.3.4";

// Returns a configuration that reports visits of page 12 as `event`.
std::string PageConfig(const std::string& event, const std::string& begin_version = "") {
  return R"([{"page_hash": ["12"], "elements": [], "event_code": ")" + event + R"(", "begin_version": ")" +
         begin_version + "\"}]";
}

struct ViewTracking : testing::Test {
  ViewTracking() {
    client.Answer(util::deviceinfo::GetFileVersion, kVersion);
    client.settings[kEnabled] = true;
    InitPTrackerConfig();
  }
  ~ViewTracking() override { UninitInterceptor(); }

  // Writes `config` to a new folder and returns the folder.
  std::string Write(const std::string& config) {
    const std::string folder = client.folder + "/" + std::to_string(++folders);
    std::filesystem::create_directory(folder);
    std::ofstream(folder + "/ptracker.json") << config;
    return folder;
  }
  int FinishDownload(const char* folder, int state = 0) {
    return client.Tell<IDynamicResDelegate>([&](auto& it) { it.OnDynamicResUpdateComplete(state, folder); },
                                            "visual_tracking_conf");
  }
  void Load(const std::string& config) {
    InitInterceptor();
    FinishDownload(Write(config).c_str());
    client.Run();
  }

  platform_test::View& Show(int type, const char* module = "home") {
    runtime = NamedModule(module);
    return client.Show(std::make_shared<framework::UIViewModel>(), Variant::Null(), type, &runtime);
  }

  // Both return the names of the events that the call causes.
  std::vector<std::string> Visit(int type = 12, const char* module = "home") {
    Show(type, module);
    return TakeEvents();
  }
  std::vector<std::string> Act(int type, int action) {
    auto& view = Show(type);
    client.events.clear();
    view.Act(action);
    return TakeEvents();
  }
  std::vector<std::string> TakeEvents() {
    std::vector<std::string> names;
    for (const Event& event : std::exchange(client.events, {})) names.push_back(event.name);
    return names;
  }

  NamedModule runtime{nullptr};
  platform_test::Client client;
  int folders = 0;
};

TEST_F(ViewTracking, ReportsVisitsAndActionsOfExactlyTheListedPairs) {
  Load(R"([{"page_hash": ["12", "-3"], "event_code": "page", "elements": [
             {"element_page_hash": ["12", "13"], "element_hash": ["7", "8"], "event_code": "click"}]}])");
  auto& view = Show(12);
  view.Act(7);
  view.Act(9);
  view.Detach();
  const auto event = [](const char* name, const char* element) {
    return Event{name,
                 {{"page_hash", "12"}, {"element_hash", element}, {"is_visualization", "1"}, {"c_cpu_arch", "x86"}}};
  };
  EXPECT_THAT(std::exchange(client.events, {}), ElementsAre(event("page", ""), event("click", "7")));

  EXPECT_THAT(Act(13, 8), ElementsAre("click"));
  EXPECT_THAT(Visit(-3), ElementsAre("page"));
  EXPECT_THAT(Visit(13), IsEmpty());
  EXPECT_THAT(Act(1, 27), IsEmpty());
  EXPECT_THAT(Visit(127), IsEmpty());
  EXPECT_THAT(client.TakeLog(),
              Contains("<ptracker> add config:begin_version= event_code=click map_key=127 page_hash=12 ele_hash=7"));
}

TEST_F(ViewTracking, SkipsOnlyTheMalformedEntries) {
  Load(R"([{"page_hash": [1, "2", "3"], "event_code": "first", "begin_version": 9, "elements": {}},
           {"page_hash": ["4"], "elements": [
             {"element_hash": ["7"], "event_code": "no page"},
             {"element_page_hash": ["", 5, "4"], "element_hash": ["8"], "event_code": "click"},
             {"element_page_hash": ["4"], "element_hash": {"a": "9"}, "event_code": "no list"}]},
           null,
           {"page_hash": ["3"], "event_code": "later", "elements": []}])");
  const std::string invalid = "<ptracker> json data invalidate with ";
  EXPECT_THAT(client.TakeLog(3),
              testing::UnorderedElementsAre(invalid + "page_hash", invalid + "elements", invalid + "element_page_hash",
                                            invalid + "element_page_hash empty", invalid + "element_page_hash",
                                            invalid + "elements"));
  EXPECT_THAT(Visit(1), IsEmpty());
  EXPECT_THAT(Visit(2), ElementsAre("first"));
  EXPECT_THAT(Visit(3), ElementsAre("later"));
  EXPECT_THAT(Visit(4), IsEmpty());
  EXPECT_THAT(Act(4, 7), IsEmpty());
  EXPECT_THAT(Act(4, 8), ElementsAre("click"));
}

TEST_F(ViewTracking, ReportsOnlyFromTheBeginVersionOn) {
  const std::pair<const char*, bool> cases[] = {{"5.1.9", true},     {"5.2", true},  {"5.2.3.4", true},
                                                {"5.2.3.4.9", true}, {"4.x", true},  {"5.2.3.10", false},
                                                {"5.3.0", false},    {"5.x", false}, {"5..1", false}};
  for (const auto& [version, reported] : cases) {
    Load(PageConfig("page", version));
    EXPECT_EQ(Visit().size(), reported ? 1u : 0u) << version;
  }
}

TEST_F(ViewTracking, ObeysTheSwitchTheIgnoreListAndUninit) {
  Load(PageConfig("page"));
  InitInterceptor();
  EXPECT_THAT(Visit(12, nullptr), ElementsAre("page"));
  for (const char* module : {"atg_test", "debug_assistant", "crash_prompt", "web_share"})
    EXPECT_THAT(Visit(12, module), IsEmpty()) << module;

  client.settings[kEnabled] = false;
  EXPECT_THAT(Visit(), IsEmpty());
  client.settings[kEnabled] = true;
  UninitInterceptor();
  EXPECT_THAT(Visit(), IsEmpty());

  InitInterceptor();
  client.Run();
  EXPECT_THAT(Visit(), ElementsAre("page"));
  EXPECT_EQ(client.Calls("IDynamicResService::Request").size(), 2u);
  EXPECT_THAT(client.Calls(models::settings::kReadSettingB), IsEmpty());
}

TEST(ViewTrackingIgnoreList, IsEmptyUntilInitialized) {
  platform_test::Client client;
  NamedModule runtime("crash_prompt");
  EXPECT_TRUE(CheckPTrackerIgnored(12, 7, &runtime));
  InitPTrackerConfig();
  EXPECT_FALSE(CheckPTrackerIgnored(12, 7, &runtime));
}

TEST_F(ViewTracking, LoadsNothingWhileSwitchedOff) {
  client.settings.erase(kEnabled);
  InitInterceptor();
  EXPECT_THAT(client.Calls("IDynamicResService::Request"), IsEmpty());

  UninitInterceptor();
  client.settings[kEnabled] = true;
  InitInterceptor();
  client.settings[kEnabled] = false;
  Load(PageConfig("page"));
  EXPECT_EQ(client.settings.count(kLastDir), 0u);
}

TEST_F(ViewTracking, UsesTheLastDownloadWithoutAnyService) {
  client.Answer(velmosdk::utils::service::GetDynamicResService, nullptr);
  client.Answer(velmosdk::utils::service::GetAbilityConfigService, nullptr);
  client.Answer(velmosdk::utils::service::GetRealtimeConfigureService, nullptr);
  client.settings[kLastDir] = Write(PageConfig("local"));
  InitInterceptor();
  client.Run();
  EXPECT_THAT(Visit(), ElementsAre("local"));
}

TEST_F(ViewTracking, ParsesTheSameFolderAgainOnlyAfterAClientUpdate) {
  Load(PageConfig("old"));
  const std::string folder = client.folder + "/1";
  EXPECT_EQ(client.settings[kLastDir], folder);
  std::ofstream(folder + "/ptracker.json") << PageConfig("new");

  FinishDownload((folder + "\\").c_str());
  client.Run();
  EXPECT_THAT(Visit(), ElementsAre("old"));

  client.settings[kLastVersion] = "5.1.0.0";
  FinishDownload((folder + "\\").c_str());
  client.Run();
  EXPECT_THAT(Visit(), ElementsAre("new"));
  EXPECT_EQ(client.settings[kLastDir], folder);
  EXPECT_EQ(client.settings[kLastVersion], kVersion);
}

TEST_F(ViewTracking, KeepsTheConfigurationUntilADownloadHasParsed) {
  Load(PageConfig("old"));
  const auto settings = client.settings;
  const std::pair<std::string, int> failures[] = {
      {Write("[{"), 0}, {Write("{}"), 0}, {client.folder, 0}, {Write("[]"), 1}};
  for (const auto& [folder, state] : failures) {
    FinishDownload(folder.c_str(), state);
    client.Run();
  }
  FinishDownload(nullptr);
  FinishDownload(Write("[]").c_str());
  EXPECT_THAT(Visit(), ElementsAre("old"));
  EXPECT_EQ(client.settings, settings);

  client.Run();
  EXPECT_THAT(Visit(), IsEmpty());
  EXPECT_NE(client.settings, settings);
}

TEST_F(ViewTracking, OnlyAValidDownloadReplacesALoadThatIsStillRunning) {
  client.settings[kLastDir] = Write(PageConfig("last"));
  InitInterceptor();
  FinishDownload(Write("[{").c_str());
  client.Run();
  EXPECT_THAT(Visit(), ElementsAre("last"));

  const std::string folder = Write(PageConfig("old"));
  FinishDownload(folder.c_str());
  FinishDownload(Write("{}").c_str());
  client.Run();
  EXPECT_THAT(Visit(), ElementsAre("old"));
  EXPECT_EQ(client.settings[kLastDir], folder);
}

TEST_F(ViewTracking, SilencesAnEventForGoodAfterTheLimit) {
  Load(PageConfig("page"));
  for (int i = 0; i < 25; ++i) Show(12);
  EXPECT_EQ(client.events.back(), (Event{kPassedLimit, {{"pass_limit_event_code", "page"}}}));
  EXPECT_THAT(TakeEvents(), testing::AllOf(testing::SizeIs(22), Contains("page").Times(21)));

  client.Run(60'000);
  client.SetSwitch("visual_tracker", "ptracker_limit_count", 100);
  Load(PageConfig("page"));
  EXPECT_THAT(Visit(), IsEmpty());
  Load(PageConfig("other"));
  EXPECT_THAT(Visit(), ElementsAre("other"));
}

TEST_F(ViewTracking, CountsInFixedWindows) {
  client.settings["ptracker.ptracker_limit_count"] = 2;
  client.settings["ptracker.ptracker_duration"] = 8;
  Load(PageConfig("page"));
  for (int ms : {0, 8000, 1000, 4000}) {
    client.Run(ms);
    EXPECT_THAT(Visit(), ElementsAre("page")) << ms;
  }
  client.Run(4000);
  EXPECT_THAT(Visit(), ElementsAre("page", kPassedLimit));
}

TEST_F(ViewTracking, TakesValidLimitsFromTheServer) {
  Load(PageConfig("page"));
  client.SetSwitch("visual_tracker", "ptracker_limit_count", 0);
  client.SetSwitch("visual_tracker", "ptracker_duration", -1);
  EXPECT_EQ(client.settings["ptracker.ptracker_limit_count"], 20);
  EXPECT_EQ(client.settings["ptracker.ptracker_duration"], 5);

  client.SetSwitch("visual_tracker", "ptracker_limit_count", 1);
  client.SetSwitch("visual_tracker", "ptracker_duration", 60);
  Visit();
  client.Run(60'000);
  EXPECT_THAT(Visit(), ElementsAre("page", kPassedLimit));
}

TEST_F(ViewTracking, ShutdownRemovesTheDelegatesAndDropsAPendingLoad) {
  InitInterceptor();
  EXPECT_EQ(client.Tell<velmosdk::IRealtimeConfigureValueDelegate>([](auto&) {}, "ptracker_enable"), 1);
  FinishDownload(Write(PageConfig("page")).c_str());
  client.Shutdown();
  client.Run();
  EXPECT_EQ(client.settings.count(kLastDir), 0u);
  EXPECT_EQ(FinishDownload(nullptr), 0);
  EXPECT_EQ(client.Tell<velmosdk::IAbilityConfigDelegate>([](auto&) {}), 0);
  EXPECT_EQ(client.Tell<velmosdk::IRealtimeConfigureValueDelegate>([](auto&) {}), 0);
  EXPECT_THAT(Visit(), IsEmpty());
}

}  // namespace
}  // namespace ptracker

#include "module_api/utils/diagnostics/custom_error_report_manager.h"

#include <gmock/gmock.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <map>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "base/analytics.h"
#include "base/log.h"
#include "framework/interceptor.h"
#include "framework/models/application.h"
#include "testing/client.h"
#include "util/crypto.h"
#include "util/deviceinfo.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::customreport {
namespace {

using namespace velmosdk::utils;
using base::variant::VariantMap;
using models::application::kSetCrashUserData;
using models::application::kUploadCustomError;
using platform_test::Event;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using Params = std::map<std::string, std::string>;
using StackHandler = std::function<void(std::string, Params)>;

constexpr char kGroup[] = "meeting-ability";
constexpr int64_t kMinute = 60'000;

void Log(const std::string& function, const std::string& text = "text", int line = 1, int level = 1) {
  base::log::PrintLog("", "file.cpp", line, std::string(function), level, std::string(text));
}

// Runs `work` on several threads, and `meanwhile` on this one.
void RunOnThreads(int count, const std::function<void()>& work, const std::function<void()>& meanwhile) {
  std::vector<std::thread> threads;
  for (int i = 0; i < count; ++i) threads.emplace_back(work);
  meanwhile();
  for (auto& thread : threads) thread.join();
}

struct ErrorReports : testing::Test {
  ErrorReports() {
    client.Answer(environment::Branch, "a/release/5.2");
    client.Answer(environment::ZorvBuildId, "build");
    client.Answer(environment::ZorvJobId, "job");
    client.Answer(performance::DumpCurrentThreadStack, "stack");
    client.Answer(performance::SetCustomEventErrorReportDelegate,
                  [this](StackHandler handler) { platform_handler = handler; });
    client.Answer(framework::SetCustomEventDelegate, [this](const std::string& kind, StackHandler handler) {
      if (kind == "MultiThread") framework_handler = handler;
      return true;
    });
    client.Answer(&velmosdk::IToolService::SetCustomErrorCallback, [this](auto callback) { tool_callback = callback; });
  }

  void Configure(const std::string& text) { client.SetSwitch(kGroup, "faultrix_custom_error_report", text); }
  void AllowStacks(int count) { Configure(R"({"enable_report": true, "max_count": )" + std::to_string(count) + "}"); }
  void StartLogReports() {
    manager->Init();
    client.SetSwitch(kGroup, "enable_pharos_report", true);
  }

  // Returns the number of uploads since the last call.
  size_t TakeUploads() {
    client.Run();
    const size_t count = client.Calls(kUploadCustomError).size();
    client.calls.clear();
    return count;
  }
  size_t TryLimitedReports(int count) {
    for (int i = 0; i < count; ++i) manager->ReportCurrentThreadStackWithLimit("name", {});
    return TakeUploads();
  }

  StackHandler platform_handler, framework_handler;
  velmosdk::IToolService::CustomErrorCallback tool_callback;
  platform_test::Client client;
  CustomErrorReportManager* manager = CustomErrorReportManager::SharedInstance();
};

TEST_F(ErrorReports, DoNothingInTheInternationalEdition) {
  client.Answer(version_util::IsPiloraVersion, true);
  client.Answer(environment::Branch, "main");
  StartLogReports();
  AllowStacks(1);
  manager->ReportCurrentThreadStackDirect("name", {});
  Log("f");
  EXPECT_THAT(client.Calls(kSetCrashUserData), IsEmpty());
  EXPECT_EQ(TryLimitedReports(1), 0u);
  EXPECT_THAT(client.events, IsEmpty());
  EXPECT_FALSE(tool_callback);
}

TEST_F(ErrorReports, AreUploadedFromTheMainThread) {
  manager->Init();
  std::thread([&] {
    tool_callback("tool", "session", "extra", "tool stack");
    manager->ReportCurrentThreadStackDirect("direct", {{"b", "2"}, {"a", "1"}});
  }).join();
  EXPECT_THAT(client.Calls(kUploadCustomError), IsEmpty());

  client.Answer(performance::DumpCurrentThreadStack, "too late");
  client.Run();
  EXPECT_THAT(
      client.Calls(kUploadCustomError),
      ElementsAre(Map(R"({"error_name": "tool", "extra_msg": "extra", "perf_session_id": "session", "extra_data":
                                  {"stack": "tool stack", "zorv_build_id": "build", "zorv_job_id": "job"}})"),
                  Map(R"({"error_name": "direct", "extra_msg": "a=1;b=2;", "perf_session_id": "", "extra_data":
                                  {"stack": "stack", "zorv_build_id": "build", "zorv_job_id": "job"}})")));
}

TEST_F(ErrorReports, BudgetIsSetOnlyWhenTheSwitchTurnsOn) {
  AllowStacks(3);
  EXPECT_EQ(TryLimitedReports(1), 0u);
  manager->Init();
  framework_handler("name", {});
  platform_handler("name", {});
  EXPECT_EQ(TakeUploads(), 2u);

  AllowStacks(9);
  EXPECT_EQ(TryLimitedReports(5), 1u);

  Configure(R"({"enable_report": false})");
  Configure(R"({"enable_report": true, "max_count": "3"})");
  EXPECT_EQ(TryLimitedReports(1), 0u);
}

TEST_F(ErrorReports, BadOrMissingConfigurationSwitchesStacksOff) {
  manager->Init();
  for (const char* text : {"", "{", "[]", R"({"enable_report": 1})", R"({"enable_report": false, "max_count": 5})"}) {
    AllowStacks(5);
    EXPECT_EQ(TryLimitedReports(1), 1u) << text;
    Configure(text);
    EXPECT_EQ(TryLimitedReports(1), 0u) << text;
    EXPECT_FALSE(platform_handler || framework_handler) << text;
  }

  AllowStacks(5);
  manager->OnAbilityConfigChanged({});
  EXPECT_EQ(TryLimitedReports(1), 1u);
  client.SetSwitch(kGroup, "another_item", 1);
  EXPECT_EQ(TryLimitedReports(1), 0u);
}

TEST_F(ErrorReports, DevelopmentBuildsGiveTheCrashReporterAnId) {
  base::log::SetLogDir(client.folder.c_str());
  const std::string path = client.folder + "/crash_uuid.txt";
  manager->Init();
  client.Run();
  EXPECT_FALSE(std::filesystem::exists(path));
  client.Shutdown();

  client.Answer(environment::Branch, "main");
  client.Answer(util::deviceinfo::GetUniqueDeviceId, "device");
  client.computer.time_zone = "Asia/Tokyo";
  client.SetClock(1735787045006, 1);  // 2025-01-02 03:04:05.006 UTC.
  std::ofstream(path) << std::string(100, 'x');
  for (int i = 0; i < 2; ++i) CustomErrorReportManager::SharedInstance()->Init();
  client.Run();

  const std::string id = util::crypto::Md5("device_20250102120405006");
  const VariantMap data{{"custom_uuid", id}, {"zorv_build_id", "build"}, {"zorv_job_id", "job"}};
  EXPECT_THAT(client.Calls(kSetCrashUserData), ElementsAre(VariantMap{{"user_data", data}}));
  std::ifstream file(path);
  EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}), id);
}

TEST_F(ErrorReports, CrashIdIsNotWrittenWithoutALogFolder) {
  const auto old_path = std::filesystem::current_path();
  std::filesystem::current_path(client.folder);
  client.Answer(environment::Branch, "main");
  manager->Init();
  client.Run();
  EXPECT_FALSE(std::filesystem::exists("crash_uuid.txt"));
  EXPECT_EQ(client.Calls(kSetCrashUserData).size(), 1u);
  std::filesystem::current_path(old_path);
}

TEST_F(ErrorReports, LogReportNamesTheMostFrequentOfTheFirstTenFaults) {
  StartLogReports();
  Log("first");
  ASSERT_EQ(client.events.size(), 1u);

  for (int i = 0; i < 10; ++i) Log("f" + std::to_string(i), "first text", 40 + i);
  Log("f4", "second text", 99);
  for (int i = 0; i < 3; ++i) Log("eleventh");
  Log("f5", "only a warning", 1, /*level=*/3);
  client.Run(5 * kMinute - 1);
  Log("f4");
  ASSERT_EQ(client.events.size(), 1u);

  client.Run(1);
  Log("eleventh");
  EXPECT_EQ(client.events.back(), (Event{"e#client_logfault_report",
                                         {{"logfault_src", "file.cpp"},
                                          {"logfault_func", "f4"},
                                          {"logfault_line", "44"},
                                          {"logfault_content", "first text"},
                                          {"logfault_count", "16"},
                                          {"c_cpu_arch", "x86"}}}));
  EXPECT_EQ(client.TakeLog(1).size(), 17u);
}

TEST_F(ErrorReports, LogReportsFollowTheServersSwitchAndTimeSpan) {
  StartLogReports();
  client.SetSwitch(kGroup, "pharos_report_time_span", 2);
  client.SetSwitch(kGroup, "pharos_report_time_span", 0);
  for (int minute = 0; minute < 3; ++minute, client.Run(kMinute)) Log("f");
  ASSERT_EQ(client.events.size(), 2u);
  EXPECT_EQ(client.events[1].properties["logfault_count"], "2");

  client.SetSwitch(kGroup, "enable_pharos_report", false);
  client.Run(10 * kMinute);
  Log("f");
  EXPECT_EQ(client.events.size(), 2u);
}

TEST_F(ErrorReports, LogReportIsSentOutsideTheLockAndIgnoresItsOwnErrors) {
  std::vector<std::string> counts;
  client.Answer(base::analytics::LogEventWithProperties, [&](const std::string&, const Params& properties) {
    counts.push_back(properties.at("logfault_count"));
    Log("sender");
    std::thread([] { Log("other thread"); }).join();
  });
  StartLogReports();
  Log("f");
  client.Run(5 * kMinute);
  Log("f");
  EXPECT_THAT(counts, ElementsAre("1", "2"));
}

TEST_F(ErrorReports, ThreadsShareOneBudgetAndLoseNoError) {
  constexpr int kThreads = 4, kRounds = 50, kBudget = 120;
  StartLogReports();
  AllowStacks(kBudget);
  const auto work = [&] {
    for (int i = 0; i < kRounds; ++i) {
      Log("f");
      platform_handler("name", {});
    }
  };
  RunOnThreads(kThreads, work, [&] { AllowStacks(kBudget); });
  EXPECT_EQ(TakeUploads(), size_t{kBudget});

  client.Run(5 * kMinute);
  Log("f");
  ASSERT_EQ(client.events.size(), 2u);
  EXPECT_EQ(client.events[1].properties["logfault_count"], std::to_string(kThreads * kRounds));
}

TEST_F(ErrorReports, DestructionUnhooksEverythingWhileHooksAreRunning) {
  auto own = std::make_unique<CustomErrorReportManager>();
  manager = own.get();
  StartLogReports();
  AllowStacks(1'000'000);
  const StackHandler kept_handler = platform_handler;

  std::atomic<int> rounds{0};
  std::atomic<bool> destroyed{false};
  const auto work = [&] {
    for (; !destroyed; ++rounds) {
      Log("f");
      kept_handler("name", {});
    }
  };
  RunOnThreads(2, work, [&] {
    while (rounds < 10) std::this_thread::yield();
    own.reset();
    destroyed = true;
  });
  EXPECT_FALSE(platform_handler || framework_handler || tool_callback);
  EXPECT_EQ(client.Tell<velmosdk::IAbilityConfigDelegate>([](auto&) {}), 0);

  TakeUploads();
  client.events.clear();
  client.Run(5 * kMinute);
  Log("f");
  kept_handler("name", {});
  EXPECT_THAT(client.events, IsEmpty());
  EXPECT_EQ(TakeUploads(), 0u);
}

}  // namespace
}  // namespace velmo_common::utils::customreport

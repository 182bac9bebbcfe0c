#include <gmock/gmock.h>

#include <atomic>
#include <cstdlib>
#include <iostream>
#include <memory>
#include <thread>

#include "base/async.h"
#include "base/log.h"
#include "base/scope_singleton.h"
#include "base/threading.h"
#include "testing/client.h"
#include "velmosdk/services.h"

namespace base {
namespace {

using testing::ElementsAre;
using threading::LooperThread;

void Post(threading::Looper* looper, std::function<void()> task) { looper->PostTask(std::move(task), BASE_HERE); }

TEST(Shutdown, StopsThreadsThenHooksThenSingletons) {
  platform_test::Client client(platform_test::Client::kRealTime);
  for (int round = 0; round < 2; ++round) {
    std::vector<std::string> steps;
    std::atomic<bool> runs{false};
    log::AddLogPreInterceptorFunction([&](const log::LogInfo& line) {
      steps.push_back("hook: " + line.text);
      return false;
    });
    auto print = [](const char* text) { log::PrintLog("", "", 0, "", 6, text); };
    RegisterScopeSingleton(nullptr, [&] { steps.push_back("first singleton"); });
    RegisterScopeSingleton(nullptr, [&] {
      steps.push_back("second singleton");
      print("not hooked any more");
      RegisterScopeSingleton(nullptr, [&] { steps.push_back("made meanwhile"); });
    });

    Post(LooperThread::WorkerLooper(), [&] {
      runs = true;
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
      print("running task");
      Post(LooperThread::MainLooper(), [] { ADD_FAILURE() << "posted during the shutdown"; });
    });
    auto log_and_post = [&](void*) {  // a dropped task's captures may log and post when destroyed
      print("dropped task");
      Post(LooperThread::WorkerLooper(), [] { ADD_FAILURE() << "posted during the shutdown"; });
    };
    Post(LooperThread::WorkerLooper(), [held = std::shared_ptr<void>(nullptr, log_and_post)] { ADD_FAILURE(); });
    while (!runs) std::this_thread::yield();

    client.Shutdown();
    EXPECT_THAT(steps, ElementsAre("hook: running task", "hook: dropped task", "second singleton", "made meanwhile",
                                   "first singleton"));
    client.Run(1);

    bool again = false;
    Post(LooperThread::MainLooper(), [&] { again = true; });
    client.Run();
    EXPECT_TRUE(again);
  }
}

// A static object that is destroyed after the shutdown at exit, and still uses the platform in its destructor.
struct LateUser {
  ~LateUser() {
    log::PrintLog("", "", 0, "", 6, "late line");
    Post(LooperThread::WorkerLooper(), [] { std::cerr << "late task ran, "; });
    velmosdk::utils::service::GetPlatformService()->CancelTimer(1);
    RegisterScopeSingleton(nullptr, [] { std::cerr << "late singleton"; });
    std::cerr << "static object" << (threading::ThreadLocal::GetValue("value") ? " with its thread's value, " : ", ");
  }
  std::unique_ptr<threading::Timer> timer = threading::CreateTimer(
      LooperThread::WorkerLooper(), [] {}, Location());
};

TEST(ShutdownDeathTest, RunsBeforeStaticDestructors) {
  testing::GTEST_FLAG(death_test_style) = "threadsafe";
  auto run_and_exit = [] {
    static LateUser late_user;
    log::AddLogPreInterceptorFunction([](const log::LogInfo& line) {
      std::cerr << line.text << ", ";
      return false;
    });
    threading::ThreadLocal::SetValue("value", &late_user, nullptr);
    RegisterScopeSingleton(nullptr, [] { std::cerr << "singleton, "; });
    static std::atomic<bool> runs{false};
    Post(LooperThread::WorkerLooper(), [] {
      runs = true;
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
      log::PrintLog("", "", 0, "", 6, "running task");
    });
    late_user.timer->Start(1, /*repeat=*/true);
    while (!runs) std::this_thread::yield();
    std::exit(0);
  };
  EXPECT_EXIT(run_and_exit(), testing::ExitedWithCode(0),
              "running task, singleton, static object with its thread's value, late singleton");
}

TEST(ShutdownDeathTest, RemovesLogHookBeforeItsStaticObjectsAreDestroyed) {
  testing::GTEST_FLAG(death_test_style) = "threadsafe";
  auto run_and_exit = [] {
    struct LastWriter {
      ~LastWriter() { log::PrintLog("", "", 0, "", 6, "last line"); }
    };
    static LastWriter last_writer;
    static std::string seen(100, 'x');  // destroyed before the last line is logged
    log::AddLogPreInterceptorFunction([](const log::LogInfo& line) {
      seen += line.text;
      std::cerr << "hook saw " << line.text;
      return false;
    });
    log::PrintLog("", "", 0, "", 6, "a line");
    std::exit(0);
  };
  EXPECT_EXIT(run_and_exit(), testing::ExitedWithCode(0), "hook saw a line$");
}

}  // namespace
}  // namespace base

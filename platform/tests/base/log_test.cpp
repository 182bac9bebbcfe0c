#include "base/log.h"

#include <gmock/gmock.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <sstream>
#include <thread>

#include "testing/client.h"

namespace base::log {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

void Print(const std::string& text, int level = 6) {
  PrintLog("", "file.cpp", 12, "Function", level, std::string(text));
}

TEST(Log, WritesToTheLogFile) {
  platform_test::Client client;
  const std::string folder = client.folder + "/log";
  Print("before there is a file");
  SetLogDir(folder.c_str());
  EXPECT_EQ(GetLogDir(), folder);
  InitializeLogger();
  Print("one {} line");
  InitializeLogger();
  PrintLog("tag", "other.cpp", 7, "Other", 1, "an error");

  std::stringstream content;
  for (const auto& file : std::filesystem::directory_iterator(folder)) content << std::ifstream(file.path()).rdbuf();
  EXPECT_THAT(content.str(), AllOf(HasSubstr("2025-01-01 00:00:00"), HasSubstr("file.cpp:12 Function one {} line\n"),
                                   HasSubstr("other.cpp:7 Other [tag] an error\n")));
  EXPECT_THAT(client.TakeLog(), ElementsAre("before there is a file", "one {} line", "an error"));
}

TEST(LogHooks, ReceiveEveryLineAndCanSuppressIt) {
  platform_test::Client client;
  std::mutex held;  // not recursive, so the test hangs if the hook is called for its own lines
  AddLogPreInterceptorFunction([&](const LogInfo& line) {
    std::lock_guard guard(held);
    Print("hook saw " + line.text);
    AddLogPreInterceptorFunction([](const LogInfo&) { return false; });
    return line.level == 1;
  });
  Print("trace");
  Print("error", 1);
  EXPECT_THAT(client.TakeLog(), ElementsAre("hook saw trace", "trace", "hook saw error"));

  client.Shutdown();
  Print("alone");
  EXPECT_EQ(client.log.back().text, "alone");
}

TEST(RealThreads, ShutdownWaitsForRunningLogHook) {
  platform_test::Client client(platform_test::Client::kRealTime);
  std::atomic<bool> runs{false}, over{false};
  AddLogPreInterceptorFunction([&](const LogInfo&) {
    runs = true;
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    over = true;
    return false;
  });
  std::thread writer([] { Print("line"); });
  while (!runs) std::this_thread::yield();
  client.Shutdown();
  EXPECT_TRUE(over);
  writer.join();
}

}  // namespace
}  // namespace base::log

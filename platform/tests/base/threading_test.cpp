#include "base/threading.h"

#include <gmock/gmock.h>

#include <atomic>
#include <future>
#include <string>
#include <thread>
#include <vector>

#include "testing/client.h"
#include "util/time.h"
#include "velmosdk/services.h"

namespace base::threading {
namespace {

using testing::ElementsAre;
using util::time::GetTickTimestampMsec;

TEST(Loopers, RunTasksInOrderOfDueTime) {
  platform_test::Client client;
  const uint64_t start = GetTickTimestampMsec();
  std::vector<std::string> ran;
  auto post = [&](Looper* looper, std::string name, int64_t delay) {
    looper->PostTask(
        [&ran, looper, name, start] {
          EXPECT_EQ(LooperThread::CurrentLooper(), looper);
          ran.push_back(name + "@" + std::to_string(GetTickTimestampMsec() - start));
        },
        BASE_HERE, delay);
  };
  post(LooperThread::MainLooper(), "late", 20);
  post(LooperThread::WorkerLooper(), "worker", 10);
  post(LooperThread::FileLooper(), "file", 10);
  post(LooperThread::MainLooper(), "now", 0);
  auto timer = CreateTimer(
      LooperThread::MainLooper(), [&] { post(LooperThread::MainLooper(), "by timer", 0); }, BASE_HERE);
  timer->Start(8, /*repeat=*/true);

  EXPECT_TRUE(client.Step());
  EXPECT_FALSE(client.Step());
  EXPECT_THAT(ran, ElementsAre("now@0"));
  client.Run(19);
  EXPECT_THAT(ran, ElementsAre("now@0", "by timer@8", "worker@10", "file@10", "by timer@16"));
  EXPECT_EQ(GetTickTimestampMsec(), start + 19);
  EXPECT_EQ(LooperThread::CurrentLooper(), LooperThread::MainLooper());
}

// Lets one test cover both kinds of timer.
struct TimerKind {
  const char* name;

  // Starts a timer that runs until the returned handle is released.
  std::function<std::shared_ptr<void>(std::function<void()> task, bool repeat)> start;
};
const TimerKind kTimerKinds[] = {
    {"of a looper",
     [](auto task, bool repeat) {
       std::shared_ptr<Timer> timer = CreateTimer(LooperThread::MainLooper(), task, BASE_HERE);
       timer->Start(10, repeat);
       return timer;
     }},
    {"of the platform service",
     [](auto task, bool repeat) {
       auto* service = velmosdk::utils::service::GetPlatformService();
       uint64_t id = service->StartTimer(task, 10, repeat, BASE_HERE);
       EXPECT_NE(id, 0u);
       return std::shared_ptr<void>(nullptr, [=](void*) { service->CancelTimer(id); });
     }},
};

TEST(Timers, MayBeStoppedAndReplacedInsideTheirOwnTask) {
  for (const auto& kind : kTimerKinds) {
    SCOPED_TRACE(kind.name);
    platform_test::Client client;
    int first = 0, second = 0, other = 0;
    std::shared_ptr<void> timer, neighbour;
    timer = kind.start(
        [&, text = std::string(100, 'x')] {
          neighbour.reset();  // due at the same time as this task
          timer = kind.start([&] { ++second; }, /*repeat=*/false);
          first += text.size() == 100;  // the task's captures are still valid
        },
        /*repeat=*/true);
    neighbour = kind.start([&] { ++other; }, /*repeat=*/true);
    EXPECT_EQ(client.Timers(), 2u);
    client.Run(100);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 1);
    EXPECT_EQ(other, 0);
    EXPECT_EQ(client.Timers(), 0u);
    timer.reset();  // safe after the timer has finished
  }
}

TEST(Timers, KeepCallbackStateAcrossRepeatsAndRestarts) {
  platform_test::Client client;
  std::vector<int> counts;
  auto timer = CreateTimer(
      LooperThread::MainLooper(), [&, count = 0]() mutable { counts.push_back(++count); }, BASE_HERE);
  timer->Start(10, /*repeat=*/true);
  client.Run(25);
  timer->Start(10, /*repeat=*/false);  // replaces the run that was due at 30 ms
  client.Run(100);
  EXPECT_THAT(counts, ElementsAre(1, 2, 3));

  timer->Start(0, /*repeat=*/true);  // a period of 0 must not stall the clock
  client.Run(2);
  EXPECT_GT(counts.size(), 3u);
}

TEST(RealThreads, TimerCanBeDestroyedWhileItsTaskRunsOnAnotherThread) {
  platform_test::Client client(platform_test::Client::kRealTime);
  for (int round = 0; round < 200; ++round) {
    std::promise<void> runs;
    auto timer = CreateTimer(
        LooperThread::WorkerLooper(),
        [&runs, signalled = false, text = std::string(100, 'x')]() mutable {
          if (!std::exchange(signalled, true)) runs.set_value();
          std::this_thread::yield();
          EXPECT_EQ(text.size(), 100u);
        },
        BASE_HERE);
    timer->Start(0, /*repeat=*/true);
    runs.get_future().wait();
    timer.reset();
    // Tasks run in order, so once this one runs, the timer's task has finished.
    std::promise<void> over;
    LooperThread::WorkerLooper()->PostTask([&] { over.set_value(); }, BASE_HERE);
    over.get_future().wait();
  }
  EXPECT_EQ(client.Timers(), 0u);
}

TEST(RealThreads, LoopersKeepTheOrderOfEachSender) {
  platform_test::Client client(platform_test::Client::kRealTime);
  constexpr int kSenders = 4, kTasks = 500;
  std::vector<int> last(kSenders, -1);
  int ran = 0;
  std::vector<std::thread> senders;
  for (int sender = 0; sender < kSenders; ++sender) {
    senders.emplace_back([&, sender] {
      for (int i = 0; i < kTasks; ++i) {
        LooperThread::MainLooper()->PostTask(
            [&, sender, i] {
              EXPECT_EQ(std::exchange(last[sender], i), i - 1);
              ++ran;
            },
            BASE_HERE);
      }
    });
  }
  while (ran < kSenders * kTasks) client.Run(1);
  for (auto& sender : senders) sender.join();
}

TEST(ThreadLocalValues, ArePerThreadAndDeletedOnThreadExit) {
  static std::atomic<int> deleted;
  deleted = 0;
  auto count = [](void* value) { deleted += *static_cast<int*>(value); };
  int mine = 1, others = 10;
  ThreadLocal::EnsureInitializedForCurrentThread();
  ThreadLocal::SetValue("number", &mine, count);
  std::thread([&] {
    EXPECT_EQ(ThreadLocal::GetValue("number"), nullptr);
    ThreadLocal::EnsureInitializedForCurrentThread();
    ThreadLocal::SetValue("number", &others, count);
    EXPECT_EQ(ThreadLocal::GetValue("number"), &others);
  }).join();
  EXPECT_EQ(deleted, others);
  EXPECT_EQ(ThreadLocal::GetValue("number"), &mine);
  ThreadLocal::SetValue("number", nullptr, nullptr);
}

}  // namespace
}  // namespace base::threading

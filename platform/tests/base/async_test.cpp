/*
 * Exercises background tasks, the scope that cancels them and the helpers for small files. Most
 * tests queue their work and advance it with Step() or Run(), which lets them assert the exact
 * order. The test with real threads synchronizes through atomics instead.
 */
#include "base/async.h"

#include <gmock/gmock.h>

#include <atomic>
#include <filesystem>
#include <optional>
#include <thread>

#include "base/threading.h"
#include "testing/client.h"

namespace base::async {
namespace {

using testing::ElementsAre;

TEST(BackgroundTasks, DeliverTheirResultOnTheMainThread) {
  platform_test::Client client;
  std::vector<std::string> steps;
  int id = Async::PostTask(
      [&] {
        steps.push_back("work");
        return std::make_shared<int>(7);
      },
      [&](int done_id, std::shared_ptr<void> result) {
        // `id` is captured by reference and already assigned here, because the callback runs in a
        // later Step().
        EXPECT_EQ(done_id, id);
        steps.push_back("done " + std::to_string(*std::static_pointer_cast<int>(result)));
      },
      BASE_HERE);
  EXPECT_GT(id, 0);
  // Posting alone runs nothing. The first step does the work and the second delivers its result.
  EXPECT_THAT(steps, ElementsAre());
  EXPECT_TRUE(client.Step());
  EXPECT_THAT(steps, ElementsAre("work"));
  EXPECT_TRUE(client.Step());
  EXPECT_THAT(steps, ElementsAre("work", "done 7"));
}

TEST(AsyncTaskScope, CancelsItsTasksWhenDestroyed) {
  platform_test::Client client;
  std::vector<std::string> ran;
  auto post = [&](std::string name, std::function<void()> done) {
    return Async::PostTask(
        [&ran, name] {
          ran.push_back(name);
          return nullptr;
        },
        [done](int, std::shared_ptr<void>) { done(); }, BASE_HERE);
  };
  auto never = [] { ADD_FAILURE() << "its scope has ended"; };

  std::optional<AsyncTaskScope> scope(std::in_place);
  int finished = post("finished", [] {});
  client.Run();
  // This task has already completed, so the scope must cope with an id that is no longer pending.
  scope->Add(finished);
  // The callback destroys the scope that its own task belongs to.
  scope->Add(post("ends the scope", [&] { scope.reset(); }));
  scope->Add(post("ran already", never));
  // The two steps run the work of both tasks and leave their callbacks pending. The next task is
  // queued behind them, so the scope ends before its work starts, and "waits" never appears in
  // `ran`.
  client.Step();
  client.Step();
  scope->Add(post("waits", never));
  int removed = post("removed", [&] { ran.push_back("done"); });
  scope->Add(removed);
  // Once removed, the task no longer depends on the scope and still reports "done" after the scope
  // has ended.
  scope->Remove(removed);
  client.Run();
  EXPECT_FALSE(scope);
  EXPECT_THAT(ran, ElementsAre("finished", "ends the scope", "ran already", "removed", "done"));
}

TEST(RealThreads, ScopeDestructorWaitsForRunningTask) {
  platform_test::Client client(platform_test::Client::kRealTime);
  std::atomic<bool> runs{false}, over{false};
  {
    AsyncTaskScope scope;
    scope.Add(Async::PostTask(
        [&] {
          // Tells the test that it may leave the block, so the destructor meets a task that is
          // running and not one that is still queued.
          runs = true;
          std::this_thread::sleep_for(std::chrono::milliseconds(20));
          over = true;
          return nullptr;
        },
        [](int, std::shared_ptr<void>) { ADD_FAILURE() << "its scope has ended"; }, BASE_HERE));
    while (!runs) std::this_thread::yield();
  }
  EXPECT_TRUE(over);
  // Gives a callback that escaped cancellation the chance to run and fail the test.
  client.Run(5);
}

TEST(SmallFiles, AreWrittenReadAndRemoved) {
  platform_test::Client client;
  AsyncTaskScope scope;
  std::vector<int> results;
  const std::string path = client.folder + "\\small.json";
  auto write = [&](const std::string& path, const std::string& content) {
    WriteSmallFile(scope, path, content, std::ios::out | std::ios::trunc,
                   [&](int result) { results.push_back(result); });
  };
  auto parse = [&](const std::string& path, int64_t expected) {
    ParseSmallJsonFile(
        scope, path,
        [&, expected](int result, json::JsonValue root) {
          results.push_back(result);
          EXPECT_EQ(root["number"].AsInteger(), expected);
        },
        BASE_HERE);
  };
  write(path, R"({"number": 1, "more": "text"})");
  // Shorter than the first content, so text left over from an incomplete truncation would spoil
  // the JSON.
  write(path, R"({"number": 2})");
  parse(path, 2);
  client.Run();
  EXPECT_THAT(results, ElementsAre(0, 0, 0));

  write(path, "{");
  parse(path, 0);
  // The second path does not exist. Removal adds nothing to `results`.
  RemoveFiles(scope, {path, path + ".missing"});
  parse(path, 0);
  write(path + "/no folder/file", "text");
  client.Run();
  // After the first three zeros, writing "{" succeeds with 0. Parsing it, parsing the removed file
  // and writing below a missing folder each give a nonzero result.
  EXPECT_THAT(results, ElementsAre(0, 0, 0, 0, testing::Ne(0), testing::Ne(0), testing::Ne(0)));
  EXPECT_FALSE(std::filesystem::exists(client.folder + "/small.json"));
}

}  // namespace
}  // namespace base::async

#include "base/async.h"

#include <condition_variable>
#include <fstream>
#include <mutex>
#include <set>
#include <thread>
#include <utility>

#include "base/file.h"
#include "base/scheduler.h"
#include "testing/process_wide.h"
#include "util/file.h"
#include "util/slashes.h"

namespace base {
namespace {

using threading::Scheduler;

constexpr int kFailed = -1;

// The state of a background task, kept until its completion callback has run or been dropped. Run() moves a step
// (`work` or `done`) out before calling it, so a step runs at most once, and clearing it cancels it.
struct BackgroundTask {
  BackgroundTask();
  ~BackgroundTask();
  void Run(std::function<void()> BackgroundTask::*step);

  int id;
  std::function<void()> work, done;
  const AsyncTaskScope* scope = nullptr;
  std::thread::id runs_on;  // the thread that is running a step, if any
};

// All live background tasks. The lock also guards the fields of each task.
struct Tasks {
  std::mutex lock;
  std::condition_variable step_ended;
  std::set<BackgroundTask*> all;
  int last_id = 0;
};
Tasks& TheTasks() { return *platform_test::Own<Tasks>(); }

BackgroundTask::BackgroundTask() {
  std::lock_guard guard(TheTasks().lock);
  id = ++TheTasks().last_id;
  TheTasks().all.insert(this);
}

BackgroundTask::~BackgroundTask() {
  std::lock_guard guard(TheTasks().lock);
  TheTasks().all.erase(this);
}

void BackgroundTask::Run(std::function<void()> BackgroundTask::*step) {
  std::unique_lock lock(TheTasks().lock);
  auto run = std::exchange(this->*step, nullptr);
  if (!run) return;
  runs_on = std::this_thread::get_id();
  lock.unlock();
  run();
  run = nullptr;
  lock.lock();
  runs_on = {};
  TheTasks().step_ended.notify_all();
}

void SetScope(int task_id, const AsyncTaskScope* scope) {
  std::lock_guard guard(TheTasks().lock);
  for (auto* task : TheTasks().all) {
    if (task->id == task_id) task->scope = scope;
  }
}

// Runs `work` in the background as part of `scope`, then passes its result (0 for success) to `done`, if set.
void PostInScope(AsyncTaskScope& scope, std::function<int()> work, std::function<void(int result)> done,
                 const Location& from) {
  scope.Add(async::Async::PostTask([work = std::move(work)] { return std::make_shared<int>(work()); },
                                   [done = std::move(done)](int, std::shared_ptr<void> result) {
                                     if (done) done(*std::static_pointer_cast<int>(result));
                                   },
                                   from));
}

}  // namespace

AsyncTaskScope::AsyncTaskScope() = default;

AsyncTaskScope::~AsyncTaskScope() {
  std::vector<std::function<void()>> dropped;  // destroyed after the lock is released
  std::unique_lock lock(TheTasks().lock);
  for (auto* task : TheTasks().all) {
    if (task->scope != this) continue;
    dropped.push_back(std::exchange(task->work, nullptr));
    dropped.push_back(std::exchange(task->done, nullptr));

    // If the task itself is destroying the scope, waiting for it would deadlock.
    if (task->runs_on == std::this_thread::get_id()) task->scope = nullptr;
  }
  TheTasks().step_ended.wait(lock, [this] {
    for (auto* task : TheTasks().all) {
      if (task->scope == this && task->runs_on != std::thread::id()) return false;
    }
    return true;
  });
}

void AsyncTaskScope::Add(int task_id) { SetScope(task_id, this); }
void AsyncTaskScope::Remove(int task_id) { SetScope(task_id, nullptr); }

}  // namespace base

void RunWithAutoreleasePoolIfNeeded(std::function<void()> work) { work(); }

namespace base::async {

int Async::PostTask(std::function<std::shared_ptr<void>()> task,
                    std::function<void(int task_id, std::shared_ptr<void> result)> done, const Location& from) {
  auto background = std::make_shared<BackgroundTask>();
  const int id = background->id;
  auto result = std::make_shared<std::shared_ptr<void>>();
  background->work = [task = std::move(task), result] { *result = task(); };
  if (done) background->done = [done = std::move(done), id, result] { done(id, std::move(*result)); };

  auto finish = [background] { background->Run(&BackgroundTask::done); };
  auto start = [background, finish, from] {
    background->Run(&BackgroundTask::work);
    threading::LooperThread::MainLooper()->PostTask(finish, from);
  };
  Scheduler::Get().GetLooper(Scheduler::kBackground)->PostTask(start, from);
  return id;
}

void ParseSmallJsonFile(AsyncTaskScope& scope, const std::string& path,
                        std::function<void(int result, json::JsonValue root)> done, const Location& from) {
  auto root = std::make_shared<json::JsonValue>();
  PostInScope(
      scope,
      [path, root] {
        std::string text;
        bool is_read = file::ParseAppResFile(path, /*mode=*/2, &text) >= 0;
        return !is_read ? kFailed : root->ParseFromJson(text.data(), text.size());
      },
      [done = std::move(done), root](int result) { done(result, std::move(*root)); }, from);
}

void WriteSmallFile(AsyncTaskScope& scope, const std::string& path, std::string content, std::ios_base::openmode mode,
                    std::function<void(int result)> done) {
  PostInScope(
      scope,
      [path, content = std::move(content), mode] {
        std::ofstream file(util::file::WithSlashes(path), mode);
        file << content;
        file.close();
        return file ? 0 : kFailed;
      },
      std::move(done), BASE_HERE);
}

void RemoveFiles(AsyncTaskScope& scope, std::vector<std::string> paths) {
  PostInScope(
      scope,
      [paths = std::move(paths)] {
        for (const auto& path : paths) util::file::RemoveFile(path);
        return 0;
      },
      nullptr, BASE_HERE);
}

}  // namespace base::async

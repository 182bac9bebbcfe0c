#pragma once

#include <functional>
#include <ios>
#include <memory>
#include <string>
#include <vector>

#include "base/json.h"
#include "base/location.h"

namespace base {

// Binds background tasks to the life of an object. Its destruction drops the tasks that wait, waits for one that runs
// and silences their completions. May be a global object. The id of a finished task is harmless.
class AsyncTaskScope {
 public:
  AsyncTaskScope();
  ~AsyncTaskScope();
  AsyncTaskScope(const AsyncTaskScope&) = delete;
  void Add(int task_id);
  void Remove(int task_id);
};

}  // namespace base

// Runs `work` at once, in this thread.
void RunWithAutoreleasePoolIfNeeded(std::function<void()> work);

namespace base::async {

class Async {
 public:
  // `task` runs in the background, then `done` on the main looper, never inside this call. Answers the task's id, above
  // 0.
  static int PostTask(std::function<std::shared_ptr<void>()> task,
                      std::function<void(int task_id, std::shared_ptr<void> result)> done, const Location& from);
};

// In the background, within the scope. `done` runs on the main looper; result 0 is success.
void ParseSmallJsonFile(AsyncTaskScope& scope, const std::string& path,
                        std::function<void(int result, json::JsonValue root)> done, const Location& from);
void WriteSmallFile(AsyncTaskScope& scope, const std::string& path, std::string content, std::ios_base::openmode mode,
                    std::function<void(int result)> done = nullptr);
void RemoveFiles(AsyncTaskScope& scope, std::vector<std::string> paths);  // missing ones are no error

}  // namespace base::async

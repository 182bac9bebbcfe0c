#pragma once

#include <functional>
#include <ios>
#include <memory>
#include <string>
#include <vector>

#include "base/json.h"
#include "base/location.h"

// Runs work, such as small file operations, on a background thread and delivers the result on the main thread.

namespace base {

// Ties background tasks to the lifetime of an object. The destructor drops pending tasks, waits for a running one, and
// suppresses their completion callbacks. Add() and Remove() take ids from Async::PostTask(), and ignore those of
// finished tasks.
//
// A scope must not be a static object or be owned by one. Windows ends the background thread before it runs a DLL's
// static destructors, so the destructor would wait forever for a task that was running.
class AsyncTaskScope {
 public:
  AsyncTaskScope();
  ~AsyncTaskScope();
  AsyncTaskScope(const AsyncTaskScope&) = delete;
  void Add(int task_id);
  void Remove(int task_id);
};

}  // namespace base

// Runs `work` immediately on the calling thread.
void RunWithAutoreleasePoolIfNeeded(std::function<void()> work);

namespace base::async {

class Async {
 public:
  // Runs `task` in the background and then `done` on the main thread, never inside this call. Returns the task's id,
  // which is positive.
  static int PostTask(std::function<std::shared_ptr<void>()> task,
                      std::function<void(int task_id, std::shared_ptr<void> result)> done, const Location& from);
};

// These run in the background as tasks of `scope`, and call `done` on the main thread. A `result` of 0 means success.
void ParseSmallJsonFile(AsyncTaskScope& scope, const std::string& path,
                        std::function<void(int result, json::JsonValue root)> done, const Location& from);
void WriteSmallFile(AsyncTaskScope& scope, const std::string& path, std::string content, std::ios_base::openmode mode,
                    std::function<void(int result)> done = nullptr);

// Removes files in the background, as a task of `scope`. Missing files are ignored.
void RemoveFiles(AsyncTaskScope& scope, std::vector<std::string> paths);

}  // namespace base::async

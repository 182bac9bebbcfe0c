#pragma once

#include <atomic>
#include <functional>
#include <string>

namespace base::log {

extern std::atomic<int> current_level;  // for the next two only

void SetLogLevel(int level);  // 6 until set
// Any thread; writers build a line only when it is at least the line's level.
inline int GetLogLevel() { return current_level.load(std::memory_order_relaxed); }
void SetLogPrintf(bool console);
void SetLogDir(const char* folder);
std::string GetLogDir();
// Opens the log in that folder; may run again. Earlier lines reach only the hooks and the console.
void InitializeLogger();
// Any thread; true, unless a test says otherwise: writers cut lines after 1024 characters.
bool GetCheckLogLength();

// Any thread, before InitializeLogger and during shutdown too.
void PrintLog(std::string&& tag, std::string&& file, int line, std::string&& function, int level, std::string&& text);

struct LogInfo {
  std::string file;
  int line;
  std::string text;
  std::string function;
  int level;
};

// Called for every line on the thread that logs it; true keeps the line out of the log. Stays until shutdown.
// Lines logged inside a hook are written without calling hooks, so a hook may log and may hold a lock.
void AddLogPreInterceptorFunction(std::function<bool(const LogInfo&)> hook);

}  // namespace base::log

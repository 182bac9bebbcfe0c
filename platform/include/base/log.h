#pragma once

#include <atomic>
#include <functional>
#include <string>

// The client's log.

namespace base::log {

// Use SetLogLevel() and GetLogLevel() instead.
extern std::atomic<int> current_level;

// Sets the highest level that is logged. The default is 6.
void SetLogLevel(int level);

// Callers format a line only if its level does not exceed this value. May be called on any thread.
inline int GetLogLevel() { return current_level.load(std::memory_order_relaxed); }

void SetLogPrintf(bool console);
void SetLogDir(const char* folder);
std::string GetLogDir();

// Opens the log in the folder given to SetLogDir(). May be called again. Lines logged before the first call reach only
// the hooks and the console.
void InitializeLogger();

// Returns whether callers should truncate lines to 1024 bytes. True unless a test overrides it. May be called on any
// thread.
bool GetCheckLogLength();

// Writes one line. May be called on any thread, even before InitializeLogger() or during shutdown.
void PrintLog(std::string&& tag, std::string&& file, int line, std::string&& function, int level, std::string&& text);

struct LogInfo {
  std::string file;
  int line;
  std::string text;
  std::string function;
  int level;
};

// Adds a hook that is called for every line, on the thread that logs it. If it returns true, the line is not written.
// The hook stays until shutdown. Lines logged from inside a hook bypass the hooks, so a hook may log while it holds a
// lock.
void AddLogPreInterceptorFunction(std::function<bool(const LogInfo&)> hook);

}  // namespace base::log

#include "base/log.h"

#include <spdlog/logger.h>
#include <spdlog/pattern_formatter.h>
#include <spdlog/sinks/rotating_file_sink.h>
#include <spdlog/sinks/stdout_color_sinks.h>

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <iostream>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

#include "base/shutdown.h"
#include "testing/outside.h"
#include "testing/process_wide.h"
#include "util/file.h"
#include "util/time.h"

namespace base::log {

constexpr int kDefaultLevel = 6;
std::atomic<int> current_level{kDefaultLevel};

namespace {

constexpr char kFileName[] = "velmo.log";
constexpr size_t kFileBytes = 10 * 1024 * 1024;
constexpr size_t kOlderFiles = 4;
constexpr char kPattern[] = "%Y-%m-%d %H:%M:%S.%e %t %L %s:%# %! %v";  // UTC time, thread, level, location, message

thread_local bool inside_hook = false;

class Hooks {
 public:
  using Hook = std::function<bool(const LogInfo&)>;

  void Add(Hook hook) {
    std::lock_guard guard(lock_);
    hooks_.push_back(std::make_shared<const Hook>(std::move(hook)));
  }

  // Calls every hook. Returns true if any of them suppresses the line. Lines that a hook logs bypass the hooks.
  bool Run(const LogInfo& line) {
    if (inside_hook) return false;
    std::unique_lock lock(lock_);
    if (hooks_.empty()) return false;
    auto hooks = hooks_;
    ++running_;
    lock.unlock();

    inside_hook = true;
    bool suppress = false;
    for (const auto& hook : hooks) suppress |= (*hook)(line);
    inside_hook = false;

    hooks.clear();
    lock.lock();
    --running_;
    hook_finished_.notify_all();
    return suppress;
  }

  void RemoveAll() {
    std::vector<std::shared_ptr<const Hook>> removed;  // destroyed after the lock is released
    std::unique_lock lock(lock_);
    removed.swap(hooks_);
    const int own_calls = inside_hook;  // a hook that exits the process must not wait for itself
    hook_finished_.wait(lock, [&] { return running_ == own_calls; });
  }

 private:
  std::mutex lock_;
  std::condition_variable hook_finished_;
  std::vector<std::shared_ptr<const Hook>> hooks_;
  int running_ = 0;
};

// Sends log lines to the file once it is open, and to the console if that is enabled.
class Output {
 public:
  void SetConsole(bool on) {
    std::lock_guard guard(lock_);
    console_ = on ? std::make_shared<spdlog::sinks::stdout_color_sink_mt>() : nullptr;
    Connect();
  }
  void SetFolder(const std::string& folder) {
    std::lock_guard guard(lock_);
    folder_ = folder;
  }
  std::string GetFolder() {
    std::lock_guard guard(lock_);
    return folder_;
  }
  void OpenFile() {
    std::lock_guard guard(lock_);
    try {
      const std::string path = util::file::MakeFilePath(folder_, kFileName);
      file_ = std::make_shared<spdlog::sinks::rotating_file_sink_mt>(path, kFileBytes, kOlderFiles);
    } catch (const spdlog::spdlog_ex& error) {
      file_ = nullptr;
      std::cerr << "No log file: " << error.what() << std::endl;
    }
    Connect();
  }
  void Reset() {
    std::lock_guard guard(lock_);
    folder_.clear();
    file_ = console_ = nullptr;
    Connect();
  }
  std::shared_ptr<spdlog::logger> GetLogger() {
    std::lock_guard guard(lock_);
    return logger_;
  }

 private:
  // Creates a new logger for the current sinks, because a logger's sinks cannot be changed while it is in use.
  void Connect() {
    std::vector<spdlog::sink_ptr> sinks;
    for (const auto& sink : {file_, console_}) {
      if (sink) sinks.push_back(sink);
    }
    logger_ = sinks.empty() ? nullptr : std::make_shared<spdlog::logger>("", sinks.begin(), sinks.end());
    if (!logger_) return;
    logger_->set_formatter(std::make_unique<spdlog::pattern_formatter>(kPattern, spdlog::pattern_time_type::utc));
    logger_->set_level(spdlog::level::trace);
    logger_->flush_on(spdlog::level::warn);
  }

  std::mutex lock_;
  std::string folder_;
  spdlog::sink_ptr file_, console_;
  std::shared_ptr<spdlog::logger> logger_;  // null if there are no sinks
};

struct Log {
  Hooks hooks;  // removed at shutdown, not by Reset()
  Output output;

  void Reset() {
    current_level = kDefaultLevel;
    output.Reset();
  }
};
Log& TheLog() { return platform_test::Table<Log>(); }

spdlog::level::level_enum ToLibraryLevel(int level) {
  using namespace spdlog::level;
  constexpr level_enum kLevels[] = {critical, err, warn, warn, info, debug, trace};
  return kLevels[std::clamp<int>(level, 0, std::size(kLevels) - 1)];
}

void Write(const std::string& tag, const LogInfo& line) {
  platform_test::Record([&](platform_test::Stage& stage) { stage.log.push_back({line, tag}); });
  auto logger = TheLog().output.GetLogger();
  if (!logger) return;
  std::chrono::system_clock::time_point time{std::chrono::milliseconds(util::time::GetTimestampMsec())};
  logger->log(time, {line.file.c_str(), line.line, line.function.c_str()}, ToLibraryLevel(line.level),
              tag.empty() ? line.text : "[" + tag + "] " + line.text);
}

}  // namespace

void SetLogLevel(int level) {
  TheLog();  // registers the log state, so that the default level is restored after the test
  current_level = level;
}
void SetLogPrintf(bool console) { TheLog().output.SetConsole(console); }
void SetLogDir(const char* folder) { TheLog().output.SetFolder(folder); }
std::string GetLogDir() { return TheLog().output.GetFolder(); }
void InitializeLogger() { TheLog().output.OpenFile(); }
bool GetCheckLogLength() { return OUTSIDE(log::GetCheckLogLength, true); }

void PrintLog(std::string&& tag, std::string&& file, int line, std::string&& function, int level, std::string&& text) {
  LogInfo info{std::move(file), line, std::move(text), std::move(function), level};
  if (!TheLog().hooks.Run(info)) Write(tag, info);
}

void AddLogPreInterceptorFunction(std::function<bool(const LogInfo&)> hook) {
  TheLog().hooks.Add(std::move(hook));
  ShutDownAtExit();  // removes the hook before the static objects that it uses are destroyed
}
void RemoveHooks() { TheLog().hooks.RemoveAll(); }

}  // namespace base::log

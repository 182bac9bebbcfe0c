#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "base/log.h"
#include "module_api/export.h"

// Writes a line to the client's log. Safe to use from any thread:
//
//   VELMO_LOG(Warning) << "get ticket failed, code = " << code;
//
// The arguments are not evaluated if the level is disabled. An argument may itself log; its line is printed first.
#define VELMO_LOG(level)                                                                                         \
  ::base::log::GetLogLevel() < static_cast<int>(::velmo_common::utils::LogLevel::k##level)                       \
      ? static_cast<void>(0)                                                                                     \
      : ::velmo_common::utils::LogStatement() &                                                                  \
            ::velmo_common::utils::__logwriter(static_cast<int>(::velmo_common::utils::LogLevel::k##level),      \
                                               ::velmo_common::utils::LogFileName(__FILE__), __LINE__, __func__, \
                                               ::base::log::PrintLog)                                            \
                .stream()

namespace velmo_common::utils {

enum class LogLevel : int {
  kError = 1,
  kWarning = 3,
  kNotice = 4,
  kInfo = 5,
  kTrace = 6,
  kWhole = 7,  // Disabled by default. May exceed 1,024 bytes if the thread's stream is larger.
};

// A text buffer of fixed capacity. Text that does not fit is dropped.
class VELMO_EXPORT LogStream {
 public:
  explicit LogStream(uint32_t capacity);
  ~LogStream();
  LogStream(const LogStream&) = delete;

  LogStream& operator<<(const std::string& text);
  LogStream& operator<<(const char* text);
  LogStream& operator<<(int value);
  LogStream& operator<<(unsigned int value);
  LogStream& operator<<(long value);
  LogStream& operator<<(unsigned long value);
  LogStream& operator<<(long long value);
  LogStream& operator<<(unsigned long long value);
  LogStream& operator<<(bool value);  // Writes "1" or "0".
  LogStream& operator<<(const void* pointer);
  template <class T>
  LogStream& operator<<(const std::shared_ptr<T>& pointer) {
    return AppendHolder(pointer.get());
  }
  template <class T>
  LogStream& operator<<(const std::unique_ptr<T>& pointer) {
    return AppendHolder(pointer.get());
  }

  uint32_t Size() const { return length; }

  // Removes and returns the text from offset `start` on.
  std::string TakeFrom(uint32_t start);

 private:
  LogStream& Append(const char* text, size_t size);
  LogStream& AppendHolder(const void* pointer);  // Writes "nullptr" or the address.

  char* buffer;
  uint32_t capacity;
  uint32_t length = 0;
};

// Collects one log line in the current thread's stream and prints it on destruction.
class VELMO_EXPORT __logwriter {
 public:
  using Sink = std::function<void(std::string&&, std::string&&, int, std::string&&, int, std::string&&)>;

  __logwriter(int level, const std::string& file, int line, const std::string& function, Sink sink);
  virtual ~__logwriter();
  LogStream& stream() { return *stream_; }

 private:
  LogStream* stream_;
  std::string file_;
  std::string function_;
  int level_;
  int line_;
  std::string tag_;
  Sink sink_;
  uint32_t start_;  // Offset of this line in the stream. Lines of enclosing log statements come before it.
};

// Returns the file name in `path`.
VELMO_EXPORT const char* LogFileName(const char* path);

// Gives the log statement the type void, so that both branches of VELMO_LOG's conditional have the same type.
struct LogStatement {
  void operator&(const LogStream&) const {}
};

}  // namespace velmo_common::utils

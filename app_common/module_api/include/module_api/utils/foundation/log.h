#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "base/log.h"

// Writes a line to the client's log, on any thread:
//
//   VELMO_LOG(Warning) << "get ticket failed, code = " << code;
//
// Below the current level nothing is evaluated. A line ends with its statement; what its arguments log comes before it.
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
  kWhole = 7,  // never cut
};

// Text of fixed room: what does not fit is dropped.
class LogStream {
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
  LogStream& operator<<(bool value);  // "1" or "0"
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
  std::string TakeFrom(uint32_t start);  // the text behind `start`, where the stream then ends

 private:
  LogStream& Append(const char* text, size_t size);
  LogStream& AppendHolder(const void* pointer);  // "nullptr" or the address

  char* buffer;
  uint32_t capacity;
  uint32_t length = 0;
};

// One line on its way to the log: it collects in the thread's stream and is printed when the writer is destroyed.
class __logwriter {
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
  uint32_t start_;  // of this line; in front stand unfinished ones, whose arguments log
};

const char* LogFileName(const char* path);  // the last step of a source path

// Makes the whole statement void, so that VELMO_LOG fits wherever an expression does.
struct LogStatement {
  void operator&(const LogStream&) const {}
};

}  // namespace velmo_common::utils

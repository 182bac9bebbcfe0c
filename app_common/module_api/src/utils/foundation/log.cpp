/*
 * Collects the text of log messages in a buffer per thread and hands each message to a sink when
 * its writer is destroyed. A __logwriter notes the stream's length at the start, text is appended
 * behind that point, and the destructor cuts off just that part. Writers on one thread share the
 * stream, so they must end in the reverse order of their creation, as nested ones do.
 */
#include "module_api/utils/foundation/log.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <sstream>

#include "base/threading.h"

namespace velmo_common::utils {
namespace {

constexpr uint32_t kLineCapacity = 1024;

// All modules in the process share one stream per thread under this key. The first to log creates it.
constexpr char kThreadStream[] = "base.log.stream";

LogStream* StreamOfThisThread() {
  using base::threading::ThreadLocal;
  if (void* stream = ThreadLocal::GetValue(kThreadStream)) return static_cast<LogStream*>(stream);
  auto* stream = new LogStream(kLineCapacity);
  ThreadLocal::EnsureInitializedForCurrentThread();
  // The deleter is stored with the value, so the module that created the stream also supplies the
  // code that frees it.
  ThreadLocal::SetValue(kThreadStream, stream, [](void* value) { delete static_cast<LogStream*>(value); });
  return stream;
}

}  // namespace

// The extra byte holds the terminator, so `capacity` counts text only.
LogStream::LogStream(uint32_t capacity) : buffer(new char[capacity + 1]()), capacity(capacity) {}

LogStream::~LogStream() { delete[] buffer; }

LogStream& LogStream::operator<<(const std::string& text) { return Append(text.data(), text.size()); }
LogStream& LogStream::operator<<(const char* text) { return text ? Append(text, std::strlen(text)) : *this; }
LogStream& LogStream::operator<<(int value) { return *this << std::to_string(value); }
LogStream& LogStream::operator<<(unsigned int value) { return *this << std::to_string(value); }
LogStream& LogStream::operator<<(long value) { return *this << std::to_string(value); }
LogStream& LogStream::operator<<(unsigned long value) { return *this << std::to_string(value); }
LogStream& LogStream::operator<<(long long value) { return *this << std::to_string(value); }
LogStream& LogStream::operator<<(unsigned long long value) { return *this << std::to_string(value); }
LogStream& LogStream::operator<<(bool value) { return *this << (value ? "1" : "0"); }

LogStream& LogStream::operator<<(const void* pointer) {
  std::ostringstream text;
  text << pointer;
  return *this << text.str();
}

LogStream& LogStream::AppendHolder(const void* pointer) {
  if (!pointer) return *this << "nullptr";
  // "0x", 16 hex digits and the terminator take 19 bytes, so a 64-bit pointer fits.
  char text[21];
  std::snprintf(text, sizeof text, "0x%llx", static_cast<unsigned long long>(reinterpret_cast<uintptr_t>(pointer)));
  return *this << text;
}

LogStream& LogStream::Append(const char* text, size_t size) {
  // Text that doesn't fit is cut: with a capacity of 1024 and a length of 1020, only the first
  // four characters of ten are kept.
  size = std::min<size_t>(size, capacity - length);
  std::memcpy(buffer + length, text, size);
  length += static_cast<uint32_t>(size);
  buffer[length] = '\0';
  return *this;
}

// Removes and returns what follows `start`. If an outer message has written 10 characters, a
// nested one starts at 10, and taking its text sets the length back to 10 for the outer one to go
// on.
std::string LogStream::TakeFrom(uint32_t start) {
  if (start >= length) return {};
  std::string text(buffer + start, length - start);
  length = start;
  buffer[length] = '\0';
  return text;
}

__logwriter::__logwriter(int level, const std::string& file, int line, const std::string& function, Sink sink)
    : stream_(StreamOfThisThread()),
      file_(file),
      function_(function),
      level_(level),
      line_(line),
      sink_(std::move(sink)),
      start_(stream_->Size()) {}

__logwriter::~__logwriter() {
  // Taken even without a sink, or the text would end up in the next message on this thread.
  std::string text = stream_->TakeFrom(start_);
  if (!sink_) return;
  // The stream may have been created by another module, with a larger capacity.
  if (level_ != static_cast<int>(LogLevel::kWhole) && text.size() > kLineCapacity && base::log::GetCheckLogLength()) {
    text.resize(kLineCapacity);
  }
  sink_(std::move(tag_), std::move(file_), line_, std::move(function_), level_, std::move(text));
}

// The result points into `path`, so it's valid only as long as that is. "a/b\c.cpp" gives "c.cpp".
const char* LogFileName(const char* path) {
  const char* name = path;
  for (const char* at = path; *at; ++at) {
    if (*at == '/' || *at == '\\') name = at + 1;
  }
  return name;
}

}  // namespace velmo_common::utils

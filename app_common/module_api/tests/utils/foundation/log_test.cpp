/*
 * Checks the logging macro through the lines that the test client records: which levels are
 * written, how values become text, and where long lines are cut. The macro builds its text in a
 * stream kept per thread, so nested logging and a stream made elsewhere are covered too.
 */
#include "module_api/utils/foundation/log.h"

#include <gtest/gtest.h>

#include "base/threading.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(Log, DoesNotEvaluateArgumentsOfDisabledLevels) {
  platform_test::Client client;
  base::log::SetLogLevel(3);
  int evaluated = 0;
  // Trace is disabled at level 3, so this increment must not run. The Warning line then raises the
  // counter to 1, not 2.
  VELMO_LOG(Trace) << ++evaluated;
  VELMO_LOG(Warning) << ++evaluated;
  ASSERT_EQ(client.log.size(), 1u);
  EXPECT_EQ(evaluated, 1);
  EXPECT_EQ(client.log[0].level, 3);
  EXPECT_EQ(client.log[0].file, "log_test.cpp");
  EXPECT_EQ(client.log[0].function, "TestBody");
}

TEST(Log, WritesEachKindOfValue) {
  platform_test::Client client;
  VELMO_LOG(Info) << "a" << std::string("b") << -1 << 2u << -3ll << 4ull << true << false << std::unique_ptr<int>()
                  << "";
  // Booleans are written as 1 and 0 and an empty pointer as "nullptr", while the empty string adds
  // nothing.
  EXPECT_EQ(client.log.back().text, "ab-12-3410nullptr");
}

std::string LogAndReturnString() {
  VELMO_LOG(Info) << "inner";
  return "answer";
}

TEST(Log, ArgumentsMayLog) {
  platform_test::Client client;
  // The inner line is finished while the outer one is still being built, so it is recorded first
  // and must not disturb the outer text.
  VELMO_LOG(Info) << "outer " << LogAndReturnString();
  ASSERT_EQ(client.log.size(), 2u);
  EXPECT_EQ(client.log[0].text, "inner");
  EXPECT_EQ(client.log[1].text, "outer answer");
}

TEST(Log, TruncatesLongLines) {
  platform_test::Client client;
  const std::string text(1500, 'x');
  // 3000 characters are cut to 1024, and the overflow must not leak into the next line.
  VELMO_LOG(Error) << text << text;
  VELMO_LOG(Error) << "next";
  EXPECT_EQ(client.log[0].text, text.substr(0, 1024));
  EXPECT_EQ(client.log[1].text, "next");

  // Simulate another module that created a larger stream for this thread.
  using base::threading::ThreadLocal;
  LogStream large(2000);
  void* usual = ThreadLocal::GetValue("base.log.stream");
  // The stream lives on the stack, so its deleter does nothing.
  ThreadLocal::SetValue("base.log.stream", &large, [](void*) {});
  // Raises the level so that the Whole line below is written. Unlike Error, it is not cut at 1024
  // characters.
  base::log::SetLogLevel(7);
  VELMO_LOG(Error) << text;
  VELMO_LOG(Whole) << text;
  // The usual stream must be put back before the local one goes out of scope, or the thread would
  // keep a dangling pointer. It is on the heap, so its deleter frees it.
  ThreadLocal::SetValue("base.log.stream", usual, [](void* stream) { delete static_cast<LogStream*>(stream); });
  EXPECT_EQ(client.log[2].text.size(), 1024u);
  EXPECT_EQ(client.log[3].text.size(), 1500u);
}

}  // namespace
}  // namespace velmo_common::utils

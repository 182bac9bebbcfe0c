/*
 * Checks that the simulated clipboard offers its text as Unicode text only, and offers nothing
 * while it is empty.
 */
#include "windows/clipboard.h"

#include <gtest/gtest.h>

#include <string>

#include "testing/client.h"

namespace windows {
namespace {

TEST(Clipboard, ProvidesOnlyText) {
  platform_test::Client client;
  EXPECT_FALSE(IsClipboardFormatAvailable(CF_UNICODETEXT));
  EXPECT_EQ(GetClipboardData(CF_UNICODETEXT), nullptr);

  client.computer.clipboard = u"123 456 789";
  EXPECT_TRUE(IsClipboardFormatAvailable(CF_UNICODETEXT));
  EXPECT_FALSE(IsClipboardFormatAvailable(CF_UNICODETEXT + 1));
  ASSERT_TRUE(OpenClipboard());
  // The data is a memory handle, not the text itself, so it must be locked before reading. The
  // string is built up to the terminating zero.
  void* handle = GetClipboardData(CF_UNICODETEXT);
  EXPECT_EQ(std::u16string(static_cast<const char16_t*>(GlobalLock(handle))), u"123 456 789");
  GlobalUnlock(handle);
  CloseClipboard();

  client.Answer(windows::OpenClipboard, false);
  EXPECT_FALSE(OpenClipboard());
}

}  // namespace
}  // namespace windows

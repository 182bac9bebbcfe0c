#include "windows/registry.h"

#include <gtest/gtest.h>

#include <string>

#include "testing/client.h"
#include "windows/error.h"

namespace windows {
namespace {

constexpr char16_t kRunKey[] = u"Software\\Microsoft\\Windows\\CurrentVersion\\Run";

TEST(Registry, ReturnsTheBytesThatWereWritten) {
  platform_test::Client client;
  HKEY written = nullptr, read = nullptr;
  ASSERT_EQ(RegCreateKeyExW(kHkeyCurrentUser, u"SOFTWARE\\Maker\\Product", kKeyAllAccess, &written), 0);
  ASSERT_EQ(RegSetValueExW(written, u"InstallTime", kRegSz, u"12", 4), 0);  // without a NUL

  ASSERT_EQ(RegOpenKeyExW(kHkeyCurrentUser, u"software\\MAKER\\product", kKeyRead, &read), 0);
  char16_t text[] = u"????";
  uint32_t bytes = 3;
  EXPECT_EQ(RegQueryValueExW(read, u"installtime", text, &bytes), static_cast<int32_t>(ERROR_MORE_DATA));
  EXPECT_EQ(bytes, 4u);
  EXPECT_EQ(std::u16string(text), u"????");
  EXPECT_EQ(RegQueryValueExW(read, u"installtime", text, &bytes), 0);
  EXPECT_EQ(std::u16string(text), u"12??");

  EXPECT_EQ(RegDeleteValueW(read, u"INSTALLTIME"), 0);
  EXPECT_EQ(RegQueryValueExW(written, u"InstallTime", text, &bytes), static_cast<int32_t>(ERROR_FILE_NOT_FOUND));
}

TEST(Registry, StartsWithOnlyTheRunKey) {
  for (int start = 0; start < 2; ++start) {
    platform_test::Client client;
    HKEY key = nullptr;
    EXPECT_EQ(RegOpenKeyExW(kHkeyLocalMachine, kRunKey, kKeyRead, &key), static_cast<int32_t>(ERROR_FILE_NOT_FOUND));
    EXPECT_EQ(key, nullptr);
    ASSERT_EQ(RegOpenKeyExW(kHkeyCurrentUser, kRunKey, kKeyRead, &key), 0);
    uint32_t bytes = 0;
    EXPECT_EQ(RegQueryValueExW(key, u"client", nullptr, &bytes), static_cast<int32_t>(ERROR_FILE_NOT_FOUND));
    EXPECT_EQ(RegSetValueExW(key, u"client", kRegSz, u"path", 10), 0);  // must not reach the next client
  }
}

}  // namespace
}  // namespace windows

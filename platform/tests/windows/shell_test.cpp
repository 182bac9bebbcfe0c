#include "windows/shell.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "testing/client.h"
#include "util/file.h"
#include "util/stringhelp.h"
#include "windows/error.h"

namespace windows {
namespace {

constexpr size_t kMaxPath = 260;

TEST(PathAppendW, JoinsWithOneSeparator) {
  std::u16string longest(kMaxPath - 3, u'x');
  struct {
    std::u16string path, more;
    bool fits;
    std::u16string result;
  } cases[] = {
      {u"C:\\Users", u"me", true, u"C:/Users/me"},
      {u"C:/Users/", u"\\me\\file.ini", true, u"C:/Users/me/file.ini"},
      {longest, u"y", true, longest + u"/y"},
      {longest, u"yz", false, longest},
      {u"", u"\\file.ini", false, u""},  // must not yield a path in the root folder
  };
  for (const auto& [path, more, fits, result] : cases) {
    std::vector<char16_t> buffer(path.begin(), path.end());
    buffer.resize(kMaxPath);
    EXPECT_EQ(PathAppendW(buffer.data(), more.c_str()), fits);
    EXPECT_EQ(std::u16string(buffer.data()), result);
  }
}

TEST(SHGetFolderPathW, ReturnsExistingFolders) {
  char16_t documents[kMaxPath], data[kMaxPath];
  {
    platform_test::Client client;
    ASSERT_EQ(SHGetFolderPathW(CSIDL_PERSONAL, documents), 0);
    ASSERT_EQ(SHGetFolderPathW(CSIDL_APPDATA, data), 0);
    EXPECT_NE(std::u16string(documents), data);
    for (const char16_t* path : {documents, data}) {
      std::string folder = util::stringhelp::UnicodeToUtf8(path);
      EXPECT_TRUE(util::stringhelp::StartsWith(folder, client.folder)) << folder;
      uint64_t available = 0, total = 0;
      EXPECT_TRUE(GetDiskFreeSpaceExW(path, &available, &total));
      EXPECT_GT(total, 0u);
      EXPECT_LE(available, total);
    }
    EXPECT_NE(SHGetFolderPathW(-1, data), 0);
    EXPECT_EQ(data[0], 0);
  }
  EXPECT_FALSE(util::file::IsFileExist(util::stringhelp::UnicodeToUtf8(documents)));
  uint64_t available = 1, total = 2;
  EXPECT_FALSE(GetDiskFreeSpaceExW(documents, &available, &total));
  EXPECT_EQ(available, 1u);
}

TEST(GetModuleFileNameW, ReturnsTheBufferSizeIfThePathIsTruncated) {
  platform_test::Client client;
  client.computer.executable = u"C:/a.exe";
  struct {
    uint32_t size, returned;
    std::u16string written;
    uint32_t error;
  } cases[] = {
      {0, 0, u"", ERROR_INSUFFICIENT_BUFFER},
      {1, 1, std::u16string(1, 0), ERROR_INSUFFICIENT_BUFFER},
      {8, 8, std::u16string(u"C:/a.ex\0", 8), ERROR_INSUFFICIENT_BUFFER},
      {9, 8, std::u16string(u"C:/a.exe\0", 9), ERROR_SUCCESS},
  };
  for (const auto& [size, returned, written, error] : cases) {
    std::vector<char16_t> path(size);
    EXPECT_EQ(GetModuleFileNameW(path.data(), size), returned);
    EXPECT_EQ(std::u16string(path.begin(), path.end()), written);
    EXPECT_EQ(GetLastError(), error);
  }
}

}  // namespace
}  // namespace windows

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>
#include <string>
#include <vector>

#include "testing/client.h"
#include "util/stringhelp.h"
#include "windows/shell.h"

namespace windows {
namespace {

// Reads and writes the key "language" in the section "ui" of an INI file.
struct Profile : testing::Test {
  std::u16string Read(uint32_t size = 260) {
    std::vector<char16_t> out(size, u'?');
    uint32_t length = GetPrivateProfileStringW(u"ui", u"language", u"default", out.data(), size, Path().c_str());
    return std::u16string(out.data(), length);
  }
  bool Write(const char16_t* value) { return WritePrivateProfileStringW(u"ui", u"language", value, Path().c_str()); }
  std::u16string Path() { return util::stringhelp::StringToWString(path); }

  std::string Text() {
    std::ifstream stream(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
  }
  void SetText(const std::string& text) { std::ofstream(path, std::ios::binary) << text; }

  platform_test::Client client;
  std::string path = client.folder + "/config.ini";
};

TEST_F(Profile, ToleratesMalformedFiles) {
  struct {
    std::string text;
    std::u16string value;
  } cases[] = {
      {"[ui]\nlanguage=en\n", u"en"},
      {"\xEF\xBB\xBF; of the installer\r\n[UI]\r\nLanguage = \"日本語\"\r\n", u"日本語"},
      {"[ui]\nlanguage=first\nlanguage=second", u"first"},
      {"[ui]\nlanguage=", u""},
      {"[other]\nlanguage=en\n[ui]\nsize=2", u"default"},
      {"[ui]\n=\n]\nlanguage\n[\nlanguage=en", u"default"},
      {"[ui]\nlanguage=a\xFFz", u"a\xFFFDz"},
      {std::string(64, '\0'), u"default"},  // a file zeroed by a crash
      {"", u"default"},
  };
  for (const auto& [text, value] : cases) {
    SetText(text);
    EXPECT_EQ(Read(), value) << text;
  }
}

TEST_F(Profile, TruncatesValuesToTheBuffer) {
  SetText("[ui]\nlanguage=en-US");
  EXPECT_EQ(Read(6), u"en-US");
  EXPECT_EQ(Read(5), u"en-U");
  EXPECT_EQ(Read(1), u"");
  EXPECT_EQ(Read(0), u"");
}

TEST_F(Profile, WritePreservesOtherEntries) {
  SetText("; of the installer\n\n\n[ui]\nsize=2\nlanguage=en\n\n\n[paths]\nhome=C:\\x\n");
  EXPECT_TRUE(Write(u"日本語"));
  EXPECT_EQ(Read(), u"日本語");
  EXPECT_EQ(Text(), "; of the installer\n\n\n[ui]\nsize=2\nlanguage=日本語\n\n\n[paths]\nhome=C:\\x\n");

  EXPECT_FALSE(Write(u"en\n[paths]\nhome=D:\\"));
  EXPECT_EQ(Read(), u"日本語");
}

TEST_F(Profile, WriteCreatesMissingFolders) {
  path = client.folder + "/new/folder/config.ini";
  EXPECT_TRUE(Write(u"en"));
  EXPECT_EQ(Read(), u"en");
  path += "/below a file.ini";
  EXPECT_FALSE(Write(u"en"));
  EXPECT_EQ(Read(), u"default");
}

}  // namespace
}  // namespace windows

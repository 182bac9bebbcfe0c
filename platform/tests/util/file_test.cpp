/*
 * Checks path handling first as plain text and then file access on real files. The path tests need
 * no files, while the Files tests work in the folder of a Client that the fixture creates for each
 * test. Results on failure are checked as closely as those on success, since callers see them as
 * return values and output arguments rather than exceptions.
 */
#include "util/file.h"

#include <gmock/gmock.h>

#include "base/file.h"
#include "testing/client.h"

namespace util::file {
namespace {

using testing::UnorderedElementsAre;

TEST(Paths, AreJoinedWithOneSlash) {
  // Both functions turn backslashes into slashes and put one slash between the parts.
  // MakeChildDirPath() also ends the path with a slash, unless the path is empty.
  struct {
    std::string folder, name, file, child;
  } cases[] = {
      {"C:\\a", "b.png", "C:/a/b.png", "C:/a/b.png/"},
      {"a/", "\\b\\c\\", "a/b/c/", "a/b/c/"},
      {"", "b", "b", "b/"},
      {"", "/b", "/b", "/b/"},
      {"/", "b", "/b", "/b/"},
      {"a", "", "a/", "a/"},
      {"", "", "", ""},
  };
  for (const auto& [folder, name, file, child] : cases) {
    EXPECT_EQ(MakeFilePath(folder, name), file);
    EXPECT_EQ(MakeChildDirPath(folder, name), child);
  }
}

TEST(Paths, AreSplitIntoFolderNameAndExtension) {
  // Only the last dot in the last part of the path starts the extension: "C:\\a.b\\c.tar.gz" has
  // the name "c.tar", and the dot in "a.b" does not count.
  struct {
    std::string path, parent, name, extension;  // `name` is empty if the path has no file name
  } cases[] = {
      {"a/b.png", "a/", "b", "png"},
      {"C:\\a.b\\c.tar.gz", "C:/a.b/", "c.tar", "gz"},
      {"a.b/c", "a.b/", "c", ""},
      {"b", "", "b", ""},
      {"/b.", "/", "b", ""},
      {"a\\b\\", "a/", "", ""},
      {"a/..", "a/", "", ""},
      {"/", "", "", ""},
      {"", "", "", ""},
  };
  for (const auto& [path, parent, name, extension] : cases) {
    EXPECT_EQ(GetParentDir(path), parent) << path;
    EXPECT_EQ(GetFileExtName(path), extension) << path;
    // The old values show that ParseFullPath() leaves its outputs alone if the path has no file
    // name.
    std::string parts[] = {"old", "old", "old"};
    EXPECT_EQ(ParseFullPath(path, parts[0], parts[1], parts[2]), !name.empty()) << path;
    if (name.empty()) {
      EXPECT_THAT(parts, testing::Each("old")) << path;
    } else {
      EXPECT_THAT(parts, testing::ElementsAre(parent, name, extension)) << path;
    }
  }
}

struct Files : testing::Test {
  std::string Write(const std::string& name, const std::string& bytes) {
    std::string path = MakeFilePath(folder, name);
    std::ofstream(path, std::ios::binary) << bytes;
    return path;
  }

  platform_test::Client client;
  // Must be declared after `client`, because members are initialized in the order of their
  // declaration.
  const std::string folder = client.folder;
};

TEST_F(Files, FoldersAreCreatedAndEnumerated) {
  std::string deep = folder + "\\one\\two\\";
  EXPECT_TRUE(EnsureDirExist(deep));
  EXPECT_TRUE(EnsureDirExist(deep));
  EXPECT_TRUE(IsFileExist(deep));
  std::string file = Write("file", "x");
  // A file already has this name, so no folder can be created there or below it.
  EXPECT_FALSE(EnsureDirExist(file));
  EXPECT_FALSE(EnsureDirExist(file + "/below"));

  std::vector<std::pair<std::string, bool>> entries;
  auto record = [&](const std::string& name, bool is_folder, bool&) { entries.emplace_back(name, is_folder); };
  EnumDir(folder, record);
  EXPECT_THAT(entries, UnorderedElementsAre(std::pair("one", true), std::pair("file", false)));
  int visits = 0;
  // The folder has two entries, so a single visit shows that clearing go_on stops the enumeration.
  EnumDir(folder, [&](const std::string&, bool, bool& go_on) { ++visits, go_on = false; });
  EXPECT_EQ(visits, 1);
  EnumDir(folder + "/missing", [](const std::string&, bool, bool&) { FAIL(); });
}

TEST_F(Files, AreReadAtAnOffsetOrWhole) {
  std::string path = Write("file", "0123456789");
  uint64_t size = 7;
  EXPECT_EQ(GetFileLength(path, size), 0);
  EXPECT_EQ(size, 10u);
  char buffer[8] = {};
  // Only 3 of the 10 bytes remain after offset 7. The buffer starts zeroed, so those bytes can be
  // compared as a C string.
  EXPECT_EQ(ReadFileContent(path, 7, buffer, sizeof buffer), 3u);
  EXPECT_STREQ(buffer, "789");
  EXPECT_EQ(ReadFileContent(path, 11, buffer, sizeof buffer), 0u);
  // UINT64_MAX plus the buffer size of 8 wraps around to 7, which would look like a position
  // inside the file.
  EXPECT_EQ(ReadFileContent(path, UINT64_MAX, buffer, sizeof buffer), 0u);

  std::string bytes;
  EXPECT_EQ(base::file::ParseAppResFile(path, 2, &bytes), 0);
  EXPECT_EQ(bytes, "0123456789");
}

TEST_F(Files, ReadingAMissingFileOrAFolderFails) {
  for (const std::string& path : {folder, folder + "/missing", std::string()}) {
    uint64_t size = 7;
    char buffer;
    std::string bytes = "old";
    EXPECT_NE(GetFileLength(path, size), 0) << path;
    // The size was 7 before the call, so a failure has to reset it to 0.
    EXPECT_EQ(size, 0u);
    EXPECT_EQ(ReadFileContent(path, 0, &buffer, 1), 0u);
    EXPECT_EQ(IsFileValid(path), 0);
    EXPECT_LT(base::file::ParseAppResFile(path, 2, &bytes), 0);
    EXPECT_EQ(bytes, "");
    EXPECT_FALSE(RemoveFile(path));
  }
  EXPECT_EQ(IsFileValid(Write("empty", "")), 0);
  EXPECT_NE(IsFileValid(Write("full", "x")), 0);
}

TEST_F(Files, ImagesAreDetectedByContent) {
  // The file names are deliberately misleading, because only the first bytes may decide.
  EXPECT_TRUE(IsImageFile(Write("png.txt", "\x89PNG\r\n\x1a\nmore")));
  EXPECT_TRUE(IsImageFile(Write("jpeg", "\xFF\xD8\xFF\xE0")));
  EXPECT_FALSE(IsImageFile(Write("text.png", "no picture")));
  EXPECT_FALSE(IsImageFile(Write("cut.png", "\x89PN")));
  EXPECT_FALSE(IsImageFile(Write("empty.png", "")));
  EXPECT_FALSE(IsImageFile(folder));
}

TEST_F(Files, CanCreateFileHasNoSideEffects) {
  std::string path = folder + "/probe";
  EXPECT_TRUE(CanCreateFile(path));
  EXPECT_FALSE(IsFileExist(path));
  // This time the file exists, and its size of 4 afterwards shows that the probe neither truncated
  // nor removed it.
  EXPECT_TRUE(CanCreateFile(Write("probe", "kept")));
  uint64_t size = 0;
  GetFileLength(path, size);
  EXPECT_EQ(size, 4u);
  EXPECT_FALSE(CanCreateFile(path + "/below"));
  EXPECT_FALSE(CanCreateFile(folder));
}

}  // namespace
}  // namespace util::file

/*
 * Builds and splits paths, and checks, reads, lists and removes files. Paths may use either kind
 * of slash, because they pass through WithSlashes() before use. EnsureDirPathWithSlash() gives
 * folders a single closing slash, which lets MakeFilePath() simply append a name. File system
 * errors are reported through return values, except in EnumDir(), which just stops.
 */
#include "util/file.h"

#include <png.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "util/slashes.h"

namespace util::file {
namespace {

namespace fs = std::filesystem;

// A path of nothing but slashes becomes empty, because npos + 1 is 0.
void DropClosingSlashes(std::string& path) { path.erase(path.find_last_not_of('/') + 1); }

}  // namespace

// Joins with exactly one slash: "a\b\" and "\c.txt" give "a/b/c.txt". With an empty folder, the
// name keeps its leading slashes and so may stay absolute.
std::string MakeFilePath(const std::string& folder, const std::string& name) {
  std::string rest = WithSlashes(name);
  if (folder.empty()) return rest;
  return EnsureDirPathWithSlash(folder) + rest.erase(0, rest.find_first_not_of('/'));
}

std::string MakeChildDirPath(const std::string& folder, const std::string& child) {
  return EnsureDirPathWithSlash(MakeFilePath(folder, child));
}

std::string EnsureDirPathWithSlash(const std::string& folder) {
  // Without this check, an empty folder would turn into the root folder "/".
  if (folder.empty()) return "";
  std::string path = WithSlashes(folder);
  DropClosingSlashes(path);
  return path + '/';
}

// Ignores closing slashes: "/a/b/" gives "/a/". A bare name such as "b" has no parent and gives an
// empty string.
std::string GetParentDir(const std::string& path) {
  std::string parent = WithSlashes(path);
  DropClosingSlashes(parent);
  return parent.erase(parent.rfind('/') + 1);
}

// Splits "a/b.tar.gz" into "a/", "b.tar" and "gz". If the path has no file name, it returns false
// and leaves the outputs untouched.
bool ParseFullPath(const std::string& path, std::string& folder, std::string& name, std::string& extension) {
  std::string full_name;
  if (!GetFileFullName(path, full_name)) return false;
  extension = GetFileExtName(path);
  folder = GetParentDir(path);
  name = fs::path(full_name).stem();
  return true;
}

bool GetFileFullName(const std::string& path, std::string& name) {
  std::string last = fs::path(WithSlashes(path)).filename();
  if (last.empty() || last == "." || last == "..") return false;
  name = last;
  return true;
}

std::string GetFileExtName(const std::string& path) {
  std::string extension = fs::path(WithSlashes(path)).extension();
  // Drops the dot. Erasing from an empty string is harmless, so a missing extension gives an empty
  // result.
  return extension.erase(0, 1);
}

bool EnsureDirExist(const std::string& folder) {
  std::error_code error;
  fs::create_directories(WithSlashes(folder), error);
  // Asks for the final state, because create_directories() also returns false if the folder
  // already exists.
  return fs::is_directory(WithSlashes(folder), error);
}

bool IsFileExist(const std::string& path) {
  std::error_code error;
  return fs::exists(WithSlashes(path), error);
}

// Valid means that at least one byte can be read, so an empty file gives 0, as a missing one does.
int IsFileValid(const std::string& path) {
  char first;
  return ReadFileContent(path, 0, &first, 1) == 1;
}

bool IsImageFile(const std::string& path) {
  constexpr size_t kPngSize = 8;
  constexpr unsigned char kJpeg[] = {0xFF, 0xD8, 0xFF};
  // Zeroed, so a file shorter than a signature cannot match by leftover memory.
  unsigned char start[kPngSize] = {};
  ReadFileContent(path, 0, start, sizeof start);
  return std::equal(std::begin(kJpeg), std::end(kJpeg), start) || png_sig_cmp(start, 0, sizeof start) == 0;
}

bool CanCreateFile(const std::string& path) {
  std::string file = WithSlashes(path);
  // Mode "x" fails if the file exists, so only a file that was created here is removed again.
  if (std::FILE* created = std::fopen(file.c_str(), "wx")) {
    std::fclose(created);
    return RemoveFile(file);
  }
  return std::fstream(file).is_open();  // the file may already exist, so check whether it is writable
}

int GetFileLength(const std::string& path, uint64_t& size) {
  std::error_code error;
  size = fs::file_size(WithSlashes(path), error);
  // On an error, file_size() returns the largest possible value, which must not reach the caller.
  if (error) size = 0;
  return error.value();
}

// Returns the number of bytes read: fewer than `length` near the end of the file, and 0 if it
// cannot be opened or `offset` is past the end.
size_t ReadFileContent(const std::string& path, uint64_t offset, void* buffer, size_t length) {
  std::ifstream stream = CreateIfStream(path, std::ios::binary);
  stream.seekg(offset);
  stream.read(static_cast<char*>(buffer), length);
  return stream.gcount();
}

std::ifstream CreateIfStream(const std::string& path, std::ios_base::openmode mode) {
  return std::ifstream(WithSlashes(path), mode);
}

bool RemoveFile(const std::string& path) { return unlink(WithSlashes(path).c_str()) == 0; }

void EnumDir(const std::string& folder,
             const std::function<void(const std::string& name, bool is_folder, bool& go_on)>& visit) {
  std::error_code error;
  bool go_on = true;
  for (fs::directory_iterator entry(WithSlashes(folder), error), end; !error && go_on && entry != end;
       entry.increment(error)) {
    // A separate error code, so that an entry of unknown type does not end the loop. Such an entry
    // is passed on as no folder.
    std::error_code unknown;
    visit(entry->path().filename(), entry->is_directory(unknown), go_on);
  }
}

}  // namespace util::file

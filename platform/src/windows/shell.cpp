/*
 * Answers Windows-style path and disk queries from the current stage and the host's file system.
 * Each exported function hands OUTSIDE a helper call together with its own arguments, except
 * PathAppendW, which only edits the caller's buffer. Paths are joined and looked up as UTF-8 and
 * leave as NUL-terminated UTF-16 through WriteText.
 */
#include "windows/shell.h"

#include <filesystem>
#include <string>

#include "testing/outside.h"
#include "util/file.h"
#include "util/slashes.h"
#include "util/stringhelp.h"
#include "windows/error.h"
#include "windows/last_error.h"
#include "windows/write_text.h"

namespace windows {
namespace {

constexpr size_t kMaxPath = 260;
constexpr int32_t kFailed = static_cast<int32_t>(0x80004005);

const char* NameInHome(int folder) {
  switch (folder) {
    case CSIDL_PERSONAL:
      return "Documents";
    case CSIDL_APPDATA:
      return "AppData/Roaming";
    default:
      return nullptr;
  }
}

// Empties `path` before anything can fail, so a failed lookup leaves an empty string, which
// PathAppendW refuses to extend.
int32_t FolderPath(int folder, char16_t* path) {
  *path = 0;
  const std::string& home = platform_test::CurrentStage().folder;
  const char* name = NameInHome(folder);
  if (home.empty() || !name) return kFailed;
  std::string full = util::file::MakeFilePath(home, name);
  std::u16string wide = util::stringhelp::StringToWString(full);
  // 259 characters still fit with the NUL, 260 do not. The length is tested first, so an overlong
  // path never reaches EnsureDirExist.
  if (wide.size() >= kMaxPath || !util::file::EnsureDirExist(full)) return kFailed;
  WriteText(wide, path, kMaxPath);
  return 0;
}

// Reports truncation through both the result and the last error. A path of 10 characters needs a
// size of 11; with 10, the buffer gets 9 characters and a NUL, and the result is 10.
uint32_t Executable(char16_t* path, uint32_t size) {
  const std::u16string& executable = platform_test::CurrentStage().computer.executable;
  WriteText(executable, path, size);
  bool fits = executable.size() < size;
  SetLastError(fits ? ERROR_SUCCESS : ERROR_INSUFFICIENT_BUFFER);
  return fits ? executable.size() : size;
}

bool DiskSpace(const char16_t* folder, uint64_t* available_to_user, uint64_t* total) {
  std::error_code error;
  auto space = std::filesystem::space(util::file::WithSlashes(util::stringhelp::UnicodeToUtf8(folder)), error);
  // Both outputs stay untouched on failure.
  if (error) return false;
  *available_to_user = space.available;
  *total = space.capacity;
  return true;
}

}  // namespace

int32_t SHGetFolderPathW(int folder, char16_t* path) {
  return OUTSIDE(windows::SHGetFolderPathW, FolderPath(folder, path), folder, path);
}

bool PathAppendW(char16_t* path, const char16_t* more) {
  if (!*path) return false;
  // Joined in a separate string, so `path` keeps its old text if the result is too long.
  std::u16string joined = util::stringhelp::StringToWString(
      util::file::MakeFilePath(util::stringhelp::UnicodeToUtf8(path), util::stringhelp::UnicodeToUtf8(more)));
  if (joined.size() >= kMaxPath) return false;
  WriteText(joined, path, kMaxPath);
  return true;
}

uint32_t GetModuleFileNameW(char16_t* path, uint32_t size) {
  return OUTSIDE(windows::GetModuleFileNameW, Executable(path, size), path, size);
}

bool GetDiskFreeSpaceExW(const char16_t* folder, uint64_t* available_to_user, uint64_t* total) {
  return OUTSIDE(windows::GetDiskFreeSpaceExW, DiskSpace(folder, available_to_user, total), folder, available_to_user,
                 total);
}

}  // namespace windows

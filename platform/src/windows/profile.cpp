/*
 * Reads and writes single values in INI files, converting between the callers' UTF-16 and the
 * UTF-8 that SimpleIni parses. A read loads the file afresh and falls back to the caller's
 * default. A write loads the file, changes one value and swaps in a complete new file. Writes hold
 * one lock over that whole sequence, while reads take none and rely on the rename to show them
 * either the old file or the new one.
 */
#include <unicode/unistr.h>

#include <filesystem>
#include <fstream>
#include <mutex>
#include <string>

#define SI_NO_CONVERSION   // the files are UTF-8
#define SI_IMPLEMENTATION  // compiled here, so there is nothing to link
#include <SimpleIni.h>

#include "base/file.h"
#include "testing/outside.h"
#include "testing/process_wide.h"
#include "util/file.h"
#include "util/slashes.h"
#include "util/stringhelp.h"
#include "windows/shell.h"
#include "windows/write_text.h"

namespace windows {
namespace {

using util::stringhelp::UnicodeToUtf8;

struct Writing {
  std::mutex lock;  // serializes writes, so that no update is lost
};

// Returns false if the file cannot be read or parsed.
bool Load(const std::string& file, CSimpleIniA& profile) {
  // The options must be set before LoadData, which obeys them while parsing. They stay with the
  // object, so a later Save follows them too.
  profile.SetUnicode();
  // Affects output only: entries are written as key=value, without spaces around the equals sign.
  profile.SetSpaces(false);
  profile.SetQuotes();    // strips the quotes around a value
  profile.SetMultiKey();  // the first of duplicate keys wins
  std::string text;
  return base::file::ParseAppResFile(file, /*mode=*/2, &text) == 0 && profile.LoadData(text) == SI_OK;
}

// Replaces the file atomically. On failure, returns false and leaves the file unchanged.
bool Save(const CSimpleIniA& profile, const std::string& file) {
  // The temporary file lies beside the target, so the rename stays within one directory and need
  // not copy across file systems.
  std::string text, half_written = file + ".new";
  if (profile.Save(text) != SI_OK || !util::file::EnsureDirExist(util::file::GetParentDir(file))) return false;
  std::ofstream stream(half_written, std::ios::binary);
  stream << text;
  // Closing flushes the buffered text, so a full disk may show in the stream's state only now. The
  // tests below must therefore come after it.
  stream.close();
  std::error_code error;
  if (stream) std::filesystem::rename(half_written, file, error);
  if (stream && !error) return true;
  // Reached when opening, writing, closing or renaming failed, so that no partial file stays
  // behind.
  util::file::RemoveFile(half_written);
  return false;
}

uint32_t Read(const char16_t* section, const char16_t* key, const char16_t* def, char16_t* out, uint32_t size,
              const char16_t* file) {
  CSimpleIniA profile;
  // The result is ignored on purpose: an unreadable file leaves the profile empty, and the lookup
  // then ends in the default.
  Load(UnicodeToUtf8(file), profile);
  const char* value = profile.GetValue(UnicodeToUtf8(section).c_str(), UnicodeToUtf8(key).c_str());
  // Only a missing key leads to the default; a key with an empty value returns an empty string.
  // `def` must not be null, because a string is built from it.
  if (!value) return WriteText(std::u16string(def), out, size);
  icu::UnicodeString wide = icu::UnicodeString::fromUTF8(value);
  return WriteText(std::u16string(wide.getBuffer(), wide.length()), out, size);
}

bool Write(const char16_t* section, const char16_t* key, const char16_t* value, const char16_t* file) {
  std::string text = UnicodeToUtf8(value);
  // An entry ends at the line break, so the rest of such a value would be read back as a separate
  // line.
  if (text.find_first_of("\r\n") != std::string::npos) return false;
  std::string path = util::file::WithSlashes(UnicodeToUtf8(file));
  // Taken before the load, not just before the save. Otherwise two writers could start from the
  // same contents, and the later rename would drop the other's change.
  std::lock_guard guard(platform_test::Own<Writing>()->lock);
  CSimpleIniA profile;
  // A missing file is fine and starts an empty profile. A file that exists but cannot be loaded
  // stops the write, since saving would replace its contents with this single value.
  if (!Load(path, profile) && util::file::IsFileExist(path)) return false;
  // The last argument replaces the values already stored under the key. Without it, multi-key mode
  // would add a second entry, and reads would go on returning the first, old one.
  profile.SetValue(UnicodeToUtf8(section).c_str(), UnicodeToUtf8(key).c_str(), text.c_str(), nullptr, true);
  return Save(profile, path);
}

}  // namespace

uint32_t GetPrivateProfileStringW(const char16_t* section, const char16_t* key, const char16_t* def, char16_t* out,
                                  uint32_t size, const char16_t* file) {
  return OUTSIDE(windows::GetPrivateProfileStringW, Read(section, key, def, out, size, file), section, key, def, out,
                 size, file);
}

bool WritePrivateProfileStringW(const char16_t* section, const char16_t* key, const char16_t* value,
                                const char16_t* file) {
  return OUTSIDE(windows::WritePrivateProfileStringW, Write(section, key, value, file), section, key, value, file);
}

}  // namespace windows

// Names, finds and inspects the picture files of the chat.

#include <algorithm>
#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <utility>

#include "module_api/utils/chat/chat_file_utils.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/log.h"
#include "util/crypto.h"
#include "util/file.h"
#include "util/stringhelp.h"
#include "util/time.h"
#include "utils/chat/chat_paths.h"
#include "utils/chat/message_record.h"
#include "utils/foundation/one_of.h"

namespace velmo {
namespace {

using util::file::EnumDir;
using util::file::IsFileExist;
using util::file::MakeChildDirPath;
using util::file::MakeFilePath;

constexpr char kLarge[] = "large";
constexpr char kOriginal[] = "original";
constexpr char kThumb[] = "thumb";
// Serves both as the list of types a caller may ask for and as the file name prefixes that
// GetDownloadType() looks for. No entry is the start of another, so the order of the entries does
// not affect which one matches.
constexpr const char* kDownloadTypes[] = {kThumb, kOriginal, kLarge};

// The extension is compared exactly, so entries must be in lower case and without the dot. Two
// extensions may share a format, as "jpg" and "jpeg" do.
constexpr struct {
  const char* extension;
  chat::ImageFormat format;
} kFormats[] = {{"png", chat::kPng}, {"jpg", chat::kJpeg}, {"jpeg", chat::kJpeg}, {"bmp", chat::kBmp}};

// File systems allow 255 bytes in a file name, and the names of derived pictures have up to 68 before the extension.
constexpr size_t kMaxExtensionSize = 255 - 68;

// Windows does not allow control characters or any of these in a file name, and drops spaces at its end.
bool IsUsableExtension(const std::string& extension) {
  const auto is_allowed = [](char c) {
    // Without the cast, bytes from 0x80 up are negative where char is signed. They would then
    // count as control characters, and an extension with non-ASCII letters would be refused.
    return static_cast<unsigned char>(c) >= ' ' && std::string_view("\\/:*?\"<>|").find(c) == std::string_view::npos;
  };
  // The test for an empty string must come first, because back() is undefined on an empty string.
  return !extension.empty() && extension.size() <= kMaxExtensionSize && extension.back() != ' ' &&
         std::all_of(extension.begin(), extension.end(), is_allowed);
}

// The key comes from the sender, so its extension is only carried over into the file name if it cannot form a path.
std::string HashedName(const std::string& key) {
  // Only the text after the last dot counts as the extension. The key "a/b.png" gives the hash of
  // "a/b" plus ".png". The key "a.b/c" gives the extension "b/c", which contains a slash, so the
  // whole key is hashed and the name gets no extension. A key that ends in a dot is also hashed
  // whole.
  const size_t dot = key.rfind('.');
  const std::string extension = dot == std::string::npos ? "" : key.substr(dot + 1);
  if (!IsUsableExtension(extension)) return util::crypto::Md5(key);
  return util::crypto::Md5(key.substr(0, dot)) + "." + extension;
}

// Returns `type` only on an exact match, so nothing but one of the three fixed words gets from
// here into a file name. Every other value, including an empty one, becomes the thumb type.
std::string KnownTypeOrThumb(const std::string& type) {
  if (velmo_common::utils::IsOneOf(type, kDownloadTypes)) return type;
  VELMO_LOG(Notice) << "unknown prefix type: " << type << "use default prefix " << kThumb;
  return kThumb;
}

// With the hashed name H.png at time 1700, a thumb is called "thumb_1700_H.png" and a large
// picture "large_H.png". A large picture has no time in its name, so the same key gives the same
// name on each call. IsPictureName() takes these names apart again and must change together with
// this function.
std::string PictureName(const std::string& type, uint64_t milliseconds, const std::string& hashed_name) {
  return type + "_" + (type == kLarge ? "" : std::to_string(milliseconds) + "_") + hashed_name;
}

// Returns whether PictureName() may have returned `name` for this picture, at any time.
bool IsPictureName(const std::string& name, const std::string& type, const std::string& hashed_name) {
  const std::string prefix = type + "_";
  // For "thumb_1700_H.png" the prefix has 6 characters, the next underscore is at 10, and the
  // hashed name starts at 11. If there is no second underscore, npos + 1 wraps to 0 and the whole
  // name is compared. The part between the underscores is not checked to be a number.
  const size_t start = type == kLarge ? prefix.size() : name.find('_', prefix.size()) + 1;
  // The prefix test has to run before substr(), which throws if `start` is past the end of the
  // name. For a large picture `start` is 6, so a file called "a.png" would cause that.
  return util::stringhelp::StartsWith(name, prefix) && name.substr(start) == hashed_name;
}

// A missing file is an ordinary result and is not logged. A file that exists but fails a check is
// logged with its size.
bool IsValidPicture(const std::string& path) {
  if (!IsFileExist(path)) return false;
  // Both checks run before either result is used, so that the log can name each one that failed.
  const bool is_valid = util::file::IsFileValid(path) != 0, is_image = util::file::IsImageFile(path);
  if (is_valid && is_image) return true;
  if (!is_image) VELMO_LOG(Error) << "<IM> file_path not is image";
  if (!is_valid) VELMO_LOG(Error) << "<IM> file_path not is valid";
  uint64_t size = 0;
  const int result = util::file::GetFileLength(path, size);
  VELMO_LOG(Error) << "<IM> file_path size = " << size << ", result = " << result << " file_path: " << path;
  return false;
}

// Returns the path of a valid picture from any month that is stored for `meeting_id` or the current main meeting, or an
// empty string if there is none. Of several, returns the newest, because an earlier download may be incomplete.
std::string FindPicture(const std::string& type, const std::string& key, const std::string& meeting_id) {
  // Unlike GetPicFileNameByDownloadType(), this refuses an empty type and does not treat it as a
  // thumb.
  if (type.empty() || key.empty() || !chat::IsValidMeetingId(meeting_id)) {
    VELMO_LOG(Error) << "<IM> invalid params";
    return "";
  }
  const std::string known_type = KnownTypeOrThumb(type), hashed_name = HashedName(key), parent = chat::ImageFolder();
  // The set drops the duplicate when `meeting_id` already is the main meeting, so no folder is
  // searched twice.
  const std::set<std::string> meeting_ids = {meeting_id, ChatUtils::GetMsgCacheMeetingId()};
  // Pairs compare by name first. Candidates have the same prefix and hashed name, so the time
  // decides between thumbs or originals. It is compared as text, which agrees with the order in
  // time as long as the times have the same number of digits. The empty start value is less than
  // any match.
  std::pair<std::string, std::string> newest;  // The name, which contains the time, and the path.
  EnumDir(parent, [&](const std::string& month, bool, bool&) {
    if (month.find('-') == std::string::npos) return;  // The folder of a past meeting. Months are named like "2024-3".
    for (const std::string& id : meeting_ids) {
      const std::string folder = MakeChildDirPath(MakeChildDirPath(parent, month), id);
      EnumDir(folder, [&](const std::string& name, bool, bool&) {
        if (!IsPictureName(name, known_type, hashed_name)) return;
        const std::pair found(name, MakeFilePath(folder, name));
        // The cheap comparison comes first, so files are only opened for checking if they would
        // replace the current best. A newer file that is not valid leaves the older valid one in
        // place.
        if (found > newest && IsValidPicture(found.second)) newest = found;
      });
    }
  });
  return newest.second;
}

// Turns folder "C:/a/", name "cat" and extension "png" into "C:/a/local_thumb_cat.png" for the
// prefix "local_thumb_". The dot is added here but no separator, so the parsed folder has to end
// with one. If the path cannot be parsed, `derived_path` keeps its old value.
void GetDerivedPath(const std::string& path, const char* prefix, std::string& derived_path) {
  std::string folder, name, extension;
  if (util::file::ParseFullPath(path, folder, name, extension)) derived_path = folder + prefix + name + "." + extension;
}

// `log_name` only appears in the log. A file that does not exist is skipped without a log line.
void RemovePicture(const std::string& path, const char* log_name) {
  if (!IsFileExist(path)) return;
  util::file::RemoveFile(path);
  VELMO_LOG(Trace) << "chat remove local file " << log_name << " image path: " << path;
}

}  // namespace

const std::string ChatUtils::DWONLOAD_TYPE_LARGE = kLarge;
const std::string ChatUtils::DWONLOAD_TYPE_ORIGINAL = kOriginal;
const std::string ChatUtils::DWONLOAD_TYPE_THUMB = kThumb;

std::string ChatUtils::download_type_large() { return DWONLOAD_TYPE_LARGE; }
std::string ChatUtils::download_type_original() { return DWONLOAD_TYPE_ORIGINAL; }
std::string ChatUtils::download_type_thumb() { return DWONLOAD_TYPE_THUMB; }

// ---- New pictures ----

std::string ChatUtils::GetPicFileNameByDownloadType(const std::string& type, const std::string& key,
                                                    const std::string& meeting_id) {
  const std::string known_type = KnownTypeOrThumb(type);
  // An empty result means that there is no usable path, so callers have to check for it before
  // they write.
  if (key.empty() || !chat::IsValidMeetingId(meeting_id)) return "";
  if (known_type == kLarge) {
    // Callers also use this path to open a large picture that is already stored.
    const std::string stored = FindPicture(type, key, meeting_id);
    // Without a valid stored picture, the code goes on to build a path for a new one, just as for
    // the other types.
    if (!stored.empty()) return stored;
  }
  // The name of a thumb or original contains the current time, so a later call returns a different
  // path for the same key. A caller that starts a download must keep the path it was given. To
  // find the file afterwards, the search goes by the hashed name and ignores the time.
  return MakeFilePath(ChatFileUtils::GetMsgCacheImageDirPath(meeting_id),
                      PictureName(known_type, util::time::GetTimestampMsec(), HashedName(key)));
}

// The result may be a file that already exists, possibly in the folder of another month or of the
// main meeting.
std::string ChatUtils::GetLargePicFileName(const std::string& key, const std::string& meeting_id) {
  return GetPicFileNameByDownloadType(kLarge, key, meeting_id);
}

std::string ChatUtils::GetOriginalPicFileName(const std::string& key, const std::string& meeting_id) {
  return GetPicFileNameByDownloadType(kOriginal, key, meeting_id);
}

std::string ChatUtils::GetThumbPicFileName(const std::string& key, const std::string& meeting_id) {
  return GetPicFileNameByDownloadType(kThumb, key, meeting_id);
}

// `thumb_path` is left as it was if `path` cannot be parsed. The derived name starts with
// "local_", so GetDownloadType() finds no type in it and falls back to thumb, even for the name
// made by GetLargeImagePath().
void ChatFileUtils::GetThumbImagePath(const std::string& path, std::string& thumb_path) {
  GetDerivedPath(path, "local_thumb_", thumb_path);
}

void ChatFileUtils::GetLargeImagePath(const std::string& path, std::string& large_path) {
  GetDerivedPath(path, "local_large_", large_path);
}

// ---- Stored pictures ----

bool ChatUtils::CheckPicFileNameByDownloadType(const std::string& type, const std::string& key,
                                               const std::string& meeting_id) {
  // Each call walks through the month folders and inspects the candidates, so it costs file
  // access. A damaged picture counts as absent, and so does any request with invalid parameters.
  return !FindPicture(type, key, meeting_id).empty();
}

bool ChatUtils::CheckLargePicFileExist(const std::string& key, const std::string& meeting_id) {
  return CheckPicFileNameByDownloadType(kLarge, key, meeting_id);
}

bool ChatUtils::CheckOriginalPicFileExist(const std::string& key, const std::string& meeting_id) {
  return CheckPicFileNameByDownloadType(kOriginal, key, meeting_id);
}

bool ChatUtils::CheckThumbPicFileExist(const std::string& key, const std::string& meeting_id) {
  return CheckPicFileNameByDownloadType(kThumb, key, meeting_id);
}

// Goes by the file name alone and does not touch the contents. It never reports failure: a name
// without a known prefix, or a path without a name, counts as a thumb.
std::string ChatUtils::GetDownloadType(const std::string& path) {
  std::string name;
  if (util::file::GetFileFullName(path, name)) {
    for (const char* type : kDownloadTypes) {
      // The underscore after the type is not required, so "large.png" counts as large just like
      // "large_H.png".
      if (util::stringhelp::StartsWith(name, type)) return type;
    }
  }
  VELMO_LOG(Trace) << "fail to get_file_full_name, use thumb as default";
  return kThumb;
}

std::string ChatUtils::GetMsgFilePath(bool own_path, const Variant& element, const std::string& path,
                                      std::string meeting_id) {
  const std::string type = GetDownloadType(path);
  // For an own picture the message holds the path itself, so nothing is searched and the file may
  // no longer exist.
  if (own_path) return element.GetString("image_elem_orig_path");
  // The lookup below knows an id only for originals and thumbs, so there is no key to search with
  // for a large picture.
  if (type == kLarge) return "";

  const std::string key = element.GetString(type == kOriginal ? "image_elem_orig_id" : "image_elem_thumb_id");
  // FindPicture() refuses an invalid id, so the current meeting stands in for one.
  if (!chat::IsValidMeetingId(meeting_id)) meeting_id = chat::CurrentMeetingId();
  std::string picture = FindPicture(type, key, meeting_id);
  if (picture.empty()) {
    // The logged path is newly made from the current time. It shows where a download started now
    // would go, not a file that was looked for.
    VELMO_LOG(Trace) << "<IM> file not exist id = " << key
                     << ", file_path:" << GetPicFileNameByDownloadType(type, key, meeting_id);
  }
  return picture;
}

// The thumb is found through the path of the original, by the same naming rule that
// GetThumbImagePath() applies. Either file may be missing without keeping the other from being
// removed.
void ChatUtils::RemoveLocalImage(const std::string& path) {
  std::string thumb_path;
  ChatFileUtils::GetThumbImagePath(path, thumb_path);
  RemovePicture(thumb_path, "thumb");
  RemovePicture(path, "orig");
}

// ---- Pictures of earlier releases ----

std::string ChatUtils::GetOldVersionPicFilePath(const std::string& key, const std::string& meeting_id,
                                                const std::string& type) {
  // The old layout has the meeting folder directly below the image folder, without a month between
  // them, and names without a time, such as "thumb_H.png".
  if (key.empty() || !chat::IsValidMeetingId(meeting_id)) return "";
  const auto path_in = [&](const std::string& id) {
    return MakeFilePath(MakeChildDirPath(chat::ImageFolder(), id), type + "_" + HashedName(key));
  };
  const std::string path = path_in(chat::MainMeetingIdOr(meeting_id)), other_path = path_in(meeting_id);
  // The main meeting's folder takes precedence, and the other one is used only if the file exists
  // there alone. If it is in neither, the path in the main meeting's folder is returned, so a
  // result that is not empty does not prove that the file exists.
  return !IsFileExist(path) && IsFileExist(other_path) ? other_path : path;
}

bool ChatUtils::CheckOldVersionLargePicFileExist(const std::string& key, const std::string& meeting_id) {
  // Only existence is tested here. The file is not inspected as FindPicture() does for current
  // pictures.
  return IsFileExist(GetOldVersionPicFilePath(key, meeting_id, kLarge));
}

bool ChatUtils::CheckOldVersionOriginalPicFileExist(const std::string& key, const std::string& meeting_id) {
  return IsFileExist(GetOldVersionPicFilePath(key, meeting_id, kOriginal));
}

bool ChatUtils::CheckOldVersionThumbPicFileExist(const std::string& key, const std::string& meeting_id) {
  return IsFileExist(GetOldVersionPicFilePath(key, meeting_id, kThumb));
}

// ---- Formats ----

uint64_t ChatUtils::GetImageFormat(const std::string& path) {
  // Decides by the extension, not by the contents, so a renamed file gets the format of its new
  // name. IsWebp() reads the file instead.
  const std::string extension = ChatFileUtils::GetFileLowerExtName(path);
  for (const auto& row : kFormats) {
    if (extension == row.extension) return row.format;
  }
  return chat::kUnknownFormat;
}

bool ChatUtils::IsWebp(const std::string& path) {
  // A WebP file starts with "RIFF" in bytes 0 to 3, a size in bytes 4 to 7 and "WEBP" in bytes 8
  // to 11. The struct has only char members, so it has no padding and covers exactly these 12
  // bytes.
  struct {
    char container[4], size[4], format[4];
  } header;
  // The length is tested first, so a file shorter than 12 bytes is refused before the unfilled
  // part of the header is compared.
  return util::file::ReadFileContent(path, /*offset=*/0, &header, sizeof header) == sizeof header &&
         std::string_view(header.container, sizeof header.container) == "RIFF" &&
         std::string_view(header.format, sizeof header.format) == "WEBP";
}

// Both functions return the record unchanged, and this one leaves its argument alone although it
// takes it by non-const reference.
Variant ChatUtils::SetFullPath(Variant& record) { return record; }
Variant ChatUtils::SetRelativePath(const Variant& record) { return record; }

}  // namespace velmo

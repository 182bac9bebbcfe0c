#include "utils/chat/chat_paths.h"

#include <algorithm>
#include <vector>

#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/in_meeting/breakout/breakout_room.h"
#include "util/convert.h"
#include "util/file.h"
#include "util/stringhelp.h"
#include "utils/in_meeting/received_paths.h"
#include "velmosdk/environment.h"

namespace velmo::chat {
namespace {

constexpr char kImFolderName[] = "IM";
constexpr char kProductFolderName[] = "KavrelMeeting";

using Steps = std::vector<std::string>;

std::string WithSlashes(const std::string& path) { return util::stringhelp::ReplaceAll(path, "\\", "/"); }

// Ignores repeated separators.
Steps SplitPath(const std::string& path) {
  Steps steps = util::stringhelp::Split(WithSlashes(path), "/");
  steps.erase(std::remove(steps.begin(), steps.end(), ""), steps.end());
  return steps;
}

// Returns the step after the last folder named "IM", or the first step. The last step is a file, whatever its name.
Steps::const_iterator FindStepAfterImFolder(const Steps& steps) {
  return steps.empty() ? steps.begin() : std::find(steps.rbegin() + 1, steps.rend(), kImFolderName).base();
}

// The file system ends a path at a NUL, and Windows drops trailing dots and spaces. Either could disguise "..". A
// device name refers to the device in whichever folder it appears.
bool IsOrdinaryName(const std::string& step) {
  return step.find('\0') == std::string::npos && step.find_first_not_of(". ") != std::string::npos &&
         !velmo_common::utils::IsDeviceName(step);
}

// Compares only the text, ignoring case and the kind of separator.
bool IsInsideFolder(const std::string& path, const std::string& folder) {
  using util::convert::ToLower;
  const std::string prefix = ToLower(WithSlashes(util::file::EnsureDirPathWithSlash(folder)));
  if (prefix.empty() || !util::stringhelp::StartsWith(ToLower(WithSlashes(path)), prefix)) return false;
  const Steps steps = SplitPath(path.substr(prefix.size()));
  return std::all_of(steps.begin(), steps.end(), IsOrdinaryName);
}

}  // namespace

std::string OwnImFolder() { return GetBizDirPath("im_directory"); }

std::string EffectiveImFolder() {
  using util::file::MakeFilePath;
  const std::string custom = ChatUtils::GetOnlyCustonIMDirPath();
  if (custom.empty()) return OwnImFolder();
  return MakeFilePath(custom, MakeFilePath(kProductFolderName, std::string(kImFolderName) + "\\"));
}

std::string ImageFolder() { return util::file::MakeChildDirPath(EffectiveImFolder(), kImageFolderName); }

bool IsValidMeetingId(const std::string& meeting_id) {
  return !meeting_id.empty() && meeting_id.find_first_not_of("0123456789") == std::string::npos;
}

std::string CurrentMeetingId() {
  std::string meeting_id, media_room_id;
  ChatUtils::GetMeetingInfo(meeting_id, media_room_id);
  return meeting_id;
}

std::string MainMeetingIdOr(const std::string& meeting_id) {
  return velmo_common::utils::breakoutroom::IsInBreakoutRoomMeeting() ? ChatUtils::GetMsgCacheMeetingId() : meeting_id;
}

std::string PathBelowImFolder(const std::string& path) {
  const Steps steps = SplitPath(path);
  const Steps below(FindStepAfterImFolder(steps), steps.end());
  return std::all_of(below.begin(), below.end(), IsOrdinaryName) ? util::stringhelp::Join(below, "\\") : "";
}

bool ContainsImFolder(const std::string& path) {
  const Steps steps = SplitPath(path);
  return FindStepAfterImFolder(steps) != steps.begin();
}

std::string UsablePath(const Variant& message, const std::string& path) {
  using namespace velmo_common::utils;
  const bool is_local = !IsNetworkOrDevicePath(path) && !HasUrlScheme(path);
  if (is_local || message.GetBoolean("message_is_from_self")) return path;
  return IsInsideFolder(path, OwnImFolder()) || IsInsideFolder(path, EffectiveImFolder()) ? path : "";
}

}  // namespace velmo::chat

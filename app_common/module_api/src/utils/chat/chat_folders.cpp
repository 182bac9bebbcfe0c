// The folders in which the chat keeps its pictures and files.

#include <ctime>
#include <string>

#include "module_api/utils/chat/chat_file_utils.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/in_meeting/breakout/breakout_room.h"
#include "util/convert.h"
#include "util/crypto.h"
#include "util/file.h"
#include "util/time.h"
#include "utils/chat/chat_paths.h"

namespace velmo {
namespace {

using util::file::MakeChildDirPath;

constexpr velmo_common::utils::SettingItem<const char*> kCustomFolder{"chat.pic_file_custom_save_path", ""};
constexpr char kProbeFileName[] = "velmo_im_write_permission_tmp";

std::string Ensured(std::string folder) {
  util::file::EnsureDirExist(folder);
  return folder;
}

// Returns the server's current month, such as "2024-3".
std::string YearMonth() {
  const std::tm now = util::time::MakeTime(util::time::GetServerTimestamp());
  return std::to_string(now.tm_year) + "-" + std::to_string(now.tm_mon);
}

std::string MeetingPictureFolder(const std::string& parent, const std::string& meeting_id) {
  if (!chat::IsValidMeetingId(meeting_id)) return parent;
  return Ensured(MakeChildDirPath(parent, chat::MainMeetingIdOr(meeting_id)));
}

}  // namespace

// ---- The IM folder ----

std::string ChatUtils::GetCacheIMDirPath() { return Ensured(chat::EffectiveImFolder()); }
std::string ChatUtils::GetOrignIMDirPath() { return Ensured(chat::OwnImFolder()); }
std::string ChatUtils::GetIMParentDirPath() { return util::file::GetParentDir(chat::OwnImFolder()); }
std::string ChatUtils::GetOnlyCustonIMDirPath() { return kCustomFolder.Get(); }
bool ChatUtils::GetCacheIMDirPathBeCustomed() { return !GetOnlyCustonIMDirPath().empty(); }

bool ChatUtils::SetCacheIMDirPath(const std::string& path, bool reset) {
  if (reset) {
    VELMO_LOG(Trace) << "chat_utils reset custom IM dir path";
    kCustomFolder.Set("");
  }
  if (path.empty()) return false;
  kCustomFolder.Set(path);
  return true;
}

bool ChatUtils::HasRightPermission(const std::string& folder) {
  const std::string probe = util::file::MakeFilePath(folder, kProbeFileName);
  VELMO_LOG(Trace) << "check create temp file:" << util::convert::ConvertSensitiveMask(probe);
  if (!folder.empty() && util::file::CanCreateFile(probe)) return true;
  VELMO_LOG(Warning) << "user using no permission path:" << util::convert::ConvertSensitiveMask(folder);
  return false;
}

bool ChatUtils::CheckIsNeedResetPath(const std::string& folder) {
  return GetCacheIMDirPathBeCustomed() && !HasRightPermission(folder);
}

// ---- Picture folders ----

std::string ChatUtils::GetMsgCacheMeetingId() {
  const uint64_t meeting_id = velmo_common::utils::breakoutroom::GetMainMeetingId();
  if (meeting_id == 0) VELMO_LOG(Trace) << "not find meeting_id: " << meeting_id;
  return std::to_string(meeting_id);
}

std::string ChatUtils::GetCacheIMImageDirPath() { return Ensured(chat::ImageFolder()); }
std::string ChatFileUtils::GetCacheIMImageDirPath() { return ChatUtils::GetCacheIMImageDirPath(); }

std::string ChatFileUtils::GetMsgCacheImageDirPath(const std::string& meeting_id) {
  return MeetingPictureFolder(MakeChildDirPath(GetCacheIMImageDirPath(), YearMonth()), meeting_id);
}

std::string ChatFileUtils::GetMsgTempImageDirPath(const std::string& meeting_id) {
  return MeetingPictureFolder(ChatUtils::GetOrignIMDirPath() + "/" + chat::kImageFolderName, meeting_id);
}

std::string ChatUtils::GetMsgCacheSendImageDirPath() {
  return Ensured(ChatFileUtils::GetMsgCacheImageDirPath(chat::CurrentMeetingId()));
}

std::string ChatUtils::GetMsgTempSendImageDirPath() {
  return Ensured(MakeChildDirPath(ChatFileUtils::GetMsgTempImageDirPath(chat::CurrentMeetingId()), "temp"));
}

// ---- File folders ----

std::string ChatFileUtils::GetIMChatFileDirPath() {
  return Ensured(MakeChildDirPath(chat::EffectiveImFolder(), "file"));
}

std::string ChatFileUtils::GetChatFileDateDirPath() {
  std::string folder = Ensured(MakeChildDirPath(GetIMChatFileDirPath(), YearMonth()));
  VELMO_LOG(Trace) << "ChatFileUtils GetChatFileDateDirPath im_file_date_path: " << folder;
  return folder;
}

std::string ChatFileUtils::MakeDownloadMeetingIdFileDirPath(const std::string& meeting_id) {
  const std::string month_folder = GetChatFileDateDirPath();
  if (chat::IsValidMeetingId(meeting_id)) return Ensured(MakeChildDirPath(month_folder, meeting_id));
  VELMO_LOG(Error) << "Fail to get current meeting id";
  return "";
}

std::string ChatFileUtils::MakeDownloadUniqueChatFileDirPath(const std::string& meeting_id, const std::string& key) {
  const std::string meeting_folder = MakeDownloadMeetingIdFileDirPath(meeting_id);
  return meeting_folder.empty() ? "" : Ensured(MakeChildDirPath(meeting_folder, util::crypto::Md5(key)));
}

}  // namespace velmo

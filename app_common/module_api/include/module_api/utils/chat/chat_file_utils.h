#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/chat/chat_types.h"
#include "velmosdk/plugins.h"

namespace velmo {

// Helpers for the files and pictures that are shared in the chat: their folders, their records in the chat plug-in and
// the texts that describe them. Main thread only.
class VELMO_EXPORT ChatFileUtils {
 public:
  // ---- Folders ----
  //
  // Files are stored below ChatUtils::GetCacheIMDirPath(), in "image" or "file", then by month and by meeting. The
  // getters create their folder, except where noted. A meeting id that is not all digits counts as empty.

  static std::string GetCacheIMImageDirPath();

  // These return the picture folder of a meeting, or of the main meeting while the user is in a breakout room. If the
  // id is empty, they return the parent of these folders without creating it. Temporary pictures are not sorted by
  // month, and never go into a custom folder.
  static std::string GetMsgCacheImageDirPath(const std::string& meeting_id);
  static std::string GetMsgTempImageDirPath(const std::string& meeting_id);

  static std::string GetIMChatFileDirPath();
  static std::string GetChatFileDateDirPath();

  // These return an empty string if the meeting id is empty.
  static std::string MakeDownloadMeetingIdFileDirPath(const std::string& meeting_id);
  static std::string MakeDownloadUniqueChatFileDirPath(const std::string& meeting_id, const std::string& key);

  // Writes the folder that contains a stored file. If the file is gone and no custom folder is set, looks for it in the
  // default IM folder. Returns false if the file is not found. Accesses `stored_path` even if it is on a share, so
  // pass the "path" that ChatFileMessage returns, not the one in a received message.
  static bool GetIMChatMeetingIdPathOfFile(const std::string& stored_path, std::string& folder);

  // ---- Names ----

  // These write the path of the thumbnail or large copy that is generated locally from the picture `path`. They write
  // nothing if `path` has no file name.
  static void GetThumbImagePath(const std::string& path, std::string& thumb_path);
  static void GetLargeImagePath(const std::string& path, std::string& large_path);

  // Returns the extension without its dot.
  static std::string GetFileLowerExtName(const std::string& path);

  // Returns a name that is unique within this process.
  static std::string GetFileUUID();

  // ---- Records in the chat plug-in ----
  //
  // These do nothing if the client has no file controller. Results arrive through the plug-in's own callbacks.

  // Returns null if there is none. The platform owns the result.
  static velmosdk::plugin::IChatFileController* GetChatFileController();

  // These save nothing if the file id or the meeting id is empty. `save_time` is in seconds, and `delegate` may be
  // null.
  static void SaveFileInDb(const std::string& file_id, const std::string& full_path, const uint64_t& size,
                           const std::string& extension, const std::string& meeting_id, uint64_t save_time,
                           velmosdk::plugin::IChatFileSaveFileInfoDelegate* delegate);
  static void SaveFullPathInDB(const std::string& full_path, const std::string& file_id, const std::string& meeting_id);

  static void DeleteFileInfo(const std::string& file_id, velmosdk::plugin::IDeleteFileInfoDelegate* delegate);
  static void GetFilePath(const std::string& file);
  static void GetFileLength(const std::string& file);

  // ---- Display ----

  // Returns a size in bytes as "1023B", "1K", "12M" or "5G", rounded down.
  static std::string DisplayFileSize(int64_t size);

  static Chatting::ChatFileIconType FileIconType(const std::string& name);

  // Returns the localized text of a transfer error, or an empty string if the code is unknown.
  static std::string GetErrorCodeMsg(int64_t code);

 private:
  static uint64_t file_rename_idx_;
};

}  // namespace velmo

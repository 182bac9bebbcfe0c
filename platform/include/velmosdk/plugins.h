#pragma once

#include <cstdint>
#include <string>

#include "velmosdk/types.h"

// The client's plug-ins. The rules in velmosdk/services.h apply.

namespace velmosdk::plugin {

// Looks up a plug-in. Sets `*plugin` to null if there is none. The platform owns the plug-in. Take care not to swap the
// two strings: that finds nothing, and is logged at level 1.
//
//   plugin_name                      interface_id                  Plugin
//   "kavrel_office_id"               "plugin:auth"                 AuthServicePlugin
//   "kavrel_office_id"               "plugin:profile"              ProfileServicePlugin
//   "kavrel_chat"                    "plugin:chat"                 ChatServicePlugin
//   "kavrel_cowork_config"           "plugin:cowork_config"        CommonCoWorkConfigServicePlugin
//   "kavrel_common_reddot"           "plugin:common_reddot"        CommonRedDotServicePlugin
//   "kavrel_message_push"            "plugin:message_push"         MessagePushServicePlugin
//   "kavrel_velmo_common_operation"  "plugin:common_operation"     CommonOperationServicePlugin
//   "kavrel_media_preprcess"         "plugins:virtualbackground"   VirtualBackgroundServicePlugin
//
// The irregular spellings in the last row are the client's.
template <class Plugin>
SDKError QueryPluginInterface(const char* plugin_name, const char* interface_id, Plugin** plugin);

// These five are opaque: the library only passes them to its callers.
class AuthServicePlugin {
 public:
  virtual ~AuthServicePlugin() = default;
};
class CommonCoWorkConfigServicePlugin {
 public:
  virtual ~CommonCoWorkConfigServicePlugin() = default;
};
class CommonOperationServicePlugin {
 public:
  virtual ~CommonOperationServicePlugin() = default;
};
class CommonRedDotServicePlugin {
 public:
  virtual ~CommonRedDotServicePlugin() = default;
};
class MessagePushServicePlugin {
 public:
  virtual ~MessagePushServicePlugin() = default;
};

struct ProfileInfo {
  std::string name;
  std::string display_name;  // Takes precedence over `name` unless it is empty.
};
class ProfileServicePlugin {
 public:
  virtual ~ProfileServicePlugin() = default;
  virtual const ProfileInfo* GetProfile() const;  // Returns null if no user is logged in.
  virtual int64_t GetAvatarLookAt() const;
};

// ---- Chat ----

// These three are opaque: the library only forwards them. The two delegates may be null.
class IChatFileSaveFileInfoDelegate {
 public:
  virtual ~IChatFileSaveFileInfoDelegate() = default;
};
class IDeleteFileInfoDelegate {
 public:
  virtual ~IDeleteFileInfoDelegate() = default;
};
class IChatRecordController {
 public:
  virtual ~IChatRecordController() = default;
};

struct ChatFileInfo {
  std::string file_id, full_path;
  uint64_t size = 0;
  std::string extension;   // In lower case, without the dot.
  uint64_t save_time = 0;  // In seconds.
  std::string meeting_id;
};

// Results are delivered to the delegates. The library does not read them.
class IChatFileController {
 public:
  virtual ~IChatFileController() = default;
  virtual void SaveFileInfo(ChatFileInfo info, IChatFileSaveFileInfoDelegate* delegate);
  virtual void QueryFilePath(const std::string& file);
  virtual void QueryFileLength(const std::string& file);
  virtual void DeleteFileInfo(const std::string& file_id, IDeleteFileInfoDelegate* delegate);
};

class ChatServicePlugin {
 public:
  virtual ~ChatServicePlugin() = default;
  virtual IChatFileController* GetFileController();      // May return null.
  virtual IChatRecordController* GetRecordController();  // May return null.

  // Chat is possible if GetIMState() returns 2 and IsIMAvailable() returns true.
  virtual int32_t GetIMState() const;
  virtual bool IsIMAvailable() const;
};

struct ChatRecordPluginSaveInfo {
  std::string message;  // The message as indented JSON.
  uint64_t conversation_type = 0;
  std::string conversation_id;
  bool is_from_self = false;
  uint64_t sequence = 0, random = 0, server_time = 0;
  int32_t status = 0;
  uint64_t sending_id = 0, receiving_id = 0;
};

// ---- Virtual background ----

class VirtualBackgroundServicePlugin {
 public:
  // Marks a string field that has no value.
  static constexpr char kEmptyString[] = "VIDEO_VIRTUAL_EMPTY_STRING_FLAG";

  struct CopyParamsData {
    bool is_selected = false, is_new = false;
    uint64_t end_time = 0, begin_time = 0;
    std::string work_name, path, text, md5;
    int32_t index = 0;
    std::string theme;
    std::string from = "local";
    std::string self_uid;
  };
  struct VideoVirtualBkMd5Data {
    std::string vbk_path;
    std::string vbk_type, is_retry, need_update_list_size;  // Numbers and a boolean, as decimal strings.

    // If this is kEmptyString, the fields below are not valid.
    std::string has_new_file_params;

    int32_t index = 0, origin_width = 0, origin_height = 0;
    bool is_succ = false;
    std::string obj_path;
    CopyParamsData copy_params;
  };

  virtual ~VirtualBackgroundServicePlugin() = default;
};

}  // namespace velmosdk::plugin

#pragma once

#include <cstdint>
#include <string>

#include "velmosdk/types.h"

// velmosdk/services.h tells what holds for every plug-in.

namespace velmosdk::plugin {

// Plug-in name first; the interface id is the text that begins with "plugin". The other way round compiles and finds
// nothing, so that is logged at level 1. *plugin becomes null when there is none; the platform owns what it hands out.
//
//   "kavrel_office_id"               "plugin:auth"                 AuthServicePlugin
//   "kavrel_office_id"               "plugin:profile"              ProfileServicePlugin
//   "kavrel_chat"                    "plugin:chat"                 ChatServicePlugin
//   "kavrel_cowork_config"           "plugin:cowork_config"        CommonCoWorkConfigServicePlugin
//   "kavrel_common_reddot"           "plugin:common_reddot"        CommonRedDotServicePlugin
//   "kavrel_message_push"            "plugin:message_push"         MessagePushServicePlugin
//   "kavrel_velmo_common_operation"  "plugin:common_operation"     CommonOperationServicePlugin
//   "kavrel_media_preprcess"         "plugins:virtualbackground"   VirtualBackgroundServicePlugin
//
// Both texts are spelt so.
template <class Plugin>
SDKError QueryPluginInterface(const char* plugin_name, const char* interface_id, Plugin** plugin);

// Only handed on.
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
  std::string display_name;  // wins over name when not empty
};
class ProfileServicePlugin {
 public:
  virtual ~ProfileServicePlugin() = default;
  virtual const ProfileInfo* GetProfile() const;  // null: nobody is signed in
  virtual int64_t GetAvatarLookAt() const;
};

// ---- Chat ----

// Only handed on; the two delegates may be null.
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
  std::string extension;   // lower case, without the dot
  uint64_t save_time = 0;  // seconds
  std::string meeting_id;
};
class IChatFileController {  // answers reach the delegates; the library reads none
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
  virtual IChatFileController* GetFileController();      // may be null
  virtual IChatRecordController* GetRecordController();  // may be null
  virtual int32_t GetIMState() const;                    // chat is possible in state 2 ...
  virtual bool IsIMAvailable() const;                    // ... when this is true as well
};

struct ChatRecordPluginSaveInfo {
  std::string message;  // the message as indented JSON text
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
  // Stands in a text field whose value is absent.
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
    std::string vbk_type, is_retry, need_update_list_size;  // numbers and a boolean as decimal text
    std::string has_new_file_params;                        // kEmptyString: the fields below do not count
    int32_t index = 0, origin_width = 0, origin_height = 0;
    bool is_succ = false;
    std::string obj_path;
    CopyParamsData copy_params;
  };

  virtual ~VirtualBackgroundServicePlugin() = default;
};

}  // namespace velmosdk::plugin

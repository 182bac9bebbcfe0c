// Finds the files of stored messages again after the IM folder has moved.

#include <algorithm>
#include <string>

#include "framework/models/chat_record.h"
#include "module_api/utils/chat/chat_file_utils.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/text/json_text.h"
#include "util/file.h"
#include "utils/chat/chat_paths.h"
#include "utils/chat/message_record.h"

namespace velmo {
namespace {

using util::file::IsFileExist;

struct PathField {
  const char* key;
  const char* log_name;
};
constexpr PathField kPictureFields[] = {
    {"image_elem_orig_path", "origin_path"},
    {"image_elem_thumb_path", "thumb_path"},
    {"image_elem_large_path", "large_path"},
};
constexpr PathField kFileField{"path", "file"};

// Returns the new location of a file that is no longer at `stored_path`, or an empty string if it is not found.
std::string FindMovedFile(const std::string& stored_path) {
  const std::string relative_path = chat::PathBelowImFolder(stored_path);
  if (relative_path.empty()) return "";
  for (const std::string& folder : {chat::EffectiveImFolder(), chat::OwnImFolder()}) {
    std::string candidate = util::file::MakeFilePath(folder, relative_path);
    if (IsFileExist(candidate)) return candidate;
  }
  return "";
}

// This and the following functions return whether they changed their non-const argument.
bool RepairPath(const Variant& message, Variant& record, const PathField& field) {
  const std::string stored_path = record.GetString(field.key);
  const std::string path = IsFileExist(chat::UsablePath(message, stored_path)) ? "" : FindMovedFile(stored_path);
  if (path.empty()) return false;
  record.Set(field.key, path);
  VELMO_LOG(Trace) << "[chat_utils] " << field.log_name << " update path to: " << path;
  return true;
}

bool RepairPicture(const Variant& message, Variant& element) {
  VELMO_LOG(Trace) << "[chat_utils] CompatibleDataDicChange: image type ";
  bool changed = false;
  for (const PathField& field : kPictureFields) changed |= RepairPath(message, element, field);
  return changed;
}

bool RepairFile(const Variant& message, VariantArray& elements) {
  VELMO_LOG(Trace) << "[chat_utils] CompatibleDataDicChange: file type ";
  const auto element = std::find_if(elements.begin(), elements.end(), chat::IsCustomElement);
  if (element == elements.end()) return false;
  Variant content = Variant::FromJsonStr(element->GetString("custom_elem_ext"));
  if (!RepairPath(message, content.Get("file_info"), kFileField)) return false;
  element->Set("custom_elem_ext", VariantToStyledJsonString(content));
  return true;
}

bool RepairMessage(Variant& message) {
  VariantArray& elements = chat::ElementsOf(message);
  if (elements.empty()) return false;
  // The last of several elements describes the sender, and the content comes before it.
  Variant& content = elements[elements.size() > 1 ? elements.size() - 2 : 0];
  if (chat::TypeOf(content) == chat::kImageElement) return RepairPicture(message, content);
  return message.GetInt32("chat_type") == Chat::kChatElemBizTypeFile && RepairFile(message, elements);
}

}  // namespace

Variant ChatUtils::CompatibleDataDicChange(Variant& message) {
  if (RepairMessage(message)) {
    VELMO_LOG(Trace) << "[chat_utils] global path changed, update db: " << chat::EffectiveImFolder();
    Variant copy = message;  // The model may write into its parameter.
    velmo_common::utils::CallModel(models::chat_record::kUpdateMessage, copy);
  }
  return message;
}

bool ChatFileUtils::GetIMChatMeetingIdPathOfFile(const std::string& stored_path, std::string& folder) {
  std::string path = stored_path;
  if (!IsFileExist(path)) {
    if (ChatUtils::GetCacheIMDirPathBeCustomed()) return false;
    if (!path.empty()) {
      path = chat::ContainsImFolder(path) ? FindMovedFile(path) : "";
      if (path.empty()) return false;
    }
  }
  folder = util::file::GetParentDir(path);
  return IsFileExist(folder);
}

}  // namespace velmo

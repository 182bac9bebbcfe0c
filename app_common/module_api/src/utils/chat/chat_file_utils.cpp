#include "module_api/utils/chat/chat_file_utils.h"

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "util/convert.h"
#include "util/file.h"
#include "util/time.h"

namespace velmo {
namespace {

using namespace Chatting;

const struct {
  ChatFileIconType icon;
  std::vector<std::string_view> extensions;
} kIcons[] = {
    {kChatFileIconTypeDocument, {"doc", "docx"}},
    {kChatFileIconTypeSlides, {"ppt", "pptx"}},
    {kChatFileIconTypeSheet, {"xls", "xlsx", "csv"}},
    {kChatFileIconTypePdf, {"pdf"}},
    {kChatFileIconTypeText, {"txt", "epub", "text"}},
    {kChatFileIconTypeMedia,
     {"concat", "data", "flv", "hls", "live_flv", "mkv", "mp4", "mov", "mp3", "mpegps", "mpegs", "mpegvideo", "flan",
      "hevc", "wav", "m4v", "3gp", "avi", "aac"}},
    {kChatFileIconTypeMindMap, {"xmind", "mind"}},
    {kChatFileIconTypePicture, {"jpg", "png", "gif"}},
    {kChatFileIconTypeArchive, {"zip", "rar", "7z"}},
};

constexpr struct {
  int64_t code;
  int text;
} kErrorTexts[] = {
    {-1, 0xEA3DA4EB_id},    {7, 0xBF5A5DDF_id},     {6012, 0x085F4542_id},  {6013, 0x4194A668_id},
    {6014, 0x94456294_id},  {6015, 0x0DC5D1F4_id},  {20000, 0xABC7C995_id}, {20001, 0x535A66B4_id},
    {20002, 0x43DA4B3C_id}, {21001, 0xDF993D08_id}, {21002, 0x1A67ADB3_id}, {21003, 0x1A67ADB3_id},
    {21004, 0xE264D806_id}, {21005, 0x92DAFF24_id}, {21006, 0x3D99DECC_id}, {21007, 0x67ADE87C_id},
};

constexpr struct {
  int64_t bytes;
  const char* symbol;
} kSizeUnits[] = {{1 << 30, "G"}, {1 << 20, "M"}, {1 << 10, "K"}};

}  // namespace

// ---- Names ----

uint64_t ChatFileUtils::file_rename_idx_ = 0;

std::string ChatFileUtils::GetFileLowerExtName(const std::string& path) {
  return util::convert::ToLower(util::file::GetFileExtName(path));
}

std::string ChatFileUtils::GetFileUUID() {
  return std::to_string(util::time::GetTimestamp()) + "_" + std::to_string(++file_rename_idx_);
}

// ---- Records in the chat plug-in ----

velmosdk::plugin::IChatFileController* ChatFileUtils::GetChatFileController() {
  auto* plugin = ChatUtils::QueryChatPlugin();
  return plugin ? plugin->GetFileController() : nullptr;
}

void ChatFileUtils::SaveFileInDb(const std::string& file_id, const std::string& full_path, const uint64_t& size,
                                 const std::string& extension, const std::string& meeting_id, uint64_t save_time,
                                 velmosdk::plugin::IChatFileSaveFileInfoDelegate* delegate) {
  auto* controller = GetChatFileController();
  if (file_id.empty()) {
    VELMO_LOG(Error) << "file_id cannot empty!";
  } else if (meeting_id.empty()) {
    VELMO_LOG(Error) << "meeting_id cannot empty!";
  } else if (controller) {
    velmosdk::plugin::ChatFileInfo info;
    info.file_id = file_id;
    info.full_path = full_path;
    info.size = size;
    info.extension = extension;
    info.save_time = save_time;
    info.meeting_id = meeting_id;
    controller->SaveFileInfo(std::move(info), delegate);
  }
}

void ChatFileUtils::SaveFullPathInDB(const std::string& full_path, const std::string& file_id,
                                     const std::string& meeting_id) {
  if (meeting_id.empty()) {
    VELMO_LOG(Error) << "download finished! str_meeting_id empty.";
  } else if (file_id.empty()) {
    VELMO_LOG(Error) << "SaveFullPathInDB file_id can not be empty";
  } else {
    uint64_t size = 0;
    util::file::GetFileLength(full_path, size);
    SaveFileInDb(file_id, full_path, size, GetFileLowerExtName(full_path), meeting_id, util::time::GetTimestamp(),
                 /*delegate=*/nullptr);
  }
}

void ChatFileUtils::DeleteFileInfo(const std::string& file_id, velmosdk::plugin::IDeleteFileInfoDelegate* delegate) {
  if (auto* controller = GetChatFileController()) controller->DeleteFileInfo(file_id, delegate);
}

void ChatFileUtils::GetFilePath(const std::string& file) {
  if (auto* controller = GetChatFileController()) controller->QueryFilePath(file);
}

void ChatFileUtils::GetFileLength(const std::string& file) {
  if (auto* controller = GetChatFileController()) controller->QueryFileLength(file);
}

// ---- Display ----

std::string ChatFileUtils::DisplayFileSize(int64_t size) {
  for (const auto& unit : kSizeUnits) {
    if (size >= unit.bytes) return std::to_string(size / unit.bytes) + unit.symbol;
  }
  return std::to_string(size) + "B";
}

ChatFileIconType ChatFileUtils::FileIconType(const std::string& name) {
  const std::string extension = GetFileLowerExtName(name);
  for (const auto& [icon, extensions] : kIcons) {
    if (std::find(extensions.begin(), extensions.end(), extension) != extensions.end()) return icon;
  }
  return kChatFileIconTypeUnknown;
}

std::string ChatFileUtils::GetErrorCodeMsg(int64_t code) {
  for (const auto& row : kErrorTexts) {
    if (row.code == code) return velmo_common::utils::GetLocalizedString(row.text);
  }
  return "";
}

}  // namespace velmo

#include "module_api/utils/chat/chat_file_message.h"

#include <cstdint>
#include <iterator>
#include <string>

#include "module_api/utils/chat/chat_file_utils.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "utils/chat/chat_paths.h"
#include "utils/chat/message_record.h"
#include "utils/foundation/one_of.h"

namespace velmo {
namespace {

using base::json::JsonValue;
using velmo_common::utils::GetLocalizedString;
using velmo_common::utils::IsOneOf;

constexpr int kNoText = 0;
constexpr int kSecurityText = 0x168964A8_id;

// These errors come with a text that is meant for the user.
constexpr int64_t kErrorsWithText[] = {21002, 21003, 21006};

struct Button {
  int type;
  int text;
  bool is_for_upload;  // The view flag hides the buttons of uploads.
};
constexpr Button kNoButton{0, kNoText, false};
constexpr Button kResend{1, 0x558FD07C_id, true};
constexpr Button kDownload{2, 0xD931B38F_id, false};
constexpr Button kCancelUpload{3, 0x1D5C41BB_id, true};
constexpr Button kCancelDownload{3, 0xAD63D344_id, false};

// Selects what the line under the title shows.
enum class Line {
  kSize,            // The size, followed by the status text.
  kSizeOrProgress,  // "transferred/total" during the transfer.
  kSizeOrSecurity,  // The security text if the file is flagged.
  kSizeAndError,    // The error's own text replaces the status text.
};

struct StatusLook {
  bool has_progress_bar;
  Line line;
  int text;
  Button button;
};

// Indexed by the transfer status. 0 to 4 describe an upload, and 5 to 10 a download. 11 and 12 offer no button.
constexpr StatusLook kStatusLooks[] = {
    /* 0 */ {true, Line::kSize, kNoText, kCancelUpload},
    /* 1 */ {true, Line::kSizeOrProgress, kNoText, kCancelUpload},
    /* 2 */ {false, Line::kSize, 0x34639E03_id, kResend},
    /* 3 */ {false, Line::kSize, kNoText, kNoButton},
    /* 4 */ {false, Line::kSizeAndError, 0x01632BD9_id, kResend},
    /* 5 */ {true, Line::kSizeOrSecurity, kNoText, kDownload},
    /* 6 */ {true, Line::kSize, kNoText, kCancelDownload},
    /* 7 */ {true, Line::kSizeOrProgress, kNoText, kCancelDownload},
    /* 8 */ {false, Line::kSize, 0x7FFA2F3B_id, kDownload},
    /* 9 */ {false, Line::kSizeOrSecurity, kNoText, kNoButton},
    /* 10 */ {false, Line::kSize, 0x4508AB58_id, kDownload},
    /* 11 */ {true, Line::kSize, kNoText, kNoButton},
    /* 12 */ {true, Line::kSize, 0x471A2071_id, kNoButton},
};
constexpr StatusLook kUnknownStatusLook{true, Line::kSize, kNoText, kNoButton};

const StatusLook& LookOf(int64_t status) {
  return static_cast<uint64_t>(status) < std::size(kStatusLooks) ? kStatusLooks[status] : kUnknownStatusLook;
}

std::string TextOf(int id) { return id == kNoText ? "" : GetLocalizedString(id); }

std::string SubTitle(const JsonValue& file, const StatusLook& look) {
  if (look.line == Line::kSizeOrSecurity && file["security"].AsInteger() != 0) return TextOf(kSecurityText);

  const int64_t size = file["size"].AsInteger();
  const std::string total = ChatFileUtils::DisplayFileSize(size);
  const double progress = file["progress"].AsDouble();
  if (look.line == Line::kSizeOrProgress && progress > 0 && progress < 1)
    return ChatFileUtils::DisplayFileSize(static_cast<int64_t>(static_cast<double>(size) * progress)) + "/" + total;

  const bool shows_error = look.line == Line::kSizeAndError && IsOneOf(file["err_code"].AsInteger(), kErrorsWithText);
  return total + " " + (shows_error ? file["err_msg"].AsString() : TextOf(look.text));
}

Variant ButtonInfo(const Button& button, bool view_flag) {
  return VariantMap{{"visible", button.type != kNoButton.type && !(view_flag && button.is_for_upload)},
                    {"type", button.type},
                    {"placeholder_string", TextOf(button.text)}};
}

// Writes the fields that the item and the bubble have in common.
void SetTransferFields(const JsonValue& file, const std::string& path, Variant& record) {
  record.Set("item_type", chat::kFileItem);
  record.Set("path", path);
  for (const char* key : {"id", "err_msg"}) record.Set(key, file[key].AsString());
  for (const char* key : {"status", "size", "err_code", "security"}) record.Set(key, file[key].AsInteger());
}

void SetBubbleFields(const JsonValue& file, bool view_flag, Variant& file_info) {
  const StatusLook& look = LookOf(file["status"].AsInteger());
  const std::string name = file["name"].AsString();
  const bool shows_progress = look.has_progress_bar && !view_flag;
  file_info.Set("title", name);
  file_info.Set("icon_type", ChatFileUtils::FileIconType(name));
  file_info.Set("progress_visible", shows_progress);
  file_info.Set("progress_value", shows_progress ? file["progress"].AsDouble() : 0.0);
  file_info.Set("sub_title", SubTitle(file, look));
  file_info.Set("operation_btn_info", ButtonInfo(look.button, view_flag));
}

}  // namespace

ChatFileMessage::ChatFileMessage() : ChatBaseMessage(chat::kCustomElement) {}

Variant ChatFileMessage::onParseContent(const Variant& message, Variant& file_info) {
  JsonValue description, transfer;
  if (!CheckContentValid(message, description, transfer)) return VariantArray{};
  const JsonValue file = transfer["file_info"];
  const std::string path = chat::UsablePath(message, file["path"].AsString());

  SetBubbleFields(file, view_flag_, file_info);
  SetTransferFields(file, path, file_info);
  file_info.Set("main_meeting_id", description["main_meeting_id"].AsString());

  Variant item = VariantMap{{"name", file["name"].AsString()},
                            {"progress", file["progress"].AsDouble()},
                            {"path_prefix_length", file["path_prefix_length"].AsInteger()}};
  SetTransferFields(file, path, item);
  return VariantArray{item};
}

bool ChatFileMessage::CheckContentValid(const Variant& message, JsonValue& description, JsonValue& transfer) {
  if (chat::ElementsOf(message).empty()) {
    chat::LogUnexpectedContent(message);
    return false;
  }
  const Variant& element = chat::FirstElementOf(message);
  if (!element.Has("custom_elem_ext")) return false;
  if (!chat::ParseJsonField(element, "custom_elem_desc", description)) {
    VELMO_LOG(Error) << "msg custom_elem_desc error";
    return false;
  }
  return chat::ParseCustomContent(element, transfer);
}

}  // namespace velmo

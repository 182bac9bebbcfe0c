/*
 * Converts a message detail result of the SDK into a Variant map. The dialog's fields are copied
 * under fixed names, and its buttons go into an array. SetButton() also copies the buttons chosen
 * for the "sure" and "cancel" roles into flat fields.
 */
#include "module_api/utils/foundation/message_detail_dialog.h"

#include <string>

namespace velmo_common::utils::message_detail_dialog {

namespace {

constexpr int64_t kToast = 1;

void SetButton(Variant& record, const std::string& role, const velmosdk::MessageDetailButton& button) {
  record.Set(role + "_title", button.text);
  record.Set(role + "_action_type", button.action_type);
  record.Set(role + "_action_url", button.url);
}

}  // namespace

void GenerateMessageDetailDialogResult(const velmosdk::MessageDetailResult& message, Variant& record) {
  const auto& dialog = message.dialog;
  // Also true without buttons. The loop then does nothing, and the role fields stay unset.
  const bool is_single_button = dialog.buttons.size() < 2;
  Variant result = VariantMap{{"error_code", message.error_code},
                              {"is_empty", dialog.title.empty() || dialog.content.empty()},
                              {"type", dialog.type},
                              {"is_toast", dialog.type == kToast},
                              {"title", dialog.title},
                              {"content", dialog.content},
                              {"is_single_button", is_single_button}};
  VariantArray buttons;
  for (const auto& button : dialog.buttons) {
    buttons.push_back(VariantMap{{"type", button.type},
                                 {"text", button.text},
                                 {"url", button.url},
                                 {"action_type", button.action_type},
                                 {"url_need_param", button.url_need_param}});
    // A lone button fills both roles whatever its type. Otherwise the type decides, a later button
    // of the same type overwrites an earlier one, and buttons of other types appear only in the
    // array.
    if (is_single_button || button.type == "confirm") SetButton(result, "sure", button);
    if (is_single_button || button.type == "cancel") SetButton(result, "cancel", button);
  }
  result.Set("buttons", std::move(buttons));
  record = std::move(result);
}

}  // namespace velmo_common::utils::message_detail_dialog

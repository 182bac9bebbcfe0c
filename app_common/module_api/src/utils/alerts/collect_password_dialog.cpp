// Drives the dialog that asks for the password of a meeting that is being collected.
#include <utility>

#include "framework/models/meeting_list.h"
#include "framework/value.h"
#include "module_api/utils/alerts/collect_limit_manager.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/meeting/meeting_password.h"
#include "util/networkinfo.h"
#include "utils/foundation/common_texts.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr std::pair<const char*, int> kDialogTexts[] = {
    {"dialog_title", 0xA471B52E_id},
    {"dialog_edittext_hint", 0x0B1D3AB7_id},
    {"dialog_positive_text", common_texts::kOk},
    {"dialog_negative_text", common_texts::kCancel},
    {"dialog_err_pwd", 0x204CE9F5_id},
};

// Writes the keys that every change of the dialog sets.
void WriteInputState(Variant& state, bool visible, bool can_confirm, bool is_password_error) {
  state.Set("dialog_visible", visible);
  state.Set("btn_active", false);
  state.Set("dialog_err_pwd_visible", false);
  state.Set("dialog_positive_enable", can_confirm);
  state.Set("is_password_error", is_password_error);
}

// Writes the remaining keys, which stay as they are while the user types.
void WriteFrameState(Variant& state, bool loading) {
  for (const auto& [key, text_id] : kDialogTexts) state.Set(key, GetLocalizedString(text_id));
  state.Set("dialog_negative_enable", !loading);
  state.Set("dialog_loading_visible", loading);
  meetingpassword::AddEnPWDConfigToParam(&state);
}

}  // namespace

void ShowCollectLimitAlertManager::HandlePasswordDidChanged(const Variant* text) {
  SetPasswordForCollect(text);
  HandlePasswordChangedForCollect();
}

void ShowCollectLimitAlertManager::SetPasswordForCollect(const Variant* text) {
  password_ = text ? text->AsStr() : "";
  is_password_used_ = false;
}

void ShowCollectLimitAlertManager::HandleConfirmPasswordDialog(const Variant* unused) {
  const auto alive = life_.weak_from_this();
  ShowPasswordDialogForCollect(/*is_password_error=*/false, /*loading=*/true);
  if (!alive.expired()) RetryWithPassword();
}

void ShowCollectLimitAlertManager::HandleCancelPasswordDialog(const Variant* unused) {
  if (IsPasswordDialogVisible()) EndRequest();  // Otherwise, the request is newer than the cancelled dialog.
  password_.clear();
  DismissPasswordDialogForCollect();
}

bool ShowCollectLimitAlertManager::IsPasswordDialogVisible() const {
  return dialog_state_.GetBoolean("dialog_visible");
}

// Returns a waiting dialog to its normal state. While it waits, both buttons are disabled and the user can't close it.
void ShowCollectLimitAlertManager::StopPasswordDialogWaiting() {
  if (!dialog_state_.GetBoolean("dialog_loading_visible")) return;
  ShowPasswordDialogForCollect(/*is_password_error=*/false, /*loading=*/false);
}

void ShowCollectLimitAlertManager::ShowPasswordDialogForCollect(bool is_password_error, bool loading) {
  const bool can_confirm = !loading && !is_password_error && !password_.empty();
  WriteInputState(dialog_state_, /*visible=*/true, can_confirm, is_password_error);
  WriteFrameState(dialog_state_, loading);
  NotifyPasswordDialogChanged();
}

void ShowCollectLimitAlertManager::DismissPasswordDialogForCollect() {
  WriteInputState(dialog_state_, /*visible=*/false, /*can_confirm=*/true, /*is_password_error=*/false);
  WriteFrameState(dialog_state_, /*loading=*/false);
  NotifyPasswordDialogChanged();
}

void ShowCollectLimitAlertManager::HandlePasswordChangedForCollect() {
  WriteInputState(dialog_state_, IsPasswordDialogVisible(), !password_.empty(), /*is_password_error=*/false);
  NotifyPasswordDialogChanged();
}

// The dialog keeps waiting if the request is sent, and returns to its normal state otherwise.
void ShowCollectLimitAlertManager::RetryWithPassword() {
  const auto alive = life_.weak_from_this();
  if (util::networkinfo::GetActiveNetworkInfo().available) {
    const Variant request = VariantMap{{"meeting_id", meeting_.id}, {"password", password_}};
    if (SendRequest(request)) return;
  } else {
    VELMO_LOG(Trace) << "no network";
    ShowToast(view_model_, GetLocalizedString(common_texts::kRequestFailed));
  }
  if (!alive.expired()) StopPasswordDialogWaiting();
}

void ShowCollectLimitAlertManager::NotifyPasswordDialogChanged() {
  VELMO_LOG(Trace) << "password dialog: " << framework::VariantToString(dialog_state_);
  if (!is_detached_ && delegate_) delegate_->OnPasswordDialogStateChanged(dialog_state_);
}

}  // namespace velmo

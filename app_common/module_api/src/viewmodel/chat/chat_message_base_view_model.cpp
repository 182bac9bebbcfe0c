/*
 * Binds a chat message view to one cached message and lets the user resend it. HandleAction stores
 * the message id and template type from the view, and ShowBoundMessage hands both to
 * UpdateMsgView. While the view is attached, cache events for the bound id refresh it in the same
 * way. A resend request first raises an alert, whose handler works on its own copies instead of
 * the current binding. An empty msg_id_ means that no message is bound.
 */
#include "module_api/viewmodel/chat/chat_message_base_view_model.h"

#include "framework/models/chat.h"
#include "framework/models/chat_cache.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/while_alive.h"
#include "utils/chat/local_user.h"
#include "utils/chat/message_record.h"
#include "utils/foundation/common_texts.h"
#include "utils/in_meeting/main_meeting.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using TypedBizModel::ChatCacheMessage::MessageInfo;

constexpr char kMsgIdKey[] = "ChatMsgBaseSetMsgIdFields_kStringSetMsgIdMsgId";
constexpr char kTemplateTypeKey[] = "ChatMsgBaseSetMsgIdFields_kIntegerSetMsgIdTemplateType";
// Messages with this template type ignore resend requests.
constexpr int kTemplateWithoutResend = 3;

constexpr int kResendTitle = 0x14A805FA_id;
constexpr int kResendConfirm = 0x1450CE0B_id;

// Lets the handlers read optional arguments without checking for null each time.
const Variant& OrNull(const Variant* value) { return value ? *value : Variant::Null(); }

// Returns null if the message is not cached.
const MessageInfo* FindMessage(const std::string& msg_id) {
  // The returned pointer refers to the object that ChatUtils hands out, so use it at once and copy
  // what must last longer.
  const MessageInfo& message = ChatUtils::GetMsgInfoPtrById(msg_id);
  if (message.IsMap()) return &message;
  VELMO_LOG(Error) << "<IM> message not found with msg_id=" << msg_id;
  return nullptr;
}

// Checked twice for a resend: before the alert is raised and again when the user confirms.
bool MayResend() {
  if (!chat::IsSelfForbiddenToChat()) return true;
  VELMO_LOG(Trace) << "<IM> is forbid chat ,not allow resend msg";
  return false;
}

void Resend(const std::string& msg_id, int chat_type) {
  if (msg_id.empty()) {
    VELMO_LOG(Error) << "<IM> message_info is release";
    return;
  }
  VELMO_LOG(Trace) << "<IM> resend message. , msgid=" << msg_id;
  CallModel(models::chat::kResendMessage, msg_id);
  analytics::LogEventWithIntProperty("meetingpage_impanel_null_message_resend_null_click", "message_type", chat_type);
}

}  // namespace

ChatMessageBaseViewModel::ChatMessageBaseViewModel() = default;
ChatMessageBaseViewModel::~ChatMessageBaseViewModel() = default;

void ChatMessageBaseViewModel::OnViewCreated(const Variant* view_params) {
  AuthorizeViewModelT::OnViewCreated(view_params);
  // The cast gives null for an extension that is not a ModuleExtension, so check extension_ before
  // using it.
  if (auto extension = GetExtension().lock()) extension_ = std::dynamic_pointer_cast<ModuleExtension>(extension);
}

void ChatMessageBaseViewModel::OnViewAttached(const Variant* view_params) {
  AuthorizeViewModelT::OnViewAttached(view_params);
  const auto on_updated = Handler(this, &ChatMessageBaseViewModel::OnMessageUpdated);
  cache_events_.Subscribe({
      {models::chat_cache::kMessageChanged, on_updated},
      {models::chat_cache::kMessageRefreshed, on_updated},
  });
  if (msg_id_.empty()) return;
  // The message may have changed while the view was detached. The update is posted, because derived classes are not
  // ready for it yet.
  const auto update = [this] {
    update_timer_.reset();
    if (!FindMessage(msg_id_)) return;  // The view keeps what it shows.
    SetPropRevoked();
    ShowBoundMessage();
  };
  // Keeping the timer lets OnViewDetached drop an update that has not run yet. WhileAlive covers
  // the destruction of the view model, since the callback uses `this`.
  update_timer_ = timer::Post(WhileAlive(this, update), /*delay_ms=*/0, BASE_HERE);
}

void ChatMessageBaseViewModel::OnViewDetached() {
  // Stop both sources of refreshes before the base class detaches, so that no update starts during
  // the teardown.
  update_timer_.reset();
  cache_events_.Drop();
  AuthorizeViewModelT::OnViewDetached();
}

void ChatMessageBaseViewModel::HandleAction(int action, const Variant* arguments) {
  analytics::LogActionEvent(arguments);
  switch (action) {
    case kSetMsgId:
      HandleSetMsgId(arguments);
      break;
    case kUpdateMsg:
      HandleUpdateMsg(arguments);
      break;
    case kResendMessage:
      // Only resending needs authorization. Binding and updating a message work without it.
      if (CheckAuthorizeBeforeAction()) HandleOnReSendMessage(arguments);
      break;
  }
}

void ChatMessageBaseViewModel::CopyFields(Variant* target, const std::string& target_key, const Variant* source,
                                          const std::string& source_key) {
  // If the source lacks the key, the target keeps its old value instead of being overwritten with
  // null.
  if (target && source && source->Has(source_key)) target->Set(target_key, source->Get(source_key));
}

void ChatMessageBaseViewModel::HandleSetMsgId(const Variant* arguments) {
  // Setting the bound id again is ignored, which avoids a needless refresh. With "a" bound,
  // kSetMsgId for "a" does nothing, while kUpdateMsg for "a" stores the template type again and
  // refreshes the view.
  if (OrNull(arguments).GetString(kMsgIdKey) != msg_id_) HandleUpdateMsg(arguments);
}

void ChatMessageBaseViewModel::HandleUpdateMsg(const Variant* arguments) {
  // Store both fields before showing the message, because ShowBoundMessage reads them from the
  // members.
  msg_id_ = OrNull(arguments).GetString(kMsgIdKey);
  template_type_ = OrNull(arguments).GetInt32(kTemplateTypeKey);
  ShowBoundMessage();
}

void ChatMessageBaseViewModel::HandleOnReSendMessage(const Variant* arguments) {
  if (template_type_ == kTemplateWithoutResend || !MayResend()) return;
  const MessageInfo* message = FindMessage(msg_id_);
  if (!message) return;

  // While the alert is open, the view may bind another message, the host may forbid the user to chat, and the user may
  // enter another meeting.
  const auto pressed = [msg_id = message->GetMsgId(), chat_type = message->GetChatType(),
                        raised_in = inmeeting::CurrentMainMeeting()](int button) {
    if (button != kPositive) return;
    // If the alert was raised outside a meeting, raised_in is empty and this check is skipped.
    // Otherwise a confirmation given in another meeting is dropped without a message.
    if (raised_in && inmeeting::IsInAnotherMeeting(raised_in)) return;
    if (MayResend()) Resend(msg_id, chat_type);
  };
  // A second request replaces the earlier alert, so that two alerts cannot resend the same
  // message. An id of 0 means that none has been created yet.
  if (resend_alert_id_ != 0) DisposeAlert(resend_alert_id_);
  const AlertTexts texts{GetLocalizedString(kResendTitle), "", GetLocalizedString(kResendConfirm),
                         GetLocalizedString(common_texts::kCancel)};
  AlertBuilder alert = MakeAlert(this, texts, pressed);
  // Keep the id before showing the alert, because the next request needs it to dispose of this
  // one.
  resend_alert_id_ = alert.Create();
  alert.Show();
}

void ChatMessageBaseViewModel::OnMessageUpdated(const Variant* msg_id) {
  // The events also announce changes to messages that this view does not show.
  if (OrNull(msg_id).AsStr() != msg_id_) return;
  SetPropRevoked();
  ShowBoundMessage();
}

void ChatMessageBaseViewModel::SetPropRevoked() {
  const MessageInfo* message = FindMessage(msg_id_);
  // The property carries no value; setting it is the signal.
  if (message && message->GetMessageStatus() == chat::kStatusRevoked) SetPropValue(kRevoked, nullptr);
}

void ChatMessageBaseViewModel::ShowBoundMessage() {
  if (msg_id_.empty()) {
    VELMO_LOG(Error) << "<IM> msg_id is empty";
    return;
  }
  // `binding` lives only until this method returns, so UpdateMsgView must copy what it wants to
  // keep.
  const Variant binding = VariantMap{{"msg_id", msg_id_}, {"template_type", template_type_}};
  UpdateMsgView(&binding);
}

}  // namespace velmo

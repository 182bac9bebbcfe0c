// Stores and identifies messages in the chat record.

#include <string>

#include "framework/models/ids.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/text/json_text.h"
#include "utils/chat/chat_paths.h"

namespace velmo {
namespace {

// A field that identifies a message, and its name in a locator.
struct IdentityKey {
  const char* in_message;
  const char* in_locator;
  // Such a field is compared only in private conversations. For a group, the conversation type,
  // its id and the sequence number are enough.
  bool private_only;
};
// Has a name of its own because IdentifiesMessage() must read the type before it knows which other
// fields to compare.
constexpr IdentityKey kConversationType{"message_conv_type", "message_locator_conv_type", false};
constexpr IdentityKey kIdentityKeys[] = {
    kConversationType,
    {"message_conv_id", "message_locator_conv_id", false},
    {"message_is_from_self", "message_locator_is_self", true},
    {"message_seq", "message_locator_seq", false},
    {"message_rand", "message_locator_rand", true},
    {"message_server_time", "message_locator_time", true},
};

// `name` says whether `other` is a message or a locator.
bool IdentifiesMessage(const Variant& other, const char* IdentityKey::*name, const Variant& message) {
  // The pointer to member selects the column of names that suits `other`. Only `other` decides
  // whether the conversation is private, but the type is also in the table, so a message of a
  // different type cannot match.
  const bool is_private = other.GetUint64(kConversationType.*name) == Chat::kChatConversationTypePrivate;
  for (const IdentityKey& key : kIdentityKeys) {
    if (key.private_only && !is_private) continue;
    // A field that is absent on either side counts as a difference. Two messages that both lack a
    // sequence number are therefore not the same.
    if (!other.Has(key.*name) || !message.Has(key.in_message) || other[key.*name] != message[key.in_message])
      return false;
  }
  return true;
}

void AddMeetingIds(Variant* params) {
  // A meeting id given by the caller is kept, and then the media room id is not filled in either.
  if (!params || !(params->IsMap() || params->IsNull()) || !params->GetString("meeting_id").empty()) return;
  std::string meeting_id, media_room_id;
  if (!ChatUtils::GetMeetingInfo(meeting_id, media_room_id)) return;
  params->Set("meeting_id", chat::MainMeetingIdOr(meeting_id));
  params->Set("media_room_id", media_room_id);
}

// Moves `message[key]` into `id`, if there is such a member.
void TakeId(Variant& message, const char* key, uint64_t& id) {
  // If the member is absent, `id` keeps its value.
  if (message.Has(key)) id = message.GetUint64(key);
  message.Remove(key);
}

}  // namespace

bool ChatUtils::CallChatRecord(int function, const Variant* params, Variant* result) {
  if (!params) {
    VELMO_LOG(Error) << " params is null. ";
    return false;
  }
  // The ids are put into the caller's own object, because the call below passes on `*params`. A
  // caller that uses it again may find them there.
  AddMeetingIds(base::variant::Writable(params));
  return velmo_common::utils::CallModelByNumber(models::kChatRecord, function, *params, result);
}

void ChatUtils::InitStructByMessage(const Variant& message, velmosdk::plugin::ChatRecordPluginSaveInfo& record) {
  // The ids are taken out of a copy, so `message` stays complete. They are kept in fields of the
  // record, and the JSON text must be made after both are removed, or it would contain them too.
  Variant stored = message;
  TakeId(stored, "sending_id", record.sending_id);
  TakeId(stored, "receiving_id", record.receiving_id);
  record.message = VariantToStyledJsonString(stored);
  // The old value of the record is the default here and in the next two lines, so a partial
  // message does not erase them.
  record.status = message.GetInt32("message_status", record.status);
  record.conversation_id = message.GetString("message_conv_id", record.conversation_id);
  record.is_from_self = message.GetBoolean("message_is_from_self", record.is_from_self);
  record.sequence = message.GetUint64("message_seq");
  record.random = message.GetUint64("message_rand");
  record.server_time = message.GetUint64("message_server_time");
  record.conversation_type = message.GetUint64("message_conv_type");
}

bool ChatUtils::IsSameCallbackMessage(const Variant& a, const Variant& b) {
  return IdentifiesMessage(a, &IdentityKey::in_message, b);
}

bool ChatUtils::IsSameMsg(const Variant& locator, const Variant& message) {
  return IdentifiesMessage(locator, &IdentityKey::in_locator, message);
}

// The pointer starts as null and stays so if the query does not set it, so callers have to test
// the result as GetChatRecordController() does.
velmosdk::plugin::ChatServicePlugin* ChatUtils::QueryChatPlugin() {
  velmosdk::plugin::ChatServicePlugin* plugin = nullptr;
  velmosdk::plugin::QueryPluginInterface("kavrel_chat", "plugin:chat", &plugin);
  return plugin;
}

velmosdk::plugin::IChatRecordController* ChatUtils::GetChatRecordController() {
  auto* plugin = QueryChatPlugin();
  return plugin ? plugin->GetRecordController() : nullptr;
}

}  // namespace velmo

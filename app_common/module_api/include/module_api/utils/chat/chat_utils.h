#pragma once

#include <cstdint>
#include <map>
#include <regex>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/chat/chat_types.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/plugins.h"
#include "velmosdk/typed_biz_model.h"
#include "velmosdk/types.h"

namespace velmo {

// Helpers for the in-meeting chat. A chat module typically handles received messages like this:
//
//   std::string no_tip;
//   ChatUtils::FilterSystemMessage(batch);
//   for (Variant& message : batch.AsArray()) {
//     ChatUtils::FindRealMessage(&message);
//     const bool is_image = message.GetInt32("chat_type") == Chat::kChatElemBizTypeImage;
//     const int type = is_image ? Chat::kChatElemBizTypeImage : Chat::kChatElemBizTypeText;
//     Variant ui = ChatMessageTools::ConvertToUIMsg(type, message, /*view_flag=*/false);
//     if (ui["msg_content"].Empty()) {  // ChatMessageTools does not parse text.
//       ui.Set("msg_content", ChatUtils::ParseEmojiTextMixedMessage(message["message_elem_array"].AsArray(), no_tip));
//     }
//   }
//
// Emojis and business messages are converted as text, because ChatMessageTools returns null for their own types. For
// notices, app cards and files, pass their own type; see FindRealMessage().
//
// A "message" is a map. The client's chat plug-in delivers new ones through an event of its own, which is not among the
// events in framework/models. To follow a message that is already cached, subscribe to the events of
// models::chat_cache. The sender's name is in "nickname" or, if that is empty, in "message_sender". The time is in
// "message_server_time", in seconds. The "elements" of a message are the entries of "message_elem_array":
//
//   elem_type  Element         Keys
//   0          text            text_elem_content: string
//   1          image           image_elem_format: uint64; for each of the sizes "thumb", "large" and "orig":
//                              image_elem_thumb_id, image_elem_thumb_url, image_elem_thumb_path: string,
//                              image_elem_thumb_pic_width, image_elem_thumb_pic_height: int32
//   3          custom          custom_elem_data, custom_elem_desc, custom_elem_ext: string, mostly the client's JSON
//   6          emoji ("face")  face_elem_index: int32, face_elem_buf: string
//   5, 8       system notice
//
// "IM" (instant messaging) in names means the chat. Messages come from other people, so any key may be missing or have
// another type. Main thread only.
class VELMO_EXPORT ChatUtils {
 public:
  using MessageInfo = TypedBizModel::ChatCacheMessage::MessageInfo;

  // ---- Incoming messages ----

  // Removes system elements, and the messages that have no elements left. The data of a custom element becomes the
  // message's "nickname". Returns the "elem_type" of the last element examined, even if it was removed. Returns 8, a
  // system type, if there were no elements, and -1 if `messages` is not an array.
  static int FilterSystemMessage(Variant& messages);

  // Copies the routing and sender fields from the JSON in "custom_elem_desc" of the message's last element into the
  // message itself, if that is a custom element. In emoji, image and business-card messages, also removes a leading
  // text element, which is only a fallback. `message` may be null.
  //
  // The sender wrote that JSON and nothing here can verify it. Do not base access decisions on the resulting "app_id",
  // "app_uid", "suuid", "role_type" or "nickname".
  //
  // Sets "chat_type" to the "chat_type" in the JSON if IsSupportMsg() accepts it, and otherwise to 0 (text). Notices,
  // app cards and files are not accepted, so read their type from the JSON and pass it to ChatMessageTools yourself.
  // For a file, also set "chat_type" in the message, or the result has no "file_info".
  static void FindRealMessage(Variant* message);

  // Replaces the text in the first element of a red packet (a gift of money) with the localized default text.
  static void ChangeRedPacketDefaultText(VariantArray& elements);

  // Returns the text of the "business tip", a hint that the first custom element may describe, or an empty string if
  // there is none.
  static std::string GetMsgBusinessTipContent(const VariantArray& elements);

  static bool IsRedPacketType(Chat::ChatElemBizType type);
  static bool IsRedPacketReceiptType(Chat::ChatElemBizType type);
  static bool IsRedPacketOrReceiptType(Chat::ChatElemBizType type);
  static bool IsRedPacketOrReceiptType(int type);

  // Returns true for text, emoji, image and business messages.
  static bool IsSupportMsg(Chat::ChatElemBizType type);

  // ---- Text, emojis and links ----
  //
  // These return an array of items, whose "item_type" is 0 (text), 1 (emoji) or 2 (link). Texts and links are in
  // "item_content". A link may lack the scheme; open_web_page.h says how to open it.

  // Parses the text and face elements. Skips the first element if its text equals `compatible_tip`. Does not modify
  // `compatible_tip`.
  static Variant ParseEmojiTextMixedMessage(const VariantArray& elements, std::string& compatible_tip);

  static Variant ParseMessageContext(const std::string& text);

  // Finds only links, and removes the tags <a> and </a>.
  static Variant URLParseMessageContext(const std::string& text);

  // If `items` is a single emoji, sets the "chat_type" of `message` to face and returns that item instead of an array.
  // Otherwise returns `items`. `message` may be modified, so it must not point to a const object.
  static Variant UpdateToFaceMesssageIfSingleEmojiItem(const Variant* message, const Variant& items, bool& converted);

  // The link pattern is matched against the text in lower case, at most 2,000 bytes at a time. Of a longer run of URL
  // characters, it sees only the start and the end.
  static const std::regex& GetLinkUrlRegex();

  // Avoid repeated groups such as "(a|b)+" in `pattern`, and repeat character classes instead. std::regex may recurse
  // for every repetition, so another person's message can overflow a 1 MB stack even within 2,000 bytes.
  static void SetLinkUrlRegex(const std::regex& pattern);

  static std::regex link_url_reg_;

  // ---- Cached messages ----

  // Returns the chat cache's own record, or a null record if the id is unknown. Copy it if you need to keep it.
  static const MessageInfo& GetMsgInfoPtrById(std::string msg_id);

  // These return an empty string if the message is not cached or has no picture. The URL is also empty if it was a
  // "file:" URL or a network or device path.
  static std::string GetImageMsgOrigId(std::string msg_id);
  static std::string GetImageMsgOrigUrl(std::string msg_id);

  // Writes the header of a message into `base_info`, under keys that start with "ChatMsgBaseInfoFields_". Pass an empty
  // map, because fields that do not apply to the message may keep their old values. `view_model` provides the texts and
  // must not be null.
  static void ConvertMessageInfoToBaseInfo(const framework::StatefulViewModel* view_model, const MessageInfo& message,
                                           Variant& base_info);

  // Returns whether the user's own messages are shown like those of other people.
  static bool ShowCardMessageFromSelf();

  // Returns `chat_type` unchanged.
  static int ConvertToLayoutType(int chat_type);

  // ---- Receivers ----

  // If the message is addressed to a named group such as the waiting room, writes "msg_receiver", "send_to_label" and
  // "receiver_color" into `receiver`. `receiver_type` may be null, and is only written if the message implies a type.
  static void ResolveUIMsgGroupReceiver(const Variant& message, Variant* receiver, int* receiver_type);

  // Writes "chat_receiver_name", "chat_receiver_hint" and "chat_receiver_type" for the chat input's current selection.
  static void GetReceiverNameAndHint(Variant& receiver);

  // Addresses an outgoing private `message` to `user`. Returns false if the conversation is not private, `user` lacks
  // a name or an id, or `message` holds anything but a map. Pass a null pointer to only check the arguments.
  static bool SetReceiver(const std::string& unused, Chat::ChatConversationType conversation_type, const Variant& user,
                          Variant* message);

  // ---- Permissions ----

  static bool IsChatEnable();
  static bool IsChatSwitchLock();

  // Returns whether the meeting has a chat. Only internal meetings can lack one: they need the chat ability, and either
  // a chat group or a ready chat plug-in. With `by_im_type`, the meeting's "im_type" replaces the second condition: 0
  // or none means no chat, 2 needs the plug-in, and any other type is sufficient.
  static bool IsMeetingSupportIM(bool by_im_type);

  static bool IsMeetingSupportIMFileAndPicture();
  static bool IsMeetingSupportIMIdea();
  static bool IsUnderSecurityForbidChat();

  // Writes the local user's chat permissions: {disable_chat: bool, ...}.
  static void GetIMAuthorityInfo(Variant& authority);

  static bool GetIMDisableChat();

  // Returns whether the local user may send `receiver` a private message. If not, sets "desc_content" in `result` to a
  // text that explains why. Returns false without that text in a webinar, if `result` is null, or if `receiver` is not
  // a map. Of the meeting's chat policies (see velmosdk/client_types.h), only 1, 2 and 3 are taken into account.
  static bool IsAllowPrivateSendMsgToUser(const Variant& receiver, Variant* result);

  static bool IsCanSendMsgToWaitingRoom();
  static unsigned int GetWaitingRoomPolicyByMeetingSetttings();

  static bool IsNeedShowWaitingRoomAllMemberItem();  // Always true.
  static bool QueryEnableRedPacket();                // Always false.
  static bool UIConfigeEnableRedPacket();            // Always false.

  // ---- State of the meeting and its chat ----

  static bool IsSelfHost();
  static bool IsSelfCoHost();

  // Returns whether the local user is in the waiting room.
  static bool IsWaitingRoom();

  // Writes the ids of the current meeting in decimal. Returns false and writes nothing if there is no meeting.
  static bool GetMeetingInfo(std::string& meeting_id, std::string& media_room_id);

  static MeetingDockWnd::WndState GetChatWndDockState();
  static unsigned int GetUnReadMsgCount();
  static bool GetMeetingNoticeIsRead();
  static std::string GetGroupIDForWebinar();

  // ---- Folders ----
  //
  // The chat keeps its files in the IM folder. That is a default folder, unless the user has chosen a custom one. The
  // getters create their folder, except where noted, and return its path even if that fails.

  static std::string GetCacheIMDirPath();
  static std::string GetCacheIMImageDirPath();

  // Returns the default IM folder, even if the user has chosen a custom one.
  static std::string GetOrignIMDirPath();

  // Returns the parent of GetOrignIMDirPath() without creating it.
  static std::string GetIMParentDirPath();

  // Returns the folder that the user has chosen, or an empty string. Does not create it.
  static std::string GetOnlyCustonIMDirPath();

  static bool GetCacheIMDirPathBeCustomed();

  // Stores `path` as the custom folder, or returns false if it is empty. `reset` first clears the stored path.
  static bool SetCacheIMDirPath(const std::string& path, bool reset);

  // Returns whether a file can be created in `folder`.
  static bool HasRightPermission(const std::string& folder);

  // Returns whether a custom folder is set and `folder` is not writable. The caller should then reset it.
  static bool CheckIsNeedResetPath(const std::string& folder);

  // These return the folders for pictures that the user has sent, or is sending, in the current meeting.
  static std::string GetMsgCacheSendImageDirPath();
  static std::string GetMsgTempSendImageDirPath();

  // Returns the id of the main meeting, also in a breakout room, or "0" if there is none.
  static std::string GetMsgCacheMeetingId();

  // ---- Picture files ----
  //
  // A picture is stored in up to three sizes, called download types. `key` is its server id or file name. A meeting id
  // that is not all digits counts as empty. If the key or the meeting id is empty, paths are empty and checks fail.

  static std::string download_type_large();
  static std::string download_type_original();
  static std::string download_type_thumb();

  // These return the path at which to store a new picture. The file names of originals and thumbnails contain the
  // current time. A large picture that is already stored keeps its path.
  static std::string GetPicFileNameByDownloadType(const std::string& type, const std::string& key,
                                                  const std::string& meeting_id);
  static std::string GetLargePicFileName(const std::string& key, const std::string& meeting_id);
  static std::string GetOriginalPicFileName(const std::string& key, const std::string& meeting_id);
  static std::string GetThumbPicFileName(const std::string& key, const std::string& meeting_id);

  // These return whether a valid PNG or JPEG file is stored for `meeting_id` or the current main meeting.
  static bool CheckPicFileNameByDownloadType(const std::string& type, const std::string& key,
                                             const std::string& meeting_id);
  static bool CheckLargePicFileExist(const std::string& key, const std::string& meeting_id);
  static bool CheckOriginalPicFileExist(const std::string& key, const std::string& meeting_id);
  static bool CheckThumbPicFileExist(const std::string& key, const std::string& meeting_id);

  // These locate pictures that earlier releases have stored. They create no folders.
  static std::string GetOldVersionPicFilePath(const std::string& key, const std::string& meeting_id,
                                              const std::string& type);
  static bool CheckOldVersionLargePicFileExist(const std::string& key, const std::string& meeting_id);
  static bool CheckOldVersionOriginalPicFileExist(const std::string& key, const std::string& meeting_id);
  static bool CheckOldVersionThumbPicFileExist(const std::string& key, const std::string& meeting_id);

  // Returns the download type that the file name starts with, or "thumb" if there is none.
  static std::string GetDownloadType(const std::string& path);

  // Returns the path of a valid file for the image `element`, in the size that GetDownloadType(path) names, if one is
  // stored for `meeting_id` or the current main meeting. Returns an empty string if there is none or that size is
  // "large". With `own_path`, just returns the element's "image_elem_orig_path" unchecked, so set it only for the
  // user's own messages.
  static std::string GetMsgFilePath(bool own_path, const Variant& element, const std::string& path,
                                    std::string meeting_id);

  // Deletes a picture and the thumbnail that was derived from it. Don't pass a path from another person's message,
  // because it can name any file.
  static void RemoveLocalImage(const std::string& path);

  // Returns the "image_elem_format" for the file's extension: 1 JPEG, 3 PNG, 4 BMP or 5 unknown.
  static uint64_t GetImageFormat(const std::string& path);

  // Checks the content of the file, not its name.
  static bool IsWebp(const std::string& path);

  // Despite their names, these only return a copy of `record`.
  static Variant SetFullPath(Variant& record);
  static Variant SetRelativePath(const Variant& record);

  // ---- Stored messages ----

  // Repairs the picture and file paths of a stored message after the IM folder has moved, and writes the message back
  // to the chat record if it changed. A repaired path is always inside an IM folder. Returns a copy of the message.
  //
  // In another person's message, a URL or a network or device path outside the IM folders is never accessed. The file
  // is only looked for in the IM folders. If it is not there, the path stays in the message, so take paths from the
  // result of ChatMessageTools instead.
  static Variant CompatibleDataDicChange(Variant& message);

  // Calls the chat-record model. If `params` has no "meeting_id" string, first writes the current meeting's
  // "meeting_id" and "media_room_id" into it, so it must not point to a const object. Returns false if `params` is null
  // or the call fails.
  static bool CallChatRecord(int function, const Variant* params, Variant* result);

  // Fills the plug-in's record for saving `message`.
  static void InitStructByMessage(const Variant& message, velmosdk::plugin::ChatRecordPluginSaveInfo& record);

  // These return whether both arguments identify the same message. A `locator` holds a message's ids under keys that
  // start with "message_locator_". A missing key counts as a difference.
  static bool IsSameCallbackMessage(const Variant& a, const Variant& b);
  static bool IsSameMsg(const Variant& locator, const Variant& message);

  // These return null if the client has no chat plug-in. The platform owns the result.
  static velmosdk::plugin::ChatServicePlugin* QueryChatPlugin();
  static velmosdk::plugin::IChatRecordController* GetChatRecordController();

  // ---- Analytics ----

  // Adds the properties that describe `message`. `own_path`, `path` and `meeting_id` are passed to GetMsgFilePath(),
  // and `conversation_id` to GetSituation().
  static void GetReportInfo(Variant message, std::map<std::string, std::string>& properties, bool own_path,
                            const std::string& path, const std::string& conversation_id, std::string meeting_id);

  // Returns an analytics code: "2" if the local user is in the waiting room, "2" also if they are a host or co-host and
  // the message belongs to `conversation_id`, and otherwise "1".
  static std::string GetSituation(const Variant& message, const std::string& conversation_id);

  // Returns an analytics code: "2" for a waiting-room chat, "0" if there is no receiver, and otherwise "1". With
  // `waiting_room`, checks where the local user is. Without it, checks the chat input's `selection`, which may be null.
  static std::string GetChatCondition(bool waiting_room, const Variant* selection);

  static void ReportChatAction(const std::string& event, velmosdk::RoleType role, velmosdk::RoleType operator_role);

 private:
  static int GetChatActionReportType(velmosdk::RoleType role);

  static const std::string DWONLOAD_TYPE_LARGE;
  static const std::string DWONLOAD_TYPE_ORIGINAL;
  static const std::string DWONLOAD_TYPE_THUMB;
};

}  // namespace velmo

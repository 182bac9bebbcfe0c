/*
 * Runs malformed, oversized and wrongly typed chat messages through the path, parsing, filtering
 * and reporting code. The builders turn one raw value into a message, a table gives each message a
 * name, and the single test at the end puts the table through the fixture's checks, once as given
 * and once more after filtering. The checks accept odd content but no path outside the IM folder
 * and no marked text in the log. The log is emptied after each case, so that a leak is reported
 * under the right name, while the file listing is compared once after the loop.
 */
#include <filesystem>
#include <map>
#include <memory>
#include <set>

#include "framework/models/chat_record.h"
#include "module_api/utils/chat/chat_file_utils.h"
#include "module_api/utils/chat/chat_message_tools.h"
#include "utils/chat/chat_test.h"

namespace velmo {
namespace {

namespace fs = std::filesystem;

// Marks the texts, names and tokens that must not reach the log.
const std::string kSecret = "s3cret";

// Puts the same string into all three arguments of both custom elements, so a parser meets it
// whichever argument it reads and whether it takes the first or the last element.
Variant WithJson(const std::string& json) {
  return MessageOf({CustomElement(json, json, json), CustomElement(json, json, json)},
                   R"({"chat_type": 8, "message_conv_type": 1})");
}

// Sets every field that the chat code reads to `value`, in the message, its elements and their JSON.
Variant WithEveryField(const Variant& value) {
  Variant fields;
  // A field that the chat code starts to read has to be added to this list, or the "fields are
  // ..." cases no longer cover it.
  for (const char* key : {"message_conv_id",
                          "message_conv_type",
                          "message_seq",
                          "message_rand",
                          "message_server_time",
                          "message_status",
                          "message_is_from_self",
                          "local_msg_id",
                          "chat_type",
                          "nickname",
                          "room_type",
                          "receiver_type",
                          "msg_receiver",
                          "private_chat_user_info",
                          "app_id",
                          "app_uid",
                          "meeting_id",
                          "chat_control_info",
                          "sender_info",
                          "sending_id",
                          "text_elem_content",
                          "face_elem_index",
                          "image_elem_orig_id",
                          "image_elem_thumb_id",
                          "image_elem_orig_path",
                          "image_elem_orig_pic_width",
                          "app_info",
                          "title",
                          "card_layout_type",
                          "notice_version",
                          "notice_type",
                          "notice_content",
                          "biz_type",
                          "name",
                          "size",
                          "status",
                          "progress",
                          "path",
                          "in_meeting_info",
                          "targeted_msg_info"})
    fields.Set(key, value);
  // The copies start from the flat fields, before the sender and the element array are added, so
  // the nesting stays finite.
  Variant json = fields, image = fields, face = fields, text = fields;
  json.Set("file_info", fields);
  // The element type is not in the list above and gets a valid number here. With a hostile type as
  // well, the code for pictures, faces and texts might never see the hostile fields.
  image.Set("elem_type", 1);
  face.Set("elem_type", 6);
  text.Set("elem_type", 0);
  const Variant custom = CustomElement(json.ToString(), json.ToString(), json.ToString());
  fields.Set("msg_sender", fields);
  // A custom element stands at both ends, because content is taken from the front and the sender
  // is described by the last element.
  fields.Set("message_elem_array", VariantArray{custom, text, face, image, custom});
  return fields;
}

// Uses one string as path, picture ids and meeting id, because CheckPaths builds its paths from an
// id and the meeting id.
Variant WithPath(const std::string& path) {
  const Variant image = VariantMap{
      {"elem_type", 1}, {"image_elem_orig_path", path}, {"image_elem_orig_id", path}, {"image_elem_thumb_id", path}};
  Variant message = MessageOf({image}, R"({"chat_type": 4})");
  message.Set("meeting_id", path);
  return message;
}

// Case names must be unique, since a std::map built from a list keeps one entry per key and would
// silently drop the other. Two cases give their length explicitly because a string made from a
// bare literal ends at the first NUL: "/old/IM/..", the NUL and "/x" make 10 + 1 + 2 = 13
// characters.
std::map<std::string, Variant> HostileMessages() {
  constexpr size_t kHuge = 64 * 1024;
  const Variant system_element = Map(R"({"elem_type": 5})");
  // The raw JSON strings spell out the value of kSecret by hand. If the constant changes, they
  // must change too, or the log check no longer notices them.
  return {
      {"null", Variant()},
      {"a string", kSecret},
      {"elements are a string", VariantMap{{"message_elem_array", kSecret}, {"nickname", kSecret}}},
      {"elements are not maps", MessageOf({Variant(), 1, kSecret, VariantArray{}})},
      {"text instead of content", MessageOf({TextElement(kSecret)}, R"({"nickname": "s3cret"})")},
      {"many elements", MessageOf(VariantArray(5000, system_element))},
      {"unclosed tags", MessageOf({TextElement(kSecret + std::string(kHuge, '<') + "<a><a>")})},
      {"huge link", MessageOf({TextElement("http://s3cret.com/" + std::string(kHuge, 'a'))})},
      {"broken JSON", WithJson("{\"s3cret\": ")},
      {"JSON is a number", WithJson("7")},
      {"deep JSON", WithJson(std::string(kHuge, '[') + std::string(kHuge, ']'))},
      {"token", WithJson(R"({"sender_info": {"avatar_token": "s3cret"}})")},
      {"negative size", WithJson(R"({"file_info": {"status": 1, "size": -9223372036854775808, "progress": 0.9}})")},
      {"largest size",
       WithJson(R"({"file_info": {"status": 7, "size": 9223372036854775807, "progress": 0.9999999999999999}})")},
      {"fields are null", WithEveryField(Variant())},
      {"fields are maps", WithEveryField(VariantMap{{"a", kSecret}})},
      {"fields are arrays", WithEveryField(VariantArray{kSecret})},
      {"fields are negative", WithEveryField(INT64_MIN)},
      {"fields are large", WithEveryField(UINT64_MAX)},
      {"fields are huge reals", WithEveryField(1e308)},
      {"fields are long", WithEveryField(std::string(8000, '7'))},
      {"fields are not UTF-8", WithEveryField(std::string("\xFF\xFE\0\xF0\x9F", 5))},
      {"path leaves the IM folder", WithPath("C:\\old\\IM\\..\\outside.png")},
      {"relative path", WithPath("../outside.png")},
      {"path ends at a NUL", WithPath(std::string("/old/IM/..\0/x", 13))},
      {"extension is a path", WithPath("a./../../../../outside.png")},
      {"many folders up", WithPath("..\\..\\..\\new")},
  };
}

struct HostileMessage : ChatTest {
  // Returns a sorted set, so two listings compare equal whatever order the directory walk takes.
  // Folders are listed as well, so even a new empty one shows up.
  std::set<std::string> FilesOutsideTheImFolder() const {
    std::set<std::string> paths;
    for (const auto& entry : fs::recursive_directory_iterator(client.folder)) {
      // With position 0, rfind can match only at the start, which makes this a prefix test.
      if (entry.path().string().rfind(im_folder, 0) != 0) paths.insert(entry.path());
    }
    return paths;
  }

  // An empty result means that the code refused to build a path. Otherwise ".." is resolved by
  // text alone, without touching the disk, before the comparison. The added slash keeps a sibling
  // out whose name merely begins like the IM folder.
  void ExpectEmptyOrInsideTheImFolder(const std::string& path) const {
    if (!path.empty()) {
      EXPECT_THAT(fs::path(path).lexically_normal().string(), testing::StartsWith(im_folder + "/"));
    }
  }

  void CheckPaths(const Variant& message) const {
    const std::string meeting_id = message.GetString("meeting_id");
    const std::string key = message["message_elem_array"][0].GetString("image_elem_orig_id");
    ExpectEmptyOrInsideTheImFolder(ChatUtils::GetLargePicFileName(key, "1"));
    ExpectEmptyOrInsideTheImFolder(ChatUtils::GetOldVersionPicFilePath(key, meeting_id, "thumb"));
    ExpectEmptyOrInsideTheImFolder(ChatFileUtils::GetMsgCacheImageDirPath(meeting_id));
    ExpectEmptyOrInsideTheImFolder(ChatFileUtils::GetMsgTempImageDirPath(meeting_id));
    ExpectEmptyOrInsideTheImFolder(ChatFileUtils::MakeDownloadUniqueChatFileDirPath(meeting_id, key));
    std::string folder;
    // No case names a file stored below the IM folder, so the lookup has to fail for each of them.
    EXPECT_FALSE(ChatFileUtils::GetIMChatMeetingIdPathOfFile(key, folder));

    // The call may change its argument, so it gets a copy. Nothing here can be mapped to a local
    // file, and the result must equal the untouched message.
    Variant stored = message;
    EXPECT_EQ(ChatUtils::CompatibleDataDicChange(stored), message);
  }

  static void CheckParsing(const Variant& message) {
    // Converts the message as each of these types, whatever type it claims, so every parser also
    // meets content made for another one. The content must stay an array even if nothing could be
    // read.
    for (int chat_type : {0, 4, 6, 7, 8})
      EXPECT_TRUE(ChatMessageTools::ConvertToUIMsg(chat_type, message, false)["msg_content"].IsArray()) << chat_type;
    const VariantArray& elements = message["message_elem_array"].AsArray();
    std::string tip;
    EXPECT_TRUE(ChatUtils::ParseEmojiTextMixedMessage(elements, tip).IsArray());
    EXPECT_EQ(ChatUtils::GetMsgBusinessTipContent(elements), "");

    // Held in a variable because the call below receives only a raw pointer.
    const auto view_model = std::make_shared<framework::StatefulViewModel>();
    Variant base_info;
    ChatUtils::ConvertMessageInfoToBaseInfo(view_model.get(), ChatUtils::MessageInfo(message), base_info);
    EXPECT_TRUE(base_info["ChatMsgBaseInfoFields_kStringBaseInfoNickName"].IsString());

    std::map<std::string, std::string> properties;
    ChatUtils::GetReportInfo(message, properties, false, "", "", message.GetString("meeting_id"));
    EXPECT_EQ(properties["situation"], "1");
    velmosdk::plugin::ChatRecordPluginSaveInfo record;
    ChatUtils::InitStructByMessage(message, record);
    // The record stores the message as JSON text. Only the type is compared after reading it back:
    // null stays null and a string stays a string.
    EXPECT_EQ(Variant::FromJsonStr(record.message).type(), message.type());
  }
};

TEST_F(HostileMessage, IsParsedWithoutLeavingTheImFolderOrLeakingIntoTheLog) {
  // Gives the "outside.png" cases a real file to hit. It has to exist before the listing is taken,
  // or it would count as new at the end.
  WriteFile(ChatUtils::GetIMParentDirPath() + "outside.png");
  const std::set<std::string> files = FilesOutsideTheImFolder();
  for (const auto& [name, message] : HostileMessages()) {
    SCOPED_TRACE(name);
    CheckPaths(message);
    CheckParsing(message);

    // The filter accepts a single message as well as an array, so both forms are tried.
    Variant alone = message, batch = VariantArray{message};
    ChatUtils::FilterSystemMessage(alone);
    ChatUtils::FindRealMessage(&alone);
    CheckParsing(alone);
    ChatUtils::FilterSystemMessage(batch);
    // Filtering may drop the message but must not add one.
    EXPECT_LE(batch.Size(), 1u);

    EXPECT_THAT(Log(), testing::Not(testing::HasSubstr(kSecret)));
    client.TakeLog();
  }
  EXPECT_EQ(FilesOutsideTheImFolder(), files);
  // Reading these messages must not cause any of them to be written back.
  EXPECT_THAT(client.Calls(models::chat_record::kUpdateMessage), testing::IsEmpty());
}

}  // namespace
}  // namespace velmo

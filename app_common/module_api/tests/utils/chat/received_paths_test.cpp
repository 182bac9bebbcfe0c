// Checks the paths and URLs that another person can put into a message.
//
// Linux reads "//tmp/a" as "/tmp/a", so an extra leading separator turns a real file into one on a share. The file
// exists, which makes any access to it visible in the result.

#include <map>

#include "framework/models/chat.h"
#include "framework/models/chat_cache.h"
#include "module_api/utils/chat/chat_file_utils.h"
#include "module_api/utils/chat/chat_message_tools.h"
#include "module_api/utils/in_meeting/notifications/notify_data.h"
#include "util/stringhelp.h"
#include "utils/chat/chat_test.h"

namespace velmo {
namespace {

using util::stringhelp::ReplaceAll;

// Builds messages around one path. The is_own flag ends up in message_is_from_self, which decides
// whether a path on a share may be kept.
struct ReceivedPaths : ChatTest {
  // The path travels as JSON text inside the custom element, so it is seen only after that text
  // has been parsed.
  static Variant FileMessage(const std::string& path, bool is_own = false) {
    const Variant content = VariantMap{{"file_info", VariantMap{{"path", path}, {"status", 9}}}};
    Variant message = MessageOf({CustomElement("{}", content.ToString())}, R"({"chat_type": 8})");
    message.Set("message_is_from_self", is_own);
    return message;
  }

  static Variant PictureMessage(const std::string& path, bool is_own = false) {
    Variant image = Map(R"({"elem_type": 1, "image_elem_orig_pic_size": 99})");
    // Fills the same members for each size, for example image_elem_thumb_id, image_elem_thumb_url
    // and image_elem_thumb_path.
    for (const std::string size : {"thumb", "large", "orig"}) {
      for (const char* field : {"_id", "_url"}) image.Set("image_elem_" + size + field, "x");
      image.Set("image_elem_" + size + "_path", path);
    }
    Variant message = MessageOf({image}, R"({"chat_type": 4})");
    message.Set("message_is_from_self", is_own);
    return message;
  }

  // Returns the path that the view receives for a file.
  static std::string ShownPath(const std::string& path, bool is_own = false) {
    const Variant ui = ChatMessageTools::ConvertToUIMsg(Chat::kChatElemBizTypeFile, FileMessage(path, is_own), false);
    // The path appears twice in the UI message, in the bubble and in the content item. Both must
    // agree, or a refused path could still reach the view through the other one.
    EXPECT_EQ(ui["file_info"]["path"], ui["msg_content"][0]["path"]) << path;
    // The default tells a missing member from a path that was emptied, which is what the tests
    // expect for a refusal.
    return ui["file_info"].GetString("path", "missing");
  }

  // Uses the client of the base class, which is constructed before this member.
  const std::string share = "/" + client.folder + "/share";
};

TEST_F(ReceivedPaths, FileLosesANetworkOrDevicePathUnlessItIsTheUsersOwn) {
  const std::string kRefused[] = {R"(\\evil.example\s\a.exe)",
                                  "//evil.example/s/a.exe",
                                  R"(\/evil.example\s)",
                                  R"(/\evil.example/s)",
                                  R"(\\?\UNC\evil.example\s)",
                                  R"(\\.\pipe\a)",
                                  R"(\??\UNC\evil.example\s)",
                                  "/?\?/C:/a",
                                  R"( "\\evil.example\s\a.exe")",
                                  "FILE://evil.example/s",
                                  "search-ms:query=a",
                                  "https://evil.example/a.exe",
                                  "::{208D2C60-3AEA-1069-A2D7-08002B30309D}",
                                  "COM1",
                                  "lpt1:",
                                  "C:nul",
                                  R"(C:\a\Con .tar.gz)",
                                  std::string("C:\\AUX\0a", 8),
                                  im_folder + "/NUL"};
  for (const std::string& path : kRefused) {
    EXPECT_EQ(ShownPath(path), "") << path;
    EXPECT_EQ(ShownPath(path, true), path);
  }
  // These stay because a device name must fill the whole part before the first dot: "console" only
  // begins like one, "com10" has a digit too many and ".nul" is just an extension. Doubled
  // separators and a later colon are no reason for refusal either.
  for (const char* path : {R"(D:\Saved\a.pdf)", "d:/a//b.pdf", "/home/a:b.pdf", R"(C:\console\com10.nul)", "a.pdf"})
    EXPECT_EQ(ShownPath(path), path);
}

TEST_F(ReceivedPaths, ImFolderMayBeOnAShare) {
  // With the IM folder itself on a share, paths below it have to be kept although they look like
  // network paths.
  ChatUtils::SetCacheIMDirPath(R"(\\nas\ann)", false);
  // The comparison ignores case, the kind of separator and doubled separators, as the second entry
  // shows. It still refuses a sibling such as IM2, steps upwards including ".. " with a trailing
  // space, device names and a path that contains the folder only further in.
  const std::pair<std::string, bool> kCases[] = {
      {R"(\\nas\ann\KavrelMeeting\IM\file\a.pdf)", true},
      {"//NAS/ann/KavrelMeeting/IM//file/a.pdf", true},
      {R"(\\nas\ann\a.pdf)", false},
      {R"(\\nas\ann\KavrelMeeting\IM2\a.pdf)", false},
      {R"(\\nas\ann\KavrelMeeting\IM\..\a.pdf)", false},
      {R"(\\nas\ann\KavrelMeeting\IM\.. \a.pdf)", false},
      {R"(\\nas\ann\KavrelMeeting\IM\NUL)", false},
      {R"(\\evil\nas\ann\KavrelMeeting\IM\a.pdf)", false},
  };
  for (const auto& [path, is_kept] : kCases) EXPECT_EQ(ShownPath(path), is_kept ? path : "") << path;
}

TEST_F(ReceivedPaths, PictureOnAShareCountsAsNotDownloaded) {
  client.Answer(models::chat::kGetPictureDownloadStatus, Map(R"({"orig_download_status": 3})"));
  ChatUtils::SetCacheIMDirPath(share, false);
  // The file is created under its slash form and then named with backslashes, so the message holds
  // a path that starts like a Windows share.
  const std::string outside = ReplaceAll(WriteFile(share + "/a.png"), "/", "\\");
  // The first two cases use the same existing file, so only the ownership can explain their
  // different results.
  const struct {
    std::string path;
    bool is_own, is_used;
  } kCases[] = {
      {outside, false, false},
      {outside, true, true},
      {WriteFile(ChatUtils::GetCacheIMDirPath() + "a.png"), false, true},
      {WriteFile(client.folder + "/saved/a.png"), false, true},
  };
  for (const auto& c : kCases) {
    SCOPED_TRACE(c.path);
    const Variant message = PictureMessage(c.path, c.is_own);
    const Variant item = ChatMessageTools::ParseContent(Chat::kChatElemBizTypeImage, message)[0];
    for (const char* key : {"thumb_path", "large_path", "orig_path", "send_orig_path"})
      EXPECT_EQ(item[key], c.is_used ? Variant(c.path) : Variant()) << key;
    // A usable file is reported with status 0. Otherwise the 3 that the client answers shows
    // through.
    EXPECT_EQ(item.GetInt32("orig_download_status"), c.is_used ? 0 : 3);

    // Drops what the parsing logged, so the search below sees only the lines of GetReportInfo.
    client.TakeLog();
    std::map<std::string, std::string> properties;
    ChatUtils::GetReportInfo(message, properties, true, c.path, "", "7");
    // The file on the share exists, so a size other than 0 would prove that it was accessed for a
    // received message.
    EXPECT_EQ(properties["file_size"], c.is_used ? std::to_string(kPng.size()) : "0");
    EXPECT_EQ(Log().find("download_path is exist : 1") != std::string::npos, c.is_used);
  }
}

TEST_F(ReceivedPaths, PictureLosesDownloadUrlsThatLeadToAShare) {
  // The web address is kept despite "aux" and "con" in it: device names matter in file paths, not
  // in web URLs.
  const std::pair<std::string, bool> kCases[] = {
      {R"(\\evil.example\s\a.png)", false},
      {"FILE://evil.example/s/a.png", false},
      {"https://example.com/aux/con.png", true},
  };
  for (const auto& [url, is_kept] : kCases) {
    SCOPED_TRACE(url);
    const std::string expected = is_kept ? url : "";
    Variant image = Map(R"({"elem_type": 1})");
    for (const std::string size : {"thumb", "large", "orig"}) image.Set("image_elem_" + size + "_url", url);
    const Variant item = ChatMessageTools::ParseContent(Chat::kChatElemBizTypeImage, MessageOf({image}))[0];
    for (const char* key : {"thumb_url", "large_url", "orig_url"}) EXPECT_EQ(item[key], expected) << key;

    // The cached message holds the URL in the parsed item and again in the raw element. A refused
    // URL must not come back through the raw one.
    ChatUtils::MessageInfo cached(VariantMap{{"msg_content", item}, {"origin_msg_content", VariantArray{image}}});
    // The answer carries the address of the cached message, which therefore has to live until the
    // lookup below is done.
    client.Answer(models::chat_cache::kGetMessage, Variant(&cached));
    EXPECT_EQ(ChatUtils::GetImageMsgOrigUrl("m"), expected);
  }
}

TEST_F(ReceivedPaths, RepairLooksBelowTheImFolderInsteadOfOnTheShare) {
  // Both files exist under the same name below an IM folder, so existence alone cannot decide
  // which one is chosen.
  const std::string remote = WriteFile(share + "/IM/a.png"), local = WriteFile(im_folder + "/a.png");
  for (const bool is_own : {false, true}) {
    const std::string expected = is_own ? remote : local;
    Variant picture = PictureMessage(remote, is_own), file = FileMessage(remote, is_own);
    EXPECT_EQ(ChatUtils::CompatibleDataDicChange(picture), PictureMessage(expected, is_own));
    // The result is ignored here because the call also changes the message in place, and that
    // message is parsed next.
    ChatUtils::CompatibleDataDicChange(file);
    EXPECT_EQ(ChatMessageTools::ParseContent(Chat::kChatElemBizTypeFile, file)[0]["path"], expected);
  }
}

TEST_F(ReceivedPaths, DevicesAndDotsAreNotInsideTheImFolder) {
  // Windows ignores trailing dots and spaces, so "NUL." is still a device and "... " is no file
  // name. A superscript digit counts like a plain one, and a device used as a folder is refused
  // too. "NULL", "COM10" and "a.nul" are ordinary names.
  const std::pair<std::string, bool> kCases[] = {
      {"NUL", false},   {"con.txt", false}, {"Prn .a.b", false}, {"AUX/a", false},       {"COM1", false},
      {"lpt9:", false}, {"COM¹", false},    {"CONIN$", false},   {"conout$.txt", false}, {"NULL", true},
      {"COM10", true},  {"a.nul", true},    {"NUL.", false},     {"... ", false},        {"a.", true},
  };
  for (const auto& [name, is_found] : kCases) {
    // Linux lets each of these names exist as a file. A refusal thus comes from the name and not
    // from a missing file.
    const std::string local = WriteFile(im_folder + "/" + name), stored = "x\\IM\\" + name;
    Variant message = PictureMessage(stored);
    EXPECT_EQ(ChatUtils::CompatibleDataDicChange(message), PictureMessage(is_found ? local : stored)) << name;
    std::string folder;
    EXPECT_EQ(ChatFileUtils::GetIMChatMeetingIdPathOfFile(stored, folder), is_found) << name;
  }
}

TEST_F(ReceivedPaths, AppCardLosesFileUrlsAndAccessRights) {
  // Schemes are matched without regard to case, leading spaces or control characters inside them,
  // so a tab within "file" or a line break between two slashes does not hide them. A "file:" in
  // the query of a web address does not count.
  const std::pair<std::string, bool> kCases[] = {
      {"file://evil.example/s/a.png", false},
      {"FiLe:C:/a.png", false},
      {" fi\tle:///C:/a.png", false},
      {"search-ms:query=a", false},
      {R"(\\evil.example\s\a.png)", false},
      {"/\n/evil.example/s/a.png", false},
      {R"(\??\C:\a.png)", false},
      {"COM1:", false},
      {"https://example.com/aux/con.png?from=file://a", true},
      {"velmo://page/app", true},
  };
  for (const auto& [url, is_kept] : kCases) {
    SCOPED_TRACE(url);
    const auto app_with = [](const std::string& url) -> Variant {
      return VariantMap{{"desc", ""}, {"image", url}, {"icon", url}, {"night_icon", url}, {"url", url}};
    };
    // The two extra members are absent from the expected maps below, so they must be dropped even
    // when the URL is kept.
    const Variant app = MapWith(R"({"power_flag": "255", "open_debug": true})", app_with(url));
    const Variant card = VariantMap{{"image", url}, {"app_info", app.ToString()}};
    const Variant message = MessageOf({CustomElement("", card.ToString())});
    const std::string expected = is_kept ? url : "";

    const Variant item = ChatMessageTools::ParseContent(Chat::kChatElemBizTypeOpenApp, message)[0];
    for (const char* key : {"image", "icon_url", "night_icon_url"}) EXPECT_EQ(item[key], expected) << key;
    EXPECT_EQ(item["app_info"], app_with(expected));
    // The notification is built from the same message by another function and has to apply the
    // same rules as the chat view.
    EXPECT_EQ(velmo_common::utils::inmeetingnotification::ParseNotifyDataFromOpenAppMsg(message)["app_info"],
              app_with(expected));
  }
}

}  // namespace
}  // namespace velmo

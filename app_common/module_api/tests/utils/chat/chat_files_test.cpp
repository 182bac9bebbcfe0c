/*
 * Tests where chat pictures and files are stored, how they are named and found again, and how
 * outdated paths are repaired, using real files under the fixture's folder. The server time picks
 * the month folder, a second clock goes into picture names, and the joined meeting affects the
 * meeting folder, so clock and meeting are set before a path is requested. Picture tests write
 * files and then expect a lookup to find the right one and pass over those with bad content or in
 * the wrong place.
 */
#include "framework/models/chat_record.h"
#include "module_api/utils/chat/chat_file_utils.h"
#include "util/crypto.h"
#include "utils/chat/chat_test.h"

namespace velmo {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using util::crypto::Md5;
using util::file::IsFileExist;

struct ChatFiles : ChatTest {
  // Chooses a custom folder and returns the IM folder inside it.
  std::string UseCustomFolder() {
    ChatUtils::SetCacheIMDirPath(client.folder + "/custom", false);
    return client.folder + "/custom/KavrelMeeting/IM/";
  }

  static void ExpectCreated(const std::string& folder, const std::string& expected) {
    EXPECT_EQ(folder, expected);
    EXPECT_TRUE(IsFileExist(folder)) << folder;
  }
};

// ---- Folders ----

TEST_F(ChatFiles, FoldersAreSortedByServerMonthAndMeeting) {
  client.SetClock(0, 1710000000000);  // The server is in March 2024.
  // "../7" is not a usable meeting id: pictures get the bare month folder, which is not created,
  // and a download for "7a" gets no path at all. The existence check has to come before the calls
  // further down, which create the month folder.
  EXPECT_EQ(ChatFileUtils::GetMsgCacheImageDirPath("../7"), im_folder + "/image/2024-3/");
  EXPECT_FALSE(IsFileExist(im_folder + "/image/2024-3"));
  EXPECT_EQ(ChatFileUtils::MakeDownloadUniqueChatFileDirPath("7a", "key"), "");
  EXPECT_EQ(ChatUtils::GetMsgCacheMeetingId(), "0");

  JoinMeeting(77);
  ExpectCreated(ChatFileUtils::GetMsgCacheImageDirPath("7"), im_folder + "/image/2024-3/7/");
  ExpectCreated(ChatFileUtils::MakeDownloadUniqueChatFileDirPath("7", "key"),
                im_folder + "/file/2024-3/7/" + Md5("key") + "/");

  // A custom folder moves the cache and the sent pictures, but temporary sent pictures stay in the
  // default folder and have no month.
  const std::string custom = UseCustomFolder();
  ExpectCreated(ChatUtils::GetCacheIMDirPath(), custom);
  ExpectCreated(ChatUtils::GetMsgCacheSendImageDirPath(), custom + "image/2024-3/77/");
  ExpectCreated(ChatUtils::GetMsgTempSendImageDirPath(), im_folder + "/image/77/temp/");
}

TEST_F(ChatFiles, BreakoutRoomKeepsPicturesButNotFilesWithTheMainMeeting) {
  // Room 77 belongs to main meeting 5. Pictures asked for under 77 land in folder 5, while files
  // stay under 77.
  JoinMeeting(77, 5);
  EXPECT_THAT(ChatFileUtils::GetMsgCacheImageDirPath("77"), EndsWith("/image/2025-1/5/"));
  EXPECT_THAT(ChatFileUtils::GetMsgTempImageDirPath("77"), EndsWith("/image/5/"));
  EXPECT_THAT(ChatUtils::GetOldVersionPicFilePath("k", "77", "large"), EndsWith("/image/5/large_" + Md5("k")));
  EXPECT_THAT(ChatFileUtils::MakeDownloadMeetingIdFileDirPath("77"), EndsWith("/file/2025-1/77/"));
}

TEST_F(ChatFiles, UnwritableCustomFolderNeedsAReset) {
  const std::string missing = client.folder + "/jane/missing";
  // The answer depends on the folder in use: the same missing path needs a reset only once it has
  // been chosen, and choosing it succeeds although the folder does not exist.
  EXPECT_FALSE(ChatUtils::CheckIsNeedResetPath(missing));
  EXPECT_TRUE(ChatUtils::SetCacheIMDirPath(missing, true));
  EXPECT_EQ(client.settings["chat.pic_file_custom_save_path"], missing);
  EXPECT_TRUE(ChatUtils::CheckIsNeedResetPath(missing));
  EXPECT_FALSE(ChatUtils::CheckIsNeedResetPath(im_folder));
  EXPECT_FALSE(ChatUtils::HasRightPermission(""));
  EXPECT_THAT(Log(), AllOf(HasSubstr("user using no permission path:"), Not(HasSubstr("jane"))));

  EXPECT_FALSE(ChatUtils::SetCacheIMDirPath("", false));
  EXPECT_EQ(ChatUtils::GetOnlyCustonIMDirPath(), missing);
  // With true an empty path clears the custom folder, though the call still returns false; with
  // false it changes nothing.
  EXPECT_FALSE(ChatUtils::SetCacheIMDirPath("", true));
  EXPECT_EQ(ChatUtils::GetCacheIMDirPath(), im_folder);
}

// ---- Pictures ----

TEST_F(ChatFiles, PictureNamesHashTheKeyAndKeepAPlainExtension) {
  const std::string folder = im_folder + "/image/2025-1/7/";
  // The extension starts at the last dot and the rest is hashed: "a.b.C3" becomes the hash of
  // "a.b" plus ".C3". An extension that is empty, too long, ends in a space or contains a
  // backslash or colon is not kept, and the whole key is hashed instead. With 250 underscores the
  // name would have 6 + 32 + 1 + 250 = 289 characters, more than the 255 that common file systems
  // allow.
  const std::pair<std::string, std::string> kCases[] = {
      {"photo.png", Md5("photo") + ".png"},
      {"a.b.C3", Md5("a.b") + ".C3"},
      {"1400.jo_e-1@x=y", Md5("1400") + ".jo_e-1@x=y"},
      {"a.图", Md5("a") + ".图"},
      {"a.b c", Md5("a") + ".b c"},
      {"id", Md5("id")},
      {"a.", Md5("a.")},
      {"a.b\\c", Md5("a.b\\c")},
      {"a.png:x", Md5("a.png:x")},
      {"a.png ", Md5("a.png ")},
      {"a." + std::string(250, '_'), Md5("a." + std::string(250, '_'))},
  };
  for (const auto& [key, name] : kCases) EXPECT_EQ(ChatUtils::GetLargePicFileName(key, "7"), folder + "large_" + name);

  // Originals and thumbs carry a time in milliseconds before the hash, so later ones need not
  // overwrite earlier ones; large pictures do not. An unknown type such as "medium" counts as
  // thumb.
  const std::string stamped = "_1735689600000_" + Md5("id");
  EXPECT_EQ(ChatUtils::GetOriginalPicFileName("id", "7"), folder + "original" + stamped);
  EXPECT_EQ(ChatUtils::GetPicFileNameByDownloadType("medium", "id", "7"), folder + "thumb" + stamped);
  EXPECT_EQ(ChatUtils::GetThumbPicFileName("", "7"), "");
  EXPECT_EQ(ChatUtils::GetThumbPicFileName("id", ".."), "");
  EXPECT_EQ(ChatUtils::GetDownloadType("C:\\thumb\\original_1"), ChatUtils::download_type_original());
  EXPECT_EQ(ChatUtils::GetDownloadType("/large/x.png"), ChatUtils::download_type_thumb());
}

TEST_F(ChatFiles, ValidPictureIsFoundLater) {
  const auto store = [&](uint64_t milliseconds, const char* key, const std::string& content) {
    client.SetClock(milliseconds, 1735689600000);
    return WriteFile(ChatUtils::GetOriginalPicFileName(key, "7"), content);
  };
  // The valid picture at 1000 competes with an older empty file, newer content that is no picture,
  // and a newer picture whose key differs only by its extension. None of these may be returned for
  // "id".
  store(999, "id", "");
  const std::string valid = store(1000, "id", kPng);
  store(1001, "id", "not a picture");
  store(1002, "id.png", kPng);
  client.Run(5000);

  EXPECT_TRUE(ChatUtils::CheckOriginalPicFileExist("id", "7"));
  EXPECT_FALSE(ChatUtils::CheckOriginalPicFileExist("id", "8"));
  EXPECT_FALSE(ChatUtils::CheckThumbPicFileExist("id", "7"));
  EXPECT_FALSE(ChatUtils::CheckPicFileNameByDownloadType("", "id", "7"));
  WriteFile(ChatUtils::GetLargePicFileName("id", "7"), "");
  EXPECT_FALSE(ChatUtils::CheckLargePicFileExist("id", "7"));
  WriteFile(ChatUtils::GetLargePicFileName("id", "7"));
  EXPECT_TRUE(ChatUtils::CheckLargePicFileExist("id", "7"));

  const Variant element =
      Map(R"({"image_elem_orig_id": "id", "image_elem_thumb_id": "t", "image_elem_orig_path": "p"})");
  // The start of the name picks which id of the element is searched for: "original" finds the
  // stored file, while the thumb id "t" has none. With true the element's own path comes back,
  // although the test wrote no such file.
  EXPECT_EQ(ChatUtils::GetMsgFilePath(false, element, "original_x", "7"), valid);
  EXPECT_EQ(ChatUtils::GetMsgFilePath(false, element, "thumb_x", "7"), "");
  EXPECT_EQ(ChatUtils::GetMsgFilePath(false, element, "large_x", "7"), "");
  EXPECT_EQ(ChatUtils::GetMsgFilePath(true, element, "large_x", "7"), "p");
}

TEST_F(ChatFiles, NewestOfSeveralValidPicturesIsFound) {
  const auto store = [&](const std::string& folder, int milliseconds) {
    return WriteFile(im_folder + "/image/" + folder + "/7/original_" + std::to_string(milliseconds) + "_" + Md5("id"));
  };
  // The order in which a file system lists files may depend on their age.
  store("2025-10", 1001);
  const std::string newest = store("2025-10", 1003);
  store("2025-10", 1002);
  // As text "2025-9" sorts after "2025-10", so ordering the months that way would put this older
  // picture first.
  store("2025-9", 1000);
  // Has the highest time, so it would win if any folder name were accepted as a month.
  store("9", 1004);  // The folder of a meeting, not of a month.
  const Variant element = Map(R"({"image_elem_orig_id": "id"})");
  EXPECT_EQ(ChatUtils::GetMsgFilePath(false, element, "original_x", "7"), newest);
}

TEST_F(ChatFiles, MainMeetingAndBreakoutRoomSharePictures) {
  const Variant element = Map(R"({"image_elem_orig_id": "from room", "image_elem_thumb_id": "from main"})");
  JoinMeeting(7);
  const std::string from_main = WriteFile(ChatUtils::GetThumbPicFileName("from main", "7"));
  // Room 8 belongs to main meeting 7, so both pictures land under 7 and have to be found by either
  // id or by an empty one.
  JoinMeeting(8, 7);
  const std::string from_room = WriteFile(ChatUtils::GetOriginalPicFileName("from room", "8"));
  const auto expect_found = [&](const char* situation) {
    EXPECT_TRUE(ChatUtils::CheckThumbPicFileExist("from main", "8")) << situation;
    for (const char* meeting_id : {"7", "8", ""}) {
      SCOPED_TRACE(std::string(situation) + ", meeting_id: " + meeting_id);
      EXPECT_EQ(ChatUtils::GetMsgFilePath(false, element, "thumb_x", meeting_id), from_main);
      EXPECT_EQ(ChatUtils::GetMsgFilePath(false, element, "original_x", meeting_id), from_room);
    }
  };
  expect_found("in the breakout room");
  // The current meeting no longer links room 8 to meeting 7, yet the id 8 has to keep working.
  JoinMeeting(7);
  expect_found("back in the main meeting");
}

TEST_F(ChatFiles, PicturesOfOtherMonthsAndMeetingsAreFound) {
  const Variant element = Map(R"({"image_elem_orig_id": "id"})");
  const auto store_in = [&](uint64_t month_ms, const std::string& content) {
    client.SetClock(month_ms, month_ms);
    return WriteFile(ChatUtils::GetOriginalPicFileName("id", "7"), content);
  };
  // The search has to go back from January past an empty file to the valid October picture, and
  // must not settle for the September file, which is no picture.
  store_in(1726000000000, "not a picture");                 // September 2024.
  const std::string valid = store_in(1729000000000, kPng);  // October.
  const std::string large = WriteFile(ChatUtils::GetLargePicFileName("id", "7"));
  store_in(1736000000000, "");  // January 2025.
  const auto expect_found = [&](const char* situation) {
    SCOPED_TRACE(situation);
    EXPECT_TRUE(ChatUtils::CheckOriginalPicFileExist("id", "7"));
    EXPECT_EQ(ChatUtils::GetMsgFilePath(false, element, "original_x", "7"), valid);
    EXPECT_TRUE(ChatUtils::CheckLargePicFileExist("id", "7"));
    // An existing large picture keeps its October path, although the clock now stands in January.
    EXPECT_EQ(ChatUtils::GetLargePicFileName("id", "7"), large);
  };
  expect_found("outside a meeting");
  JoinMeeting(8);
  expect_found("in another meeting");
  JoinMeeting(9, 8);
  expect_found("in a breakout room of another meeting");
  EXPECT_FALSE(ChatUtils::CheckOriginalPicFileExist("id", "8"));
  EXPECT_EQ(ChatUtils::GetMsgFilePath(false, element, "original_x", "../7"), "");
}

TEST_F(ChatFiles, CopiesOfMonthFoldersHideNoPictures) {
  const auto copy_folders = [&](int from) {
    for (int i = from; i < from + 5; ++i)
      util::file::EnsureDirExist(im_folder + "/image/2025-1 - Copy (" + std::to_string(i) + ")");
  };
  // The copies look newer than the real picture, January 2025 against December 2024, but their
  // names are not plain months. Counting them as months would put ten folders ahead of the real
  // one.
  copy_folders(1);
  client.SetClock(1734000000000, 1734000000000);  // December 2024.
  WriteFile(ChatUtils::GetLargePicFileName("id", "7"));
  copy_folders(6);  // The order in which a file system lists folders may depend on their age.
  EXPECT_TRUE(ChatUtils::CheckLargePicFileExist("id", "7"));
}

TEST_F(ChatFiles, PicturesOfEarlierReleasesHaveNoMonthOrTime) {
  EXPECT_FALSE(ChatUtils::CheckOldVersionThumbPicFileExist("a.png", "7"));
  EXPECT_FALSE(IsFileExist(im_folder + "/image"));
  WriteFile(im_folder + "/image/7/thumb_" + Md5("a") + ".png");
  WriteFile(im_folder + "/image/7/original_" + Md5("b"));
  EXPECT_TRUE(ChatUtils::CheckOldVersionThumbPicFileExist("a.png", "7"));
  EXPECT_TRUE(ChatUtils::CheckOldVersionOriginalPicFileExist("b", "7"));
  EXPECT_FALSE(ChatUtils::CheckOldVersionLargePicFileExist("b", "7"));
  // Being in room 9 of meeting 8 must not redirect the id 7.
  JoinMeeting(9, 8);
  EXPECT_TRUE(ChatUtils::CheckOldVersionThumbPicFileExist("a.png", "7"));
}

TEST_F(ChatFiles, RemovingAPictureRemovesItsThumbButNotItsLargeCopy) {
  const std::string picture = WriteFile(im_folder + "/a.png");
  const std::string thumb = WriteFile(im_folder + "/local_thumb_a.png");
  std::string large;
  ChatFileUtils::GetLargeImagePath(picture, large);
  EXPECT_EQ(WriteFile(large), im_folder + "/local_large_a.png");
  ChatUtils::RemoveLocalImage(picture);
  EXPECT_FALSE(IsFileExist(picture) || IsFileExist(thumb));
  EXPECT_TRUE(IsFileExist(large));
}

TEST_F(ChatFiles, PictureFormats) {
  const std::pair<const char*, uint64_t> kFormats[] = {{"a.png", 3}, {"a.JPEG", 1}, {"a.jpg", 1},
                                                       {"a.bmp", 4}, {"a.gif", 5},  {"png", 5}};
  for (const auto& [name, format] : kFormats) EXPECT_EQ(ChatUtils::GetImageFormat(name), format) << name;
  EXPECT_TRUE(ChatUtils::IsWebp(WriteFile(im_folder + "/a", "RIFF1234WEBP")));
  for (const char* content : {"RIFF1234WAVE", "RIFF1234WEB", "RIFX1234WEBP"})
    EXPECT_FALSE(ChatUtils::IsWebp(WriteFile(im_folder + "/a", content))) << content;
}

// ---- Moved files ----

TEST_F(ChatFiles, MovedFileIsFoundBelowTheLastImFolder) {
  const std::string file = WriteFile(im_folder + "/file/a.txt");
  WriteFile(im_folder + "/file/IM");
  // This file exists so that the path with two ".." steps is refused for its form, not because
  // nothing is there.
  WriteFile(ChatUtils::GetIMParentDirPath() + "outside.txt");
  // The path is cut after its last folder named exactly IM, with either kind of slash, and the
  // rest is looked up below the current IM folder. TIM does not count, nor does a file named IM at
  // the end. Paths containing ".." are refused even if they would lead to an existing file. On
  // failure the output keeps its old value.
  const std::pair<std::string, bool> kCases[] = {
      {file, true},
      {"C:\\Users\\TIM\\IM\\file\\a.txt", true},
      {"/IM/old/IM//file//a.txt", true},
      {"/old/IM/file/IM", true},
      {"/old/IM/file/b.txt", false},
      {"/old/TIM/file/a.txt", false},
      {"file/a.txt", false},
      {"/old/IM/file/../../outside.txt", false},
      {"D:\\old\\IM\\file\\..\\file\\a.txt", false},
      {"/old/IM/", false},
  };
  for (const auto& [path, found] : kCases) {
    std::string folder = "unchanged";
    EXPECT_EQ(ChatFileUtils::GetIMChatMeetingIdPathOfFile(path, folder), found) << path;
    EXPECT_EQ(folder, found ? im_folder + "/file/" : "unchanged") << path;
  }
  UseCustomFolder();
  std::string folder;
  EXPECT_FALSE(ChatFileUtils::GetIMChatMeetingIdPathOfFile("/old/IM/file/a.txt", folder));
}

TEST_F(ChatFiles, RepairPrefersTheCustomFolderAndStoresTheMessageOnce) {
  const std::string custom = UseCustomFolder();
  // both.png exists in both folders and must resolve to the custom one; own.png exists only in the
  // default folder and is found there. gone.png is in neither, so its path stays as it is.
  WriteFile(im_folder + "/image/both.png");
  const auto message_with = [](const std::string& original, const std::string& thumb) {
    const Variant image = VariantMap{{"elem_type", 1},
                                     {"image_elem_orig_path", original},
                                     {"image_elem_thumb_path", thumb},
                                     {"image_elem_large_path", "D:\\IM\\gone.png"}};
    return MessageOf({TextElement(""), image, CustomElement("")});
  };
  Variant message = message_with("D:\\IM\\image\\both.png", "image/own.png");
  const Variant repaired = message_with(WriteFile(custom + "image/both.png"), WriteFile(im_folder + "/image/own.png"));
  // The second round finds nothing left to repair, which is why one update is expected in total.
  for (int round = 0; round < 2; ++round) {
    EXPECT_EQ(ChatUtils::CompatibleDataDicChange(message), repaired);
    EXPECT_EQ(message, repaired);
  }
  EXPECT_THAT(client.Calls(models::chat_record::kUpdateMessage), ElementsAre(repaired));
}

TEST_F(ChatFiles, RepairedFilePathGoesBackIntoItsOwnElement) {
  const std::string path = WriteFile(im_folder + "/file/a.txt");
  const Variant file = CustomElement("", R"({"v": 1, "file_info": {"name": "a", "path": "D:/IM/file/a.txt"}})");
  Variant message = MessageOf({file, CustomElement("", "second"), CustomElement("")});
  // Nothing is stored for this message until its chat_type is 8.
  ChatUtils::CompatibleDataDicChange(message);
  EXPECT_THAT(client.Calls(models::chat_record::kUpdateMessage), IsEmpty());

  message.Set("chat_type", 8);
  const Variant elements = ChatUtils::CompatibleDataDicChange(message)["message_elem_array"];
  // The path lives in JSON text inside the element, so that text is parsed again for the
  // comparison. Other members such as v have to survive, and the neighbour whose text is no JSON
  // stays unchanged.
  EXPECT_EQ(Map(elements[0].GetString("custom_elem_ext")),
            VariantMap({{"v", 1}, {"file_info", VariantMap{{"name", "a"}, {"path", path}}}}));
  EXPECT_EQ(elements[1], CustomElement("", "second"));
  EXPECT_THAT(client.Calls(models::chat_record::kUpdateMessage), ElementsAre(message));
}

TEST_F(ChatFiles, RepairDoesNotInflateDeeplyNestedJson) {
  const std::string path = WriteFile(im_folder + "/a.txt");
  // 4000 zeros sit inside 490 nested arrays. Written with indentation, each zero would get its own
  // line with at least 490 characters of space, about 2 MB in total, against some 9 KB of compact
  // text.
  const std::string padding =
      std::string(490, '[') + Variant(VariantArray(4000, Variant(0))).ToString() + std::string(490, ']');
  const std::string json = R"({"file_info": {"path": "IM/a.txt"}, "padding": )" + padding + "}";
  Variant message = MessageOf({CustomElement("", json)}, R"({"chat_type": 8})");
  ChatUtils::CompatibleDataDicChange(message);

  const std::string repaired = message["message_elem_array"][0].GetString("custom_elem_ext");
  ASSERT_LT(repaired.size(), 2 * json.size());
  EXPECT_EQ(Map(repaired), MapWith(json, VariantMap{{"file_info", VariantMap{{"path", path}}}}));
}

// ---- File records and texts ----

TEST_F(ChatFiles, RecordsGoToTheFileControllerIfThereIsOne) {
  const std::string path = WriteFile(im_folder + "/a.TXT", "12345");
  const auto use_records = [&] {
    ChatFileUtils::SaveFullPathInDB(path, "f", "7");
    ChatFileUtils::SaveFullPathInDB(path, "", "7");
    ChatFileUtils::SaveFileInDb("f", path, 1, "txt", "", 0, nullptr);
    ChatFileUtils::GetFilePath("p");
    ChatFileUtils::GetFileLength("l");
    ChatFileUtils::DeleteFileInfo("d", nullptr);
  };
  use_records();
  velmosdk::plugin::IChatFileController controller;
  client.Answer(&velmosdk::plugin::ChatServicePlugin::GetFileController, &controller);
  use_records();

  // The round without a controller adds nothing, and of the three save calls in the second round
  // only the one with both a file id and a meeting id arrives here. Its size comes from the five
  // bytes on disk, and its extension is turned to lower case.
  ASSERT_EQ(client.Calls("IChatFileController::SaveFileInfo").size(), 1u);
  EXPECT_EQ(client.Last("IChatFileController::SaveFileInfo")["info"],
            MapWith(R"({"file_id": "f", "size": 5, "extension": "txt", "save_time": 1735689600, "meeting_id": "7"})",
                    VariantMap{{"full_path", path}}));
  EXPECT_EQ(client.Last("IChatFileController::QueryFilePath")["file"], "p");
  EXPECT_EQ(client.Last("IChatFileController::QueryFileLength")["file"], "l");
  EXPECT_EQ(client.Last("IChatFileController::DeleteFileInfo")["file_id"], "d");
}

TEST_F(ChatFiles, SizesIconsErrorsAndUniqueNames) {
  // Division drops the remainder, so one byte below 1 MB still reads 1023K, and a negative size
  // stays in bytes. 5LL is needed because 5 << 30 does not fit a 32-bit int.
  const std::pair<int64_t, const char*> kSizes[] = {{-5000, "-5000B"},  {1023, "1023B"}, {1024, "1K"},
                                                    {1048575, "1023K"}, {1048576, "1M"}, {5LL << 30, "5G"}};
  for (const auto& [size, text] : kSizes) EXPECT_EQ(ChatFileUtils::DisplayFileSize(size), text);
  const std::pair<const char*, int> kIcons[] = {{"report.PDF", 4}, {"a.tar.gz", 0}, {"zip", 0}, {"C:\\a.b\\c.7z", 9}};
  for (const auto& [name, icon] : kIcons) EXPECT_EQ(ChatFileUtils::FileIconType(name), icon) << name;

  client.texts[0x1A67ADB3_id] = "Too big";
  EXPECT_EQ(ChatFileUtils::GetErrorCodeMsg(21003), "Too big");
  // Cut to 32 bits this code would equal 21003, so it has to be compared at full width.
  EXPECT_EQ(ChatFileUtils::GetErrorCodeMsg((1LL << 32) + 21003), "");

  const std::string name = ChatFileUtils::GetFileUUID();
  EXPECT_THAT(name, testing::StartsWith("1735689600_"));
  // The clock has not been moved, so the part after the seconds has to make the names differ.
  EXPECT_NE(ChatFileUtils::GetFileUUID(), name);
}

}  // namespace
}  // namespace velmo

#include <gtest/gtest.h>

#include <set>
#include <tuple>

#include "framework/models/app_theme.h"
#include "framework/models/beauty_engine.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/media/beauty/video_beauty_util.h"
#include "module_api/utils/media/beauty/virtual_background.h"
#include "testing/client.h"
#include "velmosdk/environment.h"

namespace velmo {
namespace {

using namespace velmo_common::utils::video_virtual;
using platform_test::Map;

class Beauty : public testing::Test {
 protected:
  Beauty() {
    framework::Resource::InitInstance();
    client.texts = {{0xB5098A05_id, "None"},
                    {0x0493D5AE_id, "Chin"},
                    {0x6C919BFF_id, "Rixi"},
                    {0xF5C83715_id, "expired"},
                    {0x708EB21F_id, "{count} left"}};
  }
  void UseDarkTheme() { client.Answer(models::app_theme::kGetThemeType, 2); }

  platform_test::Client client;
  Variant tiles = VariantArray{};
};

TEST_F(Beauty, FaceItemsCoverEveryTypeAndFollowTheTheme) {
  VideoBeautyUtil::ParserBeautyFaceRecource(tiles, "dir");
  UseDarkTheme();
  VideoBeautyUtil::ParserBeautyFaceRecource(tiles, "dir");
  ASSERT_EQ(tiles.Size(), 46u);
  EXPECT_EQ(tiles[0], Map(R"({"type": 0, "min_value": 0.0, "max_value": 0.0, "title": "None",
                              "icon_path": "dir/beauty_none.svg", "is_slider_hidden": true})"));
  EXPECT_EQ(tiles[45], Map(R"({"type": 8, "min_value": -5.0, "max_value": 5.0, "title": "Chin",
                               "icon_path": "dir/beauty_chin_dark.svg", "is_slider_hidden": false})"));
  EXPECT_EQ(tiles[1]["max_value"], 10.0);
  std::set<int> types;
  for (const Variant& tile : tiles.AsArray()) types.insert(tile.GetInt32("type"));
  EXPECT_EQ(types.size(), 23u);
}

TEST_F(Beauty, OnlyTheNoneFilterFollowsTheTheme) {
  UseDarkTheme();
  VideoBeautyUtil::ParserFilterRecource(tiles, "dir");
  ASSERT_EQ(tiles.Size(), 18u);
  EXPECT_EQ(tiles[0], Map(R"({"type": 0, "id": "", "min_value": 0.0, "max_value": 10.0, "title": "None",
                              "icon_path": "dir/beauty_none_dark.svg", "is_slider_hidden": true})"));
  EXPECT_EQ(tiles[17], Map(R"({"type": 17, "id": "rixi", "min_value": 0.0, "max_value": 10.0, "title": "Rixi",
                               "icon_path": "dir/filter_rixi.png", "is_slider_hidden": false})"));
  const Variant strengths = VideoBeautyUtil::GetFilterDefaultValue();
  EXPECT_EQ(strengths.Size(), 18u);
  EXPECT_EQ(strengths["0"], 0.0);
  EXPECT_EQ(strengths["4"], 7.0);
}

TEST_F(Beauty, PendantsFollowTheNoneTile) {
  UseDarkTheme();
  VideoBeautyUtil::ParserPendantRecource(tiles, VariantMap{}, "dir");
  EXPECT_TRUE(tiles.Empty());

  VideoBeautyUtil::ParserPendantRecource(tiles, Map(R"({"list": [{"type": 4, "id": "cat", "title": "Cat",
      "icon_path": "cat.png", "amount_icon": "vip", "icon_type": 2, "biz_type": 3}]})"),
                                         "dir");
  EXPECT_EQ(tiles, Map(R"([
      {"type": 0, "id": "", "title": "None", "icon_path": "dir/beauty_none_dark.svg", "amount_icon": "", "icon_type": 0,
       "biz_type": 0, "min_value": 0.0, "max_value": 0.0, "is_slider_hidden": true, "show_tips": false,
       "tips_content": "", "pendant_enable": true},
      {"type": 4, "id": "cat", "title": "Cat", "icon_path": "cat.png", "amount_icon": "vip", "icon_type": 2,
       "biz_type": 3, "min_value": 0.0, "max_value": 0.0, "is_slider_hidden": true, "show_tips": false,
       "tips_content": "", "pendant_enable": true}])"));
}

TEST_F(Beauty, PendantsExpireByTheServersClock) {
  constexpr int64_t kNow = 1700000000;
  client.SetClock(0, kNow * 1000);
  const std::pair<int, std::string> kCases[] = {{-1, "expired"},   {0, "expired"},     {1, "1 left"}, {86399, "1 left"},
                                                {86400, "2 left"}, {172799, "2 left"}, {172800, ""}};
  for (const auto& [seconds_left, tip] : kCases) {
    SCOPED_TRACE(seconds_left);
    Variant resources;
    resources["list"].Add(VariantMap{{"type", 1}, {"end_time", kNow + seconds_left}});
    tiles.Clear();
    VideoBeautyUtil::ParserPendantRecource(tiles, resources, "dir");
    EXPECT_EQ(tiles[1]["tips_content"], tip);
    EXPECT_EQ(tiles[1]["show_tips"], !tip.empty());
    EXPECT_EQ(tiles[1]["pendant_enable"], seconds_left > 0);
  }
}

TEST_F(Beauty, EngineIsLiteUnlessItSaysOtherwise) {
  EXPECT_TRUE(VideoBeautyUtil::IsLiteFacebeuatyEngine());
  for (const int kind : {0, 1, -1}) {
    client.Answer(models::beauty_engine::kGetEngineKind, kind);
    EXPECT_EQ(VideoBeautyUtil::IsLiteFacebeuatyEngine(), kind == 0);
  }
}

TEST_F(Beauty, IconsLieInTheResourceFolder) {
  client.Answer(&velmosdk::utils::environment::GetResourceDirectory, "/res");
  EXPECT_EQ(VideoBeautyUtil::GetBeautyRecourceDirPath(), "/res/raw/beauty_resources/");
}

TEST(VirtualBackground, RecordsSurviveARoundTrip) {
  const char* const kRecords[] = {
      R"({"vbk_type": -3})",
      R"({"vbk_path": "", "is_retry": false})",
      R"({"vbk_path": "a.png", "vbk_type": 2, "is_retry": true, "need_update_list_size": 4, "has_new_file_params": 0,
          "index": 1, "origin_width": 640, "origin_height": 480, "is_succ": true, "obj_path": "b.png",
          "copy_params": {"is_selected": true, "is_new": false, "begin_time": 5000000000, "end_time": 6000000000,
                          "index": 7, "work_name": "w", "path": "p", "text": "t", "md5": "m", "theme": "h",
                          "from": "f", "self_uid": "u"}})",
  };
  for (const char* json : kRecords) {
    Variant record = Map(json), converted;
    VideoVirtualBkMd5Data data;
    VariantToMd5Data(record, data);
    Md5DataToVariant(data, converted);
    record.Remove("has_new_file_params");
    EXPECT_EQ(converted, record);
  }
}

TEST(VirtualBackground, MissingKeysBecomeTheAbsentMarker) {
  VideoVirtualBkMd5Data data;
  data.index = 9;
  VariantToMd5Data(Map(R"({"index": 1, "vbk_type": 2, "is_retry": true})"), data);
  EXPECT_EQ(data.vbk_path, "VIDEO_VIRTUAL_EMPTY_STRING_FLAG");
  EXPECT_EQ(data.vbk_type, "2");
  EXPECT_EQ(data.is_retry, "1");
  EXPECT_EQ(data.index, 9);

  VariantToMd5Data(Map(R"({"has_new_file_params": 0})"), data);
  EXPECT_EQ(data.index, 0);
  EXPECT_EQ(data.copy_params.from, "VIDEO_VIRTUAL_EMPTY_STRING_FLAG");
  VariantToStructData(Map(R"({"from": null, "path": "p"})"), data.copy_params);
  EXPECT_EQ(data.copy_params.from, "local");
  EXPECT_EQ(data.copy_params.path, "p");
}

TEST(VirtualBackground, TextsThatAreNotNumbersBecomeZero) {
  for (const auto& [text, number] : {std::pair{"12.7", 12}, {"12px", 0}, {"", 0}, {"-3", -3}}) {
    VideoVirtualBkMd5Data data;
    data.vbk_type = text;
    Variant record;
    Md5DataToVariant(data, record);
    EXPECT_EQ(record["vbk_type"], number) << text;
  }
}

}  // namespace
}  // namespace velmo

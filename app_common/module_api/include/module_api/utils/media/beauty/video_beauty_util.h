#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

namespace AISettings {
enum BeautyItemType : int32_t {
  kBeautyNone = 0,
  kBeautyNature = 1,
  kBeautyWhiteness = 2,
  kBeautyRuddy = 3,
  kBeautyEyeScale = 4,
  kBeautyFaceSlim = 5,
  kBeautyFaceBeauty = 6,
  kBeautyFaceV = 7,
  kBeautyChin = 8,
  kBeautyFaceShort = 9,
  kBeautyNoseSlim = 10,
  kBeautyEyeLighten = 11,
  kBeautyToothWhiten = 12,
  kBeautyWrinkleRemove = 13,
  kBeautyPouchRemove = 14,
  kBeautySmileLinesRemove = 15,
  kBeautyForehead = 16,
  kBeautyEyeDistance = 17,
  kBeautyEyeAngle = 18,
  kBeautyMouthShape = 19,
  kBeautyNoseWing = 20,
  kBeautyNosePosition = 21,
  kBeautyLipsThickness = 22,
};
}  // namespace AISettings

namespace Video {
enum FilterType : int32_t {
  kFilterNone = 0,
  kFilterBiaozhun = 1,
  kFilterYinghong = 2,
  kFilterYunshang = 3,
  kFilterChunzhen = 4,
  kFilterBailan = 5,
  kFilterYuanqi = 6,
  kFilterChaotuo = 7,
  kFilterXiangfen = 8,
  kFilterWhite = 9,
  kFilterLangman = 10,
  kFilterQingxin = 11,
  kFilterWeimei = 12,
  kFilterFennen = 13,
  kFilterHuaijiu = 14,
  kFilterLandiao = 15,
  kFilterQingliang = 16,
  kFilterRixi = 17,
};
}  // namespace Video

// A pendant is a sticker that follows the user's face. The other values come with the downloaded resources.
enum PendantType : int32_t { kPendantNone = 0 };

// Builds the tile lists of the video effects page:
//
//   Variant tiles = VariantArray{};
//   VideoBeautyUtil::ParserFilterRecource(tiles, VideoBeautyUtil::GetBeautyRecourceDirPath());
//
// Each function appends to `list`, starting with a "none" tile of type 0. Every tile is a map {type: int32, title,
// icon_path: string, min_value, max_value: double, is_slider_hidden: bool}. Built-in icons follow the current theme,
// except those of the filters. Main thread only.
class VELMO_EXPORT VideoBeautyUtil {
 public:
  // Returns the folder of the built-in icons.
  static std::string GetBeautyRecourceDirPath();

  static void ParserBeautyFaceRecource(Variant& list, const std::string& icon_dir);

  // Filter tiles also have "id", the filter's name.
  static void ParserFilterRecource(Variant& list, const std::string& icon_dir);

  // Returns a map from each FilterType, as decimal text, to its default strength.
  static Variant GetFilterDefaultValue();

  // Appends a tile for each entry of the array "list" in `pendant_res_map`, the result of
  // models::pendants::kGetResourcePage. Appends nothing at all if that key is missing. `icon_dir` is used only for the
  // "none" tile.
  //
  // Pendant tiles also have {id, amount_icon, tips_content: string, biz_type, icon_type: int32, show_tips,
  // pendant_enable: bool}. An expired pendant is disabled. A tip is set for an expired pendant and for one with less
  // than two days left.
  static void ParserPendantRecource(Variant& list, const Variant& pendant_res_map, std::string icon_dir);

  // Returns whether the engine offers just one beauty level instead of items and filters. Also returns true if the
  // engine cannot be queried.
  static bool IsLiteFacebeuatyEngine();

  // Returns the client's marketing id, which payment pages receive as "mid".
  static std::string GetMid();

 private:
  static void AddBeautyItem(bool dark, Variant& list, AISettings::BeautyItemType type, double max_value,
                            double min_value, const std::string& title, std::string icon_name, bool is_slider_hidden,
                            const std::string& icon_dir);
  static void AddFilterItem(bool dark, Variant& list, Video::FilterType type, const std::string& id, double max_value,
                            double min_value, const std::string& title, std::string icon_name, bool is_slider_hidden,
                            const std::string& icon_dir);
  static void AddPendantItem(bool dark, Variant& list, PendantType type, const std::string& title,
                             std::string icon_path, bool show_tips, const std::string& tips_content,
                             bool pendant_enable, int biz_type, const std::string& amount_icon, int icon_type,
                             const std::string& id, const std::string& icon_dir);
};

}  // namespace velmo

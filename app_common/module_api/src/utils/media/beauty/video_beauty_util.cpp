#include "module_api/utils/media/beauty/video_beauty_util.h"

#include <utility>

#include "build_settings.h"
#include "framework/models/beauty_engine.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/system/app_theme.h"
#include "util/file.h"
#include "util/time.h"
#include "utils/foundation/durations.h"
#include "utils/system/resource_files.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int32_t kLiteEngine = 0;
constexpr double kMaxStrength = 10;
constexpr uint64_t kExpiryWarningDays = 2;

constexpr char kNoneIcon[] = "beauty_none";
constexpr int kNoneTitle = 0xB5098A05_id;
constexpr int kExpiredTip = 0xF5C83715_id;
constexpr int kExpiringTip = 0x708EB21F_id;

struct BeautyItem {
  AISettings::BeautyItemType type;
  const char* icon;
  int title;
  double min_value = 0;
  double max_value = kMaxStrength;
};

// In display order.
constexpr BeautyItem kBeautyItems[] = {
    {AISettings::kBeautyNone, kNoneIcon, kNoneTitle, 0, 0},
    {AISettings::kBeautyNature, "beauty_nature", 0xE19D5A03_id},
    {AISettings::kBeautyWhiteness, "beauty_whiteness", 0x193FA529_id},
    {AISettings::kBeautyRuddy, "beauty_ruddy", 0x9B9318CB_id},
    {AISettings::kBeautyFaceSlim, "beauty_face_slim", 0x14338DB3_id},
    {AISettings::kBeautyFaceBeauty, "beauty_face_beauty", 0x7386F80E_id},
    {AISettings::kBeautyFaceShort, "beauty_face_short", 0x3D44E91A_id},
    {AISettings::kBeautyFaceV, "beauty_face_v", 0x413FDF49_id},
    {AISettings::kBeautyForehead, "beauty_forehead", 0x842CADC9_id},
    {AISettings::kBeautyWrinkleRemove, "beauty_wrinkle_remove", 0xB62B9534_id},
    {AISettings::kBeautySmileLinesRemove, "beauty_smile_lines_remove", 0x065F1042_id},
    {AISettings::kBeautyEyeScale, "beauty_eye_scale", 0x6A08F22E_id},
    {AISettings::kBeautyEyeLighten, "beauty_eye_lighten", 0x83633D70_id},
    {AISettings::kBeautyEyeDistance, "beauty_eye_distance", 0xA487B1A9_id},
    {AISettings::kBeautyEyeAngle, "beauty_eye_angle", 0x625494D2_id},
    {AISettings::kBeautyPouchRemove, "beauty_pounch_remove", 0x5031AECF_id},
    {AISettings::kBeautyNoseSlim, "beauty_nose_slim", 0x74C30BFA_id},
    {AISettings::kBeautyNoseWing, "beauty_nose_wing", 0x4D1B4999_id},
    {AISettings::kBeautyNosePosition, "beauty_nose_position", 0x09719A1A_id},
    {AISettings::kBeautyMouthShape, "beauty_mouth_shape", 0x25B53DB7_id},
    {AISettings::kBeautyLipsThickness, "beauty_lips_thickness", 0x6BA7C199_id},
    {AISettings::kBeautyToothWhiten, "beauty_tooth_whiten", 0x5C3F9033_id},
    {AISettings::kBeautyChin, "beauty_chin", 0x0493D5AE_id, -5, 5},
};

struct Filter {
  Video::FilterType type;
  const char* id;
  int title;
  double default_strength;
};

constexpr Filter kFilters[] = {
    {Video::kFilterNone, "", kNoneTitle, 0},
    {Video::kFilterBiaozhun, "biaozhun", 0x98833A35_id, 3},
    {Video::kFilterYinghong, "yinghong", 0x78255286_id, 8},
    {Video::kFilterYunshang, "yunshang", 0x861F0F40_id, 8},
    {Video::kFilterChunzhen, "chunzhen", 0x5726C8A3_id, 7},
    {Video::kFilterBailan, "bailan", 0x0DCDA19C_id, 10},
    {Video::kFilterYuanqi, "yuanqi", 0xA947812C_id, 8},
    {Video::kFilterChaotuo, "chaotuo", 0x8FE60042_id, 10},
    {Video::kFilterXiangfen, "xiangfen", 0x21EB3F7F_id, 5},
    {Video::kFilterWhite, "white", 0xEC77D8C3_id, 3},
    {Video::kFilterLangman, "langman", 0xD6C39743_id, 3},
    {Video::kFilterQingxin, "qingxin", 0xE2827497_id, 3},
    {Video::kFilterWeimei, "weimei", 0xF269C243_id, 3},
    {Video::kFilterFennen, "fennen", 0x15660AEC_id, 3},
    {Video::kFilterHuaijiu, "huaijiu", 0x0B36F945_id, 3},
    {Video::kFilterLandiao, "landiao", 0xAF2B79AB_id, 3},
    {Video::kFilterQingliang, "qingliang", 0x5B995639_id, 3},
    {Video::kFilterRixi, "rixi", 0x6C919BFF_id, 3},
};

std::string ThemedIconPath(const std::string& icon_dir, const std::string& name, bool dark) {
  return util::file::MakeFilePath(icon_dir, name + (dark ? "_dark.svg" : ".svg"));
}

Variant MakeTile(int32_t type, double max_value, double min_value, const std::string& title,
                 const std::string& icon_path, bool is_slider_hidden) {
  return VariantMap{{"type", type},   {"max_value", max_value}, {"min_value", min_value},
                    {"title", title}, {"icon_path", icon_path}, {"is_slider_hidden", is_slider_hidden}};
}

struct Expiry {
  bool expired = false;
  bool show_tip = false;
  std::string tip = "";
};

Expiry GetExpiry(const Variant& pendant) {
  if (!pendant.Has("end_time")) return {};
  const uint64_t end = pendant["end_time"].AsUint64();
  const uint64_t now = util::time::GetServerTimestamp();
  if (now >= end) return {true, true, GetLocalizedString(kExpiredTip)};
  const uint64_t days_left = (end - now) / kSecondsPerDay + 1;
  if (days_left > kExpiryWarningDays) return {};
  return {false, true, FormatString(kExpiringTip).Arg("count", std::to_string(days_left)).Str()};
}

}  // namespace

std::string VideoBeautyUtil::GetBeautyRecourceDirPath() {
  return util::file::MakeChildDirPath(GetRawResourceDirectory(), "beauty_resources");
}

void VideoBeautyUtil::ParserBeautyFaceRecource(Variant& list, const std::string& icon_dir) {
  const bool dark = IsAppThemeDark();
  for (const BeautyItem& item : kBeautyItems) {
    AddBeautyItem(dark, list, item.type, item.max_value, item.min_value, GetLocalizedString(item.title), item.icon,
                  item.type == AISettings::kBeautyNone, icon_dir);
  }
}

void VideoBeautyUtil::ParserFilterRecource(Variant& list, const std::string& icon_dir) {
  const bool dark = IsAppThemeDark();
  for (const Filter& filter : kFilters) {
    const bool none = filter.type == Video::kFilterNone;
    AddFilterItem(dark, list, filter.type, filter.id, kMaxStrength, /*min_value=*/0, GetLocalizedString(filter.title),
                  none ? kNoneIcon : std::string("filter_") + filter.id + ".png", none, icon_dir);
  }
}

Variant VideoBeautyUtil::GetFilterDefaultValue() {
  Variant strengths;
  for (const Filter& filter : kFilters) strengths.Set(std::to_string(filter.type), filter.default_strength);
  return strengths;
}

void VideoBeautyUtil::ParserPendantRecource(Variant& list, const Variant& pendant_res_map, std::string icon_dir) {
  if (!pendant_res_map.Has("list")) {
    VELMO_LOG(Error) << "pendant_res_map unvalid";
    return;
  }
  const bool dark = IsAppThemeDark();
  const auto add = [&](const Variant& pendant) {
    const Expiry expiry = GetExpiry(pendant);
    AddPendantItem(dark, list, static_cast<PendantType>(pendant["type"].AsInt32()), pendant["title"].AsStr(),
                   pendant["icon_path"].AsStr(), expiry.show_tip, expiry.tip, !expiry.expired,
                   pendant["biz_type"].AsInt32(), pendant["amount_icon"].AsStr(), pendant["icon_type"].AsInt32(),
                   pendant["id"].AsStr(), icon_dir);
  };
  add(VariantMap{{"type", kPendantNone}, {"title", GetLocalizedString(kNoneTitle)}, {"icon_path", kNoneIcon}});
  for (const Variant& pendant : pendant_res_map["list"].AsArray()) add(pendant);
}

bool VideoBeautyUtil::IsLiteFacebeuatyEngine() {
  return ReadModelAnswer<Variant>(models::beauty_engine::kGetEngineKind).AsInt32() == kLiteEngine;
}

std::string VideoBeautyUtil::GetMid() { return velmo_common::build_settings::kMarketingId; }

void VideoBeautyUtil::AddBeautyItem(bool dark, Variant& list, AISettings::BeautyItemType type, double max_value,
                                    double min_value, const std::string& title, std::string icon_name,
                                    bool is_slider_hidden, const std::string& icon_dir) {
  list.Add(MakeTile(type, max_value, min_value, title, ThemedIconPath(icon_dir, icon_name, dark), is_slider_hidden));
}

void VideoBeautyUtil::AddFilterItem(bool dark, Variant& list, Video::FilterType type, const std::string& id,
                                    double max_value, double min_value, const std::string& title, std::string icon_name,
                                    bool is_slider_hidden, const std::string& icon_dir) {
  const std::string icon_path = type == Video::kFilterNone ? ThemedIconPath(icon_dir, icon_name, dark)
                                                           : util::file::MakeFilePath(icon_dir, icon_name);
  Variant tile = MakeTile(type, max_value, min_value, title, icon_path, is_slider_hidden);
  tile.Set("id", id);
  list.Add(std::move(tile));
}

void VideoBeautyUtil::AddPendantItem(bool dark, Variant& list, PendantType type, const std::string& title,
                                     std::string icon_path, bool show_tips, const std::string& tips_content,
                                     bool pendant_enable, int biz_type, const std::string& amount_icon, int icon_type,
                                     const std::string& id, const std::string& icon_dir) {
  if (type == kPendantNone) icon_path = ThemedIconPath(icon_dir, icon_path, dark);
  Variant tile = MakeTile(type, /*max_value=*/0, /*min_value=*/0, title, icon_path, /*is_slider_hidden=*/true);
  tile.Set("show_tips", show_tips);
  tile.Set("tips_content", tips_content);
  tile.Set("pendant_enable", pendant_enable);
  tile.Set("biz_type", biz_type);
  tile.Set("amount_icon", amount_icon);
  tile.Set("icon_type", icon_type);
  tile.Set("id", id);
  list.Add(std::move(tile));
}

}  // namespace velmo

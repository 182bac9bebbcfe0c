#include "module_api/utils/media/beauty/virtual_background.h"

#include <string>

#include "module_api/utils/text/number_text.h"

namespace velmo_common::utils::video_virtual {
namespace {

constexpr const char* kAbsent = velmosdk::plugin::VirtualBackgroundServicePlugin::kEmptyString;

struct TextField {
  const char* key;
  std::string CopyParamsData::*member;
};

constexpr TextField kCopyParamsTexts[] = {
    {"work_name", &CopyParamsData::work_name}, {"path", &CopyParamsData::path},
    {"text", &CopyParamsData::text},           {"md5", &CopyParamsData::md5},
    {"theme", &CopyParamsData::theme},         {"from", &CopyParamsData::from},
    {"self_uid", &CopyParamsData::self_uid},
};

int ParseNumber(const std::string& text) { return IsDecimalNumberString(text) ? StringToInt32(text) : 0; }

std::string TextOrAbsent(const Variant& map, const char* key, const std::string& def = "") {
  return map.Has(key) ? map.GetString(key, def) : kAbsent;
}

std::string NumberOrAbsent(const Variant& map, const char* key) {
  return map.Has(key) ? NumberToString(map.GetInt32(key), /*width=*/0) : kAbsent;
}

}  // namespace

void Md5DataToVariant(const VideoVirtualBkMd5Data& data, Variant& out) {
  if (data.vbk_path != kAbsent) out.Set("vbk_path", data.vbk_path);
  if (data.vbk_type != kAbsent) out.Set("vbk_type", ParseNumber(data.vbk_type));
  if (data.is_retry != kAbsent) out.Set("is_retry", ParseNumber(data.is_retry) != 0);
  if (data.need_update_list_size != kAbsent) out.Set("need_update_list_size", ParseNumber(data.need_update_list_size));
  if (data.has_new_file_params == kAbsent) return;

  out.Set("index", data.index);
  out.Set("origin_width", data.origin_width);
  out.Set("origin_height", data.origin_height);
  out.Set("is_succ", data.is_succ);
  out.Set("obj_path", data.obj_path);
  StructDataToVariant(data.copy_params, out.Set("copy_params", Variant()));
}

void VariantToMd5Data(const Variant& in, VideoVirtualBkMd5Data& data) {
  data.vbk_path = TextOrAbsent(in, "vbk_path");
  data.vbk_type = NumberOrAbsent(in, "vbk_type");
  data.is_retry = in.Has("is_retry") ? ToPaddedString(in.GetBoolean("is_retry"), /*width=*/0) : kAbsent;
  data.need_update_list_size = NumberOrAbsent(in, "need_update_list_size");
  data.has_new_file_params = NumberOrAbsent(in, "has_new_file_params");
  if (data.has_new_file_params == kAbsent) return;

  data.index = in.GetInt32("index");
  data.origin_width = in.GetInt32("origin_width");
  data.origin_height = in.GetInt32("origin_height");
  data.is_succ = in.GetBoolean("is_succ");
  data.obj_path = in.GetString("obj_path");
  data.copy_params = {};
  VariantToStructData(in["copy_params"], data.copy_params);
}

void StructDataToVariant(const CopyParamsData& data, Variant& out) {
  out.Set("is_selected", data.is_selected);
  out.Set("is_new", data.is_new);
  out.Set("begin_time", data.begin_time);
  out.Set("end_time", data.end_time);
  out.Set("index", data.index);
  for (const auto& [key, member] : kCopyParamsTexts) {
    if (data.*member != kAbsent) out.Set(key, data.*member);
  }
}

void VariantToStructData(const Variant& in, CopyParamsData& data) {
  data.is_selected = in.GetBoolean("is_selected");
  data.is_new = in.GetBoolean("is_new");
  data.begin_time = in.GetUint64("begin_time");
  data.end_time = in.GetUint64("end_time");
  data.index = in.GetInt32("index");
  const CopyParamsData defaults;
  for (const auto& [key, member] : kCopyParamsTexts) data.*member = TextOrAbsent(in, key, defaults.*member);
}

}  // namespace velmo_common::utils::video_virtual

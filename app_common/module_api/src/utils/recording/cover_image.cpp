#include "module_api/utils/recording/cover_image.h"

#include <fstream>
#include <sstream>
#include <utility>

#include "build_settings.h"
#include "framework/models/image_render.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/text/number_text.h"
#include "module_api/utils/text/time_text.h"
#include "util/convert.h"
#include "util/crypto.h"
#include "util/file.h"
#include "util/stringhelp.h"
#include "util/time.h"
#include "utils/system/resource_files.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::record {
namespace {

using velmosdk::utils::graphics::Image;

constexpr int kCoverText = 0x71F1F731_id;
constexpr int kDefaultWidth = 1920, kDefaultHeight = 1080;

std::string MakeCoverText(const GenerateCoverImageItem& item) {
  // Only the template's line breaks are unescaped, so that a backslash in a name stays as it is.
  return framework::StringFormatter(util::stringhelp::ReplaceAll(GetLocalizedString(kCoverText), "\\n", "\n"))
      .Arg("meeting_code", item.meeting_code)
      .Arg("meeting_time", GetFormatDate(item.meeting_time))
      .Arg("creator_nick_name", item.creator_nick_name)
      .Str();
}

std::shared_ptr<Image> DecodeResourceImage(const char* name) {
  const std::string path = util::file::MakeFilePath(GetRawResourceDirectory(), name);
  return velmosdk::utils::graphics::DecodeImage(path, Image::Info::kColorTypeDefault, Image::Info::kAlphaTypeDefault);
}

}  // namespace

void GenerateCoverImage(const GenerateCoverImageItem& item) {
  if (!HasModel(framework::module::kImageRenderService)) {
    VELMO_LOG(Error) << "get image render service error";
    return;
  }
  const bool has_size = item.width != 0 && item.height != 0;
  const Variant request = VariantMap{{"title", item.title},
                                     {"content", MakeCoverText(item)},
                                     {"width", has_size ? Variant(item.width) : kDefaultWidth},
                                     {"height", has_size ? Variant(item.height) : kDefaultHeight},
                                     {"save_path", item.save_path}};
  VELMO_LOG(Trace) << "GenerateCoverImage path : " << util::convert::ConvertSensitiveMask(item.save_path);
  CallModel(models::image_render::kRenderCover, request);
}

void GetRecordCoverImage(std::shared_ptr<Image>& logo, std::shared_ptr<Image>& background) {
  logo = DecodeResourceImage("local_record_image_logo.png");
  background = DecodeResourceImage("local_record_image_background.png");
}

std::unique_ptr<std::string> DecryptRecordCoverImageData(const std::string& path) {
  std::ifstream file = util::file::CreateIfStream(path, std::ios::in | std::ios::binary);
  if (!file.good()) return nullptr;
  std::ostringstream cipher;
  cipher << file.rdbuf();
  std::string plain = util::crypto::DecryptAes(cipher.str(), build_settings::kRecordCoverKey);
  return plain.empty() ? nullptr : std::make_unique<std::string>(std::move(plain));
}

std::string GetFormatDate(uint64_t seconds) {
  const std::tm time = util::time::MakeTime(seconds);
  return NumberToString(time.tm_year, /*width=*/4) + "/" + MonthString(time) + "/" + DayString(time) + " " +
         HourString(time) + ":" + MinString(time) + ":" + SecString(time);
}

}  // namespace velmo_common::utils::record

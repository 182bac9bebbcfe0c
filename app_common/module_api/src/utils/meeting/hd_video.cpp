#include "module_api/utils/meeting/hd_video.h"

#include <algorithm>
#include <cstdint>

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/text/number_text.h"
#include "util/convert.h"
#include "util/deviceinfo.h"
#include "utils/web/main_host.h"

namespace velmo_common::utils {
namespace {

constexpr uint32_t kFrequencyLimit = 13500;  // MHz

bool ContainsModel(const Variant& models, const std::string& model) {
  const VariantArray& names = models.AsArray();
  return std::any_of(names.begin(), names.end(),
                     [&](const Variant& name) { return util::convert::ToLower(name.AsStr()) == model; });
}

bool HasEnoughPower(const Variant& limit_of_list) {
  const uint32_t limit = limit_of_list.IsInteger() ? limit_of_list.AsUint32() : kFrequencyLimit;
  const uint32_t power = StringToInt(util::deviceinfo::GetCpuComputingPower());
  VELMO_LOG(Trace) << "machine cpu info, cpu_computing_power = " << power << ", cpu_frequency_total_limit = " << limit;
  return power >= limit;
}

}  // namespace

bool IsMachineSupportVideoHD(const char* machine_list) {
  const auto processors = util::deviceinfo::GetCpuInfo();
  if (processors.empty()) {
    VELMO_LOG(Error) << "cannot get any cpu info!";
    return false;
  }
  const std::string model = util::convert::ToLower(processors.front().model_name);
  VELMO_LOG(Trace) << "machine cpu info, model = " << model;
  const Variant list = Variant::FromJsonStr(
      machine_list ? machine_list : web::GetUIControlConfigString("inmeeting", "video_hd_machine_list", ""));
  if (ContainsModel(list["support"], model)) {
    VELMO_LOG(Trace) << "machine cpu(" << model << ") is in support list";
    return true;
  }
  if (ContainsModel(list["unsupport"], model)) {
    VELMO_LOG(Trace) << "machine cpu(" << model << ") is in unsupport list";
    return false;
  }
  return HasEnoughPower(list["frequency_limit"]);
}

bool IsSupport1080pVideoVipEnhance() {
  return GetUIControlConfigBool("inmeeting", "enable_1080p_video_vip_enhance_desktop", false);
}

std::string GetVideoHdSupportedUrl() { return web::OnMainHost("/support/topic/1519/"); }

}  // namespace velmo_common::utils

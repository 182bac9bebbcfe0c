#pragma once

#include <string>

#include "module_api/export.h"

// Reports to analytics when promotional banners arrive, are shown, are clicked or are blocked. `tag` names the place
// where a banner appears.
//
// For some places, an exposure is also recorded on disk until the banner is clicked. Records that are still there at
// the next start are reported as abnormal closes.
//
// Any thread may call these functions. The event is sent at once, and the records are updated later on the main thread.
namespace velmo_common::utils::business_report {

struct CommonParams {
  std::string task_id;
  std::string task_name;
  std::string bm_id;  // The banner's business id.
};

// The calling modules define the values, which are reported as numbers.
enum ClickType : int {};
enum BlockReason : int {};

VELMO_EXPORT void ReportDataArrived(const std::string& tag, const CommonParams& params);
VELMO_EXPORT void ReportBannerExposure(const std::string& tag, const CommonParams& params);
VELMO_EXPORT void ReportBannerClick(const std::string& tag, const CommonParams& params, ClickType type);
VELMO_EXPORT void ReportBannerBlock(const std::string& tag, const CommonParams& params, BlockReason reason);

// Reports the abnormal closes of the previous run, unless that has been done. All reports except ReportBannerBlock()
// do this too.
VELMO_EXPORT void CheckBannerAbnormalClose();

}  // namespace velmo_common::utils::business_report

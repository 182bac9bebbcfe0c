#pragma once

#include "framework/models/ids.h"

namespace models::open_app_report {

enum Call : int {
  kReportAppOpened = 2,  // {open_app_id, corp_id, meeting_id, sub_meeting_id, ms_meeting_id: string, show_reason:
                         // int64, bind_type: uint32, scene_code: 1}
};

constexpr Id ModelOf(Call) { return kOpenAppReport; }

}  // namespace models::open_app_report

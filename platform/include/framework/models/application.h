#pragma once

#include "framework/models/ids.h"

namespace models::application {

enum Call : int {
  kReportRedDotMismatch = 9,    // {name: "switch_account", duration_sec: 7200}
  kGetParseSchemeMission = 13,  // -> {is_in_scheme: bool}
  kIsInForeground = 21,         // -> the call's bool; a missing model counts as true
  kGetHomeViewInfo = 56,        // -> any, forwarded
  kUploadCustomError = 63,      // {error_name, extra_msg, perf_session_id: string, extra_data: {stack, zorv_build_id,
                                // zorv_job_id: string}}
  kNavigateByBridge = 66,       // {scheme: string, navigator_params: any} -> the call's bool
  kOpenMeetingInTeamly = 80,    // {meeting_id, meeting_code, meeting_subject: string (each optional)}
  kSetCrashUserData = 95,       // {user_data: {custom_uuid, zorv_build_id, zorv_job_id: string}}
  kGetOrganizationTexts = 128,  // -> {configuration key: string}
};

constexpr Id ModelOf(Call) { return kApplication; }

}  // namespace models::application

// The camera alert's texts, actions and reports.

#include "utils/media/device_errors/video_exception_alert.h"

#include <string>
#include <utility>

#include "build_settings.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/media/device_errors/video_exception.h"
#include "utils/media/device_errors/alert_record.h"
#include "utils/media/device_errors/exception_actions.h"

namespace velmo_common::utils::video_exception {
namespace {

using namespace device_errors;

// Begins with "/" because OpenGuide() appends it directly to the host.
constexpr char kGuidePath[] = "/support/topic/1474/";
constexpr int kGuideText = 0x3B096F12_id;

// Indexed by VideoExceptionActionType.
constexpr Action kActions[] = {
    {kNoName, false},
    {0x889272D4_id, true, "e#cam_device_abnormal#understood#click"},
    {0x560A8F70_id, true, "e#cam_no_authorization#cancel#click"},
    {kNoName, true, "e#camera_exception#close#click"},
    {kNoName, false, "e#cam_device_abnormal#troubleshooting_guide#click",
     "e#cam_no_authorization#troubleshooting_guide#click"},
    {0xC78D29BF_id, true, "e#cam_no_authorization#settings#click"},
};

// A failure type that gets an alert needs a row here as well as in kAlertKinds. Without one its
// report is still sent, but with an empty "error_type".
constexpr ErrorCode kErrorCodes[] = {
    {video::kVideoDeviceNoPermission, "-201"},
    {video::kVideoDeviceStartFailed, "-130"},
    {video::kVideoDeviceUnavailable, "-121"},
};

// The texts and buttons of the alert for one failure type.
struct AlertKind {
  video::VideoDeviceFailedType error_type;
  int title, content;
  VideoExceptionActionType main_action, sub_action;
};

// A failed start and an unavailable camera share their content text and buttons and differ only in
// the title. Each error type may have one row, since a later match would overwrite an earlier one.
constexpr AlertKind kAlertKinds[] = {
    {video::kVideoDeviceNoPermission, 0x19004508_id, 0xBFA164F1_id, kActionCancel, kActionPermissionSettings},
    {video::kVideoDeviceStartFailed, 0x0D4B0FE6_id, 0x64B1B1CC_id, kActionNone, kActionUnderstood},
    {video::kVideoDeviceUnavailable, 0x2DAD6D95_id, 0x64B1B1CC_id, kActionNone, kActionUnderstood},
};

// An action without a name, or one outside the table, gives a button with an empty text and skips
// the lookup.
AlertButton MakeButton(const framework::UIViewModel& view_model, VideoExceptionActionType action) {
  const int name = FindAction(kActions, action).name;
  return {action, name == kNoName ? "" : view_model.GetLocalizedString(name)};
}

// An exposure is reported for the alert as a whole, so `action` matters only for clicks. Any kind
// other than kReportNoPermission counts as a device failure.
std::string GetVideoExceptionEventCode(VideoExceptionActionType action, VideoAlterReportType kind, bool exposure) {
  const bool no_permission = kind == kReportNoPermission;
  if (!exposure) return GetClickEvent(FindAction(kActions, action), action, no_permission);
  return no_permission ? "e#cam_no_authorization#all#exposure" : "e#cam_device_abnormal#all#exposure";
}

}  // namespace

void VideoDeviceStateToUIData(const video::VideoDeviceState& state, const framework::UIViewModel& view_model,
                              Variant& result) {
  AlertRecord record;
  // Must be set before the loop, because the content text inserts this same string as its "guide"
  // argument.
  record.guide = {kActionGuide, view_model.GetLocalizedString(kGuideText)};
  record.close_action = kActionClose;
  record.device_id = state.GetDeviceId();
  record.error_type = state.GetErrorType();
  // If no row matches, the title, content and both buttons keep the record's defaults, while the
  // guide, close action, device id and error type are still written.
  for (const AlertKind& kind : kAlertKinds) {
    if (kind.error_type != state.GetErrorType()) continue;
    record.title = view_model.GetLocalizedString(kind.title);
    record.content =
        view_model.FormatString(kind.content).Arg("device_id", record.device_id).Arg("guide", record.guide.name).Str();
    record.main = MakeButton(view_model, kind.main_action);
    record.sub = MakeButton(view_model, kind.sub_action);
  }
  WriteAlertRecord(record, result);
  // Set after WriteAlertRecord(), so that it stands even if that call replaces the whole of
  // `result`.
  result.Set("device_status", state.GetDeviceState());
}

// By the table, the first row and the troubleshooting guide are not final; the other rows are.
bool IsFinalAction(VideoExceptionActionType action) { return FindAction(kActions, action).is_final; }

void HandleVideoException(std::shared_ptr<const framework::Context> context, VideoExceptionActionType action) {
  VELMO_LOG(Trace) << "handle video exception with action: " << action;
  // Any other action is only logged here.
  if (action == kActionGuide) OpenGuide(std::move(context), build_settings::kSupportHost, kGuidePath);
}

// Reads the failure from the model at the time of the call instead of taking it from the caller,
// so the report carries the model's present error and device id. Nothing is sent if that read
// fails.
void ReportVideoException(VideoExceptionActionType action, VideoAlterReportType kind, bool exposure) {
  video::VideoDeviceState state;
  if (!video::GetDeviceExceptionInfo(state)) {
    VELMO_LOG(Warning) << "get video exception info fail";
    return;
  }
  const std::string error = ConvertDeviceFailedTypeReportFormat(kErrorCodes, state.GetErrorType());
  SendReport(GetVideoExceptionEventCode(action, kind, exposure),
             {{"error_type", error}, {"device_id", state.GetDeviceId()}});
}

}  // namespace velmo_common::utils::video_exception

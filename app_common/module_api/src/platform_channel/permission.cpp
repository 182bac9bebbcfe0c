#include "module_api/platform_channel/permission.h"

#include <memory>
#include <utility>

#include "base/threading.h"
#include "module_api/platform_channel/method_call.h"
#include "module_api/utils/foundation/log.h"

namespace platform_channel::permission {
namespace {

using base::future::FutureValue;
using base::threading::Future;
using base::threading::Promise;
using base::variant::VariantMap;
using framework::Variant;
using framework::ViewContext;

constexpr int32_t kCodeMissing = -1;
constexpr int64_t kCodeCallFailed = 1;

PermissionStatusInfo ReadStatus(const Variant& result) {
  return {result.GetInt32("code", kCodeMissing), result.GetInt32("permission_status"), result.GetString("message")};
}

PermissionStatusInfo ReadOutcome(const FutureValue<MethodCallResult>& outcome) {
  VELMO_LOG(Trace) << "request permission result : " << outcome.HasValue() << ","
                   << (outcome.HasValue() ? outcome.Value().result.ToJsonStr() : "");
  if (!outcome.HasValue()) return {kCodeCallFailed, 0, "no method result"};
  return ReadStatus(outcome.Value().result);
}

bool IsGranted(const ViewContext& view_context, Permissions permission) {
  return GetPermissionStatus(view_context, permission).permission_status == kPermissionGranted;
}

}  // namespace

PermissionStatusInfo GetPermissionStatus(const ViewContext& view_context, const Permissions& permission) {
  return ReadStatus(
      InvokeSync(view_context, "permission.get_permission_status", VariantMap{{"permission", permission}}).result);
}

bool IsCameraAccessible(const ViewContext& view_context) { return IsGranted(view_context, Permissions::kCamera); }

bool IsMicAccessible(const ViewContext& view_context) { return IsGranted(view_context, Permissions::kMicrophone); }

bool IsNotificationAccessible(const ViewContext& view_context) {
  return IsGranted(view_context, Permissions::kNotification);
}

void MicNotAccessAlert(const ViewContext& view_context, const std::string& guide_title, const std::string& guide_text,
                       const std::string& cancel_button_text, const std::string& confirm_button_text) {
  InvokeSync(view_context, "permission.micNotAccessAlert",
             VariantMap{{"guide_title", guide_title},
                        {"guide_text", guide_text},
                        {"cancel_button_text", cancel_button_text},
                        {"confirm_button_text", confirm_button_text}});
}

Future<PermissionStatusInfo> RequestPermission(const ViewContext& view_context, const Permissions& permission,
                                               PermissionDialogInfo dialog) {
  const VariantMap texts{{"text_type_content", std::move(dialog.content)},
                         {"text_type_rationale_content", std::move(dialog.rationale_content)},
                         {"text_type_title", std::move(dialog.title)},
                         {"text_type_positive", std::move(dialog.positive)},
                         {"text_type_negative", std::move(dialog.negative)}};
  const auto promise = std::make_shared<Promise<PermissionStatusInfo>>();
  InvokeAsync(view_context, "permission.request_permission",
              VariantMap{{"permission", permission}, {"dialog_data", texts}})
      .OnResult(base::threading::LooperThread::CurrentLooper(),
                [promise](const auto& outcome) { promise->SetValue(BASE_HERE, ReadOutcome(outcome)); });
  return promise->GetFuture();
}

}  // namespace platform_channel::permission

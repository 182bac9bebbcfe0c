#include "module_api/platform_channel/teamly_calls.h"

namespace velmo {

using base::threading::Future;
using framework::Variant;
using framework::ViewContext;
using platform_channel::InvokeAsync;
using platform_channel::InvokeSync;
using platform_channel::MethodCallResult;

Future<MethodCallResult> TeamlyInit(const ViewContext& view_context, const Variant& params) {
  return InvokeAsync(view_context, "teamly.init", params);
}

bool CheckNeedRetryByErrorCode(const ViewContext& view_context, const Variant& params) {
  return InvokeSync(view_context, "teamly.check_error_code", params).result.AsBoolean();
}

void ClearSessionKey(const ViewContext& view_context, const Variant& params) {
  InvokeSync(view_context, "teamly.clear_session_key", params);
}

Variant InstalledTeamlyAppList(const ViewContext& view_context, const Variant& params) {
  return InvokeSync(view_context, "teamly.get_app_type_list", params).result;
}

Future<MethodCallResult> SelectPrivilegedContant(const ViewContext& view_context, const Variant& params) {
  return InvokeAsync(view_context, "teamly.select_privileged_contant", params);
}

Future<MethodCallResult> SelectUserDialTicket(const ViewContext& view_context, const Variant& params) {
  return InvokeAsync(view_context, "teamly.select_user_dial_ticket", params);
}

}  // namespace velmo

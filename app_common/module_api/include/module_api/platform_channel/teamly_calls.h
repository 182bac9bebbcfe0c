#pragma once

#include "base/future.h"
#include "framework/context.h"
#include "framework/value.h"
#include "module_api/export.h"
#include "module_api/platform_channel/method_call.h"

// Calls the SDK of the enterprise messaging app Teamly through the client's native host. Parameters and results pass
// through unchanged; the calling module and the host agree on their contents. Cancelling a returned future cancels the
// call at the host. Main thread only.
namespace velmo {

VELMO_EXPORT base::threading::Future<platform_channel::MethodCallResult> TeamlyInit(
    const framework::ViewContext& view_context, const framework::Variant& params);
VELMO_EXPORT bool CheckNeedRetryByErrorCode(const framework::ViewContext& view_context,
                                            const framework::Variant& params);
VELMO_EXPORT void ClearSessionKey(const framework::ViewContext& view_context, const framework::Variant& params);
VELMO_EXPORT framework::Variant InstalledTeamlyAppList(const framework::ViewContext& view_context,
                                                       const framework::Variant& params);
VELMO_EXPORT base::threading::Future<platform_channel::MethodCallResult> SelectPrivilegedContant(
    const framework::ViewContext& view_context, const framework::Variant& params);
VELMO_EXPORT base::threading::Future<platform_channel::MethodCallResult> SelectUserDialTicket(
    const framework::ViewContext& view_context, const framework::Variant& params);

}  // namespace velmo

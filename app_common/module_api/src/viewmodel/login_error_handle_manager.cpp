/*
 * Keeps a delegate for login errors and answers each request to show an alert for a failed
 * authorization with false, without showing one.
 */
#include "module_api/viewmodel/login_error_handle_manager.h"

namespace velmo {

void LoginErrorHandleManager::SetDelegate(ILoginErrorHandleManagerDelegate* delegate) { delegate_ = delegate; }

bool LoginErrorHandleManager::AlertShowAuthFailedErrCode(framework::UIViewModel* view_model, int code,
                                                         const Variant& auth_result, bool notify_logic_view,
                                                         bool use_tips_model) {
  return false;
}

}  // namespace velmo

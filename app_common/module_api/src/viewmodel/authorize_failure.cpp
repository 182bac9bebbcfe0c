/*
 * Gives the authorization failure handlers of AuthorizeViewModelBase bodies without effect.
 */
#include "module_api/viewmodel/authorize_view_model.h"

namespace velmo {

void AuthorizeViewModelBase::OnEventAuthFailed(const Variant* event, bool& pass_on) {}
void AuthorizeViewModelBase::HandleAuthFailedErrCode(int code, int auth_type, const Variant& auth_result,
                                                     bool should_reconnect) {}
bool AuthorizeViewModelBase::HandleErrorManagerDealAuthFail(int code, const Variant& auth_result,
                                                            bool notify_logic_view, bool use_tips_model) {
  // The result is false for every code and flag, so a caller cannot tell failures apart by it.
  return false;
}

}  // namespace velmo

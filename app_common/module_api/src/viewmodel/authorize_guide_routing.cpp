/*
 * Gives the network, logout and guide routing handlers of AuthorizeViewModelBase empty bodies. A
 * call routes nowhere and closes no window, and `pass_on` keeps the value that the caller set.
 */
#include "module_api/viewmodel/authorize_view_model.h"

namespace velmo {

void AuthorizeViewModelBase::OnEventNetworkBreakup(const Variant* data) {}
void AuthorizeViewModelBase::OnEventReconnectFailed(const Variant* data, bool& pass_on) {}
void AuthorizeViewModelBase::OnPriorityEventNotifyLogout(const Variant* data, bool& pass_on) {}
void AuthorizeViewModelBase::ClearWindowOnLogoutEvent() {}
void AuthorizeViewModelBase::HandleAccountSafeVerify(const Variant& verify_result) {}
void AuthorizeViewModelBase::RouterToGuideView(const Variant* params, bool need_quick_auth) {}
void AuthorizeViewModelBase::UnAuthorizeAndRouterToGuide() {}

}  // namespace velmo

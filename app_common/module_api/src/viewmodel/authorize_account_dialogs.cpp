/*
 * Gives the account failure handlers of AuthorizeViewModelBase empty bodies, so a call to one of
 * them shows nothing and changes no state.
 */
#include "module_api/viewmodel/authorize_view_model.h"

namespace velmo {

void AuthorizeViewModelBase::ShowDialogForAuthFailedPasswordChange(int auth_type) {}
void AuthorizeViewModelBase::ShowDialogForAuthFailedSecurityTips(int auth_type) {}
void AuthorizeViewModelBase::ShowDialogForDeletedFromDeviceListOffline(const Variant& auth_result, int auth_type) {}
void AuthorizeViewModelBase::HandleFailedDialog(const std::string& title, const std::string& content, int code) {}
void AuthorizeViewModelBase::HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content,
                                                             int code, const std::string& sub_token) {}
// This overload takes the button texts before the code, in the order that LoginErrorHandleManager
// uses for an expired plan. The shorter one has the code directly after the content.
void AuthorizeViewModelBase::HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content,
                                                             const std::string& sure_title,
                                                             const std::string& cancel_title, int code,
                                                             const std::string& sub_token) {}
void AuthorizeViewModelBase::HandleFailedRouterToHome() {}
void AuthorizeViewModelBase::HandleFailedOpenWebView(const std::string& url, bool need_param) {}
// LoginErrorHandleManager passes its delegate "toast" with kToastMs, or "alert" with a time of 0.
void AuthorizeViewModelBase::HandleCloseLogicView(const std::string& type, int64_t time) {}
void AuthorizeViewModelBase::HandleFailedAndRouter() {}
void AuthorizeViewModelBase::LogEventWhenLogFailed(bool show, bool confirm, int code) {}

}  // namespace velmo

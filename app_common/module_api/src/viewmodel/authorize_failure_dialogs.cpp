/*
 * Gives the AuthorizeViewModelBase dialogs for app, token and version failures empty bodies, so a
 * call shows nothing and its arguments are not read.
 */
#include "module_api/viewmodel/authorize_view_model.h"

namespace velmo {

void AuthorizeViewModelBase::ShowDialogForAuthFailedAppAuthFailed(const Variant& auth_result) {}
void AuthorizeViewModelBase::ShowDialogForAuthFailedTokenError() {}
void AuthorizeViewModelBase::ShowDialogForAuthFailedTokenParamIllegal(int auth_type) {}
void AuthorizeViewModelBase::ShowDialogForAuthFailedCommonErr(const Variant& auth_result, int auth_type) {}
void AuthorizeViewModelBase::ShowDialogForAuthFailedProhibitAppVersion() {}

}  // namespace velmo

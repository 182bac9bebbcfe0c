/*
 * Gives the corp real name handlers of AuthorizeViewModelBase empty bodies; `pass_on` keeps the
 * value that the caller set.
 */
#include "module_api/viewmodel/authorize_view_model.h"

namespace velmo {

void AuthorizeViewModelBase::OnEventCorpRealNameVerifyNotify(const Variant* data, bool& pass_on) {}
void AuthorizeViewModelBase::OnEventCloseCorpRealNameVerifyAlert(const Variant* data) {}
void AuthorizeViewModelBase::CorpRealNameAlertReportData(const std::string& button) {}

}  // namespace velmo

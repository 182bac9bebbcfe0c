/*
 * The handler has an empty body, so `declined` is not called.
 */
#include "module_api/viewmodel/authorize_view_model.h"

namespace velmo {

void AuthorizeViewModelBase::HandleKickoutPreconfirm(const std::string& device_name, std::function<void()> declined) {}

}  // namespace velmo

#include "module_api/utils/account/login.h"

#include <utility>

#include "framework/navigator.h"
#include "module_api/utils/foundation/pages.h"

namespace velmo_common::utils::login {

void PopUtilGuide(std::shared_ptr<const framework::Context> context) {
  framework::module::Navigator::Of(std::move(context), framework::PageStack::kWindow).PopUntil(pages::kGuideDesktop);
}

}  // namespace velmo_common::utils::login

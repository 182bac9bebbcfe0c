#include "module_api/utils/account/forced_account.h"

#include <string>

#include "framework/models/account.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "utils/account/local_device_config.h"

namespace velmo_common::utils::login {
namespace {

constexpr int kTitle = 0xE1634236_id;
constexpr int kContent = 0x96BB44CC_id;
constexpr int kContentWithName = 0xDE76FF23_id;
constexpr int kOk = 0x6C654AE3_id;

constexpr int kAlertType = 5;
constexpr int kButtonWidthType = 2;

}  // namespace

bool IsAuthorizingCorpInvalid(const Variant* authorization) {
  if (!authorization || !authorization->Get("corp_id").IsString()) return false;
  const std::string corp_id = authorization->GetString("corp_id");
  const std::string forced = GetForcedAccountId();
  return !corp_id.empty() && !forced.empty() && corp_id != forced;
}

bool IsLoginingCorpInvalid(const Variant* login_result) {
  if (!login_result) return false;
  const Variant& corporations = login_result->Get("corp_detail");
  return corporations.IsArray() && !GetForcedAccountId().empty() && corporations.Empty();
}

bool IsCurrentProfileCorpInvalid() {
  const std::string forced = GetForcedAccountId();
  if (forced.empty()) return false;
  Variant profile;
  if (!CallModel(models::account::kGetProfile, Variant::Null(), &profile)) {
    VELMO_LOG(Trace) << "query profile failed";
    return false;
  }
  return profile.GetString("app_id") != forced;
}

void ShowAlertIsNotAllowedCorpLogin(framework::UIViewModel* view_model) {
  const std::string name = GetLocalDeviceConfigString("force_account_name", "");
  const std::string content =
      name.empty() ? GetLocalizedString(kContent) : FormatString(kContentWithName).Arg("name", name).Str();
  MakeAlert(view_model, {GetLocalizedString(kTitle), content, GetLocalizedString(kOk)}, [](int) {})
      .SetType(kAlertType)
      .SetGlobalModalScheme(pages::kGuide)
      .SetGlobalModal(true)
      .SetRightButtonStyleWidthType(kButtonWidthType)
      .SetShowCloseBtn(true)
      .SetFrozenMode(true)
      .Show();
}

}  // namespace velmo_common::utils::login

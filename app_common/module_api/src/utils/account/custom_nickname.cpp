#include "module_api/utils/account/custom_nickname.h"

#include "module_api/utils/account/account.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/setting_item.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::account {
namespace {

namespace safety = velmosdk::utils::safety;

constexpr SettingItem<const char*> kCustomNickname{"meeting.custom_nickname", ""};
constexpr SettingItem<bool> kSwitchModify{"meeting.custom_nickname_switch_modify", false};

}  // namespace

void UpdateLocalCustomNicknameFromServer(std::string nickname) {
  const std::string previous = kCustomNickname.GetThroughFunction3();
  const bool switch_modify = kSwitchModify.Get();
  VELMO_LOG(Trace) << "[CUSTOM_NICKNAME] locally_enabled: " << IsCustomNicknameLocallySavedEnable()
                   << ", switch_modify: " << switch_modify;
  VELMO_LOG(Trace) << "[CUSTOM_NICKNAME] custom_nickname： " << safety::ToSafeString(previous);
  kCustomNickname.SetThroughFunction4(nickname);
}

void UpdateLocalCustomNicknameIfNeed(const Variant* params, bool is_self) {
  VELMO_LOG(Trace) << "[CUSTOM_NICKNAME] custom_nickname_params: " << safety::VariantToSafeString(params)
                   << ", is_self: " << is_self;
}

}  // namespace velmo_common::utils::account

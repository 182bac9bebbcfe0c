#include "module_api/utils/promotion/business_feature.h"

#include <string>

#include "framework/models/account.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/identity/account_facts.h"
#include "module_api/utils/identity/local_account.h"
#include "utils/foundation/one_of.h"
#include "utils/identity/account_types.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::business_feature {
namespace {

constexpr char kLogPrefix[] = "[business feature] feature type: ";

// Values of account::GetAccountType().
constexpr int kUnknownAccountType = -1;
constexpr int kFreeEnterprisePlans[] = {15, 18};
constexpr int kEnterprisePlansWithFreeTier[] = {2, 11, 16};

bool IsEnterpriseFreeAccount() {
  const int type = account::GetAccountType();
  const std::string tag = AskModel<Variant>(models::account::kGetProfile).GetString("account_tag_type");
  VELMO_LOG(Trace) << "[business feature] account_type: " << type << " account_tag_type: " << tag;
  return IsOneOf(type, kFreeEnterprisePlans) || (IsOneOf(type, kEnterprisePlansWithFreeTier) && tag == "free");
}

bool IsInternationalPersonalAccount() {
  const bool international = velmosdk::utils::version_util::IsPiloraVersion();
  const bool personal = IsAccountPersonal();
  VELMO_LOG(Trace) << "[business feature] is_pilora_version: " << international << " is_persoal_account: " << personal;
  return international && personal;
}

bool IsOfferedToAccount(FeatureType type) {
  switch (type) {
    case kFeatureTypeVip:
      return !IsEnterpriseFreeAccount();
    case kFeatureTypeRegionalA:
    case kFeatureTypeRegionalB:
      return !IsInternationalPersonalAccount() && !IsEnterpriseFreeAccount();
  }
  return false;
}

}  // namespace

bool IsFeatureVisible(FeatureType type, bool check_review) {
  if (check_review && abilityswitch::IsUnderReviewByStore()) {
    VELMO_LOG(Trace) << kLogPrefix << type << " under review by store, feature not visible";
    return false;
  }
  if (account::GetAccountType() == kUnknownAccountType) {
    VELMO_LOG(Trace) << kLogPrefix << type << " unknown account type, feature not visible";
    return false;
  }
  const bool visible = IsOfferedToAccount(type);
  VELMO_LOG(Trace) << kLogPrefix << type << " visible: " << visible;
  return visible;
}

bool IsVipLabelVisible(FeatureType type, bool check_review) {
  if (check_review && abilityswitch::IsUnderReviewByStore()) {
    VELMO_LOG(Trace) << kLogPrefix << type << " under review by store, vip label not visible";
    return false;
  }
  const bool visible = type == kFeatureTypeVip && IsAccountPersonal();
  VELMO_LOG(Trace) << kLogPrefix << type << " vip label visible: " << visible;
  return visible;
}

}  // namespace velmo_common::utils::business_feature

namespace velmo_common::utils::abilityswitch {
namespace {

struct LimitFreeSwitches {
  bool cooperation = true;
  bool interpretation = true;
};
LimitFreeSwitches& Switches() { return ProcessSingleton<LimitFreeSwitches>::Get(); }

bool IsFreeVersion() { return AskAccountType().value_or(kFreeAccountType) == kFreeAccountType; }

}  // namespace

void EnableAbilityLimitFree(const base::json::JsonValue& value) {
  const auto cooperation = value["cooperation_switch"];
  const auto interpretation = value["si_switch"];
  if (!value["vote_switch"].IsBoolean() || !cooperation.IsBoolean() || !interpretation.IsBoolean()) {
    VELMO_LOG(Warning) << "value error :" << Variant::FromJson(value).ToString();
    return;
  }
  Switches().cooperation = cooperation.AsBoolean();
  Switches().interpretation = interpretation.AsBoolean();
}

bool IsCooperationLimitFreeActivityEnabled() { return IsFreeVersion() && Switches().cooperation; }
bool IsSiLimitFreeActivityEnabled() { return IsFreeVersion() && Switches().interpretation; }

}  // namespace velmo_common::utils::abilityswitch

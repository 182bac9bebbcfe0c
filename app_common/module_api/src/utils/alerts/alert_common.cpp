#include "utils/alerts/alert_common.h"

#include <utility>

#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "utils/foundation/common_texts.h"

namespace velmo::alerts {
namespace {

using namespace velmo_common::utils;

constexpr int kRegister = 0xCF84DFF4_id;

}  // namespace

framework::UIViewModel::AlertBuilder MakeEnrollAlert(framework::UIViewModel* view_model, const std::string& message,
                                                     std::function<void(int button)> pressed) {
  const AlertTexts texts{message, "", GetLocalizedString(kRegister), GetLocalizedString(common_texts::kCancel)};
  return MakeAlert(view_model, texts, std::move(pressed)).SetAutoDismiss(true);
}

}  // namespace velmo::alerts

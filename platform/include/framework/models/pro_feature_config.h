#pragma once

#include "framework/models/ids.h"

namespace models::pro_feature_config {

enum Call : int {
  kGetProFeatureConfig = 752934478,  // {pro_feature_group, pro_feature_key: string} -> {pro_feature_value: string
                                     // (JSON)}
};

constexpr Id ModelOf(Call) { return kProFeatureConfig; }

}  // namespace models::pro_feature_config

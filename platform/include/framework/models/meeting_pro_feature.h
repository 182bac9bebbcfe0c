#pragma once

#include "framework/models/ids.h"

namespace models::meeting_pro_feature {

enum Call : int {
  kGetMeetingProFeature = 136566503,  // {professional_feature_key: string} -> {json_data: string (JSON object with the
                                      // feature under its key)}
};

constexpr Id ModelOf(Call) { return kMeetingProFeature; }

}  // namespace models::meeting_pro_feature

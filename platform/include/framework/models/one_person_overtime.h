#pragma once

#include "framework/models/ids.h"

namespace models::one_person_overtime {

enum Call : int {
  kSetOvertime = 2,  // {enable_overtime: bool, is_user_selected: true}
  kContinueMeeting = 3,
};

enum Event : int {
  kShowAlert = 0,     // {alert_title, alert_content_raw: string}
  kDismissAlert = 1,  // not read
};

constexpr Id ModelOf(Call) { return kOnePersonOvertime; }
constexpr Id ModelOf(Event) { return kOnePersonOvertime; }

}  // namespace models::one_person_overtime

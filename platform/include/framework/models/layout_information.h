#pragma once

#include "framework/models/ids.h"

namespace models::layout_information {

enum Call : int {
  kGetStoredLayouts = 0,       // -> {stored_list: array of {layout_id: string, apply_client: int32}}; false = none
  kSetExtraDefaultLayout = 5,  // {layout_id: string ("0" or "1"), content: string}
  kGetExtraDefaultLayout = 6,  // -> {layout_id: string}; false = none
  kSetDefaultLayout = 10,      // {layout_id: string ("0" or "1"), content: string}
  kGetDefaultLayout = 11,      // -> {layout_id: string}; false = none
};

constexpr Id ModelOf(Call) { return kLayoutInformation; }

}  // namespace models::layout_information

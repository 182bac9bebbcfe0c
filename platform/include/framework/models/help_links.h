#pragma once

#include "framework/models/ids.h"

namespace models::help_links {

enum Call : int {
  kGetInviteHelpUrl = 6,  // -> string
};

constexpr Id ModelOf(Call) { return kHelpLinks; }

}  // namespace models::help_links

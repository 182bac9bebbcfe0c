#pragma once

#include "framework/models/ids.h"

namespace models::client_language {

enum Call : int {
  kGetLanguage = 13828589,  // -> {language: string}
};

constexpr Id ModelOf(Call) { return kClientLanguage; }

}  // namespace models::client_language

#pragma once

#include "framework/models/ids.h"

namespace models::document_sharing {

enum Call : int {
  kIsWebSharingFolded = 12,  // -> the call's bool
  kIsKavrelDocSharing = 19,  // -> bool
  kIsTeamlyDocSharing = 20,  // -> bool
};

constexpr Id ModelOf(Call) { return kDocumentSharing; }

}  // namespace models::document_sharing

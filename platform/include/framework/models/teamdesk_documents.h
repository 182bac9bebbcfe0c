#pragma once

#include "framework/models/ids.h"

namespace models::teamdesk_documents {

enum Call : int {
  kOpenDocument = 29,  // {url: string, type: 1}
};

constexpr Id ModelOf(Call) { return kTeamdeskDocuments; }

}  // namespace models::teamdesk_documents

#pragma once

#include <memory>

#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::member {

// Opens the member picker above the window that shows the app `parameters["open_app_id"]`, and passes `parameters` on
// to the page. Returns false if the app id is missing. Main thread only.
VELMO_EXPORT bool OpenSelectMembersPanel(std::shared_ptr<const framework::Context> context, Variant&& parameters);

}  // namespace velmo_common::utils::member

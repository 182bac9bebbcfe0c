#pragma once

#include <memory>

#include "framework/context.h"
#include "module_api/export.h"

// What the client does around a login. Main looper.
namespace velmo_common::utils::login {

VELMO_EXPORT void PopUtilGuide(
    std::shared_ptr<const framework::Context> context);  // closes the pages above the login guide

}  // namespace velmo_common::utils::login

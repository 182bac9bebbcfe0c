#pragma once

#include <memory>

#include "framework/context.h"

// What the client does around a login. Main looper.
namespace velmo_common::utils::login {

void PopUtilGuide(std::shared_ptr<const framework::Context> context);  // closes the pages above the login guide

}  // namespace velmo_common::utils::login

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/extension.h"

namespace framework::extension {

// Returns the extensions registered for a host, in registration order.
std::vector<ExtensionInfo> GetRegisteredExtensions(const std::string& contributes_id);

// Returns null if the extension has no factory.
std::shared_ptr<IExtensionInterface> CreateExtension(const std::string& extension_id);

}  // namespace framework::extension

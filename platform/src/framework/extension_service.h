#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/extension.h"

namespace framework::extension {

std::vector<ExtensionInfo> GetRegisteredExtensions(const std::string& contributes_id);  // in order of registering
std::shared_ptr<IExtensionInterface> CreateExtension(const std::string& extension_id);  // empty without a factory

}  // namespace framework::extension

/*
 * Remembers the assets folder and the set of registered widget types, in which registering a type
 * twice changes nothing.
 */
#include "qzui/runtime.h"

namespace qzui::ext {

void QZModuleRuntime::Init(const std::string& assets_folder, bool flag) { InitAssets(assets_folder, flag); }

// The reference is to the member itself, so a later Init() changes what it shows.
const std::string& QZModuleRuntime::GetAssets() const { return assets_; }

void QZModuleRuntime::RegisterWidget(const std::string& view_type) { widgets_.insert(view_type); }

bool QZModuleRuntime::HasWidget(const std::string& view_type) const { return widgets_.count(view_type) > 0; }

void QZModuleRuntime::InitAssets(const std::string& path, bool flag) { assets_ = path; }

}  // namespace qzui::ext

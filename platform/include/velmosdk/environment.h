#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "base/variant.h"

// The client's folders, build information and diagnostics helpers.
//
// Folder paths are absolute and have no trailing separator. The folders exist, except those of GetAvatarPath() and
// GetBizDirPath(), which the library creates.

namespace velmosdk::utils {

namespace environment {
std::string GetInstallDir();
std::string GetGlobalDirectory();    // Holds the product's own data.
std::string GetResourceDirectory();  // The client's files are in its subfolder "raw".
std::string GetAppResDirectory();    // Likewise, for the pages that are shown offline.
std::string PackageVersion();        // May be empty.
std::string Branch();                // Contains "release" in released builds.

// These return ids from the build pipeline.
std::string ZorvBuildId();
std::string ZorvJobId();

}  // namespace environment

namespace context {

// Returns the kind of client, as reported for devices in a meeting. Known values are 1 to 7, 12 and 16.
int32_t GetCurrentInstanceId();

// Returns the kind of client as the user sees it, such as "computer".
std::string GetCurrentInstanceNameForDisplay();

}  // namespace context

namespace version_util {
bool IsPiloraVersion();  // The international edition.
bool IsSaasSdk();        // The software-as-a-service build.
bool IsTeamlySdk();      // Running as an SDK inside Teamly.
bool IsTestEnv();
}  // namespace version_util

namespace settings {
std::string GetInstallPackageType();  // The library only checks for "msi".
struct DefaultSettings {
  std::string app_language;
};
const DefaultSettings& default_settings();
}  // namespace settings

namespace feature_flags {
bool IsSwitchOn(const std::string& name);
}

namespace storage::cache {
struct StorageReference {
  std::string path;
};
StorageReference GetImagesStorageReference();  // The folder of downloaded images.
}  // namespace storage::cache

namespace safety {

// Masks a string for logging. The result never reveals the whole string.
std::string ToSafeString(const std::string& text);

// Formats a value for logging, with its strings masked. Keys and numbers stay readable. Returns "" for a null pointer.
std::string VariantToSafeString(const base::variant::Variant* value);

}  // namespace safety

namespace performance {

// May be called on any thread.
std::string DumpCurrentThreadStack();

// Sets a callback that receives an event name and its properties, on any thread. An empty function removes it.
void SetCustomEventErrorReportDelegate(std::function<void(std::string, std::map<std::string, std::string>)> delegate);

}  // namespace performance

}  // namespace velmosdk::utils

// ---- Global functions. The results are never null and stay valid until the process ends. ----

const char* GetAvatarPath();    // The folder of avatar images.
const char* GetDatabasePath();  // The folder of local stores.

// Returns the folder of a feature. For "im_directory" that is the chat folder, which is named "IM".
const char* GetBizDirPath(const char* business);

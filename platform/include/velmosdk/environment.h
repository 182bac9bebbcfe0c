#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "base/variant.h"

// Folders are absolute and end without a separator. All of them exist, but for those of GetAvatarPath and
// GetBizDirPath, which the library creates.

namespace velmosdk::utils {

namespace environment {
std::string GetInstallDir();
std::string GetGlobalDirectory();    // folder of the product's own data
std::string GetResourceDirectory();  // files of the client lie in its child folder "raw"
std::string GetAppResDirectory();    // the same for the pages shown without a network
std::string PackageVersion();        // may be empty
std::string Branch();                // released builds: contains "release"
std::string ZorvBuildId();           // ids of the build pipeline
std::string ZorvJobId();
}  // namespace environment

namespace context {
int32_t GetCurrentInstanceId();  // kind of client, as devices that join carry it: 1 to 7, 12 and 16 are known
std::string GetCurrentInstanceNameForDisplay();  // "computer" and the like, for the user
}  // namespace context

namespace version_util {
bool IsPiloraVersion();  // international edition
bool IsSaasSdk();        // software-as-a-service build
bool IsTeamlySdk();      // runs as the SDK of the enterprise messaging app
bool IsTestEnv();
}  // namespace version_util

namespace settings {
std::string GetInstallPackageType();  // "msi" is tested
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
StorageReference GetImagesStorageReference();  // folder of downloaded images
}  // namespace storage::cache

namespace safety {  // for the log: never shows the whole of a text
std::string ToSafeString(const std::string& text);
std::string VariantToSafeString(const base::variant::Variant* value);  // keys and numbers stay readable; null: ""
}  // namespace safety

namespace performance {
std::string DumpCurrentThreadStack();  // any thread
// Called with event name and properties, on any thread; an empty function clears it.
void SetCustomEventErrorReportDelegate(std::function<void(std::string, std::map<std::string, std::string>)> delegate);
}  // namespace performance

}  // namespace velmosdk::utils

// ---- Without a namespace; never null, valid until the process ends ----

const char* GetAvatarPath();                      // folder of avatar images
const char* GetDatabasePath();                    // folder of local stores
const char* GetBizDirPath(const char* business);  // "im_directory": folder of the chat; its last step is named "IM"

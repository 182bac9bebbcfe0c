/*
 * Answers questions about folders, versions and feature flags for a program under test. Folders
 * lie inside the test client's folder, and without a test client they come out as empty strings.
 * Folder() also creates the directory, while Path() only builds its name. Functions that return a
 * C string pass the path through Intern(), which stores it for the life of the process.
 */
#include "velmosdk/environment.h"

#include <mutex>
#include <set>

#include "testing/outside.h"
#include "testing/process_wide.h"
#include "testing/stage.h"
#include "util/file.h"

namespace {

// Returns the path of `name` in the test client's folder, or an empty string if there is no test client.
std::string Path(const std::string& name) {
  const std::string& folder = platform_test::CurrentStage().folder;
  return folder.empty() ? "" : folder + "/" + name;
}

std::string Folder(const std::string& name) {
  std::string folder = Path(name);
  // Skipped for an empty path, so that nothing is created when there is no test client.
  if (!folder.empty()) util::file::EnsureDirExist(folder);
  return folder;
}

// Nothing is erased from the set, and a std::set does not move its elements when it grows, so the
// pointers from Intern() stay good.
struct InternedPaths {
  std::mutex lock;
  std::set<std::string> all;
};

// Returns a copy of `path` that stays valid until the process exits.
const char* Intern(const std::string& path) {
  auto& interned = *platform_test::Own<InternedPaths>();
  std::lock_guard guard(interned.lock);
  // insert() finds an equal path that is already stored, so repeated calls return the same pointer
  // and take no more memory.
  return interned.all.insert(path).first->c_str();
}

}  // namespace

namespace velmosdk::utils {

namespace environment {

std::string GetInstallDir() { return OUTSIDE(environment::GetInstallDir, Folder("install")); }
std::string GetGlobalDirectory() { return OUTSIDE(environment::GetGlobalDirectory, Folder("data")); }
std::string GetResourceDirectory() { return OUTSIDE(environment::GetResourceDirectory, Folder("resource")); }
std::string GetAppResDirectory() { return OUTSIDE(environment::GetAppResDirectory, Folder("app_resource")); }
std::string PackageVersion() { return OUTSIDE(environment::PackageVersion, ""); }
std::string Branch() { return OUTSIDE(environment::Branch, ""); }
std::string ZorvBuildId() { return OUTSIDE(environment::ZorvBuildId, ""); }
std::string ZorvJobId() { return OUTSIDE(environment::ZorvJobId, ""); }

}  // namespace environment

namespace context {

int32_t GetCurrentInstanceId() { return OUTSIDE(context::GetCurrentInstanceId, 0); }
std::string GetCurrentInstanceNameForDisplay() { return OUTSIDE(context::GetCurrentInstanceNameForDisplay, ""); }

}  // namespace context

namespace version_util {

bool IsPiloraVersion() { return OUTSIDE(version_util::IsPiloraVersion, false); }
bool IsSaasSdk() { return OUTSIDE(version_util::IsSaasSdk, false); }
bool IsTeamlySdk() { return OUTSIDE(version_util::IsTeamlySdk, false); }
bool IsTestEnv() { return OUTSIDE(version_util::IsTestEnv, false); }

}  // namespace version_util

namespace settings {

std::string GetInstallPackageType() { return OUTSIDE(settings::GetInstallPackageType, ""); }
// Returns a reference, so it needs an object that outlives the call.
const DefaultSettings& default_settings() {
  return OUTSIDE(settings::default_settings, *platform_test::Own<DefaultSettings>());
}

}  // namespace settings

namespace feature_flags {

bool IsSwitchOn(const std::string& name) { return OUTSIDE(feature_flags::IsSwitchOn, false, name); }

}  // namespace feature_flags

namespace storage::cache {

StorageReference GetImagesStorageReference() {
  return OUTSIDE(cache::GetImagesStorageReference, StorageReference{Folder("images")});
}

}  // namespace storage::cache

}  // namespace velmosdk::utils

const char* GetAvatarPath() { return OUTSIDE(GetAvatarPath, Intern(Path("avatar"))); }
const char* GetDatabasePath() { return OUTSIDE(GetDatabasePath, Intern(Folder("database"))); }
const char* GetBizDirPath(const char* business) {
  // Test for null first, since a string_view cannot be made from a null pointer. Any other
  // business name gives an empty string.
  bool is_chat = business && std::string_view(business) == "im_directory";
  return OUTSIDE(GetBizDirPath, Intern(is_chat ? Path("IM") : ""), business);
}

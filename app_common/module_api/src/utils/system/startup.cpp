#include "module_api/utils/system/startup.h"

#include <utility>

#include "base/log.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "util/file.h"
#include "velmosdk/environment.h"

namespace {

using namespace velmo_common::utils;

constexpr char kAssetsFolder[] = "qzui\\app";

// Keeps the captures of the sink that was passed to InitLog() valid until exit.
struct KeptSink {
  std::function<void(std::string, int, const char*)> sink;
};

class AppQZModuleRuntime : public qzui::ext::QZModuleRuntimeBase {
 protected:
  void InitAssets(const std::string&, bool flag) override {
    const std::string install_folder = velmosdk::utils::environment::GetInstallDir();
    QZModuleRuntimeBase::InitAssets(util::file::MakeChildDirPath(install_folder, kAssetsFolder), flag);
  }
};

}  // namespace

void InitLog(const char* log_folder, std::function<void(std::string, int, const char*)> sink, const char*) {
  util::file::EnsureDirExist(log_folder);
  base::log::SetLogLevel(static_cast<int>(LogLevel::kTrace));
  base::log::SetLogPrintf(false);
  base::log::SetLogDir(log_folder);
  ProcessSingleton<KeptSink>::Get().sink = std::move(sink);
  base::log::InitializeLogger();
}

qzui::ext::QZModuleRuntime* GetAppQZModuleRuntime() { return ScopeSingleton<AppQZModuleRuntime>::Get(); }

framework::module::IModuleRuntime* GetAppModuleRuntime() {
  return framework::module::GetModuleService()->GetAppModuleRuntime();
}

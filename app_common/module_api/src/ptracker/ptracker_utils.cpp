/*
 * Decides whether view tracking is on and which calls it leaves out, using ignore lists that are
 * shared within the process. InitPTrackerConfig has to fill the lists first, because empty lists
 * ignore nothing.
 */
#include "module_api/ptracker/ptracker_utils.h"

#include <set>

#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/setting_item.h"
#include "ptracker/ptracker_log.h"

namespace ptracker {
namespace {

constexpr velmo_common::utils::SettingItem<bool> kEnabled{"ptracker.ptracker_enable_ability", false};

struct IgnoreLists {
  std::set<std::string> modules;
  std::set<int> view_model_types;
  std::set<int> actions;
};

IgnoreLists& GetIgnoreLists() { return velmo_common::utils::ProcessSingleton<IgnoreLists>::Get(); }

template <class T>
bool IsListed(const std::set<T>& list, const T& value, const char* kind) {
  if (!list.count(value)) return false;
  PTRACKER_LOG(Trace) << "ptracker " << value << " " << kind << " can not visual tracking";
  return true;
}

}  // namespace

void InitPTrackerConfig() {
  // No view-model types or actions are ignored at present.
  GetIgnoreLists().modules = {"atg_test", "debug_assistant", "crash_prompt", "web_share"};
}

bool IsEnablePTracker() { return kEnabled.GetThroughIntRead(); }

// Returns true if the call is in none of the lists, so true means that it may be tracked. The
// checks stop at the first match: for the module "web_share" only the module is logged.
bool CheckPTrackerIgnored(int view_model_type, int action, framework::module::IModuleRuntime* runtime) {
  const IgnoreLists& lists = GetIgnoreLists();
  return !IsListed(lists.modules, GetPTrackerModuleName(runtime), "module") &&
         !IsListed(lists.view_model_types, view_model_type, "vm_type") && !IsListed(lists.actions, action, "action");
}

std::string GetPTrackerModuleName(framework::module::IModuleRuntime* runtime) {
  // A missing runtime or name becomes an empty string, which matches no ignored module.
  const char* name = runtime ? runtime->GetName() : nullptr;
  return name ? name : "";
}

}  // namespace ptracker

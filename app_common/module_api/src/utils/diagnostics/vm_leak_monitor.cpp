/*
 * Finds view models that outlive the scene in which they were created. Scenes form a stack: a new
 * view model is recorded in the top scene, and its release removes it from whichever scene holds
 * it. Ending a scene marks it and posts a delayed check; what is still recorded then is reported
 * from the worker looper and the scene is popped. The stack has no lock, so scene calls, framework
 * callbacks and the delayed check must not overlap.
 */
#include "module_api/utils/diagnostics/vm_leak_monitor.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/analytics.h"
#include "base/threading.h"
#include "framework/interceptor.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/while_alive.h"
#include "utils/diagnostics/vm_cost_interceptor.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::vmleak {
namespace {

using base::threading::LooperThread;
using framework::ViewModel;
using framework::module::IModuleRuntime;

// How long the view models of an ended scene may take to be released.
constexpr int64_t kCheckDelayMs = 1800;

// Copied at creation, so that a report can describe a view model without touching the object.
struct ViewModelRecord {
  std::string module_name;
  int type = 0;
};

struct Scene {
  std::string name;
  uint64_t id = 0;
  bool deleting = false;  // The scene has ended and its check is pending.
  VMLeakSceneReason exit_reason{};
  std::map<const ViewModel*, ViewModelRecord> view_models;  // The keys are never dereferenced.
};

// Returns null for an unknown scene.
const char* GetSceneText(VMSceneName scene) {
  switch (scene) {
    case VMSceneName::kJoinLeaveMeeting:
      return "Join_leave_meeting";
    case VMSceneName::kScheduleMeeting:
      return "schedule_meeting";
    case VMSceneName::kMeetingSetting:
      return "meeting_setting";
  }
  return nullptr;
}

std::string GetModuleName(const IModuleRuntime* runtime) {
  if (!runtime) return "null_runtime";
  const char* name = runtime->GetName();
  return name ? name : "null_name";
}

// Lists the types of the leaked view models by module, for example "(home_7)(settings_12_34)".
std::string FormatObjectList(const Scene& scene) {
  std::map<std::string, std::string> types_by_module;
  // Types follow in the order of the addresses, and a type occurs once for each leaked object, so
  // two leaks of type 7 in home give "(home_7_7)".
  for (const auto& [address, record] : scene.view_models)
    types_by_module[record.module_name] += "_" + std::to_string(record.type);
  std::string list;
  for (const auto& [module_name, types] : types_by_module) list += "(" + module_name + types + ")";
  return list;
}

void ReportLeakEvent(const Scene& scene) {
  base::analytics::LogEventWithProperties(
      "vm_leak_monitor_report", {{"vm_leak_scene_name", scene.name},
                                 {"vm_leak_count", std::to_string(scene.view_models.size())},
                                 {"vm_leak_object_list", FormatObjectList(scene)},
                                 {"vm_leak_exit_reason", std::to_string(static_cast<int>(scene.exit_reason))}});
}

void PrintLog(const Scene& scene) {
  for (const auto& [address, record] : scene.view_models) {
    VELMO_LOG(Trace) << scene.name << "ptr: " << reinterpret_cast<uintptr_t>(address)
                     << " module_name: " << record.module_name << " type: " << record.type
                     << " exit_reason: " << static_cast<int>(scene.exit_reason);
  }
}

void PrintAndReportLeak(const Scene& scene) {
  if (scene.view_models.empty()) {
    VELMO_LOG(Trace) << "no leak find scene_name: " << scene.name;
    return;
  }
  // Captures a copy of the scene, because the caller pops the original right after this returns,
  // while the task may still be waiting.
  const auto report = [scene] {
    ReportLeakEvent(scene);
    PrintLog(scene);
  };
  LooperThread::WorkerLooper()->PostTask(report, BASE_HERE);
}

class VmLeakMonitor : public framework::module::IViewModelReleaseListener,
                      public framework::module::IViewModelCreateInterceptor,
                      public std::enable_shared_from_this<VmLeakMonitor> {
 public:
  void AddScene(const std::string& name);
  void DeleteScene(const std::string& name, VMLeakSceneReason reason);

  void OnReleased(ViewModel* view_model) override { DeleteViewModel(view_model); }
  // Recording waits for OnCreated, where the object exists.
  std::shared_ptr<ViewModel> OnCreate(IModuleRuntime*, int) override { return nullptr; }
  std::shared_ptr<ViewModel> OnCreated(IModuleRuntime* runtime, std::shared_ptr<ViewModel> view_model) override {
    if (view_model) AddViewModel(runtime, *view_model);
    return view_model;
  }

 private:
  void DeleteSceneInternal(const std::string& name, uint64_t id, VMLeakSceneReason reason);
  void AddViewModel(const IModuleRuntime* runtime, const ViewModel& view_model);
  void DeleteViewModel(const ViewModel* view_model);

  Scene* Top() { return scenes_.empty() ? nullptr : &scenes_.back(); }

  uint64_t last_scene_id_ = 0;
  std::vector<Scene> scenes_;
};

// Scenes may nest. If B begins inside A, new view models go to B until it is popped, and then to A
// again.
void VmLeakMonitor::AddScene(const std::string& name) {
  const Scene* top = Top();
  // The ended scene must stay on top until its check, which looks only there. A scene that begins
  // within that delay is therefore not monitored.
  if (top && top->deleting) {
    VELMO_LOG(Warning) << "add failed deleting scene_name: " << top->name << " " << top->id;
    return;
  }
  // The same scene begun twice starts afresh: the old entry and its records are dropped without a
  // report.
  if (top && top->name == name) {
    VELMO_LOG(Warning) << "pop top repeat add scene_name: " << name;
    scenes_.pop_back();
  }
  Scene& scene = scenes_.emplace_back();
  scene.name = name;
  scene.id = ++last_scene_id_;
}

// Only the top scene can end, so nested scenes must end in reverse order. Other requests are
// logged and change nothing.
void VmLeakMonitor::DeleteScene(const std::string& name, VMLeakSceneReason reason) {
  Scene* top = Top();
  if (!top) {
    VELMO_LOG(Warning) << "delete empty stack scene_name: " << name;
  } else if (top->name != name) {
    VELMO_LOG(Warning) << "delete not match scene_name: " << name << " top_scene_name: " << top->name;
  } else if (top->deleting) {
    VELMO_LOG(Warning) << name << "already in deleting";
  } else {
    // From here on no view model is added to the scene, but releases still remove theirs, so the
    // set can only shrink until the check.
    top->deleting = true;
    // Keeps the id and not the pointer, since changes to the vector can move or destroy the scene.
    const auto check = [this, name, id = top->id, reason] { DeleteSceneInternal(name, id, reason); };
    LooperThread::CurrentLooper()->PostTask(WhileAlive(this, check), BASE_HERE, kCheckDelayMs);
  }
}

void VmLeakMonitor::DeleteSceneInternal(const std::string& name, uint64_t id, VMLeakSceneReason reason) {
  Scene* top = Top();
  if (!top) return;
  // The id is unique to each scene, whereas a name can be used again.
  if (top->id != id) {
    VELMO_LOG(Warning) << "delete not match scene_name: " << name << " " << id << " top_scene_name: " << top->name
                       << " " << top->id;
    return;
  }
  // Must be set before the report, which works on a copy of the scene.
  top->exit_reason = reason;
  PrintAndReportLeak(*top);
  scenes_.pop_back();
}

// View models created outside any scene, or while the top scene is ending, are not tracked.
void VmLeakMonitor::AddViewModel(const IModuleRuntime* runtime, const ViewModel& view_model) {
  Scene* top = Top();
  if (top && !top->deleting)
    top->view_models.emplace(&view_model, ViewModelRecord{GetModuleName(runtime), view_model.type()});
}

void VmLeakMonitor::DeleteViewModel(const ViewModel* view_model) {
  // Searches all scenes, because the view model may belong to one that now lies below the top.
  // Removing it also matters because a later object can get the same address.
  for (Scene& scene : scenes_) scene.view_models.erase(view_model);
}

// Returns null if the platform's switch is off. The framework keeps the monitor and the cost interceptor until the
// process ends, so no view model can call them after their destruction.
VmLeakMonitor* InstallMonitor() {
  const auto* tool_service = velmosdk::utils::service::GetToolService();
  if (!tool_service || !tool_service->IsLeakMonitorOn()) return nullptr;

  const auto monitor = std::make_shared<VmLeakMonitor>();
  auto* interceptors = framework::module::GetModuleInterceptorService();
  interceptors->AddActionInterceptor(new VmCostInterceptor);
  interceptors->AddCreateInterceptor(monitor);
  interceptors->AddReleaseListener(monitor);
  return monitor.get();
}

// Returns null if monitoring is off.
VmLeakMonitor* GetMonitor() {
  // Checked on every call and before the static, so nothing is installed while this holds.
  if (velmosdk::utils::version_util::IsPiloraVersion()) return nullptr;
  // The installation is tried once, at the first call that gets here, and its result is kept even
  // if it is null. A switch turned on later has no effect in this process.
  static VmLeakMonitor* const monitor = InstallMonitor();
  return monitor;
}

}  // namespace

void VmLeakBeginScene(VMSceneName scene) {
  const char* name = GetSceneText(scene);
  // An unknown scene has no name and so does not trigger the installation.
  if (auto* monitor = name ? GetMonitor() : nullptr) monitor->AddScene(name);
}

void VmLeakEndScene(VMSceneName scene, VMLeakSceneReason reason) {
  const char* name = GetSceneText(scene);
  if (auto* monitor = name ? GetMonitor() : nullptr) monitor->DeleteScene(name, reason);
}

}  // namespace velmo_common::utils::vmleak

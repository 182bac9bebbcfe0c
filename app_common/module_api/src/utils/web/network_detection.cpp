/*
 * Starts a network probe described by a JSON task, but not more often than the task's interval
 * allows. The task is parsed first, then the interval is compared with the stored time of the last
 * run, and the time is updated only after the service has been started.
 */
#include "module_api/utils/web/network_detection.h"

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/setting_item.h"
#include "util/deviceinfo.h"
#include "util/networkinfo.h"
#include "util/time.h"
#include "utils/foundation/durations.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::overseas {
namespace {

// The default 0 lets the first run through, as the current time is far more than an interval past
// it.
constexpr SettingItem<uint64_t> kLastRun{"network.detect.task.last.run.timestamp", 0};

bool IsTooEarly(uint64_t interval) {
  const uint64_t last = kLastRun.Get(), now = util::time::GetTimestamp();
  // With a last run at 1000 and an interval of 600, 1599 is too early and 1600 is not.
  if (now >= last + interval || now < last) return false;  // The clock was ahead if the last run is in the future.
  VELMO_LOG(Trace) << "last_run_time " << last << ", time_limit " << interval
                   << ", current_time - last_run_time = " << now - last;
  VELMO_LOG(Notice) << "frequent control";
  return true;
}

}  // namespace

void OverseasNetworkDetect(const Variant* task_text) {
  if (!task_text || !task_text->IsString()) {
    VELMO_LOG(Trace) << "no task json";
    return;
  }
  const Variant task = Variant::FromJsonStr(task_text->AsStr());
  if (task.IsNull()) {
    VELMO_LOG(Warning) << "parse network task json failed!";
    return;
  }
  const Variant& interval = task["task_time_limit"];
  // A missing, non-integer, zero or negative limit means one day. The sign is checked before the
  // conversion to uint64_t, which would turn -1 into an enormous interval.
  if (IsTooEarly(interval.IsInteger() && interval.AsInteger() > 0 ? interval.AsInteger() : kSecondsPerDay)) return;

  INetworkDetectService* service = nullptr;
  QueryNetworkDetectService(&service);
  NetworkDetectTaskInfo info;
  info.target_address = task.GetString("target_address");
  info.is_report = task.GetBoolean("is_report");
  // Returning before kLastRun is set means that an attempt without a service or target does not
  // use up the interval.
  if (!service || info.target_address.empty()) return;

  VELMO_LOG(Trace) << "start add network detect task info";
  info.os_name = util::deviceinfo::GetOSName();
  info.network_type = util::networkinfo::GetNetworkTypeStr();
  service->AddTask(&info, /*flag=*/0);
  service->Start();
  kLastRun.Set(util::time::GetTimestamp());
}

}  // namespace velmo_common::utils::overseas

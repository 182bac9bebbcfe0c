#include "module_api/utils/promotion/business_report.h"

#include <cstddef>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <utility>

#include "base/async.h"
#include "base/threading.h"
#include "base/zkv.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/foundation/setting_item.h"
#include "util/file.h"
#include "util/time.h"
#include "utils/foundation/one_of.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::business_report {
namespace {

using base::zkv::ZKV;
using Properties = std::map<std::string, std::string>;

// Only exposures at these places are recorded.
constexpr const char* kTrackedPlaces[] = {
    "after_meeting_dialog_picture",  "desktop_tips",      "home_alert",    "after_schedule_dialog_picture",
    "after_schedule_dialog_wording", "new_feature_guide", "blocking_alert"};

constexpr SettingItem<const char*> kStoreName{"business.report_util.abnormal_close_zkv_name", ""};
constexpr char kDefaultStoreName[] = "business_report_abnormal_close";
constexpr int kStringWriteFlag = 5;

// Closed exposures stay in the store as empty entries, so the store is replaced once it has more entries than this.
constexpr size_t kMaxEntriesAtStart = 50;
constexpr size_t kMaxEntriesWhileRunning = 200;

void SendEvent(const char* event, const std::string& tag, const CommonParams& params, Properties properties = {}) {
  if (params.task_id.empty() && params.task_name.empty() && params.bm_id.empty()) {
    VELMO_LOG(Error) << "business banner[" << tag << "] report, common params is empty";
  }
  properties.insert(
      {{"task_id", params.task_id}, {"task_name", params.task_name}, {"bm_id", params.bm_id}, {"bm_tag", tag}});
  analytics::LogEventWithProperties(event, std::move(properties));
}

void ReportAbnormalClose(const Variant& record) {
  const std::string tag = record.GetString("bm_tag");
  const std::string time = record.GetString("exposure_tictoc");
  const CommonParams params{record.GetString("task_id"), record.GetString("task_name"), record.GetString("bm_id")};
  SendEvent("e#business_operating_activities_abnormal_close", tag, params, {{"exposure_tictoc", time}});
  VELMO_LOG(Trace) << "business banner[" << tag << "] close abnormal, business id:" << params.bm_id
                   << ", task id:" << params.task_id << ", exposure_tictoc:" << time
                   << ", task name:" << params.task_name;
}

std::string MakeExposureKey(const std::string& tag, const CommonParams& params) {
  return tag + params.bm_id + params.task_id;
}

std::string Now() { return std::to_string(util::time::GetTimestampMsec()); }

// Keeps the records of open exposures. Created and used only on the main thread.
class BusinessReportManager {
 public:
  BusinessReportManager() : store_name_(kStoreName.Get()) {
    if (store_name_.empty()) store_name_ = kDefaultStoreName;
    OpenStore();
  }

  void CheckAbnormalCloseOnce() {
    if (std::exchange(checked_abnormal_close_, true) || !store_) return;
    for (const std::string& key : store_->GetAllKeys()) {
      const std::string record = store_->GetString(key, "");
      if (record.empty()) continue;
      Write(key, "");
      ReportAbnormalClose(Variant::FromJsonStr(record));
    }
    CheckZkvOverload(/*force=*/true, kMaxEntriesAtStart);
  }

  void RecordBannerExposure(const std::string& tag, const CommonParams& params) {
    const std::string key = MakeExposureKey(tag, params);
    if (!open_exposures_.insert(key).second) {
      VELMO_LOG(Warning) << "business banner[" << tag << "] repeated exposure, business id:" << params.bm_id
                         << ", task id:" << params.task_id << ", task name:" << params.task_name;
    }
    const Variant record = VariantMap{{"task_id", params.task_id},
                                      {"task_name", params.task_name},
                                      {"bm_id", params.bm_id},
                                      {"bm_tag", tag},
                                      {"exposure_tictoc", Now()}};
    Write(key, record.ToJsonStr());
  }

  void RemoveBannerExposure(const std::string& tag, const CommonParams& params) {
    const std::string key = MakeExposureKey(tag, params);
    open_exposures_.erase(key);
    Write(key, "");
    CheckZkvOverload(/*force=*/false, kMaxEntriesWhileRunning);
  }

 private:
  std::string StorePath() const { return util::file::MakeFilePath(GetDatabasePath(), store_name_); }

  void OpenStore() {
    store_ = ZKV::Create(StorePath(), base::zkv::ZKVVersionConfig::KeepOldVersionAndUseLatestVersionForNewFile());
  }

  void Write(const std::string& key, const std::string& value) {
    if (store_) store_->SetString(key, value, kStringWriteFlag);
  }

  // Without `force`, keeps the store while it holds the record of an open exposure.
  void CheckZkvOverload(bool force, size_t limit) {
    if ((!force && !open_exposures_.empty()) || !store_ || store_->Count() <= limit) return;
    VELMO_LOG(Trace) << "business banner zkv size exceed, " << store_->Count();
    ResetZkvStore();
  }

  // The new store gets another name, because the old files are deleted in the background.
  void ResetZkvStore() {
    store_.reset();
    const std::string old_path = StorePath();
    store_name_ = kDefaultStoreName + Now();
    kStoreName.Set(store_name_);
    base::async::RemoveFiles(removals_, {ZKV::GetKeyFilePath(old_path), ZKV::GetValueFilePath(old_path)});
    OpenStore();
  }

  std::set<std::string> open_exposures_;
  std::unique_ptr<ZKV> store_;  // Null if it could not be opened.
  std::string store_name_;
  base::AsyncTaskScope removals_;
  bool checked_abnormal_close_ = false;
};

// Runs the abnormal-close check and then `work`, if any, on the main thread. The task looks up the manager when it
// runs, so it never refers to a destroyed one.
void PostToManager(std::function<void(BusinessReportManager&)> work = nullptr) {
  auto task = [work = std::move(work)] {
    BusinessReportManager& manager = *ScopeSingleton<BusinessReportManager>::Get();
    manager.CheckAbnormalCloseOnce();
    if (work) work(manager);
  };
  base::threading::LooperThread::MainLooper()->PostTask(std::move(task), BASE_HERE);
}

}  // namespace

void ReportDataArrived(const std::string& tag, const CommonParams& params) {
  SendEvent("e#business_operating_activities_data_arrived", tag, params);
  PostToManager();
}

void ReportBannerExposure(const std::string& tag, const CommonParams& params) {
  SendEvent("e#business_operating_activities_banner_exposure", tag, params);
  PostToManager([tag, params](BusinessReportManager& manager) {
    if (IsOneOf(tag, kTrackedPlaces)) manager.RecordBannerExposure(tag, params);
  });
}

void ReportBannerClick(const std::string& tag, const CommonParams& params, ClickType type) {
  SendEvent("e#business_operating_activities_banner_click", tag, params, {{"click_type", std::to_string(type)}});
  PostToManager([tag, params](BusinessReportManager& manager) {
    if (IsOneOf(tag, kTrackedPlaces)) manager.RemoveBannerExposure(tag, params);
  });
}

void ReportBannerBlock(const std::string& tag, const CommonParams& params, BlockReason reason) {
  SendEvent("e#business_operating_activities_banner_block", tag, params, {{"block_reason", std::to_string(reason)}});
}

void CheckBannerAbnormalClose() { PostToManager(); }

}  // namespace velmo_common::utils::business_report

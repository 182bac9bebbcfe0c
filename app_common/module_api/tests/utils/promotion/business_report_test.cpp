/*
 * Checks that banner reports send their events within the call, while tasks on the main thread
 * later record open banners in a ZKV store. An exposure opens a record and a click closes it. In
 * the next run, CheckBannerAbnormalClose reports the records still open as abnormal_close events.
 * Restart plays that next run, with the store and the settings carried over. Other tests cover the
 * replacement of a grown store, a store that cannot be opened, and reports from several threads.
 */
#include "module_api/utils/promotion/business_report.h"

#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "base/zkv.h"
#include "framework/models/settings.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"
#include "util/file.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::business_report {
namespace {

using base::zkv::ZKV;
using platform_test::Client;
using platform_test::Event;
using namespace testing;

constexpr char kNameSetting[] = "business.report_util.abnormal_close_zkv_name";
const std::string kDefaultName = "business_report_abnormal_close";
const std::string kPrefix = "e#business_operating_activities_";

// Banners differ by task_id alone, so the same number under another tag tests whether the tag is
// part of a record's identity.
CommonParams Banner(int number) { return {std::to_string(number), "name", "bm"}; }

Event Reported(const std::string& name, const std::string& tag, int number,
               std::map<std::string, std::string> properties = {}) {
  // insert leaves existing keys alone, so a property passed by the test wins over the common one.
  properties.insert({{"task_id", std::to_string(number)},
                     {"task_name", "name"},
                     {"bm_id", "bm"},
                     {"bm_tag", tag},
                     {"c_cpu_arch", "x86"}});
  return {kPrefix + name, properties};
}

std::string StorePath(const std::string& name) { return util::file::MakeFilePath(GetDatabasePath(), name); }
bool StoreExists(const std::string& name) { return util::file::IsFileExist(ZKV::GetKeyFilePath(StorePath(name))); }

void ClickBanners(Client& client, int first, int last) {
  for (int number = first; number <= last; ++number) ReportBannerClick("home_alert", Banner(number), ClickType{1});
  client.Run();
}

// Finishes the pending work and returns the events of the next run's check.
std::vector<Event> Restart(Client& client) {
  // Shutdown drops waiting tasks, so the records must reach the store first.
  client.Run();
  client.Shutdown();
  client.events.clear();
  CheckBannerAbnormalClose();
  client.Run();
  return client.events;
}

TEST(BusinessReport, SendsEventsAtOnceAndDefersTheStore) {
  Client client;
  ReportBannerBlock("home_alert", Banner(1), BlockReason{4});
  // No task is waiting: a block report leaves no work for the store.
  EXPECT_FALSE(client.Step());
  ReportDataArrived("home_alert", Banner(1));
  ReportBannerExposure("other", Banner(2));
  ReportBannerClick("other", Banner(2), ClickType{3});
  EXPECT_THAT(client.events,
              ElementsAre(Reported("banner_block", "home_alert", 1, {{"block_reason", "4"}}),
                          Reported("data_arrived", "home_alert", 1), Reported("banner_exposure", "other", 2),
                          Reported("banner_click", "other", 2, {{"click_type", "3"}})));
  EXPECT_FALSE(StoreExists(kDefaultName));

  // Shutdown drops the waiting tasks.
  client.Shutdown();
  client.Run();
  // The dropped tasks had not even looked up the store's name.
  EXPECT_THAT(client.Calls(models::settings::kReadSetting), IsEmpty());
}

TEST(BusinessReport, ReportsUnclosedBannersOnceInTheNextRun) {
  Client client;
  // Banners with this tag are not recorded, so this one is missing from the next run's report
  // although it was never clicked.
  ReportBannerExposure("untracked", Banner(1));
  ReportBannerExposure("desktop_tips", Banner(2));
  ReportBannerClick("desktop_tips", Banner(2), ClickType{1});
  ReportBannerExposure("home_alert", Banner(2));
  client.Run();
  // The second exposure of banner 2 renews its record, so the time reported later is 1234.
  client.SetClock(1234, 0);
  ReportBannerExposure("home_alert", Banner(2));
  // A check in the run that opened the banner must leave its record alone. If it used the record
  // up, Restart would return nothing.
  CheckBannerAbnormalClose();
  EXPECT_THAT(Restart(client), ElementsAre(Reported("abnormal_close", "home_alert", 2, {{"exposure_tictoc", "1234"}})));
  EXPECT_THAT(client.TakeLog(3), ElementsAre(HasSubstr("repeated exposure")));
  EXPECT_THAT(Restart(client), IsEmpty());
}

TEST(BusinessReport, ReportsLeftoversBeforeTheFirstExposureOverwritesThem) {
  Client client;
  const auto write = [](const char* key, const char* record) {
    ZKV::Create(StorePath(kDefaultName), {})->SetString(key, record, 5);
  };
  // The key joins tag, bm_id and task_id, so the exposure of banner 1 below would overwrite this
  // record if leftovers were not reported first.
  write("home_alertbm1", R"({"bm_tag": "home_alert", "bm_id": "bm", "task_id": "1", "task_name": "name",
                             "exposure_tictoc": "77"})");
  write("unreadable", "{oops");
  ReportBannerExposure("home_alert", Banner(1));
  client.Run();
  // The exposure comes first because it is sent within the call. The unreadable record still
  // yields an abnormal_close event, along with the log entry about empty parameters.
  EXPECT_THAT(client.events, ElementsAre(_, Reported("abnormal_close", "home_alert", 1, {{"exposure_tictoc", "77"}}),
                                         Field(&Event::name, kPrefix + "abnormal_close")));
  EXPECT_THAT(client.TakeLog(1), ElementsAre("business banner[] report, common params is empty"));
  EXPECT_THAT(Restart(client), SizeIs(1));
}

TEST(BusinessReport, ReplacesAFullStoreOnlyWhileNoBannerIsOpen) {
  Client client;
  client.SetClock(1234, 0);
  // Clicks without an exposure also fill the store. Banner 1 is then opened again, which keeps the
  // store in place even after click 201.
  ClickBanners(client, 1, 200);
  ReportBannerExposure("home_alert", Banner(1));
  ClickBanners(client, 201, 201);
  EXPECT_TRUE(StoreExists(kDefaultName));

  // Closes the last open banner, so the store can now be replaced. The new name is the default one
  // followed by the clock value 1234.
  ClickBanners(client, 1, 1);
  EXPECT_FALSE(StoreExists(kDefaultName));
  EXPECT_EQ(client.settings[kNameSetting], kDefaultName + "1234");
  ReportBannerExposure("home_alert", Banner(1));
  EXPECT_THAT(Restart(client), SizeIs(1));
}

TEST(BusinessReport, ReplacesALargeStoreAtStartAfterReportingIt) {
  Client client;
  // With 50 banners the store survives a restart. Banner 51 makes it large enough to be replaced
  // at the next start, but its open record is reported before that.
  ClickBanners(client, 1, 50);
  Restart(client);
  EXPECT_TRUE(StoreExists(kDefaultName));
  ReportBannerExposure("home_alert", Banner(51));
  EXPECT_THAT(Restart(client), SizeIs(1));
  EXPECT_FALSE(StoreExists(kDefaultName));
}

TEST(BusinessReport, SendsEventsWithoutAStore) {
  Client client;
  // The folder does not exist, so no store can be opened. The two exposures and the click are
  // still sent, but the open banner 2 is forgotten.
  client.settings[kNameSetting] = "missing_folder/store";
  ReportBannerExposure("home_alert", Banner(1));
  ReportBannerExposure("home_alert", Banner(2));
  ClickBanners(client, 1, 1);
  EXPECT_THAT(client.events, SizeIs(3));
  EXPECT_THAT(Restart(client), IsEmpty());
}

TEST(BusinessReport, TakesReportsFromManyThreadsAndWorksOnTheMainThread) {
  constexpr int kThreads = 4, kBannersPerThread = 20;
  Client client(Client::kRealTime);
  std::vector<std::thread::id> setting_readers;
  // Returning false means that the setting is missing, so the default name is used. The list of
  // readers later proves that the name was read once, on the main thread.
  client.Answer(models::settings::kReadSetting, [&](const Variant*, Variant*) {
    setting_readers.push_back(std::this_thread::get_id());
    return false;
  });
  std::atomic<int> running = kThreads;
  std::vector<std::thread> threads;
  for (int thread = 0; thread < kThreads; ++thread) {
    threads.emplace_back([thread, &running] {
      for (int i = 0; i < kBannersPerThread; ++i) {
        const CommonParams banner = Banner(thread * kBannersPerThread + i);
        ReportBannerExposure("home_alert", banner);
        // Each thread leaves its first banner open. It sends 20 exposures and 19 clicks, which
        // makes 4 * 39 = 156 events in all and 4 open banners after the restart.
        if (i > 0) ReportBannerClick("home_alert", banner, ClickType{1});
      }
      --running;
    });
  }
  while (running > 0) client.Run(1);
  for (std::thread& thread : threads) thread.join();
  while (client.Step()) continue;
  EXPECT_THAT(client.events, SizeIs(kThreads * (2 * kBannersPerThread - 1)));
  EXPECT_THAT(setting_readers, ElementsAre(std::this_thread::get_id()));
  EXPECT_THAT(Restart(client), SizeIs(kThreads));
}

TEST(BusinessReport, SurvivesShutdownWhileAnotherThreadReports) {
  Client client(Client::kRealTime);
  std::atomic<bool> done = false;
  std::thread reporter([&] {
    for (int i = 0; i < 300; ++i) ReportBannerClick("home_alert", Banner(i % 10), ClickType{1});
    done = true;
  });
  // Steps and shutdowns alternate while the other thread reports. A shutdown may drop store work,
  // but none of the 300 events.
  while (!done) {
    client.Step();
    client.Shutdown();
  }
  reporter.join();
  EXPECT_THAT(client.events, SizeIs(300));
  // Recording has to start again after the last shutdown.
  ReportBannerExposure("home_alert", Banner(1));
  while (client.Step()) continue;
  EXPECT_THAT(Restart(client), SizeIs(1));
}

}  // namespace
}  // namespace velmo_common::utils::business_report

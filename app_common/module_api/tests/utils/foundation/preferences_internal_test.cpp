/*
 * Checks the persistent key-value stores: their values, sharing between callers, life across
 * shutdown, and locking. InitializePreferences() sets the folder, Open(), GetDefault() and
 * GetUser() hand out shared objects, and the files are opened on first use. Several tests call
 * back into Preferences from an analytics or log listener, or from a second thread, to show that
 * no lock is held at that moment. The last test covers the scheduler, which runs delayed tasks by
 * id.
 */
#include <gmock/gmock.h>
#include <sys/resource.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <future>
#include <thread>

#include "base/analytics.h"
#include "base/log.h"
#include "base/threading.h"
#include "module_api/utils/foundation/preferences.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "testing/client.h"
#include "util/file.h"
#include "utils/foundation/preferences_scheduler.h"

namespace velmo_common::utils {
namespace {

TEST(Preferences, PersistsValuesOfAllTypes) {
  platform_test::Client client;
  auto early = Preferences::GetDefault();
  // No folder has been set yet, so this write is dropped and the key still reads as missing, even
  // after the initialization.
  early->SetInt32("lost", 1);
  const auto expect_defaults = [](Preferences& store) {
    EXPECT_TRUE(store.GetBool("lost", true));
    EXPECT_FALSE(store.GetBool("lost", false));
    EXPECT_EQ(store.GetInt32("lost", 3), 3);
    EXPECT_EQ(store.GetUInt32("lost", 4), 4u);
    EXPECT_EQ(store.GetInt64("lost", 5), 5);
    EXPECT_EQ(store.GetDouble("lost", 1.5), 1.5);
  };
  expect_defaults(*early);

  InitializePreferences(client.folder + "/preferences");
  auto preferences = Preferences::Open("store");
  expect_defaults(*preferences);
  preferences->SetBool("bool", true);
  preferences->SetInt32("int32", -1);
  // The extreme values would change if a type were stored in a narrower or signed form.
  preferences->SetUInt32("uint32", UINT32_MAX);
  preferences->SetInt64("int64", INT64_MIN);
  preferences->SetUInt64("uint64", UINT64_MAX);
  preferences->SetDouble("double", 0.5);
  preferences->SetString("string", "text");
  // Written below the wrapper, which has no float setter, to get a stored type that Get() does not
  // expect.
  preferences->zkv()->SetFloat("float", 0.5f);
  preferences.reset();  // Forces the next Open() to read the files.

  preferences = Preferences::Open("store");
  EXPECT_EQ(preferences->GetString("string", ""), "text");
  EXPECT_TRUE(preferences->GetBool("bool", false));
  EXPECT_EQ(preferences->GetUInt32("uint32", 0), UINT32_MAX);
  EXPECT_EQ(preferences->GetInt64("int64", 0), INT64_MIN);
  EXPECT_EQ(preferences->GetUInt64("uint64", 0), UINT64_MAX);
  EXPECT_EQ(preferences->GetDouble("double", 0), 0.5);
  // The float reads as 0.0 instead of 0.5 because its type is not supported, but it still counts
  // as present.
  const std::pair<const char*, Variant> kValues[] = {
      {"bool", true},  {"int32", -1},      {"uint32", UINT32_MAX}, {"int64", INT64_MIN}, {"uint64", UINT64_MAX},
      {"double", 0.5}, {"string", "text"}, {"float", 0.0},         {"missing", nullptr},
  };
  for (const auto& [key, value] : kValues) {
    bool has = false;
    EXPECT_EQ(preferences->Get(key, nullptr, &has), value) << key;
    EXPECT_EQ(has, !value.IsNull()) << key;
  }
  // This is the last line because the missing key, read after the float, logs nothing.
  EXPECT_EQ(client.log.back().text, "unexpected type = 3: float");
  // A default of the wrong type makes Get() return that default, although the key holds -1.
  EXPECT_EQ(preferences->Get("int32", "def", nullptr), "def");
  EXPECT_EQ(client.log.back().text, "expected type int, got: def");
  EXPECT_EQ(client.events.back().name, "zkv_init");
  // Seven values were written through the wrapper and the float directly, which makes eight.
  EXPECT_EQ(client.events.back().properties["key_count"], "8");
}

TEST(Preferences, SharesOneObjectPerNameAndUser) {
  platform_test::Client client;
  InitializePreferences(client.folder + "/first");
  // A second folder is ignored while the first is in use; it is not even created.
  InitializePreferences(client.folder + "/refused");
  EXPECT_FALSE(util::file::IsFileExist(client.folder + "/refused"));
  auto store = Preferences::Open("store");
  EXPECT_EQ(Preferences::Open("store"), store);
  EXPECT_EQ(Preferences::GetDefault(), Preferences::GetDefault());

  EXPECT_EQ(Preferences::GetUser(), nullptr);
  Preferences::SetUserUniqueId("ann");
  auto ann = Preferences::GetUser();
  ann->SetBool("hers", true);
  Preferences::SetUserUniqueId("ben");
  EXPECT_FALSE(Preferences::GetUser()->Has("hers"));
  Preferences::SetUserUniqueId("ann");
  // Coming back to a user whose store is still referenced gives the same object, not a second one
  // on the same files.
  EXPECT_EQ(Preferences::GetUser(), ann);

  // A store that is still referenced stays open in the old folder.
  UnInitializePreferences();
  InitializePreferences(client.folder + "/second");
  EXPECT_TRUE(ann->Has("hers"));
  ann.reset();
  // The user id survives the change of folder, so GetUser() works without setting it again, but it
  // now opens an empty store in the new folder.
  EXPECT_FALSE(Preferences::GetUser()->Has("hers"));
}

TEST(Preferences, AStoreThatIsStillReferencedIsNotOpenedAgainAfterAShutdown) {
  platform_test::Client client;
  InitializePreferences(client.folder);
  // These references outlive the shutdown and keep both stores open.
  const auto kept = Preferences::Open("store"), kept_default = Preferences::GetDefault();
  kept->SetInt32("value", 1);
  client.Shutdown();
  UnInitializePreferences();
  InitializePreferences(client.folder);
  EXPECT_EQ(Preferences::GetDefault(), kept_default);
  const auto reopened = Preferences::Open("store");
  reopened->SetInt32("value", 2);
  // With two separate objects on one file, the value 2 could overwrite this one. As both names
  // refer to one store, the last write wins.
  kept->SetInt32("value", 3);
  // Gives delayed work time to run before the file is read through a separate ZKV object.
  client.Run(60000);
  EXPECT_EQ(base::zkv::ZKV::Create(client.folder + "/store", {})->GetInt32("value", 0), 3);
}

// The destructor writes during the shutdown, when the stores have already been released by their
// owner. The values must still be there afterwards.
TEST(Preferences, ASingletonCanSaveInItsDestructor) {
  struct Saver {
    ~Saver() {
      Preferences::GetDefault()->SetInt32("saved", 1);
      if (auto user = Preferences::GetUser()) user->SetInt32("saved", 2);
    }
  };
  platform_test::Client client;
  ScopeSingleton<Saver>::Get();  // Created first, so destroyed after the stores.
  InitializePreferences(client.folder);
  Preferences::SetUserUniqueId("ann");
  // Stores a 0 first, so that the 1 found later can only come from the destructor.
  Preferences::GetDefault()->SetInt32("saved", 0);
  client.Shutdown();
  EXPECT_EQ(Preferences::GetDefault()->GetInt32("saved", 0), 1);
  ASSERT_TRUE(Preferences::GetUser());
  EXPECT_EQ(Preferences::GetUser()->GetInt32("saved", 0), 2);
}

TEST(Preferences, TwoThreadsOpenAStoreOnce) {
  platform_test::Client client(platform_test::Client::kRealTime);
  InitializePreferences(client.folder);
  // The files are not read yet. The two writes below race to open them, and the single analytics
  // event shows that only one did.
  auto preferences = Preferences::Open("store");
  std::thread other([&] { preferences->SetInt32("other", 1); });
  preferences->SetInt32("this", 1);
  other.join();
  EXPECT_TRUE(preferences->Has("other") && preferences->Has("this"));
  EXPECT_EQ(client.events.size(), 1u);
}

TEST(Preferences, AnAnalyticsListenerMayReadAStoreThatFailsToOpen) {
  platform_test::Client client;
  InitializePreferences(client.folder);
  // Fills the key file with bytes that do not form a valid store.
  std::ofstream(base::zkv::ZKV::GetKeyFilePath(client.folder + "/damaged")) << std::string(5000, 'x');
  std::shared_ptr<Preferences> preferences;
  std::vector<std::string> failed_paths;
  client.Answer(base::analytics::LogEventWithProperties,
                [&](const std::string& event, const std::map<std::string, std::string>& properties) {
                  if (event == "zkv_fatal_error") failed_paths.push_back(properties.at("path"));
                  // The listener runs while the store is being opened and reads that same store,
                  // which must give the default and neither deadlock nor start another opening. It
                  // needs preferences to be assigned already, so Open() has to return before the
                  // files are touched.
                  EXPECT_EQ(preferences->GetInt32("key", 7), 7);
                });

  // A damaged store is replaced by an empty one. A store in a missing folder stays closed.
  for (const auto& [name, opens] : {std::pair{"damaged", true}, {"missing/store", false}}) {
    SCOPED_TRACE(name);
    failed_paths.clear();
    preferences = Preferences::Open(name);
    EXPECT_EQ(preferences->zkv() != nullptr, opens);
    // Exactly one failure is reported per store, in spite of the read inside the listener.
    EXPECT_THAT(failed_paths, testing::ElementsAre(client.folder + "/" + name));
  }
  std::filesystem::create_directory(client.folder + "/missing");
  // The same object tries again once the folder exists, so a failed opening is not final.
  EXPECT_NE(preferences->zkv(), nullptr);
}

TEST(Preferences, ReportingAFailedCloseDoesNotBlockOtherThreads) {
  // Both ways of closing a user's store are tried. The plus turns the lambda into a function
  // pointer, so that both entries have one type.
  for (auto close : {+[] { Preferences::SetUserUniqueId("bob"); }, UnInitializePreferences}) {
    platform_test::Client client;
    InitializePreferences(client.folder);
    Preferences::SetUserUniqueId("ann");
    Preferences::GetUser()->SetInt32("unsaved", 1);
    // Declared outside the listener because the destructor of such a future waits for its thread.
    // Inside, it would hang whenever the lock was held.
    std::future<void> other_thread;
    // This value remains if no failure is reported at all, so the final check also proves that the
    // listener ran.
    auto status = std::future_status::deferred;
    client.Answer(base::analytics::LogEventWithProperties,
                  [&](const std::string&, const std::map<std::string, std::string>&) {
                    other_thread = std::async(std::launch::async, [] { Preferences::GetDefault(); });
                    // GetDefault() in the other thread would wait for a lock held during the
                    // report. Ten seconds then pass and the status becomes a timeout.
                    status = other_thread.wait_for(std::chrono::seconds(10));
                  });

    // A file size limit of zero makes every write fail, like a full disk.
    rlimit limit{};
    ASSERT_EQ(getrlimit(RLIMIT_FSIZE, &limit), 0);
    // The hard limit is kept, since an ordinary process could not raise it again afterwards.
    const rlimit full{0, limit.rlim_max};
    // The default action of this signal ends the process. When it is ignored, the write returns an
    // error instead.
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    close();
    // The limit and the signal handler are restored before the check, so that later file writes
    // work again.
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, handler);
    EXPECT_EQ(status, std::future_status::ready);
  }
}

TEST(Preferences, LoggingARefusedFolderDoesNotBlockOtherThreads) {
  platform_test::Client client;
  std::future<void> other_thread;
  std::vector<std::future_status> statuses;
  base::log::AddLogPreInterceptorFunction([&](const base::log::LogInfo& line) {
    if (line.level != 1) return false;
    other_thread = std::async(std::launch::async, [] { Preferences::GetDefault(); });
    statuses.push_back(other_thread.wait_for(std::chrono::seconds(10)));
    return false;
  });
  // The empty folder and the repeated one are each refused with a log line of level 1, while the
  // second call succeeds. That gives two statuses for three calls.
  for (const std::string& folder : {std::string(), client.folder, client.folder}) InitializePreferences(folder);
  EXPECT_THAT(statuses, testing::ElementsAre(std::future_status::ready, std::future_status::ready));
}

TEST(PreferencesScheduler, RunsOnlyTheLatestTaskForAnId) {
  platform_test::Client client;
  Scheduler scheduler;
  std::string ran;
  const uint64_t id = scheduler.NextTaskId();
  scheduler.Schedule(
      id, [&] { ran += "replaced "; }, 10);
  // Takes the place of the task above under the same id, although that one was due earlier.
  scheduler.Schedule(
      id,
      [&] {
        ran += "first ";
        // A running task may schedule its own id again. The new task must survive the end of the
        // current one.
        scheduler.Schedule(
            id, [&] { ran += "again "; }, 10);
      },
      20);
  const uint64_t cancelled = scheduler.NextTaskId();
  scheduler.Schedule(
      cancelled, [&] { ran += "cancelled "; }, 10);
  scheduler.Cancel(cancelled);
  client.Run(100);
  EXPECT_EQ(ran, "first again ");
  // Neither the replaced nor the cancelled task may leave a timer behind.
  EXPECT_EQ(client.Timers(), 0u);
}

}  // namespace
}  // namespace velmo_common::utils

/*
 * Exercises the key-value store against real files in the client's folder: values of several
 * types, killed processes, corrupt files and deferred writes. Store opens an instance at `path`,
 * and OpenCopy duplicates its two files so that a test can see what has reached them while the
 * original instance is still open. DeferredStore also plays the scheduler: it queues the store's
 * tasks and the tests run them by hand, so nothing waits for the 30-second delay. Destroying a
 * store writes its pending values, so tests close it before they damage or reread its files.
 */
#include "base/zkv.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <limits>

#include "base/file.h"
#include "testing/client.h"

namespace base::zkv {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Store : testing::Test {
  static std::unique_ptr<ZKV> Open(const std::string& path, const ZKVConfig& config = {}) {
    return ZKV::Create(path, config);
  }

  // Opens a copy of the files, to see what would survive if this process were killed now.
  std::unique_ptr<ZKV> OpenCopy() {
    const std::string copy = folder + "/copy";
    for (auto file : {ZKV::GetKeyFilePath, ZKV::GetValueFilePath}) {
      // The old copy goes first because std::filesystem::copy fails on an existing target, and
      // because a file that is absent from the source must be absent from the copy too.
      std::filesystem::remove(file(copy));
      if (std::filesystem::exists(file(path))) std::filesystem::copy(file(path), file(copy));
    }
    return Open(copy);
  }

  // Members are initialized in declaration order, so `client` must come before the two paths
  // derived from its folder.
  platform_test::Client client;
  const std::string folder = client.folder;
  const std::string path = folder + "/store";
};

TEST_F(Store, PersistsValuesOfEveryType) {
  // The explicit length keeps the embedded null, which would otherwise end the string after "a".
  // The string serves as a value and as a key.
  const std::string bytes("a\0\xFFz", 4);
  auto store = Open(path);
  // The same expectations run twice: first on the instance that stored the values, then on one
  // that has to read them from the files.
  for (bool is_reopened : {false, true}) {
    if (!is_reopened) {
      store->SetBool("bool", true);
      store->SetInt32("int32", std::numeric_limits<int32_t>::min());
      store->SetInt64("int64", std::numeric_limits<int64_t>::min());
      store->SetUInt32("uint32", std::numeric_limits<uint32_t>::max());
      store->SetUInt64("uint64", std::numeric_limits<uint64_t>::max());
      store->SetFloat("float", 0.5f);
      store->SetDouble("double", NAN);
      store->SetString("string", bytes, 5);
      store->SetString(bytes, "", 5);
    } else {
      // Closed before Open is called; a plain assignment would open the second instance while the
      // first still had the files.
      store.reset();
      store = Open(path);
    }
    EXPECT_TRUE(store->GetBool("bool", false));
    EXPECT_EQ(store->GetInt32("int32", 0), std::numeric_limits<int32_t>::min());
    EXPECT_EQ(store->GetInt64("int64", 0), std::numeric_limits<int64_t>::min());
    EXPECT_EQ(store->GetUInt32("uint32", 0), std::numeric_limits<uint32_t>::max());
    EXPECT_EQ(store->GetUInt64("uint64", 0), std::numeric_limits<uint64_t>::max());
    // NaN is unequal to itself, so EXPECT_EQ could not check this value.
    EXPECT_TRUE(std::isnan(store->GetDouble("double", 0)));
    EXPECT_EQ(store->GetString("string", ""), bytes);
    EXPECT_EQ(store->GetString(bytes, "default"), "");
    EXPECT_EQ(store->GetType("float"), ZKVType::kFloat);
    EXPECT_EQ(store->Count(), 9u);
    EXPECT_THAT(store->GetAllKeys(),
                ElementsAre(bytes, "bool", "double", "float", "int32", "int64", "string", "uint32", "uint64"));
    EXPECT_EQ(store->GetStatistics().key_count, 9u);
  }
}

TEST_F(Store, ReturnsTheDefaultForWrongTypeOrMissingKey) {
  auto store = Open(path);
  store->SetInt32("key", 1);
  // Types must match exactly: the stored int32 1 is not widened to int64, so the caller gets its
  // default, 7.
  EXPECT_EQ(store->GetInt64("key", 7), 7);
  EXPECT_EQ(store->GetUInt32("key", 7), 7u);
  EXPECT_EQ(store->GetString("key", "d"), "d");
  EXPECT_EQ(store->GetType("missing"), ZKVType::kNone);
  EXPECT_FALSE(store->Has("missing"));
  EXPECT_TRUE(store->GetBool("missing", true));
  store->SetString("key", "text", 5);  // replaces the value of the other type
  EXPECT_EQ(store->GetString("key", "d"), "text");
}

// The child stores increasing numbers and reports each one through a pipe, until it is killed at an arbitrary point.
TEST_F(Store, LosesNothingWhenTheProcessIsKilled) {
  // Drops each task it is given, so a deferred write reaches the files through an explicit Sync
  // and not through a timer.
  struct NeverScheduler : Scheduler {
    uint64_t NextTaskId() override { return 1; }
    void Schedule(uint64_t, std::function<void()>, int64_t) override {}
    void Cancel(uint64_t) override {}
  } scheduler;
  ZKVConfig deferred;
  deferred.auto_sync = true;
  deferred.scheduler = &scheduler;

  int64_t last = 0;
  for (int kill_after = 1; kill_after <= 20; ++kill_after) {
    // Odd rounds defer writes and call Sync after each number; even rounds use the default
    // configuration, which has to keep the values without Sync.
    bool with_sync = kill_after % 2;
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    pid_t child = fork();
    if (child == 0) {
      auto store = Open(path, with_sync ? deferred : ZKVConfig());
      for (int64_t number = last + 1; store; ++number) {
        // The text is stored before the number, so a number that survives implies that a text does
        // too. Its length varies from 0 to 4999 characters.
        store->SetString("text", std::string(number % 5000, 'x'), 5);
        store->SetInt64("number", number);
        if (with_sync) store->Sync();
        // Reported after it is stored, so a number that the parent has read must be found in the
        // files.
        if (write(ends[1], &number, sizeof number) != sizeof number) break;
      }
      // Leaves without running destructors or exit handlers, which belong to the parent's copy of
      // the test program.
      _exit(1);
    }
    // The parent must give up its own write end, or the draining loop below would never see the
    // end of the pipe.
    close(ends[1]);
    for (int i = 0; i < kill_after; ++i) ASSERT_EQ(read(ends[0], &last, sizeof last), ssize_t{sizeof last});
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // The child may have reported more numbers before it died. Draining the pipe leaves the final
    // one in `last`, since a read that returns 0 does not change it.
    while (read(ends[0], &last, sizeof last) > 0) {
    }
    close(ends[0]);

    auto store = Open(path);
    ASSERT_TRUE(store);
    int64_t found = store->GetInt64("number", 0);
    // The kill may fall between storing a number and reporting it: with 40 as the last report, the
    // files may hold 40 or 41.
    EXPECT_THAT(found, testing::AnyOf(last, last + 1));
    EXPECT_EQ(store->GetType("text"), ZKVType::kString);
    last = found;
  }
}

// Collects the paths of failing stores, and checks that the store can already be read during the
// callback and returns defaults.
class Listener : public ZkvFatalErrorListener {
 public:
  explicit Listener(std::vector<std::string>& paths) : paths_(paths) {}
  void OnFatalError(ZKV* store, const ZkvError& error) override {
    EXPECT_FALSE(error.content.empty());
    EXPECT_EQ(store->GetString("text", "default"), "default");
    paths_.push_back(store->GetPath());
  }

 private:
  std::vector<std::string>& paths_;
};

TEST_F(Store, ReportsAndRecoversFromCorruptFiles) {
  {
    auto store = Open(path);
    for (int i = 0; i < 200; ++i) store->SetInt32("key" + std::to_string(i), i);
  }
  std::string intact;
  ASSERT_EQ(file::ParseAppResFile(ZKV::GetKeyFilePath(path), 2, &intact), 0);
  std::vector<std::string> reported;
  ZKV::SetZkvFatalErrorListener(new Listener(reported));
  // Clears the earlier reports, so that `reported` describes this opening alone. The temporary
  // stream is destroyed at the end of its statement, which flushes the bytes before Open reads
  // them.
  auto open_damaged = [&](const std::string& bytes) {
    reported.clear();
    std::ofstream(ZKV::GetKeyFilePath(path), std::ios::binary) << bytes;
    return Open(path);
  };

  // Foreign bytes, half a file and its first 50 bytes each give an empty but usable store, one
  // report, and a ".damaged" file as large as the bad input. The reopening inside the loop must
  // not add a second report.
  for (const std::string& bytes : {std::string(5000, 'x'), intact.substr(0, intact.size() / 2), intact.substr(0, 50)}) {
    auto store = open_damaged(bytes);
    ASSERT_TRUE(store);
    EXPECT_EQ(store->Count(), 0u);
    store->SetInt32("new", 1);
    store.reset();
    EXPECT_EQ(Open(path)->GetInt32("new", 0), 1);
    EXPECT_THAT(reported, ElementsAre(path));
    EXPECT_EQ(std::filesystem::file_size(ZKV::GetKeyFilePath(path) + ".damaged"), bytes.size());
  }
  // Inverts one byte at offsets 0, 97, 194 and so on. Some damage may go unnoticed, so the test
  // just requires that the store opens and survives reads and a write.
  for (size_t i = 0; i < intact.size(); i += 97) {
    std::string bytes = intact;
    bytes[i] = ~bytes[i];
    auto store = open_damaged(bytes);
    ASSERT_TRUE(store) << i;
    for (const std::string& key : store->GetAllKeys()) store->GetInt32(key, 0);
    store->SetInt32("new", 1);
  }

  reported.clear();
  // The folder does not exist, so no store is returned, but the listener is still told the path.
  EXPECT_FALSE(Open(folder + "/missing/store"));
  EXPECT_THAT(reported, ElementsAre(folder + "/missing/store"));
}

TEST_F(Store, KeepsTheDatabaseIfTheLogIsCorrupt) {
  // The temporary store is destroyed at the end of the statement, so the value must be in the key
  // file before the value file is overwritten.
  Open(path)->SetInt32("key", 1);
  std::ofstream(ZKV::GetValueFilePath(path)) << std::string(5000, 'x');
  EXPECT_EQ(Open(path)->GetInt32("key", 0), 1);
}

// A task's id is its index in `tasks`. Cancel therefore empties the entry instead of erasing it,
// which would shift the ids of later tasks.
struct DeferredStore : Store, Scheduler {
  DeferredStore() {
    config.auto_sync = true;
    config.scheduler = this;
    config.sync_interval_ms = 30000;
  }
  uint64_t NextTaskId() override { return tasks.size(); }
  void Schedule(uint64_t id, std::function<void()> task, int64_t delay_ms) override {
    EXPECT_EQ(id, tasks.size());
    EXPECT_EQ(delay_ms, 30000);
    tasks.push_back(std::move(task));
  }
  void Cancel(uint64_t id) override { tasks[id] = nullptr; }

  ZKVConfig config;
  std::vector<std::function<void()>> tasks;
};

TEST_F(DeferredStore, WritesWhenTheScheduledTaskRuns) {
  auto store = Open(path, config);
  store->SetInt32("key", 1);
  store->SetInt32("key", 2);
  EXPECT_EQ(store->GetInt32("key", 0), 2);
  EXPECT_FALSE(OpenCopy()->Has("key"));
  // Two changes before the task runs share one task, which then writes the latest value, 2.
  ASSERT_EQ(tasks.size(), 1u);
  tasks[0]();
  EXPECT_EQ(OpenCopy()->GetInt32("key", 0), 2);

  store->SetInt32("key", 3);
  store.reset();
  // Destruction wrote the 3 but did not cancel the task: a cancelled entry would be empty, and
  // calling it would throw.
  ASSERT_EQ(tasks.size(), 2u);
  tasks[1]();  // does nothing, because the store is destroyed
  EXPECT_EQ(Open(path)->GetInt32("key", 0), 3);
}

TEST_F(DeferredStore, RetriesASyncThatFailed) {
  auto store = Open(path, config);
  store->SetInt32("key", 1);

  // A file size limit of zero makes every write fail, like a full disk.
  rlimit limit{};
  ASSERT_EQ(getrlimit(RLIMIT_FSIZE, &limit), 0);
  // The hard limit stays as it was, because an unprivileged process could not raise it again
  // afterwards.
  const rlimit full{0, limit.rlim_max};
  // By default this signal ends the process; when it is ignored, the write returns an error
  // instead.
  const auto handler = signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &full);
  // Moved out of the vector before it runs, because the failed sync schedules another task and the
  // growing vector may relocate its elements.
  std::exchange(tasks[0], nullptr)();
  setrlimit(RLIMIT_FSIZE, &limit);
  signal(SIGXFSZ, handler);
  EXPECT_FALSE(OpenCopy()->Has("key"));

  ASSERT_EQ(tasks.size(), 2u);
  tasks[1]();
  EXPECT_EQ(OpenCopy()->GetInt32("key", 0), 1);
  // The successful retry schedules nothing more.
  EXPECT_EQ(tasks.size(), 2u);
}

TEST_F(DeferredStore, WritesImmediatelyAfterShutdown) {
  auto store = Open(path, config);
  store->SetInt32("before", 1);
  client.Shutdown();
  EXPECT_EQ(OpenCopy()->GetInt32("before", 0), 1);
  // Takes the pending task and leaves `tasks` empty, so that anything scheduled after shutdown
  // would show up. The old task runs last, to check that it is harmless by then.
  auto late_task = std::exchange(tasks, {}).at(0);
  store->SetInt32("after", 2);
  EXPECT_EQ(OpenCopy()->GetInt32("after", 0), 2);
  EXPECT_THAT(tasks, IsEmpty());
  late_task();

  Open(folder + "/next", config)->SetInt32("key", 1);  // a new store uses the scheduler again
  EXPECT_EQ(tasks.size(), 1u);
}

}  // namespace
}  // namespace base::zkv

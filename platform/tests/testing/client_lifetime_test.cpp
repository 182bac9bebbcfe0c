/*
 * Checks the simulated client's own life: the order in which it tears things down, that nothing
 * leaks into the next client, that two cannot coexist, and that real threads work on request. Most
 * tests change something through the client and then look at it through the ordinary platform
 * calls. GetUserCount serves as the probe: it yields the prepared answer while the models can be
 * called, and null when no answer was set.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <stdexcept>
#include <thread>

#include "base/log.h"
#include "base/scope_singleton.h"
#include "framework/models/members.h"
#include "framework/module.h"
#include "framework/navigator.h"
#include "testing/client.h"
#include "util/applifecycle.h"
#include "util/time.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"

namespace platform_test {
namespace {

using base::threading::LooperThread;
using framework::module::GetAppModuleModel;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int64_t kSubscriber = 1;

// Needs a client with the members model registered, since the lookup is used without a null check.
// An unanswered call leaves count null.
Variant GetUserCount() {
  Variant count;
  GetAppModuleModel(models::kMembers)->Call(models::members::kGetUserCount, nullptr, &count);
  return count;
}

struct Listener : util::applifecycle::IAppLifecycleListener {
  void OnResume(uint64_t) override {}
  void OnPause() override {}
};

// Views are destroyed before scope singletons, and both can still call the models.
TEST(ClientLifetime, DestroysViewsBeforeSingletons) {
  // Static because the member functions of a local class cannot use the enclosing function's
  // automatic variables. Statics survive a repeated run of the test, hence the clear().
  static std::vector<std::string> steps;
  steps.clear();
  static const auto record = [](const std::string& what) {
    steps.push_back(what + ", users: " + GetUserCount().ToString());
  };
  struct ViewModel : framework::ViewModel {
    explicit ViewModel(const char* name) : name(name) {}
    ~ViewModel() override { record(name + " gone"); }
    void OnViewDetached() override { record(name + " detached"); }
    const std::string name;
  };
  {
    Client client;
    client.Answer(models::members::kGetUserCount, 3);
    base::RegisterScopeSingleton(nullptr, [] { record("singleton gone"); });
    client.Show(std::make_shared<ViewModel>("first view"));
    client.Show(std::make_shared<ViewModel>("second view")).Detach();
    // Never run: the client ends without a Run(), and pending tasks are dropped, so no "task" step
    // may appear.
    LooperThread::MainLooper()->PostTask([] { record("task"); }, BASE_HERE);
  }
  // The second view's detachment is logged by Detach() itself and not repeated at the end. The
  // client then destroys the views in reverse order of showing, and the count of 3 proves that the
  // models still answer in each step.
  EXPECT_THAT(steps,
              ElementsAre("second view detached, users: 3", "second view gone, users: 3",
                          "first view detached, users: 3", "first view gone, users: 3", "singleton gone, users: 3"));
}

TEST(ClientLifetime, LeavesNoStateForTheNextClient) {
  constexpr int64_t kHour = 60 * 60 * 1000;
  auto window = framework::module::Navigator::Of(framework::module::Navigator::application_context(),
                                                 framework::PageStack::kWindow);
  Listener listener;
  std::string last_folder;
  uint64_t start = 0;
  // Both rounds check the same defaults first and then change each of them. The second round fails
  // if any change of the first one survived its client.
  for (int round = 0; round < 2; ++round) {
    Client client;
    EXPECT_FALSE(std::filesystem::exists(last_folder));
    EXPECT_TRUE(std::filesystem::is_directory(client.folder));
    // Taken from the first client, so the second must start at the same simulated time although
    // SetClock has moved it in between.
    if (round == 0) start = util::time::GetTimestampMsec();
    EXPECT_EQ(util::time::GetTimestampMsec(), start);
    EXPECT_EQ(client.Timers(), 0u);
    EXPECT_TRUE(GetUserCount().IsNull());
    EXPECT_NE(GetAppModuleModel(models::kChat), nullptr);
    EXPECT_THAT(client.Subscriptions(), IsEmpty());
    EXPECT_THAT(client.Pages(framework::PageStack::kWindow), IsEmpty());
    EXPECT_EQ(client.Tell<util::applifecycle::IAppLifecycleListener>([](auto& it) { it.OnPause(); }), 0);
    EXPECT_FALSE(velmosdk::utils::version_util::IsTeamlySdk());
    std::string text;
    EXPECT_NE(velmosdk::utils::service::GetConfigureService()->GetValue("web_url_info", text), 0);
    EXPECT_NE(base::log::GetLogLevel(), 1);

    // Copied, because the next round checks that the folder vanished together with its client.
    last_folder = client.folder;
    client.SetClock(1, 2);
    // An hour never passes here, so the callback must not run, not even while the client is being
    // destroyed.
    velmosdk::utils::service::GetPlatformService()->StartTimer([] { FAIL(); }, kHour, false, BASE_HERE);
    client.Answer(models::members::kGetUserCount, 3);
    client.SetModel(models::kChat, nullptr);
    GetAppModuleModel(models::kMembers)
        ->SubscribeWithLocation(
            1, kSubscriber, [](const Variant*) {}, BASE_HERE);
    window.Push("velmo://page/setting", nullptr);
    util::applifecycle::AddAppLifecycleListener(&listener);
    client.Answer(velmosdk::utils::version_util::IsTeamlySdk, true);
    client.SetConfiguration("web_url_info", "{}");
    base::log::SetLogLevel(1);
  }
}

TEST(ClientLifetime, ASecondClientThrows) {
  Client client;
  client.Answer(models::members::kGetUserCount, 3);
  // The failed attempt must also leave the first client's answers untouched.
  EXPECT_THROW(Client(), std::logic_error);
  EXPECT_EQ(GetUserCount(), 3);
}

TEST(ClientLifetime, RealTimeUsesRealThreads) {
  Client client(Client::kRealTime);
  const auto main_thread = std::this_thread::get_id();
  bool came_back = false;
  LooperThread::WorkerLooper()->PostTask(
      [&] {
        EXPECT_NE(std::this_thread::get_id(), main_thread);
        // came_back is written and read on the main thread only, so it needs no lock.
        LooperThread::MainLooper()->PostTask([&] { came_back = std::this_thread::get_id() == main_thread; }, BASE_HERE);
      },
      BASE_HERE);
  // Main thread tasks run inside client.Run(), so the test has to keep calling it. The limit of
  // 1000 tries turns a lost task into a failed check instead of a hang.
  for (int tries = 0; !came_back && tries < 1000; ++tries) client.Run(10);
  EXPECT_TRUE(came_back);
}

}  // namespace
}  // namespace platform_test

/*
 * Shows how tests use the simulated client, first end to end with a view model, then one situation
 * at a time. Answer replaces the result of a model function, an interface method or a free
 * function; the code under test then makes its usual calls and receives that result. What the code
 * sends out, such as alerts, requests and navigation, is recorded in the client, where the test
 * inspects it and plays the other side. Asynchronous results arrive during client.Run.
 */
#include "testing/client.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "base/async.h"
#include "framework/models/chat_cache.h"
#include "framework/models/in_meeting.h"
#include "framework/models/join_conditions.h"
#include "framework/models/members.h"
#include "framework/navigator.h"
#include "util/applifecycle.h"
#include "velmosdk/cgi.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"
#include "velmosdk/typed_biz_model.h"
#include "windows/clipboard.h"

namespace platform_test {
namespace {

using base::variant::VariantMap;
using framework::module::GetAppModuleModel;
using testing::ElementsAre;

namespace service = velmosdk::utils::service;

constexpr int32_t kLeaveTitle = 1;
constexpr int kClicked = 1;

// Leaves the meeting once the user has confirmed it.
class LeaveButton : public framework::UIViewModel {
  // Any action asks for confirmation, whatever its number, but only during a meeting. The actual
  // leaving happens later, in the alert's callback.
  void HandleAction(int action, const Variant* arguments) override {
    if (!GetAppModuleModel(models::kInMeeting)->Call(models::in_meeting::kIsInMeeting)) return;
    // Captures nothing and looks up the model and navigator when pressed, so it does not depend on
    // the button still being alive.
    auto leave = [](int64_t, int button, Variant*) {
      if (button != kPositive) return;
      GetAppModuleModel(models::kInMeeting)->Call(models::in_meeting::kLeaveMeeting);
      auto context = framework::module::Navigator::application_context();
      framework::module::Navigator::Of(context, framework::PageStack::kWindow).PopOther("velmo://page/inmeeting");
    };
    AlertBuilder(this).SetTitle(GetLocalizedString(kLeaveTitle)).SetInteractiveFunc(leave).Show();
  }
};

TEST(Client, DrivesAViewModelEndToEnd) {
  Client client;
  client.Answer(models::in_meeting::kIsInMeeting, true);
  client.texts[kLeaveTitle] = "Leave?";

  auto& view = client.Show(std::make_shared<LeaveButton>());
  view.Act(kClicked);
  // An assertion rather than an expectation, because alerts[0] below needs the entry to exist.
  ASSERT_EQ(client.alerts.size(), 1u);
  // An alert's settings are stored under the name of the builder method that set them.
  EXPECT_EQ(client.alerts[0].settings["SetTitle"], "Leave?");
  client.alerts[0].Press(framework::UIViewModel::kPositive);

  EXPECT_EQ(client.Calls(models::in_meeting::kLeaveMeeting).size(), 1u);
  EXPECT_EQ(client.Last("Navigator::PopOther")["page"], "velmo://page/inmeeting");
}

// ---- Situations that the client can simulate ----

TEST(Client, RejectsMalformedTestData) {
  // The trailing comma makes this invalid JSON. Throwing keeps a typo in test data from passing as
  // a null value, which "null" yields legitimately.
  EXPECT_THROW(Map(R"({"nickname": "Ann",})"), std::invalid_argument);
  EXPECT_TRUE(Map("null").IsNull());
}

TEST(ClientSimulates, RunningInsideTheMessagingApp) {
  Client client;
  EXPECT_FALSE(velmosdk::utils::version_util::IsTeamlySdk());
  client.Answer(velmosdk::utils::version_util::IsTeamlySdk, true);
  EXPECT_TRUE(velmosdk::utils::version_util::IsTeamlySdk());
}

TEST(ClientSimulates, BeingInAMeeting) {
  Client client;
  velmosdk::MeetingSelfInfo info;
  info.valid = true;
  // Set on the interface's method, so it reaches the test through whichever way the service is
  // obtained.
  client.Answer(&velmosdk::IMeetingService::GetSelfInfo, info);
  EXPECT_TRUE(service::GetMeetingService()->GetSelfInfo().valid);
}

TEST(ClientSimulates, AMissingModelOrRuntime) {
  Client client;
  ASSERT_NE(GetAppModuleModel(models::kMembers), nullptr);
  // Removes this one model; the others stay registered. A null runtime, further down, makes even
  // the remaining models unreachable.
  client.SetModel(models::kMembers, nullptr);
  EXPECT_EQ(GetAppModuleModel(models::kMembers), nullptr);
  EXPECT_NE(GetAppModuleModel(models::kChat), nullptr);

  client.Answer(&framework::module::IModuleService::GetAppModuleRuntime, nullptr);
  EXPECT_EQ(GetAppModuleModel(models::kChat), nullptr);
}

TEST(ClientSimulates, AMissingOrCustomService) {
  // Declared before the client so that it outlives it: the answer hands out a pointer to mine, not
  // a copy.
  struct MyTools : velmosdk::IToolService {
    bool IsLeakMonitorOn() const override { return true; }
  } mine;
  Client client;
  EXPECT_FALSE(service::GetToolService()->IsLeakMonitorOn());
  // Replaces the getter itself, so each caller sees the new service, or null after the next
  // Answer.
  client.Answer(service::GetToolService, &mine);
  EXPECT_TRUE(service::GetToolService()->IsLeakMonitorOn());
  client.Answer(service::GetToolService, nullptr);
  EXPECT_EQ(service::GetToolService(), nullptr);
}

TEST(ClientSimulates, AClipboardFailure) {
  Client client;
  EXPECT_TRUE(windows::OpenClipboard());
  client.Answer(windows::OpenClipboard, false);
  EXPECT_FALSE(windows::OpenClipboard());
}

TEST(ClientSimulates, AFileWriteFailure) {
  Client client;
  const std::string file = client.folder + "/file";
  std::ofstream(file) << "text";
  base::AsyncTaskScope scope;
  std::vector<int> results;
  auto record = [&](int result) { results.push_back(result); };
  base::async::WriteSmallFile(scope, client.folder + "/new", "text", std::ios_base::out, record);
  // Fails because file is a regular file and cannot serve as a folder. The first write, into the
  // client's real folder, succeeds with 0.
  base::async::WriteSmallFile(scope, file + "/new", "text", std::ios_base::out, record);
  client.Run();
  ASSERT_EQ(results.size(), 2u);
  EXPECT_EQ(results[0], 0);
  EXPECT_NE(results[1], 0);
}

TEST(ClientSimulates, ACachedChatMessage) {
  Client client;
  TypedBizModel::ChatCacheMessage::MessageInfo message(VariantMap{{"msg_id", "7"}});
  // The variant holds the address of message, and the lookup below returns the same one, so
  // message must stay alive until then.
  client.Answer(models::kChatCache, models::chat_cache::kGetMessage, Variant(&message));
  Variant found;
  ASSERT_TRUE(GetAppModuleModel(models::kChatCache)->Call(models::chat_cache::kGetMessage, nullptr, &found));
  EXPECT_EQ(found.AsPtr(), &message);
}

TEST(ClientSimulates, ADelayedAsyncResult) {
  // Hands out a future that stays open until the test completes promise, which lets the test
  // choose the moment of the reply.
  struct LateModel : framework::ModelImpl {
    bool Call(int, const Variant*, Variant*) override { return false; }
    base::threading::Future<Variant> AsyncCall(int, Variant) override { return promise.GetFuture(); }
    base::threading::Promise<Variant> promise;
  };
  Client client;
  auto own = std::make_shared<LateModel>();
  client.SetModel(models::kJoinConditions, own);

  Variant result;
  GetAppModuleModel(models::kJoinConditions)
      ->AsyncCall(models::join_conditions::kSendOverseaConsent, nullptr)
      .OnValue(framework::MainThreadExecutor::GetInstance(), [&](const Variant& value) { result = value; });
  // Passing time alone must not produce a result. After SetValue another Run is needed, as the
  // callback goes through the main thread's executor.
  client.Run(1000);
  EXPECT_TRUE(result.IsNull());
  own->promise.SetValue(BASE_HERE, 7);
  client.Run();
  EXPECT_EQ(result, 7);
}

TEST(ClientSimulates, AServerResponse) {
  Client client;
  struct Request : velmosdk::plugin::VelmoSignalRequest {
    void HandleBizResponse(bool success, const velmosdk::plugin::Result& result,
                           const base::json::JsonValue&) override {
      if (success) callback_(&result);
    }
  };
  int status = 0;
  auto request = std::make_shared<Request>();
  // Run only starts the request. The client records it in requests and sends no reply of its own,
  // so status stays 0 until the test calls OnResponse.
  ASSERT_TRUE(request->Run([&](const velmosdk::plugin::Result* result) { status = result->status_code; }));
  client.Run();
  EXPECT_EQ(status, 0);
  ASSERT_EQ(client.requests.size(), 1u);
  client.requests[0]->OnResponse(200, R"({"code": 0})");
  client.Run();
  // This is the 200 given to OnResponse, not the "code" of 0 in the body.
  EXPECT_EQ(status, 200);
}

TEST(ClientSimulates, AFinishedDownload) {
  Client client;
  std::function<void(int32_t)> kept;
  // Keeps the callback instead of calling it; the test then finishes the download itself with
  // kept(0).
  client.Answer(&velmosdk::IDownloadTask::SetFinishCallback, [&](auto done) { kept = done; });

  // Starts at -1 so that the final 0 can only come from the callback.
  int result = -1;
  service::GetDownloadService()->CreateTask()->SetFinishCallback([&](int32_t code) { result = code; });
  ASSERT_TRUE(kept);
  kept(0);
  EXPECT_EQ(result, 0);
}

TEST(ClientSimulates, MovingToTheBackground) {
  struct Listener : util::applifecycle::IAppLifecycleListener {
    void OnResume(uint64_t) override {}
    void OnPause() override { ++pauses; }
    int pauses = 0;
  } listener;
  Client client;
  util::applifecycle::AddAppLifecycleListener(&listener);
  // Tell returns how many listeners it reached, here the single one added above.
  EXPECT_EQ(client.Tell<util::applifecycle::IAppLifecycleListener>([](auto& it) { it.OnPause(); }), 1);
  EXPECT_EQ(listener.pauses, 1);
}

}  // namespace
}  // namespace platform_test

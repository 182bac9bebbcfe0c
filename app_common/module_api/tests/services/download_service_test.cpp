#include "module_api/services/download_service.h"

#include <gmock/gmock.h>

#include "testing/client.h"
#include "velmosdk/services.h"

namespace {

using base::variant::Variant;
using base::variant::VariantMap;
using platform_test::Map;
using testing::ElementsAre;
using velmosdk::IDownloadTask;
using velmosdk::utils::service::GetDownloadService;

TEST(DownloadService, ConfiguresItsTask) {
  platform_test::Client client;
  client.Answer(&IDownloadTask::SetFinishCallback, [](auto callback) { callback(5); });
  client.Answer(&IDownloadTask::GetState, IDownloadTask::kUnderWay);
  int32_t result = 0;

  const auto download = CreateDownloadInstance();
  auto* last =
      download->SetUrl("u")->SetSavePath("p")->SetMd5("m")->SetTimeout(1)->SetRetryCount(2)->AddHeader("n", "v");
  EXPECT_EQ(last->SetRange(3, 4)->SetFinishCallback([&](int32_t code) { result = code; }), download.get());

  const std::pair<std::string, const char*> expected[] = {{"SetUrl", R"({"url": "u"})"},
                                                          {"SetSavePath", R"({"path": "p"})"},
                                                          {"SetMd5", R"({"md5": "m"})"},
                                                          {"SetTimeout", R"({"timeout_ms": 1})"},
                                                          {"SetRetryCount", R"({"count": 2})"},
                                                          {"AddHeader", R"({"name": "n", "value": "v"})"},
                                                          {"SetRange", R"({"begin": 3, "end": 4})"}};
  for (const auto& [setter, arguments] : expected)
    EXPECT_THAT(client.Calls("IDownloadTask::" + setter), ElementsAre(Map(arguments)));
  EXPECT_EQ(result, 5);
  EXPECT_EQ(download->GetState(), IDownloadTask::kUnderWay);
}

TEST(DownloadService, EachInstanceOwnsOneTask) {
  platform_test::Client client;
  auto first = CreateDownloadInstance();
  const auto second = CreateDownloadInstance();
  EXPECT_TRUE(first->Start());
  EXPECT_TRUE(second->Start());
  const auto starts = client.Calls("IDownloadService::Start");
  const Variant task = starts[0]["task"];
  EXPECT_NE(task, starts[1]["task"]);
  EXPECT_EQ(starts[0]["priority"], 0);

  EXPECT_TRUE(first->Cancel(true));
  first.reset();
  EXPECT_THAT(client.Calls("IDownloadService::Cancel"), ElementsAre(VariantMap{{"task", task}, {"remove_file", true}}));
  EXPECT_THAT(client.Calls("IDownloadService::DestroyTask"), ElementsAre(VariantMap{{"task", task}}));
}

TEST(DownloadService, FailsWithoutAServiceOrATask) {
  platform_test::Client client;
  auto* service = GetDownloadService();
  const auto with_task = CreateDownloadInstance();
  client.Answer(GetDownloadService, nullptr);
  auto without_task = CreateDownloadInstance();
  EXPECT_FALSE(with_task->Start());
  EXPECT_FALSE(with_task->Cancel(false));

  client.Answer(GetDownloadService, service);
  client.calls.clear();
  EXPECT_FALSE(without_task->SetUrl("u")->Start());
  EXPECT_FALSE(without_task->Cancel(false));
  EXPECT_EQ(without_task->GetState(), IDownloadTask::kEnded);
  without_task.reset();
  EXPECT_THAT(client.calls, ElementsAre());
}

}  // namespace

#include "module_api/services/personalized_config_service.h"

#include <gmock/gmock.h>

#include <chrono>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "testing/client.h"
#include "velmosdk/environment.h"

namespace velmo {
namespace {

using namespace velmosdk::plugin;
using base::variant::Variant;
using platform_test::Map;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::HasSubstr;

struct Delegate : IActivityBannerDelegate {
  void OnActivityBannerSchemeResult(const char* key, const std::vector<ActivityBannerInfo>& banners) override {
    Record(key + (" has " + std::to_string(banners.size())));
  }
  void OnActivityBannerResult(const ActivityBannerInfo* banner) override {
    last = *banner;
    Record("banner " + std::to_string(banner->banner_id));
  }
  void OnActivityBannerFail(int bm_id) override { Record("fail " + std::to_string(bm_id)); }
  void Record(std::string call) {
    {
      std::lock_guard guard(lock);
      calls.push_back(std::move(call));
    }
    if (hook) hook();
  }

  std::mutex lock;
  std::vector<std::string> calls;
  ActivityBannerInfo last;
  std::function<void()> hook;
};

struct PersonalizedConfig : testing::Test {
  struct Query {
    std::function<bool()> send;
    std::string path;
    const char* body;
    bool allowed_in_teamly = false;
  };

  std::vector<Query> AllQueries() {
    const std::string banner = "/v2/activity-logic/banners/activity-banner";
    const auto promotion = [this](QueryPromotionConfigParams params) {
      return [this, params] { return service->GetPromotionConfig(params, nullptr); };
    };
    return {
        {[this] { return service->GetProfileUIConfig(nullptr); }, "/v2/cowork-config/personal-info/get-ui-config", "",
         true},
        {[this] {
           return service->GetBannerConfig({3, 1}, nullptr);
         },
         banner + "-multi", R"({"bm_ids": [3, 1], "template_key": "velmo_client"})", true},
        {[this] { return service->GetBannerConfig({}, nullptr); }, banner + "-multi",
         R"({"bm_ids": [], "template_key": "velmo_client"})", true},
        {[this] { return service->GetPersonalizedConfig(4); }, banner, R"({"bm_id": 4})"},
        {[this] { return service->GetPersonalizedConfig("home"); }, banner, R"({"scheme_key": "home"})"},
        {[this] {
           return service->MarkBanner({2, 1}, nullptr);
         },
         banner + "-mark", R"({"banner_ids": [2, 1]})"},
        {promotion({-1, "", "", 0, {}}), banner, "{}"},
        {promotion({5'000'000'000, "app", "key", 2, {}}), banner,
         R"({"bm_id": 5000000000, "parameters": {"creator_app_id": "app"}, "template_key": "key", "banner_id": 2})"},
        {promotion({0, "app", "", 0, Map(R"({"a": 1})").ToJson()}), banner, R"({"parameters": {"a": 1}})"},
    };
  }

  void Reply(const std::string& data) { client.requests.back()->OnResponse(200, R"({"data": )" + data + "}"); }
  void Refuse(const std::string& data) {
    client.requests.back()->OnResponse(200, R"({"code": 9, "message": "no", "data": )" + data + "}");
  }

  platform_test::Client client;
  PersonalizedConfigService* service = PersonalizedConfigService::SharedInstance();
  Delegate first, second;
};

TEST_F(PersonalizedConfig, QueriesSendTheirRequestsAndReleaseThemAfterTheReply) {
  for (const Query& query : AllQueries()) {
    SCOPED_TRACE(query.body);
    EXPECT_TRUE(query.send());
    ASSERT_EQ(client.requests.size(), 1u);
    const VelmoSignalRequest& request = *client.requests[0];
    EXPECT_EQ(request.url, velmosdk::utils::cgi::MakeCgiCommonUrlPath(query.path));
    EXPECT_EQ(Map(request.body), Map(query.body));
    EXPECT_TRUE(request.token && request.app_uid && request.common_params && !request.sign);

    const std::weak_ptr<VelmoSignalRequest> weak = client.requests[0];
    Reply(R"({"bm_id": 1})");
    client.requests.clear();
    EXPECT_TRUE(weak.expired());
  }
}

// Acts as a platform that neither owns a request nor clears its callback.
TEST_F(PersonalizedConfig, HandlersReleaseTheirRequestsThemselves) {
  struct Access : VelmoSignalRequest {
    using VelmoSignalRequest::callback_;
    using VelmoSignalRequest::HandleBizResponse;
  };
  const auto own_service = std::make_shared<PersonalizedConfigService>();
  service = own_service.get();
  service->AddActivityBannerDelegate({4}, &first);
  for (const Query& query : AllQueries()) {
    query.send();
    const std::weak_ptr<VelmoSignalRequest> weak = client.requests.back();
    VelmoSignalRequest* request = client.requests.back().get();
    auto callback = request->*&Access::callback_;
    client.requests.clear();
    client.Shutdown();
    request->*& Access::callback_ = std::move(callback);

    (request->*&Access::HandleBizResponse)(false, Result(), base::json::JsonValue());
    EXPECT_TRUE(weak.expired()) << query.body;
  }
  EXPECT_THAT(first.calls, ElementsAre("fail 4", "home has 0"));
}

TEST_F(PersonalizedConfig, QueriesReturnFalseIfNoRequestStarts) {
  client.Answer(velmosdk::utils::version_util::IsTeamlySdk, true);
  for (const Query& query : AllQueries()) {
    client.requests.clear();
    EXPECT_EQ(query.send(), query.allowed_in_teamly) << query.body;
    EXPECT_EQ(!client.requests.empty(), query.allowed_in_teamly) << query.body;
  }

  client.Answer(velmosdk::utils::version_util::IsTeamlySdk, false);
  EXPECT_FALSE(service->GetPersonalizedConfig(nullptr));
  client.Answer(&VelmoSignalRequest::Run, false);
  for (const Query& query : AllQueries()) EXPECT_FALSE(query.send()) << query.body;
}

TEST_F(PersonalizedConfig, ProfileEntriesKeepTheirOrderAndIgnoreMistypedFields) {
  std::vector<ProfileQueryUIConfigRspData> records;
  const auto query = [&] { service->GetProfileUIConfig([&](const auto* record) { records.push_back(*record); }); };
  query();
  Reply(R"([{"config_id": 4294967303, "app_version": "5.1", "experimental_group": 2,
             "ui_data": {"template_id": 1, "icon_type": 2, "icon_url": "a", "icon_dynamic_url": "b", "title": "c",
                         "content": "d", "btn_text": "e", "label": 3, "btn_href_type": 4, "btn_href_url": "f",
                         "template_type": 5}},
            {"config_id": "12", "app_version": 5, "ui_data": []}, 7])");
  query();
  Reply(R"({"config_id": 1})");
  query();
  Refuse("[{}]");

  ASSERT_EQ(records.size(), 3u);
  const auto empty = FieldsAre(0, "", 0, FieldsAre(0, 0, "", "", "", "", "", 0, 0, "", 0));
  EXPECT_THAT(
      records[0].configs,
      ElementsAre(FieldsAre(7, "5.1", 2, FieldsAre(1, 2, "a", "b", "c", "d", "e", 3, 4, "f", 5)), empty, empty));
  EXPECT_THAT(records[1].configs, ElementsAre());
  EXPECT_THAT(records[2].configs, ElementsAre());
  EXPECT_EQ(records[2].biz_code, 9);
}

TEST_F(PersonalizedConfig, HomeBannerCallsBackUnlessTheReplyIsMalformed) {
  std::vector<HomeBannerConfigRspData> records;
  const auto query = [&] { service->GetBannerConfig({1}, [&](const auto* record) { records.push_back(*record); }); };
  query();
  Reply(R"({"banner_id": 2, "bm_id": 1, "banner_name": "a", "copywriting": "b", "copywriting_button": "c",
            "display_interval": "d", "file_url": "e", "redirect_href": "f", "redirect_type": "g",
            "sub_copywriting_button": "h", "title": "i", "exp_key": "j", "exp_version": "k"})");
  query();
  Reply("[]");
  query();
  Refuse(R"({"banner_id": 2})");

  ASSERT_EQ(records.size(), 2u);
  const HomeBannerConfig& c = records[0].config;
  EXPECT_EQ(c.banner_id, 2);
  EXPECT_EQ(c.bm_id, 1);
  EXPECT_THAT(
      (std::vector{c.banner_name, c.copywriting, c.copywriting_button, c.display_interval, c.file_url, c.redirect_href,
                   c.redirect_type, c.sub_copywriting_button, c.title, c.exp_key, c.exp_version}),
      ElementsAre("a", "b", "c", "d", "e", "f", "g", "h", "i", "j", "k"));
  EXPECT_TRUE(records[1].valid);
  EXPECT_EQ(records[1].biz_code, 9);
  EXPECT_EQ(records[1].config.banner_id, 0);
}

TEST_F(PersonalizedConfig, PromotionAndMarkAlwaysCallBack) {
  std::vector<Result> results;
  const auto keep = [&](const Result* result) { results.push_back(*result); };
  service->GetPromotionConfig({}, [](const Result* result) {
    EXPECT_EQ(static_cast<const ActivityBannerRspData*>(result)->banner.banner_id, 6);
  });
  Reply(R"({"bm_id": 1, "banner_id": 6})");
  service->GetPromotionConfig({}, keep);
  Reply(R"({"bm_id": 1})");
  service->GetPromotionConfig({}, keep);
  Refuse("{}");
  service->MarkBanner({1}, keep);
  Refuse("{}");
  EXPECT_THAT(results, ElementsAre(FieldsAre(200, "", 0), FieldsAre(-1, "", -1), FieldsAre(200, "no", 9)));
}

TEST_F(PersonalizedConfig, SlotReplyGoesToTheDelegateOfTheRequestedSlot) {
  service->AddActivityBannerDelegate({1}, &first);
  service->AddActivityBannerDelegate({2}, &second);
  const char* banner = R"({"bm_id": 2, "banner_id": 6, "extra": [1]})";
  for (const char* data : {banner, "[]", R"({"bm_id": "1"})"}) {
    service->GetPersonalizedConfig(1);
    Reply(data);
  }
  service->GetPersonalizedConfig(1);
  Refuse(banner);
  service->GetPersonalizedConfig(3);
  Reply(banner);

  EXPECT_THAT(first.calls, ElementsAre("banner 6", "fail 1", "fail 1", "fail 1"));
  EXPECT_EQ(first.last.bm_id, 2);
  EXPECT_EQ(Variant::FromJson(first.last.data), Map(banner));
  EXPECT_THAT(second.calls, ElementsAre());
}

TEST_F(PersonalizedConfig, SchemeReplyReachesEveryDelegateOnce) {
  service->AddActivityBannerDelegate({1, 2}, &first);
  service->AddActivityBannerDelegate({9}, &second);
  service->GetPersonalizedConfig(std::string("a key that is freed at once").c_str());
  Reply(R"({"a": {"bm_id": 2, "banner_id": 20}, "b": {"bm_id": 1, "banner_id": 10}, "c": {"bm_id": 3}})");
  service->GetPersonalizedConfig("malformed");
  Reply(R"({"a": {"bm_id": 1}, "b": {}})");
  service->GetPersonalizedConfig("refused");
  Refuse(R"({"a": {"bm_id": 1}})");

  EXPECT_THAT(first.calls, ElementsAre("banner 20", "banner 10", "a key that is freed at once has 3", "malformed has 0",
                                       "refused has 0"));
  EXPECT_THAT(second.calls, ElementsAre("a key that is freed at once has 3", "malformed has 0", "refused has 0"));
}

TEST_F(PersonalizedConfig, DelegateRemovedByAnEarlierDelegateIsNotCalled) {
  service->AddActivityBannerDelegate({1}, &first);
  first.hook = [&] { service->RemoveActivityBannerDelegate(&second); };
  for (const char* data : {"{}", R"({"a": {"bm_id": 1}, "b": {"bm_id": 3}})"}) {
    service->AddActivityBannerDelegate({2, 3}, &second);
    service->GetPersonalizedConfig("home");
    Reply(data);
  }
  EXPECT_THAT(first.calls, ElementsAre("home has 0", "banner 0", "home has 2"));
  EXPECT_THAT(second.calls, ElementsAre());
}

TEST_F(PersonalizedConfig, RegistrationStopsAtATakenSlot) {
  service->AddActivityBannerDelegate({2}, &second);
  service->AddActivityBannerDelegate({1, 2, 3}, &first);
  service->AddActivityBannerDelegate({3}, nullptr);
  EXPECT_THAT(client.TakeLog(1), ElementsAre(HasSubstr("id#2 already register"), "delegate is nullptr"));
  for (int bm_id : {1, 2, 3}) {
    service->GetPersonalizedConfig(bm_id);
    Reply("null");
  }
  EXPECT_THAT(first.calls, ElementsAre("fail 1"));
  EXPECT_THAT(second.calls, ElementsAre("fail 2"));
}

TEST_F(PersonalizedConfig, ReplyForADestroyedCopyIsDropped) {
  service->AddActivityBannerDelegate({1}, &first);
  auto copy = std::make_shared<PersonalizedConfigService>(*service);
  copy->GetPersonalizedConfig(1);
  Reply("null");
  copy->GetPersonalizedConfig(1);
  copy.reset();
  Reply("null");
  EXPECT_THAT(first.calls, ElementsAre("fail 1"));
  EXPECT_THAT(client.TakeLog(1), ElementsAre("service released"));
}

TEST_F(PersonalizedConfig, LogHidesTheUrlsOfRequestsAndReplies) {
  QueryPromotionConfigParams params;
  params.parameters.Set("url", "https://a/?ticket=secret");
  service->GetPromotionConfig(params, nullptr);
  EXPECT_THAT(client.requests.back()->body, HasSubstr("ticket=secret"));
  Reply("{}");

  for (const Query& query : AllQueries()) {
    for (const char* data :
         {R"({"a": {"bm_id": 1, "url": "https://a/?ticket=secret"}})", R"(["https://a/?ticket=secret"])"}) {
      query.send();
      Reply(data);
    }
  }
  EXPECT_THAT(client.TakeLog(), testing::Each(testing::Not(HasSubstr("secret"))));
}

// The sanitizers report a call to the destroyed delegate and any unguarded use of the table.
TEST_F(PersonalizedConfig, DelegateCanBeDestroyedWhileRepliesArriveOnOtherThreads) {
  constexpr size_t kRounds = 100;
  service->AddActivityBannerDelegate({1}, &first);
  for (size_t round = 0; round < kRounds; ++round) {
    auto delegate = std::make_unique<Delegate>();
    service->AddActivityBannerDelegate({2}, delegate.get());
    service->GetPersonalizedConfig(2);
    service->GetPersonalizedConfig("home");
    std::vector<std::thread> threads;
    for (auto& request : std::exchange(client.requests, {}))
      threads.emplace_back([request] { request->OnResponse(0, ""); });
    std::this_thread::sleep_for(std::chrono::microseconds(round * 5));
    service->RemoveActivityBannerDelegate(delegate.get());
    delegate.reset();
    for (auto& thread : threads) thread.join();
  }
  EXPECT_EQ(first.calls.size(), kRounds);
}

}  // namespace
}  // namespace velmo

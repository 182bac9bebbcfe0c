/*
 * Drives the QR code service from request to delegate callback, with the fixture itself as the
 * delegate. A test starts checks, the test client keeps their requests, and the test answers them
 * by hand, so it decides when a result arrives and on which thread. Each callback is stored in
 * `results` and `last` and then runs an optional hook, through which a test can block inside the
 * callback or call the service again. Several tests expect an empty or partial result list,
 * because cancelled, ownerless and unstarted checks must stay silent.
 */
#include "module_api/services/qrcode_service.h"

#include <gmock/gmock.h>

#include <atomic>
#include <chrono>
#include <functional>
#include <future>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "testing/client.h"

namespace velmo {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using testing::Pair;
using velmosdk::plugin::VelmoSignalRequest;

// The ticket value doubles as the text that the log check searches for.
constexpr char kCode[] = "https://scan.example/?ticket=secret";

struct Qrcode : testing::Test, IQrcodeServiceDelegate {
  void OnVerifyQrcodeResult(const VerifyQrcodeInfo& info, uint64_t request_id) override {
    {
      std::lock_guard guard(lock);
      results.emplace_back(request_id, info.qrcode);
      last = info;
    }
    // The hook runs after the guard is released, so a hook that sleeps or calls the service does
    // not keep other threads from recording their results.
    if (hook) hook();
  }
  void ReplyToAll() {
    // The list is emptied before the first reply. A hook may start new checks during the loop, and
    // these go into the fresh list, where they wait for the next ReplyToAll instead of changing
    // the range being walked.
    for (auto& request : std::exchange(client.requests, {})) request->OnResponse(200, R"({"data": {}})");
  }

  // Members are initialized in this order, so the client exists before the shared service is
  // fetched.
  platform_test::Client client;
  QrcodeService* service = QrcodeService::SharedInstance();
  std::mutex lock;
  std::vector<std::pair<uint64_t, std::string>> results;
  VerifyQrcodeInfo last;
  std::function<void()> hook;
};

TEST_F(Qrcode, SendsTheCodeAsASignedParameterAndNeverLogsIt) {
  for (bool with_token : {true, false}) {
    EXPECT_TRUE(service->VerifyQrcode(kCode, 1, this, with_token));
    const VelmoSignalRequest& request = *client.requests.back();
    EXPECT_EQ(request.url, velmosdk::utils::cgi::MakeCgiCommonUrlPath("/v2/common/scan/check-domain"));
    EXPECT_THAT(request.params, ElementsAre(Pair("qrcode", kCode)));
    EXPECT_TRUE(request.sign && request.app_uid && request.common_params && request.body.empty());
    EXPECT_EQ(request.token, with_token);
  }
  ReplyToAll();
  // The log is read after the replies, so it covers sending as well as handling the response.
  EXPECT_THAT(client.TakeLog(), testing::Each(testing::Not(testing::HasSubstr("secret"))));
}

TEST_F(Qrcode, ReadsTheVerdict) {
  // This tail closes both the data object and the outer object, so a body that appends it must
  // leave both open.
  const std::string texts = R"("redirect": "r", "warning_title": "a", "warning_msg": "b", "warning_confirm": "c",
                               "warning_cancel": "d"}})";
  // A failure keeps the code and message but falls back to trust type 2, open type 1 and empty
  // texts, even if the body had valid ones. A value of the wrong type counts as failure -1:
  // `"trust_type": "1"` fails, while a missing trust_type gives 2 with biz code 0. Warning texts
  // are kept for trust type 1 and blank for 0 and 2.
  const auto failure = [](int biz_code, const char* msg) {
    return FieldsAre(kCode, biz_code, msg, 2, 1, "", "", "", "", "");
  };
  const struct {
    int status;
    std::string body;
    testing::Matcher<VerifyQrcodeInfo> info;
  } cases[] = {
      {200, R"({"message": "ok", "data": {"trust_type": 1, "open_type": 3, )" + texts,
       FieldsAre(kCode, 0, "ok", 1, 3, "r", "a", "b", "c", "d")},
      {200, R"({"data": {"trust_type": 0, )" + texts, FieldsAre(kCode, 0, "", 0, 1, "r", "", "", "", "")},
      {200, R"({"data": {"trust_type": "1", "open_type": 3, )" + texts, failure(-1, "")},
      {200, R"({"data": {"trust_type": null, )" + texts, failure(-1, "")},
      {200, R"({"data": {"open_type": 3, )" + texts, FieldsAre(kCode, 0, "", 2, 3, "r", "", "", "", "")},
      {200, R"({"code": "9", "message": "no", "data": {"trust_type": 0, )" + texts, failure(-1, "no")},
      {200, R"({"code": 9, "message": "no", "data": {"trust_type": 1, )" + texts, failure(9, "no")},
      {200, R"({"data": []})", failure(-1, "")},
      {200, "<html>", failure(-1, "")},
      {0, "", failure(-1, "")},
  };
  for (const auto& test : cases) {
    // Without this reset, a callback that never came could pass on the result of the preceding
    // case.
    last = {};
    service->VerifyQrcode(kCode, 1, this, true);
    client.requests.back()->OnResponse(test.status, test.body);
    EXPECT_THAT(last, test.info) << test.body;
  }
}

TEST_F(Qrcode, CancelDropsOnlyEarlierChecksWithThatId) {
  service->VerifyQrcode("old", 7, this, true);
  service->VerifyQrcode("old too", 7, this, true);
  service->VerifyQrcode("other", 8, this, true);
  service->Cancel(7);
  // No check has id 9, so this must change nothing.
  service->Cancel(9);
  service->VerifyQrcode("new", 7, this, true);
  service->VerifyQrcode("new too", 7, this, true);
  ReplyToAll();
  EXPECT_THAT(results, ElementsAre(Pair(8, "other"), Pair(7, "new"), Pair(7, "new too")));
}

TEST_F(Qrcode, DelegateMayCallTheService) {
  // The reply to "a" cancels "b" before the same loop reaches it, and starts "c", which the second
  // ReplyToAll answers. The hook then runs again for "c" and starts one more check, which stays
  // unanswered.
  hook = [&] {
    service->Cancel(2);
    service->VerifyQrcode("c", 3, this, true);
  };
  service->VerifyQrcode("a", 1, this, true);
  service->VerifyQrcode("b", 2, this, true);
  ReplyToAll();
  ReplyToAll();
  EXPECT_THAT(results, ElementsAre(Pair(1, "a"), Pair(3, "c")));
}

TEST_F(Qrcode, NoResultWithoutAServiceOrAStartedRequest) {
  // The temporary service is destroyed at the end of this statement, before ReplyToAll, so its
  // check has no service left to report through.
  std::make_shared<QrcodeService>()->VerifyQrcode("a", 1, this, true);
  EXPECT_FALSE(service->VerifyQrcode("a", 1, nullptr, true));
  client.Answer(&VelmoSignalRequest::Run, false);
  EXPECT_FALSE(service->VerifyQrcode("a", 1, this, true));
  ReplyToAll();
  EXPECT_THAT(results, ElementsAre());
}

TEST_F(Qrcode, CancelWaitsForADelegateCallOnAnotherThread) {
  std::promise<void> entered;
  std::atomic<bool> returned{false};
  hook = [&] {
    entered.set_value();
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
    returned = true;
  };
  service->VerifyQrcode("a", 1, this, true);
  std::thread reply([&] { ReplyToAll(); });
  entered.get_future().wait();
  // The delegate is asleep on the reply thread at this point. Cancel has to block until it
  // returns, or `returned` would still be false below.
  service->Cancel(1);
  EXPECT_TRUE(returned);
  reply.join();
}

TEST_F(Qrcode, RepliesOnOtherThreadsRaceWithNewChecksAndCancels) {
  constexpr uint64_t kChecks = 100;
  std::vector<std::thread> threads;
  for (uint64_t id = 0; id < kChecks; ++id) {
    service->VerifyQrcode(id % 2 ? "cancelled" : "kept", id, this, true);
    // The capture copies the request pointer on this thread, before the next round adds to
    // client.requests.
    threads.emplace_back([request = client.requests.back()] { request->OnResponse(0, ""); });
    if (id % 2) service->Cancel(id);
  }
  for (auto& thread : threads) thread.join();
  // A cancelled check may or may not have been delivered before its Cancel, so just the 50 even
  // ids have a certain outcome.
  EXPECT_THAT(results, testing::Contains(Pair(testing::_, "kept")).Times(kChecks / 2));
}

}  // namespace
}  // namespace velmo

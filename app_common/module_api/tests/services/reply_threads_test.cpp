// Tests both services while their delegates run on other threads.

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <functional>
#include <future>
#include <thread>
#include <vector>

#include "module_api/services/personalized_config_service.h"
#include "module_api/services/qrcode_service.h"
#include "testing/client.h"

namespace velmo {
namespace {

using namespace std::chrono_literals;
using velmosdk::plugin::ActivityBannerInfo;

// Waiting times out, so that a deadlock fails the test instead of hanging it.
class Signal {
 public:
  // May be called once per Signal, because setting a promise a second time throws. Wait can be
  // repeated, since it does not consume the future.
  void Set() { promise_.set_value(); }
  bool Wait() const { return future_.wait_for(10s) == std::future_status::ready; }

 private:
  std::promise<void> promise_;
  // Must stay below `promise_`, from which it is initialized.
  std::future<void> future_ = promise_.get_future();
};

struct Delegate : IQrcodeServiceDelegate, velmosdk::plugin::IActivityBannerDelegate {
  void OnVerifyQrcodeResult(const VerifyQrcodeInfo&, uint64_t) override { Run(); }
  void OnActivityBannerSchemeResult(const char*, const std::vector<ActivityBannerInfo>&) override { Run(); }
  void OnActivityBannerResult(const ActivityBannerInfo*) override { Run(); }
  void OnActivityBannerFail(int) override { Run(); }
  void Run() {
    if (hook) hook();
    // Counted after the hook returns, so 0 also covers a callback that is still running. The tests
    // use this to tell whether a call has waited for the delegate.
    ++finished_calls;
  }

  std::function<void()> hook;
  std::atomic<int> finished_calls{0};
};

// `id` is the request id or the slot.
struct Service {
  const char* name;
  // Plain pointers suffice because the lambdas in the table capture nothing. Both functions take
  // both arguments since the services identify work differently: the QR code service stops by id,
  // the banner service by delegate.
  void (*start)(int id, Delegate* delegate);
  void (*stop)(int id, Delegate* delegate);
};

constexpr Service kServices[] = {
    {"qrcode",
     [](int id, Delegate* delegate) { QrcodeService::SharedInstance()->VerifyQrcode("a", id, delegate, true); },
     [](int id, Delegate*) { QrcodeService::SharedInstance()->Cancel(id); }},
    {"banner",
     [](int id, Delegate* delegate) {
       // The delegate is registered before the configuration is requested, so it is in place when
       // the reply comes.
       PersonalizedConfigService::SharedInstance()->AddActivityBannerDelegate({id}, delegate);
       PersonalizedConfigService::SharedInstance()->GetPersonalizedConfig(id);
     },
     [](int, Delegate* delegate) {
       PersonalizedConfigService::SharedInstance()->RemoveActivityBannerDelegate(delegate);
     }},
};

struct ReplyThreads : testing::Test {
  // Answers the latest request. The future's destructor joins the thread.
  std::future<void> ReplyOnAnotherThread(const char* body = "{}") {
    // The request is picked on the calling thread, so later requests do not change which one is
    // answered. The body is captured as a bare pointer and must outlive the thread, as a string
    // literal does.
    return std::async(std::launch::async, [request = client.requests.back(), body] { request->OnResponse(200, body); });
  }

  platform_test::Client client;
};

TEST_F(ReplyThreads, RunningDelegateBlocksNoOtherCall) {
  for (const Service& service : kServices) {
    SCOPED_TRACE(service.name);
    Signal entered, resume;
    Delegate blocked, other;
    blocked.hook = [&] {
      entered.Set();
      EXPECT_TRUE(resume.Wait()) << service.name;
    };
    service.start(1, &blocked);
    // Declared after the signals and delegates, so on any exit the thread is joined before the
    // objects it uses are destroyed.
    const auto reply = ReplyOnAnotherThread();
    ASSERT_TRUE(entered.Wait());

    // While the first delegate is held in its hook, a whole start, reply and stop for another
    // delegate has to complete on this thread.
    service.start(2, &other);
    client.requests.back()->OnResponse(200, "{}");
    service.stop(2, &other);
    EXPECT_EQ(other.finished_calls, 1);
    EXPECT_EQ(blocked.finished_calls, 0);
    // Has to come before the stop below, which waits for the running delegate. In the reverse
    // order, the hook would sit in Wait until its 10 seconds ran out.
    resume.Set();
    service.stop(1, &blocked);
    EXPECT_EQ(blocked.finished_calls, 1);
  }
}

TEST_F(ReplyThreads, StoppingADelegateAlsoDropsTheRetryThatItStartsMeanwhile) {
  for (const Service& service : kServices) {
    Signal entered;
    Delegate delegate;
    delegate.hook = [&] {
      // Ends a repeated call early, because a second Set would throw. Such a call would still be
      // counted and fail the test.
      if (delegate.finished_calls > 0) return;
      entered.Set();
      // Leaves time for stop to begin on the main thread, so that the retry is started while stop
      // is already waiting.
      std::this_thread::sleep_for(50ms);
      service.start(1, &delegate);
    };
    service.start(1, &delegate);
    const auto reply = ReplyOnAnotherThread();
    ASSERT_TRUE(entered.Wait());
    service.stop(1, &delegate);
    // Once stop has waited for the hook, the latest request is the retry. Answering it must not
    // raise the count from 1 to 2.
    client.requests.back()->OnResponse(200, "{}");
    EXPECT_EQ(delegate.finished_calls, 1) << service.name;
  }
}

// Each hook waits until the other has entered, so both delegates are running when the stops begin.
// If each stop simply waited for the other delegate to return, neither hook could finish. The four
// pairings cover two delegates of one service as well as one of each.
TEST_F(ReplyThreads, RunningDelegatesMayStopEachOther) {
  for (const Service& first_service : kServices) {
    for (const Service& second_service : kServices) {
      Signal first_entered, second_entered;
      Delegate first, second;
      first.hook = [&] {
        first_entered.Set();
        // A failed ASSERT leaves just the lambda; Run still counts the call.
        ASSERT_TRUE(second_entered.Wait());
        first_service.stop(1, &first);
        second_service.stop(2, &second);
      };
      second.hook = [&] {
        second_entered.Set();
        ASSERT_TRUE(first_entered.Wait());
        second_service.stop(2, &second);
        first_service.stop(1, &first);
      };
      first_service.start(1, &first);
      const auto first_reply = ReplyOnAnotherThread();
      second_service.start(2, &second);
      ReplyOnAnotherThread().wait();
      first_reply.wait();
      EXPECT_EQ(first.finished_calls + second.finished_calls, 2);
    }
  }
}

TEST_F(ReplyThreads, ShutdownWaitsForARunningDelegate) {
  for (const Service& service : kServices) {
    Signal entered;
    Delegate delegate;
    delegate.hook = [&] {
      entered.Set();
      std::this_thread::sleep_for(50ms);
    };
    service.start(1, &delegate);
    const auto reply = ReplyOnAnotherThread();
    ASSERT_TRUE(entered.Wait());
    // Called while the delegate sleeps, so a count of 1 right afterwards shows that Shutdown
    // waited. One client serves both rounds, so the banner round starts on a client that has
    // already been shut down.
    client.Shutdown();
    EXPECT_EQ(delegate.finished_calls, 1) << service.name;
  }
}

TEST_F(ReplyThreads, ShutdownDestroysNoServiceWhileADelegateRuns) {
  for (const Service& service : kServices) {
    Signal entered;
    Delegate delegate;
    delegate.hook = [&] {
      // Weak pointers observe the services without keeping them alive. They are taken before
      // `entered` is set, and therefore before the main thread can begin the shutdown. Both
      // services are checked, whichever of them is running the delegate.
      const auto qrcode = QrcodeService::SharedInstance()->weak_from_this();
      const auto config = PersonalizedConfigService::SharedInstance()->weak_from_this();
      entered.Set();
      std::this_thread::sleep_for(50ms);
      EXPECT_FALSE(qrcode.expired()) << service.name;
      EXPECT_FALSE(config.expired()) << service.name;
    };
    service.start(1, &delegate);
    const auto reply = ReplyOnAnotherThread();
    ASSERT_TRUE(entered.Wait());
    client.Shutdown();
  }
}

TEST_F(ReplyThreads, CheckThatADelegateStartsAfterShutdownIsNotDelivered) {
  auto* service = QrcodeService::SharedInstance();
  Delegate first, second;
  first.hook = [&] {
    client.Shutdown();
    // The check starts and gets a reply, so the missing callback can be put down to the shutdown
    // alone. The pointer was fetched beforehand, which keeps the call on the service that was shut
    // down.
    ASSERT_TRUE(service->VerifyQrcode("b", 2, &second, true));
    client.requests.back()->OnResponse(200, "{}");
  };
  service->VerifyQrcode("a", 1, &first, true);
  ReplyOnAnotherThread().wait();
  EXPECT_EQ(first.finished_calls, 1);
  EXPECT_EQ(second.finished_calls, 0);
}

TEST_F(ReplyThreads, ShutdownEndsASchemeReply) {
  auto* service = PersonalizedConfigService::SharedInstance();
  Delegate first, second;
  // One reply carries banners 1, 2 and 3. The callback for 1 shuts the client down, after which
  // neither 2, registered earlier, nor 3, registered within the callback, may be delivered. This
  // relies on 1 being handled first.
  first.hook = [&] {
    client.Shutdown();
    service->AddActivityBannerDelegate({3}, &second);
  };
  service->AddActivityBannerDelegate({1}, &first);
  service->AddActivityBannerDelegate({2}, &second);
  service->GetPersonalizedConfig("home");
  ReplyOnAnotherThread(R"({"data": {"a": {"bm_id": 1}, "b": {"bm_id": 2}, "c": {"bm_id": 3}}})").wait();
  EXPECT_EQ(first.finished_calls, 1);
  EXPECT_EQ(second.finished_calls, 0);
}

}  // namespace
}  // namespace velmo

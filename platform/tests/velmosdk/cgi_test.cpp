/*
 * Checks how a request parses its response and how long the request and its callback live. Run
 * hands the request to the client, which keeps it in its list. The test then plays the server by
 * calling OnResponse, which passes the parsed result to HandleBizResponse, and that invokes the
 * callback. Since a callback may own its request, the two can keep each other alive until the
 * callback is released.
 */
#include "velmosdk/cgi.h"

#include <gtest/gtest.h>

#include <future>
#include <thread>

#include "testing/client.h"

namespace velmosdk::plugin {
namespace {

class Request : public VelmoSignalRequest {
 protected:
  // Keeps the arguments for comparison, then invokes the callback. The tests count exactly one
  // call, so the base class must not invoke it as well.
  void HandleBizResponse(bool success, const Result& result, const base::json::JsonValue& root) override {
    response = {success, result.status_code, result.biz_code, result.message, root["data"].AsInteger()};
    if (callback_) callback_(&result);
  }

 public:
  std::tuple<bool, int32_t, int64_t, std::string, int64_t> response;
};

TEST(VelmoSignalRequest, ParsesTheResponse) {
  // Success needs both status 200 and code 0. A missing code counts as 0, but a string, a fraction
  // or null gives -1. Codes need 64 bits, as -5000000000 does not fit in 32. With status 500 the
  // body is still parsed, and a body that is not JSON leaves the code at 0.
  struct {
    int32_t status;
    std::string body;
    decltype(Request::response) response;
  } cases[] = {
      {200, R"({"code": 0, "message": "ok", "data": 7})", {true, 200, 0, "ok", 7}},
      {200, R"({"data": 7})", {true, 200, 0, "", 7}},
      {200, R"({"code": -5000000000, "message": "refused"})", {false, 200, -5000000000, "refused", 0}},
      {200, R"({"code": "0", "data": 7})", {false, 200, -1, "", 7}},
      {200, R"({"code": 0.5})", {false, 200, -1, "", 0}},
      {200, R"({"code": null})", {false, 200, -1, "", 0}},
      {500, R"({"code": 0, "message": "busy"})", {false, 500, 0, "busy", 0}},
      {200, "<html>", {false, 200, 0, "", 0}},
      {0, "", {false, 0, 0, "", 0}},
  };
  platform_test::Client client;
  for (const auto& it : cases) {
    auto request = std::make_shared<Request>();
    int calls = 0;
    ASSERT_TRUE(request->Run([&](auto*) { ++calls; }));
    EXPECT_EQ(calls, 0);
    client.requests.back()->OnResponse(it.status, it.body);
    EXPECT_EQ(request->response, it.response) << it.body;
    EXPECT_EQ(calls, 1);
  }
}

// A callback that owns its request must not leak it.
TEST(VelmoSignalRequest, ReleasesItsCallbackOnFailureOrShutdown) {
  auto held = std::make_shared<int>();
  // The lambda holds the request and the request holds the lambda, a cycle that ends only when the
  // callback is released. The use count of held shows this: 1 for the test itself, 2 while the
  // lambda exists.
  auto run = [&] {
    auto request = std::make_shared<Request>();
    return request->Run([request, held](auto*) {});
  };
  platform_test::Client client;
  client.Answer(&VelmoSignalRequest::Run, false);
  EXPECT_FALSE(run());
  EXPECT_EQ(held.use_count(), 1) << "refused";

  client.Answer(&VelmoSignalRequest::Run, true);
  EXPECT_TRUE(run());
  EXPECT_EQ(held.use_count(), 2) << "waits";
  client.Shutdown();
  EXPECT_EQ(held.use_count(), 1) << "shutdown";
}

TEST(VelmoSignalRequest, ShutdownLeavesARunningCallbackAlone) {
  platform_test::Client client;
  std::promise<void> entered, resume;
  auto held = std::make_shared<int>();
  auto request = std::make_shared<Request>();
  ASSERT_TRUE(request->Run([&, held](auto*) {
    auto resumed = resume.get_future();
    entered.set_value();
    resumed.wait();
  }));
  std::thread reply([&] { request->OnResponse(200, "{}"); });
  entered.get_future().wait();
  // The reply thread is still inside the callback here. Releasing the callback now would destroy
  // captures that are in use, so the count stays at 2 until the callback has returned.
  client.Shutdown();
  EXPECT_EQ(held.use_count(), 2);
  resume.set_value();
  reply.join();
  EXPECT_EQ(held.use_count(), 1);
}

TEST(VelmoSignalRequest, StaysAliveUntilTheResponseIsHandled) {
  platform_test::Client client;
  std::weak_ptr<Request> seen;
  {
    auto request = std::make_shared<Request>();
    seen = request;
    ASSERT_TRUE(request->Run([request](auto*) {}));
  }
  // A raw pointer, so that the test owns nothing. Once the list is cleared, only the request's own
  // callback keeps it alive. OnResponse then releases that callback, and the pointer must not be
  // used afterwards.
  auto* request = client.requests[0].get();
  client.requests.clear();
  ASSERT_FALSE(seen.expired());
  request->OnResponse(200, "{}");
  EXPECT_TRUE(seen.expired());
}

}  // namespace
}  // namespace velmosdk::plugin

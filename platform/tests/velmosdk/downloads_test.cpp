/*
 * Checks a download service that uses real HTTP, against a small loopback server that replays
 * fixed replies. Each test sets up a task, starts it and calls client.Run until the finish
 * callback has delivered a result, then examines the target file. The client runs in real time for
 * this, because the server and its sockets do too. The last test concerns only who owns the tasks.
 */
#include "testing/downloads.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>
#include <thread>

#include "testing/client.h"
#include "util/crypto.h"

namespace velmosdk {
namespace {

// An HTTP server that sends one of `replies` to each connection, in order.
class Server {
 public:
  // The port is left at zero, so the system picks a free one and getsockname reads it back for the
  // URL. The socket already listens when the constructor returns, so a download may connect before
  // the thread reaches accept.
  explicit Server(std::vector<std::string> replies) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    listen(listener_, 1);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/file";
    thread_ = std::thread([this, replies = std::move(replies)] {
      // Each reply uses up one connection, so a case must list one for every attempt and every
      // redirect. A further connection would be queued but get no answer.
      for (const auto& reply : replies) {
        int connection = accept(listener_, nullptr, nullptr);
        if (connection < 0) return;  // the server is shutting down
        char request[1024];
        EXPECT_GT(recv(connection, request, sizeof request, 0), 0);
        // Without MSG_NOSIGNAL, sending to a peer that has already closed would raise SIGPIPE and
        // end the test process.
        EXPECT_GT(send(connection, reply.data(), reply.size(), MSG_NOSIGNAL), 0);
        close(connection);
      }
    });
  }
  ~Server() {
    // Wakes an accept that is still waiting, which then fails and ends the loop. Otherwise join
    // would hang whenever replies are left over. The descriptor is closed only after the thread
    // has stopped using it.
    shutdown(listener_, SHUT_RDWR);
    thread_.join();
    close(listener_);
  }

  std::string url;

 private:
  int listener_ = socket(AF_INET, SOCK_STREAM, 0);
  std::thread thread_;
};

constexpr char kFound[] = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello";
// Announces five bytes but sends three before the connection closes.
constexpr char kCutOff[] = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhel";
constexpr char kMissing[] = "HTTP/1.1 404 Not Found\r\nContent-Length: 5\r\n\r\nsorry";

TEST(HttpDownloads, SavesOnlyCompleteFiles) {
  struct {
    const char* what;
    std::vector<std::string> replies;
    std::string md5;
    bool arrives;
  } cases[] = {
      {"found", {kFound}, "", true},
      {"with its MD5", {kFound}, util::crypto::Md5("hello"), true},
      {"with another MD5", {kFound, kFound}, util::crypto::Md5("hallo"), false},
      {"cut off, then whole", {kCutOff, kFound}, "", true},
      {"cut off twice", {kCutOff, kCutOff}, "", false},
      {"missing", {kMissing, kMissing}, "", false},
  };
  platform_test::Client client(platform_test::Client::kRealTime);
  client.Answer(utils::service::GetDownloadService, platform_test::HttpDownloads());
  auto* service = utils::service::GetDownloadService();
  for (const auto& it : cases) {
    SCOPED_TRACE(it.what);
    Server server(it.replies);
    std::string path = client.folder + "/" + it.what;
    auto* task = service->CreateTask();
    // A list and not a flag, so that a second call of the callback would be noticed.
    std::vector<int32_t> results;
    task->SetUrl(server.url);
    task->SetSavePath(path);
    // One retry means two attempts, which is why the failing cases list two replies. A wrong MD5
    // and a 404 are retried as well.
    task->SetRetryCount(1);
    task->SetMd5(it.md5);
    task->SetFinishCallback([&](int32_t result) { results.push_back(result); });
    ASSERT_TRUE(service->Start(task, 0));
    // Start must not finish the task itself: the callback comes only from client.Run, and the
    // state stays under way until then.
    EXPECT_EQ(task->GetState(), IDownloadTask::kUnderWay);
    EXPECT_TRUE(results.empty());
    while (results.empty()) client.Run(10);

    ASSERT_EQ(results.size(), 1u);
    EXPECT_EQ(results[0] == 0, it.arrives);
    EXPECT_EQ(task->GetState(), IDownloadTask::kEnded);
    std::ifstream file(path);
    // A missing file also reads as an empty string, so the check for existence is needed to tell
    // it from an empty file.
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}), it.arrives ? "hello" : "");
    EXPECT_EQ(std::filesystem::exists(path), it.arrives);
    // The partial file beside the target must be gone after success and failure alike.
    EXPECT_FALSE(std::filesystem::exists(path + ".part"));
    service->DestroyTask(task);
  }
}

TEST(HttpDownloads, ReplacesAFileOnlyWithWhatWasRequested) {
  // Both ends of a range are included, so 0-4 is five bytes of nine.
  const std::string partial = "HTTP/1.1 206 Partial\r\nContent-Range: bytes 0-4/9\r\nContent-Length: 5\r\n\r\nhello";
  const std::string redirect = "HTTP/1.1 302 Found\r\nLocation: /file\r\nConnection: close\r\n\r\n";
  std::vector<std::string> loop(100, redirect);
  loop.push_back(kFound);  // ends the test if redirects are not limited
  // A 206 reply is right only if a range was requested, whether through SetRange or through a
  // Range header added by the caller. If one was, a 200 with the whole file is wrong.
  enum Request { kWhole, kRange, kRangeHeader };
  const struct {
    const char* what;
    Request request;
    std::vector<std::string> replies;
    bool arrives;
  } cases[] = {
      {"a redirect", kWhole, {redirect, kFound}, true},
      {"a range", kRange, {partial}, true},
      {"a range that was requested with a header", kRangeHeader, {partial}, true},
      {"not modified", kWhole, {"HTTP/1.1 304 Not Modified\r\n\r\n"}, false},
      {"no content", kWhole, {"HTTP/1.1 204 No Content\r\n\r\n"}, false},
      {"a redirect without a location", kWhole, {"HTTP/1.1 302 Found\r\nContent-Length: 5\r\n\r\nmoved"}, false},
      {"a range instead of the whole file", kWhole, {partial}, false},
      {"the whole file instead of a range", kRange, {kFound}, false},
      {"a redirect loop", kWhole, loop, false},
  };
  platform_test::Client client(platform_test::Client::kRealTime);
  auto* service = platform_test::HttpDownloads();
  for (const auto& it : cases) {
    SCOPED_TRACE(it.what);
    Server server(it.replies);
    const std::string path = client.folder + "/" + it.what;
    // The temporary stream closes at the end of the statement, so the old content is on file
    // before the download starts. Every failed case must leave it there, including replies such as
    // 204 and 304 that report no error but bring no file.
    std::ofstream(path) << "old";
    auto* task = service->CreateTask();
    std::optional<int32_t> result;
    task->SetUrl(server.url);
    task->SetSavePath(path);
    if (it.request == kRange) task->SetRange(0, 4);
    if (it.request == kRangeHeader) task->AddHeader("Range", "bytes=0-4");
    task->SetFinishCallback([&](int32_t code) { result = code; });
    ASSERT_TRUE(service->Start(task, 0));
    while (!result) client.Run(10);

    EXPECT_EQ(*result == 0, it.arrives);
    std::ifstream file(path);
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}), it.arrives ? "hello" : "old");
    EXPECT_FALSE(std::filesystem::exists(path + ".part"));
    service->DestroyTask(task);
  }
}

TEST(Downloads, DestroyOnlyTheirOwnTasks) {
  platform_test::Client client;
  auto* service = utils::service::GetDownloadService();
  auto* first = service->CreateTask();
  auto* second = service->CreateTask();
  EXPECT_NE(first, second);
  // This task lives on the stack, and the answer makes the third CreateTask return it. DestroyTask
  // must recognize that the service did not create it, since deleting it would corrupt memory.
  IDownloadTask test_owned;
  client.Answer(&IDownloadService::CreateTask, &test_owned);
  for (auto* task : {first, second, service->CreateTask()}) service->DestroyTask(task);
}

}  // namespace
}  // namespace velmosdk

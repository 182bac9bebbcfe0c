/*
 * Checks that opening addresses, opening folders and terminating are only recorded while a test
 * client exists, and that terminating without one really ends the process.
 */
#include "util/system.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace util::system {
namespace {

TEST(System, RecordsOpenAndTerminateWithoutPerformingThem) {
  platform_test::Client client;
  bool opened = false;
  Open("https://example.com", [&](bool result) { opened = result; });
  EXPECT_TRUE(opened);
  // The callback may be null. Last returns the most recent call, so the address checked below
  // comes from this call and not from the first.
  Open("https://example.com/2", nullptr);
  OpenDirectory("C:/a/", "C:/a/b.mp4");
  Terminate(2001);

  EXPECT_EQ(client.Last("system::Open")["address"], "https://example.com/2");
  EXPECT_EQ(client.Last("system::OpenDirectory")["file"], "C:/a/b.mp4");
  EXPECT_EQ(client.Last("system::Terminate")["exit_code"], 2001u);
}

TEST(System, TerminateExitsIfThereIsNoTestClient) { EXPECT_EXIT(Terminate(7), testing::ExitedWithCode(7), ""); }

}  // namespace
}  // namespace util::system

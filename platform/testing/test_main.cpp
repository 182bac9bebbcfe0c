// The main() of the test programs. After a failed test it prints hints, because a missing or wrong Client::Answer() is
// the most common cause.
#include <gmock/gmock.h>

#include <iostream>
#include <string>

#include "testing/failure_hints.h"

namespace {

class HintPrinter : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo& test) override {
    const std::string hints = platform_test::TakeFailureHints();
    if (test.result()->Failed()) std::cout << hints;
  }

  // Drops the calls that were made after the last test, for example when a Client that the suite shared was destroyed.
  void OnTestSuiteEnd(const testing::TestSuite&) override { platform_test::TakeFailureHints(); }
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new HintPrinter);
  return RUN_ALL_TESTS();
}

// The main() of the test programs. After a failed test it lists the model calls that had no result, because a missing
// Client::Answer() is the most common cause.
#include <gmock/gmock.h>

#include <iostream>

#include "testing/table_model.h"

namespace {

class UnansweredCallPrinter : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo& test) override {
    const auto calls = platform_test::TakeUnansweredCalls();
    if (!test.result()->Failed() || calls.empty()) return;
    std::cout << "Model calls that had no answer:\n";
    for (const std::string& call : calls) std::cout << "  " << call << "\n";
  }
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new UnansweredCallPrinter);
  return RUN_ALL_TESTS();
}

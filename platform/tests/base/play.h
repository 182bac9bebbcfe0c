#pragma once

#include "testing/run.h"
#include "testing/stage.h"

// The bare client that the tests of loopers, log and shutdown run in. Declared first.
struct Play : platform_test::Stage {
  explicit Play(bool test_time = true) {
    platform_test::SetStage(this);
    platform_test::BeginTime(test_time);
  }
  ~Play() {
    platform_test::Shutdown();
    platform_test::Reset();
    platform_test::SetStage(nullptr);
  }
};

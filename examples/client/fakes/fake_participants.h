#pragma once

#include <string>
#include <vector>

#include "testing/client.h"
#include "testing/people.h"

// Stands in for the modules that keep track of the participants and their video streams.
class FakeParticipants {
 public:
  enum Kind { kSelf, kCameraOn, kCameraOff };
  struct Participant {
    std::string name;
    Kind kind;
  };

  explicit FakeParticipants(platform_test::Client& client);

  // Adds the participants and fires one event for all of them.
  void Add(const std::vector<Participant>& participants);

 private:
  platform_test::Client& client_;
  platform_test::People people_;
  framework::Variant users_ = base::variant::VariantArray{};
  framework::Variant streams_ = base::variant::VariantMap{};  // By stream id.
};

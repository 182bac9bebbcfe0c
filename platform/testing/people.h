#pragma once

#include <cstdint>
#include <map>

#include "framework/models/members.h"
#include "testing/client.h"

namespace platform_test {

// Provides the participants of a meeting through the members model:
//
//   platform_test::Client client;
//   platform_test::People people(client);
//   people[5] = platform_test::Map(R"({"user_id": "ann", "host": true})");
//
// Answers only members::kGetUser, by user index or user id, and members::kGetUserIndexes, which returns all users
// whatever its parameter. Fires no events. A test must answer any other call itself, such as members::kGetSelf or, to
// pull video, in_meeting_video::kGetStreams.
class People {
 public:
  explicit People(Client& client) {
    client.Answer(models::members::kGetUser, [this](const Variant* key, Variant* result) {
      for (const auto& [index, user] : users_) {
        if (key->IsString() ? user.GetString("user_id") != key->AsStr() : index != key->AsInteger()) continue;
        *result = Variant(static_cast<const void*>(&user));
        return true;
      }
      return false;
    });
    client.Answer(models::members::kGetUserIndexes, [this](const Variant*, Variant* result) {
      for (const auto& [index, user] : users_) result->Add(index);
      return true;
    });
  }
  People(const People&) = delete;

  // Returns the user's record, adding it if necessary.
  Variant& operator[](int64_t index) { return users_[index]; }

 private:
  std::map<int64_t, Variant> users_;
};

}  // namespace platform_test

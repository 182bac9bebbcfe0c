#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>

#include "framework/models/members.h"
#include "testing/client.h"

namespace platform_test {

// Provides the participants of a meeting through the members model:
//
//   platform_test::Client client;
//   platform_test::People people(client);
//   people[5] = platform_test::Map(R"({"user_id": "ann", "host": true})");
//   client.Fire(models::members::kUsersAdded, {5});
//
// Answers only members::kGetUser, by user index or user id, and members::kGetUserIndexes, which returns all users
// whatever its parameter. A look-up by user id prefers users who are present, because a user who rejoins gets a new
// index. A test must answer any other call itself, such as members::kGetSelf or, to pull video,
// in_meeting_video::kGetStreams. The answers and the records stay valid until the client is destroyed.
class People {
 public:
  explicit People(Client& client) {
    client.Answer(models::members::kGetUser, [users = users_](const Variant* key, Variant* result) {
      const Variant* found = nullptr;
      for (const auto& [index, record] : users->records) {
        const bool matches = key->IsString() ? record.GetString("user_id") == key->AsStr() : index == key->AsInteger();
        if (matches && (!found || users->present.count(index) != 0)) found = &record;
      }
      if (found) *result = Variant(static_cast<const void*>(found));
      return found != nullptr;
    });
    client.Answer(models::members::kGetUserIndexes, [users = users_](const Variant*, Variant* result) {
      for (int64_t index : users->present) result->Add(index);
      return true;
    });
  }
  People(const People&) = delete;

  // Returns the user's record, adding the user if necessary.
  Variant& operator[](int64_t index) {
    users_->present.insert(index);
    return users_->records[index];
  }

  // Removes the user from the result of members::kGetUserIndexes. As in the client, members::kGetUser still finds the
  // record. To report the removal, fire members::kUsersRemoved.
  void Remove(int64_t index) { users_->present.erase(index); }

 private:
  struct Users {
    std::map<int64_t, Variant> records;
    std::set<int64_t> present;
  };
  const std::shared_ptr<Users> users_ = std::make_shared<Users>();
};

}  // namespace platform_test

/*
 * Checks People, which serves a test's users through the members model of a Client. The tests fill
 * records through people[index] and look them up with kGetUser, which returns a pointer to the
 * record. Remove() takes a user off the index list but keeps the record, so that lookups for users
 * who have left still succeed.
 */
#include "testing/people.h"

#include <gmock/gmock.h>

#include <memory>
#include <string>

#include "framework/module.h"

namespace platform_test {
namespace {

namespace members = models::members;
using base::variant::VariantArray;
using framework::module::GetAppModuleModel;

// Finds a user by index or user id.
const Variant* Find(const Variant& key) {
  Variant user;
  GetAppModuleModel(models::kMembers)->Call(members::kGetUser, &key, &user);
  // If no user was found, the result holds no pointer, and callers get nullptr.
  return user.IsPointer() ? static_cast<const Variant*>(user.AsPtr()) : nullptr;
}

std::string NameOf(int64_t index) {
  const Variant* user = Find(index);
  return user ? user->GetString("user_id") : "nobody";
}

TEST(People, AreStillThereWhenTheClientClosesTheViews) {
  struct Page : framework::ViewModel {
    explicit Page(std::string& name) : name(name) {}
    void OnViewDetached() override { name = NameOf(5); }
    std::string& name;
  };
  std::string name;
  {
    Client client;
    // Declared after `client` and therefore destroyed before it. The page looks up user 5 only
    // when the client detaches it, so the records must outlive `people`.
    People people(client);
    people[5].Set("user_id", "ann");
    client.Show(std::make_shared<Page>(name));
  }
  EXPECT_EQ(name, "ann");
}

TEST(People, LeaveTheListButKeepTheirRecordWhenRemoved) {
  Client client;
  People people(client);
  people[5].Set("user_id", "ann");
  people[6].Set("user_id", "bob");

  Variant reported, indexes(base::variant::VariantType::kArray);
  GetAppModuleModel(models::kMembers)
      ->SubscribeWithLocation(
          members::kUsersRemoved, /*subscriber=*/1, [&](const Variant* payload) { reported = *payload; }, BASE_HERE);
  people.Remove(5);
  client.Fire(members::kUsersRemoved, {5});

  EXPECT_EQ(reported, VariantArray{5});
  GetAppModuleModel(models::kMembers)->Call(members::kGetUserIndexes, nullptr, &indexes);
  EXPECT_EQ(indexes, VariantArray{6});
  EXPECT_EQ(NameOf(5), "ann");
  EXPECT_EQ(NameOf(7), "nobody");
}

TEST(People, AreFoundByUserIdInTheirNewRecordAfterRejoining) {
  Client client;
  People people(client);
  for (const int64_t index : {6, 5, 7}) {  // A new index may be lower or higher than the old one.
    people[index].Set("user_id", "ann");
    // Compares addresses, because from the second round on there are older records with the same
    // user id, and the newest has to be found.
    EXPECT_EQ(Find("ann"), &people[index]) << index;
    people.Remove(index);
    EXPECT_NE(Find("ann"), nullptr) << index;
  }
}

}  // namespace
}  // namespace platform_test

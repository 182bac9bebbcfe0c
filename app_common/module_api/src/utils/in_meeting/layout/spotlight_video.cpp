/*
 * Answers who is in the spotlight and filters user lists by that answer. The mode and the user id
 * are read from the spotlight model on each call, and user details come from the member lookup.
 */
#include "module_api/utils/in_meeting/layout/spotlight_video.h"

#include <algorithm>
#include <utility>

#include "framework/models/spotlight_video.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/members/member_lookup.h"

namespace velmo_common::utils {

namespace spotlight = models::spotlight_video;

bool IsSpotlightVideoMode() { return ReadModelAnswer<bool>(spotlight::kIsSpotlightMode); }
std::string GetSpotlightVideoUserId() { return ReadModelAnswer<std::string>(spotlight::kGetSpotlightUserId); }

// Passes on the reference handed out by the member lookup; no copy is made here.
const Variant& GetSpotlightVideoUserInfo() {
  const std::string user_id = GetSpotlightVideoUserId();
  return member::GetUserInfo(member::GetMembersModel(), user_id);
}

bool IsSpotlightVideoUser(const std::string& user_id) {
  return ReadModelAnswer<bool>(spotlight::kIsSpotlightUser, false, user_id);
}

bool IsSpotlightVideoUser(const Variant& user) { return IsSpotlightVideoUser(user.GetString("user_id")); }
bool IsSelfSpotlightVideoMode() { return IsSelfUserID(GetSpotlightVideoUserId()); }

// Keeps the spotlight user and drops everyone else, so users a, b, c with b in the spotlight
// become just b. The id is read once before the loop, so the whole list is measured against the
// same user. Elements are moved out, which is fine because the array is replaced right after.
void FilterNonSpotlightVideoUser(Variant& users) {
  const std::string user_id = GetSpotlightVideoUserId();
  VariantArray kept;
  for (Variant& user : users.AsArray()) {
    if (user.GetString("user_id") == user_id) kept.push_back(std::move(user));
  }
  users = std::move(kept);
}

// The empty check keeps a missing spotlight user from counting as self while the own id is empty
// too.
bool IsSelfUserID(const std::string& user_id) { return !user_id.empty() && user_id == member::GetSelfUserID(); }

bool ContainsUser(const Variant& users, const std::string& user_id) {
  return std::any_of(users.AsArray().begin(), users.AsArray().end(),
                     [&](const Variant& user) { return user.GetString("user_id") == user_id; });
}

}  // namespace velmo_common::utils

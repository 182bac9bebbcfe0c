/*
 * Converts invitee records to SDK invitees and display text, cleans and merges lists of them, and
 * classifies invitation states. Records are Variant maps, and the list methods treat two records
 * as the same person if their "app_uid" is equal, which they look up in a hash map.
 * ResolveInviteeLists keeps the host list and the invitee list consistent when one of them is
 * edited. The state and limit checks are plain functions of their arguments, and nothing here
 * keeps state between calls.
 */
#include "module_api/utils/join/invitees.h"

#include <algorithm>
#include <cstddef>
#include <optional>
#include <string>
#include <unordered_map>
#include <utility>

#include "framework/models/meeting_settings.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/identity/local_account.h"
#include "utils/foundation/one_of.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int kAccountUser = 1, kPhoneUser = 2;
constexpr size_t kMinNumberLength = 4, kMaxNumberLength = 60;

constexpr int kMraInvitingStatuses[] = {1, 12};
constexpr int kInvitingStatuses[] = {1, 2, 3, 6, 7, 12, 13, 10202};
// This status counts as inviting only together with one of these strategies, so it is left out of
// the list above.
constexpr int kStrategyDependentStatus = 4, kInvitingStrategies[] = {5, 7};
constexpr int kRingingStatuses[] = {1, 4, 12};
constexpr int kUncallableStatus = 10202, kUncallableKind = 8;

// Returns what identifies the record's person. It is null if the record has no id.
std::optional<std::string> PersonOf(const Variant& record) {
  // A field that is present but empty gives an empty string, not null. Records that lack the field
  // all share the null key, so the maps below treat them as one person.
  if (record.Has("app_uid")) return record.GetString("app_uid");
  VELMO_LOG(Error) << "invitee item does not have uid";
  return std::nullopt;
}

// The first record of each person. Lists may have thousands of records, so never compare each with all others.
using People = std::unordered_map<std::optional<std::string>, const Variant*>;

People PeopleIn(const VariantArray& list) {
  People people;
  // The map points into `list`, which must therefore outlive it and not be changed meanwhile.
  // emplace ignores a key that is already there, which is what keeps the first record.
  for (const Variant& record : list) people.emplace(PersonOf(record), &record);
  return people;
}

template <class Predicate>
void RemoveIf(VariantArray& list, Predicate predicate) {
  // remove_if moves the kept records forward in their old order, and erase then cuts off the
  // leftover tail.
  list.erase(std::remove_if(list.begin(), list.end(), predicate), list.end());
}

}  // namespace

// ---- Records ----

bool VariantToInvitee(const Variant* record, velmosdk::InviteeInfo& invitee) {
  // With a null record `invitee` stays untouched. In the other cases it is filled before the check
  // at the end, so its fields are changed even when the result is false.
  if (!record) return false;
  invitee.invite_id = record->GetString("invite_id");
  invitee.app_id = record->GetString("app_id");
  invitee.app_uid = record->GetString("app_uid");
  invitee.phone_number = record->GetString("phone_number");
  invitee.nickname = record->GetString("nickname");
  invitee.dial_string = record->GetString("dial_string");
  invitee.open_id = record->GetString("open_id");
  invitee.device_type = record->GetUint32("device_type");
  invitee.cluster_id = record->GetUint32("cluster_id");
  // A record without a type counts as a phone user and so needs a number or dial string to pass.
  invitee.user_type = record->GetUint32("user_type", kPhoneUser);
  invitee.associate_type = record->GetInt32("associate_type");
  invitee.call_type = record->GetInt32("call_type");
  invitee.from_dialpad = record->GetBoolean("from_dialpad");

  // Phone users need one of the two ways to dial them, account users need both ids, and any other
  // type is refused.
  if (invitee.user_type == kPhoneUser) return !invitee.phone_number.empty() || !invitee.dial_string.empty();
  return invitee.user_type == kAccountUser && !invitee.app_id.empty() && !invitee.app_uid.empty();
}

// "Ann" and "Li" give "Ann(Li)". If one name is empty, joining them yields just the other, without
// brackets.
std::string GetInviteeItemNickName(const Variant& record) {
  const std::string english = record.GetString("english_name"), local = record.GetString("local_name");
  return english.empty() || local.empty() ? english + local : english + "(" + local + ")";
}

// Each name is followed by a semicolon, the last one too, as in "Ann;Bob;". The stored nickname
// takes precedence over one built from the two names.
std::string GetInviteListText(const VariantArray& records) {
  std::string text;
  for (const Variant& record : records) {
    const std::string nickname = record.GetString("nickname");
    text += (nickname.empty() ? GetInviteeItemNickName(record) : nickname) + ";";
  }
  return text;
}

// If either pointer is null, the target keeps its value.
void FixRouterDataWithoutRedundantInfo(const Variant* source, Variant* target) {
  if (source && target) *target = *source;
}

// ---- Lists ----

std::vector<InviteesResolveResult> ResolveInviteeLists(Schedule::InviteUserType type, VariantArray&& edited,
                                                       const VariantArray& previous, const VariantArray& other,
                                                       const VariantArray& excluded) {
  // The counterpart is the list that was not edited. It starts as a copy of `other`, and the
  // branches below adjust it.
  InviteesResolveResult counterpart{Schedule::kInviteUserTypeHost, other};
  if (type == Schedule::kInviteUserTypeHost) {
    counterpart.type = Schedule::kInviteUserTypeInvitee;
    // A newly added host must also be an invitee. With previous {A}, other {A}, nobody excluded
    // and edited {A, B}, B is appended to the invitees. Hosts found in any of the three known
    // lists are not appended.
    People known = PeopleIn(previous);
    known.merge(PeopleIn(other));
    known.merge(PeopleIn(excluded));
    for (const Variant& host : edited) {
      if (known.count(PersonOf(host)) == 0) counterpart.list.push_back(host);
    }
  } else if (type == Schedule::kInviteUserTypeInvitee) {
    // Someone taken off the invitee list also stops being a host. With previous {A, B}, edited {A}
    // and hosts {B, C}, B is removed, while C stays because C was not an invitee before. The
    // captures build both maps once, not once per host.
    RemoveIf(counterpart.list, [before = PeopleIn(previous), now = PeopleIn(edited)](const Variant& host) {
      const auto person = PersonOf(host);
      return before.count(person) > 0 && now.count(person) == 0;
    });
  }

  // Comparing sizes is enough, because one branch only appends and the other only removes. A
  // branch that replaced records would need a real comparison.
  const bool counterpart_changed = counterpart.list.size() != other.size();
  std::vector<InviteesResolveResult> lists;
  // `edited` is moved only now, since both branches above read it. The edited list always comes
  // first in the result, and the counterpart follows if it changed.
  lists.push_back({type, std::move(edited)});
  if (counterpart_changed) lists.push_back(std::move(counterpart));
  return lists;
}

void SanitizeQueriedInviteeItems(VariantArray& records, bool keep_all) {
  if (!keep_all) {
    // Unless everything is to be kept, records without a uid and the user's own record are
    // dropped.
    RemoveIf(records, [self = GetSelfAppUid()](const Variant& record) {
      const std::string uid = record.GetString("app_uid");
      return uid.empty() || uid == self;
    });
  }
  const std::string app_id = GetSelfAppId();
  for (Variant& record : records) {
    // The nickname is always rebuilt, while the app id and user type below are filled in only
    // where they are missing.
    record.Set("nickname", GetInviteeItemNickName(record));
    if (!record.Has("app_id")) record.Set("app_id", app_id);
    // Without this, VariantToInvitee would take the record for a phone user and demand a number.
    if (!record.Has("user_type")) record.Set("user_type", kAccountUser);
  }
}

// The result has the length and order of `records`. A queried record replaces the old one as a
// whole, not just its email, and a person missing from the query keeps the old record.
VariantArray UpdateInviteeItemEmails(const VariantArray& records, const VariantArray& queried) {
  const People people = PeopleIn(queried);
  VariantArray merged;
  for (const Variant& record : records) {
    const auto found = people.find(PersonOf(record));
    const bool is_missing = found == people.end();
    if (is_missing) VELMO_LOG(Error) << "email query result missing: " << record.GetString("app_uid");
    merged.push_back(is_missing ? record : *found->second);
  }
  // Keeping all records matters here, because otherwise the user's own entry would vanish from the
  // list.
  SanitizeQueriedInviteeItems(merged, /*keep_all=*/true);
  return merged;
}

// Accepts the first named record of each person, in order. For the uids A, A, an empty one and a
// nameless B, the result is one record, A, and a nameless count of 1.
VariantArray HandleTeamlyInviteeItems(const VariantArray& records, int* nameless_count) {
  VariantArray accepted;
  People people;
  int nameless = 0;
  for (const Variant& record : records) {
    if (record.GetString("app_uid").empty()) {
      VELMO_LOG(Error) << "invalid invitee item without app_uid";
    } else if (record.GetString("local_name").empty()) {
      ++nameless;
    } else if (people.emplace(PersonOf(record), &record).second) {
      accepted.push_back(record);
    }
  }
  if (nameless_count) *nameless_count = nameless;
  return accepted;
}

// ---- Invitation states ----

bool IsInInvitingList(velmosdk::InviteStatusType status, bool is_mra, velmosdk::InviteStrategy strategy) {
  VELMO_LOG(Trace) << "is_mra:" << is_mra;
  // The strategy plays no part for these. Status 2, for example, is inviting otherwise but not
  // here.
  if (is_mra) return IsOneOf(status, kMraInvitingStatuses);
  // Status 4 with strategy 5 is inviting, and with strategy 6 it is not. Any other status ignores
  // the strategy.
  return status == kStrategyDependentStatus ? IsOneOf(strategy, kInvitingStrategies)
                                            : IsOneOf(status, kInvitingStatuses);
}

bool IsInviteRinging(int status, int kind) { return kind != kUncallableKind && IsOneOf(status, kRingingStatuses); }

// This is not the exact opposite of IsInviteRinging: for kind 8 or status 10202 both return false.
bool IsInviteStateCanCall(int status, int kind) {
  return kind != kUncallableKind && status != kUncallableStatus && !IsOneOf(status, kRingingStatuses);
}

// ---- Limits ----

unsigned int GetInviteCountLimitFromConfig(Schedule::InviteImportType import_type, Schedule::InviteUserType user_type) {
  const Variant request = VariantMap{{"import_type", import_type}, {"user_type", user_type}};
  return ReadModelMap(models::meeting_settings::kGetInviteLimit, request).GetUint32("limit");
}

// The two limit checks differ at the limit itself: with 10 of 10, no more can be added, yet the
// count is not over the limit.
bool CanAddMoreInvitee(unsigned int count, unsigned int limit) { return count < limit; }
bool IsOverInviteCountLimit(unsigned int count, unsigned int limit) { return count > limit; }
// Checks the length alone, with both bounds included; the characters may be anything.
bool CheckNumber(const std::string& number) {
  return number.size() >= kMinNumberLength && number.size() <= kMaxNumberLength;
}

}  // namespace velmo

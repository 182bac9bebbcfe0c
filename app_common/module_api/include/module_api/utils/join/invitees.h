#pragma once

#include <string>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/types.h"

// Works on the lists of people who are invited to a meeting. An invitee record is a map with "app_uid", "app_id",
// "user_type", "nickname", "english_name", "local_name" and the other fields of velmosdk::InviteeInfo. Two records are
// the same person if their "app_uid" is equal. All records without an "app_uid" count as one person. Main thread only.
namespace velmo {

// ---- Records ----

// Fills `invitee` and returns whether it can be invited: an account needs both ids, and a phone user needs a number. A
// record without "user_type" is a phone user. If `record` is null, returns false and leaves `invitee` unchanged.
VELMO_EXPORT bool VariantToInvitee(const Variant* record, velmosdk::InviteeInfo& invitee);

// Returns "English(local)", or just one of the names if the other is empty. Ignores "nickname".
VELMO_EXPORT std::string GetInviteeItemNickName(const Variant& record);

// Returns the names of all invitees, each followed by ";".
VELMO_EXPORT std::string GetInviteListText(const VariantArray& records);

// Copies `*source` to `*target`, unless either is null.
VELMO_EXPORT void FixRouterDataWithoutRedundantInfo(const Variant* source, Variant* target);

// ---- Lists ----

struct InviteesResolveResult {
  Schedule::InviteUserType type;
  VariantArray list;
};

// Keeps the host list and the invitee list consistent after the list `type` changed from `previous` to `edited`. A new
// host becomes an invitee, unless `excluded` contains them, and a removed invitee stops being a host. Returns the
// edited list, followed by the new `other` list if that changes.
VELMO_EXPORT std::vector<InviteesResolveResult> ResolveInviteeLists(Schedule::InviteUserType type,
                                                                    VariantArray&& edited, const VariantArray& previous,
                                                                    const VariantArray& other,
                                                                    const VariantArray& excluded);

// Completes the records of a contact query. Overwrites "nickname" with GetInviteeItemNickName(), even if that is empty,
// and adds a missing "app_id" and "user_type". Unless `keep_all` is set, removes the local user and records without an
// "app_uid".
VELMO_EXPORT void SanitizeQueriedInviteeItems(VariantArray& records, bool keep_all);

// Returns a copy of `records` in which each record is replaced by the same person's record in `queried`, if there is
// one. The result is completed by SanitizeQueriedInviteeItems() with `keep_all` set. `queried` should contain only
// records with an "app_uid".
VELMO_EXPORT VariantArray UpdateInviteeItemEmails(const VariantArray& records, const VariantArray& queried);

// Returns the records picked in Teamly, without duplicates and without those that lack an "app_uid" or a "local_name".
// `nameless_count`, if not null, receives the number of records that were dropped for lacking the name.
VELMO_EXPORT VariantArray HandleTeamlyInviteeItems(const VariantArray& records, int* nameless_count);

// ---- Invitation states ----

VELMO_EXPORT bool IsInInvitingList(velmosdk::InviteStatusType status, bool is_mra, velmosdk::InviteStrategy strategy);
VELMO_EXPORT bool IsInviteRinging(int status, int kind);

// Returns whether the invitee can be called now.
VELMO_EXPORT bool IsInviteStateCanCall(int status, int kind);

// ---- Limits ----

// Returns 0 if the limit is unknown. The two functions below do not treat 0 specially.
VELMO_EXPORT unsigned int GetInviteCountLimitFromConfig(Schedule::InviteImportType import_type,
                                                        Schedule::InviteUserType user_type);

VELMO_EXPORT bool CanAddMoreInvitee(unsigned int count, unsigned int limit);
VELMO_EXPORT bool IsOverInviteCountLimit(unsigned int count, unsigned int limit);

// Returns whether `number` is 4 to 60 bytes long. Does not check its characters.
VELMO_EXPORT bool CheckNumber(const std::string& number);

}  // namespace velmo

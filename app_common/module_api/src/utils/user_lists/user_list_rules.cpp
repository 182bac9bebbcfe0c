/*
 * Keeps a list of user indexes in order and decides which users a hide switch hides. A member list
 * owns the sorted array and passes each operation to its rule, and the default rule finds places
 * by binary search with a replaceable compare function. The arrays hold only indexes, and records
 * are read from the members model at each comparison, so a changed record can leave its user out
 * of order until it is placed again. Bulk operations work on the array directly under the default
 * rule, and other rules are called once for each user.
 */
#include "module_api/utils/user_lists/user_list_rules.h"

#include <algorithm>
#include <functional>
#include <typeinfo>
#include <utility>

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/members/user_record.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

// Merges sorted `users` into the sorted `list`. `stays(element, user)` returns true if `element` stays before `user`.
//
// Finds the middle user's position first, which splits the search range for the users on either side. A few users then
// cost one binary search each, and many cost about as many comparisons as a linear merge.
template <class Stays>
void Merge(VariantArray& list, VariantArray users, const Stays& stays) {
  // places[i] is the number of old list elements that go before users[i]. These are offsets and
  // not iterators, because the resize below may reallocate the array.
  std::vector<size_t> places(users.size());
  using FindPlaces = std::function<void(size_t first, size_t last, size_t from, size_t to)>;
  // A std::function, because the lambda has to call itself by name.
  const FindPlaces find_places = [&](size_t first, size_t last, size_t from, size_t to) {
    if (first == last) return;
    const size_t middle = first + (last - first) / 2;
    const auto place = std::partition_point(list.begin() + from, list.begin() + to,
                                            [&](const Variant& element) { return stays(element, users[middle]); });
    places[middle] = place - list.begin();
    // As `users` is sorted, the users before the middle one can't go after its place, nor the
    // later ones before it. For 15, 25, 35 into 10, 20, 30, user 25 gets place 2, then 15 searches
    // only the first two elements and 35 only the last.
    find_places(first, middle, from, places[middle]);
    find_places(middle + 1, last, places[middle], to);
  };
  find_places(0, users.size(), 0, list.size());

  // Fill from the back, so that each element moves only once.
  size_t end = list.size();
  list.resize(list.size() + users.size());
  for (size_t i = users.size(); i-- > 0; end = places[i]) {
    // The elements between this user's place and the next one's shift by i + 1, the number of
    // users that go before them. With places 1, 2, 3 in the example, 35 goes to slot 5, 30 to 4,
    // 25 to 3, 20 to 2 and 15 to 1, while 10 stays.
    std::move_backward(list.begin() + places[i], list.begin() + end, list.begin() + end + i + 1);
    list[places[i] + i] = std::move(users[i]);
  }
}

// Moves one element and shifts those in between. std::rotate would swap them, which costs three times as much.
void Move(VariantArray::iterator from, VariantArray::iterator to) {
  Variant moved = std::move(*from);
  // The source and target ranges overlap, so a shift to the right must run backwards and a shift
  // to the left forwards, or elements would be overwritten before they are moved.
  if (to < from) {
    std::move_backward(to, from, from + 1);
  } else {
    std::move(from + 1, to + 1, from);
  }
  *to = std::move(moved);
}

// The sign is checked before the cast, which would turn a negative position into a huge one.
bool IsInside(const VariantArray& users, int position) {
  return position >= 0 && static_cast<size_t>(position) < users.size();
}

void LogRemoval(const std::string& list, const Variant& user) {
  VELMO_LOG(Trace) << "[" << list << "] remove user: " << user.GetString("user_id", "nullptr");
}

}  // namespace

// ---- UserListManagerRuleBase ----

UserListManagerRuleBase::UserListManagerRuleBase(InMeetingWindow::LayoutUserListRuleType type, std::string name)
    : compare_user_func_(member::CompareSortUser), rule_type_(type), name_(std::move(name)) {}

// An empty function restores the default order, so that CompareUser still has something to call.
void UserListManagerRuleBase::SetCompareUserFunc(CompareUserFunc function) {
  compare_user_func_ = function ? std::move(function) : member::CompareSortUser;
}

// `sorted` must already follow the order of CompareUser, since it isn't sorted here.
void UserListManagerRuleBase::MergeSortedUsersToList(Variant& users, const Variant& sorted) {
  if (sorted.Empty()) return;
  if (users.Empty()) {  // It may still be null instead of an array.
    users = sorted;
    return;
  }
  // An element gives way only to a user who goes strictly before it, so on a tie the users already
  // in the list stay first.
  const auto stays = [this, members = member::GetMembersModel()](const Variant& element, const Variant& user) {
    return !CompareUser(members, user, element);
  };
  Merge(users.AsArray(), sorted.AsArray(), stays);
}

void UserListManagerRuleBase::SeparateUsersFromList(Variant& users, const int& hide_switch,
                                                    const SeparateUsersType& type, Variant& separated) {
  VariantArray& all = users.AsArray();
  const auto stays = [&](const Variant& index) {
    // For kSeparateVisible the hidden users stay, and for any other type the visible ones do.
    return IsUserVisible(GetUser(index), hide_switch) != (type == kSeparateVisible);
  };
  // The partition must be stable, so that the users left here and those in `separated` both keep
  // their order. MergeSortedUsersToList relies on that.
  const auto first = std::stable_partition(all.begin(), all.end(), stays);
  std::for_each(first, all.end(), [&](Variant& index) { separated.Add(std::move(index)); });
  all.erase(first, all.end());
}

const Variant* UserListManagerRuleBase::FindHighestPriorityUserIndexInSortedList(const Variant& users, int first,
                                                                                 int last, const Variant* options) {
  const VariantArray& all = users.AsArray();
  // `last` is inclusive. An empty list gives a last position of -1, so the loop doesn't run and
  // the result is null.
  for (int position = first; position <= last && IsInside(all, position); ++position) {
    if (!NeedExcludeUser(GetUser(all[position]), options)) return &all[position];
  }
  return nullptr;
}

const Variant& UserListManagerRuleBase::GetUser(const Variant& index) {
  return member::GetUserInfo(member::GetMembersModel(), index.AsInteger());
}

// A record that isn't a map is never self. Otherwise either the flag or a matching ID is enough.
bool UserListManagerRuleBase::IsSelf(const Variant& user) {
  return user.IsMap() && (user.GetBoolean("self") || user.GetString("user_id") == member::GetSelfUserID());
}

// The spotlight is checked first and overrides both bits, so a spotlighted self stays visible
// under kHideSelf. Without it, one matching bit is enough to hide the user.
bool UserListManagerRuleBase::IsUserVisible(const Variant& user, const int& hide_switch) {
  if (user.GetBoolean("spotlight_on")) return true;
  if ((hide_switch & kHideWithoutVideo) && !inmeeting::IsVideoUser(user)) return false;
  return !(hide_switch & kHideSelf) || !IsSelf(user);
}

bool UserListManagerRuleBase::NeedExcludeUser(const Variant& user, const Variant* options) const {
  return options && options->GetBoolean("is_exclude_self") && IsSelf(user);
}

// ---- UserListManagerDefaultRule ----

UserListManagerDefaultRule::UserListManagerDefaultRule(std::string name)
    : UserListManagerRuleBase(InMeetingWindow::kUserListRuleDefault, std::move(name)) {}

void UserListManagerDefaultRule::UserAdd(Variant& users, const Variant& index, const Variant& user) {
  const VariantArray& all = std::as_const(users).AsArray();
  // During a batch some users still stand at outdated places, so the array isn't fully sorted and
  // partition_point can't be used. A `current` of 0 asks for the first place that fits.
  if (!unplaced_.empty()) {
    users.Insert(FindPlaceInBatch(all, index, /*current=*/0), index);
    return;
  }
  const auto goes_before = [&, members = member::GetMembersModel()](const Variant& other) {
    return CompareUser(members, other, index);
  };
  // Only users who go strictly before the new one are passed, so it lands ahead of its equals.
  // Rank 2 added to ranks 1, 2, 2, 3 goes to position 1.
  users.Insert(std::partition_point(all.begin(), all.end(), goes_before) - all.begin(), index);
}

// Removes by position alone and doesn't compare the element with `index`, so the position must be
// up to date.
void UserListManagerDefaultRule::UserRemove(Variant& users, const Variant& index, const Variant& user,
                                            const int& position) {
  VariantArray& all = users.AsArray();
  if (!IsInside(all, position)) {
    VELMO_LOG(Trace) << "[" << name_ << "] can not find user in list";
    return;
  }
  all.erase(all.begin() + position);
  LogRemoval(name_, user);
}

bool UserListManagerDefaultRule::UserUpdate(Variant& users, const Variant& index, const Variant& user,
                                            const int& position) {
  VariantArray& all = users.AsArray();
  // A position outside the list means that the user isn't in it, so the update becomes an add and
  // counts as a change.
  if (!IsInside(all, position)) {
    UserAdd(users, index, user);
    return true;
  }
  if (!unplaced_.empty()) {
    Variant moved = std::move(all[position]);
    // The user is taken out before the search, so `place` refers to the list without it. It equals
    // the old position exactly when the user goes back to where it was.
    all.erase(all.begin() + position);
    const size_t place = FindPlaceInBatch(all, moved, position);
    all.insert(all.begin() + place, std::move(moved));
    return place != static_cast<size_t>(position);
  }
  const auto goes_before = [&, members = member::GetMembersModel()](const Variant& other) {
    return CompareUser(members, other, index);
  };
  // All other users are sorted, so comparing with the predecessor shows which side to search.
  const auto current = all.begin() + position;
  // A predecessor that doesn't go strictly before the user sends it up, so on a tie the user moves
  // ahead of its equals, as in UserAdd.
  const bool goes_up = position > 0 && !goes_before(current[-1]);
  // Going down, the user's own slot closes up, hence the -1. If the second of the ranks 1, 2, 3,
  // 5, 12 becomes 9, the search stops at position 4 and the user goes to 3. If nobody has to be
  // passed, the result is `current` itself.
  const auto place = goes_up ? std::partition_point(all.begin(), current - 1, goes_before)
                             : std::partition_point(current + 1, all.end(), goes_before) - 1;
  if (place != current) Move(current, place);
  return place != current;
}

// Binary search that skips unplaced users. Of the places that fit, returns the one closest to `current`, so that a user
// whose rank is unchanged does not move.
size_t UserListManagerDefaultRule::FindPlaceInBatch(const VariantArray& users, const Variant& index, size_t current) {
  // Returns `end` if there are only unplaced users in the range.
  const auto next_placed = [&](size_t from, size_t end) {
    while (from < end && unplaced_.count(users[from].AsInteger())) ++from;
    return from;
  };
  framework::Model* members = member::GetMembersModel();
  size_t first = 0, end = users.size();
  while (first < end) {
    const size_t middle = first + (end - first) / 2;
    // An unplaced user can't guide the search, so the next placed one is asked instead. If there
    // is none before `end`, or it doesn't go before the user, everything from `middle` on is ruled
    // out.
    const size_t probe = next_placed(middle, end);
    if (probe < end && CompareUser(members, users[probe], index)) {
      first = probe + 1;
    } else {
      end = middle;
    }
  }
  // Only unplaced users lie between the places that fit. With ranks 1 and 4 placed at 0 and 2 and
  // an unplaced user at 1, rank 3 fits at 1 or 2, and a `current` of 2 yields 2.
  return next_placed(first, std::max(first, current));
}

const Variant* UserListManagerDefaultRule::FindHighestPriorityUserIndex(const Variant& users, const Variant* options) {
  return FindHighestPriorityUserIndexInSortedList(users, 0, static_cast<int>(users.Size()) - 1, options);
}

// Returns true if `a` goes before `b`. The model is passed in, so that a search fetches it once
// and not for each comparison.
bool UserListManagerDefaultRule::CompareUser(framework::Model* members, const Variant& a, const Variant& b) {
  return compare_user_func_(member::GetUserInfo(members, a.AsInteger()), member::GetUserInfo(members, b.AsInteger()));
}

// ---- UserListManagerMemberList ----

UserListManagerMemberList::UserListManagerMemberList(const std::string& name)
    : rule_(std::make_unique<UserListManagerDefaultRule>(name)), key_(name) {}

int UserListManagerMemberList::FindUser(const Variant& index) const {
  return member::IndexInUserList(sorted_user_list_, index);
}

const Variant* UserListManagerMemberList::GetHighestPriorityUser(const Variant* options) const {
  return rule_->FindHighestPriorityUserIndex(sorted_user_list_, options);
}

void UserListManagerMemberList::UserAdd(const Variant& index, const Variant& user) {
  rule_->UserAdd(sorted_user_list_, index, user);
}

void UserListManagerMemberList::UserRemove(const Variant& index, const Variant& user, const int& position) {
  // The mark goes with the user. If it stayed, the rule would keep using the batch search for a
  // user who has left.
  rule_->unplaced_.erase(index.AsInteger());
  rule_->UserRemove(sorted_user_list_, index, user, position);
}

bool UserListManagerMemberList::UserUpdate(const Variant& index, const Variant& user, const int& position) {
  // Cleared before the rule runs, since the user is about to get its proper place. For the last
  // user of a batch the set is then empty, and the normal search works because all others are in
  // order.
  rule_->unplaced_.erase(index.AsInteger());
  return rule_->UserUpdate(sorted_user_list_, index, user, position);
}

// Replaces the whole set, so an empty one ends the batch.
void UserListManagerMemberList::SetUnplacedUsers(std::unordered_set<int64_t> indexes) {
  rule_->unplaced_ = std::move(indexes);
}

// The default rule keeps no state besides the order, so its lists can be updated in bulk. Any other rule, even one
// derived from it, must be called for each user.
bool UserListManagerMemberList::HasDefaultRule() const {
  const RuleBase& rule = *rule_;
  // typeid on a reference gives the type of the actual object, so a class derived from the default
  // rule compares unequal. A dynamic_cast would accept it.
  return typeid(rule) == typeid(UserListManagerDefaultRule);
}

void UserListManagerMemberList::UsersRemove(std::vector<int> positions) {
  VariantArray& users = sorted_user_list_.AsArray();
  const auto is_outside = [&](int position) { return !IsInside(users, position); };
  // Sorting brings duplicates together for std::unique, so that no user is taken out or logged
  // twice.
  std::sort(positions.begin(), positions.end());
  positions.erase(std::unique(positions.begin(), positions.end()), positions.end());
  positions.erase(std::remove_if(positions.begin(), positions.end(), is_outside), positions.end());
  if (positions.empty()) return;
  if (HasDefaultRule()) {
    for (int position : positions) {
      LogRemoval(key_, RuleBase::GetUser(users[position]));
      // Marking instead of erasing keeps the remaining positions valid, and one sweep then closes
      // all gaps. Removing positions 1 and 3 from 5, 9, 4, 7 leaves 5, 4.
      users[position] = nullptr;
    }
    const auto has_left = [](const Variant& index) { return index.IsNull(); };
    users.erase(std::remove_if(users.begin(), users.end(), has_left), users.end());
    return;
  }
  // Notes the indexes first, because each removal shifts the positions that follow.
  VariantArray leaving;
  for (int position : positions) leaving.push_back(users[position]);
  for (const Variant& index : leaving) {
    const int position = FindUser(index);  // The rule may have moved the user while it removed another.
    if (position >= 0) UserRemove(index, RuleBase::GetUser(index), position);
  }
}

void UserListManagerMemberList::UsersAdd(Variant indexes) {
  VariantArray& users = indexes.AsArray();
  if (!HasDefaultRule()) {
    for (const Variant& index : users) UserAdd(index, RuleBase::GetUser(index));
    return;
  }
  // Match the result of adding them one by one, where a later user goes before its equals.
  std::reverse(users.begin(), users.end());
  // Must use the same function as the merge below, whose searches depend on sorted input.
  member::SortUserIndexList(indexes, rule_->compare_user_func());
  // An existing element stays ahead only if it goes strictly before the new user, so new users
  // precede their equals. MergeSortedUsersToList settles ties the other way round.
  const auto goes_before = [this, members = member::GetMembersModel()](const Variant& a, const Variant& b) {
    return rule_->CompareUser(members, a, b);
  };
  Merge(sorted_user_list_.AsArray(), std::move(users), goes_before);
}

// The rule is cleared as well, because it may keep state about the users in the list.
void UserListManagerMemberList::Clear() {
  sorted_user_list_.Clear();
  rule_->Clear();
}

// Takes ownership of the rule. Null is ignored, so the list keeps a rule to call. The compare
// function of the old rule isn't carried over, and the list isn't sorted again.
void UserListManagerMemberList::SetUserListRule(std::unique_ptr<RuleBase> rule) {
  if (rule) rule_ = std::move(rule);
}

void UserListManagerMemberList::SetCompareUserFunc(RuleBase::CompareUserFunc function) {
  rule_->SetCompareUserFunc(std::move(function));
}

void UserListManagerMemberList::SeparateUsersFromList(const int& hide_switch, const RuleBase::SeparateUsersType& type,
                                                      Variant& separated) {
  // An empty list may still be null instead of an array, so it is skipped and `separated` stays as
  // it was.
  if (!sorted_user_list_.Empty()) rule_->SeparateUsersFromList(sorted_user_list_, hide_switch, type, separated);
}

void UserListManagerMemberList::MergeSortedUsersToList(const Variant& sorted) {
  rule_->MergeSortedUsersToList(sorted_user_list_, sorted);
}

void UserListManagerMemberList::BeforeHideSwitchChange() { rule_->BeforeHideSwitchChange(sorted_user_list_); }

void UserListManagerMemberList::AfterHideSwitchChange() { rule_->AfterHideSwitchChange(sorted_user_list_); }

bool UserListManagerMemberList::NeedHandleVoiceActivatedHistory() const {
  return rule_->NeedHandleVoiceActivatedHistory();
}

bool UserListManagerMemberList::NeedNotifyFirstPageSortedListChanged() const {
  return rule_->NeedNotifyFirstPageSortedListChanged();
}

void UserListManagerMemberList::OnNotifyFirstPageSortedListChangedComplete() {
  rule_->OnNotifyFirstPageSortedListChangedComplete();
}

const Variant* UserListManagerMemberList::GetFirstPageSortedUserList() const {
  return rule_->GetFirstPageSortedUserList();
}

uint16_t UserListManagerMemberList::GetSortPriority(const Variant& user) const { return rule_->GetSortPriority(user); }

InMeetingWindow::LayoutUserListRuleType UserListManagerMemberList::GetRuleType() const { return rule_->GetRuleType(); }

// The size is stored even if the rule reports no change. A result of true makes the manager
// rebuild its lists and notify.
bool UserListManagerMemberList::SetFirstPageSize(const unsigned& size) {
  first_page_size_ = size;
  return rule_->AdjustUserListForPageSizeChanged(sorted_user_list_, size);
}

}  // namespace velmo

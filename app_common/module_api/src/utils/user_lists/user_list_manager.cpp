/*
 * Keeps the users of a meeting in two sorted lists, one for those shown and one for those hidden
 * by the hide switch, and tells delegates when the lists change. Model events enter through the
 * handlers, which look up where the named users stand, place them through the rule of each list,
 * then rebuild the combined lists and notify. Positions found by a lookup hold only until a list
 * changes, so finding comes before placing. The stored hide_switch_ decides which list a user
 * belongs to, and a change of it moves users between the two.
 */
#include "module_api/utils/user_lists/user_list_manager.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <utility>

#include "framework/models/custom_layout.h"
#include "framework/models/hide_switches.h"
#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "framework/models/voice_activation.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/members/member_state.h"
#include "module_api/utils/user_lists/user_provider.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

// Returns a reference into the payload, not a copy, so the payload must outlive the use of the
// result. A null payload is read as the null Variant.
const VariantArray& UsersOf(const Variant* payload) { return (payload ? *payload : Variant::Null()).AsArray(); }

const Variant& PreviousRecord(const Variant& index) {
  return member::GetOldUserInfo(member::GetMembersModel(), index.AsInteger());
}

// The two arguments must be different objects, because a container can't insert a range of its own
// elements into itself.
void Append(const Variant& users, Variant& list) {
  const VariantArray& more = users.AsArray();
  VariantArray& all = list.AsArray();
  all.insert(all.end(), more.begin(), more.end());
}

}  // namespace

// Sets hide_switch_ directly instead of through UpdateHideSwitchValue, since there are no users to
// move yet.
UserListManager::UserListManager(framework::ViewModel* view_model) : events_(this, view_model) {
  SubscribeToModels();
  hide_switch_ = MakeHideSwitchValue();
}

void UserListManager::SubscribeToModels() {
  // This provider subscribes first, so that a page's UserSet is up to date when the manager notifies the page.
  UserProvider::InMeetingUsers();
  using Manager = UserListManager;
  // A move back to the meeting room shares the join handler, because the move to the waiting room
  // cleared the lists and they have to be filled again.
  events_.Subscribe({
      {models::members::kUsersAdded, Handler(this, &Manager::OnEventMeetingUserAdd)},
      {models::members::kUsersRemoved, Handler(this, &Manager::OnEventMeetingUserRemove)},
      {models::members::kUsersUpdated, Handler(this, &Manager::OnEventMeetingUserUpdate)},
      {models::members::kUserCacheChanged, Handler(this, &Manager::OnEventMeetingUserCacheChanged)},
      {models::members::kBeforeUserInfoChange, Handler(this, &Manager::OnEventMeetingUserInfoBeforeChange)},
      {models::members::kAfterUserInfoChange, Handler(this, &Manager::OnEventMeetingUserInfoAfterChange)},
      {models::in_meeting::kJoinCompleted, Handler(this, &Manager::OnEventJoinComplete)},
      {models::in_meeting::kLeaveCompleted, Handler(this, &Manager::OnEventLeaveComplete)},
      {models::in_meeting::kMovedToWaitingRoom, Handler(this, &Manager::OnEventSelfMoveToWaitingRoom)},
      {models::in_meeting::kMovedToMeetingRoom, Handler(this, &Manager::OnEventJoinComplete)},
      {models::in_meeting::kSwitchedToAudioMode, Handler(this, &Manager::OnEventSwitchToAudioMode)},
      {models::voice_activation::kHistoryChanged, Handler(this, &Manager::OnEventVoiceActivatedHistoryListChanged)},
      {models::hide_switches::kHideSwitchesChanged, Handler(this, &Manager::OnEventHideMeetingUserChanged)},
      {models::custom_layout::kCustomLayoutChanged, Handler(this, &Manager::OnEventCustomLayoutInfoChange)},
  });
}

// Notifies nobody and leaves hide_switch_ as it is. Pointers that the getters returned into these
// lists must not be used afterwards.
void UserListManager::Clear() {
  stream_list_.Clear();
  visible_list_.Clear();
  invisible_list_.Clear();
  user_list_.Clear();
  raw_visible_user_list_.Clear();
}

// The rule of the visible list reports whether the new page size affects the list, and delegates
// are called only then.
void UserListManager::SetFirstPageSize(const unsigned& size) {
  if (visible_list_.SetFirstPageSize(size)) OnUserListChanged();
}

// With the default rule the result points at an index inside the visible list, so it holds only
// until that list changes. It is null if no visible user qualifies.
const Variant* UserListManager::GetHighestPriorityUser(const Variant* options) const {
  return visible_list_.GetHighestPriorityUser(options);
}

const Variant* UserListManager::GetFirstPageSortedUserList() const {
  return visible_list_.GetFirstPageSortedUserList();
}

const Variant* UserListManager::GetUserInfoWithStreamId(const std::string& stream_id) const {
  return stream_list_.Has(stream_id) ? &stream_list_.Get(stream_id) : nullptr;
}

// Judges by the stored hide_switch_, so while UpdateHideSwitchValue is moving users this still
// answers for the old switch.
bool UserListManager::IsUserVisible(const Variant& user) const { return RuleBase::IsUserVisible(user, hide_switch_); }

// The set holds bare pointers and doesn't own them, so a delegate must be removed before it is
// destroyed. Adding one twice has no further effect.
void UserListManager::AddDelegate(IUserEventDelegate* delegate) {
  if (delegate) delegates_.insert(delegate);
}

void UserListManager::RemoveDelegate(IUserEventDelegate* delegate) { delegates_.erase(delegate); }

// Iterates over a copy, because a delegate may add or remove delegates, including itself.
void UserListManager::NotifyDelegates(const std::function<void(IUserEventDelegate&)>& notify) {
  for (IUserEventDelegate* delegate : std::set(delegates_)) {
    // An earlier delegate in this round may have removed this one, and its pointer may then
    // dangle, so the live set is asked again. A delegate added during the round is first called in
    // the next one.
    if (delegates_.count(delegate)) notify(*delegate);
  }
}

// ---- Events of the members model ----

void UserListManager::InitUserList() {
  SubscribeToModels();
  const Variant users = member::GetUserIndexList();
  // Uses the same path as an add event, so a refill places users by the same rules. If the meeting
  // has no members, no delegate is notified.
  OnEventMeetingUserAdd(&users);
}

// UserAddForType calls the hooks for each user before OnUserListChanged runs, so those hooks see
// the two sorted lists updated but the combined lists still old.
void UserListManager::OnEventMeetingUserAdd(const Variant* payload) {
  const VariantArray& users = UsersOf(payload);
  OnEventAddUser(users);
  UserAddForType(users);
  if (!users.empty()) OnUserListChanged();
}

void UserListManager::OnEventMeetingUserRemove(const Variant* payload) {
  const VariantArray& users = UsersOf(payload);
  OnEventRemoveUser(users);
  UserRemoveForType(users);
  OnUserListChanged();
  // Runs last, so the hook sees the rebuilt lists. It is called for each index in the payload,
  // even one that was in neither list.
  for (const Variant& index : users) OnUserRemove(RuleBase::GetUser(index));
}

void UserListManager::OnEventMeetingUserUpdate(const Variant* payload) {
  const VariantArray& users = UsersOf(payload);
  OnEventUpdateUser(users);
  UserUpdateForType(users);
}

void UserListManager::UserAddForType(const VariantArray& users) {
  // PlaceUsers gets a copy, so `found` still tells below where each user stood before the change.
  // There a negative position means that the user was in neither list.
  const std::vector<Found> found = FindUsers(users, kUserAdded);
  PlaceUsers(found);
  for (const Found& user : found) {
    const Variant& previous = user.position < 0 ? Variant::Null() : PreviousRecord(user.index);
    const Variant& record = RuleBase::GetUser(user.index);
    // An add event can name a user who is already listed. If the model has an old record for that
    // user, this is reported as an update.
    if (previous.IsMap()) {
      OnUserUpdate(previous, record);
    } else {
      OnUserAdd(record);
    }
  }
}

void UserListManager::UserRemoveForType(const VariantArray& users) { TakeOut(FindUsers(users, kUserRemoved)); }

void UserListManager::UserUpdateForType(const VariantArray& users) {
  // Used for a user who was in neither list, so that the stream comparison and OnUserUpdate get a
  // map instead of null. It is static because `previous` only refers to it.
  static const Variant kNoRecord(VariantType::kMap);
  const std::vector<Found> found = FindUpdatedUsers(users, /*add_if_missing=*/true);
  bool changed = PlaceUsers(found);
  for (const Found& user : found) {
    const Variant& record = RuleBase::GetUser(user.index);
    if (record.Empty()) continue;
    const Variant& previous = user.position < 0 ? kNoRecord : PreviousRecord(user.index);
    // A new stream counts as a list change even if the order stays the same, so that delegates get
    // the full notification.
    if (previous.GetString("stream") != record.GetString("stream")) {
      VELMO_LOG(Trace) << "stream changed, user_id: " << record.GetString("user_id");
      changed = true;
    }
    OnUserUpdate(previous, record);
  }
  NotifyUpdate(changed);
}

// Speaking doesn't make anyone a member, so users in neither list are dropped instead of added.
// OnUserUpdate isn't called here either, only the order is reconsidered.
void UserListManager::UserVoiceActivateUpdateForType(const VariantArray& users) {
  NotifyUpdate(PlaceUsers(FindUpdatedUsers(users, /*add_if_missing=*/false)));
}

// The first page may need a notification even if neither list changed. OnUserListChanged ends with
// the same first page check, so one of the two calls is enough.
void UserListManager::NotifyUpdate(bool changed) {
  if (changed) {
    OnUserListChanged();
  } else {
    NotifyFirstPageSortedListChangedIfNeed();
  }
}

// Handles one user and returns whether the lists changed, but notifies nobody, which is left to
// the caller. `previous` stays untouched if the user was in neither list, and both outputs do if
// the user is filtered out.
bool UserListManager::DoUserUpdateForType(const Variant& index, Variant* previous, Variant* user, bool add_if_missing) {
  const std::vector<Found> found = FindUpdatedUsers({index}, add_if_missing);
  if (found.empty()) return false;
  if (previous && found[0].position >= 0) *previous = PreviousRecord(index);
  const bool changed = PlaceUsers(found);
  if (user) *user = RuleBase::GetUser(index);
  return changed;
}

// ---- Finding and placing ----

int UserListManager::FindUser(const Variant& index, bool& visible) const {
  // The position refers to the list that `visible` names. If the user is in neither list, the
  // result is negative and `visible` is false.
  const int position = visible_list_.FindUser(index);
  visible = position >= 0;
  return visible ? position : invisible_list_.FindUser(index);
}

// Returns the users that need handling, without duplicates.
std::vector<UserListManager::Found> UserListManager::FindUsers(const VariantArray& users, UserEventType type) {
  std::vector<Found> found;
  std::unordered_map<int64_t, size_t> order;  // Maps a user index to its position in `found`.
  for (const Variant& index : users) {
    if (!NeedHandleForType(type, RuleBase::GetUser(index))) continue;
    // emplace fails for an index seen before, so the first mention counts. Users 7, 3, 7 give two
    // entries, 7 at place 0 and 3 at place 1.
    if (order.emplace(index.AsInteger(), found.size()).second) found.push_back({index});
  }
  // A direct search is enough for one user, while for several it would go through the lists again
  // for each.
  if (found.size() <= 1) {
    for (Found& user : found) user.position = FindUser(user.index, user.visible);
    return found;
  }
  // Find all positions in a single pass over each list.
  for (const bool visible : {true, false}) {
    // Counting restarts for each list. With 5, 9, 4 visible and 7 invisible, user 4 gets position
    // 2 with visible true, and user 7 gets position 0 with visible false.
    int position = 0;
    for (const Variant& index : GetMemberListPtr(visible)->GetSortedUserList().AsArray()) {
      const auto named = order.find(index.AsInteger());
      if (named != order.end()) found[named->second] = {index, position, visible};
      ++position;
    }
  }
  return found;
}

std::vector<UserListManager::Found> UserListManager::FindUpdatedUsers(const VariantArray& users, bool add_if_missing) {
  std::vector<Found> found = FindUsers(users, kUserUpdated);
  const auto is_missing = [](const Found& user) { return user.position < 0; };
  for (const Found& user : found) {
    if (!is_missing(user)) continue;
    VELMO_LOG(Trace) << "can not find user :" << RuleBase::GetUser(user.index).GetString("user_id") << " in list"
                     << user.visible;
  }
  // Missing users who are kept have a negative position, which makes UserUpdate add them.
  if (!add_if_missing) found.erase(std::remove_if(found.begin(), found.end(), is_missing), found.end());
  return found;
}

// Inserts or moves the users, and returns whether the lists changed.
bool UserListManager::PlaceUsers(std::vector<Found> users) {
  // Users for whom no new placing is needed are dropped from this copy and stay where they are in
  // the lists.
  const auto stays = [this](const Found& user) {
    return !NeedUpdateUserIndexMap(kUserAdded, RuleBase::GetUser(user.index));
  };
  users.erase(std::remove_if(users.begin(), users.end(), stays), users.end());
  if (users.size() == 1) {
    const Found& user = users[0];
    return UserUpdate(user.index, RuleBase::GetUser(user.index), user.position, user.visible);
  }
  // The bulk path below bypasses the calls for single users, so both lists must have the default
  // rule.
  if (!visible_list_.HasDefaultRule() || !invisible_list_.HasDefaultRule()) return PlaceUsersOneByOne(users);

  Variant visible, invisible;
  for (const Found& user : users) {
    (IsUserVisible(RuleBase::GetUser(user.index)) ? visible : invisible).Add(user.index);
  }
  // All users of the batch leave before any is put back. Their records may have changed, and the
  // binary searches of the merge need the remaining list to be in order.
  TakeOut(users);
  visible_list_.UsersAdd(std::move(visible));
  invisible_list_.UsersAdd(std::move(invisible));
  // The other users kept their order, so the lists are unchanged if each of these is back at its old position.
  return !std::all_of(users.begin(), users.end(), [this](const Found& user) {
    // A negative position means that the user is new to the lists, which is a change in itself. An
    // empty batch yields false, because all_of holds for no users.
    return user.position >= 0 && GetMemberListPtr(user.visible)->GetSortedUserList()[user.position] == user.index;
  });
}

// A client's rule may keep state of its own, so it gets the same calls as if each user had changed alone.
bool UserListManager::PlaceUsersOneByOne(const std::vector<Found>& users) {
  for (const bool visible : {true, false}) {
    std::unordered_set<int64_t> unplaced;
    for (const Found& user : users) {
      // These users still stand where their old records put them, so a binary search must not
      // compare with them. Each loses this mark when the list updates or removes it.
      if (user.position >= 0 && user.visible == visible) unplaced.insert(user.index.AsInteger());
    }
    GetMemberListPtr(visible)->SetUnplacedUsers(std::move(unplaced));
  }
  bool changed = false;
  for (const Found& user : users) {
    // Placing the earlier users may have shifted this one, so the position from the first lookup
    // is out of date.
    const int position = user.position < 0 ? -1 : GetMemberListPtr(user.visible)->FindUser(user.index);
    // Uses |= because a short-circuiting || would skip UserUpdate for the rest once one user has
    // changed.
    changed |= UserUpdate(user.index, RuleBase::GetUser(user.index), position, user.visible);
  }
  // Ends the batch. A leftover mark would make later searches skip that user and keep using the
  // batch search.
  for (const bool visible : {true, false}) GetMemberListPtr(visible)->SetUnplacedUsers({});
  return changed;
}

// Collects the positions for each list and hands them over in one call, because a single removal
// would shift the positions after it. Users with a negative position are skipped.
void UserListManager::TakeOut(const std::vector<Found>& users) {
  for (const bool visible : {true, false}) {
    std::vector<int> positions;
    for (const Found& user : users) {
      if (user.position >= 0 && user.visible == visible) positions.push_back(user.position);
    }
    GetMemberListPtr(visible)->UsersRemove(std::move(positions));
  }
}

// `position` and `visible` say where the user stands now, and `user` decides where it belongs. If
// someone at visible position 3 turns video off while kHideWithoutVideo is set, they are removed
// from there and added to the invisible list.
bool UserListManager::UserUpdate(const Variant& index, const Variant& user, int position, bool visible) {
  const bool is_visible = IsUserVisible(user);
  UserListManagerMemberList* list = GetMemberListPtr(is_visible);
  if (position >= 0 && is_visible == visible) return list->UserUpdate(index, user, position);
  if (position >= 0) UserRemove(index, user, position, visible);
  list->UserAdd(index, user);
  return true;
}

void UserListManager::UserRemove(const Variant& index, const Variant& user, int position, bool visible) {
  GetMemberListPtr(visible)->UserRemove(index, user, position);
}

UserListManagerMemberList* UserListManager::GetMemberListPtr(bool visible) {
  return visible ? &visible_list_ : &invisible_list_;
}

// The first call copies the function and the second may move it, so their order matters. Users
// already listed aren't sorted again, while later searches assume the new order, so call this
// while the lists are empty.
void UserListManager::SetCompareUserFunc(RuleBase::CompareUserFunc function) {
  visible_list_.SetCompareUserFunc(function);
  invisible_list_.SetCompareUserFunc(std::move(function));
}

// ---- Events of the other models ----

void UserListManager::OnEventJoinComplete(const Variant* payload) {
  VELMO_LOG(Trace) << "join complete";
  Clear();
  UpdateHideSwitchValue();  // It depends on the meeting. The lists are empty, so this moves no users.
  InitUserList();
}

// The hide switch isn't recomputed, unlike on joining. Clear is silent, so if there are members,
// delegates hear only of the refilled lists.
void UserListManager::OnEventMeetingUserCacheChanged(const Variant* payload) {
  VELMO_LOG(Trace) << "meeting user cache changed";
  Clear();
  InitUserList();
}

void UserListManager::OnEventLeaveComplete(const Variant* payload) { Clear(); }
void UserListManager::OnEventSelfMoveToWaitingRoom(const Variant* payload) { Clear(); }

void UserListManager::OnEventVoiceActivatedHistoryListChanged(const Variant* payload) {
  // Only the rule of the visible list is asked, as it decides whether speaking affects the order.
  if (!visible_list_.NeedHandleVoiceActivatedHistory()) return;
  VariantArray users;
  for (const Variant& speaker : UsersOf(payload)) {
    if (speaker.Has("user_index")) users.push_back(speaker.Get("user_index"));
  }
  if (!users.empty()) UserVoiceActivateUpdateForType(users);
}

// Audio mode, custom layout and the hide settings all feed MakeHideSwitchValue, so these three
// events just recompute it.
void UserListManager::OnEventSwitchToAudioMode(const Variant* payload) { UpdateHideSwitchValue(); }
void UserListManager::OnEventHideMeetingUserChanged(const Variant* payload) { UpdateHideSwitchValue(); }
void UserListManager::OnEventCustomLayoutInfoChange(const Variant* payload) { UpdateHideSwitchValue(); }

// ---- The hide switch ----

void UserListManager::UpdateHideSwitchValue() {
  if (ignore_hide_switch_) return;
  const int hide_switch = MakeHideSwitchValue();
  if (hide_switch == hide_switch_) {
    VELMO_LOG(Trace) << "hide_switch not changed: " << hide_switch;
    return;
  }
  BeforeHideSwitchChange();
  const bool moved = MoveUsersWhenHideSwitchChanged(hide_switch);
  // Stored only after the move, which compares the old value with the new one, and before the
  // notifications, so that delegates who call IsUserVisible get answers for the new switch.
  hide_switch_ = hide_switch;
  if (!moved) return;
  AfterHideSwitchChange();
  OnUserListChanged();
}

int UserListManager::MakeHideSwitchValue() const {
  const bool is_audio_mode = member::IsForceAudioMode();
  const bool is_custom_layout = inmeeting::IsCustomLayoutMeeting();
  // Either mode turns hiding off, and the value 0 makes every user visible.
  if (is_audio_mode || is_custom_layout) {
    VELMO_LOG(Trace) << "hide_switch not effect, is_audio_mode: " << is_audio_mode
                     << ", is_custom_layout: " << is_custom_layout;
    return 0;
  }
  return (inmeeting::NeedHideNoVideoMeetingUser() ? RuleBase::kHideWithoutVideo : 0) |
         (inmeeting::NeedHideSelf() ? RuleBase::kHideSelf : 0);
}

// Moves users between the lists according to the new switch. The moved users are already sorted, so a merge suffices.
bool UserListManager::MoveUsersWhenHideSwitchChanged(int hide_switch) {
  // Going from kHideSelf to kHideWithoutVideo, `added` is kHideWithoutVideo and `removed` is
  // kHideSelf, so both lists are searched.
  const int added = hide_switch & ~hide_switch_;
  const int removed = hide_switch_ & ~hide_switch;
  VELMO_LOG(Trace) << "hide_switch: " << hide_switch_ << " -> " << hide_switch << ", added: " << added
                   << ", removed: " << removed;

  Variant to_hide, to_show;
  // An added bit can only hide users and a removed bit can only show them, so each bit set
  // concerns one list. The test uses the whole new switch, because a user freed by one bit may
  // still be hidden by the other.
  if (added != 0) visible_list_.SeparateUsersFromList(hide_switch, RuleBase::kSeparateHidden, to_hide);
  if (removed != 0) invisible_list_.SeparateUsersFromList(hide_switch, RuleBase::kSeparateVisible, to_show);
  // Merging starts after both separations, so users who have just moved aren't examined again in
  // their new list.
  visible_list_.MergeSortedUsersToList(to_show);
  invisible_list_.MergeSortedUsersToList(to_hide);
  return !to_show.Empty() || !to_hide.Empty();
}

// ---- Rebuilding the lists that the getters return ----

void UserListManager::OnUserListChanged() {
  // Comes before the notifications, so that a delegate who reads the combined lists gets the new
  // ones.
  UpdateUserIndexList();
  NotifyDelegates([this](IUserEventDelegate& it) { it.OnVisibleUserListChanged(&visible_list_.GetSortedUserList()); });
  NotifyFirstPageSortedListChangedIfNeed();
}

void UserListManager::NotifyFirstPageSortedListChangedIfNeed() {
  if (!visible_list_.NeedNotifyFirstPageSortedListChanged()) return;
  NotifyDelegates(
      [this](IUserEventDelegate& it) { it.OnFirstPageSortedUserListChanged(GetFirstPageSortedUserList()); });
  // Reported only after the delegates were called, so the rule doesn't take the change as
  // delivered too early.
  visible_list_.OnNotifyFirstPageSortedListChangedComplete();
}

// Visible users come first: 4, 9 visible and 2 invisible give 4, 9, 2. Self is added only if both
// lists are empty.
void UserListManager::UpdateUserIndexList() {
  UpdateVisibleUserIndexList();
  const Variant& visible = visible_list_.GetSortedUserList();
  const Variant& invisible = invisible_list_.GetSortedUserList();
  user_list_.Clear();
  Append(visible, user_list_);
  Append(invisible, user_list_);
  VELMO_LOG(Trace) << "users: " << user_list_.Size() << ", visible: " << visible.Size()
                   << ", invisible: " << invisible.Size();
  AddSelfIfListEmpty(user_list_);
}

void UserListManager::UpdateVisibleUserIndexList() {
  raw_visible_user_list_.Clear();
  Append(visible_list_.GetSortedUserList(), raw_visible_user_list_);
  // Remembers that self is only a fallback here. If self is alone and hidden, the raw visible list
  // gets self and the flag is true, while user_list_ already has self from the invisible list.
  add_self_when_visible_list_empty_ = AddSelfIfListEmpty(raw_visible_user_list_);
}

// Returns true only if self was added. Without an index for self the list stays empty.
bool UserListManager::AddSelfIfListEmpty(Variant& users) const {
  if (!users.Empty()) return false;
  const Variant self = GetSelfUserIndex();
  if (self.IsNull()) {
    VELMO_LOG(Notice) << this << " self_user_index is null";
    return false;
  }
  users.Add(self);
  return true;
}

Variant UserListManager::GetSelfUserIndex() const { return member::GetUserIndex(member::GetSelfUserID()); }

}  // namespace velmo

/*
 * Keeps a filtered, sorted list of meeting members in step with the members model and searches it
 * by nickname or pinyin. Model events carry user indexes; the handlers look up the records, filter
 * them, change the list and then tell the listener, after which the running searches are repeated.
 * user_index_set_ holds the same indexes as members_ for quick look-up, and the two must change
 * together. Events are ignored until Activate() has been called, which also loads the list.
 */
#include "module_api/utils/user_lists/members_filter_manager.h"

#include <algorithm>
#include <numeric>
#include <set>
#include <string_view>
#include <tuple>
#include <utility>

#include "framework/models/members.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/text/pinyin.h"
#include "module_api/utils/text/wide_text.h"
#include "module_api/utils/user_lists/user_provider.h"
#include "util/convert.h"
#include "util/stringhelp.h"
#include "windows/text.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int64_t kNoExtra = -1;

// Each weight exceeds the sum of those after it, so a higher role outranks any combination of
// lower ones: a host has 8, a co-host who is also a bot only 6.
constexpr std::pair<const char*, int> kRoleWeights[] = {{"self", 16}, {"host", 8}, {"co_host", 4}, {"is_bot", 2}};

int MemberRoleWeight(const Variant& user) {
  int weight = 0;
  for (const auto& [key, value] : kRoleWeights) {
    if (user[key].AsBoolean()) weight += value;
  }
  return weight;
}

// Returns a key that is smaller for users who come first. The key refers to `user`, which must outlive it.
auto DefaultSortKey(const Variant& user) {
  // The weight is negated because a smaller key comes first. Among equal weights the earlier join
  // time wins, and the user id settles what is left, so that the order does not depend on the
  // order of events.
  return std::tuple(-MemberRoleWeight(user), user.GetUint64("join_time"), std::string_view(user.GetCStr("user_id")));
}

bool DefaultCompareMembers(const Variant& a, const Variant& b) { return DefaultSortKey(a) < DefaultSortKey(b); }

const Variant& RecordOf(int64_t index) { return member::GetUserInfo(member::GetMembersModel(), index); }

// A missing payload gives an empty list, and elements that are not integers are skipped, so
// handlers need no checks of their own.
std::vector<int64_t> IndexesIn(const Variant* payload) {
  std::vector<int64_t> indexes;
  if (!payload) return indexes;
  for (const Variant& index : payload->AsArray()) {
    if (index.IsInteger()) indexes.push_back(index.AsInteger());
  }
  return indexes;
}

bool IsAscii(const std::string& text) {
  return std::all_of(text.begin(), text.end(), [](char c) { return (c & 0x80) == 0; });
}

// Unlike util::convert::ToLower(), also converts letters beyond A to Z.
std::string ToLowerUtf8(const std::string& text) {
  if (IsAscii(text)) return util::convert::ToLower(text);
  // CharLowerBuffW works on UTF-16 units in place, so the text has to be converted there and back.
  // ASCII text took the short way above.
  std::u16string units = system::Utf8ToUnicode(text);
  windows::CharLowerBuffW(units.data(), static_cast<uint32_t>(units.size()));
  // Without this, a nickname written with the final form would not match a keyword typed in
  // capitals, because the two are lowered separately.
  std::replace(units.begin(), units.end(), u'ς', u'σ');  // Both have the same capital.
  return util::stringhelp::UnicodeToUtf8(units);
}

// Returns `name` in pinyin with "v" for "ü", one line for each combination of its characters' readings.
std::string AllPinyin(const std::string& name) {
  // Once a long name has so many combinations, its remaining characters get only their first reading.
  constexpr size_t kEnough = 64;
  // Starts with one empty string, because each step extends the existing strings. An empty set
  // would stay empty.
  std::set<std::string> all = {""};
  const auto characters = GetPinyinCandidates(name, /*keep_tone=*/false, /*use_placeholder=*/false, /*placeholder=*/"");
  for (const PinyinEntry& character : *characters) {
    std::set<std::string> longer;
    for (const std::string& reading : character.candidates) {
      // Combines every string so far with this reading. Two characters with two distinct readings
      // each can give 2 * 2 = 4 strings; the set drops duplicates.
      for (const std::string& pinyin : all) longer.insert(pinyin + reading);
      // Checked only after a reading has been added to all strings, so none of them loses a
      // character. The result can therefore exceed kEnough.
      if (longer.size() >= kEnough) break;
    }
    all = std::move(longer);
  }
  return util::stringhelp::ReplaceAll(util::stringhelp::Join({all.begin(), all.end()}, "\n"), "u:", "v");
}

}  // namespace

// Prepares the texts that DoSearch() compares, so that a search does no conversion for each
// member. They are copies, so ReloadNames() must rebuild them when a record gets a new name.
// `pinyin` is computed from `lower_nickname`, which must be initialized first.
MembersFilterManager::Member::Member(int64_t index, const Variant& user)
    : index(index),
      lower_nickname(ToLowerUtf8(user.GetString("nickname"))),
      pinyin(user.Has("nickname_pinyin") ? util::convert::ToLower(user.GetString("nickname_pinyin"))
                                         : ConvertChineseToPinyin(lower_nickname, /*first_reading=*/true)) {
  // The line break keeps a keyword from matching across the end of one spelling and the start of
  // the next.
  if (!IsAscii(lower_nickname)) pinyin += "\n" + AllPinyin(lower_nickname);
}

MembersFilterManager::MembersFilterManager(std::string identifier, framework::ViewModel* view_model)
    : identifier_(std::move(identifier)), events_(this, view_model) {
  VELMO_LOG(Trace) << identifier_ << " created";
  SubscribeToModel();
}

void MembersFilterManager::SubscribeToModel() {
  // This provider subscribes first, so that a page's UserSet is up to date when the manager notifies the page.
  UserProvider::InMeetingUsers();
  using Self = MembersFilterManager;
  events_.Subscribe({
      {models::members::kUsersAdded, Handler(this, &Self::OnEventMeetingUserAdd)},
      {models::members::kUsersRemoved, Handler(this, &Self::OnEventMeetingUserRemove)},
      {models::members::kUsersUpdated, Handler(this, &Self::OnEventMeetingUserUpdate)},
      {models::members::kUserCacheChanged, Handler(this, &Self::OnEventMeetingUserCacheChanged)},
      {models::members::kUsersRefreshed, Handler(this, &Self::OnEventMeetingUserRefreshed)},
  });
}

MembersFilterManager::~MembersFilterManager() { VELMO_LOG(Trace) << identifier_ << " destroyed"; }

// Binds events_ to this object first and leaves the copying of the state to the assignment
// operator.
MembersFilterManager::MembersFilterManager(const MembersFilterManager& other) : events_(this) { *this = other; }

MembersFilterManager& MembersFilterManager::operator=(const MembersFilterManager&) = default;

const std::string& MembersFilterManager::Identifier() { return identifier_; }

// The listener and the flag must be set before ResetAllData(), because the add handler returns
// early while inactive and the notification needs the listener. The listener thus gets its first
// list during this call.
void MembersFilterManager::Activate(IMembersProviderListener* listener) {
  if (activated_) VELMO_LOG(Trace) << identifier_ << " is already active";
  SubscribeToModel();
  listener_ = listener;
  activated_ = true;
  ResetAllData();
}

// Leaves the old list in place, since the next Activate() rebuilds it. The searches are dropped,
// so they do not start again then.
void MembersFilterManager::Deactivate() {
  listener_ = nullptr;
  activated_ = false;
  search_keywords_.clear();
}

void MembersFilterManager::NeedSendMembersUpdate() { NotifyMembersUpdate(); }

void MembersFilterManager::SetFilterUserFunc(FilterUserFunc filter) {
  filter_user_func_ = std::move(filter);
  // The list has to be read anew from the model, because users rejected by the previous filter are
  // not in members_.
  if (activated_) ResetAllData();
}

void MembersFilterManager::SetCompareUserFunc(CompareUserFunc compare) {
  compare_user_func_ = std::move(compare);
  if (!activated_) return;
  std::vector<NewUser> users;
  // A new order does not change who is listed, so the current indexes are enough. Users that the
  // new comparison finds equal keep their present order.
  for (const Member& member : members_) users.push_back({member.index, &RecordOf(member.index)});
  Fill(users);
  NotifyMembersUpdate();
}

uint64_t MembersFilterManager::GetUserCount() const { return members_.size(); }

void MembersFilterManager::GetUserIndexList(Variant* indexes) const {
  if (indexes) *indexes = Indexes();
}

void MembersFilterManager::ClearAll() {
  members_.clear();
  user_index_set_.clear();
}

void MembersFilterManager::ResetAllData() {
  ClearAll();
  const auto indexes = ReadModelAnswer<Variant>(models::members::kGetUserIndexes, VariantArray{});
  // Makes the add handler notify even if no user is accepted. Otherwise the listener would keep
  // showing the old list after it became empty.
  need_notify_ = true;
  OnEventMeetingUserAdd(&indexes);
}

// ---- Searching ----

void MembersFilterManager::StartSearch(const std::string& keyword, const std::string& search_token) {
  if (!activated_) {
    VELMO_LOG(Error) << " should not search before activate";
    return;
  }
  if (!listener_) {
    VELMO_LOG(Error) << " listener should not be null";
    return;
  }
  VELMO_LOG(Trace) << identifier_ << " starts search " << search_token;
  // The search stays registered and is repeated after each list notification until it is
  // cancelled. Reusing a token replaces its keyword. It is stored before the search runs, so the
  // listener can already cancel it while receiving the result.
  search_keywords_[search_token] = keyword;
  DoSearch(keyword, search_token);
}

void MembersFilterManager::CancelSearch(const std::string& search_token) {
  if (search_keywords_.erase(search_token) != 0) VELMO_LOG(Trace) << identifier_ << " cancels search " << search_token;
}

void MembersFilterManager::DoSearch(const std::string& keyword, const std::string& search_token) {
  if (!listener_) return;
  // Must be lowered in the same way as the nicknames. An empty keyword is found in every text and
  // so matches all members.
  const std::string lower_keyword = ToLowerUtf8(keyword);
  VariantArray matches;
  for (const Member& member : members_) {
    if (member.lower_nickname.find(lower_keyword) != std::string::npos ||
        member.pinyin.find(lower_keyword) != std::string::npos) {
      matches.emplace_back(member.index);
    }
  }
  // The listener gets copies, which stay valid if it destroys this object.
  listener_->OnSearchResult(std::string(identifier_), matches, std::string(search_token), kNoExtra);
}

// ---- Member events ----

void MembersFilterManager::OnEventMeetingUserAdd(const Variant* indexes) {
  if (!activated_) return;
  std::set<int64_t> already_listed;
  std::vector<NewUser> added;
  for (int64_t index : IndexesIn(indexes)) {
    // A listed user is neither filtered again nor moved here; only the stored names are reloaded.
    if (user_index_set_.count(index) != 0) {
      already_listed.insert(index);
      continue;
    }
    const Variant& user = RecordOf(index);
    if (!Accepts(user)) continue;
    // Marks the index at once, so that a second mention in the same event does not list the user
    // twice.
    user_index_set_.insert(index);
    added.push_back({index, &user});
  }
  ReloadNames(already_listed);  // Adding a user again replaces the record in the model.
  // A reset has to notify even without additions, and need_notify_ carries that request.
  if (added.empty() && !need_notify_) return;
  VELMO_LOG(Trace) << identifier_ << " adds " << added.size() << " users";
  Insert(std::move(added));
  NotifyMembersUpdate();
}

void MembersFilterManager::OnEventMeetingUserRemove(const Variant* indexes) {
  if (!activated_) return;
  std::set<int64_t> removed;
  for (int64_t index : IndexesIn(indexes)) {
    // erase() tells whether the user was listed, so the removal of users whom the filter had
    // rejected causes no notification.
    if (user_index_set_.erase(index) != 0) removed.insert(index);
  }
  if (removed.empty()) return;
  VELMO_LOG(Trace) << identifier_ << " removes " << removed.size() << " users";
  Erase(removed);
  NotifyMembersUpdate();
}

// All changed users are taken out before any is put back, so that the rest of the list is sorted during insertion.
void MembersFilterManager::OnEventMeetingUserUpdate(const Variant* indexes) {
  if (!activated_) return;
  std::set<int64_t> removed, seen;
  std::vector<NewUser> added;
  // Backwards, because the last mention of an index decides its place among equal users.
  const std::vector<int64_t> changed = IndexesIn(indexes);
  // For {5, 7, 5} this visits 5 and 7 and skips the first 5. The reversal below turns {5, 7} into
  // {7, 5}, the order of the last mentions.
  for (auto index = changed.rbegin(); index != changed.rend(); ++index) {
    if (!seen.insert(*index).second) continue;
    // Taken out before the filter is asked, so a user who no longer passes leaves the list, and
    // one who passes for the first time enters it.
    if (user_index_set_.erase(*index) != 0) removed.insert(*index);
    const Variant& user = RecordOf(*index);
    if (!Accepts(user)) continue;
    user_index_set_.insert(*index);
    added.push_back({*index, &user});
  }
  if (removed.empty() && added.empty()) return;
  VELMO_LOG(Trace) << identifier_ << " updates " << seen.size() << " users";
  std::reverse(added.begin(), added.end());
  // Must come before Insert(): its binary search compares the current records, and changed users
  // still in their old places could break the sorted order it relies on.
  Erase(removed);
  Insert(std::move(added));
  NotifyMembersUpdate();
}

void MembersFilterManager::OnEventMeetingUserCacheChanged(const Variant*) {
  if (activated_) ResetAllData();
}

// This event does not change the list, but it may bring new names that the next search must see.
void MembersFilterManager::OnEventMeetingUserRefreshed(const Variant* indexes) {
  if (!activated_) return;
  const std::vector<int64_t> list = IndexesIn(indexes);
  ReloadNames(std::set<int64_t>(list.begin(), list.end()));
}

// ---- The list ----

bool MembersFilterManager::Accepts(const Variant& user) const { return !filter_user_func_ || filter_user_func_(user); }

// Replaces the list with `users`, sorted. Equal users keep their order.
void MembersFilterManager::Fill(const std::vector<NewUser>& users) {
  // The default keys are computed once for each user instead of in every comparison.
  std::vector<decltype(DefaultSortKey(Variant()))> keys;
  // With a custom comparison `keys` stays empty, and the comparator below does not read it.
  if (!compare_user_func_) {
    for (const NewUser& user : users) keys.push_back(DefaultSortKey(*user.record));
  }
  // Sorts positions instead of users, so that one number leads to both the key and the record.
  // Keys 3, 1, 2 give the order 1, 2, 0.
  std::vector<size_t> order(users.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
    return compare_user_func_ ? compare_user_func_(*users[a].record, *users[b].record) : keys[a] < keys[b];
  });

  members_.clear();
  members_.reserve(users.size());
  // Members are built only after sorting, because each one involves a pinyin conversion and would
  // be costly to move about.
  for (size_t i : order) members_.emplace_back(users[i].index, *users[i].record);
}

// Each user goes in front of the equal users that are already listed or come earlier in `users`.
void MembersFilterManager::Insert(std::vector<NewUser> users) {
  if (members_.empty()) {
    // Reversing gives the same result as inserting one by one. If A and B are equal, single
    // insertion puts B in front of A, and the stable sort of {B, A} keeps that order.
    std::reverse(users.begin(), users.end());
    Fill(users);
    return;
  }
  for (const NewUser& user : users) {
    // Finds the first listed user who does not come before the new one, which is the place in
    // front of its equals. This holds only while members_ is sorted by the current records.
    const auto place = std::partition_point(members_.begin(), members_.end(), [&](const Member& member) {
      const Variant& listed = RecordOf(member.index);
      return compare_user_func_ ? compare_user_func_(listed, *user.record)
                                : DefaultCompareMembers(listed, *user.record);
    });
    // Inserting invalidates iterators into members_, so each user needs a new search.
    members_.emplace(place, user.index, *user.record);
  }
}

// Removes all users in one pass over the list. Like Insert(), it leaves user_index_set_ to the
// caller.
void MembersFilterManager::Erase(const std::set<int64_t>& indexes) {
  const auto is_erased = [&indexes](const Member& member) { return indexes.count(member.index) != 0; };
  members_.erase(std::remove_if(members_.begin(), members_.end(), is_erased), members_.end());
}

void MembersFilterManager::ReloadNames(const std::set<int64_t>& indexes) {
  if (indexes.empty()) return;
  for (Member& member : members_) {
    // Replaces the stored names in place; the member keeps its position.
    if (indexes.count(member.index) != 0) member = Member(member.index, RecordOf(member.index));
  }
}

VariantArray MembersFilterManager::Indexes() const {
  VariantArray indexes;
  indexes.reserve(members_.size());
  for (const Member& member : members_) indexes.emplace_back(member.index);
  return indexes;
}

void MembersFilterManager::NotifyMembersUpdate() {
  // Cleared even if nobody is listening, so that a pending request does not outlast this call.
  need_notify_ = false;
  if (!activated_ || !listener_) return;
  // The listener may destroy this object from within its callback. After each callback, `alive`
  // must be checked before any member is used again.
  const auto alive = life_.weak_from_this();
  listener_->OnMembersUpdate(std::string(identifier_), Indexes(), kNoExtra);
  if (alive.expired()) return;

  // Works on a copy, because the listener may start or cancel searches meanwhile, which would
  // invalidate the iteration. A search cancelled during the loop can therefore still report once.
  // If the listener deactivates the manager, DoSearch() finds no listener and returns.
  const auto searches = search_keywords_;
  for (const auto& [token, keyword] : searches) {
    DoSearch(keyword, token);
    if (alive.expired()) return;
  }
}

}  // namespace velmo

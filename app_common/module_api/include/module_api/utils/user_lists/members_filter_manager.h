#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/user_lists/members_provider.h"

namespace velmo {

// Keeps a filtered, ordered list of the meeting's participants up to date, and searches it by nickname or pinyin:
//
//   MembersFilterManager speakers("speakers");
//   speakers.SetFilterUserFunc([](const Variant& user) { return user.GetBoolean("audio"); });
//   speakers.Activate(&listener);
//   speakers.StartSearch("tom", "search_box");
//
// A search ignores case, and finds a Chinese name by any reading of its characters, with "v" for "ü".
//
// The listener is called synchronously, with -1 as `extra`. From a callback it may search, cancel, deactivate or
// destroy the manager. Main thread only.
class VELMO_EXPORT MembersFilterManager : public IMembersProvider {
 public:
  using FilterUserFunc = std::function<bool(const Variant& user)>;
  using CompareUserFunc = std::function<bool(const Variant& a, const Variant& b)>;

  // If the derived class is a view model, pass it as `view_model`. ViewModel must then come before
  // MembersFilterManager in its list of base classes.
  explicit MembersFilterManager(std::string identifier, framework::ViewModel* view_model = nullptr);

  virtual ~MembersFilterManager();

  // A copy has the same list and listener, but follows member events only once it is activated. Assignment copies the
  // list and the listener too, and leaves the subscriptions of both managers unchanged.
  MembersFilterManager(const MembersFilterManager& other);
  MembersFilterManager& operator=(const MembersFilterManager& other);

  // IMembersProvider:
  const std::string& Identifier() override;
  void Activate(IMembersProviderListener* listener) override;
  void Deactivate() override;
  void NeedSendMembersUpdate() override;
  void StartSearch(const std::string& keyword, const std::string& search_token) override;
  void CancelSearch(const std::string& search_token) override;

  // Sets which users are listed. An empty function lists everybody. An active provider reloads and notifies.
  void SetFilterUserFunc(FilterUserFunc filter);

  // Sets the order. An empty function means the default: the local user, hosts, co-hosts, bots and then the others,
  // each by join time. An active provider sorts and notifies.
  void SetCompareUserFunc(CompareUserFunc compare);

  uint64_t GetUserCount() const;

  // Sets `indexes` to an array of the listed user indexes.
  void GetUserIndexList(Variant* indexes) const;

  // Empties the list without notifying the listener.
  void ClearAll();

  // Reloads the list and notifies the listener. If the provider is inactive, only empties the list.
  void ResetAllData();

  // Like StartSearch(), but reports only once.
  void DoSearch(const std::string& keyword, const std::string& search_token);

  // Handlers of the members model's events. The first three take an array of user indexes.
  void OnEventMeetingUserAdd(const Variant* indexes);
  void OnEventMeetingUserRemove(const Variant* indexes);
  void OnEventMeetingUserUpdate(const Variant* indexes);
  void OnEventMeetingUserCacheChanged(const Variant*);

 private:
  // The searchable texts are kept here, so that a keystroke does not read any user record.
  struct Member {
    Member(int64_t index, const Variant& user);

    int64_t index;
    std::string lower_nickname;
    std::string pinyin;  // One spelling per line.
  };

  struct NewUser {
    int64_t index;
    const Variant* record;
  };

  // The members model may be registered late or replaced, so this is also called whenever the provider is activated.
  void SubscribeToModel();

  void OnEventMeetingUserRefreshed(const Variant* indexes);
  bool Accepts(const Variant& user) const;
  void Fill(const std::vector<NewUser>& users);
  void Insert(std::vector<NewUser> users);
  void Erase(const std::set<int64_t>& indexes);
  void ReloadNames(const std::set<int64_t>& indexes);
  VariantArray Indexes() const;
  void NotifyMembersUpdate();

  FilterUserFunc filter_user_func_;
  CompareUserFunc compare_user_func_;
  std::vector<Member> members_;
  std::set<int64_t> user_index_set_;  // The indexes in `members_`.
  std::string identifier_;
  bool activated_ = false;
  bool need_notify_ = false;  // Set by a reset, which notifies even if the list stays empty.
  IMembersProviderListener* listener_ = nullptr;
  std::map<std::string, std::string> search_keywords_;  // By search token.
  velmo_common::utils::ModelEvents events_;
  velmo_common::utils::Life life_;
};

}  // namespace velmo

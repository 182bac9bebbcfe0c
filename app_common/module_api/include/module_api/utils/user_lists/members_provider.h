#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Receives the lists of an IMembersProvider. `user_indexes` holds integers and is valid during the call. The meaning of
// `extra` depends on the provider.
class VELMO_EXPORT IMembersProviderListener {
 public:
  // Delivers the whole list, in order.
  virtual void OnMembersUpdate(const std::string& identifier, const VariantArray& user_indexes, int64_t extra) = 0;

  // Delivers the matches of one search, in list order.
  virtual void OnSearchResult(const std::string& identifier, const VariantArray& user_indexes,
                              const std::string& search_token, int64_t extra) = 0;

 protected:
  ~IMembersProviderListener() = default;
};

// A searchable list of participants. MembersFilterManager implements it for the current meeting.
class VELMO_EXPORT IMembersProvider {
 public:
  // Returns the name that the listener receives with each list.
  virtual const std::string& Identifier() = 0;

  // Loads the list and sends it to `listener`, now and after every change. The caller owns `listener`, which must stay
  // alive until Deactivate().
  virtual void Activate(IMembersProviderListener* listener) = 0;

  // Stops the notifications and cancels all searches.
  virtual void Deactivate() = 0;

  // Sends the list and all search results again.
  virtual void NeedSendMembersUpdate() = 0;

  // Sends the matches for `keyword`, now and after every change. An empty keyword matches everyone. Replaces an earlier
  // search with the same token. Does nothing unless the provider is active.
  virtual void StartSearch(const std::string& keyword, const std::string& search_token) = 0;

  virtual void CancelSearch(const std::string& search_token) = 0;

  // For providers that load their list in pages.
  virtual bool CanLoadMore(const std::string&) { return false; }
  virtual void LoadMore(const std::string&) {}

 protected:
  ~IMembersProvider() = default;
};

}  // namespace velmo

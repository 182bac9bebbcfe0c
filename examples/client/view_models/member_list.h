#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/utils/user_lists/members_filter_manager.h"

// Lists the participants and searches them by name. The library keeps both lists up to date.
class MemberList : public framework::StatefulViewModel, public velmo::IMembersProviderListener {
 public:
  // Takes the keyword.
  enum Action { kSearch = 1 };

  // Both are arrays of nicknames.
  enum Property { kNames = 1, kMatches = 2 };

  void OnViewAttached(const velmo::Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const velmo::Variant* arguments) override;

 private:
  // IMembersProviderListener:
  void OnMembersUpdate(const std::string& identifier, const velmo::VariantArray& user_indexes, int64_t extra) override;
  void OnSearchResult(const std::string& identifier, const velmo::VariantArray& user_indexes,
                      const std::string& search_token, int64_t extra) override;

  // Exists only while the view is attached, because it subscribes to member events for as long as it lives.
  std::unique_ptr<velmo::MembersFilterManager> members_;
};

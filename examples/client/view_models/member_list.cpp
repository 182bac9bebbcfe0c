/*
 * Shows the nicknames of the members and of those that match a search, both taken from the user
 * indexes that the filter manager reports.
 */
#include "view_models/member_list.h"

#include "module_api/utils/members/member_lookup.h"

namespace member = velmo_common::utils::member;
using velmo::Variant;
using velmo::VariantArray;

namespace {

Variant Nicknames(const VariantArray& user_indexes) {
  // Starts as an array, so that an empty list of members gives an empty array and not a null
  // value.
  Variant names = VariantArray{};
  for (const Variant& index : user_indexes) {
    names.Add(member::GetUserInfo(member::GetMembersModel(), index.AsInteger()).GetString("nickname"));
  }
  return names;
}

}  // namespace

void MemberList::OnViewAttached(const Variant* view_params) {
  StatefulViewModel::OnViewAttached(view_params);
  members_ = std::make_unique<velmo::MembersFilterManager>("member_list");
  members_->Activate(this);
}

void MemberList::OnViewDetached() {
  // Destroying the manager before the base class detaches ends its updates to this view.
  members_.reset();
  StatefulViewModel::OnViewDetached();
}

void MemberList::HandleAction(int action, const Variant* arguments) {
  // There is no manager before the view is attached or after it is detached, and a search is then
  // ignored. The matches arrive through OnSearchResult, and "tom" finds both Tom and Tomoko.
  if (action == kSearch && arguments && members_) members_->StartSearch(arguments->AsStr(), "search_box");
}

void MemberList::OnMembersUpdate(const std::string&, const VariantArray& user_indexes, int64_t) {
  SetPropValue(kNames, Nicknames(user_indexes));
}

void MemberList::OnSearchResult(const std::string&, const VariantArray& user_indexes, const std::string&, int64_t) {
  // A property of its own, so a search leaves the full list of names in place.
  SetPropValue(kMatches, Nicknames(user_indexes));
}

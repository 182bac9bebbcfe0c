/*
 * Turns member updates into a grid: a filter picks the users, and each update sets the streams to
 * show and then the names to display.
 */
#include "view_models/video_grid.h"

#include "module_api/utils/members/member_lookup.h"

namespace member = velmo_common::utils::member;
using velmo::Variant;
using velmo::VariantArray;
using velmo::VariantMap;

void VideoGrid::OnViewAttached(const Variant* view_params) {
  StatefulViewModel::OnViewAttached(view_params);
  streams_.SetStreamRule(velmo::VideoStream::kRuleGrid);
  senders_ = std::make_unique<velmo::MembersFilterManager>("video_grid");
  senders_->SetFilterUserFunc([](const Variant& user) { return !user.GetString("stream").empty(); });
  senders_->Activate(this);
}

void VideoGrid::OnViewDetached() {
  // Ends member updates first, so that none can fill the stream list again after it is cleared.
  senders_.reset();
  streams_.SetVisibleStreamList(nullptr);
  StatefulViewModel::OnViewDetached();
}

void VideoGrid::OnMembersUpdate(const std::string&, const VariantArray& user_indexes, int64_t) {
  // Both are filled in the same pass, so entry i of each describes the same user.
  Variant names = VariantArray{};
  Variant tiles = VariantArray{};
  for (const Variant& index : user_indexes) {
    const Variant& user = member::GetUserInfo(member::GetMembersModel(), index.AsInteger());
    names.Add(user.GetString("nickname"));
    tiles.Add(VariantMap{{"stream_id", user.GetString("stream")}});
  }
  streams_.SetVisibleStreamList(&tiles);
  SetPropValue(kNames, names);
}

#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/utils/media/video/video_stream_manager.h"
#include "module_api/utils/user_lists/members_filter_manager.h"

// Shows a tile for each participant who sends video. The stream manager pulls the tiles' streams, at a size that
// depends on the number of participants.
class VideoGrid : public framework::StatefulViewModel, public velmo::IMembersProviderListener {
 public:
  // An array with the nickname on each tile.
  enum Property { kNames = 1 };

  void OnViewAttached(const velmo::Variant* view_params) override;
  void OnViewDetached() override;

 private:
  // IMembersProviderListener:
  void OnMembersUpdate(const std::string& identifier, const velmo::VariantArray& user_indexes, int64_t extra) override;
  void OnSearchResult(const std::string&, const velmo::VariantArray&, const std::string&, int64_t) override {}

  velmo::VideoStreamManager streams_;

  // Exists only while the view is attached, because it subscribes to member events for as long as it lives.
  std::unique_ptr<velmo::MembersFilterManager> senders_;
};

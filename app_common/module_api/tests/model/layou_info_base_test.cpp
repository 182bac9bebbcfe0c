#include "module_api/model/layou_info_base.h"

#include <gtest/gtest.h>

#include "framework/models/recording.h"
#include "testing/client.h"

namespace {

namespace recording = models::recording;
using base::variant::Variant;
using platform_test::Map;

struct GridInfo : LayoutInfoBase {
  using LayoutInfoBase::NotifyCurrentLayoutUserInfoChange;

  explicit GridInfo(int type = 2) { SetCurrentLayoutType(velmosdk::LayoutType{type}); }
  bool Call(int, const Variant*, Variant*) override { return false; }
  void HandleLeaveMeeting() override { ++leaves; }
  void RefreshCurrentLayoutInfo(Variant*) override {
    SetCurrentLayoutInfoInternal(++refreshes);
    if (owner) owner->reset();
  }

  int refreshes = 0, leaves = 0;
  std::unique_ptr<GridInfo>* owner = nullptr;
};

TEST(LayoutInfoBase, ReportsOnlyWhileItsOwnTypeIsRequested) {
  platform_test::Client client;
  GridInfo grid;
  grid.NotifyCurrentLayoutUserInfoChange();
  client.Fire(recording::kLayoutInfoWanted, 2);
  client.Fire(recording::kLayoutInfoWanted, 2);
  client.Fire(recording::kLayoutInfoWanted, 3);
  grid.NotifyCurrentLayoutUserInfoChange();
  EXPECT_EQ(grid.refreshes, 2);
  EXPECT_EQ(client.Calls(recording::kReportLayoutInfo),
            (std::vector<Variant>{Map(R"({"layout_type": 2, "layout_info": 1})"),
                                  Map(R"({"layout_type": 2, "layout_info": 2})")}));
  client.Fire(recording::kMeetingLeft);
  EXPECT_EQ(grid.leaves, 1);
}

TEST(LayoutInfoBase, RejectsARequestWithoutAType) {
  platform_test::Client client;
  GridInfo unset(0);
  client.Fire(recording::kLayoutInfoWanted);
  client.Fire(recording::kLayoutInfoWanted, 0);
  EXPECT_EQ(unset.refreshes, 0);
  EXPECT_EQ(client.TakeLog(1).size(), 2u);
}

TEST(LayoutInfoBase, MayBeDestroyedWhileRefreshing) {
  platform_test::Client client;
  auto grid = std::make_unique<GridInfo>();
  grid->owner = &grid;
  client.Fire(recording::kLayoutInfoWanted, 2);
  EXPECT_TRUE(client.Calls(recording::kReportLayoutInfo).empty());
  EXPECT_TRUE(client.Subscriptions().empty());
}

}  // namespace

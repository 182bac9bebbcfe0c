#include "module_api/utils/in_meeting/layout/in_meeting_window.h"

#include <gtest/gtest.h>

#include "framework/models/custom_layout.h"
#include "framework/models/dock_windows.h"
#include "framework/models/event_bus.h"
#include "framework/models/main_window.h"
#include "module_api/utils/in_meeting/layout/native_windows.h"
#include "module_api/utils/in_meeting/layout/window_requests.h"
#include "testing/client.h"
#include "testing/people.h"
#include "velmosdk/media_engine.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::inmeeting {
namespace {

using namespace velmo::InMeetingWindow;
namespace window = models::main_window;
using platform_test::Map;
using Variants = std::vector<Variant>;

TEST(InMeetingWindow, EachFlagAsksTheRightWindow) {
  const struct {
    int model, function;
    bool (*read)();
  } cases[] = {
      {models::kSecondaryWindow, window::kIsActive, inmeetingwindow::IsSecondaryWindowActive},
      {models::kMainWindow, window::kIsVisible, GetInMeetingWndVisible},
      {models::kMainWindow, window::kIsMultiScreenEnabled, IsMultiScreenEnabled},
      {models::kMainWindow, window::kHasSecondaryWindow, IsSecondaryWindowExist},
      {models::kSecondaryWindow, window::kIsFullScreen, [] { return IsFullScreen(kWindowTypeSecondary); }},
      {models::kSecondaryWindow, window::kIsImmersive, [] { return GetImmersiveMode(kWindowTypeSecondary); }},
      {models::kMainWindow, window::kIsBigViewLocked, [] { return IsBigViewLocked(kWindowTypeMain); }},
  };
  for (const auto& c : cases) {
    platform_test::Client client;
    client.Answer(c.model, c.function, Variant(true));
    EXPECT_TRUE(c.read()) << c.function;
    client.SetModel(c.model, nullptr);
    EXPECT_FALSE(c.read()) << c.function;
  }
}

TEST(InMeetingWindow, SettersReachTheGivenWindow) {
  platform_test::Client client;
  Variant big = Map(R"({"stream_id": "big"})"), small = Map(R"({"stream_id": "small"})");
  inmeetingwindow::SetBigViewForWindow(&big, kWindowTypeSecondary);
  inmeetingwindow::SetSmallViewForWindow(&small, kWindowTypeMain);
  SetImmersiveMode(kWindowTypeSecondary, false);
  EXPECT_EQ(client.Calls(models::kSecondaryWindow, window::kSetBigView), Variants{big});
  EXPECT_EQ(client.Calls(models::kMainWindow, window::kSetSmallView), Variants{small});
  EXPECT_EQ(client.Calls(models::kSecondaryWindow, window::kSetImmersiveMode), Variants{false});

  client.Answer(window::kSetLayoutType, true);
  EXPECT_TRUE(SetLayoutType(kWindowTypeMain, kLayoutTypeGrid, LayoutSetReason{4}));
  EXPECT_FALSE(SetLayoutType(kWindowTypeSecondary, kLayoutTypeGrid, LayoutSetReason{4}));
  EXPECT_EQ(client.Calls(window::kSetLayoutType), Variants{Map(R"({"layout_type": 2, "reason": 4})")});
}

TEST(InMeetingWindow, StreamTypeIsThatOfEachViewsStream) {
  platform_test::Client client;
  client.Answer(&nuvap::av::IMediaEngine::GetStreamInfo, [](const std::string& id) {
    return nuvap::av::StreamInfo{id == "screen" ? 2 : 1, 2};
  });
  for (bool screen_is_big : {true, false}) {
    client.Answer(window::kGetBigView, VariantMap{{"stream_id", screen_is_big ? "screen" : "camera"}});
    client.Answer(window::kGetSmallView, VariantMap{{"stream_id", screen_is_big ? "camera" : "screen"}});
    EXPECT_EQ(BigViewIsScreen(kWindowTypeMain), screen_is_big);
    EXPECT_EQ(SmallViewIsScreen(kWindowTypeMain), !screen_is_big);
  }
}

TEST(InMeetingWindow, BigViewIsSelfPrefersTheViewsOwnFlag) {
  platform_test::Client client;
  platform_test::People people(client);
  people[1] = Map(R"({"user_id": "me", "self": true})");
  const std::pair<const char*, bool> cases[] = {
      {R"({"self": true})", false},      {R"({"user_id": "x", "self": true})", true},
      {R"({"user_id": "me"})", true},    {R"({"user_id": "me", "self": false})", false},
      {R"({"user_id": "gone"})", false}, {"null", false},
  };
  for (const auto& [view, expected] : cases) {
    client.Answer(window::kGetBigView, Map(view));
    EXPECT_EQ(IsBigViewSelf(kWindowTypeMain), expected) << view;
  }
}

TEST(InMeetingWindow, TogetherModeNeedsItsStreamInTheBigView) {
  platform_test::Client client;
  const auto is_together = [&](const char* big, const char* together, bool on) {
    client.Answer(window::kGetBigView, VariantMap{{"stream_id", big}});
    client.Answer(models::custom_layout::kGetTogetherMode, VariantMap{{"stream", together}, {"is_together_mode", on}});
    return IsBigViewTogetherMode();
  };
  EXPECT_TRUE(is_together("s", "s", true));
  EXPECT_FALSE(is_together("s", "s", false));
  EXPECT_FALSE(is_together("s", "t", true));
  EXPECT_FALSE(is_together("", "", true));
}

TEST(InMeetingWindow, SecondaryCustomLayoutCountsOnlyWhileThatWindowExists) {
  platform_test::Client client;
  client.Answer(models::kSecondaryWindow, window::kGetLayoutType, kLayoutTypeCustom);
  EXPECT_FALSE(IsCustomLayoutType());
  client.Answer(window::kHasSecondaryWindow, true);
  EXPECT_TRUE(IsCustomLayoutType());
  client.Answer(window::kHasSecondaryWindow, false);
  client.Answer(window::kGetLayoutType, kLayoutTypeCustom);
  EXPECT_TRUE(IsCustomLayoutType());
}

TEST(WindowRequests, AreSentWithTheirArguments) {
  platform_test::Client client;
  const Variant extra = Map(R"({"type": 2, "other": 1})");
  HandleEventBusForMeetingRequestEnterImmersiveMode(true, &extra);
  HandleEventBusForMeetingRoomoraRequestEnterImmersiveMode("idle", false);
  HandleEventBusForMeetingRoomoraRequestLeaveImmersiveMode("mouse", true, false);
  HandleEventBusForMeetingRequestHideMeetingInfoTopBar(&extra);
  HandleEventBusForMeetingRequestShowMeetingInfoTopBar();
  EXPECT_EQ(client.Calls(models::event_bus::kSendEvent),
            (Variants{Map(R"({"event_id": 12, "delay": true, "type": 2})"), Map(R"({"event_id": 12, "delay": false})"),
                      Map(R"({"event_id": 13, "request_with_no_timer": true, "request_with_delay": false})"),
                      Map(R"({"event_id": 133})"), Map(R"({"event_id": 134})")}));

  MeetingDockWndDisposeWnd(velmo::MeetingDockWnd::WndType{1});
  MeetingDockWndPopDock(velmo::MeetingDockWnd::WndType{2});
  EXPECT_EQ(client.Calls(models::dock_windows::kDisposeWindow), Variants{Map(R"({"wnd_type": 1})")});
  EXPECT_EQ(client.Calls(models::dock_windows::kPopWindow), Variants{Map(R"({"wnd_type": 2})")});
}

struct NativeWindow : velmosdk::IWindowInfo {};

TEST(NativeWindows, AreReleasedOnceByTheLastOwner) {
  using velmosdk::IMeetingService;
  using Windows = std::vector<velmosdk::IWindowInfo*>;
  platform_test::Client client;
  NativeWindow first, second;
  Windows released;
  client.Answer(&IMeetingService::GetWindowInfoList, [&](Windows& windows) { windows = {&first, &second}; });
  client.Answer(&IMeetingService::ReleaseWindowInfo, [&](velmosdk::IWindowInfo* it) { released.push_back(it); });

  auto kept = GetAllWindowInfoList().at(1);
  EXPECT_EQ(released, Windows{&first});
  kept.reset();
  EXPECT_EQ(released, (Windows{&first, &second}));

  EXPECT_EQ(GetWindowInfoById(7), nullptr);
  client.Answer(&IMeetingService::GetWindowRect, [&](int64_t id) { return id == 7 ? &first : nullptr; });
  EXPECT_EQ(GetWindowRectById(7).get(), &first);
  EXPECT_EQ(released, (Windows{&first, &second, &first}));
}

TEST(NativeWindows, AsyncLookupsCompleteWithoutAService) {
  platform_test::Client client;
  client.Answer(&velmosdk::utils::service::GetMeetingService, nullptr);
  int empty_results = 0;
  GetAllWindowInfoListAsync([&](auto windows) { empty_results += windows.empty(); });
  GetWindowInfoByIdAsync(7, [&](auto found) { empty_results += !found; });
  EXPECT_EQ(empty_results, 2);
}

}  // namespace
}  // namespace velmo_common::utils::inmeeting

/*
 * Checks how the attendee model turns visible rows into page requests and passes provider data on
 * to subscribers. The fixture puts the model between a fake provider, which records requests and
 * holds the callback, and a test client, which fires the events of other models and records calls
 * to them. Tests send visible rows through Show() and other functions through Ask(), then compare
 * what the provider or the subscribers received. The fixture calls Init() before each test and
 * UnInit() after it, and the provider must be reachable at that point so that its callback can be
 * removed.
 */
#include "module_api/utils/user_lists/webinar_attendee_model.h"

#include <gmock/gmock.h>

#include "framework/models/in_meeting.h"
#include "framework/models/member_list.h"
#include "framework/models/self_permissions.h"
#include "testing/client.h"
#include "velmosdk/user_id.h"

namespace velmo {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using velmosdk::Range;
using Attendees = WebinarAttendeeModelBase;

// One object plays both the attendee and its identity, so GetUserIdentity() can return itself. For
// audio and for video, the "on" state is the opposite of the device state, and the small numbers
// all differ, so a record with two such fields swapped does not compare equal.
struct Attendee : velmosdk::IWebinarAttendee, velmosdk::IWebinarUserIdentity {
  const IWebinarUserIdentity& GetUserIdentity() const override { return *this; }
  const char* GetNickname() const override { return "Ann Lee"; }
  bool IsAudioOn() const override { return false; }
  bool IsVideoOn() const override { return true; }
  bool HasAudioInDevice() const override { return true; }
  bool HasVideoInDevice() const override { return false; }
  bool IsRaiseHand() const override { return true; }
  bool IsAllowSpeak() const override { return false; }
  // Has the top bit set, so it does not fit a signed 64-bit integer. The conversion has to keep
  // the id unsigned all the way.
  uint64_t GetAvUserId() const override { return uint64_t{1} << 63; }
  const char* GetAvatarToken() const override { return "token"; }
  int32_t GetAvatarType() const override { return 3; }
  int32_t GetUserDistrict() const override { return 4; }
  uint64_t GetRaiseHandTimestamp() const override { return 1700000000000; }
  bool IsForbidChat() const override { return true; }

  const char* GetAppUid() const override { return "uid"; }
  const char* GetAppId() const override { return "app"; }
  int32_t GetInstanceId() const override { return instance; }
  int32_t GetUserType() const override { return 5; }
  int32_t GetDeviceType() const override { return 6; }
  const char* GetUserId() const override { return "ann"; }
  const char* GetUniqueId() const override { return "unique"; }

  // Can be changed by a test: the record is marked as a bot for 57 but not for 56.
  int32_t instance = 57;
};

// A provider with one attendee, at index 7. Records the ranges that it is asked to load.
struct Provider : velmosdk::IWebinarAttendeeProvider {
  const char* GetProviderName() const override { return nullptr; }
  uint32_t GetLoadedAttendeeCount() const override { return 50; }
  uint32_t GetTotalAttendeeCount() const override { return 900; }
  velmosdk::IWebinarAttendee* GetAttendeeByIndex(int32_t index) override { return index == 7 ? &attendee : nullptr; }
  bool IsAvailable() const override { return available; }
  Range GetFetchRange() const override { return fetched; }
  void SetActive(bool active) override { calls.push_back(active ? "on" : "off"); }
  // Records the range before calling back. With `loads_at_once` the callback runs inside the
  // model's own request, so a nested request shows up as a further entry in `ranges`.
  void UpdateMainRange(const Range& range) override {
    ranges.emplace_back(range.start, range.size);
    if (loads_at_once) callback->OnLoadedAttendeeRangeUpdate(range, {});
  }
  void LoadMore() override { calls.push_back("more"); }
  void Reload() override { calls.push_back("reload"); }
  void SetCallback(Callback* other) override { callback = other; }

  Attendee attendee;
  bool available = true;
  bool loads_at_once = false;
  Range fetched{0, 0};
  // Not owned. Tests call it directly to play the provider's part, and it must be null again after
  // UnInit().
  Callback* callback = nullptr;
  std::vector<std::string> calls;
  std::vector<std::pair<uint32_t, uint32_t>> ranges;
};

// Makes the counter public for the tests and inherits the constructors, so it behaves like the
// base class otherwise.
struct AttendeeList : Attendees {
  using Attendees::visible_range_out_of_fetch_range_count;
  using WebinarAttendeeModelBase::WebinarAttendeeModelBase;
};

struct WebinarAttendees : testing::Test {
  WebinarAttendees() { model.Init(); }
  ~WebinarAttendees() override { model.UnInit(); }

  // Returns true if the model requested a page. A call that leaves the page where it is counts as
  // failed, so false is a normal result here.
  bool Show(uint32_t start, uint32_t size, bool force = false) {
    const Variant rows = VariantMap{{"start", start}, {"size", size}, {"force_update", force}};
    return model.Call(Attendees::kSetVisibleRange, &rows, nullptr);
  }
  // Returns the call's result, or "no" if the call fails.
  Variant Ask(Attendees::Function function, const Variant& parameter = Variant::Null()) {
    Variant result;
    return model.Call(function, &parameter, &result) ? result : Variant("no");
  }

  // Declared before the model, so it is constructed earlier and destroyed later. The model's
  // subscriptions live in it and are removed by UnInit() in the destructor.
  platform_test::Client client;
  Provider provider;
  // The model gets a function that reads this pointer, not the provider itself, so a test can take
  // the provider away while the model exists.
  velmosdk::IWebinarAttendeeProvider* current = &provider;
  AttendeeList model{[this] { return current; }};
};

TEST_F(WebinarAttendees, PageIsCenteredOnTheVisibleRows) {
  // Rows that do not fill the page of 50 get an equal margin on both sides: for 10 rows from 100,
  // the margin is (50 - 10) / 2 = 20 and the page starts at 80. For rows from 15 the start would
  // be -5, so it is clamped to 0. The 60 rows in the last case exceed a page and are requested as
  // they are.
  const std::tuple<Range, uint32_t, uint32_t> cases[] = {
      {{100, 10}, 80, 50}, {{21, 10}, 1, 50}, {{15, 10}, 0, 50}, {{0, 50}, 0, 50}, {{5, 60}, 5, 60},
  };
  for (const auto& [visible, start, size] : cases) {
    client.Fire(models::in_meeting::kLeaveCompleted);  // Resets the page.
    EXPECT_TRUE(Show(visible.start, visible.size));
    EXPECT_EQ(provider.ranges.back(), std::pair(start, size)) << visible.ToString();
  }
}

TEST_F(WebinarAttendees, ThePageMovesOnlyWhenNeeded) {
  struct Case {
    uint32_t page, start, size;
    bool force, moves;
    const char* why;
  };
  // Each case starts from rows 100 to 109 on page 80 to 129, with a margin of 20. Rows from 90
  // would center the page at 70, a shift of 10, which is still tolerated; rows from 89 shift it by
  // 11. With 50 rows there is no margin, so row 79 is already outside. In the last case, 175 -
  // (200 - 10) / 2 gives the same start of 80, so the size alone must cause the move.
  const Case cases[] = {
      {50, 100, 10, false, false, "the same page"},
      {50, 100, 10, true, true, "forced"},
      {50, 90, 10, false, false, "half of the margin is left"},
      {50, 89, 10, false, true, "less than half of the margin is left"},
      {50, 79, 50, false, true, "only 1 row further up, but the first row lies outside"},
      {200, 175, 10, false, true, "another size of page"},
  };
  for (const Case& it : cases) {
    // Restores the page size, which the case before may have changed, and then forces a request so
    // that the starting page is the same for each case.
    provider.callback->OnAttendeeCountPerPageChanged(50);
    Show(100, 10, true);
    // Cleared before the page size changes, so a request made by that callback would be counted as
    // well.
    provider.ranges.clear();
    provider.callback->OnAttendeeCountPerPageChanged(it.page);
    EXPECT_EQ(Show(it.start, it.size, it.force), it.moves) << it.why;
    EXPECT_EQ(provider.ranges.size(), it.moves) << it.why;
  }
}

TEST_F(WebinarAttendees, RowsAreRequestedBeforeTheyScrollIntoView) {
  // Checks the rows against the last requested page before reporting them. This order matters:
  // after Show() the page may have moved, and rows requested too late would go unnoticed.
  const auto scroll_to = [&](uint32_t row) {
    const auto [start, size] = provider.ranges.back();
    EXPECT_TRUE(start <= row && row + 10 <= start + size) << row;
    Show(row, 10);
  };
  Show(0, 10);
  for (uint32_t row = 0; row < 200; ++row) scroll_to(row);
  // The decrement happens in the condition, so the unsigned row runs from 199 down to 0 and the
  // loop ends without using a wrapped value.
  for (uint32_t row = 200; row-- > 0;) scroll_to(row);
  // A page that moves after 11 rows needs about 18 requests in each direction. A request for each
  // step would give 400.
  EXPECT_LT(provider.ranges.size(), 40u);
}

TEST_F(WebinarAttendees, ThePageIsRequestedAgainAfterTheListWasInactive) {
  Show(0, 10);
  // Switching the list off makes the model forget its page. Otherwise the next Show() would find
  // the same rows on the same page and request nothing.
  for (bool active : {false, true}) Ask(Attendees::kSetActive, active);
  EXPECT_TRUE(Show(0, 10));
}

TEST_F(WebinarAttendees, PageMovesOnceIfTheProviderCallsBackSynchronously) {
  provider.loads_at_once = true;
  std::string received;
  // Reports the same rows from within the event, while the outer Show() is still running. The
  // model must have stored its new page before it calls the provider, or this would request the
  // page again and recurse.
  const auto report_range_again = [&](const Variant* event) {
    received += event->ToJsonStr();
    Show(100, 10);
  };
  model.SubscribeWithLocation(Attendees::kRangeLoaded, 1, report_range_again, {});
  EXPECT_TRUE(Show(100, 10));
  EXPECT_EQ(received, R"({"range":{"size":50,"start":80}})");
  EXPECT_EQ(provider.ranges.size(), 1u);
}

TEST_F(WebinarAttendees, CountsRowsThatWereNotFetched) {
  // With 10 visible rows, 3 outside the fetched range are tolerated and 4 are counted. Fetched
  // rows 100 to 149 miss 97 to 99 in the first case and 150 to 153 in the fourth. An empty fetched
  // range is not counted, whatever is visible.
  const std::tuple<Range, Range, bool> cases[] = {
      {{97, 10}, {100, 50}, false}, {{96, 10}, {100, 50}, true}, {{143, 10}, {100, 50}, false},
      {{144, 10}, {100, 50}, true}, {{96, 10}, {100, 0}, false},
  };
  for (const auto& [visible, fetched, counts] : cases) {
    // Also resets the counter, so each case expects 0 or 1, which is what the bool compares as.
    client.Fire(models::in_meeting::kLeaveCompleted);
    provider.fetched = fetched;
    Show(visible.start, visible.size);
    EXPECT_EQ(model.visible_range_out_of_fetch_range_count(), counts) << visible.ToString() << fetched.ToString();
  }
}

TEST_F(WebinarAttendees, ForwardsCallsToTheProvider) {
  EXPECT_EQ(Ask(Attendees::kGetAttendeeByIndex, VariantMap{{"index", 7}}).GetString("user_id"), "ann");
  // The provider returns null for this index, which makes the call fail instead of giving an empty
  // record.
  EXPECT_EQ(Ask(Attendees::kGetAttendeeByIndex, VariantMap{{"index", 8}}), "no");
  EXPECT_EQ(Ask(Attendees::kGetLoadedAttendeeCount), Variant(VariantMap{{"loaded_count", 50}}));
  EXPECT_EQ(Ask(Attendees::kGetTotalAttendeeCount), Variant(VariantMap{{"total_count", 900}}));
  Ask(Attendees::kLoadMore);
  Ask(Attendees::kSetActive, true);
  // Switching the list on requests no rows. Switching it off asks for the first page, rows 0 to
  // 49.
  EXPECT_THAT(provider.ranges, IsEmpty());
  Ask(Attendees::kSetActive, false);
  EXPECT_THAT(provider.ranges, ElementsAre(std::pair(0, 50)));
  EXPECT_THAT(provider.calls, ElementsAre("more", "on", "reload", "off"));

  provider.available = false;
  EXPECT_EQ(Ask(Attendees::kGetLoadedAttendeeCount), "no");
  EXPECT_EQ(Ask(Attendees::kGetTotalAttendeeCount), "no");
  current = nullptr;
  // Relies on the functions from kSetVisibleRange to kSetActive having consecutive values. Each of
  // them must fail without a provider.
  for (int function = Attendees::kSetVisibleRange; function <= Attendees::kSetActive; ++function) {
    EXPECT_EQ(Ask(static_cast<Attendees::Function>(function), VariantMap{}), "no") << function;
  }
  // The destructor calls UnInit(), which needs the provider to remove the callback from it.
  current = &provider;
}

TEST_F(WebinarAttendees, FiresEventsForProviderChangesAndTips) {
  std::vector<std::pair<int, std::string>> received;
  // Subscribes to more events than are expected, so an event fired by mistake also ends up in
  // `received`. The number is captured by value because the loop variable is gone when the event
  // fires.
  for (int event = 0; event < 10; ++event) {
    const auto record = [&, event](const Variant* payload) {
      received.emplace_back(event, framework::VariantToString(payload));
    };
    model.SubscribeWithLocation(event, 1, record, {});
  }
  provider.callback->OnLoadedAttendeeCountChanged(50);
  provider.callback->OnTotalAttendeeCountChanged(900);
  provider.callback->OnAttendeeLoadMoreFinished();
  for (auto tip : {Attendees::kShowMoreButtonPopover, Attendees::kShowRaiseHandButtonTips,
                   Attendees::kShowHandsUpTrailTips, Attendees::kShowCompanyInfoTips}) {
    Ask(tip, "here");
  }
  // Of the four tips, just kShowHandsUpTrailTips hands its parameter on to subscribers; the others
  // fire without a payload.
  EXPECT_THAT(received, ElementsAre(std::pair(1, R"({"loaded_count":50})"), std::pair(2, R"({"total_count":900})"),
                                    std::pair(3, "null"), std::pair(5, "nullptr"), std::pair(6, "nullptr"),
                                    std::pair(7, "here"), std::pair(9, "nullptr")));
  // A new total also goes to the member list model, once per change.
  EXPECT_THAT(client.Calls(models::member_list::kSetAttendeeTotal),
              ElementsAre(Variant(VariantMap{{"total_count", 900}})));
}

TEST_F(WebinarAttendees, StoresTheTipIndexAndTheSpeakPermission) {
  EXPECT_EQ(Ask(Attendees::kGetHandsupTrailTipsIndex), "no");
  // A bare number is refused, since the index has to come in a map. A map without an index, as
  // used below, clears the stored one.
  EXPECT_EQ(Ask(Attendees::kSetHandsupTrailTipsIndex, 4), "no");
  Ask(Attendees::kSetHandsupTrailTipsIndex, VariantMap{{"index", 4}});
  EXPECT_EQ(Ask(Attendees::kGetHandsupTrailTipsIndex), 4);
  Ask(Attendees::kSetHandsupTrailTipsIndex, VariantMap{});
  EXPECT_EQ(Ask(Attendees::kGetHandsupTrailTipsIndex), "no");

  const auto may_speak = [&] { return Ask(Attendees::kGetAttendeeSpeakerState).GetBoolean("is_speak_open"); };
  const auto permission = [](uint32_t type, bool is_open) {
    return VariantMap{{"permission_type", type}, {"is_open", is_open}};
  };
  EXPECT_FALSE(may_speak());
  // Type 3 decides. The result is true although the first entry of that type is closed, and the
  // closed entry of type 4 does not change it.
  client.Fire(models::self_permissions::kPermissionsChanged,
              VariantMap{{"list", VariantArray{permission(3, false), permission(3, true), permission(4, false)}}});
  EXPECT_TRUE(may_speak());
  client.Fire(models::in_meeting::kLeaveCompleted);
  EXPECT_FALSE(may_speak());
}

TEST_F(WebinarAttendees, UnInitRemovesTheCallbackAndSubscriptions) {
  // The fixture's destructor calls UnInit() once more, so a repeated call must do no harm.
  model.UnInit();
  EXPECT_EQ(provider.callback, nullptr);
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

TEST_F(WebinarAttendees, ConvertsAnAttendeeToAUserRecord) {
  client.Answer(&velmosdk::UserIdManager::GetSelfId, std::string("ann"));
  const uint64_t tiny_id = uint64_t{1} << 63;
  // The 64-bit id appears under two keys, and "avatar_name" holds the initials of "Ann Lee".
  // "handsup" stays false although the attendee raises a hand; that state is in "is_raise_hand".
  // "self" is true because the user id equals the client's own id, "ann".
  const Variant expected = VariantMap{
      {"user_id", "ann"},
      {"unique_id", "unique"},
      {"av_user_id", tiny_id},
      {"app_id", "app"},
      {"app_uid", "uid"},
      {"instance_id", 57},
      {"is_bot", true},
      {"user_type", 5},
      {"device_type", 6},
      {"tiny_id", tiny_id},
      {"nickname", "Ann Lee"},
      {"user_district", 4},
      {"has_audio_in_device", true},
      {"has_video_in_device", false},
      {"audio", false},
      {"video", true},
      {"video_on", true},
      {"screen", false},
      {"handsup", false},
      {"is_raise_hand", true},
      {"raise_hand_timestamp", uint64_t{1700000000000}},
      {"is_allow_speak", false},
      {"local_record_on", false},
      {"audio_connect_type", 1},
      {"avatar_name", "AL"},
      {"avatar_token", "token"},
      {"avatar_type", 3},
      {"role_type", 7},
      {"self", true},
      {"is_attendee", true},
      {"host", false},
      {"co_host", false},
      {"is_creator", false},
      {"is_forbid_chat", true},
  };
  EXPECT_EQ(Attendees::WebinarAttendeeToVariant(&provider.attendee), expected);

  client.Answer(&velmosdk::UserIdManager::GetSelfId, std::string("bob"));
  provider.attendee.instance = 56;
  const Variant other = Attendees::WebinarAttendeeToVariant(&provider.attendee);
  EXPECT_FALSE(other.GetBoolean("self"));
  EXPECT_FALSE(other.GetBoolean("is_bot"));
  EXPECT_EQ(Attendees::WebinarAttendeeToVariant(nullptr), Variant(VariantMap()));
}

}  // namespace
}  // namespace velmo

/*
 * Runs the stream manager and its pull helper against a fake stream list, media engine and stream
 * model. The fixture notes requests in sent in the order they go out and keeps the currently
 * requested pairs of stream and size in pulls, so that a redundant pull or cancel fails at once.
 * Changes to the records or the engine reach the manager only when it next asks for them, so tests
 * alter these first and then call the manager. Through on_next_request a test can act in the
 * middle of a request, to check nested changes and destruction.
 */
#include "module_api/utils/media/video/video_stream_manager.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <map>
#include <random>
#include <set>

#include "framework/models/application.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/main_window.h"
#include "framework/models/video_streams.h"
#include "testing/client.h"
#include "velmosdk/media_engine.h"
#include "velmosdk/services.h"

namespace velmo {
namespace {

using namespace VideoStream;
using Manager = VideoStreamManager;
using Helper = VideoStreamPullHelper;
using Sizes = std::map<std::string, int>;
using Texts = std::vector<std::string>;
using nuvap::av::StreamInfo;

// Kind and direction in the engine's numbering, which differs from the manager's: engine direction
// 2 is reported as 1 (incoming) and 1 as 0 (outgoing).
constexpr StreamInfo kCameraIn{1, 2}, kCameraOut{1, 1}, kScreenIn{2, 2}, kScreenOut{2, 1}, kUnknown{0, 0};

// Plays the stream list, the media engine and the stream model.
class Streams : public testing::Test {
 protected:
  Streams() {
    client.Answer(models::in_meeting_video::kGetStreams, [this](const Variant*, Variant* result) {
      ++fetches;
      *result = VariantMap{{"stream_info_map", records}};
      return true;
    });
    // The answer carries a pointer to users, so a test can resize that array and the next query
    // sees the new count without another answer.
    client.Answer(models::in_meeting_video::kGetUsers,
                  VariantMap{{"user_info_list", Variant(static_cast<const void*>(&users))}});
    client.Answer(&nuvap::av::IMediaEngine::GetStreamInfo, [this](const std::string& id) { return engine[id]; });
    client.Answer(models::video_streams::kPullStream, [this](const Variant* request, Variant*) {
      OnPull(*request);
      return true;
    });
    client.Answer(models::video_streams::kChangeQuality, [this](const Variant* request, Variant*) {
      for (const Variant& id : request->Get("degrade_streams").AsArray()) sent.push_back("degrade " + id.AsStr());
      for (const Variant& id : request->Get("recover_streams").AsArray()) sent.push_back("recover " + id.AsStr());
      // The exchange clears the hook before it runs, so requests that the hook itself causes do
      // not enter it again.
      if (const auto hook = std::exchange(on_next_request, nullptr)) hook();
      return true;
    });
    // With batches off, sent holds no "begin" and "end" entries; tests about batches change this
    // switch themselves.
    client.SetSwitch("video", "video_stream_batch_operation", false);
    client.Answer(&velmosdk::IMeetingService::SetVideoBatchOperation,
                  [this](bool on) { sent.push_back(on ? "begin" : "end"); });
    for (const char* id : {"a", "b", "c"}) Add(id);
  }
  ~Streams() override {
    // The manager has to cancel its remaining pulls while the client and the answers still exist,
    // so it goes before the check and before the other members.
    manager.reset();
    EXPECT_TRUE(pulls.empty());
  }

  void OnPull(const Variant& request) {
    const std::pair pull(request.GetString("stream_id"), request.GetInt32("size_type"));
    const bool enable = request.GetBoolean("enable");
    // Only a pull names its origin; a cancel must leave the field out.
    EXPECT_EQ(request["from_type"], enable ? Variant(1) : Variant());
    sent.push_back((enable ? "pull " : "cancel ") + pull.first + " " + std::to_string(pull.second));
    EXPECT_TRUE(enable ? pulls.insert(pull).second : pulls.erase(pull) == 1) << "redundant: " << sent.back();
    if (const auto hook = std::exchange(on_next_request, nullptr)) hook();
  }

  void Add(const std::string& id, StreamInfo info = kCameraIn) {
    records[id].Set("stream_id", id);
    engine[id] = info;
  }
  void Show(const Texts& ids) {
    Variant list = VariantArray{};
    for (const auto& id : ids) list.Add(VariantMap{{"stream_id", id}});
    manager->SetVisibleStreamList(&list);
  }
  void SetBigView(const std::string& id, int window = models::kMainWindow) {
    client.Answer(window, models::main_window::kGetBigView, VariantMap{{"stream_id", id}});
  }
  // Call this between changes only: a resize pulls the new size before it cancels the old one, so
  // for a moment a stream is rightly held at two sizes. The map would hide one of them, hence the
  // comparison of the counts.
  Sizes Pulled() const {
    const Sizes sizes(pulls.begin(), pulls.end());
    EXPECT_EQ(sizes.size(), pulls.size()) << "a stream is pulled at two sizes";
    return sizes;
  }
  Texts TakeSent() { return std::exchange(sent, {}); }

  platform_test::Client client;
  Variant records = VariantMap{};
  Variant users = VariantArray{};
  std::map<std::string, StreamInfo> engine;
  int fetches = 0;
  std::set<std::pair<std::string, int>> pulls;
  Texts sent;
  std::function<void()> on_next_request;
  // As the last member it is built after the client, but still before the constructor body
  // registers the answers.
  std::unique_ptr<Manager> manager = std::make_unique<Manager>();
};

// ---- Queries ----

TEST_F(Streams, KindAndDirectionComeFromTheEngine) {
  // A kind that the engine does not know counts as video if the stream is listed and as 0
  // otherwise: {0, 2} gives type 1 or 0. Directions other than 1 and 2, such as 7, become 2.
  const struct {
    StreamInfo info;
    bool listed;
    int type, direction;
  } kCases[] = {{kCameraIn, false, 1, 1}, {kCameraOut, true, 1, 0}, {kScreenIn, true, 2, 1}, {kScreenOut, false, 2, 0},
                {{2, 7}, true, 2, 2},     {{0, 2}, true, 1, 1},     {{0, 2}, false, 0, 1},   {kUnknown, false, 0, 2}};
  for (const auto& [info, listed, type, direction] : kCases) {
    SCOPED_TRACE(testing::Message() << info.kind << " " << info.direction << " " << listed);
    Add("x", info);
    if (!listed) records.Remove("x");
    EXPECT_EQ(Manager::GetStreamType("x"), type);
    EXPECT_EQ(Manager::GetStreamDirection("x"), direction);
    EXPECT_EQ(Manager::IsScreenStreamIn("x"), type == 2 && direction == 1);
    EXPECT_EQ(Manager::IsScreenStreamOut("x"), type == 2 && direction == 0);
    EXPECT_EQ(Manager::IsVideoStreamIn("x"), type == 1 && direction == 1);
    EXPECT_EQ(Manager::IsRemoteStream("x"), type != 0 && direction == 1);
  }
}

TEST_F(Streams, FindersSelectByKindAndDirection) {
  const auto id_of = [](const Variant* record) { return record ? record->GetString("stream_id") : "null"; };
  // Drops the three cameras of the fixture, since HasVideoUser() would find them.
  records.Clear();
  Add("mine", kScreenOut);
  EXPECT_TRUE(Manager::HasScreenUser());
  EXPECT_FALSE(Manager::HasVideoUser());
  EXPECT_FALSE(Manager::HasScreenStreamInUser());
  EXPECT_EQ(id_of(Manager::GetScreenInfo(true)), "mine");
  EXPECT_EQ(id_of(Manager::GetScreenShareInfo()), "mine");
  EXPECT_EQ(id_of(Manager::GetScreenInfo(false)), "null");
  EXPECT_EQ(id_of(Manager::GetScreenInfoAdaptHDMI()), "null");

  Add("theirs", kScreenIn);
  EXPECT_TRUE(Manager::HasScreenStreamInUser());
  EXPECT_EQ(Manager::GetSubVideoInStreamId(), "theirs");
  EXPECT_EQ(id_of(Manager::GetScreenInfoAdaptHDMI()), "theirs");
  EXPECT_EQ(id_of(Manager::GetAnotherStreamInfoExceptScreen()), "mine");
  EXPECT_EQ(id_of(Manager::GetUserInfoWithStreamId("theirs")), "theirs");
  EXPECT_EQ(Manager::GetStreamSize(), 2u);

  // An earlier answer must not outlive the model.
  client.SetModel(models::kInMeetingVideo, nullptr);
  EXPECT_EQ(Manager::GetStreamInfoMapPtr(), nullptr);
  EXPECT_EQ(Manager::GetUserInfoWithStreamId("theirs"), nullptr);
  EXPECT_EQ(Manager::GetStreamSize(), 0u);
  EXPECT_EQ(Manager::GetSubVideoInStreamId(), "");
  EXPECT_FALSE(Manager::HasScreenUser());
}

// With an unknown kind GetStreamType() has to look the stream up in the map. If that lookup
// replaced the map, the loop below would go on with an iterator into a destroyed one.
TEST_F(Streams, MapCanBeWalkedWhileAskingAboutStreamsThatTheEngineDoesNotKnow) {
  engine.clear();
  EXPECT_TRUE(Manager::HasVideoUser());
  EXPECT_EQ(fetches, 1);
  int videos = 0;
  for (const auto& stream : Manager::GetStreamInfoMapPtr()->AsMap()) {
    videos += Manager::GetStreamType(stream.first) == Manager::kStreamTypeVideo;
  }
  EXPECT_EQ(videos, 3);
}

TEST_F(Streams, ApplicationIsInTheForegroundWithoutItsModel) {
  EXPECT_FALSE(manager->IsInForeground());
  client.Answer(models::application::kIsInForeground, true);
  EXPECT_TRUE(manager->IsInForeground());
  client.SetModel(models::kApplication, nullptr);
  EXPECT_TRUE(manager->IsInForeground());
}

// ---- Sizes ----

TEST_F(Streams, GridSizeFollowsTheUserCount) {
  Show({"a"});
  // Size 1 is big, 2 middle, 3 small and 4 reduced. The rows without the middle size come last
  // because the switch stays off once a row has cleared it.
  const std::tuple<int, bool, int> kCases[] = {{2, true, 1}, {3, true, 2}, {4, true, 2}, {4, false, 1}, {5, false, 3}};
  for (const auto& [count, middle, size] : kCases) {
    users.AsArray().resize(count);
    if (!middle) client.SetSwitch("meeting", "enable_video_grid_middle", false);
    // Setting the same rule again makes the manager work out the sizes anew, which the changed
    // user count alone does not do.
    manager->SetStreamRule(kRuleGrid);
    EXPECT_EQ(Pulled()["a"], size) << count;
  }
  // Five users are still present from the last row, so raising the count of big videos to 5 turns
  // size 3 into 1.
  client.SetSwitch("video", "max_big_video_count", 5);
  manager->SetStreamRule(kRuleGrid);
  EXPECT_EQ(Pulled()["a"], 1);
}

TEST_F(Streams, ServerLimitsTheSizeOfTheWindowsBigView) {
  SetBigView("b");
  SetBigView("a", models::kSecondaryWindow);
  manager->SetWindowType(InMeetingWindow::kWindowTypeSecondary);
  Show({"a", "b"});
  // The manager belongs to the secondary window, so the limit applies to "a" and not to "b", the
  // big view of the main window. Limits 1 and 2 change only the big view, 4 also reduces the other
  // stream, and 0 and 7 leave both small.
  const std::tuple<int, int, int> kCases[] = {{0, 3, 3}, {1, 1, 3}, {2, 2, 3}, {4, 4, 4}, {7, 3, 3}};
  for (const auto& [limit, big_view, other] : kCases) {
    client.SetSwitch("inmeeting", "video_stream_limit_frame_size_type", limit);
    manager->SetStreamRule(kRuleFrameSizeLimit);
    EXPECT_EQ(Pulled(), (Sizes{{"a", big_view}, {"b", other}})) << limit;
  }
  // The middle size has no effect yet. It applies once the rule is set again below, and then to
  // both streams, whatever the big view is.
  manager->SetStreamTypeForLimitRule(kVideoStreamSizeMiddle);
  manager->SetForceStreamType(kVideoStreamSizeUnset);
  EXPECT_EQ(Pulled(), (Sizes{{"a", 3}, {"b", 3}}));
  manager->SetStreamRule(kRuleFrameSizeLimit);
  EXPECT_EQ(Pulled(), (Sizes{{"a", 2}, {"b", 2}}));
}

TEST_F(Streams, SomeSendersOnlyProvideTheBigSizeUnlessOneIsForced) {
  records["a"].Set("support_small_video_stream", false);
  records["b"].Set("instance_id", 5);
  manager->SetStreamRule(kRuleAllSmall);
  Show({"a", "b", "c"});
  EXPECT_EQ(Pulled(), (Sizes{{"a", 1}, {"b", 3}, {"c", 3}}));
  client.SetSwitch("meeting-ability", "disable_web_small_size_stream", true);
  // The call with false does two things: it cancels "c" and resizes the remaining streams. That is
  // how "b" picks up the new switch and goes from 3 to 1.
  manager->PullVideoAndMakeSureStreamSize("c", false);
  EXPECT_EQ(Pulled(), (Sizes{{"a", 1}, {"b", 1}}));
  manager->PullVideoAndMakeSureStreamSize("c", true);
  EXPECT_EQ(Pulled(), (Sizes{{"a", 1}, {"b", 1}, {"c", 3}}));
  // A forced size outranks the limits of the senders: even "a", which has no small stream, is
  // requested at 4.
  manager->SetForceStreamType(kVideoStreamSizeReduced);
  EXPECT_EQ(Pulled(), (Sizes{{"a", 4}, {"b", 4}, {"c", 4}}));
}

// Exposes the private UpdateVideoStreamRuleWithVideoMode(). An explicit instantiation may name a private member.
void SetVideoMode(Manager& manager, int mode);
// The friend gets its definition only when the instantiation below creates the class; the
// declaration above makes it visible to ordinary calls.
template <auto Update>
struct VideoModeAccess {
  friend void SetVideoMode(Manager& manager, int mode) { (manager.*Update)(static_cast<Video::VideoModeType>(mode)); }
};
template struct VideoModeAccess<&Manager::UpdateVideoStreamRuleWithVideoMode>;

TEST_F(Streams, VideoModeChoosesTheRuleForTheNextPull) {
  // Three users give the grid rule size 2, which tells it apart from the big size 1 and the small
  // size 3.
  users.AsArray().resize(3);
  Show({"a"});
  // Mode 1 is repeated before -1 so that the size has to move from 3 back to 1; after mode 3 an
  // ignored -1 would look the same.
  const std::pair<int, int> kCases[] = {{1, 3}, {0, 1}, {2, 2}, {3, 1}, {1, 3}, {-1, 1}};
  for (const auto& [mode, size] : kCases) {
    TakeSent();
    SetVideoMode(*manager, mode);
    EXPECT_TRUE(sent.empty());
    manager->Resume();
    EXPECT_EQ(Pulled()["a"], size) << mode;
  }
}

// ---- Pulling ----

TEST_F(Streams, ListChangeIsOneBatchThatPullsBeforeItCancels) {
  SetBigView("b");
  manager->SetStreamRule(kRuleBigView);
  Show({"a", "b", "c"});
  TakeSent();
  client.SetSwitch("video", "video_stream_batch_operation", nullptr);
  SetBigView("a");
  Show({"a", "c", "unlisted"});
  // "a" grows from 3 to 1 as the new big view, "b" leaves the list, "c" stays at 3 and needs no
  // request, and "unlisted" has no record to pull.
  EXPECT_EQ(TakeSent(), (Texts{"begin", "pull a 1", "cancel a 3", "cancel b 1", "end"}));
  manager->SetVisibleStreamList(nullptr);
  // A null list acts like an empty one: begin, the cancels of "a" and "c", end. The empty list
  // that follows changes nothing and so opens no batch.
  EXPECT_EQ(TakeSent().size(), 4u);
  Show({});
  EXPECT_TRUE(TakeSent().empty());
}

// Compares the pulls with a simple model of the rules after each of many random operations.
TEST_F(Streams, PullsFollowAnySequenceOfChanges) {
  const Texts ids = {"a", "b", "c", "sub-1", "subtitle"};
  for (const auto& id : ids) Add(id);
  Sizes expected;
  Texts visible;
  bool audio_mode = false, big_view_rule = false;
  std::string big_view;

  const auto is_visible = [&](const std::string& id) { return std::count(visible.begin(), visible.end(), id) > 0; };
  // Returns whether a request is due. A missing entry reads as 0, which is no size, so a new pull
  // counts as a change. A stream that may not be pulled keeps the entry it has.
  const auto pull = [&](const std::string& id) {
    if (!records.Has(id) || !is_visible(id) || (audio_mode && id.find("sub") != 0)) return false;
    const int size = big_view_rule && id != big_view ? 3 : 1;
    return std::exchange(expected[id], size) != size;
  };
  const auto resize = [&] {
    for (const auto& entry : Sizes(expected)) pull(entry.first);
  };
  const auto apply_list = [&] {
    for (const auto& id : ids) {
      // Streams that lost their record or their place in the list are dropped here and not when
      // the record disappears, because the manager notices it only on such a change.
      if (!records.Has(id) || !is_visible(id)) expected.erase(id);
      pull(id);
    }
  };

  // The fixed seed and plain remainders, used in place of a library distribution, repeat the same
  // sequence in each run, so a reported step can be reproduced.
  std::mt19937 random(1);
  for (int step = 0; step < 1500; ++step) {
    const std::string& id = ids[random() % ids.size()];
    const bool flag = random() % 2;
    const int operation = random() % 8;
    if (operation == 0) {
      // Up to six entries are drawn from five ids, which yields empty lists as well as duplicates.
      visible.resize(random() % 7);
      for (auto& entry : visible) entry = ids[random() % ids.size()];
      Show(visible);
      apply_list();
    } else if (operation == 1) {
      big_view_rule = flag;
      manager->SetStreamRule(flag ? kRuleBigView : kRuleNone);
      resize();
    } else if (operation == 2) {
      // Pausing drops the pulls but is no lasting state: a later list change pulls again even
      // without Resume().
      manager->Pause();
      expected.clear();
    } else if (operation == 3) {
      manager->Resume();
      apply_list();
    } else if (operation == 4) {
      manager->SetAudioMode(audio_mode = flag);
      for (const auto& each : ids) {
        if (!audio_mode) pull(each);
        // Switching audio mode on drops "subtitle" too, although pull() accepts ids that start
        // with "sub" in this mode. A later list change or Resume() therefore brings it back.
        if (audio_mode && each != "sub-1") expected.erase(each);
      }
    } else if (operation == 5) {
      manager->PullVideoAndMakeSureStreamSize(id, flag);
      if (!flag) expected.erase(id);
      // A cancel resizes the rest in any case, a pull only if it changed something.
      if (!flag || pull(id)) resize();
    } else if (operation == 6) {
      // Neither a new big view nor the toggled record below touches expected, as the manager is
      // not told about them.
      SetBigView(big_view = id);
    } else if (!records.Remove(id)) {
      Add(id);
    }
    ASSERT_EQ(Pulled(), expected) << "step " << step << ", operation " << operation;
    ASSERT_EQ(manager->CheckVideoIsRequested(id), expected.count(id) == 1);
    ASSERT_EQ(manager->CheckVideoIsVisible(id), is_visible(id));
  }
}

TEST_F(Streams, ChangeFetchesTheMapOnceEvenIfTheSizeRuleRunsQueries) {
  struct QueryingManager : Manager {
    // Counts the three listed streams as users, so the grid rule below gives size 2 although the
    // fixture's own user list is empty.
    unsigned long long GetUserCount() override { return GetStreamInfoMapPtr()->Size(); }
    videoStreamSizeType GeneratekVideoStreamSizeType(const Variant* record) override {
      GetScreenShareInfo();
      asked.insert(record->GetString("stream_id"));
      return Manager::GeneratekVideoStreamSizeType(record);
    }
    std::set<std::string> asked;
  };
  // The manager member takes ownership; this pointer only serves to read asked.
  auto* querying = new QueryingManager;
  manager.reset(querying);
  Show({"a", "b", "c"});
  EXPECT_EQ(fetches, 1);
  EXPECT_EQ(querying->asked.size(), 3u);
  manager->SetStreamRule(kRuleGrid);
  EXPECT_EQ(fetches, 2);
  EXPECT_EQ(Pulled(), (Sizes{{"a", 2}, {"b", 2}, {"c", 2}}));
}

// Each change must send at least one request, otherwise the hook does not run and the share stays
// empty. The hook adds a share and asks for it at once, so a map kept from the start of the change
// would miss it.
TEST_F(Streams, EventHandlersSeeAScreenShareThatStartsDuringAnyChange) {
  const auto share_seen_during = [this](const std::function<void()>& change) {
    records.Remove("share");
    std::string share;
    on_next_request = [&] {
      Add("share", kScreenIn);
      share = Manager::GetSubVideoInStreamId();
    };
    change();
    return share;
  };
  engine["a"] = {0, 2};  // The kind is unknown, so even a change of the quality fetches the map.
  EXPECT_EQ(share_seen_during([&] { Show({"a", "b"}); }), "share");
  EXPECT_EQ(share_seen_during([&] { Show({"a"}); }), "share");
  EXPECT_EQ(share_seen_during([&] { manager->SetStreamRule(kRuleAllSmall); }), "share");
  EXPECT_EQ(share_seen_during([&] { manager->DegradeVideoQuality(0); }), "share");
  // Without the pause "a" would already be pulled at the right size and the next call would send
  // nothing.
  manager->Pause();
  EXPECT_EQ(share_seen_during([&] { manager->PullVideoAndMakeSureStreamSize("a", true); }), "share");
  manager->SetAudioMode(true);
  EXPECT_EQ(share_seen_during([&] { manager->SetAudioMode(false); }), "share");
}

// The inner list arrives while "a" is being pulled. It pulls "new" and "c" and cancels "a" inside
// the batch that is already open, and the outer change then stops, so "b" is not requested.
TEST_F(Streams, ListSetDuringAPullWinsAndJoinsTheOpenBatch) {
  client.SetSwitch("video", "video_stream_batch_operation", true);
  on_next_request = [this] {
    Add("new");
    Show({"new", "c"});
  };
  Show({"a", "b"});
  EXPECT_EQ(TakeSent(), (Texts{"begin", "pull a 1", "pull new 1", "pull c 1", "cancel a 1", "end"}));
}

// "late" has no record when the outer change fetches the map. It must not be cancelled on the
// strength of that older map once the hook has added and pulled it.
TEST_F(Streams, ListChangeKeepsAStreamThatArrivesAndIsPulledMeanwhile) {
  on_next_request = [this] {
    Add("late");
    manager->PullVideoAndMakeSureStreamSize("late", true);
  };
  Show({"a", "late"});
  EXPECT_EQ(Pulled(), (Sizes{{"a", 1}, {"late", 1}}));
}

TEST_F(Streams, ManagerMayBeDestroyedDuringAnyChange) {
  const std::function<void()> kChanges[] = {
      [this] {
        Show({"c", "a"});
      },
      [this] { Show({}); },
      [this] { manager->SetStreamRule(kRuleAllSmall); },
      [this] { manager->Pause(); },
      [this] { manager->SetAudioMode(true); },
      [this] { manager->PullVideoAndMakeSureStreamSize("a", false); },
  };
  for (const auto& change : kChanges) {
    manager = std::make_unique<Manager>();
    Show({"a", "b"});
    // Destroys the manager while one of its own methods is still waiting for a request to return.
    // It must cancel even the pull in progress and touch no member afterwards.
    on_next_request = [this] { manager.reset(); };
    change();
    // Also proves that the change sent a request, since only the hook resets the manager.
    EXPECT_EQ(manager, nullptr);
    EXPECT_TRUE(pulls.empty());
    EXPECT_EQ(client.Timers(), 0u);
  }
}

TEST_F(Streams, StreamsThatNeverArriveAreReportedOnce) {
  client.Answer(models::video_streams::kGetPulledStreams, VariantMap{{"a", 1}});
  Show({"a"});
  client.Run(60000);
  Show({"b"});
  Show({});
  EXPECT_EQ(client.Timers(), 0u);

  Show({"a", "b"});
  client.Run(30000);
  // Adding "c" restarts the wait, so the report is due 60000 after this line and not after the
  // first list. It counts "b" and "c", because only "a" is among the pulled streams.
  Show({"a", "b", "c"});
  client.Run(59999);
  EXPECT_TRUE(client.events.empty());
  client.Run(1);
  EXPECT_EQ(client.events, (std::vector<platform_test::Event>{{"e#video_stream_no_pull_count", {{"total_num", "2"}}}}));
  // Two queries: one for "a" alone and one for the report. The wait for "b" ended with the empty
  // list before it could ask.
  EXPECT_EQ(client.InitialResults(models::video_streams::kGetPulledStreams), std::vector<Variant>(2, VariantMap{}));
  Show({"b"});
  EXPECT_EQ(client.Timers(), 0u);
}

// ---- Quality ----

TEST_F(Streams, IncomingStreamsAreDegradedAndRecoveredOnceInOneMessage) {
  Add("mine", kScreenOut);
  Show({"a", "b", "mine"});
  for (const std::string change : {"degrade", "recover"}) {
    client.calls.clear();
    TakeSent();
    for (int i = 0; i < 2; ++i) change == "degrade" ? manager->DegradeVideoQuality(0) : manager->RecoverVideoQuality();
    // The order of ids within the message does not matter, so it is sorted away.
    std::sort(sent.begin(), sent.end());
    EXPECT_EQ(sent, (Texts{change + " a", change + " b"}));
    EXPECT_EQ(client.Calls(models::video_streams::kChangeQuality).size(), 1u);
  }
}

TEST_F(Streams, DelayedDegradeCanBeReplacedOrCancelled) {
  Show({"a"});
  TakeSent();
  manager->DegradeVideoQuality(1000);
  // Recovering drops the pending degrade, and with nothing degraded yet it sends no message
  // either.
  manager->RecoverVideoQuality();
  client.Run(2000);
  manager->DegradeVideoQuality(5000);
  client.Run(2000);
  // The second call replaces the first and starts the delay anew, so the message is due 5000 from
  // here.
  manager->DegradeVideoQuality(5000);
  client.Run(4999);
  EXPECT_TRUE(sent.empty());
  client.Run(1);
  EXPECT_EQ(TakeSent(), Texts{"degrade a"});

  manager->DegradeVideoQuality(1000);
  manager.reset();
  client.Run(1000);
  EXPECT_EQ(TakeSent(), (Texts{"recover a", "cancel a 1"}));
}

TEST_F(Streams, ResizeInTheBackgroundKeepsTheStreamDegraded) {
  manager->LifecycleStateChanged(framework::ViewLifecycle::kBackground);
  Show({"a"});
  manager->SetStreamRule(kRuleAllSmall);
  // A new pull starts at full quality, so the resized stream is degraded again before the old size
  // is cancelled.
  EXPECT_EQ(TakeSent(), (Texts{"pull a 1", "degrade a", "pull a 3", "degrade a", "cancel a 1"}));

  manager->LifecycleStateChanged(framework::ViewLifecycle::kForeground);
  manager->SetStreamRule(kRuleNone);
  // Returning to the foreground sends nothing by itself; "recover a" goes out when the new pull
  // replaces the degraded one.
  EXPECT_EQ(TakeSent(), (Texts{"pull a 1", "recover a", "cancel a 3"}));
}

// ---- The pull helper ----

TEST_F(Streams, OnlyAValidOriginalHelperSendsAnything) {
  Add("mine", kCameraOut);
  {
    const Helper no_id({"", kVideoStreamSizeBig, Helper::kPullFromStreamManager});
    const Helper no_origin({"a", kVideoStreamSizeBig, Helper::kPullFromInvalid});
    EXPECT_EQ(no_origin.GetStreamID(), "");
    // The last argument asks for a degraded stream. It adds a message for the incoming "a" but
    // none for the outgoing "mine".
    const Helper first({"a", kVideoStreamSizeBig, Helper::kPullFromStreamManager, true});
    Helper second({"mine", kVideoStreamSizeSmall, Helper::kPullFromStreamManager, true});
    EXPECT_TRUE(Helper(first).IsDegraded());
    // Neither the temporary copy above nor this self-assignment may send or cancel anything.
    second = std::as_const(second);
    EXPECT_EQ(TakeSent(), (Texts{"pull a 1", "degrade a", "pull mine 3"}));
    // Assignment gives up the pull of "mine". The copy of "a" does not own the pull, so leaving
    // the scope recovers and cancels "a" once, not twice.
    second = first;
    EXPECT_EQ(second.GetStreamID(), "a");
    EXPECT_EQ(TakeSent(), Texts{"cancel mine 3"});
  }
  EXPECT_EQ(TakeSent(), (Texts{"recover a", "cancel a 1"}));
}

}  // namespace
}  // namespace velmo

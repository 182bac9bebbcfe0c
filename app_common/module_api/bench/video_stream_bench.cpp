#include <benchmark/benchmark.h>

#include <memory>
#include <string>

#include "base/log.h"
#include "framework/model.h"
#include "framework/models/in_meeting_video.h"
#include "module_api/utils/media/video/video_stream_manager.h"
#include "testing/models.h"

// Shows 9, 25 or 49 of a meeting's 100 or 1,000 streams. Fetching the stream map copies every record, so the column
// "fetches" must not grow with the number of visible streams.
namespace {

using velmo::Variant;
using velmo::VariantMap;

struct StreamListModel : framework::ModelImpl {
  bool Call(int function, const Variant* parameter, Variant* result) override {
    if (function != models::in_meeting_video::kGetStreams) return false;
    ++fetches;
    result->Set("stream_info_map", streams);
    return true;
  }

  Variant streams;
  int fetches = 0;
};

class Gallery {
 public:
  explicit Gallery(benchmark::State& state) : state_(state) {
    base::log::SetLogLevel(1);
    const int64_t visible = state.range(1);
    for (int i = 0; i < state.range(0); ++i) {
      const std::string id = "stream-" + std::to_string(i);
      model_->streams.Set(id, VariantMap{{"stream_id", id}, {"instance_id", 1}, {"support_small_video_stream", true}});
      if (i < 2 * visible) pages[i / visible].Add(VariantMap{{"stream_id", id}});
    }
    platform_test::ProvideModel(models::kInMeetingVideo, model_);
    manager.SetVisibleStreamList(&pages[0]);
    model_->fetches = 0;
  }
  ~Gallery() {
    state_.counters["fetches"] = benchmark::Counter(model_->fetches, benchmark::Counter::kAvgIterations);
    platform_test::ProvideModel(models::kInMeetingVideo, nullptr);
  }

  velmo::VideoStreamManager manager;
  Variant pages[2];

 private:
  benchmark::State& state_;
  std::shared_ptr<StreamListModel> model_ = std::make_shared<StreamListModel>();
};

// Replaces every visible stream.
void TurnVideoPage(benchmark::State& state) {
  Gallery gallery(state);
  int page = 0;
  for (auto _ : state) gallery.manager.SetVisibleStreamList(&gallery.pages[page ^= 1]);
}

// Changes the size of every visible stream.
void ResizeVideos(benchmark::State& state) {
  Gallery gallery(state);
  bool shrink = false;
  for (auto _ : state) {
    shrink = !shrink;
    gallery.manager.SetStreamRule(shrink ? velmo::VideoStream::kRuleAllSmall : velmo::VideoStream::kRuleNone);
  }
}

// Only copies the map out of the model and frees it. Every change above includes this cost once.
void FetchVideoStreams(benchmark::State& state) {
  Gallery gallery(state);
  for (auto _ : state) benchmark::DoNotOptimize(velmo::VideoStreamManager::GetStreamSize());
}

void GallerySizes(benchmark::internal::Benchmark* run) {
  run->ArgNames({"streams", "visible"})->ArgsProduct({{100, 1000}, {9, 25, 49}})->Unit(benchmark::kMicrosecond);
}

BENCHMARK(TurnVideoPage)->Apply(GallerySizes);
BENCHMARK(ResizeVideos)->Apply(GallerySizes);
BENCHMARK(FetchVideoStreams)
    ->ArgNames({"streams", "visible"})
    ->ArgsProduct({{100, 1000}, {0}})
    ->Unit(benchmark::kMicrosecond);

}  // namespace

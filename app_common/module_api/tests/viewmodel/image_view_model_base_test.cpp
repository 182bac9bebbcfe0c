/*
 * Checks how an image view model requests downloads and passes the results on to its view. A load
 * action becomes a kDownload call, and the download and checksum events that the client fires come
 * back as stateful properties, provided their url is that of the latest load. Results outlive a
 * view that detaches, and a result that arrives while no view is attached leads to a new request,
 * which is queued until client.Run(). For this reason the order of Detach, Fire, Show and Run
 * decides the outcome in many tests.
 */
#include "module_api/viewmodel/image_view_model_base.h"

#include <gmock/gmock.h>

#include <functional>
#include <vector>

#include "framework/models/image_download.h"
#include "module_api/utils/foundation/model_events.h"
#include "testing/client.h"

namespace velmo {
namespace {

using models::image_download::kDownload;
using models::image_download::kDownloadEnded;
using models::image_download::kMd5Computed;

class Image : public ImageViewModelBase {
 public:
  // Returning true means that the image is already there, so no download is requested.
  bool PreLoad(const Variant* request) override { return request->GetBoolean("is_there"); }
};

Variant Load(const char* url, const char* path = "") { return VariantMap{{"url", url}, {"path", path}}; }
Variant Digests(const char* url, const char* found, const char* expected) {
  return VariantMap{{"url", url}, {"md5", found}, {"md5_expect", expected}};
}

TEST(Image, IsDownloadedToTheGivenPathOrOneDerivedFromTheUrl) {
  platform_test::Client client;
  auto& view = client.Show(std::make_shared<Image>());
  view.Act(Image::kLoad, Load("a", "/my/file"));
  // An empty path is derived from the url, so both loads of "a" must share a path and "b" must get
  // another.
  for (const char* url : {"a", "a", "b"}) view.Act(Image::kLoad, Load(url));
  const auto requests = client.Calls(kDownload);
  ASSERT_EQ(requests.size(), 4u);
  EXPECT_EQ(requests[0], Load("a", "/my/file"));
  EXPECT_THAT(requests[1].GetString("path"), testing::StartsWith(client.folder));
  EXPECT_EQ(requests[1], requests[2]);
  EXPECT_NE(requests[1]["path"], requests[3]["path"]);

  view.Act(Image::kCancelLoad);
  EXPECT_EQ(client.Calls(models::image_download::kCancelDownload).back(), VariantMap({{"url", "b"}}));
  // A load without parameters is logged and dropped.
  view.Act(Image::kLoad);
  EXPECT_EQ(client.log.back().text, "HandLoadImage url is null");
  view.Act(Image::kLoad, VariantMap{{"url", "c"}, {"is_there", true}});
  // Still four, because PreLoad returned true for "c".
  EXPECT_EQ(client.Calls(kDownload).size(), 4u);
}

TEST(Image, LogsNoUrlQueries) {
  platform_test::Client client;
  client.Show(std::make_shared<Image>()).Act(Image::kLoad, Load("new?token=1"));
  // The urls differ, which triggers the log entry. Both must appear in it cut off at the question
  // mark.
  client.Fire(kMd5Computed, Digests("old?token=2", "", ""));
  EXPECT_EQ(client.log.back().text, "url not equal: url_:new  url:old");
}

TEST(Image, ViewGetsResultsOnlyForTheLatestUrl) {
  platform_test::Client client;
  auto& view = client.Show(std::make_shared<Image>());
  view.Act(Image::kLoad, Load("old"));
  view.Act(Image::kLoad, Load("new"));
  client.Fire(kDownloadEnded, VariantMap{{"url", "old"}});
  client.Fire(kMd5Computed, Digests("old", "aa", "aa"));
  // Both events belong to the url that was replaced, so neither may reach the view.
  EXPECT_TRUE(view.stateful.empty());
  client.Fire(kDownloadEnded, VariantMap{{"url", "new"}, {"code", 0}});
  EXPECT_EQ(view.stateful[Image::kDownloaded], VariantMap({{"url", "new"}, {"code", 0}}));
}

TEST(Image, NextViewGetsResultsOnlyOfTheLatestImage) {
  platform_test::Client client;
  platform_test::View* view = &client.Show(std::make_shared<Image>());
  for (const char* url : {"first", "second"}) {
    view->Act(Image::kLoad, Load(url));
    view->Detach();
    view = &client.Show(view->model);
    // In the second round the model still held the results of "first" until the new load, which
    // must discard them before the next view attaches.
    EXPECT_TRUE(view->stateful.empty()) << url;

    client.Fire(kDownloadEnded, VariantMap{{"url", url}});
    client.Fire(kMd5Computed, Digests(url, "aa", "aa"));
    view->Detach();
    view = &client.Show(view->model);
    EXPECT_EQ(view->stateful[Image::kDownloaded]["url"], url);
    EXPECT_EQ(view->stateful[Image::kVerified]["url"], url);
  }
}

TEST(Image, KeepsItsResultWhileItIsLoadedAgain) {
  platform_test::Client client;
  auto& view = client.Show(std::make_shared<Image>());
  view.Act(Image::kLoad, Load("a"));
  client.Fire(kDownloadEnded, VariantMap{{"url", "a"}});
  // Unlike a load of another url, loading the same one again must not discard the result.
  view.Act(Image::kLoad, Load("a"));
  view.Detach();
  EXPECT_EQ(client.Show(view.model).stateful[Image::kDownloaded]["url"], "a");
}

TEST(Image, IsRequestedAgainIfItsResultCameWhileTheViewWasDetached) {
  // The extra key checks that a repeated request is the view's own, complete with fields the model
  // does not use.
  const Variant request = VariantMap{{"url", "a"}, {"path", "/my/file"}, {"key", "of the view"}};
  const struct {
    const char* name;
    std::function<void(platform_test::Client&, platform_test::View&)> before_detach, after_attach;
    size_t downloads;
  } cases[] = {
      {"missed", [](auto&, auto&) {}, [](auto&, auto&) {}, 2},
      {"received", [](auto& client, auto&) { client.Fire(kDownloadEnded, Load("a")); }, [](auto&, auto&) {}, 1},
      {"cancelled", [](auto&, auto& view) { view.Act(Image::kCancelLoad); }, [](auto&, auto&) {}, 1},
      {"replaced by an image that is there",
       [](auto&, auto& view) {
         view.Act(Image::kLoad, VariantMap{{"url", "b"}, {"is_there", true}});
       },
       [](auto&, auto&) {}, 1},
      {"loaded by the next view", [](auto&, auto&) {}, [&](auto&, auto& view) { view.Act(Image::kLoad, request); }, 2},
      {"closed at once", [](auto&, auto&) {}, [](auto&, auto& view) { view.Detach(); }, 1},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    platform_test::Client client;
    auto& view = client.Show(std::make_shared<Image>());
    view.Act(Image::kLoad, request);
    c.before_detach(client, view);
    view.Detach();
    client.Fire(kDownloadEnded, Load("a"));
    // Nothing may be requested while there is no view, even when queued work runs.
    client.Run();

    auto& next_view = client.Show(view.model);
    EXPECT_EQ(client.Calls(kDownload).size(), 1u);  // Derived classes are not ready for a result yet.
    c.after_attach(client, next_view);
    client.Run();
    EXPECT_EQ(client.Calls(kDownload), std::vector<Variant>(c.downloads, request));
  }
}

TEST(Image, LoadedWithoutAViewIsRequestedAgainOnceItHasOne) {
  struct Avatar : Image {
    using Image::HandleLoad;
    void OnEventDownloadResult(const Variant* result) override {
      // Fails if a result is delivered before the derived class is set up, which the test marks
      // with is_ready.
      EXPECT_TRUE(is_ready);
      Image::OnEventDownloadResult(result);
    }
    bool is_ready = false;
  };
  platform_test::Client client;
  const auto avatar = std::make_shared<Avatar>();
  const Variant request = Load("a", "/my/file");
  avatar->HandleLoad(&request);
  // This result arrives without a view and must not reach the override. It is remembered as missed
  // and leads to the second request once a view is attached.
  client.Fire(kDownloadEnded, request);
  auto& view = client.Show(avatar);
  avatar->is_ready = true;
  client.Run();
  EXPECT_THAT(client.Calls(kDownload), testing::ElementsAre(request, request));
  client.Fire(kDownloadEnded, request);
  EXPECT_EQ(view.stateful[Image::kDownloaded], request);

  avatar->is_ready = false;
  view.Detach();
  avatar->HandleLoad(&request);
  client.Fire(kDownloadEnded, request);
  // A load after detaching must not leave a subscription behind, as no later detach would remove
  // it.
  EXPECT_THAT(client.Subscriptions(), testing::IsEmpty());
}

TEST(Image, ArrivesFromAModuleThatWasLoadedAfterThePage) {
  struct Downloads : framework::ModelImpl {
    bool Call(int, const Variant*, Variant*) override { return true; }
  };
  platform_test::Client client;
  // The model is missing when the view attaches, so the subscription has to be made on loading.
  // The second round swaps in another model object, which needs a new subscription.
  client.SetModel(models::kImageDownload, nullptr);
  auto& view = client.Show(std::make_shared<Image>());
  for (const char* url : {"a", "b"}) {
    client.SetModel(models::kImageDownload, std::make_shared<Downloads>());
    view.Act(Image::kLoad, Load(url));
    client.Fire(kDownloadEnded, Load(url));
    EXPECT_EQ(view.stateful[Image::kDownloaded], Load(url));
  }
}

TEST(Image, LoadingKeepsTheSubscriptionsOfADerivedClass) {
  struct Verified : Image {
    void OnViewAttached(const Variant* view_params) override {
      Image::OnViewAttached(view_params);
      events.Subscribe({{kMd5Computed, [this](const Variant*) { ++digests; }}});
    }
    void OnEventDownloadResult(const Variant*) override { ++results; }
    // Separate from the subscriptions of the base class, which loading may renew without touching
    // these.
    velmo_common::utils::ModelEvents events{this};
    int digests = 0, results = 0;
  };
  platform_test::Client client;
  const auto image = std::make_shared<Verified>();
  auto& view = client.Show(image);
  // Loading twice must not subscribe twice, or a single event would be counted more than once.
  for (int i = 0; i < 2; ++i) view.Act(Image::kLoad, Load("a"));
  client.Fire(kMd5Computed, Digests("a", "ab", "ab"));
  client.Fire(kDownloadEnded, Load("a"));
  EXPECT_EQ(image->digests, 1);
  EXPECT_EQ(image->results, 1);

  view.Detach();
  EXPECT_THAT(client.Subscriptions(), testing::IsEmpty());
}

TEST(Image, IsDownloadedAgainIfTheChecksumDiffers) {
  const struct {
    const char *found, *expected;
    // Digests are compared without regard to case, and an empty expected digest accepts the file.
    // Only "cd" leads to a second download, which overwrites the file at the same path.
    bool verified;
  } cases[] = {{"ab", "AB", true}, {"ab", "", true}, {"ab", "cd", false}};
  for (const auto& [found, expected, verified] : cases) {
    platform_test::Client client;
    auto& view = client.Show(std::make_shared<Image>());
    view.Act(Image::kLoad, Load("a", "/my/file"));
    client.Fire(kMd5Computed, Digests("a", found, expected));
    EXPECT_EQ(view.stateful.count(Image::kVerified), verified) << expected;
    const Variant download = client.Calls(kDownload).back();
    EXPECT_EQ(download.GetBoolean("over_write"), !verified) << expected;
    EXPECT_EQ(download["path"], "/my/file") << expected;
  }
}

TEST(Image, StopsAfterThreeRetries) {
  platform_test::Client client;
  auto& view = client.Show(std::make_shared<Image>());
  // The first load makes one request plus three retries, which is 4, and the remaining seven
  // mismatches are ignored. The second load adds another 4.
  for (size_t downloads : {4, 8}) {  // A new load resets the retry count.
    view.Act(Image::kLoad, Load("a"));
    for (int i = 0; i < 10; ++i) client.Fire(kMd5Computed, Digests("a", "ab", "cd"));
    EXPECT_EQ(client.Calls(kDownload).size(), downloads);
  }
}

TEST(Image, CopyHasItsOwnSubscription) {
  platform_test::Client client;
  auto& view = client.Show(std::make_shared<Image>());
  view.Act(Image::kLoad, Load("a"));
  // The copy takes over the url "a" and so accepts the result, but it must subscribe for itself,
  // because the detached original no longer receives events.
  auto& copy = client.Show(std::make_shared<Image>(static_cast<const Image&>(*view.model)));
  view.Detach();
  client.Fire(kDownloadEnded, VariantMap{{"url", "a"}});
  EXPECT_TRUE(view.stateful.empty());
  EXPECT_EQ(copy.stateful.count(Image::kDownloaded), 1u);
}

// A view model that closes when its download ends.
class Splash : public Image {
 public:
  void OnEventDownloadResult(const Variant* result) override {
    // Drops the last reference, as the test has already given up its own.
    view->model.reset();
    Image::OnEventDownloadResult(result);  // It must stay alive until the event has been handled.
  }
  platform_test::View* view = nullptr;
};

TEST(Image, ViewMayCloseDuringTheDownloadEvent) {
  platform_test::Client client;
  auto splash = std::make_shared<Splash>();
  // The pointer is set before the test releases the model, so the handler can find its view.
  auto& view = *(splash->view = &client.Show(splash));
  splash.reset();
  client.Fire(kDownloadEnded, VariantMap{{"url", "a"}});
  EXPECT_EQ(view.model, nullptr);
}

TEST(Image, EveryActionIsReported) {
  platform_test::Client client;
  client.Show(std::make_shared<Image>()).Act(99, VariantMap{{"statistics_report_id", "e#image#click"}});
  EXPECT_THAT(client.events, testing::ElementsAre(platform_test::Event{"e#image#click", {}}));
}

}  // namespace
}  // namespace velmo

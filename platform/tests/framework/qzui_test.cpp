/*
 * Checks that QZValue reads its host's state afresh on each Get, and that a module runtime keeps
 * its assets path and registered widgets.
 */
#include <gtest/gtest.h>

#include "qzui/observable.h"
#include "qzui/runtime.h"

namespace {

TEST(QZValue, ReturnsTheHostsCurrentValue) {
  int state = 1;
  auto context = std::make_shared<QZValueContext>();
  const QZValue<int> value(context);
  // A context without an object yields int's default, 0, just as a null context does below.
  EXPECT_EQ(value.Get(), 0);
  context->object = QZObservableObject([&] { return base::variant::Variant(state); });
  EXPECT_EQ(value.Get(), 1);
  state = 2;
  EXPECT_EQ(value.Get(), 2);
  EXPECT_EQ(QZValue<int>(nullptr).Get(), 0);
}

TEST(QZModuleRuntime, StoresTheOverriddenAssetsPathAndWidgets) {
  struct Moved : qzui::ext::QZModuleRuntimeBase {
    void InitAssets(const std::string& path, bool flag) override {
      QZModuleRuntimeBase::InitAssets(path + "/module", flag);
    }
  };
  Moved runtime;
  // Init has to go through the virtual InitAssets, or the "/module" suffix would be missing.
  runtime.Init("assets", true);
  EXPECT_EQ(runtime.GetAssets(), "assets/module");
  runtime.RegisterWidget("chart");
  EXPECT_TRUE(runtime.HasWidget("chart"));
  EXPECT_FALSE(runtime.HasWidget("none"));
}

}  // namespace

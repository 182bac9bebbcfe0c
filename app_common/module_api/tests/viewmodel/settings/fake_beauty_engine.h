#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <utility>

#include "framework/models/beauty_engine.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo {

// A test double for the client's beauty engine. Like the real one, it keeps the levels and stores its filter in the
// settings. It fires an event as soon as the first effect is turned on or the last one is turned off, and whenever a
// page calls kSyncSwitch. Its defaults are level 4 for engine type 0, filter 1 at level 3, and lite level 6.
class FakeBeautyEngine {
 public:
  explicit FakeBeautyEngine(platform_test::Client& client) : client_(client) {
    using namespace models::beauty_engine;
    On(kGetEngineKind, [this](auto&, auto& result) { result = lite ? 0 : 1; });
    On(kIsBeautySupported, [](auto&, auto& result) { result = true; });
    On(kIsPendantSupported, [](auto&, auto& result) { result = true; });
    On(kIsAnyEffectOn, [this](auto&, auto& result) { result = IsOn(); });
    On(kSyncSwitch, [this](auto& parameters, auto&) { client_.Fire(kSwitchChanged, parameters); });

    On(kSetItemLevel, [this](auto& item, auto&) { levels[item.GetInt32("type")] = item.GetDouble("level"); });
    On(kGetItem, [this](auto& item, auto& result) {
      const int type = item.GetInt32("type");
      result.Set("desc", "item" + std::to_string(type));
      result.Set("is_set", levels.count(type) != 0);
      result.Set("level", levels.count(type) ? levels[type] : 99.0);  // The level of an unset item is meaningless.
    });
    On(kGetWorkingItems, [this](auto&, auto& result) {
      for (const auto& [type, level] : levels) {
        if (level != 0) result.Add(VariantMap{{"type", type}, {"level", level}});
      }
    });
    On(kGetItemName, [](auto& type, auto& result) { result = "item" + type.ToString(); });
    On(kIsDefaultBeauty, [this](auto&, auto& result) { result.Set("is_default", levels == Levels{{0, 4.0}}); });
    On(kApplyDefaultBeauty, [this](auto&, auto& result) {
      levels = {{0, 4.0}};
      result.Set("beauty_current_type", 1);
      result.Set("beauty_current_level", 4.0);
    });

    On(kSetFilter, [this](auto& next, auto&) { SetFilter(next.GetInt32("type"), next.GetDouble("level")); });
    On(kGetFilterName, [](auto& type, auto& result) { result = "filter" + type.ToString(); });
    On(kApplyDefaultFilter, [this](auto&, auto& result) {
      SetFilter(1, 3.0);
      result.Set("filter_current_type", 1);
      result.Set("filter_current_level", 3.0);
    });

    On(kSetLiteLevel, [this](auto& next, auto&) { lite_level = next.GetInt32("face_beauty_level"); });
    On(kGetLiteLevel, [this](auto&, auto& result) { result = lite_level; });
    On(kIsLiteBeautyOn, [this](auto&, auto& result) { result = lite_level > 0; });
    On(kApplyDefaultLiteLevel, [this](auto&, auto& result) {
      lite_level = 6;
      result.Set("beauty_current_level", 6.0);
    });
  }
  FakeBeautyEngine(const FakeBeautyEngine&) = delete;

  void SetFilter(int type, double level) {
    filter = {type, level};
    client_.settings["video.ai.filter.type"] = type;
    client_.settings["video.ai.filter.level"] = level;
  }

  bool IsOn() const {
    return (filter.first != 0 && filter.second != 0) ||
           std::any_of(levels.begin(), levels.end(), [](const auto& item) { return item.second != 0; });
  }

  using Levels = std::map<int, double>;  // By engine type.
  using Filter = std::pair<int, double>;

  Levels levels;
  Filter filter;
  bool lite = false;
  int lite_level = 0;
  bool is_quiet = false;  // If set, only kSyncSwitch fires the event.

 private:
  void On(models::beauty_engine::Call function, std::function<void(const Variant& parameter, Variant& result)> body) {
    client_.Answer(function, [this, body](const Variant* parameter, Variant* result) {
      const bool was_on = IsOn();
      Variant unused;
      body(parameter ? *parameter : Variant::Null(), result ? *result : unused);
      if (!is_quiet && IsOn() != was_on) client_.Fire(models::beauty_engine::kSwitchChanged);
      return true;
    });
  }

  platform_test::Client& client_;
};

}  // namespace velmo

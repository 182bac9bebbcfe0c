#pragma once

#include "framework/models/media_devices.h"
#include "framework/models/pendants.h"
#include "module_api/viewmodel/settings/ai_settings_view_model.h"
#include "viewmodel/page_test.h"
#include "viewmodel/settings/fake_beauty_engine.h"

namespace velmo {

// A client in which the page has been opened before, so that it restores the effects instead of applying the defaults.
struct AiSettingsTest : PageTest {
  struct Page : AiSettingsViewModel {};

  AiSettingsTest()
      : PageTest({{0x03798BC0_id, "Reset"},
                  {0x9E9995A1_id, "Compare"},
                  {0xEA633F56_id, "Restore"},
                  {0x08F8B3B9_id, "Reset all?"},
                  {0x38C0EFA0_id, "Cancel"},
                  {0x264CCBDF_id, "No blur now"},
                  {0x4CB89BD8_id, "Model failed"},
                  {0x46BBF7C8_id, "Pendant failed"},
                  {0x89633C96_id, "System too old"},
                  {0x32F8FA5F_id, "Device too slow"}}) {
    client.settings["video.ai.beauty.filter.did.SET.default"] = true;
    client.Answer(models::media_devices::kGetBeautyAbility, VariantMap{{"face_beauty_enable", true}});
    client.Answer(models::pendants::kGetResourcePage,
                  platform_test::Map(R"({"list": [{"type": 5}, {"type": 6}], "load_more_enable": true})"));
    client.Answer(models::pendants::kSelectPendant, [this](const Variant* choice, Variant*) {
      pendant = choice->GetInt32("type");
      return true;
    });
    client.Answer(models::pendants::kGetCurrentPendant, [this](const Variant*, Variant* result) {
      result->Set("type", pendant);
      return true;
    });
  }
  ~AiSettingsTest() override { platform_test::CloseViews(); }  // The views must detach before `engine` is destroyed.

  // Shows a new page and discards the events and calls of its setup, unless `keep_records` is true.
  void Open(const std::string& view_params = "null", bool keep_records = false) {
    view = &client.Show(std::make_shared<Page>(), VariantMap{{"view_params", platform_test::Map(view_params)}});
    if (keep_records) return;
    client.events.clear();
    client.calls.clear();
  }

  void Act(int action, const std::string& arguments = "null") { view->Act(action, platform_test::Map(arguments)); }
  const Variant& Prop(int property) const { return (*view)[property]; }

  // Returns the types of the tiles that are marked as in use in one of the panel's lists.
  std::vector<int> InUse(const char* list) const {
    std::vector<int> types;
    for (const Variant& tile : Prop(ai_settings::kPropPanel)[list].AsArray()) {
      if (tile.GetBoolean("in_use")) types.push_back(tile.GetInt32("type"));
    }
    return types;
  }

  FakeBeautyEngine engine{client};
  int pendant = 0;
  platform_test::View* view = nullptr;
};

}  // namespace velmo

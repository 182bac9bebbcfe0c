#include "module_api/utils/members/multi_device_join.h"

#include <string>
#include <utility>

#include "base/analytics.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/while_alive.h"

namespace velmo_common::utils::multi_device_join {
namespace {

using framework::UIViewModel;

constexpr int kAlertType = 1;

}  // namespace

void ShowMultiDeviceJoinAlertBeforePay(UIViewModel* view_model, SceneForReport scene, const Variant* texts,
                                       std::function<void(int button)> pressed) {
  const std::string content = texts->GetString("content");
  const std::string later = texts->GetString("later_pay");
  const std::string go_on = texts->GetString("continue_pay");
  const std::string scene_text = std::to_string(scene);
  // The click is reported even when the view model has gone.
  const auto report_and_answer = [=, answer = WhileAlive(view_model, std::move(pressed))](int64_t, int button,
                                                                                          Variant*) mutable {
    base::analytics::LogEventWithProperties(
        "e#multiclient_pro_guide_block#button#click",
        {{"guide_page_scenes", scene_text},
         {"multiclient_pro_guide_block_word", content},
         {"multiclient_pro_guide_block_button", button == UIViewModel::kPositive ? later : go_on}});
    answer(button);
  };
  MakeAlert(view_model, {"", content, later, go_on})
      .SetType(kAlertType)
      .SetShowCloseBtn(true)
      .SetFrozenMode(true)
      .SetInteractiveFunc(report_and_answer)
      .Show();
  base::analytics::LogEventWith2Properties("e#multiclient_pro_guide_block#all#exposure", "guide_page_scenes",
                                           scene_text, "multiclient_pro_guide_block_word", content);
}

}  // namespace velmo_common::utils::multi_device_join

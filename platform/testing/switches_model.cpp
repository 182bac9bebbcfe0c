#include "framework/models/ui_control_config.h"
#include "testing/configuration.h"
#include "testing/working_models.h"

namespace platform_test {
namespace {

// Serves the switches that the test or the library has set.
class SwitchesModel : public TableModel {
 public:
  SwitchesModel() : TableModel(models::kUiControlConfig) {}

 protected:
  bool AnswerByItself(int function, const Variant* parameter, Variant* result) override {
    switch (function) {
      case models::ui_control_config::kGetSwitch:
        return parameter && result && Get(*parameter, *result);
      case models::ui_control_config::kUpdateSwitches:
        return !parameter || Update((*parameter)["update_groups"]);
    }
    return false;
  }

 private:
  static bool Get(const Variant& parameter, Variant& result) {
    const Switch* found = FindSwitch(parameter.GetString("group_id"), parameter.GetString("id"));
    if (!found) return false;
    const bool asks_end = parameter.GetString("attr") == "end_time";
    if (asks_end && found->end_time == 0) return false;
    result = asks_end ? found->end_time : found->value;
    return true;
  }

  // Applies the update in a posted task, so that delegates are notified after the call has returned.
  static bool Update(const Variant& groups) {
    auto update = [groups] {
      for (const auto& [group, switches] : groups.AsMap()) {
        for (const auto& [id, value] : switches.AsMap()) SetSwitch(group, id, value);
      }
    };
    base::threading::LooperThread::MainLooper()->PostTask(update, BASE_HERE);
    return true;
  }
};

}  // namespace

std::shared_ptr<TableModel> MakeSwitchesModel() { return std::make_shared<SwitchesModel>(); }

}  // namespace platform_test

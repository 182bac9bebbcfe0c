#include "framework/models/ui_control_config.h"
#include "testing/configuration.h"
#include "testing/working_models.h"

namespace platform_test {
namespace {

// The switches that a test, or the library itself, has set.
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
  static bool Get(const Variant& question, Variant& result) {
    const Switch* found = FindSwitch(question.GetString("group_id"), question.GetString("id"));
    if (!found) return false;
    const bool asks_end = question.GetString("attr") == "end_time";
    if (asks_end && found->end_time == 0) return false;
    result = asks_end ? found->end_time : found->value;
    return true;
  }

  // Those who listen are told once the call has returned.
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

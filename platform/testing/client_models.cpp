/*
 * Hands out one shared TableModel per number, creating it on first request. A reset makes the
 * models forget their answers but keeps the objects, so pointers to them stay valid.
 */
#include "testing/client_models.h"

#include <map>
#include <mutex>

#include "framework/models/ids.h"
#include "testing/stage.h"

namespace platform_test {
namespace {

struct Models {
  std::mutex lock;
  std::map<int, std::shared_ptr<TableModel>> by_number;
};

Models& AllModels() {
  // Allocated once and never deleted, so it outlasts the destructors of static objects.
  static auto* models = [] {
    auto* made = new Models;
    AtReset([made] {
      for (auto& [number, model] : made->by_number) model->ForgetAnswers();
    });
    return made;
  }();
  return *models;
}

std::shared_ptr<TableModel> MakeModel(int number) {
  switch (number) {
    case models::kEventBus: return MakeEventBus();
    case models::kInMeeting: return MakeInMeetingModel();
    case models::kSettings: return MakeSettingsModel();
    case models::kUiControlConfig: return MakeSwitchesModel();
  }
  return std::make_shared<TableModel>(number);
}

}  // namespace

std::shared_ptr<TableModel> ClientModel(int number) {
  auto& all = AllModels();
  std::lock_guard guard(all.lock);
  auto& model = all.by_number[number];
  // Runs with the lock held, so making a model must not call ClientModel(): the mutex is not
  // recursive.
  if (!model) model = MakeModel(number);
  return model;
}

}  // namespace platform_test

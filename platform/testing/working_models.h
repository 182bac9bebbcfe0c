#pragma once

#include <memory>

#include "testing/table_model.h"

// Factories for the fake models that have built-in behaviour.
namespace platform_test {

std::shared_ptr<TableModel> MakeEventBus();
std::shared_ptr<TableModel> MakeInMeetingModel();
std::shared_ptr<TableModel> MakeSettingsModel();
std::shared_ptr<TableModel> MakeSwitchesModel();

}  // namespace platform_test

#pragma once

#include <memory>

#include "testing/table_model.h"

// The models that work by themselves, on what a test has set. Each stands in a file of its own.
namespace platform_test {

std::shared_ptr<TableModel> MakeEventBus();
std::shared_ptr<TableModel> MakeInMeetingModel();
std::shared_ptr<TableModel> MakeSettingsModel();
std::shared_ptr<TableModel> MakeSwitchesModel();

}  // namespace platform_test

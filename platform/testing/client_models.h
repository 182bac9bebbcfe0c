#pragma once

#include <memory>

#include "testing/table_model.h"

// The models and services of the client that plays.
namespace platform_test {

// The one of this number, made when somebody first asks. Kept for as long as the process lives, because destructors of
// static objects still unsubscribe; what a play has set and subscribed goes with it. Any thread.
std::shared_ptr<TableModel> ClientModel(int number);

// Those that work by themselves, on what the test has set. Each stands in a file of its own.
std::shared_ptr<TableModel> MakeEventBus();
std::shared_ptr<TableModel> MakeInMeetingModel();
std::shared_ptr<TableModel> MakeSettingsModel();
std::shared_ptr<TableModel> MakeSwitchesModel();

}  // namespace platform_test

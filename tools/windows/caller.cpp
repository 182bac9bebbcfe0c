// Uses what has no source file of its own, so that linking shows whether the DLL exports all that it needs.
#include <memory>

#include "greeting_page.h"
#include "module_api/utils/media/device_state.h"
#include "view_models/time_bar.h"

std::shared_ptr<framework::ViewModel> MakeGreetingPage() { return std::make_shared<GreetingPage>(); }

std::shared_ptr<framework::ViewModel> MakeTimeBar() { return std::make_shared<TimeBar>(); }

// An unoptimized caller does not inline the members that an exported class inherits from a template.
bool HasFailed(const velmo_common::utils::audio::AudioDeviceState& state) { return state.GetErrorType() != 0; }

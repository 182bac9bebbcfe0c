#pragma once

namespace framework {

class ViewModel;

// Closes all alerts of `view_model` without calling their callbacks.
void DisposeAlertsOf(const ViewModel* view_model);

}  // namespace framework

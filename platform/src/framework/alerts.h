#pragma once

namespace framework {

class ViewModel;

// Its alerts close, with no word to their interactive functions.
void DisposeAlertsOf(const ViewModel* view_model);

}  // namespace framework

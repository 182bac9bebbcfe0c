#pragma once

#include <set>
#include <string>

#include "framework/module.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Base for modules whose entrances (buttons, tabs, menu items) the server shows and hides. Main looper.
class UIEntranceHandler : public framework::IAblilityHandler {
 protected:
  // Whether the entrance is to be seen now; from then on OnServiceEntranceVisibleChange tells of its changes.
  // `check_end_time`: not once the end time that the server may have set has come.
  virtual bool QueryServiceEntranceIfVisible(const std::string& entrance_id, bool check_end_time);

  // Shows or hides an entrance that was asked about.
  virtual void OnServiceEntranceVisibleChange(const std::string& entrance_id, bool visible) {}

  // To be subscribed by the module to the change of the server's switches.
  void OnEventUIControlConfigChanged(const Variant* params);

 private:
  void HandleCallbackWithResult(const Variant* result);

  std::set<std::string> entrance_ids_;  // all that were asked about
};

}  // namespace velmo

#pragma once

#include <set>
#include <string>

#include "framework/module.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"

namespace velmo {

// Base class for modules whose entrances (buttons, tabs, menu items) the server can show or hide. Main thread only.
class VELMO_EXPORT UIEntranceHandler : public framework::IAblilityHandler {
 protected:
  // Returns whether the entrance is visible, and reports later changes to OnServiceEntranceVisibleChange(). If
  // `check_end_time` is true, returns false once the end time has passed. Reported changes ignore the end time.
  virtual bool QueryServiceEntranceIfVisible(const std::string& entrance_id, bool check_end_time);

  // Override to show or hide an entrance that was queried earlier.
  virtual void OnServiceEntranceVisibleChange(const std::string& entrance_id, bool visible) {}

  // The derived class must call this whenever the server switches change. `params` maps the id of each changed entrance
  // to its new visibility, a bool. Null is ignored.
  void OnEventUIControlConfigChanged(const Variant* params);

 private:
  void HandleCallbackWithResult(const Variant* result);

  std::set<std::string> entrance_ids_;  // Every entrance that has been queried.
  velmo_common::utils::Life life_;
};

}  // namespace velmo

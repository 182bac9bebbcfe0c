#pragma once

#include <string>

#include "module_api/export.h"

namespace velmo {

// Base class for the items that modules add to a participant's quick-operation menu. A derived class sets `user_id_`
// and decides for which roles its item is visible. Main thread only.
class VELMO_EXPORT QuickOperationMenuExtensionBase {
 public:
  QuickOperationMenuExtensionBase() = default;
  QuickOperationMenuExtensionBase(const QuickOperationMenuExtensionBase&) = default;
  QuickOperationMenuExtensionBase& operator=(const QuickOperationMenuExtensionBase&) = default;
  virtual ~QuickOperationMenuExtensionBase() = default;

 protected:
  // A user with several roles has the first one that applies. Only a webinar's listeners are attendees. Everyone else
  // who is neither host nor co-host has kRoleOther.
  enum RoleIndex : int { kRoleHost = 0, kRoleCoHost = 1, kRoleAttendee = 2, kRoleOther = 3 };

  // Calls ExtensionVisibleForSelf() if `user_id_` is the local user, and ExtensionVisibleForOther() otherwise.
  virtual bool ExtensionVisible();

 public:
  // Returns whether a local user with the first role sees the item on a participant with the second role.
  virtual bool ExtensionVisibleForRole(int self_role_index, int user_role_index) = 0;

  // Returns whether the local user sees the item in their own menu.
  virtual bool ExtensionVisibleForSelf() = 0;

 protected:
  bool ExtensionVisibleForOther();
  int GetSelfRoleIndex();
  int GetUserRoleIndex();

  std::string user_id_;  // The participant whose menu this is.
  std::string tag_;      // Free for the derived class to use.
};

}  // namespace velmo

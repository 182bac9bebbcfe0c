/*
 * Decides whether a menu extension is shown for the user in user_id_. The local user and other
 * users take separate paths. For others, both sides are reduced to a role index and
 * ExtensionVisibleForRole judges the pair.
 */
#include "module_api/utils/members/quick_operation_menu_extension_base.h"

#include "module_api/utils/members/member_state.h"
#include "module_api/utils/members/webinar.h"

namespace velmo {

namespace member = velmo_common::utils::member;
namespace webinar = velmo_common::utils::webinar;

bool QuickOperationMenuExtensionBase::ExtensionVisible() {
  return member::IsUserSelf(user_id_) ? ExtensionVisibleForSelf() : ExtensionVisibleForOther();
}

bool QuickOperationMenuExtensionBase::ExtensionVisibleForOther() {
  return ExtensionVisibleForRole(GetSelfRoleIndex(), GetUserRoleIndex());
}

int QuickOperationMenuExtensionBase::GetSelfRoleIndex() {
  // The first match wins, so a host is never reported as an attendee.
  if (member::IsSelfHost()) return kRoleHost;
  if (member::IsSelfCoHost()) return kRoleCoHost;
  return webinar::SelfIsAttendee() ? kRoleAttendee : kRoleOther;
}

int QuickOperationMenuExtensionBase::GetUserRoleIndex() {
  if (member::IsUserOnlyHost(user_id_)) return kRoleHost;
  if (member::IsUserOnlyCohost(user_id_)) return kRoleCoHost;
  return webinar::UserIsAttendee(user_id_) ? kRoleAttendee : kRoleOther;
}

}  // namespace velmo

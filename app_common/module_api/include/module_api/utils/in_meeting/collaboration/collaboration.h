#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

// Queries the meeting's collaboration: a web app that one participant starts and the others can join. A query returns
// false, 0 or an empty string if the value is unavailable. Main thread only.
namespace velmo_common::utils::collaboration {

// Returns whether a collaboration is running, even if the local user has not joined it.
VELMO_EXPORT bool IsInCollaboration();

VELMO_EXPORT bool IsJoinedInCollaboration();
VELMO_EXPORT bool IsOpenAppInCollaboration(const std::string& open_app_id);
VELMO_EXPORT bool CollaborationNotificationVisible();
VELMO_EXPORT velmosdk::SessionState GetCurrentCollaborationState();

VELMO_EXPORT bool IsSelfStarterInCollaboration();
VELMO_EXPORT bool IsUserStarter(const std::string& unique_id);

// These return the app's own title for a collaboration, or a default title if it has none.
VELMO_EXPORT std::string GetCurrentCollaborationTitle();
VELMO_EXPORT std::string GetOpenAppCollaborationTitle(const Variant& app_info);

// Returns true if the local user is a host or co-host and an ordinary participant started the collaboration.
VELMO_EXPORT bool CanMuteWebAppCollaborationByHost();

// Asks the user `user_id` to end their collaboration. Returns whether the request was sent.
VELMO_EXPORT bool CloseWebAppCollaborationByHost(const uint64_t& user_id);

// These read and write the id of the app that is being prepared for collaboration. An empty id means none.
VELMO_EXPORT std::string OpenAppIdWhenCollaborationPrepare();
VELMO_EXPORT bool UpdateOpenAppIdWhenCollaborationPrepare(const std::string& open_app_id);

}  // namespace velmo_common::utils::collaboration

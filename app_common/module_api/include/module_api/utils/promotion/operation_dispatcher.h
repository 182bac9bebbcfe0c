#pragma once

#include <functional>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Decides whether a promotional pop-up (an "operation alert") may appear, and keeps it until the promotion module asks
// for it. Main thread only.
//
//   CheckAndAddOperationAlert(type, page, WhileAlive(this, [this] { ShowAdvertisement(); }));
namespace velmo_common::utils::operation_dispatcher {

// The client's modules and the promotion module agree on the other values of these two types.
enum class OperationAlertType : int { kBlockPage = 8 };
enum class PullOperationAlertRuleReason : int {};

// Subscribes to the promotion module's events. Other functions do so on demand, but earlier events are missed.
VELMO_EXPORT void InitOperationDispatcher();

// Keeps `show` until the promotion module asks for `type`, replacing a waiting alert of the same type. `scheme_path` is
// the page that `show` opens. `show` never runs if:
//  - the promotion module ignores the type,
//  - no meeting has been left yet and the client was started into a meeting,
//  - no meeting has been left yet, a link or push started the client, and IsAdvertisingPriorityExperience() is true, or
//  - a user logs in, or the promotion module resets the dispatcher, while the alert waits.
VELMO_EXPORT void CheckAndAddOperationAlert(OperationAlertType type, std::string scheme_path,
                                            std::function<void()>&& show);

// Only logs `type`. The promotion module decides when an alert is shown.
VELMO_EXPORT void ShowOperationAlert(OperationAlertType type);

// Asks the promotion module to fetch its rules for showing alerts.
VELMO_EXPORT void PullOperationAlertShowRules(PullOperationAlertRuleReason reason);

// Records that a link started the client. `params` is {scheme_url: text}. Does nothing if `params` is null.
VELMO_EXPORT void SaveParseSchemeParams(const Variant* params);

// Records that a push started the client.
VELMO_EXPORT void SavePushType(int push_type);

// Returns whether a link or a push started the client.
VELMO_EXPORT bool IsStartUpByScheme();

// Returns whether that link or push led into a meeting.
VELMO_EXPORT bool IsInMeetingPath();

// Returns whether the advertising setting favors the user's experience over income, which is the default.
VELMO_EXPORT bool IsAdvertisingPriorityExperience();

}  // namespace velmo_common::utils::operation_dispatcher

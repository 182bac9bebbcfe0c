#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Lets the promotion module interrupt a user's operation, such as starting a meeting, with a modal promotional page
// called the block page. Main thread only.
//
//   BlockOperationIfNeed(context(), "quick_meeting", {{"from_scheme", pages::kHome}},
//                        WhileAlive(this, [this] { StartMeeting(); }));
namespace velmo_common::utils::block_operation {

// Runs `operation` before returning, unless the promotion module blocks the operation `name`. In that case, queues the
// block page and holds `operation` until the user continues past the page, or until the promotion dispatcher refuses
// the page. If an operation of the same name is already held, drops that one and runs `operation` instead.
//
// The page is lost if another operation's page replaces it, if the promotion module resets the dispatcher, or when a
// user logs in. The operation then stays held until the next request for `name`. During a login, no operation is
// blocked.
//
// `params` is passed to the promotion module and to the page. Its "from_scheme" is the URL of the page that the block
// page covers. `context` is kept alive while the operation is held.
VELMO_EXPORT void BlockOperationIfNeed(std::shared_ptr<const framework::Context> context, const std::string& name,
                                       VariantMap&& params, std::function<void()>&& operation);

// Drops the held operation `name` of `context` without running it. An empty name drops all operations of `context`.
VELMO_EXPORT void CancelBlockOperation(std::shared_ptr<const framework::Context> context, const std::string& name);

}  // namespace velmo_common::utils::block_operation

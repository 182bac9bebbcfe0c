#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Lets the promotion module show its block page before a user's operation runs. Main thread only.
//
//   BlockOperationIfNeed(context(), "quick_meeting", {{"from_scheme", pages::kHome}},
//                        WhileAlive(this, [this] { StartMeeting(); }));
namespace velmo_common::utils::block_operation {

// Runs `operation` before returning if the promotion module wants no block or can't be asked, or if an operation of the
// same name is already blocked. Otherwise queues the block page on `context` and holds `operation`. A held operation
// runs when the user passes the page, or when the promotion dispatcher refuses or ignores the page.
//
// `params` is passed to the promotion module and to the page. Its "from_scheme" names the page below the block page.
// `context` is kept alive while the operation is held.
VELMO_EXPORT void BlockOperationIfNeed(std::shared_ptr<const framework::Context> context, const std::string& name,
                                       VariantMap&& params, std::function<void()>&& operation);

// Drops the held operation `name` of `context` without running it. An empty name drops all operations of `context`.
VELMO_EXPORT void CancelBlockOperation(std::shared_ptr<const framework::Context> context, const std::string& name);

}  // namespace velmo_common::utils::block_operation

#pragma once

#include "module_api/export.h"
#include "velmosdk/types.h"

// How a message channel wants to be opened. Any thread.
namespace velmo_common::utils {

VELMO_EXPORT bool IsDirectedOpenWebApp(velmosdk::MsgChannelOpenConfigDirectedType type);
VELMO_EXPORT bool NeedToShowNotification(velmosdk::MsgChannelOpenConfigNotifyType type);

}  // namespace velmo_common::utils
